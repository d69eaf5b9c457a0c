/*
 * Drives a timer with a maximum of 10 by frames, by hand and by gradual additions, and listens to
 * its two events. The fixture runs one frame of no length before a test sets anything.
 */
#include "tool_core/time/timer.h"

#include "tests/stage.h"

using QvTool::QvTimer;

struct SpentTime : testing::Test {
    Stage stage{R"([{"name": "Glass", "parts": ["QvTool.QvTimer"], "children": [
        {"name": "Sand", "parts": ["engine.Slider", {"QvTool.QvTimerSlider": {"reverseSlider": true}}]}]}])"};
    QvTimer& timer = stage.Get<QvTimer>("Glass");
    int changes = 0, done = 0;
    SpentTime() {
        timer.onTimer.Add({}, [this](float, float) { changes++; });
        timer.onTimerDone.Add({}, [this] { done++; });
        stage.Step(0);
    }
};

TEST_F(SpentTime, IsDoneOnce) {
    timer.useUpdate = true;
    timer.SetCurTime(9);
    stage.Step(0.25f, 8);
    EXPECT_EQ(timer.curTime, 10);
    EXPECT_EQ(done, 1);
    // SetCurTime(9) tells it once and the four quarter seconds up to 10 four times; the other four
    // frames are silent.
    EXPECT_EQ(changes, 5) << "once it is done, nobody hears of it any more";
    timer.AddCurTime(-50);
    EXPECT_EQ(timer.curTime, 0);
}

TEST_F(SpentTime, GrowsLittleByLittle) {
    std::string calls;
    timer.SetCurTime(4);
    timer.AddTimeInTime(2, 1, true, [&] { calls += "first "; });
    stage.Step(0.25f, 2);
    EXPECT_EQ(timer.curTime, 5);
    // Takes over what the first addition still owed: 5 + 1 + 2 = 8, reached within one second, and
    // the first callback is dropped.
    timer.AddTimeInTime(2, 1, true, [&] { calls += "second "; });
    stage.Step(0.25f, 4);
    EXPECT_EQ(timer.curTime, 8);
    EXPECT_EQ(calls, "second ");

    timer.AddTimeInTime(-8, 1);
    stage.Step(0.25f, 2);
    timer.SetEnabled(false);
    timer.SetEnabled(true);
    stage.Step(0.25f, 4);
    EXPECT_EQ(timer.curTime, 4) << "switched off on its way, it stays where it is";
}

/// What leads down from the maximum isn't done there, nor is what stays there.
TEST_F(SpentTime, IsDoneWhenItComesToTheMaximum) {
    timer.SetCurTime(10);
    done = 0;
    timer.AddTimeInTime(-4, 1);
    stage.Step(0.25f, 4);
    EXPECT_EQ(done, 0);
    // 6 + 9 is cut to 10, which counts as arriving; the 3 added below start from 10 and don't.
    timer.AddTimeInTime(9, 1);
    stage.Step(0.25f, 4);
    EXPECT_EQ(done, 1);
    timer.AddTimeInTime(3, 1);
    stage.Step(0.25f, 4);
    EXPECT_EQ(done, 1);
}

TEST_F(SpentTime, ShowsOnASliderWhatIsLeft) {
    auto& slider = stage.Get<engine::Slider>("Sand");
    timer.SetCurTime(3);
    // Reversed, the slider shows the maximum minus the time: 10 - 3 here, 20 - 3 below after the
    // refresh.
    EXPECT_EQ(slider.Value(), 7);
    timer.SetMaxTime(20);
    timer.RefreshTimer();
    EXPECT_EQ(slider.Value(), 17);
}
