#pragma once
#include "puzzles/framework/openers.h"

/// An egg that rocks, and a press at the right moment: then it stands. The panel's machine shows it:
///     "Begin"     it rocks and waits for OnClick
///     "Failed"    a miss; then it calls Begin for the next try
///     "Success"   it stands, and calls SuccessEvent at the end
namespace Puzzle {

class StandEggCtrl : public PuzzlePanel<StandEggCtrl> {
public:
    Ref<Object> egg;
    float range = 1;  ///< So many degrees beside upright it still stands.
    Ref<engine::Machine> fsm;
    std::function<void()> eventOnFailed;
    int tryCount = 0;        ///< Misses in this game.
    Event<int> onSuccessed;  ///< With them.
    bool isPlaying = false;  ///< A press is awaited.

    void Load(Finished completed, std::function<void()> failed);
    void Begin();  ///< The next try.
    void OnClick();
    bool Check() const;  ///< It would stand now.
    void SuccessEvent() { DoFinished(); }
    void FailedClick() { Failed(); }  ///< The machine has waited for long enough.

private:
    void DoSuccess();
    void Failed();
    DESCRIBE(StandEggCtrl, (PuzzlePanel<StandEggCtrl>),
             (egg, range, fsm, tryCount, onSuccessed, Begin, OnClick, Check, SuccessEvent, FailedClick))
};

class TapOpenStandEgg : public TapOpenPanelBase<StandEggCtrl> {
public:
    Event<> onFialed;
    void OnClickOpenPanel() override;
    void OnFailed() { onFialed.Raise(); }
    DESCRIBE(TapOpenStandEgg, (TapOpenPanelBase<StandEggCtrl>), (onFialed))
};

}  // namespace Puzzle
