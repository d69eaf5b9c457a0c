/*
 * Checks the puzzle of turning tiles in two ways: by arithmetic on the level data, and by clicks
 * in a room that is stepped through time. TapsToWin reduces a level to bit masks and searches for
 * the shortest solution; the proof of the levels and the test of their order both rest on it. The
 * other room tests compare the board with strings from Faces(). A turn takes time, so they step
 * the stage between a tap and the next look at the board.
 */
#include "puzzles/flip.h"

#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// The least number of taps that turn all tiles to the front; none, if it takes more than six. One bit is a tile.
static std::optional<int> TapsToWin(SObj_FlipLevel& level) {
    // The bit of a tile is its index by rows, so a board may have at most 64 tiles. A tap is a
    // mask too, and applying it is an exclusive or: what was wrong becomes right and the reverse.
    std::uint64_t wrong = 0;
    std::vector<std::uint64_t> taps;
    auto bit = [&](auto& tile) { return std::uint64_t(1) << tile.GetIndex(level.colume); };
    for (auto& tile : level.elements) {
        if (!tile.defaultForward) wrong |= bit(tile);
        taps.push_back(0);
        for (auto& turned : level.GetTurned(tile)) taps.back() |= bit(*turned);
    }
    // Two taps on one tile cancel out and the order of taps doesn't matter, so it is enough to try
    // sets of different tiles. Going on from i + 1 visits each set once. In the room's first level
    // the wrong tiles form a cross, and the mask of the middle tile is that same cross, so one tap
    // leaves 0.
    std::function<bool(std::uint64_t, std::size_t, int)> wins = [&](std::uint64_t left, std::size_t from, int count) {
        if (count == 0) return left == 0;
        for (auto i = from; i < taps.size(); i++)
            if (wins(left ^ taps[i], i + 1, count - 1)) return true;
        return false;
    };
    // Counts upwards, so the first hit is the least number. A board that is already whole gives 0,
    // which the proof below rejects.
    for (int count = 0; count <= 6; count++)
        if (wins(wrong, 0, count)) return count;
    return {};
}

// The lambda answers with what is wrong with a level, or with an empty string. InitRandom comes
// first because a level of chance gets its starting faces there.
static const bool UNNAMED = ProveLevels<SObj_FlipLevel>([](SObj_FlipLevel& level) -> std::string {
    level.InitRandom();
    auto taps = TapsToWin(level);
    if (!taps) return "six taps are not enough";
    return *taps == 0 ? "it begins with the whole picture" : "";
});

/// The room in which the tiles are tried out.
struct FlipRoom : testing::Test {
    PuzzleRoom stage{"puzzles/Flip"};
    FlipRoom() { stage.Step(); }

    FlipCtrl& panel() { return *FlipCtrl::instance(); }
    FlipItem& Tile(int row, int colume) { return *panel().GetItem(row, colume); }
    void Tap(int row, int colume) { stage.Click(Tile(row, colume).object()); }
    /// As in a level file.
    std::string Faces() {
        std::string faces;
        for (int row = 1; row <= panel().curLevel->row; row++, faces += "/")
            for (int colume = 1; colume <= panel().curLevel->colume; colume++)
                faces += Tile(row, colume).IsForward() ? "o" : "#";
        return faces;
    }
};

TEST_F(FlipRoom, LevelsGrowHarder) {
    std::vector<int> taps;
    for (auto& level : stage.Get<TapOpenPanelLevels<FlipCtrl, SObj_FlipLevel>>("All levels").levels)
        taps.push_back(*TapsToWin(*level));
    EXPECT_EQ(taps, (std::vector{1, 2, 3, 3, 4, 4, 4, 5, 5, 6}));
}

TEST_F(FlipRoom, TurnsATileWithThoseBesideIt) {
    int won = 0;
    stage.Get<PuzzleOpener>("One level").onFinished.Add({}, [&] { won++; });
    stage.Open("One level");
    EXPECT_EQ(Faces(), "o#o/###/o#o/");
    // Turns the corner with its two neighbours, so o#o/### becomes #oo/o##. The tap on the middle
    // comes while they still turn and must be dropped; otherwise the cross would have changed as
    // well.
    Tap(1, 1);
    Tap(2, 2);  // while the others turn
    stage.Step(0.25f, 3);
    EXPECT_EQ(Faces(), "#oo/o##/o#o/");
    Tap(1, 1);
    stage.Step(0.25f, 3);
    Tap(2, 2);
    stage.Step(0.25f, 3);
    EXPECT_EQ(Faces(), "ooo/ooo/ooo/");
    // A tap on the finished picture must neither turn it back nor report a second win.
    Tap(2, 2);
    stage.Step(0.25f, 10);
    EXPECT_EQ(won, 1);
}

