#pragma once
#include "engine/animation/animator.h"
#include "engine/object/object.h"
#include "tool_core/range_float.h"

/// Small parts that make animators play, and neighbours differ.
namespace QvTool {

/// Plays a state from its start. Without an animator, a name or a switched-on object it does nothing; a missing state
/// is a warning.
void PlayState(Ref<engine::Animator>, const std::string& stateName, int layer = 0);

/// Plays one state of an animator whenever something calls PlayDefault, or another one by its name.
class QvAnimatorPlayer : public Component {
public:
    Ref<engine::Animator> animator;  ///< By default the one on its object.
    int layer = 0;
    std::string stateName;

    bool IsNullOrEmpty() const { return stateName.empty(); }
    void PlayDefault() { Play(stateName); }
    void Play(const std::string& state) { PlayState(animator, state, layer); }
    void SetUpDefaults() override { animator = object().Get<engine::Animator>(); }
    DESCRIBE(QvAnimatorPlayer, (Component), (animator, layer, stateName, PlayDefault, Play))
};

/// Gives its animator a speed by chance.
class AnimatorRandomSpeed : public Component {
public:
    Ref<engine::Animator> animator;  ///< By default the first one on or below its object.
    RangeFloat rangeSpeed{0.9f, 1.1f};

    void SetUpDefaults() override { animator = object().GetBelow<engine::Animator>(engine::Search::All); }
    void OnFirstFrame() override {
        if (animator) animator->speed = rangeSpeed.GetValue();
    }
    DESCRIBE(AnimatorRandomSpeed, (Component), (animator, rangeSpeed))
};

/// Gives many animators a speed each, so that a flock never moves as one.
class AnimatorsRandomSpeed : public Component {
public:
    std::vector<Ref<engine::Animator>> animators;  ///< By default all on and below its object.
    RangeFloat rangeSpeed{0.9f, 1.1f};

    void SetUpDefaults() override { animators = object().GetAllBelow<engine::Animator>(engine::Search::All); }
    void OnFirstFrame() override;
    DESCRIBE(AnimatorsRandomSpeed, (Component), (animators, rangeSpeed))
};

}  // namespace QvTool

/// Lets a whole crowd play the same state: first Init, then AllPlay.
class AnimatorsController : public Component {
public:
    std::vector<Ref<Object>> animatorParents;      ///< Everybody on and below these,
    std::vector<Ref<engine::Animator>> animators;  ///< unless somebody is named here.

    void Init();
    void AllPlay(const std::string& state);
    DESCRIBE(AnimatorsController, (Component), (animatorParents, animators, Init, AllPlay))
};
