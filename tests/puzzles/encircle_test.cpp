/*
 * Tests the game in which a cricket is fenced in, from its boards to its panel. A search over bit
 * masks counts the taps a board needs; it backs the proof of the levels, the expected order of
 * difficulty and the disabled test that draws new boards. Simulated players give those new boards
 * a second measure. The room tests replace a card's game with small boards, tap patches and
 * compare the cricket's place on the board with its picture. Time has to pass after a tap, since
 * his turn is played out over several steps.
 */
#include "puzzles/encircle.h"

#include <bit>
#include <fstream>

#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;
using State = EncircleElement::ElementState;

/// Looks for taps that fence him in. A patch is a bit; of all that could be tapped, those ways are followed that leave
/// the narrowest gap.
class CricketHunter {
public:
    // Turns the board into numbers once: a patch's index is its bit in the masks and its place in
    // `around`. A mask has 64 bits, so a board may have no more than 64 patches; seven by seven
    // uses 49.
    explicit CricketHunter(SObj_Encircle& level) : runner(level.targetStartEle()->GetIndex(level.colume)) {
        for (int i = 0; i < level.Count(); i++) {
            auto cell = level.GetIdWithIndex(i);
            if (!cell->CanMove()) blocks |= Bit(i);
            if (cell->IsEdge(level.row, level.colume)) edge |= Bit(i);
            auto& beside = around.emplace_back();
            for (auto& next : level.GetAroundElements(*cell)) beside.push_back(next->GetIndex(level.colume));
        }
    }
    /// How many are needed; 0, if so many don't help.
    int Taps(int most) const {
        // A try holds the gap, the cricket's patch and the blocked patches. The gap comes first
        // because tuples are compared from the front.
        std::vector<Try> tries{{0, runner, blocks}};
        for (int tap = 1; tap <= most; tap++) {
            // The set sorts tries by their gap and merges those that reach the same position by
            // taps in another order.
            std::set<Try> next;
            for (auto& [gap, here, blocked] : tries)
                for (int i = 0; i < Count(); i++) {
                    if (i == here || (blocked & Bit(i))) continue;
                    auto now = blocked | Bit(i);
                    auto steps = Steps(now);
                    // No open edge can be reached any more, so this tap closes the fence.
                    if (steps[here] == far) return tap;
                    // At one step he would stand on the edge with his next move, so this try is
                    // lost.
                    if (steps[here] <= 1) continue;
                    // He moves to the first neighbour that is one step nearer to the edge. There
                    // is one, since the distance here is finite and above 1.
                    int to = *std::ranges::find_if(around[here], [&](int n) { return steps[n] == steps[here] - 1; });
                    next.emplace(Gap(to, now), to, now);
                }
            // Keeps only the 200 narrowest. The search is therefore no full proof: a 0 means that
            // it found nothing, and a smaller number of taps may have been cut away.
            tries.assign(next.begin(), std::next(next.begin(), std::min<std::ptrdiff_t>(std::ssize(next), 200)));
        }
        return 0;
    }

private:
    using Patches = std::uint64_t;
    using Try = std::tuple<float, int, Patches>;
    // Stands for "no way out". It must exceed any real distance, which stays below 64 on a board
    // that fits the mask.
    static constexpr int far = 99;
    static Patches Bit(int i) { return Patches(1) << i; }
    int Count() const { return int(around.size()); }

    // Spreads out from all open edge patches at once, so the first visit to a patch gives its
    // shortest distance. Blocked and cut-off patches keep `far`.
    std::vector<int> Steps(Patches blocked) const {  // from each patch to the edge
        std::vector<int> steps(around.size(), far), reached;
        for (int i = 0; i < Count(); i++)
            if (edge & ~blocked & Bit(i)) steps[i] = 0, reached.push_back(i);
        // `reached` is the queue and grows inside the loop, so it is walked by index; an iterator
        // would not survive push_back.
        for (std::size_t k = 0; k < reached.size(); k++)
            for (int next : around[reached[k]])
                if (steps[next] == far && !(blocked & Bit(next)))
                    steps[next] = steps[reached[k]] + 1, reached.push_back(next);
        return steps;
    }
    /// The smallest ring around him, less for one that he reaches later.
    float Gap(int here, Patches blocked) const {
        // `passed` counts edge patches met in nearer rings, as those must be closed too. With none
        // passed, six patches at distance 1 give 6 - 0.5 = 5.5, and six at distance 3 give 4.5:
        // there is more time to close the farther ring.
        float least = far;
        Patches seen = Bit(here), ring = seen;
        int passed = 0;
        for (int distance = 1; ring; distance++) {
            Patches next = 0;
            for (int i = 0; i < Count(); i++)
                for (int beside : around[i])
                    if ((ring & Bit(i)) && !((seen | blocked) & Bit(beside))) next |= Bit(beside);
            seen |= next;
            // The spread doesn't go on from the edge, since he is out once he gets there.
            ring = next & ~edge;
            least = std::min(least, float(passed + std::popcount(next)) - float(distance) / 2);
            passed += std::popcount(next & edge);
        }
        return least;
    }

