/*
 * Plays a small lamp puzzle through the puzzle window that real puzzles share, and checks how that
 * window counts, turns pages, wins, closes and listens to keys. A click starts a lamp's turn, the
 * end of the turn marks it as lit and has the panel look over the board, and a board with no dark
 * lamp leads to the next level. The fixture's scene has two openers that share one panel and write
 * their events into one log. Tests move time on by stepping the stage, so the step counts are part
 * of what is checked.
 */
#include "animation/tween_starters.h"
#include "engine/application/application.h"
#include "engine/names/register.h"
#include "engine/render/volume.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "progress/collection_data.h"
#include "puzzles/calm_materials.h"
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/help.h"
#include "puzzles/framework/openers.h"
#include "scene_play/item_bar.h"
#include "scene_play/item_manager.h"
#include "tests/puzzles/room.h"

namespace Puzzle {

class LampLevel : public SObj_BaseGridOf<BaseElement> {
    DESCRIBE(LampLevel, (SObj_BaseGridOf<BaseElement>), ())
};
class LampView : public PuzzleItemBase<BaseElement>, public engine::PointerClickHandler, public engine::SubmitHandler {
public:
    bool isLit = false;
    // Views come from the panel's pool and serve again in later levels, so a lamp left lit here
    // would already count as solved on the next board.
    void OnRefresh() override { isLit = false; }
    void Light();
    void HandlePointerClick(engine::PointerEvent&) override { Light(); }
    void HandleSubmit(engine::PointerEvent&) override { Light(); }
    DESCRIBE(LampView, (PuzzleItemBase<BaseElement>), ())
};

/// A level is solved once all its lamps are lit. A lamp swings for a moment first.
class LampPanel : public PuzzleGridPanel<LampPanel, LampLevel, BaseElement, LampView> {
public:
    int steps = 0;
    bool hasLampInHand = false;
    void OnNavigate(engine::Vec2) override { steps++; }
    // Tells whether a lamp was in hand and puts it down in the same move. True uses up the back
    // press; the next press finds false and closes the window.
    bool OnBackPrevious() override { return std::exchange(hasLampInHand, false); }
    void OnReady() override {
        Base::OnReady();
        // A board may be solved before any click: without lamps, no turn would ever end and call
        // Check.
        Check();
    }
    // Moves on when no lamp in play is dark. With two lamps, the end of the first turn finds one
    // still dark and nothing happens; the end of the second calls ToNextLevel. An empty list
    // counts as all lit, so a level without lamps passes at once.
    void Check() {
        if (std::ranges::all_of(itemPool.GetActiveList(), &LampView::isLit,
                                [](auto& view) -> LampView& { return *view; }))
            ToNextLevel();
    }

private:
    using Base = PuzzleGridPanel<LampPanel, LampLevel, BaseElement, LampView>;
    DESCRIBE(LampPanel, (Base), ())
};

// Turns the lamp by 90 degrees within 0.25 seconds and lights it at the end of the turn, not at
// the click. The callback is wrapped by InRound, which drops it once the round is over; otherwise
// a lamp clicked just before a restart would come up lit on the fresh board.
void LampView::Light() {
    auto& panel = *LampPanel::instance();
    if (!panel.inputState()) return;
    QvTool::QvTweenExtension::QvRotateTo(object(), {0, 0, 90}, QvTool::QvTweenParams(0.25f), false,
                                         panel.InRound([this, &panel] {
                                             // Has to come before Check, or the last lamp would
                                             // still be dark in its eyes and the level would not
                                             // end.
                                             isLit = true;
                                             panel.Check();
                                         }));
}

using TapOpenLampPanel = TapOpenPanelSingleLevel<LampPanel, LampLevel>;
using TapOpenLampPanel_Mini = TapOpenPanelLevels_Mini<LampPanel, LampLevel, &PuzzleData::FlipLevel>;
// The scene text below names its parts by these strings, so a change here has to be made there
// too.
REGISTER(Puzzle::LampLevel)
REGISTER(Puzzle::LampView)
REGISTER(Puzzle::LampPanel)
REGISTER_NAMED("Puzzle.TapOpenLampPanel", TapOpenLampPanel)
REGISTER_NAMED("Puzzle.TapOpenLampPanel_Mini", TapOpenLampPanel_Mini)

}  // namespace Puzzle

