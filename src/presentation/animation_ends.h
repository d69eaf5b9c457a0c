#pragma once
#include "engine/animation/animator.h"

/// Who waits for the end of what an animator plays is called back once:
///     AnimatorStateFinishEventListener::Play(door, "Open", 0, 0, [] { ... });
/// Destroying the listener that this gives back ends the waiting.
namespace QvTool {

class AnimatorEventListener : public Component {
public:
    using Callback = std::function<void()>;

    /// A missing state counts as over at once.
    void Play(Ref<engine::Animator>, const std::string& stateName, Callback, int layer = 0,
              float norTime = engine::Animator::keepTime);
    void CrossFade(Ref<engine::Animator>, const std::string& stateName, float fadeTime, Callback, int layer = 0);
    virtual void ListenCurrent(Ref<engine::Animator>, Callback, int layer = 0) = 0;  ///< Whatever plays now.

protected:
    bool Init(Ref<engine::Animator>, const std::string& stateName, Callback, int layer);
    virtual Routine DoInit(bool crossFade) = 0;
    bool HasArrived() const;  ///< At its state, no longer fading into it.
    void Finish();

    Ref<engine::Animator> animator;
    std::string checkState;  // empty: any
    int layer = 0;
    bool isRepeat = false;  // it was in that state already

private:
    Callback onFinishState;
    DESCRIBE(AnimatorEventListener, (Component), ())
};

/// Looks in every frame. A state is over at its end, after one full round if it loops, or when another one begins.
class AnimatorStateEventListener : public AnimatorEventListener {
public:
    void ListenCurrent(Ref<engine::Animator>, Callback, int layer = 0) override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    Routine DoInit(bool crossFade) override;
    bool IsOver() const;
    bool armed = false;
    engine::ClipPlayer* checkClip = nullptr;
    float preNormalizedTime = 0;  // a full round is counted from here
    DESCRIBE(AnimatorStateEventListener, (AnimatorEventListener), ())
};

/// Has the clip itself call at its end, as its one call there. If that end never comes, it waits for ever.
class AnimatorClipEventListener : public AnimatorEventListener {
public:
    void ListenCurrent(Ref<engine::Animator>, Callback, int layer = 0) override;
    void QvCallback() { Finish(); }
    void OnDestroy() override;

private:
    Routine DoInit(bool crossFade) override;
    void AddEvent();
    engine::ClipPlayer* clip = nullptr;
    DESCRIBE(AnimatorClipEventListener, (AnimatorEventListener), (QvCallback))
};

struct AnimatorStateFinishEventListener {
    using Listener = Ref<AnimatorStateEventListener>;
    using Callback = AnimatorEventListener::Callback;
    static Listener GetListener(Ref<engine::Animator>);
    static Listener Play(Ref<engine::Animator>, const std::string& stateName, int layer, float norTime, Callback);
    static Listener CrossFade(Ref<engine::Animator>, const std::string& stateName, float fadeTime, Callback,
                              int layer = 0);
    static Listener AddFinishEventToCurrentState(Ref<engine::Animator>, Callback, int layer = 0);
};

struct AnimatorClipFinishEventListener {
    using Listener = Ref<AnimatorClipEventListener>;
    using Callback = AnimatorEventListener::Callback;
    static Listener GetListener(Ref<engine::Animator>);
    static Listener QvPlay(Ref<engine::Animator>, const std::string& stateName, float norTime, Callback, int layer = 0);
    static Listener QvCrossFade(Ref<engine::Animator>, const std::string& stateName, float fadeTime, Callback,
                                int layer = 0);
    static Listener QvAddFinishEventToCurrentState(Ref<engine::Animator>, Callback, int layer = 0);
};

}  // namespace QvTool
