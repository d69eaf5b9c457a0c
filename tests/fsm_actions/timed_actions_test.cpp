/*
 * Tries the base classes for actions with small actions derived from them: some work on a
 * component, one repeats after a delay, one eases a value. The derived classes change something
 * that can be counted, a colour's alpha or a height, so a call too many or too few shows in the
 * number. They are registered so that the machine files in the tests can name them. Each test
 * enters a state and compares what the action left behind.
 */
#include "fsm_actions/timed_actions.h"

#include "engine/render/sprite_renderer.h"
#include "fsm_actions/component_actions.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

class DimOne : public QvTool::Actions::PM_SetComponent<SpriteRenderer> {
    // Halving, unlike setting a fixed value, shows repeated calls: one leaves 0.5, two leave 0.25.
    void OnScriptEnter() override { script->colour.a /= 2; }
    DESCRIBE(DimOne, (PM_SetComponent<SpriteRenderer>), ())
};
class DimChildren : public QvTool::Actions::PM_SetComponents<SpriteRenderer> {
    void OnScriptEnter(SpriteRenderer& one) override { one.colour.a /= 2; }
    DESCRIBE(DimChildren, (PM_SetComponents<SpriteRenderer>), ())
};
class Climb : public QvTool::Actions::DelayBase {
    // One unit per update, whatever the frame's length, so the height counts the updates.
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
    // Each state is back in Idle within the call, even Nobody, whose target lacks the component
    // and only causes a log line.
    for (auto state : {"One", "Nobody", "All"}) {
        tree.SetState(state);
        EXPECT_EQ(tree.ActiveState(), "Idle");
    }
    EXPECT_EQ(stage.TakeLog(),
              std::vector<std::string>{"Tree - [Nobody] - GetComponet - Missing component - target is Root"});
    // DimOne halved the tree once. Had DimChildren also taken its own object, 0.25 would be left;
    // Nest keeps 1 because only direct children are taken.
    EXPECT_EQ(stage.Get<SpriteRenderer>("Tree").colour.a, 0.5f);
    EXPECT_EQ(stage.Get<SpriteRenderer>("Crown").colour.a, 0.5f);
    EXPECT_EQ(stage.Get<SpriteRenderer>("Nest").colour.a, 1);
    tree.SetState("Up");
    stage.Step(0.25f, 4);
    // Of the four quarter-second frames two pass during the delay of 0.5, which leaves two climbs.
    EXPECT_EQ(stage["Tree"].LocalPosition().y, 2);
}

/// Shows its value as the height of its object.
class Rise : public QvTool::Actions::EasedValue<float> {
    void SetValue(const float& height) override { Owner().SetLocalPosition({0, height}); }
    DESCRIBE(Rise, (EasedValue<float>), ())
};
REGISTER(Rise)

TEST(EasedValues, GoOverATimeOrAtASpeedInBothDirections) {
    // The way from 0 to 4 takes 0.5 s, or 4 / 8 = 0.5 s at speed 8, so each frame of 0.25 s covers
    // 2. The delay adds one frame at 0, and reverse runs from 4 down to 0. Once there, the value
    // must stay.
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
            // The output variable must follow the value in every frame, not just receive the end
            // value.
            EXPECT_EQ(*stage.Get<engine::Machine>("Kite").Find<float>("height"), height);
        }
        EXPECT_EQ(stage.Get<engine::Machine>("Kite").ActiveState(), "Over");
    }
}
