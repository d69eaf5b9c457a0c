// The everyday actions of state machines.
#include "engine/animation/animator.h"
#include "engine/data/random.h"
#include "engine/machine/field.h"

namespace engine {

// Carries out the everyday steps of a machine's states: waits, events, variables, comparisons,
// calls, animations and tweens. Enter resets what the action keeps for itself, then does the work
// or begins it; actions that take time go on in Update or LateUpdate until they call Finish. Those
// with a finishEvent send it right after that mark, in End. WaitAction and TweenAction own the
// timing, while their subclasses supply the length, or how to read, write and aim.
class WaitAction : public StateAction {
public:
    EventField finishEvent;
    bool realTime = false;
    void Enter() override {
        waited = 0;
        // A length of zero or less ends the wait here, without a frame in between.
        if (Length() <= 0) End();
    }
    void Update() override {
        waited += Delta(realTime);
        // With a length of 1 and frames of 0.4 the sum runs 0.4, 0.8, 1.2, so the wait ends in the
        // third frame; the surplus of 0.2 is dropped.
        if (waited >= Length()) End();
    }

protected:
    // Asked in Enter and again in every Update, so it must have its answer ready before
    // WaitAction::Enter runs.
    virtual float Length() const = 0;

private:
    void End() {
        Finish();
        Send(finishEvent);
    }
    float waited = 0;
    DESCRIBE(WaitAction, (StateAction), (finishEvent, realTime))
};

/// The time is read in every frame: a variable changed meanwhile counts.
class FixedWait : public WaitAction {
public:
    Field<float> time = 1;

private:
    float Length() const override { return time; }
    DESCRIBE(FixedWait, (WaitAction), (time))
};

/// Another time at each entry.
class RandomWait : public WaitAction {
public:
    Field<float> least = 0, most = 1;
    void Enter() override {
        // Drawn before the base's Enter, which already compares Length() with zero and would
        // otherwise see the draw of the previous entry, or 0 at the first.
        drawn = random.Range(least.Get(), most.Get());
        WaitAction::Enter();
    }

private:
    float Length() const override { return drawn; }
    // Kept for the whole entry, so that all frames measure against the same draw.
    float drawn = 0;
    DESCRIBE(RandomWait, (WaitAction), (least, most))
};

class SendEventAction : public AtOnce {
public:
    EventField event;
    void Do() override { Send(event); }
    DESCRIBE(SendEventAction, (AtOnce), (event))
};

// The value is read once, on entry; a variable named there is copied as it stands then, and later
// changes to it don't follow.
template<class T>
class SetVariable : public AtOnce {
public:
    Field<T> variable, value;
    void Do() override { variable.Set(value); }
    DESCRIBE(SetVariable, (AtOnce), (variable, value))
};

// Adds once on entry, or in each Update with everyFrame, which never finishes by itself. perSecond
// has an effect only together with everyFrame, since a single addition is made in Enter with the
// plain amount.
template<class T>
class AddToVariable : public StateAction {
public:
    Field<T> variable, add;
    bool everyFrame = false, perSecond = false;
    void Enter() override {
        part = 0;
        if (everyFrame) return;
        variable.Set(variable.Get() + add.Get());
        Finish();
    }
    void Update() override {
        if (!perSecond) return variable.Set(variable.Get() + add.Get());
        // Whole numbers can't take the small share of one frame, so it is saved up. Adding 30 per
        // second as int with frames of 0.02 gives 0.6, which adds 0, then 1.2, which adds 1 and
        // keeps 0.2. The cast cuts towards zero, so negative amounts work alike. For float
        // everything is added at once and nothing is left over.
        part += float(add.Get()) * Delta(false);
        T grown = T(part);
        part -= float(grown);
        variable.Set(variable.Get() + grown);
    }

private:
    float part = 0;  // what is still missing to a whole number
    DESCRIBE(AddToVariable, (StateAction), (variable, add, everyFrame, perSecond))
};

// Equality is tested first and exactly, also for floats; what is neither equal nor less counts as
// greater. A value of 2 with 3 answers less, and false is less than true.
template<class T>
class Compare : public Question {
public:
    Field<T> value, with;
    EventField equal, less, greater;

protected:
    EventField Answer() override {
        T a = value, b = with;
        return a == b ? equal : a < b ? less : greater;
    }
    DESCRIBE(Compare, (Question), (value, with, equal, less, greater))
};

/// Calls an operation of the target by name, with numbers, truths, texts, names of objects and variables, and keeps
/// what it gives back in a variable: {"target": "Drums", "call": "NextOf", "with": ["$step"], "result": "$drum"}.
class CallOperation : public StateAction {
public:
    Target target;
    std::string call;
    std::vector<Field<std::any>> with;
    Field<std::any> result;
    bool everyFrame = false;
    void Enter() override {
        Run();
        if (!everyFrame) Finish();
    }
    // Reached only with everyFrame, as Enter has finished the action otherwise.
    void Update() override { Run(); }
    std::string Check() override { return call.empty() ? "no operation is named" : ""; }

private:
    void Run() {
        auto object = target.Get(*this);
        // Without a target nothing is called and the result variable keeps its old value; Enter
        // finishes all the same.
        if (!object) return;
        std::vector<std::any> values;
        // Gathered anew in each run, so a call repeated every frame gets the present values of its
        // variables.
        for (auto& one : with) values.push_back(one.Get());
        result.Set(Call(object, call, ConstantsFor(object, call, values, Owner())));
    }
    DESCRIBE(CallOperation, (StateAction), (target, call, with, result, everyFrame))
};

/// Plays a state of the target's animator from its start. Finishes when its clip ends or another state takes its place;
/// with a clip that loops, at once.
class PlayAnimation : public StateAction {
public:
    Target target;
    Field<std::string> state;
    EventField finishEvent;
    void Enter() override {
        auto object = target.Get(*this);
        animator = object ? object->Get<Animator>() : nullptr;
        // Without an object or animator the action finishes but sends no finishEvent.
        if (!animator) return Finish();
        animator->Play(state.Get(), 0, 0);
        auto* clip = animator->CurrentClip();
        // Ends at once where there is no end to wait for: the animator is off or did not take up
        // the state, there is no clip, or it loops.
        if (IsOver() || !clip || clip->Source().loop) End();
    }
    bool WantsLate() const override { return true; }
    void LateUpdate() override {
        if (IsOver()) End();
    }
    std::string Check() override { return state.IsNone() ? "no animation state is named" : ""; }

private:
    // The state's name is read again at each check, so changing its variable during play also
    // counts as another state and ends the action.
    bool IsOver() const {
        return !animator || !animator->IsOn() || animator->StateName() != state.Get() ||
               animator->NormalisedTime() >= 1;
    }
    void End() {
        Finish();
        Send(finishEvent);
    }
    Ref<Animator> animator;
    DESCRIBE(PlayAnimation, (StateAction), (target, state, finishEvent))
};

/// Moves or turns the target to a value, or by it, over a time.
class TweenAction : public StateAction {
public:
    Target target;
    Field<Vec3> to;
    Field<float> time = 1;
    Field<float> speed;  ///< So far in a second, in place of the time.
    bool by = false, realTime = false;
    EventField finishEvent;
    void Enter() override {
        elapsed = 0;
        object = target.Get(*this);
        if (!object) return Finish();
        // Must come before Length(), which with a speed measures the distance from here.
        from = Read(*object);
        if (Length() <= 0) End();
    }
    void Update() override {
        // The object can vanish during the tween; then nothing is written and no event is sent.
        if (!object) return Finish();
        elapsed += Delta(realTime);
        // The last step goes through End, which writes the goal itself, so a long frame can't
        // overshoot it.
        if (elapsed >= Length()) return End();
        // Starts and stops gently: a quarter of the time gives 0.0625 * 2.5 = 0.156 of the way,
        // half the time gives 0.5.
        float part = elapsed / Length(), eased = part * part * (3 - 2 * part);
        // The goal is asked for in every frame, so one that moves is followed, while the starting
        // value stays fixed.
        Write(*object, from + (Goal() - from) * eased);
    }

protected:
    virtual Vec3 Read(const Object&) = 0;
    virtual void Write(Object&, Vec3) = 0;
    virtual Vec3 Goal() const { return by ? from + to.Get() : to.Get(); }
    Ref<Object> object;

private:
    // A distance of 6 at a speed of 2 takes 3 seconds. With a moving goal the length changes along
    // with the distance.
    float Length() const { return speed.IsNone() ? time.Get() : Distance(from, Goal()) / speed.Get(); }
    void End() {
        // Callers have checked that the object exists.
        Write(*object, Goal());
        Finish();
        Send(finishEvent);
    }
    Vec3 from;
    float elapsed = 0;
    DESCRIBE(TweenAction, (StateAction), (target, to, time, speed, by, realTime, finishEvent))
};

// A place that is set wins over both to and by. Reading and writing use local positions, so the
// other object's position is first brought into the space of the parent, if there is one.
class TweenPosition : public TweenAction {
public:
    Field<Ref<Object>> place;  ///< To where that one is.

private:
    Vec3 Goal() const override {
        auto other = place.Get();
        if (!other) return TweenAction::Goal();
        return object->Parent() ? object->Parent()->ToLocal(other->Position()) : other->Position();
    }
    Vec3 Read(const Object& object) override { return object.LocalPosition(); }
    void Write(Object& object, Vec3 value) override { object.SetLocalPosition(value); }
    DESCRIBE(TweenPosition, (TweenAction), (place))
};

/// To an angle by the shorter way: those of objects begin anew at 360.
class TweenRotation : public TweenAction {
    Vec3 Read(const Object& object) override {
        auto from = object.LocalAngles(), goal = to.Get();
        // Shifts the start by whole turns to within 180 degrees of the goal: from 350 to 10 the
        // remainder of 340 is -20, so the start becomes -10 and the turn covers 20 degrees instead
        // of 340.
        auto near = [](float angle, float other) { return other + std::remainder(angle - other, 360.0f); };
        // A turn by an amount keeps its start, so that by 720 really makes two turns.
        return by ? from : Vec3{near(from.x, goal.x), near(from.y, goal.y), near(from.z, goal.z)};
    }
    void Write(Object& object, Vec3 value) override { object.SetLocalAngles(value); }
    DESCRIBE(TweenRotation, (TweenAction), ())
};

using SetFloat = SetVariable<float>;
using SetInt = SetVariable<int>;
using SetBool = SetVariable<bool>;
using SetText = SetVariable<std::string>;
using SetObject = SetVariable<Ref<Object>>;
using AddFloat = AddToVariable<float>;
using AddInt = AddToVariable<int>;
using CompareFloat = Compare<float>;
using CompareInt = Compare<int>;
using CompareBool = Compare<bool>;
using CompareText = Compare<std::string>;

// Machine files refer to actions by these names, so renaming one breaks the data that uses it. The
// aliases above give each kind of a template its own name.
REGISTER_NAMED("engine.Wait", FixedWait)
REGISTER(engine::RandomWait)
REGISTER_NAMED("engine.SendEvent", SendEventAction)
REGISTER(engine::SetFloat)
REGISTER(engine::SetInt)
REGISTER(engine::SetBool)
REGISTER(engine::SetText)
REGISTER(engine::SetObject)
REGISTER(engine::AddFloat)
REGISTER(engine::AddInt)
REGISTER(engine::CompareFloat)
REGISTER(engine::CompareInt)
REGISTER(engine::CompareBool)
REGISTER(engine::CompareText)
REGISTER_NAMED("engine.Call", CallOperation)
REGISTER(engine::PlayAnimation)
REGISTER(engine::TweenPosition)
REGISTER(engine::TweenRotation)

}  // namespace engine
