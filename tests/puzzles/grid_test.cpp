/*
 * Tries out the grid on which the puzzles are built, with a small board of letters so that an
 * outcome can be read as a string. Meadow turns the marks of a map into cells, Board() makes one
 * directly, and the loading tests read one from a file given as text. Picture() and Letters()
 * write boards and lists of cells back as strings. Scissors adds the corners between the cells,
 * along which a board is cut into parts.
 */
#include "puzzles/framework/grid.h"

#include "engine/names/register.h"
#include "puzzles/framework/lattice.h"
#include "puzzles/framework/random_levels.h"
#include "tests/content.h"
#include "tests/stage.h"

namespace {

using namespace Puzzle;

/// A meadow of letters, in which one goose is looked for.
struct MeadowCell : BaseElement {
    std::string letter;
    DESCRIBE(MeadowCell, (BaseElement), (letter))
};
class Meadow : public SObj_BaseGridOf<MeadowCell> {
public:
    // The comma calls Links() before the reference is read. The test of the copies writes through
    // this reference and expects the change in the copy and not in the loaded level.
    Ref<MeadowCell> goose() { return Links(), mGoose; }

protected:
    std::string_view Marks() const override { return "abcdefghijklmnopqrstuvwxyz草鹅"; }
    void OnMark(MeadowCell& cell, const std::string& mark) override { cell.letter = mark; }
    // Looks for the goose by the letters that OnMark has stored, so it depends on the marks having
    // been read. With several geese the last one would win, and with none the reference stays
    // empty.
    void OnInitEnd() override {
        for (auto& cell : elements)
            if (cell.letter == "鹅") mGoose = cell;
    }

private:
    Ref<MeadowCell> mGoose;
    DESCRIBE(Meadow, (SObj_BaseGridOf<MeadowCell>), ())
};
class Meadows : public PuzzleRandomGridConfig<Meadow> {
    DESCRIBE(Meadows, (PuzzleRandomGridConfig<Meadow>), ())
};
REGISTER_NAMED("Test.Meadow", Meadow)
REGISTER_NAMED("Test.Meadows", Meadows)

/// By rows; a point is a gap.
std::string Picture(Meadow& meadow) {
    std::string picture;
    for (int r = 1; r <= meadow.row; r++, picture += "/")
        for (int c = 1; c <= meadow.colume; c++) {
            // Uses the call that doesn't create a cell. GetElement would fill the gaps while the
            // picture is drawn.
            auto cell = meadow.GetElementSafe(r, c);
            picture += cell ? cell->letter : ".";
        }
    return picture;
}

std::string Letters(const Meadow::Cells& cells) {
    std::string letters;
    for (auto& cell : cells) letters += cell->letter;
    return letters;
}

Meadow Board(std::vector<std::string> map) {
    Meadow meadow;
    meadow.map = std::move(map);
    meadow.OnLoad();
    return meadow;
}

struct Corner : PuzzleConnectPointOf<Corner, MeadowCell> {};
using Line = PuzzleConnectLine<Corner, MeadowCell>;

/// A board that is cut with scissors.
struct Scissors {
    Meadow board;
    Meadow::Cells cells = board.GetElements(Everywhere());
    Corner::Points corners = Corner::CreateDictPoints(board, cells);
    Line outline = Line::GetOutline(board, cells, corners);

    Shape Everywhere() const {
        Shape all;
        for (int r = 1; r <= board.row; r++)
            for (int c = 1; c <= board.colume; c++) all.emplace_back(r, c);
        return all;
    }
    std::vector<Meadow::Cells> Cut(const std::vector<Shape>& cuts) {
        std::vector<Line> lines;
        // The places of a cut are corners and not cells. Corner (r, c) is the upper left one of
        // cell (r, c), so a board of three by three has corners up to (4, 4).
        for (auto& cut : cuts)
            for (auto& line = lines.emplace_back(); auto& place : cut) line.points.push_back(corners.at(place.Id()));
        std::vector<Meadow::Cells> parts;
        for (auto& region : Line::SplitLines(outline, lines))
            parts.push_back(region.GetAllElements(board, corners, cells));
        return parts;
    }
};

}  // namespace

