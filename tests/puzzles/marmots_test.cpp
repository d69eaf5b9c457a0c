/*
 * Plays the marmot game in a room whose clock moves only when a test steps it, so pauses and show
 * times can be checked to the quarter second. The gong begins a game; the helpers then read who is
 * out from the game's own targets, hit somebody directly or press a gamepad button. The later
 * tests switch between mouse, gamepad and touch or open a window, and check which input is in
 * force and whether a press still reaches the marmots.
 */
#include "puzzles/village/marmots.h"

#include "engine/data/assets.h"
#include "engine/render/particles.h"
#include "scene_play/item_manager.h"
#include "tests/puzzles/room.h"
#include "tool_core/time/game_clock.h"
#include "ui/popup_windows.h"

using namespace Puzzle;
using GameInput::GameInputManager, GameInput::GamePlayInput, GameInput::GamePlayInputType, GameInput::InputMode;

/// The field in which marmots are tried out. They stay out for long, unless a test wants it otherwise.
struct Millet : testing::Test {
    // Members are built in this order, so the room is there before the reference below asks for
    // the game's instance.
    PuzzleRoom stage{"puzzles/Marmots"};
    WhacAMoleCtrl& game = *WhacAMoleCtrl::instance();
    Millet() {
        GameInputManager::Load();
        game.showTimeRange = {500, 500};
        game.tableDiff = {};
        stage.Step();
    }
    void Begin() { stage.Get<InputBridge>("Gong").OnClick(); }
    // Works on a copy of the list, so the game keeps its targets, while the marmots in it are the
    // real ones.
    WhacAMoleCtrl::Targets Out() {
        auto out = game.targets;
        std::erase_if(out, [](auto& marmot) { return !marmot->IsOut(); });
        return out;
    }
    // Somebody has to be out, so tests call Pause or Begin before it.
    void Hit() { Out().at(0)->OnHit(); }
    /// Seconds until somebody is out.
    float Pause() {
        float seconds = 0;
        // Counts a quarter for each step: 0 means somebody was out already, and 9 that nobody came
        // at all. Quarters are exact in a float, so the tests may compare with equality.
        for (; Out().empty() && seconds < 9; seconds += 0.25f) stage.Step();
        return seconds;
    }
    double Time() { return engine::now.scaled - game.curStartTime; }
    // May end up to one step late, and needs scaled time to be running, or the loop has no end.
    void Until(double time) {
        while (Time() < time) stage.Step();
    }
    /// As the player would, with the right button or another one.
    void Press(bool isRight) {
        auto type = WhacAMoleGamepadTrigger::First()->curType;
        // A wrong button is North for a marmot that wants South, and South for all others, so it
        // can't match by accident.
        auto* button = (type == WhacAMoleCtrl::BtnType::South) == isRight ? "buttonSouth" : "buttonNorth";
        // Indexed by the button type, so the names have to stay in the order of that enum.
        if (isRight) button = std::array{"buttonSouth", "buttonNorth", "buttonWest", "buttonEast"}[std::size_t(type)];
        // Press and release get a step each so that both are noticed; together they take only 0.02
        // seconds from the marmots' time.
        stage.Pad().Press(button);
        stage.Step(0.01f);
        stage.Pad().Release(button);
        stage.Step(0.01f);
    }
    /// Whose button shows.
    std::vector<std::string> Buttons() {
        std::vector<std::string> shown;
        for (auto& trigger : engine::world.FindAll<WhacAMoleGamepadTrigger>())
            if (trigger->hint && trigger->hint->object().ActiveInScene()) shown.push_back(trigger->object().name);
        return shown;
    }
};

