/*
 * Lets the player put items to use at places in the scene. A press or a drag arrives in
 * HandlePointerDown or HandleDrop, passes OnClickDoDrop, which asks the conditions, and ends in
 * the DropEvent of the concrete slot. Flow_OnDropItem counts uses and closes through
 * SetToFinishState, WrongGift answers to what such slots turn down, and the Plus variant stays
 * open so that its item can be taken back. Progress is read from the item's recorded uses, which
 * lets OnFirstFrame restore a finished place.
 */
#include "scene_play/drop_slots.h"

#include "engine/names/register.h"
#include "input/input_manager.h"
#include "presentation/tap_effects.h"
#include "scene_play/free_view.h"
#include "scene_play/item_bar.h"
#include "tool_core/tables/log_switch.h"

using GameFlow::ItemManager, GameInput::Hand;

void ItemSlot::Log(const std::string& line) const {
    if (IsLog()) engine::LogInfo(line, object());
}

/// Whoever has pulled the view and comes to an end here offers nothing.
void ItemSlot::HandleDrop(engine::PointerEvent& event) {
    // The qualified call skips the overrides, so a drag passes neither the IsRepondPress test nor
    // WrongGift's handling of a press.
    if (Hand::IsPressed()) ItemSlot::HandlePointerDown(event);
}
void ItemSlot::HandlePointerDown(engine::PointerEvent& event) {
    if (Hand::IsBroughtBy(event.pointer)) OnClickDoDrop();
}

void ItemSlot::OnClickDoDrop() { IsReached() ? DropEvent() : Log("condition is unreached "); }

void ItemSlot::DropOtherItem(ModelCollection& other) {
    Log("使用了其它物品进行了放置：" + std::string(other.templateID));
}

void ItemSlot::SetToFinishState() {
    if (disableColOnFinished) mCollider ? mCollider->SetEnabled(false) : engine::LogInfo("col is null", object());
    if (activeTargetOnFinished) activeTargetOnFinished->SetActive(true);
    if (deactiveTargetOnFinished) deactiveTargetOnFinished->SetActive(false);
    SetEnabled(false);
}

// ---- for one kind of item -------------------------------------------------------------------------------------------

bool Flow_OnDropItem::IsLog() const { return bool(LogSwitch("dropItemLog")); }

void Flow_OnDropItem::OnFirstFrame() {
    CheckId<StaticCollection>("items", iteminfo.itemId(), *this);
    if (IsFinished()) SetToFinishState();
}

bool Flow_OnDropItem::IsOffered() const {
    auto held = UIItem::lastItem();
    return held && Wants(held->model->templateID);
}

bool Flow_OnDropItem::TakesFromBag() const {
    // Asked with its own id, Wants comes down to conditions met and not finished yet.
    return Wants(iteminfo.itemId()) && CollectionData::instance().HasItem(iteminfo.itemId());
}

void Flow_OnDropItem::ShowGift() const {
    if (auto bar = UIItemCtrl::instance) bar->PointOut(iteminfo.itemId());
}

/// Whoever touches him with empty hands wonders what to give.
void Flow_OnDropItem::OnPointerClick() {
    if (!Hand::Held() && TakesFromBag()) ShowGift();
}

void Flow_OnDropItem::HandlePointerDown(engine::PointerEvent& event) {
    if (InputManager::IsRepondPress(event)) ItemSlot::HandlePointerDown(event);
}

void Flow_OnDropItem::DropEvent() {
    auto held = UIItem::lastItem();
    if (!held) return;
    if (IsFinished()) return engine::LogInfo("完成状态，不可以再进行放置 " + iteminfo.itemId(), object());
    if (debugUseEvent) return;
    if (held->model->templateID != iteminfo.itemId()) return DropOtherItem(*held->model);
    Use(true);
    Log("item is successed to Drop! ");
}

// The conditions aren't asked here; whoever calls this decides about them.
void Flow_OnDropItem::DoDropItem(bool playAudio) {
    if (!IsFinished() && CollectionData::instance().HasItem(iteminfo.itemId())) Use(playAudio);
}

void Flow_OnDropItem::Use(bool playAudio) {
    auto items = ItemManager::instance();
    dontUse ? items->FakeUseItem(iteminfo, playAudio) : items->UseItem(iteminfo, playAudio);
    if (staysInHand && UIItemCtrl::instance) UIItemCtrl::instance->StayInHand(iteminfo.itemId());
    // With dropCount 3 the first two recorded uses just raise eventOnDrop, and the third closes
    // the slot as well. It closes before the event, so listeners find the finished state.
    if (IsFinished()) SetToFinishState();
    eventOnDrop.Raise();
}