using engine::Vec2, Puzzle::LampPanel, Puzzle::LampView, QvTool::UIPopupWindowCtrl;

/// Three levels with one, two and three lamps, on the frame that all puzzles share.
struct PuzzleTable : testing::Test {
    // Both openers name Lamps as their panel. Templates is inactive, so the panel, the spare seal
    // and the letters stay out of play until something opens them. Stone's markIdOnFinish is the
    // mark its win sets, and the one that keeps it shut afterwards.
    PuzzleRoom stage{R"([
        {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager", "GameFlow.FlipGameMatCtrl"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"from": "templates/item-bar"},
            {"name": "Menu", "parts": ["engine.Image", {"engine.UIRect": {"position": [-500, 300]}},
                {"Puzzle.TapOpenLampPanel_Mini": {"prbPanel": "Lamps"}}]},
            {"name": "Stone", "parts": ["engine.Image", {"engine.UIRect": {"position": [-500, -300]}},
                {"Puzzle.TapOpenLampPanel": {"prbPanel": "Lamps", "markIdOnFinish": "Lamps"}}]},
            {"from": "templates/popup-windows"}]},
        {"name": "Templates", "active": false, "children": [
            {"name": "Lamps", "from": "puzzles/frame", "parts": [
                {"Puzzle.LampPanel": {"helpContentTemplate": "Words"}}], "children": [
                {"name": "Page", "children": [{"name": "Board", "parts": ["engine.GridLayout"], "children": [
                    {"name": "Lamp", "parts": ["engine.Image", "engine.Button", "Puzzle.LampView"], "children": [
                        {"name": "Spark", "parts": [{"engine.UIRect": {"anchors": [1, 1]}}]}]}]}]}]},
            {"name": "Beside", "from": "puzzles/frame#Finish"},
            {"name": "Letter", "parts": ["engine.UIRect"]},
            {"name": "Words", "parts": ["engine.UIRect"]}]}])"};
    // The panel inside Templates. What a window should have from its start is set here before the
    // first Open; the window in play is read through panel().
    LampPanel& lamps = stage.Get<LampPanel>("Lamps");
    std::string log;

    PuzzleTable() {
        auto& menu = stage.Get<Puzzle::TapOpenLampPanel_Mini>("Menu");
        // Inside this loop lamps is a number and hides the panel of the same name.
        for (int lamps : {1, 2, 3}) menu.levels.push_back(Level(lamps));
        stage.Get<Puzzle::TapOpenLampPanel>("Stone").levelConfig = Level(1);
        for (auto* name : {"Menu", "Stone"}) {
            auto& opener = stage.Get<Puzzle::PuzzleOpener>(name);
            opener.onFinished.Add({}, [this] { log += "won "; });
            opener.onClosedWhenFinish.Add({}, [this] { log += "closed after a win "; });
            opener.onClosedWhenPlayer.Add({}, [this] { log += "left "; });
        }
        GameInput::GameInputManager::Load();
        stage.Step();
    }
    // Builds a single row of lamps. Cells count from 1, so 3 sets (1, 1), (1, 2) and (1, 3). With
    // 0 the loop does nothing and the level has no cells, which makes it solved from the start.
    static std::shared_ptr<Puzzle::LampLevel> Level(int lamps) {
        auto level = std::make_shared<Puzzle::LampLevel>();
        level->row = 1, level->colume = lamps;
        for (int i = 1; i <= lamps; i++) level->SetElement(1, i);
        return level;
    }
    void Click(Vec2 at) {
        stage.Mouse().Press(at);
        stage.Step();
        stage.Mouse().Release();
        stage.Step();
    }
    void Click(const Object& object) { Click(object.Position().xy()); }
    void Tap(const std::string& key) {
        stage.Keyboard().Press(key);
        stage.Step();
        stage.Keyboard().Release(key);
        stage.Step();
    }
    void Open(const char* opener) {
        Click(stage[opener]);
        stage.Step(0.25f, 3);
    }
    // Asks for the instance afresh each time, since a test may destroy the window and get another.
    LampPanel& panel() { return *LampPanel::instance(); }
    bool IsOpen() { return panel().object().ActiveInScene(); }
    // Clicks each lamp in play and then waits 0.5 seconds, twice the length of a turn, so the last
    // lamp is lit and Check has run on return. That is too short for the page to turn.
    void Solve() {
        for (auto& lamp : panel().itemPool.GetActiveList()) Click(lamp->object());
        stage.Step(0.25f, 2);
    }
    // Empties the log as it hands it over, so each check sees just what came since the one before.
    std::string Log() { return std::exchange(log, {}); }
};

