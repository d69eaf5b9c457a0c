/*
 * Raises events when conditions on the player's progress are met. On the first frame each
 * component asks whether it is over or may act at once, and otherwise waits on the conditions
 * still unmet. Where several are needed, each one that comes true makes the component ask again
 * about all. Once it has acted or ended, such a component disables itself.
 */
#include "scene_play/flow_conditions.h"

#include "engine/names/register.h"
#include "scene_play/flow_manager.h"
#include "scene_play/item_manager.h"

/// Calls with each condition that doesn't hold yet, once it does.
static void AwaitEach(Component& owner, std::vector<ConditionInfo>& conditions, std::function<void()> then) {
    // The conditions are taken by reference, as it is the owner's own entries that LogoutEvent
    // later releases.
    for (auto& condition : conditions)
        if (!condition.IsReached()) Await(owner, condition, then);
}

void Flow_SingleBehaviour::OnFirstFrame() {
    if (conditionInfo.IsReached()) return SwitchToFinished();
    Await(*this, conditionInfo, [this] { SwitchToFinished(); });
}

// ---- once all hold --------------------------------------------------------------------------------------------------

bool Flow_ComplexBehaviour::IsReached() const { return !IsEnded() && AllReached(conditionsInfo); }

void Flow_ComplexBehaviour::OnFirstFrame() {
    if (IsEnded()) return SetEnabled(false);
    IsReached() ? SwitchToFinished() : LoginEvent();
}

void Flow_ComplexBehaviour::LoginEvent() {
    // Of three conditions with one met, two are awaited: the first to come true finds IsReached
    // still false, the second raises the action.
    AwaitEach(*this, conditionsInfo, [this] {
        if (IsReached()) SwitchToFinished();
    });
    if (markId.empty()) return;
    // Whoever sets the mark ends the waiting here, so the action doesn't follow for something
    // already done.
    markListener = CollectionData::instance().eventOnMarkItem.Add(*this, [this](const std::string& id, int) {
        if (id == markId) LogoutEvent();
    });
}

void Flow_ComplexBehaviour::LogoutEvent() {
    CollectionData::instance().eventOnMarkItem.Remove(markListener);
    for (auto& condition : conditionsInfo) condition.LogoutEvent();
}

void Flow_ComplexBehaviour::SwitchToFinished() {
    // The mark is set after the action, so listeners still run before this method makes IsEnded
    // true. Without a mark nothing is remembered, and the next opening with all conditions met
    // raises the action again.
    reachAction.Raise();
    if (!markId.empty()) GameFlow::ItemManager::MarkItem(markId);
    SetEnabled(false);
}

// ---- between two moments --------------------------------------------------------------------------------------------

bool Flow_MultiConditions::IsEnded() const { return AllReached(endConditions); }
bool Flow_MultiConditions::IsReached() const { return !IsEnded() && AllReached(conditionsInfo); }

void Flow_MultiConditions::OnFirstFrame() {
    if (IsEnded()) return SetEnabled(false);
    AwaitEach(*this, endConditions, [this] {  // first: what begins now may also bring the end
        if (IsEnded()) SwitchEnded();
    });
    if (IsReached()) return SwitchToFinished();
    AwaitEach(*this, conditionsInfo, [this] {
        if (IsReached()) SwitchToFinished();
    });
}

// Unlike SwitchEnded this doesn't call LogoutEvent: the end conditions have still to be heard
// after the beginning.
void Flow_MultiConditions::SwitchToFinished() {
    reachAction.Raise();
    SetEnabled(false);
}

void Flow_MultiConditions::SwitchEnded() {
    onReachEndAction.Raise();
    SetEnabled(false);
    LogoutEvent();
}

void Flow_MultiConditions::LogoutEvent() {
    for (auto* conditions : {&endConditions, &conditionsInfo})
        for (auto& condition : *conditions) condition.LogoutEvent();
}

void GameFlow::Flow_FourLeftCount::AddCount() {
    FlowData::instance().AddFourLeafCount();
    // Only asks for a save; the loop in FlowManager does the writing.
    FlowManager::SaveSceneData();
}

REGISTER(Flow_SingleBehaviour)
REGISTER(Flow_ComplexBehaviour)
REGISTER(Flow_MultiConditions)
REGISTER(TapWithConditionArray)
REGISTER(UIBtnWithConditionArray)
REGISTER(GameFlow::Flow_FourLeftCount)
