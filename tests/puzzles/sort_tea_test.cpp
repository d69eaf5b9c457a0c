/*
 * Checks a puzzle in which bricks of several cells are packed into the free slots of a tin, by
 * mouse, finger, keys and gamepad. WhatIsWrong proves the levels themselves, while TeaRoom opens
 * the panel in its scene and offers helpers that turn a brick's letter or a slot's row and column
 * into a point on the screen. Most tests act through the simulated devices, step the stage until
 * the bricks have moved, and compare the tin as a string. The stage has to be stepped after an
 * action, because bricks travel and grow over time.
 */
#include "puzzles/sort_tea.h"

#include "engine/maths/interpolate.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;
using engine::Vec2, engine::Vec3;

/// Bricks of one piece each, which lie on all free slots and nowhere else.
static std::string WhatIsWrong(SObj_SortTeaLevel& level) {
    // How many bricks cover a cell, by its id. Asking for an id that no brick has touched yields
    // 0, so uncovered cells need no case of their own.
    std::map<int, int> bricks;
    for (auto& brick : level.mergedElements) {
        auto cells = level.GetElements(brick);
        // This has to come before the search below, which starts from the first cell.
        if (cells.empty()) return "a brick has no cells";
        std::vector<Ref<SortTeaElement>> joined{cells[0]};
        // Spreads from the first cell to neighbours of the same brick. The list grows while it is
        // walked, hence the index: push_back may move the elements. A brick in two parts ends with
        // fewer cells joined than it has.
        for (std::size_t i = 0; i < joined.size(); i++)
            for (auto& next : level.GetAroundElements(*joined[i]))
                if (QvTool::QvExtension::Contains(cells, next) && !QvTool::QvExtension::Contains(joined, next))
                    joined.push_back(next);
        if (joined.size() != cells.size()) return "a brick is broken";
        for (auto& cell : cells) bricks[cell->GetId()]++;
    }
    for (auto& cell : level.elements)
        if (bricks[cell.GetId()] != (cell.isEmpty ? 0 : 1)) return "it can't be packed at " + cell.ToLog2();
    return "";
}
// The call runs while the static variables are set up and hands the check over for this type of
// level.
static const bool UNNAMED = ProveLevels<SObj_SortTeaLevel>(WhatIsWrong);

TEST(SortTea, BricksFollowAMirroredTin) {
    Stage stage;
    for (auto turn :
         {RandomLevelType::HorRandomFlip, RandomLevelType::VerRandomFlip, RandomLevelType::FlipAll_RotateRevers}) {
        SObj_SortTeaLevel level;
        // Brick a is the right column, b the left one and the middle of the lower row, around one
        // filled slot. Turning the tin has to move cells and bricks together, or a brick falls
        // apart or covers the filled slot.
        level.map = {"b#a", "bba"};
        level.OnLoad();
        PuzzleRandomData{turn, 1}.Apply(level);
        EXPECT_EQ(WhatIsWrong(level), "") << int(turn);
    }
}

/// The room in which tea is packed.
struct TeaRoom : testing::Test {
    PuzzleRoom stage;
    int won = 0;
    explicit TeaRoom(engine::Platform platform = engine::Platform::Desktop) : stage("puzzles/SortTea", platform) {
        GameInput::GameInputManager::Load();
        stage.Step(0.05f, 4);
        stage.Get<PuzzleOpener>("One tin").onFinished.Add({}, [this] { won++; });
    }

