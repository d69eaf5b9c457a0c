#include "front_end/main_menu.h"

#include "engine/data/store.h"
#include "engine/ui/canvas.h"
#include "engine/ui/selection.h"
#include "front_end/scene_loader.h"
#include "front_end/terms_panel.h"
#include "input/input_mode.h"
#include "progress/collection_data.h"
#include "progress/season_data.h"
#include "progress/statistics_data.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"

using GameFlow::UIMainMenu, QvTool::UIPopupWindowCtrl;

/// A menu without pictures. Autumn is open to the player, but nobody has drawn it yet.
struct MainMenu : testing::Test {
    static constexpr const char* question = R"({"name": "Question", "parts": [
        "QvTool.UIPopupWindowPanel", "QvSystem.UICommonPopupPanel"]})";
    Content content{{"GlobalParams.asset.json", R"({"GlobalParams": {"intParams": [["LoadingManagerLog", 0]],
                        "stringParams": [["Spring", "Spring"], ["Summer", "Summer"], ["Fall", "Fall"],
                                         ["Winter", "Winter"]]}})"},
                    {"question.template.json", question},
                    {"head.template.json", R"({"name": "Head", "parts": ["GameFlow.UINewGameHead"]})"},
                    {"scenes/Spring.scene.json", R"([{"name": "Village"}])"},
                    {"scenes/Summer.scene.json", R"([{"name": "Shore"}])"}};
    Stage stage;
    UIMainMenu* menu = nullptr;

    void Open() {
        engine::ReadObjects("the menu", R"([
            {"name": "Windows", "parts": ["QvTool.UIPopupWindowCtrl"]},
            {"name": "Menu", "parts": [{"GameFlow.UIMainMenu": {
                "goParentButtons": "Buttons", "btnNewName": "New", "btnContinue": "Go on", "btnSeasonSelect": "Seasons",
                "btnsSeasonSelect": ["Spring", "Summer", "Fall", "Winter"], "tapOpenCommonPanel": "New",
                "pnlLoadSeasonTipPC": "question.template", "prbNewGameHead": "head.template"}}]},
            {"name": "Buttons", "parts": ["engine.Canvas"], "children": [
                {"name": "New", "parts": ["engine.Image", "engine.Button", {"QvSystem.TapOpenCommonPopupPanel": {
                    "prefabPanel": "question.template", "eventOnOk": [{"on": "Menu", "call": "OnClickNewGameOK"}]}}]},
                {"name": "Go on", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Seasons", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Spring", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Summer", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Fall", "parts": ["engine.Image", "engine.Button"]},
                {"name": "Winter", "parts": ["engine.Image", "engine.Button"]}]}])",
                            engine::world.ActiveScene());
        stage.Step();
        menu = &stage.Get<UIMainMenu>("Menu");
    }
    bool Asks() {
        stage.Step(0.25f, 2);
        return UIPopupWindowCtrl::HasWindow();
    }
    void Answer(bool yes) {
        auto& asked = stage.Get<QvSystem::UICommonPopupPanel>("Question");
        yes ? asked.OnClickOK() : asked.OnClickCannel();
    }
    std::string Arrives() {
        for (int frame = 0; frame < 60; frame++) {
            stage.Step();
            for (auto* place : {"Village", "Shore"})
                if (engine::world.FindObject(place)) return place;
        }
        return "nowhere";
    }
};

static CollectionData& Here() { return CollectionData::instance(); }
static FlowData& Way() { return FlowData::instance(); }

TEST_F(MainMenu, BeginsANewGameAndAsksWhereThereIsAnOldOne) {
    Open();
    EXPECT_FALSE(stage["Go on"].Active());
    menu->OnClickNewGame();
    EXPECT_FALSE(Asks());
    EXPECT_FALSE(stage["Buttons"].Active());
    stage.Get<GameFlow::UINewGameHead>("Head").CallEnd();
    EXPECT_EQ(Arrives(), "Village");
    Here().MarkItem("Bell", 1);

    Open();
    EXPECT_TRUE(stage["Go on"].Active());
    menu->OnClickNewGame();
    EXPECT_TRUE(Asks());
    EXPECT_TRUE(Here().IsMarkedItem("Bell"));
    Answer(true);
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
    stage.Step(0.25f, 4);
    EXPECT_FALSE(stage["Buttons"].Active()) << "they flash up before the story";
}