// The count rises as soon as the last lamp is lit; the page turns later. Whoever closes the window
// in between must keep the level.
TEST_F(PuzzleTable, CountsALevelAsSoonAsItIsSolved) {
    auto& solved = PuzzleData::instance().FlipLevel;
    Open("Menu");
    Solve();
    EXPECT_EQ(solved, 1);
    // About 0.25 seconds of Solve were left after the lamp's turn; with these 1.5 that makes about
    // 1.75, just short of the two seconds. The next six steps go past them and past the turning
    // page.
    stage.Step(0.25f, 6);
    EXPECT_EQ(panel().CurLevelIndex(), 0);
    EXPECT_EQ(stage["Page"].LocalScale().x, 1) << "two seconds to look at it";
    stage.Step(0.25f, 6);
    EXPECT_EQ(panel().CurLevelIndex(), 1);
    Solve();
    Tap("escape");  // while the page turns
    stage.Step(0.25f, 4);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(solved, 2);
    EXPECT_EQ(Log(), "left ");

    // Two levels are solved, so the menu goes on at index 2. The page was left in the middle of
    // its turn and has to be at full width again.
    Open("Menu");
    EXPECT_EQ(panel().CurLevelIndex(), 2);
    EXPECT_EQ(stage["Page"].LocalScale().x, 1);
    Solve();
    EXPECT_EQ(solved, 3);
    EXPECT_EQ(Log(), "");
    stage.Step(0.25f, 8);
    EXPECT_EQ(Log(), "won ");
    stage.Step(0.25f, 14);
    EXPECT_TRUE(IsOpen());
    stage.Step(0.25f, 8);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(Log(), "closed after a win ");
}

TEST_F(PuzzleTable, PlaysALevelAsOftenAsItsSeriesNamesIt) {
    auto level = Level(1);
    // The first and third entries are the same object. A panel that found its place by looking up
    // the level would take the third for the first and never come to the end.
    stage.Get<Puzzle::TapOpenLampPanel_Mini>("Menu").levels = {level, Level(1), level};
    Open("Menu");
    for (int index : {0, 1, 2}) {
        EXPECT_EQ(panel().CurLevelIndex(), index);
        Solve();
        stage.Step(0.25f, 12);
    }
    EXPECT_EQ(Log(), "won ");
}

TEST_F(PuzzleTable, WinsNoLevelThatCantBeRead) {
    PuzzleData::instance().FlipLevel = 2;
    auto& stone = stage.Get<Puzzle::TapOpenLampPanel>("Stone");
    stone.levelConfig = nullptr;
    for (bool isRandom : {false, true}) {
        stone.useRandomLevel = isRandom;
        // Menu goes first, so that the shared window still has a readable level and its lamps from
        // before when Stone comes with none.
        Open("Menu");
        Tap("escape");
        stage.Step(0.25f, 4);
        Open("Stone");
        EXPECT_FALSE(stage["Page"].Active()) << isRandom;
        // Clicks whatever the pool still calls active. Neither that nor an empty board, which
        // Check would call solved, may end in a win.
        Solve();
        stage.Step(0.25f, 8);
        EXPECT_FALSE(panel().doFinished()) << isRandom;
        Tap("v");  // to the level before
        EXPECT_FALSE(panel().curLevel) << isRandom;
        EXPECT_NE(stage.TakeErrors().size(), 0u);
        Tap("escape");
        stage.Step(0.25f, 4);
        EXPECT_FALSE(IsOpen());
        EXPECT_EQ(Log(), "left left ");
    }
}

TEST_F(PuzzleTable, CanBeOpenedAgainWhereItsWindowIsDestroyed) {
    Open("Menu");
    // The window goes while it is open, without being closed first. The opener has to get a new
    // one, and the pause in between has to pass without the old one.
    engine::world.Destroy(panel().object());
    engine::application->SetPaused(true), engine::application->SetPaused(false);
    stage.Get<Puzzle::PuzzleOpener>("Menu").OnPointerClick();
    EXPECT_TRUE(IsOpen());
}

