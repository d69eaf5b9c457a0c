#include "animation/curves.h"
#include "engine/render/light.h"
#include "engine/render/particles.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/image.h"
#include "fsm_actions/state_machines.h"
#include "fsm_actions/timed_actions.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

static std::string States(std::string states) { return R"({"states": {)" + states + "}}"; }

TEST(StateCallbacks, BelongToTheLastSwitch) {
    Content content{{"machines/gate.machine.json", States(R"(
        "Idle": {}, "Begin": {"do": [{"engine.Wait": {"time": 0.5}}], "then": "Done"},
        "Done": {"do": ["QvTool.Actions.PM_DynamicCallback"]}, "Now": {"do": ["QvTool.Actions.PM_DynamicCallback"]},
        "Always": {"do": [{"QvTool.Actions.PM_DynamicCallback": {"callOnce": false}}]})")}};
    Stage stage(R"([{"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}}]}])");
    auto gate = Ref<engine::Machine>(stage.Get<engine::Machine>("Gate"));
    std::string log;
    auto note = [&](std::string what) { return [&log, what] { log += what; }; };

    PM_Extensions::SetState(gate, "Begin", note("A"));
    PM_Extensions::SetState(gate, "Begin", note("B"));
    stage.Step(0.25f);
    EXPECT_EQ(log, "");
    stage.Step(0.25f);
    EXPECT_EQ(log, "B");

    PM_Extensions::SetState(gate, "Now", [&] {
        log += "C";
        PM_Extensions::SetState(gate, "Begin", note("D"));  // its callback stays pending
    });
    EXPECT_EQ(log, "BC");
    stage.Step(0.5f);
    EXPECT_EQ(log, "BCD");

    PM_Extensions::SetState(gate, "Always", note("E"));
    gate->SetState("Always");
    PM_Extensions::SetState(gate, "Now");  // an empty callback clears it
    EXPECT_EQ(log, "BCDEE");

    world.Destroy(stage["Gate"]);
    PM_Extensions::SetState(gate, "Begin", note("F"));
    EXPECT_EQ(log, "BCDEEF");
    EXPECT_EQ(PM_Extensions::GetFloat(gate, "none"), 0);
}

TEST(StateVariables, AreWrittenByKindAndName) {
    Content content{
        {"machines/gate.machine.json", R"({"vars": {"float": {"a": 1}, "int": {"a": 2}, "bool": {"a": false},
        "text": {"a": ""}, "vector3": {"a": [0, 0, 0]}, "object": {"a": null}}, "states": {"Idle": {}}})"}};
    Stage stage(R"([{"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}}]}])");
    auto gate = Ref<engine::Machine>(stage.Get<engine::Machine>("Gate"));
    PM_Extensions::SetInt(gate, "a", true);
    EXPECT_TRUE(*gate->Find<bool>("a"));
    EXPECT_EQ(*gate->Find<int>("a"), 2);
    PM_Extensions::SetInt(gate, "a", 3);
    EXPECT_EQ(*gate->Find<int>("a"), 3);
    PM_Extensions::SetString(gate, "a", "calm");
    EXPECT_EQ(PM_Extensions::GetString(gate, "a"), "calm");
    PM_Extensions::SetVector3(gate, "a", {1, 2, 3});
    EXPECT_EQ(gate->Find<Vec3>("a")->z, 3);
    PM_Extensions::SetObject(gate, "a", stage["Gate"]);
    EXPECT_EQ(*gate->Find<Ref<Object>>("a"), Ref(stage["Gate"]));
    EXPECT_EQ(PM_Extensions::GetFloat(gate, "a"), 1);
}

TEST(StateVariables, TakeRegisteredObjectsWhenTheSceneStarts) {
    Content content{{"machines/gate.machine.json",
                     R"({"vars": {"object": {"MoveParent": null, "Animator": null}}, "states": {"Idle": {}}})"}};
    Stage stage(R"([{"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}},
                        {"_FsmTools.FsmDynamicSupport": {"targetName": "Ox"}}]},
                    {"name": "Ox", "parts": ["QvFindObj"], "children": [{"name": "Body", "parts": ["engine.Animator"]}]}])");
    auto& gate = stage.Step().Get<engine::Machine>("Gate");
    EXPECT_EQ(*gate.Find<Ref<Object>>("MoveParent"), Ref(stage["Ox"]));
    EXPECT_EQ(*gate.Find<Ref<Object>>("Animator"), Ref(stage["Body"]));
}

TEST(EasingCurves, EndExactlyAtTheGoal) {
    Stage stage;
    {
        Content content{};
        EXPECT_EQ(QvTool::QvCurvesObj::GetAnimationCurve(QvTool::QvCurveType::Popup), nullptr);
    }
    for (auto type : QvTool::QvCurves::Curves()) {  // the set is looked for again at its next use
        auto* curve = QvTool::QvCurvesObj::GetAnimationCurve(type);
        ASSERT_TRUE(curve) << int(type);
        EXPECT_EQ(curve->Evaluate(1), 1) << int(type);
    }
}

