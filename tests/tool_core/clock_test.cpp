/*
 * Checks timers that report their progress and launchers that call back after a wait. Timers
 * belong to an owner component and tell each change as elapsed and total time; a test collects
 * these pairs and compares the whole list, so a missing, extra or misplaced call shows. Launchers
 * are tested on frames, scaled time and real time, with Step and timeScale driving the clocks
 * apart.
 */
#include "tool_core/time/game_clock.h"

#include "tests/stage.h"
#include "tool_core/time/launchers.h"

using namespace QvTool::QvExtension;
using engine::now, engine::world;

static const char* lamp = R"([{"name": "Lamp", "parts": ["engine.Component"]}])";
using Calls = std::vector<std::pair<float, float>>;

struct Timers : testing::Test {
    Stage stage{lamp};
    // Needs the stage, so it is declared after it; members are built in that order.
    Ref<Component> owner = stage.Get<Component>("Lamp");
    Calls calls;
    QvTimeCount Start(float seconds, bool takeOver = false, bool gameClock = true) {
        auto note = [this](float elapsed, float sum) { calls.push_back({elapsed, sum}); };
        return StaticQvTimeCount::DoQvTimeCount(owner, seconds, note, takeOver, gameClock);
    }
};

TEST_F(Timers, TellEveryChangeAndEndExactly) {
    now.timeScale = 0;  // the game clock does not care
    auto timer = Start(1);
    stage.Step(0.25f, 6);
    // One call at the start and one for each quarter; the sixth frame adds nothing because the
    // timer has ended.
    EXPECT_EQ(calls, (Calls{{0, 1}, {0.25f, 1}, {0.5f, 1}, {0.75f, 1}, {1, 1}}));
    EXPECT_FALSE(timer.isInit());
}

TEST_F(Timers, StandStillWithTheirClock) {
    // A negative scale becomes 0, and the timer gets no further than its starting call.
    QvTime::SetTimeScale(-2);
    EXPECT_EQ(QvTime::timeScale(), 0);
    Start(1);
    stage.Step(0.25f, 3);
    EXPECT_EQ(calls, (Calls{{0, 1}}));
}

TEST_F(Timers, AreTakenOverOrRunSideBySideAndStopWithoutALastCall) {
    Start(1);
    // Takes over the owner's first timer, so no {0.25, 1} follows. The third runs beside it.
    Start(2, true);
    Start(3);
    stage.Step(0.25f);
    EXPECT_EQ(calls, (Calls{{0, 1}, {0, 2}, {0, 3}, {0.25f, 2}, {0.25f, 3}}));
    StaticQvTimeCount::DoStopQvTimeCount(owner);
    stage.Step(0.25f);
    EXPECT_EQ(calls.size(), 5u);
    Start(1);
    world.Destroy(stage["Lamp"]);
    stage.Step(0.25f, 2);
    // The sixth call is the start of the new timer; with its owner destroyed it makes no other.
    EXPECT_EQ(calls.size(), 6u);
}

TEST_F(Timers, OfNoLengthEndAtOnceAndNegativeOnesAtTheFirstUpdate) {
    auto none = Start(0), negative = Start(-1);
    EXPECT_FALSE(none.isInit());
    EXPECT_TRUE(negative.isInit());
    stage.Step(0.25f, 2);
    // A length of 0 makes a single call and is over before Start returns. A length of -1 still
    // starts at 0 and then ends on its own total, -1.
    EXPECT_EQ(calls, (Calls{{0, 0}, {0, -1}, {-1, -1}}));
}

TEST_F(Timers, GoOnWithWhatWasQueued) {
    auto timer = Start(0.25f);
    // Negates the elapsed time to tell queued calls from those of the first timer.
    auto note = [this](float elapsed, float sum) { calls.push_back({-elapsed, sum}); };
    timer.AddToQueue(0, note);
    timer.AddToQueue(0.5f, note);
    stage.Step(0.25f, 4);
    EXPECT_EQ(calls, (Calls{{0, 0.25f}, {0.25f, 0.25f}, {0, 0}, {0, 0.5f}, {-0.25f, 0.5f}, {-0.5f, 0.5f}}));
    EXPECT_FALSE(timer.isInit());
}

