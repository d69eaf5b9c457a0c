/*
 * Sends lists of machines to a state: a whole list, a random few, one after a wait, or the list of
 * one step. All these ways end in the shared Call, which skips machines that are gone. The random
 * call leaves its pick in the controller, where the next one reads it. The actions below find a
 * controller, by name or on a target, and hand their fields to it.
 */
#include "fsm_actions/machine_arrays.h"

#include "fsm_actions/component_actions.h"
#include "tool_core/time/launchers.h"

REGISTER(FSMArrayCtrl)
REGISTER(FSMArrayCtrl_Pro)

void FSMArrayCtrl::StaticCall(const std::string& ctrlName, const std::string& state) {
    if (auto found = Find(ctrlName)) found->CallState(state);
}

// Takes the list by value, so a state that changes the controller's lists while it is entered
// can't disturb the loop.
void FSMArrayCtrl::Call(List machines, const std::string& state) {
    for (auto& machine : machines)
        if (machine) machine->SetState(state);
}

// Picks from a copy of listFsm without those of the last pick. Of five machines with a count of 3,
// the first call takes three; the second finds only two left, calls both and warns. A count that
// covers the whole list calls everyone and leaves preChooseList as it was.
void FSMArrayCtrl::CallStateWithRandom(int count, const std::string& state) {
    if (count >= int(listFsm.size())) return CallState(state);
    auto left = listFsm;
    for (auto& one : std::exchange(preChooseList, {}))
        if (auto found = std::ranges::find(left, one); found != left.end()) left.erase(found);
    for (int i = 0; i < count; i++)
        if (left.empty())
            engine::LogWarning(fmt::format("{} 数组的长度不够 {}", i, count), *this);
        else
            preChooseList.push_back(QvTool::QvExtension::PopRandom(left));
    Call(preChooseList, state);
}

// An index outside the list, or an empty place, starts no wait at all.
void FSMArrayCtrl::CallStateDelay(float delay, int index, const std::string& state) {
    auto at = [](const List& list, int place) {
        return place >= 0 && place < int(list.size()) ? list[std::size_t(place)] : nullptr;
    };
    auto machine = at(listFsm, index);
    if (!machine) return;
    QvTool::QvExtension::LaunchForWaitSecond(machine, delay, [=, self = Ref(*this)] {
        // The place is looked up again when the time is up, so a machine put there meanwhile is
        // called instead. Without the controller it is the machine found at the start. If that one
        // is gone, nobody is called.
        if (machine) Call({self ? at(self->listFsm, index) : machine}, state);
    });
}

engine::Array FSMArrayCtrl::GetGameobjectArray() const {
    engine::Array objects;
    // Keeps an empty entry for a missing machine, so index i here is index i in listFsm.
    for (auto& machine : listFsm) objects.push_back(machine ? Ref<Object>(machine->object()) : nullptr);
    return objects;
}

void FSMArrayCtrl_Pro::CallStateWithStep(int step, const std::string& stateName) {
    // Step 1 is stepList[0]; 0, negative steps and those past the end do nothing.
    if (step > 0 && step <= int(stepList.size())) stepList[std::size_t(step - 1)].Call(stateName);
}

// ---- actions --------------------------------------------------------------------------------------------------------

using engine::Field;
using QvTool::Actions::ComponentAction;

class PM_GetFSMArray : public engine::AtOnce {
public:
    Field<std::string> name_FSMArrayCtrl;
    Field<engine::Array> storeArray;

protected:
    // On either failure nothing is stored, and the log gets it as information only.
    void Do() override {
        auto found = FSMArrayCtrl::Find(name_FSMArrayCtrl);
        if (!found) return engine::LogInfo("ctrl not found! name :" + name_FSMArrayCtrl.Get(), Owner());
        if (storeArray.IsNone()) return engine::LogInfo("store array is null~", Owner());
        storeArray.Set(found->GetGameobjectArray());
    }
    DESCRIBE(PM_GetFSMArray, (AtOnce), (name_FSMArrayCtrl, storeArray))
};
REGISTER(PM_GetFSMArray)

