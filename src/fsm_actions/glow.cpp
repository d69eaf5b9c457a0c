// What scene state machines do with lights, with the glow of pictures, and with how they dissolve.
#include <limits>

#include "engine/render/light.h"
#include "engine/render/sprite_renderer.h"
#include "fsm_actions/effect_fades.h"

using namespace QvTool::Actions;
using engine::Colour, engine::Light, engine::SpriteRenderer;

// ---- lights ---------------------------------------------------------------------------------------------------------

using TwoDLightGetColor = GetField<Light, Colour, &Light::colour>;
using TwoDLightGetIntensity = GetField<Light, float, &Light::intensity>;
using TwoDLightGetOuterRadius = GetField<Light, float, &Light::outerRadius>;
using TwoDLightSetColor = SetColour<Light>;
using TwoDLightSetIntensity = SetField<Light, float, &Light::intensity>;
using TwoDLightSetOuterRadius = SetField<Light, float, &Light::outerRadius>;
using TwoDLightIntensityFadeFX = FadeFX<Light, WriteField<Light, float, &Light::intensity>>;

// The alias "color" leads to `result` in the getter, which is filled, and to `value` in the
// setter, which is read. Their spelling belongs to the scenes' data, as does "outerradius" in
// small letters.
REGISTER(TwoDLightGetColor)
ALIAS(TwoDLightGetColor, "color", result)
REGISTER(TwoDLightGetIntensity)
REGISTER(TwoDLightGetOuterRadius)
REGISTER(TwoDLightSetColor)
ALIAS(TwoDLightSetColor, "color", value)
REGISTER(TwoDLightSetIntensity)
ALIAS(TwoDLightSetIntensity, "intensity", value)
REGISTER(TwoDLightSetOuterRadius)
ALIAS(TwoDLightSetOuterRadius, "outerradius", value)
REGISTER(TwoDLightIntensityFadeFX)

// ---- glow -----------------------------------------------------------------------------------------------------------

static constexpr const char* emission = "_EmissionColor";
// In doublings: at 10 the colour is 1024 times that of the asset.
static constexpr float mostGlow = 10;

static Colour Emission(const SpriteRenderer& picture) { return picture.material.Get().GetColour(emission, {0, 0, 0}); }
static void SetEmission(SpriteRenderer& picture, const Colour& colour) {
    // Written through `Own()`, not to the `Asset()` that `Glow` starts from. If both were the
    // same, one glow would be the base of the next.
    picture.material.Own().colours[emission] = colour;
}
/// Each step doubles it. It starts from what the picture's material has by itself, not from an earlier glow: a lantern
/// that is lit every evening doesn't grow brighter from day to day.
static Colour Glow(const SpriteRenderer& picture, float intensity) {
    auto own = picture.material.Get().Asset().GetColour(emission, {0, 0, 0});
    // At 0 the factor is 1 and the asset's colour stays. At 3 it is 8, so a red of 0.1 becomes
    // 0.8; at -1 it is a half. Black stays black at whatever intensity, and so does a material
    // without this colour.
    float factor = std::exp2(intensity);
    return {own.r * factor, own.g * factor, own.b * factor, 1};
}
// In the form that `EaseFX` asks for. A tween moves the exponent and not the colour, so equal
// steps multiply the glow equally: from 0 to 5 the factor goes from 1 to 32.
static void SetGlow(SpriteRenderer& picture, const float& intensity) { SetEmission(picture, Glow(picture, intensity)); }

/// Writes the value back into its variable, so that the scene sees what it has got.
static float Within(Field<float>& field, float least, float most) {
    // With bounds of 0 and 10, a 12 becomes 10, and others that read the same variable find 10
    // from then on.
    float value = std::clamp(field.Get(), least, most);
    field.Set(value);
    return value;
}

class BloomSetlIntensity : public SetOf<SpriteRenderer, Colour, Emission, SetEmission> {
public:
    Field<float> intensity = 0;

private:
    // The colour handed in is ignored, since the glow comes from `intensity` and the asset. It
    // reads `*script`, so the component must have been found before.
    Colour Wanted(const Colour&) override { return Glow(*script, Within(intensity, 0, mostGlow)); }
    using Base = SetOf<SpriteRenderer, Colour, Emission, SetEmission>;
    DESCRIBE(BloomSetlIntensity, (Base), (intensity))
};

class BloomSetlIntensityTween : public EaseFX<SpriteRenderer, SetGlow> {
public:
    BloomSetlIntensityTween() {
        fromValue = 0.0f;
        toValue = 5.0f;
    }

private:
    // The bounds go in before the base runs, so that it works with the values written back. The
    // start is held at 0 or above, the goal at 10 or below; a goal of -1 is let through and ends
    // at half the asset's colour. `lowest()` matters here: `min()` of a float is the smallest
    // positive number and would lift such a goal above 0.
    void DoEnter() override {
        Within(fromValue, 0, std::numeric_limits<float>::max());
        Within(toValue, std::numeric_limits<float>::lowest(), mostGlow);
        Base::DoEnter();
    }
    using Base = EaseFX<SpriteRenderer, SetGlow>;
    DESCRIBE(BloomSetlIntensityTween, (Base), ())
};

REGISTER(BloomSetlIntensity)
REGISTER(BloomSetlIntensityTween)

// ---- dissolving: 1 is whole, 0 is gone ------------------------------------------------------------------------------

static constexpr const char* dissolve = "_Fade";
// A material that says nothing about it counts as whole.
static float Rest(const SpriteRenderer& picture) { return picture.material.Get().GetFloat(dissolve, 1); }
static void SetRest(SpriteRenderer& picture, const float& rest) { picture.material.Own().floats[dissolve] = rest; }

class DissolveSetFade : public SetOf<SpriteRenderer, float, Rest, SetRest> {
    // Takes the field itself and not the argument, because `Within` must also write back: 1.5
    // becomes 1 in the variable too.
    float Wanted(const float&) override { return Within(value, 0, 1); }
    using Base = SetOf<SpriteRenderer, float, Rest, SetRest>;
    DESCRIBE(DissolveSetFade, (Base), ())
};

class DissolveSetFadeTween : public EaseFX<SpriteRenderer, SetRest> {
public:
    // By default the picture vanishes; with the two ends swapped it appears.
    DissolveSetFadeTween() {
        fromValue = 1.0f;
        toValue = 0.0f;
    }

private:
    void DoEnter() override {
        Within(fromValue, 0, std::numeric_limits<float>::max());
        Within(toValue, std::numeric_limits<float>::lowest(), 10);
        Base::DoEnter();
    }
    using Base = EaseFX<SpriteRenderer, SetRest>;
    DESCRIBE(DissolveSetFadeTween, (Base), ())
};

REGISTER(DissolveSetFade)
ALIAS(DissolveSetFade, "fade", value)
REGISTER(DissolveSetFadeTween)
