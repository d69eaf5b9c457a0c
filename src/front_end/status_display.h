#pragma once
#include "front_end/collection_book.h"
#include "front_end/options_panel.h"
#include "front_end/season_end.h"
#include "input/common_controls.h"
#include "scene_play/game_elements.h"
#include "scene_play/hint_panel.h"

/// The status display of a season, on its canvas: what its buttons and the keys of play open. While a window is open,
/// its elements stay away; in a new game they come some seconds after the prologue.
class UIMainPanel : public Singleton<UIMainPanel> {
public:
    Ref<UIGameElement> topElement;  ///< The bar with the buttons. While it is away, keys open nothing either...
    Ref<GameInput::UIGamePauseButton> pauseButton;  ///< ...but the pause, where a game in the scene leaves it standing.
    Ref<Object> goBtnCollection;                    ///< Comes with the first solar term.
    Ref<GameFlow::UICollectionPanel> prbCollection;
    Ref<GameFlow::UIOptionsPanel> prbOptions;
    Ref<GameFlow::UIHintPanel> prbHint;
    Ref<GameFlow::UIFinishSeasonPanel> prbFinishPanel;

    void OnClickHint();
    void OnClickPause();
    void OnClickPauseGuide();
    void OnClickIllustration();
    void OnClickAchievement();
    void SetTopElementState(bool showState, bool pauseStateForceClick, float delayPauseState);
    void ToLoading();  ///< To the main menu.
    void PickDownCurrentItem();
    bool CanClickPause() const;
    static bool GlobalShowState();  ///< No window is open.
    static inline bool DebugKey = false;  ///< Testers have their keys. Only what they lay over the game sets it.

    void OnFirstFrame() override;

private:
    Routine SetUpElements();
    void OnFlowIndex(int index);
    void OnMissionState();
    bool CanOpen() const { return topElement && topElement->IsEnter(); }
    Ref<GameFlow::UIOptionsPanel> OpenOptions();
    Ref<GameFlow::UICollectionPanel> OpenCollection();

    int missionListener = 0, flowListener = 0;
    DESCRIBE(UIMainPanel, (Singleton<UIMainPanel>),
             (topElement, pauseButton, goBtnCollection, prbCollection, prbOptions, prbHint, prbFinishPanel, OnClickHint,
              OnClickPause, OnClickPauseGuide, OnClickIllustration, OnClickAchievement, SetTopElementState, ToLoading,
              PickDownCurrentItem))
};

/// On a window that leaves the status display where it is.
class UIHideGameElement : public Component {
public:
    bool NeedHide() const { return object().ActiveInScene(); }
    void OnEnable() override;
    void OnDisable() override;

private:
    int listening = 0;
    DESCRIBE(UIHideGameElement, (Component), ())
};

/// Buttons that make the player's progress forget.
class UIClearPanel : public Component {
public:
    void OnClickClear();  ///< All seasons.
    void OnClickAchievement();
    DESCRIBE(UIClearPanel, (Component), (OnClickClear, OnClickAchievement))
};
