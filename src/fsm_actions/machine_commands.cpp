// With these a state machine commands others: to a state, to another value, or to be gone.
#include "fsm_actions/component_actions.h"
#include "fsm_actions/state_machines.h"
#include "tool_core/scene/find_objects.h"
#include "tool_core/scene/groups.h"

using engine::Array, engine::AtOnce, engine::EachOf, engine::Field, engine::LogError, engine::Machine;

namespace QvTool::Actions {

class CallFSMState : public PM_SetComponent<Machine> {
public:
    Field<std::string> stateName = std::string("Begin");

protected:
    void OnScriptEnter() override {
        if (auto state = stateName.Get(); !state.empty()) script->SetState(state);
    }
    DESCRIBE(CallFSMState, (PM_SetComponent<Machine>), (stateName))
};

class CallChildrenFsmState : public PM_SetComponents<Machine> {
public:
    Field<std::string> stateName = std::string("Begin");

protected:
    // Refuses an empty name here, so OnScriptEnter uses the name without a check of its own.
    bool CheckLegal() const override { return !stateName.Get().empty(); }
    void OnScriptEnter(Machine& machine) override { machine.SetState(stateName.Get()); }
    DESCRIBE(CallChildrenFsmState, (PM_SetComponents<Machine>), (stateName))
};

class CallFsmArrayState : public AtOnce {
public:
    Field<Array> fsms;
    Field<std::string> stateName = std::string("Begin");

protected:
    void Do() override {
        // The name is read once before the loop, so all machines get the same one even if a state
        // they enter changes the variable. Missing machines are skipped without a message.
        if (auto state = stateName.Get(); !state.empty())
            for (auto& machine : EachOf<Machine>(fsms))
                if (machine) machine->SetState(state);
    }
    DESCRIBE(CallFsmArrayState, (AtOnce), (fsms, stateName))
};

/// Takes the machine away, after a while. The object stays.
class DestroyFsm : public engine::StateAction {
public:
    Target gameObject;
    Field<float> delay = 0;
    Field<bool> realTime = false;
    void Enter() override {
        elapsedTime = 0;
        // So short a delay doesn't wait for an update: the machine goes in the same call that
        // enters the state.
        if (delay < 0.001f) Remove();
    }
    void Update() override {
        elapsedTime += Delta(realTime);
        if (elapsedTime > delay) Remove();
    }

private:
    // Finishes first, because the target may be the object whose machine runs this action, and
    // that machine is then the one destroyed. The target is looked up only now, not at the entry;
    // if it is gone or has no machine, the state still ends.
    void Remove() {
        Finish();
        auto object = gameObject.Get(*this);
        if (auto machine = object ? object->Get<Machine>() : nullptr) engine::world.Destroy(*machine);
    }
    float elapsedTime = 0;
    DESCRIBE(DestroyFsm, (StateAction), (gameObject, delay, realTime))
};

/// Writes a variable of every machine of a list.
template<class T, void (*Write)(Ref<Machine>, std::string_view, T)>
class SetFsmArrayVariable : public AtOnce {
public:
    Field<Array> fsms;
    Field<std::string> variableName;
    Field<T> value;

protected:
    void Do() override {
        // `Write` is chosen by the aliases below and gets each entry as it is, so dealing with a
        // missing machine is its task.
        for (auto& machine : EachOf<Machine>(fsms)) Write(machine, variableName.Get(), value);
    }
    DESCRIBE(SetFsmArrayVariable, (AtOnce), (fsms, variableName, value))
};
using SetFsmArrayFloat = SetFsmArrayVariable<float, &PM_Extensions::SetFloat>;
using SetFsmArrayInt = SetFsmArrayVariable<int, &PM_Extensions::SetInt>;
using SetFsmArrayString = SetFsmArrayVariable<std::string, &PM_Extensions::SetString>;

class ArrayGetLast : public AtOnce {
public:
    Field<Array> array;
    Field<std::any> storeValue;
    engine::EventField indexOutOfRange;

protected:
    // Without a place to store, nothing happens, not even the event. An empty array sends the
    // event and leaves the variable alone; from 3, 5, 8 it stores 8.
    void Do() override {
        if (storeValue.IsNone()) return;
        if (auto all = array.Get(); all.empty())
            Send(indexOutOfRange);
        else
            storeValue.Set(all.back());
    }
    DESCRIBE(ArrayGetLast, (AtOnce), (array, storeValue, indexOutOfRange))
};

REGISTER(QvTool::Actions::CallFSMState)
REGISTER(QvTool::Actions::CallChildrenFsmState)
REGISTER(QvTool::Actions::CallFsmArrayState)
REGISTER(QvTool::Actions::DestroyFsm)
REGISTER(QvTool::Actions::SetFsmArrayFloat)
REGISTER(QvTool::Actions::SetFsmArrayInt)
REGISTER(QvTool::Actions::SetFsmArrayString)
REGISTER(QvTool::Actions::ArrayGetLast)
ALIAS(SetFsmArrayFloat, "floatValue", value)
ALIAS(SetFsmArrayInt, "intValue", value)
ALIAS(SetFsmArrayString, "stringValue", value)

}  // namespace QvTool::Actions

