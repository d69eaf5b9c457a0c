// What scene state machines do with animators.
#include <fmt/format.h>

#include "engine/data/random.h"
#include "engine/object/world.h"
#include "fsm_actions/component_actions.h"
#include "presentation/animation_ends.h"

using engine::Animator, engine::AtOnce, engine::EventField, engine::Field, engine::StateAction, engine::Target;

/// Base of actions that put the target's animator into a state.
class AnimatorAction : public StateAction {
public:
    Target gameObject;
    Field<std::string> stateName;
    Field<int> layer;

protected:
    Ref<Animator> animator;
    // Looks the animator up anew and has to succeed before HasState or Play, which use it
    // unchecked. False without a target or without an animator on it.
    bool Fetch() {
        auto object = gameObject.Get(*this);
        animator = object ? object->Get<Animator>() : nullptr;
        return bool(animator);
    }
    // The context only goes to the log. With isOn false the animator isn't asked at all, yet the
    // failure is logged just the same.
    bool HasState(AnyRef context, bool isOn = true) const {
        if (isOn && animator->HasState(stateName.Get(), layer)) return true;
        engine::LogInfo(fmt::format("Animator Play Failed , state is {} layer {} PM State: {} ", stateName.Get(),
                                    layer.Get(), machine().ActiveState()),
                        context);
        return false;
    }
    DESCRIBE(AnimatorAction, (StateAction), (gameObject, stateName, layer))
};

// Turns an unset time into keepTime, so 0 and unset differ: 0 starts the state over.
static float TimeIn(const Field<float>& normalized) {
    return normalized.IsNone() ? Animator::keepTime : normalized.Get();
}

/// Base of those that start it at a time, from 0 to 1. Unset, a state that already plays goes on.
class TimedAnimatorAction : public AnimatorAction {
public:
    Field<float> normalizedTime;

protected:
    float StartTime() const { return TimeIn(normalizedTime); }
    void Play(AnyRef context) {
        if (HasState(context)) animator->Play(stateName.Get(), layer, StartTime());
    }
    DESCRIBE(TimedAnimatorAction, (AnimatorAction), (normalizedTime))
};

// ---- waiting for the end
// ----------------------------------------------------------------------------------------------

namespace QvTool::Actions {

using Ends = AnimatorStateFinishEventListener;

/// Base of those that go on once the animator has come to an end.
template<class Base>
class UntilAnimatorEnds : public Base {
public:
    EventField finishEvent;
    void Enter() override {
        // Without an animator or its state there is nothing to wait for: the action finishes at
        // once and finishEvent stays unsent.
        if (this->Fetch() && CanListen())
            listener = Listen(this->WhileEntered([this] {
                // The action is over before the event goes out, so whatever that sets off finds it
                // finished.
                this->Finish();
                this->Send(finishEvent);
            }));
        else
            this->Finish();
    }
    void Update() override {
        // Without a listener nobody would call back and the action would wait for good, so it ends
        // here, without the event.
        if (!listener) this->Finish();
    }
    void Exit() override {
        // Leaving the state early has to end the wait too, or the listener would outlive the state
        // it reports to.
        if (listener) engine::world.Destroy(*listener);
    }

protected:
    // A switched-off object counts as lacking the state, so the action ends instead of waiting for
    // something that doesn't play.
    virtual bool CanListen() const { return this->HasState(this->animator, this->animator->object().ActiveInScene()); }
    // Starts the play or fade, if there is one, and gives back the listener that will call. Enter
    // needs Fetch and CanListen to succeed first.
    virtual Ends::Listener Listen(Ends::Callback) = 0;

private:
    Ends::Listener listener;
    DESCRIBE(UntilAnimatorEnds, (Base), (finishEvent))
};

/// Plays a state to its end:
///     {"QvTool.Actions.AnimatorPlay": {"stateName": "Open", "normalizedTime": 0, "eventOnPlayDone": "OPEN"}}
class AnimatorPlay : public UntilAnimatorEnds<TimedAnimatorAction> {
    Ends::Listener Listen(Ends::Callback done) override {
        return Ends::Play(animator, stateName, layer, StartTime(), std::move(done));
    }
    DESCRIBE(AnimatorPlay, (UntilAnimatorEnds<TimedAnimatorAction>), ())
};

/// Fades into a state and waits for its end.
class AnimatorCrossFade : public UntilAnimatorEnds<AnimatorAction> {
public:
    Field<float> transitionDuration = 1;  ///< A part of the new state's length.

private:
    Ends::Listener Listen(Ends::Callback done) override {
        return Ends::CrossFade(animator, stateName, transitionDuration, std::move(done), layer);
    }
    DESCRIBE(AnimatorCrossFade, (UntilAnimatorEnds<AnimatorAction>), (transitionDuration))
};

/// Waits for the end of whatever plays.
class AnimatorWait : public UntilAnimatorEnds<AnimatorAction> {
    // The state's name plays no part in this wait, so it isn't checked; only a missing animator
    // ends the action at once.
    bool CanListen() const override { return true; }
    Ends::Listener Listen(Ends::Callback done) override {
        return Ends::AddFinishEventToCurrentState(animator, std::move(done), layer);
    }
    DESCRIBE(AnimatorWait, (UntilAnimatorEnds<AnimatorAction>), ())
};

// ---- many at once
// -----------------------------------------------------------------------------------------------------

class AnimatorArrayPlay : public AtOnce {
public:
    Field<engine::Array> array;
    Field<std::string> stateName;
    Field<int> layer;
    Field<float> normalizedTime;

private:
    // Empty entries are skipped and the others all get the same name, layer and time. An unset
    // time lets those already in the state go on from where each is.
    void Do() override {
        for (auto& one : engine::EachOf<Animator>(array))
            if (one) one->Play(stateName.Get(), layer, TimeIn(normalizedTime));
    }
    DESCRIBE(AnimatorArrayPlay, (AtOnce), (array, stateName, layer, normalizedTime))
};

// Fades many animators into one state. For a state of 2 seconds, 0.2 is a fade of 0.4 seconds, but
// with useFixedTime it is 0.2 seconds.
class AnimatorArrayCrossFade : public AtOnce {
public:
    Field<engine::Array> array;
    Field<std::string> stateName;
    Field<int> layer;
    Field<float> transitionDuration = 0.2f;
    bool useFixedTime = false;  ///< The fade takes seconds, not a part of the new state's length.

private:
    void Do() override {
        for (auto& one : engine::EachOf<Animator>(array))
            if (one && useFixedTime)
                one->CrossFadeInFixedTime(stateName.Get(), transitionDuration, layer);
            else if (one)
                one->CrossFade(stateName.Get(), transitionDuration, layer);
    }
    DESCRIBE(AnimatorArrayCrossFade, (AtOnce), (array, stateName, layer, transitionDuration, useFixedTime))
};

// Inside this namespace the short names mean the waiting actions, not those of the same name
// below. The aliases let data write eventOnPlayDone for finishEvent.
REGISTER(QvTool::Actions::AnimatorPlay)
ALIAS(AnimatorPlay, "eventOnPlayDone", finishEvent)
REGISTER(QvTool::Actions::AnimatorCrossFade)
ALIAS(AnimatorCrossFade, "eventOnPlayDone", finishEvent)
REGISTER(QvTool::Actions::AnimatorWait)
REGISTER(QvTool::Actions::AnimatorArrayPlay)
REGISTER(QvTool::Actions::AnimatorArrayCrossFade)

}  // namespace QvTool::Actions

