/*
 * Runs state machines described in small JSON files and checks which state is active, what their
 * variables hold and which errors they report. Each test puts its files into a Content first and
 * then builds a Stage whose objects refer to them; after that it lets time pass with Step, or acts
 * at once through SetState and Send. The actions and components registered here serve as probes:
 * they note what the machine did to them, or disturb it at an awkward moment. The log of Deed is
 * static and outlives a stage, so tests that read it clear it first.
 */
#include <fmt/format.h>

#include "engine/machine/machine.h"

#include "engine/machine/field.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

/// Writes itself into a log, and does what its text says.
class Deed : public StateAction {
public:
    // Shared by all deeds, in the order in which they are entered and left. A deed without a text
    // still leaves a space on entering, so even that shows up.
    static inline std::string log;
    static inline std::function<void()> late;  // what it reports when it is over, whenever that is
    Field<std::string> does;
    EventField event;
    void Enter() override {
        auto text = does.Get();
        // Noted before anything is done, so that a deed which throws or destroys its owner has
        // left its trace.
        log += text + " ";
        if (text == "finish" || text == "finish, send") Finish();
        // This covers "send" and "finish, send"; for the latter, Finish has already been called
        // above. The opposite order ends in "finish" and needs the line below.
        if (text.ends_with("send")) Send(event);
        if (text == "send, finish") Send(event), Finish();
        // WhileEntered ties the report to this one entry of the state: called after the state was
        // left, it does nothing, even if the same state has been entered again since.
        if (text == "late") late = WhileEntered([this] { Finish(), Send(event); });
        // The machine has to catch this, report it and treat the action as over, so that the state
        // can still move on.
        if (text == "fail") throw std::runtime_error("out of oil");
        if (text == "destroy") world.Destroy(Owner());
        if (text == "off") Owner().SetActive(false);
    }
    void Exit() override {
        log += "exit ";
        // Asks for another state while the machine is in the middle of leaving this one.
        if (does.Get() == "turn back") machine().SetState("A");
    }
    // The fields listed here are the ones that a machine file can fill in. Any other name, such as
    // "dose" in a test below, is reported as a mistake.
    DESCRIBE(Deed, (StateAction), (does, event))
};
REGISTER(Deed)

/// Starts the machine on its object whenever it comes on, before the machine itself does.
class Opener : public Component {
public:
    std::string state, event;
    void OnEnable() override {
        auto machine = object().Get<Machine>();
        // The state comes before the event, so that the event meets the state that was asked for:
        // with "Idle" and "OPEN" the machine goes to Idle and from there to Show.
        if (!state.empty()) machine->SetState(state);
        if (!event.empty()) machine->Send(event);
    }
    DESCRIBE(Opener, (Component), (state, event))
};
REGISTER(Opener)

static std::string Machines(std::string states, std::string rest = "") {
    // The rest follows the closing brace of the states, so it has to begin with a comma, as in ,
    // "vars": {...}.
    return R"({"states": {)" + states + "}" + rest + "}";
}
// One object whose machine reads machines/gate.machine.json. The Content with that file has to
// exist before a Stage is built from this.
static const std::string gate = R"([{"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}}]}])";

