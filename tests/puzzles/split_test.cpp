/*
 * Shows that the split levels can be solved by cuts a player can make, then plays the split panel
 * by mouse, keys, gamepad and finger. For the proof, Pieces lists connected candidates, ShareOut
 * chooses matching ones by backtracking, and Cut walks from corner to corner along their borders
 * until the level itself reports an equal division. The panel tests share a fixture whose Open
 * puts a small board of its own into the scene's opener, so it has to run before corners are
 * looked up or cuts are made. From there the input goes through simulated devices, and the results
 * are read back from the panel's lines, plates and signs.
 */
#include "puzzles/split.h"

#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;
using Sugar = SObj_AverageSplitLevel;
using Shares = std::vector<Sugar::Cells>;

static bool Holds(const Sugar::Cells& cells, const Sugar::Cell& cell) {
    return QvTool::QvExtension::Contains(cells, cell);
}

/// All connected pieces of that size which have the first of these cells.
static std::vector<Sugar::Cells> Pieces(Sugar& sugar, const Sugar::Cells& from, std::size_t size) {
    // Pieces are keyed by the set of their cell ids, so a piece reached by adding the same cells
    // in another order is kept once. Since from[0] is read here, the list must not be empty;
    // ShareOut sees to that. Starting at the first cell loses nothing, because some share has to
    // contain it.
    std::map<std::set<int>, Sugar::Cells> edge{{{from[0]->GetId()}, {from[0]}}};
    // Each round makes pieces of count + 1 cells out of those with count cells. For size 1 it
    // doesn't run, and the first cell alone is the result.
    for (std::size_t count = 1; count < size; count++) {
        std::map<std::set<int>, Sugar::Cells> larger;
        for (auto& [ids, piece] : edge)
            for (auto& cell : piece)
                for (auto& next : sugar.GetAroundElements(*cell)) {
                    // A neighbour outside the list may already belong to an earlier share, and one
                    // within the piece would be counted twice.
                    if (!Holds(from, next) || Holds(piece, next)) continue;
                    auto key = ids;
                    key.insert(next->GetId());
                    // The piece is copied before it grows, because it is still needed for its
                    // other neighbours. Where the key exists already, the same cells are written
                    // again, at most in another order.
                    auto& grown = larger[key] = piece;
                    grown.push_back(next);
                }
        // If no piece could grow, this leaves the map empty, later rounds add nothing and the
        // caller gets no candidates.
        edge = std::move(larger);
    }
    std::vector<Sugar::Cells> pieces;
    for (auto& [ids, piece] : edge) pieces.push_back(piece);
    return pieces;
}

/// Shares of what is left that are all the same; none, if there is no way.
static bool ShareOut(Sugar& sugar, const Sugar::Cells& left, std::size_t size, Shares& shares) {
    // Nothing left means that the shares gathered so far cover the whole board, and they stay in
    // the list for the caller.
    if (left.empty()) return true;
    for (auto& piece : Pieces(sugar, left, size)) {
        // The first share is taken as it comes and becomes the pattern for those after it.
        // Comparing with it alone is enough, as the others have passed the same test.
        if (!shares.empty() && !Sugar::IsSame(shares[0], piece)) continue;
        // A copy is thinned out, so that the next candidate starts from the same cells if this one
        // fails.
        auto rest = left;
        std::erase_if(rest, [&](auto& cell) { return Holds(piece, cell); });
        shares.push_back(piece);
        if (ShareOut(sugar, rest, size, shares)) return true;
        // The share goes out again before the next candidate is tried, so after a failure the list
        // is as the caller passed it.
        shares.pop_back();
    }
    return false;
}

