#include "progress/puzzle_data.h"

#include "engine/data/log.h"
#include "progress/season_data.h"

using Key = ED_PuzzleData;

/// What the menu counts for a game.
static const std::map<Key, std::function<int(PuzzleData&)>> games{
    {Key::UnlockSpotIt, [](auto& data) { return data.SpotItHighLevel.Get(); }},
    {Key::UnlockSortTea, [](auto& data) { return data.SortTeaLevel.Get(); }},
    {Key::UnlockMusic, [](auto&) { return 0; }},
    {Key::UnlockEncircle, [](auto& data) { return data.EncircleLevel.Get(); }},
    {Key::UnlockCalcuFish, [](auto& data) { return data.CalcuFishHighScore.Get(); }},
    {Key::UnlockLeaf, [](auto& data) { return int(data.LeafCrafts->size()); }},
    {Key::UnlockSudoku, [](auto& data) { return data.SudokuLevel.Get(); }},
    {Key::UnlockPlaceIce, [](auto& data) { return int(data.PlaceIceData->size()); }},
    {Key::UnlockSplit, [](auto& data) { return data.SplitLevel.Get(); }},
    {Key::UnlockFlip, [](auto& data) { return data.FlipLevel.Get(); }},
    {Key::UnlockMoveOut, [](auto& data) { return data.MoveOutLevel.Get(); }},
    {Key::UnlockPipe, [](auto& data) { return data.PipeLevel.Get(); }},
    {Key::UnlockConnect, [](auto& data) { return data.ConnectLevel.Get(); }}};

bool PuzzleData::IsUnlockKind(Key game) {
    if (games.contains(game)) return true;
    engine::LogError("Puzzle - Unlock Failed - Unknow Type " + EnumTools::NameOf(game));
    return false;
}
bool PuzzleData::IsUnlock(Key game) { return IsUnlockKind(game) && GetInt(game) != 0; }
bool PuzzleData::HasNewUnlock(Key game) { return IsUnlockKind(game) && GetInt(game) == 1; }
bool PuzzleData::HasNewUnlock() {
    return std::ranges::any_of(games, [&](auto& game) { return GetInt(game.first) == 1; });
}
bool PuzzleData::IsUnlockMiniEnter() {
    return std::ranges::any_of(games, [&](auto& game) { return GetInt(game.first) != 0; });
}
void PuzzleData::SetUnlockToReaded() {
    for (auto& [game, count] : games)
        if (GetInt(game) == 1) SetData(game, "2");
}

int PuzzleData::GetMiniGameInfoCount(Key game) { return IsUnlockKind(game) ? games.at(game)(*this) : 0; }

void PuzzleData::Unlock(Key game) {
    if (!IsUnlockKind(game) || GetInt(game) != 0) return;
    SetData(game, "1");
    SaveData();
}
void PuzzleData::UnlockMiniGame(Key game) {
    engine::LogInfo("解锁了小游戏 " + EnumTools::NameOf(game));
    Unlock(game);
}

void PuzzleData::CheckReset() {
    if (MiniGameResetCheck != 0) return;
    MiniGameResetCheck = 1;
    if (SudokuLevel > 7) {
        SudokuLevel = 7;
        engine::LogInfo("重置了豆独");
    }
    static constexpr std::pair<Season, Key> metBefore[] = {{Season::Summer, Key::UnlockPipe},
                                                           {Season::Summer, Key::UnlockFlip},
                                                           {Season::Fall, Key::UnlockConnect},
                                                           {Season::Winter, Key::UnlockMoveOut}};
    for (auto [season, game] : metBefore)
        if (SeasonData::instance().HasData(season)) UnlockMiniGame(game);
}

std::string PuzzleData::GetDefaultValue(Key key) const {
    return key == Key::LeafCrafts || key == Key::PlaceIceData ? "" : "0";
}
