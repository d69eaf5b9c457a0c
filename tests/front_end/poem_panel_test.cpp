/*
 * Checks the title that announces a solar term and the panel that shows a poem. The title also
 * drives the story: showing a term moves the progress in FlowData on, and hiding or finishing it
 * is recorded there too. The poem panel is opened by a PoetryMono token, hands over its reward at
 * a click once it has unfolded, and closes at a later one. Season, language and the state of the
 * bars are shared static values, so the tests set the ones they depend on.
 */
#include "front_end/poem_panel.h"

#include "front_end/open_scene.h"
#include "front_end/solar_term_title.h"
#include "input/input_mode.h"
#include "localisation/language.h"
#include "progress/flow_data.h"
#include "scene_play/flow_manager.h"
#include "tests/stage.h"

using QvSystem::LanguageType, QvSystem::StaticLanguage;

TEST(SolarTermTitle, TakesTheStoryOn) {
    FlowData::CurSeason = Season::Summer;
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "season/term-title"}]},
                     {"parts": ["QvTool.SoundManager"]}])");
    FlowData::CurSeason = Season::Summer;
    StaticLanguage::SetLanguage(LanguageType::Cn);
    UIFlowTipCtrl::Show(3);  // before its first frame
    auto& progress = FlowData::instance();
    // Show counts the terms of a season from 1 and the flow index from 0, so 3 becomes 2. Over the
    // year, Summer follows the six terms of Spring: 6 + 3 = 9.
    EXPECT_EQ(progress.GetFlowIndex(), 2);
    EXPECT_EQ(progress.SolarTermsStep, 9);
    auto& title = *engine::world.Find<UIFlowTipCtrl>();
    EXPECT_TRUE(title.txtsWenzi[0]->text.ends_with("芒</color>")) << title.txtsWenzi[0]->text;
    stage.Step();

    // Lowered by hand, to see that showing the same term again does not ask for another save.
    FlowManager::needSaveScene = false;
    UIFlowTipCtrl::Show(3);
    EXPECT_FALSE(FlowManager::needSaveScene);
    // No new Show follows, so the title on display has to change its language by itself.
    StaticLanguage::SetLanguage(LanguageType::En);
    EXPECT_NE(title.txtEn->text.find("Grain in Ear"), std::string::npos);
    EXPECT_FALSE(title.txtsWenzi[0]->object().ActiveInScene());

    // A season has six terms. The number is refused with one error, and the progress stays where
    // it was.
    UIFlowTipCtrl::Show(7);  // the year's, not the season's
    EXPECT_EQ(progress.GetFlowIndex(), 2);
    EXPECT_EQ(stage.TakeErrors().size(), 1);

    UIFlowTipCtrl::Hide();
    EXPECT_TRUE(progress.IsHideTip());
    UIFlowTipCtrl::ShowFinish();
    EXPECT_TRUE(progress.IsFinishedFlow());
}

TEST(SolarTermTitle, ComesWithTheFirstTermOfASeasonAndNeverBack) {
    Stage stage;
    auto& progress = FlowData::instance();
    // The first visit finds no progress and starts at 0. The index 3 set at the end of that round
    // must survive the second opening, which shows that the first title does not come again.
    for (int reached : {0, 3}) {
        OpenScene("Summer");
        stage.Step(0.1f, 20);
        EXPECT_EQ(progress.GetFlowIndex(), reached);
        EXPECT_TRUE(stage["Book button"].Active());
        progress.SetTipIndex(3);
    }
}

TEST(SolarTermTitle, StepsBackAtATouchOrByItself) {
    for (bool touches : {true, false}) {
        SCOPED_TRACE(touches);
        FlowData::CurSeason = Season::Spring;
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "season/term-title"}]},
                         {"parts": ["QvTool.SoundManager"]}])");
        // Called for its effect: the manager that reads the touch has to exist before the mouse is
        // pressed.
        GameInput::GameInputManager::instance();
        UIGameElement::Show();
        stage.Step(0.1f, 3);
        UIFlowTipCtrl::Show(1);
        auto& title = stage.Get<engine::Machine>("Term");
        stage.Step(0.1f, 30);
        EXPECT_EQ(title.ActiveState(), "Read");
        if (touches) stage.Mouse().Press({100, 100});
        // One second after the touch the title has stepped back. Without a touch it is still being
        // read after these four seconds and steps back during the next five.
        stage.Step(0.1f, 10);
        EXPECT_EQ(title.ActiveState(), touches ? "Step back" : "Read");
        stage.Step(0.1f, 50);
        EXPECT_EQ(title.ActiveState(), "Step back");
    }
}

TEST(PoemPanel, IsFramedByTheBranchOfItsSeason) {
    for (auto [season, branch] : {std::pair(Season::Spring, "spring/branch"),
                                  {Season::Summer, "summer/branch"},
                                  {Season::Fall, "fall/branch"},
                                  {Season::Winter, "winter/branch"}}) {
        Stage stage(R"([{"from": "season/poem"}])");
        FlowData::CurSeason = season;
        // Activated after the season is set, because the branch is chosen by the season that holds
        // at that moment.
        stage["Term poem"].SetActive(true);
        EXPECT_EQ(stage.Get<engine::Image>("Upper branch").sprite->name, branch);
    }
}

TEST(PoemPanel, GivesItsTokenOnceItHasUnfolded) {
    Stage stage(R"([{"name": "Token", "parts": [{"PoetryMono": {"prbPanel": "season/poem.template"}}]},
                     {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/popup-windows"}]}])");
    StaticLanguage::SetLanguage(LanguageType::En);
    auto& token = stage.Get<PoetryMono>("Token");
    // The token has no poem yet, so no panel may be made.
    token.ShowPoetry();
    EXPECT_FALSE(PoetryMono::curPanel);

    token.poetryId = "Winter_5";
    token.ShowPoetry();
    auto& panel = *PoetryMono::curPanel;
    EXPECT_EQ(panel.txtEnCnPoetry->text, "旧雪未及消,\n新雪又拥户。\n");
    int taken = 0;
    panel.SetSprite(nullptr, [&] { taken++; });
    stage.Step();
    // Too early: the panel has had one frame and is still unfolding, so the click gives nothing.
    panel.OnClick();
    EXPECT_EQ(taken, 0);
    stage.Step(0.25f, 12);
    panel.OnClick();
    // A second click must not hand the token over twice.
    panel.OnClick();
    EXPECT_EQ(taken, 1);
    EXPECT_FALSE(panel.goToken->Active());

    // The year is over: the season's bars stay away, once.
    for (std::string id : {"Winter_5", "Spring_0"}) {
        token.poetryId = id;
        token.ShowPoetry();
        stage.Step(0.25f, 12);
        panel.OnClick();
        stage.Step(0.25f, 12);
        EXPECT_FALSE(panel.object().Active());
        EXPECT_EQ(UIGameElement::GlobalStateIsShow, id == "Spring_0");
    }
}
