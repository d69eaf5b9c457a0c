/*
 * Keeps the wrappers' own fields and the effects in the shared engine::Volume in step. Refresh
 * finds or makes the volume, settles what the wrappers have in common and lets OnSettingStart
 * write the starting values; from then on OnLateUpdate runs OnSettingUpdate and applies
 * volumeActive. Setting() reaches straight through _volume, so a volume must exist before it is
 * used. The channel mixer adds fades, which a time count drives through Lerp.
 */
#include "presentation/volume_wrappers.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"

using engine::ChannelMixer;

void DynamicPostProcessingBase::Refresh() {
    if (_volume) return;
    _volume = object().GetOrAdd<engine::Volume>();
    for (auto& one : object().GetAll<DynamicPostProcessingBase>()) {
        if (!one->_volume) continue;  // making the volume may have set up later ones before this: they still count
        // Every pass writes to the same volume: with priorities 2 and then 5 on one object, it
        // ends at 5.
        one->SetGloabl(one->isGlobal);
        one->SetWeight(one->weight);
        one->SetPriority(one->priority);
    }
    OnSettingStart();
}

void DynamicPostProcessingBase::SetVolumeActive(bool active) {
    volumeActive = active;
    // Without a volume the wish is only kept in the field, and OnLateUpdate applies it once there
    // is one.
    if (auto* effect = GetVolumeComponent()) effect->active = active;
}

void DynamicPostProcessingBase::OnLateUpdate() {
    if (!_volume) return;
    OnSettingUpdate();
    SetVolumeActive(volumeActive);
}

/// Only its own effect ends: others on the object still use the volume.
void DynamicPostProcessingBase::OnDestroy() {
    if (auto* effect = GetVolumeComponent()) effect->active = false;
}

// ---- the channel mixer ----------------------------------------------------------------------------------------------

static constexpr std::array shares{&ChannelMixer::rr, &ChannelMixer::rg, &ChannelMixer::rb,
                                   &ChannelMixer::gr, &ChannelMixer::gg, &ChannelMixer::gb,
                                   &ChannelMixer::br, &ChannelMixer::bg, &ChannelMixer::bb};

void DynamicChannelMixer::OnSettingStart() {
    for (auto share : shares) (Setting().*share).overridden = true;
}

void DynamicChannelMixer::FadeTo(float time, const Weights& to, std::function<void()> fadeDone) {
    // Also keeps a zero total out of the division in the step below.
    if (time <= 0) {
        SetToState(to);
        if (fadeDone) fadeDone();
        return;
    }
    fading = true;
    LerpStartWithCurrent();
    // Runs after FadeTo has returned, so the goal and the callback are copied, not referenced.
    auto step = [this, to, fadeDone](float elapsed, float total) {
        Lerp(elapsed / total, to);
        if (elapsed != total) return;
        // Cleared before the callback, because fadeDone may start the next fade, whose flag would
        // otherwise be lost.
        fading = false;
        if (fadeDone) fadeDone();
    };
    StaticQvTimeCount::DoQvTimeCount(*this, time, step, true);
}

void DynamicChannelMixer::EndFade() {
    if (std::exchange(fading, false)) StaticQvTimeCount::DoStopQvTimeCount(*this);
}

void DynamicChannelMixer::SetToState(const Weights& to) {
    for (std::size_t i = 0; i < to.size(); i++) (Setting().*shares[i]).value = to[i];
}

void DynamicChannelMixer::LerpStartWithCurrent() {
    for (std::size_t i = 0; i < start.size(); i++) start[i] = Setting().*shares[i];
}

// Blends from the fixed start, so steps don't add up: from 100 to 0, with 0.5 of 2 seconds gone,
// the factor is 0.25 and the share 75.
void DynamicChannelMixer::Lerp(float factor, const Weights& to) {
    if (!_volume) return;  // a fade outlives its volume
    for (std::size_t i = 0; i < to.size(); i++) (Setting().*shares[i]).value = engine::Lerp(start[i], to[i], factor);
}

// ---- the others -----------------------------------------------------------------------------------------------------

void DynamicBloom::OnSettingStart() {
    // Written once for each volume that is made, so what SetThreshold and SetIntensity change
    // later stays.
    Setting().threshold.Override(1);
    Setting().intensity.Override(0.3f);
}

void DynamicLensDistortion::OnSettingUpdate() {
    // The fields are the source: a value put straight into the effect lasts only until the next
    // late update.
    Setting().intensity.Override(intensity);
    Setting().scale.Override(scale);
}

void DynamicVignette::OnSettingStart() {
    Setting().colour.Override({0, 0, 0, 1});
    Setting().centre.Override({0.5f, 0.5f});
    Setting().intensity.Override(0);
    Setting().smoothness.Override(0.2f);
}

namespace QvTool::PostProcessing2D {

template<class T>
static void Write(engine::Setting<T>& setting, const StateParm<T>& parm) {
    // The value is copied even while the switch is off; the flag alone decides whether it counts.
    setting.value = parm.value;
    setting.overridden = parm.overrideState;
}

void DynamicMotionBlur::OnSettingUpdate() {
    Write(Setting().intensity, intensity);
    Write(Setting().quality, quality);
    Write(Setting().clamp, clamp);
}

}  // namespace QvTool::PostProcessing2D

REGISTER(DynamicColorCurves)
REGISTER(DynamicChannelMixer)
REGISTER(DynamicBloom)
REGISTER(DynamicDepthOfField)
REGISTER(DynamicLensDistortion)
REGISTER(DynamicVignette)
REGISTER(QvTool::PostProcessing2D::DynamicMotionBlur)
REGISTER(QvTool::TweenDepthOfField)
