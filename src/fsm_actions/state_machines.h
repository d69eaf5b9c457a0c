#pragma once
#include <concepts>
#include <functional>
#include <string>

#include "engine/machine/machine.h"

/// How game code drives the state machines of a scene. A missing machine or variable reads as 0 or empty, and writing
/// to one does nothing.
struct PM_Extensions {
    using FSM = Ref<engine::Machine>;

    /// Switches the machine to a state. The callback runs when the machine enters a state with a PM_DynamicCallback; it
    /// replaces the one that still waits, and an empty one clears it. Without a machine or that state it runs at once.
    static void SetState(FSM, std::string_view state, std::function<void()> callback = {});

    static float GetFloat(FSM, std::string_view name);
    static void SetFloat(FSM, std::string_view name, float);
    static std::string GetString(FSM, std::string_view name);
    static void SetString(FSM, std::string_view name, std::string);
    static void SetBool(FSM, std::string_view name, bool);
    static void SetInt(FSM, std::string_view name, int);
    static void SetInt(FSM machine, std::string_view name, std::same_as<bool> auto value) {
        SetBool(machine, name, value);
    }
    static void SetVector3(FSM, std::string_view name, engine::Vec3);
    static void SetColor(FSM, std::string_view name, engine::Colour);
    static void SetGameObject(FSM, std::string_view name, Ref<Object>);
    static void SetObject(FSM machine, std::string_view name, Ref<Object> value) {
        SetGameObject(machine, name, value);
    }

    static std::string GetInfo(const Object& owner, std::string_view state);  ///< How a state is named in the log.
};

namespace QvTool::Actions {

/// The one call that waits in a machine for the callback action of a state.
class DynamicCallbackCom {
public:
    explicit DynamicCallbackCom(Ref<engine::Machine> machine) : fsm(machine) {}
    void Init(std::function<void()> callback);
    void CallBack(bool isCallOnce);  ///< Once: the place is free again before the call, which may fill it anew.
    void ClearEvent() { Init(nullptr); }

private:
    Ref<engine::Machine> fsm;
};

}  // namespace QvTool::Actions