/// Calls the machines of a list, or hands out their objects.
class ControlFSMArray : public ComponentAction<FSMArrayCtrl> {
public:
    enum class Function { SetChildrenState, GetArray };
    Function function = Function::SetChildrenState;
    Field<std::string> state;
    Field<engine::Array> storeValue;

protected:
    void Act(FSMArrayCtrl& list) override {
        if (function == Function::SetChildrenState)
            list.CallState(state);
        else
            storeValue.Set(list.GetGameobjectArray());
    }
    DESCRIBE(ControlFSMArray, (ComponentAction<FSMArrayCtrl>), (function, state, storeValue))
};
BOOST_DESCRIBE_ENUM(ControlFSMArray::Function, SetChildrenState, GetArray)
REGISTER(ControlFSMArray)

namespace GameActions {

class PM_CallStateArrayCtrl : public ComponentAction<FSMArrayCtrl> {
public:
    Field<std::string> stateNameValue;

protected:
    void Act(FSMArrayCtrl& list) override { list.CallState(stateNameValue); }
    DESCRIBE(PM_CallStateArrayCtrl, (ComponentAction<FSMArrayCtrl>), (stateNameValue))
};

class PM_CallStateArrayCtrl_Pro : public ComponentAction<FSMArrayCtrl_Pro> {
public:
    Field<int> stepValue;
    Field<std::string> stateNameValue;

protected:
    void Act(FSMArrayCtrl_Pro& list) override { list.CallStateWithStep(stepValue, stateNameValue); }
    DESCRIBE(PM_CallStateArrayCtrl_Pro, (ComponentAction<FSMArrayCtrl_Pro>), (stepValue, stateNameValue))
};

/// Calls each of them after a delay of its own, in real seconds.
class PM_CallStateArrayCtrl_RandomDelay : public engine::StateAction {
public:
    engine::Target target;
    Field<float> minDelay = 1, maxDelay = 2;
    bool realTime = false;  ///< Of the wait for the last one, only.
    Field<std::string> stateName;
    bool finishWaitDelay = false;  ///< Lasts until the last one was called.

    // Draws all delays at the entry. Without finishWaitDelay the state ends at once, while the
    // calls still wait in CallStateDelay.
    void Enter() override {
        waitFinishedDone = timeParam = 0;
        auto object = target.Get(*this);
        auto list = object ? object->Get<FSMArrayCtrl>() : nullptr;
        if (list) Call(*list);
        if (!list || !finishWaitDelay) Finish();
    }
    // After delays of 1.2, 1.9 and 1.5 the limit is 1.9; with no machine to call it is 0, and the
    // first update ends the state.
    void Update() override {
        timeParam += Delta(realTime);
        if (timeParam >= waitFinishedDone) Finish();
    }

private:
    void Call(FSMArrayCtrl& list) {
        for (int i = 0; i < int(list.listFsm.size()); i++) {
            if (!list.listFsm[std::size_t(i)]) continue;
            float delay = DrawDelay();
            waitFinishedDone = std::max(waitFinishedDone, delay);
            list.CallStateDelay(delay, i, stateName);
        }
    }
    // An unset bound means no delay. With bounds the wrong way round, such as 2 and 1, the draw is
    // between 2 and 2.
    float DrawDelay() const {
        if (minDelay.IsNone() || maxDelay.IsNone()) return 0;
        return engine::random.Range(minDelay.Get(), std::max(minDelay.Get(), maxDelay.Get()));
    }
    float waitFinishedDone = 0, timeParam = 0;
    DESCRIBE(PM_CallStateArrayCtrl_RandomDelay, (StateAction),
             (target, minDelay, maxDelay, realTime, stateName, finishWaitDelay))
};

REGISTER(GameActions::PM_CallStateArrayCtrl)
REGISTER(GameActions::PM_CallStateArrayCtrl_Pro)
REGISTER(GameActions::PM_CallStateArrayCtrl_RandomDelay)
ALIAS(PM_CallStateArrayCtrl, "target", gameObject)
ALIAS(PM_CallStateArrayCtrl_Pro, "target", gameObject)

}  // namespace GameActions