/// Whether a menu keeps it or not.
TEST_F(PuzzleTable, LeadsAsFarAsTheSeriesIsSolved) {
    auto lit = [&](auto* how) {
        int count = 0;
        for (auto& light : stage["Lights"].GetAllBelow<QvTool::SignalLight>())
            count += light->object().Child(how)->Active();
        return count;
    };
    PuzzleData::instance().FlipLevel = 3;
    Open("Menu");
    EXPECT_EQ(panel().CurLevelIndex(), 2);
    EXPECT_EQ(lit("Lit"), 3) << "all are solved";

    // Begins the same levels on the panel itself, so the 3 stored for the menu doesn't count: play
    // starts at index 0 and the way on stays hidden.
    panel().BeginGame(stage.Get<Puzzle::TapOpenLampPanel_Mini>("Menu").levels, {});
    stage.Step(0.25f, 3);
    EXPECT_FALSE(panel().goNextLevel->Active());
    Solve();
    stage.Step(0.25f, 14);
    Tap("v");
    EXPECT_EQ(panel().CurLevelIndex(), 0);
    EXPECT_EQ(lit("Lit"), 0);
    EXPECT_EQ(lit("Lit before"), 1) << "that one stays solved";
    // The first press goes from index 0 to 1; the second finds no way on, since 1 isn't solved.
    for (int press = 0; press < 2; press++) {
        Tap("n");
        EXPECT_EQ(panel().CurLevelIndex(), 1);
        EXPECT_FALSE(panel().goNextLevel->Active()) << "that one isn't solved";
    }
}

/// The old page would fold away the new board, or turn beneath the seal.
TEST_F(PuzzleTable, LaysThePageFlatForWhoeverDoesNotWait) {
    PuzzleData::instance().FlipLevel = 2;
    // A wait of 0 gives no steps, 2.25 gives 18 of 0.125 seconds. Together with the rest of Solve,
    // the latter lies past the two seconds of standing, in the middle of the turn.
    for (float wait : {0.0f, 2.25f})  // it stands; it turns
        for (auto& [key, level] : {std::pair("v", 0), {"n", 2}, {"p", 1}}) {
            Open("Menu");
            // Earlier rounds may have raised the count, so each starts at index 1 by hand and not
            // where the menu would go on.
            panel().LoadLevelAt(1);
            panel().goSkip->SetActive(true);
            stage.Step(0.25f, 3);
            Solve();
            stage.Step(0.125f, int(wait / 0.125f));
            Tap(key);
            // Looks after each of 12 steps, 1.5 seconds in all, because a turn that went on would
            // be flat again at the end and show just in between.
            for (int i = 0; i < 12; i++) {
                stage.Step(0.125f);
                EXPECT_EQ(stage["Page"].LocalScale().x, 1) << key;
                EXPECT_EQ(panel().CurLevelIndex(), level) << key;
            }
            EXPECT_EQ(panel().doFinished(), key == std::string("p"));
            EXPECT_EQ(panel().goPreLevel->Get<engine::CanvasGroup>()->alpha, key != std::string("p"));
            UIPopupWindowCtrl::HideCurrent();
            stage.Step(0.25f, 4);
        }
}

TEST_F(PuzzleTable, PassesALevelThatIsSolvedFromTheStart) {
    auto& menu = stage.Get<Puzzle::TapOpenLampPanel_Mini>("Menu");
    menu.levels = {Level(0), Level(1)};
    Open("Menu");
    // Nobody clicks. Check, called from OnReady, finds no dark lamp and the panel goes on by
    // itself.
    stage.Step(0.25f, 14);
    EXPECT_EQ(panel().CurLevelIndex(), 1);
    stage.Get<Puzzle::TapOpenLampPanel>("Stone").levelConfig = Level(0);
    Tap("escape");
    stage.Step(0.25f, 3);
    EXPECT_EQ(Log(), "left ");
    Open("Stone");
    stage.Step(0.25f, 8);
    EXPECT_EQ(Log(), "won ");
    EXPECT_FALSE(stage["Windows/Close"].ActiveInScene());
}

