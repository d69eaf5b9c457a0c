/*
 * Checks what the main menu does with a player's progress when he starts a new game, goes on,
 * picks a season or picks a solar term. Most tests follow one path: prepare progress through
 * HavePlayed, press a button by calling the menu, let the question open with Asks, give an Answer,
 * and read from GoesTo which season is being entered. Progress lives in two places, the open one
 * in the singletons and a kept copy for each season, and many checks compare the two. SolarTerms
 * adds a panel with 24 terms to the same menu, while the MenuRow tests use the game's real menu
 * scene.
 */
#include "front_end/main_menu.h"

#include "engine/data/scenes.h"
#include "engine/data/store.h"
#include "engine/ui/canvas.h"
#include "engine/ui/selection.h"
#include "front_end/account.h"
#include "front_end/open_scene.h"
#include "front_end/scene_loader.h"
#include "front_end/status_display.h"
#include "front_end/terms_panel.h"
#include "localisation/language.h"
#include "progress/collection_data.h"
#include "progress/save_coordinator.h"
#include "progress/season_data.h"
#include "progress/statistics_data.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"

using GameFlow::UIMainMenu, QvTool::UIPopupWindowCtrl;

/// A menu without pictures, in the game's own content. Autumn may be open to the player, but nobody has drawn it yet.
struct MainMenu : testing::Test {
    // The question behind New is joined to the menu by name: its OK calls OnClickNewGameOK on the
    // object Menu. Renaming either one here breaks that path without an error from the compiler.
    Stage stage{R"([
        {"name": "Sound", "parts": ["QvTool.SoundManager"]},
        {"name": "Menu", "parts": [{"GameFlow.UIMainMenu": {
            "goParentButtons": "Buttons", "btnNewName": "New", "btnContinue": "Go on", "btnSeasonSelect": "Seasons",
            "btnsSeasonSelect": ["Spring", "Summer", "Fall", "Winter"], "tapOpenCommonPanel": "New",
            "pnlLoadSeasonTipPC": "popups/question.template", "prbNewGameHead": "Head"}}]},
        {"name": "Head", "parts": ["GameFlow.UINewGameHead"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Buttons", "parts": ["engine.UIRect"], "children": [
                {"name": "New", "parts": ["engine.Image", "engine.Button", {"QvSystem.TapOpenCommonPopupPanel": {
                    "prefabPanel": "popups/question.template", "keyDesc": "NewGameTip",
                    "eventOnOk": [{"on": "Menu", "call": "OnClickNewGameOK"}]}}]},
                {"name": "Go on", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Seasons", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Spring", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Summer", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Fall", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Winter", "parts": ["engine.Image", "engine.Button"]}]},
            {"from": "templates/popup-windows.template"}]}])"};
    UIMainMenu& menu = stage.Get<UIMainMenu>("Menu");

    MainMenu() {
        OpenSeason(Season::Summer);
        GameFlow::GameUserManager::DoUserEnterGame();
    }

    /// As for a player who has rung a bell in spring.
    void HavePlayed() {
        Way().SetLastSence(Season::Spring);
        Here().MarkItem("Bell", 1);
        // The menu has to look at the progress again, as it was built before there was any. Steps
        // such as SeasonStep are therefore set before HavePlayed is called.
        menu.RefreshState();
        stage.Step();
    }
    static CollectionData& Here() { return CollectionData::instance(); }
    static FlowData& Way() { return FlowData::instance(); }

    bool Asks() {
        // A second passes first, so that a question has time to open. The same wait shows that
        // none comes where false is expected.
        stage.Step(0.25f, 4);
        return UIPopupWindowCtrl::HasWindow();
    }
    void Answer(bool yes) {
        auto& asked = stage.Get<QvSystem::UICommonPopupPanel>("Question");
        yes ? asked.OnClickOK() : asked.OnClickCannel();
    }
    // The current season has a name even while the menu stays open, so it counts only once the
    // menu is busy leaving.
    static std::string GoesTo() { return UIMainMenu::IsBusy() ? FlowData::CurSeasonName() : "nowhere"; }
};

TEST_F(MainMenu, BeginsAtOnceWhereThereIsNoOldGame) {
    EXPECT_FALSE(stage["Go on"].Active());
    EXPECT_FALSE(stage["Seasons"].Active());
    menu.OnClickNewGame();
    EXPECT_FALSE(Asks());
    EXPECT_FALSE(stage["Buttons"].Active());
    EXPECT_EQ(GoesTo(), "nowhere");
    // The scene also holds Head itself, the pattern named in prbNewGameHead, so the last one found
    // is taken. The season is entered when the opening ends, not at the click.
    engine::world.FindAll<GameFlow::UINewGameHead>().back()->CallEnd();
    EXPECT_EQ(GoesTo(), "Spring");
    EXPECT_TRUE(Way().HasGameData());
}

