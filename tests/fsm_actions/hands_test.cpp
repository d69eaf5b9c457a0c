/*
 * Tries out small actions, each in a machine that stands among a few plain objects. Workshop
 * writes the action into the state Act and enters that state as it is built; the test then lets
 * time pass or presses something and asks Value for a result as text. When the actions of Act are
 * done, the machine goes to Over, while the events YES and NO lead to Yes and No, so the name of
 * the state tells how an action ended.
 */
#include <fmt/format.h>

#include "engine/machine/machine.h"
#include "engine/physics/contacts.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/time/game_clock.h"

using namespace engine;

/// A machine beside a row of lamps, for small things that it can do.
struct Workshop {
    // Must stay the first member: members are built in this order, the stage loads the machines
    // from this content, and the machine is then looked up on the stage.
    Content content;
    Stage stage{R"([{"name": "Sun", "at": [1, 0, 0]}, {"name": "Moon", "at": [0, 1, 0]},
        {"name": "Lamps", "active": false, "children": [{"name": "A", "active": false}, {"name": "B", "active": false}, {"name": "C", "active": false}]},
        {"name": "Other", "parts": [{"engine.Machine": {"file": "other"}}]},
        {"name": "Master", "parts": [{"engine.Machine": {"file": "master"}}]}])"};
    // The step of no length lets the machines start, in their first state Idle, without any time
    // passing that a test would have to count.
    Machine& machine{stage.Step(0.0f).Get<Machine>("Master")};
    explicit Workshop(const std::string& action)
        : content{
              {"machines/other.machine.json", R"({"states": {"Idle": {"on": {"KEY": "Heard"}}, "Heard": {}}})"},
              {"machines/master.machine.json",
               R"({"vars": {"int": {"number": 7}, "float": {"size": 0}, "bool": {"truth": false}, "vector3": {"place": [3, 4, 0]},
                                "object": {"thing": null}, "colour": {"mid": "#000000"},
                                "array": {"lamps": ["A", "B", "C"], "one": ["A"], "drawn": []}},
                      "states": {"Idle": {}, "Act": {"do": [)" +
                   action +
                   R"(], "then": "Over", "on": {"YES": "Yes", "NO": "No"}}, "Over": {}, "Yes": {}, "No": {}}})"}} {
        // Actions that need no time have already done their work when the constructor returns, so
        // a test may read the result without a single step.
        machine.SetState("Act");
    }
    // A few fixed words are looked up first, then the machine's variables, type by type. A list is
    // told by its length and not by what it holds, and an object by its name, or "none" when
    // nothing is stored.
    std::string Value(const std::string& what) {
        if (what == "state") return std::string(machine.ActiveState());
        if (what == "lamps") {
            std::string burning;
            // A lamp counts by its own switch, even under a parent that is off: the row that
            // activates just A expects "A" while Lamps itself is still inactive.
            for (auto* name : {"A", "B", "C"})
                if (stage[name].Active()) burning += name;
            return burning;
        }
        if (what == "Sun") {
            auto place = stage["Sun"].Position();
            return fmt::format("{:.4f} {:.4f}", place.x, place.y);
        }
        if (auto* number = machine.Find<int>(what)) return fmt::format("{}", *number);
        if (auto* size = machine.Find<float>(what)) return fmt::format("{:.4g}", *size);
        if (auto* truth = machine.Find<bool>(what)) return *truth ? "yes" : "no";
        if (auto* list = machine.Find<Array>(what)) return fmt::format("{}", list->size());
        auto* thing = machine.Find<Ref<Object>>(what);
        return thing && *thing ? (*thing)->name : "none";
    }
};