TEST_F(Millet, MarmotsComeEverFasterUntilTheTimeIsOver) {
    game.winConditionCount = 5, game.timeConditionCount = 48;
    Begin();
    ASSERT_EQ(Out().size(), 1u);
    Hit();
    EXPECT_EQ(Pause(), 2);
    // Half of the 48 seconds, where the pause is expected halfway between the 2 of the start and
    // the 1 after the end.
    Until(24);
    Hit();
    EXPECT_EQ(Pause(), 1.5f);
    // With these three there are five hits, enough to win, but the time is far from over and the
    // game goes on.
    for (int i = 0; i < 3; i++) Hit(), Pause();
    EXPECT_TRUE(stage["Fifth ear"].Active());
    EXPECT_FALSE(stage["Last one"].Active());
    // The sixth hit falls a quarter second before the end, and the pause after it runs past 48.
    Until(47.75);
    Hit();
    Pause();
    EXPECT_TRUE(game.IsGameing);
    // Six hits are more than the five wanted, so the next one would end the game. With eight
    // wanted, the seventh still shows the shortest pause and the eighth ends it.
    game.winConditionCount = 8;
    Hit();
    EXPECT_EQ(Pause(), 1);
    EXPECT_TRUE(stage["Last one"].Active());
    Hit();
    EXPECT_FALSE(game.IsGameing);
    EXPECT_EQ(Pause(), 9);

    Begin();  // the gong can be struck again
    EXPECT_TRUE(game.IsGameing);
}

TEST_F(Millet, MarmotsGoHomeAfterTheirTime) {
    game.showTimeRange = {2, 2};
    Begin();
    // Seven steps make 1.75 seconds, just short of the two; the five after them make 3 in all.
    stage.Step(0.25f, 7);
    EXPECT_EQ(Out().size(), 1u);
    stage.Step(0.25f, 5);
    EXPECT_TRUE(Out().empty());
    EXPECT_EQ(game.hideCount, 1);
    EXPECT_LE(Pause(), 2);
}

TEST_F(Millet, EveryMarmotCountsOnceAndForItsGameOnly) {
    Begin();
    auto marmot = Out().at(0);
    marmot->OnHit(), marmot->OnHit();
    EXPECT_EQ(game.curHitCount, 1);
    // One marmot out leaves three in the list, and its hit brings back the fourth. Counting the
    // hit twice would make five.
    EXPECT_EQ(game.curList.size(), 4u);

    game.Begin({});  // while the pause after that hit runs
    game.Begin({});
    // Three seconds outlast the pause of two, so a pause left over from an earlier game would show
    // up as a second marmot.
    stage.Step(0.25f, 12);
    EXPECT_EQ(Out().size(), 1u);
    EXPECT_EQ(game.curList.size(), 3u);
    EXPECT_EQ(game.hideCount, 0);
}

TEST_F(Millet, OnAGamepadOnlyTheFirstShowsItsButton) {
    GameInputManager::SetInputMode(InputMode::GamePad);
    Begin();
    auto first = Out().at(0)->object().name;
    game.ShowOne();
    ASSERT_EQ(Out().size(), 2u);
    EXPECT_EQ(Buttons(), std::vector{first});
    // The wrong button sends the first one home without a hit, and the button of the next in line
    // appears.
    Press(false);
    EXPECT_TRUE(stage.Get<engine::Particles>(first + "/Wrong button").IsPlaying());
    stage.Step(0.25f, 4);
    auto second = Out().at(0)->object().name;
    EXPECT_NE(second, first);
    EXPECT_EQ(Buttons(), std::vector{second});
    EXPECT_EQ(game.curHitCount, 0);
    Press(true);
    EXPECT_EQ(game.curHitCount, 1);
}

