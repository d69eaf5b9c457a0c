#pragma once
#include "engine/maths/vector.h"

namespace GameInput {

/// Where the player presses right now, whatever is in his hand: mouse, finger, or a gamepad's cursor. In window pixels.
std::optional<engine::Vec2> PressedAt();

engine::Vec2 PointedAt();  ///< Where he points, or did last with a finger.

}  // namespace GameInput
