#pragma once
#include "engine/object/component.h"
#include "engine/object/layer_mask.h"
#include "engine/render/draw_list.h"
#include "engine/render/material.h"

namespace engine {

/// Throws a picture onto things in some layers, such as the shadow of what another camera draws. Whatever stands before
/// or behind them stays clear.
class Projector : public Component {
public:
    LayerMask ignored;      ///< All others receive the picture.
    float size = 5;         ///< Half its height, in units.
    MaterialSlot material;  ///< "_ShadowTex" is the picture, "_Color" its tint.

    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(Projector, (Component), (ignored, size, material))
};

/// What all projectors throw now, each with the layers that it leaves out.
std::vector<std::pair<LayerMask, Thrown>> Projections();

}  // namespace engine
