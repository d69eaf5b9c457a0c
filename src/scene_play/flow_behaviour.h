#pragma once
#include "scene_play/conditions.h"
#include "scene_play/pointer_objects.h"
#include "scene_play/step_actions.h"

/// Somebody in a season scene with a wish: a list of steps that follow the player's progress. The step that is open
/// does its action, gives its hint, and ends when its condition is met. Where the story stands is never stored: opening
/// the scene skips every step whose condition holds already.
///     {"Flow_Behaviour": {"missionId": "S_Farmer", "isTriggerMission": true, "isFinishMission": true, "behaviours": [
///         {"action": {"actionType": "ShowBubble", "actionParam": "pazi"}, "hintId": "SP002",
///          "conditionInfo": {"conditionType": "UseItem", "itemId": "Rake"}}]}}
/// All that one wish for a thing needs:
///     the scene        the villager with this component and a Flow_OnDropItem, and the thing, a Flow_CollectItem;
///                      both name it by its id. A child beside the villager's head, the `targetBubble`, speaks
///     who serves it    once a scene: an object with FlowManager, GameFlow.ItemManager, GameFlow.HintManager and
///                      GameInput.GamePlaySwitch, and {"from": "templates/bubbles"}
///     the solar term   its mark in content/spring/terms waits for the mission; its script in tests/play fulfils the
///                      wish, and content/menu/make_presets.py is run again
///     content/tables   a row each in items, missions, tips and hints; a file of its own will do. Players read items
///                      and hints, in all languages.
///                      The tip's "animName" is what the bubble shows: the item's id for its icon, else a picture in
///                      content/pictures/tips. A state of that name in templates/bubbles lets it move in its own way
///     an icon          a row in the season's Icons.asset.json, which content/ResManager.asset.json names, or, as in
///                      puzzle rooms, in the scene's own ItemManager; its picture in content/pictures/items, drawn as
///                      content/pictures/README.md says
/// Who wishes for something that is tapped, not brought, needs neither item nor icon, but help: see calls.h.
class Flow_Behaviour : public InputBase {
public:
    struct Behaviour {
        ActionInfo action;
        std::string hintId;
        ConditionInfo conditionInfo;
    };

    bool isTriggerMission = false;  ///< The first tap tells of the wish,
    bool isFinishMission = false;   ///< the last step fulfils it.
    std::string missionId;
    ConditionInfo enableCondition;   ///< Before it holds, nothing begins.
    Ref<engine::Machine> targetFsm;  ///< Who does the actions; none: this object.
    Ref<QvTool::QvAnim> targetAnim;
    Ref<Object> targetBubble;
    std::vector<Behaviour> behaviours;
    Ref<Object> deactiveOnFinished, activeOnFinished;
    bool deactiveThis = false;
    ActionInfo actionOnFinished;

    bool IsFinishedFlow() const { return curBehaviourIndex >= int(behaviours.size()); }
    int CurBehaviourIndex() const { return curBehaviourIndex; }
    const std::string& hintId() const { return mHintId; }
    ConditionInfo& GetPrecondition() { return enableCondition; }
    void FinishMission();
    void TriggerMission();

    void OnPointerClick() override { OnClick(); }
    void OnClick();
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDestroy() override;

protected:
    virtual bool IsOver() const;  ///< Before it began: then what came of it stands there at once.
    virtual Routine DelayStart();
    virtual void DoStartFlows();
    virtual void OnPreconditionFinished() { DoFlows(); }
    virtual void CallFinishState();

    void CheckIds();
    void Begin();
    void LoadFlows();
    void DoFlows();
    void BeginStep(Behaviour&, int index, ConditionInfo::DelOnFinished, bool isLog);
    void ExitAction(const std::vector<Behaviour>& steps, int next, const ActionInfo& last);
    void LoadFinishState();
    void LogoutFlowEvent();
    ActionTargets Targets() const { return {targetFsm, targetAnim, targetBubble}; }
    ActionInfo curAction;  // of the step that began last

private:
    void OnConditionFinished(ConditionInfo&);
    void SetHintId(const std::string&);
    bool isWaiting = false;  // to begin
    int curBehaviourIndex = 0;
    std::string mHintId;
    DESCRIBE(Flow_Behaviour, (InputBase),
             (isTriggerMission, isFinishMission, missionId, enableCondition, targetFsm, targetAnim, targetBubble,
              behaviours, deactiveOnFinished, activeOnFinished, deactiveThis, actionOnFinished, FinishMission,
              TriggerMission, OnClick))
};
BOOST_DESCRIBE_STRUCT(Flow_Behaviour::Behaviour, (), (action, hintId, conditionInfo))

namespace GameFlow {

/// Begins with its scene; the others first let the player look around.
class Flow_Behaviour_NoDelay : public Flow_Behaviour {
protected:
    Routine DelayStart() override;
    DESCRIBE(Flow_Behaviour_NoDelay, (Flow_Behaviour), ())
};

/// A side story that can fail: then its things are taken back, and steps of its own follow.
class Flow_Behaviour_Side : public Flow_Behaviour {
public:
    std::string sideMissionId;
    ConditionInfo disableCondition;  ///< When it fails. None: it can't.
    std::vector<std::string> discardItems;
    Ref<Object> activeTargetOnDisable, deactiveTargetOnDisable, destroyTargetOnDisable;
    float destroyTargetOnDisableDelay = 0;
    std::vector<Behaviour> disableBehaviours;
    ActionInfo disableFinishAction;

    bool DisableIsReached() const { return !disableCondition.IsNone() && disableCondition.IsReached(); }
    bool IsFinishSideMission() const;
    void CallDisableFinishState();

protected:
    bool IsOver() const override;
    void DoStartFlows() override;
    void OnPreconditionFinished() override { InitDisableState(); }
    void CallFinishState() override;

private:
    void InitDisableState();
    void LoadDisableState();
    void DoDiabledFlows();
    void OnDisableConditionFinished(ConditionInfo&);
    void CallDisableState();
    int curDisableBehaviourIndex = 0;
    DESCRIBE(Flow_Behaviour_Side, (Flow_Behaviour),
             (sideMissionId, disableCondition, discardItems, activeTargetOnDisable, deactiveTargetOnDisable,
              destroyTargetOnDisable, destroyTargetOnDisableDelay, disableBehaviours, disableFinishAction,
              CallDisableFinishState))
};

}  // namespace GameFlow
