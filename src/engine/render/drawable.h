#pragma once
#include <string_view>
#include <vector>

#include "engine/object/around.h"
#include "engine/object/layer_mask.h"
#include "engine/render/draw_list.h"
#include "engine/render/material.h"

namespace engine {

class Camera;

/// Layers of pictures, from back to front: "Sky", "Default", "Drag". Others are added in front of "Default" when first
/// named.
class SortingLayer {
public:
    SortingLayer(std::string_view name = "Default");
    SortingLayer(const char* name) : SortingLayer(std::string_view(name)) {}
    const std::string& Name() const;
    int Place() const;  ///< Greater is further in front.
    bool operator==(const SortingLayer&) const = default;
    void Walk(Archive&);

private:
    int number;
};

/// Sorts all that is below it among itself, and counts as one thing outside.
class SortingGroup : public Surrounding<SortingGroup> {
public:
    SortingLayer sortingLayer;
    int sortingOrder = 0;
    DESCRIBE(SortingGroup, (Surrounding<SortingGroup>), (sortingLayer, sortingOrder))
};

/// One opacity for all pictures below it, times their own.
class AlphaGroup : public Surrounding<AlphaGroup> {
public:
    float alpha = 1;
    DESCRIBE(AlphaGroup, (Surrounding<AlphaGroup>), (alpha))
};

/// Anything that the scene cameras paint. Drawn by layer, then order, then distance (far first), then place in the
/// scene.
class Drawable : public Component {
public:
    SortingLayer sortingLayer;
    int sortingOrder = 0;
    bool ignoresGroup = false;  ///< Sorted among what stands outside, like somebody's shadow on the ground.
    MaterialSlot material;
    ShaderValues values;  ///< This one's own; they win over the material's.

    void OnEnable() override;
    void OnDisable() override;

    virtual void Paint(DrawList&) const = 0;
    virtual Rect Hides() const { return {}; }  ///< Where nothing behind it can be seen, unless a group fades it.

    Around<SortingGroup> group;
    Around<AlphaGroup> alphaGroup;

protected:
    float Value(std::string_view name, float neutral) const;  ///< From its own values, else from the material.
    Look GetLook() const;
    DESCRIBE(Drawable, (Component), (sortingLayer, sortingOrder, ignoresGroup, material, values))
};

/// One thing, and what it painted.
struct Painted {
    const Drawable* drawable;
    DrawList::Part picture;
};

/// All that is on and that the mask contains paints into `pictures`. Returned from back to front, as seen along
/// `forward` from `eye`, until the next call.
std::vector<Painted>& PaintSorted(LayerMask, Vec3 eye, Vec3 forward, DrawList& pictures);

}  // namespace engine
