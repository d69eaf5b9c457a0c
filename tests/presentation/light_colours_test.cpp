/*
 * Runs colour fades frame by frame and compares what they show with exact values. A change of the
 * scene's state or a direct call starts a fade, the stage moves time on by quarter seconds, and
 * the colour is then read from the material or from the main camera.
 */
#include "presentation/lights/light_colours.h"

#include "tests/content.h"
#include "tests/stage.h"

using engine::Colour, engine::LoadAsset, engine::Material, GameFlow::LightManager, GameFlow::MainCamSolidColorCtrl;

TEST(LightColours, SnowTakesTheTintOfTheNight) {
    Content content{{"white.material.json", "{}"}};
    Stage stage(R"([{"name": "Snow", "parts": ["GameFlow.LightManager", {"GameFlow.SnowMatCtrl": {"material": "white",
        "tableInfo": [{"state": "Daytime", "color": [1, 1, 1]}, {"state": "Nighttime", "color": [0, 0.5, 1]}]}}]}])");
    auto& light = stage.Get<LightManager>("Snow");
    auto material = stage.Get<GameFlow::SnowMatCtrl>("Snow").material;
    auto red = [&] { return material->GetColour("_Color").r; };

    light.SetSceneState(SceneState::Nighttime, 4, 0, "");
    // Red goes from 1 to 0 in four seconds: eight frames are two seconds and give 0.5, four more
    // give 0.25.
    stage.Step(0.25f, 8);
    EXPECT_EQ(red(), 0.5f);
    light.SetSceneState(SceneState::LightFlash, 0, 0, "");  // no row: the fade goes on
    stage.Step(0.25f, 4);
    EXPECT_EQ(red(), 0.25f);

    LightManager::ForceReset();  // nothing of the night is left in the asset, whatever was on its way
    stage.Step(0.25f, 8);
    EXPECT_EQ(red(), 1);
}

TEST(LightColours, TheSkyBehindAllFollowsTheLastRequest) {
    Stage stage(R"([{"name": "Camera", "tag": "MainCamera", "parts": [{"engine.Camera": {"clearColour": "#ffffff"}},
        {"GameFlow.MainCamSolidColorCtrl": {"fadeToDayTime": 4, "fadeToNightTime": 2, "colorDay": [1, 1, 0], "colorNight": [0, 0, 0]}},
        {"QvTool.MainCamSolidColorCtrl2": {"fadeToNightTime": 2, "gradientDayToNight": {
          "colours": [{"at": 0, "colour": [1, 1, 1]}, {"at": 0.5, "colour": [1, 0, 0]}, {"at": 1, "colour": [0, 0, 0]}]}}}]}])");
    auto& sky = stage.Get<MainCamSolidColorCtrl>("Camera");
    auto seen = [&] { return engine::Camera::Main()->clearColour; };

    // The day does not cancel the night that waits. Blue falls from 1 to 0 in four seconds, hence
    // 0.75 after one; at two seconds the night begins, and it is complete two seconds later, at
    // the sixteenth frame.
    sky.OnStateNightDelay(2);
    sky.OnStateDay();
    stage.Step(0.25f, 4);
    EXPECT_EQ(seen(), (Colour{1, 1, 0.75f, 1}));
    stage.Step(0.25f, 3);
    EXPECT_EQ(seen().r, 1);
    stage.Step(0.25f, 9);  // then the night took over
    EXPECT_EQ(seen(), (Colour{0, 0, 0, 1}));

    // A fade of no length shows at once, without a step.
    sky.FadeToColor({1, 1, 1, 1}, 0);
    EXPECT_EQ(seen(), Colour());
    stage.Get<QvTool::MainCamSolidColorCtrl2>("Camera").OnStateNight();
    // One of two seconds is the middle of the gradient: pure red, which a straight blend from
    // white to black would miss.
    stage.Step(0.25f, 4);
    EXPECT_EQ(seen(), (Colour{1, 0, 0, 1}));
}
