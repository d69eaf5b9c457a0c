#pragma once
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "engine/ui/selectable.h"
#include "tool_core/scene/singleton.h"

namespace GameFlow {

/// The two faces of the main menu: its buttons, or the way to log in. Author both of them off; one comes when it is
/// known who is there. Put `menuParent` above UIMainMenu's goParentButtons, which come and go with windows.
class TapMainMenu : public Singleton<TapMainMenu> {
public:
    Ref<Object> menuParent, goLogin;

    void Logined() { ShowFace(true); }
    void NoLogin() { ShowFace(false); }
    void OnEnter() { ShowFace(true); }
    void RefreshUI();
    void OnFirstFrame() override;

private:
    void ShowFace(bool menu);
    DESCRIBE(TapMainMenu, (Singleton<TapMainMenu>), (menuParent, goLogin, Logined, NoLogin, OnEnter, RefreshUI))
};

/// Logs in, once the player has agreed, and shows what he agrees to.
class UIStoreLoginPanel : public Component {
public:
    Ref<engine::Toggle> toggleAgr;
    Ref<engine::Button> btnLogin;         ///< Dead until that is on.
    Ref<engine::CanvasGroup> loginGroup;  ///< Dead while a log-in runs.
    Ref<Object> goAg_PriPanel;            ///< Holds two pages:
    std::vector<Ref<Object>> gosAgreement, gosPrivate;

    bool CheckCanLogin() const { return !toggleAgr || toggleAgr->Checked(); }
    void OnClickLogin();
    void OnLoginFailed(const std::string& message);
    void OnLogout() { SetInteractable(true); }
    void OpenUserAgreement() { OpenPage(true); }
    void OpenPrivate() { OpenPage(false); }
    void CloseAgAndPri();
    void OnFirstFrame() override;

private:
    void SetInteractable(bool);
    void OpenPage(bool agreement);
    DESCRIBE(UIStoreLoginPanel, (Component),
             (toggleAgr, btnLogin, loginGroup, goAg_PriPanel, gosAgreement, gosPrivate, OnClickLogin, OnLoginFailed,
              OnLogout, OpenUserAgreement, OpenPrivate, CloseAgAndPri))
};

/// The window that shows who is logged in, and logs him out.
class UIStoreUserPanel : public Component {
public:
    Ref<engine::RawImage> imgIcon;
    Ref<engine::Text> txtUserId, txtNickname;
    Ref<Object> goRealNameInfo;                      ///< The player's age is known.
    Ref<Object> goLoginedParent, goLoginNeedPanert;  ///< With somebody, and with nobody.
    Ref<Object> goLogoutTipPanel;                    ///< Asks before he is logged out.

    void RefreshPanel();
    void OnClickLoginStorePlatform();
    void OnClickLogoutUser();
    void OnClickLogoutCancel();
    void OnClickLogoutSure();  ///< Out of a season, back to the menu.
    void LogoutDone();
    void OnClickCopy();  ///< Tells of it; a UIBtnCopyText does it.
    void OnFirstFrame() override;
    void OnEnable() override { RefreshPanel(); }

private:
    void ShowAvatar();
    DESCRIBE(UIStoreUserPanel, (Component),
             (imgIcon, txtUserId, txtNickname, goRealNameInfo, goLoginedParent, goLoginNeedPanert, goLogoutTipPanel,
              RefreshPanel, OnClickLoginStorePlatform, OnClickLogoutUser, OnClickLogoutCancel, OnClickLogoutSure,
              LogoutDone, OnClickCopy))
};

/// Shows that something of the player's is on its way.
class UIStoreUserDataLoading : public Component {
public:
    Ref<Object> goParentPanel;
    void OnStart() { goParentPanel->SetActive(true); }
    void OnEnd() { goParentPanel->SetActive(false); }
    DESCRIBE(UIStoreUserDataLoading, (Component), (goParentPanel, OnStart, OnEnd))
};

/// Hands on whether the platform has news for the player.
class MomentNotifyEvent : public Component {
public:
    Event<bool> onNotify;
    void OnNotify(bool has) { onNotify.Raise(has); }
    DESCRIBE(MomentNotifyEvent, (Component), (onNotify, OnNotify))
};

BOOST_DEFINE_ENUM_CLASS(PlatformOffer, Account, StorePage, MakerPage)

/// Its object is there only if what it leads to exists.
class ShownWithOffer : public Component {
public:
    PlatformOffer offer = PlatformOffer::Account;
    void OnCreate() override;
    DESCRIBE(ShownWithOffer, (Component), (offer))
};

}  // namespace GameFlow
