/*
 * Checks a list of machines that are sent into a state together, at random, after a delay, in
 * steps or by the list's name. The calls come either straight from the test or through the
 * gardener, a machine on the same object as the list, whose states each hold one action. Bushes
 * that were called stand in Begin until Shaken collects their names and sets them back to Still,
 * so it has to be asked after each call for the next result to count only new ones.
 */
#include "fsm_actions/machine_arrays.h"

#include "engine/machine/field.h"
#include "engine/time/clock.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

/// Five bushes, and a machine beside their list that commands them.
class Bushes : public testing::Test {
protected:
    // The class of the list can be chosen, and "more" is put behind its last field, so it has to
    // begin with a comma. The bushes are named 1 to 5, in the order of listFsm.
    static std::string Scene(const std::string& list = "FSMArrayCtrl", const std::string& more = "") {
        std::string scene = R"([{"name": "List", "parts": [{")" + list +
                            R"(": {"markName": "Garden", "listFsm": ["1", "2", "3", "4", "5"])" + more +
                            R"(}}, {"engine.Machine": {"file": "gardener"}}]})";
        for (int i = 1; i <= 5; i++)
            scene += fmt::format(R"(, {{"name": "{}", "parts": [{{"engine.Machine": {{"file": "bush"}}}}]}})", i);
        return scene + "]";
    }
    /// Which of them have shaken since last asked.
    std::string Shaken() {
        std::string names;
        for (auto* name : {"1", "2", "3", "4", "5"}) {
            auto object = world.FindObject(name);
            // A bush that is gone, or that has lost its machine, is passed over, so tests may
            // destroy some and still ask.
            auto machine = object ? object->Get<Machine>() : nullptr;
            if (!machine || machine->ActiveState() != "Begin") continue;
            machine->SetState("Still");
            names += name;
        }
        return names;
    }
    // Built before each test's own stage, which needs these machines. In Late the smallest delay
    // is larger than the greatest, and Soon gives no delay at all.
    Content content{{"machines/bush.machine.json", R"({"states": {"Still": {}, "Begin": {}}})"},
                    {"machines/gardener.machine.json", R"({"vars": {"array": {"all": []}}, "states": {"Idle": {},
        "All": {"do": [{"GameActions.PM_CallStateArrayCtrl": {"stateNameValue": "Begin"}}], "then": "Idle"},
        "First": {"do": [{"GameActions.PM_CallStateArrayCtrl_Pro": {"target": "List", "stepValue": 1, "stateNameValue": "Begin"}}], "then": "Idle"},
        "Late": {"do": [{"GameActions.PM_CallStateArrayCtrl_RandomDelay": {"minDelay": 2, "maxDelay": 1, "stateName": "Begin", "finishWaitDelay": true}}], "then": "Idle"},
        "Soon": {"do": [{"GameActions.PM_CallStateArrayCtrl_RandomDelay": {"minDelay": null, "stateName": "Begin"}}], "then": "Idle"},
        "Get": {"do": [{"PM_GetFSMArray": {"name_FSMArrayCtrl": "Garden", "storeArray": "$all"}}], "then": "Idle"}}})"}};
};

TEST_F(Bushes, ShakeByTurns) {
    Stage stage(Scene());
    auto& list = stage.Step().Get<FSMArrayCtrl>("List");
    list.CallStateWithRandom(3, "Begin");
    auto first = Shaken();
    EXPECT_EQ(first.size(), 3u);
    list.CallState("Begin");  // all of them: nobody is avoided for it, the next time
    EXPECT_EQ(Shaken(), "12345");
    // Clears what was logged so far, so that the check below sees only the message of the next
    // draw.
    stage.TakeLog();
    // The three of the draw before are avoided, even though all were called in between. That
    // leaves 5 - 3 = 2, fewer than asked for, so both are called and the shortage is logged.
    list.CallStateWithRandom(3, "Begin");
    auto others = Shaken();
    EXPECT_EQ(others.size(), 2u);
    EXPECT_EQ(others.find_first_of(first), others.npos);
    EXPECT_EQ(stage.TakeLog(), std::vector<std::string>{"2 数组的长度不够 3"});

    list.CallStateWithRandom(0, "Begin");
    EXPECT_EQ(Shaken() + std::to_string(list.preChooseList.size()), "0");
    world.Destroy(stage["2"]);
    // The draw of 0 has emptied preChooseList, so all five places are open again. One of the four
    // drawn may be the empty place of 2, which leaves three or four bushes.
    list.CallStateWithRandom(4, "Begin");  // a bush that is gone may be among them
    EXPECT_GE(Shaken().size(), 3u);
}

