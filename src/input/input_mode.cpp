/*
 * Keeps the current input mode and changes it when another device is used. OnCreate hooks
 * SystemCheck to started actions, loads the default actions and hands four of them to navigation.
 * SystemCheck turns the action's device into a mode, with CustomCheck for a device it doesn't
 * know. Both end in SetInputMode, which stores the mode, tells navigation and the listeners, and
 * empties the hand.
 */
#include "input/input_mode.h"

#include <boost/describe/enum_to_string.hpp>

#include "engine/application/platform.h"
#include "engine/input/step.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/time/clock.h"
#include "input/hand.h"
#include "input/input_manager.h"
#include "tool_core/platform.h"
#include "tool_core/tables/log_switch.h"

using engine::devices, engine::Platform, engine::platform;

namespace GameInput {

static constexpr LogSwitch GameInputDeviceLog{"GameInputDeviceLog"};

REGISTER(GameInput::GameInputManager)

static std::optional<InputMode> mode;  // none until somebody asks
static std::shared_ptr<DefaultInputActions> actions;
static const bool UNNAMED = engine::AtReset([] {
    mode.reset();
    actions.reset();
    GameInputManager::CheckTouchWithOutMobiles = false;
});

InputMode GameInputManager::GetModeWithPlatform() {
    if (platform == Platform::Console) return InputMode::GamePad;
    return platform == Platform::Phone ? InputMode::Touch : InputMode::KeyboardMouse;
}

InputMode GameInputManager::curInputMode() {
    if (!mode) mode = GetModeWithPlatform();
    return *mode;
}

void GameInputManager::SetInputMode(InputMode wanted) {
    // Compared with curInputMode, which fills in the platform's mode first: on a phone, a first
    // call with Touch changes nothing and raises nothing.
    if (wanted == curInputMode()) return;
    // Stored before the event is raised, so a listener that reads the mode gets the new one.
    mode = wanted;
    uiModule().leads = wanted == InputMode::GamePad;
    OnInputModeChange.Raise(wanted);
    if (Hand::Held()) Hand::LetGo();  // on phones no cursor has done it
    GameInputDeviceLog("CurInput Mode is {} --- {}", boost::describe::enum_to_string(wanted, ""),
                       float(engine::now.real));
}

bool GameInputManager::IsMobiles() { return QvTool::PlatformBaseMono::IsMobiles(); }
std::shared_ptr<DefaultInputActions> GameInputManager::DefaultInputAction() { return actions; }

void GameInputManager::OnCreate() {
    uiModule().leads = !IsTouch();  // until the mouse moves
    // Added before the load, so it stays in place even if that fails.
    engine::actionChanged.Add(*this, [](auto& action) {
        if (action.Phase() == engine::ActionPhase::Started) SystemCheck(action);
    });
    actions = engine::Load<DefaultInputActions>("input/DefaultInputActions");
    if (!actions) return engine::LogError("input/DefaultInputActions is missing or damaged");
    actions->Enable();
    // Each pointer aims at one action but shares ownership of the whole set, so navigation can't
    // be left with an action whose set is gone.
    auto action = [](auto* name) { return std::shared_ptr<engine::InputAction>(actions, &actions->UI()[name]); };
    auto& module = uiModule();
    module.move = action("NavigateAll");
    module.submit = action("Submit");
    module.cancel = action("Cancel");
    module.back = action("Back");
    Start([]() -> engine::Routine {
        // The conditions are read after the wait, so a mode change during this frame is respected.
        co_await engine::EndOfFrame();
        // Whoever has plugged it in and touched nothing yet sits on a sofa.
        if (IsKeyMouse() && uiModule().leads && devices.gamepad.present) SetInputMode(InputMode::GamePad);
    });
    for (auto* click : {"MiddleClick", "RightClick"})
        actions->UI()[click].performed.Add(*this, [](auto&) { SetInputMode(InputMode::KeyboardMouse); });
    actions->UI()["Point"].performed.Add(*this, [](auto&) {
        if (engine::MouseIsMoved()) SetInputMode(InputMode::KeyboardMouse);
    });
}

static bool TouchCounts() { return GameInputManager::CheckTouchWithOutMobiles || GameInputManager::IsMobiles(); }

void GameInputManager::SystemCheck(const engine::InputAction& started) {
    auto* device = started.ActiveDevice();
    if (device == &devices.gamepad) return SetInputMode(InputMode::GamePad);
    if (device == &devices.keyboard || device == &devices.mouse) return SetInputMode(InputMode::KeyboardMouse);
    // A touch that doesn't count leaves the mode as it is; any other device, or none, goes to
    // CustomCheck.
    if (device != &devices.touchscreen) return CustomCheck();
    if (TouchCounts()) SetInputMode(InputMode::Touch);
}

void GameInputManager::CustomCheck() {
    auto& pad = devices.gamepad;
    if (std::ranges::any_of(pad.buttons, &engine::Control::held) || !Near(pad.rightStick.value, {}) ||
        !Near(pad.leftStick.value, {}))
        SetInputMode(InputMode::GamePad);
    // Each match switches at once. From Touch, a pushed stick and a held key give GamePad, then
    // KeyboardMouse, and listeners hear of both.
    if (InputManager::anyKey()) SetInputMode(InputMode::KeyboardMouse);
    if (TouchCounts() && InputManager::touchCount() > 0) SetInputMode(InputMode::Touch);
}

}  // namespace GameInput
