#pragma once
#include "puzzles/framework/puzzle_step.h"
#include "puzzles/rule_place.h"

/// Hollows that open a second puzzle in the same panel once they are filled right. A mark remembers that: whoever has
/// left comes back to the second one.
namespace Puzzle {

/// Further states of its machine:
///     "FinishedPlace"  leads over, and ends with a PM_DynamicCallback
///     "BeginStep"      the second puzzle is played, also by somebody who comes straight to it
///     "FinishedState"  all is solved, to look at
class RulePlaceCtrl_Step : public RulePlaceCtrl {
public:
    Ref<engine::CanvasGroup> stepCanvasGroup;
    Ref<Object> goStepPuzzle;  ///< Has an IPuzzleStep.
    std::string step1MarkID;
    Finished onCompleteStep1;

    void LoadGame(std::string markId, Finished onStep1, Finished onComplete, Finished onFailed);
    void BeginGame(Finished onStep1, Finished onFailed) override;  ///< The first step.
    void Finish() override;
    void OpenFinishedState();
    bool IsFinishedStep1() const;
    void OnStart() override;

private:
    Ref<IPuzzleStep> stepPuzzle() const { return goStepPuzzle->Get<IPuzzleStep>(); }
    void SwitchStep(bool toSecond);
    void ShowSecond();
    void BeginStep();
    void FinishStep();
    void StepFailed();
    DESCRIBE(RulePlaceCtrl_Step, (RulePlaceCtrl), (stepCanvasGroup, goStepPuzzle))
};

}  // namespace Puzzle
