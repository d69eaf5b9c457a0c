#pragma once
#include "animation/curves.h"
#include "engine/maths/interpolate.h"
#include "engine/names/type.h"
#include "engine/object/object.h"

namespace QvTool {

/// What happens at the end of the way: it is over, it begins anew, it goes back.
BOOST_DEFINE_ENUM_CLASS(QvTweenStyle, Once, Loop, PingPong)

enum class TweenDirection { Reverse = -1, Toggle, Forward };
BOOST_DESCRIBE_ENUM(TweenDirection, Reverse, Toggle, Forward)

/// How a value comes to its goal.
struct QvTweenParams {
    QvTweenStyle style = QvTweenStyle::Once;
    engine::Curve animationCurve;  ///< Without keys it goes straight.
    bool ignoreTimeScale = true;
    float delay = 0;
    float duration = 1;
    bool useFixedUpdate = false;  ///< Moves in the physics steps, on the scaled clock.

    explicit QvTweenParams(float seconds = 1, QvTweenStyle s = QvTweenStyle::Once) : style(s), duration(seconds) {}
    QvTweenParams(QvCurveType, float duration, float delay = 0, bool ignoreTimeScale = true,
                  QvTweenStyle = QvTweenStyle::Once, bool useFixedUpdate = false);
    float LenghtOnce() const { return duration + delay; }
    DESCRIBE(QvTweenParams, (), (style, animationCurve, ignoreTimeScale, delay, duration, useFixedUpdate))
};

/// Leads one value of one component from a start to an end and back, by a factor from 0 to 1. Plays as long as it is
/// enabled: one that stands in a scene begins with its first frame. The delay counts anew each time it is enabled.
class QvTweenerBase : public Component {
public:
    QvTweenParams tweenParams;
    bool destoryOnFinished = false;
    Event<> onForwardFinished;  ///< The factor passes 1. The last value is not written yet.
    Event<> onReverseFinished;  ///< The factor passes 0 on its way back.
    Event<> onFinished;         ///< Style Once: all is written, and it is disabled.

    void Play(bool forward);  ///< From where it is. One that runs only turns round.
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void RePlayForward();  ///< From the start, which is written at once.
    void RePlayReverse();  ///< From the end, which is written at once.
    void ResetToStart() { Rest(0); }
    void ResetToEnd() { Rest(1); }
    void ToggleReset() { Rest(amountPerDelta() < 0 ? 1 : 0); }  ///< To where it came from.
    void Toggle();                                              ///< Turns round; at the start it sets off.

    void SetTweenParam(const QvTweenParams&);  ///< Begins anew with the next frame.
    void SetDelay(float delay) { tweenParams.delay = delay; }
    void SetTime(float time) { tweenParams.duration = time; }
    void Sample(float factor);  ///< Writes the value that belongs to it.
    float tweenFactor() const { return mFactor; }
    void SetTweenFactor(float factor) { mFactor = std::clamp(factor, 0.0f, 1.0f); }
    float amountPerDelta() const;  ///< How far the factor goes in a second; negative on the way back.
    int direction() const { return amountPerDelta() < 0 ? -1 : 1; }

    void OnFirstFrame() override;
    void OnPhysics() override;
    void OnUpdate() override;
    void OnDisable() override { mStarted = false; }

protected:
    virtual void Apply(float factor) = 0;  ///< Writes the value. The factor is eased: it may leave 0 to 1.
    void TellMissing(const std::type_info& component);

private:
    void DoUpdate();
    void Tell(Event<>& end);
    void Finish();
    void Rest(float factor);
    bool mStarted = false;  // this play has its start time
    double mStartTime = 0;  // with the delay
    bool goesBack = false;
    bool telling = false;  // listeners of an end are being called
    float mFactor = 0;
    DESCRIBE(QvTweenerBase, (Component),
             (tweenParams, destoryOnFinished, onForwardFinished, onReverseFinished, onFinished, Play, PlayForward,
              PlayReverse, RePlayForward, RePlayReverse, ResetToStart, ResetToEnd, ToggleReset, Toggle, SetDelay,
              SetTime))
};

template<class C, class V = void>
class QvTweener;

/// A tweener of something on a component of kind C: the first on its object or below, unless told. C may be Object.
template<class C>
class QvTweener<C, void> : public QvTweenerBase {
public:
    Ref<C> cachedScript() {
        if (mScript) return mScript;
        if constexpr (std::is_same_v<C, Object>) {
            mScript = object();
        } else {
            mScript = object().template Get<C>();  // also while it is hidden
            if (!mScript) mScript = object().template GetBelow<C>();
        }
        if (!mScript) TellMissing(typeid(C));
        return mScript;
    }
    void SetCachedScript(Ref<C> script) { mScript = script; }

private:
    Ref<C> mScript;
    DESCRIBE(QvTweener, (QvTweenerBase), (mScript))
};

/// Leads a value from `from` to `to`. A new kind of tweener says only how that value is read and written.
template<class C, class V>
class QvTweener : public QvTweener<C> {
public:
    V from{}, to{};

    V value() {
        auto script = this->cachedScript();
        return script ? Read(*script) : V{};
    }
    void SetValue(const V& value) {
        if (auto script = this->cachedScript()) Write(*script, value);
    }

protected:
    virtual V Read(C&) const = 0;
    virtual void Write(C&, const V&) = 0;
    virtual V Between(float factor) const { return engine::LerpUnclamped(from, to, factor); }
    void Apply(float factor) override { SetValue(Between(factor)); }

private:
    using Base = QvTweener<C>;
    DESCRIBE(QvTweener, (Base), (from, to))
};

/// Starts from the value that it finds in its first frame, or earlier if it is played before.
template<class C, class V>
class QvTweenerTo : public QvTweener<C, V> {
public:
    void OnFirstFrame() override {
        FindStart();
        Base::OnFirstFrame();
    }

protected:
    void Apply(float factor) override {
        FindStart();
        Base::Apply(factor);
    }

private:
    void FindStart() {
        if (!std::exchange(found, true)) this->from = this->value();
    }
    bool found = false;
    using Base = QvTweener<C, V>;
    DESCRIBE(QvTweenerTo, (Base), ())
};

/// Goes a certain way from the value that it finds when it is made.
template<class C, class V>
class QvTweenerAdd : public QvTweener<C, V> {
public:
    V addValue{};
    void ResetValue() {  ///< Goes from the present value.
        this->from = this->value();
        this->to = this->from + addValue;
    }
    void OnCreate() override { ResetValue(); }

private:
    using Base = QvTweener<C, V>;
    DESCRIBE(QvTweenerAdd, (Base), (addValue, ResetValue))
};

}  // namespace QvTool