    void Open(const char* card = "One tin") {
        stage.Get<PuzzleOpener>(card).OnPointerClick();
        stage.Step(0.25f, 4);
    }
    SortTeaCtrl& panel() { return *SortTeaCtrl::instance(); }
    // Bricks lie in the pool in the order of their letters: a is 0, b is 1.
    SortTeaMergedItem& Brick(char letter) { return *panel().mergedItemPool.GetItemSafe(letter - 'a'); }
    Vec2 Slot(int row, int colume) { return panel().GetItem(row, colume)->object().Position().xy(); }
    Vec2 CellOf(char letter, int cell = 0) {
        return Brick(letter).itemPool.GetItemSafe(cell)->object().Position().xy();
    }
    /// Where the pointer has to go so that the brick's first cell lies on that slot.
    Vec2 Towards(char letter, int row, int colume) {
        // The grip is the way from the brick's middle to the pointer while the brick still lies
        // outside, at its idle size. Offset(0) leads from the middle to the first cell as it lies
        // in the tin. So the slot less the offset is where the middle must go, and the grip added
        // to that is where the pointer must.
        auto grip = CellOf(letter) - Brick(letter).object().Position().xy();
        return Slot(row, colume) - Brick(letter).Offset(0).xy() + grip;
    }
    void Drag(char letter, int row, int colume) { stage.Drag(CellOf(letter), Towards(letter, row, colume)); }
    /// Slots that are free, lit, covered by a brick or filled.
    std::string Tin() {
        // Rows and columns count from 1, and a slash ends each row. The first case that fits wins:
        // a filled slot is a # whatever its colour, and a covered one an o even if it is lit. An
        // untouched first tin reads ".#./.../".
        std::string seen;
        for (int row = 1; row <= panel().curLevel->row; row++, seen += "/")
            for (int colume = 1; colume <= panel().curLevel->colume; colume++) {
                auto& slot = *panel().GetItem(row, colume);
                seen += slot.curElement->isEmpty                    ? '#'
                        : slot.IsPlace                              ? 'o'
                        : slot.imgSlot->colour == panel().colourLit ? '*'
                                                                    : '.';
            }
        return seen;
    }
    bool IsAtHome(char letter) {
        auto& brick = Brick(letter).object();
        // Home is the zero point of the brick's own parent, at the idle size. A brick that is
        // still on its way back or still shrinking isn't there yet.
        return Near(brick.LocalPosition(), Vec3()) && Near(brick.LocalScale(), Vec3(1, 1, 1) * panel().scaleIdleItem);
    }
    struct Controls {
        const char *left, *right, *up, *confirm;
    };
    /// Both bricks of the first tin, step by step.
    void Pack(auto device, const Controls& controls) {
        auto press = [&](const char* control) {
            device.Press(control);
            stage.Step(0.05f, 4);
            device.Release(control);
            stage.Step(0.05f, 4);
        };
        // Used once before the tin opens, so that this device is the last one heard from. Open
        // calls the card directly and brings no pointer into play.
        press(controls.left);
        Open();
        for (char letter : {'a', 'b'}) {
            QvTool::QvExtension::SetToSelection(Ref(Brick(letter)));
            press(controls.confirm);
            ASSERT_EQ(panel().curPickUpItem().Get(), &Brick(letter));
            // The tin has two rows and three columns, so three pushes up and to the side are
            // enough to reach the corner from anywhere in it, and those at the edge must do no
            // harm. Brick a belongs in the right corner, b in the left one.
            for (int i = 0; i < 3; i++) press(controls.up), press(letter == 'a' ? controls.right : controls.left);
            press(controls.confirm);
            if (letter == 'a' && panel().IsGamepad()) EXPECT_TRUE(QvTool::CursorManager::instance()->IsShowing());
        }
        stage.Step(0.25f, 20);
        EXPECT_EQ(won, 1);
    }
    /// What is under the pointer is lifted a little.
    bool LiesOn(char letter, int row, int colume) {
        return Distance((Brick(letter).object().Position() + Brick(letter).Offset(0)).xy(), Slot(row, colume)) < 0.1f;
    }
};

