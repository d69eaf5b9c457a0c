/*
 * Counts taps on scene objects, keeps each count in CollectionData under the counter's key, and
 * shows the number reached through a state machine. OnCountAdd is the way in for clicks and for
 * other counters: it refuses or stores the new count, saves, then launches the matching state and
 * raises the events. When the scene opens, Restore reads the stored count back and picks the
 * machine's state from it. Counters find each other through a map that Register fills in the first
 * frame.
 */
#include "scene_play/count_item.h"

#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "progress/flow_data.h"
#include "scene_play/flow_manager.h"
#include "tool_core/tables/log_switch.h"

static std::map<std::string, Ref<CountItem>> items;

void CountItem::FSMAction::ToStartState(CountItem& item) const {
    if (enable) item.SetFsmState(startName);
}
void CountItem::FSMAction::Lanuch(CountItem& item) const {
    if (enable) item.SetFsmState(launchName);
}

std::string CountItem::CUR_TOKEN_DROP_KEY() { return FlowData::CurSeasonName() + "_Drop_Token"; }

void CountItem::SetFsmState(const std::string& state) {
    if (!fsm) return;
    if (state.empty()) return engine::LogInfo("Don't find state with name: ", object());
    fsm->SetState(state);
}

void CountItem::OnFirstFrame() {
    Prepare();
    // Machines of the scene begin in its first frame; what was counted shows after that.
    Start([this]() -> Routine {
        co_await EndOfFrame();
        Restore();
    });
    Register();
}

void CountItem::Prepare() {
    if (!fsm) SetUpDefaults();
    // If the condition already holds there is nothing to wait for, and Restore sets
    // stateOnCondition itself while the count is 0.
    if (!IsReachedPre())
        Await(*this, preConditions, [this] {
            if (!stateOnCondition.empty()) SetFsmState(stateOnCondition);
        });
}

void CountItem::Register() {
    // A new key gets an empty entry, which this counter fills. A second counter with the same key
    // leaves the first in place, and both are logged.
    auto& first = items[key];
    if (!first) first = *this;
    if (first.Get() == this) return;
    engine::LogError("Multiple Key To Count Item 1:" + first->object().name, first);
    engine::LogError("Multiple Key To Count Item 2:" + object().name, object());
}

void CountItem::OnDestroy() { items.erase(key); }

// Counts start at 1: with three actions, 1 gives actions[0] and 3 gives actions[2], while 0 and 4
// give null.
const CountItem::FSMAction* CountItem::ActionFor(int count) const {
    return count > 0 && count <= int(actions.size()) ? &actions[std::size_t(count - 1)] : nullptr;
}

void CountItem::Restore() {
    // Asked first because maxCount needn't equal the number of actions: with maxCount 2 and three
    // actions, a stored 2 shows the third's startName, not the second's.
    if (IsFinished()) {
        if (!finishedState().empty()) SetFsmState(finishedState());
        ShowFinished();
    } else if (auto* action = ActionFor(CurCount())) {
        action->ToStartState(*this);
    } else if (CurCount() == 0 && IsReachedPre() && !stateOnCondition.empty()) {
        SetFsmState(stateOnCondition);
    }
}

void CountItem::ShowFinished() {
    if (disableColOnFinished && mCollider) mCollider->SetEnabled(false);
    if (actGoOnFinished) actGoOnFinished->SetActive(true);
    if (deactGoOnFinished) deactGoOnFinished->SetActive(false);
}

bool CountItem::IsLog() const { return bool(LogSwitch("CountLog")); }
std::string CountItem::FullText() const { return "计数已经满了，仍然还在添加计数"; }

void CountItem::OnClick() {
    if (!enableInput) return;
    LastClickItem = *this;
    OnCountAdd();
}

void CountItem::OnCountAdd() {
    auto refuse = [&](const std::string& why) {
        if (IsLog()) engine::LogInfo(why, object());
    };
    if (IsFinished()) return refuse(FullText());
    if (!IsReachedPre()) return refuse("未达到条件");

    int count = CurCount() + 1;
    // Stored before the launch and the events, so that whoever reads CurCount from them sees the
    // new number.
    CollectionData::instance().SetCount(key, count);
    if (key.empty()) return;  // nothing remembers its count, so it never gets anywhere
    FlowManager::SaveSceneData();
    if (auto* action = ActionFor(count)) action->Lanuch(*this);
    if (count >= maxCount) {
        eventFinish.Raise();
        ShowFinished();
        if (addCountOnFinish) PassOn();
    }
    // Read afresh: if a handler of eventFinish has called ClearCount, listeners get 0 here and not
    // the count that was reached.
    eventOnAdd.Raise(CurCount());
}

/// Those that are cleared as they finish could count each other without end.
void CountItem::PassOn() {
    // This is the depth of calls nested in each other, not a total. It falls again as they return,
    // so a counter may finish and pass on repeatedly.
    if (passes == 100) return engine::LogError("a counter leads back to itself: " + key, object());
    passes++;
    engine::Guard([&] { AddCount(addCountKey, *this); }, *this);
    passes--;
}

void CountItem::AddCount(const std::string& key, AnyRef who) {
    auto found = items.find(key);
    if (found != items.end() && found->second) return found->second->OnCountAdd();
    engine::LogError("The Count item is not found! " + key, who);
}

void CountItem::ClearCount() {
    CollectionData::instance().SetCount(key, 0);
    SetEnabled(true);
    FlowManager::SaveSceneData();
}

void CountItem::SetKey(const std::string& newKey) {
    // The map files a counter under the key it had in Register, and a later change would leave it
    // under the old one.
    if (!Enabled()) key = newKey;
}

void HiddenItemCtrller::OnClick() {
    if (enableInput) OnCountAdd();
}
std::string HiddenItemCtrller::FullText() const { return CountItem::FullText() + std::to_string(CurCount()); }
void HiddenItemCtrller::OnFirstFrame() {
    Prepare();
    Restore();
}

REGISTER(CountItem)
REGISTER(HiddenItemCtrller)
