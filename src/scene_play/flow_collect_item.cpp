/*
 * Puts a found thing among the player's items and switches its objects to match. A tap must pass
 * the conditions and the checks on the item, while forced and bulk calls go past the conditions.
 * Each way that adds something ends in DoEvent, which raises `onCollect` before it calls
 * SwitchFinishedState. On the first frame a thing already collected is switched without that
 * event.
 */
#include "scene_play/flow_collect_item.h"

#include "engine/names/register.h"
#include "tool_core/tables/log_switch.h"

using GameFlow::ItemManager;

void Flow_CollectItem::OnFirstFrame() { InitState(); }

void Flow_CollectItem::InitState() {
    if (IsCollected()) SwitchFinishedState();
}

Ref<Object> Flow_CollectItem::Place() const {
    // A thing that is itself switched off is stood for by its parent; the conditions and the
    // collider are still asked of the thing, not of the parent.
    auto* place = object().Active() ? &object() : object().Parent();
    bool isThere = place && place->ActiveInScene() && IsReached() && object().Get<engine::Collider>();
    return isThere ? Ref<Object>(*place) : nullptr;
}

void Flow_CollectItem::Collect() {
    if (!IsReached()) return;
    if (!iteminfo.IsLegal()) return engine::LogError("Item 非法，请检查配置 :" + iteminfo.itemId(), object());
    IsCollected() || !canCollect() ? ClickByCollected() : DoCollect();
}

static void LogClick(Flow_CollectItem& item, const std::string& what) {
    LogSwitch("Flow_CollectItemLog").Of(item.object(), "{}{}", what, item.iteminfo.markId());
}
void Flow_CollectItem::ClickByCollected() { LogClick(*this, "点击了已经收集的物品："); }
void Flow_CollectItem::ClickByCanCollect() { LogClick(*this, "点击了次数达到的物品："); }

void Flow_CollectItem::DoCollect() {
    ItemManager::instance()->AddCollectItem(iteminfo, true);
    DoEvent();
}

void Flow_CollectItem::CollectAll() {
    auto* model = iteminfo.model();
    // With a count of 5 and 2 collected, 3 are added in one call and `onCollect` is raised once.
    // Without a model, or with none left, nothing happens.
    int left = model ? model->Count() - model->CollectedCount() : 0;
    if (left <= 0) return;
    ItemManager::instance()->AddCollectItem(iteminfo, true, left);
    DoEvent();
}

void Flow_CollectItem::DoEvent() {
    onCollect.Raise();
    SwitchFinishedState();
}

void Flow_CollectItem::ShowCollected(bool collected) {
    if (deactiveOnCollect) object().SetActive(!collected);
    if (deactiveObj) deactiveObj->SetActive(!collected);
    if (activeObj) activeObj->SetActive(collected);
    if (disableColOnCollect && mCollider) mCollider->SetEnabled(!collected);
}

namespace GameFlow {

void Flow_CollectItem_ShowByPrecondition::InitState() {
    Flow_CollectItem::InitState();
    // What is collected was dealt with by the base, so only a thing still to be found, with unmet
    // conditions, is hidden.
    if (IsCollected() || IsReached()) return;
    Await(*this, conditionInfo, [this] { object().SetActive(true); });
    object().SetActive(false);
}

}  // namespace GameFlow

REGISTER(Flow_CollectItem)
REGISTER(GameFlow::Flow_CollectItem_ShowByPrecondition)
REGISTER(GameFlow::Flow_CollectItem_Unlimited)
