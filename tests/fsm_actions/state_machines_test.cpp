/*
 * Checks the helpers that set a machine's state with a callback and that read or write its
 * variables by name. A callback waits until the machine reaches a PM_DynamicCallback action, and a
 * later switch through the helper replaces it. The first test lets every callback add a letter to
 * one log, so the text shows which calls came and in what order. The others check how variables
 * are told apart and how they are filled from the scene.
 */
#include "fsm_actions/state_machines.h"

#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

TEST(StateCallbacks, BelongToTheLastSwitch) {
    Content content{{"machines/gate.machine.json", R"({"states": {
        "Idle": {}, "Begin": {"do": [{"engine.Wait": {"time": 0.5}}], "then": "Done"},
        "Done": {"do": ["QvTool.Actions.PM_DynamicCallback"]}, "Now": {"do": ["QvTool.Actions.PM_DynamicCallback"]},
        "Always": {"do": [{"QvTool.Actions.PM_DynamicCallback": {"callOnce": false}}]}}})"}};
    Stage stage(R"([{"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}}]}])");
    auto gate = Ref<engine::Machine>(stage.Get<engine::Machine>("Gate"));
    std::string log;
    // The callback keeps its own copy of the letter but only a reference to the log, which must
    // outlive every pending call.
    auto note = [&](std::string what) { return [&log, what] { log += what; }; };

    PM_Extensions::SetState(gate, "Begin", note("A"));
    // Replaces A before Done was reached, so after the 0.5 s wait only B is called.
    PM_Extensions::SetState(gate, "Begin", note("B"));
    stage.Step(0.25f);
    EXPECT_EQ(log, "");
    stage.Step(0.25f);
    EXPECT_EQ(log, "B");

    // Now calls back inside SetState, so C is logged at once. The callback sets the next one while
    // it is itself running; clearing C afterwards must not take D with it.
    PM_Extensions::SetState(gate, "Now", [&] {
        log += "C";
        PM_Extensions::SetState(gate, "Begin", note("D"));  // its callback stays pending
    });
    EXPECT_EQ(log, "BC");
    stage.Step(0.5f);
    EXPECT_EQ(log, "BCD");

    PM_Extensions::SetState(gate, "Always", note("E"));
    // With callOnce false the callback stays after its first call, so entering the state again
    // adds a second E.
    gate->SetState("Always");
    PM_Extensions::SetState(gate, "Now");  // an empty callback clears it
    EXPECT_EQ(log, "BCDEE");

    PM_Extensions::SetState(gate, "Begin", note("-"));
    stage["Gate"].SetActive(false);  // the call waits until it comes on again and so far
    stage["Gate"].SetActive(true);
    gate->SetState("Now");
    // Compares the log and puts back the text without the dash, so that the next check starts from
    // the same point.
    EXPECT_EQ(std::exchange(log, "BCDEE"), "BCDEE-");

    PM_Extensions::SetState(gate, "Begni", note("-"));  // it would never call back
    EXPECT_EQ(std::exchange(log, "BCDEE"), "BCDEE-");
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"machine gate: there is no state Begni"});

    world.Destroy(stage["Gate"]);
    // With the machine gone there is no state to wait for, so the callback comes at once, and
    // reading a variable gives 0.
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
    // All six variables share the name "a", so the type of the argument picks the one to write:
    // true goes to the bool and leaves the int at 2.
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
    // The float was never written, so its first value shows that no other setter touched it.
    EXPECT_EQ(PM_Extensions::GetFloat(gate, "a"), 1);
}

TEST(StateVariables, TakeRegisteredObjectsWhenTheSceneStarts) {
    Content content{{"machines/gate.machine.json",
                     R"({"vars": {"object": {"MoveParent": null, "Animator": null}}, "states": {"Idle": {}}})"}};
    Stage stage(R"([{"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}},
                        {"_FsmTools.FsmDynamicSupport": {"targetName": "Ox"}}]},
                    {"name": "Ox", "parts": ["QvFindObj"], "children": [{"name": "Body", "parts": ["engine.Animator"]}]}])");
    // The step starts the scene, which fills the variables: MoveParent gets the object named as
    // target, Animator the child that carries the animator.
    auto& gate = stage.Step().Get<engine::Machine>("Gate");
    EXPECT_EQ(*gate.Find<Ref<Object>>("MoveParent"), Ref(stage["Ox"]));
    EXPECT_EQ(*gate.Find<Ref<Object>>("Animator"), Ref(stage["Body"]));
}