TEST_F(TeaRoom, IsPackedWithTheMouse) {
    Open();  // "b#a", "bba"
    EXPECT_EQ(Tin(), ".#./.../");
    // The first cell of a comes to lie on the filled slot and the second on the free one below it,
    // so one cell turns red and the other doesn't.
    Drag('a', 1, 2);
    stage.Step(0.1f);
    EXPECT_FALSE(IsAtHome('a')) << "it takes a fifth of a second";
    auto isRed = [&](int cell) { return Brick('a').itemPool.GetItemSafe(cell)->imgIcon->colour != engine::Colour(); };
    EXPECT_TRUE(isRed(0)) << "something lies there";
    EXPECT_FALSE(isRed(1));
    // 0.1 and twice 0.06 make 0.22 seconds, just over the fifth that the way home takes.
    stage.Step(0.06f, 2);
    EXPECT_TRUE(IsAtHome('a'));
    EXPECT_EQ(Tin(), ".#./.../");

    Drag('a', 1, 3);
    // The slots are taken as soon as the brick is let go, though it gets there later.
    EXPECT_EQ(Tin(), ".#o/..o/");
    stage.Step(0.06f, 2);
    EXPECT_TRUE(LiesOn('a', 1, 3));
    stage.Click(CellOf('a'));
    EXPECT_EQ(Tin(), ".#*/..*/") << "lifted again, it leaves its slots at once, and they show where it would lie";
    stage.Step(0.05f, 4);
    // Too far from the tin to lie anywhere, so the lit slots go out, and the click that follows
    // sends the brick home.
    stage.Mouse().Move(Slot(1, 3) + Vec2(500, 0));
    stage.Step(0.05f, 2);
    EXPECT_EQ(Tin(), ".#./.../");
    stage.Click(Slot(1, 3) + Vec2(500, 0));
    stage.Step(0.1f, 4);
    EXPECT_TRUE(IsAtHome('a')) << "not back to the tin";

    Drag('a', 1, 3);
    stage.Step(0.1f, 2);
    Drag('b', 1, 1);
    stage.Step(0.25f, 20);
    EXPECT_EQ(won, 1);
}

TEST_F(TeaRoom, IsLeftInTheMiddleAndGoesOnThere) {
    auto& series = stage.Get<TapOpenPanelLevels<SortTeaCtrl, SObj_SortTeaLevel>>("One tin").levels;
    // The series has three tins now, all like the first, so the same two drags pack any of them.
    for (int i = 0; i < 2; i++) series.push_back(std::make_shared<SObj_SortTeaLevel>(*series[0]));
    for (int packed : {0, 1, 2}) {
        Open();
        EXPECT_EQ(panel().GetCurLevelIndex(), packed);
        Drag('a', 1, 3);
        stage.Step(0.1f, 2);
        Drag('b', 1, 1);
        // Going back must not lower what has been reached: the next visit still starts with the
        // third tin.
        if (packed == 1) panel().OnPreLevel();  // to look at the first one once more
        // The panel is closed before the game can go on by itself, so the progress has to be kept
        // from the moment the tin is full. The third time it stays open for 15 seconds, until the
        // win is told.
        if (packed < 2) QvTool::UIPopupWindowCtrl::HideCurrent();
        stage.Step(0.25f, packed < 2 ? 8 : 60);
    }
    EXPECT_EQ(won, 1);
    Open();
    EXPECT_EQ(panel().GetCurLevelIndex(), 0) << "it begins anew after the win";
}

/// What lies beside a packed brick isn't below it, only because its middle is a little lower.
TEST_F(TeaRoom, LeadsKeysFromTheTinDownToTheLastBrick) {
    Open();
    auto level = std::make_shared<SObj_SortTeaLevel>();
    // Brick b fills the right column and c the lower left, while a stays outside. The middle of c
    // is half a slot lower than that of b, yet the key for down has to lead from b to a.
    level->map = {"aab", "ccb"};
    level->OnLoad();
    panel().BeginGame(level, {});
    stage.Step(0.05f, 4);
    Drag('b', 1, 3);
    stage.Step(0.1f, 2);
    Drag('c', 2, 1);
    stage.Step(0.1f, 2);
    ASSERT_EQ(Tin(), "..o/ooo/");
    EXPECT_EQ(&Brick('b').object().Get<engine::Selectable>()->Neighbour({0, -1})->object(), &Brick('a').object());
}

/// Before it has grown to its full size.
TEST_F(TeaRoom, TakesAQuickHand) {
    Open();
    Drag('b', 1, 1);
    stage.Step(0.1f, 3);
    EXPECT_EQ(Tin(), "o#./oo./");
    EXPECT_TRUE(LiesOn('b', 1, 1));
}

