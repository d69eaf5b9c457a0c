/*
 * Runs machine actions that make copies of a template or treat a whole group of objects, and
 * watches them frame by frame. A test brings a machine into a state, steps time on, and checks the
 * objects and, where it matters, whether the machine has moved on. Where the tests set a random
 * range, both ends are equal, so the results are exact.
 */
#include "engine/machine/machine.h"
#include "engine/render/sprite_renderer.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/scene/sprite_groups.h"

using namespace engine;

TEST(Spawning, LetsCopiesComeOneAfterAnother) {
    struct {
        std::string fields;
        std::string made;  // copies at entry, then after each tenth of a second; ! once the event has come
    } cases[] = {{R"("count": 3, "minTimeDis": 0.15, "maxTimeDis": 0.15)", "1, 1, 2, 2, 3!"},
                 {R"("count": 1)", "1!"},
                 {R"("count": 0)", "0!"},
                 {R"("count": 2, "prefab": null)", "0!"}};
    // In the first case the second copy is due at 0.15 and seen at 0.2. The third is seen at 0.4,
    // as another 0.15 counted from there ends at 0.35. With nothing to make, by count or for want
    // of a prefab, the event must come all the same.
    for (auto& [fields, made] : cases) {
        SCOPED_TRACE(fields);
        // Made anew for each case, and before the stage, which reads the machine from it.
        Content content{{"leaf.template.json", R"({"name": "Leaf"})"},
                        {"machines/twig.machine.json", R"({"vars": {"array": {"leaves": []}}, "states": {"Idle": {}, "Over": {},
                "Act": {"do": [{"QvTool.Actions.PrefabCreater": {"prefab": "leaf.template", "storeArray": "$leaves", "finishEvent": "DONE", )" +
                                                       fields + R"(}}], "on": {"DONE": "Over"}}}})"}};
        Stage stage(R"([{"name": "Twig", "at": [1, 1], "parts": [{"engine.Machine": {"file": "twig"}}]}])");
        auto& machine = stage.Step().Get<Machine>("Twig");
        machine.SetState("Act");
        auto count = [&] {
            return std::to_string(stage["Twig"].Children().size()) + (machine.ActiveState() == "Over" ? "!" : "");
        };
        std::string seen = count();
        // One comma for each frame to run: four in the first case, none where all is over at
        // entry.
        for (auto steps = std::ranges::count(made, ','); steps > 0; steps--) {
            stage.Step(0.1f);
            seen += ", " + count();
        }
        EXPECT_EQ(seen, made);
        // storeArray must hold as many entries as there are copies under the twig, also when there
        // are none.
        EXPECT_EQ(machine.Find<Array>("leaves")->size(), stage["Twig"].Children().size());
    }
}

TEST(Spawning, SetsCopiesInRows) {
    Content content{{"leaf.template.json", R"({"name": "Leaf"})"},
                    {"machines/twig.machine.json", R"({"states": {"Act": {"do": [{"PM_PrefabCreater": {
        "prefab": "leaf.template", "count": 7, "minTimeDis": 0, "maxTimeDis": 0, "randomArea": "Arrangement"}}]}}})"}};
    Stage stage(R"([{"name": "Twig", "at": [1, 1], "parts": [{"engine.Machine": {"file": "twig"}}]}])");
    // Act is the only state and no start is named, so it runs without SetState.
    stage.Step(0.1f, 8);
    ASSERT_EQ(stage["Twig"].Children().size(), 7);
    // The seventh copy stands one unit to the right of the twig and one above it.
    EXPECT_EQ(stage["Twig"].Children().back()->Position(), Vec3(2, 2, 0));
}

TEST(Groups, FadeSwitchAndGoTogether) {
    Content content{{"machines/wind.machine.json", R"({"states": {"Idle": {},
        "Fade": {"do": [{"QvTool.Actions.QvGroupSpriteRendererAlphaFadeTo": {"groupName": "Leaves", "toValue": 0.5, "time": 0.5}}]},
        "Scatter": {"do": [{"QvTool.Actions.QvGroupSpriteRendererAlphaFadeTo_Random": {"groupName": "Leaves", "delay": 0, "fadeToValue": 0,
            "minDelayTimeToFade": 0.25, "maxDelayTimeToFade": 0.25, "minFadeTime": 0.5, "maxFadeTime": 0.5, "finishWaitFaded": true}}], "then": "Idle"},
        "Off": {"do": [{"QvTool.Actions.QvGroupRangeDelaySetActive": {"groupName": "Bushes", "active": false, "minDelay": 0.5, "maxDelay": 0.5,
            "finishByDelay": true}}], "then": "Idle"},
        "Gone": {"do": [{"QvTool.Actions.DestroyAll_QvGroupSpriteRenderer": {"groupName": "Leaves"}}]}}})"}};
    Stage stage(R"([{"name": "Wind", "parts": [{"engine.Machine": {"file": "wind"}}]},
        {"name": "Leaf", "parts": ["engine.SpriteRenderer", {"QvTool.QvGroupSpriteRenderer": {"groupName": "Leaves"}}]},
        {"name": "Bush", "parts": [{"QvTool.QvGroup": {"groupName": "Bushes"}}]}])");
    auto& machine = stage.Step().Get<Machine>("Wind");
    auto alpha = [&] { return stage.Get<SpriteRenderer>("Leaf").colour.a; };
    machine.SetState("Fade");
    stage.Step(0.25f);
    // From 1 to 0.5 in half a second, so 0.75 half way.
    EXPECT_EQ(alpha(), 0.75f);
    stage.Step(0.25f);
    EXPECT_EQ(QvTool::QvGroupSpriteRenderer::GetAlpha("Leaves", 1), 0.5f);
    machine.SetState("Scatter");
    // Delay and fade take 0.25 + 0.5 = 0.75 seconds, and finishWaitFaded holds the state until
    // then: still there at 0.625, left by 1.125.
    stage.Step(0.125f, 5);
    EXPECT_EQ(machine.ActiveState(), "Scatter");
    stage.Step(0.125f, 4);
    EXPECT_EQ(alpha(), 0);
    EXPECT_EQ(machine.ActiveState(), "Idle");

    machine.SetState("Off");
    // Nothing changes at entry, as the delay of half a second has to pass first.
    EXPECT_TRUE(stage["Bush"].Active());
    stage.Step(0.125f, 6);
    // FindObject passes over objects that are switched off, so a bush that is merely inactive is
    // not found.
    EXPECT_FALSE(world.FindObject("Bush"));
    EXPECT_EQ(machine.ActiveState(), "Idle");
    machine.SetState("Gone");
    stage.Step();
    EXPECT_FALSE(world.FindObject("Leaf"));
}