/// Draws a cut between shares, on from this corner to the next line.
static bool Cut(Sugar& sugar, const Shares& shares, Ref<Sugar::Point> from) {
    if (!sugar.SelectPoint(from)) return false;
    // This is a copy of the way up to this corner. The deeper calls change the selection, but the
    // test for visited corners and the step back below need the way as it was here.
    auto cut = sugar.curSelectedPoint;
    // The length is checked first because a cut may start on a line, and would otherwise end on
    // its very first corner.
    if (cut.size() > 1 && sugar.IsOnLine(from)) return sugar.EndCut();
    for (auto& next : {from->rightPoint, from->downPoint, from->leftPoint, from->upPoint}) {
        if (!next || QvTool::QvExtension::Contains(cut, next)) continue;
        Sugar::Cell one, other;
        Sugar::Point::OutElement(sugar, sugar.RealElement, *from, *next, one, other);
        // With the same share on both sides, a cut along this edge would tear that share apart.
        // Edges between two different shares remain open to the search.
        bool isInside =
            std::ranges::any_of(shares, [&](auto& share) { return Holds(share, one) && Holds(share, other); });
        if (!isInside && Cut(sugar, shares, next)) return true;
    }
    // At a dead end the corner before this one is selected again, so that the caller can try its
    // next direction. The starting corner has none before it, and there the whole cut is taken
    // back.
    cut.size() > 1 ? sugar.SelectPoint(cut[cut.size() - 2]) : sugar.TakeBack();
    return false;
}

/// Shares it out by cuts that a player can make.
static const bool UNNAMED = ProveLevels<Sugar>([](Sugar& level) -> std::string {
    Sugar sugar = level;
    sugar.GetPoint(1, 1);
    auto& cells = sugar.RealElement;
    auto children = std::size_t(sugar.targetLength);
    Shares shares;
    // Equal shares need a cell count that the number of children divides: 8 cells for 4 children
    // make shares of 2, while 9 cells fail here before anything is searched.
    if (cells.size() % children != 0 || !ShareOut(sugar, cells, cells.size() / children, shares))
        return "it can't be shared out";
    // A cut can end on a line that an earlier cut has drawn, so a corner that led nowhere may work
    // in the next pass. The search gives up after a pass without a single new cut.
    for (bool hasCut = true; hasCut;) {
        hasCut = false;
        // There is one more row and column of corners than of cells: 2 by 2 cells have 3 by 3
        // corners.
        for (int row = 1; row <= sugar.row + 1; row++)
            for (int col = 1; col <= sugar.colume + 1; col++)
                if (auto corner = sugar.GetPoint(row, col); corner && sugar.Check() == Sugar::Division::Unfinished)
                    hasCut |= Cut(sugar, shares, corner);
    }
    return sugar.Check() == Sugar::Division::Equal ? "" : "no cuts lead to these shares";
});

/// The room in which malt sugar is shared out, with a sheet of its own.
struct SplitRoom : testing::Test {
    PuzzleRoom stage{"puzzles/AverageSplit"};
    std::shared_ptr<Sugar> level = std::make_shared<Sugar>();
    int won = 0;

    SplitRoom() {
        GameInput::GameInputManager::Load();
        stage.Step();
        stage.Get<PuzzleOpener>("One level").onFinished.Add({}, [&] { won++; });
    }
    // One string stands for each row of the board, and a '#' leaves its place without a cell. The
    // opener takes its levels from this list, so the list is replaced before the panel opens.
    void Open(std::vector<std::string> map, int children) {
        level->map = std::move(map), level->targetLength = children;
        level->OnLoad();
        stage.Get<TapOpenPanelLevels<AverageSplitCtrl, Sugar>>("One level").levels = {level};
        stage.Open("One level");
    }
    AverageSplitCtrl& panel() { return *AverageSplitCtrl::instance(); }
    engine::Vec2 At(ElementPos corner) {
        return panel().pointPool.At(corner.row, corner.col)->object().Position().xy();
    }
    /// A click begins it, the mouse goes along it, a click ends it.
    void Cut(const std::vector<ElementPos>& way) {
        for (std::size_t i = 0; i < way.size(); i++) {
            // Only the first and the last corner are clicked; over those between, the mouse merely
            // passes.
            if (i == 0 || i + 1 == way.size()) {
                stage.Mouse().Press(At(way[i]));
                stage.Step(0.01f);
                stage.Mouse().Release();
            }
            stage.Mouse().Move(At(way[i]));
            stage.Step(0.01f, 2);
        }
    }
    std::size_t Cuts() { return panel().board->curLines.size(); }
    /// How many cells lie on each plate.
    std::vector<std::size_t> Served() {
        std::vector<std::size_t> served;
        for (auto* side : {&panel().leftPlates, &panel().rightPlates})
            for (auto& plate : *side)
                if (plate->object().Active()) served.push_back(plate->goItemParent->Children().size());
        return served;
    }
};