TEST(SmallActions, DoWhatTheySay) {
    // Sun starts at (1, 0) and Moon is at (0, 1). Halfway along the arc between them is 45
    // degrees, so 0.7071 in both, where a straight line would give 0.5. MoveForward is not cut off
    // at its moveTime of 0.5: it moves for three whole frames, 1 + 4 * 0.75 = 4.
    struct {
        std::string action;
        // 0 leaves just what the state did on entry.
        int quarters;  ///< Of a second.
        std::string what, value;
    } cases[] = {
        {R"({"QvTool.Actions.SlerpPosition": {"target": "Sun", "toPos": "Moon", "useLocal": false, "time": 0.5}})", 1,
         "Sun", "0.7071 0.7071"},
        {R"({"QvTool.Actions.SlerpPosition_RandomOffset": {"moveParent": "Sun", "toTarget": "Moon", "radius": 0, "time": 0.5}})",
         2, "Sun", "0.0000 1.0000"},
        {R"({"QvTool.Actions.MoveForward": {"gameObject": "Sun", "forwardDir": "Right", "moveTime": 0.5, "moveSpeed": 4}})",
         3, "Sun", "4.0000 0.0000"},
        {R"({"QvTool.Actions.MoveForward": {"gameObject": "Sun", "moveDelay": 5, "moveTime": 2}})", 20, "state",
         "Over"},
        {R"({"QvTool.Actions.SetPosition_RandomOffset": {"gameObject": "Sun", "transformPosition": "Moon", "radius": 0}})",
         0, "Sun", "0.0000 1.0000"},
        {R"({"QvTool.Actions.ComparePosition": {"obj1": "Sun", "obj2": "Moon", "compareType": "Y", "lessThan": "YES"}})",
         0, "state", "Yes"},
        {R"({"CompareVector3Z": {"vector1": "$place", "vector2": [9, 9, 0], "equal": "YES"}})", 0, "state", "Yes"},
        {R"({"Vector3Magnitude": {"vector3Variable": "$place", "magnitude": "$size"}})", 0, "size", "5"},
        {R"({"TimeSubtract": {"time1": "01/01/2024 00:00:00", "time2": "12/31/2023 23:59:59", "storeResult": "$number"}})",
         0, "number", "31536000"},
        {R"({"TimeSubtract": {"time1": "01/02/2024 10", "time2": "01/02/2024 9:30", "storeResult": "$number"}})", 0,
         "number", "3600"},
        {R"({"TimeSubtract": {"time1": "01/02/2024 10", "time2": "", "storeResult": "$number"}})", 0, "number",
         "2147483647"},
        {R"({"QvTool.Actions.DelayCallMethod": {"behaviour": "Master", "methodName": "SetState", "parameters": ["Yes"], "delay": -1}})",
         0, "state", "Yes"},
        {R"({"QvTool.Actions.DelayCallMethod": {"behaviour": "Master", "methodName": "SetState", "parameters": ["Yes"], "delay": 0.5}})",
         2, "state", "Act"},
        {R"({"QvTool.Actions.DelayCallMethod": {"behaviour": "A", "methodName": "SetActive", "parameters": [true], "delay": -1}})",
         0, "lamps", "A"},
        {R"({"QvTool.PM_ActiveArray": {"arrayTarget": "$lamps", "count": 2, "lastIndex": -3}}, {"ActivateGameObject": {"gameObject": "C"}})",
         0, "lamps", "ABC"},
        {R"({"QvTool.PM_GetChildWithIndex": {"parent": "Lamps", "index": 2, "store": "$thing"}})", 0, "thing", "C"},
        {R"({"QvTool.PM_GetChildWithIndex": {"parent": "Lamps", "index": -1, "store": "$thing"}})", 0, "thing", "none"},
        {R"({"ActivateGameObject": {"gameObject": "Lamps"}})", 0, "lamps", "ABC"},
        {R"({"ActivateGameObject": {"gameObject": "A", "recursive": false}})", 0, "lamps", "A"},
        {R"({"ArrayGetRandoms": {"array": "$lamps", "min": 2, "max": 2, "storeArray": "$drawn"}})", 0, "drawn", "2"},
        {R"({"ArrayGetRandoms": {"array": "$one", "min": 3, "max": 0, "storeArray": "$drawn"}})", 0, "state", "Over"},
        {R"({"ArrayGetRandoms": {"array": "$lamps", "min": -3, "max": -2, "storeArray": "$drawn"}})", 0, "drawn", "0"},
        {R"({"GOCompareArrayExcludeSame": {"array": "$lamps", "gameObjectVariable": "B", "storeArray": "$drawn"}})", 0,
         "drawn", "2"},
        {R"({"QvTool.Actions.SetMotor": {"time": 0.5}})", 1, "state", "Act"},
        {R"({"QvTool.Actions.SetMotor": {"time": 0.5}})", 2, "state", "Over"},
        {R"({"QvTool.Actions.WaitPopupWindowClose": {}})", 1, "state", "Over"}};
    // The rows for TimeSubtract count only the largest unit in which the two times differ. From
    // 2023 to 2024 is one year of 365 days, 365 * 86400 = 31536000, although a second lies between
    // them, and from 9:30 to 10 is one hour, 3600.
    for (auto& [action, quarters, what, value] : cases) {
        Workshop workshop(action);
        // The rows that wait fix the exact frame. After two quarters, 0.5 seconds, SetMotor is
        // over, while DelayCallMethod with the same time has not made its call yet and still holds
        // the machine in Act.
        workshop.stage.Step(0.25f, quarters);
        // Numbers out of range are taken quietly: a lastIndex of -3 begins at the first lamp, a
        // child at -1 is "none", a draw of negative size is empty, and asking for three out of a
        // list of one still lets the action end.
        EXPECT_EQ(workshop.Value(what), value) << action;
    }
}

