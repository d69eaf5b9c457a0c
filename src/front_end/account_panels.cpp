/*
 * Keeps the log-in parts of the interface in step with the account. Events of GameUserManager turn
 * the main menu between its two faces, while the log-in panel and the user panel ask the one
 * StoreSDKManager and get their answers through callbacks. An answer can come after the panel is
 * gone, so those callbacks hold a Ref and test it first. Buttons for offers that don't exist
 * switch their own objects off when they are made.
 */
#include "front_end/account_panels.h"

#include "engine/names/register.h"
#include "front_end/account.h"
#include "front_end/main_menu.h"
#include "progress/journey.h"
#include "scene_play/flow_manager.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"
#include "ui/toasts.h"

using QvTool::UIPopupTipCtrl, QvTool::UIPopupWindowCtrl, QvTool::QvExtension::Show;

namespace GameFlow {

static StoreSDKManager& Account() { return *StoreSDKManager::instance(); }

// ---- the main menu --------------------------------------------------------------------------------------------------

void TapMainMenu::OnFirstFrame() {
    // The listeners stand before anything is asked, so that a log-in which ends at once still
    // finds them.
    GameUserManager::onUserLogin.Add(*this, [this] { Logined(); });
    GameUserManager::onUserLogout.Add(*this, [this] { NoLogin(); });
    GameUserManager::onUserEnter.Add(*this, [this] { OnEnter(); });
    // With somebody there already no log-in is started, and the menu comes at once.
    if (GameUserManager::isEnter || GameUserManager::HasUser()) return ShowFace(true);
    auto show = [self = Ref(*this)](bool menu) {
        if (self) self->ShowFace(menu);
    };
    // The first callback leads to the way to log in, the second to the menu. Until one of them
    // runs, neither face is touched from here.
    Account().AsyncLogin([show] { show(false); }, [show] { show(true); });
}

void TapMainMenu::ShowFace(bool menu) {
    if (UIMainMenu::HasInstance()) UIMainMenu::instance()->RefreshState();
    // The one face goes before the other comes, so that the two are never on together.
    Show(menu ? goLogin : menuParent, false);
    Show(menu ? menuParent : goLogin, true);
}
void TapMainMenu::RefreshUI() { ShowFace(GameUserManager::HasUser()); }

// ---- logging in -----------------------------------------------------------------------------------------------------

void UIStoreLoginPanel::OnFirstFrame() {
    GameUserManager::onUserLogout.Add(*this, [this] { OnLogout(); });
    auto follow = [this] {
        if (btnLogin) btnLogin->interactable = CheckCanLogin();
    };
    // Sets the button from the toggle as it stands now; the listener below does the same after
    // each change. Without a toggle CheckCanLogin says yes, and the button is live from the start.
    follow();
    if (toggleAgr) toggleAgr->onChange.Add(*this, [follow](bool) { follow(); });
}
void UIStoreLoginPanel::SetInteractable(bool is) {
    if (loginGroup) loginGroup->interactable = is;
}

void UIStoreLoginPanel::OnClickLogin() {
    // Asked again here, because btnLogin may be unset, and then nothing has made the button dead.
    if (!CheckCanLogin()) return;
    // Stops a second log-in while this one runs. A failure unlocks the group through
    // OnLoginFailed; after a success it stays locked until onUserLogout calls OnLogout.
    SetInteractable(false);
    Account().LoginToStorePlatform({}, [self = Ref(*this)](auto& message) {
        if (self) self->OnLoginFailed(message);
    });
}
void UIStoreLoginPanel::OnLoginFailed(const std::string& message) {
    SetInteractable(true);
    UIPopupTipCtrl::ShowTip(message);
}

// Both pages share one panel. Each call sets the parts of both, so it doesn't matter which page
// was open before.
void UIStoreLoginPanel::OpenPage(bool agreement) {
    Show(goAg_PriPanel, true);
    for (auto& part : gosAgreement) Show(part, agreement);
    for (auto& part : gosPrivate) Show(part, !agreement);
}
void UIStoreLoginPanel::CloseAgAndPri() { Show(goAg_PriPanel, false); }

// ---- who is logged in -----------------------------------------------------------------------------------------------

void UIStoreUserPanel::OnFirstFrame() {
    // RefreshPanel takes the picture there is at that moment; this event brings one that arrives
    // later.
    StoreSDKManager::onAvatar.Add(*this, [this] { ShowAvatar(); });
}
void UIStoreUserPanel::ShowAvatar() {
    if (!imgIcon) return;
    imgIcon->texture = Account().Avatar;
    imgIcon->uv = {0, 1, 1, -1};  // it begins at the top, unlike what cameras draw
    imgIcon->SetEnabled(bool(imgIcon->texture));
}

// Runs each time the panel is enabled, and again after a log-in started from it. Without a
// platform user the id comes from GameUserManager instead.
void UIStoreUserPanel::RefreshPanel() {
    bool hasUser = Account().HasUser();
    if (txtUserId) txtUserId->text = hasUser ? Account().PlayerObjectId() : GameUserManager::CurUserId();
    if (hasUser) {
        ShowAvatar();
        if (txtNickname) txtNickname->text = Account().NickName();
        // Closes a question about logging out that was left open on an earlier visit.
        Show(goLogoutTipPanel, false);
    }
    Show(goLoginedParent, hasUser);
    Show(goLoginNeedPanert, !hasUser);
    Show(goRealNameInfo, StoreSDKManager::IsRealName());
}

void UIStoreUserPanel::OnClickLoginStorePlatform() {
    if (Account().HasUser()) return;
    auto refresh = [self = Ref(*this)] {
        if (self) self->RefreshPanel();
    };
    Account().LoginToStorePlatform(refresh, {});
}

void UIStoreUserPanel::OnClickLogoutUser() { Show(goLogoutTipPanel, true); }
void UIStoreUserPanel::OnClickLogoutCancel() { Show(goLogoutTipPanel, false); }
// A platform user is logged out through the platform's account. Otherwise there is nothing to log
// out of there, and the user event is raised directly with an empty id.
void UIStoreUserPanel::OnClickLogoutSure() {
    if (Account().HasUser())
        Account().Logout();
    else
        GameUserManager::DoUserEvent(false, "");
    if (Journey::CurSceneIsSeason) FlowManager::instance()->BackToMenu();
    Account().StopAnit();
    UIPopupWindowCtrl::HideAll();
}
void UIStoreUserPanel::LogoutDone() { UIPopupWindowCtrl::HideAll(); }
void UIStoreUserPanel::OnClickCopy() { UIPopupTipCtrl::ShowLanguage("CopyDone"); }

// ---- buttons that lead out of the game ------------------------------------------------------------------------------

void ShownWithOffer::OnCreate() {
    auto& settings = AccountSettings::Get();
    // In the order of PlatformOffer, whose value is the index: MakerPage is 2 and reads the third
    // entry. A new offer needs its entry here at the same place, or the index runs past the end.
    bool exists[] = {Platform().account->IsOffered(), !settings.StorePage.empty(), !settings.MakerPage.empty()};
    if (!exists[int(offer)]) object().SetActive(false);
}

REGISTER(GameFlow::TapMainMenu)
REGISTER(GameFlow::UIStoreLoginPanel)
REGISTER(GameFlow::UIStoreUserPanel)
REGISTER(GameFlow::UIStoreUserDataLoading)
REGISTER(GameFlow::MomentNotifyEvent)
REGISTER(GameFlow::ShownWithOffer)

}  // namespace GameFlow