    std::vector<std::vector<int>> around;
    Patches edge = 0, blocks = 0;
    int runner;
};

// A result of 0 taps is the failure; any other count up to ten passes.
static const bool UNNAMED = ProveLevels<SObj_Encircle>(
    [](SObj_Encircle& level) { return CricketHunter(level).Taps(10) ? "" : "ten taps don't fence him in"; });

/// Of a hundred players who block now the cricket's next patch, now the one by which he would leave, so many catch him.
static int Catchers(SObj_Encircle& level) {
    int caught = 0;
    for (int player = 0; player < 100; player++) {
        SObj_Encircle::Cells pots;
        auto cricket = level.targetStartEle();
        // The way starts with the cricket's own patch, so way[1] is his next one and way.back()
        // the one by which he leaves.
        for (auto way = level.CalcBestWay(*cricket, pots); way.size() > 1;) {
            pots.push_back(engine::random.Range(0, 2) == 0 ? way[1] : way.back());
            way = level.CalcBestWay(*cricket, pots);
            // Counted before the break below, which ends this player's game for an empty way as
            // well as for a way of two patches, where his next move takes him out.
            if (way.empty()) caught++;
            if (way.size() <= 2) break;
            cricket = way[1];
            way = level.CalcBestWay(*cricket, pots);
        }
    }
    return caught;
}

/// Draws the levels that come with the game anew. Of many boards with so many rocks it takes one on which as many
/// players catch the cricket as should; they stand by the pots that are needed:
///     build/test/tests --gtest_also_run_disabled_tests --gtest_filter='*DrawsLevels'
TEST(Encircle, DISABLED_DrawsLevels) {
    // Rocks on the board, and players of a hundred who should catch him. Both fall along the list,
    // so the boards get harder.
    const std::pair<int, int> wanted[]{{15, 95}, {14, 85}, {13, 75}, {13, 65}, {12, 55},
                                       {12, 45}, {11, 36}, {10, 28}, {10, 20}, {9, 13}};
    Stage stage;
    // A fixed seed draws the same boards in every run.
    engine::random.Seed(7);
    std::multimap<int, std::vector<std::string>> drawn;  // by the pots that are needed
    for (auto [rocks, catchers] : wanted) {
        std::vector<std::string> map;
        for (bool isFound = false; !isFound;) {
            map.assign(7, ".......");
            map[3][3] = '@';
            // Only a patch that was free uses up a rock, so a second hit on a rock or on the
            // cricket's patch is drawn again.
            for (int left = rocks; left > 0;)
                if (auto& patch = map[engine::random.Range(0, 7)][engine::random.Range(0, 7)]; patch == '.')
                    patch = '#', left--;
            SObj_Encircle level;
            level.map = map;
            level.OnLoad();
            // For 95 wanted catchers, 92 to 98 will do. The search for taps runs only on boards
            // that pass this; the others get 0.
            int pots = std::abs(Catchers(level) - catchers) < 4 ? CricketHunter(level).Taps(10) : 0;
            // Turns down 0, which is no result, and also boards that a single tap solves.
            isFound = pots > 1;
            if (isFound) drawn.emplace(pots, map);
        }
    }
    // The map is sorted by pots, so the files are numbered from the fewest to the most. Files of
    // the same name are overwritten, under a path relative to the working directory.
    for (int number = 1; auto& [pots, map] : drawn) {
        std::ofstream file(fmt::format("content/puzzles/encircle/levels/{:02}.asset.json", number++));
        file << "{\"Puzzle.SObj_Encircle\": {\"map\": [\"" << map[0] << '"';
        for (int row = 1; row < 7; row++) file << ",\n                                  \"" << map[row] << '"';
        file << "],\n  \"completelySurrounded\": false}}\n";
    }
}