TEST_F(MainMenu, ComesBackForWhoeverIsLoggedOutDuringTheOpening) {
    menu.OnClickNewGame();
    auto opening = engine::world.FindAll<GameFlow::UINewGameHead>().back();
    GameFlow::GameUserManager::DoUserEvent(false, "");
    opening->CallEnd();
    EXPECT_EQ(GoesTo(), "nowhere");
    EXPECT_TRUE(stage["Buttons"].Active());
    // The handle tests false once its object is gone, so a cancelled opening does not stay in the
    // scene.
    EXPECT_FALSE(opening);
    GameFlow::GameUserManager::DoUserEnterGame();
    menu.OnClickNewGame();
    engine::world.FindAll<GameFlow::UINewGameHead>().back()->CallEnd();
    EXPECT_EQ(GoesTo(), "Spring");
}

TEST_F(MainMenu, AsksBeforeANewGameReplacesTheOldOne) {
    HavePlayed();
    EXPECT_TRUE(stage["Go on"].Active());
    menu.OnClickNewGame();
    EXPECT_TRUE(Asks());
    // Asking alone must erase nothing. The mark disappears with the answer below.
    EXPECT_TRUE(Here().IsMarkedItem("Bell"));
    Answer(true);
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
    stage.Step(0.25f, 4);
    EXPECT_FALSE(stage["Buttons"].Active()) << "they flash up before the story";
}

TEST_F(MainMenu, ExchangesTheProgressOfTwoSeasons) {
    Way().SeasonStep = 3;
    HavePlayed();
    auto light = [&](const char* name) { return stage.Get<engine::Graphic>(name).colour.r; };
    // A season that can be chosen has its full colour; one that cannot is shown at half
    // brightness.
    EXPECT_EQ(light("Summer"), 1);
    EXPECT_EQ(light("Fall"), 0.5f);
    // Index 2 is Fall, which is refused even though SeasonStep is 3.
    menu.OnClickSeason(2);
    EXPECT_FALSE(Asks()) << "nobody has drawn it yet";

    menu.OnClickSeason(1);
    EXPECT_TRUE(Asks());
    Answer(true);
    EXPECT_EQ(GoesTo(), "Summer");
    EXPECT_EQ(Way().GetLastSence(), Season::Summer);
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
    // The mark has left the open progress but not the game: Spring's kept copy brings it back, so
    // choosing Summer was an exchange and not a loss.
    SeasonData::instance().LoadToCur(Season::Spring);
    EXPECT_TRUE(Here().IsMarkedItem("Bell"));
}

TEST_F(MainMenu, BeginsASeasonOfWhichNothingIsKeptWithItsFirstTerm) {
    StatisticsData::instance().ClearAllSeasons = 1;
    Way().SetLastSence(Season::Summer);
    // An index left over from an earlier visit. With nothing kept to go with it, the season must
    // start at its preface instead of at 3.
    Way().SetTipIndex("Summer", 3);
    DynamicManager::NewPlayerData();
    menu.OnClickSeason(1);
    EXPECT_TRUE(Asks());
    Answer(true);
    EXPECT_EQ(GoesTo(), "Summer");
    EXPECT_EQ(Way().GetFlowIndex("Summer"), FlowData::Preface_);
}

