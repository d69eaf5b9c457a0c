/*
 * Plays small scenes frame by frame and checks the colours and material values the sprites end up
 * with: a fade driven through a state machine, a grey value shared by two parts, and a dissolve
 * run twice. Each scene is JSON, parts are fetched by object name, and stepping the stage lets
 * them work before the renderers are read. A step without arguments lasts a quarter of a second,
 * which is why fades of 0.5 seconds are half done after one.
 */
#include "presentation/colour_steps.h"
#include "presentation/dissolving.h"
#include "presentation/grey_pictures.h"
#include "tests/content.h"
#include "tests/stage.h"

using engine::Colour, engine::SpriteRenderer;

TEST(ColourSteps, FadeFromOneToTheNext) {
    // The fade itself belongs to the machine. SprColorManager sets these variables and the Fade
    // state reads them through $toColor and $fadeTime, so the names have to agree on both sides.
    Content content{{"machines/steps.machine.json", R"({"start": "Rest",
        "vars": {"colour": {"fromColor": "#ffffff", "toColor": "#ffffff"}, "float": {"fadeTime": 0}},
        "states": {"Rest": {}, "Fade": {"do": [
            {"QvTool.Actions.SprColorManagerFadeTo": {"toValue": "$toColor", "time": "$fadeTime"}}], "then": "Rest"}}})"}};
    Stage stage(R"([
        {"name": "Blossom", "parts": ["engine.SpriteRenderer", {"SprColorTarget": {"groupName": ""}}]},
        {"name": "Leaf", "parts": ["engine.SpriteRenderer", {"SprColorTarget": {"groupName": "Leaves"}}]},
        {"name": "Steps", "parts": [{"engine.Machine": {"file": "steps"}}, {"SprColorManager": {
            "tableColorInfo": [["#ffffff", 1], ["#ff0000", 1], ["#0000ff", 0.5]]}}]}])");
    auto& steps = stage.Get<SprColorManager>("Steps");
    auto& machine = stage.Get<engine::Machine>("Steps");
    auto& blossom = stage.Get<SpriteRenderer>("Blossom");
    stage.Step();
    // Steps count from 1, so 2 is the red row. This change lands at once and leaves the machine at
    // rest.
    steps.FsmToStep(2);
    EXPECT_EQ(blossom.colour, (Colour{1, 0, 0}));
    EXPECT_EQ(machine.ActiveState(), "Rest");
    steps.FsmToStep(3);
    EXPECT_EQ(machine.ActiveState(), "Fade");
    EXPECT_EQ(*machine.Find<Colour>("fromColor"), (Colour{1, 0, 0}));
    stage.Step();
    // A quarter of a second out of the row's 0.5 is half the way from red to blue.
    EXPECT_EQ(blossom.colour, (Colour{0.5f, 0, 0.5f}));
    stage.Step(0.25f, 2);
    EXPECT_EQ(blossom.colour, (Colour{0, 0, 1}));
    EXPECT_EQ(steps.fromColor, (Colour{0, 0, 1}));
    // Leaf belongs to the group "Leaves", which this manager doesn't serve.
    EXPECT_EQ(stage.Get<SpriteRenderer>("Leaf").colour, Colour());

    // Empties the log, so that the exact comparison below sees one message only. The table has
    // three rows, and 4 lies just past them.
    stage.TakeLog();
    EXPECT_EQ(steps.GetColor(4), (Colour{0, 0, 0, 0}));
    EXPECT_EQ(stage.TakeLog(), std::vector<std::string>{"Don't find color info , setp :4"});
    stage["Blossom"].SetActive(false);
    EXPECT_FALSE(steps.GetTargets());
}

/// Whoever of the two is created first.
TEST(GreyPictures, ShareOneValue) {
    const std::string shrine = R"({"name": "Shrine", "parts": ["QvFindObj",
        {"ColorTransition": {"grayMaterial": "materials/stone", "grayValue": 1, "rendererParents": ["Shrine"]}}],
        "children": [{"name": "Roof", "parts": ["engine.SpriteRenderer"]}]})",
                      lamp = R"({"name": "Lamp", "parts": ["engine.SpriteRenderer",
        {"GameFlow.GetColorTransition": {"targetColorTransition": "Shrine", "spriteRenderers": ["Lamp"]}}]})";
    Content content{{"materials/stone.material.json", "{}"}};
    for (auto& scene : {"[" + shrine + ", " + lamp + "]", "[" + lamp + ", " + shrine + "]"}) {
        Stage stage(scene);
        stage.Step();
        auto grey = [&](const char* name) {
            return stage.Get<SpriteRenderer>(name).material.Get().GetFloat("_GrayScale");
        };
        EXPECT_EQ(grey("Roof"), 1);
        EXPECT_EQ(grey("Lamp"), 1);
        // No step follows: the new value has to reach both pictures within the call.
        stage.Get<ColorTransition>("Shrine").SetGrayColor(0.25f);
        EXPECT_EQ(grey("Roof"), 0.25f);
        EXPECT_EQ(grey("Lamp"), 0.25f);
    }
}

TEST(Dissolving, TakesItsTimeAndBeginsWhole) {
    Stage stage(R"([{"name": "Ice", "parts": ["engine.SpriteRenderer",
        {"SprDissolveArrayCtrl": {"renderers": ["Ice"], "time": 0.5}}]}])");
    auto& ice = stage.Get<SprDissolveArrayCtrl>("Ice");
    auto whole = [&] { return stage.Get<SpriteRenderer>("Ice").material.Get().GetFloat("_Fade", 1); };
    // The second round starts from a picture that is already gone. It reads 0.5 after one step
    // only if the tween goes back to 1 first.
    for (int time = 0; time < 2; time++) {
        ice.TweenDissolve();
        stage.Step();
        EXPECT_EQ(whole(), 0.5f);
        stage.Step(0.25f, 3);
        EXPECT_EQ(whole(), 0);
    }
}
