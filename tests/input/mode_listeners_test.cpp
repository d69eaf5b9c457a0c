/*
 * Checks what follows the input mode: the objects shown for a device, and the action that moves
 * the selection. The prompts are driven through real presses on pad and keyboard, each followed by
 * a step that lets the mode change. The second test calls the static switches directly and reads
 * the result from engine::navigation, which outlives the objects that set it.
 */
#include "input/mode_listeners.h"

#include "tests/stage.h"

using namespace GameInput;
using enum InputMode;

TEST(Prompts, AreThoseOfThePresentDevice) {
    Stage stage(R"([
        {"name": "One", "parts": [{"GameInput.GameInputActive": {"goGamePad": "Pad", "goKeyMouse": "Keys", "goTouch": "Keys"}}]},
        {"name": "All", "parts": [{"GameInput.GameInputAddActive": {"goGamePad": "Also pad", "goKeyMouse": "Also keys"}}]},
        {"name": "Pad"}, {"name": "Keys"}, {"name": "Also pad", "active": false}, {"name": "Also keys", "active": false}])");
    GameInputManager::Load();
    // Names come in this fixed order, whatever order they were switched on in.
    auto shown = [&] {
        std::string names;
        for (auto* name : {"Pad", "Keys", "Also pad", "Also keys"})
            if (stage[name].Active()) names += std::string(name) + ", ";
        return names;
    };
    stage.Step();
    EXPECT_EQ(shown(), "Keys, Also keys, ");
    // GameInputActive swaps Keys for Pad, while GameInputAddActive only switches on, so Also keys
    // stays.
    stage.Pad().Press("buttonNorth");
    stage.Step();
    EXPECT_EQ(shown(), "Pad, Also pad, Also keys, ");
    // While it is off, One misses the change of device; switched on again below, it catches up at
    // once, without a step.
    stage["One"].SetActive(false);
    stage.Keyboard().Press("tab");
    stage.Step();
    EXPECT_EQ(shown(), "Pad, Also pad, Also keys, ");
    stage["One"].SetActive(true);
    EXPECT_EQ(shown(), "Keys, Also pad, Also keys, ");
}

TEST(InputModeSupport, ChoosesWhatStepsFromControlToControl) {
    Stage stage;
    GameInputManager::Load();
    auto moves = [] { return engine::navigation.move ? engine::navigation.move->name : "none"; };
    InputModeSupport::EnableNavigateStick();
    EXPECT_EQ(moves(), "NavigateAll");  // this scene has no support
    auto& input = engine::world.NewObject("Input");
    input.Add<InputModeSupport>();
    InputModeSupport::EnableNavigateStick();
    EXPECT_EQ(moves(), "NavigateStick");
    // This takes the move action away, while the call of the same name in InputModeSupport turns
    // navigation off as a whole.
    GameInputManager::DisableDefaultAction();
    EXPECT_EQ(moves(), "none");
    InputModeSupport::DisableDefaultAction();
    EXPECT_FALSE(engine::navigation.enabled);
    // The step removes the old support before the next one comes, which has to undo both the
    // missing action and the disabled navigation.
    engine::world.Destroy(input);
    stage.Step();
    engine::world.NewObject("Next scene").Add<InputModeSupport>();
    EXPECT_EQ(moves(), "NavigateAll");
    EXPECT_TRUE(engine::navigation.enabled);
}