TEST_F(MainMenu, BeginsASeasonWithItsFirstTermWhereWhatWasKeptIsDamaged) {
    StatisticsData::instance().ClearAllSeasons = 1;
    Way().SetTipIndex("Summer", 3);
    HavePlayed();
    // Text that cannot be read as progress. The season then begins like one without a kept copy,
    // and the failure is reported exactly once.
    SeasonData::instance().SetData(ED_SeasonData::Summer, "torn");
    menu.OnClickSeason(1);
    EXPECT_TRUE(Asks());
    Answer(true);
    EXPECT_EQ(Way().GetFlowIndex("Summer"), FlowData::Preface_);
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

TEST_F(MainMenu, BringsBackWhoeverStandsInASeasonThatIsClosed) {
    HavePlayed();
    // Puts Bell away with Spring before the open progress is cleared, so it can come back only
    // from that copy.
    SeasonData::instance().SaveCurSeason();
    Here().ClearData();
    Here().MarkItem("Snowman", 1);
    Way().SetLastSence(Season::Winter);
    menu.OnClickContinueGame();
    EXPECT_EQ(GoesTo(), "Spring");
    EXPECT_EQ(Way().GetLastSence(), Season::Spring);
    EXPECT_TRUE(Here().IsMarkedItem("Bell"));
    // Being brought back to Spring must not cost what was done in Winter: that progress was put
    // away on the way.
    SeasonData::instance().LoadToCur(Season::Winter);
    EXPECT_TRUE(Here().IsMarkedItem("Snowman"));
}

TEST_F(MainMenu, GoesOnWithProgressOfASeasonThatItDoesNotKnow) {
    HavePlayed();
    Way().SetTipIndex("Spring", 5);
    auto record = Way().SaveData();
    // 20 is the exact length of the text searched for: 11 characters for the quoted key, 1 for the
    // colon, 8 for the quoted value. If the text is not found, replace throws, so a changed format
    // of the record cannot pass unnoticed.
    record.replace(record.find(R"("LastScene":"Spring")"), 20, R"("LastScene":"LateSpring")");
    Way().LoadData(record);
    menu.OnClickContinueGame();
    EXPECT_EQ(GoesTo(), "Spring");
    EXPECT_TRUE(Here().IsMarkedItem("Bell"));
}

TEST_F(MainMenu, HasNothingToGoOnWithOnceTheStoryIsErased) {
    HavePlayed();
    SeasonData::instance().SaveCurSeason();
    // The panel is added to the menu's own object just for this call. Both the open progress and
    // the kept copy of Spring must be gone afterwards.
    stage["Menu"].Add<UIClearPanel>().OnClickClear();
    EXPECT_FALSE(stage["Go on"].Active());
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
    EXPECT_FALSE(SeasonData::instance().HasData(Season::Spring));
}

TEST_F(MainMenu, BeginsASeasonAnew) {
    HavePlayed();
    menu.OnClickSeason(0);
    EXPECT_TRUE(Asks());
    // No does not mean cancel here. It enters the season all the same, but drops its open progress
    // and its kept copy.
    Answer(false);
    EXPECT_EQ(GoesTo(), "Spring");
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
    EXPECT_EQ(Way().GetFlowIndex("Spring"), FlowData::Preface_);
    EXPECT_FALSE(SeasonData::instance().HasData(Season::Spring));
}

TEST_F(MainMenu, LeadsKeysBackToTheButtonTheyCameFrom) {
    Way().SeasonStep = 3;
    HavePlayed();
    stage.Keyboard().Press("enter");
    stage.Step();
    menu.OnClickToSecondButtons();
    menu.OnClickToFirstButtons();
    // The second row is reached through the button Seasons, so this is where the selection belongs
    // after coming back, not on the first button of the row.
    EXPECT_EQ(engine::Selection::Current()->name, "Seasons");
}

/// A hand that rests on the gamepad while the curtain opens changes nothing.
TEST(MenuRow, GoesNowhereBeforeItIsSeen) {
    Stage stage("MainMenu");
    stage.Pad().Press("dpad/right");
    // Held for 1.2 seconds and watched for another second after its release. Neither the language
    // nor the selection may have moved.
    stage.Step(0.05f, 24);
    stage.Pad().Release("dpad/right");
    stage.Step(0.05f, 20);
    EXPECT_TRUE(QvSystem::StaticLanguage::IsEn());
    EXPECT_EQ(engine::Selection::Current()->name, "New game");
}

/// In the real menu, for keys and gamepad.
TEST(MenuRow, ChangesTheLanguageSidewaysAndEndsAtQuit) {
    for (bool byPad : {false, true}) {
        Stage stage("MainMenu");
        // Five seconds, so that the menu has opened and takes input.
        stage.Step(0.25f, 20);
        auto push = [&](const std::string& way) {
            auto buttons = byPad ? stage.Pad() : stage.Keyboard();
            // The two devices name their keys differently: "right" becomes "dpad/right" on the
            // gamepad and "rightArrow" on the keyboard.
            auto name = byPad ? "dpad/" + way : way + "Arrow";
            buttons.Press(name);
            stage.Step(0.05f);
            buttons.Release(name);
            // Six more frames, 0.3 seconds, let the selection settle before its name is read.
            stage.Step(0.05f, 6);
            return engine::Selection::Current()->name;
        };
        push("right");
        engine::Selection::Select(stage["Language"]);
        // Sideways on this button changes the language and keeps the selection. Right and then
        // left lead to Chinese and back to English.
        EXPECT_EQ(push("right"), "Language");
        EXPECT_TRUE(QvSystem::StaticLanguage::IsCn());
        EXPECT_EQ(push("left"), "Language");
        EXPECT_TRUE(QvSystem::StaticLanguage::IsEn());
        EXPECT_EQ(push("down"), "New game");
        engine::Selection::Select(stage["Quit"]);
        // Quit is the end of the row, so a push to the right stays there.
        EXPECT_EQ(push("right"), "Quit");
        EXPECT_EQ(push("up"), "Language");
    }
}

// Builds the panel as text, with a button and a piece of progress for each of the 24 terms. Just
// the eighth has real progress, one Lotus and a tip index of 1; the others are empty strings. That
// progress is itself an object written inside a string, so its quotes keep their backslashes for
// the outer text.
struct SolarTerms : MainMenu {
    SolarTerms() {
        std::string items, buttons, nothing;
        for (int i = 1; i <= 24; i++) {
            const char* comma = i == 1 ? "" : ", ";
            items += fmt::format("{}\"Term {}\"", comma, i);
            buttons += fmt::format(R"({}{{"name": "Term {}", "parts": ["GameFlow.UITermsItem"]}})", comma, i);
            nothing +=
                fmt::format(R"({}"{}")", comma, i == 8 ? R"({\"DictMark\": \"Lotus:1\", \"TipIndex\": \"1\"})" : "");
        }
        EXPECT_TRUE(engine::ReadObjects("Terms",
                                        fmt::format(R"([{{"name": "Terms", "parts": [
            "engine.UIRect", "QvTool.UIPopupWindowPanel", {{"GameFlow.UITermsPanel": {{
                "items": [{}], "collectionDatas": [{}], "prbTipPC": "popups/question.template"}}}}], "children": [{}]}}])",
                                                    items, nothing, buttons),
                                        engine::world.ActiveScene()));
        // Placed among the popup windows, so that the panel can be opened and closed as one of
        // them.
        stage["Terms"].SetParent(&stage["Windows"]);
    }
};

