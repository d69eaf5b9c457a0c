#pragma once
#include "engine/object/component.h"
#include "progress/puzzle_data.h"

namespace Puzzle {

/// The player meets a mini game for the first time: from now on it can also be played from the menu.
class UnlockPuzzle : public Component {
public:
    ED_PuzzleData puzzleType = ED_PuzzleData::UnlockCalcuFish;
    void Unlock() { DoUnlock(puzzleType); }
    void UnlockAll() { PuzzleData::instance().UnlockAll(); }  ///< A gift.
    static void DoUnlock(ED_PuzzleData puzzleType) { PuzzleData::instance().Unlock(puzzleType); }
    DESCRIBE(UnlockPuzzle, (Component), (puzzleType, Unlock, UnlockAll))
};

}  // namespace Puzzle
