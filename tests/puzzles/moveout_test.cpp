/*
 * Checks the sliding block puzzle in two ways. SlidesToWin searches a level breadth first and
 * proves that it can be won and doesn't begin at the exit; the same search shows that the built-in
 * levels need more and more slides. MoveOutRoom puts a small yard of its own behind the opener and
 * moves blocks by mouse, touch, keys and gamepad. Its tests then compare the place a block has
 * noted with the place where it is drawn, after drops, interruptions, restarts and new openings.
 */
#include "puzzles/moveout.h"

#include "engine/maths/interpolate.h"
#include "input/cursor.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;
using engine::Vec2;

/// The least number of slides that bring the ladder to its place, each as long as one likes; none, if nothing does.
static std::optional<int> SlidesToWin(SObj_MoveOutLevel& level) {
    using Places = std::vector<int>;                   // of all blocks, as numbers of their centre cells
    std::vector<std::map<int, std::uint64_t>> covers;  // by block and place: a bit for each cell
    Places start;
    for (auto& info : level.itemInfos) {
        // A copy of the level with this block alone, so that CanMoveTo judges the yard and not the
        // other blocks, which the search handles with bits.
        auto alone = level;
        alone.itemInfos = {info};
        auto& cells = covers.emplace_back();
        for (int row = 1; row <= level.row; row++)
            for (int col = 1; col <= level.colume; col++) {
                if (!alone.CanMoveTo(alone.itemInfos[0], row, col)) continue;
                // One bit for each cell in 64 bits, so a yard may have 64 cells at most.
                auto& mask = cells[BaseElement::GetId(row, col)] = 1ull
                                                                   << BaseElement::GetIndex(row, col, level.colume);
                // The extra cells count x to the right and y upwards, while rows count downwards.
                // A block at (2,3) with the extra cell (0,1) therefore covers (2,3) and (1,3).
                for (auto& [x, y] : level.GetConfig(info).extraPoses)
                    mask |= 1ull << BaseElement::GetIndex(row - y, col + x, level.colume);
            }
        start.push_back(BaseElement::GetId(info.row, info.col));
    }
    std::set<Places> seen{start};
    std::vector<Places> edge{start};
    // The edge holds the places first reached with exactly this many slides, so the first win
    // found is the shortest.
    for (int slides = 0; !edge.empty(); slides++) {
        std::vector<Places> following;
        for (auto& places : edge) {
            std::uint64_t all = 0;
            for (std::size_t i = 0; i < places.size(); i++) {
                // Looks at the centre cell of the target block, and before any slide is tried, so
                // a level that begins at the exit gives 0.
                if (level.itemInfos[i].isTarget && level.GetElement(places[i])->IsTarget()) return slides;
                // Throws if a block begins where it can't stand, as covers has no entry for such a
                // place.
                all |= covers[i].at(places[i]);
            }
            for (std::size_t i = 0; i < places.size(); i++)
                for (int step : {1, -1, 100, -100}) {
                    // The block's own bits are taken out, or it would block itself when it moves
                    // by less than its own size.
                    auto others = all & ~covers[i].at(places[i]);
                    auto moved = places;
                    // Slides on cell by cell until the ground ends or another block is in the way.
                    // Each cell passed is a place to stop after the same single slide. One that
                    // was seen before isn't queued again, but the slide goes on, since new places
                    // may lie behind it.
                    for (;;) {
                        auto there = covers[i].find(moved[i] += step);
                        if (there == covers[i].end() || there->second & others) break;
                        if (seen.insert(moved).second) following.push_back(moved);
                    }
                }
        }
        edge = std::move(following);
    }
    return {};
}

static const bool UNNAMED = ProveLevels<SObj_MoveOutLevel>([](SObj_MoveOutLevel& level) -> std::string {
    auto slides = SlidesToWin(level);
    if (!slides) return "no way leads out";
    // A level that is won before the first move is as wrong as one that can't be won.
    return *slides == 0 ? "it begins at the exit" : "";
});

