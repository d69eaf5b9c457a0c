/*
 * Leads the player through a story in steps, each of which runs an action and waits for a
 * condition. After a delay Begin waits for enableCondition, then DoFlows begins the first step
 * still open. OnConditionFinished leaves that step and calls DoFlows again, until none is left and
 * CallFinishState closes the story. The index and curAction hold the place, and one step of the
 * story listens at a time. Flow_Behaviour_Side adds a second line of steps, which takes over when
 * disableCondition is reached before the story is finished.
 */
#include "scene_play/flow_behaviour.h"

#include <ranges>

#include "content_tables/bubble_tips.h"
#include "content_tables/missions.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "scene_play/flow_manager.h"
#include "scene_play/hints.h"
#include "scene_play/missions.h"
#include "tool_core/extensions.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/tables/log_switch.h"

using GameFlow::HintManager, GameFlow::ItemManager;

static constexpr LogSwitch FlowBehaviourLog{"flowBehaviourLog"};

void Flow_Behaviour::OnFirstFrame() {
    ActionTargets own(object());
    if (!targetFsm) targetFsm = own.machine;
    if (!targetAnim) targetAnim = own.anim;
    if (!targetBubble) targetBubble = own.bubble;
    CheckIds();
    isWaiting = true;
    Start(DelayStart());
}

/// A wish with a wrong id would stay open for ever, or never open.
void Flow_Behaviour::CheckIds() {
    CheckId<StaticMission>("missions", missionId, *this);
    enableCondition.CheckIds(*this);
    for (auto& [action, hint, condition] : behaviours) {
        // The parameter is the id of a tip just for this type of action.
        if (action.actionType == ActionType::ShowBubble) CheckId<StaticBubbleTip>("tips", action.actionParam, *this);
        CheckId<StaticHint>("hints", hint, *this);
        condition.CheckIds(*this);
    }
}

/// Whoever is switched off while he waits does so anew.
void Flow_Behaviour::OnEnable() {
    InputBase::OnEnable();
    if (isWaiting) Start(DelayStart());
}

bool Flow_Behaviour::IsOver() const {
    return enableCondition.IsReached() &&
           std::ranges::all_of(behaviours, [](auto& step) { return step.conditionInfo.IsReached(); });
}

Routine Flow_Behaviour::DelayStart() {
    // With nothing left to do the delay is skipped, and the finished state appears at the end of
    // the frame.
    if (IsOver())
        co_await EndOfFrame();
    else
        co_await Seconds(GlobalParams::GetFloat("flowStartDelay"));
    Begin();
}

void Flow_Behaviour::Begin() {
    // Clearing the flag while reading it lets the story begin once, even if OnEnable has started a
    // second DelayStart.
    if (!std::exchange(isWaiting, false)) return;
    if (enableCondition.IsReached()) return DoStartFlows();
    enableCondition.LoginEvent(*this, [this](ConditionInfo& info) { OnConditionFinished(info); });
}

void Flow_Behaviour::DoStartFlows() {
    LoadFlows();
    if (!IsFinishedFlow()) return DoFlows();
    // A quick player may have done everything before this began. What has failed meanwhile stays so.
    Collection().IsFailedMission(missionId) ? LoadFinishState() : CallFinishState();
}

// Passes steps whose condition holds already, without running their actions. If steps 0, 1 and 3
// of four are met, it stops at 2; when that one ends, DoFlows passes 3 as well and the story is
// finished. IsFinishedFlow is asked first because it guards the access by index.
void Flow_Behaviour::LoadFlows() {
    while (!IsFinishedFlow() && behaviours[std::size_t(curBehaviourIndex)].conditionInfo.IsReached())
        curBehaviourIndex++;
}

void Flow_Behaviour::DoFlows() {
    LoadFlows();
    if (IsFinishedFlow()) return CallFinishState();
    auto& step = behaviours[std::size_t(curBehaviourIndex)];
    SetHintId(step.hintId);  // first: the action itself may end the step
    BeginStep(
        step, curBehaviourIndex, [this](ConditionInfo& info) { OnConditionFinished(info); }, bool(FlowBehaviourLog));
}

