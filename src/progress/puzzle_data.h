#pragma once
#include <boost/describe/enum.hpp>

#include "tool_core/records/saved_fields.h"

BOOST_DEFINE_ENUM_CLASS(ED_PuzzleData, SpotItHighLevel, SortTeaLevel, EncircleLevel, CalcuFishHighScore, LeafCrafts,
                        PlaceIceData, UnlockSpotIt, UnlockSortTea, UnlockMusic, UnlockEncircle, UnlockCalcuFish,
                        UnlockLeaf, UnlockSudoku, UnlockPlaceIce, UnlockSplit, SudokuLevel, SplitLevel, UnlockFlip,
                        FlipLevel, UnlockMoveOut, MoveOutLevel, UnlockPipe, PipeLevel, UnlockConnect, ConnectLevel,
                        MiniGameResetCheck)

/// The mini games that can also be played from the menu: how far the player got, and what was made in the free modes. A
/// game goes by its unlock field: 0 locked, 1 new in the menu, 2 seen there. What the menu counts for UnlockFlip is
/// FlipLevel: a new game adds these two at the end of the enumeration, and a Field for its levels.
class PuzzleData : public QvTool::TypedRecord<PuzzleData, ED_PuzzleData> {
    using Key = ED_PuzzleData;

public:
    static bool IsUnlockKind(Key);
    bool IsUnlock(Key game);
    bool HasNewUnlock(Key game);
    bool HasNewUnlock();                 ///< Any.
    void SetUnlockToReaded();            ///< The player has seen them all.
    bool IsUnlockMiniEnter();            ///< Whether the menu has anything to offer.
    int GetMiniGameInfoCount(Key game);  ///< Levels, best score or works.
    void Unlock(Key game);               ///< Stored at once.
    void UnlockMiniGame(Key game);
    void UnlockAll();

    /// Older progress: games that are met on the way to a season count as unlocked once that season was left.
    void CheckReset();

    std::string GetDefaultValue(Key) const override;

    Field<int> SpotItHighLevel{*this, Key::SpotItHighLevel}, SortTeaLevel{*this, Key::SortTeaLevel},
        EncircleLevel{*this, Key::EncircleLevel}, CalcuFishHighScore{*this, Key::CalcuFishHighScore},
        SudokuLevel{*this, Key::SudokuLevel}, SplitLevel{*this, Key::SplitLevel}, FlipLevel{*this, Key::FlipLevel},
        MoveOutLevel{*this, Key::MoveOutLevel}, PipeLevel{*this, Key::PipeLevel},
        ConnectLevel{*this, Key::ConnectLevel};
    Field<int> MiniGameResetCheck{*this, Key::MiniGameResetCheck};  ///< 1: CheckReset has been here.
    Parsed<QvTool::SavedList> LeafCrafts{*this, Key::LeafCrafts}, PlaceIceData{*this, Key::PlaceIceData};
};
extern template class QvTool::LocalData<PuzzleData, ED_PuzzleData>;
extern template class QvTool::TypedRecord<PuzzleData, ED_PuzzleData>;