/// The room in which the ladder is tried out, with a yard of its own.
struct MoveOutRoom : testing::Test {
    using Info = SObj_MoveOutLevel::ItemInfo;
    using Opener = TapOpenPanelSingleLevel<MoveOutCtrl, SObj_MoveOutLevel>;
    PuzzleRoom stage{"puzzles/MoveOut"};
    std::shared_ptr<SObj_MoveOutLevel> level = std::make_shared<SObj_MoveOutLevel>();
    int won = 0;

    MoveOutRoom() {
        GameInput::GameInputManager::Load();
        stage.Step();
        stage.Get<PuzzleOpener>("One level").onFinished.Add({}, [&] { won++; });
        // Three shapes for the tests: a single cell, one with a second cell above it, and one with
        // a cell to its left and one below.
        level->configs = {{"one", nullptr, {}}, {"high", nullptr, {{0, 1}}}, {"corner", nullptr, {{-1, 0}, {0, -1}}}};
    }
    // Gives the opener the shared level with a new map and new blocks. OnLoad must run after the
    // map is set, and an earlier panel has to be closed before.
    void Open(std::vector<std::string> map, std::vector<Info> blocks) {
        level->map = std::move(map), level->itemInfos = std::move(blocks);
        level->OnLoad();
        stage.Get<Opener>("One level").levelConfig = level;
        stage.Open("One level");
    }
    static Info Loose(int row, int col, const char* shape) { return {row, col, shape, nullptr, false, true, true}; }
    MoveOutCtrl& panel() { return *MoveOutCtrl::instance(); }
    MoveOutItem& Block(int number) { return *panel().itemPool.GetItemSafe(number); }
    Vec2 At(int row, int col) { return panel().elementPool.At(row, col)->object().Position().xy(); }
    // The place that the block has noted, with a question mark if it isn't drawn there. "(2,3)?"
    // is a block that still belongs to (2,3) but hangs away from its middle.
    std::string Place(int number) {
        auto& info = *Block(number).itemInfo;
        bool liesThere =
            Distance(Block(number).LocalPos(), panel().elementPool.At(info.row, info.col)->LocalPos()) < 0.01f;
        return BaseElement(info.row, info.col).ToLog2() + (liesThere ? "" : "?");
    }
    // Presses and lets go on one spot; the panel takes this as picking a block up until the next
    // click.
    void Click(Vec2 at) {
        stage.Mouse().Press(at);
        stage.Step(0.01f);
        stage.Mouse().Release();
        stage.Step(0.01f, 4);
    }
    /// Along a line, in steps as a hand makes them.
    void Drag(std::vector<Vec2> way, bool letsGo = true) {
        stage.Mouse().Press(way[0]);
        stage.Step(0.01f);
        // Eight small moves for each stretch, so that the block is led along the way and doesn't
        // see only its end.
        for (std::size_t i = 1; i < way.size(); i++)
            for (int step = 1; step <= 8; step++) {
                stage.Mouse().Move(engine::Lerp(way[i - 1], way[i], float(step) / 8));
                stage.Step(0.01f);
            }
        stage.Step(0.05f, 4);
        // Leaves the button down, for tests that look at a block still in the hand.
        if (!letsGo) return;
        stage.Mouse().Release();
        stage.Step(0.05f, 4);
    }
};

// The last two flags say whether a block may go up and down and whether it may go sideways: the
// ladder slides only along its row, the barrier only along its column.
static const MoveOutRoom::Info target{2, 1, "one", nullptr, true, false, true},
    barrier{2, 3, "high", nullptr, false, true, false};

TEST_F(MoveOutRoom, LevelsGrowHarder) {
    std::vector<int> slides;
    // A level without a solution makes value() throw, so the test fails there too.
    for (auto& one : stage.Get<TapOpenPanelLevels<MoveOutCtrl, SObj_MoveOutLevel>>("All levels").levels)
        slides.push_back(SlidesToWin(*one).value());
    EXPECT_EQ(slides, (std::vector{2, 3, 4, 5, 6, 7, 8, 9, 10, 12}));
}

