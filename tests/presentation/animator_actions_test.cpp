/*
 * Checks the machine actions that play, fade, delay or await an animation. The fixture builds a
 * gate and a keeper whose machine rests in Idle; putting it into Act runs the action under test.
 * Where the machine ends up tells what happened: Act means that it still waits, Over that the
 * action finished, Told that its DONE event arrived. Time moves by quarters of a second.
 */
#include <fmt/format.h>

#include "engine/animation/animator.h"
#include "engine/machine/machine.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

/// A gate that swings in the wind until a machine moves it; to open takes it a second.
struct Gate {
    // Members are built in the order they stand in: the clips and the machine's file before the
    // stage that loads them, and the stage before the two references into it.
    Content content;
    Stage stage{R"([{"name": "Gate", "parts": [{"engine.Animator": {"states": ["swing", "open"]}}]},
                    {"name": "Keeper", "parts": [{"engine.Machine": {"file": "keeper"}}]}])"};
    Machine& machine{stage.Step(0.0f).Get<Machine>("Keeper")};
    Animator& gate{stage.Get<Animator>("Gate")};
    // The action is pasted into the list of the state Act, so it has to be a complete JSON object.
    explicit Gate(const std::string& action)
        : content{{"clips/swing.clip.json", R"({"length": 2, "loop": true})"},
                  {"clips/open.clip.json", R"({"length": 1})"},
                  {"machines/keeper.machine.json",
                   R"({"vars": {"array": {"gates": ["Gate", "Keeper"]}}, "states": {"Idle": {}, "Act": {"do": [)" +
                       action + R"(], "then": "Over", "on": {"DONE": "Told"}}, "Over": {}, "Told": {}}})"}} {}
    std::string Now() const {
        return fmt::format("{} {:.2f} {}", gate.StateName(), gate.NormalisedTime(), machine.ActiveState());
    }
};

TEST(AnimatorActions, MoveAGate) {
    // With a finish event the actions hold the machine in Act until the gate is through, while the
    // plain AnimatorPlay is Over when open has only reached 0.25. With 0 quarters the gate is
    // looked at right after SetState. The array also names the Keeper, which has no animator and
    // mustn't keep the Gate from opening.
    struct {
        std::string action;
        int quarters;  ///< Of a second.
        // State, share of the clip and machine state, as Now gives them. A quarter of a second is
        // 0.125 of the swing's two seconds, printed as 0.12; open doesn't loop and counts on past
        // 1. After the fixed delay of 0.5 s the second step both plays open and moves it, hence
        // 0.25.
        std::string seen;
    } cases[] = {
        {R"({"QvTool.Actions.AnimatorPlay": {"gameObject": "Gate", "stateName": "open", "eventOnPlayDone": "DONE"}})",
         3, "open 0.75 Act"},
        {R"({"QvTool.Actions.AnimatorPlay": {"gameObject": "Gate", "stateName": "open", "eventOnPlayDone": "DONE"}})",
         5, "open 1.25 Told"},
        {R"({"QvTool.Actions.AnimatorCrossFade": {"gameObject": "Gate", "stateName": "open", "transitionDuration": 0.5, "eventOnPlayDone": "DONE"}})",
         6, "open 1.50 Told"},
        {R"({"QvTool.Actions.AnimatorWait": {"gameObject": "Gate", "finishEvent": "DONE"}})", 8, "swing 1.00 Act"},
        {R"({"QvTool.Actions.AnimatorArrayPlay": {"array": "$gates", "stateName": "open", "normalizedTime": 0.5}})", 0,
         "open 0.50 Over"},
        {R"({"AnimatorPlay": {"gameObject": "Gate", "stateName": "open"}})", 1, "open 0.25 Over"},
        {R"({"AnimatorCrossFade": {"gameObject": "Gate", "stateName": "open", "normalizedTime": 0.25}})", 1,
         "open 0.50 Over"},
        {R"({"AnimatorCrossFadeInFixedTime": {"gameObject": "Gate"}})", 1, "swing 0.12 Act"},
        {R"({"AnimatorDelayPlay": {"gameObject": "Gate", "stateName": "open", "max": 0}})", 0, "open 0.00 Over"},
        {R"({"AnimatorDelayPlay": {"gameObject": "Gate", "stateName": "open", "delayType": "Fixed", "min": 0.5}})", 1,
         "swing 0.12 Act"},
        {R"({"AnimatorDelayPlay": {"gameObject": "Gate", "stateName": "open", "delayType": "Fixed", "min": 0.5}})", 2,
         "open 0.25 Over"}};
    for (auto& [action, quarters, seen] : cases) {
        Gate gate(action);
        gate.machine.SetState("Act");
        gate.stage.Step(0.25f, quarters);
        EXPECT_EQ(gate.Now(), seen) << action;
    }
}

