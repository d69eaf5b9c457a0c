/*
 * Shows the panel that ends a won puzzle, then closes that puzzle. Show stores the callback and
 * the delay and, two frames on, sends the state machine to Begin; ShowDone later unlocks input,
 * starts the countdown if there is one and runs the callback. Click, key and timer all end in
 * Close, which locks input, has the puzzle's window hidden and resets the machine for another
 * Show. A separate small component writes the score texts and announces a record.
 */
#include "puzzles/framework/finish.h"

#include <limits>
#include <map>

#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/time/clock.h"
#include "fsm_actions/state_machines.h"
#include "input/gameplay_input.h"
#include "input/input_manager.h"
#include "puzzles/framework/panel.h"
#include "tool_core/tables/global_params.h"

namespace Puzzle {

using QvTool::UIPopupWindowCtrl, QvTool::QvExtension::SetActiveSafe;

static std::map<engine::Id, Ref<FinishPuzzle>> dictPanel;  // by template
static const bool UNNAMED = engine::AtReset([] { dictPanel.clear(); });

static void Note(const char* text) { FinishPuzzle::Log("{}", text); }

// The first call for a template makes the instance, and later calls reuse it while it exists. The
// effectTarget is set anew on each call, before the show begins, because BoardOf reads it to find
// the window to close.
void FinishPuzzle::Show(Ref<FinishPuzzle> prb, Object& panel, Done done, float delay) {
    auto& one = dictPanel[prb.id()];
    if (!one) one = QvTools::AddChild(panel.Parent(), prb);
    one->object().SetSiblingIndex(std::numeric_limits<int>::max());
    PM_Extensions::SetGameObject(one->fsm, "effectTarget", panel);
    one->Show(std::move(done), delay);
    Note("Finished panel - 显示完成面板");
}

void FinishPuzzle::Show(Done done, float delay) {
    onDone = std::move(done);
    delayClose = delay;
    if (hideCloseOnBegin) UIPopupWindowCtrl::SetCloseButton(false);
    Start([this]() -> Routine {
        co_await EndOfFrame();
        co_await EndOfFrame();
        SetActiveSafe(*parent, true);
        QvTool::QvExtension::SetToSelection(parent);  // or a confirm press would go to the board beneath
        PM_Extensions::SetState(fsm, "Begin");
    });
}

/// A panel that was left half-way brings it back half shown.
void FinishPuzzle::OnEnable() {
    canClick = false;
    if (parent) SetActiveSafe(*parent, false);
}

void FinishPuzzle::ShowDone() {
    canClick = true;
    if (delayClose > 0) {
        PM_Extensions::SetFloat(fsm, "delayCloseTime", delayClose);
        PM_Extensions::SetState(fsm, "WaitForAutoClose");
    }
    // Runs a copy, so that a callback which calls Show and replaces onDone does not destroy the
    // function being run.
    if (auto done = onDone) done();
    Note("Finished panel - 面板显示完成，可以点击");
}

/// What was won. Another window may lie above it.
static Ref<Object> BoardOf(const FinishPuzzle& seal) {
    if (auto around = seal.object().GetAbove<PuzzlePanelBase>()) return around->object();
    return *seal.fsm->Find<Ref<Object>>("effectTarget");
}

static std::uint64_t coveredIn = 0;  // a frame; the key that closes that window means nothing else

void FinishPuzzle::OnUpdate() {
    if (!canClick) return;
    if (!UIPopupWindowCtrl::IsCurrentWindow(BoardOf(*this))) coveredIn = engine::now.frame;
    // With another window last seen on top in frame 100, frame 101 gives a difference of 1 and is
    // still ignored; keys count from frame 102.
    if (engine::now.frame - coveredIn <= 1) return;
    auto& keys = GameInput::GamePlayInput::ActPuzzle();
    if (InputManager::IsStarted(keys["Esc"]) || InputManager::IsStarted(keys["TapClick"])) OnClickContinue();
}

void FinishPuzzle::OnClickContinue() {
    if (!canClick) return;
    Close();
    Note("Finished panel - 玩家关闭面板");
}
void FinishPuzzle::ClosePanel() {
    Close();
    Note("Finished panel - 自动关闭面板");
}

/// It closes the window on top, so it has to wait until that is its own.
static Routine HideOnceInFront(Ref<PuzzlePanelBase> panel) {
    while (panel && !UIPopupWindowCtrl::IsCurrentWindow(panel->object())) co_await NextFrame();
    // The wait also ends when the panel is gone, so it is tested again.
    if (panel) panel->HidePanel();
}

void FinishPuzzle::Close() {
    canClick = false;
    if (panel)
        Start(HideOnceInFront(panel));
    else
        UIPopupWindowCtrl::HideWindow(BoardOf(*this));
    SetActiveSafe(*parent, false);
    PM_Extensions::SetState(fsm, "ResetAll");
}

// ---- scores ---------------------------------------------------------------------------------------------------------

void FinishPuzzleInfoPanel::RefreshData(Ref<engine::Text> text, int value) {
    if (text) text->text = fmt::format("{}", value);
}

void FinishPuzzleInfoPanel::RefreshHisData(int value) {
    RefreshData(txtHisData, value);
    QvTool::QvExtension::Show(goHisData, value > 0);
}

void FinishPuzzleInfoPanel::ShowPanel(int hisData, int curData) {
    RefreshHisData(hisData);
    RefreshCurData(curData);
    SetActiveSafe(object(), true);
    // A tie is no record: 50 against 50 stops here, while 51 against a best of 50 raises the event
    // two frames later.
    if (hisData >= curData) return;
    Start([this]() -> Routine {
        co_await NextFrame();
        co_await NextFrame();
        onRecord.Raise();
    });
}

REGISTER(Puzzle::FinishPuzzle)
REGISTER(Puzzle::FinishPuzzleInfoPanel)

}  // namespace Puzzle