TEST_F(MoveOutRoom, WinsWhenItIsLetGo) {
    Open({"....", "...*", "....", "...."}, {target, barrier});
    EXPECT_EQ(SlidesToWin(*level), 2);
    // The barrier covers (1,3) and (2,3), so the ladder gets no further than (2,2).
    Drag({At(2, 1), At(2, 4)});
    EXPECT_EQ(Place(0), "(2,2)");
    // The hand ends one column too far to the right, but the barrier keeps to its own and stops at
    // (4,3).
    Drag({At(2, 3), At(4, 4)});
    EXPECT_EQ(Place(1), "(4,3)");
    Drag({At(2, 2), At(2, 4)}, false);
    EXPECT_EQ(Place(0), "(2,4)");
    // Three seconds on the exit don't win while the button is down; letting go does.
    stage.Step(0.25f, 12);
    EXPECT_EQ(won, 0);
    stage.Mouse().Release();
    stage.Step(0.25f, 12);
    EXPECT_EQ(won, 1);
    stage.Step(0.25f, 30);  // the seal goes by itself
    stage.Open("One level");
    EXPECT_EQ(Place(0) + Place(1), "(2,1)(2,3)");
}

/// Two to the right and two up, with a hand that is never just in the middle.
TEST_F(MoveOutRoom, TurnsCorners) {
    Open({"*...", "....", "....", "...."}, {Loose(4, 1, "one"), Loose(3, 2, "one")});
    float cell = At(1, 2).x - At(1, 1).x;
    for (auto& [x, y] : {std::pair(0.2f, 0.2f), {-0.2f, 0.2f}, {0.25f, -0.15f}, {-0.2f, -0.1f}}) {
        // The hand turns up to a quarter of a cell beside the middle of (4,3), on each side of it,
        // and the block has to get round the other one at (3,2) both ways.
        auto corner = At(4, 3) + Vec2(x, y) * cell;
        Drag({At(4, 1), corner, At(2, 3)});
        EXPECT_EQ(Place(0), "(2,3)") << x << " " << y;
        Drag({At(2, 3), corner, At(4, 1)});
        EXPECT_EQ(Place(0), "(4,1)") << x << " " << y;
    }
    // The straight line from (4,1) to (2,3) leads right across (3,2), where the other block lies.
    Drag({At(4, 1), At(2, 3)}, false);
    EXPECT_NE(Place(0), "(3,2)");  // around the other one, not over it
}

/// The rectangle of a block covers its cells, wherever its centre is.
TEST_F(MoveOutRoom, LiesOnItsCells) {
    Open({"*..", "...", "..."}, {Loose(2, 2, "corner")});
    auto corners = Block(0).object().Get<engine::UIRect>()->Corners();
    // The shape covers (2,2), (2,1) and (3,2), so its rectangle spans two by two cells. Its middle
    // is halfway between (2,1) and (3,2), not at the block's own centre cell.
    EXPECT_LT(Distance((corners[0].xy() + corners[2].xy()) * 0.5f, (At(2, 1) + At(3, 2)) * 0.5f), 0.01f);
    // The first corner lies half a cell beyond the middle of (3,1), away from (2,2).
    EXPECT_LT(Distance(corners[0].xy(), At(3, 1) + (At(3, 1) - At(2, 2)) * 0.5f), 0.01f);
}

TEST_F(MoveOutRoom, ComesBackFromTheHand) {
    Open({"....", "...*", "....", "...."}, {target, barrier});
    auto escape = [&] {
        stage.Keyboard().Press("escape");
        stage.Step(0.01f);
        stage.Keyboard().Release("escape");
        stage.Step(0.05f, 4);
    };
    Click(At(2, 3));  // it goes with the mouse until the next click
    stage.Mouse().Move(engine::Lerp(At(2, 3), At(3, 3), 0.6f));
    stage.Step(0.05f, 4);
    EXPECT_EQ(Place(1), "(2,3)?");
    // Escape gives the block back to its cell but doesn't close the panel, which goes on taking
    // input.
    escape();
    EXPECT_EQ(Place(1), "(2,3)");
    EXPECT_TRUE(panel().inputState());
    Click(At(2, 3));
    stage.Mouse().Move(At(4, 3));
    stage.Step(0.05f, 4);
    Click(At(4, 3));
    EXPECT_EQ(Place(1), "(4,3)");
    Drag({At(4, 3), At(2, 3)}, false);
    // Closes with the block in the hand, and the button comes up only afterwards; neither may
    // leave anything behind for the next opening.
    panel().HidePanel();
    stage.Step(0.25f, 4);
    stage.Mouse().Release();
    stage.Step(0.25f, 4);
    stage.Open("One level");
    EXPECT_EQ(Place(0) + Place(1), "(2,1)(2,3)");
    Drag({At(2, 3), At(4, 3)});
    EXPECT_EQ(Place(1), "(4,3)");
}

