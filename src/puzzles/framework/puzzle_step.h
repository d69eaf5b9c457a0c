#pragma once
#include <functional>

namespace Puzzle {

/// A puzzle that can also be played inside another panel, as its second step.
struct IPuzzleStep {
    using Told = std::function<void()>;
    virtual void SetToFinishState() = 0;                    ///< Shows it solved, without play.
    virtual void LoadGame(Told onDone, Told onFailed) = 0;  ///< `onFailed` hears of every try that went wrong.
    virtual void FinishStep() = 0;                          ///< It is solved: no more input, and `onDone` hears of it.
};

}  // namespace Puzzle
