#include "scene_play/tap_sounds.h"

#include "engine/names/register.h"

/// On a canvas positions are pixels, too far away to be heard.
void TapPlaySound::SetUpDefaults() {
    if (!IsUI()) parms.follow = object();
}

void TapPlaySound::OnCreate() {
    if (!parms.soundName.empty()) return;
    engine::LogInfo("Sound Play Parms is null", object());
    parms.soundName = soundName;
}

REGISTER(TapPlaySound)
