/*
 * Checks the pipe puzzle from its rules up to its controls. A small solver proves that a way can
 * be laid in the levels, tables of little maps check how water is traced, and the rest plays in
 * the pipe room by mouse, finger, keys and gamepad. Boards are passed to Trace as a flat list of
 * pipes, row by row, and the solver and the tests both get that list from LaidIn. The room tests
 * read the board back as a short string, so a piece in its cell, a piece in the air and an empty
 * cell can be told apart.
 */
#include "puzzles/pipe.h"

#include "audio/sound_manager.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;
using engine::Vec2;

// Rows and columns count from 1, the list from 0: on a board three wide, row 2, column 1 is entry
// 3. Cells that are missing give None, so the list has a place for the whole board.
static std::vector<PipeLink> LaidIn(SObj_PipeLevel& level) {
    std::vector<PipeLink> laid;
    for (int row = 1; row <= level.row; row++)
        for (int colume = 1; colume <= level.colume; colume++) {
            auto cell = level.GetElementSafe(row, colume);
            laid.push_back(cell ? cell->linkType : PipeLink::None);
        }
    return laid;
}

/// Lays the loose pipes one after another to where the water has come. All of them can get anywhere but onto what
/// stays.
struct PipeSolver {
    SObj_PipeLevel& level;
    // Declared before isFree, whose length is taken from it; members are set up in this order.
    std::vector<PipeLink> laid = LaidIn(level);
    // How many of each kind are left to lay. Pipes of one kind are interchangeable, so counting
    // them spares trying the same board twice.
    std::map<PipeLink, int> loose;
    std::vector<bool> isFree;

    // Takes the movable pipes off the board and into loose. Their cells and the empty ones become
    // free; what is fixed stays in laid and blocks its cell.
    explicit PipeSolver(SObj_PipeLevel& it) : level(it), isFree(laid.size(), true) {
        for (auto& cell : level.elements) {
            auto index = std::size_t(cell.GetIndex(level.colume));
            isFree[index] = cell.IsNone() || cell.IsPipeAndCanMove();
            if (!cell.IsPipeAndCanMove()) continue;
            loose[cell.linkType]++;
            laid[index] = PipeLink::None;
        }
    }
    // Tries each kind of loose pipe where the water stops and goes on from there, taking it back
    // if that leads nowhere. The length is what the run must have reached: if it was 2, the new
    // pipe has to make it 3, or it didn't take the water on and the branch ends. On success laid
    // keeps the solution.
    bool Solves(std::size_t length = 0) {
        auto run = level.Trace(laid);
        if (run.arrives || run.cells.size() < length) return run.arrives;
        auto next = NextCell(run.cells);
        if (!next || !isFree[*next] || laid[*next] != PipeLink::None) return false;
        for (auto& [pipe, count] : loose) {
            if (count == 0) continue;
            count--, laid[*next] = pipe;
            if (Solves(run.cells.size() + 1)) return true;
            count++, laid[*next] = PipeLink::None;
        }
        return false;
    }
    /// Any pipe there that takes the water on makes the run longer.
    std::optional<std::size_t> NextCell(const std::vector<int>& run) {
        for (std::size_t cell = 0; cell < laid.size(); cell++) {
            if (!isFree[cell] || laid[cell] != PipeLink::None) continue;
            for (int pipe = 1; pipe <= 6; pipe++) {
                laid[cell] = PipeLink(pipe);
                bool isLonger = level.Trace(laid).cells.size() > run.size();
                laid[cell] = PipeLink::None;
                if (isLonger) return cell;
            }
        }
        return {};
    }
};

// An empty text means the level is good, any other says what is wrong. A level whose water arrives
// before a pipe is moved is refused too, since nothing would be left to play.
static const bool UNNAMED = ProveLevels<SObj_PipeLevel>([](SObj_PipeLevel& level) -> std::string {
    if (level.Trace(LaidIn(level)).arrives) return "the water arrives by itself";
    return PipeSolver(level).Solves() ? "" : "no way leads there";
});