TEST_F(SplitRoom, ServesEqualShares) {
    Open({"11", ".."}, 2);
    // The cut runs down between the two columns, and each half gets one '1' and one '.'.
    Cut({{1, 2}, {2, 2}, {3, 2}});
    EXPECT_EQ(Served(), (std::vector<std::size_t>{2, 0}));
    // Either of the first two plates on the left can be the one in use, so the active one is
    // chosen.
    auto& share = *panel().leftPlates[panel().leftPlates[0]->object().Active() ? 0 : 1]->goItemParent;
    // The share is still shrinking here. After three more steps it must have come down to exactly
    // 0.4, and the second plate must be filled.
    EXPECT_GT(share.LocalScale().x, 0.4f);
    stage.Step(0.25f, 3);
    EXPECT_EQ(Served(), (std::vector<std::size_t>{2, 2}));
    EXPECT_FLOAT_EQ(share.LocalScale().x, 0.4f);
    EXPECT_FALSE(panel().OnBackPrevious());
    stage.Step(0.25f, 12);
    EXPECT_EQ(won, 1);
}

TEST_F(SplitRoom, ServesWithoutSignsForWrongCuts) {
    Open({"11", ".."}, 2);
    // Winning must not depend on these two being there.
    panel().goPreBack = panel().goWrong = nullptr;
    Cut({{1, 2}, {2, 2}, {3, 2}});
    stage.Step(0.25f, 15);
    EXPECT_EQ(won, 1);
}

TEST_F(SplitRoom, WaitsUntilAWrongCutIsTakenBack) {
    Open({"11", ".."}, 2);
    EXPECT_FALSE(stage["Take back"].Active());
    // Across the middle both halves have two cells, but "11" lies above and ".." below, so they
    // are equal in size and not in content.
    Cut({{2, 1}, {2, 2}, {2, 3}});
    EXPECT_TRUE(stage["Take back"].Active());
    EXPECT_TRUE(stage["Unequal"].Active());
    // This one would end at {2, 2} on the standing cut, yet the count stays at 1 until that cut
    // has been taken back.
    Cut({{1, 2}, {2, 2}});
    EXPECT_EQ(Cuts(), 1u);
    panel().BackPrevious();
    EXPECT_FALSE(stage["Take back"].Active());
    EXPECT_EQ(panel().linePool.CurSpawnCount(), 0);
    Cut({{1, 2}, {2, 2}});  // it leads nowhere
    EXPECT_EQ(Cuts(), 0u);
    Cut({{1, 2}, {2, 2}, {3, 2}});
    EXPECT_EQ(Cuts(), 1u);
    stage.Step(0.25f, 12);
    EXPECT_EQ(won, 1);
}

TEST_F(SplitRoom, ShowsWhyNot) {
    Open({"##.", "...", "..1", "1##"}, 2);
    // The swelling passes, so this has to be asked right after the input that causes it. It lets
    // 0.15 seconds go by and then looks for more than a tenth of extra size.
    auto swells = [&](const Object& picture) {
        stage.Step(0.05f, 3);
        return picture.LocalScale().x > 1.1f;
    };
    // Corner {3, 2} has cells all around it, so no cut can begin there. The corner that swells
    // instead, {2, 3}, touches the gap in the first row.
    stage.Click(At({3, 2}));
    EXPECT_TRUE(swells(panel().pointPool.At(2, 3)->imgSelected->object())) << "a cut begins at the edge";
    // This gives two shares of four cells that match after half a turn. The '1' lies at the bend
    // of one and at the long end of the other.
    Cut({{2, 3}, {3, 3}, {3, 2}, {4, 2}});
    EXPECT_TRUE(stage["Unequal"].Active());
    EXPECT_TRUE(swells(panel().GetItem(3, 3)->imgIcon->object())) << "one shape, but the sweets lie otherwise";
}

