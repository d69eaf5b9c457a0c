/*
 * Opens the menu of small games as a popup and checks what its entries show. The first test
 * follows one game from newly unlocked through its help and first solved level back to the menu,
 * with a wait after each window change. The others check that the Japanese names fit and that the
 * story's end unlocks games without any progress in them.
 */
#include "puzzles/framework/mini_games.h"

#include "engine/ui/selection.h"
#include "input/input_mode.h"
#include "localisation/language.h"
#include "puzzles/flip.h"
#include "tests/stage.h"

using Puzzle::MenuMiniGameItem, QvTool::UIPopupWindowCtrl;

TEST(MiniGames, TellHowFarThePlayerCame) {
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/popup-windows"}]}])");
    auto wait = [&] { stage.Step(0.1f, 20); };
    PuzzleData::instance().Unlock(ED_PuzzleData::UnlockFlip);
    UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate("menu/mini-games.template"));
    wait();
    std::string order;
    for (auto& entry : stage["Games"].GetAllBelow<MenuMiniGameItem>()) {
        order += std::to_string(int(entry->puzzleType)) + " ";
        // Only this one game was unlocked above, so the parent object of each other entry has to
        // stay off.
        EXPECT_EQ(entry->goUnlockParent->Active(), entry->puzzleType == ED_PuzzleData::UnlockFlip);
    }
    EXPECT_NE(order.find("17 "), order.npos);

    auto& flip = stage.Get<MenuMiniGameItem>("Flip entry");
    EXPECT_TRUE(flip.goNewUnlock->Active());
    EXPECT_FALSE(flip.goGameInfo->Active());
    EXPECT_EQ(flip.object().Child("Open game/Words")->Get<engine::Text>()->text, "Papercut Tiles");
    GameInput::GameInputManager::SetInputMode(GameInput::InputMode::GamePad);
    // Opens the game from its entry and tells whether the help came up with it.
    auto open = [&] {
        flip.btnTapOpen->Press();
        flip.tapOpenPanel()->OnPointerClick();
        wait();
        return Puzzle::PuzzleHelpPanel::IsShowing;
    };
    EXPECT_TRUE(open()) << "who has solved nothing is shown the help";
    EXPECT_EQ(stage.Get<engine::CanvasGroup>("Games' paper").alpha, 0);
    // Windows close from the top: this call takes the help away, the next one the puzzle itself,
    // which brings the menu back.
    UIPopupWindowCtrl::HideCurrent();
    wait();
    Puzzle::FlipCtrl::instance()->GetItem(2, 2)->OnClick();  // solves the first level
    wait();
    UIPopupWindowCtrl::HideCurrent();
    wait();
    EXPECT_EQ(flip.textGameInfo->text, "1");
    EXPECT_FALSE(flip.goNewUnlock->Active());
    // With a gamepad the player needs a selection to go on from, so it must return to the button
    // that opened the game.
    EXPECT_EQ(engine::Selection::Current(), Ref(flip.btnTapOpen->object()));
    // One level is solved by now, so the help no longer comes unasked.
    EXPECT_FALSE(open());
}

/// Japanese has no blanks between them.
TEST(MiniGames, BreakTheirNamesBetweenWords) {
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/popup-windows"}]}])");
    QvSystem::StaticLanguage::SetLanguage(QvSystem::LanguageType::Jp);
    UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate("menu/mini-games.template"));
    stage.Step(0.1f, 20);
    for (auto& entry : stage["Games"].GetAllBelow<MenuMiniGameItem>(engine::Search::All)) {
        auto name = entry->object().Child("Open game/Words")->Get<engine::Text>();
        // A name that wants more width than its area has would be broken at some place inside a
        // word.
        EXPECT_LE(name->PreferredWidth(), name->Area().Size().x) << name->text;
    }
}

TEST(MiniGames, AreAllGivenAtTheEndOfTheStory) {
    Stage stage(R"([{"from": "season/gift-of-games"}])");
    stage.Step();
    for (auto game : {ED_PuzzleData::UnlockSpotIt, ED_PuzzleData::UnlockFlip, ED_PuzzleData::UnlockConnect})
        EXPECT_TRUE(PuzzleData::instance().IsUnlock(game));
    // Being given a game must not look like having solved a level of it.
    EXPECT_FALSE(PuzzleData::instance().GetInt(ED_PuzzleData::FlipLevel));
}
