#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/animation/animator.h"

/// Waits for animations and lets them vary, so that not all hens peck at once. All waits count scaled seconds. The
/// routines end silently with the component that they were started on, or when its object is switched off.
namespace Zuv::Extensions::AnimatorExtension {

using engine::Animator;
using Action = std::function<void()>;

Routine WaitTimeAndDo(Ref<Component> go, float time, Action onComplete = {});
float GetCurrentAnimationTime(Animator&);                                        ///< How long its present clip is.
Routine CheckAndGetCurrentAnimationTime(Ref<Animator>, Action onComplete = {});  ///< Waits as long.
Routine PlayAndWaitCurrentAnimationTime(Ref<Animator>, std::string name, Action onComplete = {});
std::string GetStateName(const std::vector<std::string>& stateNameList);  ///< Any of them.

/// Plays "Idle" on all, after a random time up to the longest delay.
void RandomStartIdling(Ref<Component> go, std::vector<Ref<Animator>> partAnimators, float maxDelayTime,
                       Action onComplete = {});
/// Again and again: waits for the end of the clip, then plays one of the states. `happenRateLeft` is the chance, in
/// percent, that it lets a clip pass instead.
void RandomPlayOnAnimation(Ref<Animator>, Ref<Component> go, std::vector<std::string> stateNameList,
                           int happenRateLeft);
/// The same, but it waits for whole seconds from the first number of `roundTime` up to, but not, the second.
void RandomPlayOnTime(Ref<Animator>, Ref<Component> go, std::vector<std::string> stateNameList,
                      std::vector<int> roundTime, int happenRateLeft);

}  // namespace Zuv::Extensions::AnimatorExtension
