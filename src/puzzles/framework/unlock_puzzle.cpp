#include "puzzles/framework/unlock_puzzle.h"

#include "engine/names/register.h"

void Puzzle::UnlockPuzzle::DoUnlock(ED_PuzzleData puzzleType) {
    auto& data = PuzzleData::instance();
    if (!PuzzleData::IsUnlockKind(puzzleType) || data.GetInt(puzzleType) != 0) return;
    data.SetData(puzzleType, "1");
    data.SaveData();
}

REGISTER(Puzzle::UnlockPuzzle)
