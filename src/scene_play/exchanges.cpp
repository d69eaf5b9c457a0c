/*
 * Swaps some of the player's items for others, through a figure in the scene or a button on a
 * canvas. Both hold a script that checks the wanted items, uses them up, gives the targets and
 * raises its events. TellIfExchanged then looks whether the targets were collected, on the first
 * frame as well as after an exchange, and may switch the swapper off.
 */
#include "scene_play/exchanges.h"

#include "engine/names/register.h"

using GameFlow::ItemManager;

// ---- so many of an item ---------------------------------------------------------------------------------------------

void ExchangeItemInfo::SetIdAndCount(const std::string& id, int number) {
    itemInfo.collectionId = id;
    count = number;
}

bool ExchangeItemInfo::HasItem() const {
    return CollectionData::instance().GetItemCount(itemInfo.collectionId) >= count;
}

/// However many there are, they sound once.
void ExchangeItemInfo::GiveItem() const {
    for (int i = 0; i < count; i++) ItemManager::instance()->AddCollectItem(itemInfo, false, 1);
    ItemManager::MarkPlaySoundGiveItem(itemInfo);
}
void ExchangeItemInfo::UseItem() const {
    for (int i = 0; i < count; i++) ItemManager::instance()->UseItem(itemInfo, false);
    ItemManager::MarkPlaySoundUseItem(itemInfo.collectionId);
}

// An empty list counts as reached, so whoever wants nothing gives for free.
bool ExchangeItemInfo::IsReach(const Items& conditionItems) {
    return std::ranges::all_of(conditionItems, &ExchangeItemInfo::HasItem);
}
bool ExchangeItemInfo::IsExchanged(const Items& items) {
    return std::ranges::all_of(items, [](auto& item) { return item.itemInfo.IsReachedCollect(item.count); });
}
void ExchangeItemInfo::GiveItems(const Items& items) { std::ranges::for_each(items, &ExchangeItemInfo::GiveItem); }
void ExchangeItemInfo::UseItems(const Items& items) { std::ranges::for_each(items, &ExchangeItemInfo::UseItem); }

// Checks nothing itself: CanExchange has to hold before, as DoExchange sees to.
void ExchangeItemScript::TakeItem() const {
    ExchangeItemInfo::UseItems(conditionItems);
    ExchangeItemInfo::GiveItems(targetItems);
}
void ExchangeItemScript::DoReach() {
    TakeItem();
    OnReachEvent();
}

static void TellIfExchanged(auto& swapper) {
    // Empty targetItems count as exchanged. Without disableOnExchanged the event comes again with
    // each later check.
    if (!swapper.script.IsExchanged()) return;
    swapper.eventOnExchanged.Raise();
    if (swapper.disableOnExchanged) swapper.SetEnabled(false);
}

// ---- in the scene ---------------------------------------------------------------------------------------------------

void TapExchangeItem::OnPointerClick() {
    script.DoExchange();
    CheckExchangedEvent();
}

void TapExchangeItem::CheckExchangedEvent() { TellIfExchanged(*this); }

// ---- on a canvas ----------------------------------------------------------------------------------------------------

void UIBtnExchangeItem::OnEnable() {
    canInput = true;
    CheckButtonEffect();
    auto refresh = [this](auto* model, const std::string& markId) { OnCollectRefresh(model, markId); };
    // OnDisable needs both numbers, or each showing would add another pair of listeners.
    collecting = ItemManager::eventOnCollect.Add(*this, refresh);
    usage = ItemManager::eventOnUse.Add(*this, refresh);
}
void UIBtnExchangeItem::OnDisable() {
    ItemManager::eventOnCollect.Remove(collecting);
    ItemManager::eventOnUse.Remove(usage);
}

void UIBtnExchangeItem::CheckButtonEffect() {
    if (efGray) efGray->greyed = !script.CanExchange();
}

void UIBtnExchangeItem::DoClickEvent() {
    if (!canInput) return;
    bool can = script.CanExchange();
    // Locks the button until the next OnEnable, so a double click can't swap twice; a click that
    // fails leaves it open.
    if (can) canInput = false;
    // With clickDoExchange off nothing changes hands yet, and just the script's event goes out.
    if (!clickDoExchange) return can ? script.OnReachEvent() : script.DoUnreach();
    script.DoExchange();
    CheckExchangedEvent();
}

void UIBtnExchangeItem::ExternalCallExchaned() {
    // Doesn't raise onExchange, so a listener of that event can call this without a loop.
    script.TakeItem();
    CheckExchangedEvent();
}

void UIBtnExchangeItem::CheckExchangedEvent() { TellIfExchanged(*this); }

REGISTER(TapExchangeItem)
REGISTER(UIBtnExchangeItem)
