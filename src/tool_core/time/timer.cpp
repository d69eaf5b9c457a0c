/*
 * Counts time from 0 to a maximum and draws it on a slider. Frames go through UpdateTimer and
 * AddCurTime to SetCurTime, which bounds the value and tells it by onTimer; a smooth addition sets
 * curTime itself, step by step, and raises the same event. The slider only listens to onTimer, so
 * it follows no change that is made silently.
 */
#include "tool_core/time/timer.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"

REGISTER(QvTool::QvTimer)
REGISTER(QvTool::QvTimerSlider)

namespace QvTool {

float QvTimer::DeltaTime() const {
    float delta = ignoreTimeScale ? engine::now.unscaledDelta : engine::now.delta;
    return deltaFactor.enable ? delta * deltaFactor.value : delta;
}

void QvTimer::OnUpdate() {
    if (useUpdate) UpdateTimer();
}
void QvTimer::UpdateTimer(float speed) {
    if (curTime < maxTime) AddCurTime(DeltaTime() * speed);
}
void QvTimer::SetCurTime(float time) {
    // The clamp lands exactly on maxTime, which IsDone needs because it compares with ==: 9.99 +
    // 0.02 of 10 becomes 10.
    curTime = std::clamp(time, 0.0f, maxTime);
    RefreshTimer();
}
void QvTimer::RefreshTimer() {
    onTimer.Raise(curTime, maxTime);
    if (IsDone()) TimerDone();
}

/// On its way it passes the maximum at most once: what begins there, or stays there, isn't done anew.
void QvTimer::AddTimeInTime(float addValue, float time, bool ignoresScale, Done done) {
    if (time <= 0) return AddCurTime(addValue);
    // At 2 of 10, adding 3 leads to 5. Adding 4 more on the way, at 3.5, leads to 9 and not to
    // 7.5.
    toValue_AddTime = std::clamp((isAddTimeing ? toValue_AddTime : curTime) + addValue, 0.0f, maxTime);
    isAddTimeing = true;
    auto step = [=, this, from = curTime](float elapsed, float sum) {
        bool wasDone = IsDone(), isLast = elapsed == sum;
        curTime = std::clamp(engine::Lerp(from, toValue_AddTime, elapsed / sum), 0.0f, maxTime);
        if (isLast) isAddTimeing = false;  // before anybody hears of it and adds more
        onTimer.Raise(curTime, maxTime);
        if (IsDone() && !wasDone) TimerDone();
        if (isLast && done) done();
    };
    StaticQvTimeCount::DoQvTimeCount(*this, time, step, true, ignoresScale);
}

void QvTimer::OnDisable() {
    if (!resetOnDisable) return;
    StaticQvTimeCount::DoStopQvTimeCount(*this);
    // Otherwise the next addition would build on a target that was never reached.
    isAddTimeing = false;
}

// ---- on a slider ----------------------------------------------------------------------------------------------------

void QvTimerSlider::SetUpDefaults() {
    timer = object().GetAbove<QvTimer>();
    slider = object().GetBelow<engine::Slider>(engine::Search::All);
}

void QvTimerSlider::OnFirstFrame() {
    if (!timer) return;
    timer->onTimer.Add(*this, [this](float curTime, float maxTime) { Refresh(curTime, maxTime); });
    if (slider) slider->least = 0;
    // The event tells only of later changes, so the present state is drawn here.
    Refresh(timer->curTime, timer->maxTime);
}

void QvTimerSlider::Refresh(float curTime, float maxTime) {
    if (!slider) return;
    if (maxTime <= 0) return slider->Set(0);
    slider->most = maxTime;
    slider->Set(reverseSlider ? maxTime - curTime : curTime);
}

}  // namespace QvTool
