// What only the sound room needs: things that sound when they are touched, and volumes to set.
#include "audio/sound_manager.h"
#include "audio/sound_requests.h"
#include "engine/names/register.h"
#include "engine/ui/selectable.h"

using engine::PointerEvent;
using QvTool::SoundManager;

namespace SoundRoom {

/// Sounds when it is clicked. A loop sounds until the next click.
class Sounding : public Component, public engine::PointerClickHandler {
public:
    QvTool::ParamsSoundPlay sound;
    void HandlePointerClick(PointerEvent&) override {
        if (sound.soundIsLoop && sound.IsPlaying())
            sound.FadeOut();
        else
            sound.Play();
    }
    DESCRIBE(Sounding, (Component), (sound))
};

/// Lowers the music while its object is shown.
class Hush : public Component {
public:
    QvTool::NavigateFadeMusicAction music;
    void OnEnable() override { music.PlayForward(); }
    void OnDisable() override { music.PlayBackward(); }
    DESCRIBE(Hush, (Component), (music))
};

/// What the sliders and buttons of the room do.
class Desk : public Component {
public:
    Ref<engine::Slider> music, effects;
    std::vector<Ref<engine::AudioSource>> surroundings;  ///< Follow the effects volume.

    void OnFirstFrame() override {
        music->SetQuietly(SoundManager::RealMusicVolume());
        effects->SetQuietly(SoundManager::RealSoundVolume());
        for (auto& source : surroundings) SoundManager::AddSource(source);
    }
    void SetMusic(float volume) { SoundManager::SetMusicVolume(volume); }
    void SetEffects(float volume) { SoundManager::SetSoundVolume(volume); }
    void PlayMusic(const std::string& name) { SoundManager::FadeInMusic(name, 2, true); }
    DESCRIBE(Desk, (Component), (music, effects, surroundings, SetMusic, SetEffects, PlayMusic))
};

REGISTER(SoundRoom::Sounding)
REGISTER(SoundRoom::Hush)
REGISTER(SoundRoom::Desk)

}  // namespace SoundRoom
