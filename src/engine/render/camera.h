#pragma once
#include <memory>
#include <optional>

#include "engine/maths/pose.h"
#include "engine/object/component.h"
#include "engine/object/layer_mask.h"
#include "engine/render/gpu.h"

namespace engine {

/// Looks at the scene from where its object is, along z. The one tagged "MainCamera" is the scene camera; others
/// without a target picture lie over it, sharp, whatever the effects do to the scene.
class Camera : public Component {
public:
    LayerMask mask = LayerMask::All();
    float size = 10;         ///< Half the height that it shows, in units.
    float fieldOfView = 60;  ///< Kept for those who ask; every camera here is flat.
    float nearPlane = 0.3f, farPlane = 1000;
    int depth = 0;  ///< Cameras draw in rising order.
    Colour clearColour{0, 0, 0, 0};
    std::shared_ptr<Texture> target;  ///< Instead of the window.
    bool postProcessing = true;       ///< False: volumes leave its picture alone.
    std::optional<Affine> viewFrom;   ///< While set, it looks from here instead; its object stays where it is.

    void OnEnable() override;
    void OnDisable() override;

    static Ref<Camera> Main();

    // All in window pixels, y up, whatever the scene's own resolution is.
    Vec3 ToScene(Vec2 pixels, float z = 0) const;  ///< The point that many units in front of the camera.
    Vec2 ToPixels(Vec3 scenePoint) const;
    Rect Visible() const;  ///< What it shows of the scene, as long as it isn't turned.
    float PixelsPerUnit() const;

    View GetView() const;
    const Affine& From() const;
    bool IsMain() const;

    /// Draws the scene once into a picture of that size.
    std::shared_ptr<Texture> DrawInto(int width, int height);

    DESCRIBE(Camera, (Component), (mask, size, fieldOfView, nearPlane, farPlane, depth, clearColour, postProcessing))
};

/// All cameras that are on, in the order in which they draw.
const std::vector<Camera*>& Cameras();

}  // namespace engine
