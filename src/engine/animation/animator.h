#pragma once
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/object/component.h"

namespace engine {

/// Where a state goes: at the end of its clip, or when a truth has a value.
struct AnimatorTransition {
    std::string to, when;  ///< `when` empty: at the end.
    bool is = true;
    float fade = 0;  ///< Seconds.
    DESCRIBE(AnimatorTransition, (), (to, when, is, fade))
};

struct AnimatorState {
    std::string name;
    std::shared_ptr<AnimationClip> clip;
    float speed = 1;
    std::vector<AnimatorTransition> next;
    void Walk(Archive&);  ///< In data also just "Wave": the clip of that name.
};

struct AnimatorLayer {
    std::vector<AnimatorState> states;  ///< The first one is the default.
    DESCRIBE(AnimatorLayer, (), (states))
};

/// Plays clips over its object, by named states:
///     {"engine.Animator": {"states": ["farmer/idle", {"name": "Wave", "clip": "farmer/wave", "next": [{"to":
///     "farmer/idle"}]}]}}
/// A play takes effect inside the call. Switched on again, it starts in its default state.
class Animator : public Component {
public:
    std::vector<AnimatorState> states;  ///< Of the first layer.
    std::vector<AnimatorLayer> layers;  ///< Further ones; they write over it.
    float speed = 1;
    bool unscaledTime = false;
    std::map<std::string, bool> truths;  ///< What transitions ask for.

    static constexpr float keepTime = -std::numeric_limits<float>::infinity();
    /// Keeps the time if that state already plays and none is given; 0 restarts it. On an inactive object it does
    /// nothing; an enable hook may play what the animator then begins with.
    void Play(std::string_view state, int layer = 0, float normalisedTime = keepTime);
    /// Over a fraction of the new clip's length. That state starts anew, or at the time that is given.
    void CrossFade(std::string_view state, float fraction, int layer = 0, float normalisedTime = 0);
    void CrossFadeInFixedTime(std::string_view state, float seconds, int layer = 0);
    void Stop();  ///< Leaves everything as it stands.
    void SetBool(const std::string& name, bool value) { truths[name] = value; }
    bool HasState(std::string_view state, int layer = 0) const;
    void AddClip(std::shared_ptr<AnimationClip>);  ///< As one more state, under the clip's name.

    int LayerCount() const { return int(1 + layers.size()); }
    std::string StateName(int layer = 0) const;
    float NormalisedTime(int layer = 0) const;  ///< 1.5: half through the second time.
    float Length(int layer = 0) const;
    bool InTransition(int layer = 0) const;
    ClipPlayer* CurrentClip(int layer = 0);           ///< This animator's own instance: its events belong to it alone.
    ClipPlayer* FindClip(std::string_view clipName);  ///< By the clip's name, whichever state has it.

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void Step();
    Animator();
    ~Animator() override;

private:
    struct Running;
    const std::vector<AnimatorState>& StatesOf(int layer) const;
    void Prepare(const std::shared_ptr<AnimationClip>&);
    const AnimatorState* Playable(std::string_view name, int layer) const;
    void Begin(int layer, const AnimatorState&, float normalisedTime, float fade);
    void StepLayer(int layer, float delta);
    std::vector<std::unique_ptr<Running>> running;  // one a layer
    std::vector<std::function<void()>> waiting;     // plays by hooks that ran before its own
    std::map<std::string, std::unique_ptr<ClipPlayer>, std::less<>> players;
    DESCRIBE(Animator, (Component), (states, layers, speed, unscaledTime, truths, SetBool, Stop))
};

void StepAnimators();  ///< In every frame, between the routines and the late hooks.

}  // namespace engine
