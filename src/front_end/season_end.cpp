/*
 * Runs the window at the end of a season. Creation picks the layout, the first frame counts a
 * finished year if the season is winter, and destruction files winter's data. The buttons lead
 * back to the menu or into DoNextSeason, which files the old season, puts the next one's progress
 * in its place and then starts the journey.
 */
#include "front_end/season_end.h"

#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "front_end/main_menu.h"
#include "front_end/scene_loader.h"
#include "presentation/popup_blur.h"
#include "progress/collection_data.h"
#include "progress/save_coordinator.h"
#include "progress/season_data.h"
#include "progress/statistics_data.h"
#include "scene_play/flow_manager.h"
#include "scene_play/game_elements.h"
#include "scene_play/scene_camera.h"
#include "tool_core/time/launchers.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"
#include "ui/toasts.h"

using QvTool::UIPopupWindowCtrl;
using namespace QvTool::QvExtension;

namespace GameFlow {

bool UIFinishSeasonPanel::IsPlayerSelectSeason() const {
    return StatisticsData::instance().ClearAllSeasons != 0 && FlowData::instance().IsPlayerSelectSeason();
}

void UIFinishSeasonPanel::OnCreate() {
    // Asked before OnFirstFrame raises the count, so the first winter ever finished still gets the
    // normal layout.
    bool isChosen = IsPlayerSelectSeason();
    auto season = FlowManager::CurSeason();
    // Seasons count from 1 and the keys from 0: spring takes keysTitle[0]. A list that is too
    // short makes at() throw.
    if (!isChosen && txtTitle) txtTitle->SetKey(keysTitle.at(std::size_t(season) - 1));
    if (goNormalFlow) goNormalFlow->SetActive(!isChosen);
    if (goPlayerSelector) goPlayerSelector->SetActive(isChosen);
    if (txtDesc && season == Season::Winter) txtDesc->SetKey("FinishSeasonTip2");
    // Winter leads on without a lookup, as no season follows it and its way on is the menu. Any
    // other season needs a scene for the one after it.
    bool leadsOn = season == Season::Winter || UIMainMenu::HasScene(Season(int(season) + 1));
    SetActive(nextObjects, leadsOn);
    Show(goGoodbye, !leadsOn);
}
void UIFinishSeasonPanel::OnEnable() { PopupSetCameraEffect::DisableDepthEffect(); }
void UIFinishSeasonPanel::OnDisable() {
    LaunchForEndOfFrame(*this, [] { PopupSetCameraEffect::EnableDepthEffect(); });  // when it counts as closed
}
void UIFinishSeasonPanel::OnFirstFrame() {
    if (FlowManager::CurSeason() != Season::Winter) return;
    // Remembered until OnDestroy, so winter is filed when the window goes, whichever way it was
    // closed.
    needSaveWinterData = true;
    auto& finished = StatisticsData::instance().ClearAllSeasons;
    finished = finished + 1;
    FlowManager::SaveSceneData();
}
void UIFinishSeasonPanel::OnDestroy() {
    if (needSaveWinterData) SeasonData::instance().SaveWinterData();
}

/// A second press, or one on a window that goes already, would file one season under another's name.
bool UIFinishSeasonPanel::IsLeaving() const {
    return UIMainMenu::IsBusy() || UIPopupWindowCtrl::IsCloseingWindow(object());
}

void UIFinishSeasonPanel::OnClickNext() {
    if (UIPopupWindowCtrl::IsCloseingWindow(object())) return;
    UIPopupWindowCtrl::HideCurrent();
    DoMenu();
}
void UIFinishSeasonPanel::DoMenu() {
    // Asks less than IsLeaving does: OnClickNext has just hidden this window, and a test for
    // closing could refuse the very press that closed it.
    if (UIMainMenu::IsBusy()) return;
    FlowManager::instance()->BackToMenu();
}

void UIFinishSeasonPanel::DoNextSeason() {
    auto season = FlowManager::CurSeason();
    season == Season::Winter ? DoMenu() : DoNextSeason(Season(int(season) + 1));
}

void UIFinishSeasonPanel::DoNextSeason(Season season) {
    if (IsLeaving()) return;
    if (!UIMainMenu::HasScene(season)) return QvTool::UIPopupTipCtrl::ShowLanguage("SeasonClose");
    UIGameElement::Hide();
    FlowManager::instance()->SaveCameraInfo();  // the finished season keeps its view
    auto& seasons = SeasonData::instance();
    // The finished season is filed before either branch below replaces the current progress; the
    // other way round, the next season's would be stored in its place.
    seasons.SaveCurSeason();
    FlowManager::SceneDataSaved();

    auto& story = FlowData::instance();
    story.SetLastSence(season);
    // In the first year a season with stored data is resumed. Once a year has been finished, the
    // next season begins anew even if it has data, and the collection is emptied with it.
    if (StatisticsData::instance().ClearAllSeasons != 0 || !seasons.HasData(season)) {
        CollectionData::instance().ClearData();
        story.BeginAnew(season);
        DynamicManager::SaveNow();  // together, or an interruption would leave this one empty
    } else {
        seasons.LoadToCur(season);
    }
    LoadingManager::instance()->SyncLoadScene(season);
    QvTool::SoundManager::FadeMusic(2, 0, true);
    if (auto camera = RTS_Camera::instance()) {
        camera->SetEnabled(false);
        camera->FadeZPos(2, 15);
    }
}

REGISTER(GameFlow::UIFinishSeasonPanel)

}  // namespace GameFlow
