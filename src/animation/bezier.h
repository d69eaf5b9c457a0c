#pragma once
#include <vector>

#include "engine/maths/vector.h"

/// An arc from a start to an end, drawn towards a point beside it.
namespace Zuv::Extensions::BezierUtils {

using engine::Vec3;

constexpr Vec3 CalculateCubicBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2) {
    return p0 * ((1 - t) * (1 - t)) + p1 * (2 * (1 - t) * t) + p2 * (t * t);
}

/// So many points behind the start; the last one is the end.
inline std::vector<Vec3> GetBeizerList(Vec3 startPoint, Vec3 controlPoint, Vec3 endPoint, int segmentNum) {
    std::vector<Vec3> list;
    for (int i = 1; i <= segmentNum; i++)
        list.push_back(CalculateCubicBezierPoint(float(i) / float(segmentNum), startPoint, controlPoint, endPoint));
    return list;
}

}  // namespace Zuv::Extensions::BezierUtils
