#pragma once
#include "animation/tweener.h"

namespace QvTool {

/// What moves. Those with "To" set off from where the target is when they are played.
BOOST_DEFINE_ENUM_CLASS(QvTweenType, MoveTo, RotateTo, ScaleTo, TransformTo, Move, Rotate, Scale, Transform,
                        CanvasGroupFadeTo, CanvasGroupFade)

/// Starts and ends for every kind of motion. Each kind reads its own.
struct QvTweenPlayParams {
    engine::Vec3 fromPos, toPos;
    bool isWorld = false;  ///< Positions in the scene instead of the parent's space.
    engine::Vec3 fromRot, toRot;
    bool isSlerp = false;  ///< Turns the shorter way round.
    engine::Vec3 fromScale, toScale{1, 1, 1};
    Ref<Object> fromTransform, toTransform;
    bool setParentOnFinish = false;  ///< At the end the target becomes a child of `toTransform`.
    float fromAlpha = 0, toAlpha = 1;
    DESCRIBE(QvTweenPlayParams, (),
             (fromPos, toPos, isWorld, fromRot, toRot, isSlerp, fromScale, toScale, fromTransform, toTransform,
              setParentOnFinish, fromAlpha, toAlpha))
};

/// One motion of one object, again and again. A new play ends the running one without its events.
class QvTweenPlayer {
public:
    Ref<Object> tweenTarget;
    QvTweenType tweenType = QvTweenType::MoveTo;
    QvTweenPlayParams playParams;
    bool deactiveOnFinish = false;  ///< The target is switched off at the end; a play switches it on.

    void PlayForward(const QvTweenParams&, std::function<void()> act);
    void PlayReverse(const QvTweenParams&, std::function<void()> act);  ///< Jumps to the end and comes back from there.
    Ref<QvTweenerBase> curTween() const { return current; }

private:
    void Play(const QvTweenParams&);
    Ref<QvTweenerBase> Start(const QvTweenParams&);
    Ref<QvTweenerBase> current;
    DESCRIBE(QvTweenPlayer, (), (tweenTarget, tweenType, playParams, deactiveOnFinish))
};

/// A motion that a scene author sets up and events or code play: how a window comes and goes.
class QvQuickTween : public Component {
public:
    bool playOnStart = false;
    QvTweenPlayer tween;  ///< Of its own object unless told otherwise.
    QvTweenParams qvTweenParam;
    Event<> onForwardFinish, onReverseFinish;  ///< Just before the last value is written.

    void Play();
    void Play(std::function<void()> act);  ///< Calls back once, at the next end in this direction.
    void PlayReverse();
    void PlayReverse(std::function<void()> act);

    void SetUpDefaults() override { tween.tweenTarget = object(); }
    void OnFirstFrame() override {
        if (playOnStart) Play();
    }

private:
    std::function<void()> Tell(Event<>&, std::function<void()>& waiting);
    std::function<void()> curForwardEvent, curReverseEvent;
    DESCRIBE(QvQuickTween, (Component),
             (playOnStart, tween, qvTweenParam, onForwardFinish, onReverseFinish, (void())Play, (void())PlayReverse))
};

}  // namespace QvTool
