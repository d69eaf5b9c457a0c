/*
 * Changes the collection as items are found, used, taken away or restored, and tells others
 * through events. The sounds of finding and using are remembered first, and OnUpdate plays one of
 * them a frame. Icons come from the scene's manager if it has its own, else from the season's
 * collection. A use also leaves two traces, the frame in lastUse and a flag on the current press,
 * which the click classes at the end read to ignore a click that already had an effect.
 */
#include "scene_play/item_manager.h"

#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/ui/pointers.h"
#include "progress/analytics.h"
#include "scene_play/flow_manager.h"
#include "scene_play/item_bar.h"
#include "tool_core/tables/log_switch.h"

using engine::now;

ModelCollection* ItemInfo::model() const { return StaticCollection::GetModel(collectionId); }

// With useModelId the pieces of the item count, else its mark; two found satisfy a count of 2. For
// marks, this and IsReachedUse read the same counter and agree.
bool ItemInfo::IsReachedCollect(int count) const {
    auto& data = CollectionData::instance();
    return (useModelId ? data.GetTotleNumberOfItemCollected(collectionId) : data.GetMarkCount(markId())) >= count;
}
bool ItemInfo::IsReachedUse(int count) const {
    auto& data = CollectionData::instance();
    return (useModelId ? data.GetUseItemCount(collectionId) : data.GetMarkCount(markId())) >= count;
}

