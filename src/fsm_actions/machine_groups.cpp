/*
 * Tells machines by the name of their group which state to enter or what value a variable gets. A
 * call to a whole group goes to its members and is then noted under the group's name. A member
 * that is enabled compares this note with the last state it was told itself, and catches up if
 * they differ. The actions at the end reach these calls, or plain groups.
 */
#include "fsm_actions/machine_groups.h"

#include "engine/machine/field.h"
#include "fsm_actions/state_machines.h"

namespace QvTool {

// Kept outside the members, so it outlives them; without the reset below, old states would reach
// new members.
static std::map<std::string, std::string> lastStates;  // of whole groups
static const bool UNNAMED = engine::AtReset([] { lastStates.clear(); });

void QvGroupFsm::OnEnable() {
    QvGlobalGroup::OnEnable();
    // A member told "Open" with its group isn't told again here. If it was sent to "Shake" alone
    // since then, the two differ and it goes back to "Open".
    if (auto last = lastStates.find(groupName); last != lastStates.end() && last->second != lastState)
        CallState(last->second);
}

void QvGroupFsm::CallState(const std::string& state) {
    // Noted before the machine moves, so a call nested in SetState has the last word.
    lastState = state;
    if (fsm) fsm->SetState(state);
}
// Doesn't compare with lastState, so even a member that was already told the state is sent there.
void QvGroupFsm::ReCallState() {
    if (auto last = lastStates.find(groupName); last != lastStates.end()) CallState(last->second);
}

void QvGroupFsm::CallState(const std::string& group, const std::string& state) {
    // A call that finds no group isn't remembered for those who join later.
    if (!Find(group)) return;
    ForEach(Members(group), [&](QvGroupFsm& member) { member.CallState(state); });
    lastStates[group] = state;
}
// Those picked note the state as their own, so when next enabled they go to the group's last
// state, if it has a different one.
void QvGroupFsm::RandomCallState(const std::string& group, const std::string& state, int min, int max) {
    ForEach(QvExtension::GetRandomList(Members(group), min, max), [&](QvGroupFsm& member) { member.CallState(state); });
}

// Unlike states, values aren't noted: whoever joins later doesn't get them.
void QvGroupFsm::SetFloatVar(const std::string& group, const std::string& name, float value) {
    ForEach(Members(group), [&](QvGroupFsm& member) { PM_Extensions::SetFloat(member.fsm, name, value); });
}
void QvGroupFsm::SetStringVar(const std::string& group, const std::string& name, const std::string& value) {
    ForEach(Members(group), [&](QvGroupFsm& member) { PM_Extensions::SetString(member.fsm, name, value); });
}
void QvGroupFsm::SetBoolVar(const std::string& group, const std::string& name, bool value) {
    ForEach(Members(group), [&](QvGroupFsm& member) { PM_Extensions::SetBool(member.fsm, name, value); });
}

REGISTER(QvTool::QvGroupFsm)

// ---- actions --------------------------------------------------------------------------------------------------------

using engine::Field;

/// The objects of a plain group, as a list.
class QvGroupFsmArray : public engine::AtOnce {
public:
    Field<std::string> groupName;
    Field<engine::Array> storeArray;
    void Do() override {
        engine::Array objects;
        for (auto& object : QvGroup::GetArray(groupName)) objects.push_back(object);
        storeArray.Set(objects);
    }
    DESCRIBE(QvGroupFsmArray, (engine::AtOnce), (groupName, storeArray))
};

/// Writes a variable of every machine of a group.
template<class T, void (*Write)(const std::string&, const std::string&, T)>
class SetGroupVariable : public engine::AtOnce {
public:
    Field<std::string> groupName, varName;
    // For strings T is a reference; std::decay_t makes the field hold a std::string of its own.
    Field<std::decay_t<T>> value;
    void Do() override { Write(groupName, varName, value); }
    DESCRIBE(SetGroupVariable, (engine::AtOnce), (groupName, varName, value))
};
using QvGroupFsmSetFloat = SetGroupVariable<float, &QvGroupFsm::SetFloatVar>;
using QvGroupFsmSetString = SetGroupVariable<const std::string&, &QvGroupFsm::SetStringVar>;

/// Switches a plain group, or some of it.
class QvGroupSetActive : public engine::AtOnce {
public:
    Field<std::string> groupName;
    Field<bool> active = true;
    bool randomCount = false;  ///< Only `min` up to `max` - 1 of them.
    Field<int> min, max;
    void Do() override {
        randomCount ? QvGroup::SetActive(groupName, active, min, max) : QvGroup::SetActive(groupName, active);
    }
    DESCRIBE(QvGroupSetActive, (engine::AtOnce), (groupName, active, randomCount, min, max))
};

REGISTER(QvTool::QvGroupFsmArray)
REGISTER(QvTool::QvGroupFsmSetFloat)
REGISTER(QvTool::QvGroupFsmSetString)
REGISTER(QvTool::QvGroupSetActive)

}  // namespace QvTool