void WrongGift::HandlePointerDown(engine::PointerEvent& event) {
    // Adds to `refused` and keeps a refusal set before. The base isn't called, so a press doesn't
    // reach DropEvent from here; a drag does, through HandleDrop.
    event.refused |= InputManager::IsRepondPress(event) && Hand::IsBroughtBy(event.pointer) && IsOfferedWrong();
}

/// Also what lies in the scene and was dragged here.
bool WrongGift::IsOfferedWrong() const {
    // On an object without any Flow_OnDropItem, whatever is held counts as wrong.
    return Hand::Held() && std::ranges::none_of(object().GetAll<Flow_OnDropItem>(), &Flow_OnDropItem::IsOffered);
}

void WrongGift::DropEvent() {
    if (IsOfferedWrong()) Refuse();
}

void WrongGift::Refuse() {
    if (auto item = UIItem::lastItem())
        ItemManager::instance()->FakeUseItem(ItemInfo(std::string(item->model->templateID)), false);
    FX_TapEffectCtrl::Refuse(object(), GameFlow::MiddleOf(object()));
    eventOnOffer.Raise();
}

namespace GameFlow {

void Flow_OnDropItem_Condition::OnFirstFrame() {
    Flow_OnDropItem::OnFirstFrame();
    // The base may just have switched the collider off for a finished slot; going on would let
    // IsReached switch it on again.
    if (IsFinished() || !mCollider) return;
    mCollider->SetEnabled(IsReached());
    if (!IsReached()) Await(*this, conditionInfo, [this] { mCollider->SetEnabled(true); });
}

// ---- for one of several ---------------------------------------------------------------------------------------------

void Flow_OnDropItem_Plus::OtherItemInfo::Show(bool on) const {
    if (activeTargetOnDroped) activeTargetOnDroped->SetActive(on);
}

void Flow_OnDropItem_Plus::OnFirstFrame() {
    Flow_OnDropItem::OnFirstFrame();
    for (auto& other : otherItems)
        if (other.IsMarked()) other.Load();
}

// Its own item comes before the others, and among those the first marked one counts. The pointer
// leads into this object's members, which lets RecoverUsedItem tell by address what lay here.
const ItemInfo* Flow_OnDropItem_Plus::GetUsedItem() const {
    if (IsFinished()) return &iteminfo;
    auto other = std::ranges::find_if(otherItems, &OtherItemInfo::IsMarked);
    return other == otherItems.end() ? nullptr : &other->iteminfo;
}

void Flow_OnDropItem_Plus::DropEvent() {
    if (!GetUsedItem()) Flow_OnDropItem::DropEvent();
}

void Flow_OnDropItem_Plus::DropOtherItem(ModelCollection& item) {
    auto other = std::ranges::find(otherItems, item.templateID, &OtherItemInfo::collectionId);
    if (other == otherItems.end()) return;
    other->UseItem();
    // Load shows the target by the item's mark, so it has to follow UseItem.
    other->Load();
}

void Flow_OnDropItem_Plus::SetToFinishState() {
    if (realFinished) return;
    Flow_OnDropItem::SetToFinishState();
    // The base has just switched both off, but the tap that gives the item back needs them.
    SetEnabled(true);
    if (mCollider) mCollider->SetEnabled(true);
}

void Flow_OnDropItem_Plus::SetToFinish() {
    realFinished = true;
    Flow_OnDropItem::SetToFinishState();
}

/// The press that puts something here must not take it back when it ends.
void Flow_OnDropItem_Plus::HandlePointerDown(engine::PointerEvent& event) {
    // Read before the base runs, which may use the item up and leave the hand empty.
    pressHadItem = bool(UIItem::lastItem());
    Flow_OnDropItem::HandlePointerDown(event);
}
void Flow_OnDropItem_Plus::OnPointerClick() {
    if (!std::exchange(pressHadItem, false) && !realFinished) RecoverUsedItem();
}

void Flow_OnDropItem_Plus::RecoverUsedItem() {
    auto* used = GetUsedItem();
    if (!used) return;
    // `used` has to be found beforehand: GetUsedItem goes by the records that this call takes
    // back.
    ItemManager::instance()->RecoverUsedItem(*used);
    if (used == &iteminfo) {
        if (activeTargetOnFinished) activeTargetOnFinished->SetActive(false);
        if (deactiveTargetOnFinished) deactiveTargetOnFinished->SetActive(true);
    }
    for (auto& other : otherItems)
        if (used == &other.iteminfo) other.Reset();
}

}  // namespace GameFlow

REGISTER(Flow_OnDropItem)
REGISTER(WrongGift)
REGISTER(GameFlow::Flow_OnDropItem_Condition)
REGISTER(GameFlow::Flow_OnDropItem_Plus)
REGISTER(GameFlow::Flow_OnDropItem_Unlimted)
