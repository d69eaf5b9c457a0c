// Shakes objects: swings a value around its start, and comes back to it exactly.
#include "fsm_actions/choices.h"
#include "fsm_actions/timed_actions.h"

namespace QvTool::Actions {

using engine::Vec3;

/// Half a swing away, full swings from side to side, and half a swing back. `shakeGainRange` lets them grow, or shrink.
class ShakeBase : public FadeToBase {
public:
    Target gameObject;
    Field<int> shakeCount = 2;
    Field<float> shakeGainRange = 0;  ///< How much of itself the swing has gained at the end.
    Field<Vec3> shakeValue;
    ShakeBase() { time = 0.2f; }  // of one swing

    void Update() override {
        if (!object) return Finish();
        // The frame in which the delay runs out already counts towards the first swing.
        if (delay > 0 && (curDelay += Delta(realTime)) < delay) return;
        curTime += Delta(realTime);
        float factor = Sample(curTime / swing);
        // At the end `to` itself is written, not a blend. As the last `to` is `source`, the object
        // gets back exactly the value it had.
        Write(*object, factor >= 1 ? to : engine::LerpUnclamped(from, to, std::max(factor, 0.0f)));
        // Only after Write, because DoNextShake changes `from` and `to` for the next swing.
        if (factor >= 1) DoNextShake();
    }

protected:
    virtual Vec3 Read(const Object&) const = 0;
    virtual void Write(Object&, Vec3) const = 0;

private:
    void DoEnter() override {
        object = gameObject.Get(*this);
        if (!object || time <= 0) return DoFinish();
        Restart();
        curCount = 0;
        swing = time;
        // Starting halfway, an even curve begins at `source` and goes to the far side in half the
        // time. With the halved last swing the whole takes about `shakeCount` times `time`: 2
        // swings of 0.2 make 0.1 + 0.2 + 0.1 = 0.4 seconds.
        curTime = swing / 2;  // from the middle on
        source = Read(*object);
        from = source + shakeValue.Get();
        to = source - shakeValue.Get();
    }
    void DoNextShake() {
        if (++curCount > shakeCount) return DoFinish();
        curTime = 0;
        // Measured at the middle of each swing: with 2 swings and a range of 1 the gains are 0.25
        // and 0.75, with -1 they are -0.25 and -0.75.
        float gain = (float(curCount) - 0.5f) / float(shakeCount) * shakeGainRange;
        // The sign turns with each swing: the first half swing ends at minus `shakeValue`, so
        // swing 1 goes to the plus side and swing 2 back.
        auto reach = shakeValue.Get() * ((curCount % 2 ? 1.0f : -1.0f) * (1 + gain));
        from = source - reach;
        to = source + reach;
        if (curCount < shakeCount) return;
        // The last swing stops in the middle, half the way, and so gets half the time.
        to = source;
        swing /= 2;
    }
    Ref<Object> object;
    Vec3 source, from, to;
    float swing = 0;
    int curCount = 0;
    DESCRIBE(ShakeBase, (FadeToBase), (gameObject, shakeCount, shakeGainRange, shakeValue))
};

class ShakePosition : public ShakeBase {
public:
    Space space = Space::World;

private:
    // Read and Write must use the same space, or the object would jump to a place counted in the
    // other one.
    Vec3 Read(const Object& one) const override {
        return space == Space::Self ? one.LocalPosition() : one.Position();
    }
    void Write(Object& one, Vec3 place) const override {
        space == Space::Self ? one.SetLocalPosition(place) : one.SetPosition(place);
    }
    DESCRIBE(ShakePosition, (ShakeBase), (space))
};

class ShakeRotation : public ShakeBase {
public:
    Space space = Space::World;

private:
    // The angles swing as three plain numbers, like a position.
    Vec3 Read(const Object& one) const override { return space == Space::Self ? one.LocalAngles() : one.Angles(); }
    void Write(Object& one, Vec3 angles) const override {
        space == Space::Self ? one.SetLocalAngles(angles) : one.SetAngles(angles);
    }
    DESCRIBE(ShakeRotation, (ShakeBase), (space))
};

class ShakeScale : public ShakeBase {
    // The local scale is both read and written, so there is no choice of space.
    Vec3 Read(const Object& one) const override { return one.LocalScale(); }
    void Write(Object& one, Vec3 scale) const override { one.SetLocalScale(scale); }
    DESCRIBE(ShakeScale, (ShakeBase), ())
};

REGISTER(QvTool::Actions::ShakePosition)
ALIAS(QvTool::Actions::ShakePosition, "timeForOnce", time)
REGISTER(QvTool::Actions::ShakeRotation)
ALIAS(QvTool::Actions::ShakeRotation, "timeForOnce", time)
REGISTER(QvTool::Actions::ShakeScale)
ALIAS(QvTool::Actions::ShakeScale, "timeForOnce", time)

}  // namespace QvTool::Actions
