/*
 * Small helpers that set animations going: on a tap, after a random wait or at a random speed.
 * Others pass a state to the object's machine or mirror a target.
 */
#include "scenery/lively_animations.h"

#include "engine/data/random.h"
#include "engine/machine/machine.h"
#include "engine/names/register.h"
#include "engine/time/launch.h"
#include "presentation/animators.h"

using engine::Animator;

/// It rests until somebody plays the clip, also when it is switched on again. None for a clip whose file is missing.
static Ref<Animator> PlayerOf(Object& object, std::shared_ptr<engine::AnimationClip> clip) {
    if (!clip) return {};
    auto& animator = object.Add<Animator>();
    // The empty state goes in ahead of the clip and gives the animator something to rest in.
    animator.states.emplace_back();
    animator.AddClip(std::move(clip));
    return animator;
}

void ClickToPlayAnimation::OnFirstFrame() {
    object().Add<RTS_InputCtrl>();
    object().Add<engine::BoxCollider>();
    anima = PlayerOf(object(), clips.at(0));
    // A second clip is needed only where there is a child.
    if (child) childAnima = PlayerOf(*child, clips.at(1));
}

void ClickToPlayAnimation::HandlePointerClick(engine::PointerEvent&) {
    if (anima) anima->Play(clips[0]->name, 0, 0);
    // The exchange sets the flag at the first tap, so later taps replay only the object's own
    // clip.
    if (childAnima && !std::exchange(isChildShown, true)) childAnima->Play(clips[1]->name, 0, 0);
}

void AniBaseMono::Play() { QvTool::PlayState(animator, stateName, layer); }

void AniRandomWaitPlay::PlayLater() {
    if (!IsNullOrEmpty()) engine::CallLater(*this, "DoPlay", engine::random.Range(minTime, maxTime));
}
void AniRandomWaitPlay::DoPlay() {
    Play();
    // The next wait is drawn as the clip starts, not when it ends.
    if (isRepeat) PlayLater();
}
void AniRandomWaitPlay::OnDisable() {
    if (isRepeat) engine::CancelCalls(*this, "DoPlay");
}

// A speed above speedMax sinks by deltaDamp per call before a new one is drawn: with a maximum of
// 1 and a damp of 0.3, 1.7 goes to 1.4, 1.1 and 0.8. Otherwise about 30 calls in 100 draw a burst
// of up to twice the maximum.
void AnimationRandomSpeedReplay::RandomSpeedReplay() {
    if (crtSpeed > speedMax)
        crtSpeed -= deltaDamp;
    else if (engine::random.Range(0.0f, 100.0f) > 70)
        crtSpeed = engine::random.Range(speedMax, 2 * speedMax);
    else
        crtSpeed = engine::random.Range(speedMin, speedMax);
    if (auto animator = object().Get<Animator>()) animator->speed = crtSpeed;
}

void AniEventFSMCtrl::FSMSetState(const std::string& state) { object().Get<engine::Machine>()->SetState(state); }

// Takes over the side the target already shows, so Refresh writes only on a change.
void AniScaleXFlip::OnEnable() { mFlip = target && target->LocalScale().x < 0; }
void AniScaleXFlip::Refresh() {
    if (!target || isFlip == mFlip) return;
    mFlip = isFlip;
    auto scale = target->LocalScale();
    // Taking the size without its sign makes the result the same from either side: 2 and -2 both
    // flip to -2.
    scale.x = isFlip ? -std::abs(scale.x) : std::abs(scale.x);
    target->SetLocalScale(scale);
}

REGISTER(QvTool::AniPlayOnClick)
REGISTER(ClickToPlayAnimation)
REGISTER(AniBaseMono)
REGISTER(AniRandomWaitPlay)
REGISTER(AnimationRandomSpeedReplay)
REGISTER(AniEventFSMCtrl)
REGISTER(AniScaleXFlip)
