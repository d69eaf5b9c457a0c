#pragma once
#include "engine/machine/machine.h"
#include "front_end/options_panel.h"
#include "progress/flow_data.h"
#include "ui/buttons.h"
#include "ui/popup_windows.h"
#include "ui/questions.h"

namespace GameFlow {

class UITermsPanel;

/// What is played before a new game. Its machine begins in "Begin" and calls CallEnd in the end.
class UINewGameHead : public Component {
public:
    Ref<engine::Machine> fsmCtrl;
    Event<> onEndCall;

    void CallEnd() { onEndCall.Raise(); }
    void OnFirstFrame() override;
    DESCRIBE(UINewGameHead, (Component), (fsmCtrl, onEndCall, CallEnd))
};

/// All that the main menu can do; its buttons are wired to it:
///     {"engine.Button": {"onClick": [{"on": "Main menu", "call": "OnClickContinueGame"}]}}
/// The buttons step back while a window is open, and for good once a season is on its way.
class UIMainMenu : public Singleton<UIMainMenu> {
public:
    using Button = Ref<engine::Button>;
    using Question = Ref<QvSystem::UICommonPopupPanel>;
    using Window = Ref<QvTool::UIPopupWindowPanel>;

    Ref<Object> goParentButtons;
    Ref<Object> goFirstButtons;
    Button btnNewName, btnContinue, btnSeasonSelect, btnMiniGame, btnAbout, btnOptions;
    Ref<Object> goSecondButtons;  ///< The choice of a season, with its four buttons:
    std::vector<Button> btnsSeasonSelect;
    Question pnlLoadSeasonTipMobile, pnlLoadSeasonTipPC;  ///< OK goes on in a season, cancel begins it anew.
    Ref<Object> goTermsSelect;
    Ref<QvSystem::TapOpenCommonPopupPanel> tapOpenCommonPanel;  ///< Asks before a new game replaces the old one.
    Ref<UIOptionsPanel> prbOptions;
    Ref<Object> prbAbout, prbMinigame;
    Ref<UINewGameHead> prbNewGameHead;
    Ref<UITermsPanel> prbTermsPanel;

    static FlowData& Data() { return FlowData::instance(); }
    static bool HasGameData() { return Data().HasGameData(); }
    static bool CanSelectSolarTerms();
    static bool HasScene(Season);  ///< What isn't there yet counts as locked.
    static bool CanSelectSeason(Season season) { return Data().CanSelectSeason(season) && HasScene(season); }
    static bool IsBusy();    ///< A scene is on its way: no progress is touched any more.
    static bool CanBegin();  ///< Not then, nor before the player has entered the game.
    static void Refuse(Ref<Object> locked, Season);  ///< It says why: locked, or not told yet.
    Question pnlLoadSeasonTip() const;

    void RefreshState();     ///< What there is to choose.
    void RefreshSelected();  ///< For a gamepad.

    void OnClickNewGame();
    void DoTipNewGame();
    void OnClickNewGameOK();
    void OnClickCancelNewGame();
    void DoNewGame();
    void OnGameHeadShowDone();
    void OnClickContinueGame();
    void OnClickToSecondButtons();
    void OnClickToFirstButtons();
    void OnClickSeason(int index);  ///< 0 is spring.
    void OnClickSeasonButtonContinue();
    void OnClickSeasonWithRestart();
    void DoScene(Season);

    void OnClickMiniGame();
    void OnClickOptions();
    void OnClickDeveloperInfo();
    void OnClickTermsSelect();
    void OnClickQuit();
    void SetCursorState(bool active);

    void Init() override;
    void OnFirstFrame() override;

private:
    void OnWindowChange(Window current);
    static void ChangeTo(Season);  ///< Each season's progress waits while another one is played.
    Window Open(Ref<Object> prb, Ref<Object> button);
    Ref<Object> FirstChoice() const;
    std::vector<Window> heard;      // windows that tell when they close
    Ref<Object> lastNeedSelectBtn;  // the button that a gamepad comes back to
    Season selectSea = Season::Spring;
    bool dontShowButtons = false;
    DESCRIBE(UIMainMenu, (Singleton<UIMainMenu>),
             (goParentButtons, goFirstButtons, btnNewName, btnContinue, btnSeasonSelect, btnMiniGame, btnAbout,
              btnOptions, goSecondButtons, btnsSeasonSelect, pnlLoadSeasonTipMobile, pnlLoadSeasonTipPC, goTermsSelect,
              tapOpenCommonPanel, prbOptions, prbAbout, prbMinigame, prbNewGameHead, prbTermsPanel, RefreshState,
              RefreshSelected, OnClickNewGame, DoTipNewGame, OnClickNewGameOK, OnClickCancelNewGame, DoNewGame,
              OnGameHeadShowDone, OnClickContinueGame, OnClickToSecondButtons, OnClickToFirstButtons, OnClickSeason,
              OnClickSeasonButtonContinue, OnClickSeasonWithRestart, DoScene, OnClickMiniGame, OnClickOptions,
              OnClickDeveloperInfo, OnClickTermsSelect, OnClickQuit, SetCursorState))
};

/// Marks the button of the mini games while there are some that the player hasn't seen there.
class UIBtnMiniGame : public Component, public engine::PointerClickHandler, public engine::SubmitHandler {
public:
    Ref<Object> goUnreadMessage;

    void OnFirstFrame() override;
    void HandlePointerClick(engine::PointerEvent&) override { MarkAsSeen(); }
    void HandleSubmit(engine::PointerEvent&) override { MarkAsSeen(); }
    void OnReaded() {}

private:
    void MarkAsSeen();
    DESCRIBE(UIBtnMiniGame, (Component), (goUnreadMessage, OnReaded))
};

/// A click here goes straight into a season, open or not, and leaves all progress as it is: for places where things are
/// tried out.
class UIBtnSeasonNew : public Component, public engine::PointerClickHandler {
public:
    Season season = Season::Spring;

    void HandlePointerClick(engine::PointerEvent&) override;
    DESCRIBE(UIBtnSeasonNew, (Component), (season))
};

/// A red point until its button was clicked once. Whoever has something new to tell raises the value.
class UISeasonRedPoint : public QvTool::UIButtonBase {
public:
    int targetValue = 1;
    Ref<Object> goRedPoint;

    void OnFirstFrame() override;
    void OnClick() override;
    DESCRIBE(UISeasonRedPoint, (UIButtonBase), (targetValue, goRedPoint))
};

}  // namespace GameFlow