/// The room in which crickets are caught.
struct CricketRoom : testing::Test {
    PuzzleRoom stage{"puzzles/Encircle"};
    int won = 0, escaped = 0;
    CricketRoom() {
        auto& opener = stage.Get<PuzzleOpener>("First crickets");
        opener.onFinished.Add({}, [&] { won++; });
        GameInput::GameInputManager::Load();
        stage.Step();
    }
    EncircleCtrl& panel() { return *EncircleCtrl::instance(); }
    // The card brings up the panel, then BeginGame puts the given level in place of the card's
    // own. The second that passes lets the cricket settle, as earlier taps don't count.
    void Open(std::shared_ptr<SObj_Encircle> level) {
        stage.Open("First crickets");
        panel().BeginGame(
            {level}, [&] { won++; }, [&] { escaped++; });
        stage.Step(0.25f, 4);
    }
    static std::shared_ptr<SObj_Encircle> Level(std::vector<std::string> map) {
        auto level = std::make_shared<SObj_Encircle>();
        level->map = std::move(map);
        // The map is only text until OnLoad has read it, so it has to be set before.
        level->OnLoad();
        return level;
    }
    void Tap(int row, int colume) {
        stage.Click(panel().GetItem(row, colume)->object());
        stage.Step(0.25f, 4);
    }
    // Gives his place on the board and also checks that his picture stands there, less than one
    // unit away.
    std::string Cricket() {
        auto view = panel().GetItem(panel().targetEle->row, panel().targetEle->colume);
        EXPECT_LT(Distance(view->object().Position(), panel().target->Position()), 1);
        return panel().targetEle->ToLog2();
    }
};

TEST_F(CricketRoom, LevelsGrowHarder) {
    std::vector<int> pots;
    for (auto* card : {"First crickets", "More crickets", "Last crickets"})
        for (auto& level : stage.Get<TapOpenPanelLevels<EncircleCtrl, SObj_Encircle>>(card).levels)
            pots.push_back(CricketHunter(*level).Taps(10));
    // One number for each level, in the order of the cards. Redrawn levels may need other numbers
    // here.
    EXPECT_EQ(pots, (std::vector{3, 4, 4, 5, 5, 6, 6, 6, 6, 7}));
}

TEST_F(CricketRoom, MirrorsABoardWithItsCricket) {
    // Five rows and six, because every second row stands shifted. Turned upside down, row 1 of
    // five becomes row 5, odd again, but row 1 of six becomes row 6, which is even.
    for (std::vector<std::string> map : {std::vector<std::string>{".....", ".#.#.", "..@#.", ".#...", "....."},
                                         {"......", ".#.#..", "..@#..", ".#....", "..#...", "......"}})
        for (auto turn :
             {RandomLevelType::HorRandomFlip, RandomLevelType::VerRandomFlip, RandomLevelType::FlipAll_RotateRevers,
              RandomLevelType::ClockwiseRotate, RandomLevelType::AnticlockwiseRotate}) {
            auto level = Level(map);
            auto ways = [&] {
                auto& start = *level->targetStartEle();
                return std::pair(level->GetFreeAround(start, {}).size(), level->CalcBestWay(start, {}).size());
            };
            auto before = ways();
            PuzzleRandomData{turn, 1}.Apply(*level);
            EXPECT_TRUE(level->targetStartEle()->CanMove()) << int(turn);
            // A quarter turn makes columns of rows, though it is rows that are shifted, so
            // neighbours may change. For those turns only the check above holds.
            if (turn < RandomLevelType::ClockwiseRotate) EXPECT_EQ(ways(), before) << int(turn);
        }
}

TEST_F(CricketRoom, MovesEverySecondRow) {
    Open(Level({"...", ".@.", "..."}));
    // A negative IndentedLeft leaves the shift to the panel, here 54; 20 is taken as it is. Row 3
    // must line up with row 1 in both cases.
    for (auto [wanted, moved] : {std::pair(-1, 54), {20, 20}}) {
        panel().IndentedLeft = wanted;
        panel().OnRestart();
        stage.Step(0.25f, 4);
        auto at = [&](int row) { return panel().GetItem(row, 1)->object().LocalPosition().x; };
        EXPECT_NEAR(at(2) - at(1), moved, 0.01f);
        EXPECT_NEAR(at(3), at(1), 0.01f);
    }
}