TEST_F(Bushes, ShakeEachInItsOwnTime) {
    Stage stage(Scene());
    auto& list = stage.Step().Get<FSMArrayCtrl>("List");
    auto& gardener = stage.Get<Machine>("List");
    // With the game's time stopped, the delayed calls of Soon must still arrive in the next step.
    // The scale is set back to 1 before Late is tried.
    now.timeScale = 0;  // real seconds
    gardener.SetState("Soon");
    EXPECT_EQ(gardener.ActiveState(), "Idle");
    stage.Step();
    EXPECT_EQ(Shaken(), "12345");
    now.timeScale = 1;
    gardener.SetState("Late");
    // After 1.75 seconds nobody has shaken, and after 2.25 all have, so a greatest delay below the
    // smallest doesn't bring the calls forward. With finishWaitDelay the gardener stays in Late
    // until then.
    stage.Step(0.25f, 7);
    EXPECT_EQ(Shaken(), "");
    EXPECT_EQ(gardener.ActiveState(), "Late");
    stage.Step(0.25f, 2);
    EXPECT_EQ(Shaken(), "12345");
    EXPECT_EQ(gardener.ActiveState(), "Idle");

    // Places count from 0, so 1 is the bush "2", while -1 and 5 lie outside the list from the
    // start. Place 4 is still valid now, so the list must be looked at again when the delay is
    // over.
    for (int index : {-1, 1, 4, 5}) list.CallStateDelay(0.5f, index, "Begin");
    list.listFsm.resize(2);  // the fifth place is gone when its time comes
    stage.Step(0.25f, 3);
    EXPECT_EQ(Shaken(), "2");
}

TEST_F(Bushes, AreCalledInStepsAndByName) {
    Stage stage(Scene("FSMArrayCtrl_Pro", R"(, "stepList": [{"list": ["1", "3"]}, {"list": ["5"]}])"));
    auto& list = stage.Step().Get<FSMArrayCtrl_Pro>("List");
    std::string steps;
    // Steps count from 1: step 1 is the first entry of stepList, while 0 and 3 lie outside and
    // call nobody.
    for (int step = 0; step <= 3; step++) {
        list.CallStateWithStep(step, "Begin");
        steps += Shaken() + ",";
    }
    EXPECT_EQ(steps, ",13,5,,");
    auto& gardener = stage.Get<Machine>("List");
    gardener.SetState("First");
    EXPECT_EQ(Shaken(), "13");
    // This action names no target and finds the list on the gardener's own object, although the
    // list is of the class FSMArrayCtrl_Pro here.
    gardener.SetState("All");
    EXPECT_EQ(Shaken(), "12345");
    FSMArrayCtrl::StaticCall("Garden", "Begin");
    EXPECT_EQ(Shaken(), "12345");

    // Only the machine goes, and the object "4" stays. Its place in the stored array becomes null
    // rather than closing up, so the others keep their positions.
    world.Destroy(*stage["4"].Get<Machine>());
    gardener.SetState("Get");
    auto all = EachOf<Object>(*gardener.Find<Array>("all"));
    EXPECT_EQ(all, (std::vector<Ref<Object>>{stage["1"], stage["2"], stage["3"], nullptr, stage["5"]}));
}