namespace GameFlow {

static std::optional<std::uint64_t> lastUse;  // the number of a frame
// Runs once at start-up to register the reset. A kept lastUse would make HasUseWithLastFrame true
// for any smaller frame number.
static const bool UNNAMED = engine::AtReset([] {
    ItemManager::LastFrameCollectItem.reset();
    ItemManager::LastFrameUseItemId.clear();
    lastUse.reset();
});

// ---- items come and go ----------------------------------------------------------------------------------------------

static constexpr LogSwitch ItemManagerLog{"ItemManagerLog"};

void ItemManager::AddCollectItem(const ItemInfo& info, bool isPlaySE, int count) {
    ItemManagerLog("Item Manager - collect {} x {}", info.collectionId, count);
    for (int i = 0; i < count; i++) Collection().AddItem(info.collectionId);
    if (info.NeedMark()) MarkItem(info.markId());  // who hears of it may ask for the mark
    if (auto* item = info.model(); item && item->IsHidden())
        AnalyticsManager::FindHidden(FlowData::CurSeason, info.markId());
    // The model can be null here, for an id without one, so listeners have to expect that.
    eventOnCollect.Raise(info.model(), info.markId());
    if (isPlaySE) MarkPlaySoundGiveItem(info);
}

/// Whoever has got something by this press isn't touched by it as well.
static void NoteGift() {
    if (auto* press = engine::ToldPress()) press->gives = true;
}

// The hand is emptied first, whatever it holds, so no slot is still held when the count falls.
// This overload raises no eventOnUse; the one that takes an ItemInfo adds the mark and then the
// event, so listeners can already ask for the mark.
void ItemManager::UseItem(const std::string& itemId, bool playAudio) {
    ItemManagerLog("Item Manager - use {}", itemId);
    if (UIItem::lastItem()) GameInput::Hand::Empty();
    Collection().UseItem(itemId);
    FlowManager::SaveSceneData();
    if (playAudio) MarkPlaySoundUseItem(itemId);
    lastUse = now.frame;
    NoteGift();
}

void ItemManager::UseItem(const ItemInfo& item, bool playAudio) {
    UseItem(item.collectionId, playAudio);
    if (item.NeedMark()) MarkItem(item.markId());
    eventOnUse.Raise(item.model(), item.markId());
}

// Gives the mark, the sound and the flag on the press as a use does, but uses up no piece and
// leaves the hand and lastUse alone. Listeners can tell it apart by eventOnDontUse.
void ItemManager::FakeUseItem(const ItemInfo& item, bool playAudio) {
    NoteGift();
    if (item.NeedMark()) MarkItem(item.markId());
    if (playAudio) MarkPlaySoundUseItem(item.collectionId);
    eventOnDontUse.Raise(item.model(), item.markId());
}

void ItemManager::UseStaticItem(const std::string& itemId) {
    auto* model = StaticCollection::GetModel(itemId);
    // Once every piece is used, as with 2 of 2, nothing more happens, so a repeated call raises no
    // further event.
    if (!model || model->UseCount() >= model->Count()) return;
    Collection().UseStaticItem(itemId);
    eventOnUse.Raise(model, itemId);
    FlowManager::SaveSceneData();
}

void ItemManager::TakeAway(const std::string& itemId) {
    if (!Collection().HasItem(itemId)) return;
    auto* item = StaticCollection::GetModel(itemId);
    // The second argument is false only for an unlimited item; an id without a model is treated
    // like a limited one.
    Collection().ClearItem(itemId, !item || !item->IsUnLimitedItem());
    FlowManager::SaveSceneData();
    eventOnClear.Raise(itemId);
}

void ItemManager::RecoverUsedItem(const ItemInfo& item) {
    RecoverUsedItem(item.collectionId, item.NeedMark() ? item.markId() : "");
}
void ItemManager::RecoverUsedItem(const std::string& itemId, const std::string& markId) {
    Collection().RecoveUsedItem(itemId, markId);
    // Raised before the save, so what listeners change in answer can still be part of it.
    eventOnRecove.Raise(itemId);
    FlowManager::SaveSceneData();
}

void ItemManager::MarkItem(const std::string& id) {
    Collection().MarkItem(id, 1);
    FlowManager::SaveSceneData();
}
void ItemManager::MarkItem(Ref<Object> object) {
    Collection().MarkGameObject(object);
    FlowManager::SaveSceneData();
}
void ItemManager::UnMarkItem(const std::string& id) {
    Collection().UnMarkItem(id);
    FlowManager::SaveSceneData();
}

// Covers ten frames, not one: after a use in frame 100 it holds up to 109 and ends at 110.
bool ItemManager::HasUseWithLastFrame() { return lastUse && now.frame < *lastUse + 10; }
bool ItemManager::HasDropWithLastFrame() { return UIItem::lastItem() || HasUseWithLastFrame(); }

// ---- sounds ---------------------------------------------------------------------------------------------------------

ItemManager::Sound ItemManager::GetOverride(const TableItem_Sound& own, const std::string& itemName,
                                            const Sound& otherwise) {
    auto row = own.First(&ItemManager::Item_Sound::itemName, itemName);
    // An empty name in the row means that nothing was found for this item, and the caller's own
    // sound is used.
    return row.itemName.empty() ? otherwise : row.soundRef;
}

ItemManager::Sound ItemManager::GetSoundCollectItem(const std::string& itemName, bool isHidden) {
    auto manager = instance();
    if (!manager) return Sound("ItemGet");
    return isHidden ? manager->CollectHiddenItem_(itemName) : manager->CollectItem_(itemName);
}
ItemManager::Sound ItemManager::GetSoundUseItem(const std::string& itemName) {
    auto manager = instance();
    return manager ? manager->UseItem_(itemName) : Sound("ItemUse");
}
void ItemManager::PlaySoundGiveItem(const std::string& itemId, bool isHidden) {
    GetSoundCollectItem(itemId, isHidden).Play();
}
void ItemManager::PlaySoundUseItem(const std::string& itemId) { GetSoundUseItem(itemId).Play(); }

/// One sound a frame. What was found is better news than what was used.
void ItemManager::OnUpdate() {
    if (auto found = std::exchange(LastFrameCollectItem, {})) {
        auto* model = found->model();
        PlaySoundGiveItem(found->collectionId, model && model->IsHidden());
    } else if (!LastFrameUseItemId.empty()) {
        PlaySoundUseItem(LastFrameUseItemId);
    }
    // Cleared in both cases: if something was found as well, the sound of use is dropped rather
    // than played a frame late.
    LastFrameUseItemId.clear();
}

// ---- icons ----------------------------------------------------------------------------------------------------------

/// The scene's manager, if it has such icons of its own.
static Ref<ItemManager> WithOwn(TableCollection ItemManager::* icons) {
    // Null also if the manager's table is empty, so callers need a single test before they use it.
    auto manager = ItemManager::HasInstance() ? ItemManager::instance() : nullptr;
    return manager && (*manager).*icons ? manager : nullptr;
}

std::shared_ptr<ResCollection> ItemManager::GetResCollection(Season season) {
    if (!HasInstance()) engine::LogWarning("Runtime： 如果是实时脚本，此函数的成本会很高");
    return ResManager::GetCollectionData(season);
}
TableCollection ItemManager::GetItemTableData(Season season) {
    // The scene's own icons win, whatever season is asked for.
    if (auto manager = WithOwn(&ItemManager::seasonItemSprites)) return manager->seasonItemSprites;
    auto icons = GetResCollection(season);
    return icons ? icons->tableData : TableCollection();
}
RefCollection ItemManager::GetRefCollection(const std::string& name, Season season) {
    if (auto manager = WithOwn(&ItemManager::seasonItemSprites)) return manager->seasonItemSprites.GetRefData(name);
    auto icons = GetResCollection(season);
    return icons ? icons->GetRefCollection(name) : RefCollection();
}
RefCollection ItemManager::GetTokenRefCollection(const std::string& name) {
    if (auto manager = WithOwn(&ItemManager::seasonTokenIcons)) return manager->seasonTokenIcons.GetRefData(name);
    auto icons = GetResCollection(FlowData::CurSeason);
    return icons ? icons->GetTokenRefCollection(name) : RefCollection();
}
RefCollection ItemManager::GetTokenRefCollection(int index) {
    if (auto manager = WithOwn(&ItemManager::seasonTokenIcons)) return manager->seasonTokenIcons[index];
    auto icons = GetResCollection(FlowData::CurSeason);
    return icons && icons->tokenTable ? icons->tokenTable[index] : RefCollection();
}
// The bool exists only to run this assignment at start-up; StaticCollection can then find icons
// through the pointer.
static const bool UNNAMED = (StaticCollection::findIcon = &ItemManager::GetRefCollection);

}  // namespace GameFlow

namespace GameInput {

using GameFlow::ItemManager;

static bool HasGiven() {
    auto* press = engine::ToldPress();
    return press && press->gives;
}
void ClickTriggerButUseItem::OnPointerClick() {
    if (!HasGiven()) eventOnClick.Raise();
}
void TapEventWithoutDrop::OnPointerClick() {
    // The press alone isn't enough here: a tap with an item in hand, or within ten frames of a
    // use, is taken as meant for the item.
    if (!HasGiven() && !ItemManager::HasDropWithLastFrame()) onClick.Raise();
}

}  // namespace GameInput

REGISTER(GameFlow::ItemManager)
REGISTER(GameInput::ClickTriggerButUseItem)
REGISTER(GameInput::TapEventWithoutDrop)
