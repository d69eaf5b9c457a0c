#pragma once
#include "engine/maths/vector.h"

namespace GameInput {

/// Where the player presses right now, whatever is in his hand: mouse, finger, or a gamepad's cursor. In window pixels.
std::optional<engine::Vec2> PressedAt();

}  // namespace GameInput