TEST_F(TeaRoom, IsLeftAloneWhileItsLidCloses) {
    Open("All tins");
    Drag('a', 1, 3);
    stage.Step(0.1f, 2);
    Drag('b', 1, 1);
    stage.Step(0.1f, 2);
    ASSERT_TRUE(stage["Lid"].Active());
    stage.Click(CellOf('a'));
    EXPECT_FALSE(panel().curPickUpItem());
    // The progress is stored while the lid is still closing, and the next tin appears later.
    EXPECT_EQ(PuzzleData::instance().SortTeaLevel.Get(), 1);
    stage.Step(0.25f, 12);
    EXPECT_EQ(panel().GetCurLevelIndex(), 1);
    EXPECT_FALSE(stage["Lid"].Active());
    EXPECT_EQ(Tin(), ".../.../.../");
    for (char letter : {'a', 'b', 'c'}) EXPECT_TRUE(IsAtHome(letter)) << letter;

    stage.Click(CellOf('c'));
    ASSERT_TRUE(panel().curPickUpItem());
    // A brick in hand when the panel closes must not be carried into the next visit: afterwards
    // the bricks are at home and can be packed as usual.
    panel().HidePanel();  // with a brick in hand
    stage.Step(0.25f, 4);
    Open();
    for (char letter : {'a', 'b'}) EXPECT_TRUE(IsAtHome(letter)) << letter;
    Drag('a', 1, 3);
    EXPECT_EQ(Tin(), ".#o/..o/");
}

TEST_F(TeaRoom, MayBeTurned) {
    Open();
    auto level = std::make_shared<SObj_SortTeaLevel>();
    // The tin and its bricks are turned by 90 degrees, but the pictures on the cells stay upright,
    // so they have to be turned back. Rows and columns still follow the map: a lands on (1, 1),
    // (2, 1) and (2, 2).
    level->map = {"a#b", "aab"};
    level->rotate = 90;
    level->OnLoad();
    panel().BeginGame(level, {});
    stage.Step(0.05f, 2);
    auto& filled = *panel().GetItem(1, 2);
    EXPECT_NEAR(filled.object().Angles().z, 90, 0.01f);
    EXPECT_NEAR(filled.imgIcon->object().Angles().z, 0, 0.01f);
    EXPECT_NEAR(Brick('a').object().Angles().z, 90, 0.01f);
    EXPECT_NEAR(Brick('a').itemPool.GetItemSafe(0)->imgIcon->object().Angles().z, 0, 0.01f);
    Drag('a', 1, 1);
    stage.Step(0.1f, 2);
    EXPECT_EQ(Tin(), "o#./oo./");
    EXPECT_TRUE(LiesOn('a', 1, 1));
}

TEST_F(TeaRoom, IsWonThoughRestartIsPressedUnderTheLid) {
    Open();
    Drag('a', 1, 3);
    stage.Step(0.1f, 2);
    Drag('b', 1, 1);
    stage.Step(0.1f, 3);
    ASSERT_TRUE(stage["Lid"].Active());
    // The tin is already won here. The restart must neither take the win back nor let it be told
    // twice.
    stage.Click(stage["Restart"]);
    stage.Step(0.25f, 20);
    EXPECT_EQ(won, 1);
}

struct TeaByFinger : TeaRoom {
    TeaByFinger() : TeaRoom(engine::Platform::Phone) {}
    // One tap lifts a brick and the next one puts it down, so the finger is raised in between and
    // the brick has to stay in hand.
    void Tap(Vec2 at) {
        stage.Touch().Press(at);
        stage.Step(0.05f);
        stage.Touch().Release(at);
        stage.Step(0.1f, 3);
    }
};

TEST_F(TeaByFinger, GoesToTheSlotThatIsTapped) {
    Open();
    // The third cell of b, the one in the middle of the lower row, is where the finger holds the
    // brick.
    Tap(CellOf('b', 2));
    Tap(Slot(1, 2));
    EXPECT_TRUE(IsAtHome('b')) << "that one is filled";
    Tap(CellOf('b', 2));
    Tap(Slot(2, 2));
    EXPECT_EQ(Tin(), "o#./oo./") << "with the cell that was touched";
    Tap(CellOf('a', 0));
    // With its first cell on (2, 3) brick a would stick out below the tin. It has to be moved up
    // by one, so that its second cell lies there.
    Tap(Slot(2, 3));
    stage.Step(0.25f, 20);
    EXPECT_EQ(won, 1) << "or with another one, if it fits only so";
}