/// Two that embrace each other; without sweets only the shape counts.
TEST_F(SplitRoom, ServesInterlockedShares) {
    Open({"#..", "...", "...", "..#"}, 2);
    // Ten cells remain without the two gaps. The way bends at {3, 3} and {3, 2}, which leaves five
    // on either side.
    Cut({{1, 3}, {2, 3}, {3, 3}, {3, 2}, {4, 2}, {5, 2}});
    stage.Step(0.25f, 3);
    EXPECT_EQ(Served(), (std::vector<std::size_t>{5, 5}));
    EXPECT_NE(stage["Title"].Get<engine::Text>()->text.find('2'), std::string::npos);
}

/// Closed while it serves, it begins anew the next time.
TEST_F(SplitRoom, BeginsAnewAfterItWasClosed) {
    Open({"11", ".."}, 2);
    Cut({{1, 2}, {2, 2}, {3, 2}});
    // The panel closes while the shares are on their way to the plates. The three seconds after it
    // must not bring a win.
    panel().HidePanel();
    stage.Step(0.25f, 12);
    EXPECT_EQ(won, 0);
    stage.Open("One level");
    EXPECT_EQ(Served(), (std::vector<std::size_t>{0, 0}));
    EXPECT_EQ(panel().linePool.CurSpawnCount(), 0);
    Cut({{1, 2}, {2, 2}, {3, 2}});
    stage.Step(0.25f, 12);
    EXPECT_EQ(won, 1);
    EXPECT_EQ(level->GetElement(1, 1)->eType, 0);  // the asset stays as it was written
}

TEST_F(SplitRoom, CutsWithKeysAndGamepad) {
    for (bool isPad : {false, true}) {
        Open({"11", ".."}, 2);
        // The key is held for 0.2 seconds and let go for 0.4, so that each press is seen as one of
        // its own.
        auto press = [&](const char* key, const char* button) {
            auto hand = isPad ? stage.Pad() : stage.Keyboard();
            hand.Press(isPad ? button : key);
            stage.Step(0.05f, 4);
            hand.Release(isPad ? button : key);
            stage.Step(0.05f, 8);
        };
        press("upArrow", "dpad/up");
        QvTool::QvExtension::SetToSelection(panel().pointPool.At(1, 2));
        press("enter", "buttonSouth");
        press("downArrow", "dpad/down");
        EXPECT_EQ(panel().board->curSelectedPoint.size(), 2u) << isPad;
        // Cancelling drops the cut that was begun, but the panel stays open and goes on taking
        // input.
        press("escape", "buttonEast");
        EXPECT_FALSE(panel().IsStarting()) << isPad;
        EXPECT_TRUE(panel().inputState()) << isPad;
        press("upArrow", "dpad/up");
        press("enter", "buttonSouth");
        // Left and right again is a detour along the edge. Then the way goes down to {2, 2} and
        // left to {2, 1}, which parts one cell from the other three.
        press("leftArrow", "dpad/left");
        press("rightArrow", "dpad/right");
        press("downArrow", "dpad/down");
        press("leftArrow", "dpad/left");
        press("enter", "buttonSouth");
        EXPECT_TRUE(stage["Unequal"].Active()) << isPad;
        press("enter", "buttonSouth");
        EXPECT_EQ(Cuts(), 0u) << "it takes back, " << isPad;
        press("rightArrow", "dpad/right");
        press("upArrow", "dpad/up");
        press("enter", "buttonSouth");
        press("downArrow", "dpad/down");
        press("downArrow", "dpad/down");
        press("enter", "buttonSouth");
        EXPECT_EQ(Cuts(), 1u) << isPad;
        // The panel is closed so that the gamepad starts on a newly opened board as the keyboard
        // did.
        panel().HidePanel();
        stage.Step(0.25f, 4);
    }
}

