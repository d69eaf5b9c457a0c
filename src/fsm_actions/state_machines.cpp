/*
 * Lets game code switch state machines, reach their variables and hear back from a state, and
 * gives machines their scene objects. A callback waits in the machine itself: SetState stores it
 * before the switch, and the PM_DynamicCallback action runs it. Variables are looked up by type
 * and name through Read and Write. The support components look up registered objects on the first
 * frame and hand them to Bind, which decides whether the machine's variable is set.
 */
#include "fsm_actions/state_machines.h"

#include <fmt/format.h>

#include "engine/animation/animator.h"
#include "engine/machine/field.h"
#include "tool_core/scene/find_objects.h"

using engine::LogInfo;

void PM_Extensions::SetState(FSM machine, std::string_view state, std::function<void()> callback) {
    bool willCall = machine && machine->HasState(state);
    // Stored before the switch, so that a state which runs its PM_DynamicCallback as soon as it is
    // entered finds this callback and not an older one. The exchange leaves the local empty, which
    // keeps the last line from running it too.
    if (willCall) QvTool::Actions::DynamicCallbackCom(machine).Init(std::exchange(callback, nullptr));
    if (machine) machine->SetState(state);  // logs a state that isn't there
    if (callback) callback();
}

template<class T>
static T Read(PM_Extensions::FSM machine, std::string_view name) {
    auto* variable = machine ? machine->Find<T>(name) : nullptr;
    return variable ? *variable : T{};
}
template<class T>
static void Write(PM_Extensions::FSM machine, std::string_view name, T value) {
    // T follows from the argument and so picks the kind of variable too: SetInt looks for an int,
    // SetBool for a bool. Another parameter type in a setter would reach other variables.
    if (auto* variable = machine ? machine->Find<T>(name) : nullptr) *variable = std::move(value);
}

float PM_Extensions::GetFloat(FSM machine, std::string_view name) { return Read<float>(machine, name); }
void PM_Extensions::SetFloat(FSM machine, std::string_view name, float value) { Write(machine, name, value); }
std::string PM_Extensions::GetString(FSM machine, std::string_view name) { return Read<std::string>(machine, name); }
void PM_Extensions::SetString(FSM machine, std::string_view name, std::string value) {
    Write(machine, name, std::move(value));
}
void PM_Extensions::SetBool(FSM machine, std::string_view name, bool value) { Write(machine, name, value); }
void PM_Extensions::SetInt(FSM machine, std::string_view name, int value) { Write(machine, name, value); }
void PM_Extensions::SetVector3(FSM machine, std::string_view name, engine::Vec3 value) { Write(machine, name, value); }
void PM_Extensions::SetColor(FSM machine, std::string_view name, engine::Colour value) { Write(machine, name, value); }
void PM_Extensions::SetGameObject(FSM machine, std::string_view name, Ref<Object> value) {
    Write(machine, name, value);
}

std::string PM_Extensions::GetInfo(const Object& owner, std::string_view state) {
    return fmt::format("<color=#c21c23>{}</color> -> <color=#be5b5b>{}</color> -> ", owner.name, state);
}

namespace QvTool::Actions {

void DynamicCallbackCom::Init(std::function<void()> callback) {
    // Kept in the machine, not in this object, so the short-lived instances made by SetState and
    // PM_DynamicCallback share one callback.
    if (fsm) fsm->pendingCallback = std::move(callback);
}

void DynamicCallbackCom::CallBack(bool isCallOnce) {
    if (!fsm) return;
    // Taken out or copied before it runs, since the callback may call SetState, which would
    // overwrite the stored function during its own call. Clearing it afterwards would also lose a
    // callback set in that call.
    auto callback = isCallOnce ? std::exchange(fsm->pendingCallback, nullptr) : fsm->pendingCallback;
    if (callback) callback();
}

/// Tells the game code that switched the machine that it has come this far.
class PM_DynamicCallback : public engine::AtOnce {
public:
    // False leaves the callback stored, so it runs again whenever this action does, until it is
    // replaced or cleared.
    bool callOnce = true;
    void Do() override { DynamicCallbackCom(machine()).CallBack(callOnce); }
    DESCRIBE(PM_DynamicCallback, (AtOnce), (callOnce))
};
REGISTER(QvTool::Actions::PM_DynamicCallback)

}  // namespace QvTool::Actions

