/*
 * Checks the actions that lead a value to a goal over time: opacity, width, colour, intensity and
 * speed. A test puts a machine and the parts it leads on a stage, enters the fading state and then
 * steps frames of a chosen length, comparing the part's value with the one worked out by hand. The
 * frame that enters a machine's first state doesn't count towards the fade, so tests that begin
 * there take one step more. Setting a state by hand starts the fade before the next step, which
 * then counts in full.
 */
#include <fmt/format.h>

#include "engine/animation/animator.h"
#include "engine/render/light.h"
#include "engine/render/particles.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/image.h"
#include "fsm_actions/state_machines.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

TEST(Fades, LeadFromWhereTheValueIsToTheGoal) {
    struct {
        std::string fields;
        // Seconds in a frame. The first row takes 0.4, which doesn't divide the time of 1 evenly:
        // the third frame reaches 1.2 seconds and must still stop at 0.
        float frame;
        std::vector<float> alphas;  // after each frame
        // The number of the frame after which Over is first seen. 0 means on entry, as with a time
        // of 0, where even the delay of 2 is not waited for.
        int finishedIn;
    } cases[] = {
        {R"("time": 1)", 0.4f, {0.6f, 0.2f, 0}, 3},
        {R"("time": 1, "delay": 0.5)", 0.25f, {1, 1, 0.75f, 0.5f, 0.25f, 0}, 6},
        {R"("time": 0, "delay": 2)", 0.25f, {0}, 0},
        {R"("time": 1, "curveType": "QuadEaseIn")", 0.5f, {0.75f, 0}, 2},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.fields);
        auto machine =
            R"({"states": {"Idle": {}, "Fade": {"do": [{"QvTool.Actions.ImageFadeTo": {"toValue": 0, "finishEvent": "OVER", )" +
            one.fields + R"(}}], "on": {"OVER": "Over"}}, "Over": {}}})";
        // The row with QuadEaseIn needs the project's own curves, so they are read before the
        // test's content is set up and then handed on in it. Halfway in time that curve gives 0.5
        // * 0.5 = 0.25, hence an opacity of 0.75.
        auto curves = ReadContent("QvCurvesObject.asset.json").value();
        Content content{{"machines/fade.machine.json", machine}, {"QvCurvesObject.asset.json", curves}};
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Leaf", "parts": [
            {"engine.Image": {"colour": [1, 0.5, 0, 1]}}, {"engine.Machine": {"file": "fade"}}]}]}])");
        auto& image = stage.Get<Image>("Leaf");
        auto& fade = stage.Get<engine::Machine>("Leaf");
        fade.SetState("Fade");
        // -1 stands for not finished yet. The check comes before the first step, because a fade
        // without a duration ends while the state is being entered.
        int finished = fade.ActiveState() == "Over" ? 0 : -1;
        for (int frame = 1; frame <= int(one.alphas.size()); frame++) {
            stage.Step(one.frame);
            EXPECT_NEAR(image.colour.a, one.alphas[std::size_t(frame) - 1], 1e-6) << frame;
            if (finished < 0 && fade.ActiveState() == "Over") finished = frame;
        }
        EXPECT_EQ(finished, one.finishedIn);
        // The fade may touch the opacity alone, so the green of the colour has to be as the scene
        // gave it.
        EXPECT_EQ(image.colour.g, 0.5f);
    }
}

TEST(Fades, FollowTheirGoalAndMayGoBeyondIt) {
    Content content{{"QvCurvesObject.asset.json",
                     R"({"QvTool.QvCurvesObj": {"infos": [["Popup", [[0, 0], [0.5, 1.5], [1, 1]]]]}})"},
                    {"machines/leaf.machine.json", R"({"vars": {"float": {"goal": 0}}, "states": {"Fade": {"do": [
        {"QvTool.Actions.SpriteRendererAlphaFadeTo": {"toValue": "$goal", "time": 1, "curveType": "Popup"}}]}}})"}};
    Stage stage(R"([{"name": "Leaf", "parts": ["engine.SpriteRenderer", {"engine.Machine": {"file": "leaf"}}]}])");
    auto& alpha = stage.Step().Get<SpriteRenderer>("Leaf").colour.a;
    PM_Extensions::SetFloat(stage.Get<engine::Machine>("Leaf"), "goal", 0.5f);
    stage.Step(0.5f);
    // The curve is at 1.5 here, beyond its end value of 1, and the result isn't held back: 1 +
    // (0.5 - 1) * 1.5 = 0.25.
    EXPECT_EQ(alpha, 0.25f);
    // The goal is read again while the fade runs. The curve ends at 1, so the opacity must land on
    // the new 0.75 and not on the 0.5 that held when the first half was played.
    PM_Extensions::SetFloat(stage.Get<engine::Machine>("Leaf"), "goal", 0.75f);
    stage.Step(0.5f);
    EXPECT_EQ(alpha, 0.75f);
}

