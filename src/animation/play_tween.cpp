/*
 * Plays all tweeners on and below a parent as one and reports once when the last has arrived.
 * DoPlay listens to each tweener and starts it; OnFinished and OnUpdate shorten the list of those
 * still running, and Finish tells the listeners and may switch the parent off. The delayed kind
 * waits before the same play.
 */
#include "animation/play_tween.h"

#include "engine/names/register.h"
#include "tool_core/extensions.h"
#include "tool_core/time/launchers.h"
#include "tool_core/tools.h"

namespace QvTool {

void QvPlayTween::OnCreate() {
    if (mTweens.empty()) RefreshTweens();
}

/// The parent itself counts as on: a play switches it on.
void QvPlayTween::RefreshTweens() {
    mTweens = Parent().GetAll<QvTweenerBase>();
    for (auto& child : Parent().Children()) QvTools::AddRange(mTweens, child->GetAllBelow<QvTweenerBase>());
}

/// Those that still live. A play may come before the first hook: then nobody has looked for them yet.
std::vector<Ref<QvTweenerBase>> QvPlayTween::Tweens() {
    if (mTweens.empty()) RefreshTweens();
    // Works on a copy, so that the callers' loops don't depend on mTweens while tweeners run their
    // own code.
    auto alive = mTweens;
    std::erase(alive, nullptr);
    return alive;
}

void QvPlayTween::ResetToBeginning() {
    for (auto& tweener : Tweens()) tweener->ToggleReset();
}
void QvPlayTween::ResetToStart() {
    for (auto& tweener : Tweens()) tweener->ResetToStart();
}
void QvPlayTween::ResetToEnd() {
    for (auto& tweener : Tweens()) tweener->ResetToEnd();
}

// ---- a play ---------------------------------------------------------------------------------------------------------

void QvPlayTween::DoPlay(TweenDirection wanted) {
    QvExtension::SetActiveSafe(Parent(), true);
    direction = wanted;
    // A play begun by a listener of onFinished stays silent, otherwise a listener that plays again
    // would call itself without end.
    isSilent = telling;
    plays++;
    auto tweens = Tweens();
    // Before the start, so that a tweener which arrives at once is heard too.
    Listen(tweens);
    if (tweens.empty()) return Finish();
    for (auto& tweener : tweens) {
        // Starting an earlier one may have destroyed this one.
        if (!tweener) continue;
        bool forward = wanted == TweenDirection::Forward;
        if (wanted == TweenDirection::Toggle)
            tweener->Toggle();
        else if (!resetOnPlay)
            tweener->Play(forward);
        else
            forward ? tweener->RePlayForward() : tweener->RePlayReverse();
    }
    // Finish compares the direction with disableWhenFinished, so a toggle is replaced by the way
    // the first tweener really went.
    if (wanted == TweenDirection::Toggle) direction = TweenDirection(tweens.front()->direction());
}

void QvPlayTween::Listen(const std::vector<Ref<QvTweenerBase>>& tweens) {
    // Takes the listeners of a play that was cut short off again; that play no longer reports its
    // end.
    for (auto& [tweener, listener] : std::exchange(running, {}))
        if (tweener) tweener->onFinished.Remove(listener);
    for (auto& tweener : tweens)
        running.push_back({tweener, tweener->onFinished.Add(*this, [this, tweener] { OnFinished(tweener); })});
}

void QvPlayTween::OnFinished(Ref<QvTweenerBase> arrived) {
    for (auto& [tweener, listener] : running)
        if (tweener == arrived) tweener->onFinished.Remove(listener);
    std::erase_if(running, [&](auto& one) { return !one.tweener || one.tweener == arrived; });
    if (running.empty()) Finish();
}

/// Whoever is destroyed on the way never arrives: the others don't wait for it.
void QvPlayTween::OnUpdate() {
    // Only a removal in this very frame can end the play; an empty list at rest does not finish
    // again and again.
    if (std::erase_if(running, [](auto& one) { return !one.tweener; }) && running.empty()) Finish();
}

void QvPlayTween::Finish() {
    // A listener may destroy this component, and after that no member may be touched.
    Ref self(this);
    // Copied before the event, since a listener's new play overwrites both direction and plays.
    auto ended = direction;
    int play = plays;
    if (!isSilent) {
        telling = true;
        onFinished.Raise();
        if (!self) return;
        telling = false;
    }
    bool isOver = play == plays;  // a play that a listener has begun needs the parent
    // The two enums are compared by number, so their values for the same direction must stay
    // equal.
    if (isOver && disableWhenFinished != DisableCondition::DoNotDisable && int(disableWhenFinished) == int(ended))
        QvExtension::SetActiveSafe(Parent(), false);
}

void QvPlayTween_Delay::DoPlay(TweenDirection wanted) {
    if (delay <= 0) return QvPlayTween::DoPlay(wanted);
    QvExtension::LaunchAfterWait(*this, delay, ignoreTime, [self = Ref(this), wanted] {
        // The base is named outright, because a plain DoPlay would come back here and wait again.
        // The Ref covers a component destroyed during the wait.
        if (self) self->QvPlayTween::DoPlay(wanted);
    });
}

REGISTER(QvTool::QvPlayTween)
REGISTER(QvTool::QvPlayTween_Delay)

}  // namespace QvTool
