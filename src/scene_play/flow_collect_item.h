#pragma once
#include "scene_play/conditions.h"
#include "scene_play/item_manager.h"

/// A thing that the player finds: a tap puts it among the player's items, once its conditions hold.
///     {"name": "Seeds", "from": "season/find", "parts": [{"Flow_CollectItem": {"iteminfo": {"collectionId": "Seed"}}}]}
/// What lies in something closed is a child of this cover, and is itself switched off until the cover opens: hints lead
/// to the cover until then.
///     {"name": "Jar", ..., "children": [{"name": "Seeds", "active": false, ...}]}
/// What has no collider can't be found: a step of the story brings it, by ForceCollect.
class Flow_CollectItem : public InputBase {
public:
    ConditionsInfo conditionInfo;
    ItemInfo iteminfo;
    bool deactiveOnCollect = true;     ///< It vanishes,
    bool disableColOnCollect = false;  ///< or only can't be tapped any more.
    Ref<Object> deactiveObj, activeObj;
    Event<> onCollect;

    bool IsReached() const { return conditionInfo.IsReached(); }
    bool canCollect() const { return iteminfo.CanCollect(); }
    bool CanCollectWithCollider() const { return mCollider && mCollider->Enabled(); }
    Ref<Object> Place() const;  ///< Where to look for it: itself, or its closed cover. None: it isn't there yet.

    void Collect();                       ///< As a tap does.
    void ForceCollect() { DoCollect(); }  ///< Whatever its conditions say.
    void CollectAll();                    ///< As many as there are in the season.
    void DoEvent();

    virtual void InitState();
    virtual bool IsCollected() { return iteminfo.IsReachedCollect(1); }
    virtual void DoCollect();
    virtual void SwitchFinishedState() { ShowCollected(true); }
    virtual void SwitchNormalState() { ShowCollected(false); }
    virtual void ClickByCollected();
    virtual void ClickByCanCollect();

    void OnPointerClick() override { Collect(); }
    void OnFirstFrame() override;

private:
    void ShowCollected(bool collected);
    DESCRIBE(Flow_CollectItem, (InputBase),
             (conditionInfo, iteminfo, deactiveOnCollect, disableColOnCollect, deactiveObj, activeObj, onCollect,
              Collect, ForceCollect, CollectAll, SwitchNormalState))
};

namespace GameFlow {

/// Isn't there before its conditions hold.
class Flow_CollectItem_ShowByPrecondition : public Flow_CollectItem {
public:
    void InitState() override;
    DESCRIBE(Flow_CollectItem_ShowByPrecondition, (Flow_CollectItem), ())
};

/// Stays, and gives one more with every tap while the season has any.
class Flow_CollectItem_Unlimited : public Flow_CollectItem {
public:
    void Base_SwitchFinishedState() { Flow_CollectItem::SwitchFinishedState(); }
    void SwitchFinishedState() override {}
    bool IsCollected() override { return false; }
    DESCRIBE(Flow_CollectItem_Unlimited, (Flow_CollectItem), (Base_SwitchFinishedState))
};

}  // namespace GameFlow
