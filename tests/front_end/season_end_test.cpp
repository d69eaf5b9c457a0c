/*
 * Plays the end of a season, from the stone that takes the tokens to the window that leads on to
 * the next season. ComeTo builds a small scene, TapStone opens whichever window the stone has for
 * the player at that moment, and OpenEnd takes the short way to the last one. The outcome is read
 * from the singletons for collection, flow and saved seasons, which outlive the scene. A test that
 * plays two seasons therefore has to save, clear and destroy the first before it comes to the
 * second.
 */
#include "front_end/season_end.h"

#include "engine/data/scenes.h"
#include "front_end/main_menu.h"
#include "front_end/open_scene.h"
#include "front_end/symbol_stone.h"
#include "progress/season_data.h"
#include "progress/statistics_data.h"
#include "scene_play/game_elements.h"
#include "scene_play/item_bar.h"
#include "scene_play/scene_camera.h"
#include "tests/stage.h"
#include "tool_core/time/game_clock.h"
#include "ui/popup_windows.h"

using GameFlow::UIMainMenu, QvTool::UIPopupWindowCtrl;

/// A season that has nothing but its Symbol Stone. Summer is open; autumn has no scene yet.
struct SeasonsEnd : testing::Test {
    Stage stage;

    SeasonsEnd() { OpenSeason(Season::Summer); }

    // The current season and the stored last season are both set before the objects are read, so
    // that the parts begin in the right season. The three steps let them start before a test
    // touches them.
    void ComeTo(Season season) {
        QvTime::Load();
        FlowData::CurSeason = season;
        Way().SetLastSence(season);
        EXPECT_TRUE(engine::ReadObjects("season", R"([
            {"name": "Season", "children": [
                {"parts": ["QvTool.SoundManager"]},
                {"parts": ["FlowManager", "GameFlow.ItemManager"]},
                {"parts": ["engine.Camera", "RTS_Camera"]},
                {"name": "Stone", "parts": ["engine.BoxCollider", {"TapOpenStonePanel": {"prbPanel": "season/stone-window.template"}}]},
                {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
                    {"from": "season/status-display"}, {"from": "templates/popup-windows"}]}]}])",
                                        engine::world.ActiveScene()));
        stage.Step(0.05f, 3);
    }
    // Leaves a saved summer behind, with one marked item and tip index 3. The save must come
    // before ClearData, which empties the working copy; without that clearing, a later check for
    // the Lotus could pass though nothing had been loaded. The scene is destroyed so that ComeTo
    // doesn't put a second stone beside the first.
    void HavePlayedSummer() {
        ComeTo(Season::Summer);
        Here().MarkItem("Lotus", 1);
        Way().SetTipIndex(3);
        SeasonData::instance().SaveCurSeason();
        Here().ClearData();
        engine::world.Destroy(stage["Season"]);
        stage.Step();
    }
    // Gives the name of the current window, or an empty string when none is open.
    static std::string Window() {
        auto window = UIPopupWindowCtrl::CurrentWindow();
        return window ? window->object().name : "";
    }
    std::string TapStone() {
        stage.Get<TapOpenStonePanel>("Stone").OnPointerClick();
        stage.Step(0.05f, 12);
        return Window();
    }
    // A count of six is enough for the stone to open the season's end instead of its own window,
    // so the tests needn't lay the tokens one by one.
    GameFlow::UIFinishSeasonPanel& OpenEnd() {
        Here().SetCount(CountItem::CUR_TOKEN_DROP_KEY(), 6);
        EXPECT_EQ(TapStone(), "Season's end");
        return stage.Get<GameFlow::UIFinishSeasonPanel>("Season's end");
    }
    static CollectionData& Here() { return CollectionData::instance(); }
    static FlowData& Way() { return FlowData::instance(); }
    // CurSeason alone proves no journey, because ComeTo sets it too; it counts only while the menu
    // is busy.
    static std::string GoesTo() { return UIMainMenu::IsBusy() ? FlowData::CurSeasonName() : "nowhere"; }
};

