/*
 * Tests the player's progress and calls back when a change fulfils a test. ConditionInfo turns its
 * kind into a Goal, which is an event with an id and a least value, and Listen hangs a callback on
 * that event. IsReached asks Collection() directly instead, so it also sees what held before
 * arming. ConditionsInfo splits itself into ConditionInfo parts, listens for the goal of each, and
 * asks them all again whenever one is met. Arming goes through Arm first and then Listen;
 * LogoutEvent undoes both.
 */
#include "scene_play/conditions.h"

#include <fmt/format.h>

#include "content_tables/items.h"
#include "content_tables/missions.h"
#include "engine/data/log.h"

// The new listener is stored either way; the answer only tells callers whether they still have to
// register with the events.
bool ProgressListener::Arm(std::function<void()> listener) { return !std::exchange(onFinished, std::move(listener)); }

void ProgressListener::Listen(AnyRef owner, const Goal& goal, std::function<void()> reached) {
    if (!goal.event) return;
    // Goal is copied, so fields edited later change nothing here until this is disarmed and armed
    // again. With id T_Stone and value 3, a raise of 2 is ignored, while 3 and 4 each call
    // reached.
    auto number = goal.event->Add(owner, [goal, reached](const std::string& id, int value) {
        if (id == goal.id && value >= goal.value) reached();
    });
    registrations.emplace_back(goal.event, number);
}

void ProgressListener::Finished() {
    // Disarming from inside the listener, as Await does, clears onFinished; the copy keeps the
    // running function alive.
    if (auto listener = onFinished) listener();  // a copy: it may arm this anew
}

void ProgressListener::LogoutEvent() {
    onFinished = nullptr;
    for (auto [event, number] : std::exchange(registrations, {})) event->Remove(number);
}

// ---- one condition --------------------------------------------------------------------------------------------------

ConditionInfo::Goal ConditionInfo::GetGoal() const {
    switch (conditionType) {
        case ConditionType::Count:
            return {&Collection().eventOnCount, countKey, countNum};
        case ConditionType::Mission:
            // The state goes by its number, so the comparison in Listen lets states further on in
            // the enum count too.
            return {&Collection().eventOnMission, missionId, int(missionState)};
        case ConditionType::UseItem:
            return {&Collection().eventOnUseItem, itemId, useCount};
        case ConditionType::Mark:
            return {&Collection().eventOnMarkItem, markId, markCount};
        case ConditionType::Collected:
            return {&Collection().eventOnCollected, itemId, collectedCount};
        default:
            // Without an event Listen registers nothing, so an armed None calls back only through
            // a direct Finished.
            return {};
    }
}

void ConditionInfo::CheckIds(AnyRef whose) const {
    if (conditionType == ConditionType::Mission) CheckId<StaticMission>("missions", missionId, whose);
    if (conditionType == ConditionType::UseItem || conditionType == ConditionType::Collected)
        CheckId<StaticCollection>("items", itemId, whose);
}

bool ConditionInfo::IsReached() const {
    switch (conditionType) {
        case ConditionType::Count:
            return Collection().GetCount(countKey) >= countNum;
        case ConditionType::Mission:
            return missionState == MissionState::Triggered ? Collection().IsTriggerMission(missionId)
                                                           : Collection().GetMissionState(missionId) == missionState;
        case ConditionType::UseItem:
            return Collection().GetUseItemCount(itemId) >= useCount;
        case ConditionType::Mark:
            return Collection().GetMarkCount(markId) >= markCount;
        case ConditionType::Collected:
            return Collection().GetTotleNumberOfItemCollected(itemId) >= collectedCount;
        default:
            // None holds at once and so never blocks a list in AllReached.
            return true;
    }
}

void ConditionInfo::LoginEvent(AnyRef owner, DelOnFinished listener) {
    // The callbacks keep this, so an armed condition must stay at its address: a vector that grows
    // would leave them pointing to the old place.
    if (!Arm([this, listener = std::move(listener)] { listener(*this); }))
        return engine::LogInfo("ConditionInfo - 重复注册事件 " + ToEditorString());
    // Only a fresh arming gets here. A second registration would call the listener twice for one
    // change.
    Listen(owner, GetGoal(), [this] { Finished(); });
}

void ConditionInfo::E_TriggerCondition() {
    // Without this, a count of 5 with countNum 3 would be set back to 3.
    if (IsReached()) return;
    switch (conditionType) {
        case ConditionType::Count:
            return Collection().SetCount(countKey, countNum);
        case ConditionType::Mission:
            return missionState == MissionState::Triggered ? Collection().TriggerMission(missionId)
                                                           : Collection().FinishMission(missionId);
        case ConditionType::UseItem:
            return Collection().UseItem(itemId);
        case ConditionType::Mark:
            return Collection().MarkItem(markId, 1);
        case ConditionType::Collected:
            return Collection().AddItem(itemId);
        default:
            return;
    }
}

std::string ConditionInfo::Detail() const {
    if (conditionType == ConditionType::Mark) return markId;
    // The goal holds the state as a bare number, so its name is written here instead.
    if (conditionType == ConditionType::Mission) return missionId + " - " + EnumTools::NameOf(missionState);
    auto goal = GetGoal();
    return goal.event ? fmt::format("{} - {}", goal.id, goal.value) : "";
}
std::string ConditionInfo::ToEditorString() const {
    return fmt::format("{}\t{}({})", IsReached() ? "Done" : "Wait", EnumTools::NameOf(conditionType), Detail());
}
std::string ConditionInfo::ToEditorString2() const {
    return EnumTools::NameOf(conditionType) + (IsNone() ? "" : " - " + Detail());
}

// ---- several --------------------------------------------------------------------------------------------------------

bool AllReached(const std::vector<ConditionInfo>& conditions) {
    // An empty list counts as reached.
    return std::ranges::all_of(conditions, &ConditionInfo::IsReached);
}

std::vector<ConditionInfo> ConditionsInfo::Parts() const {
    std::vector<ConditionInfo> parts;
    auto add = [&](bool isOn, ConditionType type) {
        if (!isOn) return;
        auto& part = parts.emplace_back();
        part.conditionType = type;
        part.countKey = countKey, part.countNum = countNum;
        part.missionId = missionId, part.missionState = missionState;
        // ConditionInfo has one itemId for both kinds, while here a used and a collected item can
        // differ.
        part.itemId = type == ConditionType::Collected ? collectId : itemId, part.useCount = useCount;
        part.markId = markId, part.markCount = markCount;
        part.collectedCount = collectedCount;
    };
    add(isCountKey, ConditionType::Count);
    add(isMission, ConditionType::Mission);
    add(isUseItem, ConditionType::UseItem);
    add(isMark, ConditionType::Mark);
    add(isCollected, ConditionType::Collected);
    return parts;
}

bool ConditionsInfo::IsReached() const { return AllReached(Parts()); }

void ConditionsInfo::LoginEvent(AnyRef owner, DelOnFinished listener) {
    if (!Arm([this, listener = std::move(listener)] { listener(*this); }))
        return engine::LogInfo("ConditionInfo - 重复注册事件");
    for (auto& part : Parts())
        Listen(owner, part.GetGoal(), [this] {
            // One goal met is not enough: with a count and a mark wanted, the count may come
            // first, and only the mark's event then finds both true.
            if (IsReached()) Finished();
        });
}