// An event beats "then", whether it is sent before or after the action finishes: both orders lead
// to C. An event that the active state does not hear is lost and not kept for the next one, or B
// would go back to A in the fourth case. A state without actions is finished at once, which is why
// the last case runs in circles within a single frame and has to be stopped.
TEST(Machines, FollowTheirStates) {
    struct {
        std::string states, path;  // the active state after each frame
    } cases[] = {
        {R"("A": {"do": [{"engine.Wait": {"time": 0.5}}], "then": "B"}, "B": {})", "A A B B"},
        {R"("A": {"do": [{"Deed": {"does": "finish, send", "event": "GO"}}], "then": "B", "on": {"GO": "C"}}, "B": {}, "C": {})",
         "C C C C"},
        {R"("A": {"do": [{"Deed": {"does": "send, finish", "event": "GO"}}], "then": "B", "on": {"GO": "C"}}, "B": {}, "C": {})",
         "C C C C"},
        {R"("A": {"do": [{"Deed": {"does": "finish, send", "event": "GO"}}], "then": "B"}, "B": {"on": {"GO": "A"}})",
         "B B B B"},
        {R"("A": {"do": [{"engine.RandomWait": {"least": 0.3, "most": 0.5}}], "then": "B"}, "B": {})", "A A B B"},
        {R"("A": {"do": ["Deed"], "then": "B"}, "B": {})", "A A A A"},  // an action that never finishes
        {R"("A": {"do": [{"Deed": {"does": "fail"}}], "then": "B"}, "B": {})", "B B B B"},  // an error line, once
        {R"("A": {"then": "B"}, "B": {"then": "A"})", "B B B B"},       // endless: an error line, and the game goes on
    };
    for (auto& one : cases) {
        Content content{{"machines/gate.machine.json", Machines(one.states)}};
        Stage stage(gate);
        std::string path;
        // The state is read after every one of the four frames, so a switch that comes a frame
        // early or late shows in the path.
        for (int i = 0; i < 4; i++)
            path += (i ? " " : "") + std::string(stage.Step().Get<Machine>("Gate").ActiveState());
        auto errors = stage.TakeErrors();
        EXPECT_EQ(path, one.path) << one.states;
        // Tells the two cases that must complain by their text: the deed that fails, and the
        // circle, which alone has "then": "A".
        bool complains = one.states.find("fail") != one.states.npos || one.states.find(R"("then": "A")") != one.states.npos;
        EXPECT_EQ(errors.empty(), !complains) << one.states;
    }
}

