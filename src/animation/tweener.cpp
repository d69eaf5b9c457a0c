/*
 * Steps a factor between 0 and 1 and hands it, eased by a curve, to Apply, which a subclass
 * implements to write the value. Frame or physics callbacks lead to DoUpdate, which takes the
 * start time in its first step, waits out the delay, moves the factor and then handles the end
 * according to the style. Clearing mStarted makes the next step take a new start time. Listeners
 * run in the middle of a step, so they may change or remove the tweener.
 */
#include "animation/tweener.h"

#include <fmt/format.h>

#include "engine/names/register.h"
#include "engine/object/world.h"

namespace QvTool {

using engine::now;

static constexpr float fastest = 1000;  // ways in a second

QvTweenParams::QvTweenParams(QvCurveType type, float seconds, float d, bool ignore, QvTweenStyle s, bool fixedUpdate)
    : style(s), ignoreTimeScale(ignore), delay(d), duration(seconds), useFixedUpdate(fixedUpdate) {
    // A type without a curve leaves animationCurve without keys, which Sample takes as a straight
    // way.
    if (auto* curve = QvCurvesObj::GetAnimationCurve(type)) animationCurve = *curve;
}

/// Takes the start time, so that this frame already moves. One that was played by code has it.
void QvTweenerBase::OnFirstFrame() {
    if (!mStarted) DoUpdate();
}
void QvTweenerBase::OnPhysics() {
    if (tweenParams.useFixedUpdate) DoUpdate();
}
void QvTweenerBase::OnUpdate() {
    if (!tweenParams.useFixedUpdate) DoUpdate();
}

// ---- playing --------------------------------------------------------------------------------------------------------

void QvTweenerBase::Play(bool forward) {
    goesBack = !forward;
    if (!Enabled()) {
        mStarted = false;
        SetEnabled(true);
    }
    DoUpdate();
}

void QvTweenerBase::RePlayForward() {
    ResetToStart();
    Play(true);
}

void QvTweenerBase::RePlayReverse() {
    ResetToEnd();
    Play(false);
}

// The value is written at once and no listener is called. Play then finds it disabled, so the
// delay counts again.
void QvTweenerBase::Rest(float factor) {
    mStarted = false;
    mFactor = factor;
    Sample(factor);
    SetEnabled(false);
}

void QvTweenerBase::Toggle() {
    // At 0.4 on the way forward it turns back, at 0.4 on the way back it turns forward, and at 0
    // it goes forward in either case.
    goesBack = mFactor > 0 && direction() > 0;
    SetEnabled(true);
}

void QvTweenerBase::SetTweenParam(const QvTweenParams& params) {
    tweenParams = params;
    if (params.duration < 0) SetTime(1 / fastest);  // over in one frame
    mStarted = goesBack = false;
    mFactor = 0;
    SetEnabled(true);
}

// ---- a step ---------------------------------------------------------------------------------------------------------

float QvTweenerBase::amountPerDelta() const {
    if (tweenParams.duration == 0) return fastest;
    return std::copysign(1 / tweenParams.duration, goesBack ? -1.0f : 1.0f);
}

/// Back from the end that it has passed.
static float Reflected(float factor) {
    // 1.2 becomes 0.8 and -0.3 becomes 0.3. Whole ways beyond that are dropped: 2.3 becomes 0.7.
    if (factor > 1) return std::floor(factor) - factor + 1;
    return factor < 0 ? -factor - std::floor(-factor) : factor;
}

void QvTweenerBase::DoUpdate() {
    bool real = tweenParams.ignoreTimeScale && !tweenParams.useFixedUpdate;
    double time = real ? now.unscaled : now.scaled;
    float delta = real ? now.unscaledDelta : now.delta;
    if (!std::exchange(mStarted, true)) {
        mStartTime = time + tweenParams.delay;
        // Time that passed before the start must not count.
        delta = 0;
    }
    if (time < mStartTime) return;
    // A frame of 0.1 s in a duration of 0.5 s adds 0.2. Landing exactly on 1 is not past the end,
    // so such a way ends with the next step.
    float factor = mFactor + (tweenParams.duration == 0 ? 1 : delta * amountPerDelta());
    bool isPast = factor < 0 || factor > 1;
    if (telling && (isPast || tweenParams.duration == 0)) return;  // else who plays it on at its end is told for ever
    mFactor = factor;

    Ref self(this);  // listeners may put another tweener in its place
    if (tweenParams.style == QvTweenStyle::Once && (isPast || tweenParams.duration == 0)) return Finish();
    if (tweenParams.style == QvTweenStyle::PingPong && isPast) {
        Tell(mFactor > 1 ? onForwardFinished : onReverseFinished);
        mFactor = Reflected(mFactor);
        goesBack = !goesBack;
    }
    if (tweenParams.style == QvTweenStyle::Loop && mFactor > 1) {
        // What went beyond the end is kept, so 1.2 goes on from 0.2.
        mFactor -= std::floor(mFactor);
        Tell(onForwardFinished);
    }
    if (self) Sample(mFactor);
}

void QvTweenerBase::Tell(Event<>& end) {
    telling = true;
    end.Raise();
    telling = false;
}

void QvTweenerBase::Finish() {
    Ref self(this);
    Tell(direction() > 0 ? onForwardFinished : onReverseFinished);
    if (!self) return;
    // Listeners may have set another factor or goal, so the last value comes from what they left.
    // Disabling precedes onFinished, so that a listener there can play it again.
    SetTweenFactor(mFactor);
    Sample(mFactor);
    SetEnabled(false);
    onFinished.Raise();
    if (self && destoryOnFinished) engine::world.Destroy(*this);
}

void QvTweenerBase::Sample(float factor) {
    factor = std::clamp(factor, 0.0f, 1.0f);
    Apply(tweenParams.animationCurve.Keys().empty() ? factor : tweenParams.animationCurve.Evaluate(factor));
}

void QvTweenerBase::TellMissing(const std::type_info& component) {
    // Once disabled it takes no more steps, so the message does not come again each frame.
    SetEnabled(false);
    auto* type = engine::Type::Find(component);
    engine::LogInfo(fmt::format("script <{}> is null! ", type ? type->ShortName() : component.name()), object());
}

REGISTER_NAMED("QvTool.QvTweener", QvTweenerBase)

}  // namespace QvTool
