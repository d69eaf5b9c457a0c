#pragma once
#include "engine/maths/vector.h"
#include "engine/ui/pointer_event.h"

namespace GameInput {

/// Where the player presses right now, whatever is in his hand: mouse, finger, or a gamepad's cursor. In window pixels.
std::optional<engine::Vec2> PressedAt();

/// Whoever has answered to a press by himself says so: nothing in the scene takes it for a click any more.
void Answer(const engine::PointerEvent& press);
bool IsAnswered(const engine::PointerEvent&);

engine::Vec2 PointedAt();  ///< Where he points, or did last with a finger.

}  // namespace GameInput