/// The same as CallFSMState for an object that a variable holds. Without one it does nothing.
class PM_CallFSMState : public AtOnce {
public:
    Field<Ref<Object>> target;
    Field<std::string> stateName = std::string("Begin");

protected:
    void Do() override {
        auto object = target.Get();
        auto state = stateName.Get();
        if (!object || state.empty()) return;
        // Only a present object without a machine is an error. The state in the message is the one
        // the calling machine is in, not the one that was asked for.
        if (auto fsm = object->Get<Machine>())
            fsm->SetState(state);
        else
            LogError(fmt::format("fsm is null, state name is {}", machine().ActiveState()), Owner());
    }
    DESCRIBE(PM_CallFSMState, (AtOnce), (target, stateName))
};

/// The same as CallFsmArrayState, and speaks up where an object or its machine is missing.
class ArrayGOForEachCallState : public AtOnce {
public:
    Field<Array> array;
    Field<std::string> stateName = std::string("Begin");

protected:
    void Do() override {
        auto state = stateName.Get();
        if (state.empty()) return;
        auto objects = EachOf<Object>(array);
        // Counts by index to name an empty place in the log. An error doesn't stop the loop: with
        // an empty entry between two good objects, index 1 is logged and both objects are still
        // called.
        for (std::size_t i = 0; i < objects.size(); i++)
            if (!objects[i])
                LogError(fmt::format("-ArrayGOForEachCallState- GameObject is null, index is {}", i));
            else if (auto fsm = objects[i]->Get<Machine>())
                fsm->SetState(state);
            else
                LogError("-ArrayGOForEachCallState- fsm is null", objects[i]);
    }
    DESCRIBE(ArrayGOForEachCallState, (AtOnce), (array, stateName))
};

/// Finds an object by the name under which it is registered.
class PM_QvFindObj : public AtOnce {
public:
    Field<std::string> objectName;
    Field<Ref<Object>> store;

protected:
    // On failure `store` keeps what it held, so an earlier find may still be in it.
    void Do() override {
        if (auto found = QvFindObj::GetObj(objectName))
            store.Set(found);
        else
            LogError("not Found Obj null :" + objectName.Get(), Owner());
    }
    DESCRIBE(PM_QvFindObj, (AtOnce), (objectName, store))
};

/// Takes the objects of a list away, one after another, and empties the list.
class DestroyObjectsAndClear : public engine::StateAction {
public:
    Field<Array> gameObjects;
    Field<float> delay = 0;         ///< Before the first,
    Field<float> distanceWait = 1;  ///< and between two of them.
    void Enter() override {
        // Starts one interval early, since the loop adds it before each object. With a delay of 0
        // and a distance of 1, three objects go at 0, 1 and 2 seconds. An empty entry adds
        // nothing, so it leaves no gap.
        waitFinish = delay - distanceWait;
        for (auto& object : EachOf<Object>(gameObjects))
            if (object) engine::world.DestroyAfter(object, std::max(waitFinish += distanceWait, 0.0f));
        // The world has been told of every object by now, so the list can be emptied while the
        // later ones are still there.
        gameObjects.Set({});
        // After the loop waitFinish is the time of the last object; at 0 or less there is nothing
        // to wait for.
        if (waitFinish <= 0) Finish();
    }
    // Counts only how long the state lasts; the objects were handed over at the entry and don't
    // depend on it.
    void Update() override {
        waitFinish -= Delta(false);
        if (waitFinish <= 0) Finish();
    }

private:
    float waitFinish = 0;
    DESCRIBE(DestroyObjectsAndClear, (StateAction), (gameObjects, delay, distanceWait))
};

/// Destroys all members of a plain group.
class DestoryAll_QvGroup : public AtOnce {
public:
    Field<std::string> groupName;

protected:
    void Do() override {
        // An empty name destroys nothing.
        if (auto group = groupName.Get(); !group.empty()) QvTool::QvGroup::DestroyObjs(group);
    }
    DESCRIBE(DestoryAll_QvGroup, (AtOnce), (groupName))
};

REGISTER(PM_CallFSMState)
REGISTER(ArrayGOForEachCallState)
REGISTER(PM_QvFindObj)
REGISTER(DestroyObjectsAndClear)
REGISTER(DestoryAll_QvGroup)