TEST(Grid, LooksLikeItsMap) {
    Content files({{"Meadow.asset.json", R"({"Test.Meadow": {"map": ["ab", "草鹅c", " d"]}})"}});
    Stage stage;
    auto meadow = engine::Load<Meadow>("Meadow");
    EXPECT_EQ(Picture(*meadow), "ab./草鹅c/.d./");
    // The neighbours come in the order above, below, right, left.
    EXPECT_EQ(Letters(meadow->GetAroundElements(*meadow->goose())), "bdc草");
    // Each cell but the goose has a gap or the border on some side.
    EXPECT_EQ(Letters(meadow->GetEdgeElements()), "ab草cd");
    EXPECT_FALSE(meadow->GetElementSafe(0, 1) || meadow->GetElementSafe(2, 4));
    // The id is the row times 100 plus the column. The map has six cells, and asking for the gap
    // at (3, 3) makes the seventh, which the next line counts.
    EXPECT_EQ(meadow->GetElement(3, 3)->GetId(), 303);  // made on demand
    EXPECT_EQ(meadow->EleCount(), 7);
}

TEST(Grid, AWrongMarkIsNamedWithItsPlace) {
    Content files({{"Meadow.asset.json", R"({"Test.Meadow": {"map": ["ab", "a草X"]}})"}});
    Stage stage;
    EXPECT_FALSE(engine::Load<Meadow>("Meadow"));
    // Rows are counted from 0 here and columns from 1. The column counts characters and not bytes:
    // 草 takes several bytes, yet X is in column 3.
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"Meadow.asset.json.Test.Meadow: map[1] has X in column 3, "
                                                           "but there is only abcdefghijklmnopqrstuvwxyz草鹅"});
}

TEST(Grid, TurnsAndMirrorsWithAllItsCells) {
    struct Case {
        RandomLevelType type;
        std::string picture;
    };
    for (auto& [type, picture] : {Case{RandomLevelType::None, "abc/def/"},
                                  {RandomLevelType::HorRandomFlip, "cba/fed/"},
                                  {RandomLevelType::VerRandomFlip, "def/abc/"},
                                  {RandomLevelType::FlipAll_RotateRevers, "fed/cba/"},
                                  {RandomLevelType::ClockwiseRotate, "da/eb/fc/"},
                                  {RandomLevelType::AnticlockwiseRotate, "cf/be/ad/"}}) {
        auto meadow = Board({"abc", "def"});
        PuzzleRandomData{type, 1}.Apply(meadow);
        EXPECT_EQ(Picture(meadow), picture);
    }
    for (bool clockwise : {true, false}) {  // a place that a level remembers turns with the board
        auto meadow = Board({"abc", "def"});
        // The c lies at (1, 3) in two rows of three. Clockwise it goes to (3, 2), the other way to
        // (1, 1). The last argument says whether the board has been turned already, since its rows
        // and columns have changed places by then.
        int r = 1, c = 3, laterR = r, laterC = c;
        meadow.ClacRotateRowCol(clockwise, r, c, false);
        clockwise ? meadow.RotateClockwise() : meadow.RotateAntiClockwise();
        meadow.ClacRotateRowCol(clockwise, laterR, laterC, true);
        EXPECT_EQ(meadow.GetElement(r, c)->letter, "c");
        EXPECT_EQ(meadow.GetElement(laterR, laterC)->letter, "c");
    }
}

TEST(Grid, SixSidedCellsHaveSixNeighbours) {
    SObj_BaseGrid_Hex<MeadowCell> comb;
    for (int r = 1; r <= 3; r++)
        for (int c = 1; c <= 3; c++) comb.GetElement(r, c)->letter = std::string(1, char('a' + 3 * (r - 1) + c - 1));
    // The letters run abc, def, ghi, so the middle is e. Its row is shifted to the right at first,
    // so it also touches c and i. Once the first row is the indented one, it touches a and g
    // instead.
    EXPECT_EQ(Letters(comb.GetAroundElements(*comb.GetElement(2, 2))), "bhfdci");
    comb.indentFirstRow = true;
    EXPECT_EQ(Letters(comb.GetAroundElements(*comb.GetElement(2, 2))), "bhfdag");
}

