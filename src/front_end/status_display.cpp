/*
 * Opens the windows of a season's status display and decides when its elements may be seen.
 * Buttons and keys end in the same OnClick methods, which check whether opening is allowed, put a
 * held item back and then open a prefab as a window. OnFirstFrame joins the keys, and
 * SetUpElements answers the elements' global question by whether a window is open. Two listeners
 * wait for the story, one for the first solar term and one for the end of the prologue, and each
 * takes itself off once it has done its work. UIHideGameElement gives its own answer to the global
 * question, and UIClearPanel wipes progress.
 */
#include "front_end/status_display.h"

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "front_end/main_menu.h"
#include "input/gameplay_input.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "progress/season_data.h"
#include "scene_play/flow_manager.h"
#include "scene_play/item_bar.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/launchers.h"
#include "ui/popup_windows.h"

using QvTool::UIPopupWindowCtrl;

// ---- what buttons and keys open -------------------------------------------------------------------------------------

void UIMainPanel::PickDownCurrentItem() {
    if (auto bar = UIItemCtrl::instance) bar->CancelItem();
}

void UIMainPanel::OnClickHint() {
    auto hints = GameFlow::HintManager::HasInstance() ? GameFlow::HintManager::instance() : nullptr;
    if (!CanOpen() || !hints || hints->curCount() < 1) return;
    // Comes after the checks, so that a refused press leaves the item in the player's hand.
    PickDownCurrentItem();
    UIPopupWindowCtrl::OpenDialogByPrefab(prbHint);
}

bool UIMainPanel::CanClickPause() const { return CanOpen() || (pauseButton && pauseButton->isForceClick()); }

Ref<GameFlow::UIOptionsPanel> UIMainPanel::OpenOptions() {
    // The empty answer tells OnClickPause and OnClickPauseGuide that there is no window whose tab
    // they could choose.
    if (!CanClickPause()) return {};
    PickDownCurrentItem();
    return UIPopupWindowCtrl::OpenDialogByPrefab(prbOptions, true, true);
}
void UIMainPanel::OnClickPause() {
    if (auto options = OpenOptions()) options->DoOptionsTab();
}
void UIMainPanel::OnClickPauseGuide() {
    if (auto options = OpenOptions()) options->DoGuideTab();
}

Ref<GameFlow::UICollectionPanel> UIMainPanel::OpenCollection() {
    // The button is asked as well as the bar: the keys reach this method too, and must not open
    // the book before its button has appeared.
    if (!CanOpen() || !goBtnCollection || !goBtnCollection->Active()) return {};
    PickDownCurrentItem();
    return UIPopupWindowCtrl::OpenDialogByPrefab(prbCollection);
}
void UIMainPanel::OnClickIllustration() {
    if (auto book = OpenCollection()) book->OpenIllustration();
}
void UIMainPanel::OnClickAchievement() {
    // Asked of the prefab, before a book is opened that has no such page.
    if (prbCollection && !prbCollection->panelAchievement) return;
    if (auto book = OpenCollection()) book->OpenAchievement();
}

// ---- coming and going -----------------------------------------------------------------------------------------------

bool UIMainPanel::GlobalShowState() { return !UIPopupWindowCtrl::HasWindow(); }

void UIMainPanel::SetTopElementState(bool showState, bool pauseStateForceClick, float delayPauseState) {
    if (topElement) topElement->SetLocalState(showState);
    GameInput::UIGamePauseButton::SetState(pauseStateForceClick, delayPauseState);
}

void UIMainPanel::ToLoading() {
    FlowManager::instance()->BackToMenu();
    if (auto bar = UIItemCtrl::instance) bar->object().SetActive(false);
    object().SetActive(false);
}

/// That of the scene's own story, else of its season.
static bool IsPrologue() {
    // A scene whose prelogId is empty, or one without a FlowManager, falls back on the season's
    // prologue in CollectionData.
    auto story = FlowManager::HasInstance() ? FlowManager::instance() : nullptr;
    return story && !story->prelogId.empty() ? story->IsPrelogFlow() : !CollectionData::instance().IsFinishedPrelog();
}

