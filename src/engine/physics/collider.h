#pragma once
#include <vector>

#include "engine/maths/vector.h"
#include "engine/object/component.h"

namespace engine {

/// The touchable shape of a scene object. Disabled, it lets the pointer through; a trigger is touched like a solid one.
class Collider : public Component {
public:
    Vec2 offset;
    bool isTrigger = false;

    bool Contains(Vec2 scenePoint) const;
    Rect Bounds() const;  ///< Upright, in the scene.
    /// Closed outlines around the offset; a point inside two of them is in a hole.
    virtual std::vector<std::vector<Vec2>> Paths() const = 0;
    virtual float Radius() const { return 0; }  ///< Rounds all edges outwards.

    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(Collider, (Component), (offset, isTrigger))
};

/// A box, by default as large as the picture on its object.
class BoxCollider : public Collider {
public:
    Vec2 size{1, 1};
    float edgeRadius = 0;
    std::vector<std::vector<Vec2>> Paths() const override;
    float Radius() const override { return edgeRadius; }
    void SetUpDefaults() override;
    DESCRIBE(BoxCollider, (Collider), (size, edgeRadius))
};

/// Any shape, also with holes and in several parts: {"paths": [[[0, 0], [1, 2], [2, 0]]]}
class PolygonCollider : public Collider {
public:
    std::vector<std::vector<Vec2>> paths;
    std::vector<std::vector<Vec2>> Paths() const override { return paths; }
    DESCRIBE(PolygonCollider, (Collider), (paths))
};

const std::vector<Collider*>& Colliders();  ///< All that are on.

bool IsInside(Vec2 point, const std::vector<Vec2>& outline);

}  // namespace engine
