#pragma once
#include <string>
#include <vector>

#include "engine/data/scenes.h"
#include "engine/machine/machine.h"
#include "engine/maths/curve.h"
#include "progress/journey.h"
#include "progress/season.h"
#include "tool_core/time/game_clock.h"
#include "ui/questions.h"

namespace GameFlow {
class LoadingSeasonBar;
class LoadingTextTip;
}  // namespace GameFlow

/// Takes the player from one scene to another: the menu, the seasons. One journey at a time. Its loading screen covers
/// the way, and a season waits behind that until the player taps.
///     LoadingManager::instance()->SyncLoadScene(Season::Spring);
/// It is made from templates/loading by its first use and stays for the run. Where there is no such template it travels
/// without a screen, and without any wait.
class LoadingManager : public Component, public Journey {
public:
    // Two states each, which call back when they are done: the requested one covers the window, "End" uncovers it.
    Ref<engine::Machine> fsmCtrl;
    Ref<Object> goParent;  ///< The loading screen. It is on from the request until it has shown the new scene.

    // The bar follows the load, but never faster than one of the curves allows: the elapsed part of the time, and how
    // far the bar may be. It moves on to its end once the curve has come to 1.
    float minLoadTime = 3;
    std::vector<engine::Curve> loadTimeCurves;
    float lastShowBarTime = 0.5f;
    Ref<Object> goParentBar;
    Ref<GameFlow::LoadingSeasonBar> prbBarMobile, prbBarOther;
    Ref<GameFlow::LoadingTextTip> tip;
    Ref<QvSystem::UICommonPopupPanel> prbCommonPopupPanel, prbCommonPopupPanelPC;

    static inline std::string CurrentLoadSceneKey;  ///< Of the latest request.
    static inline StaticEvent<> onShowDone;         ///< The new scene is in full sight.

    static Ref<LoadingManager> instance();
    static bool HasInstance() { return bool(mInstance); }
    static void EditorSetScene(const std::string& key);  ///< A season was opened without a journey.

    // Refused during another journey, and where there is no such scene: then nothing changes. GlobalParams know the
    // scene behind a season's name or another key. Without a state nothing covers the old scene.
    void SyncLoadScene(Season);
    void SyncLoadScene(const std::string& nameKey, const std::string& state = "Begin");

    bool IsLoadingWithSync() const { return isLoading; }
    bool IsSudden() const { return isSudden; }  ///< Nothing has covered the old scene.
    bool IsLoading() const { return goParent && goParent->Active(); }
    bool CanEnterSyncScene() const { return curProgress >= heldProgress; }
    bool IsWaitingForTap() const { return canClickBg; }
    bool IsEntering() const { return async && async->allowActivation; }  ///< The new scene may come.
    bool IsEditorScene() const { return false; }
    const std::string& GetPreLoadName() const { return preLoadName; }
    void EnterSyncScene();
    void OnClickContinue();  ///< The tap that a season waits for.
    void RefreshLastState() { DoFinishPercent(); }

    Ref<QvSystem::UICommonPopupPanel> prbPanel() const;
    Ref<QvSystem::UICommonPopupPanel> OpenCommonPopup();

    void OnCreate() override;

private:
    static constexpr float heldProgress = 0.9f;  // of a scene that is complete but not live
    static inline Ref<LoadingManager> mInstance;

    bool Accept(const std::string& nameKey);
    void Travel(const std::string& state);
    Routine Load();
    Routine LeaveOldScene();
    Routine FollowProgress();
    Routine WaitBehindTheScreen();
    bool IsTapped();
    float GetLimitProgress() const;
    void SetBar(float percent);
    void DoLastBarShow();
    void DoFinishPercent();
    void Async_completed();
    void LoadingShowDone();
    void SwitchInput(bool on);

    std::string preLoadName, curLoadName;  // the scene being left, and the one being played or loaded
    float curProgress = 0;
    Ref<GameFlow::LoadingSeasonBar> bar;
    std::shared_ptr<engine::SceneLoad> async;
    QvTimeCount curTimeCount;
    double curLimitProgressStartTime = 0;
    const engine::Curve* curLimitCurve = nullptr;
    bool isLoading = false, isSudden = false, canClickBg = false, tookInput = false, isUncovering = false;
    DESCRIBE(LoadingManager, (Component),
             (fsmCtrl, goParent, lastShowBarTime, minLoadTime, loadTimeCurves, goParentBar, prbBarMobile, prbBarOther,
              tip, prbCommonPopupPanel, prbCommonPopupPanelPC, EnterSyncScene, OnClickContinue, RefreshLastState,
              OpenCommonPopup, IsLoading, CanEnterSyncScene, GetPreLoadName, EditorSetScene))
};
