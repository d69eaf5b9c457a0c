/*
 * Keeps scene objects in step with the items the player has found or used. Each component asks
 * ItemInfo on its first frame and again when ItemManager raises an event; the event only prompts
 * the question, and what is shown follows ItemInfo's answer.
 */
#include "scene_play/item_views.h"

#include "engine/names/register.h"

/// Whether news of that item are about the one that is meant. Where all of a kind count, each of them is.
static bool IsMeant(const ItemInfo& info, const ModelCollection* item, const std::string& markId) {
    // With useModelId off and mId "A", news of the same item under mark "B" is ignored. A null
    // item never matches by kind.
    return info.useModelId ? item && item->templateID == info.collectionId : markId == info.markId();
}

static void ShowOneOf(const Ref<Object>& target, const Ref<Object>& otherwise, bool isReached) {
    if (target) target->SetActive(isReached);
    if (otherwise) otherwise->SetActive(!isReached);
}

namespace GameFlow {

void Item_CollectedBase::OnFirstFrame() {
    // If enough was found before the scene opened, no news can change the picture, so nothing is
    // registered.
    if (!iteminfo.IsReachedCollect(useCount))
        ItemManager::eventOnCollect.Add(*this,
                                        [this](auto* item, const std::string& markId) { OnCollected(item, markId); });
    OnRefresh(iteminfo.IsReachedCollect(useCount));
}
void Item_CollectedBase::OnCollected(const ModelCollection* item, const std::string& markId) {
    if (IsMeant(iteminfo, item, markId)) OnRefresh(iteminfo.IsReachedCollect(useCount));
}

void Item_UsedBase::OnFirstFrame() {
    isLoginEvent = true;
    // Registered before the first Check, because that may already call LogoutEvent, which needs
    // the valid number.
    listening =
        ItemManager::eventOnUse.Add(*this, [this](auto* item, const std::string& markId) { Check(item, markId); });
    Check(iteminfo.model(), iteminfo.markId());
}
void Item_UsedBase::Check(const ModelCollection* item, const std::string& markId) {
    if (!IsMeant(iteminfo, item, markId)) return;
    bool isReached = iteminfo.IsReachedUse(useCount);
    OnRefresh(isReached);
    if (isReached) LogoutEvent();
}
void Item_UsedBase::LogoutEvent() {
    // Check and OnDestroy both end up here; the exchange lets only the first call remove the
    // listener.
    if (std::exchange(isLoginEvent, false)) ItemManager::eventOnUse.Remove(listening);
}

void Item_CollectedViewer::OnRefresh(bool isReached) { ShowOneOf(goTarget, offGoTarget, isReached); }

void Item_LaidView::OnFirstFrame() {
    // Any item's news leads to a refresh, without IsMeant: asking again for an unrelated item just
    // gives the same answer.
    ItemManager::eventOnUse.Add(*this, [this](auto*, const std::string&) { Refresh(); });
    ItemManager::eventOnRecove.Add(*this, [this](const std::string&) { Refresh(); });
    Refresh();
}
void Item_LaidView::Refresh() { ShowOneOf(goTarget, offGoTarget, iteminfo.IsReachedUse(1)); }

}  // namespace GameFlow

void Item_UsedView::OnRefresh(bool isReached) { ShowOneOf(goTarget, offGoTarget, isReached); }

void QvTool::Fsm::Item_UsedView_Token::OnFirstFrame() {
    auto icon = GameFlow::ItemManager::GetTokenRefCollection(iteminfo.collectionId).uiIcon;
    if (spriteRenderer) spriteRenderer->sprite = icon;
    Item_UsedView::OnFirstFrame();
}

REGISTER(GameFlow::Item_CollectedViewer)
REGISTER(GameFlow::Item_LaidView)
REGISTER(GameFlow::Item_UsedEvent)
REGISTER(Item_UsedView)
REGISTER(QvTool::Fsm::Item_UsedView_Token)
