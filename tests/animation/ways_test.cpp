/*
 * Sends two travellers along ways made of points and checks when they start, pause, pass points
 * and arrive. The fixture holds a road of three points and a hill of two, and its listener writes
 * each event with the number of its frame. Other tests read the share of the way covered, the
 * angles or the measured length. With frames of 0.25 s, the hill takes 4 frames and the road 32
 * without its wait.
 */
#include <fmt/format.h>

#include "animation/way_animator.h"
#include "tests/stage.h"

using namespace QvTool;
using engine::Quaternion, engine::Vec3;

/// A road with a gate where carts wait, and a hill behind it.
static const std::string land = R"(
    {"name": "Road", "parts": ["QvTool.WayBezier", {"QvTool.WayController": {"pathTime": 8}}], "children": [
        {"name": "Yard", "angle": 10, "parts": [{"QvTool.WayPoint": {"_ease": "easein"}}]},
        {"name": "Gate", "angle": 90, "at": [4, 0],
         "parts": [{"QvTool.WayPoint": {"delayMode": "timed", "delayTime": 2}}]},
        {"name": "Mill", "angle": 170, "at": [8, 0], "parts": ["QvTool.WayPoint"]}]},
    {"name": "Hill", "parts": ["QvTool.WayBezier", {"QvTool.WayController": {"pathTime": 1}}], "children": [
        {"name": "Foot", "at": [8, 0], "parts": ["QvTool.WayPoint"]},
        {"name": "Top", "at": [8, 4], "parts": ["QvTool.WayPoint"]}]})";

struct Ways : testing::Test {
    // Comes first because the members below are looked up in it as they are initialised, in the
    // order in which they stand.
    Stage stage{"[" + land + R"(, {"name": "Cart", "parts": ["QvTool.WayAnimator"]},
                                  {"name": "Dog", "parts": ["QvTool.WayAnimator"]}])"};
    Ref<WayController> road = stage.Get<WayController>("Road"), hill = stage.Get<WayController>("Hill");
    WayAnimator &cart = stage.Get<WayAnimator>("Cart"), &dog = stage.Get<WayAnimator>("Dog");

    std::string log;  // what the cart tells, by frame
    // Adds the listeners and then runs the frames. Each test calls this at most once, since the
    // listeners are not taken away afterwards.
    std::string Listen(int frames) {
        auto hear = [&](Event<>& event, const char* name) {
            event.Add({}, [&, name] { log += fmt::format("{}:{} ", engine::now.frame, name); });
        };
        hear(cart.AnimStarted, "started");
        hear(cart.AnimPaused, "paused");
        hear(cart.AnimPointReached, "point");
        cart.AnimPointReachedWithNumber.Add({}, [&](int number) { log += fmt::format("{} ", number); });
        hear(cart.AnimFinished, "finished");
        stage.Step(0.25f, frames);
        return log;
    }
};

TEST_F(Ways, LetACartWaitAtItsGateAndArrive) {
    cart.wayList = {road};
    // The gate lies half way, 16 frames after the start in frame 1. Its wait of 2 s takes 8 frames
    // and the second half 16 more, which brings the end to frame 40.
    EXPECT_EQ(Listen(60), "1:started 1:point 0 17:point 1 17:paused 40:point 2 40:finished ");
    EXPECT_NEAR(stage["Cart"].Position().x, 8, 0.02f);
    EXPECT_FALSE(cart.playing);
}

TEST_F(Ways, EndForACartThatWasSentOnEarly) {
    cart.wayList = {road};
    road->pathTime = 1;
    stage.Step(0.25f, 4);
    // The cart now waits at the gate. Nothing after this would mean much if it did not, so the
    // test stops here on failure.
    ASSERT_FALSE(cart.playing);
    cart.Play();
    // Half of 1 s is left, so the cart arrives two frames after Play. The rest of the 20 frames
    // shows that the wait it cut short does not end a second time.
    EXPECT_EQ(Listen(20), "6:point 2 6:finished ");  // longer than it should have waited
}

TEST_F(Ways, LeadFromOneToTheNext) {
    cart.wayList = {hill, nullptr, road, nullptr};
    stage.Get<WayPoint>("Gate").delayMode = WayPoint::DELAY_MODES::none;
    // The empty entry between the two ways is passed over: the hill ends and the road starts in
    // the same frame.
    EXPECT_EQ(Listen(6), "1:started 1:point 0 5:point 1 5:finished 5:started 5:point 0 ");
    EXPECT_LT(stage["Cart"].Position().x, 1);
    stage.Step(0.25f, 40);  // past the last of its ways, which is gone
    EXPECT_FALSE(cart.curWay());
}