TEST_F(MainMenu, ChangesSeasonsAndKeepsWhatWasDoneInEach) {
    Way().SetLastSence(Season::Spring);
    Way().SeasonStep = 3;
    Here().MarkItem("Bell", 1);
    Open();
    auto light = [&](const char* name) { return stage.Get<engine::Graphic>(name).colour.r; };
    EXPECT_EQ(light("Summer"), 1);
    EXPECT_EQ(light("Fall"), 0.5f);
    menu->OnClickSeason(2);
    EXPECT_FALSE(Asks()) << "nobody has drawn it yet";

    menu->OnClickSeason(1);
    EXPECT_TRUE(Asks());
    Answer(true);
    Answer(false);  // a second press while it goes
    EXPECT_EQ(Arrives(), "Shore");
    EXPECT_EQ(Way().GetLastSence(), Season::Summer);
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
    Here().MarkItem("Shell", 1);

    Open();
    menu->OnClickSeason(0);
    EXPECT_TRUE(Asks());
    Answer(true);
    EXPECT_EQ(Arrives(), "Village");
    EXPECT_TRUE(Here().IsMarkedItem("Bell"));

    Open();
    menu->OnClickSeason(0);
    EXPECT_TRUE(Asks());
    Answer(false);
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
    EXPECT_EQ(Way().GetFlowIndex("Spring"), FlowData::Preface_);
    EXPECT_TRUE(SeasonData::instance().HasData(Season::Summer));
}

TEST_F(MainMenu, LeadsToASolarTermWithItsOwnProgress) {
    Way().SetLastSence(Season::Spring);
    Way().SolarTermsStep = 8;
    Here().MarkItem("Bell", 1);
    Open();
    engine::ReadObjects("the terms",
                        R"([{"name": "Terms", "parts": ["QvTool.UIPopupWindowPanel", {"GameFlow.UITermsPanel": {
        "items": ["T1", "T2", "T3", "T4", "T5", "T6", "T7", "T8", "T9"], "prbTipPC": "question.template",
        "collectionDatas": ["", "", "", "", "", "", "", "{\"DictMark\": \"Lotus:1\", \"TipIndex\": \"1\"}"]}}],
        "children": [{"name": "T1", "parts": ["GameFlow.UITermsItem"]}, {"name": "T2", "parts": ["GameFlow.UITermsItem"]},
                     {"name": "T3", "parts": ["GameFlow.UITermsItem"]}, {"name": "T4", "parts": ["GameFlow.UITermsItem"]},
                     {"name": "T5", "parts": ["GameFlow.UITermsItem"]}, {"name": "T6", "parts": ["GameFlow.UITermsItem"]},
                     {"name": "T7", "parts": ["GameFlow.UITermsItem"]}, {"name": "T8", "parts": ["GameFlow.UITermsItem"]},
                     {"name": "T9", "parts": ["GameFlow.UITermsItem"]}]}])",
                        engine::world.ActiveScene());
    auto choose = [&](const char* term) { stage.Get<GameFlow::UITermsItem>(term).OnClick(); };
    UIPopupWindowCtrl::OpenDialogByWindow(stage["Terms"]);
    stage.Step();
    choose("T9");
    EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(stage["Terms"])) << "it is still locked";
    choose("T8");
    stage.Step();
    Answer(false);
    stage.Step(0.25f, 5);
    EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(stage["Terms"]));
    choose("T8");
    stage.Step();
    Answer(true);
    EXPECT_EQ(Arrives(), "Shore");
    engine::store.Forget();  // what a kill right now leaves
    QvTool::LocalTools::ForgetAll();
    EXPECT_EQ(Way().GetLastSence(), Season::Summer);
    EXPECT_TRUE(Here().IsMarkedItem("Lotus"));
    EXPECT_FALSE(Here().IsMarkedItem("Bell"));
}
