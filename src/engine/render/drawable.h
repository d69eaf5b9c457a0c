#pragma once
#include <string_view>
#include <vector>

#include "engine/object/around.h"
#include "engine/object/layer_mask.h"
#include "engine/render/draw_list.h"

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

/// Anything that the scene cameras paint. Drawn by layer, then order, then distance (far first), then place in the
/// scene.
class Drawable : public Component {
public:
    SortingLayer sortingLayer;
    int sortingOrder = 0;

    void OnEnable() override;
    void OnDisable() override;

    virtual Rect Bounds() const = 0;  ///< In the scene; what lies outside the camera's view is not painted.
    virtual void Paint(DrawList&) const = 0;

    Around<SortingGroup> group;
    DESCRIBE(Drawable, (Component), (sortingLayer, sortingOrder))
};

/// All that is on and that the mask contains, from back to front, as seen along `forward` from `eye`.
std::vector<const Drawable*> SortedDrawables(LayerMask, Vec3 eye, Vec3 forward);

}  // namespace engine
