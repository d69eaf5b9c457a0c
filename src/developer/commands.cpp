/*
 * Each command first makes sure that no main menu exists, then acts on the window or manager it
 * finds and leaves out what is missing. DeveloperKeys polls the keyboard in every update and calls
 * the same static functions as the buttons, but only while UIMainPanel::DebugKey is set. The hint
 * key goes straight to HintManager, without the question about the menu.
 */
#include "developer/commands.h"

#include "engine/names/register.h"
#include "front_end/main_menu.h"
#include "front_end/status_display.h"
#include "input/cursor.h"
#include "input/input.h"
#include "presentation/popup_blur.h"
#include "puzzles/framework/panel.h"
#include "scene_play/bubbles.h"
#include "scene_play/game_elements.h"
#include "scene_play/hints.h"

using QvTool::Input;

namespace GameFlow {

/// Puzzles are tried out in rooms, too, so it isn't only seasons.
static bool IsPlaying() { return !UIMainMenu::HasInstance(); }

void GMButtonEvents::FinishPuzzle() {
    // A window whose object carries no PuzzlePanelBase gives null in the next line, just as no
    // window does, so DoFinished is reached only for a puzzle.
    auto window = IsPlaying() ? QvTool::UIPopupWindowCtrl::CurrentWindow() : nullptr;
    if (auto puzzle = window ? window->object().Get<Puzzle::PuzzlePanelBase>() : nullptr) puzzle->DoFinished();
}

void GMButtonEvents::ToggleBubbles() {
    if (IsPlaying() && BubbleManager::HasInstance()) BubbleManager::instance()->GM_ToggleBubbles();
}

void GMButtonEvents::ToggleEffectCamera() {
    if (IsPlaying() && PopupSetCameraEffect::instance) PopupSetCameraEffect::instance->ToggleNoEffectCamera();
}

void GMButtonEvents::ToggleElementAndCursor() {
    if (!IsPlaying()) return;
    // The new state is worked out once, before Show or Hide runs, so that bars and cursor go the
    // same way: with the flag true, both are hidden.
    bool shows = !UIGameElement::GlobalStateIsShow;
    shows ? UIGameElement::Show() : UIGameElement::Hide();
    if (!QvTool::CursorManager::HasInstance()) return;
    auto cursor = QvTool::CursorManager::instance();
    shows ? cursor->ShowCurrent() : cursor->HideCurrent();
}

void DeveloperKeys::OnUpdate() {
    if (!UIMainPanel::DebugKey) return;
    // Each match returns, so one update runs one command at most: with O and B pressed together,
    // only O counts.
    if (Input::GetKeyDown("o")) return GMButtonEvents::ToggleElementAndCursor();
    if (Input::GetKey("leftCtrl") && Input::GetKeyDown("f")) return GMButtonEvents::FinishPuzzle();
    if (Input::GetKeyDown("b")) return GMButtonEvents::ToggleBubbles();
    if (Input::GetKeyDown("n")) return GMButtonEvents::ToggleEffectCamera();
    if (Input::GetKeyDown("h") && HintManager::HasInstance()) HintManager::instance()->GMNextHint();
}

REGISTER(GameFlow::GMButtonEvents)
REGISTER(GameFlow::DeveloperKeys)

}  // namespace GameFlow
