#pragma once
#include "engine/ui/selectable.h"
#include "tool_core/enable_variable.h"
#include "tool_core/time/game_clock.h"

namespace QvTool {

/// Time that is spent: counts from 0 up to a maximum, by itself or as its owner says. Others may give some back, or
/// take some more, at once or little by little.
///     {"QvTool.QvTimer": {"useUpdate": true, "maxTime": 30, "onTimerDone": [{"on": "Gate", "call": "Close"}]}}
class QvTimer : public Component {
public:
    using Done = std::function<void()>;

    bool useUpdate = false;                   ///< It counts in every frame; else only when UpdateTimer is called.
    bool ignoreTimeScale = false;             ///< By unscaled time.
    EnableVariable<float> deltaFactor{1.0f};  ///< It counts so many times as fast.
    float curTime = 0, maxTime = 10;
    bool resetOnDisable = true;   ///< Switched off, it stays where a smooth addition has come to.
    Event<float, float> onTimer;  ///< Each change, with the present time and the maximum.
    Event<> onTimerDone;          ///< The maximum is reached.

    float DeltaTime() const;
    bool IsDone() const { return curTime == maxTime; }
    void UpdateTimer(float speed = 1);  ///< Counts on by one frame. Once it is done, it does nothing.
    void AddCurTime(float addValue) { SetCurTime(curTime + addValue); }
    void SetCurTime(float time);
    void SetMaxTime(float time) { maxTime = time; }  ///< The present time stays, and nobody is told.
    void ResetTimer() { curTime = 0; }               ///< Nobody is told.
    void RefreshTimer();                             ///< Tells again what is.
    void TimerDone() { onTimerDone.Raise(); }

    /// Little by little, over so many seconds of the game clock or of scaled time. A second addition leads on from
    /// where the first one is to the sum of both, and only its own `done` is called. None is for a time of 0.
    void AddTimeInTime(float addValue, float time, bool ignoreTimeScale = true, Done done = {});

    void OnUpdate() override;
    void OnDisable() override;

private:
    float toValue_AddTime = 0;  // where a smooth addition leads,
    bool isAddTimeing = false;  // while it runs
    DESCRIBE(QvTimer, (Component),
             (useUpdate, ignoreTimeScale, deltaFactor, curTime, maxTime, resetOnDisable, onTimer, onTimerDone,
              UpdateTimer, AddCurTime, SetCurTime, SetMaxTime, ResetTimer, RefreshTimer, TimerDone))
};

/// Shows on a slider how much of a timer's time is gone, or reversed how much is left. It finds both by itself.
class QvTimerSlider : public Component {
public:
    Ref<QvTimer> timer;
    Ref<engine::Slider> slider;
    bool reverseSlider = false;

    void Refresh(float curTime, float maxTime);
    void SetUpDefaults() override;
    void OnFirstFrame() override;
    DESCRIBE(QvTimerSlider, (Component), (timer, slider, reverseSlider, Refresh))
};

}  // namespace QvTool
