/*
 * Exercises conditions on counts, marks and missions, first through their listeners directly and
 * then through scene parts that run actions once the conditions are met. The changes are made in
 * the shared CollectionData, and a condition hears of them between LoginEvent and LogoutEvent. The
 * scene tests step the stage before they set a mark, so that the parts have started by then. The
 * last test turns to story steps and counters, and checks that they keep a call that waits in a
 * state machine.
 */
#include "fsm_actions/state_machines.h"
#include "scene_play/count_item.h"
#include "scene_play/flow_conditions.h"
#include "scene_play/step_actions.h"
#include "tests/content.h"
#include "tests/stage.h"

TEST(Conditions, TellOfEveryChangeThatFulfilsThem) {
    Stage stage;
    auto& data = CollectionData::instance();
    ConditionInfo stones, helped;
    stones.conditionType = ConditionType::Count, stones.countKey = "T_Stone", stones.countNum = 3;
    helped.conditionType = ConditionType::Mission, helped.missionId = "M", helped.missionState = MissionState::Finished;
    int first = 0, second = 0, finished = 0;
    // Both calls log in to the same condition, and the later one takes the place of the earlier,
    // which is why first stays at 0 below.
    stones.LoginEvent({}, [&](auto&) { first++; });
    stones.LoginEvent({}, [&](auto&) { second++; });
    helped.LoginEvent({}, [&](auto&) { finished++; });
    // A count of 2 falls short of 3, while 3 and 4 both fulfil the condition, so second ends at 2:
    // it is told of later changes too, not just of the moment the limit is crossed.
    for (int count : {2, 3, 4}) data.SetCount("T_Stone", count);
    data.SetCount("Other", 3);
    data.FailMission("M");
    EXPECT_EQ(first, 0);
    EXPECT_EQ(second, 2);
    EXPECT_EQ(finished, 1);  // also when it fails
    EXPECT_FALSE(helped.IsReached());
    EXPECT_EQ(stones.ToEditorString(), "Done\tCount(T_Stone - 3)");

    stones.LogoutEvent();
    data.SetCount("T_Stone", 5);
    EXPECT_EQ(second, 2);
}

TEST(Conditions, CanBeAwaitedTogether) {
    Stage stage(
        R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]}, {"name": "Rain"}, {"name": "Rainbow", "active": false},
                    {"name": "Sky", "parts": [{"Flow_ComplexBehaviour": {"markId": "Seen", "conditionsInfo": [
                        {"conditionType": "Mark", "markId": "Sun"}, {"conditionType": "Mark", "markId": "Rain"}],
                        "reachAction": [{"on": "Rainbow", "call": "SetActive", "with": [true]}]}}]}])");
    auto& data = CollectionData::instance();
    stage.Step();
    // Sun fulfils one of the two conditions, and the action has to wait for Rain as well.
    data.MarkItem("Sun", 1);
    EXPECT_FALSE(stage["Rainbow"].Active());
    data.MarkItem("Rain", 1);
    EXPECT_TRUE(stage["Rainbow"].Active());
    EXPECT_EQ(data.GetMarkCount("Seen"), 1);
}

TEST(Conditions, OpenAndCloseATimeOfTheStory) {
    // Nothing and Comet list no conditionsInfo, so no mark holds back their beginning. Comet's
    // reachAction sets its mark Gone, which is also its end condition, so it is switched off
    // within the first step. Nothing has no endConditions either, and its reachAction must not
    // run, or Rainbow would be active before Sun is marked.
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]}, {"name": "Rainbow", "active": false},
                    {"name": "Sky", "parts": [{"Flow_MultiConditions": {
                        "conditionsInfo": [{"conditionType": "Mark", "markId": "Sun"}],
                        "endConditions": [{"conditionType": "Mark", "markId": "Night"}],
                        "reachAction": [{"on": "Rainbow", "call": "SetActive", "with": [true]}],
                        "onReachEndAction": [{"on": "Rainbow", "call": "SetActive", "with": [false]}]}}]},
                    {"name": "Nothing", "parts": [{"Flow_MultiConditions": {
                        "reachAction": [{"on": "Rainbow", "call": "SetActive", "with": [true]}]}}]},
                    {"name": "Comet", "parts": [{"Flow_Mark": {"markId": "Gone"}}, {"Flow_MultiConditions": {
                        "endConditions": [{"conditionType": "Mark", "markId": "Gone"}],
                        "reachAction": [{"on": "Comet", "call": "InternalMark"}],
                        "onReachEndAction": [{"on": "Comet", "call": "SetActive", "with": [false]}]}}]}])");
    auto& data = CollectionData::instance();
    stage.Step();
    EXPECT_FALSE(stage["Comet"].Active());    // its beginning brought its end
    EXPECT_FALSE(stage["Rainbow"].Active());  // without an end it has ended from the start
    data.MarkItem("Sun", 1);
    EXPECT_TRUE(stage["Rainbow"].Active());
    data.MarkItem("Night", 1);
    EXPECT_FALSE(stage["Rainbow"].Active());
}

TEST(StorySteps, LeaveTheCallThatWaitsInAMachine) {
    Content content{
        {"machines/gate.machine.json",
         R"({"states": {"Idle": {}, "Begin": {}, "Open": {"do": ["QvTool.Actions.PM_DynamicCallback"]}}})"}};
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]}, {"name": "Gate", "parts": ["engine.BoxCollider",
        {"engine.Machine": {"file": "gate"}}, {"CountItem": {"key": "T_Gate", "actions": [{"launchName": "Open"}]}}]}])");
    auto& gate = stage.Step().Get<engine::Machine>("Gate");
    ActionInfo begin, open;
    begin.actionType = ActionType::FsmTarget, begin.fsmTarget = gate;
    open.actionType = ActionType::FsmState, open.actionParam = "Open";
    int called = 0;
    for (bool byCounting : {false, true}) {
        // The callback stays with the machine until PM_DynamicCallback in Open calls it, so begin,
        // which runs in between, must not drop it. The first round gets to Open by a story step,
        // the second by the counter's launchName; one call from each makes 2.
        PM_Extensions::SetState(gate, "Idle", [&] { called++; });
        begin.Execute(ActionTargets(stage["Gate"]));
        byCounting ? stage.Get<CountItem>("Gate").OnClick() : open.Execute(ActionTargets(stage["Gate"]));
    }
    EXPECT_EQ(called, 2);
}
