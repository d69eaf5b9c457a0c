/*
 * Plays puzzles to the edge of a win or a loss and then breaks in, to see that the result is saved
 * and that the player can go on. Helpers such as PackTea and LoseBlock reach the running puzzle
 * through its instance(), so they need a panel that is already open. Tables pair helpers with a
 * scene and an opener; a round builds a PuzzleRoom of its own, opens the panel, plays, interrupts
 * and then looks at counters, saved strings or the selection.
 */
#include "engine/application/application.h"
#include "engine/application/quit.h"
#include "engine/maths/interpolate.h"
#include "engine/ui/selection.h"
#include "input/input_mode.h"
#include "progress/collection_data.h"
#include "puzzles/calcu_fish.h"
#include "puzzles/encircle.h"
#include "puzzles/jigsaw.h"
#include "puzzles/match_chain.h"
#include "puzzles/merge_plant.h"
#include "puzzles/moveout.h"
#include "puzzles/pipe.h"
#include "puzzles/place_ice.h"
#include "puzzles/rule_place_bank.h"
#include "puzzles/sort_tea.h"
#include "puzzles/spot_it.h"
#include "puzzles/sudoku.h"
#include "tests/puzzles/room.h"
#include "tool_core/records/saved_record.h"

using namespace Puzzle;
using QvTool::UIPopupWindowCtrl;

/// Up to the winning move. What it sets off has only just begun.
static void PackTea(Stage& stage) {
    auto& panel = *SortTeaCtrl::instance();
    // Tea 0 has to bring its first item to row 1, column 3, and then tea 1 to row 1, column 1.
    for (auto [brick, row, colume] : {std::tuple(0, 1, 3), {1, 1, 1}}) {
        stage.Step(0.1f, 2);
        auto& tea = *panel.mergedItemPool.GetItemSafe(brick);
        auto grip = tea.itemPool.GetItemSafe(0)->object().Position().xy();
        // The drag takes hold of the first item, not of the tea's own position. So the target
        // can't be the cell itself: the way is what the whole tea must travel until its offset 0
        // lies over the cell, and it is added to the grip.
        auto way = panel.GetItem(row, colume)->object().Position() - tea.object().Position() - tea.Offset(0);
        stage.Drag(grip, grip + way.xy());
    }
}
static void GrowPlant(Stage& stage) {
    auto& panel = *MergePlantCtrl::instance();
    stage.Drag(panel.GetItem(3, 3)->object().Position().xy(), panel.GetItem(1, 3)->object().Position().xy());
}
/// As many points as its first catch brings. It begins as the fish comes to rest.
static void CatchFish(Stage& stage) {
    auto& panel = *CalcuFishCtrl::instance();
    // The goal is changed in a copy, because the level is held by a shared pointer and others that
    // hold it would see the change too.
    panel.curLevel = std::make_shared<SObj_CalcuFish>(*panel.curLevel);
    panel.curLevel->goalType = SObj_CalcuFish::Score;
    panel.curLevel->goalParm = panel.curLevel->defaultScore;
    while (!panel.CanInput()) stage.Step(0.05f);
    panel.curFish->CurNum = panel.curTargetNum;
    panel.OnTapQuick(true);
    while (panel.curFish) stage.Step(0.05f);
}
static void RingOddOne(Stage& stage) {
    auto& panel = *SpotItCtrl::instance();
    for (auto& thing : panel.itemPool.GetActiveList())
        if (panel.curLevel->IsSpotElement(*thing->curElement)) return stage.Click(thing->object());
}
static void DrawChain(Stage& stage) {
    auto& panel = *MatchChainManager::instance();
    auto bean = [&](int column) { return panel.poolLand.At(1, column)->item; };
    // Three neighbours in row 1 become the same kind, so that one drag can join them whatever the
    // level dealt.
    for (int column : {1, 2, 3}) bean(column)->Init(panel.Config()->tableConfig[0]);
    // Kind 0 is given three less than the others, just what the chain of three adds: 7 + 3 = 10.
    for (int kind = 0; kind < 4; kind++) panel.poolTarget.GetItemSafe(kind)->AddCount(kind ? 10 : 7);
    stage.Drag(bean(1)->object().Position().xy(), bean(3)->object().Position().xy());
}
static void LayTable(Stage& stage) {
    for (auto& [thing, plate] : {std::pair("Sugar", "Sweet plate"), {"Wine", "Warm plate"}, {"Apple", "Fruit plate"}}) {
        stage.Step(0.05f, 6);
        stage.Drag(stage[thing].Position().xy(), stage[plate].Position().xy());
    }
}

