#include "input/press.h"

#include "engine/reset.h"
#include "input/cursor.h"
#include "input/input_manager.h"

namespace GameInput {

static std::uint64_t answered = 0;  // the frame in which it was pressed
static const bool UNNAMED = engine::AtReset([] { answered = 0; });

void Answer(const engine::PointerEvent& press) { answered = press.since; }
bool IsAnswered(const engine::PointerEvent& event) { return answered && answered == event.since; }

std::optional<engine::Vec2> PressedAt() {
    if (auto* screen = InputManager::GetTouchScreen())
        for (auto& touch : screen->touches)
            if (touch.IsDown()) return touch.position.value;
    if (InputManager::GetMouseButton(0)) return InputManager::mousePosition().xy();
    if (CursorCtrl::IsPressing()) return CursorCtrl::GetCursorPos();
    return {};
}

engine::Vec2 PointedAt() {
    auto* screen = InputManager::GetTouchScreen();
    return screen && GameInputManager::IsTouch() ? screen->touches[0].position.value : CursorCtrl::GetCursorPos();
}

}  // namespace GameInput
