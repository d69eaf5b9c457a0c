#pragma once
#include "engine/machine/machine.h"
#include "tool_core/scene/groups.h"

namespace QvTool {

/// State machines that are told the same thing by the name of their group. Whoever joins late is told what he missed;
/// nobody is told twice, so their machines should keep their state while they are off.
class QvGroupFsm : public QvGlobalGroup<QvGroupFsm> {
public:
    Ref<engine::Machine> fsm;

    static void CallState(const std::string& groupName, const std::string& state);
    /// `min` up to `max` - 1 of them. Nobody remembers it for the group.
    static void RandomCallState(const std::string& groupName, const std::string& state, int min, int max);
    static void SetFloatVar(const std::string& groupName, const std::string& varName, float);
    static void SetStringVar(const std::string& groupName, const std::string& varName, const std::string&);
    static void SetBoolVar(const std::string& groupName, const std::string& varName, bool);

    void CallState(const std::string& state);  ///< This one only.
    void ReCallState();                        ///< Once more what the group was told last.

    Ref<Object> GetSceneObject() override { return ObjectOfOr(fsm); }
    void SetUpDefaults() override { fsm = object().Get<engine::Machine>(); }
    void OnEnable() override;

private:
    std::string lastState;
    DESCRIBE(QvGroupFsm, (QvGlobalGroup<QvGroupFsm>), (fsm, (void(const std::string&))CallState, ReCallState))
};

}  // namespace QvTool
