#pragma once
// Bases of actions that lead a value from where it is to a goal, over a time. For the source files of actions only.
#include "animation/curves.h"
#include "engine/maths/interpolate.h"
#include "fsm_actions/values.h"

namespace QvTool::Actions {

using engine::EventField;

/// Time, delay and easing. While the delay runs the value is held at its start; its last frame still shows the start.
/// A time of 0 goes to the goal at once and ignores the delay.
class FadeToBase : public StateAction {
public:
    Field<float> time = 1, delay = 0;
    QvCurveType curveType = QvCurveType::Linear;
    EventField finishEvent;
    bool realTime = false;

    void Enter() override { DoEnter(); }

protected:
    virtual void DoEnter() = 0;
    virtual void OnDelayDone() {}
    virtual void DoFinish() {
        Finish();
        Send(finishEvent);
    }
    virtual void CheckFinish() {
        if (IsFinishTime()) DoFinish();
    }
    void Restart() {
        delayIsDone = false;
        curDelay = curTime = 0;
    }
    bool UpdateTime();                 ///< Whether the change has begun.
    float Sample(float factor) const;  ///< Eased; the factor itself where there is no curve.
    float SampleTime() const { return Sample(engine::Fraction(curTime, time)); }
    bool IsFinishTime() const { return curTime >= time; }
    void ApplyAtOnce() {
        OnDelayDone();
        DoFinish();
    }

    /// The component is fetched again only when the target is another object.
    template<class C>
    Ref<C> UpdateComponent(Ref<C> current, Ref<Object> targetObject) {
        if (!targetObject || (current && targetObject == lastGo)) return current;
        lastGo = targetObject;
        return targetObject->Get<C>();
    }

    bool delayIsDone = false;
    float curDelay = 0, curTime = 0;
    Ref<Object> lastGo;
    DESCRIBE(FadeToBase, (StateAction), (time, delay, curveType, finishEvent, realTime))
};

/// A value that is led to `toValue`, which is read in every frame: the goal may move.
template<class T>
class FadeValue : public FadeToBase {
public:
    Field<T> toValue;
    void Update() override {
        bool began = UpdateTime();
        SetValue(began ? Fade() : FromValue());
        CheckFinish();
    }

protected:
    virtual T FromValue() = 0;
    virtual void SetValue(const T&) = 0;
    virtual T ToValue() { return toValue.Get(); }
    virtual T Fade() { return time > 0 ? engine::LerpUnclamped(FromValue(), ToValue(), SampleTime()) : ToValue(); }
    void DoEnter() override {
        Restart();
        if (time <= 0) ApplyAtOnce();
    }
    void DoFinish() override {
        SetValue(ToValue());
        FadeToBase::DoFinish();
    }
    DESCRIBE(FadeValue, (FadeToBase), (toValue))
};

/// The value of a component. Without one, or once it is destroyed, the action ends quietly: nothing is written, no
/// event sent.
template<class C, class T>
class FadeComponent : public FadeValue<T> {
public:
    void Update() override { script ? Base::Update() : this->Finish(); }

protected:
    Ref<C> script;
    T fromValue{};
    virtual void OnScriptEnter() = 0;  ///< Fetches the component and reads where it stands.
    T FromValue() override { return fromValue; }
    void DoEnter() override {
        OnScriptEnter();
        script ? Base::DoEnter() : this->Finish();
    }
    using Base = FadeValue<T>;
    DESCRIBE(FadeComponent, (Base), ())
};

template<class C>
using FadeToFloat = FadeComponent<C, float>;
template<class C>
using FadeToVector2 = FadeComponent<C, engine::Vec2>;
template<class C>
using FadeToVector3 = FadeComponent<C, engine::Vec3>;
template<class C>
using FadeToColor = FadeComponent<C, engine::Colour>;
using FadeToFloatBase = FadeValue<float>;
using FadeToVector2Base = FadeValue<engine::Vec2>;
using FadeToVector3Base = FadeValue<engine::Vec3>;
using FadeToColorBase = FadeValue<engine::Colour>;

// How far a speed has to lead a value.
inline float Distance(float a, float b) { return std::abs(b - a); }
inline float Distance(const engine::Colour& a, const engine::Colour& b) {
    return std::hypot(Distance(engine::Vec3{a.r, a.g, a.b}, {b.r, b.g, b.b}), b.a - a.a);
}

/// A value of the action's own that goes from one end to the other. It moves only when the action asks, by that frame's
/// time: the action may wait for something first, or put other ends in place.
template<class T>
class EasedValue : public FadeToBase {
public:
    Field<T> fromValue, toValue;
    Field<float> speed;           ///< In a second. Where it is set, it decides about the time.
    Field<bool> reverse = false;  ///< From `toValue` to `fromValue`.
    Field<T> output;
    void Update() override {
        SetValue(Advance());
        if (isOver) DoFinish();
    }

protected:
    T from{}, to{};
    bool isOver = false;  ///< The last value was exactly the end.
    virtual void SetValue(const T&) = 0;
    void DoEnter() override {
        Restart();
        from = fromValue;
        to = toValue;
        isOver = false;
    }
    T Advance() {
        bool began = UpdateTime();
        float length = speed.IsNone() ? time.Get() : Distance(from, to) / speed;
        float part = began ? engine::Fraction(curTime, length) : 0;
        isOver = part == 1;
        T first = reverse ? to : from, last = reverse ? from : to;
        T value = isOver ? last : engine::LerpUnclamped(first, last, Sample(part));
        output.Set(value);
        return value;
    }
    DESCRIBE(EasedValue, (FadeToBase), (fromValue, toValue, speed, reverse, output))
};

/// One goal for many values.
template<class T>
class ArrayFadeValue : public FadeToBase {
public:
    Field<T> toValue;

protected:
    std::vector<T> fromValues;
    virtual T GetValue(std::size_t index, float factor) {
        return engine::LerpUnclamped(fromValues[index], toValue.Get(), factor);
    }
    DESCRIBE(ArrayFadeValue, (FadeToBase), (toValue))
};

/// Those of a list of components: all together, or one after another with a gap.
template<class C, class T>
class ArrayFadeToBase : public ArrayFadeValue<T> {
public:
    Field<bool> oneByOne = false;
    Field<float> distance = 0;  ///< The gap in seconds before each but the first.
    void Update() override { oneByOne ? UpdateOne() : UpdateAll(); }

protected:
    std::vector<Ref<C>> scripts;
    virtual void OnScriptEnter() = 0;  ///< Fills the list, and `fromValues` in the same order.
    virtual void SetValue(C&, const T&) = 0;

