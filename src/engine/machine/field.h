#pragma once
#include <optional>

#include "engine/machine/machine.h"
#include "engine/names/call.h"
#include "engine/names/register.h"

namespace engine {

/// A value of a state action: unset, a constant, or a variable ("$name") of its machine. Unset is not 0 or empty; where
/// a field has a default, null unsets it. Read it when it is used: the variable may have changed.
/// A Field<std::any> takes variables of any kind, a Field<AnyRef> also those that hold scene objects.
template<class T>
class Field {
    static constexpr bool isOpen = std::is_same_v<T, std::any> || std::is_same_v<T, AnyRef>;
    using Kept = std::conditional_t<std::is_enum_v<T>, std::string, T>;  // enumerations are kept by name

public:
    Field() = default;
    Field(T value) requires(!std::is_same_v<T, std::any>) : constant(std::move(value)) {}

    bool IsNone() const { return !variable.value && !constant; }
    T Get() const {
        if (!variable.value) return constant ? *constant : T{};
        if constexpr (std::is_enum_v<T>)
            return EnumFromName<T>(Variable());
        else if constexpr (isOpen)
            return Fitted(variable.type->Get(variable.value));
        else
            return Variable();
    }
    operator T() const requires(!std::is_same_v<T, std::any>) { return Get(); }
    void Set(const T& value) {  ///< Nothing where it is unset.
        if (!variable.value) {
            if (constant) constant = value;
        } else if constexpr (std::is_enum_v<T>) {
            Variable() = EnumName(value);
        } else if constexpr (isOpen) {
            variable.type->Set(variable.value, FittedTo(*variable.type, value));
        } else {
            Variable() = value;
        }
    }

    void Walk(Archive& archive) {
        if (archive.IsNull()) return constant.reset();
        if (auto found = archive.Variable(typeid(Kept))) {
            variable = *found;
            return;
        }
        if (!constant) constant.emplace();
        engine::Walk(archive, *constant);
    }

private:
    Kept& Variable() const { return *static_cast<Kept*>(variable.value); }
    static T Fitted(std::any value) {
        if constexpr (std::is_same_v<T, std::any>) return value;
        value = FittedTo(valueType<T>, std::move(value));
        auto* fitted = std::any_cast<T>(&value);
        return fitted ? *fitted : T{};
    }

    std::optional<T> constant;
    Slot variable;  // of the machine that owns the action: both live equally long
};

/// Whom an action is about: the machine's own object, unless another one is named.
class Target {
public:
    Ref<Object> Get(const StateAction& action) const {
        return chosen.IsNone() ? Ref<Object>(action.Owner()) : chosen.Get();
    }
    void Walk(Archive& archive) { chosen.Walk(archive); }

private:
    Field<Ref<Object>> chosen;
};

/// That component of each object of a list; none where it has no such one.
template<class T>
std::vector<Ref<T>> EachOf(const Array& list) {
    std::vector<Ref<T>> all;
    for (auto& entry : list) {
        if (auto* name = std::any_cast<std::string>(&entry)) LogWarning("a list names no object: " + *name);
        all.push_back(As<T>(EntityIn(entry)));
    }
    return all;
}

/// Asks something and sends the event that is the answer: when the state is entered, or again in every frame until one
/// of them leads out of the state.
class Question : public StateAction {
public:
    bool everyFrame = false;
    void Enter() override {
        Update();
        if (!StaysOn()) Finish();
    }
    void Update() override { Send(Answer()); }

protected:
    virtual EventField Answer() = 0;  ///< An unset one sends nothing.
    virtual bool StaysOn() const { return everyFrame; }
    DESCRIBE(Question, (StateAction), (everyFrame))
};

}  // namespace engine
