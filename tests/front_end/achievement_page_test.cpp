/*
 * Lets achievements be reached and watches the two places that tell of them: the card that slides
 * into view and the page in the collection book. The fixture fixes the clock, loads the manager
 * and then the cards' controller, and steps once. Reach adds progress, stepping the stage brings
 * cards in and takes them away, and Card reads the name on the one in sight.
 */
#include "front_end/achievement_page.h"

#include "engine/data/assets.h"
#include "engine/render/screen_size.h"
#include "engine/text/text_sizes.h"
#include "engine/ui/pointers.h"
#include "front_end/achievement_cards.h"
#include "front_end/collection_book.h"
#include "front_end/status_display.h"
#include "localisation/language.h"
#include "tests/stage.h"
#include "tool_core/time/game_clock.h"
#include "ui/popup_windows.h"

using QvSystem::AchievementManager, QvSystem::UIAchievementItem, QvSystem::UIAchievementPanel,
    QvSystem::UIAchievementPopCtrl;

/// A canvas with windows, and the cards, as after the game's start.
struct AchievementPage : testing::Test {
    Stage stage{R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/popup-windows"}]}])"};
    AchievementPage() {
        // A fixed day, since the book prints the day on which something was reached. The function
        // is global, so the destructor takes it away again for later tests.
        engine::localTimeForTests = [] { return engine::Date{2024, 5, 12}.ToTicks(); };
        AchievementManager::Load();
        UIAchievementPopCtrl::Load();
        stage.Step();
    }
    ~AchievementPage() override { engine::localTimeForTests = {}; }

    static void Reach(std::string_view id) { AchievementManager::instance()->AddProgress(id); }
    std::string Card() {  ///< The name on the card, while any of it is in sight.
        auto& card = stage["Achievement card/Card"];
        // Compared with a marker in the scene: a card counts as in sight from its first bit of
        // movement until it is back on exactly that spot.
        bool isOut = card.LocalPosition() == stage["Card out of sight"].LocalPosition();
        return isOut ? "" : stage.Get<engine::Text>("Achievement card/Card/Its name").text;
    }
};

TEST_F(AchievementPage, ComesAsOneCardAfterAnother) {
    for (auto id : {"MainQuestS", "CrewMembers", "Fall3"}) Reach(id);
    std::string seen;
    // Looks ten times a second for ten seconds. A card is seen in many looks, so its name is added
    // only if it isn't the last one already; a card out of sight adds nothing.
    for (int tenth = 0; tenth < 100; tenth++) {
        stage.Step(1 / 60.0f, 6);
        if (auto name = Card(); !seen.ends_with(name + ".") || name.empty()) seen += name.empty() ? "" : name + ".";
    }
    EXPECT_EQ(seen, "Spring's Friend.Stayed to the End.Little White Flags.");

    engine::world.Destroy(stage["Sound"]);  // as between two scenes
    Reach("Fall6");
    stage.Step(0.25f, 4);
    // Ten seconds with the game's clock stopped must leave the card where it is; its time runs on
    // once the scale is back at 1.
    QvTime::SetTimeScale(0);
    stage.Step(0.25f, 40);
    EXPECT_EQ(Card(), "Persimmons, Please");
    QvTime::SetTimeScale(1);
    stage.Step(0.25f, 8);
    EXPECT_EQ(Card(), "");
}

TEST_F(AchievementPage, HasRoomForAllWords) {
    auto book = QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(
        engine::LoadTemplate("season/book.template")->Get<GameFlow::UICollectionPanel>());
    book->OpenAchievement();
    for (auto language : QvSystem::StaticLanguage::AllLanguage())
        for (int season = 0; season <= 4; season++) {
            QvSystem::StaticLanguage::SetLanguage(language);
            UIAchievementPanel::lastInstance->OnClickTab(season);
            stage.Step(0.25f, 2);
            for (auto& text : book->object().GetAllBelow<engine::Text>())
                if (text->object().ActiveInScene()) EXPECT_TRUE(IsWhole(*text)) << text->text;
        }

    Reach("MainQuestS");
    stage.Step();
    auto& card = stage.Get<QvSystem::UIAchievementPopItem>("Achievement card");
    for (auto language : QvSystem::StaticLanguage::AllLanguage())
        for (auto& info : *AchievementManager::GetInfos()) {
            QvSystem::StaticLanguage::SetLanguage(language);
            // Puts each achievement's words on the one card directly, without waiting for its turn
            // to slide in.
            card.Refresh(info.get());
            for (auto& text : card.object().GetAllBelow<engine::Text>()) EXPECT_TRUE(IsWhole(*text)) << text->text;
        }
}