struct FadeCase {
    const char* fields;
    float frame;
    std::vector<float> alphas;  // after each frame
    int finishedIn;
};

TEST(Fades, LeadFromWhereTheValueIsToTheGoal) {
    const FadeCase cases[] = {
        {R"("time": 1)", 0.4f, {0.6f, 0.2f, 0}, 3},
        {R"("time": 1, "delay": 0.5)", 0.25f, {1, 1, 0.75f, 0.5f, 0.25f, 0}, 6},
        {R"("time": 0, "delay": 2)", 0.25f, {0}, 0},
        {R"("time": 1, "curveType": "QuadEaseIn")", 0.5f, {0.75f, 0}, 2},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.fields);
        auto machine = States(
            R"("Idle": {}, "Fade": {"do": [{"QvTool.Actions.ImageFadeTo": {"toValue": 0, "finishEvent": "OVER", )" +
            std::string(one.fields) + R"(}}], "on": {"OVER": "Over"}}, "Over": {})");
        auto curves = ReadContent("QvCurvesObject.asset.json").value();
        Content content{{"machines/fade.machine.json", machine}, {"QvCurvesObject.asset.json", curves}};
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Leaf", "parts": [
            {"engine.Image": {"colour": [1, 0.5, 0, 1]}}, {"engine.Machine": {"file": "fade"}}]}]}])");
        auto& image = stage.Get<Image>("Leaf");
        auto& fade = stage.Get<engine::Machine>("Leaf");
        fade.SetState("Fade");
        int finished = fade.ActiveState() == "Over" ? 0 : -1;
        for (int frame = 1; frame <= int(one.alphas.size()); frame++) {
            stage.Step(one.frame);
            EXPECT_NEAR(image.colour.a, one.alphas[std::size_t(frame) - 1], 1e-6) << frame;
            if (finished < 0 && fade.ActiveState() == "Over") finished = frame;
        }
        EXPECT_EQ(finished, one.finishedIn);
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
    EXPECT_EQ(alpha, 0.25f);
    PM_Extensions::SetFloat(stage.Get<engine::Machine>("Leaf"), "goal", 0.75f);
    stage.Step(0.5f);
    EXPECT_EQ(alpha, 0.75f);
}

TEST(Fades, GoThroughAListOneByOne) {
    Content content{{"machines/list.machine.json", R"({"vars": {"array": {"tiles": []}}, "states": {"Fade": {"do": [
        {"QvTool.Actions.RectTransformArrayFadeWidth": {"toValue": 0, "time": 0.5, "oneByOne": true, "distance": 0.25, "targets": "$tiles"}}]}}})"}};
    Stage stage(
        R"([{"name": "List", "parts": [{"engine.Machine": {"file": "list", "vars": {"array": {"tiles": ["A", "List", "B"]}}}}]},
                    {"name": "A", "parts": ["engine.UIRect"]}, {"name": "B", "parts": ["engine.UIRect"]}])");
    stage.Step();  // enters the state
    std::string widths;
    for (int i = 0; i < 7; i++) {
        stage.Step(0.25f);
        widths += fmt::format("{}:{} ", stage.Get<UIRect>("A").Size().x, stage.Get<UIRect>("B").Size().x);
    }
    EXPECT_EQ(widths, "50:100 0:100 0:100 0:100 0:50 0:0 0:0 ");  // a missing one costs a frame, then comes the gap
}

TEST(Fades, LeadPicturesThatShareTheirOpacity) {
    Content content{{"machines/wood.machine.json", R"({"states": {
        "Idle": {}, "One": {"do": [{"QvTool.Actions.SprRendersAlphaCtrlFadeTo": {"toValue": 0, "time": 0.5}}]},
        "All": {"do": [{"QvTool.Actions.QvGroupSprRendersAlphaCtrlFadeTo": {"groupName": "Wood", "fromFadeValue": 0.2, "toValue": 0.6, "time": 0.5}}]}}})"}};
    Stage stage(R"([{"name": "Tree", "parts": [{"engine.Machine": {"file": "wood"}}, "QvTool.SprRendersAlphaCtrl",
        {"QvTool.QvGroupSprRendersAlphaCtrl": {"groupName": "Wood"}}], "children": [{"name": "Crown", "parts": ["engine.SpriteRenderer"]}]}])");
    auto& tree = stage.Get<engine::Machine>("Tree");
    auto& crown = stage.Get<SpriteRenderer>("Crown");
    stage.Step();
    tree.SetState("One");
    stage.Step(0.25f);
    EXPECT_EQ(crown.colour.a, 0.5f);
    tree.SetState("All");
    stage.Step(0.25f);
    EXPECT_FLOAT_EQ(crown.colour.a, 0.4f);
}