TEST(RandomLevels, ServeAsCopiesUntilTheirSceneEnds) {
    Content files({{"Meadow.asset.json", R"({"Test.Meadow": {"map": ["a鹅c"]}})"},
                   {"Any.asset.json", R"({"Test.Meadows": {"randomLevels": ["Meadow"], "tableRandom":
                                          [["None", 0], ["ClockwiseRotate", 1], ["None", 0]]}})"}});
    Stage stage;
    auto any = engine::Load<Meadows>("Any");
    // Nothing has been drawn yet, hence -1. Only the middle entry of the table has a number other
    // than 0, so the draw is certain and the level is known to be turned clockwise.
    EXPECT_EQ(any->tableRandom.ApplyIndex, -1);
    auto level = any->GetRandomLevel(false);
    EXPECT_EQ(any->tableRandom.ApplyIndex, 1);
    EXPECT_EQ(Picture(*level), "a/鹅/c/");
    level->goose()->letter = "g";
    EXPECT_EQ(Picture(*level), "a/g/c/");
    EXPECT_EQ(Picture(*engine::Load<Meadow>("Meadow")), "a鹅c/");

    // With false the current copy is handed out again, with true a new one is made. The end of the
    // scene drops the current copy, after which false makes a new one as well.
    EXPECT_EQ(any->GetRandomLevel(false), level);
    EXPECT_NE(any->GetRandomLevel(true), level);
    level = any->GetRandomLevel(false);
    engine::world.DestroyScene(engine::world.ActiveScene());
    EXPECT_EQ(any->GetCurlevelInstance(), nullptr);
    EXPECT_NE(any->GetRandomLevel(false), level);
}

TEST(Shapes, AreTheSameHoweverTheyLie) {
    const Shape bar{{1, 1}, {1, 2}, {1, 3}}, upright{{7, 4}, {5, 4}, {6, 4}}, square{{1, 1}, {1, 2}, {2, 1}, {2, 2}},
        hook{{1, 1}, {2, 1}, {3, 1}, {3, 2}}, otherHook{{4, 9}, {5, 9}, {5, 8}, {5, 7}},
        step{{1, 1}, {1, 2}, {2, 2}, {2, 3}};
    struct Case {
        Shape one, other;
        int ways;
    };
    // The number is how many of the eight turns and reflections lay one shape onto the other. A
    // bar fits in four of them, a square in all eight, and the hook in one because it has no
    // symmetry.
    for (auto& [one, other, ways] : {Case{bar, upright, 4},
                                     {square, square, 8},
                                     {hook, otherHook, 1},
                                     {step, hook, 0},
                                     {step, square, 0},
                                     {step, step, 2}})
        EXPECT_EQ(ElementPos::CompareEqual(one, other)->size(), ways);
    // Different numbers of cells give no result at all, while equal numbers that don't fit, as
    // with step and hook above, give an empty list.
    EXPECT_FALSE(ElementPos::CompareEqual(bar, square));
    // Names the partner of each cell by its index: the far end of the hook is cell 0 in one list
    // and cell 3 in the other, and its short foot the reverse.
    EXPECT_EQ(ElementPos::CompareEqual(hook, otherHook)->front(), (ElementPos::Match{3, 2, 1, 0}));
}

TEST(Lattice, CutsABoardIntoParts) {
    Scissors cake{Board({" abc", "defg", "hij "})};
    // The cut runs from border to border around e and f. It leaves a, b, c, e and g on one side
    // and d, f, h, i and j on the other: the same shape after half a turn.
    auto parts = cake.Cut({{{2, 2}, {3, 2}, {3, 3}, {2, 3}, {2, 4}, {3, 4}}});
    ASSERT_EQ(parts.size(), 2);
    EXPECT_EQ(parts[0].size(), 5);
    EXPECT_EQ(parts[1].size(), 5);
    EXPECT_FALSE(Meadow::CompareShape(parts[0], parts[1])->empty());
}

TEST(Lattice, CutsThePartInWhichTheCutLies) {
    Scissors cake{Board({"abc", "def", "ghi"})};
    EXPECT_EQ(cake.outline.ToString(), "[(1,1),(1,2),(1,3),(1,4),(2,4),(3,4),(4,4),(4,3),(4,2),(4,1),(3,1),(2,1)]");
    const Shape around{{1, 2}, {2, 2}, {3, 2}, {3, 3}, {2, 3}, {1, 3}}, within{{2, 2}, {2, 3}};
    // The outer cut separates b and e from the rest, and the short one then divides them. It is
    // given before and after the outer one, and must neither be lost the first time nor yield
    // further parts the second time.
    auto parts = cake.Cut({within, around, within});  // the first one reaches no border yet
    std::vector<std::string> letters;
    for (auto& part : parts) std::ranges::sort(letters.emplace_back(Letters(part)));
    EXPECT_EQ(letters, (std::vector<std::string>{"acdfghi", "b", "e"}));
}
