/*
 * Runs actions of the state machine against a fixed past of the player and checks what they
 * decide, store or change. Act() writes a machine file around the given action, builds a stage
 * that loads it, fills CollectionData and then enters the state that holds the action. A test then
 * reads the outcome from the machine's state, from its variables or from CollectionData. As Act()
 * starts afresh, cases don't build on each other.
 */
#include "progress/collection_data.h"
#include "scene_play/count_item.h"
#include "scene_play/flow_manager.h"
#include "scene_play/item_manager.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

/// A machine that acts by what the player has done: seven times lit a lamp, found a basket, found and used a hoe,
/// counted two eggs, heard one wish and fulfilled another.
class Deeds : public testing::Test {
protected:
    // Steps that depend on each other: the old stage goes before its content is replaced, the new
    // content is there before the stage loads "deed" from it, and the past is filled in before the
    // state is entered, because the action looks at it right then.
    void Act(const std::string& action) {
        stage.reset();
        content.emplace(std::initializer_list<std::pair<std::string, std::string>>{{"GlobalParams.asset.json", params},
                                                                                   {"machines/deed.machine.json", R"({
                "vars": {"int": {"number": -1}, "text": {"word": "-"}, "object": {"who": null}, "array": {"words": ["a", "b", "c"], "none": []}},
                "states": {"Idle": {}, "Act": {"do": [)" + action + R"(], "then": "Done",
                "on": {"YES": "Yes", "NO": "No", "MORE": "More"}}, "Yes": {}, "No": {}, "More": {}, "Done": {}}})"}});
        stage.emplace(R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager"]},
            {"name": "Door", "parts": ["engine.BoxCollider", "GameInput.TapEventWithoutDrop", {"UniqueId": {"uniqueId": "Door"}},
                {"CountItem": {"key": "Knocks", "maxCount": 3}}, {"engine.Machine": {"file": "deed"}}]}])");
        stage->Step();
        auto& data = CollectionData::instance();
        data.MarkItem("Lamp", 7);
        for (auto* item : {"Basket", "Hoe"}) data.AddItem(item);
        // Found and used once: the hoe now counts 0 as owned and 1 as used, while the basket is
        // still owned.
        data.UseItem("Hoe");
        data.SetCount("Eggs", 2);
        data.TriggerMission("Heard");
        data.FinishMission("Fulfilled");
        // Filling in the past has changed data as well. After this, a wish to save can only come
        // from the action under test.
        FlowManager::SceneDataSaved();
        Machine().SetState("Act");
    }
    engine::Machine& Machine() { return stage->Get<engine::Machine>("Door"); }

    // Read before Act() puts its own content in place, and handed on with it, so the stage still
    // finds the usual parameters.
    std::string params = *ReadContent("GlobalParams.asset.json");
    // Declared before the stage, so it outlives it: members are destroyed in reverse order.
    std::optional<Content> content;
    std::optional<Stage> stage;
    void TearDown() override { stage.reset(); }
};