TEST(Fades, DimLightsAndSlowParticles) {
    Content content{{"machines/dusk.machine.json", R"({"states": {"Dusk": {"do": [
        {"QvTool.Actions.Light2dColorFadeTo": {"target": "Lamp", "toValue": [0, 1, 1, 1], "time": 0.5}},
        {"QvTool.Actions.Light2dIntensityFadeTo": {"target": "Lamp", "toValue": 3, "time": 0.5}},
        {"QvTool.Actions.ParticleSystemSpeedFadeTo": {"target": "Petals", "toValue": 0, "time": 0.5}}]}}})"}};
    Stage stage(R"([{"name": "Sky", "parts": [{"engine.Machine": {"file": "dusk"}}], "children": [
        {"name": "Lamp", "parts": ["engine.Light"]}, {"name": "Petals", "parts": ["engine.Particles"]}]}])");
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
    world.Destroy(stage["Leaf"]);
    stage.Step(0.25f);
    auto& tree = stage.Get<engine::Machine>("Tree");
    EXPECT_EQ(tree.ActiveState(), "Over");
    tree.SetState("Fade");  // nothing is there from the start
    EXPECT_EQ(tree.ActiveState(), "Over");
}

class DimOne : public QvTool::Actions::PM_SetComponent<SpriteRenderer> {
    void OnScriptEnter() override { script->colour.a /= 2; }
    DESCRIBE(DimOne, (PM_SetComponent<SpriteRenderer>), ())
};
class DimChildren : public QvTool::Actions::PM_SetComponents<SpriteRenderer> {
    void OnScriptEnter(SpriteRenderer& one) override { one.colour.a /= 2; }
    DESCRIBE(DimChildren, (PM_SetComponents<SpriteRenderer>), ())
};
class Climb : public QvTool::Actions::DelayBase {
    void OnUpdateAction() override { Owner().SetLocalPosition({0, Owner().LocalPosition().y + 1}); }
    DESCRIBE(Climb, (DelayBase), ())
};
REGISTER(DimOne)
REGISTER(DimChildren)
REGISTER(Climb)

TEST(ComponentActions, FindTheirComponentsAndSayWhatIsMissing) {
    Content content{{"machines/tree.machine.json", R"({"states": {"Idle": {},
        "One": {"do": ["DimOne"], "then": "Idle"}, "Nobody": {"do": [{"DimOne": {"target": "Root"}}], "then": "Idle"},
        "All": {"do": ["DimChildren"], "then": "Idle"}, "Up": {"do": [{"Climb": {"delay": 0.5}}]}}})"}};
    Stage stage(
        R"([{"name": "Tree", "parts": ["engine.SpriteRenderer", {"engine.Machine": {"file": "tree"}}], "children": [
        {"name": "Root"}, {"name": "Crown", "parts": ["engine.SpriteRenderer"],
            "children": [{"name": "Nest", "parts": ["engine.SpriteRenderer"]}]}]}])");
    auto& tree = stage.Step().Get<engine::Machine>("Tree");
    stage.TakeLog();
    for (auto state : {"One", "Nobody", "All"}) {
        tree.SetState(state);
        EXPECT_EQ(tree.ActiveState(), "Idle");
    }
    EXPECT_EQ(stage.TakeLog(),
              std::vector<std::string>{"Tree - [Nobody] - GetComponet - Missing component - target is Root"});
    EXPECT_EQ(stage.Get<SpriteRenderer>("Tree").colour.a, 0.5f);
    EXPECT_EQ(stage.Get<SpriteRenderer>("Crown").colour.a, 0.5f);
    EXPECT_EQ(stage.Get<SpriteRenderer>("Nest").colour.a, 1);
    tree.SetState("Up");
    stage.Step(0.25f, 4);
    EXPECT_EQ(stage["Tree"].LocalPosition().y, 2);
}

/// Shows its value as the height of its object.
class Rise : public QvTool::Actions::EasedValue<float> {
    void SetValue(const float& height) override { Owner().SetLocalPosition({0, height}); }
    DESCRIBE(Rise, (EasedValue<float>), ())
};
REGISTER(Rise)

TEST(EasedValues, GoOverATimeOrAtASpeedInBothDirections) {
    struct {
        const char* fields;
        std::vector<float> heights;  // after each frame
    } cases[] = {
        {R"("time": 0.5)", {2, 4, 4}},
        {R"("speed": 8, "delay": 0.25)", {0, 2, 4, 4}},
        {R"("time": 0.5, "reverse": true)", {2, 0, 0}},
        {R"("time": 0)", {4, 4}},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.fields);
        Content content{
            {"machines/rise.machine.json",
             R"({"vars": {"float": {"height": 0}}, "states": {"Up": {"do": [{"Rise": {"toValue": 4, "fromValue": 0,
                          "output": "$height", )" +
                 std::string(one.fields) + R"(}}], "then": "Over"}, "Over": {}}})"}};
        Stage stage(R"([{"name": "Kite", "parts": [{"engine.Machine": {"file": "rise"}}]}])");
        stage.Step();  // enters the state
        for (float height : one.heights) {
            stage.Step(0.25f);
            EXPECT_EQ(stage["Kite"].LocalPosition().y, height);
            EXPECT_EQ(*stage.Get<engine::Machine>("Kite").Find<float>("height"), height);
        }
        EXPECT_EQ(stage.Get<engine::Machine>("Kite").ActiveState(), "Over");
    }
}