TEST(Machines, KeepASwitchMadeBeforeTheirStart) {
    Content content{
        {"machines/gate.machine.json", Machines(R"("Idle": {"on": {"TAP": "Tapped"}}, "Begin": {}, "Tapped": {})")}};
    Stage stage(gate);
    auto& machine = stage.Get<Machine>("Gate");
    // The switch takes effect at once, before the first frame. That frame would otherwise start
    // the first state of the file, Idle, and must not do so now.
    machine.SetState("Begin");
    EXPECT_EQ(machine.ActiveState(), "Begin");
    stage.Step();
    EXPECT_EQ(machine.ActiveState(), "Begin");

    for (auto* start : {"", "Idle"}) {
        // The copy has a machine of its own that has not run yet, although the original is already
        // in Begin.
        auto& other = *world.Copy(stage["Gate"]).Get<Machine>();
        if (*start) other.SetState(start);
        other.Send("TAP");  // kept until the first state was entered
        stage.Step();
        EXPECT_EQ(other.ActiveState(), "Tapped");
    }
    auto& told = *world.Copy(stage["Gate"]).Get<Machine>();
    told.Send("TAP");
    // A switch drops the events that were waiting when it was made. If TAP were still kept, Idle
    // would hear it and the machine would end in Tapped.
    told.SetState("Idle");  // later than that
    stage.Step();
    EXPECT_EQ(told.ActiveState(), "Idle");
    // An unknown state is reported and changes nothing. The count of one error below also shows
    // that the rest of the test caused none.
    machine.SetState("Nowhere");
    EXPECT_EQ(machine.ActiveState(), "Begin");
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

TEST(Machines, StartAlikeEachTimeTheyAreSwitchedOn) {
    Content content{{"clips/wave.clip.json", R"({"length": 0.5})"},
                    {"machines/gate.machine.json", Machines(R"("Idle": {"on": {"OPEN": "Show"}}, "Done": {},
                     "Show": {"do": [{"engine.PlayAnimation": {"state": "wave"}}], "then": "Done"})")}};
    // Three ways to the same state: straight to it, by an event to the first state, and by an
    // event after a switch.
    for (std::string how : {R"("state": "Show")", R"("event": "OPEN")", R"("state": "Idle", "event": "OPEN")"}) {
        // The Opener stands before the machine among the parts, so its OnEnable runs while the
        // machine is not yet on.
        Stage stage(R"([{"name": "Gate", "parts": [{"Opener": {)" + how +
                    R"(}}, {"engine.Machine": {"file": "gate"}}, {"engine.Animator": {"states": ["wave"]}}]}])");
        // The second round follows after the object was switched off and on again, and has to go
        // just like the first.
        for (int time : {1, 2}) {
            stage.Step();
            EXPECT_EQ(stage.Get<Machine>("Gate").ActiveState(), "Show") << how << time;
            // Three quarters of a second, enough for the clip of half a second to end and for
            // "then" to lead to Done.
            stage.Step(0.25f, 3);
            EXPECT_EQ(stage.Get<Machine>("Gate").ActiveState(), "Done") << how << time;
            stage["Gate"].SetActive(false);
            stage["Gate"].SetActive(true);
        }
    }
}

TEST(Machines, HearNothingFromStatesThatTheyLeft) {
    Content content{{"machines/gate.machine.json",
                     Machines(R"("A": {"do": [{"Deed": {"does": "late", "event": "GO"}}], "on": {"GO": "C"}},
                     "B": {"do": ["Deed"], "on": {"GO": "C"}, "then": "C"}, "C": {})")}};
    Stage stage(gate);
    auto& machine = stage.Step().Get<Machine>("Gate");
    // A copy, because entering A again replaces Deed::late with the report of the second time.
    auto reportOfTheFirstTime = Deed::late;
    machine.SetState("B");
    // The report finishes and sends GO, and B would go to C for either of them. Staying in B shows
    // that neither came through.
    reportOfTheFirstTime();
    EXPECT_EQ(machine.ActiveState(), "B");
    machine.SetState("A");
    // The machine is in A again, but this report belongs to the earlier entry and still counts for
    // nothing.
    reportOfTheFirstTime();
    EXPECT_EQ(machine.ActiveState(), "A");
    // The report of the current entry does count. A has no "then", so it is the event that leads
    // to C.
    Deed::late();
    EXPECT_EQ(machine.ActiveState(), "C");
}

TEST(Machines, LeaveTheirStateWhenSwitchedOffUnlessTheyKeepIt) {
    Content content{{"machines/gate.machine.json", Machines(R"("Idle": {"do": ["Deed"]}, "Begin": {"do": ["Deed"]})")}};
    Stage stage(gate);
    auto& machine = stage.Get<Machine>("Gate");
    for (bool keeps : {false, true}) {
        machine.keepState = keeps;
        machine.SetState("Begin");
        // Drops what entering left behind, so that the log holds just what switching off causes.
        Deed::log.clear();
        stage["Gate"].SetActive(false);
        EXPECT_EQ(Deed::log, keeps ? "" : "exit ");
        stage["Gate"].SetActive(true);
        stage.Step();
        // A machine that does not keep its state starts again with the first one, Idle, instead of
        // going back to Begin.
        EXPECT_EQ(machine.ActiveState(), keeps ? "Begin" : "Idle");
    }
    Deed::log.clear();
    // keepState is still true from the last round. Being destroyed makes the machine leave its
    // state all the same.
    world.Destroy(stage["Gate"]);
    EXPECT_EQ(Deed::log, "exit ");
}

TEST(Machines, FollowASwitchMadeOnTheWayOut) {
    Content content{{"machines/gate.machine.json",
                     Machines(R"("A": {}, "B": {"do": [{"Deed": {"does": "turn back"}}]}, "C": {"do": ["Deed"]})")}};
    Stage stage(gate);
    auto& machine = stage.Get<Machine>("Gate");
    // Entering B writes "turn back " into the log, which is why it is cleared before the switch
    // that matters.
    machine.SetState("B");
    Deed::log.clear();
    // Leaving B calls SetState("A") from inside this call. The inner, later wish wins, and the
    // outer switch must not go on to C afterwards.
    machine.SetState("C");
    EXPECT_EQ(machine.ActiveState(), "A");
    EXPECT_EQ(Deed::log, "exit ");  // C was never entered
}

TEST(Machines, WaitForTheEndOfAnAnimation) {
    Content content{{"clips/wave.clip.json", R"({"length": 0.5})"},
                    {"clips/sway.clip.json", R"({"length": 0.5, "loop": true})"},
                    {"clips/pose.clip.json", R"({"length": 0})"},
                    {"machines/gate.machine.json",
                     Machines(R"("Pose": {"do": [{"engine.PlayAnimation": {"state": "pose"}}], "then": "C"},
                     "A": {"do": [{"engine.PlayAnimation": {"state": "wave"}}], "then": "B"},
                     "B": {"do": [{"engine.PlayAnimation": {"state": "sway", "finishEvent": "ON"}}], "on": {"ON": "C"}}, "C": {})")}};
    Stage stage(
        R"([{"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}}, {"engine.Animator": {"states": ["sway", "wave", "pose"]}}]}])");
    auto& machine = stage.Get<Machine>("Gate");
    // SetState enters A at once, so the next two steps add up to the full half second of the clip
    // without a frame for starting.
    machine.SetState("A");
    stage.Step(0.25f);
    EXPECT_EQ(machine.ActiveState(), "A");
    stage.Step(0.25f);
    // Two switches in one frame: wave is over, so A leads to B, and there sway sends ON without
    // delay, since a looping clip has no end to wait for.
    EXPECT_EQ(machine.ActiveState(), "C");
    machine.SetState("Pose");
    stage.Step(0.25f);
    // A clip of length 0 is over by the first step instead of holding the machine for good.
    EXPECT_EQ(machine.ActiveState(), "C");
}

TEST(Machines, SurviveActionsThatEndThem) {
    // Both ends come from inside Enter of the first deed, while the machine still has a second
    // deed to enter and a "then" to follow.
    for (std::string end : {"destroy", "off"}) {
        Content content{{"machines/gate.machine.json",
                         Machines(R"("A": {"do": [{"Deed": {"does": ")" + end + R"("}}, "Deed"], "then": "A"})")}};
        Deed::log.clear();
        Stage stage(gate);
        // The second frame would show a machine that carries on after its end, since "then" leads
        // back into A.
        stage.Step(0.25f, 2);
        // The first deed is left once. The second was not entered, or its space would stand
        // between the two words.
        EXPECT_EQ(Deed::log, end + " exit ");
    }
}

TEST(Machines, ShareAndKeepVariables) {
    // One $ means a variable of the machine itself, two mean one that all machines share, from
    // global.json. The values in the machine file are defaults; those given with the component
    // replace them by name, so lamp is not null here but the object Lamp.
    Content content{
        {"machines/gate.machine.json",
         Machines(
             R"("A": {"do": [{"engine.AddFloat": {"variable": "$glow", "add": 1}}, {"engine.SetText": {"variable": "$$mood", "value": "calm"}},
                                              {"engine.Wait": {"time": "$glow"}}], "then": "B"}, "B": {})",
             R"(, "vars": {"float": {"glow": 0.25}, "object": {"lamp": null}})")},
        {"machines/global.json", R"({"text": {"mood": ""}})"}};
    Stage stage(
        R"([{"name": "Gate", "parts": [{"engine.Machine": {"file": "gate", "vars": {"object": {"lamp": "Lamp"}}}}]}, {"name": "Lamp"}])");
    auto& machine = stage.Get<Machine>("Gate");
    EXPECT_EQ(*machine.Find<float>("glow"), 0.25f);
    // The kind has to match as well as the name: there is a glow, but it is a float.
    EXPECT_EQ(machine.Find<int>("glow"), nullptr);
    EXPECT_EQ(*machine.Find<Ref<Object>>("lamp"), &stage["Lamp"]);
    // Entering A adds 1 to glow, so the wait begins with a time of 1.25 seconds.
    stage.Step(0.25f);
    *machine.Find<float>("glow") = 0.5f;  // read when it is used
    // Half a second passes in all. That is enough for the new time of 0.5, while a wait that had
    // kept its 1.25 would still be in A.
    stage.Step(0.25f, 2);
    EXPECT_EQ(machine.ActiveState(), "B");
    EXPECT_EQ(*Machine::Global().Find<std::string>("mood"), "calm");
}

