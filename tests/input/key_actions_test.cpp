/*
 * Plays keys, pad buttons and stick positions into a stage and checks which parts answer and in
 * what order. Events under test are joined to one shared log through Note, the input is sent while
 * the stage is stepped, and Take hands out the log and empties it, so an expectation covers what
 * came since the last Take. In each test the stage comes first, then GameInputManager::Load, then
 * the listeners, and half a second passes before the first key.
 */
#include "input/key_actions.h"

#include "input/input_mode.h"
#include "tests/engine/toucher.h"
#include "tests/stage.h"

using namespace GameInput;

struct Keys : testing::Test {
    std::string log;

    // Press and release get a step each, so that both are seen. Together they move the clock by
    // only 1/32 s, which keeps a part that has just come on within its waiting time.
    void Press(const Stage& stage, std::string_view key) {
        auto keys = stage.Keyboard();
        keys.Press(key);
        const_cast<Stage&>(stage).Step(1 / 64.0f);
        keys.Release(key);
        const_cast<Stage&>(stage).Step(1 / 64.0f);
    }
    // The listener keeps the bare pointer, so the text has to outlive the event; the literals
    // passed here do.
    void Note(engine::Event<>& event, const char* what) {
        event.Add({}, [this, what] { log += std::string(what) + " "; });
    }
    std::string Take() { return std::exchange(log, {}); }
};

TEST_F(Keys, BelongToThePanelThatCameLast) {
    Stage stage(R"([{"name": "Below", "parts": ["GameInput.OnClickBack"]},
                    {"name": "Above", "active": false, "parts": [{"GameInput.OnClickBack": {"mutilClick": true}}]}])");
    GameInputManager::Load();
    Note(stage.Get<OnClickBack>("Below").onClick, "below");
    Note(stage.Get<OnClickBack>("Above").onClick, "above");
    stage.Step(0.5f);
    // The half second before this counted for Below alone, so the next escape still falls to
    // Below.
    stage["Above"].SetActive(true);
    Press(stage, "escape");  // too soon for the new one
    EXPECT_EQ(Take(), "below ");
    stage.Step(0.5f);
    Press(stage, "escape");
    // With mutilClick a part answers again and again; without it, as in Below, once until it is
    // switched off and on.
    Press(stage, "escape");
    EXPECT_EQ(Take(), "above above ");
    stage["Above"].SetActive(false);
    Press(stage, "escape");
    EXPECT_EQ(Take(), "");  // it has answered already
    stage["Below"].SetActive(false);
    stage["Below"].SetActive(true);
    stage.Step(0.5f);
    Press(stage, "escape");
    EXPECT_EQ(Take(), "below ");
}

TEST_F(Keys, GoBackToOthersWhenTheirOwnerIsGone) {
    Stage stage(R"([{"name": "Below", "parts": [{"GameInput.OnClickBack": {"mutilClick": true}}]},
                    {"name": "Above", "active": false, "parts": ["GameInput.OnClickBack"]}])");
    GameInputManager::Load();
    Note(stage.Get<OnClickBack>("Below").onClick, "below");
    stage.Step(0.5f);
    stage["Above"].SetActive(true);
    stage["Above"].SetActive(false);
    stage["Above"].SetActive(true);  // it comes twice
    stage.Step(0.5f);
    // Coming twice must leave nothing behind. The step lets the destruction happen before the key
    // is pressed.
    engine::world.Destroy(stage["Above"]);
    stage.Step();
    Press(stage, "escape");
    EXPECT_EQ(Take(), "below ");
}

TEST_F(Keys, EachDoTheirOwn) {
    Stage stage(R"([{"name": "Panel", "parts": [
            "GameInput.OnClickTabSwitch", "GameInput.OnClickUpDown", "GameInput.OnClickNavigateButton",
            {"GameInput.OnClickNavigateStick": {"isContinuous": false}}, "GameInput.OnClickOK_Event",
            "GameInput.OnClickSkip", {"GameInput.OnClickTabHandle": {"handleTarget": "Page"}}]},
        {"name": "Page", "parts": ["Toucher"]}])");
    GameInputManager::Load();
    // The button was not held, so this uses the pad without a press.
    stage.Pad().Release("start");
    auto& tab = stage.Get<OnClickTabSwitch>("Panel");
    Note(tab.onLeftClick, "tab left");
    Note(tab.onRightClick, "tab right");
    auto& lines = stage.Get<OnClickUpDown>("Panel");
    Note(lines.onClickUp, "line up");
    Note(lines.onClickDown, "line down");
    auto& steps = stage.Get<OnClickNavigateButton>("Panel");
    Note(steps.eventOnRight, "step right");
    Note(steps.eventOnUp, "step up");
    auto& stick = stage.Get<OnClickNavigateStick>("Panel");
    Note(stick.eventOnLeft, "stick left");
    auto& ok = stage.Get<OnClickOK_Event>("Panel");
    Note(ok.onClick, "ok");
    Note(ok.onCancel, "ok over");
    auto& skip = stage.Get<OnClickSkip>("Panel");
    Note(skip.onPressDown, "hold");
    Note(skip.onPressUp, "let go");
    stage.Step(0.5f);
    // In the case of two keys, w goes up, d makes it a diagonal, and as w is let go first, d is
    // left alone and steps right. A step down has no listener here, so s shows its line only.
    std::pair<std::vector<const char*>, const char*> cases[] = {
        {{"q"}, "tab left "},
        {{"e"}, "tab right "},
        {{"s"}, "line down "},
        {{"rightArrow"}, "step right "},
        {{"w", "d"}, "step up line up step right "},  // between them a diagonal, which is no step
        {{"escape"}, "hold let go "}};
    for (auto& [keys, expected] : cases) {
        for (auto* key : keys) stage.Keyboard().Press(key);
        stage.Step(0.25f);
        for (auto* key : keys) stage.Keyboard().Release(key);
        stage.Step(0.25f);
        EXPECT_EQ(Take(), expected) << keys.front();
    }
    // -0.8 is a step, -1.0 is still the same push, 0 ends it and -0.7 is a new one: two steps, as
    // isContinuous is off.
    for (float x : {-0.8f, -1.0f, 0.0f, -0.7f}) {
        stage.Pad().LeftStick({x, 0});
        stage.Step();
    }
    EXPECT_EQ(Take(), "stick left stick left ");
    // The press comes as onClick, the release as onCancel.
    stage.Pad().Press("buttonSouth");
    stage.Step();
    stage.Pad().Release("buttonSouth");
    stage.Step();
    EXPECT_EQ(Take(), "ok ok over ");
    // The key becomes a click on another object, the handleTarget, so it is read from Toucher's
    // log and not from the fixture's.
    Press(stage, "tab");
    EXPECT_EQ(Toucher::Take(), "Page click, ");
}
