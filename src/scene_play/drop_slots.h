#pragma once
#include "input/press.h"
#include "scene_play/conditions.h"
#include "scene_play/item_manager.h"

/// A place in the scene where something from the item bar does its work: drag it there, or take it and press the place.
/// Several on one object share its collider, which the first finished one switches off unless told otherwise.
class ItemSlot : public InputBase, public engine::DropHandler, public engine::PointerDownHandler {
public:
    ConditionsInfo conditionInfo;
    bool disableColOnFinished = true;
    Ref<Object> activeTargetOnFinished, deactiveTargetOnFinished;
    bool dontUse = false;  ///< The item stays with the player.

    bool IsReached() const { return conditionInfo.IsReached(); }
    const Ref<engine::Collider>& col() const { return mCollider; }
    void OnClickDoDrop();  ///< With what is in the player's hand.

    virtual bool IsFinished() const = 0;
    virtual void SetToFinishState();
    virtual void DropEvent() = 0;
    virtual void DropOtherItem(ModelCollection&);  ///< One that isn't wanted here.

    void HandleDrop(engine::PointerEvent&) override;
    void HandlePointerDown(engine::PointerEvent&) override;

protected:
    virtual bool IsLog() const = 0;
    void Log(const std::string& line) const;
    DESCRIBE(ItemSlot, (InputBase),
             (conditionInfo, disableColOnFinished, activeTargetOnFinished, deactiveTargetOnFinished, dontUse,
              OnClickDoDrop))
};

/// Wants one kind of item, once or several times.
///     {"Flow_OnDropItem": {"iteminfo": {"collectionId": "Seed"}, "dropCount": 3, "activeTargetOnFinished": "Sprout"}}
class Flow_OnDropItem : public ItemSlot {
public:
    ItemInfo iteminfo;
    int dropCount = 1;
    bool staysInHand = false;  ///< Whoever has clicked it here may go on to the next place with it.
    Event<> eventOnDrop;
    static inline bool debugUseEvent = false;  ///< For testers: slots refuse everything.

    void DoDropItem(bool playAudio);  ///< Without a hand, if the player has the item.
    void DoClearItem() { GameFlow::ItemManager::TakeAway(iteminfo.itemId()); }

    bool IsFinished() const override { return iteminfo.IsReachedUse(dropCount); }
    bool Wants(std::string_view itemId) const { return IsReached() && !IsFinished() && iteminfo.itemId() == itemId; }
    void DropEvent() override;
    bool IsOffered() const override;
    bool TakesFromBag() const;  ///< The player has what it wants,
    void ShowGift() const;      ///< and is shown it in his bar.
    void HandlePointerDown(engine::PointerEvent&) override;
    void OnPointerClick() override;
    void OnFirstFrame() override;

protected:
    bool IsLog() const override;

private:
    void Use(bool playAudio);
    DESCRIBE(Flow_OnDropItem, (ItemSlot), (iteminfo, dropCount, staysInHand, eventOnDrop, DoDropItem, DoClearItem))
};

/// Takes nothing, but answers to whatever the other slots on the same object don't want, beside the cross that says no.
/// The press that offered it isn't a click any more: nobody refuses and is happy.
///     {"WrongGift": {"eventOnOffer": [{"on": "White Tiger", "call": "Send", "with": ["WRONG"]}]}}
class WrongGift : public ItemSlot, public GameInput::Refuser {
public:
    Event<> eventOnOffer;
    bool IsFinished() const override { return false; }
    void HandlePointerDown(engine::PointerEvent&) override;
    void DropEvent() override;
    void Refuse() override;

protected:
    bool IsLog() const override { return false; }

private:
    bool IsOfferedWrong() const;
    DESCRIBE(WrongGift, (ItemSlot), (eventOnOffer))
};

namespace GameFlow {

/// Can't be touched before its conditions hold.
class Flow_OnDropItem_Condition : public Flow_OnDropItem {
public:
    void OnFirstFrame() override;
    void LogoutEvent() { conditionInfo.LogoutEvent(); }
    DESCRIBE(Flow_OnDropItem_Condition, (Flow_OnDropItem), (LogoutEvent))
};

/// Holds its item or one of several others, and gives it back with a tap, until the scene finishes it. Each of the
/// others needs a mark of its own, which tells that it lies here.
class Flow_OnDropItem_Plus : public Flow_OnDropItem {
public:
    struct OtherItemInfo {
        ItemInfo iteminfo;
        Ref<Object> activeTargetOnDroped;  ///< Shows while that item lies here.

        const std::string& collectionId() const { return iteminfo.collectionId; }
        bool IsMarked() const { return iteminfo.IsReachedCollect(1); }
        void Load() const { Show(IsMarked()); }
        void UseItem() const { ItemManager::instance()->UseItem(iteminfo, true); }
        void Reset() const { Show(false); }

    private:
        void Show(bool) const;
    };
    std::vector<OtherItemInfo> otherItems;
    bool realFinished = false;

    const ItemInfo* GetUsedItem() const;  ///< None while nothing lies here.
    void RecoverUsedItem();
    void SetToFinish();

    void DropEvent() override;
    void DropOtherItem(ModelCollection&) override;
    void SetToFinishState() override;
    void HandlePointerDown(engine::PointerEvent&) override;
    void OnPointerClick() override;
    void OnFirstFrame() override;

private:
    bool pressHadItem = false;
    DESCRIBE(Flow_OnDropItem_Plus, (Flow_OnDropItem), (otherItems, realFinished, RecoverUsedItem, SetToFinish))
};
BOOST_DESCRIBE_STRUCT(Flow_OnDropItem_Plus::OtherItemInfo, (), (iteminfo, activeTargetOnDroped))

/// Never has enough.
class Flow_OnDropItem_Unlimted : public Flow_OnDropItem {
public:
    bool IsFinished() const override { return false; }
    DESCRIBE(Flow_OnDropItem_Unlimted, (Flow_OnDropItem), ())
};

}  // namespace GameFlow
