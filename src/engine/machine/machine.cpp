/*
 * Builds state machines from JSON files and runs them. A state is a list of actions; an event, or
 * the end of all its actions, leads to another state. SetState only notes the wanted state in
 * next, and Follow does the switching: it leaves the old state, enters the new one and repeats
 * while another is wanted. RunPass takes the actions through one step and stops as soon as they
 * lead elsewhere. The counter entries changes with each leaving and entering, so code that has
 * waited can tell whether its stay is over.
 */
#include "engine/machine/machine.h"

#include <fmt/format.h>

#include <set>

#include "engine/check.h"
#include "engine/data/files.h"
#include "engine/data/reader.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/reset.h"

namespace engine {

struct Machine::State {
    std::string name;
    std::vector<std::unique_ptr<StateAction>> actions;
    std::string then;                                    // the state after all actions have finished
    std::map<std::string, std::string, std::less<>> on;  // event -> state
};

static std::optional<Variables> global;
static const bool UNNAMED = AtReset([] { global.reset(); });
static const bool UNNAMED = AtCheck([](auto& expect) {
    for (auto& machine : world.FindAll<Machine>())
        expect(machine->IsOn() || machine->keepState || machine->ActiveState().empty(),
               fmt::format("machine {} is off, but still {}", machine->file, machine->ActiveState()));
});

Variables& Machine::Global() {
    static const std::string file = "machines/global.json";
    if (global) return *global;
    // Filled in before the file is read, so a missing or unreadable one leaves an empty set and
    // isn't tried again at each call.
    global.emplace();
    auto root = std::filesystem::exists(contentFolder / file) ? ReadJson(file) : nullptr;
    if (root) {
        Reader reader(file, *root);
        global->Walk(reader);
    }
    return *global;
}

Machine::Machine() = default;
// Defined here because State is complete only in this file, and deleting the states needs that.
Machine::~Machine() = default;

// ---- switching ------------------------------------------------------------------------------------------------------

Machine::State* Machine::StateNamed(std::string_view name) const {
    auto found = std::ranges::find(states, name, [](auto& state) -> std::string_view { return state->name; });
    return found == states.end() ? nullptr : found->get();
}

bool Machine::HasState(std::string_view name) {
    // Builds the machine if that hasn't happened yet; before, there are no states to find.
    Values();
    return StateNamed(name);
}

std::string_view Machine::ActiveState() const { return active ? std::string_view(active->name) : ""; }

void Machine::SetState(std::string_view name) {
    if (!HasState(name)) return LogError(fmt::format("machine {}: there is no state {}", file, name), object());
    // Replaces a state that was noted but not entered yet.
    next = StateNamed(name);
    if (running) return;  // the pass under way sees it as soon as its action returns
    if (active) return Follow();
    waiting.clear();           // they were meant for the state that this one takes the place of
    Ref<Machine> self = this;  // at its start, hooks that are still running may set up what the state needs
    // By then the machine may be gone, or Stop may have cleared next; both are asked again.
    world.AfterHooks([self] {
        if (self && self->next) self->Follow();
    });
}

/// The first transition of a pass wins.
void Machine::Take(std::string_view event) {
    if (!active || next) return;
    // A later event of the same pass is dropped, even if the state to come would hear it.
    auto found = active->on.find(event);
    if (found != active->on.end()) SetState(found->second);
}

void Machine::Send(std::string_view event) {
    // Before the first state is entered, events are kept for OnUpdate. Otherwise they count at
    // once or are lost.
    if (!active && (!stepped || ComesOn()))
        waiting.emplace_back(event);
    else
        Take(event);
}

/// All switching goes through this one loop, however states chain.
void Machine::Follow() {
    while (next) {
        if (std::exchange(countedFrame, now.frame) != now.frame) switches = 0;
        // States that lead to each other without taking time would hang the frame. The 101st
        // switch of a frame logs once and stops, but next stays set, and OnUpdate goes on from
        // there.
        if (++switches > 100) {
            if (switches == 101)
                LogError(fmt::format("machine {}: endless switching in {}", file, next->name), object());
            return;  // goes on in the next frame
        }
        // Cleared first, so that whatever stands in next after Leave was set by an exit step.
        auto* wanted = std::exchange(next, nullptr);
        // Leave adds 1. With entries at 7, 8 is expected; if an exit step calls Stop, its own
        // Leave makes it 9 and the switch is dropped.
        auto left = entries + 1;
        Leave();
        if (entries != left) return;  // an exit step has switched the machine off...
        if (next) continue;           // ...or wants another state
        active = wanted;
        entries++;
        busy = late = false;
        // The same action objects serve each stay in the state, so the marks of the last one must
        // go before Enter.
        for (auto& action : active->actions) action->entered = action->finished = action->idle = false;
        RunPass(&StateAction::Enter);
    }
}

void Machine::Leave() {
    auto* left = std::exchange(active, nullptr);
    // Counts even when there was no state, which also ends the calls made by WhileEntered.
    entries++;
    if (!left) return;
    // Restored and not just cleared, since Stop may be called in the middle of a pass. While it is
    // true, SetState in an exit step only notes the state.
    bool before = std::exchange(running, true);
    // An action that a pass cut short didn't reach has nothing to undo. The mark is cleared before
    // Exit, so Finish has no effect there, and Send reaches only a named receiver.
    for (auto& action : left->actions)
        if (std::exchange(action->entered, false)) Guard([&] { action->Exit(); }, *this);
    running = before;
}

/// One walk over the active state's actions. It ends early when one of them switches the state or the machine off.
void Machine::RunPass(void (StateAction::*step)()) {
    auto* state = active;
    bool entering = step == &StateAction::Enter, updating = step == &StateAction::Update;
    running = true;
    busy = false;
    for (auto& action : state->actions) {
        // Idle actions miss the updates only; a late update still reaches them.
        if (action->finished || (!entering && !action->entered) || (updating && action->idle)) continue;
        // Set before the step, so that Finish and Send work within Enter, and Exit follows even if
        // Enter fails halfway.
        if (entering) action->entered = true;
        bool goesOn = false;
        // The assignment after the comma is reached only if the step returns without throwing.
        Guard([&] { ((*action).*step)(), goesOn = true; }, *this);
        action->finished |= !goesOn;  // an error must not hold its state for ever
        if (next || active != state) break;
        busy |= !action->finished && !action->idle;
        late |= entering && action->WantsLate();
    }
    // A state without actions is over at once, so it passes straight to its then. An event sent in
    // the pass goes before that.
    bool isOver = active == state && !next && std::ranges::all_of(state->actions, &StateAction::finished);
    if (isOver && !state->then.empty()) SetState(state->then);  // still in the pass: whoever began it follows
    running = false;
}

// ---- hooks ----------------------------------------------------------------------------------------------------------

void Machine::OnEnable() {
    // A machine that has kept its state goes on in it; others begin anew in the next update.
    if (!active) stepped = false;
}

void Machine::OnUpdate() {
    if (!std::exchange(stepped, true)) {
        bool begins = !active;
        // A state asked for earlier goes before the start state.
        if (begins && !next) next = start;
        if (begins) Follow();
        // After the start state is entered, so that it hears them. Each may switch the state, and
        // the next event then meets the new one.
        for (auto& event : std::exchange(waiting, {})) Take(event);
        // The frame of the beginning runs Enter only; updates follow from the next frame on.
        if (begins) return;
    }
    // Left over when Follow has stopped at its limit.
    if (next) return Follow();
    if (!busy || !active) return;
    RunPass(&StateAction::Update);
    if (next) Follow();
}

void Machine::OnLateUpdate() {
    if (!late || !active) return;
    // RunPass works out busy anew. If the late pass found nothing to do, an update already asked
    // for by Finish would be lost.
    auto wasBusy = busy;
    RunPass(&StateAction::LateUpdate);
    busy |= wasBusy;
    if (next) Follow();
}

void Machine::OnDisable() {
    if (!keepState) Stop();
}

void Machine::Stop() {
    next = nullptr;
    waiting.clear();
    Leave();
}

// ---- actions --------------------------------------------------------------------------------------------------------

Object& StateAction::Owner() const { return owner->object(); }

void StateAction::Finish() {
    // An answer may come late, when its action has been left.
    if (!entered) return;  // of a state that was left
    finished = true;
    owner->busy = true;  // the next pass decides what follows
}

void StateAction::Send(const EventField& field) {
    if (field.event.empty()) return;
    // A named receiver gets the event even after the state was left; if it is gone, nobody does.
    if (field.to.Given()) {
        if (field.to) field.to->Send(field.event);
    } else if (entered) {
        owner->Send(field.event);
    }
}

float StateAction::Delta(bool realTime) const { return realTime ? now.unscaledDelta : now.delta; }

std::function<void()> StateAction::WhileEntered(std::function<void()> call) {
    Ref<Machine> machine = owner;
    // Coming back to the same state is another stay: a call made at entry 5 finds 7 after one
    // leaving and one entering, and does nothing.
    return [machine, entry = owner->entries, call = std::move(call)] {
        if (machine && machine->entries == entry) call();
    };
}

// ---- building -------------------------------------------------------------------------------------------------------

/// Reads fields of actions: "$name" is a variable of the machine, and names mean objects near it.
class MachineBuilder : public Reader {
public:
    MachineBuilder(Machine& m, const std::string& path, const Json& root) : Reader(path, root), machine(m) {}