/// With keys and gamepad a block moves by one cell for each push, held or only selected.
TEST_F(MoveOutRoom, MovesByPushes) {
    for (bool isPad : {true, false}) {
        Open({"....", "...*", "....", "...."}, {target, barrier});
        auto press = [&](const char* key, const char* button) {
            auto hand = isPad ? stage.Pad() : stage.Keyboard();
            hand.Press(isPad ? button : key);
            // Held for 0.4 seconds, which must still count as a single push.
            stage.Step(0.05f, 8);
            hand.Release(isPad ? button : key);
            stage.Step(0.05f, 4);
        };
        press("leftArrow", "dpad/left");
        QvTool::QvExtension::SetToSelection(Ref(Block(1)));
        stage.Step(0.05f, 4);
        press("enter", "buttonSouth");
        press("downArrow", "dpad/down");
        EXPECT_EQ(Place(1), "(3,3)") << isPad;
        // The barrier can't go sideways, so this push is lost.
        press("leftArrow", "dpad/left");
        EXPECT_EQ(Place(1), "(3,3)") << isPad;
        press("enter", "buttonSouth");
        // Enter has put the block down. The right stick or the K key now moves it while it is only
        // selected.
        if (isPad) {
            stage.Pad().RightStick({0, -1});
            stage.Step(0.05f, 8);
            stage.Pad().RightStick({});
            stage.Step(0.05f, 4);
        } else {
            press("k", "");
        }
        EXPECT_EQ(Place(1), "(4,3)") << isPad;
        EXPECT_EQ(Place(0), "(2,1)") << isPad;
        panel().HidePanel();
        stage.Step(0.25f, 4);
    }
}

/// In a puzzle the pointer goes where a block is selected, but not before it has let that go.
TEST_F(MoveOutRoom, LiftsWhatEnterPressesBelowTheMouse) {
    QvTool::CursorManager::instance();
    Open({"....", "...*", "....", "...."}, {target, barrier});
    Click(At(4, 4));
    stage.Mouse().Move(At(2, 3));
    // The mouse only passes over the block and never clicks it; it is Enter that has to pick up
    // what lies below the pointer.
    stage.Step(0.1f, 5);
    stage.Keyboard().Press("enter");
    stage.Step(0.1f, 5);
    stage.Keyboard().Release("enter");
    stage.Step(0.1f, 2);
    EXPECT_TRUE(panel().Holds(Block(1)));
}

/// An author who names the exit alone has a whole yard; on a map he leaves out what he will.
TEST_F(MoveOutRoom, HasGroundWhereverNothingIsSaid) {
    // Only the exit is set and the map stays empty, so the other eight cells get ground by
    // default.
    level->row = level->colume = 3;
    level->SetElement(2, 3)->eType = MoveOutElement::EType::Target;
    Open({}, {target});
    Drag({At(2, 1), At(2, 3)});
    stage.Step(0.25f, 10);
    EXPECT_EQ(won, 1);
    panel().HidePanel();
    stage.Step(0.25f, 4);
    // Drops the cells of the first yard, so that the map alone decides. The blank in its second
    // row is a hole at (2,2), unlike the dots around it.
    level->elements.clear();
    Open({"...", ". *", "..."}, {target});
    Drag({At(2, 1), At(2, 3)});
    EXPECT_EQ(Place(0), "(2,1)") << "there is nothing to slide on";
}

/// What was selected in a fuller yard is not moved in the next one.
TEST_F(MoveOutRoom, ForgetsTheLastYard) {
    Open({"...*", "...."}, {Loose(1, 1, "one"), Loose(1, 2, "one"), Loose(2, 2, "one")});
    // Selects the third block, whose number doesn't exist in the next yard, which has only one.
    QvTool::QvExtension::SetToSelection(Ref(Block(2)));
    stage.Step();
    panel().HidePanel();
    stage.Step(0.25f, 4);
    Open({"...*", "...."}, {Loose(1, 1, "one")});
    panel().OnElementMove({1, 0});
    stage.Step(0.25f);
    EXPECT_EQ(Place(0), "(1,1)");
}

