/*
 * Finds where the player presses or points, whichever device is in use, and reads from the marks
 * on a pointer event what the press amounts to.
 */
#include "input/press.h"

#include "input/cursor.h"
#include "input/input_manager.h"

namespace GameInput {

bool IsTap(const engine::PointerEvent& event) {
    return InputManager::IsRepondPress(event) && !event.dragging && !event.refused;
}

bool LetsGo(const engine::PointerEvent& event) { return !event.keeps && !event.looks; }

std::optional<engine::Vec2> PressedAt() {
    // A finger goes before the mouse, and the mouse before the cursor; of several fingers the
    // first in the list counts.
    if (auto* screen = InputManager::GetTouchScreen())
        for (auto& touch : screen->touches)
            if (touch.IsDown()) return touch.position.value;
    if (InputManager::GetMouseButton(0)) return InputManager::mousePosition().xy();
    if (CursorCtrl::IsPressing()) return CursorCtrl::GetCursorPos();
    return {};
}

engine::Vec2 PointedAt() {
    auto* screen = InputManager::GetTouchScreen();
    // Slot 0 is read without asking whether it is down.
    return screen && GameInputManager::IsTouch() ? screen->touches[0].position.value : CursorCtrl::GetCursorPos();
}

}  // namespace GameInput
