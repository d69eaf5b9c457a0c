/*
 * Proves that each sudoku level can be won in exactly one way, tests the random dealer, and plays
 * the panel. In these boards digits aren't filled in; whole rows or columns slide round in a ring
 * until columns and boxes are in order too. WaysToWin tries the slides line by line and drops a
 * branch at the first clash. The fixture's board is solved except for its fifth row, which has
 * slid by eight, so one more step to the right completes the ring of nine and wins.
 */
#include "puzzles/sudoku.h"

#include "engine/ui/navigation.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// In how many ways the lines that can slide may lie, with everything in order.
static int WaysToWin(SObj_SudokuLevel& level) {
    bool isHor = level.CanMoveHor();
    std::map<std::pair<int, int>, int> taken;  // digits, by place along the line and by box
    std::function<int(int)> count = [&](int line) {
        // Nine lines lie without a clash, which is one way to win.
        if (line > 9) return 1;
        int ways = 0;
        bool isLocked = isHor ? level.GetRowLockState(line) : level.GetColLockState(line);
        // A locked line is tried only where it lies, an open one in all nine positions.
        for (int slid = 0; slid < (isLocked ? 1 : 9); slid++) {
            auto before = taken;
            bool fits = true;
            for (int place = 0; place < 9; place++) {
                auto cell = isHor ? level.GetSortingElement(line, place + 1) : level.GetSortingElement(place + 1, line);
                // Each digit is one bit, so a clash shows as a bit already set. Places wrap round:
                // place 7 slid by 3 comes to (7 + 3) % 9 = 1.
                int digit = 1 << cell->number(), at = (place + slid) % 9;
                for (auto unit : {std::pair(0, at), std::pair((line + 2) / 3, at / 3)}) {
                    fits &= !(taken[unit] & digit);
                    taken[unit] |= digit;
                }
            }
            if (fits) ways += count(line + 1);
            // The marks are put back after each position, whether it fitted or not, so the next
            // one sees only the lines before it.
            taken = before;
        }
        return ways;
    };
    return count(1);
}

static const bool UNNAMED = ProveLevels<SObj_SudokuLevel>([](SObj_SudokuLevel& level) -> std::string {
    if (level.IsSolved()) return "it begins in order";
    int ways = WaysToWin(level);
    // None means that the level can't be won, and more than one that it has several solutions.
    return ways == 1 ? "" : fmt::format("{} ways to win", ways);
});

static std::shared_ptr<SObj_SudokuLevel> SolvedBoard() {
    auto level = std::make_shared<SObj_SudokuLevel>();
    level->map = {"123456789", "456789123", "789123456", "234567891", "567891234",
                  "891234567", "345678912", "678912345", "912345678"};
    level->OnLoad();
    return level;
}

// The method is named again in a struct, where members are public, so the test can call it
// directly.
struct DealtSudoku : SObj_RandomSudokuLevel {
    using SObj_RandomSudokuLevel::OnCreateInscanceLevel;
};

TEST(Sudoku, NeverDealsASolvedBoard) {
    Stage stage;
    auto level = SolvedBoard();
    DealtSudoku deal;
    deal.lockCount = 7;
    for (int i = 0; i < 1500; i++) {
        // The directions alternate: even rounds deal boards whose rows slide, odd ones boards
        // whose columns do. The seven locks have to lie on lines of that direction, which leaves
        // two to slide.
        deal.unlockType = i % 2 ? DealtSudoku::RandomLockType::Ver : DealtSudoku::RandomLockType::Hor;
        deal.OnCreateInscanceLevel(*level);
        ASSERT_FALSE(level->IsSolved());
        ASSERT_EQ(level->CanMoveHor(), i % 2 == 0);
        ASSERT_EQ(std::ranges::count(i % 2 ? level->lockStateColume : level->lockStateRow, true), 7);
    }
}

/// The room in which boards are tried out, with one whose fifth row has slid by eight.
struct SudokuRoom : testing::Test {
    PuzzleRoom stage{"puzzles/Sudoku"};
    int won = 0;
    std::shared_ptr<SObj_SudokuLevel> level = SolvedBoard();

    SudokuRoom() {
        stage.Step();
        stage.Open("One level");
        // Sliding "567891234" by eight to the right gives "678912345", the same as one step to the
        // left.
        level->MoveMapH(5, 8);
        Begin({level});
    }
    void Begin(SudokuCtrl::Levels levels) {
        panel().BeginGame(levels, [&] { won++; });
        stage.Step(0.25f, 2);
    }
    SudokuCtrl& panel() { return *SudokuCtrl::instance(); }
    Object& Cell(int row, int colume) { return panel().allItems.At(row, colume)->object(); }
    std::string Row(int row) {
        std::string digits;
        for (auto& item : panel().GetItems(SudokuArrayType::Row, row))
            digits += std::to_string(item->element->number());
        return digits;
    }
};