    void DoEnter() override {
        this->Restart();
        curDis = 0;
        OnScriptEnter();
        currentScript = nullptr;
        SetIndex(0);
        if (this->time <= 0) this->ApplyAtOnce();
    }
    void DoFinish() override {
        Write(1);
        Base::DoFinish();
    }

private:
    void Write(float factor) {
        for (std::size_t i = 0; i < scripts.size(); i++)
            if (scripts[i]) SetValue(*scripts[i], this->GetValue(i, factor));
    }
    void UpdateAll() {
        this->UpdateTime();
        Write(this->SampleTime());
        this->CheckFinish();
    }
    void UpdateOne() {
        if (index >= scripts.size()) return DoFinish();
        if (!currentScript) return SetIndex(index + 1);  // missing ones are skipped, one a frame
        if (distance > 0 && index != 0 && curDis < distance) {
            curDis += this->Delta(this->realTime);
            return;
        }
        this->UpdateTime();
        SetValue(*currentScript, this->GetValue(index, this->SampleTime()));
        if (this->IsFinishTime()) SetIndex(index + 1);
    }
    /// The next one starts from 0; the same component twice in a row keeps the time.
    void SetIndex(std::size_t wanted) {
        index = wanted;
        auto next = index < scripts.size() ? scripts[index] : Ref<C>();
        if (next == currentScript) return;
        currentScript = next;
        this->curTime = curDis = 0;
    }
    std::size_t index = 0;
    float curDis = 0;
    Ref<C> currentScript;
    using Base = ArrayFadeValue<T>;
    DESCRIBE(ArrayFadeToBase, (Base), (oneByOne, distance))
};

template<class C>
using ArrayFadeToFloat = ArrayFadeToBase<C, float>;
template<class C>
using ArrayFadeToVector2 = ArrayFadeToBase<C, engine::Vec2>;
template<class C>
using ArrayFadeToVector3 = ArrayFadeToBase<C, engine::Vec3>;

/// Waits, then acts in every frame until the state is left.
class DelayBase : public StateAction {
public:
    Field<float> delay = 1;
    bool realTime = false;
    void Enter() override {
        delayIsDone = false;
        curDelay = 0;
    }
    void Update() override;

protected:
    virtual void OnDelayDone() {}
    virtual void OnUpdateAction() = 0;
    bool delayIsDone = false;
    float curDelay = 0;
    DESCRIBE(DelayBase, (StateAction), (delay, realTime))
};

}  // namespace QvTool::Actions