void UIMainPanel::OnFirstFrame() {
    if (GameInput::GamePlayInput::Controls()) {
        auto& keys = GameInput::GamePlayInput::ActGamePlayButton();
        auto opens = [&](const char* action, void (UIMainPanel::*open)()) {
            // `open` is captured by value, since the parameter is gone by the time a key is
            // pressed.
            keys[action].performed.Add(*this, [this, open](auto&) { (this->*open)(); });
        };
        opens("Illustration", &UIMainPanel::OnClickIllustration);
        opens("PauseGame", &UIMainPanel::OnClickPause);
        opens("PauseGuide", &UIMainPanel::OnClickPauseGuide);
        opens("Hint", &UIMainPanel::OnClickHint);
        opens("Achievement", &UIMainPanel::OnClickAchievement);
    }
    // Stands before the return below, because the elements need their set-up also where the button
    // is there from the start.
    Start(SetUpElements());
    if (!goBtnCollection || FlowData::instance().GetFlowIndex() >= 0) return;
    goBtnCollection->SetActive(false);
    // The scale from which OnFlowIndex brings the button up to 1 in 0.3 seconds.
    goBtnCollection->SetLocalScale({});
    flowListener = FlowData::instance().onFlowIndex.Add(*this, [this](int index) { OnFlowIndex(index); });
}

Routine UIMainPanel::SetUpElements() {
    co_await EndOfFrame();
    // Listeners overwrite the flag instead of combining their answers, so the one that runs last
    // decides. UIHideGameElement writes to the same flag.
    UIGameElement::onGlobalInternalState.Add(*this, [](bool& isShow) { isShow = GlobalShowState(); });
    UIPopupWindowCtrl::LoginWindowPanel(
        *this, [this](auto, auto) { QvTool::QvExtension::LaunchForWaitFrame(*this, 2, UIGameElement::RefreshState); });
    if (IsPrologue())
        missionListener =
            CollectionData::instance().eventOnMission.Add(*this, [this](const std::string&, int) { OnMissionState(); });
}

void UIMainPanel::OnFlowIndex(int index) {
    // The preface has a negative index, too; the listener goes on waiting for the first term.
    if (index < 0) return;
    FlowData::instance().onFlowIndex.Remove(flowListener);
    goBtnCollection->SetActive(true);
    QvTool::QvTweenExtension::QvScaleTo(goBtnCollection, {1, 1, 1}, 0.3f, QvTool::QvCurveType::Popup);
}

/// The countdown goes on wherever the player goes meanwhile.
void UIMainPanel::OnMissionState() {
    // Missions that end during the prologue pass by here. The first event after it removes the
    // listener, so the countdown starts once.
    if (IsPrologue()) return;
    CollectionData::instance().eventOnMission.Remove(missionListener);
    // With a sum of 5, a call at 3 seconds does nothing and the one that reaches 5 shows the
    // elements. The callback captures nothing of this panel, which may be gone by then.
    StaticQvTimeCount::DoQvTimeCount(QvTime::instance(), 5, [](float time, float sum) {
        if (time >= sum) UIGameElement::Show();
    });
}

// ---- companions -----------------------------------------------------------------------------------------------------

void UIHideGameElement::OnEnable() {
    // Despite its name, a true NeedHide keeps the elements shown: it is written straight into
    // isShow.
    listening = UIGameElement::onGlobalInternalState.Add(*this, [this](bool& isShow) { isShow = NeedHide(); });
    UIGameElement::RefreshState();
}
void UIHideGameElement::OnDisable() {
    // Removed before the refresh, or this window's answer would still count in it.
    UIGameElement::onGlobalInternalState.Remove(listening);
    UIGameElement::RefreshState();
}

void UIClearPanel::OnClickClear() {
    CollectionData::instance().ClearData();
    FlowData::instance().ClearData();
    SeasonData::instance().ClearData();  // or an old season would wait at the end of the new spring
    // Saving follows the clearing of all three, and the menu is refreshed last, so that it reads
    // the emptied progress.
    FlowManager::SaveSceneData();
    if (GameFlow::UIMainMenu::HasInstance()) GameFlow::UIMainMenu::instance()->RefreshState();
}
void UIClearPanel::OnClickAchievement() { QvSystem::AchievementManager::instance()->ResetData(); }

REGISTER(UIMainPanel)
REGISTER(UIHideGameElement)
REGISTER(UIClearPanel)