TEST(AnimatorActions, OpenItAsOftenAsTheyAreAsked) {
    Gate gate(
        R"({"QvTool.Actions.AnimatorPlay": {"gameObject": "Gate", "stateName": "open", "normalizedTime": 0, "eventOnPlayDone": "DONE"}})");
    gate.machine.SetState("Act");
    gate.stage.Step(0.25f, 3);
    gate.machine.SetState("Idle");  // left early, it tells nobody
    gate.stage.Step(0.25f, 3);
    EXPECT_EQ(gate.machine.ActiveState(), "Idle");
    gate.machine.SetState("Act");  // it stands open already
    gate.stage.Step(0.25f, 3);
    EXPECT_EQ(gate.machine.ActiveState(), "Act");
    // Five quarters after the second start, just as for a first one. If the old run still counted,
    // DONE would have come early.
    gate.stage.Step(0.25f, 2);
    EXPECT_EQ(gate.machine.ActiveState(), "Told");
}

TEST(AnimatorActions, GoOnWhereNothingCanMove) {
    for (std::string state : {"fly", "open"}) {
        Gate gate(R"({"QvTool.Actions.AnimatorPlay": {"gameObject": "Gate", "stateName": ")" + state +
                  R"(", "eventOnPlayDone": "DONE"}})");
        // Either the gate is on and the state unknown, or the state is known and the gate is off;
        // both have to fail alike.
        gate.stage["Gate"].SetActive(state == "fly");
        gate.stage.TakeLog();
        gate.machine.SetState("Act");
        // Reached within SetState: a play that fails ends the action without DONE, which would
        // have led to Told.
        EXPECT_EQ(gate.machine.ActiveState(), "Over");
        EXPECT_EQ(gate.stage.TakeLog(),
                  std::vector{"Animator Play Failed , state is " + state + " layer 0 PM State: Act "});
    }
}

TEST(AnimatorActions, WaitForAGateAsLongAsItExists) {
    for (std::string action :
         {R"("QvTool.Actions.AnimatorPlay": {"stateName": "open", )",
          R"("QvTool.Actions.AnimatorCrossFade": {"stateName": "open", )", R"("QvTool.Actions.AnimatorWait": {)"})
        for (bool comesBack : {false, true}) {
            Gate gate("{" + action + R"("gameObject": "Gate"}})");
            // Six quarters bring the swing to 0.75 and the step in Act to 0.875, so the waiting
            // action isn't through when the gate is taken away.
            gate.stage.Step(0.25f, 6);
            gate.machine.SetState("Act");
            gate.stage.Step();
            comesBack ? gate.stage["Gate"].SetActive(false) : world.Destroy(gate.stage["Gate"]);
            gate.stage.Step();
            // A gate that is only switched off keeps the machine waiting; a destroyed one lets it
            // go on.
            EXPECT_EQ(gate.machine.ActiveState(), comesBack ? "Act" : "Over") << action;
            if (!comesBack) continue;
            gate.stage["Gate"].SetActive(true);  // it begins anew
            // Three seconds, enough for a whole swing of two.
            gate.stage.Step(0.25f, 12);
            EXPECT_EQ(gate.machine.ActiveState(), "Over") << action;
        }
}
