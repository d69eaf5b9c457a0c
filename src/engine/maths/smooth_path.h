#pragma once
#include <span>

#include "engine/maths/curve.h"
#include "engine/maths/vector.h"

namespace engine {

// A smooth way through points, for everything that follows one. Where the last point lies on the first, the way closes
// without a kink.

/// 0 is the first point, 1 the last. From each point to the next it is the same part of the way, however far that is.
Vec3 PointOnPath(std::span<const Vec3> points, float at);
float PathLength(std::span<const Vec3> points);

/// Leads from a fraction of the length to the place for PointOnPath: what moves by it has an even speed in every bend.
Curve EvenPace(std::span<const Vec3> points, int samplesBetweenPoints = 10);

/// For a curve that grew by keys one at a time: each takes the slope between those that are its neighbours now.
void Smooth(Curve&);

}  // namespace engine
