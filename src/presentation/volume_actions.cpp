// What scene state machines do with the dark rim of the picture, with its blur, and with volumes as such.
#include "fsm_actions/component_actions.h"
#include "fsm_actions/effect_fades.h"
#include "fsm_actions/fades.h"
#include "presentation/volume_wrappers.h"

using namespace QvTool::Actions;
using engine::Colour, QvTool::PostProcessing2D::DynamicMotionBlur;

// The action templates below take these functions as template arguments, so their signatures have
// to fit what each template expects.
static Colour RimColour(const DynamicVignette& rim) { return rim.GetColor(); }
static void SetRimColour(DynamicVignette& rim, const Colour& colour) { rim.SetColor(colour); }
static float Rim(const DynamicVignette& rim) { return rim.GetIntensity(); }
// Used by both VignetteSetIntensity and VignetteIntensityFadeFX, so a change here reaches the set
// and the fade alike. The fade is given no getter.
static void SetRim(DynamicVignette& rim, const float& intensity) { rim.SetIntensity(intensity); }

using VignetteSetColor = SetColourOf<DynamicVignette, RimColour, SetRimColour>;
using VignetteSetIntensity = SetOf<DynamicVignette, float, Rim, SetRim>;
using VignetteIntensityFadeFX = FadeFX<DynamicVignette, SetRim>;

REGISTER(VignetteSetColor)
ALIAS(VignetteSetColor, "color", value)
REGISTER(VignetteSetIntensity)
ALIAS(VignetteSetIntensity, "intensity", value)
REGISTER(VignetteIntensityFadeFX)

namespace QvTool::Actions {

// A getter for the blur's own clamp parameter; it limits nothing. FadeOf takes it together with
// SetClamp, one to read the value and one to write it.
static float Clamp(const DynamicMotionBlur& blur) { return blur.clamp.value; }
static void SetClamp(DynamicMotionBlur& blur, const float& clamp) { blur.clamp.value = clamp; }
static float Intensity(const DynamicMotionBlur& blur) { return blur.intensity.value; }
// Writes the number as it comes, without a range check, and touches nothing else of the parameter.
static void SetIntensity(DynamicMotionBlur& blur, const float& intensity) { blur.intensity.value = intensity; }
using MotionBlurFadeClamp = FadeOf<DynamicMotionBlur, float, Clamp, SetClamp>;
using MotionBlurFadeIntensity = FadeOf<DynamicMotionBlur, float, Intensity, SetIntensity>;

// Writes the quality once, on entering; there is no fade, as there is for clamp and intensity.
class MotionBlurSetQuality : public PM_SetComponent<DynamicMotionBlur> {
public:
    // Starts as the enumerator with the number 0, and that is written too if nobody sets another.
    engine::MotionBlurQuality value{};

private:
    void OnScriptEnter() override { script->quality.value = value; }
    DESCRIBE(MotionBlurSetQuality, (PM_SetComponent<DynamicMotionBlur>), (value))
};

/// What all volumes have. Null leaves a value as it is.
class SetVolumeBaseParams : public PM_SetComponent<DynamicPostProcessingBase> {
public:
    // These defaults are real values: a weight that nobody sets is written as 1. To keep what the
    // volume has, a field must be null.
    Field<bool> active = true, isGlobal = true;
    Field<float> weight = 1, priority;

private:
    // Each field is tested by itself, so a weight of 0.5 with the other three null changes the
    // weight alone. Zero and false are not null and do get written.
    void OnScriptEnter() override {
        if (!active.IsNone()) script->volumeActive = active;
        if (!isGlobal.IsNone()) script->SetGloabl(isGlobal);
        if (!weight.IsNone()) script->SetWeight(weight);
        if (!priority.IsNone()) script->SetPriority(priority);
    }
    DESCRIBE(SetVolumeBaseParams, (PM_SetComponent<DynamicPostProcessingBase>), (active, isGlobal, weight, priority))
};

REGISTER(QvTool::Actions::MotionBlurFadeClamp)
REGISTER(QvTool::Actions::MotionBlurFadeIntensity)
REGISTER(QvTool::Actions::MotionBlurSetQuality)
REGISTER(QvTool::Actions::SetVolumeBaseParams)

}  // namespace QvTool::Actions