TEST_F(TeaByFinger, ObeysTheFingerThatDragsABrick) {
    Open();
    auto first = stage.Touch(0), second = stage.Touch(1);
    first.Press(CellOf('a'));
    stage.Step(0.05f);
    first.Move(Slot(2, 1));
    stage.Step(0.05f, 2);
    // The second finger taps while the first still holds the brick. Taken for the target, that tap
    // on the filled slot would send the brick home.
    second.Press(Slot(1, 2));
    stage.Step(0.05f);
    second.Release(Slot(1, 2));
    stage.Step(0.1f, 3);
    EXPECT_EQ(panel().curPickUpItem().Get(), &Brick('a'));
}

TEST_F(TeaRoom, GoesSlotBySlotWithKeys) { Pack(stage.Keyboard(), {"leftArrow", "rightArrow", "upArrow", "enter"}); }

struct TeaByGamepad : TeaRoom {
    TeaByGamepad() : TeaRoom(engine::Platform::Console) {}
};

TEST_F(TeaByGamepad, GoesSlotBySlotWithTheCross) {
    Pack(stage.Pad(), {"dpad/left", "dpad/right", "dpad/up", "buttonSouth"});
}

TEST_F(TeaByGamepad, GoesWithTheStick) {
    auto pad = stage.Pad();
    auto press = [&](const char* button) {
        pad.Press(button);
        stage.Step(0.05f, 4);
        pad.Release(button);
        stage.Step(0.05f, 8);
    };
    press("dpad/left");
    Open();
    QvTool::QvExtension::SetToSelection(Ref(Brick('a')));
    stage.Step(0.05f, 6);
    press("buttonSouth");
    ASSERT_EQ(panel().curPickUpItem().Get(), &Brick('a'));
    // The direction is worked out anew for each step, as the brick moves. Stopping within 20 keeps
    // the length well above 0 for the division, and 200 steps end the search after 2 seconds if
    // the brick doesn't get there.
    for (int i = 0; i < 200; i++) {
        auto way = Slot(1, 3) - CellOf('a');
        if (Length(way) < 20) break;
        pad.LeftStick(way / Length(way));
        stage.Step(0.01f);
    }
    pad.LeftStick({});
    stage.Step(0.05f);
    press("buttonSouth");
    EXPECT_EQ(Tin(), ".#o/..o/");
    stage.Step(0.05f, 10);
    // The push goes along the longer part of the way from a to b, since the cross knows just four
    // directions.
    Vec2 way = Brick('b').object().Position().xy() - Brick('a').object().Position().xy();
    press(std::abs(way.x) > std::abs(way.y) ? way.x > 0 ? "dpad/right" : "dpad/left"
          : way.y > 0                       ? "dpad/up"
                                            : "dpad/down");
    EXPECT_EQ(engine::Selection::Current().Get(), &Brick('b').object()) << "the first push leads on";
}

TEST(TeaTin, HasAFrameThatGrowsToBothSides) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Slots", "parts": [{"engine.UIRect": {"size": [200, 100]}}]},
        {"name": "Frame", "parts": [{"engine.UIRect": {"size": [240, 140]}}, {"Puzzle.SortTeaBoxCover":
            {"target": "Slots", "defaultSize": [240, 140], "offset": [40, 40], "horRts": ["Half"], "verRts": ["Post"]}}],
         "children": [{"name": "Half", "parts": [{"engine.UIRect": {"size": [80, 9]}}]},
                      {"name": "Post", "parts": [{"engine.UIRect": {"size": [9, 30]}}]}]}]}])");
    stage.Step();
    auto size = [&](const char* name) { return stage.Get<engine::UIRect>(name).Size(); };
    EXPECT_EQ(size("Half"), Vec2(80, 9));
    // The slots grow by 100 and 60, and the frame stays 40 larger, which makes 340 by 200. A bar
    // covers one half of a side and so takes half the growth: 80 + 50 is 130, and 30 + 30 is 60.
    // Their thickness of 9 stays.
    stage.Get<engine::UIRect>("Slots").SetSize({300, 160});
    stage.Step();
    EXPECT_EQ(size("Frame"), Vec2(340, 200));
    EXPECT_EQ(size("Half"), Vec2(130, 9));
    EXPECT_EQ(size("Post"), Vec2(9, 60));
}