TEST_F(Timers, GoOnWhenTheirLastCallChangesThem) {
    QvTimeCount timer;
    timer = StaticQvTimeCount::DoQvTimeCount(owner, 0.25f, [&](float elapsed, float sum) {
        // The call at elapsed 0 comes before the timer variable is assigned, so it must not be
        // touched then. On the last call Init gives it a new length, and the end of the old run
        // must not stop the new one.
        if (elapsed == sum) timer.Init(0.5f, [this](float a, float b) { calls.push_back({a, b}); });
    });
    stage.Step(0.25f, 4);
    EXPECT_EQ(calls, (Calls{{0, 0.5f}, {0.25f, 0.5f}, {0.5f, 0.5f}}));
}

TEST_F(Timers, StartedByTheClockMoveOnInTheNextFrame) {
    Start(0.25f);  // ends in the first frame; what it leaves behind serves the next one
    StaticQvTimeCount::DoQvTimeCount(owner, 0.25f, [this](float elapsed, float) {
        if (elapsed > 0) Start(1);
    });
    stage.Step(0.25f);
    // The timer started during the update only gets its starting call; it gains its first 0.25 in
    // the next frame.
    EXPECT_EQ(calls, (Calls{{0, 0.25f}, {0.25f, 0.25f}, {0, 1}}));
    stage.Step(0.25f);
    EXPECT_EQ(calls.back(), (std::pair{0.25f, 1.0f}));
}

TEST_F(Timers, StartedInsideACallbackAreTimersOfTheirOwn) {
    std::string log;
    StaticQvTimeCount::DoQvTimeCount(owner, 0.5f, [&](float elapsed, float) {
        // Starting a timer inside the first call of another must leave the outer one intact: it
        // still reports 0, 25 and 50.
        if (elapsed == 0) Start(0.5f);
        log += std::to_string(int(elapsed * 100)) + " ";
    });
    auto stale = Start(0.25f);
    stage.Step(0.25f);
    auto fresh = Start(1);  // on the object that has just become free
    // This handle's timer ended in the frame before, and its object may now serve the fresh one,
    // which an old handle must not stop.
    stale.DestroyThis();
    EXPECT_TRUE(fresh.isInit());
    stage.Step(0.25f);
    EXPECT_EQ(log, "0 25 50 ");
}

TEST(Launchers, WaitOnTheirClocks) {
    Stage stage(lamp);
    Ref<Component> owner = stage.Get<Component>("Lamp"), none;
    std::string log;
    auto note = [&](std::string name) { return [&log, name] { log += name + std::to_string(now.frame) + " "; }; };
    LaunchForWaitFrame(owner, 0, note("frame"));
    LaunchForWaitGameTime(owner, 0, note("scaled"));
    LaunchForWaitSecond(owner, 0.0009f, note("real"));
    // Waits of 0, and even one of 0.0009 seconds, run at once, still in frame 0.
    EXPECT_EQ(log, "frame0 scaled0 real0 ");
    log.clear();
    LaunchForEndOfFrame(owner, note("next"));
    LaunchForWaitFrame(owner, 2, note("frame"));
    LaunchForWaitFrame(none, 0, note("never"));
    LaunchAfterWait(owner, 0.5f, true, note("real"));
    LaunchAfterWait(owner, 0.25f, false, note("scaled"));
    // Unlike a timer, a launch that has begun outlives its owner. Only the one launched with no
    // owner never runs.
    world.Destroy(stage["Lamp"]);
    now.timeScale = 0;
    stage.Step(0.25f, 3);
    now.timeScale = 1;
    stage.Step(0.25f);
    // Real time reaches 0.5 in frame 2. Scaled time stands still for three frames and gets its
    // 0.25 in frame 4.
    EXPECT_EQ(log, "next1 frame2 real2 scaled4 ");
}

TEST(Launchers, TellTheirProgressAndEndExactly) {
    Stage stage(lamp);
    Ref<Component> owner = stage.Get<Component>("Lamp");
    std::vector<float> scaled, unscaled;
    // The flag means scaled time here, whereas true means real time for LaunchAfterWait above.
    LanuchForWait(owner, 1, true, [&](float t) { scaled.push_back(t); });
    LanuchForWait(owner, 0.3f, false, [&](float t) { unscaled.push_back(t); });
    stage.Step({0.25f, 0.125f, 0}, 5);
    EXPECT_EQ(scaled, (std::vector<float>{0, 0.25f, 0.5f, 0.75f, 1}));
    // The third step would reach 0.375; the last value is cut to 0.3 exactly.
    EXPECT_EQ(unscaled, (std::vector<float>{0, 0.125f, 0.25f, 0.3f}));
    // An exception from the callback ends up as one error in the log instead of reaching this
    // test.
    LaunchForGameTime(owner, 0, [&](float) { throw std::runtime_error("never reaches the caller"); });
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}
