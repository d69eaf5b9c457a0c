#pragma once
#include "engine/machine/machine.h"
#include "presentation/animation_player.h"

BOOST_DEFINE_ENUM_CLASS(ActionType, ShowBubble, PlayAnim, FsmState, None, FsmTarget)

/// Who does what a step of the story says.
struct ActionTargets {
    Ref<engine::Machine> machine;
    Ref<QvTool::QvAnim> anim;
    Ref<Object> bubble;
    explicit ActionTargets(Ref<Object>);  ///< The object itself, with what it has.
    ActionTargets(Ref<engine::Machine> m, Ref<QvTool::QvAnim> a, Ref<Object> b) : machine(m), anim(a), bubble(b) {}
};

/// One thing that happens when a step of the story begins. Where somebody is missing, nothing does.
struct ActionInfo {
    ActionType actionType = ActionType::None;
    std::string actionParam;         ///< The bubble's tip, the clip or the machine's state.
    Ref<engine::Machine> fsmTarget;  ///< For FsmTarget: it goes to "Begin", and in the end to "_Finish".

    void Execute(const ActionTargets&) const;
    void Exit(const ActionTargets&) const;  ///< The bubble goes, the target finishes.
    std::string ToEditorString() const;
};
BOOST_DESCRIBE_STRUCT(ActionInfo, (), (actionType, actionParam, fsmTarget))
