/*
 * Declares two triangle helpers: a random point and an area in 2D.
 */
#pragma once
#include "engine/maths/vector.h"

namespace QvGeometry {

engine::Vec3 PickRandomPointInTriangle(engine::Vec3 p1, engine::Vec3 p2, engine::Vec3 p3);  ///< Evenly spread.
float CalcTriangleArea(engine::Vec2 p1, engine::Vec2 p2, engine::Vec2 p3);

}  // namespace QvGeometry