/// Closed or not, the puzzle goes from under it; what else lies behind waits until it has been read.
TEST_F(PuzzleTable, LeavesALetterThatTheWinHasOpened) {
    auto& menu = stage.Get<Puzzle::TapOpenLampPanel_Mini>("Menu");
    menu.levels = {Level(1)};
    UIPopupWindowCtrl::Panel letter;
    menu.onFinished.Add({}, [&] { letter = UIPopupWindowCtrl::OpenDialogByPrefab(stage["Templates/Letter"]); });
    // In the first round the puzzle closes under the letter; in the second, after SetPanel, it
    // stays until the letter is gone. Either way the closing event waits for the letter.
    for (bool hasOwnWay : {false, true}) {
        Open("Menu");
        if (hasOwnWay) panel().efFinish->SetPanel(panel());
        Solve();
        stage.Step(0.25f, 60);
        EXPECT_TRUE(letter && letter->object().ActiveInScene());
        EXPECT_EQ(IsOpen(), hasOwnWay);
        EXPECT_FALSE(UIGameElement::GlobalStateIsShow);
        EXPECT_EQ(Log(), "won ");
        Tap("escape");
        stage.Step(0.25f, 14);
        EXPECT_FALSE(UIPopupWindowCtrl::HasWindow());
        EXPECT_TRUE(UIGameElement::GlobalStateIsShow);
        EXPECT_EQ(Log(), "closed after a win ");
        EXPECT_EQ(QvTool::SoundManager::externalMusicPercent, 1);
    }
}

TEST_F(PuzzleTable, IsWonOnce) {
    Open("Menu");
    // Three attempts to end the series before any time passes. The later ones must add neither a
    // second event nor a count above 3.
    panel().OnSkip();
    panel().ToNextLevel();
    panel().OnSkip();
    EXPECT_EQ(Log(), "");
    // Pressed while the win is still under way, this leaves the window open and the win is told
    // all the same. The next Escape closes it.
    Tap("escape");
    stage.Step(0.25f, 6);
    EXPECT_EQ(Log(), "won ");
    EXPECT_EQ(PuzzleData::instance().FlipLevel, 3);
    EXPECT_TRUE(IsOpen());
    Tap("escape");
    stage.Step(0.25f, 4);
    EXPECT_EQ(Log(), "closed after a win ");
}

/// Both openers of a scene share the window.
TEST_F(PuzzleTable, SkipsOnlyWhereItMay) {
    Open("Stone");
    QvTool::EnableVariable<float> soon(1);
    soon.enable = true;
    panel().SetSkipTime(soon, false);
    stage.Step(0.25f, 6);
    EXPECT_TRUE(panel().goSkip->Active());
    Tap("escape");
    stage.Step(0.25f, 4);
    Open("Menu");
    stage.Step(0.25f, 6);
    // Menu has set no time for skipping, so the 1 second from Stone's visit must not linger in the
    // window they share.
    EXPECT_FALSE(panel().goSkip->Active());
}

TEST_F(PuzzleTable, DropsWhatTheLastRoundStillWaitsFor) {
    Open("Menu");
    auto lamp = panel().itemPool.GetItemSafe(0);
    int late = 0;
    // The plus turns each lambda into a plain function pointer, so the three have one type and fit
    // into one list.
    for (auto leave :
         {+[](PuzzleTable& test) { test.panel().LoadLevelAt(1); }, +[](PuzzleTable& test) { test.Tap("r"); },
          +[](PuzzleTable& test) { test.Tap("escape"), test.stage.Step(0.25f, 3), test.Open("Menu"); }}) {
        // The same view serves the next round, so an old turn would move a new lamp. This one
        // lasts 1 second and is left after 0.5; the 1.25 seconds that follow would be enough to
        // finish it and raise late.
        QvTool::QvTweenExtension::QvRotateTo(lamp->object(), {0, 0, 90}, QvTool::QvTweenParams(1), false,
                                             panel().InRound([&] { late++; }));
        stage.Step(0.25f, 2);
        EXPECT_NE(lamp->object().LocalAngles().z, 0);
        leave(*this);
        EXPECT_EQ(lamp->object().LocalAngles().z, 0);
        stage.Step(0.25f, 5);
        EXPECT_EQ(lamp->object().LocalAngles().z, 0);
    }
    EXPECT_EQ(late, 0);
}

