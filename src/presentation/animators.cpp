/*
 * Starts states and sets speeds on one or many animators. PlayState checks the object and the
 * state before it plays, while the crowd controller passes the name straight to each animator.
 * Unless animators are named, Init must gather them before AllPlay has anybody to play.
 */
#include "presentation/animators.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "tool_core/animator_extensions.h"

using engine::Animator;

namespace QvTool {

void PlayState(Ref<Animator> animator, const std::string& stateName, int layer) {
    if (!animator || !animator->object().ActiveInScene() || stateName.empty()) return;
    if (QvExtension::HasState(*animator, stateName, layer))
        animator->Play(stateName, layer, 0);
    else
        engine::LogWarning("Don't find state name to : " + stateName, animator);
}

void AnimatorsRandomSpeed::OnFirstFrame() {
    // GetValue is asked once for each animator, so that their speeds can differ.
    for (auto& animator : animators)
        if (animator) animator->speed = rangeSpeed.GetValue();
}

REGISTER(QvTool::QvAnimatorPlayer)
REGISTER(QvTool::AnimatorRandomSpeed)
REGISTER(QvTool::AnimatorsRandomSpeed)

}  // namespace QvTool

void AnimatorsController::Init() {
    // A second Init therefore adds nobody twice, and named animators keep the parents from being
    // searched.
    if (!animators.empty()) return;
    for (auto& parent : animatorParents)
        for (auto& animator : parent->GetAllBelow<Animator>(engine::Search::All)) animators.push_back(animator);
}
void AnimatorsController::AllPlay(const std::string& state) {
    for (auto& animator : animators)
        if (animator) animator->Play(state);
}

REGISTER(AnimatorsController)
