/*
 * Fades between the scene's sound and the curtain's own source. Each frame OnUpdate compares
 * IsLoadingWithSync() with isCovered, starts the scene's fades only when that changes, and moves
 * level towards 1 or 0.
 */
#include "front_end/curtain_sound.h"

#include "engine/names/register.h"
#include "engine/reset.h"
#include "front_end/scene_loader.h"

using QvTool::SoundManager;

static const bool UNNAMED = engine::AtReset([] { SoundManager::externalSoundPercent = 1; });

void CurtainSound::OnCreate() {
    // The new scene begins in quiet.
    Journey::onSyncLoadStart.Add(*this, [] { SoundManager::externalSoundPercent = 0; });
}

void CurtainSound::OnUpdate() {
    auto source = object().Get<engine::AudioSource>();
    bool covers = LoadingManager::instance()->IsLoadingWithSync();
    bool hasScene = SoundManager::HasInstance();
    // Without a SoundManager the last known volume stays in use.
    if (hasScene) volume = SoundManager::musicVolume();
    if (std::exchange(isCovered, covers) != covers) {
        if (covers && !source->IsPlaying()) source->Play();
        if (covers && hasScene) SoundManager::FadeMusic(fadeTime, 0);
        SoundManager::FadeSoundVolume(covers ? fadeTime : riseTime, covers ? 0 : 1);
    }
    // With fadeTime 0.7, a frame of 0.07 seconds adds 0.1, so ten such frames reach full level.
    float step = engine::now.unscaledDelta / (covers ? fadeTime : riseTime);
    level = std::clamp(level + (covers ? step : -step), 0.0f, 1.0f);
    source->volume = level * volume;
    if (level == 0 && !covers) source->Stop();
}

REGISTER(CurtainSound)
