#pragma once
#include <optional>

#include "engine/machine/machine.h"
#include "engine/names/register.h"

namespace engine {

/// A value of a state action: unset, a constant, or a variable ("$name") of its machine. Unset is not 0 or empty.
/// Read it when it is used: the variable may have changed.
template<class T>
class Field {
    using Kept = std::conditional_t<std::is_enum_v<T>, std::string, T>;  // enumerations are kept by name

public:
    Field() = default;
    Field(T value) : constant(std::move(value)) {}

    bool IsNone() const { return !variable && !constant; }
    T Get() const {
        if (!variable) return constant.value_or(T{});
        if constexpr (std::is_enum_v<T>)
            return EnumFromName<T>(*variable);
        else
            return *variable;
    }
    operator T() const { return Get(); }
    void Set(const T& value) {  ///< Nothing where it is unset.
        if (variable) {
            if constexpr (std::is_enum_v<T>)
                *variable = EnumName(value);
            else
                *variable = value;
        } else if (constant) {
            constant = value;
        }
    }

    void Walk(Archive& archive) {
        if (auto found = archive.Variable(typeid(Kept))) {
            variable = static_cast<Kept*>(*found);
            return;
        }
        if (!constant) constant.emplace();
        engine::Walk(archive, *constant);
    }

private:
    std::optional<T> constant;
    Kept* variable = nullptr;  // of the machine that owns the action: both live equally long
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

}  // namespace engine