    bool IsNull() override { return Now().is_null(); }
    std::optional<Slot> Variable(const std::type_info& kind) override {
        auto* text = Now().get_ptr<const std::string*>();
        if (!text || !text->starts_with('$')) return {};
        // "$speed" is looked up as speed among the machine's own variables, "$$speed" among the
        // global ones.
        bool isGlobal = text->starts_with("$$");
        auto name = text->substr(isGlobal ? 2 : 1);
        auto found = (isGlobal ? Machine::Global() : machine.values).Find(kind, name);
        // The empty slot is still returned, and a Field with such a one falls back on its
        // constant.
        if (!found.value) Error("there is no variable " + *text + " of this kind");
        return found;
    }

    /// The nearest: each copy of a template means its own parts.
    Object* Named(const std::string& name) const {
        return name.find(".template") == name.npos ? machine.object().Near(name) : LoadTemplate(name).Get();
    }
    Entity* Target(Entity* old, const std::type_info& wanted) override {
        if (!Now().is_string()) return Reader::Target(old, wanted);
        auto name = Now().get<std::string>();
        auto* found = Named(name);
        if (!found) Error("no object is named " + name);
        return found;
    }

    /// An event that no state of this machine hears is a mistake in its name, unless the action tells another one.
    void CheckSent(const std::string& event) {
        // Needs heard to be complete, which is why Build gathers the events of all states before
        // it reads an action.
        if (!event.empty() && !heard.contains(event) && !Around().contains("eventTarget"))
            Error("no state hears " + event);
    }

