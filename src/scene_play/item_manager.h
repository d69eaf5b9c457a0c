#pragma once
#include "audio/sound_requests.h"
#include "content_tables/item_icons.h"
#include "content_tables/items.h"
#include "content_tables/resource_assets.h"
#include "progress/collection_data.h"
#include "scene_play/pointer_objects.h"
#include "tool_core/scene/singleton.h"

/// An item as a thing of the scene means it. Several things may give the same item, each with a mark of its own: then
/// what counts is whether this one is done with.
struct ItemInfo {
    bool useModelId = true;  ///< The item's own id is its mark.
    std::string mId;         ///< The mark of its own, otherwise.
    std::string collectionId;

    ItemInfo() = default;
    explicit ItemInfo(std::string id) : collectionId(std::move(id)) {}

    const std::string& markId() const { return useModelId || mId.empty() ? collectionId : mId; }
    const std::string& itemId() const { return collectionId; }
    bool NeedMark() const { return !useModelId; }
    ModelCollection* model() const;  ///< None where the tables don't know the item.
    bool IsLegal() const { return model() != nullptr; }
    bool CanCollect() const { return IsLegal() && model()->CanCollect(); }
    bool IsMarked() const { return CollectionData::instance().IsMarkedItem(markId()); }
    bool IsReachedCollect(int count) const;
    bool IsReachedUse(int count) const;
};
BOOST_DESCRIBE_STRUCT(ItemInfo, (), (useModelId, mId, collectionId))

namespace GameFlow {

/// Everything that gives, takes or marks items in a season scene does it here: the record changes, the item bar hears
/// of it, and one sound plays a frame, however much was collected.
class ItemManager : public Singleton<ItemManager> {
public:
    struct Item_Sound {
        std::string itemName;
        QvTool::SoundReference soundRef;
    };
    using TableItem_Sound = QvTool::DataTable<Item_Sound>;
    using Sound = QvTool::SoundReference;

    Sound collectItem{"ItemGet"}, collectHiddenItem{"ItemGet"}, useItem{"ItemUse"};
    TableItem_Sound overrideGetItem, overrideUseItem;  ///< Sounds of single items.
    TableCollection seasonItemSprites;                 ///< Icons of its own, in place of the season's,
    TableCollection seasonTokenIcons;                  ///< of tokens, in their order,
    TableCollection uiOverrideIcons;                   ///< and of items that look different in the item bar.

    // With the item's row and the mark that tells which of several it was.
    static inline StaticEvent<ModelCollection*, std::string> eventOnCollect, eventOnUse;
    static inline StaticEvent<ModelCollection*, std::string> eventOnDontUse;  ///< Dropped somewhere, but kept.
    static inline StaticEvent<std::string> eventOnRecove, eventOnClear;

    void AddCollectItem(const ItemInfo&, bool isPlaySE, int count = 1);
    void UseItem(const ItemInfo&, bool playAudio);
    void UseItem(const std::string& itemId, bool playAudio);  ///< Without marks, and unheard by the item bar.
    void FakeUseItem(const ItemInfo&, bool playAudio);        ///< It does its work and stays with the player.
    void UseStaticItem(const std::string& itemId);            ///< One that is never held.
    void ClearItem(const std::string& itemId) { TakeAway(itemId); }
    static void TakeAway(const std::string& itemId);  ///< The same, also where no scene has a manager.
    void RecoverUsedItem(const ItemInfo&);
    void RecoverUsedItem(const std::string& itemId, const std::string& markId);
    static void MarkItem(const std::string& id);
    void MarkItem(Ref<Object>);
    void UnMarkItem(const std::string& id);

    // How an item sounds in this scene.
    Sound CollectItem_(const std::string& itemName) const {
        return GetOverride(overrideGetItem, itemName, collectItem);
    }
    Sound CollectHiddenItem_(const std::string& itemName) const {
        return GetOverride(overrideGetItem, itemName, collectHiddenItem);
    }
    Sound UseItem_(const std::string& itemName) const { return GetOverride(overrideUseItem, itemName, useItem); }
    static Sound GetOverride(const TableItem_Sound&, const std::string& itemName, const Sound& otherwise);

    // The same, also where no scene has a manager.
    static Sound GetSoundCollectItem(const std::string& itemName, bool isHidden);
    static Sound GetSoundUseItem(const std::string& itemName);
    static void PlaySoundGiveItem(const std::string& itemId, bool isHidden);
    static void PlaySoundUseItem(const std::string& itemId);
    static void MarkPlaySoundGiveItem(const ItemInfo& info) { LastFrameCollectItem = info; }  ///< With the next frame.
    static void MarkPlaySoundUseItem(const std::string& itemId) { LastFrameUseItemId = itemId; }

    static bool HasUseWithLastFrame();   ///< In this frame or one of the nine before it.
    static bool HasDropWithLastFrame();  ///< Then a tap belongs to the item, not to what lies under it.

    // The icons of this scene, and where it has none of its own, those of the season.
    static std::shared_ptr<ResCollection> GetResCollection(Season);
    static TableCollection GetItemTableData(Season);
    static RefCollection GetRefCollection(const std::string& name, Season);
    static RefCollection GetTokenRefCollection(const std::string& name);
    static RefCollection GetTokenRefCollection(int index);

    void OnUpdate() override;

    static inline std::optional<ItemInfo> LastFrameCollectItem;  ///< What sounds next.
    static inline std::string LastFrameUseItemId;

private:
    DESCRIBE(ItemManager, (Singleton<ItemManager>),
             (collectItem, collectHiddenItem, useItem, overrideGetItem, overrideUseItem, seasonItemSprites,
              seasonTokenIcons, uiOverrideIcons, ClearItem, UseStaticItem, UnMarkItem))
};
BOOST_DESCRIBE_STRUCT(ItemManager::Item_Sound, (), (itemName, soundRef))

}  // namespace GameFlow

namespace GameInput {

/// A click, unless the same press has just used an item here.
class ClickTriggerButUseItem : public InputBase {
public:
    Event<> eventOnClick;
    void OnPointerClick() override;
    DESCRIBE(ClickTriggerButUseItem, (InputBase), (eventOnClick))
};

/// A click, unless the same press has just used an item here, or another one did a moment ago, here or elsewhere.
class TapEventWithoutDrop : public InputBase {
public:
    Event<> onClick;
    void OnPointerClick() override;
    DESCRIBE(TapEventWithoutDrop, (InputBase), (onClick))
};

}  // namespace GameInput