TEST_F(Deeds, DecideTheWay) {
    // The way is the state reached in the end. Yes, No and More mean that an event was sent, Done
    // that the action ended without one, and Act that it is still waiting. With two eggs, a
    // comparison with 3 sends lessThan and leads to No; one with 2 has no event for being equal
    // and stays in Act.
    struct {
        std::string action, way;
    } cases[] = {
        {R"({"PM_CheckMarkV2": {"isTrue": "YES", "isFalse": "NO"}})", "Yes"},  // nothing is asked for, nothing missing
        {R"({"PM_CheckMarkV3": {"eventTrue": "YES", "eventFalse": "NO"}})", "No"},
        {R"({"PM_CheckMarkV2": {"markId": "Lamp", "isTrue": "YES", "isFalse": "NO"}})", "Yes"},
        {R"({"PM_CheckMarkV2": {"markId": "Moon", "isTrue": "YES", "isFalse": "NO"}})", "No"},
        {R"({"PM_CheckMarkV2": {"markId": "Moon", "isTrue": "YES", "everyFrame": true}})", "Act"},
        {R"({"PM_CheckMarkV3": {"markId": "Lamp", "eventTrue": "YES", "eventFalse": "NO"}})", "Yes"},
        {R"({"PM_CheckMark": {"markId": "Lamp", "eventFinish": "YES"}})", "Yes"},
        {R"({"PM_CheckMark": {"markId": "Moon", "eventFinish": "YES"}})", "Act"},
        {R"({"GameActions.PM_ItemStateV2": {"itemId": "Hoe", "none": "NO", "collected": "YES", "used": "MORE"}})",
         "More"},
        {R"({"GameActions.PM_ItemStateV2": {"itemId": "Basket", "none": "NO", "collected": "YES", "used": "MORE"}})",
         "Yes"},
        {R"({"GameActions.PM_ItemStateV2": {"itemId": "Rope", "none": "NO", "collected": "YES", "used": "MORE"}})",
         "No"},
        {R"({"GameActions.PM_ItemState": {"itemId": "Basket", "reachedEvent": "YES"}})", "Yes"},
        {R"({"GameActions.PM_ItemState": {"itemId": "Hoe", "reachedEvent": "YES"}})", "Done"},
        {R"({"GameActions.PM_ItemState": {"itemId": "Hoe", "state": "Used", "reachedEvent": "YES"}})", "Yes"},
        {R"({"GameActions.PM_ItemState": {"itemId": "Hoe", "reachedEvent": "YES", "updateForEveryFrame": true}})",
         "Act"},
        {R"({"GameActions.PM_ItemCountCompare": {"itemId": "Hoe", "lessThan": "NO", "equal": "YES"}})", "No"},
        {R"({"GameActions.PM_ItemCountCompare": {"itemId": "Hoe", "state": "UseCount", "equal": "YES"}})", "Yes"},
        {R"({"GameActions.PM_CheckCount": {"countKey": "Eggs", "greaterThan": "MORE"}})", "More"},
        {R"({"GameActions.PM_CheckCount": {"countKey": "Eggs", "integer": 3, "lessThan": "NO"}})", "No"},
        {R"({"GameActions.PM_CheckCount": {"countKey": "Eggs", "integer": 2, "lessThan": "NO"}})", "Act"},
        {R"({"GameActions.PM_CheckCount": {"countKey": "Eggs"}})", "Done"},
        {R"({"GameAction.CheckMissionState": {"missionId": "Heard", "eventTriggered": "YES", "eventFinished": "MORE"}})",
         "Yes"},
        {R"({"GameAction.CheckMissionState": {"missionId": "Fulfilled", "eventTriggered": "YES", "eventFinished": "MORE"}})",
         "More"},
        {R"({"GameAction.CheckMissionState": {"missionId": "Secret", "eventDefault": "NO"}})", "No"},
        {R"({"PM_IsMissionTriggered": {"missionId": "Fulfilled", "eventTrue": "YES", "eventFalse": "NO"}})", "Yes"},
        {R"({"PM_IsMissionTriggered": {"eventTrue": "YES", "eventFalse": "NO"}})", "No"},
        {R"({"GameFlow.IsPickUpItem": {"isTrue": "YES", "isFalse": "NO"}})", "No"},
    };
    for (auto& one : cases) {
        Act(one.action);
        // Gives actions that look again in each frame a chance to do so; they must still be
        // waiting afterwards.
        stage->Step();
        EXPECT_EQ(Machine().ActiveState(), one.way) << one.action;
    }
}