/// Each finger moves only what it has taken itself; what another one takes meanwhile lies back down.
TEST_F(MoveOutRoom, ObeysOneFingerAtATime) {
    Open({"....", "...*", "....", "...."}, {target, barrier, Loose(4, 1, "one")});
    auto first = stage.Touch(0), second = stage.Touch(1);
    auto drag = [&](TestTouch& finger, Vec2 to) {
        finger.Move(to);
        stage.Step(0.05f, 4);
    };
    first.Press(At(2, 3));
    stage.Step(0.01f);
    drag(first, At(3, 3));
    second.Press(At(4, 1));
    stage.Step(0.01f);
    drag(second, At(4, 2));
    // The second finger has taken another block since, so the first one moves nothing more: its
    // barrier stays where it was put, at (3,3).
    drag(first, At(2, 4));
    EXPECT_EQ(Place(1) + Place(2), "(3,3)(4,2)");
    // Lifting the finger that lost its block must not take the other block from the second finger,
    // which goes on to (4,4).
    first.Release(At(2, 4));
    stage.Step(0.05f, 4);
    drag(second, At(4, 4));
    second.Release(At(4, 4));
    stage.Step(0.05f, 4);
    EXPECT_EQ(Place(1) + Place(2), "(3,3)(4,4)");
}

TEST_F(MoveOutRoom, LiesStillBehindTheHelp) {
    Open({"....", "...*", "....", "...."}, {target, barrier});
    // The block is in the hand when the help opens. It has to go back to its cell and must not
    // follow the mouse behind the help.
    Click(At(2, 3));
    stage.Keyboard().Press("g");
    stage.Step(0.01f);
    stage.Keyboard().Release("g");
    stage.Step(0.05f, 4);
    ASSERT_TRUE(PuzzleHelpPanel::IsShowing);
    stage.Mouse().Move(At(4, 3));
    stage.Step(0.05f, 4);
    EXPECT_EQ(Place(1), "(2,3)");
}

TEST_F(MoveOutRoom, OpensTheHandForARestart) {
    Open({"....", "...*", "....", "...."}, {target, barrier});
    stage.Pad().Press("dpad/left");
    stage.Step(0.05f, 4);
    stage.Pad().Release("dpad/left");
    stage.Step(0.05f, 4);
    QvTool::QvExtension::SetToSelection(Ref(Block(1)));
    stage.Step(0.05f, 4);
    stage.Pad().RightStick({0, -1});
    // Only 0.04 seconds into the push, so the restart comes while the hand is still closed.
    stage.Step(0.02f, 2);
    EXPECT_EQ(QvTool::CursorManager::instance()->LastState(), "PickUp");
    stage.Pad().RightStick({});
    stage.Pad().Press("buttonNorth");
    stage.Step(0.02f);
    stage.Pad().Release("buttonNorth");
    stage.Step(0.05f, 8);
    EXPECT_EQ(Place(1), "(2,3)");
    EXPECT_EQ(QvTool::CursorManager::instance()->LastState(), "Default");
}

/// A stick that isn't pushed straight.
TEST_F(MoveOutRoom, MovesOneCellForAWobblyPush) {
    Open({"*...", "....", "....", "...."}, {Loose(4, 1, "one")});
    stage.Pad().Press("dpad/left");
    stage.Step(0.05f, 4);
    stage.Pad().Release("dpad/left");
    stage.Step(0.05f, 4);
    QvTool::QvExtension::SetToSelection(Ref(Block(0)));
    stage.Step(0.05f, 4);
    // The stick changes its direction and strength five times but never returns to the middle, so
    // all of it is one push upwards, from row 4 to row 3.
    for (Vec2 to : {Vec2(0.1f, 0.6f), Vec2(0.3f, 0.9f), Vec2(0.6f, 0.8f), Vec2(0.4f, 0.9f), Vec2(0, 0.7f)}) {
        stage.Pad().RightStick(to);
        stage.Step(0.05f, 4);
    }
    EXPECT_EQ(Place(0), "(3,1)");
}
