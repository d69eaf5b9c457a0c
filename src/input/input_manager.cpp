/*
 * Answers simple device questions and keeps no state: device pointers and mouse button queries go
 * through QvTool::Input, the rest of the device state comes straight from engine::devices. What
 * counts as a press also depends on the current input mode.
 */
#include "input/input_manager.h"

#include "input/input.h"
#include "input/input_mode.h"

using namespace engine;

Mouse* InputManager::GetMouse() { return QvTool::Input::GetMouse(); }
Keyboard* InputManager::GetKeyboard() { return QvTool::Input::GetKeyboard(); }
Touchscreen* InputManager::GetTouchScreen() { return QvTool::Input::GetTouchscreen(); }

int InputManager::touchCount() { return devices.touchscreen.TouchCount(); }
// A mouse button counts just in the frame of its press, a key for as long as it is held.
bool InputManager::HasAnyKey() { return HasMouseDown() || devices.keyboard.AnyHeld(); }
bool InputManager::HasAnyKeyDown() { return devices.keyboard.AnyPressed(); }

Vec3 InputManager::mousePosition() { return devices.mouse.position.value; }
void InputManager::SetMousePosition(Vec3 to) {
    // The z part is dropped, and without a mouse nothing happens.
    if (auto* mouse = GetMouse()) mouse->MoveTo(to.xy());
}

bool InputManager::HasMouseDown() { return std::ranges::any_of(devices.mouse.buttons, &Control::Pressed); }
bool InputManager::HasMouse() { return std::ranges::any_of(devices.mouse.buttons, &Control::held); }
bool InputManager::GetMouseButton(int index) { return QvTool::Input::GetMouseButton(index); }
bool InputManager::GetMouseButtonDown(int index) { return QvTool::Input::GetMouseButtonDown(index); }

bool InputManager::IsPerformed(const InputAction& action) { return action.Phase() == ActionPhase::Performed; }
bool InputManager::IsStarted(const InputAction& action) { return action.Phase() == ActionPhase::Started; }

bool InputManager::IsRepondPress(const PointerEvent& event) {
    // Button 1 is refused in KeyboardMouse mode, but accepted in Touch or GamePad mode, where the
    // button isn't looked at.
    return !GameInput::GameInputManager::IsKeyMouse() || event.button == 0;
}
