#pragma once
#include "engine/animation/animator.h"
#include "scene_play/pointer_objects.h"

/// Animations that tell nothing of the story: played by a tap or by chance, and what they do to their object.
namespace QvTool {

/// A tap plays one state.
class AniPlayOnClick : public InputBase {
public:
    Ref<engine::Animator> animator;
    std::string animName = "Click";

    void SetUpDefaults() override { animator = object().Get<engine::Animator>(); }
    void OnPointerClick() override {
        if (animator && !animName.empty()) animator->Play(animName, 0, 0);
    }
    DESCRIBE(AniPlayOnClick, (InputBase), (animator, animName))
};

}  // namespace QvTool

/// A picture that needs no animator and no collider of its own: a click plays its clip, and the first one also that of
/// its child.
class ClickToPlayAnimation : public Component, public engine::PointerClickHandler {
public:
    std::vector<std::shared_ptr<engine::AnimationClip>> clips;  ///< Its own, then its child's.
    Ref<Object> child;
    bool isChildShown = false;

    void OnFirstFrame() override;
    void HandlePointerClick(engine::PointerEvent&) override;

private:
    Ref<engine::Animator> anima, childAnima;
    DESCRIBE(ClickToPlayAnimation, (Component), (clips, child, isChildShown))
};

/// One state of an animator, to be played when somebody asks.
class AniBaseMono : public Component {
public:
    Ref<engine::Animator> animator;  ///< By default the one on its object.
    std::string stateName;
    int layer = 0;

    bool IsNullOrEmpty() const { return stateName.empty(); }
    void Play();

    void SetUpDefaults() override { animator = object().Get<engine::Animator>(); }
    void OnFirstFrame() override {
        if (!animator) SetUpDefaults();
    }
    DESCRIBE(AniBaseMono, (Component), (animator, stateName, layer, Play))
};

/// Plays it by itself after a while, and again and again.
class AniRandomWaitPlay : public AniBaseMono {
public:
    bool isRepeat = true;
    float minTime = 1, maxTime = 6;  ///< Seconds before each.

    void DoPlay();
    void OnEnable() override { PlayLater(); }
    void OnDisable() override;

private:
    void PlayLater();
    DESCRIBE(AniRandomWaitPlay, (AniBaseMono), (isRepeat, minTime, maxTime, DoPlay))
};

/// A clip calls its operation after each round: then the next one is faster or slower. Now and then one is hasty, and
/// the following ones calm down step by step.
class AnimationRandomSpeedReplay : public Component {
public:
    float speedMin = 0.8f, speedMax = 1.2f;
    float crtSpeed = 1;
    float deltaDamp = 0.4f;
    void RandomSpeedReplay();
    DESCRIBE(AnimationRandomSpeedReplay, (Component), (speedMin, speedMax, crtSpeed, deltaDamp, RandomSpeedReplay))
};

/// Lets a clip send the machine on its object to a state.
class AniEventFSMCtrl : public Component {
public:
    void FSMSetState(const std::string& state);
    DESCRIBE(AniEventFSMCtrl, (Component), (FSMSetState))
};

/// Lets a clip turn a figure around, by its field `isFlip`.
class AniScaleXFlip : public Component {
public:
    Ref<Object> target;
    bool isFlip = false;

    void Refresh();
    void OnEnable() override;
    void OnUpdate() override { Refresh(); }

private:
    bool mFlip = false;  // how it looks now
    DESCRIBE(AniScaleXFlip, (Component), (target, isFlip, Refresh))
};
