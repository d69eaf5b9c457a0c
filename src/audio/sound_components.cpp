/*
 * Plays sounds for objects of a scene, once, in a loop or at random intervals, and hands the
 * playing itself to SoundManager or to the sound's parameters. RatePlaySound goes round in a
 * circle: a wait, a roll of the dice, then either a new wait or a sound whose end begins the next
 * one. AudioRamdomPlay does the same with a routine, but adds the sound's length to the wait
 * beforehand. Sources of the scene are registered with SoundManager while they are on, at a share
 * of the effects level. Switching off has to end pending waits too, or a sound would start later.
 */
#include "audio/sound_components.h"

#include "audio/sound_manager.h"
#include "engine/data/log.h"
#include "engine/data/random.h"
#include "engine/names/register.h"
#include "tool_core/time/launchers.h"
#include "tool_core/tools.h"

using engine::AudioSource;
using QvTool::SoundManager, QvTool::SoundPlay;

namespace QvTool {

/// On a canvas positions are pixels, too far away to be heard.
void OnEnablePlaySound::SetUpDefaults() {
    if (!object().GetAbove<engine::UIRect>()) parms.follow = object();
}

// ---- now and then ---------------------------------------------------------------------------------------------------

void RatePlaySound::TimeCount() {
    if (!CanRun()) return;
    auto step = [this](float elapsed, float total) {
        timeParam = elapsed;
        nextTime = total;
        // Only the last step, where both times are equal, leads on to the roll.
        if (elapsed == total) RatePlay();
    };
    StaticQvTimeCount::DoQvTimeCount(*this, engine::random.Range(minTime, maxTime), step, true);
}

void RatePlaySound::RatePlay() {
    if (!CanRun()) return;
    if (QvTools::OddsByFloat(playRate)) return PlaySound();
    // The timer that has just run out is still in its last step here, so the next wait begins at
    // the end of the frame. The component may be gone by then.
    QvExtension::LaunchForEndOfFrame(*this, [self = Ref(*this)] {
        if (self) self->TimeCount();
    });
}

void RatePlaySound::PlaySound() {
    parms.Play([self = Ref(*this)] {
        if (self) self->PlayDone();
    });
    StaticQvTimeCount::DoStopQvTimeCount(*this);  // one that it has cut short began a wait
    OnPlaySound();
    if (convertFollow) parms.SetPosition(convertFollow);
}

/// An earlier sound may fade out while the next one is heard already.
void RatePlaySound::PlayDone() {
    if (!parms.IsPlaying()) TimeCount();
    OnPlayDone();
}

// The timer is stopped last: should the end of the sound reach PlayDone, that may have begun a new
// wait.
void RatePlaySound::Stop() {
    SoundSimpleMono::Stop();
    StaticQvTimeCount::DoStopQvTimeCount(*this);
}

// The sound may outlast this while it fades. When it ends, CanRun keeps PlayDone from beginning a
// wait as long as the component is off.
void RatePlaySound::OnDisable() {
    FadeOut(0);
    StaticQvTimeCount::DoStopQvTimeCount(*this);
}

REGISTER(QvTool::SoundSimpleMono)
REGISTER(QvTool::UIBtnPlaySound)
REGISTER(QvTool::OnEnablePlaySound)
REGISTER(QvTool::RatePlaySound)
REGISTER(QvTool::RatePlaySound_OnPlayEvent)

}  // namespace QvTool

// ---- sources of the scene -------------------------------------------------------------------------------------------

float SceneAudio::RealVolume() const { return SoundManager::ExternalSoundVolume() * volumePercent; }

/// With the share that it had before: a source that was switched off while all was muted would stay silent.
void SceneAudio::Register() {
    if (!aSource) return;
    float level = SoundManager::ExternalSoundVolume();
    // Worked out once only: later the volume holds what this class or the manager wrote, not what
    // the scene set.
    if (share < 0) share = SoundManager::ShareOf(aSource->volume, level);
    // A share of 0.8 at level 0.5 gives 0.4; at level 0 the source is handed over with 0.8 itself.
    aSource->volume = level > 0 ? share * level : share;
    SoundManager::AddSource(aSource);
}

void SceneAudio::OnDisable() {
    if (aSource) SoundManager::RemoveSource(aSource);
}

