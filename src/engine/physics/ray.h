#pragma once
#include <optional>

#include "engine/object/layer_mask.h"
#include "engine/physics/collider.h"

namespace engine {

struct RayHit {
    Ref<Collider> collider;
    Vec2 point;
};

/// The first collider of the scene on the way, canvases aside. Works whatever the physics steps are.
std::optional<RayHit> CastRay(Vec2 from, Vec2 direction, float length, LayerMask = LayerMask::All());

}  // namespace engine
