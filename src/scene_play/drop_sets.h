#pragma once
#include "engine/machine/machine.h"
#include "scene_play/drop_slots.h"

// What takes several items together.

/// Wants several items in their order. It takes them in any order and judges the full set; a wrong one goes back to the
/// player, as does what lies here when the scene opens anew. No other slot may take the same items.
///     {"Flow_OnDropItems": {"itemInfos": [{"collectionId": "Torch"}, {"collectionId": "Bucket"}]}}
class Flow_OnDropItems : public ItemSlot {
public:
    using OnItemEvent = Event<ItemInfo>;

    std::vector<ItemInfo> itemInfos;
    std::string markId;  ///< Set when it is finished. Without one, it is finished once each item has been used.
    bool recoverItemsOnFailed = true;
    OnItemEvent eventOnDrop, eventOnRecover;
    Event<> eventOnDropFailed, eventOnDropDone;

    int AlreadyDropedCount() const { return int(alreadyDroped.size()); }
    void CheckFinish();
    void MarkFinish();
    void RecoverUsedItems();
    void RecoverUsedItem();  ///< The last one.
    void RecoverAllDropedItems();
    void E_AddItems();  ///< For testers: gives the player all that is wanted here.

    bool IsFinished() const override;
    void DropEvent() override;
    void OnFirstFrame() override;

protected:
    bool IsLog() const override;

private:
    std::vector<const ItemInfo*> alreadyDroped;  // of the wanted ones, in the order in which they came
    DESCRIBE(Flow_OnDropItems, (ItemSlot),
             (itemInfos, markId, recoverItemsOnFailed, eventOnDrop, eventOnRecover, eventOnDropFailed, eventOnDropDone,
              RecoverUsedItem, RecoverAllDropedItems, E_AddItems))
};

/// Follows several slots by their marks, and enters a state once all are filled.
class MultipleOnDropItem : public Component {
public:
    std::vector<std::string> usedIDs;
    Ref<engine::Machine> targetFSM;
    std::string doneID;                ///< Marked then. With one, the machine is left alone when the scene opens later.
    std::string completedState;        ///< At the moment itself,
    std::string completedLaunchState;  ///< and when the scene opens later; "": the same.
    Event<> eventOnCompleted;
    bool callCompletedEventOnStart = false;

    bool CheckAllIDs() const;
    bool FsmIsNull() const { return !targetFSM; }
    void OnFirstFrame() override;

private:
    void OnMarkItem(const std::string& id);
    int listening = 0;
    DESCRIBE(MultipleOnDropItem, (Component),
             (usedIDs, targetFSM, doneID, completedState, completedLaunchState, eventOnCompleted,
              callCompletedEventOnStart, FsmIsNull))
};

/// Makes one item of several, as soon as the player has them all.
///     {"Flow_AutoComposeItem": {"composeItem": {"collectionId": "FireTorch"},
///                               "conditionItems": [{"itemId": "Torch"}, {"itemId": "Seed", "count": 2}]}}
class Flow_AutoComposeItem : public Component {
public:
    struct ConditionItem {
        std::string itemId;
        int count = 1;
        bool IsReach() const { return CollectionData::instance().GetItemCount(itemId) >= count; }
    };
    bool addItemOnFinished = true;  ///< Otherwise the scene calls AddItem.
    ItemInfo composeItem;
    std::vector<ConditionItem> conditionItems;
    Event<> eventOnConditionReached;
    Event<> eventOnFinishState;  ///< Also when the scene opens with the item made already.

    void Check();
    void AddItem();
    void SwitchFinishedState() { eventOnFinishState.Raise(); }
    void OnFirstFrame() override;

private:
    int listening = 0;
    bool isFinished = false;
    DESCRIBE(Flow_AutoComposeItem, (Component),
             (addItemOnFinished, composeItem, conditionItems, eventOnConditionReached, eventOnFinishState, AddItem))
};
BOOST_DESCRIBE_STRUCT(Flow_AutoComposeItem::ConditionItem, (), (itemId, count))
