#pragma once
#include <filesystem>

namespace engine {

class Sprite;

/// A picture alone as a PNG file, as large as it was authored. False if it can't be written, or if nobody knows its
/// pixels: those of what a camera draws.
bool WritePng(const std::filesystem::path&, const Sprite&);

}  // namespace engine