static void DragOnto(Stage& stage, const Component& from, const Component& to) {
    stage.Drag(from.object().Position().xy(), to.object().Position().xy());
}
static void MendPicture(Stage& stage) {
    auto& places = JigsawCtrl::instance()->itemPool;
    // Each place gets its own piece except the first two, which are exchanged: place 0 shows 1 and
    // place 1 shows 0. One drag then mends all nine.
    for (int place = 0; place < 9; place++) places.GetItem(place)->Refresh(place < 2 ? 1 - place : place);
    DragOnto(stage, *places.GetItem(0), *places.GetItem(1));
}
static void LayPipe(Stage& stage) {
    auto& panel = *PipeCtrl::instance();
    DragOnto(stage, *panel.GetItem(3, 2), *panel.GetItem(2, 2));
}
static void FreeLadder(Stage& stage) {
    auto& panel = *MoveOutCtrl::instance();
    // Piece 1 moves before the ladder does, and the steps between give a move time to end before
    // the next is tried.
    panel.itemPool.GetItemSafe(1)->TryMove({0, 1});
    stage.Step(0.05f, 4);
    auto& ladder = *panel.itemPool.GetItemSafe(0);
    ladder.TryMove({1, 0});
    stage.Step(0.05f, 4);
    ladder.TryMove({1, 0});
}
static void SlideDigits(Stage& stage) {
    auto& panel = *SudokuCtrl::instance();
    panel.MoveRow(-1, 3);
    stage.Step(0.05f, 6);
    stage.Click(*panel.rightPool.GetItem(4)->parent);
}

struct WinningMove {
    const char *scene, *opener;
    void (*play)(Stage&);
    // PrintToStringParamName makes the test's name from this output. Names must differ and may
    // hold only letters, digits and underscores, so the scene's plain name is printed, not its
    // path.
    friend std::ostream& operator<<(std::ostream& out, const WinningMove& move) { return out << move.scene; }
};
static const WinningMove winningMoves[] = {{"SortTea", "One tin", PackTea},
                                           {"MergePlant", "Sapling", GrowPlant},
                                           {"SpotIt", "One level", RingOddOne},
                                           {"MatchChain", "Ten of each", DrawChain},
                                           {"RulePlaceBank", "Kitchen table", LayTable},
                                           {"Jigsaw", "Nine pieces", MendPicture},
                                           {"Pipe", "One level", LayPipe},
                                           {"MoveOut", "One level", FreeLadder},
                                           {"Sudoku", "One level", SlideDigits},
                                           {"CalcuFish", "Ten times", CatchFish}};
struct Win : testing::TestWithParam<WinningMove> {};
INSTANTIATE_TEST_SUITE_P(Puzzles, Win, testing::ValuesIn(winningMoves), testing::PrintToStringParamName());

/// Whatever the player does in the moment in which his win is being shown, it counts: once, and for good.
TEST_P(Win, IsKept) {
    struct End {
        const char* name;
        std::function<void(Stage&)> come;
        // True where no further frame can be counted on: the win must be counted and saved before
        // come returns. The others may take the 15 seconds that follow.
        bool isAtOnce;
    };
    auto tap = [](Stage& stage, const char* key) {
        stage.Keyboard().Press(key);
        stage.Step(0.01f);
        stage.Keyboard().Release(key);
        stage.Step(0.01f);
    };
    auto skip = [](Stage&) { UIPopupWindowCtrl::CurrentWindow()->object().Get<PuzzlePanelBase>()->OnSkip(); };
    auto& [scene, opener, play] = GetParam();
    for (auto& [name, come, isAtOnce] :
         {End{"closed", [&](Stage& stage) { tap(stage, "escape"); }, false},
          {"begun anew", [&](Stage& stage) { tap(stage, "r"); }, false},
          {"skipped", skip, false},
          {"paused", [](Stage&) { engine::application->SetPaused(true), engine::application->SetPaused(false); }, true},
          {"quit", [](Stage&) { engine::EndGame(); }, true}}) {
        PuzzleRoom stage(std::string("puzzles/") + scene);
        GameInput::GameInputManager::Load();
        stage.Step(0.05f, 4);
        int won = 0;
        auto& entry = stage.Get<PuzzleOpener>(opener);
        entry.markIdOnFinish = "Won";
        entry.onFinished.Add({}, [&] { won++; });
        entry.OnPointerClick();
        stage.Step(0.25f, 4);
        play(stage);
        // The winning move alone doesn't count yet, so the end that follows really falls between
        // the move and the count.
        EXPECT_EQ(won, 0) << scene;
        come(stage);
        if (isAtOnce) {
            EXPECT_EQ(won, 1) << scene << " " << name;
            // Looks into the stored text, not into the collection in memory, since that is what
            // remains after quitting.
            EXPECT_NE(QvTool::LocalTools::GetString("CollectionData").find("Won"), std::string::npos) << scene;
        }
        // 60 steps of 0.25 s are 15 seconds, in which a show of the win that still runs on could
        // count a second time.
        stage.Step(0.25f, 60);
        EXPECT_EQ(won, 1) << scene << " " << name;
    }
}