TEST_F(FlipRoom, HasGaps) {
    auto level = std::make_shared<SObj_FlipLevel>();
    level->map = {"## ", "o#o"};
    level->OnLoad();
    stage.Open("One level");
    int won = 0;
    panel().BeginGame(level, [&] { won++; });
    stage.Step(0.25f, 4);
    EXPECT_FALSE(Tile(1, 3).parent->ActiveInScene());
    Tap(1, 3);
    EXPECT_TRUE(panel().canInput()) << "nothing turns there";
    // Turns itself, the left tile and the one below, which are the three wrong ones. The missing
    // neighbour on the right is passed over.
    Tap(1, 2);
    stage.Step(0.25f, 10);
    EXPECT_EQ(won, 1);
}

TEST_F(FlipRoom, BeginsEachLevelAnew) {
    PuzzleData::instance().FlipLevel = 3;
    stage.Open("All levels");
    EXPECT_EQ(Faces(), "#ooo/o##o/o#o#/oo##/");
    Tap(2, 2);
    // Leaves the level while the tapped tile has only begun to turn. The smaller board takes its
    // tiles from the same pool, so the tenth one has to be switched off and the half-done turn of
    // the middle one undone.
    panel().OnPreLevel();
    stage.Step(0.25f, 3);
    EXPECT_EQ(Faces(), "#o#/###/#o#/");
    EXPECT_FALSE(panel().itemPool.GetItemSafe(9)->object().Active());
    EXPECT_EQ(Tile(2, 2).parent->LocalAngles().y, 0);
}

TEST_F(FlipRoom, KeepsWhatChanceHasTurned) {
    stage.Open("Any level");
    auto faces = Faces();
    EXPECT_NE(faces.find('#'), faces.npos);
    for (int taps = 1; taps <= 10; taps++) {
        EXPECT_FALSE(stage["Skip"].Active());
        // Ten taps bring up the button to skip, and it is still hidden before the tenth. Opening
        // the level again restores the drawn faces and starts that count anew.
        Tap(taps % 2 + 1, 1);
        stage.Step(0.25f, 3);
    }
    EXPECT_TRUE(stage["Skip"].Active());
    panel().HidePanel();
    stage.Step(0.25f, 4);
    stage.Open("Any level");
    EXPECT_EQ(Faces(), faces);
    EXPECT_FALSE(stage["Skip"].Active());
}

TEST_F(FlipRoom, AFrameGoesWithTheSelectionOfAGamepad) {
    stage.Open("One level");
    auto& frame = engine::world.NewObject("Frame", &panel().object());
    panel().selectedItem = frame.Add<GameInput::UISelectedItem>();
    auto& cursor = *QvTool::CursorManager::instance();
    GameInput::GameInputManager::SetInputMode(GameInput::InputMode::GamePad);
    for (int row : {1, 2}) {
        QvTool::QvExtension::SetToSelection(Ref(Tile(row, 1)));
        stage.Step();
        EXPECT_EQ(frame.Parent(), &Tile(row, 1).object());
        EXPECT_FALSE(cursor.IsShowing());
    }
    // The frame hangs below the selected tile by now, so a restart has to take it back to the
    // panel and hide it.
    panel().OnRestart();
    EXPECT_EQ(frame.Parent(), &panel().object());
    EXPECT_FALSE(frame.Active());
}

TEST(Flip, TapsEachTileOnceAtMostToBegin) {
    SObj_FlipLevel level;
    // Asks for 99 taps on four tiles. When each tile is tapped just once, each is turned by itself
    // and its two neighbours, an odd number of times, and so the outcome doesn't depend on chance.
    level.map = {"oo", "oo"}, level.useRandom = true, level.randomStep = 99;
    level.OnLoad();
    level.InitRandom();
    for (auto& tile : level.elements) EXPECT_FALSE(tile.defaultForward);  // three taps reach it
}
