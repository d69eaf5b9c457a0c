#pragma once
#include <optional>

#include "engine/maths/vector.h"

namespace engine {

/// Where the points of one space lie in another. Flat and mirrored axes are normal, so this is never inverted.
struct Affine {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

    Vec3 Direction(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
    Vec3 Point(Vec3 p) const { return origin + Direction(p); }

    /// Which point of this space's x-y plane one sees there, looking along z; none if the plane is seen from its edge.
    std::optional<Vec2> Under(Vec2 seen) const {
        float area = x.x * y.y - x.y * y.x;
        if (area == 0) return {};
        auto way = seen - origin.xy();
        return Vec2{(way.x * y.y - way.y * y.x) / area, (way.y * x.x - way.x * x.y) / area};
    }
};

/// Position, rotation and scale relative to a parent.
struct Pose {
    Vec3 position;
    Quaternion rotation;
    Vec3 scale{1, 1, 1};

    /// The same pose seen from where the parent is placed.
    Affine In(const Affine& parent) const {
        auto [qx, qy, qz, qw] = rotation;
        Vec3 x{1 - 2 * (qy * qy + qz * qz), 2 * (qx * qy + qw * qz), 2 * (qx * qz - qw * qy)};
        Vec3 y{2 * (qx * qy - qw * qz), 1 - 2 * (qx * qx + qz * qz), 2 * (qy * qz + qw * qx)};
        Vec3 z{2 * (qx * qz + qw * qy), 2 * (qy * qz - qw * qx), 1 - 2 * (qx * qx + qy * qy)};
        return {parent.Direction(x * scale.x), parent.Direction(y * scale.y), parent.Direction(z * scale.z),
                parent.Point(position)};
    }
};

}  // namespace engine
