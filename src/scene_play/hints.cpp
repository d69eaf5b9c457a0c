/*
 * Holds the hints that are open at the moment, counts their time and tells listeners when the
 * lines may have changed. Login and Logout only alter the list and set a flag; the next OnUpdate
 * raises the event once with the lines of all hints and saves. The same lines supply the ids by
 * which things in the scene are found. HintListener turns the changing number of lines into the
 * states New, Add and Clear.
 */
#include "scene_play/hints.h"

#include "engine/names/register.h"
#include "scene_play/flow_manager.h"
#include "scene_play/hint_panel.h"
#include "tool_core/tables/log_switch.h"

namespace GameFlow {

static constexpr LogSwitch HintLog{"HintLog"};

// ---- the hints of open wishes ---------------------------------------------------------------------------------------

bool HintManager::LoginHint(std::string_view id) {
    return HasInstance() && instance()->Login(StaticHint::GetModel(id));
}
void HintManager::LogoutHint(std::string_view id) {
    if (HasInstance()) instance()->Logout(StaticHint::GetModel(id));
}

void HintManager::ChangeHint(std::string& present, const std::string& id, AnyRef asker) {
    // Asking for the same id again changes nothing, so callers may repeat it freely. An empty id
    // only takes the present hint away.
    if (id == present) return;
    if (!present.empty()) LogoutHint(present);
    present = id;
    if (!id.empty() && !LoginHint(id)) engine::LogInfo("hint id is removed! check ", asker);
}

bool HintManager::Login(ModelHint* hint) {
    if (!hint) return engine::LogError("加入了空的Model，检测！"), false;
    // Each hint is listed at most once; a second login is refused and answers false.
    if (std::ranges::count(curFlowHints, hint))
        return engine::LogInfo(fmt::format("--- 加入了重复的提示：{}", hint->GetStr("strHints"))), false;
    curFlowHints.push_back(hint);
    hasRefresh = true;
    HintLog("--- Hint: Add hint {}{}", hint->templateID, hint->E_ToString());
    return true;
}

void HintManager::Logout(ModelHint* hint) {
    // A null or unlisted hint ends here, so the lines below can rely on a valid pointer.
    if (!std::erase(curFlowHints, hint))
        return engine::LogInfo(fmt::format("--- 未找到此提示：{}", hint ? hint->GetStr("strHints") : ""));
    hasRefresh = true;
    HintLog("--- Hint: Remove hint {}{}", hint->templateID, hint->E_ToString());
}

void HintManager::OnCreate() {
    Singleton::OnCreate();
    // A list that is already filled is kept; otherwise the whole scene is searched, from all its
    // roots.
    if (!hintItems.empty()) return;
    for (auto& root : object().scene().roots)
        for (auto& item : root->GetAllBelow<Flow_CollectItem>(engine::Search::All)) hintItems.push_back(item);
}

void HintManager::OnUpdate() {
    // The call stands on the right of |=, so it runs for every hint. A short-circuiting || would
    // stop the clocks of those after the first change.
    for (auto* hint : curFlowHints) hasRefresh |= hint->UpdateTimeCount();
    // Cleared before the event is raised, so that a login made by a listener still causes a
    // refresh in the next frame.
    if (!std::exchange(hasRefresh, false)) return;
    eventOnHints.Raise(GetHints());
    FlowManager::SaveSceneData();
}

HintManager::Lines HintManager::GetHints() const {
    Lines all;
    for (auto* hint : curFlowHints)
        for (auto line : hint->GetHints()) all.push_back(line);
    return all;
}

bool HintManager::HasWords() const {
    // With no lines, all_of is true and the answer is false.
    return !std::ranges::all_of(GetHints(), [](auto line) { return line.starts_with(UIHintPanel::MarkIdStartWith); });
}

float HintManager::GetNextHintTime() const {
    float next = 0;
    // Zero means that a hint isn't counting: times of 0, 40 and 25 give 25, and all zeros give 0.
    for (auto* hint : curFlowHints)
        if (float time = hint->GetCountTime(); time != 0 && (next == 0 || time < next)) next = time;
    return next;
}

Ref<Flow_CollectItem> HintManager::GetItem(std::string_view markId) const {
    for (auto& item : hintItems)
        if (item && item->iteminfo.markId() == markId) return item;
    engine::LogError(fmt::format("未找到 markId 对应的物品{}", markId));
    return nullptr;
}

std::vector<std::string_view> HintManager::MarkIds(std::string_view line) {
    std::vector<std::string_view> ids;
    if (!line.starts_with(UIHintPanel::MarkIdStartWith)) return ids;
    // For "id:A,B" the first round starts at 3 and finds the comma at 4, which gives "A"; the
    // second starts at 5, finds none and takes the rest, "B". The results are views into the line
    // and live no longer than its text.
    for (auto start = UIHintPanel::MarkIdStartWith.size(); start < line.size();) {
        auto end = std::min(line.find(',', start), line.size());
        ids.push_back(line.substr(start, end - start));
        start = end + 1;
    }
    return ids;
}

std::vector<Ref<Flow_CollectItem>> HintManager::Missing() const {
    std::set<std::string_view> named;
    for (auto* hint : curFlowHints)
        for (auto line : hint->Hints())
            for (auto id : MarkIds(line)) named.insert(id);
    std::vector<Ref<Flow_CollectItem>> missing;
    // Goes by the scene's items, so ids without one here drop out, as do things that have no place
    // or are already collected.
    for (auto& item : hintItems)
        if (item && item->Place() && !item->IsCollected() && named.contains(item->iteminfo.markId()))
            missing.push_back(item);
    return missing;
}

void HintManager::GMNextHint() {
    if (HasHint()) curFlowHints.front()->GMNextHint();
}

// ---- the hint button ------------------------------------------------------------------------------------------------

void HintListener::OnFirstFrame() {
    HintManager::eventOnHints.Add(*this, [this](auto lines) { OnHints(int(lines.size())); });
}

void HintListener::OnHints(int count) {
    HintLog("Hint Listener : 当前Hint数量{} 目标数量：{}", preHintCount, count);
    bool hasHint = HintManager::instance()->HasHint();
    if (!hasHint)
        SetState(State::Clear);
    else if (count == 0 && preHintCount == 0)
        SetState(State::New);
    else if (count > preHintCount)
        SetState(preHintCount ? State::Add : State::New);
    preHintCount = count;
}

void HintListener::SetState(State state) {
    // Events are raised only when the state differs from the one before.
    if (std::exchange(mState, state) == state) return;
    if (state == State::New) onNewHint.Raise();
    if (state == State::Add) onAddHint.Raise();
    if (state == State::Clear) onClearHint.Raise();
}

REGISTER(GameFlow::HintManager)
REGISTER(GameFlow::HintListener)

}  // namespace GameFlow
