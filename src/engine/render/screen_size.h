#pragma once
#include "engine/maths/vector.h"

namespace engine {

/// The window's drawable size in pixels. Written by the application, also when the window grows.
inline Vec2 screenSize{1920, 1080};

/// The scene's own resolution relative to the window's: 1, or 0.1 behind popups. Survives scene loads.
inline float renderScale = 1;

}  // namespace engine