TEST_F(SeasonsEnd, ComesWithTheSixthToken) {
    ComeTo(Season::Spring);
    static const char* tokens[]{"YaToken", "WaterToken", "FlashToken", "LeafToken", "FlowerToken", "FriendshipToken"};
    for (auto token : tokens) Here().AddItem(token);
    EXPECT_EQ(TapStone(), "Stone window");
    // Calls the hollow's own drop handler, so this test depends neither on dragging nor on the
    // item bar.
    auto lay = [&](int hollow) {
        stage.Get<Flow_OnDropItem>("Hollow " + std::to_string(hollow)).DoDropItem(true);
        stage.Step(0.05f);
    };
    // With five of six laid, closing and reopening the window must keep the five, and the stone
    // must still open its own window and not the season's end.
    for (int hollow = 1; hollow <= 5; hollow++) lay(hollow);
    UIPopupWindowCtrl::HideCurrent();
    stage.Step(0.05f, 12);
    EXPECT_EQ(TapStone(), "Stone window");
    EXPECT_TRUE(stage["Hollow 5/Token there"].Active());
    EXPECT_FALSE(stage["Hollow 6/Token there"].Active());

    // The sixth token finishes the flow and opens summer at once, but the windows follow later: 30
    // steps of 0.05 s, 1.5 s in all, must pass with the full stone still in sight.
    lay(6);
    EXPECT_TRUE(Way().IsFinishedFlow());
    EXPECT_TRUE(Way().CanSelectSeason(Season::Summer));
    stage.Step(0.05f, 30);
    EXPECT_EQ(Window(), "Stone window") << "nobody has seen it full";
    // The stone gets at most 40 steps, 2 s, to close, and the season's end may not be on top in
    // any of them. Once the stone is gone, two steps must be enough for the end to appear.
    for (int frame = 0; frame < 40 && stage["Stone window"].Active(); frame++) {
        EXPECT_NE(Window(), "Season's end") << "it lies over the stone";
        stage.Step(0.05f);
    }
    stage.Step(0.05f, 2);
    EXPECT_EQ(Window(), "Season's end");
}

TEST_F(SeasonsEnd, StoneTakesTheTokenThatIsBrought) {
    ComeTo(Season::Spring);
    for (auto token : {"YaToken", "WaterToken"})
        GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo(token), false);
    stage.Step(0.05f, 10);
    // The token is picked before the tap, so the tap itself has to carry it into the second
    // hollow. The first token is in the bag too, but nobody brought it, so its hollow stays empty.
    stage.Get<UIItemCtrl>("Item bar").ForceSelectItem("WaterToken");
    EXPECT_EQ(TapStone(), "Stone window");
    stage.Step(0.05f, 12);
    EXPECT_TRUE(stage["Hollow 2/Token there"].Active());
    EXPECT_FALSE(stage["Hollow 1/Token there"].Active());
    EXPECT_FALSE(UIItem::lastItem());
}

TEST_F(SeasonsEnd, StoneSaysNoToATokenInTheWrongHollow) {
    ComeTo(Season::Spring);
    GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo("WaterToken"), false);
    EXPECT_EQ(TapStone(), "Stone window");
    stage.Step(0.05f, 12);
    // Tells whether the hollow shook: it takes the greatest distance from the starting x over 20
    // steps, one second, and counts more than 1 as a shake. The token is selected anew on each
    // call, because a refusal also ends the selection.
    auto bring = [&](const std::string& hollow, bool byKeys = false) {
        stage.Get<UIItemCtrl>("Item bar").ForceSelectItem("WaterToken");
        stage.Step(0.05f, 10);
        float before = stage[hollow].Position().x, swing = 0;
        engine::PointerEvent enter;
        byKeys ? stage.Get<engine::Button>(hollow + "/Place for the keys").HandleSubmit(enter)
               : stage.Click(stage[hollow]);
        for (int frame = 0; frame < 20; frame++)
            swing = std::max(swing, std::abs(stage.Step(0.05f)[hollow].Position().x - before));
        return swing > 1;
    };
    for (bool byKeys : {false, true}) {
        EXPECT_TRUE(bring("Hollow 1", byKeys)) << "it doesn't shake";
        EXPECT_FALSE(UIItem::lastItem());
    }
    // The counter-check: in its own hollow the same token causes no shake and stays. It also shows
    // that two refusals haven't cost the player the token.
    EXPECT_FALSE(bring("Hollow 2"));
    EXPECT_TRUE(stage["Hollow 2/Token there"].Active());
}

TEST_F(SeasonsEnd, StoneIsOfferedTheTokensOfEachSeason) {
    ComeTo(Season::Spring);
    // Two token names of different form are tried, and the rake shows that not just any selected
    // thing counts as offered.
    for (auto [thing, isToken] : {std::pair("Rake", false), {"YaToken", true}, {"F_Token01", true}}) {
        GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo(thing), false);
        stage.Step(0.05f, 10);
        stage.Get<UIItemCtrl>("Item bar").ForceSelectItem(thing);
        EXPECT_EQ(stage.Get<TapOpenStonePanel>("Stone").IsOffered(), isToken) << thing;
    }
}

TEST_F(SeasonsEnd, DoesNotFollowThePlayerOutOfTheScene) {
    ComeTo(Season::Spring);
    TapStone();
    stage.Get<UIStonePanel_v2>("Stone window").OnFinished();
    // The scene goes between the finishing of the stone and the window that would follow, so
    // whatever was waiting may no longer open one.
    engine::world.Destroy(stage["Season"]);
    stage.Step(0.05f, 4);
    EXPECT_FALSE(UIPopupWindowCtrl::HasWindow());
}

