#pragma once
#include "engine/object/component.h"

/// What buttons of many scenes do.
class UICommonButtonEvents : public Component {
public:
    void OnClickToMenu();  ///< Out of a season; everything stays as it is.
    void OnClickPlay();    ///< Bars and buttons of the scene come back.
    void OnClickCloseCurrentPopPanel();
    void OnClickToStore();  ///< The game's page in the browser, if account.json has its address: "StorePage".
    void OnClickStoreAccount() {}
    void OnClickStoreMoment() {}
    DESCRIBE(UICommonButtonEvents, (Component),
             (OnClickToMenu, OnClickPlay, OnClickCloseCurrentPopPanel, OnClickToStore, OnClickStoreAccount,
              OnClickStoreMoment))
};

/// Opens the page of those who make the game: "MakerPage" in account.json.
class UIBtnOpenUrl : public Component {
public:
    void OnClick();
    DESCRIBE(UIBtnOpenUrl, (Component), (OnClick))
};

/// Tells something in a short message, by its key.
class UITipManager : public Component {
public:
    void ShowTip(const std::string& tip);
    DESCRIBE(UITipManager, (Component), (ShowTip))
};