TEST_F(AchievementPage, LeavesTheTitleAndTheSealOfAWonPuzzleInSight) {
    QvTools::AddGameObj(&stage["Canvas"], engine::LoadTemplate("puzzles/flip/panel.template"));
    auto place = [&](auto name) { return stage.Get<engine::UIRect>(name).Corners(); };
    Reach("SideQuestS");
    stage.Step(0.25f, 4);
    for (float width : {1440, 1920, 2400}) {
        engine::screenSize = {width, 1080};
        stage.Step();
        auto card = place("Achievement card/Card");
        EXPECT_GE(card[0].x, 0);
        // Corner 0 is the lower left one and corner 2 the upper right, so the card must end either
        // left of the thing or below it.
        for (auto name : {"Page/Title", "Shown/Seal"})
            EXPECT_TRUE(card[2].x < place(name)[0].x || card[2].y < place(name)[0].y) << name << " at " << width;
    }
    // Shared by all tests, so the usual size is put back.
    engine::screenSize = {1920, 1080};
}

TEST_F(AchievementPage, MayShowAllCardsAtOnce) {
    auto& cards = *UIAchievementPopCtrl::instance;
    cards.allowMutiple = true;
    // Three cards at once, then one more after they have gone: the pool must serve again once it
    // was emptied.
    for (auto ids : {std::vector{"MainQuestS", "Fall3", "Fall6"}, {"Winter5"}}) {
        for (auto id : ids) Reach(id);
        stage.Step(0.25f, 4);
        EXPECT_EQ(cards.itemPool.GetActiveList().size(), ids.size());
        stage.Step(0.25f, 12);
        EXPECT_EQ(cards.itemPool.GetActiveList().size(), 0u);
    }
}

TEST_F(AchievementPage, LeavesTheNextCardItsTimeWhenOneIsSentAway) {
    for (auto id : {"MainQuestS", "Fall3"}) Reach(id);
    stage.Step(0.1f, 5);
    // Sent away after half a second. If its timer went on, it would take the second card out of
    // sight too early.
    stage.Get<QvSystem::UIAchievementPopItem>("Achievement card").Exit();
    stage.Step(0.1f, 28);  // the first one's own time is long over
    EXPECT_EQ(Card(), "Little White Flags");
    EXPECT_EQ(stage["Achievement card/Card"].LocalPosition(), stage["Card in sight"].LocalPosition());
}

TEST_F(AchievementPage, LetsClicksThroughUntilTheCardHasLainThere) {
    auto& card = stage["Achievement card/Card"];
    Reach("Fall3");
    stage.Step(0.1f, 6);
    // Asks for the position anew at each call, as the card moves in. After 0.6 seconds nothing
    // takes a click at its middle; after 0.9 the card does.
    auto meant = [&] { return engine::Front(card.Position().xy()).object; };
    EXPECT_FALSE(meant());
    stage.Step(0.1f, 3);
    EXPECT_TRUE(meant() && meant()->IsWithin(card));
}

TEST_F(AchievementPage, ShowsNoCardToAnotherPlayer) {
    for (auto id : {"MainQuestS", "Fall3"}) Reach(id);
    stage.Step(0.25f, 4);
    // The first card is out and the second still waits; changing the slot must do away with both.
    QvTool::LocalTools::SetSlot(2);
    stage.Step(0.25f, 12);
    EXPECT_EQ(Card(), "");
}

TEST_F(AchievementPage, ShowsOneSeasonAndTellsASecretOnceItIsReached) {
    auto book = QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(
        engine::LoadTemplate("season/book.template")->Get<GameFlow::UICollectionPanel>());
    book->OpenAchievement();
    stage.Step(0.25f, 4);
    auto& page = *book->panelAchievement;
    EXPECT_EQ(page.CurGroup(), 1);
    EXPECT_EQ(page.itemPool.GetActiveList().size(), 7u);
    page.OnClickNagetive();
    EXPECT_EQ(page.CurGroup(), 1);
    // Going back from group 1 led nowhere, while going down ends at group 0, which holds the
    // hidden achievement.
    for (int i = 0; i < 9; i++) book->OnDown();
    EXPECT_EQ(page.CurGroup(), 0);
    // The fourth entry is read next, so a shorter list must stop the test here.
    ASSERT_EQ(page.itemPool.GetActiveList().size(), 4u);

    auto& secret = *page.itemPool.GetItemSafe(3);
    EXPECT_EQ(secret.txtName->text, "Hidden Achievement");
    EXPECT_EQ(secret.txtDate->text, "");
    // No step follows: the open page must change its entry during this very call.
    Reach("CrewMembers");
    EXPECT_EQ(secret.txtName->text, "Stayed to the End");
    EXPECT_EQ(secret.txtDate->text, "2024-05-12");
    EXPECT_EQ(secret.imgIcon->sprite, engine::Load<engine::Sprite>("ui/clover"));
}

TEST_F(AchievementPage, TurnsToWhatATappedCardTells) {
    stage["Canvas"].Add<UIMainPanel>();
    auto book = QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(
        engine::LoadTemplate("season/book.template")->Get<GameFlow::UICollectionPanel>());
    book->OpenAchievement();
    for (auto [id, group] : {std::pair("Winter5", 4), {"CrewMembers", 0}}) {
        Reach(id);
        // After one second the card has lain there long enough to take a click; the two seconds at
        // the end clear it away for the next.
        stage.Step(0.25f, 4);
        stage.Click(stage["Achievement card/Card"]);
        EXPECT_EQ(book->panelAchievement->CurGroup(), group) << id;
        stage.Step(0.25f, 8);
    }
}