TEST_F(SeasonsEnd, LeadsOnOnceHoweverOftenItIsPressed) {
    ComeTo(Season::Spring);
    Here().MarkItem("Bell", 1);
    // The save made on the way out must pick this position up: its x of 7 is compared below, after
    // spring has been loaded again.
    RTS_Camera::LastPos = {7, -3, -10};
    auto& end = OpenEnd();
    EXPECT_FALSE(stage["Goodbye"].ActiveInScene());
    // The bars are shown on purpose, so that finding them hidden afterwards is the work of the
    // step to the next season.
    UIGameElement::Show();
    // Three presses through two methods must count as one. The first already makes summer the
    // current season, so another that counted would set out from there.
    end.DoNextSeason();
    end.DoNextSeason();
    end.OnClickNext();
    EXPECT_EQ(GoesTo(), "Summer");
    EXPECT_EQ(Way().GetLastSence(), Season::Summer);
    EXPECT_FALSE(UIGameElement::GlobalStateIsShow) << "summer begins with all bars over its prologue";
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
    EXPECT_TRUE(Way().IsFirstEnter("Summer")) << "nobody tells its preface";
    EXPECT_FALSE(SeasonData::instance().HasData(Season::Summer));

    // The working copy has just been seen without the bell, so it can come back only from a save
    // of spring made while leaving.
    SeasonData::instance().LoadToCur(Season::Spring);
    EXPECT_TRUE(Here().IsMarkedItem("Bell"));
    EXPECT_EQ(Here().CameraPosX, 7) << "it reopens elsewhere";
}

TEST_F(SeasonsEnd, ChangesNothingWhereTheNextSeasonHasNoScene) {
    ComeTo(Season::Summer);
    Here().MarkItem("Bell", 1);
    // With nowhere to go, the press must leave the journey, the last season, the marked item and
    // the window as they are. A clearing of progress before the look for the next scene would lose
    // the bell.
    OpenEnd().DoNextSeason();
    EXPECT_EQ(GoesTo(), "nowhere");
    EXPECT_EQ(Way().GetLastSence(), Season::Summer);
    EXPECT_TRUE(Here().IsMarkedItem("Bell"));
    EXPECT_EQ(Window(), "Season's end");
    EXPECT_TRUE(stage["Goodbye"].ActiveInScene());
    EXPECT_FALSE(stage["To the next season"].ActiveInScene()) << "it invites to what isn't there";
}

TEST_F(SeasonsEnd, GoesOnWithASeasonThatWasPlayed) {
    HavePlayedSummer();
    ComeTo(Season::Spring);
    // Summer has a save this time, so the mark and index 3 must come from HavePlayedSummer, where
    // LeadsOnOnceHoweverOftenItIsPressed finds a fresh season.
    OpenEnd().DoNextSeason();
    EXPECT_TRUE(Here().IsMarkedItem("Lotus"));
    EXPECT_EQ(Way().GetFlowIndex("Summer"), 3);
}

TEST_F(SeasonsEnd, KeepsAFinishedWinterAfterWhichEachSeasonBeginsAnew) {
    HavePlayedSummer();
    ComeTo(Season::Winter);
    // Though this is already set, winter's end must show "On with the story" and not "Chosen
    // season". The spring further down, reached after ClearAllSeasons has become 1, shows the
    // reverse.
    Way().LastIsSelectSeason = 1;
    Here().MarkItem("Snowman", 1);
    OpenEnd();
    EXPECT_TRUE(stage["On with the story"].Active());
    EXPECT_FALSE(stage["Chosen season"].Active());
    EXPECT_EQ(StatisticsData::instance().ClearAllSeasons, 1);
    // Nobody has pressed anything in the end window, so opening it must have been enough to save
    // winter. The working copy is cleared first, and the snowman can then come only from that
    // save.
    engine::world.Destroy(stage["Season"]);
    stage.Step();
    Here().ClearData();
    SeasonData::instance().LoadToCur(Season::Winter);
    EXPECT_TRUE(Here().IsMarkedItem("Snowman"));

    ComeTo(Season::Spring);  // chosen from the menu
    auto& end = OpenEnd();
    EXPECT_FALSE(stage["On with the story"].Active());
    EXPECT_TRUE(stage["Chosen season"].Active());
    // Summer still had its save from HavePlayedSummer, yet now it begins anew: the Lotus is gone
    // and the index is back at Preface_ instead of 3.
    end.DoNextSeason();
    EXPECT_FALSE(Here().IsMarkedItem("Lotus"));
    EXPECT_EQ(Way().GetFlowIndex("Summer"), FlowData::Preface_);
}
