/*
 * Passes clicks from buttons on to the managers and windows that act on them, and keeps no state
 * of its own.
 */
#include "front_end/common_buttons.h"

#include "engine/application/application.h"
#include "engine/names/register.h"
#include "front_end/account_settings.h"
#include "presentation/popup_blur.h"
#include "progress/analytics.h"
#include "scene_play/flow_manager.h"
#include "scene_play/game_elements.h"
#include "scene_play/item_bar.h"
#include "ui/popup_windows.h"
#include "ui/toasts.h"

void UICommonButtonEvents::OnClickToMenu() {
    FlowManager::instance()->BackToMenu();
    GameFlow::PopupSetCameraEffect::DisableAllAction();
    // The bar is hidden only if there is one, so the button also works in scenes without it.
    if (auto bar = UIItemCtrl::instance) bar->object().SetActive(false);
}
void UICommonButtonEvents::OnClickPlay() { UIGameElement::Show(); }
void UICommonButtonEvents::OnClickCloseCurrentPopPanel() { QvTool::UIPopupWindowCtrl::HideCurrent(); }

// An empty address opens nothing, so a button whose page isn't set stays quiet.
static void OpenPage(const std::string& address) {
    if (!address.empty()) engine::application->OpenAddress(address);
}
void UICommonButtonEvents::OnClickToStore() { OpenPage(GameFlow::AccountSettings::Get().StorePage); }
void UIBtnOpenUrl::OnClick() {
    OpenPage(GameFlow::AccountSettings::Get().MakerPage);
    // The click is reported even when no address is set.
    AnalyticsManager::ClickQvLink();
}

void UITipManager::ShowTip(const std::string& tip) { QvTool::UIPopupTipCtrl::ShowLanguage(tip); }

REGISTER(UICommonButtonEvents)
REGISTER(UIBtnOpenUrl)
REGISTER(UITipManager)
