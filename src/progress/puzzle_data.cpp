/*
 * Finds the mini games by the names of their keys, so the queries and the mass unlock follow the
 * enumeration without a list of their own. Unlock takes a game from 0 to 1 and stores it,
 * SetUnlockToReaded moves 1 on to 2, and CheckReset grants older progress its games through the
 * same Unlock, once per record.
 */
#include "progress/puzzle_data.h"

#include "engine/data/log.h"
#include "progress/season_data.h"

template class QvTool::LocalData<PuzzleData, ED_PuzzleData>;
template class QvTool::TypedRecord<PuzzleData, ED_PuzzleData>;

using Key = ED_PuzzleData;

static bool IsGame(Key key) { return EnumTools::NameOf(key).starts_with("Unlock"); }
static const std::vector<Key>& Games() {
    static const std::vector<Key> games = [] {
        auto keys = EnumTools::EnumConvertArray<Key>();
        std::erase_if(keys, std::not_fn(IsGame));
        return keys;
    }();
    return games;
}

// Guards the calls that take a key: for one like FlipLevel it logs an error and returns false, so
// a level number isn't taken for an unlock state.
bool PuzzleData::IsUnlockKind(Key game) {
    if (IsGame(game)) return true;
    engine::LogError("Puzzle - Unlock Failed - Unknow Type " + EnumTools::NameOf(game));
    return false;
}
bool PuzzleData::IsUnlock(Key game) { return IsUnlockKind(game) && GetInt(game) != 0; }
bool PuzzleData::HasNewUnlock(Key game) { return IsUnlockKind(game) && GetInt(game) == 1; }
bool PuzzleData::HasNewUnlock() {
    return std::ranges::any_of(Games(), [&](Key game) { return GetInt(game) == 1; });
}
bool PuzzleData::IsUnlockMiniEnter() {
    return std::ranges::any_of(Games(), [&](Key game) { return GetInt(game) != 0; });
}
void PuzzleData::SetUnlockToReaded() {
    for (Key game : Games())
        if (GetInt(game) == 1) SetData(game, "2");
}

int PuzzleData::GetMiniGameInfoCount(Key game) {
    switch (game) {
        case Key::UnlockSpotIt:
            return SpotItHighLevel;
        case Key::UnlockCalcuFish:
            return CalcuFishHighScore;
        case Key::UnlockLeaf:
            return int(LeafCrafts->size());
        case Key::UnlockPlaceIce:
            return int(PlaceIceData->size());
        case Key::UnlockMusic:
            return 0;
        default:
            break;
    }
    // std::size counts the closing zero of the literal, hence the minus 1: UnlockFlip loses 6
    // letters, Flip gains Level, and FlipLevel is read.
    return IsUnlockKind(game) ? GetInt(EnumTools::NameOf(game).substr(std::size("Unlock") - 1) + "Level") : 0;
}

void PuzzleData::Unlock(Key game) {
    // A game at 1 or 2 is left alone, so unlocking it twice doesn't make a seen game new again.
    if (!IsUnlockKind(game) || GetInt(game) != 0) return;
    SetData(game, "1");
    SaveData();
}
void PuzzleData::UnlockMiniGame(Key game) {
    engine::LogInfo("解锁了小游戏 " + EnumTools::NameOf(game));
    Unlock(game);
}

void PuzzleData::UnlockAll() {
    for (Key game : Games()) Unlock(game);
}

void PuzzleData::CheckReset() {
    if (MiniGameResetCheck != 0) return;
    MiniGameResetCheck = 1;
    // A stored level of 12 becomes 7, while 5 stays.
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
