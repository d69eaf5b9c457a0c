#pragma once

namespace engine {

// From where on something counts.
inline constexpr float pressPoint = 0.5f, releasePoint = 0.75f * pressPoint;
inline constexpr float stickRest = 0.125f, stickFull = 0.925f;  // distances from the centre
inline constexpr float tapTime = 0.2f, tapRadius = 5;           // seconds and window pixels

}  // namespace engine