TEST(PackedTea, StaysSoForWhoQuits) {
    std::string progress = "{}";
    // Three sittings, each of which solves one level and quits at once. packed is the number
    // solved before: the panel must open at level 0, 1 and 2, and only the last may bring the
    // mark.
    for (int packed : {0, 1, 2}) {
        PuzzleRoom stage("puzzles/SortTea");
        GameInput::GameInputManager::Load();
        stage.Step(0.05f, 4);
        // Loaded before the panel opens, since the level it opens at depends on it.
        Collection().ExternalLoad(progress);
        auto& entry = stage.Get<TapOpenPanelLevels<SortTeaCtrl, SObj_SortTeaLevel>>("One tin");
        entry.markIdOnFinish = "Won";
        // Makes three levels out of whatever the scene has; the added ones are copies of the
        // first.
        entry.levels.resize(3, entry.levels[0]);
        entry.OnPointerClick();
        stage.Step(0.25f, 4);
        EXPECT_EQ(SortTeaCtrl::instance()->CurLevelIndex(), packed);
        SortTeaCtrl::instance()->Solved();
        engine::EndGame();
        EXPECT_EQ(Collection().IsMarkedItem("Won"), packed == 2);
        progress = Collection().SaveData();
    }
}

/// What has no end counts as far as the player has come, also if he never sees it again.
TEST(EndlessGames, KeepTheBest) {
    struct {
        // best is searched for as raw text, so it has to match the saved form: the number in
        // quotes after its key.
        const char *scene, *opener, *best;
        void (*play)();
    } games[] = {{"puzzles/SpotIt", "Against time", R"("SpotItHighLevel":"4")",
                  [] { SpotItCtrl::instance()->curFreeLevelIndex = 4; }},
                 {"puzzles/CalcuFish", "Endless", R"("CalcuFishHighScore":"70")",
                  [] { CalcuFishCtrl::instance()->curScore = 70; }}};
    for (auto& [scene, opener, best, play] : games)
        for (bool quits : {false, true}) {
            PuzzleRoom stage(scene);
            stage.Step();
            stage.Open(opener);
            play();
            quits ? engine::EndGame() : engine::application->SetPaused(true);
            EXPECT_NE(QvTool::LocalTools::GetString("PuzzleData").find(best), std::string::npos) << scene << quits;
            engine::application->SetPaused(false);
        }
}

static void LetCricketGo(Stage& stage) {
    auto& panel = *EncircleCtrl::instance();
    for (int colume = 7; colume > 4; colume--) {
        panel.OnClickEncircleItem(*panel.itemPool.At(1, colume));
        stage.Step(shortFrame, 64);
    }
}
static void LoseBlock(Stage& stage) {
    auto& panel = *PlaceIceCtrl::instance();
    auto& block = panel.curPlaceItem->object();
    // With one life left a single miss is enough. The block keeps its height and is only shifted
    // sideways before it is let go.
    panel.lifeCount = 1;
    block.SetPosition(panel.parentGamePlay->ToScene({320, panel.Place(block).y}));
    panel.OnClickToPlaceCurrent();
    stage.Step(shortFrame);
}

/// What lies over the board then is all that a gamepad reaches. Whoever still plays doesn't press it away unseen.
TEST(LostGames, GoOnByTheButtonThatConfirms) {
    struct {
        const char *scene, *opener, *over;
        void (*lose)(Stage&);
    } games[] = {
        {"puzzles/SpotIt", "Against time", "Result", [](auto&) { SpotItCtrl::instance()->timer->SetCurTime(30); }},
        {"puzzles/Encircle", "First crickets", "Try again", LetCricketGo},
        {"puzzles/PlaceIce", "One tower", "Melted", LoseBlock}};
    for (auto& [scene, opener, over, lose] : games) {
        PuzzleRoom stage(scene);
        GameInput::GameInputManager::Load();
        auto pad = stage.Pad();
        auto press = [&](const char* button) {
            pad.Press(button);
            stage.Step(shortFrame, 2);
            pad.Release(button);
            stage.Step(shortFrame, 2);
        };
        press("leftShoulder");
        stage.Get<PuzzleOpener>(opener).OnPointerClick();
        stage.Step(shortFrame, 80);
        lose(stage);
        for (int i = 0; i < 400 && !stage[over].ActiveInScene(); i++) stage.Step(shortFrame);
        // Button and click both come at the moment at which the panel appears, and neither may
        // close it: the player still meant the game.
        press("buttonSouth");
        stage.Click(stage[over + std::string("/Go on")]);
        stage.Step(shortFrame, 80);
        EXPECT_TRUE(stage[over].ActiveInScene()) << scene;
        // No direction may lead the selection out of the panel to the board beneath. Nothing
        // selected fails as well.
        for (auto* direction : {"dpad/up", "dpad/left", "dpad/down", "dpad/right"}) {
            press(direction);
            auto selected = engine::Selection::Current();
            EXPECT_TRUE(selected && selected->IsWithin(stage[over])) << scene << " " << direction;
        }
        press("buttonSouth");
        stage.Step(shortFrame, 80);
        EXPECT_FALSE(stage[over].ActiveInScene()) << scene;
    }
}