// ---- without waiting for the end
// --------------------------------------------------------------------------------------

class AnimatorPlay : public TimedAnimatorAction {
public:
    // Asks again in each frame; with a normalizedTime set, that is the same moment each time.
    bool everyFrame = false;
    void Enter() override {
        Update();
        if (!everyFrame) Finish();
    }
    void Update() override {
        // No animator ends the action even with everyFrame, while a switched-off object is just
        // passed over, so playing can begin once it is on.
        if (!Fetch()) return Finish();
        if (animator->object().ActiveInScene()) Play(Owner());
    }
    DESCRIBE(AnimatorPlay, (TimedAnimatorAction), (everyFrame))
};

class AnimatorCrossFade : public TimedAnimatorAction {
public:
    Field<float> transitionDuration = 1;  ///< A part of the new state's length.
    void Enter() override {
        // HasState comes last because it logs: a missing animator or a switched-off object ends
        // the action silently.
        if (Fetch() && animator->object().ActiveInScene() && HasState(Owner()))
            animator->CrossFade(stateName.Get(), transitionDuration, layer, StartTime());
        Finish();
    }
    DESCRIBE(AnimatorCrossFade, (TimedAnimatorAction), (transitionDuration))
};

/// Without a name it stays until its state is left.
class AnimatorCrossFadeInFixedTime : public AnimatorAction {
public:
    Field<float> transitionDuration = 1;  ///< In seconds.
    void Enter() override {
        if (Fetch() && animator->object().ActiveInScene()) {
            // Looked at only for an active animator; otherwise the action finishes even with an
            // empty name.
            if (stateName.Get().empty())
                return engine::LogInfo(fmt::format("Animator Play Failed , state is null {}", machine().ActiveState()),
                                       Owner());
            if (HasState(animator)) animator->CrossFadeInFixedTime(stateName.Get(), transitionDuration, layer);
        }
        Finish();
    }
    DESCRIBE(AnimatorCrossFadeInFixedTime, (AnimatorAction), (transitionDuration))
};

/// Plays after a while, so that neighbours don't move as one.
class AnimatorDelayPlay : public TimedAnimatorAction {
public:
    enum class DelayType { Random, Fixed };
    BOOST_DESCRIBE_NESTED_ENUM(DelayType, Random, Fixed)
    DelayType delayType = DelayType::Random;
    Field<float> min = 0;  ///< The time itself where it is fixed.
    Field<float> max = 1;
    bool realTime = false;
    void Enter() override {
        // Starts over, since the same action can be entered again.
        waited = 0;
        // Fixed reads min alone; Random draws a new delay between min and max on every entry.
        delay = delayType == DelayType::Fixed ? min.Get() : engine::random.Range(min.Get(), max.Get());
        if (delay <= 0) End();
    }
    void Update() override {
        waited += Delta(realTime);
        // Ends on the first frame at or past the delay: 0.25 with frames of 0.1 seconds ends on
        // the third, at 0.3.
        if (waited >= delay) End();
    }

private:
    void End() {
        // The target is looked up only now, so an animator that came during the wait is found.
        if (Fetch()) Play(animator);
        Finish();
    }
    float waited = 0, delay = 0;
    DESCRIBE(AnimatorDelayPlay, (TimedAnimatorAction), (delayType, min, max, realTime))
};

REGISTER(AnimatorPlay)
REGISTER(AnimatorCrossFade)
REGISTER(AnimatorCrossFadeInFixedTime)
REGISTER(AnimatorDelayPlay)
