#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/machine/variables.h"
#include "engine/object/component.h"

namespace engine {

class Machine;

/// An event that an action sends, as "LIT", or to another machine as {"event": "LIT", "to": "Gate"}. Unset sends
/// nothing.
struct EventField {
    std::string event;
    Ref<Machine> to;
    void Walk(Archive&);
};

/// One step of a state. All steps of a state begin together, entered in the order of the list; frame steps begin with
/// the next frame. Without Finish it stays active until the state is left.
///
/// An action stands beside what it acts on, else in src/fsm_actions. Data calls it by its registered name:
///     /// Lets a lamp burn for a while.                          {"BurnLamp": {"lamp": "Lantern", "time": "$evening"}}
///     class BurnLamp : public engine::StateAction {
///         engine::Target lamp;            // the machine's own object, unless another one is named
///         engine::Field<float> time = 1;  // a constant or a variable
///         float burnt = 0;
///         void Enter() override { burnt = 0, lamp.Get(*this)->Get<Lamp>()->Light(); }
///         void Update() override { if ((burnt += Delta(false)) >= time) Finish(); }
///         DESCRIBE(BurnLamp, (StateAction), (lamp, time))
///     };
///     REGISTER(BurnLamp)
/// Its source file includes engine/machine/field.h and engine/names/register.h.
/// Bases spare most of it. What is done at once: AtOnce; ComponentAction in fsm_actions/component_actions.h; a value, as
/// one row, in fsm_actions/values.h. What asks: Question in field.h. What takes time: fades, as one row, in
/// fsm_actions/fades.h; delays and all else in fsm_actions/timed_actions.h.
class StateAction {
public:
    using FamilyRoot = StateAction;
    virtual ~StateAction() = default;
    virtual void Enter() {}
    virtual void Update() { idle = true; }  ///< Every frame until it has finished.
    virtual void LateUpdate() {}            ///< The same, after everybody's late hooks; only if asked for by WantsLate.
    virtual bool WantsLate() const { return false; }
    virtual void Exit() {}                      ///< When the state is left, if it was entered.
    virtual std::string Check() { return {}; }  ///< What is wrong with its fields, for the log.

    Machine& machine() const { return *owner; }
    Object& Owner() const;  ///< The machine's object.

protected:
    void Finish();  ///< A mark; what follows from it is decided after the present pass.
    void Send(const EventField&);
    float Delta(bool realTime) const;  ///< Of this frame, in scaled or unscaled time.

    /// For answers that come later: the end of a tween, of a sound. The call is dropped once the state was left.
    std::function<void()> WhileEntered(std::function<void()>);

private:
    friend class Machine;
    friend class MachineBuilder;
    Machine* owner = nullptr;
    bool entered = false, finished = false;
    bool idle = false;  // it has no frame step: passes leave it out
    DESCRIBE(StateAction, (), ())
};

/// Does one thing when the state is entered, and has finished.
class AtOnce : public StateAction {
public:
    void Enter() override {
        Do();
        Finish();
    }

protected:
    virtual void Do() = 0;
    DESCRIBE(AtOnce, (StateAction), ())
};

/// Brings a scene object to life: named states with ordered actions, from content/machines/NAME.machine.json:
///     {"start": "Idle", "vars": {"float": {"glow": 1}},
///      "states": {
///       "Idle":  {"on": {"TAP": "Begin"}},
///       "Begin": {"do": [{"engine.Wait": {"time": "$glow"}}], "then": "Lit"},     once all actions have finished
///       "Lit":   {"do": [{"engine.PlayAnimation": {"state": "shine"}}]}}}
/// A field names a variable by "$glow", one of all machines together by "$$glow"; null unsets one that has a default.
/// All actions of a state begin together: what shall follow another one stands in the next state. The everyday ones are
/// in standard_actions.cpp, those of the game in src/fsm_actions and beside what they act on, each with its fields.
/// Waits, fades, tweens and PlayAnimation last as long as they say, and "then" waits for them. Everything else is done at
/// once; what has "everyFrame" goes on with it until the state is left. So a comparison asks once, or in every frame
/// until an answer leads away.
class Machine : public Component {
public:
    std::string file;
    Variables vars;          ///< This instance's own start values.
    bool keepState = false;  ///< Switched off it only pauses, instead of leaving its state and starting anew.

    void SetState(std::string_view name);  ///< Leaves the present state and enters that one, even if it is the same.
    void Send(std::string_view event);
    bool HasState(std::string_view name);
    std::string_view ActiveState() const;

    /// A variable of that exact kind; none if there is none. Has its start value as soon as the machine exists.
    template<class T>
    T* Find(std::string_view name) {
        return Values().Find<T>(name);
    }
    static Variables& Global();  ///< Those of all machines together, from content/machines/global.json.

    /// The one call that the callback action of a state will make. It waits as long as the machine exists, also while
    /// that is off: what must not outlive a round or an opening says so itself.
    std::function<void()> pendingCallback;

    void OnCreate() override { Values(); }
    void OnEnable() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisable() override;
    void OnDestroy() override { Stop(); }
    Machine();
    ~Machine() override;

private:
    friend class StateAction;
    friend class MachineBuilder;
    struct State;
    Variables& Values();  // reads the machine's file at its first use
    State* StateNamed(std::string_view) const;
    void RunPass(void (StateAction::*step)());
    void Follow();
    void Leave();
    void Stop();
    void Take(std::string_view event);

    Variables values;
    std::vector<std::unique_ptr<State>> states;
    State *start = nullptr, *active = nullptr, *next = nullptr;
    std::vector<std::string> waiting;  // events that came before the first state
    std::uint32_t entries = 0;         // the number of the present entry
    std::uint64_t countedFrame = 0;
    int switches = 0;                 // in that frame
    bool built = false;               // its file was read
    bool stepped = false;             // it had a frame since it was switched on
    bool running = false;             // actions are on the stack: what they want waits until they return
    bool busy = false, late = false;  // an action has work in the next frame, in its late hooks
    DESCRIBE(Machine, (Component), (file, vars, keepState, SetState, Send))
};

}  // namespace engine
