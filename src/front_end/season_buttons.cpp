/*
 * Draws the season buttons of the simple menu and turns a press into a journey. News of a finished
 * season travels through two statics: SetFinished fills them, the menu's Init puts off its first
 * redraw while the flag is up, and the matching button takes the flag down as it plays "Finish". A
 * press goes through the menu to LoadingManager.
 */
#include "front_end/season_buttons.h"

#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/time/launch.h"
#include "front_end/scene_loader.h"
#include "progress/flow_data.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/ui_extensions.h"

using QvTool::QvExtension::Show;

static const bool UNNAMED = engine::AtReset([] {
    UIBtnSeason::showColor = false;
    UIBtnSeason::curFinishSeason = {};
});

bool UIBtnSeason::isOpen() const {
    return season == Season::Spring || GlobalParams::GetInt(engine::EnumName(season) + "Open") != 0;
}
bool UIBtnSeason::IsFinished() const { return FlowData::instance().IsFinishedSeason(season); }
void UIBtnSeason::SetFinished(Season finished) {
    curFinishSeason = finished;
    showColor = true;
}

void UIBtnSeason::Refresh() {
    Show(goLock, !isUnlock);
    animGray->object().SetActive(isUnlock);
    if (!IsFinished()) {
        animGray->Play("Unlock", 0, 0);
        Show(goFinished, false);
        button->target = isUnlock ? imgUnlock : imgLock;
        return;
    }
    // The flag drops with the first showing, so a later Refresh of the same season takes the other
    // branch and plays "Finished".
    if (showColor && curFinishSeason == season) {
        showColor = false;
        animGray->Play("Finish", 0, 0);
        Show(goFinished, true);
    } else {
        animGray->Play("Finished", 0, 1);
    }
    button->target = imgFinish;
}
void UIBtnSeason::FinishAnim() { Show(goFinished, false); }
void UIBtnSeason::OnClick() {
    // Two separate gates: isUnlock belongs to this button, isOpen asks the global number. Refresh
    // looks at isUnlock alone, so the second has to be asked here.
    if (isUnlock && isOpen()) UIMainMenuCtrl::instance()->BtnToSeason(season);
}

void UIMainMenuCtrl::Init() {
    if (UIBtnSeason::showColor)
        engine::CallLater(*this, "RefreshButtons", 1);
    else
        RefreshButtons();
}
void UIMainMenuCtrl::RefreshButtons() {
    for (auto& button : btnSeasons) button->Refresh();
}
void UIMainMenuCtrl::BtnToSeason(Season season) {
    loadName = engine::EnumName(season);
    LoadingManager::instance()->SyncLoadScene(season);
}

void SeasonManager::Switch(bool active) {
    if (directObjs.empty()) return;
    for (auto& thing : directObjs) Show(thing, active);
    for (auto& set : GoArrays) active ? set->ActivateAll() : set->DeactivateAll();
}

REGISTER(UIBtnSeason)
REGISTER(UIMainMenuCtrl)
REGISTER(SeasonManager)
