/*
 * Things from the item bar are laid in hollows, and the arrangement is judged once every hollow is
 * filled. A slot hands drops and take-backs to the panel, which finds the hollow that wants the
 * thing and stores it in the receiving slot's curCollection; a slot that points to itself is
 * right. curCount has to match the occupied slots, since it triggers the judging and closes the
 * way back. The machine plays the outcome, and its callback resets or completes the panel.
 */
#include "puzzles/rule_place.h"

#include <ranges>

#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "scene_play/item_bar.h"
#include "tool_core/tables/global_params.h"

using namespace QvTool::QvExtension;
using GameFlow::ItemManager;

namespace Puzzle {

class TapOpenRulePlace : public TapOpenPlacing<RulePlaceCtrl> {
public:
    Event<> onComplete;
    void OnClickOpenPanel() override { curPanel->BeginGame(Finish(), Failed()); }
    void OnFinished() override {
        onComplete.Raise();
        TapOpenPlacing::OnFinished();
    }
    DESCRIBE(TapOpenRulePlace, (TapOpenPlacing<RulePlaceCtrl>), (onComplete))
};

REGISTER(Puzzle::RulePlaceSlot)
REGISTER(Puzzle::RulePlaceCtrl)
REGISTER(Puzzle::TapOpenRulePlace)

// ---- a hollow -------------------------------------------------------------------------------------------------------

void RulePlaceSlot::DropEvent() {
    auto item = UIItem::lastItem();
    // An occupied hollow ignores the drop, and OnDrop relies on that: laid over, the first thing
    // could not be given back and curCount would be one too high.
    if (!curCollection && item && item->model && Ctrl) Ctrl->OnDrop(*this, *item->model);
}

/// The press that has just laid it doesn't count.
void RulePlaceSlot::TakeBack() {
    if (curCollection && Ctrl && !ItemManager::HasDropWithLastFrame()) Ctrl->TakeBack(*this);
}

void RulePlaceSlot::SetCollection(RulePlaceSlot& wanted) {
    curCollection = wanted;
    ShowHere(wanted.itemShower);
    if (IsCorrect()) onCorrect.Raise();
}

void RulePlaceSlot::GiveBack() {
    auto wanted = std::exchange(curCollection, nullptr);
    if (!wanted) return;
    if (wanted->itemShower) SetActive(wanted->itemShower, false);
    if (imgThis) imgThis->SetEnabled(true);
    ItemManager::instance()->RecoverUsedItem(wanted->itemInfo);
}
void RulePlaceSlot::ResetToBegin() {
    GiveBack();
    // After a finished game curCollection is empty, so GiveBack leaves this picture showing and it
    // has to be hidden here.
    if (itemShower) SetActive(itemShower, false);
    if (imgThis) imgThis->SetEnabled(true);
    FadeSlot(true, 0);
}
void RulePlaceSlot::RecoverEarlier() {
    if (itemInfo.IsReachedUse(1)) ItemManager::instance()->RecoverUsedItem(itemInfo);
}

void RulePlaceSlot::ShowHere(const Ref<Object>& picture) {
    if (imgThis) imgThis->SetEnabled(false);
    if (!picture) return;
    picture->SetActive(true);  // first, or its rectangle would place it anew
    picture->SetLocalPosition(object().LocalPosition());
}

void RulePlaceSlot::FadeSlot(bool fadeIn, float time) { FadeTo(imgSlot, time, fadeIn ? 1.0f : 0.0f); }

// ---- the panel ------------------------------------------------------------------------------------------------------

void RulePlaceCtrl::SetUpDefaults() {
    PuzzlePanel::SetUpDefaults();
    inputType = GameInput::GamePlayInputType::Puzzle_Item;
    slots = object().GetAllBelow<RulePlaceSlot>(engine::Search::All);
    fsmCtrl = object().Get<engine::Machine>();
}

void RulePlaceCtrl::BeginGame(Finished complete, Finished failed) {
    // ResetToBegin returns at once while this is set, so a new game after a finished one has to
    // clear it first.
    isFinished = false;
    ResetToBegin();
    // Walks a copy from back to front, since each PutFirst goes ahead of the one before: with A,
    // B, C shown and A and C wanted, C is moved, then A, which gives A, C, B.
    if (auto bar = UIItemCtrl::instance)
        for (auto& item : std::views::reverse(std::vector(bar->ShownItems())))  // they stay in the player's order
            if (SlotFor(*item->model)) bar->PutFirst(std::string(item->model->templateID));
    onComplete = std::move(complete);
    onFailed = std::move(failed);
}

/// First all that lies here: only then it can be told what an earlier visit has left.
void RulePlaceCtrl::ResetToBegin() {
    if (isFinished) return;
    curCount = 0;
    for (auto& slot : slots) {
        slot->Ctrl = *this;
        slot->ResetToBegin();
    }
    for (auto& slot : slots) slot->RecoverEarlier();
}

/// What is being refused goes back by itself.
void RulePlaceCtrl::OnRestart() {
    if (curCount < int(slots.size())) ResetToBegin();
}

Ref<RulePlaceSlot> RulePlaceCtrl::SlotFor(const ModelCollection& item) const {
    auto wants = [&](auto& slot) { return slot->itemInfo.collectionId == item.templateID; };
    auto slot = std::ranges::find_if(slots, wants);
    return slot == slots.end() ? nullptr : *slot;
}

bool RulePlaceCtrl::OnDrop(RulePlaceSlot& onto, const ModelCollection& item) {
    auto wanted = SlotFor(item);
    if (isFinished || !wanted) return false;
    curCount++;
    onto.SetCollection(*wanted);
    ItemManager::instance()->UseItem(wanted->itemInfo, true);
    CheckFinish();
    return true;
}

/// Once all are full, it is too late.
void RulePlaceCtrl::TakeBack(RulePlaceSlot& from) {
    if (curCount == int(slots.size())) return;
    curCount--;
    from.GiveBack();
}

void RulePlaceCtrl::CheckFinish() {
    if (curCount != int(slots.size())) return;
    if (std::ranges::all_of(slots, [](auto& slot) { return slot->IsCorrect(); })) return Finish();
    for (auto& slot : slots)
        if (!slot->IsCorrect()) slot->onWrong.Raise();
    // curCount stays full until the machine calls back, which keeps TakeBack and OnRestart from
    // touching the hollows meanwhile.
    PM_Extensions::SetState(fsmCtrl, "DoFailed", [this] { Failed(); });
}

void RulePlaceCtrl::KeepPlaced() {
    isFinished = true;
    // Clearing curCollection leaves the pictures where they are but makes a later GiveBack do
    // nothing, so the used items aren't returned.
    for (auto& slot : slots) slot->SetToFinish();
}

void RulePlaceCtrl::Finish() {
    KeepPlaced();
    KeepOpen();
    Log("Fisished!");
    PM_Extensions::SetState(fsmCtrl, "DoFinish", [this] { DoFinished(); });
}

void RulePlaceCtrl::Failed() {
    ResetToBegin();
    Log("Failed!!");
    // Called through a copy, because the listener may begin a new game, which replaces onFailed
    // while it runs.
    if (auto tell = onFailed) tell();
}

// If the thing for hollow 2 lies in hollow 0, index 0 gives hollow 2. After KeepPlaced
// curCollection is empty and the slot itself is returned, which fits, as each thing then lies in
// its own hollow. An index out of range throws.
Ref<RulePlaceSlot> RulePlaceCtrl::GetPlacedSlot(int index) const {
    auto& slot = slots.at(std::size_t(index));
    if (slot->curCollection) return slot->curCollection;
    engine::LogInfo(fmt::format("没有找到 index {}", index));
    return slot;
}

}  // namespace Puzzle
