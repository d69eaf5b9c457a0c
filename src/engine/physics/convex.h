#pragma once
#include <vector>

#include "engine/maths/vector.h"

namespace engine {

using Outline = std::vector<Vec2>;

/// Any shape, also with holes and in several parts, as convex ones with up to eight corners. What is flatter than
/// `thin` is left out.
std::vector<Outline> ConvexPieces(const std::vector<Outline>& paths, float thin);

}  // namespace engine
