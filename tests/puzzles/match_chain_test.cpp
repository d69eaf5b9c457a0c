/*
 * Proves that match-chain levels can be won, then plays one on a tray of five by five with mouse,
 * gamepad and fingers. A test usually lays known beans, draws a stroke over them, lets go and
 * rests until the panel takes input again; only then are the places filled and fit to be read.
 * Strokes are read from the panel's list and results from the counters, which can lag behind the
 * release.
 */
#include "puzzles/match_chain.h"

#include "engine/maths/interpolate.h"
#include "engine/ui/selection.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

// Runs before main and so registers the proof before any test asks for it. A level passes if its
// board is a square of at most nine, each wanted kind has a weight above zero, at least one kind
// is wanted, and a freshly drawn board has a chain.
static const bool UNNAMED = ProveLevels<SObj_MatchChainConfig>([](auto& config) -> std::string {
    if (config.arrayWidth != config.arrayHeight || config.arrayWidth > 9) return "the board is no square";
    bool counts = false;
    for (auto& kind : *config.tableConfig.Rows) {
        if (kind.HasCondition() && kind.weight <= 0) return "something is wanted that never comes";
        counts |= kind.HasCondition();
    }
    if (!counts) return "nothing is wanted";
    return config.HasChain(config.DrawBoard()) ? "" : "there is nothing to gather";
});

/// A tray whose beans are chosen here: digits are kinds.
struct BeanTray : testing::Test {
    PuzzleRoom stage;
    int won = 0;
    explicit BeanTray(engine::Platform platform = engine::Platform::Desktop) : stage("puzzles/MatchChain", platform) {
        // Counts instead of setting a flag, so that winning twice would be noticed too.
        stage.Get<PuzzleOpener>("Ten of each").onFinished.Add({}, [&] { won++; });
        GameInput::GameInputManager::Load();
        stage.Step();
        stage.Open("Ten of each");
    }

    MatchChainManager& panel() { return *MatchChainManager::instance(); }
    // Rows and columns begin at 1. It gives the bean that lies there now, so after a fall the same
    // place can answer with another one.
    MatchChainItem& Bean(int row, int column) { return *panel().poolLand.At(row, column)->item; }
    // Kinds begin at 1, the pool at 0.
    MatchChainTarget& Counter(int kind) { return *panel().poolTarget.GetItemSafe(kind - 1); }
    // Reads row by row for a tray five wide: the eighth digit has i = 7 and goes to row 7 / 5 + 1
    // = 2, column 7 % 5 + 1 = 3. The digit 2 picks the table's entry 1.
    void Lay(const std::string& kinds) {
        for (int i = 0; i < int(kinds.size()); i++)
            Bean(i / 5 + 1, i % 5 + 1).Init(panel().Config()->tableConfig[kinds[std::size_t(i)] - '1']);
    }
    // Jumps straight onto the bean in one step and touches nothing between.
    void Glide(int row, int column) {
        stage.Mouse().Move(Bean(row, column).object().Position().xy());
        stage.Step(0.01f);
    }
    void Draw(std::vector<std::pair<int, int>> way) {
        stage.Mouse().Press(Bean(way[0].first, way[0].second).object().Position().xy());
        stage.Step(0.01f);
        // The pressed bean is glided over once more, which must not add it a second time.
        for (auto& [row, column] : way) Glide(row, column);
    }
    void LetGo() {
        stage.Mouse().Release();
        stage.Step(0.01f);
    }
    // Gives the panel up to 400 steps of 0.05, which is 20 seconds, and fails the test if it is
    // still busy then.
    void Rest() {
        for (int frame = 0; frame < 400 && !panel().canInput(); frame++) stage.Step(0.05f);
        EXPECT_TRUE(panel().canInput());
    }
    int Stroke() { return int(panel().list.size()); }
};

// Seven ones hang together at the top, five in the first row and two below; the other ones lie
// apart from them.
static const char* mixed =
    "11111"
    "11234"
    "23412"
    "34123"
    "41234";

/// Then there is no end, and nothing that could be won.
TEST_F(BeanTray, GoesOnWithoutCounters) {
    panel().HidePanel();
    stage.Step(0.25f, 4);
    auto free = std::make_shared<SObj_MatchChainConfig>(*panel().Config());
    // The copied config still shares its rows with the first, so they are copied as well;
    // otherwise the loop would clear the counts of the real level.
    free->tableConfig.Rows = std::make_shared<std::vector<MatchChainItemType>>(*free->tableConfig.Rows);
    for (auto& kind : *free->tableConfig.Rows) kind.targetCount = 0;
    stage.Get<PuzzleOpener>("Ten of each").OnPointerClick();
    panel().InitConfig(free, [&] { won++; });
    stage.Step(0.25f, 4);
    for (int stroke = 0; stroke < 2; stroke++) {
        Lay(mixed);
        Draw({{1, 1}, {1, 2}, {1, 3}});
        LetGo();
        Rest();
    }
    EXPECT_EQ(won, 0);
}