TEST(Pipe, WaterRunsAsFarAsPipesAreJoined) {
    Stage stage;
    struct Case {
        std::vector<std::string> map;
        ElementPos start, end;
        std::vector<int> cells;
        bool arrives;
    };
    // Spring and goal lie just outside the field: for three columns, column 0 is to the left of it
    // and column 4 to the right, and row 0 is above. In the last map the water goes down from cell
    // 0 to 2, on to 3 and out below, past the blocked cell 1.
    for (auto& [map, start, end, cells, arrives] :
         std::vector<Case>{{{"───"}, {1, 0}, {1, 4}, {0, 1, 2}, true},
                           {{"─.─"}, {1, 0}, {1, 4}, {0}, false},
                           {{"│──"}, {1, 0}, {1, 4}, {}, false},         // closed to the spring
                           {{"──┘"}, {1, 0}, {1, 4}, {0, 1, 2}, false},  // out beside the field
                           {{"──┘"}, {1, 0}, {0, 3}, {0, 1, 2}, true},
                           {{"┐#", "└┐"}, {1, 0}, {3, 2}, {0, 2, 3}, true}}) {
        SObj_PipeLevel level;
        level.map = map;
        level.sRow = start.row, level.sColume = start.col, level.eRow = end.row, level.eColume = end.col;
        // Comes after the map and both ends are set; LaidIn reads the cells afterwards.
        level.OnLoad();
        auto run = level.Trace(LaidIn(level));
        EXPECT_EQ(run.cells, cells) << map[0];
        EXPECT_EQ(run.arrives, arrives) << map[0];
    }
}

/// However a board is laid down, the water finds its way.
TEST(Pipe, TurnsWithItsSpringAndItsField) {
    Stage stage;
    for (auto turn :
         {RandomLevelType::HorRandomFlip, RandomLevelType::VerRandomFlip, RandomLevelType::FlipAll_RotateRevers,
          RandomLevelType::ClockwiseRotate, RandomLevelType::AnticlockwiseRotate}) {
        SObj_PipeLevel level;
        // The water enters at the left, goes down, right, up, right and down again, and so passes
        // all six cells. If a turn moved the pipes but not the spring or the goal, the run would
        // be shorter or miss its end.
        level.map = {"┐┌┐", "└┘│"};
        level.sRow = 1, level.eRow = 3, level.eColume = 3;
        level.OnLoad();
        PuzzleRandomData{turn, 1}.Apply(level);
        auto run = level.Trace(LaidIn(level));
        EXPECT_EQ(run.cells.size(), 6u) << int(turn);
        EXPECT_TRUE(run.arrives) << int(turn);
    }
}

/// A box that is filled, a table that is laid.
TEST(Carrying, APieceCanStayWhereItWasLaid) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Cup", "parts": ["engine.UIRect", "engine.Image"]}]}])");
    auto& cup = stage["Cup"];
    PiecesAloft aloft;
    aloft.Lift(cup, {2, 2, 2});
    aloft.SetHome(cup, {30, 40, 0}, {1, 1, 1});
    // BringHome is called from the end of the flight itself. By then the new home must hold: the
    // cup may neither go back to its old place nor keep the size or sorting it had in the air.
    aloft.Return(cup, [&] { aloft.BringHome(); });
    stage.Step(0.25f, 3);
    EXPECT_EQ(cup.LocalPosition(), engine::Vec3(30, 40, 0));
    EXPECT_EQ(cup.LocalScale(), engine::Vec3(1, 1, 1));
    EXPECT_FALSE(cup.Get<engine::Canvas>()->overridesSorting);
}

/// The room in which the pipes are tried out.
struct PipeRoom : testing::Test {
    PuzzleRoom stage{"puzzles/Pipe"};
    int won = 0;
    PipeRoom() {
        GameInput::GameInputManager::Load();
        stage.Step();
        stage.Get<PuzzleOpener>("One level").onFinished.Add({}, [&] { won++; });
    }

    PipeCtrl& panel() { return *PipeCtrl::instance(); }
    PipeItem& Cell(int row, int colume) { return *panel().GetItem(row, colume); }
    // The place of the cell, not of its piece, so it stays the same while the piece is carried.
    Vec2 At(int row, int colume) { return Cell(row, colume).object().Position().xy(); }
    void Click(Vec2 at) {
        stage.Mouse().Press(at);
        stage.Step(0.01f);
        stage.Mouse().Release();
        stage.Step(0.01f, 4);
    }
    /// Empty cells show nothing, whatever the level's file said.
    std::string Pipes() {
        // Each row ends with a slash. A dot is a cell without a pipe, o a pipe that lies in its
        // cell, and ^ one that is away from it, in the hand or in flight.
        std::string seen;
        for (int row = 1; row <= panel().curLevel->row; row++, seen += "/")
            for (int colume = 1; colume <= panel().curLevel->colume; colume++) {
                auto& cell = Cell(row, colume);
                bool isHome = Distance(cell.piece->Position(), cell.object().Position()) < 0.01f;
                seen += !cell.imgPipe->IsOn() ? "." : isHome ? "o" : "^";
            }
        return seen;
    }
    int Loops() {
        int loops = 0;
        for (auto& voice : stage.Get<QvTool::SoundManager>("Sound").object().GetAllBelow<QvTool::SoundPlay>())
            loops += voice->SoundName() == "pipeSound@loop" && voice->audioSource()->IsPlaying();
        return loops;
    }
};

