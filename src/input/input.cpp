/*
 * Answers what the devices are doing from the shared engine::devices, read afresh at each call.
 * Device pointers pass through Present, which turns an absent device into null. The one thing
 * remembered between calls is the last mouse position, shared by mousePosition and
 * SetMousePosition.
 */
#include "input/input.h"

#include "engine/application/application.h"
#include "engine/reset.h"

using engine::Control, engine::devices, engine::Vec2;

namespace QvTool {

static Vec2 lastMousePosition;
static const bool UNNAMED = engine::AtReset([] { lastMousePosition = {}; });

template<class D>
static D* Present(D& device) {
    return device.present ? &device : nullptr;
}
engine::Mouse* Input::GetMouse() { return Present(devices.mouse); }
engine::Keyboard* Input::GetKeyboard() { return Present(devices.keyboard); }
engine::Touchscreen* Input::GetTouchscreen() { return Present(devices.touchscreen); }
engine::Gamepad* Input::GetGamepad() { return Present(devices.gamepad); }

bool Input::HasAnyKey() {
    return std::ranges::any_of(devices.mouse.buttons, &Control::held) || devices.keyboard.AnyHeld() ||
           HasGamePadKeyDown();
}
bool Input::HasAnyKeyDown() { return devices.keyboard.AnyPressed() || HasGamePadKeyDown() || touchCount() > 0; }
bool Input::HasInput() { return HasAnyKey() || hasTouchDown() || HasGamePadUpdated(); }

int Input::touchCount() { return devices.touchscreen.TouchCount(); }
bool Input::hasTouchDown() { return devices.touchscreen.touches[0].IsDown(); }
const engine::Touch* Input::GetTouch(int index) {
    auto& touches = devices.touchscreen.touches;
    // Null for an absent touchscreen, a negative index or one past the last touch, so callers must
    // check before use.
    return GetTouchscreen() && index >= 0 && index < int(touches.size()) ? &touches[std::size_t(index)] : nullptr;
}

bool Input::HasGamePadKeyDown() { return std::ranges::any_of(GamePadButtons(), &Control::Released); }
bool Input::HasGamePadUpdated() {
    auto& pad = devices.gamepad;
    return HasGamePadKeyDown() || !Near(pad.rightStick.value, {}) || !Near(pad.leftStick.value, {});
}

Vec2 Input::mousePosition() {
    auto present = devices.mouse.position.value;
    // Without the focus, a reading near zero is taken for no reading. With (400, 300) remembered,
    // (0, 0) then still returns (400, 300), while (10, 20) is accepted; with the focus even (0, 0)
    // is.
    if (engine::application->HasFocus() || !Near(present, {})) lastMousePosition = present;
    return lastMousePosition;
}
void Input::SetMousePosition(Vec2 to) {
    // Remembered even when there is no mouse to move, so a later unfocused reading near zero
    // returns this place.
    lastMousePosition = to;
    if (auto* mouse = GetMouse()) mouse->MoveTo(to);
}

static const Control* MouseButton(int button) {
    // Any index outside 0 to 2 gives null, which both callers turn into false.
    return button >= 0 && button < 3 ? &devices.mouse.buttons[std::size_t(button)] : nullptr;
}
bool Input::GetMouseButton(int button) { return MouseButton(button) && MouseButton(button)->held; }
bool Input::GetMouseButtonDown(int button) { return MouseButton(button) && MouseButton(button)->Pressed(); }

bool Input::GetKey(std::string_view key) { return devices.keyboard[key].held; }
bool Input::GetKeyDown(std::string_view key) { return devices.keyboard[key].Pressed(); }
bool Input::GetKeyUp(std::string_view key) { return devices.keyboard[key].Released(); }

}  // namespace QvTool
