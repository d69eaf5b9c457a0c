/*
 * Puts a tweener on an object for one motion and returns it, so that the caller can add listeners
 * or steer it. Each new tweener comes from Add, which fills in the ends, the parameters and the
 * finish callback; the starter then sets what is special to its kind. The To forms read the
 * present value from the target at the call and pass it on as the start. Fades need a canvas
 * group, which the forms that take an object get from GetCanvasGroup.
 */
#include "animation/tween_starters.h"

#include "engine/data/log.h"
#include "engine/data/random.h"

namespace QvTool::QvTweenExtension {

/// Always a new one, which goes when it has arrived.
template<class T, class V>
static T& Add(Object& object, const V& from, const V& to, const QvTweenParams& params, Finish onFinish) {
    auto& tweener = object.Add<T>();
    tweener.from = from;
    tweener.to = to;
    tweener.SetTweenParam(params);
    tweener.destoryOnFinished = true;
    // An empty std::function would throw when called, so it is not registered.
    if (onFinish) tweener.onFinished.Add({}, std::move(onFinish));
    return tweener;
}

Ref<TweenPosition> QvMove(Ref<Object> t, Vec3 from, Vec3 to, const QvTweenParams& params, bool world, Finish onFinish) {
    auto& tweener = Add<TweenPosition>(*t, from, to, params, std::move(onFinish));
    tweener.worldSpace = world;
    return tweener;
}
Ref<TweenPosition> QvMoveTo(Ref<Object> t, Vec3 to, const QvTweenParams& params, bool world, Finish onFinish) {
    // The start is read in the same space in which the end is given; mixing the two would make the
    // object jump when its parent is not at the origin.
    return QvMove(t, world ? t->Position() : t->LocalPosition(), to, params, world, std::move(onFinish));
}

Ref<TweenSlerpPosition> QvSlerpMoveTo(Ref<Object> t, Vec3 to, Vec3 offser, const QvTweenParams& params,
                                      Finish onFinish) {
    auto& tweener = Add<TweenSlerpPosition>(*t, t->Position(), to, params, std::move(onFinish));
    // The start was read as a scene position, so the tweener has to work in world space too.
    tweener.worldSpace = true;
    tweener.offser = offser;
    return tweener;
}
Ref<TweenSlerpPosition> QvSlerpMoveTo2D(Ref<Object> t, Vec3 to, const QvTweenParams& params, Finish onFinish) {
    auto start = t->Position();
    float distance = Length(to - start);
    Vec3 side = Normalised(engine::random.InDisc());
    // The point lies off the midpoint by half to twice the distance, in a random direction: from
    // (0, 0) to (4, 0) it is 2 to 8 away from (2, 0).
    auto middle = (start + to) / 2 + side * engine::random.Range(distance / 2, distance * 2);
    return QvSlerpMoveTo(t, to, middle, params, std::move(onFinish));
}

Ref<TweenScale> QvScale(Ref<Object> t, Vec3 from, Vec3 to, const QvTweenParams& params, Finish onFinish) {
    return Add<TweenScale>(*t, from, to, params, std::move(onFinish));
}
Ref<TweenScale> QvScaleTo(Ref<Object> t, Vec3 to, const QvTweenParams& params, Finish onFinish) {
    return QvScale(t, t->LocalScale(), to, params, std::move(onFinish));
}

Ref<TweenRotation> QvRotate(Ref<Object> t, Vec3 from, Vec3 to, const QvTweenParams& params, bool lerp,
                            Finish onFinish) {
    auto& tweener = Add<TweenRotation>(*t, from, to, params, std::move(onFinish));
    tweener.quaternionLerp = lerp;
    return tweener;
}
Ref<TweenRotation> QvRotateTo(Ref<Object> t, Vec3 to, const QvTweenParams& params, bool lerp, Finish onFinish) {
    return QvRotate(t, t->LocalAngles(), to, params, lerp, std::move(onFinish));
}

Ref<TweenTransform> QvTransform(Ref<Object> t, Ref<Object> from, Ref<Object> to, const QvTweenParams& params,
                                bool setParentOnFinish, Finish onFinish) {
    auto& tweener = Add<TweenTransform>(*t, from, to, params, std::move(onFinish));
    tweener.parentWhenFinished = setParentOnFinish;
    return tweener;
}

Ref<TweenCanvasGroup> QvCanvasGroupFade(Ref<engine::CanvasGroup> group, float from, float to,
                                        const QvTweenParams& params, Finish onFinish) {
    return Add<TweenCanvasGroup>(group->object(), from, to, params, std::move(onFinish));
}
Ref<TweenCanvasGroup> QvCanvasGroupFadeTo(Ref<engine::CanvasGroup> group, float to, const QvTweenParams& params,
                                          Finish onFinish) {
    return QvCanvasGroupFade(group, group->alpha, to, params, std::move(onFinish));
}
Ref<TweenCanvasGroup> QvCanvasGroupFade(Ref<Object> t, float from, float to, const QvTweenParams& params,
                                        Finish onFinish) {
    auto group = GetCanvasGroup(t);
    // Without a group no tweener starts, and onFinish is dropped without being called.
    return group ? QvCanvasGroupFade(group, from, to, params, std::move(onFinish)) : nullptr;
}
Ref<TweenCanvasGroup> QvCanvasGroupFadeTo(Ref<Object> t, float to, const QvTweenParams& params, Finish onFinish) {
    auto group = GetCanvasGroup(t);
    // The group has to be there first, because its alpha is the start of the fade.
    return group ? QvCanvasGroupFadeTo(group, to, params, std::move(onFinish)) : nullptr;
}

Ref<engine::CanvasGroup> GetCanvasGroup(Ref<Object> t) {
    if (auto group = t->Get<engine::CanvasGroup>()) return group;
    // Only an object with a UIRect is given a missing group; for others null goes back to the
    // fades, which then start nothing.
    if (t->Get<engine::UIRect>()) return t->Add<engine::CanvasGroup>();
    engine::LogError("CanvasGroupFade Need RectTransfrom!!", t);
    return nullptr;
}

}  // namespace QvTool::QvTweenExtension
