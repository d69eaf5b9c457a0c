/*
 * Keeps one Running record per layer and one ClipPlayer per clip name, and changes state through
 * Begin, whether a caller, OnEnable or a transition asks for it. OnCreate has to build the records
 * and players before OnEnable begins each layer's first state and replays what was waiting.
 * StepAnimators then drives every enabled animator, and StepLayer writes values, fires events and
 * follows transitions. The records point straight into the state lists, so a list that moves while
 * something plays needs its pointer set again, as AddClip does.
 */
#include "engine/animation/animator.h"

#include <fmt/format.h>

#include "engine/names/register.h"
#include "engine/time/clock.h"

namespace engine {

// Entering "clip" is only a probe for the long form: it is left again at once, so that the members
// can be walked by name. Without it the data is taken as the clip itself.
void AnimatorState::Walk(Archive& archive) {
    if (archive.Enter("clip")) {
        archive.Leave();
        WalkMembers(archive, Named{"clip", clip}, Named{"name", name}, Named{"speed", speed}, Named{"next", next});
    } else {
        engine::Walk(archive, clip);
    }
    if (name.empty() && clip) name = clip->name;
}

static constexpr float shortest = 1e-5f;  // clips of length 0 end, too
// A time of 5 in a clip of length 2 gives 1 if it loops, and 2, its end, if it does not.
static float TimeIn(const AnimationClip& clip, double time) {
    double length = std::max(clip.length, shortest);
    return float(clip.loop ? std::fmod(time, length) : std::min(time, length));
}

struct Animator::Running {
    const AnimatorState* state = nullptr;
    ClipPlayer* player = nullptr;
    double time = 0;  // since the state began, loops included: idle motion goes on for days
    // Seconds. The fade is over once faded has reached fade; a fade of 0 is over from the start.
    float fade = 0, faded = 0;
    bool fresh = true;  // events at its very start have not fired yet
};

// The enabled ones: OnEnable enters them and OnDisable takes them out, so no pointer here may
// outlast its animator's OnDisable.
static std::vector<Animator*> animators;

// Both are defined here because the header only declares Running, and the unique_ptrs to it need
// the whole type.
Animator::Animator() = default;
Animator::~Animator() = default;

// Layer 0 is the animator's own list, so layer 2 is layers[1]. A layer out of range throws.
const std::vector<AnimatorState>& Animator::StatesOf(int layer) const {
    return layer == 0 ? states : layers.at(std::size_t(layer) - 1).states;
}

// The first of equal names wins. The pointer leads into the list and holds only until that list
// grows or moves.
static const AnimatorState* Find(const std::vector<AnimatorState>& states, std::string_view name) {
    auto found = std::ranges::find(states, name, [](auto& state) -> std::string_view { return state.name; });
    return found == states.end() ? nullptr : &*found;
}

// A transition to an unknown state is logged but kept; StepLayer passes over it.
void Animator::OnCreate() {
    for (int layer = 0; layer < LayerCount(); layer++) {
        running.push_back(std::make_unique<Running>());
        for (auto& state : StatesOf(layer)) {
            Prepare(state.clip);
            for (auto& transition : state.next)
                if (!HasState(transition.to, layer))
                    LogError(fmt::format("{}: after {} comes {}, but there is no such animation state", object().name,
                                         state.name, transition.to),
                             object());
        }
    }
}

// Players go by clip name, so states with the same clip share one player, its events and its step
// memory.
void Animator::Prepare(const std::shared_ptr<AnimationClip>& clip) {
    if (clip && !players.contains(clip->name)) players[clip->name] = std::make_unique<ClipPlayer>(clip, object());
}

void Animator::AddClip(std::shared_ptr<AnimationClip> clip) {
    // The name is taken before push_back, since the pointer to the playing state may dangle after
    // it.
    auto playing = StateName();
    states.push_back({clip->name, clip, 1, {}});
    if (running.empty()) return;  // before its creation
    Prepare(clip);
    running[0]->state = Find(states, playing);  // the list has moved
}

void Animator::OnEnable() {
    animators.push_back(this);
    for (int layer = 0; layer < LayerCount(); layer++)
        if (!StatesOf(layer).empty()) Begin(layer, StatesOf(layer)[0], 0, 0);
    // The list is emptied before the calls run, so each play happens once, on top of the default
    // state begun above.
    for (auto& play : std::exchange(waiting, {})) play();
}
void Animator::OnDisable() { std::erase(animators, this); }

bool Animator::HasState(std::string_view state, int layer) const {
    return layer < LayerCount() && Find(StatesOf(layer), state);
}

void Animator::Begin(int layer, const AnimatorState& state, float normalisedTime, float fade) {
    auto& now = *running[std::size_t(layer)];
    now.state = &state;
    auto player = state.clip ? players.find(state.clip->name) : players.end();
    now.player = player == players.end() ? nullptr : player->second.get();
    // Length reads the layer's state, so now.state must be set by here. A normalised 0.5 of a 2
    // second clip is 1 second.
    now.time = double(normalisedTime) * Length(layer);
    now.fade = fade;
    now.faded = 0;
    now.fresh = true;
    if (now.player) now.player->Restart();
    // Without a fade the first values are written inside this call. With one, the next StepLayer
    // begins to mix them in.
    if (now.player && fade <= 0) now.player->Write(TimeIn(*state.clip, now.time));
}

/// None where nothing can play now, and, with a warning, where there is no such state.
const AnimatorState* Animator::Playable(std::string_view name, int layer) const {
    if (!IsOn() || layer < 0 || layer >= LayerCount()) return nullptr;
    auto* state = Find(StatesOf(layer), name);
    if (!state) LogWarning(fmt::format("{} has no animation state {}", object().name, name), object());
    return state;
}

void Animator::Play(std::string_view name, int layer, float normalisedTime) {
    // The name is copied into a string, because the caller's view may be gone when OnEnable runs
    // the play.
    if (ComesOn())
        return waiting.push_back([=, this, wanted = std::string(name)] { Play(wanted, layer, normalisedTime); });
    auto* state = Playable(name, layer);
    // Only a play without a given time leaves a running state alone; a time of 0 begins it again.
    if (!state || (normalisedTime == keepTime && running[std::size_t(layer)]->state == state)) return;
    Begin(layer, *state, normalisedTime == keepTime ? 0 : normalisedTime, 0);
}
void Animator::CrossFadeInFixedTime(std::string_view name, float seconds, int layer) {
    if (ComesOn()) return Play(name, layer, 0);  // there is nothing yet to fade from
    if (auto* state = Playable(name, layer)) Begin(layer, *state, 0, seconds);
}
void Animator::CrossFade(std::string_view name, float fraction, int layer, float normalisedTime) {
    if (ComesOn()) return Play(name, layer, normalisedTime);
    auto* state = Playable(name, layer);
    float start = normalisedTime == keepTime ? 0 : normalisedTime;
    // The fade is in seconds from here on: a fraction of 0.25 of a 2 second clip is 0.5. Without a
    // clip there is nothing to fade.
    if (state) Begin(layer, *state, start, state->clip ? fraction * state->clip->length : 0);
}
void Animator::Stop() {
    // An empty record has no player, so StepLayer turns back at once and StateName gives "" until
    // the next Begin.
    for (auto& layer : running) *layer = {};
}

std::string Animator::StateName(int layer) const {
    auto* state = running.empty() ? nullptr : running.at(std::size_t(layer))->state;
    return state ? state->name : "";
}
float Animator::Length(int layer) const {
    auto* state = running.empty() ? nullptr : running.at(std::size_t(layer))->state;
    return state && state->clip ? state->clip->length : 0;
}
float Animator::NormalisedTime(int layer) const {
    auto* now = running.empty() ? nullptr : running.at(std::size_t(layer)).get();
    // The time is not cut off at the end, so a clip that does not loop goes on past 1 while its
    // state stays.
    return now && now->player ? float(now->time / std::max(Length(layer), shortest)) : 0;
}
bool Animator::InTransition(int layer) const {
    return !running.empty() && running.at(std::size_t(layer))->faded < running[std::size_t(layer)]->fade;
}
ClipPlayer* Animator::CurrentClip(int layer) {
    return running.empty() ? nullptr : running.at(std::size_t(layer))->player;
}
ClipPlayer* Animator::FindClip(std::string_view name) {
    auto found = players.find(name);
    return found == players.end() ? nullptr : found->second.get();
}

/// First the values, then the events on the way, then whatever follows the state. An event may have begun another one.
void Animator::StepLayer(int layer, float delta) {
    auto& now = *running[std::size_t(layer)];
    if (!now.player) return;
    auto* state = now.state;
    auto& clip = now.player->Source();
    double before = now.time, length = std::max(clip.length, shortest);
    // The time runs at both speeds, but the fade below counts plain delta.
    now.time += delta * speed * state->speed;
    now.faded += delta;
    // This stays true in later frames, while a looping clip never ends, so its transitions without
    // `when` are not taken.
    bool ends = !clip.loop && now.time >= length;
    auto at = [&](double time) { return TimeIn(clip, time); };
    // The share of the way still left, since each write starts from the last mixed value. With a
    // fade of 1 and steps of 0.25 the weights are 0.25, 0.33, 0.5 and 1, which nears a steady
    // value evenly.
    float weight = now.fade > 0 && now.faded < now.fade ? delta / std::max(now.fade - now.faded + delta, 1e-5f) : 1;
    bool first = std::exchange(now.fresh, false),
         wraps = clip.loop && std::floor(before / length) != std::floor(now.time / length);
    now.player->Write(at(now.time), weight);
    if (now.state != state || now.fresh) return;  // whom it has switched on or off may begin another one

    auto same = [&] { return now.state == state && !now.fresh && IsOn(); };  // an event may begin it anew
    // Once a clip without loop has ended, before is no longer below length and its events stay
    // quiet. When a loop of length 2 goes from 1.9 to 2.1, this fires those after 1.9 up to 2, and
    // the next line those from 0 to 0.1, with 0 itself.
    if (before < length || clip.loop) now.player->Fire(at(before), wraps ? float(length) : at(now.time), first);
    if (wraps && same()) now.player->Fire(0, at(now.time), true);
    if (!same()) return;
    for (auto& transition : state->next) {
        // A truth that was never set is entered as false here, so a transition that waits for
        // false is due at once.
        bool due = transition.when.empty() ? ends : truths[transition.when] == transition.is;
        if (!due) continue;
        // The first due transition with an existing state wins, so their order in the data
        // matters.
        if (auto* next = Find(StatesOf(layer), transition.to)) return Begin(layer, *next, 0, transition.fade);
    }
}

void Animator::Step() {
    float delta = unscaledTime ? now.unscaledDelta : now.delta;
    // An event in one layer may switch the animator off, so IsOn is asked again before each layer.
    for (int layer = 0; layer < LayerCount() && IsOn(); layer++) StepLayer(layer, delta);
}

void StepAnimators() {
    // The copy also keeps the loop whole when an event switches animators on or off. One switched
    // on meanwhile has its first step in the next frame.
    for (auto& animator : std::vector<Ref<Animator>>(animators.begin(), animators.end()))  // events may end others
        if (animator) Guard([&] { animator->Step(); }, animator);
}

REGISTER(engine::Animator)

}  // namespace engine
