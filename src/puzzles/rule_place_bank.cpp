/*
 * Things are carried from a bank inside the panel to slots, and once all slots are full the
 * arrangement is judged. Where a thing lies is stored only in its CurSlot, null meaning the bank,
 * and a slot looks up its content from that. Moves change CurSlot at once while the pieces still
 * fly, and OnAllAtRest redraws the pictures from it. The machine plays DoFinish or DoFailed, and
 * after a failed try the things go home before the player is told.
 */
#include "puzzles/rule_place_bank.h"

#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "input/cursor.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/launchers.h"

using namespace QvTool::QvExtension;

namespace Puzzle {

class TapOpenRulePlaceInPanel : public TapOpenPlacing<RulePlaceInPanelCtrl> {
public:
    void OnClickOpenPanel() override { curPanel->BeginGame(Finish(), Failed()); }
    DESCRIBE(TapOpenRulePlaceInPanel, (TapOpenPlacing<RulePlaceInPanelCtrl>), ())
};

REGISTER(Puzzle::RulePlaceInPanelItem)
ALIAS(Puzzle::RulePlaceInPanelItem, "id", itemId)
ALIAS(Puzzle::RulePlaceInPanelItem, "tDragParent", piece)
REGISTER(Puzzle::RulePlaceInPanelSlot)
REGISTER(Puzzle::RulePlaceInPanelCtrl)
REGISTER(Puzzle::TapOpenRulePlaceInPanel)

static constexpr LogSwitch RulePlaceInPanelLog{"RulePlaceInPanelLog"};

// ---- things and places ----------------------------------------------------------------------------------------------

void RulePlaceInPanelView::Refresh() {
    // A thing that lies in a slot hides its picture in the bank, and the slot shows the same
    // sprite instead. An empty view keeps its old sprite and is merely hidden.
    auto thing = Thing();
    if (thing) Picture()->sprite = thing->Picture()->sprite;
    Picture()->SetEnabled(bool(thing));
}

Ref<RulePlaceInPanelItem> RulePlaceInPanelSlot::curDropedItem() const {
    auto& items = RulePlaceInPanelCtrl::instance()->items;
    // If two things named the same slot, the first in items would win, so a slot has to be vacated
    // before another thing is set into it.
    auto found = std::ranges::find(items, this, [](auto& item) { return item->CurSlot.Get(); });
    return found == items.end() ? nullptr : *found;
}
bool RulePlaceInPanelSlot::IsCorrect() const {
    auto thing = curDropedItem();
    return thing && thing->itemId == itemInfo;
}

Ref<RulePlaceInPanelItem> RulePlaceInPanelItem::Thing() const {
    return CurSlot ? nullptr : Ref(const_cast<RulePlaceInPanelItem&>(*this));
}
void RulePlaceInPanelItem::SetSlot(Ref<RulePlaceInPanelSlot> slot) {
    // CurSlot changes before the verdict is raised, because IsCorrect finds the thing through it.
    // Null puts the thing in the bank: the old slot hears onClear, and nothing is judged.
    if (auto before = std::exchange(CurSlot, slot)) before->onClear.Raise();
    if (selectable) selectable->SetEnabled(!slot);
    if (slot) (slot->IsCorrect() ? slot->onCorrect : slot->onWrong).Raise();
}

// ---- a game ---------------------------------------------------------------------------------------------------------

void RulePlaceInPanelCtrl::SetUpDefaults() {
    RulePlaceInPanel::SetUpDefaults();
    slots = object().GetAllBelow<RulePlaceInPanelSlot>(engine::Search::All);
    items = object().GetAllBelow<RulePlaceInPanelItem>(engine::Search::All);
    fsmCtrl = object().Get<engine::Machine>();
}

void RulePlaceInPanelCtrl::BeginGame(Finished complete, Finished failed) {
    onComplete = std::move(complete);
    onFailed = std::move(failed);
    LayOut();
    DoDefaultSelection();
}
void RulePlaceInPanelCtrl::OnRestart() {
    if (!doFinished()) LayOut();
}
void RulePlaceInPanelCtrl::LayOut() {
    BeginCarrying();
    for (auto& item : items) item->CurSlot = nullptr;
    for (auto& slot : slots) slot->piece->SetPosition(PlaceIn(*slot));
    RefreshAll();
}
void RulePlaceInPanelCtrl::RefreshAll() {
    for (auto& item : items) item->Refresh();
    for (auto& slot : slots) slot->Refresh();
}
void RulePlaceInPanelCtrl::DoDefaultSelection() {
    if (needsSelection()) QvTools::DoRecentSelection(items, GameInput::CursorCtrl::GetCursorPos());
}

// ---- laying ---------------------------------------------------------------------------------------------------------

/// Back where it was lifted, or on something in the bank: the player has changed his mind.
void RulePlaceInPanelCtrl::OnClickItem(RulePlaceInPanelView& view, engine::Vec2 pointer) {
    bool isBack = curPickUpItem() == Ref(view) || dynamic_cast<RulePlaceInPanelItem*>(&view);
    if (curPickUpItem() && isBack) return CannelItem();
    RulePlaceInPanel::OnClickItem(view, pointer);
}
/// Above the bank nothing is laid: the end of the drag takes it home.
void RulePlaceInPanelCtrl::OnDropItem(RulePlaceInPanelView& onto) {
    if (curPickUpItem() == Ref(onto)) return CannelItem();
    if (!dynamic_cast<RulePlaceInPanelItem*>(&onto)) RulePlaceInPanel::OnDropItem(onto);
}

/// What lay there changes places with it, or goes home if it comes from the bank.
void RulePlaceInPanelCtrl::OnDrop(RulePlaceInPanelView& onto) {
    Ref slot = static_cast<RulePlaceInPanelSlot&>(onto);
    if (!markCountStep.empty()) GameFlow::ItemManager::MarkItem(markCountStep);
    auto from = EmptyHand();
    auto thing = from->Thing(), other = slot->curDropedItem();
    auto before = thing->CurSlot;
    PiecesAloft::Arrived rest = InRound([this] { Rest(); });
    if (other && !before) {
        SendHome(*other, rest);
        // Two pieces fly for this one move, and only the landing of the thing sent home reports
        // Rest.
        rest = {};
    } else if (other) {
        aloft.Lift(*slot->piece, slot->piece->LocalScale());
        aloft.Land(*slot->piece, PlaceIn(*before), {}, PiecesAloft::Way(timeItemToItem));
        // The other thing leaves the slot before the carried one enters, and the carried one
        // leaves its own before the other takes it, so each IsCorrect finds a single thing. If X
        // from slot 1 is dropped on Y in slot 2, Y goes to none, X to 2, then Y to 1.
        other->SetSlot(nullptr);
    }
    aloft.Land(*from->piece, PlaceIn(*slot), rest, PiecesAloft::Way(timeItemToItem));
    thing->SetSlot(slot);
    if (other && before) other->SetSlot(before);
    // Replacing or swapping leaves as many slots filled as before, so only a drop into an empty
    // slot can fill the last one.
    if (!other) Judge();
}

void RulePlaceInPanelCtrl::OnSelect(RulePlaceInPanelView& view) {
    for (auto& item : items)
        if (item->imgSelected) item->imgSelected->SetEnabled(item == Ref(view));
    RulePlaceInPanel::OnSelect(view);
}

void RulePlaceInPanelCtrl::OnLetGo(RulePlaceInPanelView& from) {
    auto thing = from.Thing();
    // The thing's own object marks its place in the bank, whichever view it was lifted from.
    aloft.Land(*from.piece, thing->object().Position(), InRound([this] { Rest(); }), PiecesAloft::Way(timeItemToBank));
    thing->SetSlot(nullptr);
}

// The thing has to lie in a slot. The piece that flies is that slot's, so it is fetched before
// SetSlot clears CurSlot.
void RulePlaceInPanelCtrl::SendHome(RulePlaceInPanelItem& thing, PiecesAloft::Arrived arrived) {
    auto& piece = *thing.CurSlot->piece;
    aloft.Lift(piece, piece.LocalScale());
    aloft.Land(piece, thing.object().Position(), std::move(arrived), PiecesAloft::Way(timeItemToBank));
    thing.SetSlot(nullptr);
}

// ---- judging --------------------------------------------------------------------------------------------------------

void RulePlaceInPanelCtrl::OnAllAtRest() {
    RefreshAll();
    if (IsFull()) Busy();  // it is being judged
}
bool RulePlaceInPanelCtrl::IsFull() const {
    return std::ranges::all_of(slots, [](auto& slot) { return bool(slot->curDropedItem()); });
}

/// With the drop: the last thing may still be on its way.
void RulePlaceInPanelCtrl::Judge() {
    if (!IsFull()) return;
    if (std::ranges::all_of(slots, [](auto& slot) { return slot->IsCorrect(); })) return Finish();
    PM_Extensions::SetState(fsmCtrl, "DoFailed", InRound([this] {
                                Rest();
                                Failed();
                            }));
}

void RulePlaceInPanelCtrl::Finish() {
    KeepOpen();
    // OnDrop marks before it judges, so the drop that filled the last slot is marked by now.
    if (callCheckStep && !markCountStep.empty())
        onCheckStep.Raise(CollectionData::instance().GetMarkCount(markCountStep));
    RulePlaceInPanelLog("Fisished!");
    PM_Extensions::SetState(fsmCtrl, "DoFinish", [this] { DoFinished(); });
}

/// One after another. Only once all lie there the player can go on.
void RulePlaceInPanelCtrl::Failed() {
    // Each pass sends one thing home, in the order of items, and SendHome clears its CurSlot, so
    // the passes come to an end. With 0.1 s between them and 0.3 s of flight, three things leave
    // at 0, 0.1 and 0.2; the pass at 0.3 finds none and waits another 0.3, so the last has landed,
    // at 0.5, before the player is told at 0.6.
    auto next = std::ranges::find_if(items, [](auto& item) { return bool(item->CurSlot); });
    if (next != items.end()) {
        SendHome(**next, {});
        return Later(Seconds(timeDisWithReset), [this] { Failed(); });
    }
    Later(Seconds(timeItemToBank), [this] {
        Rest();
        RulePlaceInPanelLog("Failed!!");
        if (auto tell = onFailed) tell();
    });
}

}  // namespace Puzzle