TEST_F(PuzzleTable, KeepsTheCornersOfCellsThatGrowAndShrink) {
    lamps.itemPool.fillsGrid = true;
    Open("Menu");
    // These indices give 3, 1, 2 and 3 lamps in the row, so the cells both grow and shrink. Spark
    // is anchored to the corner and has to follow without a step in between.
    for (int level : {2, 0, 1, 2}) {
        panel().LoadLevelAt(level);
        auto& lamp = panel().itemPool.GetItemSafe(0)->object();
        auto half = lamp.Get<engine::UIRect>()->Size() / 2;
        EXPECT_EQ(lamp.Child("Spark")->LocalPosition().xy(), half) << level;
    }
}

TEST_F(PuzzleTable, DoesOneThingForOnePress) {
    Open("Menu");
    // Five visits, because a key handler added on each opening and not taken away would count two
    // steps on the second.
    for (int opened = 1; opened <= 5; opened++) {
        if (opened > 1) Open("Menu");
        panel().steps = 0;
        Tap("w");
        EXPECT_EQ(panel().steps, 1);
        Click({20, 20});  // beside the sheet
        EXPECT_TRUE(IsOpen());

        panel().hasLampInHand = true;
        Tap("g");
        stage.Step(0.25f, 3);
        EXPECT_TRUE(Puzzle::PuzzleHelpPanel::IsShowing);
        Tap("escape");
        stage.Step(0.25f, 3);
        EXPECT_FALSE(Puzzle::PuzzleHelpPanel::IsShowing);
        // The Escape that closed the help must not reach OnBackPrevious as well, which would have
        // emptied the hand.
        EXPECT_TRUE(panel().hasLampInHand);
        for (auto* key : {"escape", "escape"}) {
            EXPECT_TRUE(IsOpen());
            Tap(key);
            stage.Step(0.25f, 3);
            EXPECT_FALSE(panel().hasLampInHand);
        }
        EXPECT_FALSE(IsOpen());
    }
}

/// Whatever window it is: the board beneath keeps its level, and the next key that closes means that window.
TEST_F(PuzzleTable, HearsNoKeysBeneathAWindow) {
    auto& solved = PuzzleData::instance().FlipLevel;
    solved = 2;
    for (bool isHelp : {true, false}) {
        Open("Menu");
        panel().LoadLevelAt(1);
        // With these buttons shown and two levels solved, the keys would have something to do;
        // that nothing happens is then due to the window on top.
        for (auto& button : {panel().goSkip, panel().goNextLevel, panel().goPreLevel}) button->SetActive(true);
        isHelp ? Tap("g") : void(UIPopupWindowCtrl::OpenDialogByPrefab(stage["Templates/Letter"]));
        stage.Step(0.25f, 3);
        for (auto* key : {"p", "v", "n", "w"}) Tap(key);
        stage.Step(0.25f, 3);
        EXPECT_EQ(panel().CurLevelIndex(), 1);
        EXPECT_EQ(panel().steps, 0);
        EXPECT_FALSE(panel().doFinished());
        Tap("escape");
        stage.Step(0.25f, 3);
        EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(panel().object()));
        Tap("escape");
        stage.Step(0.25f, 3);
        EXPECT_FALSE(IsOpen());
    }
}

TEST_F(PuzzleTable, LetsAWindowGoThatOpensOverAWin) {
    for (bool isShown : {false, true}) {  // the seal
        Open("Menu");
        panel().OnSkip();
        if (isShown) stage.Step(0.25f, 8);
        UIPopupWindowCtrl::OpenDialogByPrefab(stage["Templates/Letter"]);
        stage.Step(0.25f, 2);
        Tap("escape");
        stage.Step(0.25f, 2);
        EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(panel().object()));
        stage.Step(0.25f, 8);
        Tap("escape");
        stage.Step(0.25f, 4);
        EXPECT_FALSE(IsOpen());
    }
}

