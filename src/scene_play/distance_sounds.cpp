/*
 * Fits the hearing distance of sounds to the shape of the window, and repeats a sound in time with
 * a particle effect or at fixed intervals. The distance comes from a table row and goes to an
 * audio source or a machine's variable. For the repeated sound, ToPlay starts the routines, which
 * share the target effect and stop when the object is disabled.
 */
#include "scene_play/distance_sounds.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "fsm_actions/state_machines.h"
#include "input/rumble.h"

namespace GameFlow {

float SObj_SoundDistanceSetting::GetMaxDistance() const {
    float shape = engine::screenSize.x / engine::screenSize.y;
    auto farOff = [=](const DistanceInfo& row) { return std::abs(row.aspectRatio - shape); };
    if (!dataInfo.Rows || dataInfo.Rows->empty()) throw std::out_of_range(name + " has no rows");
    // The nearest row is taken whole, without blending: 1920 by 1080 is about 1.78, so rows for
    // 1.33, 1.78 and 2.17 give the second one's distance.
    return std::ranges::min_element(*dataInfo.Rows, {}, farOff)->maxDistance * globalMultiplier;
}

void SoundTemplateSet::OnCreate() {
    if (!setting) return engine::LogError("it has no setting", *this);
    audioSource->maxDistance = setting->GetMaxDistance();
}

void SetFloatWithSObjSetting::Refresh() {
    if (setting) PM_Extensions::SetFloat(fsmTarget, floatVariableName, setting->GetMaxDistance());
}

// ---- again and again ------------------------------------------------------------------------------------------------

void W62_ToCenterSound::ToPlay() {
    object().SetActive(true);
    QvTool::MotorManager::instance()->BeginStaticMotor(0.2f, 0.2f, 0.3f, false, true);
    if (!target) {
        Start(AtIntervals());
        return;
    }
    fadeParm = 0;
    Start(SlowDown());
    Start(WithEffect());
}

Routine W62_ToCenterSound::AtIntervals() {
    for (int left = count; left > 0; left--) {
        sound.Play(volumePercent, object());
        co_await Seconds(distance);
    }
    End();
}

Routine W62_ToCenterSound::WithEffect() {
    sound.Play();
    for (int left = count; target && target->IsPlaying();) {
        curTime = target->CycleTime();
        co_await NextFrame();
        // The cycle time falls back when the effect begins a new round; until then there is
        // nothing to play.
        if (!target || target->CycleTime() >= curTime) continue;
        sound.Play();
        if (--left == 0) End();
    }
}

Routine W62_ToCenterSound::SlowDown() {
    co_await Seconds(delayFade);
    if (!target) co_return;
    float before = target->simulationSpeed;
    while (target && fadeParm < fadeTime) {
        fadeParm += engine::now.delta;
        // The starting speed stays fixed, so the change is even: from 1 to 0.2, halfway is 0.6.
        target->simulationSpeed = engine::Lerp(before, fadeTo, engine::Fraction(fadeParm, fadeTime));
        co_await NextFrame();
    }
}

void W62_ToCenterSound::End() {
    if (disableWithCount) object().SetActive(false);
}

REGISTER(GameFlow::SObj_SoundDistanceSetting)
REGISTER(GameFlow::SoundTemplateSet)
REGISTER(GameFlow::SetFloatWithSObjSetting)
REGISTER(GameFlow::W62_ToCenterSound)

}  // namespace GameFlow
