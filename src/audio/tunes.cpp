#include "audio/tunes.h"

#include "engine/data/random.h"
#include "engine/names/register.h"
#include "engine/reset.h"

using QvTool::SoundManager;

static std::vector<Ref<Tunes>> switchedOn;
static std::map<std::string, double> lastHeard;  // of all scenes: who looks into the menu doesn't start anew
static const bool resets = engine::AtReset([] {
    switchedOn.clear();
    lastHeard.clear();
});

void Tunes::OnEnable() {
    switchedOn.push_back(*this);
    Start(PlayOn());
}
void Tunes::OnDisable() { std::erase(switchedOn, Ref(*this)); }

bool Tunes::IsTheirTurn() const { return switchedOn.back().id() == id() && SoundManager::HasInstance(); }

Routine Tunes::PlayOn() {
    constexpr float fadeTime = 2;
    bool hurries = !waits;
    float rest = 1;  // a scene begins with its own sounds
    while (true) {
        co_await Until([this, hurries] {
            return IsTheirTurn() && (hurries || !SoundManager::instance()->currentMusic()->IsPlaying());
        });
        float share = SoundManager::externalMusicPercent;
        if (hurries) SoundManager::FadeMusic(fadeTime, 0);
        co_await Seconds(std::exchange(hurries, false) ? fadeTime : rest);
        if (!IsTheirTurn()) continue;  // others may play by now
        SoundManager::StopMusic();     // or it would begin again when a panel gives the music back
        if (SoundManager::externalMusicPercent > 0) share = SoundManager::externalMusicPercent;
        Begin();
        SoundManager::FadeMusic(0, share);  // an open puzzle goes on keeping it low
        rest = engine::random.Range(restMin, restMax);
    }
}

void Tunes::Begin() {
    auto next =
        std::ranges::min_element(pieces, {}, [](auto& clip) { return clip ? lastHeard[clip->name] : INFINITY; });
    if (next == pieces.end() || !*next) return;
    auto& known = SoundManager::instance()->musics;
    if (!QvTool::QvExtension::Contains(known, *next)) known.push_back(*next);
    lastHeard[(*next)->name] = engine::now.real;
    SoundManager::PlayMusic((*next)->name, false);
}

REGISTER(Tunes)