TEST_F(PuzzleTable, GivesBackMusicAndViewEvenWithoutItsOpener) {
    auto& stone = stage.Get<Puzzle::PuzzleOpener>("Stone");
    // The opener destroys its own object in the middle of its own event, so the mark, the closing
    // and the music must all come through without it.
    stone.onFinished.Add({}, [&] { engine::world.Destroy(stage["Stone"]); });
    Open("Stone");
    stage.Step(0.25f, 10);
    EXPECT_NEAR(QvTool::SoundManager::externalMusicPercent, 0.1f, 0.001f);
    Solve();
    stage.Step(0.25f, 8);
    EXPECT_EQ(CollectionData::instance().GetMarkCount("Lamps"), 1);
    Tap("enter");
    stage.Step(0.25f, 14);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(QvTool::SoundManager::externalMusicPercent, 1);
}

TEST_F(PuzzleTable, WhatIsPlayedIsntOpenedOverItsHelp) {
    int times = 0;
    auto& stone = stage.Get<Puzzle::PuzzleOpener>("Stone");
    stone.onStarted.Add({}, [&] { times++; });
    for (int visit = 1; visit <= 2; visit++) {
        Open("Stone");
        stone.InternalClick();
        EXPECT_EQ(times, visit);
        Tap("escape");
        stage.Step(0.25f, 8);
    }
}

TEST_F(PuzzleTable, OpensNoMoreOnceItIsMarked) {
    // The same id as Stone's markIdOnFinish, so it is as if this puzzle had been won before.
    CollectionData::instance().MarkItem("Lamps", 1);
    Click(stage["Stone"]);
    EXPECT_FALSE(UIPopupWindowCtrl::HasWindow());
}

TEST_F(PuzzleTable, TakesThingsFromTheItemBar) {
    UIGameElement::Show();
    GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo("Rake"), false);
    lamps.inputType = GameInput::GamePlayInputType::Puzzle_Item;
    Open("Menu");
    stage.Step(0.25f, 4);
    auto& bar = stage.Get<UIItemCtrl>("Item bar");
    Click(stage["Rake in the bar"]);
    EXPECT_TRUE(bar.selectedItem());
    // The first Escape just lets go of the thing from the bar; the second closes the puzzle.
    Tap("escape");
    EXPECT_FALSE(bar.selectedItem());
    stage.Step(0.25f, 2);
    EXPECT_TRUE(IsOpen());
    Tap("escape");
    stage.Step(0.25f, 2);
    EXPECT_FALSE(IsOpen());
}

TEST_F(PuzzleTable, LeavesToTheVillageWhatIsForIt) {
    UIGameElement::Show();
    GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo("Rake"), false);
    stage.Step(0.25f, 4);
    Click(stage["Rake in the bar"]);
    EXPECT_TRUE(UIItem::lastItem());
    stage.Get<Puzzle::PuzzleOpener>("Menu").InternalClick();
    EXPECT_FALSE(UIItem::lastItem());
}

/// Else the press that should close the puzzle would light a lamp beneath the seal.
TEST_F(PuzzleTable, ShowsASealThatAnswersToKeysEachTime) {
    // This seal lies outside the panel's template and serves both rounds, so the first must leave
    // it ready for the second.
    lamps.efFinish = stage.Get<Puzzle::FinishPuzzle>("Beside");
    for (int time = 1; time <= 2; time++) {
        Open("Menu");
        panel().OnSkip();
        stage.Step(0.25f, 8);
        EXPECT_EQ(engine::Selection::Current()->name, "Shown");
        Tap("enter");
        stage.Step(0.25f, 2);
        EXPECT_FALSE(IsOpen());
    }
}

TEST_F(PuzzleTable, CanLeaveTheSceneSharp) {
    auto blur = [&] {
        stage.Step(0.25f, 4);
        return engine::BlendVolumes({}).depthOfField.focalLength;
    };
    auto& materials = stage.Get<GameFlow::FlipGameMatCtrl>("Season");
    lamps.sceneStaysSharp = true;
    Open("Menu");
    EXPECT_EQ(blur(), 0);
    materials.OnPanelChange({}, UIPopupWindowCtrl::CurrentWindow());
    EXPECT_FALSE(materials.CurReplaceDefault());
    Tap("escape");
    // Looks at each step, since a blur that flashed up during closing would be gone again by the
    // end.
    for (int i = 0; i < 8; i++) {
        stage.Step(0.1f);
        EXPECT_EQ(engine::BlendVolumes({}).depthOfField.focalLength, 0);
    }
    // An ordinary window still blurs the scene. The puzzle opened over it clears the view, and
    // closing the puzzle brings the letter's blur back.
    auto letter = UIPopupWindowCtrl::OpenDialogByPrefab(stage["Templates/Letter"]);
    EXPECT_GT(blur(), 0);
    materials.OnPanelChange({}, letter);
    EXPECT_TRUE(materials.CurReplaceDefault());
    stage.Get<Puzzle::PuzzleOpener>("Menu").OnPointerClick();
    EXPECT_EQ(blur(), 0);
    Tap("escape");
    EXPECT_GT(blur(), 0);
}