void Flow_Behaviour::BeginStep(Behaviour& step, int index, ConditionInfo::DelOnFinished onFinished, bool isLog) {
    // Listening and curAction come before Execute, because the action may fulfil its own
    // condition, and OnConditionFinished then has to find both in place.
    step.conditionInfo.LoginEvent(*this, std::move(onFinished));
    curAction = step.action;
    step.action.Execute(Targets());
    if (isLog)
        engine::LogInfo(fmt::format("Flow_Behaviour - {}{}\nExecute Action:{}\nContidion:{}", index + 1, object().name,
                                    step.action.ToEditorString(), step.conditionInfo.ToEditorString2()),
                        object());
}

static std::string_view Picture(const ActionInfo& action) {
    // Anything but a known bubble tip gives an empty picture, and for that ExitAction ends the
    // current action in any case.
    auto* tip = action.actionType == ActionType::ShowBubble ? StaticBubbleTip::GetModel(action.actionParam) : nullptr;
    return tip ? tip->AnimName() : "";
}

/// Before one of these steps begins, from `next` on. A bubble on its way out doesn't turn back for the same picture:
/// then it stays.
void Flow_Behaviour::ExitAction(const std::vector<Behaviour>& steps, int next, const ActionInfo& last) {
    // Steps that are met already will be passed, so the picture to compare is that of the first
    // open one, or of the finishing action if none is open. With `next` 1, step 1 met and step 2
    // showing the same picture, the bubble stays.
    auto left = steps | std::views::drop(next);
    auto open = std::ranges::find_if(left, [](auto& step) { return !step.conditionInfo.IsReached(); });
    auto picture = Picture(curAction);
    if (picture.empty() || picture != Picture(open == left.end() ? last : open->action)) curAction.Exit(Targets());
}

void Flow_Behaviour::OnConditionFinished(ConditionInfo& info) {
    FlowBehaviourLog("Flow_Behaviour-{}-OnConditionFinished:{}", object().name, info.ToEditorString());
    // Has to come before DoFlows, whose BeginStep overwrites curAction.
    ExitAction(behaviours, curBehaviourIndex + 1, actionOnFinished);
    info.LogoutEvent();
    // One handler serves the precondition and the steps; the address tells which of them it was.
    if (&info == &enableCondition) return OnPreconditionFinished();
    curBehaviourIndex++;
    DoFlows();
}

void Flow_Behaviour::CallFinishState() {
    if (isFinishMission) FinishMission();
    LoadFinishState();
}

void Flow_Behaviour::FinishMission() {
    if (missionId.empty()) return engine::LogError("Mission Id is null but Called the FinishMission ", object());
    // Has to be qualified, as the method of the same name hides the free function in here.
    GameFlow::FinishMission(missionId);
}
void Flow_Behaviour::TriggerMission() {
    if (missionId.empty()) return engine::LogError("Mission Id is null but Called the TriggerMission ", object());
    GameFlow::TriggerMission(missionId);
}

void Flow_Behaviour::LoadFinishState() {
    if (activeOnFinished) activeOnFinished->SetActive(true);
    if (deactiveOnFinished) deactiveOnFinished->SetActive(false);
    if (deactiveThis) object().SetActive(false);
    actionOnFinished.Execute(Targets());
    SetHintId("");
    SetEnabled(false);
}

void Flow_Behaviour::SetHintId(const std::string& id) { HintManager::ChangeHint(mHintId, id, object()); }

void Flow_Behaviour::OnClick() {
    // The click that triggers the mission does nothing else; a later one can bring the bubble
    // back.
    if (isTriggerMission && !Collection().IsTriggerMission(missionId)) return TriggerMission();
    bool isOpen = !IsFinishedFlow() && enableCondition.IsReached();
    if (isOpen && curAction.actionType == ActionType::ShowBubble) curAction.Execute(Targets());  // it may have gone
    FlowBehaviourLog("Flow_Behaviour-{}-OnClick", object().name);
}

void Flow_Behaviour::LogoutFlowEvent() {
    enableCondition.LogoutEvent();
    // Among the steps just the current one listens, and past the end there is none to index.
    if (!IsFinishedFlow()) behaviours[std::size_t(curBehaviourIndex)].conditionInfo.LogoutEvent();
    SetHintId("");
}

void Flow_Behaviour::OnDestroy() { LogoutFlowEvent(); }