TEST(Machines, MeanTheirOwnPartsByAName) {
    Content content{{"machines/gate.machine.json", Machines(R"("A": {"do": [
        {"engine.Call": {"target": "Lamp", "call": "SetActive", "with": [false]}}]})")}};
    // Every group has a Lamp of its own. First comes before the others and has no machine, so a
    // search through the whole scene from the top would find the wrong one there.
    Stage stage(R"([{"name": "First", "children": [{"name": "Wall", "children": [{"name": "Lamp"}]}]},
        {"name": "Second", "parts": [{"engine.Machine": {"file": "gate"}}],
            "children": [{"name": "Wall", "children": [{"name": "Lamp"}]}]},
        {"name": "Third", "children": [
            {"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}}]},
            {"name": "Wall", "children": [{"name": "Lamp"}]}]},
        {"name": "Row", "children": [{"name": "Lamp"}, {"name": "Lamp", "children": [
            {"name": "Switch", "parts": [{"engine.Machine": {"file": "gate"}}]}]}]}])");
    stage.Step();
    EXPECT_TRUE(stage["First/Wall/Lamp"].Active());
    // The lamp below the machine's own object is taken.
    EXPECT_FALSE(stage["Second/Wall/Lamp"].Active());
    EXPECT_FALSE(stage["Third/Wall/Lamp"].Active()) << "what stands around it, too";
    // Both children of Row are called Lamp. The search climbs from Switch and meets the lamp that
    // holds it before it gets to this one.
    EXPECT_TRUE(stage["Row"].Children()[0]->Active());
    EXPECT_FALSE(stage["Row"].Children()[1]->Active()) << "and what it is a part of";
}