TEST_F(Millet, OnAGamepadAllCanShowTheirButtons) {
    game.oneByOneWithPad = false;
    Begin();
    game.ShowOne(), game.ShowOne();
    EXPECT_EQ(Buttons().size(), 3u);
    // A copy, so the indices below stay the same while marmots go home.
    auto out = WhacAMoleGamepadTrigger::CurList;
    using enum WhacAMoleCtrl::BtnType;
    out[0]->curType = South, out[1]->curType = out[2]->curType = West;
    // Two want West, but one press takes only the first of them.
    game.OnPressBtn(West);
    EXPECT_FALSE(out[1]->target->IsOut());
    EXPECT_EQ(Out().size(), 2u);
    // Nobody wants North, so both that are left go home and the count stays at one.
    game.OnPressBtn(North);
    stage.Step(0.25f, 3);
    EXPECT_TRUE(Out().empty());
    EXPECT_EQ(game.curHitCount, 1);
}

TEST_F(Millet, TheDeviceCanChangeInTheMiddle) {
    EXPECT_EQ(GamePlayInput::curInputType(), GamePlayInputType::Puzzle_Cursor);
    Begin();
    for (int hits = 1; hits <= 2; hits++) {
        GameInputManager::SetInputMode(InputMode::GamePad);
        EXPECT_EQ(GamePlayInput::curInputType(), GamePlayInputType::Puzzle);
        Press(true);
        EXPECT_EQ(game.curHitCount, hits);
        // The press of the next round needs a marmot that is out.
        Pause();
        GameInputManager::SetInputMode(InputMode::KeyboardMouse);
        EXPECT_EQ(GamePlayInput::curInputType(), GamePlayInputType::Puzzle_Cursor);
    }
}

TEST_F(Millet, TheGamepadCanPause) {
    stage["Way home"].SetActive(false);  // it has that key in the hall
    GamePlayInput::SwitchAction(GamePlayInputType::GamePlay);
    stage["Sound"].Add<GameFlow::ItemManager>();
    engine::world.Copy(*engine::LoadTemplate("season/status-display"), &stage["Canvas"]);
    QvTime::Load();
    stage.Step(0.25f, 3);
    // Waits a second after the button before it looks for a window: the first call opens one, the
    // second closes it.
    auto pressStart = [&] {
        stage.Pad().Press("start");
        stage.Step(0.01f);
        stage.Pad().Release("start");
        stage.Step(0.25f, 4);
        return QvTool::UIPopupWindowCtrl::HasWindow();
    };
    GameInputManager::SetInputMode(InputMode::GamePad);
    Begin();
    stage.Step();
    EXPECT_TRUE(pressStart());
    WhacAMoleGamepadTrigger::First()->curType = WhacAMoleCtrl::BtnType::North;  // means nothing to the window
    Press(true);
    EXPECT_EQ(game.curHitCount, 0);  // not through the window
    EXPECT_FALSE(pressStart());
    // The same button counts now, so the marmot has waited behind the window.
    Press(true);
    EXPECT_EQ(game.curHitCount, 1);
}

TEST_F(Millet, AWindowKeepsItsKeys) {
    auto& letter = engine::world.NewObject("Letter", &stage["Windows"]);
    letter.SetActive(false);
    letter.Add<QvTool::UIPopupWindowPanel>();
    letter.Add<GameInput::GamePlaySwitch>().inputType = GamePlayInputType::Illustration;

    GameInputManager::SetInputMode(InputMode::GamePad);
    Begin();
    QvTool::UIPopupWindowCtrl::OpenDialogByWindow(letter);
    // Each check comes before the switch: the first sees the input right after opening, the second
    // the one after the mouse, and the line below the loop the one after the gamepad.
    for (auto device : {InputMode::KeyboardMouse, InputMode::GamePad}) {
        EXPECT_EQ(GamePlayInput::curInputType(), GamePlayInputType::Illustration);
        GameInputManager::SetInputMode(device);
    }
    EXPECT_EQ(GamePlayInput::curInputType(), GamePlayInputType::Illustration);
    QvTool::UIPopupWindowCtrl::HideCurrent();
    Press(true);
    EXPECT_EQ(game.curHitCount, 1);
    GameInputManager::SetInputMode(InputMode::Touch);
    EXPECT_EQ(GamePlayInput::curInputType(), GamePlayInputType::Puzzle_Cursor);
}
