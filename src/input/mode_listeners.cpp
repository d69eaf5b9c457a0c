/*
 * Turns changes of the input mode into what a scene shows, selects or calls, and sets which action
 * moves the selection between controls. A listener subscribes when it is enabled and at once hands
 * the present mode to its own virtual handler, so the first call and later changes take the same
 * path. The handlers pick one of three fields by mode. The navigation functions work apart from
 * that: they write to the shared engine::navigation, and leave it alone while there is no
 * InputModeSupport.
 */
#include "input/mode_listeners.h"

#include "engine/application/platform.h"
#include "engine/names/register.h"
#include "engine/ui/selection.h"
#include "input/input_manager.h"
#include "tool_core/ui_extensions.h"

namespace GameInput {

void GameInputListener::OnEnable() {
    // The handle has to be kept, as OnDisable can unsubscribe only with it.
    listening = GameInputManager::OnInputModeChange.Add(*this, [this](InputMode mode) { OnInputModeChange(mode); });
    OnInputModeChange(GameInputManager::curInputMode());
}
void GameInputListener::OnDisable() { GameInputManager::OnInputModeChange.Remove(listening); }

/// The field of a device.
static auto& Of(InputMode mode, auto& gamePad, auto& keyMouse, auto& touch) {
    // A mode that is neither GamePad nor KeyboardMouse gets the touch field. What comes back is a
    // reference to the caller's own field, so the three must have one type.
    return mode == InputMode::GamePad ? gamePad : mode == InputMode::KeyboardMouse ? keyMouse : touch;
}

void GameInputActive::SetCurShow(Ref<Object> next) { QvTool::QvExtension::ShowInstead(mShow, next); }
void GameInputActive::OnInputModeChange(InputMode mode) { SetCurShow(Of(mode, goGamePad, goKeyMouse, goTouch)); }
// The loop spares whatever mShow holds once the base class has delivered the mode, so the base
// call has to come first. An object that stands in two fields is spared in both.
void GameInputActive::OnEnable() {
    GameInputListener::OnEnable();
    for (auto& one : {goGamePad, goKeyMouse, goTouch})
        if (one && one != mShow) one->SetActive(false);
}

// Nothing is switched off here: after a gamepad and then the mouse, goGamePad and goKeyMouse are
// both on.
void GameInputAddActive::OnInputModeChange(InputMode mode) {
    if (auto& one = Of(mode, goGamePad, goKeyMouse, goTouch)) one->SetActive(true);
}

void GameInputModeEvent::OnInputModeChange(InputMode mode) {
    Of(mode, eventOnGamePad, eventOnKeyMouse, eventOnTouch).Raise();
}

void GameInputDefaultSelect::OnInputModeChange(InputMode mode) {
    bool applies = Of(mode, applyGamepad, applyKeyboard, applyTouch);
    if (applies && goTarget && engine::navigation.Reaches(*goTarget)) DoSelect();  // and not from beneath a window
}
// Asks neither for the device flags nor whether navigation reaches the target, as a mode change
// does; being active in the scene is enough.
void GameInputDefaultSelect::SelectFirst() {
    if (goTarget && goTarget->ActiveInScene()) DoSelect();
}
void GameInputDefaultSelect::DoSelect() { QvTool::QvExtension::SetToSelection(goTarget); }

// ---- which keys step from control to control ------------------------------------------------------------------------

void InputModeSupport::Init() {
    // Both are set because engine::navigation is shared: an action or a switch left from earlier
    // is overwritten.
    EnableNavigateAll();
    uiModule().enabled = true;
}

// Takes a pointer to the member instead of the name, so that the string is read only after the
// instance is known to exist.
static void MoveBy(std::string InputModeSupport::*name) {
    auto all = GameInputManager::DefaultInputAction();
    if (!InputModeSupport::HasInstance() || !all) return;
    auto& wanted = *InputModeSupport::instance().*name;
    // A name without an action is logged, and the former `move` stays in force.
    if (auto* action = all->FindAction(wanted))
        engine::navigation.move = {all, action};
    else
        engine::LogError("there is no action " + wanted, InputModeSupport::instance());
}
void InputModeSupport::EnableNavigateAll() { MoveBy(&InputModeSupport::navigateAll); }
void InputModeSupport::EnableNavigateButton() { MoveBy(&InputModeSupport::navigateButton); }
void InputModeSupport::EnableNavigateStick() { MoveBy(&InputModeSupport::navigateStick); }
// Clears the action only. `enabled` keeps its value, and the next EnableNavigate call that finds
// its action sets `move` again.
void InputModeSupport::DiableNavigate() {
    if (HasInstance()) uiModule().move = nullptr;
}

// The counterpart: it leaves `move` as it is, so the chosen keys are still set when the module is
// switched on again.
static void SwitchModule(bool on) {
    if (InputModeSupport::HasInstance() && !GameInputManager::IsMobiles()) engine::navigation.enabled = on;
}
void InputModeSupport::EnableDefautAction() { SwitchModule(true); }
void InputModeSupport::DisableDefaultAction() { SwitchModule(false); }

// Unlike its namesake in InputModeSupport this pair changes `move`, not `enabled`. Enabling goes
// back to navigateAll, even if only buttons or the stick were chosen before.
void GameInputManager::EnableDefautAction() {
    if (HasInstance() && !IsMobiles()) InputModeSupport::EnableNavigateAll();
}
void GameInputManager::DisableDefaultAction() {
    if (!IsMobiles()) InputModeSupport::DiableNavigate();
}

// Needs no subscription, since it asks for the state anew in every frame.
void GameInputLog::OnUpdate() {
    if (!textLog) return;
    auto truth = [](bool is) { return is ? "True" : "False"; };
    textLog->text = fmt::format("{} {}  {}\tKey?{}\tMouse?{}", engine::EnumName(GameInputManager::curInputMode()),
                                int(engine::platform), engine::EnumName(engine::platform),
                                truth(InputManager::anyKey()), truth(InputManager::GetMouseButton(0)));
}

REGISTER(GameInput::GameInputListener)
REGISTER(GameInput::GameInputActive)
REGISTER(GameInput::GameInputAddActive)
REGISTER(GameInput::GameInputModeEvent)
REGISTER(GameInput::InputModeSupport)
REGISTER(GameInput::GameInputLog)
REGISTER(GameInput::GameInputDefaultSelect)

}  // namespace GameInput