TEST(Machines, TurnToAnAngleByTheShorterWay) {
    Content content{{"machines/gate.machine.json",
                     Machines(R"("A": {}, "To": {"do": [{"engine.TweenRotation": {"to": [0, 0, 10], "time": 1}}]},
                     "By": {"do": [{"engine.TweenRotation": {"to": [0, 0, -250], "by": true, "time": 1}}]})")}};
    Stage stage(gate);
    stage.Step();
    const struct {
        const char* state;
        float from, halfway;
    } cases[] = {{"To", 350, 0}, {"To", 30, 20}, {"By", 260, 135}};
    // From 350 to 10 the shorter way is 20 forward, so halfway is 360, the same as 0. From 30 it
    // is 20 back, hence 20. With "by" the whole turn is made as given: 260 - 125 = 135, where the
    // shorter way would have led to 315.
    for (auto& one : cases) {
        stage["Gate"].SetLocalAngle(one.from);
        // The angle is set first, as the turn starts from where the object stands on entering. The
        // second case asks for the state that is already active, which enters it afresh.
        stage.Get<Machine>("Gate").SetState(one.state);
        stage.Step(0.25f, 2);
        // The remainder lies between -180 and 180, so that 359.9999 and 0 count as neighbours.
        EXPECT_NEAR(std::remainder(stage["Gate"].LocalAngles().z - one.halfway, 360), 0, 1e-3) << one.from;
    }
}

TEST(Machines, MoveTurnAndCompare) {
    Content content{{"machines/gate.machine.json",
                     Machines(R"("A": {"do": [{"engine.TweenPosition": {"to": [2, 0, 0], "by": true, "time": 0.5}},
                     {"engine.TweenRotation": {"to": [0, 0, 90], "time": 0.5}}], "then": "B"},
                     "B": {"do": [{"engine.CompareFloat": {"value": "$eggs", "with": 2, "everyFrame": true,
                        "less": "FEW", "equal": "ENOUGH", "greater": "MANY"}}],
                        "on": {"FEW": "Few", "MANY": "Many", "ENOUGH": "Enough"}}, "Few": {}, "Enough": {}, "Many": {})",
                              R"(, "vars": {"float": {"eggs": 2}})")}};
    Stage stage(gate);
    auto& object = stage["Gate"];
    object.SetLocalPosition({1, 0, 0});
    stage.Step(0.25f, 2);  // one to enter
    // A quarter of a second out of half a one: 1 + 2 * 0.5 = 2 for the place, 90 * 0.5 = 45 for
    // the angle.
    EXPECT_EQ(object.LocalPosition().x, 2);
    EXPECT_NEAR(object.LocalAngles().z, 45, 1e-3);
    stage.Step(0.25f);
    EXPECT_EQ(object.LocalPosition().x, 3);
    EXPECT_NEAR(object.LocalAngles().z, 90, 1e-3);

    auto& machine = stage.Get<Machine>("Gate");
    // Both movements ended in the same frame, "then" led to B, and comparing 2 with 2 sent ENOUGH
    // at once.
    EXPECT_EQ(machine.ActiveState(), "Enough");
    for (auto [eggs, state] : {std::pair{1, "Few"}, {3, "Many"}}) {
        *machine.Find<float>("eggs") = float(eggs);
        // The comparison is made on entering, so the machine has already gone on to Few or Many
        // when SetState returns.
        machine.SetState("B");
        EXPECT_EQ(machine.ActiveState(), state);
    }
}

TEST(Machines, AddWholeNumbersPerSecond) {
    Content content{
        {"machines/gate.machine.json",
         Machines(
             R"("A": {"do": [{"engine.AddInt": {"variable": "$eggs", "add": 2, "everyFrame": true, "perSecond": true}}]})",
             R"(, "vars": {"int": {"eggs": 1}})")}};
    Stage stage(gate);
    // A frame of 0.25 seconds is worth half an egg, so the fractions have to be carried from frame
    // to frame. After the frame that enters, one second brings 2, and 1 + 2 = 3.
    stage.Step(0.25f, 1 + 4);
    EXPECT_EQ(*stage.Get<Machine>("Gate").Find<int>("eggs"), 3);
}

