/*
 * Builds timed animation behaviour from small coroutines: one waits, others measure or play a clip
 * and hand over to it, and Vary repeats this in a loop. The RandomPlay functions differ only in
 * how they tell Vary to wait.
 */
#include "animation/animator_routines.h"

#include "engine/data/log.h"
#include "engine/data/random.h"
#include "tool_core/lists.h"

namespace Zuv::Extensions::AnimatorExtension {

// Takes its arguments by value, because the routine goes on after the caller's own variables may
// be gone.
Routine WaitTimeAndDo(Ref<Component>, float time, Action onComplete) {
    co_await Seconds(time);
    if (onComplete) onComplete();
}

float GetCurrentAnimationTime(Animator& animCtrller) {
    // Without a clip the length is 0, so a routine that waits for it goes on after a wait of 0
    // seconds.
    if (animCtrller.CurrentClip()) return animCtrller.Length();
    engine::LogInfo("*******THE ARRAY IS ZERO, LETS WAIT", animCtrller.object());
    return 0;
}

Routine CheckAndGetCurrentAnimationTime(Ref<Animator> animCtrller, Action onComplete) {
    // The length is read once, at the start; a change of clip during the wait does not alter it.
    co_await WaitTimeAndDo(animCtrller, GetCurrentAnimationTime(*animCtrller), std::move(onComplete));
}
Routine PlayAndWaitCurrentAnimationTime(Ref<Animator> anim, std::string name, Action onComplete) {
    anim->Play(name);
    co_await CheckAndGetCurrentAnimationTime(anim, std::move(onComplete));
}

std::string GetStateName(const std::vector<std::string>& stateNameList) {
    return QvTool::QvExtension::GetRandom(stateNameList);
}

void RandomStartIdling(Ref<Component> go, std::vector<Ref<Animator>> partAnimators, float maxDelayTime,
                       Action onComplete) {
    auto begin = [partAnimators = std::move(partAnimators), onComplete = std::move(onComplete)] {
        for (auto& animator : partAnimators)
            if (animator) animator->Play("Idle");
        if (onComplete) onComplete();
    };
    // Without a delay `begin` runs before this function returns, `onComplete` included.
    if (maxDelayTime > 0)
        go->Start(WaitTimeAndDo(go, engine::random.Range(0.0f, maxDelayTime), begin));
    else
        begin();
}

static Routine Vary(Ref<Animator> animator, std::vector<std::string> states, int happenRateLeft,
                    std::function<float()> wait) {
    while (animator) {
        co_await Seconds(wait());
        // The test for more than 0 is needed because the draw itself can be 0, which would let a
        // clip pass at a rate of 0.
        bool passes = happenRateLeft > 0 && engine::random.Range(0, 100) <= happenRateLeft;
        // The animator may have gone during the wait, so it is tested again before use.
        if (animator && !passes) co_await PlayAndWaitCurrentAnimationTime(animator, GetStateName(states));
    }
}
void RandomPlayOnAnimation(Ref<Animator> animCtrller, Ref<Component> go, std::vector<std::string> stateNameList,
                           int happenRateLeft) {
    go->Start(Vary(animCtrller, std::move(stateNameList), happenRateLeft,
                   [animCtrller] { return GetCurrentAnimationTime(*animCtrller); }));
}
void RandomPlayOnTime(Ref<Animator> animCtrller, Ref<Component> go, std::vector<std::string> stateNameList,
                      std::vector<int> roundTime, int happenRateLeft) {
    // Vary calls this anew each round, so the delays differ. `roundTime` needs two entries; at()
    // throws if one is missing.
    go->Start(Vary(animCtrller, std::move(stateNameList), happenRateLeft,
                   [roundTime] { return float(engine::random.Range(roundTime.at(0), roundTime.at(1))); }));
}

}  // namespace Zuv::Extensions::AnimatorExtension
