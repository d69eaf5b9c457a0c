#pragma once
#include "tool_core/extensions.h"
#include "tool_core/range_float.h"

/// What happens to an object, wired to whatever the scene likes; objects that end by themselves or follow others.
namespace QvTool {

// ---- moments --------------------------------------------------------------------------------------------------------

class OnAwakeEvent : public Component {
public:
    Event<> onAwake;
    void OnCreate() override { onAwake.Raise(); }
    DESCRIBE(OnAwakeEvent, (Component), (onAwake))
};

/// Whenever it is switched on, if it still is after the delay. Each time counts for itself.
class OnEnableEvent : public Component {
public:
    float delay = 0;  ///< In scaled seconds.
    Event<> onEnable;
    float curDelay = 0;  ///< How much of it has passed.
    void OnEnable() override;
    DESCRIBE(OnEnableEvent, (Component), (delay, onEnable, curDelay))
};

/// Whenever it is switched on, some time later, whatever has become of it until then.
class OnEnableEvent_RandomDelay : public Component {
public:
    RangeFloat delay;  ///< In scaled seconds.
    Event<> onEnable;
    void OnEnable() override;
    DESCRIBE(OnEnableEvent_RandomDelay, (Component), (delay, onEnable))
};

class OnDisableEvent : public Component {
public:
    Event<> onDisable;
    void OnDisable() override { onDisable.Raise(); }
    DESCRIBE(OnDisableEvent, (Component), (onDisable))
};

class OnDestroyEvent : public Component {
public:
    Event<> onDestroy;
    void OnDestroy() override { onDestroy.Raise(); }
    DESCRIBE(OnDestroyEvent, (Component), (onDestroy))
};

/// Several calls under one name, for clips, machines and other events.
class CallEventMono : public Component {
public:
    Event<> onCallEvent;
    void CallEvent() { onCallEvent.Raise(); }
    DESCRIBE(CallEventMono, (Component), (onCallEvent, CallEvent))
};

// ---- a time to live -------------------------------------------------------------------------------------------------

/// Counts the seconds during which it is on.
class CountTime : public Component {
public:
    float timeParam = 0;
    bool ignoreTimeScale = false;  ///< True: the game clock. False: the engine's scaled time.
    float activeTime = 1;
    void OnUpdate() override;

protected:
    virtual void TimeIsUp() = 0;
    DESCRIBE(CountTime, (Component), (timeParam, ignoreTimeScale, activeTime))
};

/// Switches its object off after a time, each time anew.
class DeactiveCountTime : public CountTime {
public:
    void OnEnable() override { timeParam = 0; }

private:
    void TimeIsUp() override { object().SetActive(false); }
    DESCRIBE(DeactiveCountTime, (CountTime), ())
};

/// Destroys its object after a time.
class DestroyCountTime : public CountTime {
    void TimeIsUp() override;
    DESCRIBE(DestroyCountTime, (CountTime), ())
};

// ---- following and switching ----------------------------------------------------------------------------------------

/// One thing is there whenever another one is. What else it takes over is up to OnFollow.
template<class T>
class FollowActiveBase : public Component {
public:
    Ref<T> follower, target;
    bool refreshOnUpdate = false;  ///< In every frame, not only when this is switched on.

    void OnEnable() override { Refresh(); }
    void OnUpdate() override {
        if (refreshOnUpdate) Refresh();
    }
    virtual void Refresh() {
        if (!follower || !target) return;
        QvExtension::SetActive(follower, QvExtension::ObjectOf(*target).Active());
        OnFollow();
    }
    virtual void OnFollow() = 0;
    DESCRIBE(FollowActiveBase, (Component), (follower, target, refreshOnUpdate, Refresh))
};

/// In data its objects are `goFollower` and `goTarget`.
class FollowActive : public FollowActiveBase<Object> {
public:
    void OnFollow() override {}
    DESCRIBE(FollowActive, (FollowActiveBase<Object>), ())
};

/// Lets events with a truth switch any component.
class BehaviourReference : public Component {
public:
    Ref<Component> behaviour;
    void SetEnable(bool on) {
        if (behaviour) behaviour->SetEnabled(on);
    }
    DESCRIBE(BehaviourReference, (Component), (behaviour, SetEnable))
};

}  // namespace QvTool
