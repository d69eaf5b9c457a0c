#pragma once
#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "engine/ui/selectable.h"
#include "fsm_actions/object_arrays.h"
#include "progress/season.h"
#include "tool_core/scene/singleton.h"

/// One season in the simple menu: locked, open or finished. A season but spring can be closed for everybody by the
/// global number that is named after it: "SummerOpen", 0.
class UIBtnSeason : public Component {
public:
    static inline bool showColor = false;  ///< The season just finished has yet to say so, once.
    static inline Season curFinishSeason = {};

    Season season = Season::Spring;
    bool isUnlock = false;
    Ref<Object> goLock;
    Ref<engine::Animator> animGray;  ///< "Unlock", "Finish", "Finished"
    Ref<Object> goFinished;          ///< Shows while it says so.
    Ref<engine::Button> button;
    Ref<engine::Image> imgLock, imgUnlock, imgFinish;  ///< What of it the button lights up.

    bool isOpen() const;
    bool IsFinished() const;
    void Refresh();
    void OnClick();
    void FinishAnim();  ///< At the end of "Finish".
    static void SetFinished(Season);
    DESCRIBE(UIBtnSeason, (Component),
             (season, isUnlock, goLock, animGray, goFinished, button, imgLock, imgUnlock, imgFinish, Refresh, OnClick,
              FinishAnim, SetFinished))
};

/// A simple menu: a button for each season.
class UIMainMenuCtrl : public Singleton<UIMainMenuCtrl> {
public:
    std::vector<Ref<UIBtnSeason>> btnSeasons;
    std::string loadName;  ///< The season asked for last.

    void RefreshButtons();
    void BtnToSeason(Season);
    void BtnClearData() { RefreshButtons(); }
    void ToScene() {}
    void Init() override;
    DESCRIBE(UIMainMenuCtrl, (Singleton<UIMainMenuCtrl>), (btnSeasons, RefreshButtons, BtnClearData, ToScene))
};

/// Switches all that belongs to the preview of a season on or off together.
class SeasonManager : public Component {
public:
    std::vector<Ref<Object>> directObjs;
    std::vector<Ref<SetGOArray>> GoArrays;  ///< With them; alone they do nothing.

    void OpenPreSeasonView() { Switch(true); }
    void ClosePreSeasonView() { Switch(false); }

private:
    void Switch(bool active);
    DESCRIBE(SeasonManager, (Component), (directObjs, GoArrays, OpenPreSeasonView, ClosePreSeasonView))
};
