/*
 * Judges a press by whether the mover's x lies between two edges, tells the caller that loaded the
 * game, then sets the machine's state. TapOpenFishingGame opens the window from its template and
 * turns both answers into events.
 */
#include "puzzles/village/fishing.h"

#include "engine/data/log.h"
#include "engine/data/random.h"
#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "ui/popup_windows.h"

namespace Puzzle {

void FishingCtrl::Begin() { PM_Extensions::SetState(fsm, "Begin"); }

void FishingCtrl::Load(std::function<void()> onSuccess, std::function<void()> onFailed) {
    eventOnSuccess = std::move(onSuccess);
    eventOnFailed = std::move(onFailed);
    Begin();
}

bool FishingCtrl::Check() const { return X(left) <= X(tMover) && X(tMover) <= X(right); }

void FishingCtrl::Success() {
    // Called through a copy, so the callback may itself load new ones.
    if (auto tell = eventOnSuccess) tell();
    PM_Extensions::SetState(fsm, "Success");
}

void FishingCtrl::Failed() {
    if (auto tell = eventOnFailed) tell();
    PM_Extensions::SetState(fsm, "Failed");
}

float FishingCtrl::GetRandomMoveX() const {
    float way = engine::random.Range(moveMinX, moveMaxX);
    // With edges at 100 and 200, a mover at 180 gets a negative way, and one at 120 or exactly 150
    // a positive one.
    return (X(left) + X(right)) / 2 < X(tMover) ? -way : way;
}

void TapOpenFishingGame::OpenPanel() {
    if (!prbPanel) return engine::LogInfo("config or panel is null");
    auto panel = QvTool::UIPopupWindowCtrl::OpenDialogByTemplate(prbPanel);
    if (!panel) return;
    auto heard = [self = Ref(*this)](bool close, Event<> TapOpenFishingGame::*event) {
        return [=] {
            // The window may outlive whoever opened it.
            if (self) self->Tell(close, (*self).*event);
        };
    };
    panel->Load(heard(closeOnSuccess, &TapOpenFishingGame::onSuccessed),
                heard(closeOnFail, &TapOpenFishingGame::onFialed));
}

void TapOpenFishingGame::Tell(bool close, Event<>& event) {
    // Hidden before the event, or a window opened by a listener could be the one that goes.
    if (close) QvTool::UIPopupWindowCtrl::HideCurrent();
    event.Raise();
}

REGISTER(Puzzle::FishingCtrl)
REGISTER(Puzzle::TapOpenFishingGame)

}  // namespace Puzzle
