#pragma once
#include <vector>

#include "engine/maths/vector.h"
#include "engine/object/component.h"

namespace engine {

class SpriteRenderer;

/// The touchable shape of a scene object. Disabled, it lets the pointer through; a trigger is touched like a solid one.
class Collider : public Component {
public:
    Vec2 offset;
    bool isTrigger = false;

    bool Contains(Vec2 scenePoint) const;
    bool Overlaps(const Collider&) const;
    Rect Bounds() const;  ///< Upright, in the scene.
    /// Closed outlines around the offset; a point inside two of them is in a hole.
    virtual std::vector<std::vector<Vec2>> Paths() const = 0;
    virtual float Radius() const { return 0; }  ///< Rounds all edges outwards.

    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(Collider, (Component), (offset, isTrigger))
};

/// A box. Without a size it covers the picture on its object, whatever that shows by then; without a picture it is
/// 1 x 1.
class BoxCollider : public Collider {
public:
    Vec2 size;
    float edgeRadius = 0;
    float least = 0;    ///< No side is shorter in the scene, so that a finger finds even what is small.
    Rect Area() const;  ///< Around the offset.
    std::vector<std::vector<Vec2>> Paths() const override;
    float Radius() const override { return edgeRadius; }

private:
    Rect Covered() const;
    mutable Ref<SpriteRenderer> picture;
    DESCRIBE(BoxCollider, (Collider), (size, edgeRadius, least))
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