/// Also in the menu, where he may have solved nothing the first time.
TEST(PuzzleRooms, ShowTheHelpByItselfOnce) {
    PuzzleRoom room("puzzles/Flip");
    auto& figure = room["Way home"];
    *engine::Machine::Global().Find<Ref<Object>>("gameFigure") = figure;
    for (bool isFirst : {true, false}) {
        figure.SetActive(false);
        room.Open("One level");
        EXPECT_EQ(Puzzle::PuzzleHelpPanel::IsShowing, isFirst);
        if (isFirst) room.Click("Puzzle help");
        EXPECT_EQ(Puzzle::PuzzleHelpPanel::IsShowing, isFirst) << "a hand that was on its way to the board closes it";
        while (UIPopupWindowCtrl::HasWindow()) UIPopupWindowCtrl::HideCurrent(), room.Step(0.25f, 4);
    }
}

/// The panel hears its own keys only a moment later.
TEST(PuzzleRooms, StayOpenForWhoeverLeavesAPuzzleAtOnce) {
    PuzzleRoom room("puzzles/Flip");
    GameInput::GameInputManager::Load();
    room.Step(0.25f, 4);
    room.Stage::Click(room["One level"]);
    // After 0.1 seconds the window is up but its panel doesn't listen yet. Escape still has to
    // close the puzzle and not leave the room, hence the look at the scene's name.
    room.Step(0.05f, 2);
    EXPECT_TRUE(UIPopupWindowCtrl::HasWindow());
    room.Keyboard().Press("escape");
    room.Step(0.25f, 4);
    EXPECT_FALSE(UIPopupWindowCtrl::HasWindow());
    EXPECT_EQ(engine::world.ActiveScene().name, "puzzles/Flip");
}

/// The log has told which file is damaged.
TEST(PuzzleRooms, GoOnWithoutLevelsThatCantBeRead) {
    // Walking a field through this archive turns a reference to a DataAsset into null, as if its
    // file had failed to load, and keeps other assets as they are.
    struct : engine::Archive {
        std::shared_ptr<void> Asset(std::shared_ptr<void> old, const std::type_info& kind) override {
            return kind == typeid(engine::DataAsset) ? nullptr : old;
        }
    } lose;
    for (auto* name : {"puzzles/AverageSplit", "puzzles/Jigsaw", "puzzles/InstrPlaying", "puzzles/MoveOut"}) {
        PuzzleRoom room(name);
        GameInput::GameInputManager::Load();
        room.Step();
        for (auto& opener : room["Canvas"].GetAllBelow<Puzzle::PuzzleOpener>()) {
            // Climbs through the base types too, as the field with the levels may be declared in
            // one of them.
            for (auto* type = &opener->type(); type; type = type->base)
                for (auto& field : type->fields) field.type->walk(lose, field.in(opener.Get()));
            room.Open(opener->object().name);
            EXPECT_NE(room.TakeErrors().size(), 0u);
            room.Drag(Vec2(500, 300), Vec2(700, 400));
            for (auto* key : {"downArrow", "enter", "escape", "escape"}) {  // the first may lay back a piece
                // Without a window the key would go to the room itself, and Escape might leave it.
                if (UIPopupWindowCtrl::HasWindow()) room.Keyboard().Press(key);
                room.Step(0.25f, 4);
                room.Keyboard().Release(key);
            }
            EXPECT_FALSE(UIPopupWindowCtrl::HasWindow()) << opener->object().name;
            // Clears what came after the check above, so the next opener can't pass it on old
            // errors.
            room.TakeErrors();
        }
    }
}
