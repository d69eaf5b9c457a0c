#pragma once
#include "engine/maths/vector.h"

namespace engine {

/// The size of the game's picture in pixels: it fills the window, but is never narrower than 4:3, where all still has
/// room. Written by the application, also when the window grows.
inline Vec2 screenSize{1920, 1080};

/// So many pixels of a narrower window stay black below the picture, and above.
inline int screenRim = 0;

/// A place that is counted from the window's top, as the system and people do; and back.
inline Vec2 FromTop(Vec2 place) { return {place.x, screenSize.y + float(screenRim) - 1 - place.y}; }

/// The scene's own resolution relative to the window's: 1, or 0.1 behind popups. Survives scene loads.
inline float renderScale = 1;

}  // namespace engine
