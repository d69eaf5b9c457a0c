/*
 * Turns sound requests into calls on SoundManager and steers what they have started. A request
 * works in one of two ways: on its own source of the scene, whose volume it fades directly, or
 * through a voice from the manager, kept in soundPlay for later stops, fades and moves. Those
 * methods therefore branch on IsOwnSourceMode, and check the source or voice before using it, as
 * there may be none.
 */
#include "audio/sound_requests.h"

#include "audio/sound_manager.h"
#include "engine/maths/interpolate.h"

namespace QvTool {

// ---- what the manager makes of a request ----------------------------------------------------------------------------

static SoundOptions OptionsOf(const ParamsSoundPlay& p) {
    return {.follow = p.follow,
            .share = p.volume,
            .playTime = p.activeTime,
            .fadeIn = p.fadeInTime,
            .fadeOut = p.fadeOutTime,
            .pauseMin = p.loopDistanceMin,
            .pauseMax = p.loopDistanceMax};
}
Ref<SoundPlay> SoundManager::PlaySound(ParamsSoundPlay& p) {
    return p.soundIsLoop ? PlayLoopSound(p.soundName, OptionsOf(p), p.groupName)
                         : PlaySound(p.soundName, OptionsOf(p), p.groupName);
}
Ref<SoundPlay> SoundManager::PlayRangeSound(ParamsSoundPlay& p) {
    return p.soundIsLoop ? PlayLoopRangeSound(p.soundName, OptionsOf(p), p.groupName)
                         : PlayRangeSound(p.soundName, OptionsOf(p), p.groupName);
}

Ref<SoundPlay> SoundManager::PlayAndPauseMusic(ParamsSoundPlay& p) {
    auto manager = instance();
    if (!manager) return {};
    // Comes before PlaySound, whose new voice would otherwise be stopped with the others. If no
    // voice is given, the music goes on at once, as there is no eventFinish to bring it back.
    manager->StopAllAndPauseMusic();
    auto voice = PlaySound(p);
    if (voice)
        voice->eventFinish.push_back([manager] { manager->ContinueCurMusic(); });
    else
        manager->ContinueCurMusic();
    return voice;
}

// ---- requests -------------------------------------------------------------------------------------------------------

float ParamsSoundPlay::RealVolume() const { return SoundManager::ExternalSoundVolume() * volume; }

void ParamsSoundPlay::Play(std::function<void()> finish) {
    if (soundPlay) soundPlay->Stop();
    if (IsOwnSourceMode()) {
        SoundManager::PlaySound(source, volume);
        // PlaySound has just set the source's volume, and FadeInSource takes that as the level to
        // reach, so the fade has to come second.
        if (fadeInTime > 0) FadeInSource();
        return;
    }
    soundPlay = soundType == SoundType::RandomSounds        ? SoundManager::PlayRangeSound(*this)
                : soundType == SoundType::PlayAndPauseMusic ? SoundManager::PlayAndPauseMusic(*this)
                                                            : SoundManager::PlaySound(*this);
    if (soundPlay && finish) soundPlay->eventFinish.push_back(std::move(finish));
}

void ParamsSoundPlay::Stop() {
    if (IsOwnSourceMode()) {
        if (source) source->Stop();
    } else if (soundPlay) {
        soundPlay->Stop();
    }
}

/// A later fade of a source takes over.
static void Fade(Ref<engine::AudioSource> source, float from, float to, float time) {
    if (!source) return;
    // Captures by value, since the step still runs after Fade has returned. A fade from 0.8 to 0
    // stands at 0.6 after a quarter of its time.
    auto step = [=](float elapsed, float total) {
        source->volume = engine::Lerp(from, to, engine::Fraction(elapsed, total));
    };
    StaticQvTimeCount::DoQvTimeCount(source, std::max(time, 0.0f), step, true);
}

void ParamsSoundPlay::FadeInSource() {
    if (source) Fade(source, 0, source->volume, fadeInTime);
}

void ParamsSoundPlay::FadeOut(float time) {
    // A time of 0 stands for the request's own fadeOutTime.
    if (time == 0) time = fadeOutTime;
    if (IsOwnSourceMode()) {
        if (IsPlaying()) Fade(source, source->volume, 0, time);
    } else if (soundPlay) {
        soundPlay->FadeOut(time);
        // The request lets go of the voice, so a new Play doesn't cut the fade short, and Stop no
        // longer reaches it.
        soundPlay = nullptr;
    }
}

void ParamsSoundPlay::FadeToVolume(float target, float time) {
    if (IsOwnSourceMode()) {
        if (source) Fade(source, source->volume, target, time);
    } else if (soundPlay) {
        soundPlay->FadeToVolume(target, time);
    }
}
void ParamsSoundPlay::FadeToPercent(float percent, float time) {
    // Turns a share into a volume: 0.4 at an effects level of 0.5 becomes 0.2. The request's own
    // volume plays no part.
    FadeToVolume(SoundManager::ExternalSoundVolume() * percent, time);
}

void ParamsSoundPlay::SetPosition(Ref<engine::UIRect> area) {
    if (IsOwnSourceMode()) {
        if (source) SoundPlay::Place(*source, area);
    } else if (soundPlay) {
        soundPlay->SetPosition(area);
    }
}

Ref<SoundPlay> SoundReference::Play(float volumePercent, Ref<Object> follow, std::function<void()> finish) const {
    auto voice = SoundManager::PlaySound(usePoolSound, soundName, volumePercent, {.follow = follow});
    if (voice && finish) voice->eventFinish.push_back(std::move(finish));
    return voice;
}

}  // namespace QvTool
