#pragma once
#include "engine/machine/machine.h"
#include "engine/text/text.h"
#include "tool_core/tables/log_switch.h"

namespace Puzzle {

class PuzzlePanelBase;

/// What is shown when a puzzle is won. It reports the win once it is all there; then a click, the confirm key or some
/// seconds of waiting close the puzzle. Its machine shows it:
///     "Begin"             it comes, and calls ShowDone at the end
///     "WaitForAutoClose"  waits `delayCloseTime` seconds, and calls ClosePanel
///     "ResetAll"          out of sight, ready for the next time
/// One that isn't a part of a panel is a template, shown beside panels; it finds the panel in `effectTarget`.
class FinishPuzzle : public Component {
public:
    using Done = std::function<void()>;
    Ref<engine::Machine> fsm;
    Ref<Object> parent;            ///< All that is seen of it, with a button wired to OnClickContinue.
    bool hideCloseOnBegin = true;  ///< The windows' close button goes.

    static void Show(Ref<FinishPuzzle> prb, Object& panel, Done, float delay);  ///< One for all panels of the scene.
    void Show(Done, float delay);                                               ///< Delay 0: it waits for a click.
    void SetPanel(Ref<PuzzlePanelBase> toClose) { panel = toClose; }            ///< None: what was won.

    void ShowDone();
    void ClosePanel();
    void OnClickContinue();
    static constexpr LogSwitch Log{"PuzzleFinishPanelLog"};

    void OnEnable() override;
    void OnUpdate() override;

private:
    void Close();
    Done onDone;
    float delayClose = 0;
    Ref<PuzzlePanelBase> panel;
    bool canClick = false;  // it is all there
    DESCRIBE(FinishPuzzle, (Component), (fsm, parent, hideCloseOnBegin, ShowDone, ClosePanel, OnClickContinue))
};

/// The score of a game beside the best one so far.
class FinishPuzzleInfoPanel : public Component {
public:
    Ref<engine::Text> txtHisData, txtCurData;
    Ref<Object> goHisData;  ///< All that tells of the best one. It is away until there is one.
    Event<> onRecord;       ///< It is the new best one.

    void ShowPanel(int hisData, int curData);
    void RefreshHisData(int value);
    void RefreshCurData(int value) { RefreshData(txtCurData, value); }
    static void RefreshData(Ref<engine::Text>, int value);
    DESCRIBE(FinishPuzzleInfoPanel, (Component),
             (txtHisData, txtCurData, goHisData, onRecord, RefreshHisData, RefreshCurData))
};

}  // namespace Puzzle
