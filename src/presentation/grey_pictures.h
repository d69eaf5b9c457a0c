#pragma once
#include "engine/render/sprite_renderer.h"

/// One material for many pictures, so that a single value takes the colour out of all of them, and gives it back.
///     {"ColorTransition": {"grayMaterial": "materials/plain", "grayValue": 1, "rendererParents": ["Shrine"]}}
class ColorTransition : public Component {
public:
    std::shared_ptr<engine::Material> grayMaterial;
    float grayValue = 0;                                 ///< At first: 0 as painted, 1 grey.
    std::vector<Ref<Object>> rendererParents;            ///< All pictures on these and below...
    std::vector<Ref<engine::SpriteRenderer>> renderers;  ///< ...unless they are listed.

    void Init();
    void SetGrayColor(float amount);
    void SetMaterial(std::shared_ptr<engine::Material>, const std::vector<Ref<engine::SpriteRenderer>>&);
    void E_SetGray() { SetGrayColor(grayValue); }
    float GrayValue() const { return grayValue; }
    const std::shared_ptr<engine::Material>& GrayMat();  ///< What they share; made by whoever asks first.

    void OnCreate() override;

private:
    std::shared_ptr<engine::Material> instanceMat;
    DESCRIBE(ColorTransition, (Component),
             (grayMaterial, grayValue, rendererParents, renderers, SetGrayColor, E_SetGray))
};

namespace GameFlow {

/// Pictures elsewhere that take part, by the find name of the object with the ColorTransition.
class GetColorTransition : public Component {
public:
    std::string targetColorTransition;
    std::vector<Ref<engine::SpriteRenderer>> spriteRenderers;
    bool setOnEnable = false;  ///< Whenever it is switched on, not only once.

    Ref<ColorTransition> transition();
    void SetSprMat();

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;

private:
    Ref<ColorTransition> mTransition;
    DESCRIBE(GetColorTransition, (Component), (targetColorTransition, spriteRenderers, setOnEnable, SetSprMat))
};

}  // namespace GameFlow
