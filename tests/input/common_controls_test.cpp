/*
 * Tests a control that skips after a long press, and the pause button, which hangs from another
 * parent while its state is on. Each test builds its scene from JSON, calls the control directly
 * and lets time pass in fixed steps, so that holds and delays can be counted out.
 */
#include "input/common_controls.h"

#include "input/input_mode.h"
#include "tests/stage.h"

using namespace GameInput;

TEST(SkipControl, ShowsItselfFirstAndSkipsWhenHeld) {
    std::string log;
    float progress = 0;
    Stage stage(R"([{"name": "Skip", "parts": ["GameInput.UICommonSkipCtrl"]}])");
    auto& skip = stage.Get<UICommonSkipCtrl>("Skip");
    skip.eventOnManualActive.Add({}, [&] { log += "shown "; });
    skip.eventOnManualDeactive.Add({}, [&] { log += "gone "; });
    skip.eventOnSkip.Add({}, [&] { log += "skip "; });
    skip.eventOnProgress.Add({}, [&](float part) { progress = part; });
    auto take = [&] { return std::exchange(log, {}); };
    // The control must count its seconds even while the game's time stands still.
    engine::now.timeScale = 0;

    skip.OnPressDown();
    skip.OnPressUp();
    // After 15 quarter seconds (3.75 s) it is still shown, and the 16th (4 s) takes it away.
    stage.Step(0.25f, 15);
    EXPECT_EQ(take(), "shown ");
    stage.Step(0.25f);
    EXPECT_EQ(take(), "gone ");

    skip.OnPressDown();
    skip.OnPressDown();
    // A full hold lasts 5 s, so 19 steps (4.75 s) make 0.95; the repeated press must not add to
    // that.
    stage.Step(0.25f, 19);
    EXPECT_FLOAT_EQ(progress, 0.95f);
    skip.OnPressUp();
    EXPECT_EQ(progress, 0);
    skip.OnPressDown();
    stage.Step(0.25f, 10);
    stage["Skip"].SetActive(false);  // with the button still held
    EXPECT_EQ(progress, 0);
    stage["Skip"].SetActive(true);
    stage.Step(0.25f, 15);
    EXPECT_EQ(take(), "shown ");
    skip.OnPressDown();
    stage.Step(0.25f, 20);
    // The 20 steps have skipped already, so this click must not skip a second time.
    skip.OnClickSkip();
    stage.Step(0.25f, 30);
    EXPECT_EQ(take(), "skip ");
}

TEST(PauseButton, LeavesItsPlaceAndComesBack) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Status", "parts": ["engine.UIRect"], "children": [
            {"name": "Pause", "parts": [{"engine.UIRect": {"position": [40, 20]}},
                                        {"GameInput.UIGamePauseButton": {"forceClickFollowTarget": "Game"}}]}]},
        {"name": "Game", "parts": [{"engine.UIRect": {"position": [300, 0]}}]}]}])");
    UIGamePauseButton::SetState(true, 0);
    auto& pause = stage["Pause"];
    EXPECT_EQ(pause.Parent()->name, "Game");
    EXPECT_EQ(pause.LocalPosition(), engine::Vec3());
    UIGamePauseButton::SetState(false, 0.3f);
    stage.Step(0.25f);
    EXPECT_EQ(pause.Parent()->name, "Game");
    stage.Step(0.25f);
    EXPECT_EQ(pause.Parent()->name, "Status");
    EXPECT_EQ(pause.Get<engine::UIRect>()->AnchoredPosition(), engine::Vec2(40, 20));
    UIGamePauseButton::SetState(true, 0);
    UIGamePauseButton::SetState(false, 0.3f);
    // This must also drop the return still due in 0.3 s, or the button would leave within the two
    // steps below.
    UIGamePauseButton::SetState(true, 0);  // the next game begins at once
    stage.Step(0.25f, 2);
    EXPECT_EQ(pause.Parent()->name, "Game");
    UIGamePauseButton::SetState(true, 0.3f);
    engine::world.Destroy(pause);
    stage.Step(0.5f, 2);
    EXPECT_FALSE(UIGamePauseButton::HasInstance());
}
