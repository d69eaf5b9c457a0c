// Lets a scene state machine call what any component can do, some time later.
#include "engine/data/log.h"
#include "engine/machine/field.h"

using engine::Field;

namespace QvTool::Actions {

/// Calls an operation of a component after a delay, and keeps what it gives back in a variable. Lists fit lists, objects
/// their components, texts the members of enumerations. Numbers must fit exactly: a whole one is no float.
///     {"QvTool.Actions.DelayCallMethod": {"behaviour": "Clock", "methodName": "Strike", "parameters": ["$hour"]}}
class DelayCallMethod : public engine::StateAction {
public:
    Field<float> delay = 1;  ///< Below 0 it calls at once.
    Field<bool> realTime = false;
    Field<AnyRef> behaviour;  ///< Of an object, the first component that has the operation, or itself.
    Field<std::string> methodName;
    std::vector<Field<std::any>> parameters;
    Field<std::any> storeResult;
    bool everyFrame = false;
    bool manualUI = false;  ///< For authors only.

    void Enter() override {
        waited = 0;
        if (delay < 0) Call();
    }
    void Update() override {
        if (waited < delay)
            waited += Delta(realTime);
        else
            Call();
    }

private:
    void Call() {
        if (!everyFrame) Finish();
        auto target = behaviour.Get();
        if (!target) return Finish();
        std::vector<std::any> given;
        for (auto& one : parameters) given.push_back(Plain(one.Get()));
        auto values = engine::ConstantsFor(target, methodName.Get(), given, Owner());
        for (std::size_t i = 0; i < given.size(); i++)
            if (given[i].type() == typeid(int)) values[i] = given[i];
        if (!Has(target, values)) {
            engine::LogError("Invalid Method Name or Parameters: " + methodName.Get() + "\n", Owner());
            return Finish();
        }
        auto result = engine::Call(target, methodName.Get(), values);
        if (result.has_value()) storeResult.Set(result);
    }
    static std::any Plain(std::any value) {
        auto* list = std::any_cast<engine::Array>(&value);
        return list ? std::any(static_cast<std::vector<std::any>&>(*list)) : value;
    }
    bool Has(const AnyRef& target, const std::vector<std::any>& values) const {
        auto has = [&](const Component& part) { return part.type().FindOperation(methodName.Get(), values); };
        if (auto* part = dynamic_cast<Component*>(target.Get())) return has(*part);
        auto* object = dynamic_cast<Object*>(target.Get());
        return object && (std::ranges::any_of(object->Components(), [&](auto& part) { return has(*part); }) ||
                          engine::TypeOf<Object>().FindOperation(methodName.Get(), values));
    }
    float waited = 0;
    DESCRIBE(DelayCallMethod, (StateAction),
             (delay, realTime, behaviour, methodName, parameters, storeResult, everyFrame, manualUI))
};
REGISTER(QvTool::Actions::DelayCallMethod)

}  // namespace QvTool::Actions
