/*
 * Checks actions by which one state machine commands others: starting a state in them, writing
 * their variables, destroying objects or removing a machine. Every test pastes the action into the
 * Act state of the conductor's machine file, builds the scene, takes one step so that the machines
 * start, and then sets Act. Results are read from active states, variables, the log, or from which
 * objects still exist. A conductor back in Idle means that its actions have finished.
 */
#include "engine/machine/field.h"
#include "engine/names/register.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

/// A conductor, two singers below him and one elsewhere. Whoever begins is heard.
class Choir : public testing::Test {
protected:
    // The action goes in as raw text, so it must be one JSON object or several joined by commas.
    // Act leads to Idle when its actions are done and to Empty when one of them sends EMPTY, so
    // the state reached tells how it ended.
    static std::string Conductor(const std::string& action) {
        return R"({"vars": {"array": {"all": ["Ann", "Bo", "Stool", "Cy"], "none": []}, "any": {"last": 7}, "object": {"who": "Cy"}},
            "states": {"Idle": {}, "Act": {"do": [)" +
               action + R"(], "on": {"EMPTY": "Empty"}, "then": "Idle"}, "Empty": {}}})";
    }
    // Begin has no actions and no way out, so a machine sent there is still there when this looks.
    // Names follow the order of the list below, not the order of the calls. All four objects must
    // exist; only a missing machine is skipped.
    static std::string Heard() {
        std::string names;
        for (auto* name : {"Conductor", "Ann", "Bo", "Cy"})
            if (auto machine = world.FindObject(name)->Get<Machine>())
                if (machine->ActiveState() == "Begin") names += name + std::string(" ");
        return names;
    }
    // Stool has no machine, which shows what an action does with a target it cannot command. Cy
    // stands outside the conductor's children, which tells a call to the children from a call to
    // the array.
    static constexpr auto scene =
        R"([{"name": "Conductor", "parts": [{"engine.Machine": {"file": "conductor"}}], "children": [
            {"name": "Ann", "parts": [{"engine.Machine": {"file": "singer"}}]}, {"name": "Stool"},
            {"name": "Bo", "parts": [{"engine.Machine": {"file": "singer"}}]}]},
        {"name": "Cy", "parts": [{"engine.Machine": {"file": "singer"}}, {"QvFindObj": {"findName": "Soloist"}}, {"QvTool.QvGroup": {"groupName": "Guests"}}]}])";
    static constexpr auto singer = R"({"vars": {"float": {"pitch": 1}, "int": {"verse": 1}, "text": {"word": "la"}},
        "states": {"Idle": {}, "Begin": {}}})";
};

TEST_F(Choir, BeginsOnCommand) {
    struct {
        std::string action, heard, says;
    } cases[] = {
        {R"({"QvTool.Actions.CallFSMState": {"target": "Bo"}})", "Bo ", ""},
        {R"({"QvTool.Actions.CallFSMState": {"target": "Bo", "stateName": ""}})", "", ""},
        {R"({"QvTool.Actions.CallFSMState": {"target": "Stool"}})", "",
         "Conductor - [Act] - GetComponet - Missing component - target is Stool"},
        {R"({"QvTool.Actions.CallChildrenFsmState": {}})", "Ann Bo ", ""},
        {R"({"QvTool.Actions.CallFsmArrayState": {"fsms": "$all"}})", "Ann Bo Cy ", ""},
        {R"({"ArrayGOForEachCallState": {"array": "$all"}})", "Ann Bo Cy ", "-ArrayGOForEachCallState- fsm is null"},
        {R"({"PM_CallFSMState": {"target": "$who"}})", "Cy ", ""},
        {R"({"PM_CallFSMState": {}})", "", ""},
        {R"({"PM_CallFSMState": {"target": "Stool"}})", "", "fsm is null, state name is Act"},
        {R"({"PM_QvFindObj": {"objectName": "Soloist", "store": "$who"}}, {"PM_CallFSMState": {"target": "$who"}})",
         "Cy ", ""},
        {R"({"PM_QvFindObj": {"objectName": "Nobody", "store": "$who"}})", "", "not Found Obj null :Nobody"},
    };
    // Leaving out stateName starts Begin, while an empty stateName starts nothing. Both array
    // actions get past Stool and reach Cy, but only one of them logs it.
    for (auto& one : cases) {
        SCOPED_TRACE(one.action);
        Content content{{"machines/conductor.machine.json", Conductor(one.action)},
                        {"machines/singer.machine.json", singer}};
        Stage stage(scene);
        // Drops what was logged while the scene started, so that the comparison below sees only
        // the lines of the action.
        stage.Step().TakeLog();
        // The action runs to its end inside this call; no step follows before the checks.
        stage.Get<Machine>("Conductor").SetState("Act");
        EXPECT_EQ(Heard(), one.heard);
        EXPECT_EQ(stage.Get<Machine>("Conductor").ActiveState(), "Idle");
        auto lines = stage.TakeLog();
        // An empty text demands that nothing was logged at all.
        EXPECT_EQ(lines, one.says.empty() ? std::vector<std::string>() : std::vector<std::string>{one.says});
        stage.TakeErrors();
    }
}

