#pragma once
#include <array>
#include <functional>

#include "animation/tweeners.h"
#include "engine/render/volume.h"

/// Base of the components through which scenes, machines and code drive one effect of the volume on their object. A
/// missing volume is made. Several on one object share it: the last one's weight, priority and reach count for all.
class DynamicPostProcessingBase : public Component {
public:
    bool volumeActive = true;  ///< Whether the effect is seen.
    bool isGlobal = true;      ///< False: only while the camera is inside the object's collider.
    float weight = 1;
    float priority = 0;

    virtual engine::Effect* GetVolumeComponent() const = 0;  ///< None without a volume.
    void SetGloabl(bool g) { _volume->isGlobal = isGlobal = g; }
    void SetWeight(float w) { _volume->weight = weight = w; }
    void SetPriority(float p) { _volume->priority = priority = p; }
    void SetVolumeActive(bool active);  ///< At once; the field alone counts from the end of the frame.
    void Refresh();                     ///< Makes the volume again if it was destroyed.

    void OnCreate() override { Refresh(); }
    void OnLateUpdate() override;
    void OnDestroy() override;

protected:
    virtual void OnSettingStart() {}
    virtual void OnSettingUpdate() {}
    Ref<engine::Volume> _volume;
    DESCRIBE(DynamicPostProcessingBase, (Component),
             (volumeActive, isGlobal, weight, priority, SetGloabl, SetWeight, SetPriority, SetVolumeActive))
};

template<auto effect>
class DynamicPostProcessing : public DynamicPostProcessingBase {
public:
    engine::Effect* GetVolumeComponent() const override { return _volume ? &Setting() : nullptr; }
    auto& Setting() const { return _volume->profile.*effect; }
    DESCRIBE(DynamicPostProcessing, (DynamicPostProcessingBase), ())
};

class DynamicColorCurves : public DynamicPostProcessing<&engine::PostProcessing::colourCurves> {
public:
    DESCRIBE(DynamicColorCurves, (DynamicPostProcessing<&engine::PostProcessing::colourCurves>), ())
};

/// Blends the nine shares by which the picture's colours go into each other.
class DynamicChannelMixer : public DynamicPostProcessing<&engine::PostProcessing::channelMixer> {
public:
    /// In percent: red's share of red, of green, of blue; then green's; then blue's.
    using Weights = std::array<float, 9>;
    static constexpr Weights origin{100, 0, 0, 0, 100, 0, 0, 0, 100};

    /// From what is seen now, on the game clock, instead of a fade that still runs. A time of 0 sets the goal at once
    /// and leaves a running fade alone.
    void FadeTo(float time, const Weights& to, std::function<void()> fadeDone = {});
    void FadeToOrigin(float time) { FadeTo(time, origin); }
    void EndFade();  ///< Where it is.
    void SetToState(const Weights&);
    void LerpStartWithCurrent();
    void LerpStart(const Weights& from) { start = from; }
    void Lerp(float factor, const Weights& to);
    bool isFading() const { return fading; }

protected:
    void OnSettingStart() override;

private:
    Weights start = origin;
    bool fading = false;
    DESCRIBE(DynamicChannelMixer, (DynamicPostProcessing<&engine::PostProcessing::channelMixer>), (FadeToOrigin))
};

class DynamicBloom : public DynamicPostProcessing<&engine::PostProcessing::bloom> {
public:
    void SetThreshold(float threshold) { Setting().threshold.value = threshold; }
    void SetIntensity(float intensity) { Setting().intensity.value = intensity; }
    float GetIntensity() const { return Setting().intensity; }

protected:
    void OnSettingStart() override;
    DESCRIBE(DynamicBloom, (DynamicPostProcessing<&engine::PostProcessing::bloom>), (SetThreshold, SetIntensity))
};

class DynamicDepthOfField : public DynamicPostProcessing<&engine::PostProcessing::depthOfField> {
public:
    int focalLength = 50;  ///< Written into the effect in every frame.

protected:
    void OnSettingStart() override { OnSettingUpdate(); }
    void OnSettingUpdate() override { Setting().focalLength.Override(float(focalLength)); }
    DESCRIBE(DynamicDepthOfField, (DynamicPostProcessing<&engine::PostProcessing::depthOfField>), (focalLength))
};

class DynamicLensDistortion : public DynamicPostProcessing<&engine::PostProcessing::lensDistortion> {
public:
    float intensity = 0, scale = 1;

protected:
    void OnSettingUpdate() override;
    DESCRIBE(DynamicLensDistortion, (DynamicPostProcessing<&engine::PostProcessing::lensDistortion>),
             (intensity, scale))
};

/// Starts unseen: black, but with an intensity of 0.
class DynamicVignette : public DynamicPostProcessing<&engine::PostProcessing::vignette> {
public:
    void SetColor(engine::Colour colour) { Setting().colour.value = colour; }
    engine::Colour GetColor() const { return Setting().colour; }
    void SetIntensity(float intensity) { Setting().intensity.value = intensity; }
    float GetIntensity() const { return Setting().intensity; }
    void SetSmoothness(float smooth) { Setting().smoothness.value = smooth; }
    void SetActive(bool active) { volumeActive = active; }

protected:
    void OnSettingStart() override;
    DESCRIBE(DynamicVignette, (DynamicPostProcessing<&engine::PostProcessing::vignette>),
             (SetColor, SetIntensity, SetSmoothness, SetActive))
};

namespace QvTool::PostProcessing2D {

/// A value that counts only while its switch is on.
template<class T>
struct StateParm {
    bool overrideState = false;
    T value{};
    DESCRIBE(StateParm, (), (overrideState, value))
};
using StateFloatParm = StateParm<float>;
using StateMotionBlurQualityParm = StateParm<engine::MotionBlurQuality>;

class DynamicMotionBlur : public DynamicPostProcessing<&engine::PostProcessing::motionBlur> {
public:
    StateMotionBlurQualityParm quality;
    StateFloatParm intensity, clamp;

protected:
    void OnSettingUpdate() override;
    DESCRIBE(DynamicMotionBlur, (DynamicPostProcessing<&engine::PostProcessing::motionBlur>),
             (quality, intensity, clamp))
};

}  // namespace QvTool::PostProcessing2D

namespace QvTool {

using TweenDepthOfField = TweenNumber<&DynamicDepthOfField::focalLength>;

}  // namespace QvTool
