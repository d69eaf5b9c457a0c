/*
 * Measures motion paths from outside: points and normals taken at fractions of the length,
 * followers stepped through time, and a chain of objects shifted along a rope. Control points are
 * relative to the object that holds the path, while the points it returns are in the world. A test
 * that changes the control points calls Rebuild before it follows the path again.
 */
#include <fmt/format.h>

#include "animation/bezier.h"
#include "animation/motion_path.h"
#include "tests/stage.h"

using namespace QvTool;

/// A round with bends of every kind, and a bird on it.
static const char* const roundTrip = R"([
    {"name": "Sky", "at": [5, 0], "parts": [{"QvTool.MotionPath": {"controlPoints": [[0, 0], [3, 4], [9, 3], [0, 0]]}}]},
    {"name": "Swallow", "parts": ["QvTool.FollowRotMotionPath"]}])";

TEST(MotionPaths, KeepAnEvenSpeedInEveryBendAndCloseWithoutAKink) {
    Stage stage(roundTrip);
    auto& path = stage.Step().Get<MotionPath>("Sky");
    float step = path.length() / 100;
    for (int percent = 0; percent < 100; percent++) {
        SCOPED_TRACE(percent);
        auto here = path.PointOnNormalizedPath(float(percent) / 100);
        auto next = path.PointOnNormalizedPath(float(percent + 1) / 100);
        EXPECT_NEAR(Distance(here, next), step, step * 0.04f);
    }
    EXPECT_TRUE(path.looping());
    EXPECT_EQ(path.PointOnNormalizedPath(0), Vec3(5, 0));
    EXPECT_EQ(path.PointOnNormalizedPath(1), Vec3(5, 0));
    EXPECT_TRUE(Near(path.NormalOnNormalizedPath(0), path.NormalOnNormalizedPath(1)));
    // A product above 0.99 allows a turn of about 8 degrees between arriving and leaving.
    auto before = path.PointOnNormalizedPath(0.999f), after = path.PointOnNormalizedPath(0.001f);
    EXPECT_GT(Dot(Normalised(Vec3(5, 0) - before), Normalised(after - Vec3(5, 0))), 0.99f);
}

TEST(MotionPaths, AreFollowedToTheirEndOrRoundAndRound) {
    Stage stage(R"([
        {"name": "Sky", "parts": [{"QvTool.MotionPath": {"controlPoints": [[0, 0], [10, 0]]}}]},
        {"name": "Swallow", "parts": [{"QvTool.FollowMotionPath": {"motionPath": "Sky", "speed": 5}}]},
        {"name": "Cloud", "parts": [
            {"QvTool.FollowMotionPath": {"motionPath": "Sky", "speed": -5, "startPosition": 0.5, "loop": true}}]},
        {"name": "Sun", "parts": ["QvTool.FollowMotionPath"]}])");
    // Both meet after 1.5 s: the swallow covers 5 * 1.5 = 7.5, while the cloud starts at 5, goes
    // back 7.5 to -2.5 and wraps round the length of 10 to 7.5.
    stage.Step(0.25f, 6);
    EXPECT_NEAR(stage["Swallow"].Position().x, 7.5f, 1e-3);
    EXPECT_NEAR(stage["Cloud"].Position().x, 7.5f, 1e-3);
    EXPECT_TRUE(stage.Get<FollowMotionPath>("Swallow").Enabled());
    stage.Step(0.25f, 3);
    EXPECT_EQ(stage["Swallow"].Position(), Vec3(10, 0));
    EXPECT_FALSE(stage.Get<FollowMotionPath>("Swallow").Enabled());
    EXPECT_FALSE(stage.Get<FollowMotionPath>("Sun").Enabled());
}

TEST(MotionPaths, TurnWhoeverFollowsThem) {
    struct {
        Vec3 to;
        bool forward;
        float scale, degrees;
    } const cases[] = {
        {{0, 1}, true, 1, 90},   {{0, -1}, true, 1, 270}, {{0, 1}, false, 1, 270},
        {{0, 1}, true, -1, 270}, {{0, 1}, false, -1, 90}, {{-1, 0}, true, 1, 180},
    };
    Stage stage(roundTrip);
    auto& path = stage.Step().Get<MotionPath>("Sky");
    auto& swallow = stage.Get<FollowRotMotionPath>("Swallow");
    swallow.Follow(0, true);  // without a path it stays as it is
    EXPECT_EQ(swallow.object().Angles(), Vec3());
    swallow.motionPath = path;
    // Going backward and a negative x scale each add half a turn: 90 becomes 270 with one of them
    // and stays 90 with both.
    for (auto& one : cases) {
        path.controlPoints = {{}, one.to};
        path.Rebuild();
        swallow.object().SetLocalScale({one.scale, 1, 1});
        swallow.Follow(0.5f, one.forward);
        EXPECT_NEAR(swallow.object().Angles().z, one.degrees, 1e-3);
    }
}

TEST(MotionPaths, CarryAChainOfLanterns) {
    Stage stage(R"([
        {"name": "Rope", "parts": [{"QvTool.MotionPath": {"controlPoints": [[0, 0], [10, 0]]}},
            {"QvTool.FollowMotionPathCtrller": {"motionPath": "Rope", "follower": [["Red"], ["Gold"]]}}]},
        {"name": "Red", "at": [6, 1]}, {"name": "Gold", "at": [4, -1]}])");
    auto& chain = stage.Step().Get<FollowMotionPathCtrller>("Rope");
    auto places = [&] { return fmt::format("{:.1f} {:.1f}", stage["Red"].Position().x, stage["Gold"].Position().x); };
    // Each lantern's share of the rope is taken from where it hangs, 0.6 and 0.4, and later values
    // are added to these.
    chain.CalcStartUv();
    EXPECT_EQ(places(), "6.0 4.0");
    chain.SetUv(0.1f);
    EXPECT_EQ(places(), "7.0 5.0");
    // Only the fractions of 0.6 + 2.5 = 3.1 and 0.4 + 2.5 = 2.9 count, and the next frame applies
    // the field without a call to SetUv.
    chain.curUv = 2.5f;  // as a clip writes it
    stage.Step();
    EXPECT_EQ(places(), "1.0 9.0");
    // A negative whole number comes out as 1, the end of the path, while 0 stays 0.
    for (auto [uv, normalised] : {std::pair(1.25f, 0.25f), {-0.25f, 0.75f}, {-1.0f, 1.0f}, {0.0f, 0.0f}})
        EXPECT_EQ(FollowMotionPathCtrller::NormalizeUv(uv), normalised);
}

TEST(MotionPaths, AnArcEndsWhereItShould) {
    // The points are those at t = 0.25, 0.5, 0.75 and 1, without the start; the first has x =
    // 0.375 * 2 + 0.0625 * 4 = 1 and y = 0.375 * 4 = 1.5.
    auto arc = Zuv::Extensions::BezierUtils::GetBeizerList({0, 0}, {2, 4}, {4, 0}, 4);
    EXPECT_EQ(arc, (std::vector<Vec3>{{1, 1.5f}, {2, 2}, {3, 1.5f}, {4, 0}}));
}
