#pragma once
#include "engine/names/describe.h"

namespace QvTool {

/// A setting that counts only once an author has switched it on:
///     {"maxSize": {"enable": true, "value": [900, 400]}}
template<class T>
struct EnableVariable {
    bool enable = false;
    T value{};

    EnableVariable() = default;
    EnableVariable(T initial) : value(initial) {}
    bool CanSetToValue(const T& source) const {
        return enable && !(source == value);
    }  ///< Whether that would change it.
    DESCRIBE(EnableVariable, (), (enable, value))
};

}  // namespace QvTool