TEST_F(PipeRoom, DraggedIntoPlace) {
    stage.Open("One level");
    EXPECT_EQ(panel().linked.size(), 1u);
    EXPECT_EQ(Loops(), 1);
    EXPECT_FALSE(stage["Skip"].Active());
    // Two steps of a minute each are enough for the skip button to appear.
    stage.Step(60, 2);
    EXPECT_TRUE(stage["Skip"].Active());
    stage.Drag(At(3, 2), At(2, 1));  // a fixed one
    stage.Step(0.25f);
    // The fixed pipe doesn't give way, so the dragged one is back in row 3.
    EXPECT_EQ(Pipes(), ".../o.o/.o./");
    stage.Drag(At(3, 2), At(2, 2));
    stage.Step(0.25f, 2);
    // The gap in row 2 is closed: the linked pipes go from one to three, and a second loop of
    // sound joins the first.
    EXPECT_EQ(Pipes(), ".../ooo/.../");
    EXPECT_EQ(panel().linked.size(), 3u);
    EXPECT_EQ(Loops(), 2);
    stage.Step(0.25f, 12);
    EXPECT_EQ(won, 1);
}

TEST_F(PipeRoom, TappedIntoPlace) {
    stage.Open("One level");
    Click(At(3, 2));
    // The button is up again, yet the piece goes with the mouse: a click picks it up and the next
    // one lays it down.
    stage.Mouse().Move(At(1, 1));
    stage.Step(0.01f, 3);
    EXPECT_EQ(Pipes(), ".../o.o/.^./");
    EXPECT_LT(Distance(Cell(3, 2).piece->Position().xy(), At(1, 1)), 1);
    Click(At(2, 2));
    stage.Step(0.25f, 2);
    EXPECT_EQ(Pipes(), ".../ooo/.../");
}

TEST(PipeByFinger, TappedIntoPlace) {
    PuzzleRoom stage{"puzzles/Pipe", engine::Platform::Phone};
    auto tap = [&](Object& object) {
        auto at = object.Position().xy();
        stage.Touch().Press(at);
        stage.Step(0.1f);
        stage.Touch().Release(at);
        stage.Step(0.25f, 4);
    };
    stage.Step();
    tap(stage["One level"]);
    auto& panel = *PipeCtrl::instance();
    tap(panel.GetItem(3, 2)->object());
    EXPECT_TRUE(panel.curPickUpItem());
    tap(stage["Help"]);
    EXPECT_FALSE(panel.curPickUpItem()) << "or it would lie on the help";
    // Closes the help and leaves the board in play, as the taps that follow show.
    panel.HidePanel();
    stage.Step(0.25f, 4);
    tap(panel.GetItem(3, 2)->object());
    EXPECT_TRUE(panel.curPickUpItem());
    tap(panel.GetItem(2, 2)->object());
    EXPECT_EQ(panel.linked.size(), 3u);
}

TEST(PipeByKeys, GoesWithTheSelection) {
    for (bool isPad : {false, true}) {
        PuzzleRoom stage{"puzzles/Pipe", isPad ? engine::Platform::Console : engine::Platform::Desktop};
        GameInput::GameInputManager::Load();
        auto press = [&](const char* key, const char* button) {
            auto hand = isPad ? stage.Pad() : stage.Keyboard();
            hand.Press(isPad ? button : key);
            stage.Step(0.05f, 4);
            hand.Release(isPad ? button : key);
            stage.Step(0.05f, 8);
        };
        stage.Step(0.05f, 4);
        // Runs for 3 and 2, so the selection moves left twice before the level is opened.
        for (int card = 3; card > 1; card--) press("leftArrow", "dpad/left");
        press("enter", "buttonSouth");
        ASSERT_TRUE(PipeCtrl::instance()) << isPad;
        auto& panel = *PipeCtrl::instance();
        auto &from = *panel.GetItem(3, 2), &to = *panel.GetItem(2, 2);
        press("downArrow", "dpad/down");
        press("enter", "buttonSouth");
        EXPECT_EQ(panel.curPickUpItem().Get(), &from) << isPad;
        // One press carries the piece along to the next cell; it need not lie exactly on it, being
        // still in the hand.
        press("upArrow", "dpad/up");
        EXPECT_LT(Distance(from.piece->Position(), to.object().Position()), 60) << isPad;
        press("enter", "buttonSouth");
        EXPECT_EQ(panel.linked.size(), 3u) << isPad;
    }
}

