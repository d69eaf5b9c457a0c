#pragma once
#include "engine/audio/device.h"
#include "engine/object/component.h"

namespace engine {

/// Plays one clip at a time from its object: a brook, a door, the music. Switching it off silences it.
///     {"engine.AudioSource": {"clip": "PondWater", "loops": true, "playsWhenOn": true, "blend": 1, "maxDistance": 12}}
class AudioSource : public Component {
public:
    std::shared_ptr<Clip> clip;
    float volume = 1;  ///< 0 to 1.
    bool loops = false;
    bool playsWhenOn = false;    ///< Starts each time its object is switched on.
    float blend = 0;             ///< 0: the same everywhere. 1: heard from where its object is.
    float minDistance = 1;       ///< Full volume up to here from the listener,
    float maxDistance = 500;     ///< none from here on, and a straight line between.
    bool bypassEffects = false;  ///< Kept for those who ask; no device here adds effects.

    void Play();  ///< Goes on after a pause, else begins at the clip's start.
    void Pause();
    void Stop();
    bool IsPlaying() const { return audio->IsPlaying(playing); }
    bool HasEnded() const { return !audio->IsAlive(playing); }  ///< Not one that pauses.

    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override { Stop(); }

private:
    Hearing Heard() const;
    void Begin();
    engine::Play playing;
    bool placed = false;  // as it began
    DESCRIBE(AudioSource, (Component),
             (clip, volume, loops, playsWhenOn, blend, minDistance, maxDistance, bypassEffects, Play, Pause, Stop))
};

/// The player's ears. The scene camera's count, on its object or below it; else the first ones found.
class AudioListener : public Component {
public:
    static Ref<AudioListener> Current();  ///< The same ones as long as they exist.
    void OnLateUpdate() override;
    DESCRIBE(AudioListener, (Component), ())
};

}  // namespace engine
