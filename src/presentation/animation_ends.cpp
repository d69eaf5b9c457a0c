/*
 * Calls back when an animator's state or clip has ended. The static functions at the end add a new
 * listener to the animator's object and pass the request on to it. Init stores the request, and
 * DoInit waits until the animator has got there. Then AnimatorStateEventListener looks every frame
 * whether the state is over, while AnimatorClipEventListener puts a finish event into the clip,
 * which calls it by name. Finish takes the listener away and tells the caller, also when there is
 * nothing to wait for.
 */
#include "presentation/animation_ends.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "tool_core/animator_extensions.h"

namespace QvTool {

using engine::Animator;

// ---- what both kinds do ---------------------------------------------------------------------------------------------

bool AnimatorEventListener::Init(Ref<Animator> anim, const std::string& stateName, Callback action, int onLayer) {
    animator = anim;
    checkState = stateName;
    onFinishState = std::move(action);
    layer = onLayer;
    // Has to be read before Play or CrossFade changes the state: it tells whether the wanted state
    // was already running.
    isRepeat = animator->StateName(layer) == stateName;
    // An empty name stands for whatever plays now, so there is nothing to look up.
    if (stateName.empty() || QvExtension::HasState(*animator, stateName, layer)) return true;
    // The callback still comes when the state does not exist, so a caller waiting for it goes on.
    // After false the listener is finished, and nothing more may be started on it.
    Finish();
    engine::LogInfo("Don't find stateName with " + stateName, anim);
    return false;
}

void AnimatorEventListener::Play(Ref<Animator> anim, const std::string& stateName, Callback action, int onLayer,
                                 float norTime) {
    if (!Init(anim, stateName, std::move(action), onLayer)) return;
    animator->Play(stateName, layer, norTime);
    Start(DoInit(false));
}
void AnimatorEventListener::CrossFade(Ref<Animator> anim, const std::string& stateName, float fadeTime, Callback action,
                                      int onLayer) {
    if (!Init(anim, stateName, std::move(action), onLayer)) return;
    animator->CrossFade(stateName, fadeTime, layer);
    Start(DoInit(true));
}

bool AnimatorEventListener::HasArrived() const {
    // During a fade the animator has not arrived, whatever name it reports; without a name, the
    // end of the fade is enough.
    return !animator->InTransition(layer) && (checkState.empty() || animator->StateName(layer) == checkState);
}

/// It is gone before it calls: whoever is called may listen again.
void AnimatorEventListener::Finish() {
    // Moved to a local so that it outlasts the listener; a second Finish finds it empty and tells
    // nobody.
    auto tell = std::exchange(onFinishState, {});
    engine::world.Destroy(*this);
    if (tell) tell();
}

// ---- by looking -----------------------------------------------------------------------------------------------------

void AnimatorStateEventListener::ListenCurrent(Ref<Animator> anim, Callback action, int onLayer) {
    // The result can be ignored: with an empty name Init returns true.
    Init(anim, "", std::move(action), onLayer);
    Start(DoInit(false));
}

Routine AnimatorStateEventListener::DoInit(bool crossFade) {
    while (crossFade && !HasArrived()) co_await EndOfFrame();
    co_await EndOfFrame();
    checkClip = QvExtension::GetCurrentClip(*animator);
    // A state without a clip cannot be watched by its clip, so its length is waited for instead,
    // in real seconds if the animator ignores the time scale. With a length of 0 it finishes at
    // once.
    if (!checkClip) {
        float length = animator->Length(layer);
        if (length > 0)
            co_await (animator->unscaledTime ? RealSeconds(length) : Seconds(length));
        else
            engine::LogInfo(
                fmt::format("current play state is null {0},\ncrossFade {1}\nCheck Name {0} | is current state - {2}\n",
                            checkState, crossFade ? "True" : "False",
                            animator->StateName(layer) == checkState ? "True" : "False"),
                animator);
        Finish();
        co_return;
    }
    // A clip that does not loop, or a state newly faded into, is measured from 0 and ends at 1. A
    // loop already running is measured from now: found at 2.3, it is over at 3.3, one full round
    // later.
    bool fromStart = !checkClip->Source().loop || (crossFade && !isRepeat);
    preNormalizedTime = fromStart ? 0 : animator->NormalisedTime(layer);
    // Until here OnUpdate must not judge, as checkClip and preNormalizedTime were not set yet.
    armed = true;
}

/// An animator that was off begins anew, and no longer fades into anything.
void AnimatorStateEventListener::OnEnable() {
    // Before Init there is no animator, and nothing starts.
    if (animator) Start(DoInit(false));
}

bool AnimatorStateEventListener::IsOver() const {
    // One full run since the start counts as the end. So does leaving early, checked below: by the
    // clip if no state was named, otherwise by the state's name.
    if (animator->NormalisedTime(layer) - preNormalizedTime >= 1) return true;
    return checkState.empty() ? QvExtension::GetRuntimeCurrentClip(*animator) != checkClip
                              : animator->StateName(layer) != checkState;
}

void AnimatorStateEventListener::OnUpdate() {
    if (armed && IsOver()) Finish();
}

// ---- by the clip's own call -----------------------------------------------------------------------------------------

void AnimatorClipEventListener::ListenCurrent(Ref<Animator> anim, Callback action, int onLayer) {
    // Needs no wait, unlike Play and CrossFade: the clip that plays at this moment is the one
    // meant.
    Init(anim, "", std::move(action), onLayer);
    AddEvent();
}

// Ignores how the state was started and waits for arrival in both cases, because AddEvent takes
// whichever clip is current then. Too early, the event would land in the clip before.
Routine AnimatorClipEventListener::DoInit(bool) {
    while (!HasArrived()) co_await EndOfFrame();
    co_await EndOfFrame();
    AddEvent();
}

void AnimatorClipEventListener::AddEvent() {
    clip = QvExtension::GetRuntimeCurrentClip(*animator, layer);
    // The name has to match the ALIAS at the end, through which the event finds QvCallback.
    if (clip) return QvExtension::AddFinishEventToAnimationClip(clip, "_QvCallback");
    engine::LogInfo("Add event error", animator);
    // No clip means no event, so the callback is made now rather than never.
    Finish();
}

void AnimatorClipEventListener::OnDestroy() {
    // `clip` is set in AddEvent alone, so a listener that ended before it removes nothing.
    // Otherwise the event would stay in the clip after its listener is gone.
    if (clip && animator) QvExtension::RemoveFinishEvent(clip);
}

// ---- asking ---------------------------------------------------------------------------------------------------------

template<class Listener, class... Asked, class... Given>
static Ref<Listener> Ask(Ref<Listener> listener, void (AnimatorEventListener::*how)(Asked...), Given&&... given) {
    ((*listener).*how)(std::forward<Given>(given)...);
    // For an unknown state name, Init has already called back and finished this listener before
    // the caller receives it.
    return listener;
}

using StateFinish = AnimatorStateFinishEventListener;

StateFinish::Listener StateFinish::GetListener(Ref<Animator> animator) {
    // A new listener for each request, so several can wait on one animator without overwriting
    // each other's callback.
    return animator->object().Add<AnimatorStateEventListener>();
}
StateFinish::Listener StateFinish::Play(Ref<Animator> animator, const std::string& stateName, int layer, float norTime,
                                        Callback cb) {
    return Ask(GetListener(animator), &AnimatorEventListener::Play, animator, stateName, std::move(cb), layer, norTime);
}
StateFinish::Listener StateFinish::CrossFade(Ref<Animator> animator, const std::string& stateName, float fadeTime,
                                             Callback cb, int layer) {
    return Ask(GetListener(animator), &AnimatorEventListener::CrossFade, animator, stateName, fadeTime, std::move(cb),
               layer);
}
StateFinish::Listener StateFinish::AddFinishEventToCurrentState(Ref<Animator> animator, Callback cb, int layer) {
    return Ask(GetListener(animator), &AnimatorEventListener::ListenCurrent, animator, std::move(cb), layer);
}

using ClipFinish = AnimatorClipFinishEventListener;

ClipFinish::Listener ClipFinish::GetListener(Ref<Animator> animator) {
    return animator->object().Add<AnimatorClipEventListener>();
}
ClipFinish::Listener ClipFinish::QvPlay(Ref<Animator> animator, const std::string& stateName, float norTime,
                                        Callback cb, int layer) {
    // Here norTime comes before the layer, in StateFinish::Play after it. Both are numbers that
    // convert into each other, so a mix-up still compiles.
    return Ask(GetListener(animator), &AnimatorEventListener::Play, animator, stateName, std::move(cb), layer, norTime);
}
ClipFinish::Listener ClipFinish::QvCrossFade(Ref<Animator> animator, const std::string& stateName, float fadeTime,
                                             Callback cb, int layer) {
    return Ask(GetListener(animator), &AnimatorEventListener::CrossFade, animator, stateName, fadeTime, std::move(cb),
               layer);
}
ClipFinish::Listener ClipFinish::QvAddFinishEventToCurrentState(Ref<Animator> animator, Callback cb, int layer) {
    // Goes through the base's member pointer, yet the call is virtual and reaches the
    // ListenCurrent of AnimatorClipEventListener.
    return Ask(GetListener(animator), &AnimatorEventListener::ListenCurrent, animator, std::move(cb), layer);
}

REGISTER(QvTool::AnimatorStateEventListener)
REGISTER(QvTool::AnimatorClipEventListener)
ALIAS(AnimatorClipEventListener, "_QvCallback", QvCallback)

}  // namespace QvTool