/// As on boards where a piece may lie anywhere.
TEST(PipeByKeys, GoesWithTheCursorOfAGamepad) {
    PuzzleRoom stage{"puzzles/Pipe", engine::Platform::Console};
    GameInput::GameInputManager::Load();
    auto pad = stage.Pad();
    auto press = [&] {
        pad.Press("buttonSouth");
        stage.Step(0.05f, 4);
        pad.Release("buttonSouth");
        stage.Step(0.05f, 12);
    };
    stage.Step(0.05f, 4);
    press();
    auto& panel = *PipeCtrl::instance();
    panel.cursorSpeed = 400;
    auto &from = *panel.GetItem(3, 2), &to = *panel.GetItem(2, 2);
    pad.Press("dpad/down");
    stage.Step(0.05f, 4);
    pad.Release("dpad/down");
    stage.Step(0.05f, 4);
    press();
    EXPECT_EQ(panel.curPickUpItem().Get(), &from);
    pad.LeftStick({0, 1});
    // Stops when the piece is as high as the cell, or after 40 steps, 2 seconds in all, so a
    // cursor that doesn't move fails the test and can't hang it.
    for (int i = 0; i < 40 && from.piece->Position().y < to.object().Position().y; i++) stage.Step(0.05f);
    pad.LeftStick({});
    stage.Step(0.05f);
    press();
    EXPECT_EQ(panel.linked.size(), 3u);
}

TEST_F(PipeRoom, FliesBackFromTheHand) {
    stage.Open("One level");
    // Each way starts with the pipe in the hand over another cell. Afterwards it has to lie in its
    // own cell, the hand has to be empty and the panel has to take input again, or the next way
    // couldn't begin.
    std::pair<const char*, std::function<void()>> ways[] = {
        {"its own cell", [&] { Click(At(3, 2)); }},
        {"a fixed pipe", [&] { Click(At(2, 1)); }},
        {"beside the board", [&] { Click(At(3, 1) - Vec2(0, 160)); }},
        {"Escape",
         [&] {
             stage.Keyboard().Press("escape");
             stage.Step(0.01f);
             stage.Keyboard().Release("escape");
         }},
        {"the help", [&] { Click(stage["Help"].Position().xy()), panel().HidePanel(); }}};
    for (auto& [way, act] : ways) {
        Click(At(3, 2));
        stage.Mouse().Move(At(1, 3));
        stage.Step(0.01f, 3);
        EXPECT_EQ(Pipes(), ".../o.o/.^./") << way;
        act();
        stage.Step(0.25f, 4);
        EXPECT_EQ(Pipes(), ".../o.o/.o./") << way;
        EXPECT_FALSE(panel().curPickUpItem()) << way;
        EXPECT_TRUE(panel().inputState()) << way;
    }
    Click(At(3, 2));
    // Closes the puzzle with the pipe still in the hand. The sound has to end, and the next
    // opening must find the pipe at home.
    panel().HidePanel();
    stage.Step(0.25f, 12);
    EXPECT_EQ(Loops(), 0);
    stage.Open("One level");
    EXPECT_EQ(Pipes(), ".../o.o/.o./");
}

/// Two pipes change places; a new start puts them back, in cells that other levels have used before.
TEST_F(PipeRoom, ChangesPlacesWithAnother) {
    // One level counts as solved, so the series opens at its second.
    PuzzleData::instance().PipeLevel = 1;
    stage.Open("All levels");
    EXPECT_EQ(Pipes(), "o../.oo/.oo/");
    stage.Drag(At(1, 1), At(2, 3));
    stage.Step(0.25f);
    EXPECT_EQ(Cell(1, 1).link(), PipeLink::LeftTop);
    EXPECT_EQ(Cell(2, 3).link(), PipeLink::RightDown);
    // Going to the level before and back reuses the same cells, so a link left over from the swap
    // would show here.
    panel().OnPreLevel();
    stage.Step(0.25f, 2);
    panel().OnNextLevel();
    stage.Step(0.25f, 2);
    EXPECT_EQ(Cell(2, 3).link(), PipeLink::LeftTop);
    EXPECT_EQ(Pipes(), "o../.oo/.oo/");
}