TEST_F(BeanTray, DrawsThroughNeighboursOfOneKind) {
    Lay(mixed);
    // The first three touch at their corners. (1, 5) is also a one but two columns away, and (2,
    // 3) is next to the last bean but a two.
    Draw({{1, 1}, {2, 2}, {1, 3}, {1, 5}, {2, 3}});
    EXPECT_EQ(Stroke(), 3) << "corner to corner, but neither over a gap nor to another kind";
    EXPECT_TRUE(panel().imgStartMark->Enabled());
    Glide(1, 1);
    EXPECT_EQ(Stroke(), 3) << "it never crosses itself";
    // The bean before the last one: going there takes (1, 3) off the stroke.
    Glide(2, 2);
    EXPECT_EQ(Stroke(), 2) << "back on its way, it loses its last bean";
    Glide(1, 1);
    LetGo();
    EXPECT_EQ(Stroke(), 0) << "one bean is no stroke";
    EXPECT_FALSE(panel().imgStartMark->Enabled());
    // This bean was dropped by going back, not by letting go, and must have its plain picture
    // again too.
    EXPECT_EQ(Bean(2, 2).image->sprite, Bean(2, 2).itemType.sprite);
    EXPECT_EQ(Counter(1).curCount, 0);
}

TEST_F(BeanTray, CountsMoreForALongStroke) {
    Lay(mixed);
    panel().Config()->tableConfig[0].targetCount = 5;
    Counter(1).Init(panel().Config()->tableConfig[0]);
    // Seven beans, of which the third and the sixth bring one more each: 7 + 2 = 9.
    Draw({{1, 5}, {1, 4}, {1, 3}, {1, 2}, {1, 1}, {2, 1}, {2, 2}});
    EXPECT_EQ(Stroke(), 7);
    auto bringsMore = [&](int row, int column) { return Bean(row, column).goMore->Active(); };
    EXPECT_TRUE(bringsMore(1, 3) && bringsMore(2, 1)) << "the third and the sixth";
    EXPECT_FALSE(bringsMore(1, 4) || bringsMore(2, 2));
    LetGo();
    EXPECT_FALSE(panel().canInput());
    Rest();
    stage.Step(0.25f, 8);
    EXPECT_EQ(Counter(1).curCount, 9);
    // The text stops at the five wanted, though the count itself goes on to nine.
    EXPECT_EQ(Counter(1).txtCount->text, "5/5");
    for (int row = 1; row <= 5; row++)
        for (int column = 1; column <= 5; column++) {
            auto& bean = Bean(row, column);
            EXPECT_FALSE(bean.IsDone);
            EXPECT_LT(Distance(bean.object().Position(), bean.land->object().Position()), 0.1f);
            EXPECT_EQ(bean.image->object().LocalScale().x, 1);
        }
    EXPECT_EQ(Bean(3, 1).itemType.type, 2) << "what lies below a gap stays";
    // The test wrote into the panel's own config and not into a copy, so the ten has to be put
    // back.
    panel().Config()->tableConfig[0].targetCount = 10;
}

/// In a column with two gaps, what lies above both comes down by two.
TEST_F(BeanTray, SlidesDownOverSeveralGaps) {
    Lay("31234"
        "41234"
        "12121"
        "21212"
        "12341");
    // Takes one bean from each of two columns, so in the first column the 4 and the 3 come down by
    // one.
    Draw({{4, 2}, {3, 1}});
    LetGo();
    Rest();
    EXPECT_EQ(Bean(3, 1).itemType.type, 4);
    EXPECT_EQ(Bean(2, 1).itemType.type, 3);
    Lay("31234"
        "41234"
        "12121"
        "13212"
        "22341");
    // Now both gaps are in the first column, at rows 3 and 4: the 4 falls from row 2 to 4 and the
    // 3 from row 1 to 3.
    Draw({{3, 1}, {4, 1}});
    LetGo();
    Rest();
    EXPECT_EQ(Bean(4, 1).itemType.type, 4);
    EXPECT_EQ(Bean(3, 1).itemType.type, 3);
}

TEST_F(BeanTray, IsWonWithTheLastArrival) {
    Lay(mixed);
    for (int kind = 2; kind <= 4; kind++) Counter(kind).AddCount(10);
    // Two short of ten, with the other kinds complete, so the two beans of this stroke decide the
    // game.
    Counter(1).AddCount(8);
    Draw({{1, 1}, {1, 2}});
    LetGo();
    // Letting go is not enough: the win comes only while time runs on.
    EXPECT_EQ(won, 0);
    stage.Step(0.25f, 30);
    EXPECT_EQ(won, 1);
}