TEST(Machines, NameEveryMistakeAndWorkWithTheRest) {
    Content content{
        {"machines/gate.machine.json",
         Machines(
             R"("A": {"do": ["Nobody", {"Deed": {"dose": 1, "does": "$none", "event": "GOO"}}, {"engine.Call": {}}], "on": {"GO": "Z"}}, "B": {})")}};
    Stage stage(gate);
    // No step has been made: the mistakes are found while the machine is loaded, even those in
    // states that might not be entered for a long time. Each message gives the path through the
    // file to the faulty place, in the order of the file.
    EXPECT_EQ(stage.TakeErrors(),
              (std::vector<std::string>{
                  "gate.machine.json.states.A.do[0].Nobody: no such type",
                  "gate.machine.json.states.A.do[1].Deed.dose: Deed has no such field",
                  "gate.machine.json.states.A.do[1].Deed.does: there is no variable $none of this kind",
                  "gate.machine.json.states.A.do[1].Deed.event: no state hears GOO",
                  "gate.machine.json.states.A.do[2].engine.Call: no operation is named",
                  "gate.machine.json.states.A.on.GO: there is no state Z",
              }));
    // A is full of mistakes, but B can still be reached and the machine stays usable.
    stage.Get<Machine>("Gate").SetState("B");
    EXPECT_EQ(stage.Get<Machine>("Gate").ActiveState(), "B");
}

enum class Ripeness { Green, Ripe };
// Describing the enum lets a file name its values: "Ripe" becomes 1.
BOOST_DESCRIBE_ENUM(Ripeness, Green, Ripe)

/// Takes whatever an operation can take.
class Basket : public Component {
public:
    std::string log;
    void Take(Ref<Basket> from, float weight, const std::string& name, Ripeness ripeness) {
        // A null object is a valid argument and is written as "nobody".
        log += fmt::format("{} {} {} {}, ", from ? from->object().name : "nobody", weight, name, int(ripeness));
    }
    // Listing the method makes it an operation that engine.Call can find by its name.
    DESCRIBE(Basket, (Component), (Take))
};
REGISTER(Basket)

TEST(Machines, HandOnVariablesAndObjects) {
    // The type of the parameter decides what a text means. "Leaf" is an object in the first place
    // and plain text in the third; a variable that holds "Green" becomes an enum value, and a
    // whole number becomes a float. The calls name no target, so they go to the machine's own
    // object.
    Content content{{"machines/gate.machine.json", Machines(R"("A": {"do": [
        {"engine.Call": {"call": "Take", "with": ["Leaf", 2, "Leaf", "Ripe"]}},
        {"engine.Call": {"call": "Take", "with": ["$who", "$eggs", "$word", "$ripeness"]}},
        {"engine.Call": {"call": "Take", "with": [null, "$eggs", "", "Green"]}},
        {"engine.Call": {"call": "Take", "with": ["Nobody", 1, "", "Ripe"]}}]})",
                                                            R"(, "vars": {"object": {"who": "Hill"}, "int": {"eggs": 3},
            "text": {"word": "warm", "ripeness": "Green"}, "array": {"all": ["Hill/Leaf", "Gate", 7, "Nobody"]}})")}};
    // The Leaf below Gate has a Basket and the one below Hill has none, so the first call works
    // just with the nearer one.
    Stage stage(R"([{"name": "Gate", "parts": ["Basket", {"engine.Machine": {"file": "gate"}}], "children": [
        {"name": "Leaf", "parts": ["Basket"]}]}, {"name": "Hill", "parts": ["Basket"], "children": [{"name": "Leaf"}]}])");
    stage.Step();
    // The empty name of the third call leaves two spaces in a row. The fourth call has left
    // nothing here: an argument that cannot be turned into its type stops the whole call.
    EXPECT_EQ(stage.Get<Basket>("Gate").log, "Leaf 2 Leaf 1, Hill 3 warm 0, nobody 3  0, ");
    EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{"no object is named Nobody",
                                                            "Gate has no operation Take with these 4 arguments"}));

    auto& all = *stage.Get<Machine>("Gate").Find<Array>("all");
    // A text in an array that names an object, by a path too, has become a reference to it; the
    // number stays an int.
    EXPECT_EQ(std::any_cast<Ref<Object>>(all[0]), Ref(stage["Hill/Leaf"]));
    EXPECT_EQ(std::any_cast<int>(all[2]), 7);
    auto baskets = EachOf<Basket>(all);
    // The list keeps the length and the places of the array. Hill/Leaf has no Basket, 7 is no
    // object and Nobody does not exist, so each of them gives null.
    EXPECT_EQ(baskets, (std::vector<Ref<Basket>>{nullptr, stage["Gate"].Get<Basket>(), nullptr, nullptr}));
}