TEST_F(CricketRoom, HeTakesTheShortestWayOut) {
    auto level = std::make_shared<SObj_Encircle>();
    level->row = level->colume = 5, level->startRow = level->startCol = 3;
    Open(level);
    Tap(3, 3);  // himself: no turn
    EXPECT_EQ(Cricket(), "(3,3)");
    Tap(5, 5);
    EXPECT_EQ(Cricket(), "(2,3)");
    Tap(5, 5);  // blocked already
    EXPECT_EQ(Cricket(), "(2,3)");
    Tap(1, 3);
    // Reads the board alone, because the picture of a cricket that has escaped need not stand on
    // his patch.
    EXPECT_EQ(panel().targetEle->ToLog2(), "(1,4)");
    EXPECT_EQ(escaped, 1);
    Tap(4, 4);
    // The marks are (5,5) and (1,3). Neither the second tap on (5,5) nor the one after his escape
    // has added another.
    EXPECT_EQ(panel().curMarkElements.size(), 2u) << "he has gone";

    panel().OnRestart();
    stage.Step(0.25f, 4);
    EXPECT_EQ(Cricket(), "(3,3)");
    // A bare click without the wait of Tap, so that the restart falls into his turn. What was left
    // of that turn must not move him on the new board.
    stage.Click(panel().GetItem(5, 5)->object());
    panel().OnRestart();  // in the middle of his turn
    stage.Step(0.25f, 4);
    EXPECT_EQ(Cricket(), "(3,3)");
    Tap(5, 5);
    EXPECT_EQ(Cricket(), "(2,3)") << "taps count again";
}

/// A tap on a board that was laid out a moment ago comes too early.
TEST_F(CricketRoom, WaitsUntilHeSitsInTheGrass) {
    Open(Level({".....", ".....", "..@..", ".....", "....."}));
    stage.Mouse().Press(panel().GetItem(5, 5)->object().Position().xy());
    stage.Step(0.01f);
    // The restart comes between press and release, so the click ends on a board that has only just
    // been laid out.
    panel().OnRestart();
    stage.Mouse().Release();
    stage.Step(0.01f, 4);
    stage.Step(0.25f, 4);
    EXPECT_EQ(Cricket(), "(3,3)");
    Tap(5, 4);
    EXPECT_EQ(Cricket(), "(2,3)");
}

TEST_F(CricketRoom, HasAnOpenJarEachTime) {
    // The rocks already close the ring, so a tap on any free patch, even the far corner (1,1),
    // ends the level.
    auto fenced = [] { return Level({".....", ".##..", ".#@#.", ".##..", "....."}); };
    Open(fenced());
    panel().BeginGame(
        {fenced(), fenced()}, [] {}, [] {});
    for (int time = 0; time < 2; time++) {
        stage.Step(0.25f, 4);
        auto& jar = *panel().GetJarTopPos()->Parent();
        EXPECT_TRUE(jar.Child("Open jar")->Active());
        Tap(1, 1);
        stage.Step(0.25f, 20);
        EXPECT_FALSE(jar.Child("Open jar")->Active());
        EXPECT_EQ(panel().GetCurLevelIndex(), 1);
        // Goes back to the first level, where the second round must find the jar open again.
        panel().OnPreLevel();
    }
}

TEST_F(CricketRoom, IsCaughtOnceHeCannotMove) {
    for (bool completely : {true, false}) {
        // The rocks leave him a pocket of two patches, (3,3) and (3,4). With either setting he
        // must end up caught, at once or when no free neighbour is left.
        auto level = Level({".....", ".###.", ".#@.#", ".###.", "....."});
        level->completelySurrounded = completely;
        Open(level);
        int before = won;
        Tap(3, 5);  // a rock: no turn
        EXPECT_EQ(panel().curMarkElements.size(), 0u);
        for (int taps = 0; taps < 9 && panel().CanInput(); taps++)
            for (auto& next : panel().curLevel->GetFreeAround(*panel().targetEle, panel().curMarkElements)) {
                Tap(next->row, next->colume);
                // He may have moved after the tap, so the list of his neighbours is out of date
                // and is fetched anew.
                break;
            }
        stage.Step(0.25f, 40);
        EXPECT_EQ(won, before + 1);
        EXPECT_EQ(escaped, 0);
    }
}

TEST_F(CricketRoom, HasNoJarsInTheMenu) {
    auto fenced = [] { return Level({".....", ".##..", ".#@#.", ".##..", "....."}); };
    Open(fenced());
    EXPECT_TRUE(panel().GetJarTopPos());
    int solved = 0;
    // This form of BeginGame reports how many levels are solved, and shows no jar.
    panel().BeginGame({fenced(), fenced()}, {}, 0, [&](int count) { solved = count; });
    EXPECT_FALSE(panel().GetJarTopPos());
    stage.Step(0.25f, 4);
    stage.Click(panel().GetItem(1, 1)->object());
    bool hops = false;
    // Looks at his size after each short step for two seconds, because a hop seen only at the end
    // could be over by then.
    for (int i = 0; i < 40; i++) stage.Step(0.05f), hops |= stage["Cricket's body"].LocalScale().x > 1.1f;
    EXPECT_TRUE(hops) << "he stays, and is glad of it";
    stage.Step(0.25f, 20);
    EXPECT_EQ(solved, 1);
    EXPECT_EQ(panel().GetCurLevelIndex(), 1);
}
