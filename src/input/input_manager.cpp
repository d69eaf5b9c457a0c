#include "input/input_manager.h"

#include "input/input_mode.h"

using namespace engine;

template<class D>
static D* Present(D& device) {
    return device.present ? &device : nullptr;
}
Mouse* InputManager::GetMouse() { return Present(devices.mouse); }
Keyboard* InputManager::GetKeyboard() { return Present(devices.keyboard); }
Touchscreen* InputManager::GetTouchScreen() { return Present(devices.touchscreen); }

int InputManager::touchCount() { return devices.touchscreen.TouchCount(); }
bool InputManager::anyKey() { return HasMouseDown() || devices.keyboard.AnyHeld(); }
bool InputManager::anyKeyDown() { return devices.keyboard.AnyPressed(); }

Vec3 InputManager::mousePosition() { return devices.mouse.position.value; }
void InputManager::SetMousePosition(Vec3 to) {
    if (auto* mouse = GetMouse()) mouse->MoveTo(to.xy());
}

bool InputManager::HasMouseDown() { return std::ranges::any_of(devices.mouse.buttons, &Control::Pressed); }
bool InputManager::HasMouse() { return std::ranges::any_of(devices.mouse.buttons, &Control::held); }
bool InputManager::GetMouseButton(int index) { return index >= 0 && index < 3 && devices.mouse.buttons[index].held; }
bool InputManager::GetMouseButtonDown(int index) {
    return index >= 0 && index < 3 && devices.mouse.buttons[index].Pressed();
}

bool InputManager::IsPerformed(const InputAction& action) { return action.Phase() == ActionPhase::Performed; }
bool InputManager::IsStarted(const InputAction& action) { return action.Phase() == ActionPhase::Started; }

bool InputManager::IsRepondPress(const PointerEvent& event) {
    return !GameInput::GameInputManager::IsKeyMouse() || event.button == 0;
}