TEST(SmallActions, SwitchTheNextOnesEachTime) {
    // The count comes from the variable "number", which starts at 7 and so is more than the three
    // lamps.
    Workshop workshop(R"({"QvTool.PM_ActiveArray": {"arrayTarget": "$lamps", "count": "$number"}})");
    EXPECT_EQ(workshop.Value("lamps"), "ABC");
    for (auto* name : {"A", "B", "C"}) workshop.stage[name].SetActive(false);
    // The place in the list is kept from one entry to the next. The first round has used up the
    // lamps, so this one finds none left to light.
    workshop.machine.SetState("Act");
    EXPECT_EQ(workshop.Value("lamps"), "");
    // By the time the count is 2 the round begins at the front again and lights A and B. C stays
    // dark, so the entry with -1 has not lit it either.
    for (int count : {-1, 2}) {
        *workshop.machine.Find<int>("number") = count;
        workshop.machine.SetState("Act");
    }
    EXPECT_EQ(workshop.Value("lamps"), "AB");
}

TEST(SmallActions, TellAnotherMachineOfAKey) {
    Workshop workshop(R"({"AnyKey": {"eventTarget": "Other", "sendEvent": "KEY"}}, {"engine.Call": {"call": "SetActive", "with": [true]}})");
    auto& other = workshop.stage.Get<Machine>("Other");
    // The other machine listens for KEY only in Idle, its first state, which it has reached in the
    // step made by the Workshop.
    workshop.stage.Keyboard().Press("space");
    workshop.stage.Step();
    EXPECT_EQ(other.ActiveState(), "Heard");
}

TEST(SmallActions, CallOnlyWhatFitsExactly) {
    Workshop workshop(
        R"({"QvTool.Actions.DelayCallMethod": {"behaviour": "Master", "methodName": "SetState", "parameters": ["$number"], "delay": -1}})");
    // The variable "number" holds an int where SetState takes a name. Nothing is converted: the
    // call is reported and left out, but the action still ends, so the machine goes on to Over
    // instead of staying in Act.
    EXPECT_EQ(workshop.stage.TakeErrors(), std::vector<std::string>{"Invalid Method Name or Parameters: SetState\n"});
    EXPECT_EQ(workshop.machine.ActiveState(), "Over");
}

TEST(SmallActions, HearKeysOnly) {
    Workshop workshop(
        R"({"WaitAnyKey": {"sendEvent": "YES"}}, {"GetMouseButtonDown": {"button": "Right", "storeResult": "$truth"}})");
    // Both actions run side by side. A mouse press and a pad button are not keys, so WaitAnyKey
    // holds the state, and this press must not pass for the right mouse button either.
    workshop.stage.Mouse().Press({10, 10});
    workshop.stage.Pad().Press("buttonSouth");
    workshop.stage.Step();
    EXPECT_EQ(workshop.machine.ActiveState(), "Act");
    EXPECT_EQ(workshop.Value("truth"), "no");
    workshop.stage.Keyboard().Press("space");
    workshop.stage.Step();
    EXPECT_EQ(workshop.machine.ActiveState(), "Yes");
}
