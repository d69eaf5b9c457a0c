/*
 * Picks random points in a triangle and measures a triangle's area.
 */
#include "tool_core/geometry.h"

#include "engine/data/random.h"

namespace QvGeometry {

engine::Vec3 PickRandomPointInTriangle(engine::Vec3 p1, engine::Vec3 p2, engine::Vec3 p3) {
    // The square root makes up for the triangle narrowing towards p1; without it, points would
    // crowd there.
    float r1 = engine::random.Range(0.0f, 1.0f), r2 = engine::random.Range(0.0f, 1.0f), s = std::sqrt(r1);
    return p1 * (1 - s) + p2 * (s * (1 - r2)) + p3 * (s * r2);
}

float CalcTriangleArea(engine::Vec2 p1, engine::Vec2 p2, engine::Vec2 p3) {
    return std::abs((p1.x - p2.x) * (p1.y - p3.y) - (p1.y - p2.y) * (p1.x - p3.x)) / 2;
}

}  // namespace QvGeometry