TEST_F(Ways, AreTravelledInEveryMode) {
    using enum WayAnimator::modes;
    const std::pair<WayAnimator::modes, const char*> cases[] = {
        {once, "0.25 0.5 0.75 1 1 1 1 1 1 "},
        {loop, "0.25 0.5 0.75 1 0.25 0.5 0.75 1 0.25 "},
        {reverse, "0.75 0.5 0.25 0 0 0 0 0 0 "},
        {reverseLoop, "0.75 0.5 0.25 0 0.75 0.5 0.25 0 0.75 "},
        {pingPong, "0.25 0.5 0.75 0.99 0.74 0.49 0.24 0.01 0.26 "},
    };
    for (auto& [mode, places] : cases) {
        SCOPED_TRACE(places);
        // All cases share one cart, so it has to leave its way and stop before the mode changes;
        // setting the way again then starts it afresh in that mode.
        cart.SetCurWay(nullptr);
        cart.Stop();
        cart.mode = mode;
        cart.SetCurWay(hill);
        log.clear();
        for (int frame = 0; frame < 9; frame++) {
            stage.Step(0.25f);
            log += fmt::format("{:.2g} ", cart._percentage);
        }
        // A loop reaches 1 and goes on with 0.25 in the next frame. PingPong turns just short of
        // the ends, at 0.99 and 0.01.
        EXPECT_EQ(log, places);
    }
}

TEST_F(Ways, MoveEachTravellerOnceAFrame) {
    for (auto* one : {&cart, &dog}) one->SetParms(hill, WayAnimator::modes::loop);
    dog.Seek(0.5f);
    for (int frame = 0; frame < 6; frame++) {
        stage.Step(0.25f);
        log += fmt::format("{}/{} ", cart._percentage, dog._percentage);
    }
    // Each gains 0.25 in a frame although both are on the same way, so the way does not move them
    // once for each traveller.
    EXPECT_EQ(log, "0.25/0.75 0.5/1 0.75/0.25 1/0.5 0.25/0.75 0.5/1 ");
}

TEST_F(Ways, TurnEachTravellerForItself) {
    cart.SetParms(road, WayAnimator::modes::once);
    dog.SetParms(road, WayAnimator::modes::reverse);
    stage.Step(0.25f);
    EXPECT_NEAR(stage["Cart"].Angles().z, 10, 10);
    EXPECT_NEAR(stage["Dog"].Angles().z, 170, 10);
    // Seek places and turns the cart at once, without a frame in between.
    cart.Seek(1);
    EXPECT_NEAR(stage["Cart"].Angles().z, 170, 10);

    auto& way = stage.Get<WayBezier>("Road");
    way.mode = WayBezier::viewmodes::followpath;  // the z axis leads
    cart.Seek(0.5f);
    EXPECT_GT((stage["Cart"].Rotation() * Vec3(0, 0, 1)).x, 0.999f);
}

TEST_F(Ways, AreMeasuredAnewWhenAPointMoves) {
    auto& way = stage.Step().Get<WayBezier>("Hill");
    EXPECT_NEAR(way.storedTotalArcLength(), 4, 0.01f);
    EXPECT_EQ(way.GetNormalisedT(0), 0);
    EXPECT_EQ(way.GetNormalisedT(1), 749 / 750.0f);
    // The length is read again only after the next frame. It is then 9, so a speed of 3 makes a
    // path time of 3 s.
    stage["Top"].SetLocalPosition({8, 9});
    stage.Step();
    EXPECT_NEAR(way.storedTotalArcLength(), 9, 0.02f);
    hill->SetPathSpeed(3);
    EXPECT_NEAR(hill->pathTime, 3, 0.01f);

    engine::world.Destroy(stage["Top"]);
    EXPECT_EQ(way.numberOfControlPoints(), 1);
    cart.SetCurWay(hill);
    stage.Step(0.25f, 3);
    // A way with a single point has no length, and the cart simply stands on that point.
    EXPECT_EQ(stage["Cart"].Position(), Vec3(8, 0));
}

TEST(WaysOfTheOlderTools, AreTravelledLikewise) {
    Stage stage(R"([{"name": "Road", "parts": ["ZqTool.WayBezier", "ZqTool.WayController"], "children": [
        {"name": "A", "parts": ["ZqTool.WayPoint"]}, {"name": "B", "at": [8, 0], "parts": ["ZqTool.WayPoint"]}]},
        {"name": "Cart", "parts": [{"ZqTool.WayAnimator": {"wayList": ["Road"]}}]}])");
    stage.Step(0.25f, 20);
    // Half of the 8 after 5 s, in keeping with a path time of 10 s when the data names none.
    EXPECT_NEAR(stage["Cart"].Position().x, 4, 0.1f);
}
