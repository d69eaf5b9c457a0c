#pragma once
#include "audio/sound_manager.h"

/// What is heard behind the curtain, where no scene makes a sound: its source, at the player's music volume. The old
/// scene fades into it, and the new one out of it.
///     "CurtainSound", {"engine.AudioSource": {"clip": "Curtain", "loops": true, "volume": 0}}
class CurtainSound : public Component {
public:
    float fadeTime = 0.7f, riseTime = 1.5f;  ///< Of the old scene and of the new one, in seconds.
    void OnCreate() override;
    void OnUpdate() override;

private:
    bool isCovered = false;
    float level = 0;
    float volume = 0;  // as the last scene knew it
    DESCRIBE(CurtainSound, (Component), (fadeTime, riseTime))
};
