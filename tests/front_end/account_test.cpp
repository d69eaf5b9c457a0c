/*
 * Starts the account code from an account.json written for the test and compares what it
 * announces, keeps and shows. AccountGame writes the file, listens to three events and only then
 * loads the manager; MenuOfPlayer adds the main menu on top and presses its buttons. Time passes
 * by stepping the stage in quarter seconds. FaultyAccount takes the place of the platform's
 * service where a test needs one exact answer.
 */
#include "front_end/account.h"

#include <fstream>

#include "engine/data/files.h"
#include "engine/data/scenes.h"
#include "engine/data/store.h"
#include "engine/reset.h"
#include "engine/time/posted.h"
#include "front_end/account_panels.h"
#include "front_end/main_menu.h"
#include "front_end/scene_loader.h"
#include "scene_play/game_elements.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"
#include "ui/toasts.h"

using GameFlow::GameUserManager, GameFlow::StoreSDKManager, QvTool::UIPopupWindowCtrl;

/// The game of a player with such settings, and what menus hear of him: "login", "enter", "logout".
struct AccountGame {
    Stage stage;
    std::vector<std::string> heard;

    explicit AccountGame(const std::string& settings) {
        std::filesystem::create_directories(engine::dataFolder);
        // The stream is a temporary, so the file is written and closed at the end of this line,
        // before Start reads it. The text goes in as it stands, broken or not.
        std::ofstream(engine::dataFolder / "account.json") << settings;
        Start();
    }
    void Restart() {
        // Flushed before the reset, so that a log-in or log-out kept in the store lasts into the
        // next run. The settings file stays as it was, and heard is not emptied.
        engine::store.Flush();
        engine::ResetAll();
        engine::world.SetActiveScene(engine::world.NewScene("Next"));
        Start();
    }
    static StoreSDKManager& Manager() { return *StoreSDKManager::instance(); }

private:
    void Start() {
        // The listeners come before Load, or a log-in told during the start would be missed.
        for (auto& [event, name] :
             {std::pair(&GameUserManager::onUserLogin, "login"), std::pair(&GameUserManager::onUserEnter, "enter"),
              std::pair(&GameUserManager::onUserLogout, "logout")})
            event->Add({}, [this, name] { heard.push_back(name); });
        StoreSDKManager::Load();
        stage.Step(0.25f, 2);
    }
};
using Words = std::vector<std::string>;

