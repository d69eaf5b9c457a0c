/*
 * Waits until several items are together before something happens in the scene. Flow_OnDropItems
 * takes drops until its list is full, then CheckFinish compares the order and closes the slot or
 * hands the items back. MultipleOnDropItem waits for marks, Flow_AutoComposeItem for enough parts
 * in the player's possession. OnFirstFrame looks at the recorded progress first, so a scene opened
 * again finds what was finished before.
 */
#include "scene_play/drop_sets.h"

#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "scene_play/item_bar.h"
#include "tool_core/tables/log_switch.h"

using GameFlow::ItemManager;

// ---- in their order -------------------------------------------------------------------------------------------------

bool Flow_OnDropItems::IsLog() const { return bool(LogSwitch("dropItemsLog")); }

bool Flow_OnDropItems::IsFinished() const {
    if (!markId.empty()) return CollectionData::instance().IsMarkedItem(markId);
    return std::ranges::all_of(itemInfos, [](auto& wanted) { return wanted.IsReachedUse(1); });
}

// The order of an unfinished attempt isn't kept, since alreadyDroped starts empty, so what it had
// used goes back.
void Flow_OnDropItems::OnFirstFrame() { IsFinished() ? SetToFinishState() : RecoverUsedItems(); }

void Flow_OnDropItems::DropEvent() {
    auto held = UIItem::lastItem();
    if (!held) return;
    // An entry is free until its address stands in alreadyDroped, so the same item may be wanted
    // twice. With Seed, Torch, Seed the first Seed takes entry 2, the next one entry 0, and a
    // third finds none and goes to DropOtherItem.
    auto isFree = [&](const ItemInfo& wanted) {
        return wanted.itemId() == held->model->templateID && !std::ranges::count(alreadyDroped, &wanted);
    };
    auto found = std::find_if(itemInfos.rbegin(), itemInfos.rend(), isFree);
    if (found == itemInfos.rend()) return DropOtherItem(*held->model);

    // The list keeps pointers into itemInfos, which must not grow or shrink while anything lies
    // here.
    alreadyDroped.push_back(&*found);
    if (!dontUse) {
        ItemManager::instance()->UseItem(*found, true);
    } else {
        if (found->NeedMark()) ItemManager::MarkItem(found->markId());
        QvTool::SoundManager::PlaySound("ItemUse", {.volume = 1});
    }
    eventOnDrop.Raise(*found);
    CheckFinish();
    Log("item is Droped! ");
}

void Flow_OnDropItems::CheckFinish() {
    if (alreadyDroped.size() != itemInfos.size())
        return Log(fmt::format("drop cur count:{} need count:{}", alreadyDroped.size(), itemInfos.size()));
    // Compares ids, not addresses, so two entries of the same item may be filled in either order.
    // Wanted Torch, Bucket and dropped Bucket, Torch fails at the first pair.
    bool isRight = std::ranges::equal(alreadyDroped, itemInfos, {}, &ItemInfo::collectionId, &ItemInfo::collectionId);
    if (!isRight) {
        // With this off the full list stays, and further drops find no free entry until
        // RecoverUsedItem or RecoverAllDropedItems takes something out.
        if (recoverItemsOnFailed) RecoverUsedItems();
        eventOnDropFailed.Raise();
        return Log("-- drop item Failed");
    }
    Log("-- drop item Done!");
    MarkFinish();
    SetToFinishState();
    eventOnDropDone.Raise();
}

void Flow_OnDropItems::MarkFinish() {
    if (!markId.empty()) ItemManager::MarkItem(markId);
}

// Goes by the recorded uses, not by alreadyDroped, so it also works right after the scene has
// opened. It doesn't raise eventOnRecover.
void Flow_OnDropItems::RecoverUsedItems() {
    for (auto& wanted : itemInfos)
        if (wanted.IsReachedUse(1)) ItemManager::instance()->RecoverUsedItem(wanted);
    alreadyDroped.clear();
}

void Flow_OnDropItems::RecoverUsedItem() {
    if (alreadyDroped.empty()) return;
    auto& last = *alreadyDroped.back();
    // Popped before the event, so a listener asking AlreadyDropedCount gets the new number; `last`
    // refers into itemInfos and stays valid.
    alreadyDroped.pop_back();
    ItemManager::instance()->RecoverUsedItem(last);
    eventOnRecover.Raise(last);
}
void Flow_OnDropItems::RecoverAllDropedItems() {
    while (!alreadyDroped.empty()) RecoverUsedItem();
}

void Flow_OnDropItems::E_AddItems() {
    for (auto& wanted : itemInfos) ItemManager::instance()->AddCollectItem(wanted, false);
}

// ---- by their marks -------------------------------------------------------------------------------------------------

bool MultipleOnDropItem::CheckAllIDs() const {
    return std::ranges::all_of(usedIDs, [](auto& id) { return CollectionData::instance().IsMarkedItem(id); });
}

void MultipleOnDropItem::OnFirstFrame() {
    if (!CheckAllIDs()) {
        listening = CollectionData::instance().eventOnMarkItem.Add(
            *this, [this](const std::string& id, int) { OnMarkItem(id); });
        return;
    }
    auto& state = completedLaunchState.empty() ? completedState : completedLaunchState;
    if (doneID.empty() && targetFSM && !state.empty()) targetFSM->SetState(state);
    if (callCompletedEventOnStart) eventOnCompleted.Raise();
    SetEnabled(false);
}

void MultipleOnDropItem::OnMarkItem(const std::string& id) {
    if (!std::ranges::count(usedIDs, id) || !CheckAllIDs()) return;
    CollectionData::instance().eventOnMarkItem.Remove(listening);  // first: the next line marks another one
    if (!doneID.empty()) ItemManager::MarkItem(doneID);
    if (targetFSM && !completedState.empty()) targetFSM->SetState(completedState);
    eventOnCompleted.Raise();
    SetEnabled(false);
}

// ---- made of others -------------------------------------------------------------------------------------------------

void Flow_AutoComposeItem::OnFirstFrame() {
    if (composeItem.IsReachedCollect(1)) return SwitchFinishedState();
    listening = ItemManager::eventOnCollect.Add(*this, [this](ModelCollection* item, const std::string&) {
        if (item && std::ranges::count(conditionItems, item->templateID, &ConditionItem::itemId)) Check();
    });
    Check();
}

void Flow_AutoComposeItem::Check() {
    if (!std::ranges::all_of(conditionItems, &ConditionItem::IsReach)) return;
    // Removed before AddItem, so that what is collected there can't lead back into Check.
    ItemManager::eventOnCollect.Remove(listening);
    isFinished = true;
    if (addItemOnFinished) AddItem();
    eventOnConditionReached.Raise();
    SwitchFinishedState();
}

void Flow_AutoComposeItem::AddItem() {
    // Does nothing before Check has passed, nor once the item has been collected, so the parts
    // aren't used up a second time. A Torch and two Seeds make three UseItem calls.
    if (!isFinished || composeItem.IsReachedCollect(1)) return;
    for (auto& part : conditionItems)
        for (int i = 0; i < part.count; i++) ItemManager::instance()->UseItem(ItemInfo(part.itemId), false);
    ItemManager::instance()->AddCollectItem(composeItem, true);
}

REGISTER(Flow_OnDropItems)
REGISTER(MultipleOnDropItem)
REGISTER(Flow_AutoComposeItem)
