#pragma once
#include "engine/animation/animator.h"

namespace QvTool {

/// Plays the states of an animator by their names, for scene wiring and for the wishes of villagers: of the one on its
/// object, unless another is named. On an object that is switched off nothing plays.
class QvAnim : public Component {
public:
    Ref<engine::Animator> anim;
    std::string defaultAnimName;
    bool playOnStart = false;
    bool randomNormalizedOnStart = false;  ///< From a moment of its own, so that neighbours don't move as one.
    bool playOnEnable = false;
    bool setSpeedOnStart = false;
    float animSpeed = 1;
    Event<> onAnimEvent, onAnimEventExtra;  ///< A clip raises them by calling AnimEvent and AnimExtraEvent.

    void PlayDefault();
    void Play(const std::string& name);  ///< From its start, also if it plays already.
    void PlayRandomNormalizedTime(const std::string& name);
    void SetSpeed() { anim->speed = animSpeed; }
    void SetPlayOnEnable(bool play) { playOnEnable = play; }
    void AnimEvent() { onAnimEvent.Raise(); }
    void AnimExtraEvent() { onAnimEventExtra.Raise(); }

    void SetUpDefaults() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    DESCRIBE(QvAnim, (Component),
             (anim, defaultAnimName, playOnStart, randomNormalizedOnStart, playOnEnable, setSpeedOnStart, animSpeed,
              onAnimEvent, onAnimEventExtra, PlayDefault, Play, PlayRandomNormalizedTime, SetSpeed, SetPlayOnEnable,
              AnimEvent, AnimExtraEvent))
};

}  // namespace QvTool
