/*
 * Tries out punches, which shake an object and let it come back to rest, and the path tweens that
 * move and turn it. The tests run a stage in fixed steps and compare exact values at rest, since a
 * punch may leave nothing behind when it is restarted, stopped halfway or used beside a move. A
 * table of moves gives the options of each and the ball's place after every quarter of a second.
 */
#include <fmt/format.h>

#include "animation/punches.h"
#include "tests/stage.h"

using namespace QvTool;
using engine::PathTween, engine::PathLoop, engine::PathAxis, engine::Vec3;

TEST(Punches, LeaveABellHangingExactlyAsBefore) {
    Stage stage(R"([{"name": "Bell", "angle": 12.3, "parts": ["QvPathTweenBehaviour",
        {"QvTool.PathTween_PunchRot": {"playOnStart": false, "value": [0, 0, 20]}}]}])");
    auto& bell = stage.Get<PathTween_PunchRot>("Bell");
    int started = 0, completed = 0, heard = 0;
    bell.onStarted.Add({}, [&] { started++; });
    bell.onCompleted.Add({}, [&] { completed++; });
    stage.Get<QvPathTweenBehaviour>("Bell").onCompleted.Add({}, [&] { heard++; });
    // With playOnStart off this frame starts nothing, so the ten starts counted below all come
    // from Play.
    stage.Step();
    for (int tap = 0; tap < 10; tap++) {
        // The second Play finds the bell beyond 25 degrees, so rest has to remain the 12.3 of the
        // beginning and not the angle found. A punch cut short by the next still counts as
        // completed.
        bell.Play();
        stage.Step(0.07f);
        if (tap == 0) EXPECT_GT(stage["Bell"].LocalAngles().z, 25);
    }
    stage.Step(0.25f, 5);
    EXPECT_EQ(stage["Bell"].LocalAngles().z, 12.3f);
    EXPECT_EQ(started, 10);
    EXPECT_EQ(completed, 10);
    EXPECT_EQ(heard, 10);
}

TEST(Punches, StopWithoutStoppingAMove) {
    Stage stage(R"([{"name": "Drum", "scale": 2, "parts": [{"QvTool.PathTween_PunchScale": {"value": [1, 1, 0]}}]}])");
    PathTween::MoveTo(stage["Drum"], {.position = Vec3(4, 0), .time = 1});
    stage.Step(0.3f, 2);
    EXPECT_NE(stage["Drum"].LocalScale(), Vec3(2, 2, 1));
    // The scale is back at once, without a step, and the move started above still arrives at 4.
    stage.Get<PathTween_PunchScale>("Drum").Stop();
    EXPECT_EQ(stage["Drum"].LocalScale(), Vec3(2, 2, 1));
    stage.Step(0.3f, 2);
    EXPECT_EQ(stage["Drum"].Position(), Vec3(4, 0));
    EXPECT_EQ(stage["Drum"].LocalScale(), Vec3(2, 2, 1));
}

TEST(Punches, RestWhereSomebodyHasPutTheThingMeanwhile) {
    Stage stage(R"([{"name": "Drum", "parts": [{"QvTool.PathTween_PunchPos": {"value": {"amount": [1, 0]}}}]}])");
    // The punch began at 0, yet it has to accept the new place and leave the drum at 7.
    stage.Step(0.25f, 3)["Drum"].SetPosition({7, 0});
    stage.Step(0.25f, 5);
    EXPECT_EQ(stage["Drum"].Position(), Vec3(7, 0));
}

