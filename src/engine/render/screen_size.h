#pragma once
#include "engine/maths/vector.h"

namespace engine {

/// The size of the game's picture in pixels: it fills the window, but is never narrower than 4:3, where all still has
/// room, nor wider than 12:5, where scenery ends. Written by the application, also when the window grows.
inline Vec2 screenSize{1920, 1080};

/// So many whole pixels of another window stay black on either side of the picture.
inline Vec2 screenRim;
inline Vec2 WindowPixels() { return screenSize + screenRim * 2; }

/// A place in the window, counted from its top as the system and people do, instead of from its foot; and back.
inline Vec2 UpsideDown(Vec2 place) { return {place.x, WindowPixels().y - 1 - place.y}; }

/// The scene's own resolution relative to the window's: 1, or 0.1 behind popups. Survives scene loads.
inline float renderScale = 1;

}  // namespace engine
