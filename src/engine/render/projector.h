#pragma once
#include <map>
#include <span>

#include "engine/object/component.h"
#include "engine/object/layer_mask.h"
#include "engine/render/draw_list.h"
#include "engine/render/material.h"

namespace engine {

class Drawable;
struct Painted;

/// Throws a picture onto things in some layers, such as the shadow of what another camera draws. It lies on the
/// frontmost of them; whatever stands before that stays clear.
class Projector : public Component {
public:
    LayerMask ignored;      ///< All others receive the picture.
    float size = 5;         ///< Half its height, in units.
    MaterialSlot material;  ///< "_ShadowTex" is the picture, "_Color" its tint.

    void OnEnable() override;
    void OnDisable() override;
    void Paint(DrawList&) const;
    DESCRIBE(Projector, (Component), (ignored, size, material))
};

/// Each projector after the last thing, in drawing order, that receives its picture.
std::multimap<const Drawable*, const Projector*> Projections(std::span<const Painted> sorted);

}  // namespace engine
