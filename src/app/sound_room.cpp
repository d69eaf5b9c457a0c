// What only the sound room needs.
#include "audio/sound_manager.h"
#include "engine/names/register.h"

namespace SoundRoom {

/// Lowers the music while its object is shown.
class Hush : public Component {
public:
    QvTool::NavigateFadeMusicAction music;
    void OnEnable() override { music.PlayForward(); }
    void OnDisable() override { music.PlayBackward(); }
    DESCRIBE(Hush, (Component), (music))
};

/// Changes the music.
class Desk : public Component {
public:
    void PlayMusic(const std::string& name) { QvTool::SoundManager::FadeInMusic(name, 2, true); }
    DESCRIBE(Desk, (Component), (PlayMusic))
};

REGISTER(SoundRoom::Hush)
REGISTER(SoundRoom::Desk)

}  // namespace SoundRoom