namespace FsmTools {

/// Base of those that give the machine on their object, when the scene starts, objects registered somewhere else.
class FsmSupport : public Component {
public:
    Ref<engine::Machine> fsm;
    void SetUpDefaults() override { fsm = object().Get<engine::Machine>(); }

    static void SetRef(Ref<engine::Machine> machine, const std::string& registered, const std::string& variable) {
        Bind(machine, QvFindObj::GetObj(registered), variable);
    }
    /// The object that carries the first component of that kind, below the registered one.
    template<class T>
    static void SetRef(Ref<engine::Machine> machine, const std::string& registered, const std::string& variable) {
        auto found = QvFindObj::GetObj(registered);
        auto part = found ? found->GetBelow<T>(engine::Search::All) : nullptr;
        // The variable gets the object that carries the component, not the component, as Bind
        // looks for object references only.
        if (part) Bind(machine, part->object(), variable);
    }

private:
    static void Bind(Ref<engine::Machine> machine, Ref<Object> found, const std::string& name) {
        // An empty name switches a binding off, and an object that isn't found is dropped, both
        // without a log line; only a missing variable is logged.
        if (!machine || !found || name.empty()) return;
        if (auto* variable = machine->Find<Ref<Object>>(name))
            *variable = found;
        else
            LogInfo("FsmDynamicSupport ：没有找到 fsm Obj，名字为:" + name, machine);
    }
    DESCRIBE(FsmSupport, (Component), (fsm))
};

/// One registered object as the parent to move, and its animator.
class FsmDynamicSupport : public FsmSupport {
public:
    std::string targetName, moveParentName = "MoveParent", animatorName = "Animator";

    // Looks up once: an object registered later is bound only if the two setters are called again.
    void OnFirstFrame() override {
        SetMoveParent();
        SetAnimator();
    }
    void SetMoveParent() { SetRef(fsm, targetName, moveParentName); }
    void SetAnimator() { SetRef<engine::Animator>(fsm, targetName, animatorName); }
    DESCRIBE(FsmDynamicSupport, (FsmSupport), (targetName, moveParentName, animatorName, SetMoveParent, SetAnimator))
};

/// The same for a villager.
class FsmDynamicSupport_Human : public FsmSupport {
public:
    std::string humanName, rootName = "MoveParent", animatorName = "Animator";

    void OnFirstFrame() override { DoSet(); }
    void DoSet() {
        SetMoveParent();
        SetAnimator();
    }
    void SetMoveParent() { SetRef(fsm, humanName, rootName); }
    void SetAnimator() { SetRef<engine::Animator>(fsm, humanName, animatorName); }
    DESCRIBE(FsmDynamicSupport_Human, (FsmSupport),
             (humanName, rootName, animatorName, DoSet, SetMoveParent, SetAnimator))
};

/// One registered object as the parent to move and as the place to go to.
class FsmDynamicSupport_ToPosAndAnimator : public FsmSupport {
public:
    std::string targetName;

    // The variable names are fixed here, so the machine needs object variables with both; if one
    // is missing, the other is still set.
    void OnFirstFrame() override {
        SetRef(fsm, targetName, "MoveParent");
        SetRef(fsm, targetName, "stateTarget");
    }
    DESCRIBE(FsmDynamicSupport_ToPosAndAnimator, (FsmSupport), (targetName))
};

REGISTER_NAMED("_FsmTools.FsmDynamicSupport", FsmDynamicSupport)
REGISTER_NAMED("_FsmTools.FsmDynamicSupport_Human", FsmDynamicSupport_Human)
REGISTER_NAMED("_FsmTools.FsmDynamicSupport_ToPosAndAnimator", FsmDynamicSupport_ToPosAndAnimator)

}  // namespace FsmTools