TEST_F(SolarTerms, BeginWithAProgressOfTheirOwn) {
    // Opens the terms up to the eighth, which makes Term 9 the first locked one.
    Way().SolarTermsStep = 8;
    HavePlayed();
    auto choose = [&](const char* term) {
        stage.Get<GameFlow::UITermsItem>(term).OnClick();
        stage.Step(0.25f, 4);
    };
    UIPopupWindowCtrl::OpenDialogByWindow(stage["Terms"]);
    choose("Term 9");
    EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(stage["Terms"])) << "it is still locked";
    choose("Term 8");
    stage.Keyboard().Press("enter");
    stage.Step();
    // Here no does cancel: the question closes and the panel is the current window again.
    Answer(false);
    stage.Step(0.25f, 5);
    EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(stage["Terms"]));
    EXPECT_EQ(engine::Selection::Current()->name, "Term 8") << "keys go on from there";
    choose("Term 8");
    Answer(true);
    // With six terms to a season, the eighth is the second of Summer.
    EXPECT_EQ(GoesTo(), "Summer");
    stage.Step();
    // What follows is read afresh and no longer from memory, so the new progress has to be saved
    // by now.
    engine::store.Forget();  // what a kill right now leaves
    QvTool::LocalTools::ForgetAll();
    EXPECT_EQ(Way().GetLastSence(), Season::Summer);
    EXPECT_TRUE(Here().IsMarkedItem("Lotus"));
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
}

TEST_F(SolarTerms, KeepTheFacesOfTheNeighbours) {
    HavePlayed();
    auto faces = [] { return Here().GetPuzzleIndexs("Women", 9); };
    auto inSpring = faces();
    auto& terms = stage.Get<GameFlow::UITermsPanel>("Terms");
    // Counts from zero, so 7 is Term 8, the one with progress.
    EXPECT_TRUE(terms.LoadData(7));
    auto inSummer = faces();
    EXPECT_NE(inSummer, inSpring) << "other people live there";
    EXPECT_TRUE(terms.LoadData(7));
    // Loading the term a second time must not draw new faces.
    EXPECT_EQ(faces(), inSummer);
}

/// The last view of the season may have been from far away.
TEST_F(SolarTerms, BeginAsNearAsTheirSeason) {
    auto& terms = stage.Get<GameFlow::UITermsPanel>("Terms");
    // The real progress of the terms replaces the nearly empty texts of the fixture, since the
    // zoom to be checked comes from there.
    terms.collectionDatas = engine::LoadTemplate("menu/terms.template")->Get<GameFlow::UITermsPanel>()->collectionDatas;
    Way().SetCameraZoom(12);
    for (int term = 0; term < 6; term++) {
        EXPECT_TRUE(terms.LoadData(term));
        EXPECT_EQ(Way().GetCameraZoom(), 0) << "of term " << term;
    }
}
