/*
 * Tests which groups of keys are on for each purpose of play, and how the purpose changes with
 * panels, nested games and scene loads. Switching sets a purpose outright, while navigating
 * remembers the one before so that it can be returned to. The checks compare the names of the
 * enabled maps, in the order of the asset.
 */
#include "input/gameplay_input.h"

#include "front_end/open_scene.h"
#include "front_end/scene_loader.h"
#include "tests/content.h"
#include "tests/stage.h"

using GameInput::GamePlayInput, GameInput::GamePlayInputType;
using enum GameInput::GamePlayInputType;

// Joins the names with single spaces; an empty string means that no map is on.
static std::string MapsOn() {
    std::string on;
    for (auto& map : GamePlayInput::Controls()->maps)
        if (map.Enabled()) on += (on.empty() ? "" : " ") + map.name;
    return on;
}

TEST(GamePlayInput, GivesEachPurposeItsKeys) {
    Stage stage;
    const struct {
        GamePlayInputType type;
        const char* maps;
        bool hasItem;
    } cases[] = {
        {GamePlay, "ItemCtrl Cursor Camera GamePlayButton", true},
        {Pause, "Pause", false},
        {Puzzle, "Puzzle", false},
        {Puzzle_Item, "ItemCtrl Cursor Puzzle", true},
        {Illustration, "Illustration", false},
        {Puzzle_Cursor, "Cursor Puzzle", false},
        {Menu, "", false},
        {GamePlayInputType(7), "", false},
    };
    for (auto& [type, maps, hasItem] : cases) {
        GamePlayInput::SwitchAction(type);
        EXPECT_EQ(MapsOn(), maps);
        EXPECT_EQ(GamePlayInput::HasItem(), hasItem) << maps;
    }
}

TEST(GamePlayInput, ComesBackFromPanelsAndGames) {
    Stage stage(R"([{"name": "Panel", "parts": [{"GameInput.GamePlaySwitch": {"inputType": "Puzzle"}}]},
                    {"name": "Book", "parts": [{"GameInput.GamePlaySwitch": {"inputType": "Illustration"}}]}])");
    LoadingManager::CurSceneIsSeason = true;
    // Both panels are open from the start, and the purpose of the later one holds.
    EXPECT_EQ(MapsOn(), "Illustration");
    stage["Panel"].SetActive(false);
    EXPECT_EQ(GamePlayInput::curInputType(), GamePlay);  // the scene's own, though the book is still open

    GamePlayInput::NavigateAction(Puzzle);
    // The same purpose twice still makes two steps, so the first way back ends in Puzzle again. It
    // must leave the maps as they are, with the cursor that was switched on for the piece.
    GamePlayInput::NavigateAction(Puzzle);
    GamePlayInput::ActCursor().Enable();  // a piece is being carried
    GamePlayInput::BackNavigateAction();
    EXPECT_EQ(MapsOn(), "Cursor Puzzle");
    GamePlayInput::BackNavigateAction();
    // Three ways back for two ways in: the last one finds nothing to return to and changes
    // nothing.
    GamePlayInput::BackNavigateAction();
    EXPECT_EQ(GamePlayInput::curInputType(), GamePlay);

    stage.Pad().LeftStick({1, 0});
    stage.Step();
    EXPECT_EQ(GamePlayInput::GetMoveValue(), engine::Vec2(1, 0));
    GamePlayInput::SwitchAction(Pause);
    // The stick is still pushed, but its map is off.
    EXPECT_EQ(GamePlayInput::GetMoveValue(), engine::Vec2());
}

TEST(GamePlayInput, IsOffBetweenScenesAndFitsEachOne) {
    // The assets are read before this content is built, so they are the usual ones, set beside
    // empty scenes.
    Content content{{"input/GamePlayMap.asset.json", *engine::ReadContent("input/GamePlayMap.asset.json")},
                    {"GlobalParams.asset.json", *engine::ReadContent("GlobalParams.asset.json")},
                    {"scenes/Spring.scene.json", "[]"},
                    {"scenes/Summer.scene.json", "[]"},
                    {"scenes/MainMenu.scene.json", "[]"}};
    Stage stage;
    OpenSeason(Season::Summer);
    GamePlayInput::Load();
    EXPECT_EQ(MapsOn(), "");
    // No list of maps reads like this, so the check below also fails if the start of loading is
    // not announced.
    std::string between = "nobody asked";
    LoadingManager::onSyncLoadStart.Add({}, [&] { between = MapsOn(); });
    auto travel = [&](auto to) {
        LoadingManager::instance()->SyncLoadScene(to);
        stage.Step(0.25f, 12);
        return MapsOn();
    };
    const std::string free = "ItemCtrl Cursor Camera GamePlayButton";
    EXPECT_EQ(travel(Season::Spring), free);
    EXPECT_EQ(travel(Season::Summer), free);  // exactly these, though the purpose is the same as before
    EXPECT_EQ(between, "");
    EXPECT_EQ(travel("MainMenu"), "");
}