TEST_F(Deeds, AreToldAsNumbers) {
    // The variables start as -1 and "-", so these values mean that nothing was stored, as for a
    // missing id, an empty list or a target without a counter. The lamp's seven marks reach beyond
    // a list of three and give its last word, "c"; the unmarked moon gives the first, "a". One
    // knock from the first action and one from the second make 2.
    struct {
        std::string action;
        int number;
        std::string word;
    } cases[] = {
        {R"({"GameActions.PM_GetMarkCount": {"markId": "Lamp", "storeValue": "$number"}})", 7, "-"},
        {R"({"GameActions.PM_GetMarkCount": {"storeValue": "$number"}})", -1, "-"},
        {R"("GameActions.PM_MarkOwner", {"GameActions.PM_GetMarkCount": {"useOwnerId": true, "storeValue": "$number"}})",
         1, "-"},
        {R"({"GameActions.PM_MarkArrayGet": {"markId": "Lamp", "array": "$words", "storeValue": "$word"}})", -1, "c"},
        {R"({"GameActions.PM_MarkArrayGet": {"markId": "Moon", "array": "$words", "storeValue": "$word"}})", -1, "a"},
        {R"({"GameActions.PM_MarkArrayGet": {"markId": "Moon", "array": "$none", "storeValue": "$word"}})", -1, "-"},
        {R"({"GameActions.PM_GetCount": {"countKey": "Eggs", "storeValue": "$number"}})", 2, "-"},
        {R"({"GameActions.PM_GetCount": {"storeValue": "$number"}})", -1, "-"},
        {R"({"GameActions.AddCountItem": {"countKey": "Knocks"}}, {"GameActions.PM_AddTargetCount": {"storeValue": "$number"}})",
         2, "-"},
        {R"({"GameActions.PM_GetTargetCount": {"gameObject": "Season", "storeValue": "$number"}})", -1, "-"},
    };
    for (auto& one : cases) {
        Act(one.action);
        // No step is run in between: these actions have to finish while the state is being
        // entered, which is why Done is expected too.
        EXPECT_EQ(*Machine().Find<int>("number"), one.number) << one.action;
        EXPECT_EQ(*Machine().Find<std::string>("word"), one.word) << one.action;
        EXPECT_EQ(Machine().ActiveState(), "Done");
    }
}

TEST_F(Deeds, AreDoneAndUndone) {
    auto& data = CollectionData::instance();
    // Seven marks and one more are 8. The second action names no mark and must pass without harm.
    Act(R"({"PM_Mark": {"markId": "Lamp"}}, {"PM_Mark": {}})");
    EXPECT_EQ(data.GetMarkCount("Lamp"), 8);
    EXPECT_TRUE(FlowManager::needSaveScene);

    // Takes away all seven marks at once, not one of them. The past is filled in anew, so the mark
    // added above plays no part.
    Act(R"({"GameActions.PM_Unmark": {"markId": "Lamp"}}, {"GameActions.PM_Unmark": {}})");
    EXPECT_FALSE(data.IsMarkedItem("Lamp"));
    EXPECT_TRUE(FlowManager::needSaveScene);

    Act(R"({"GameActions.PM_ClearItem": {"itemId": "Basket"}})");
    EXPECT_EQ(data.GetItemCount("Basket"), 0);
    EXPECT_TRUE(FlowManager::needSaveScene);
}

// The action listens for taps on the door only while its state is active. Leaving the state has to
// end that, and entering it again has to start it again.
TEST_F(Deeds, FollowATapWhileTheirStateLasts) {
    Act(R"({"GameActions.AddEvent_TapEventWithoutDrop": {"fsmTarget": "Door", "toStateName": "Yes"}})");
    // Calls the door's handler directly, without a pointer, and tells the state the machine is in
    // afterwards.
    auto tap = [&] {
        stage->Get<GameInput::TapEventWithoutDrop>("Door").OnPointerClick();
        return std::string(Machine().ActiveState());
    };
    EXPECT_EQ(tap(), "Yes");
    // A listener left over from Act would lead from here to Yes.
    Machine().SetState("No");
    EXPECT_EQ(tap(), "No");
    Machine().SetState("Act");
    EXPECT_EQ(tap(), "Yes");
}