TEST_F(BeanTray, GoesOnFromTheSameBeanAfterItsHelp) {
    auto push = [&](const char* button) {
        stage.Pad().Press(button);
        stage.Step(0.05f);
        stage.Pad().Release(button);
        stage.Step(0.05f, 20);
        return engine::Selection::Current();
    };
    push("dpad/right");
    auto bean = push("dpad/right");
    ASSERT_TRUE(bean);
    EXPECT_NE(push("select"), bean);
    ASSERT_TRUE(PuzzleHelpPanel::IsShowing);
    EXPECT_EQ(push("buttonEast"), bean);
    // Moving on from the bean shows that the selection is alive again and not merely remembered.
    EXPECT_NE(push("dpad/left"), bean);
}

TEST_F(BeanTray, PlaysAgainAfterItWasLeftInTheMiddle) {
    // Leaves the panel 0.05, 0.4, 0.7 and 1 second after the release, to catch the stroke at
    // different stages.
    for (int frames : {1, 8, 14, 20}) {
        Lay(mixed);
        Draw({{1, 5}, {1, 4}, {1, 3}, {1, 2}, {1, 1}, {2, 1}});
        LetGo();
        stage.Step(0.05f, frames);
        panel().HidePanel();
        stage.Step(0.25f, 6);
        stage.Open("Ten of each");
        EXPECT_TRUE(panel().canInput());
        EXPECT_EQ(Counter(1).curCount, 0);
        EXPECT_TRUE(panel().poolCopy.GetActiveList().empty());
        Lay(mixed);
        Draw({{1, 1}, {1, 2}});
        EXPECT_EQ(Stroke(), 2);
        LetGo();
        Rest();
        // The abandoned stroke of six was worth eight; if any of it arrived late, there would be
        // more than two.
        EXPECT_EQ(Counter(1).curCount, 2) << frames;
    }
}

struct BeansByFinger : BeanTray {
    BeansByFinger() : BeanTray(engine::Platform::Phone) {}
    engine::Vec2 At(int row, int column) { return Bean(row, column).object().Position().xy(); }
    // The finger has to be down already. It travels in quarters of the way, as a real one would,
    // and ends exactly on the target.
    void Slide(int row, int column, int toRow, int toColumn) {
        for (float part : {0.25f, 0.5f, 0.75f, 1.0f}) {
            stage.Touch().Move(engine::Lerp(At(row, column), At(toRow, toColumn), part));
            stage.Step(0.02f);
        }
    }
    void Tap(int finger, int row, int column) {
        stage.Touch(finger).Press(At(row, column));
        stage.Step(0.02f, 2);
        stage.Touch(finger).Release(At(row, column));
        stage.Step(0.02f, 2);
    }
};

TEST_F(BeansByFinger, FollowOneStrokeWhateverElseIsTouched) {
    Lay(mixed);
    // The bean of a mere tap stays in the stroke after the finger is gone, until the next press
    // begins a new one.
    Tap(0, 3, 1);
    EXPECT_EQ(Stroke(), 1);
    stage.Touch().Press(At(1, 1));
    stage.Step(0.02f);
    Slide(1, 1, 1, 2);
    EXPECT_EQ(Stroke(), 2) << "the tap elsewhere is forgotten";
    Tap(1, 4, 4);
    Slide(1, 2, 2, 2);
    EXPECT_EQ(Stroke(), 3) << "and the other hand does nothing";
    stage.Touch().Release(At(2, 2));
    stage.Step(0.02f);
    Rest();
    stage.Step(0.25f, 8);
    // Three beans, and one more for the third.
    EXPECT_EQ(Counter(1).curCount, 4);
}

TEST(MatchChain, BeginsWithSomethingToGather) {
    SObj_MatchChainConfig config;
    config.limit = 3;
    config.tableConfig.Rows = std::make_shared<std::vector<MatchChainItemType>>();
    for (int kind = 1; kind <= 9; kind++) config.tableConfig.Rows->push_back({kind, {}, {}, 0, 1, 0});
    // Among nine kinds a board without a chain can turn up by chance, so one draw would prove
    // little.
    for (int i = 0; i < 200; i++) EXPECT_TRUE(config.HasChain(config.DrawBoard()));
    config.arrayWidth = config.arrayHeight = 2;
    // Four equal cells on a board of two by two, where each touches all the others.
    EXPECT_TRUE(config.HasChain(SObj_MatchChainConfig::Board(4)));
}
