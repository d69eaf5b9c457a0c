/*
 * Runs small machines, written as JSON beside each test, to check draws by weight and changes to a
 * sorting group. The content is set up first, then the stage whose scene names the machine's file.
 * Setting a state runs its actions at once, so the test reads the active state, a variable or a
 * neighbouring part without another frame.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/machine/machine.h"
#include "engine/render/drawable.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

TEST(Chances, FollowTheirWeights) {
    struct {
        std::string weights, drawn;  // in the order of their values
    } cases[] = {{"100 0 100", "AC"}, {"0 0 0", "A"}, {"5", "A"}, {"1 1 1", "ABC"}, {"", "-"}};
    for (auto& one : cases) {
        SCOPED_TRACE(one.weights);
        std::string events, texts, weight;
        std::istringstream weights(one.weights);
        // The letters follow the order of the weights and must stay within A to C, the states of
        // the machine below. With no weights both lists are empty: no event is sent, so "then"
        // leads to "-", and the word keeps its first "-".
        for (char name = 'A'; weights >> weight; name++) {
            auto comma = name == 'A' ? "" : ", ";
            events += fmt::format(R"({}{{"weight": {}, "doEvent": "{}"}})", comma, weight, name);
            texts += fmt::format(R"({}{{"weight": {}, "value": "{}"}})", comma, weight, name);
        }
        Content content{{"machines/dice.machine.json",
                         R"({"vars": {"text": {"word": "-"}}, "states": {"-": {}, "A": {}, "B": {}, "C": {},
            "Event": {"do": [{"QvTool.Actions.PM_Odds": {"oddInfos": [)" +
                             events +
                             R"(]}}], "on": {"A": "A", "B": "B", "C": "C"}, "then": "-"},
            "Word": {"do": [{"QvTool.PM_OddsSetString": {"oddInfos": [)" +
                             texts + R"(], "storeValue": "$word"}}]}}})"}};
        Stage stage(R"([{"name": "Dice", "parts": [{"engine.Machine": {"file": "dice"}}]}])");
        auto& machine = stage.Step().Get<Machine>("Dice");
        std::set<std::string> sent, stored;
        // Sixty rounds make a miss very unlikely: with three equal weights, the chance that some
        // letter never comes is about 3 * (2/3)^60, below one in a billion. The sets sort their
        // letters, so the order of the draws doesn't matter.
        for (int i = 0; i < 60; i++) {
            stage.Step();
            machine.SetState("Event");
            sent.emplace(machine.ActiveState());
            machine.SetState("Word");
            stored.insert(*machine.Find<std::string>("word"));
        }
        EXPECT_EQ(fmt::format("{}", fmt::join(sent, "")), one.drawn);
        EXPECT_EQ(fmt::format("{}", fmt::join(stored, "")), one.drawn);
    }
}

TEST(SortingGroups, ComeToTheFront) {
    Content content{{"machines/leaf.machine.json", R"({"states": {"Idle": {},
        "Front": {"do": [{"QvTool.PM_SetSortingGroup": {"orderInLayer": 9}}]},
        "Sky": {"do": [{"QvTool.PM_SetSortingGroup": {"sortingLayerName": "Sky"}}]}}})"}};
    Stage stage(
        R"([{"name": "Leaf", "parts": [{"engine.SortingGroup": {"sortingLayer": "Drag"}}, {"engine.Machine": {"file": "leaf"}}]}])");
    auto& machine = stage.Step().Get<Machine>("Leaf");
    auto& group = stage.Get<SortingGroup>("Leaf");
    machine.SetState("Front");
    EXPECT_EQ(group.sortingLayer.Name() + std::to_string(group.sortingOrder), "Drag9");
    // The action names a layer but no order, and the 9 from before stays, just as Drag stayed when
    // only the order was given.
    machine.SetState("Sky");
    EXPECT_EQ(group.sortingLayer.Name() + std::to_string(group.sortingOrder), "Sky9");
}