    void Build() {
        // Variables come before the states, since actions look theirs up while they are read.
        if (Enter("vars")) machine.values.Walk(*this), Leave();
        machine.values.Take(machine.vars);
        if (!Enter("states")) return Error("a machine needs states");
        for (auto& [name, state] : Now().items())
            if (state.contains("on"))
                for (auto& [event, wanted] : state["on"].items()) heard.insert(event);
        for (auto& name : Keys({})) {
            auto& state = *machine.states.emplace_back(std::make_unique<Machine::State>());
            state.name = name;
            Enter(name);
            state.then = Text("then");
            if (Enter("on")) Walk(*this, state.on), Leave();
            Each("do", [&](const Type& type) { Add(state, type); });
            Leave();
        }
        Leave();
        auto first = Text("start", machine.states.empty() ? "" : machine.states[0]->name);
        // With an unknown name this is null, and the machine then stays without a state until
        // SetState is called.
        machine.start = Known(first, "start");
        // Only now do all states exist; one may lead to another that comes later in the file.
        for (auto& state : machine.states) {
            if (!state->then.empty()) Known(state->then, "states." + state->name + ".then");
            for (auto& [event, wanted] : state->on) Known(wanted, "states." + state->name + ".on." + event);
        }
    }

private:
    void Add(Machine::State& state, const Type& type) {
        // Asked before the cast below, which checks nothing itself.
        if (!type.Is(typeid(StateAction))) return Error(type.name + " is no action");
        auto& action = state.actions.emplace_back(static_cast<StateAction*>(type.create()));
        action->owner = &machine;
        Fill(action.get(), type);
        // After Fill, as it judges the fields that were read.
        if (auto wrong = action->Check(); !wrong.empty()) Error(wrong);
    }
    Machine::State* Known(const std::string& name, const std::string& place) {
        auto* state = machine.StateNamed(name);
        if (!state) LogError(fmt::format("{}.{}: there is no state {}", File(), place, name));
        return state;
    }

    Machine& machine;
    std::set<std::string> heard;
};

void EventField::Walk(Archive& archive) {
    // Two forms are read: an object with "event" and "to", or just the name of the event. Entering
    // is only a trial here, so it is left again before the members are walked.
    if (archive.Enter("event")) {
        archive.Leave();
        WalkMembers(archive, Named{"event", event}, Named{"to", to});
    } else {
        archive.Value(event);
    }
    // Null for other archives, which have no list of events to compare with.
    auto* builder = dynamic_cast<MachineBuilder*>(&archive);
    if (builder && !to.Given()) builder->CheckSent(event);
}

void Array::Walk(Archive& archive) {
    engine::Walk(archive, static_cast<std::vector<std::any>&>(*this));
    auto* builder = dynamic_cast<MachineBuilder*>(&archive);
    for (auto& entry : *this) {
        auto* name = builder ? std::any_cast<std::string>(&entry) : nullptr;
        // A name that means no object stays a string, which EachOf later warns about.
        if (auto* object = name ? builder->Named(*name) : nullptr) entry = Ref<Object>(*object);
    }
}

/// Parsed once a file; each machine builds its own actions from it.
struct MachineFile {
    std::shared_ptr<const Json> root;
};
static std::shared_ptr<void> ReadMachine(const std::string& path) {
    auto root = ReadJson(path);
    return root ? std::make_shared<MachineFile>(MachineFile{root}) : nullptr;
}
static const bool UNNAMED = AddAssetKind(typeid(MachineFile), {"machines/", {".machine.json"}, ReadMachine, false});

Variables& Machine::Values() {
    // Marked before building, so a file that is missing is reported once, and a call that comes
    // back here meanwhile gets the values instead of building again.
    if (std::exchange(built, true)) return values;
    if (auto source = Load<MachineFile>(file))
        MachineBuilder(*this, file + ".machine.json", *source->root).Build();
    else
        LogError("there is no machine " + file, object());
    return values;
}

REGISTER(engine::Machine)
REGISTER(engine::StateAction)

}  // namespace engine