TEST_F(SudokuRoom, AnArrowADragOrAPushSolvesIt) {
    // The pool counts from 0, so item 4 is the arrow of the fifth row. The other two ways move
    // that row one cell to the right by a drag and by a push.
    std::function<void()> ways[] = {[&] { stage.Click(*panel().rightPool.GetItem(4)->parent); },
                                    [&] { stage.Drag(Cell(5, 3), Cell(5, 4)); },
                                    [&] {
                                        panel().OnSelect(*panel().allItems.At(5, 5));
                                        panel().OnElementMove({1, 0});
                                    }};
    for (auto& solve : ways) {
        won = 0;
        Begin({level});
        // The row has to lie wrong again in each round, so playing must not have changed the level
        // that was passed in.
        EXPECT_EQ(Row(5), "678912345");
        solve();
        stage.Step(0.25f, 2);
        EXPECT_EQ(Row(5), "567891234");
        EXPECT_TRUE(panel().doFinished());
        stage.Step(0.25f, 16);
        EXPECT_EQ(won, 1);
        // The last way needs no reopened panel. The addresses are compared, as std::function
        // objects can't be compared with each other.
        if (&solve == &ways[2]) break;
        stage.Step(0.25f, 40);
        stage.Open("One level");
    }
}

TEST_F(SudokuRoom, SlidesOnlyWhatIsOpen) {
    level->SetLockState(true, 5, true);
    level->SetLockState(false, 2, true);
    level->MoveMapV(1, 3);  // a digit of an open row lies in the locked one
    Begin({level});
    auto before = Row(5);
    stage.Drag(Cell(5, 1), Cell(5, 3));
    EXPECT_EQ(Row(5), before);
    EXPECT_FALSE(panel().rightPool.GetItem(4)->parent->Active());
    // Column 3 is open, and its digit from the locked row 5 moves up into row 4. Index 2 is that
    // third column in both strings.
    panel().MoveCol(1, 3);
    stage.Step(0.25f, 2);
    EXPECT_EQ(Row(4)[2], before[2]);  // up
}

TEST_F(SudokuRoom, MarksWhatTheSelectedDigitCanSlide) {
    panel().OnSelect(*panel().allItems.At(2, 7));
    stage.Step();
    auto cell = Cell(2, 7).Position();
    EXPECT_NEAR(panel().tHorSelector->Position().y, cell.y, 1);
    EXPECT_NEAR(panel().tVerSelector->Position().x, cell.x, 1);
}

/// A thumb isn't steady: on its way the stick may point elsewhere for a moment.
TEST_F(SudokuRoom, SlidesOncePerPush) {
    auto pad = stage.Pad();
    // The stick rests slightly off its centre before the board begins, which must not count as a
    // push.
    pad.LeftStick({0.1f, 0});
    stage.Step(0.25f, 4);
    // With the eight from before this makes 13, which is 4 in a ring of nine. One slide gives 5,
    // so the board isn't solved in the middle of the test.
    level->MoveMapH(5, 5);
    Begin({level});
    panel().OnSelect(*panel().allItems.At(5, 5));
    auto digits = Row(5);
    // The stick goes right, drifts towards the diagonal, comes back and is let go. Together that
    // must slide the row once, with its last digit coming to the front.
    for (engine::Vec2 to : {engine::Vec2(1, 0), engine::Vec2(0.8f, 0.6f), engine::Vec2(1, 0.1f), engine::Vec2()}) {
        pad.RightStick(to);
        stage.Step(0.25f, 2);
    }
    EXPECT_EQ(Row(5), digits.substr(8) + digits.substr(0, 8));
}

TEST_F(SudokuRoom, LiesStillOnceItIsSolved) {
    Begin({level, level});
    stage.Click(*panel().rightPool.GetItem(4)->parent);
    stage.Step(0.25f);
    // The first board is solved and the second hasn't come yet. A push in between must neither
    // move the row nor skip ahead.
    panel().OnSelect(*panel().allItems.At(5, 5));
    auto pad = stage.Pad();
    pad.RightStick({1, 0});
    stage.Step(0.25f);
    EXPECT_EQ(panel().CurLevelIndex(), 0);
    EXPECT_EQ(Row(5), "567891234");
}

TEST_F(SudokuRoom, GoesOnWithoutAPassAnimation) {
    // Without the animation nothing can signal its end, yet the next board has to follow and the
    // last one has to finish the game.
    panel().fsmLevelPass = nullptr;
    auto next = SolvedBoard();
    next->MoveMapH(5, 8);
    Begin({level, next});
    for (int solved = 0; solved < 2; solved++) {
        EXPECT_FALSE(panel().doFinished());
        stage.Click(*panel().rightPool.GetItem(4)->parent);
        stage.Step(0.25f, 2);
    }
    EXPECT_TRUE(panel().doFinished());
}

TEST_F(SudokuRoom, CanBeLeftByKeysWhereADigitIsMissing) {
    // The digit is taken from a copy, so the level object used until now keeps its own list of
    // elements.
    level = std::make_shared<SObj_SudokuLevel>(*level);
    level->elements.pop_front();
    // Beginning with a digit missing may fail. The guard lets the test go on, because closing by
    // keys is what it is about.
    engine::Guard([&] { Begin({level}); });
    engine::navigation.SelectFirst();
    panel().OnInputClose();
    stage.Step(0.25f, 4);
    EXPECT_FALSE(panel().IsOn());
    EXPECT_NE(stage.TakeErrors().size(), 0u);
}

TEST_F(SudokuRoom, CanBeSkippedAfterTwoMinutes) {
    EXPECT_FALSE(stage["Skip"].Active());
    // These are 240 steps of half a second, which makes the two minutes.
    stage.Step(0.5f, 240);
    EXPECT_TRUE(stage["Skip"].Active());
}
