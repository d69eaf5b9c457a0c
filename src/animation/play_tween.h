#pragma once
#include "animation/tweener.h"

namespace QvTool {

/// Plays all tweeners of an object and its descendants as one: a curtain of two halves, a panel with all its cards.
///     {"QvTool.QvPlayTween": {"disableWhenFinished": "DisableAfterReverse"}}
/// A tweener in a scene plays by itself, so those of a set are authored with `"enabled": false`. One that loops never
/// ends, and neither does its set.
class QvPlayTween : public Component {
public:
    enum class DisableCondition { DisableAfterReverse = -1, DoNotDisable, DisableAfterForward };
    BOOST_DESCRIBE_NESTED_ENUM(DisableCondition, DisableAfterReverse, DoNotDisable, DisableAfterForward)

    Ref<Object> tweensParent;                 ///< None: its own object. Every play switches it on.
    std::vector<Ref<QvTweenerBase>> mTweens;  ///< Empty: all below the parent that are on.
    bool playOnStart = false;
    TweenDirection playDirection = TweenDirection::Forward;
    bool resetOnPlay = false;  ///< Begins at the start of its direction instead of where it is.
    DisableCondition disableWhenFinished = DisableCondition::DoNotDisable;  ///< Switches the parent off.
    /// The last tweener has arrived. A play that a listener begins here ends without telling, so that a set wired to
    /// itself comes to rest.
    Event<> onFinished;

    void Play() { DoPlay(playDirection); }
    void Play(bool forward) { DoPlay(forward ? TweenDirection::Forward : TweenDirection::Reverse); }
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void PlayToggle() { DoPlay(TweenDirection::Toggle); }
    void ResetToBeginning();  ///< Each to where it came from.
    void ResetToStart();
    void ResetToEnd();
    void RefreshTweens();

    Object& Parent() const { return tweensParent ? *tweensParent : object(); }
    bool isPlaying() const { return !running.empty(); }
    TweenDirection curDirection() const { return direction; }  ///< Of the last play.

    void OnCreate() override;
    void OnUpdate() override;
    void OnFirstFrame() override {
        if (playOnStart) Play();
    }

protected:
    virtual void DoPlay(TweenDirection);

private:
    struct Running {
        Ref<QvTweenerBase> tweener;
        int listener;
    };
    std::vector<Ref<QvTweenerBase>> Tweens();
    void Listen(const std::vector<Ref<QvTweenerBase>>&);
    void OnFinished(Ref<QvTweenerBase>);
    void Finish();

    std::vector<Running> running;  // those of this play that have not arrived yet
    TweenDirection direction = TweenDirection::Toggle;
    bool telling = false;   // the listeners of onFinished are being called
    bool isSilent = false;  // this play was begun by one of them
    int plays = 0;
    DESCRIBE(QvPlayTween, (Component),
             (tweensParent, mTweens, playOnStart, playDirection, resetOnPlay, disableWhenFinished, onFinished,
              (void())Play, (void(bool))Play, PlayForward, PlayReverse, PlayToggle, ResetToBeginning, ResetToStart,
              ResetToEnd, RefreshTweens))
};

/// The same after a while. Nothing calls a play off once it waits.
class QvPlayTween_Delay : public QvPlayTween {
public:
    float delay = 0;
    bool ignoreTime = true;  ///< Waits in real seconds. False: in the engine's scaled time.

protected:
    void DoPlay(TweenDirection) override;

private:
    DESCRIBE(QvPlayTween_Delay, (QvPlayTween), (delay, ignoreTime))
};

}  // namespace QvTool
