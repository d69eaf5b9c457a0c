// Grows and shrinks objects.
#include "animation/tween_starters.h"
#include "engine/machine/field.h"

namespace QvTool::Actions {

using engine::Field, engine::Vec3;

/// The state waits for its end, which a loop never has.
class TweenScale : public engine::StateAction {
public:
    engine::Target gameObject;
    Field<bool> useSelfScale = true;  ///< From the size that it has.
    Field<Vec3> fromScale, toScale;
    QvTweenStyle style = QvTweenStyle::Once;
    Field<engine::Curve> animationCurve;
    bool ignoreTimeScale = false;
    float delay = 0;
    Field<float> duration = 0.3f;
    void Enter() override {
        object = gameObject.Get(*this);
        // Without an object no tween is begun that could report an end, so the state must be
        // released here.
        if (!object) return Finish();
        QvTweenParams params(duration, style);
        params.animationCurve = animationCurve.Get();
        params.ignoreTimeScale = ignoreTimeScale;
        params.delay = delay;
        auto finish = WhileEntered([this] { Finish(); });
        // The normal end comes through `finish`, not through Update. With `useSelfScale`
        // `fromScale` isn't used.
        useSelfScale ? QvTweenExtension::QvScaleTo(object, toScale, params, finish)
                     : QvTweenExtension::QvScale(object, fromScale, toScale, params, finish);
    }
    void Update() override {
        // If the object goes away during the tween, `finish` may not come; this check keeps the
        // state from waiting for it.
        if (!object) Finish();
    }

private:
    Ref<Object> object;
    DESCRIBE(TweenScale, (StateAction),
             (gameObject, useSelfScale, fromScale, toScale, style, animationCurve, ignoreTimeScale, delay, duration))
};

REGISTER(QvTool::Actions::TweenScale)

}  // namespace QvTool::Actions