TEST(Account, TellsOfThePlayerByHisAge) {
    // The list heard is compared half a second after the start and heardLater four seconds on;
    // nothing is emptied between, so the second holds the first too. With the answers 1001 and
    // then 500, login grows to login, enter, while 9002 ends in logout and an empty id.
    struct Case {
        const char* settings;
        int loginData;
        Words heard, heardLater;
        std::string id;
    };
    for (auto& [settings, loginData, first, later, id] :
         std::vector<Case>{{R"({"isLoggedIn": false, "user": {"id": "made-up"}, "age": 30})", -1, {}, {}, ""},
                           {R"({"user": {"id": "made-up"}, "age": 18})", 1, {"enter"}, {"enter"}, "made-up"},
                           {R"({"user": {"id": "made-up"}, "answers": [[1001, 1], [500, 1]]})",
                            1,
                            {"login"},
                            {"login", "enter"},
                            "made-up"},
                           {R"({"user": {"id": "made-up"}, "age": 12})", 1, {"login"}, {"login"}, "made-up"},
                           {R"({"user": {"id": "made-up"}})", 1, {"enter"}, {"enter"}, "made-up"},
                           {R"({"StorePage": "https://a.b"})", 1, {"enter"}, {"enter"}, "player"},
                           {R"({"user": {"id": "made-up"}, "age": 12, "answers": [[9002, 1]]})",
                            0,
                            {"login"},
                            {"login", "logout"},
                            ""}}) {
        SCOPED_TRACE(settings);
        AccountGame game(settings);
        EXPECT_EQ(game.heard, first);
        game.stage.Step(0.25f, 16);
        EXPECT_EQ(game.heard, later);
        EXPECT_EQ(GameUserManager::isEnter, !later.empty() && later.back() == "enter");
        EXPECT_EQ(GameUserManager::CurUserId(), id);
        // The default of -1 tells a key that was never stored from the 0 kept after a log-out.
        EXPECT_EQ(engine::store.GetInt("LoginData", -1), loginData);
    }
}

TEST(Account, RemembersWhoHasLoggedOut) {
    AccountGame game(R"({"user": {"id": "made-up"}, "age": 30, "logins": ["none", "Closed."]})");
    // The second call finds nobody to log out, so just one logout is heard.
    game.Manager().Logout();
    game.Manager().Logout();
    game.stage.Step(0.25f, 3);
    EXPECT_EQ(game.heard, (Words{"enter", "logout"}));
    game.Restart();
    EXPECT_FALSE(game.Manager().HasUser());

    Words failed;
    // The tries use up the logins in turn: "none" fails with User Get Failed, "Closed." fails with
    // its own words, and the third finds the list at its end and succeeds. So only two failures
    // are kept.
    for (int i = 0; i < 3; i++) {
        game.Manager().LoginToStorePlatform({}, [&](auto& why) { failed.push_back(why); });
        game.stage.Step(0.25f, 2);
    }
    EXPECT_EQ(failed, (Words{"User Get Failed", "Closed."}));
    EXPECT_TRUE(GameUserManager::isEnter);
    game.Restart();
    EXPECT_TRUE(game.Manager().HasUser());
}

TEST(Account, OfADamagedFileLogsNobodyInAndTellsNothingOfIt) {
    // An unclosed brace, an age of the wrong type and an unknown key. Each must give exactly one
    // error, even with a log-in tried afterwards, and no line of the log may quote the file.
    for (auto* settings : {R"({"user": {"id": "made-up"}, "age": 30)",
                           R"({"user": {"id": "made-up"}, "age": "made-up"})", R"({"made-up": 1})"}) {
        AccountGame game(settings);
        game.Manager().LoginToStorePlatform({}, {});
        game.stage.Step(0.25f, 2);
        EXPECT_FALSE(game.Manager().HasUser() || GameUserManager::isEnter);
        EXPECT_EQ(game.stage.TakeErrors().size(), 1);
        for (auto& line : game.stage.TakeLog()) EXPECT_EQ(line.find("made-up"), line.npos) << line;
    }
}

/// A platform that can't restore a log-in, or only once.
struct FaultyAccount : GameFlow::AccountService {
    GameFlow::LoginAnswer answer;
    int& asked;
    FaultyAccount(GameFlow::LoginAnswer how, int& count) : answer(std::move(how)), asked(count) {}
    void AskUser(Answer tell) override {
        asked++;
        // Posted instead of told at once, so that a second asker can come while the first still
        // waits. Callback and answer are copied, so the posted call doesn't need this object.
        engine::Post([tell, how = answer] { tell(how); });
    }
    void Login(Answer) override {}
    void Logout(std::function<void()>) override {}
    void AskPicture(const std::string&, PictureAnswer) override {}
};

TEST(Account, AnswersAllWhoAskMeanwhileAtOnce) {
    using Answer = GameFlow::LoginAnswer;
    for (auto& [answer, expected] :
         std::vector<std::pair<Answer, std::string>>{{{GameFlow::PlatformUser{"made-up", "", ""}}, "++"},
                                                     {{}, "--"},
                                                     {{{}, Answer::Error{7, "made-up"}}, "--"}}) {
        Stage stage;
        int asked = 0;
        std::string told;
        GameFlow::Platform().account = std::make_unique<FaultyAccount>(answer, asked);
        // The failure callback goes first. Two signs in told, with the service asked once, show
        // that both callers got the same answer.
        for (int i = 0; i < 2; i++) StoreSDKManager::instance()->AsyncLogin([&] { told += '-'; }, [&] { told += '+'; });
        stage.Step(0.25f, 2);
        EXPECT_EQ(told, expected);
        EXPECT_EQ(asked, 1);
        for (auto& line : stage.TakeLog()) EXPECT_EQ(line.find("made-up"), line.npos) << line;
    }
}

/// The game's own menu.
struct MenuOfPlayer : AccountGame {
    explicit MenuOfPlayer(const std::string& settings) : AccountGame(settings) {
        engine::LoadScene("MainMenu", engine::LoadMode::Single);
        stage.Step(0.25f, 4);
    }
    std::string Face() {
        // Gives "loginmenu" if both are shown and nothing if neither is, so comparing with one
        // word also proves that the other is hidden.
        return std::string(stage["Login"].Active() ? "login" : "") + (stage["Menu"].Active() ? "menu" : "");
    }
    bool Answers(const char* button) { return stage.Get<engine::Button>(button).Answers(); }
    void Press(const char* button) {
        EXPECT_TRUE(Answers(button)) << button;
        stage.Get<engine::Button>(button).Press();
        stage.Step(0.25f, 2);
    }
};

TEST(AccountMenu, ShowsTheWayInUntilSomebodyHasTakenIt) {
    MenuOfPlayer menu(
        R"({"isLoggedIn": false, "user": {"id": "made-up"}, "logins": ["Closed."], "answers": [[500, 5]]})");
    EXPECT_EQ(menu.Face(), "login");
    // Reading the texts isn't enough: the button stays shut until Agreed is set further down.
    EXPECT_FALSE(menu.Answers("Log in"));
    menu.Press("User agreement");
    menu.Press("Privacy policy");
    EXPECT_TRUE(menu.stage["Privacy words"].ActiveInScene());
    EXPECT_FALSE(menu.stage["Agreement words"].Active());
    menu.Press("Read it");

    menu.stage.Get<engine::Toggle>("Agreed").Set(true);
    menu.Press("Log in");
    menu.stage.Step(0.25f, 4);
    EXPECT_EQ(menu.stage.Get<engine::Text>("Toast words").text, "Closed.");
    menu.Press("Log in");
    EXPECT_EQ(menu.Face(), "menu");

    // He may look around, but not play yet.
    EXPECT_FALSE(menu.Answers("New game"));
    // Called past the button, to show that the menu itself refuses as well and no head of a new
    // game appears.
    GameFlow::UIMainMenu::instance()->DoNewGame();
    EXPECT_TRUE(engine::world.FindAll<GameFlow::UINewGameHead>().empty());
    EXPECT_TRUE(menu.Answers("Settings and guide"));
    EXPECT_TRUE(menu.Answers("Account"));
    // Within these six seconds the pending answer lets him in.
    menu.stage.Step(0.25f, 24);
    EXPECT_TRUE(menu.Answers("New game"));
}

TEST(AccountMenu, IsWhereSomebodyIsWhoLogsOutInTheVillage) {
    MenuOfPlayer menu(R"({"user": {"id": "made-up", "nickname": "Mei"}, "age": 30})");
    EXPECT_EQ(menu.Face(), "menu");
    LoadingManager::instance()->SyncLoadScene(Season::Spring);
    menu.stage.Step(0.25f, 40);
    menu.stage.Mouse().Press({640, 300});
    menu.stage.Step().Mouse().Release();
    menu.stage.Step(0.25f, 40);
    EXPECT_TRUE(Journey::CurSceneIsSeason);
    UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate("menu/user.template"));
    menu.stage.Step(0.25f, 4);
    EXPECT_EQ(menu.stage.Get<engine::Text>("Player's name").text, "Mei");
    // Shown first, or the check after the log-out would hold without anything having been hidden.
    UIGameElement::Show();
    menu.Press("Log out");
    menu.Press("Go");
    EXPECT_FALSE(UIGameElement::GlobalStateIsShow) << "the next season begins with all bars over its prologue";
    menu.stage.Step(0.25f, 60);
    EXPECT_EQ(menu.Face(), "login");
}

TEST(AccountMenu, IsOnlyTheMenuForAPlayerWithoutSettings) {
    // Nothing writes an account.json here, so neither the log-in nor the account button shows, and
    // a new game can begin at once.
    Stage stage("MainMenu");
    stage.Step(0.25f, 4);
    EXPECT_TRUE(stage["Menu"].Active());
    EXPECT_FALSE(stage["Login"].Active() || stage["Account"].Active());
    EXPECT_TRUE(stage.Get<engine::Button>("New game").Answers());
}