namespace GameFlow {

Routine Flow_Behaviour_NoDelay::DelayStart() {
    co_await EndOfFrame();
    Begin();
}

// ---- stories that can fail ------------------------------------------------------------------------------------------

static constexpr LogSwitch LogSide{"flowBehaviourSideLog"};

bool Flow_Behaviour_Side::IsFinishSideMission() const {
    return !sideMissionId.empty() && Collection().IsFinishedMission(sideMissionId);
}

bool Flow_Behaviour_Side::IsOver() const {
    // A failed story counts as over too, and so skips the delay.
    return Collection().IsFailedMission(sideMissionId) || Flow_Behaviour::IsOver();
}

void Flow_Behaviour_Side::DoStartFlows() {
    if (!sideMissionId.empty() && Collection().IsFailedMission(sideMissionId)) {
        // It had failed before: the result is shown again, without failing the mission or taking
        // the items once more.
        LoadDisableState();
        return LogSide("Side Flow 失败的支线流程 ");
    }
    if (IsFinishedFlow()) return LoadFinishState();
    LoadFlows();
    IsFinishSideMission() ? DoFlows() : InitDisableState();
}

void Flow_Behaviour_Side::InitDisableState() {
    if (!IsFinishSideMission() && !IsFinishedFlow()) {
        if (DisableIsReached()) {
            LogSide("Side Flow 失败的支线流程 ");
            return LoadDisableState();
        }
        LogSide("Side Flow 监听支线流程 ");
        // Registered before DoFlows, so a failure is heard from the first step on.
        disableCondition.LoginEvent(*this, [this](ConditionInfo& info) { OnDisableConditionFinished(info); });
    }
    DoFlows();
}

void Flow_Behaviour_Side::OnDisableConditionFinished(ConditionInfo& info) {
    info.LogoutEvent();
    if (IsFinishedFlow() || IsFinishSideMission()) return;
    bool isFailing = &info == &disableCondition;
    // Both the failure itself and the steps that follow it arrive here. On failure none of those
    // has begun, so the search starts at the index itself, 0 + 0; when step 0 ends, it starts at 0
    // + 1.
    ExitAction(disableBehaviours, curDisableBehaviourIndex + !isFailing, disableFinishAction);
    if (isFailing) return CallDisableState();
    curDisableBehaviourIndex++;
    DoDiabledFlows();
}

void Flow_Behaviour_Side::CallDisableState() {
    LogSide("Side Flow 支线流程失败触发");
    if (!sideMissionId.empty()) {
        Collection().FailMission(sideMissionId);
        FlowManager::SaveSceneData();
    }
    for (auto& item : discardItems) ItemManager::TakeAway(item);
    LoadDisableState();
    // The story's own step has been listening until now; left so, its condition could still move
    // the failed story on.
    LogoutFlowEvent();
}

void Flow_Behaviour_Side::LoadDisableState() {
    if (activeTargetOnDisable) activeTargetOnDisable->SetActive(true);
    if (deactiveTargetOnDisable) deactiveTargetOnDisable->SetActive(false);
    if (destroyTargetOnDisable) engine::world.DestroyAfter(destroyTargetOnDisable, destroyTargetOnDisableDelay);
    DoDiabledFlows();
}

void Flow_Behaviour_Side::DoDiabledFlows() {
    auto& index = curDisableBehaviourIndex;
    int count = int(disableBehaviours.size());
    while (index < count && disableBehaviours[std::size_t(index)].conditionInfo.IsReached()) index++;
    // Without any such steps, or with all that remain met, the closing action follows at once.
    if (index >= count) return CallDisableFinishState();
    BeginStep(
        disableBehaviours[std::size_t(index)], index, [this](ConditionInfo& info) { OnDisableConditionFinished(info); },
        bool(LogSide));
}

void Flow_Behaviour_Side::CallDisableFinishState() {
    disableFinishAction.Execute(Targets());
    SetEnabled(false);
}

void Flow_Behaviour_Side::CallFinishState() {
    LogSide("Side Flow 完成支线流程 ");
    // A finished story must not fail any more, so the listening ends before the mission is
    // completed.
    disableCondition.LogoutEvent();
    Flow_Behaviour::CallFinishState();
}

}  // namespace GameFlow

REGISTER(Flow_Behaviour)
REGISTER(GameFlow::Flow_Behaviour_NoDelay)
REGISTER(GameFlow::Flow_Behaviour_Side)