// A source that the scene has assigned is left as it is; only one found on the object is made to
// loop.
void AudioLoop::TakeOwnSource() {
    if (aSource) return;
    aSource = object().Get<AudioSource>();
    if (aSource) aSource->loops = true;
}
void AudioLoop::SetUpDefaults() { TakeOwnSource(); }

void AudioLoop::OnEnable() {
    TakeOwnSource();
    if (!playOnEnable && aSource && aSource->playsWhenOn) Register();
    // The first time, isStarted is still false and the start is left to OnFirstFrame with its
    // delay. Later the loop plays at once, even if it was switched off during that delay.
    if (playOnEnable && isStarted) Play();
}

void AudioLoop::OnFirstFrame() {
    isStarted = true;
    if (!playOnEnable) return;
    if (firstDelayPlay <= 0) return Play();
    firstPlay = Start([this]() -> Routine {
        co_await Seconds(firstDelayPlay);
        Play();
    });
}

void AudioLoop::OnDisable() {
    Component::Stop(firstPlay);
    SceneAudio::OnDisable();
    // Without playOnEnable the source was never started from here, and its end is left to it as
    // well.
    if (playOnEnable && aSource) aSource->Stop();
}

void AudioLoop::Play() { SoundManager::PlaySound(aSource, volumePercent); }
void AudioLoop::ZqDebug() { engine::LogInfo(" ---------ZqDebug----------", object()); }
void AudioLoop::ZqEditor() { engine::LogInfo(" ---------ZqEditor----------", object()); }

void AudioNormal::Play() {
    if (is2D && aName.empty()) SoundManager::PlaySound(aSource, volumePercent);
    if (!is2D) SoundManager::PlaySound(aName, {.follow = object(), .share = volumePercent}, groupName);
}
// Reaches only the source; Play keeps no hold on a clip started by name.
void AudioNormal::Stop() {
    if (aSource) aSource->Stop();
}

// ---- animals that call ----------------------------------------------------------------------------------------------

float AudioRamdomPlay::GetRandomTime() const { return engine::random.Range(minTime, maxTime); }

void AudioRamdomPlay::Schedule(float seconds) {
    // At most one try is pending, however often this is called.
    Cancel();
    due = Start([this, seconds]() -> Routine {
        co_await Seconds(seconds);
        // Keep this last: LoopPlay schedules the next try, and that stops the routine which is
        // running here.
        LoopPlay();
    });
}
void AudioRamdomPlay::Cancel() { Stop(std::exchange(due, 0)); }

void AudioRamdomPlay::LoopPlay() {
    // Nothing is scheduled on this way out, so the calls cease until OnEnable or another call
    // starts them again.
    if (!object().ActiveInScene() || aName.empty()) return;
    float wait = GetRandomTime();
    // With a wait of 5 seconds and a sound of 1.5, the next try comes after 6.5; without a sound,
    // after 5. A name that isn't found is logged, and the tries go on.
    if (QvTools::OddsByFloat(playRate)) {
        curSP = PlaySound();
        if (curSP)
            wait += curSP->ClipLenght();
        else
            engine::LogInfo("Don't find sound this name is " + aName, *this);
    }
    Schedule(wait);
}

void AudioRamdomPlay::OnDisable() {
    Cancel();
    if (curSP) fadeOutOnDisable > 0 ? curSP->FadeOut(fadeOutOnDisable) : curSP->Stop();
    curSP = nullptr;
}

Ref<SoundPlay> AudioRamdomPlay::PlaySound() const {
    return SoundManager::PlaySoundCommon(aName, {.follow = object(), .share = volumePercent}, groupName);
}

namespace GameFlow {

Ref<SoundPlay> AudioRamdomPlay_PoolSound::PlaySound() const {
    QvTool::SoundOptions options{.follow = object(), .share = volumePercent};
    auto voice = SoundManager::PlayRangeSound(aName, options, groupName);
    return voice ? voice : SoundManager::PlaySound(aName, options, groupName);
}

// Sounds without a roll, even while switched off, but then plans nothing. Otherwise the pending
// try is dropped and the next one counted from the end of this sound, so that they don't overlap.
void AudioRamdomPlay_PoolSound::Play() {
    curSP = PlaySound();
    if (!IsOn()) return;
    Cancel();
    if (curSP) Schedule(GetRandomTime() + curSP->ClipLenght());
}

}  // namespace GameFlow

REGISTER(AudioLoop)
REGISTER(AudioNormal)
REGISTER(AudioRamdomPlay)
REGISTER(GameFlow::AudioRamdomPlay_PoolSound)
