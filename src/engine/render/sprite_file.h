#pragma once
#include <filesystem>
#include <string>

#include "engine/maths/vector.h"

namespace engine {

class Sprite;

/// A picture alone as a PNG file, as large as it was authored. False if it can't be written, or if nobody knows its
/// pixels: those of what a camera draws.
bool WritePng(const std::filesystem::path&, const Sprite&);

/// As authored, without drawing it; 0 for what isn't an SVG file.
Vec2 ReadSvgSize(const std::string& path);

}  // namespace engine
