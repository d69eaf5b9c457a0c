/*
 * Runs the stone in the scene and the window in which its tokens are laid. A click or a drop on
 * TapOpenStonePanel opens the window, or the season's end if the tokens are all laid, and hands
 * over the farewell machine, the end panel's prefab and any token brought along. OnFinished marks
 * the window and closes it after a while; OnDisable then leads to CheckFinishPanel, which starts
 * the farewell or opens the end.
 */
#include "front_end/symbol_stone.h"

#include "engine/names/register.h"
#include "front_end/solar_term_title.h"
#include "front_end/status_display.h"
#include "input/mode_listeners.h"
#include "scene_play/flow_manager.h"
#include "scene_play/item_bar.h"
#include "tool_core/time/launchers.h"
#include "ui/popup_windows.h"

using QvTool::UIPopupWindowCtrl;

// ---- the window -----------------------------------------------------------------------------------------------------

/// The tokens lie ready. Keys begin on the first hollow that is still empty.
void UIStonePanel_v2::OnEnable() {
    // Runs backwards because each token goes to the front: with six, index 5 is put first and
    // index 0 last, so the bar reads 0 to 5.
    if (auto bar = UIItemCtrl::instance)
        for (int index = int(tokenInfos.size()); index-- > 0;)
            bar->PutFirst(GameFlow::ItemManager::GetTokenRefCollection(index).name);
    auto start = object().Get<GameInput::GameInputDefaultSelect>();
    for (int index = 0; auto& place : tokenInfos) {
        auto* token = GameFlow::ItemManager::GetTokenRefCollection(index++).model();
        auto button =
            place.onDropItem ? place.onDropItem->object().GetBelow<engine::Button>(engine::Search::All) : nullptr;
        if (start && button && token && !token->IsUsed()) return void(start->goTarget = button->object());
    }
}

void UIStonePanel_v2::OnFirstFrame() {
    countItem->SetKey(CountItem::CUR_TOKEN_DROP_KEY());
    countItem->SetEnabled(true);
    for (int index = 0; auto& place : tokenInfos) {
        auto token = GameFlow::ItemManager::GetTokenRefCollection(index++);
        // Slot and view get the same id, and both before they are switched on.
        place.onDropItem->iteminfo.collectionId = place.usedView->iteminfo.collectionId = token.name;
        place.onDropItem->SetEnabled(true);
        place.usedView->SetEnabled(true);
        place.imgEmpty->sprite = place.imgReal->sprite = token.uiIcon;
    }
    object().Add<UIUseItemPanel>();
}

void UIStonePanel_v2::Lay(const std::string& token) {
    Start([this, token]() -> Routine {
        co_await RealSeconds(0.6f);
        // An id that fits no hollow lays nothing, so a brought item that is no token does no harm
        // to the count.
        for (auto& place : tokenInfos)
            if (place.onDropItem->iteminfo.collectionId == token) place.onDropItem->DoDropItem(true);
    });
}

void UIStonePanel_v2::OnFinished() {
    UIFlowTipCtrl::ShowFinish();
    // Set before the window can close, since CheckFinishPanel reads it afterwards, whoever closes
    // the window.
    needOpenFinishedTip = true;
    Start([this]() -> Routine {  // the player sees the full stone, unless he closes it himself
        co_await RealSeconds(2);
        UIPopupWindowCtrl::HideWindow(object());
    });
}

/// The season's end waits until this window has gone. Its scene may go with it.
void UIStonePanel_v2::OnDisable() {
    QvTool::QvExtension::LaunchForEndOfFrame(*this, [self = Ref(*this)] {
        if (self) self->CheckFinishPanel();
    });
}
void UIStonePanel_v2::CheckFinishPanel() {
    // Reading the mark also clears it: an unfinished window closes without consequence, and a
    // finished one opens the end once.
    if (!std::exchange(needOpenFinishedTip, false)) return;
    farewell ? farewell->SetState("Begin") : ShowFinishedTip();
}
void UIStonePanel_v2::ShowFinishedTip() { UIPopupWindowCtrl::OpenDialogByPrefab(prbFinishSeasonPanel); }
void UIStonePanel_v2::OnClickBackToMenu() { FlowManager::instance()->BackToMenu(); }

// ---- the stone ------------------------------------------------------------------------------------------------------

Ref<GameFlow::UIFinishSeasonPanel> TapOpenStonePanel::prbFinishPanel() const {
    auto display = UIMainPanel::instance();
    return display ? display->prbFinishPanel : nullptr;
}
void TapOpenStonePanel::HandleDrop(engine::PointerEvent& event) {
    // A release counts if an item is held and this very pointer brought it; then it does the same
    // as a click.
    if (UIItem::lastItem() && GameInput::Hand::IsPressed() && GameInput::Hand::IsBroughtBy(event.pointer))
        OnPointerClick();
}
bool TapOpenStonePanel::IsOffered() const {
    auto held = UIItem::lastItem();
    return held && held->model->IsToken();
}
void TapOpenStonePanel::OnPointerClick() {
    auto held = UIItem::lastItem();
    // Empty when the hand is empty: a plain click opens the window and lays nothing.
    brought = held ? held->model->templateID : "";
    soundOnClick.Play();
    CountItem::IS_DROPED_CURTOKENS() ? OpenFinishPanel() : OpenStonePanel();
}
void TapOpenStonePanel::OpenStonePanel() {
    auto panel = UIPopupWindowCtrl::OpenDialogByPrefab(prbPanel);
    if (!panel) return;
    panel->prbFinishSeasonPanel = prbFinishPanel();
    panel->farewell = farewell;
    // Emptied as it is passed on, because OpenStonePanel can also be called without a click and
    // would lay the old token again.
    if (!brought.empty()) panel->Lay(std::exchange(brought, {}));
}
void TapOpenStonePanel::OpenFinishPanel() { UIPopupWindowCtrl::OpenDialogByPrefab(prbFinishPanel()); }

REGISTER(UIStonePanel_v2)
REGISTER(TapOpenStonePanel)