TEST(Fades, GoThroughAListOneByOne) {
    Content content{
        {"machines/list.machine.json", R"({"vars": {"array": {"tiles": ["A", "List", "B"]}}, "states": {"Fade": {"do": [
        {"QvTool.Actions.RectTransformArrayFadeWidth": {"toValue": 0, "time": 0.5, "oneByOne": true, "distance": 0.25, "targets": "$tiles"}}]}}})"}};
    Stage stage(
        R"([{"name": "List", "parts": [{"engine.Machine": {"file": "list"}}]},
                    {"name": "A", "parts": ["engine.UIRect"]}, {"name": "B", "parts": ["engine.UIRect"]}])");
    stage.Step();  // enters the state
    std::string widths;
    // Both widths start at 100 and a fade takes two frames, so A shows 50 and then 0. "List" is in
    // its own array but has no UIRect, which makes it the missing one. B follows with 50 and 0,
    // and the seventh frame shows that nothing moves afterwards.
    for (int i = 0; i < 7; i++) {
        stage.Step(0.25f);
        widths += fmt::format("{}:{} ", stage.Get<UIRect>("A").Size().x, stage.Get<UIRect>("B").Size().x);
    }
    EXPECT_EQ(widths, "50:100 0:100 0:100 0:100 0:50 0:0 0:0 ");  // a missing one costs a frame, then comes the gap
}

TEST(Fades, LeadPicturesThatShareTheirOpacity) {
    Content content{
        {"machines/wood.machine.json", R"({"states": {
        "Idle": {}, "One": {"do": [{"QvTool.Actions.SprRendersAlphaCtrlFadeTo": {"toValue": 0, "time": 0.5}}]},
        "All": {"do": [{"QvTool.Actions.QvGroupSprRendersAlphaCtrlFadeTo": {"groupName": "Wood", "fromFadeValue": 0.2, "toValue": 0.6, "time": 0.5}}]}}})"},
        {"clips/rest.clip.json", "{}"},
        {"clips/dim.clip.json", R"({"curves": {"SprRendersAlphaCtrl.alpha": [[0, 1, 0, -1], [1, 0, -1, 0]]}})"}};
    Stage stage(
        R"([{"name": "Tree", "parts": [{"engine.Machine": {"file": "wood"}}, "QvTool.SprRendersAlphaCtrl", {"engine.Animator": {"states": ["rest", "dim"]}},
        {"QvTool.QvGroupSprRendersAlphaCtrl": {"groupName": "Wood"}}], "children": [{"name": "Crown", "parts": ["engine.SpriteRenderer"]}]}])");
    auto& tree = stage.Get<engine::Machine>("Tree");
    auto& crown = stage.Get<SpriteRenderer>("Crown");
    stage.Step();
    tree.SetState("One");
    stage.Step(0.25f);
    EXPECT_EQ(crown.colour.a, 0.5f);
    // The group's fade has its own start: halfway from 0.2 to 0.6 is 0.4, whatever opacity the
    // state One has left behind. The Crown is a child without a machine and follows the
    // SprRendersAlphaCtrl of the Tree.
    tree.SetState("All");
    stage.Step(0.25f);
    EXPECT_FLOAT_EQ(crown.colour.a, 0.4f);
    // The machine goes to a state without actions first, so that the clip alone leads the opacity.
    // Its curve falls from 1 to 0 in a second and is at 0.75 after a quarter.
    tree.SetState("Idle");
    stage.Get<Animator>("Tree").Play("dim");  // a clip is heard within its frame
    stage.Step(0.25f);
    EXPECT_EQ(crown.colour.a, 0.75f);
}

TEST(Fades, DimLightsAndSlowParticles) {
    Content content{{"machines/dusk.machine.json", R"({"states": {"Dusk": {"do": [
        {"QvTool.Actions.Light2dColorFadeTo": {"target": "Lamp", "toValue": [0, 1, 1, 1], "time": 0.5}},
        {"QvTool.Actions.Light2dIntensityFadeTo": {"target": "Lamp", "toValue": 3, "time": 0.5}},
        {"QvTool.Actions.ParticleSystemSpeedFadeTo": {"target": "Petals", "toValue": 0, "time": 0.5}}]}}})"}};
    Stage stage(R"([{"name": "Sky", "parts": [{"engine.Machine": {"file": "dusk"}}], "children": [
        {"name": "Lamp", "parts": ["engine.Light"]}, {"name": "Petals", "parts": ["engine.Particles"]}]}])");
    // The first step enters the state and the second plays 0.25 of the 0.5 seconds, so each value
    // is halfway: red from 1 to 0, intensity from 1 to 3, speed from 1 to 0.
    stage.Step(0.25f, 2);
    auto& lamp = stage.Get<Light>("Lamp");
    EXPECT_EQ(lamp.colour, (Colour{0.5f, 1, 1, 1}));
    EXPECT_EQ(lamp.intensity, 2);
    EXPECT_EQ(stage.Get<Particles>("Petals").simulationSpeed, 0.5f);
}

TEST(Fades, EndQuietlyWithWhatTheyLead) {
    Content content{{"machines/leaf.machine.json", R"({"states": {"Fade": {"do": [
        {"QvTool.Actions.SpriteRendererAlphaFadeTo": {"target": "Leaf", "toValue": 0, "time": 1,
            "finishEvent": "LIT"}}], "on": {"LIT": "Lit"}, "then": "Over"}, "Over": {}, "Lit": {}}})"}};
    Stage stage(R"([{"name": "Tree", "parts": [{"engine.Machine": {"file": "leaf"}}]},
                    {"name": "Leaf", "parts": ["engine.SpriteRenderer"]}])");
    stage.Step(0.25f, 2);
    // The picture goes in the middle of its fade. The action then ends without its finishEvent, so
    // the machine takes "then" to Over and not "on" to Lit.
    world.Destroy(stage["Leaf"]);
    stage.Step(0.25f);
    auto& tree = stage.Get<engine::Machine>("Tree");
    EXPECT_EQ(tree.ActiveState(), "Over");
    tree.SetState("Fade");  // nothing is there from the start
    EXPECT_EQ(tree.ActiveState(), "Over");
}
