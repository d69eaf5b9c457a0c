/*
 * Plays one chosen motion on a target, and tells an event and a waiting callback when it is over.
 * QvQuickTween hands its parameters and a listener from Tell to its QvTweenPlayer, which drops the
 * tweener it still holds, switches the target on and has Start make a new one. A reverse play
 * makes the same tweener, then sends it back with RePlayReverse.
 */
#include "animation/quick_tween.h"

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "tool_core/extensions.h"

namespace QvTool {

Ref<QvTweenerBase> QvTweenPlayer::Start(const QvTweenParams& how) {
    using namespace QvTweenExtension;
    auto& t = tweenTarget;
    auto& p = playParams;
    switch (tweenType) {
        case QvTweenType::MoveTo:
            return QvMoveTo(t, p.toPos, how, p.isWorld);
        case QvTweenType::RotateTo:
            return QvRotateTo(t, p.toRot, how, p.isSlerp);
        case QvTweenType::ScaleTo:
            return QvScaleTo(t, p.toScale, how);
        case QvTweenType::TransformTo:
            return QvTransform(t, nullptr, p.toTransform, how, p.setParentOnFinish);
        case QvTweenType::Move:
            return QvMove(t, p.fromPos, p.toPos, how, p.isWorld);
        case QvTweenType::Rotate:
            return QvRotate(t, p.fromRot, p.toRot, how, p.isSlerp);
        case QvTweenType::Scale:
            return QvScale(t, p.fromScale, p.toScale, how);
        case QvTweenType::Transform:
            return QvTransform(t, p.fromTransform, p.toTransform, how, p.setParentOnFinish);
        case QvTweenType::CanvasGroupFadeTo:
            return QvCanvasGroupFadeTo(t, p.toAlpha, how);
        case QvTweenType::CanvasGroupFade:
            return QvCanvasGroupFade(t, p.fromAlpha, p.toAlpha, how);
    }
    return nullptr;
}

void QvTweenPlayer::Play(const QvTweenParams& how) {
    if (!tweenTarget) return;
    if (current) engine::world.Destroy(*current);
    QvExtension::SetActiveSafe(*tweenTarget, true);
    current = Start(how);
    // Start gives null when, for one, a fade finds no canvas group.
    if (current && deactiveOnFinish)
        current->onFinished.Add({}, [target = tweenTarget] {
            // The target was captured at the play, so a later change of tweenTarget still switches
            // off the object that was moved.
            if (target) QvExtension::SetActiveSafe(*target, false);
        });
}

void QvTweenPlayer::PlayForward(const QvTweenParams& how, std::function<void()> act) {
    Play(how);
    if (current) current->onForwardFinished.Add({}, std::move(act));
}

void QvTweenPlayer::PlayReverse(const QvTweenParams& how, std::function<void()> act) {
    Play(how);
    if (!current) return;
    // A way of no length always counts as forward. It is over inside the call, so the listener comes first.
    auto& end = how.duration == 0 ? current->onForwardFinished : current->onReverseFinished;
    end.Add({}, std::move(act));
    current->RePlayReverse();
}

/// Tells the scene that the way is over, then the code that waits for this one time.
std::function<void()> QvQuickTween::Tell(Event<>& event, std::function<void()>& waiting) {
    return [self = Ref(this), &event, &waiting] {
        // The lambda refers to members of this object, so they may be touched only while it
        // exists.
        if (!self) return;
        event.Raise();
        // The slot is emptied before the call, so act may begin another play with a new callback
        // without losing it.
        if (auto act = std::exchange(waiting, nullptr)) act();
    };
}

void QvQuickTween::Play() { tween.PlayForward(qvTweenParam, Tell(onForwardFinish, curForwardEvent)); }
void QvQuickTween::Play(std::function<void()> act) {
    // The callback waits in its slot for a forward end: if Play() cuts this play off, the later
    // play calls it, while another Play(act) replaces it.
    curForwardEvent = std::move(act);
    Play();
}

void QvQuickTween::PlayReverse() { tween.PlayReverse(qvTweenParam, Tell(onReverseFinish, curReverseEvent)); }
void QvQuickTween::PlayReverse(std::function<void()> act) {
    curReverseEvent = std::move(act);
    PlayReverse();
}

REGISTER(QvTool::QvQuickTween)

}  // namespace QvTool