TEST(PathTweens, GoWhereTheyAreTold) {
    struct {
        const char* places;  // after each quarter of a second
        // The ball starts in the world at 10 - 9 = 1, so 4 units in 1 s make one per quarter.
        // Speed -8 counts as 8 and takes 0.5 s; the local goal 0 is 10 in the world, 9 units away,
        // hence steps of 2.25; without movetopath the ball begins at the first path point, 3.
        engine::PathTweenArgs args;
    } const cases[] = {
        {"2,1 3,1 4,1 5,1 5,1 ", {.position = Vec3(5, 1), .time = 1}},
        {"1,1 1,1 3,1 5,1 5,1 ", {.position = Vec3(5, 1), .time = 0.5f, .delay = 0.5f}},
        {"3,1 5,1 5,1 5,1 5,1 ", {.position = Vec3(5, 1), .speed = -8}},
        {"5,1 5,1 5,1 5,1 5,1 ", {.position = Vec3(5, 1), .time = 0}},
        {"2,1 3,1 4,1 5,1 5,1 ", {.position = Vec3(5, 9), .time = 1, .axis = PathAxis::xz}},
        {"3.25,1 5.5,1 7.75,1 10,1 10,1 ", {.position = Vec3(0, 1), .time = 1, .islocal = true}},
        {"2,1 3,1 4,1 5,1 5,1 ", {.amount = Vec3(4, 0), .time = 1}},
        {"3,1 1,1 3,1 1,1 3,1 ", {.position = Vec3(5, 1), .time = 0.5f, .looptype = PathLoop::loop}},
        {"3,1 5,1 3,1 1,1 3,1 ", {.position = Vec3(5, 1), .time = 0.5f, .looptype = PathLoop::pingPong}},
        {"2,1 3,1 4,1 5,1 5,1 ", {.path = {{{3, 1}, {5, 1}}}, .time = 1}},
        {"3.5,1 4,1 4.5,1 5,1 5,1 ", {.path = {{{3, 1}, {5, 1}}}, .movetopath = false, .time = 1}},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.places);
        Stage stage(R"([{"name": "Yard", "at": [10, 0], "children": [{"name": "Ball", "at": [-9, 1]}]}])");
        auto& ball = stage["Yard/Ball"];
        // An amount is relative and goes to MoveBy; rows without one give MoveTo a goal or a path.
        one.args.amount ? PathTween::MoveBy(ball, one.args) : PathTween::MoveTo(ball, one.args);
        std::string places;
        for (int quarter = 0; quarter < 5; quarter++) {
            auto place = stage.Step(0.25f)["Yard/Ball"].Position();
            places += fmt::format("{:.4g},{:.4g} ", place.x, place.y);
        }
        EXPECT_EQ(places, one.places);
    }
}

TEST(PathTweens, LookAheadOrAtSomething) {
    Stage stage(R"([{"name": "Duck"}, {"name": "Pond", "at": [0, 5]}])");
    PathTween::MoveTo(stage["Duck"], {.position = Vec3(0, -4), .time = 0.5f, .orienttopath = true});
    stage.Step(0.25f, 3);
    EXPECT_NEAR(stage["Duck"].Angles().z, 270, 1e-3);
    // From (0, -4) the pond lies straight above, and a looktime of 0.5 s lets two steps complete
    // the half turn from 270 to 90.
    PathTween::MoveBy(stage["Duck"], {.time = 1, .looktarget = Ref(stage["Pond"]), .looktime = 0.5f});
    stage.Step(0.25f, 2);
    EXPECT_NEAR(stage["Duck"].Angles().z, 90, 1e-3);
}

TEST(PathTweens, OfSpeed0NeverArriveAndSaySoOnce) {
    Stage stage(R"([{"name": "Snail"}])");
    PathTween::MoveTo(stage["Snail"], {.position = Vec3(5, 0), .speed = 0, .name = "crawl"});
    stage.Step(0.25f, 8);
    EXPECT_EQ(stage["Snail"].Position(), Vec3());
    // Eight frames raise a single error, and the tween stays on the snail until it is stopped by
    // name.
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
    EXPECT_TRUE(stage["Snail"].Get<PathTween>());
    PathTween::Stop(stage["Snail"], "crawl");
    EXPECT_FALSE(stage["Snail"].Get<PathTween>());
}
