#pragma once
#include "engine/object/component.h"
#include "engine/render/post_processing.h"

namespace engine {

/// Changes how the scene camera's picture looks, everywhere or while the camera is inside this object's collider:
///     {"engine.Volume": {"profile": {"vignette": {"intensity": 0.4}, "bloom": {"intensity": 0.3}}}}
/// Volumes add up by rising priority: each moves the values that it overrides towards its own, as far as its weight
/// says.
class Volume : public Component {
public:
    bool isGlobal = true;
    float weight = 1;
    float priority = 0;
    PostProcessing profile;

    void OnCreate() override;
    void OnDestroy() override;
    DESCRIBE(Volume, (Component), (isGlobal, weight, priority, profile))
};

/// What all volumes together make of the picture that is seen from there.
PostProcessing BlendVolumes(Vec2 eye);

}  // namespace engine
