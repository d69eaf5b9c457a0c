#include "audio/tunes.h"

#include "engine/data/random.h"
#include "engine/names/register.h"
#include "engine/reset.h"

using QvTool::SoundManager;

static std::vector<Ref<Tunes>> switchedOn;
static std::map<std::string, double> lastHeard;  // of all scenes: who looks into the menu doesn't start anew
static float loudness = 1;                       // of the music, before it fades for another piece
static const bool UNNAMED = engine::AtReset([] {
    switchedOn.clear();
    lastHeard.clear();
});

void Tunes::OnEnable() {
    switchedOn.push_back(*this);
    Start(PlayOn());
}
void Tunes::OnDisable() {
    StopRoutines();  // they would outlast a component that is switched off alone
    std::erase(switchedOn, Ref(*this));
    GiveBack();
}

bool Tunes::IsTheirTurn() const { return switchedOn.back().id() == id() && SoundManager::HasInstance(); }

static constexpr float fadeTime = 2;

void Tunes::GiveWay() {
    isFading = true;
    if (SoundManager::externalMusicPercent > 0) loudness = SoundManager::externalMusicPercent;
    SoundManager::FadeMusic(fadeTime, 0);
}
/// They don't play after all, and neither does anybody else who wanted to.
void Tunes::GiveBack() {
    if (!std::exchange(isFading, false) || std::ranges::any_of(switchedOn, [](auto& one) { return one->isFading; }))
        return;
    if (SoundManager::HasInstance() && SoundManager::externalMusicPercent == 0)
        SoundManager::FadeMusic(fadeTime, loudness);
}

Routine Tunes::PlayOn() {
    bool hurries = !waits;
    float rest = 1;  // a scene begins with its own sounds
    while (true) {
        co_await Until([this, hurries] {
            return IsTheirTurn() && (hurries || SoundManager::instance()->currentMusic()->HasEnded());
        });
        if (hurries)
            GiveWay();
        else
            SoundManager::StopMusic();  // or a panel that gives the music back would begin it again
        co_await Seconds(std::exchange(hurries, false) ? fadeTime : rest);
        if (!IsTheirTurn()) {  // others may play by now
            GiveBack();
            continue;
        }
        float share = SoundManager::externalMusicPercent;
        if (std::exchange(isFading, false) && share == 0) share = loudness;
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
