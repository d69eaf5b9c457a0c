/*
 * Ties playings and ears to scene objects. An AudioSource holds the Play of its latest start and,
 * while that plays, hands the device its settings and position on each late update. The current
 * AudioListener does the same with its own position.
 */
#include "engine/audio/source.h"

#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/render/camera.h"

namespace engine {

Hearing AudioSource::Heard() const {
    return {volume, loops, blend >= 0.5f, object().Position(), minDistance, maxDistance};
}

void AudioSource::Begin() {
    // Else the former playing could sound on with no handle left to stop it by.
    audio->Stop(playing);
    auto heard = Heard();
    placed = heard.placed;
    playing = audio->Start(clip, heard);
}

void AudioSource::Play() {
    if (!IsOn() && !ComesOn()) return;  // its neighbours may be switched on before it
    // A paused playing is resumed; one that still sounds starts over.
    if (audio->IsAlive(playing) && !IsPlaying())
        audio->Resume(playing);
    else
        Begin();
}

void AudioSource::Pause() { audio->Pause(playing); }
void AudioSource::Stop() { audio->Stop(playing); }

void AudioSource::OnEnable() {
    if (playsWhenOn) Play();
}

void AudioSource::OnLateUpdate() {
    if (!IsPlaying()) return;
    auto heard = Heard();
    if (heard.placed != placed)  // a playing can't change that; mostly it has only just begun
        Begin();
    else
        audio->Set(playing, heard);
}

static Ref<AudioListener> current;

Ref<AudioListener> AudioListener::Current() {
    if (current) return current;
    if (auto camera = Camera::Main()) current = camera->object().GetBelow<AudioListener>();
    if (!current) current = world.Find<AudioListener>();
    return current;
}

void AudioListener::OnLateUpdate() {
    // With several listeners, just the current one moves the ears.
    if (Current().id() == id()) audio->SetListener(object().Position());
}

REGISTER(engine::AudioSource)
REGISTER(engine::AudioListener)

}  // namespace engine
