/*
 * Switches a window between its settings page and its guide page and keeps cursor, pointer lock
 * and gamepad selection in line with what is shown. mTab holds the page on display and mSelect the
 * lit mark. Opening sets both at once through DoOptionsTab or DoGuideTab, while a click goes
 * through the machine and shows the page in its callback. Both ways end in ShowPage, which also
 * renews the default selection.
 */
#include "front_end/options_panel.h"

#include "audio/sound_manager.h"
#include "engine/application/application.h"
#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/ui/navigation.h"
#include "fsm_actions/state_machines.h"
#include "input/cursor.h"
#include "progress/journey.h"
#include "tool_core/time/launchers.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"

using engine::application, GameInput::GameInputManager, QvTool::UIPopupWindowCtrl;

namespace GameFlow {

void UIOptionsPanel::OnCreate() {
    for (auto& page : {goOptions, goGuide})
        if (page) page->SetActive(false);
}

void UIOptionsPanel::OnDisable() {
    ShowCursor();
    // The volume is saved when the window goes away; the check for an instance matters because
    // this can also run while the managers are being taken down.
    if (QvTool::SoundManager::HasInstance()) QvTool::SoundManager::SaveVolume();
}

void UIOptionsPanel::DoOptionsTab() {
    ShowPage(goOptions);
    QvTool::QvExtension::ShowInstead(mSelect, goSelectedSetting);
    if (tweenPosArrow) tweenPosArrow->ResetToEnd();
}
void UIOptionsPanel::DoGuideTab() {
    ShowPage(goGuide);
    QvTool::QvExtension::ShowInstead(mSelect, goSelectedGuide);
    if (tweenPosArrow) tweenPosArrow->ResetToStart();
}

void UIOptionsPanel::OnClickToggleTab() { mTab == goOptions ? OnClickGuideTab() : OnClickOptionsTab(); }
void UIOptionsPanel::OnClickOptionsTab() { SwitchTo(goOptions, goSelectedSetting, "OnTabSetting"); }
void UIOptionsPanel::OnClickGuideTab() { SwitchTo(goGuide, goSelectedGuide, "OnTabGuide"); }

// The mark changes at once but mTab only in the callback, so the old page stays up while the
// machine plays. The gamepad's marker is hidden first and comes back, at its new place, in
// ShowPage. The callback holds a reference that it tests, since the panel may be gone by then.
void UIOptionsPanel::SwitchTo(Ref<Object> page, Ref<Object> mark, const char* state) {
    if (mTab == page) return;
    if (goGamePadTab) goGamePadTab->SetActive(false);
    PM_Extensions::SetState(fsm, state, [self = Ref(*this), page] {
        if (self) self->ShowPage(page);
    });
    QvTool::QvExtension::ShowInstead(mSelect, mark);
}

void UIOptionsPanel::ShowPage(Ref<Object> page) {
    if (mTab != page) {
        QvTool::QvExtension::ShowInstead(mTab, page);
        if (goGamePadTab && tweenPosArrow) {
            goGamePadTab->SetActive(true);
            goGamePadTab->SetLocalPosition(page == goGuide ? tweenPosArrow->from : tweenPosArrow->to);
        }
    }
    DoDefaultSelection();
}

void UIOptionsPanel::DoDefaultSelection() {
    // Three frames pass before the selection is set, so everything is asked again afterwards: the
    // panel may be destroyed, inactive or under another window, or the player may have gone back
    // to the mouse.
    QvTool::QvExtension::LaunchForWaitFrame(*this, 3, [self = Ref(*this)] {
        if (!self || !GameInputManager::NeedsSelection() || !self->object().Active()) return;
        if (!UIPopupWindowCtrl::IsCurrentWindow(self->object())) return;
        bool isGuide = self->mTab == self->goGuide;  // it has no controls, only its tab
        QvTool::QvExtension::SetSelectionToNull();
        QvTool::QvExtension::SetToSelection(isGuide ? self->mSelect->Parent() : self->goGamePadDefaultSelection);
    });
}

void UIOptionsPanel::OnGamePad() {
    GameInput::CursorCtrl::HideCursorWithGamePad();
    DoDefaultSelection();
}
void UIOptionsPanel::ShowCursor() {
    // Outside a season the cursor comes back only for keyboard and mouse; in a season it comes
    // back for every device.
    if (!Journey::CurSceneIsSeason && !GameInputManager::IsKeyMouse()) return;
    if (QvTool::CursorManager::HasInstance()) QvTool::CursorManager::instance()->ShowCurrent();
}
void UIOptionsPanel::OnResolutionChange() {
    bool stays = Journey::CurSceneIsSeason && application->FullScreen();
    application->LockPointer(stays ? engine::PointerLock::Confined : engine::PointerLock::Free);
}

void UIOptionsPanel::OnClickQuit() {
    application->Quit();
    engine::LogInfo("退出游戏");
}
void UIOptionsPanel::Cancel_performed() { UIPopupWindowCtrl::HideCurrent(); }

REGISTER(GameFlow::UIOptionsPanel)

}  // namespace GameFlow
