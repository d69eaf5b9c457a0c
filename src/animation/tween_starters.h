#pragma once
#include "animation/tweeners.h"

/// One call animates an object: QvMoveTo(leaf, {2, 1}, 0.5f, [] { ... }). It sets off from the next frame on, and calls
/// back once it has arrived. Several may run on one object: each writes its value. Without a block of settings it goes
/// straight, in real time.
namespace QvTool::QvTweenExtension {

using Finish = std::function<void()>;
template<class T>
concept Bool = std::same_as<T, bool>;  // a number must not be taken for the choice of a space, nor the reverse

// ---- position: in the scene, or (world: false) in the parent's space ------------------------------------------------

Ref<TweenPosition> QvMove(Ref<Object> t, Vec3 from, Vec3 to, const QvTweenParams&, bool world, Finish = {});
Ref<TweenPosition> QvMoveTo(Ref<Object> t, Vec3 to, const QvTweenParams&, bool world, Finish = {});
inline auto QvMoveTo(Ref<Object> t, Vec3 to, float duration, Finish onFinish = {}) {
    return QvMoveTo(t, to, QvTweenParams(duration), true, std::move(onFinish));
}
inline auto QvMoveTo(Ref<Object> t, Vec3 to, float duration, QvCurveType curve) {
    return QvMoveTo(t, to, {curve, duration}, true);
}
inline auto QvMoveTo(Ref<Object> t, Vec3 to, float duration, float delay, QvCurveType curve, Finish onFinish = {}) {
    return QvMoveTo(t, to, {curve, duration, delay}, true, std::move(onFinish));
}
inline auto QvMoveTo(Ref<Object> t, Vec3 to, float duration, Bool auto world, float delay, QvCurveType curve,
                     Finish onFinish = {}) {
    return QvMoveTo(t, to, {curve, duration, delay}, world, std::move(onFinish));
}
inline auto QvMoveTo(Ref<Object> t, Vec3 to, float duration, float delay, Bool auto world, QvCurveType curve,
                     Finish onFinish = {}) {
    return QvMoveTo(t, to, {curve, duration, delay}, world, std::move(onFinish));
}

/// On an arc around `offser`, in the scene.
Ref<TweenSlerpPosition> QvSlerpMoveTo(Ref<Object> t, Vec3 to, Vec3 offser, const QvTweenParams&, Finish = {});
inline auto QvSlerpMoveTo(Ref<Object> t, Vec3 to, Vec3 offser, float duration, Finish onFinish = {}) {
    return QvSlerpMoveTo(t, to, offser, QvTweenParams(duration), std::move(onFinish));
}
/// On an arc of any width, to any side.
Ref<TweenSlerpPosition> QvSlerpMoveTo2D(Ref<Object> t, Vec3 to, const QvTweenParams&, Finish = {});
inline auto QvSlerpMoveTo2D(Ref<Object> t, Vec3 to, float duration, Finish onFinish = {}) {
    return QvSlerpMoveTo2D(t, to, QvTweenParams(duration), std::move(onFinish));
}

// ---- scale and rotation, in the parent's space ----------------------------------------------------------------------

Ref<TweenScale> QvScale(Ref<Object> t, Vec3 from, Vec3 to, const QvTweenParams&, Finish = {});
Ref<TweenScale> QvScaleTo(Ref<Object> t, Vec3 to, const QvTweenParams&, Finish = {});
inline auto QvScaleTo(Ref<Object> t, Vec3 to, float duration, Finish onFinish = {}) {
    return QvScaleTo(t, to, QvTweenParams(duration), std::move(onFinish));
}
inline auto QvScaleTo(Ref<Object> t, Vec3 to, float duration, QvCurveType curve, Finish onFinish = {}) {
    return QvScaleTo(t, to, {curve, duration}, std::move(onFinish));
}
inline auto QvScaleTo(Ref<Object> t, Vec3 to, float duration, float delay, QvCurveType curve, Finish onFinish = {}) {
    return QvScaleTo(t, to, {curve, duration, delay}, std::move(onFinish));
}

/// Angles in degrees. With `lerp` the shorter way round.
Ref<TweenRotation> QvRotate(Ref<Object> t, Vec3 from, Vec3 to, const QvTweenParams&, bool lerp, Finish = {});
Ref<TweenRotation> QvRotateTo(Ref<Object> t, Vec3 to, const QvTweenParams&, bool lerp, Finish = {});
inline auto QvRotateTo(Ref<Object> t, Vec3 to, float duration, QvCurveType curve, float delay, bool lerp,
                       Finish onFinish = {}) {
    return QvRotateTo(t, to, {curve, duration, delay}, lerp, std::move(onFinish));
}

// ---- to where another object is -------------------------------------------------------------------------------------

Ref<TweenTransform> QvTransform(Ref<Object> t, Ref<Object> from, Ref<Object> to, const QvTweenParams&,
                                bool setParentOnFinish, Finish = {});
/// Closes in faster than the curve: each step goes on from where the last one came to.
inline auto QvTransformTo(Ref<Object> t, Ref<Object> to, const QvTweenParams& params, Bool auto setParentOnFinish,
                          Finish onFinish = {}) {
    return QvTransform(t, t, to, params, setParentOnFinish, std::move(onFinish));
}
inline auto QvTransformTo(Ref<Object> t, Ref<Object> to, const QvTweenParams& params, Finish onFinish = {}) {
    return QvTransform(t, t, to, params, false, std::move(onFinish));
}

// ---- opacity --------------------------------------------------------------------------------------------------------

Ref<TweenCanvasGroup> QvCanvasGroupFade(Ref<engine::CanvasGroup>, float from, float to, const QvTweenParams&,
                                        Finish = {});
Ref<TweenCanvasGroup> QvCanvasGroupFadeTo(Ref<engine::CanvasGroup>, float to, const QvTweenParams&, Finish = {});
/// On an object of a canvas, which gets a group if it has none. Anything else has no opacity: the result is none.
Ref<TweenCanvasGroup> QvCanvasGroupFade(Ref<Object>, float from, float to, const QvTweenParams&, Finish = {});
Ref<TweenCanvasGroup> QvCanvasGroupFadeTo(Ref<Object>, float to, const QvTweenParams&, Finish = {});
Ref<engine::CanvasGroup> GetCanvasGroup(Ref<Object>);

/// The tweener of that kind that the object has, or a new one. It stays; from, to and a listener are still to be set.
template<std::derived_from<QvTweenerBase> T>
Ref<T> Begin(Object& object, float duration, float delay) {
    auto tweener = object.GetOrAdd<T>();
    tweener->SetTweenParam({QvCurveType::Linear, duration, delay});
    tweener->onFinished.Clear();
    return tweener;
}

}  // namespace QvTool::QvTweenExtension
