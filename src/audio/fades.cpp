// How panels and scenes lower music and effects for a while, and bring them back.
#include "audio/sound_manager.h"
#include "engine/maths/interpolate.h"

namespace QvTool {

// ---- music ----------------------------------------------------------------------------------------------------------

/// To where the player's volume and the share stand by then. A later fade takes over from where this one is.
void SoundManager::FadeMusicLevel(float time, bool pauseWhenDone) {
    // With no music source there is no level to move. The share that FadeMusic has stored stays,
    // and a later fade heads for it.
    if (!music01) return;
    // The old timer goes first, or two of them would write the volume in turn.
    musicFade.DestroyThis();
    pausesAfterFade |= pauseWhenDone;  // one that was asked for before stands until the music goes on
    auto step = [this, from = music01->volume](float elapsed, float total) {
        // The target is read anew at each step, so a volume that the player changes meanwhile is
        // still met at the end. From 0.8 to 0.2, half the time gives 0.5.
        RefreshMusicVolume(engine::Lerp(from, ExternalMusicVolume(), engine::Fraction(elapsed, total)));
        if (elapsed == total && pausesAfterFade) PauseCurMusic();
    };
    // A negative time counts as 0: BackFadeMusicVolume passes its -1 on when its list is empty.
    musicFade = StaticQvTimeCount::DoQvTimeCount(*this, std::max(time, 0.0f), step);
}

// A share that is set already starts nothing, so a fade on its way there keeps its pace. Without a
// manager the share isn't stored either, as the test ends before the exchange.
void SoundManager::FadeMusic(float time, float share, bool pauseWhenDone) {
    auto manager = instance();
    if (!manager || std::exchange(externalMusicPercent, share) == share) return;
    manager->FadeMusicLevel(time, pauseWhenDone);
}

void SoundManager::FadeInMusic(Name name, float time, bool loop) {
    auto manager = instance();
    if (manager && manager->StartMusic(name, loop, true)) manager->FadeMusicLevel(time, false);
}

// Sets the share itself, since FadeMusic would return at once if it were 1 already, even with the
// source still below its level.
void SoundManager::FadeInMusic(float time) {
    auto manager = instance();
    if (!manager) return;
    manager->ContinueCurMusic();
    externalMusicPercent = 1;
    manager->FadeMusicLevel(time, false);
}

// The entry is pushed even if the share stays the same and no fade begins, so that each call has
// one for BackFadeMusicVolume to take off.
void SoundManager::NavigateFadeMusic(float time, float share, bool pauseWhenDone) {
    auto manager = Present();
    if (!manager) return;
    manager->listNavigateMusicValue.push_back({time, share, pauseWhenDone});
    FadeMusic(time, share, pauseWhenDone);
}

void SoundManager::BackFadeMusicVolume(float time) {
    auto manager = Present();
    if (!manager) return;
    auto& levels = manager->listNavigateMusicValue;
    if (levels.empty()) return FadeInMusic(time);
    auto left = levels.back();
    levels.pop_back();
    auto beneath = levels.empty() ? NavigateFadeData{0, 1, false} : levels.back();
    // If the entry beneath pauses as well, the music stays paused.
    if (left.isPauseMusic && !beneath.isPauseMusic) ContinueMusic();
    FadeMusic(time == -1 ? left.fadeTime : time, beneath.percent);
}

// The flag lets only one push through until PlayBackward; a second one would leave an entry behind
// that nobody takes off.
bool NavigateFadeMusicAction::PlayForward() {
    if (std::exchange(isFadeOn, true)) return false;
    SoundManager::NavigateFadeMusic(fadeTime, percent, pauseOnFadeDone);
    return true;
}

bool NavigateFadeMusicAction::PlayBackward() {
    if (!std::exchange(isFadeOn, false)) return false;
    SoundManager::BackFadeMusicVolume();
    return true;
}

// ---- effects --------------------------------------------------------------------------------------------------------

void SoundManager::FadeSoundVolume(float time, float share) {
    auto manager = Present();
    if (!manager || externalSoundPercent == share) return;
    // Must be read before the share is overwritten and the timer ended. A fade from 1 to 0.2 that
    // is turned back at 0.6 goes on from 0.6, not from 0.2.
    float from = manager->soundFade.isInit() ? manager->heardSoundPercent : externalSoundPercent;
    externalSoundPercent = share;
    manager->soundFade.DestroyThis();
    auto step = [&heard = manager->heardSoundPercent, from, share](float elapsed, float total) {
        heard = engine::Lerp(from, share, engine::Fraction(elapsed, total));
        RefreshSoundVolume(soundVolume() * heard);
    };
    manager->soundFade = StaticQvTimeCount::DoQvTimeCount(manager, std::max(time, 0.0f), step);
}

void SoundManager::NavigateFadeSound(float time, float share) {
    auto manager = Present();
    if (!manager) return;
    manager->listNavigateVolumeValue.push_back({time, share, false});
    FadeSoundVolume(time, share);
}

void SoundManager::BackFadeSoundVolume(float time) {
    auto manager = Present();
    if (!manager) return;
    auto& levels = manager->listNavigateVolumeValue;
    if (levels.empty()) return FadeSoundVolume(time, 1);
    // Copied, because the entry is gone after the pop.
    float pushed = levels.back().fadeTime;
    levels.pop_back();
    FadeSoundVolume(time == -1 ? pushed : time, levels.empty() ? 1 : levels.back().percent);
}

// ---- what surrounds the player --------------------------------------------------------------------------------------

void SoundManager::FadeVolumeWith2DLoop(float percent, float time) {
    auto manager = instance();
    if (!manager) return;
    auto& lowered = manager->fadeing2dLoopAudios;
    for (auto& voice : manager->existingAudios) {
        // A loop that is lowered already keeps its first percent; a second call reaches only loops
        // that have joined since.
        if (!voice || !voice->Is2DLoop() || QvExtension::Contains(lowered, voice)) continue;
        voice->FadeToPercent(percent, time);
        lowered.push_back(voice);
    }
}

void SoundManager::FadeToSettingWith2DLoop(float time) {
    auto manager = instance();
    if (!manager) return;
    // The list is emptied in the same step, so that the next lowering can take these loops again.
    // A voice may have ended or changed its use since, hence both tests.
    for (auto& voice : std::exchange(manager->fadeing2dLoopAudios, {}))
        if (voice && voice->Is2DLoop()) voice->FadeToSetting(time);
}

}  // namespace QvTool