/// Copies a value of any kind, and says whether an object was given.
class Hand : public StateAction {
public:
    Field<std::any> from, to;
    Field<AnyRef> object;
    // A file that leaves the weight out gets 5, while one that says null gets a field that is
    // none.
    Field<float> weight = 5;
    void Enter() override {
        // The copy comes before the object is read. In the second Hand $other holds the number 1
        // until this line puts the lamp into it, and is then found to be an object.
        to.Set(from.Get());
        Deed::log += fmt::format("{} {}, ", object.Get() ? "somebody" : "nobody", weight.IsNone() ? -1 : weight.Get());
    }
    DESCRIBE(Hand, (StateAction), (from, to, object, weight))
};
REGISTER(Hand)

TEST(Machines, HaveFieldsForVariablesOfAnyKind) {
    Content content{{"machines/gate.machine.json", Machines(R"("A": {"do": [
        {"Hand": {"from": "$eggs", "to": "$glow", "object": "$lamp"}},
        {"Hand": {"from": "$lamp", "to": "$other", "object": "$other", "weight": null}},
        {"Hand": {"from": "lost", "to": "$glow"}}]})",
                                                            R"(, "vars": {"int": {"eggs": 2}, "float": {"glow": 0},
            "object": {"lamp": "Lamp"}, "any": {"other": 1}})")}};
    Deed::log.clear();
    Stage stage(R"([{"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}}]}, {"name": "Lamp"}])");
    auto& machine = stage.Step().Get<Machine>("Gate");
    EXPECT_EQ(Deed::log, "somebody 5, somebody -1, nobody 5, ");
    // The int 2 was converted for the float variable. The third Hand then tried to put the text
    // "lost" there, which left the value as it was.
    EXPECT_EQ(*machine.Find<float>("glow"), 2);
    EXPECT_EQ(std::any_cast<Ref<Object>>(*machine.Find<std::any>("other")), Ref(stage["Lamp"]));
}

class Drums : public Component {
public:
    std::vector<std::string> asked;
    Ref<Basket> Next(int step) {
        asked.push_back(std::to_string(step));
        // The call has already been counted above, so the first one is odd and gives Low, the
        // second gives High.
        return object().Near(asked.size() % 2 ? "Low" : "High")->Get<Basket>();
    }
    float Length() const { return 2.5f; }
    DESCRIBE(Drums, (Component), (Next, Length))
};
REGISTER(Drums)

TEST(Machines, KeepWhatACallGivesBack) {
    Content content{{"machines/show.machine.json", Machines(R"("A": {"do": [
        {"engine.Call": {"call": "Length", "result": "$wait"}},
        {"engine.Call": {"call": "Next", "with": ["$step"], "result": "$drum", "everyFrame": true}}]})",
                                                            R"(, "vars": {"int": {"step": 3}, "float": {"wait": 0},
            "object": {"drum": null}})")}};
    Stage stage(R"([{"name": "Drums", "parts": ["Drums", {"engine.Machine": {"file": "show"}}], "children": [
        {"name": "Low", "parts": ["Basket"]}, {"name": "High", "parts": ["Basket"]}]}])");
    auto& machine = stage.Step().Get<Machine>("Drums");
    EXPECT_EQ(*machine.Find<float>("wait"), 2.5f);
    // Next returns a Basket, but the variable is for objects, so it receives the object that the
    // Basket belongs to.
    EXPECT_EQ((*machine.Find<Ref<Object>>("drum"))->name, "Low");
    stage.Step();
    // With "everyFrame" the call is made again in the next frame, and its new result replaces the
    // old one.
    EXPECT_EQ((*machine.Find<Ref<Object>>("drum"))->name, "High");
}
