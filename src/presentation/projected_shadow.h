#pragma once
#include "engine/render/camera.h"
#include "engine/render/projector.h"

namespace QvTool {

/// The shadow of some layers on others. Its camera draws what throws the shadow into a picture, and its projector lays
/// that on what receives it. "_ShadowTex" of the material is a picture for cameras to draw into, and its "_Color" the
/// colour of the shadow:
///     pictures/season/cloud-shadow.camera.json    {"size": [512, 256]}
///     materials/cloud-shadow.material.json        {"colours": {"_Color": "#0000004d"},
///                                                  "textures": {"_ShadowTex": "season/cloud-shadow"}}
///     "parts": ["engine.Camera", "engine.Projector", {"QvTool.ProjectedShadowHelper": {"targetLayers": [9],
///       "receiveShodowLayers": [0], "OrthographicSize": 8, "shodowMaterial": "materials/cloud-shadow"}}]
class ProjectedShadowHelper : public Component {
public:
    engine::LayerMask targetLayers;         ///< What throws the shadow.
    engine::LayerMask receiveShodowLayers;  ///< What it falls on.
    std::shared_ptr<engine::Material> shodowMaterial;
    float FarClipPlane = 50;
    float OrthographicSize = 5;  ///< Half the height of the picture, in units.
    Ref<Object> followTarget;    ///< Stays as far from it as it is at first.
    engine::Vec3 distance;

    Ref<engine::Camera> Cam();
    Ref<engine::Projector> Projor();
    Ref<engine::Camera> MainCam();
    void OnValidateChange();  ///< After its fields have changed.

    void SetUpDefaults() override;
    void OnCreate() override { OnValidateChange(); }
    void OnFirstFrame() override;
    void OnUpdate() override;

private:
    Ref<engine::Camera> mCamera, mainCamera;
    Ref<engine::Projector> mProjector;
    DESCRIBE(ProjectedShadowHelper, (Component),
             (targetLayers, receiveShodowLayers, shodowMaterial, FarClipPlane, OrthographicSize, followTarget,
              OnValidateChange))
};

}  // namespace QvTool
