/*
 * Runs a guessing game over several rows: a row picks at random the weed that counts, its machine
 * leads the round, and one click is then judged right or wrong. The controller counts found rows
 * and wrong choices. With the last row found, the win waits for finishDelay, unless a pause or the
 * end of the program concludes it sooner. Finishing raises the event, gives back camera and
 * display as configured, writes the marks and saves.
 */
#include "puzzles/village/snake.h"

#include "engine/names/register.h"
#include "fsm_actions/state_machines.h"
#include "progress/collection_data.h"
#include "progress/save_coordinator.h"
#include "scene_play/flow_manager.h"
#include "scene_play/game_elements.h"
#include "scene_play/scene_camera.h"
#include "tool_core/lists.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/launchers.h"

using namespace QvTool::QvExtension;

namespace Puzzle {

REGISTER(Puzzle::WeedsSnake)
REGISTER(Puzzle::WeedsSnakeRow)
REGISTER(Puzzle::WeedsSnakeCtrl)

static constexpr LogSwitch WeedsSnakeLog{"WeedsSnakeLog"};

// ---- a row ----------------------------------------------------------------------------------------------------------

void WeedsSnake::OnPointerClick() {
    if (row) row->OnClickWeedsSnake(object());
}

void WeedsSnakeRow::OnCreate() {
    for (auto& weed : weeds) {
        // World positions in the order of weeds; ExitGame pairs the two lists by index.
        poses.push_back(weed->Position());
        weed->Get<WeedsSnake>()->Init(*this);
    }
}

void WeedsSnakeRow::Begin(Ref<WeedsSnakeCtrl> itsCtrl) {
    ctrl = itsCtrl;
    // Clicks count for nothing until EnableInput is called.
    canInput = false;
    // The variables are set before the state, which may read them as soon as it is entered.
    RandomReal();
    PM_Extensions::SetInt(fsm, "switchCount", switchCount);
    PM_Extensions::SetState(fsm, "Begin");
}

void WeedsSnakeRow::RandomReal() {
    realGo = GetRandom(weeds);
    PM_Extensions::SetGameObject(fsm, "realGo", realGo);
}

void WeedsSnakeRow::CalcRandom() {
    // Drawn from a copy, so that the second weed differs from the first while weeds keeps its
    // order. It takes at least two weeds.
    auto left = weeds;
    switchGo1 = PopRandom(left);
    switchGo2 = PopRandom(left);
    PM_Extensions::SetGameObject(fsm, "switchGo1", switchGo1);
    PM_Extensions::SetGameObject(fsm, "switchGo2", switchGo2);
    PM_Extensions::SetVector3(fsm, "switchPos1", switchGo1->LocalPosition());
    PM_Extensions::SetVector3(fsm, "switchPos2", switchGo2->LocalPosition());
}

engine::Array WeedsSnakeRow::GetFakeSnake() const {
    engine::Array fakes;
    for (auto& weed : weeds)
        if (weed != realGo) fakes.push_back(weed);
    return fakes;
}

void WeedsSnakeRow::ExitGame() {
    if (!Enabled()) return;
    for (std::size_t i = 0; i < weeds.size(); i++) weeds[i]->SetPosition(poses[i]);
}

void WeedsSnakeRow::PlaySwitchSound() { ctrl->PlaySwitchSound(); }

void WeedsSnakeRow::OnClickWeedsSnake(const Object& weed) {
    // The first click uses up canInput, so a row is judged once per EnableInput. Enabled is asked
    // first, so a click on a disabled row uses up nothing.
    if (!Enabled() || !std::exchange(canInput, false)) return;
    bool isRight = realGo.id() == weed.id();
    PM_Extensions::SetState(fsm, isRight ? "DoRight" : "DoWrong");
    isRight ? ctrl->FindReal() : ctrl->FindFake();
}

// ---- the game -------------------------------------------------------------------------------------------------------

void WeedsSnakeCtrl::Begin() {
    for (auto& row : rows) row->Begin(*this);
    curCount = 0;
    curFailCount = CollectionData::instance().GetMarkCount(markStep);
    eventOnBeginGame.Raise();
    if (hideUiElementOnStart) UIGameElement::Hide();
}

void WeedsSnakeCtrl::PlaySwitchSound() {
    if (sp) return;
    sp = switchPosSound.Play([self = Ref(*this)] {
        if (self) self->sp = {};
    });
}

void WeedsSnakeCtrl::FindReal() {
    if (++curCount == targetCount()) {
        // Set before the wait, so that KeepWin can conclude the win in the meantime.
        isWon = true;
        LaunchForWaitGameTime(*this, finishDelay, [self = Ref(*this)] {
            if (self) self->Finished();
        });
    }
    WeedsSnakeLog("点击了正确的");
    eventCorrect.Raise();
}

void WeedsSnakeCtrl::FindFake() {
    curFailCount++;
    WeedsSnakeLog("点击了错误的的");
    eventWrong.Raise();
}

void WeedsSnakeCtrl::Finished() {
    // Whichever comes first, the delay or KeepWin, takes the flag, and the other then does
    // nothing.
    if (!std::exchange(isWon, false)) return;
    eventFinished.Raise();
    WeedsSnakeLog("完成游戏！");
    if (freeCamOnFinished && RTS_Camera::HasInstance()) {
        RTS_Camera::instance()->SetFsmInputCtrl(false);
        RTS_Camera::instance()->SetCamInput(true);
    }
    if (hideUiElementOnStart) UIGameElement::Show();

    auto& data = CollectionData::instance();
    // The mark already holds the earlier failures, so the difference is added: with 4 stored and 6
    // counted, 2.
    if (!markStep.empty()) data.MarkItem(markStep, curFailCount - data.GetMarkCount(markStep));
    if (!markFinished.empty()) data.MarkItem(markFinished, 1);
    if (achievementChecker) achievementChecker->CheckCount(curFailCount);
    FlowManager::SaveSceneData();
}

/// The program may end before the delay does. The season may have stored its records just before.
void WeedsSnakeCtrl::KeepWin() {
    if (!isWon) return;
    Finished();
    DynamicManager::SaveNow();
}

}  // namespace Puzzle
