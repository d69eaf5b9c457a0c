/*
 * Carries out what a step of the story asks for and takes it back when the step ends.
 * ActionTargets gathers who can act, Execute picks one of them by actionType, and Exit undoes
 * bubbles and finishes a target machine.
 */
#include "scene_play/step_actions.h"

#include "scene_play/bubbles.h"
#include "tool_core/enum_tools.h"

ActionTargets::ActionTargets(Ref<Object> object) : bubble(object) {
    if (!object) return;
    machine = object->Get<engine::Machine>();
    anim = object->Get<QvTool::QvAnim>();
}

void ActionInfo::Execute(const ActionTargets& targets) const {
    // Comes before the check for an empty parameter, because a target machine needs none.
    if (actionType == ActionType::FsmTarget && fsmTarget) return fsmTarget->SetState("Begin");
    if (actionParam.empty()) return;
    if (actionType == ActionType::ShowBubble && targets.bubble) BubbleManager::ShowBubble(targets.bubble, actionParam);
    if (actionType == ActionType::PlayAnim && targets.anim) targets.anim->Play(actionParam);
    if (actionType == ActionType::FsmState && targets.machine) targets.machine->SetState(actionParam);
}

void ActionInfo::Exit(const ActionTargets& targets) const {
    if (actionType == ActionType::ShowBubble && !actionParam.empty() && targets.bubble)
        BubbleManager::HideBubble(targets.bubble);
    // "_Finish" is optional: a machine without that state is left as it is.
    if (actionType == ActionType::FsmTarget && fsmTarget && fsmTarget->HasState("_Finish"))
        fsmTarget->SetState("_Finish");
}

std::string ActionInfo::ToEditorString() const {
    // PlayAnim with "Walk" reads PlayAnim(Walk), while None and FsmTarget stand without brackets.
    bool hasParam = actionType != ActionType::None && actionType != ActionType::FsmTarget;
    return EnumTools::NameOf(actionType) + (hasParam ? "(" + actionParam + ")" : "");
}