TEST_F(Choir, TakesValuesAndGivesThem) {
    Content content{
        {"machines/conductor.machine.json",
         Conductor(R"({"QvTool.Actions.SetFsmArrayFloat": {"fsms": "$all", "variableName": "pitch", "floatValue": 2.5}},
            {"QvTool.Actions.SetFsmArrayInt": {"fsms": "$all", "variableName": "verse", "intValue": 3}},
            {"QvTool.Actions.SetFsmArrayString": {"fsms": "$all", "variableName": "word", "stringValue": "lo"}},
            {"QvTool.Actions.ArrayGetLast": {"array": "$all", "storeValue": "$last"}},
            {"QvTool.Actions.ArrayGetLast": {"array": "$none", "indexOutOfRange": "EMPTY"}},
            {"QvTool.Actions.ArrayGetLast": {"array": "$none", "storeValue": "$last", "indexOutOfRange": "EMPTY"}})")},
        {"machines/singer.machine.json", singer}};
    Stage stage(scene);
    auto& conductor = stage.Step().Get<Machine>("Conductor");
    conductor.SetState("Act");
    // Stool comes before Cy in the array, so the values found in Cy also show that an entry
    // without a machine does not end the run.
    for (auto* name : {"Ann", "Bo", "Cy"}) {
        auto& machine = stage.Get<Machine>(name);
        EXPECT_EQ(*machine.Find<float>("pitch"), 2.5f);
        EXPECT_EQ(*machine.Find<int>("verse"), 3);
        EXPECT_EQ(*machine.Find<std::string>("word"), "lo");
    }
    // The variable began as the number 7. The cast throws unless it now holds exactly a
    // Ref<Object>, and the later action on the empty array must not have replaced Cy.
    EXPECT_EQ(std::any_cast<Ref<Object>>(*conductor.Find<std::any>("last")), Ref(stage["Cy"]));
    EXPECT_EQ(conductor.ActiveState(), "Empty");
}

TEST_F(Choir, GoesHome) {
    // With a wait of 1 and steps of half a second, Ann is gone by 0.5 s, Bo at 1 s, Stool at 2 s
    // and Cy at 3 s, when the action also finishes. An empty array finishes without any wait.
    struct {
        std::string action;
        std::vector<std::string> left;  // after each half second; a star: the action has finished
    } cases[] = {
        {R"({"DestroyObjectsAndClear": {"gameObjects": "$all", "distanceWait": 1}})",
         {"Bo Stool Cy", "Stool Cy", "Stool Cy", "Cy", "Cy", "*"}},
        {R"({"DestroyObjectsAndClear": {"gameObjects": "$none", "distanceWait": 1}})", {"Ann Bo Stool Cy*"}},
        {R"({"DestoryAll_QvGroup": {"groupName": "Guests"}})", {"Ann Bo Stool*"}},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.action);
        Content content{{"machines/conductor.machine.json", Conductor(one.action)},
                        {"machines/singer.machine.json", singer}};
        Stage stage(scene);
        stage.Step().Get<Machine>("Conductor").SetState("Act");
        for (auto& expected : one.left) {
            stage.Step(0.5f);
            std::string left;
            for (auto* name : {"Ann", "Bo", "Stool", "Cy"})
                if (world.FindObject(name)) left += (left.empty() ? "" : " ") + std::string(name);
            if (stage.Get<Machine>("Conductor").ActiveState() == "Idle") left += "*";
            EXPECT_EQ(left, expected);
        }
    }
}

TEST_F(Choir, LosesAMachineAfterAWhile) {
    for (auto [delay, frames] : {std::pair{"0.0005", 0}, {"0.5", 3}}) {
        for (std::string whose : {"Bo", "Conductor"}) {
            Content content{
                {"machines/conductor.machine.json", Conductor(R"({"QvTool.Actions.DestroyFsm": {"gameObject": ")" +
                                                              whose + R"(", "delay": )" + delay + "}}")},
                {"machines/singer.machine.json", singer}};
            Stage stage(scene);
            stage.Step().Get<Machine>("Conductor").SetState("Act");
            int waited = 0;
            // The machine is looked for before each step, so 0 means it was gone as soon as Act
            // was set. The limit of 9 keeps a machine that never goes from hanging the test.
            for (; waited < 9 && stage[whose].Get<Machine>(); waited++) stage.Step();
            EXPECT_EQ(waited, frames) << whose;
        }
    }
}
