/*
 * Runs actions that move objects along paths, to places or by an offset, and checks where the
 * object is after a given time and which state the machine has reached. Each case builds a flight,
 * which writes the action into the machine file, loads the scene and enters Act at once; the test
 * only has to let time pass. The later tests take endless movements, which must stop when their
 * state is left or their object is destroyed.
 */
#include <fmt/format.h>

#include "animation/motion_path.h"
#include "engine/machine/machine.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

/// A swallow and a nest that belongs to the machine, three units to the right. Two ducks keep to a path of their own.
struct Flight {
    // Has to stay above the stage, which loads these files while it is being built, and the
    // machine below is fetched from that stage.
    Content content;
    Stage stage{
        R"([{"name": "Swallow", "at": [3, -5]}, {"name": "Moth", "at": [1, 1]}, {"name": "Flower", "at": [4, 4]},
        {"name": "Raft", "children": [{"name": "Nest", "at": [3, 0], "parts": [{"engine.Machine": {"file": "nest"}}]}]},
        {"name": "Ducks", "parts": [
            {"QvTool.MotionPath": {"controlPoints": [[0, 0], [10, 0]]}},
            {"QvTool.FollowMotionPathCtrller": {"motionPath": "Ducks", "curUv": 0.2, "follower": [["Duck", 0]]}}],
         "children": [{"name": "Duck"}]}])"};
    // A step of no length starts the scene without using up any of the time that the cases count.
    Machine& machine{stage.Step(0.0f).Get<Machine>("Nest")};
    explicit Flight(const std::string& action)
        : content{
              {"machines/nest.machine.json",
               R"({"vars": {"array": {"up": [[0, 0], [0, 10]], "round": [[0, 0], [0, 5], [5, 5], [0, 0]], "all": ["Swallow", "Moth"]}},
                      "states": {"Idle": {}, "Act": {"do": [)" +
                   action + R"(], "then": "Over", "on": {"DONE": "Told"}}, "Over": {}, "Told": {}}})"}} {
        machine.SetState("Act");
    }
    std::string Seen(const std::string& who) {
        auto place = stage[who].Position();
        // Adding 0 turns a negative zero into a plain one, so "-0" is not printed for x; three
        // digits hide small rounding errors.
        return fmt::format("{:.3g} {:.3g} {:.3g} {}", place.x + 0.0f, place.y, stage[who].Angles().z,
                           machine.ActiveState());
    }
};

TEST(MachineWays, LeadWhereTheyShould) {
    // The path lies relative to the nest, so "up" runs from 3 0 to 3 10. The swallow first flies 5
    // units from 3 -5 to its start: at speed 5 it has gone 10 units after 2 s and is at 3 5, and
    // it arrives after 3 s. The path stays put even when the nest or its raft is what moves.
    struct {
        std::string action;
        int quarters;  ///< Of a second.
        std::string who, seen;
    } cases[] = {
        {R"({"QvTool.Actions.PathTweenMoveToMotionPath": {"gameObject": "Swallow", "rotTarget": "Swallow", "vectors": "$up", "speed": 5, "finishEvent": "DONE"}})",
         8, "Swallow", "3 5 90 Act"},
        {R"({"QvTool.Actions.PathTweenMoveToMotionPath": {"gameObject": "Swallow", "rotTarget": "Swallow", "vectors": "$up", "speed": 5, "finishEvent": "DONE"}})",
         14, "Swallow", "3 10 90 Told"},
        {R"({"QvTool.Actions.PathTweenMoveToMotionPath": {"vectors": "$up", "speed": 5}})", 12, "Nest", "3 10 0 Over"},
        {R"({"QvTool.Actions.PathTweenMoveToMotionPath": {"gameObject": "Raft", "vectors": "$up", "speed": 5}})", 14,
         "Raft", "3 10 0 Over"},
        {R"({"QvTool.Actions.PathTweenMoveToMotionPath": {"gameObject": "Swallow", "transformPosition": "Flower", "speed": 100}})",
         2, "Swallow", "4 4 0 Over"},
        {R"({"QvTool.Actions.PathTweenMoveTo_Simple": {"gameObject": "Swallow", "transformPosition": "Flower", "vectorPosition": [0, 1], "finishEvent": "DONE"}})",
         6, "Swallow", "4 5 0 Told"},
        {R"({"QvTool.Actions.PathTweenMoveTo_Simple": {"gameObject": "Swallow", "vectors": "$up", "time": null, "stopOnExit": null}})",
         6, "Swallow", "3 10 0 Over"},
        {R"({"PathTweenMoveBezierTo": {"gameObject": "Moth", "transformPosition": "Flower", "directionIndex": 2, "time": 1}})",
         2, "Moth", "2.5 2.5 45 Act"},
        {R"({"GameActions.PathTweenArrayMoveBy": {"moveTargets": "$all", "vector": [1, 0], "finishEvent": "DONE"}})", 6,
         "Moth", "2 1 0 Told"},
        {R"({"GameActions.PathTweenArrayMoveBy": {"moveTargets": "$all", "vector": [1, 0], "loopType": "loop", "loopDontFinish": true, "finishEvent": "DONE"}})",
         6, "Moth", "1.5 1 0 Act"},
        {R"({"QvTool.Actions.MoveToFollowMotionPathCtrller": {"target": "Ducks", "toValue": 0.5}})", 2, "Duck",
         "3.5 0 0 Act"},
        {R"({"QvTool.Actions.MoveAddFollowMotionPathCtrller": {"target": "Ducks", "toValue": 0.3, "moveNormalize": true}})",
         2, "Duck", "6 0 0 Act"},
        {R"({"QvTool.Actions.MoveAddFollowMotionPathCtrller": {"target": "Ducks", "toValue": -0.3, "moveNormalize": true, "time": 0}})",
         0, "Ducks", "-1"},
        {R"({"QvTool.Actions.MoveLoopFollowMotionPathCtrller": {"target": "Ducks", "speed": 0.5}})", 2, "Duck",
         "4.5 0 0 Act"}};
    // The ducks start at 0.2 of a path 10 long. Half of the way to 0.5 is 0.35, so x is 3.5. With
    // moveNormalize, 0.3 becomes a goal of 1 and half of the way is 0.6; -0.3 becomes -1. At speed
    // 0.5, half a second adds 0.25 and gives 4.5.
    for (auto& [action, quarters, who, seen] : cases) {
        SCOPED_TRACE(action);
        Flight flight(action);
        flight.stage.Step(0.25f, quarters);
        // Here the value on the path is compared, not a place, because -1 lies outside the path's
        // range from 0 to 1.
        if (who == "Ducks")
            EXPECT_EQ(fmt::format("{}", flight.stage.Get<QvTool::FollowMotionPathCtrller>(who).curUv), seen);
        else
            EXPECT_EQ(flight.Seen(who), seen);
    }
}

TEST(MachineWays, GoRoundBackwardsUntilTheStateIsLeft) {
    Flight flight(
        R"({"QvTool.Actions.PathTweenMoveToMotionPath": {"gameObject": "Swallow", "vectors": "$round", "speed": -5}})");
    // Ten seconds at speed 5 make 50 units, well over twice round this closed path of about 17,
    // and still the action has not finished.
    flight.stage.Step(0.25f, 40);
    EXPECT_EQ(flight.machine.ActiveState(), "Act");
    flight.machine.SetState("Idle");
    auto place = flight.stage["Swallow"].Position();
    flight.stage.Step(0.25f, 4);
    EXPECT_EQ(flight.stage["Swallow"].Position(), place);
    // Leaving the state must also leave no path part behind on the machine's object.
    EXPECT_FALSE(flight.stage["Nest"].Get<QvTool::MotionPath>());
}

TEST(MachineWays, EndWithTheirThing) {
    // Both actions would go on for ever, so only the loss of their object can bring the machine to
    // Over.
    for (std::string action :
         {R"({"QvTool.Actions.PathTweenMoveToMotionPath": {"gameObject": "Swallow", "vectors": "$round", "speed": 1}})",
          R"({"QvTool.Actions.TweenScale": {"gameObject": "Swallow", "style": "Loop"}})"}) {
        Flight flight(action);
        flight.stage.Step(0.25f, 2);
        EXPECT_EQ(flight.machine.ActiveState(), "Act") << action;
        world.Destroy(flight.stage["Swallow"]);
        // One step is enough for the action to notice that its object is gone.
        flight.stage.Step();
        EXPECT_EQ(flight.machine.ActiveState(), "Over") << action;
    }
}