TEST_F(SplitRoom, ADragIsACutOfItsOwn) {
    Open({"....", "...."}, 4);
    stage.Click(At({1, 4}));  // leaves one open
    stage.Mouse().Press(At({1, 2}));
    stage.Step(0.01f);
    for (int row : {1, 2, 3})
        for (int step = 0; step < 2; step++) {
            // The pointer passes 20 units below each corner, so a corner has to be caught without
            // being hit exactly. The small second move makes the mouse travel there as well.
            stage.Mouse().Move(At({row, 2}) + engine::Vec2(0, float(step) - 20));
            stage.Step(0.01f);
        }
    stage.Mouse().Release();
    stage.Step(0.01f, 2);
    EXPECT_EQ(Cuts(), 1u);
}

TEST_F(SplitRoom, AStrokeCutsFromTheFirstCornerWhereItCan) {
    Open({"....", "...."}, 4);
    // The strokes start above the board, on its outer corner and in its middle. In the last one,
    // the part from {2, 1} over the middle and {2, 3} to {1, 3} separates the first two cells of
    // the upper row.
    auto middle = At({2, 2}), corner = At({1, 1}), top = At({1, 2}), bottom = At({3, 2});
    for (auto& [from, way] : std::initializer_list<std::pair<const char*, std::vector<engine::Vec2>>>{
             {"above to below", {{top.x, top.y + 120}, top, middle, bottom, {bottom.x, bottom.y - 120}}},
             {"along the edge", {corner, top, middle, bottom}},
             {"inside", {middle, top, corner, At({2, 1}), middle, At({2, 3}), At({1, 3})}},
         }) {
        stage.Mouse().Press(way[0]);
        stage.Step(0.01f);
        for (auto at : way)
            for (float step : {1, 0}) {
                stage.Mouse().Move(at + engine::Vec2(0, step));
                stage.Step(0.01f);
            }
        stage.Mouse().Release();
        stage.Step(0.01f, 2);
        EXPECT_EQ(Cuts(), 1u) << from;
        // Each stroke has to find an uncut board, so its cut is taken back before the next one.
        panel().BackPrevious();
        EXPECT_EQ(Cuts(), 0u) << from;
    }
}

TEST_F(SplitRoom, KeepsTheCutsOnceItIsSkipped) {
    Open({"..."}, 3);
    // One cell is parted from the other two, so the board isn't finished when it is skipped.
    Cut({{1, 2}, {2, 2}});
    EXPECT_EQ(Cuts(), 1u);
    panel().OnSkip();
    panel().BackPrevious();
    EXPECT_EQ(Cuts(), 1u);
}

/// The right button takes back; a hand that slips meanwhile cuts nothing.
TEST_F(SplitRoom, RightButtonCutsNothing) {
    Open({"...", "..."}, 3);
    stage.Mouse().Press(At({1, 2}), 1);
    stage.Step(0.01f);
    stage.Mouse().Move(At({2, 2}));
    stage.Step(0.01f, 2);
    EXPECT_FALSE(panel().IsStarting());
    stage.Mouse().Release(1);
    stage.Step(0.01f, 2);
}

TEST(SplitByFinger, CutsInOneStroke) {
    // This needs a room built for the phone, which the fixture doesn't offer. The panel is opened
    // by a touch on the opener and shows the scene's own level.
    PuzzleRoom stage{"puzzles/AverageSplit", engine::Platform::Phone};
    stage.Step();
    auto at = stage["One level"].Position().xy();
    stage.Touch().Press(at);
    stage.Step(0.1f);
    stage.Touch().Release(at);
    stage.Step(0.25f, 4);
    auto& panel = *AverageSplitCtrl::instance();
    auto corner = [&](int row) { return panel.pointPool.At(row, 2)->object().Position().xy(); };
    stage.Touch().Press(corner(1));
    stage.Step(0.01f);
    for (int row : {1, 2, 3})
        for (int step = 0; step < 2; step++) {
            stage.Touch().Move(corner(row) + engine::Vec2(0, float(step) - 20));
            stage.Step(0.01f);
        }
    stage.Touch().Release(corner(3));
    stage.Step(0.01f, 2);
    EXPECT_EQ(panel.board->curLines.size(), 1u);
}
