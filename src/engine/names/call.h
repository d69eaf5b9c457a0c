#pragma once
#include <any>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/object/ref.h"

namespace engine {

class Object;
struct ValueType;

/// Calls an operation by its name. Argument types must match exactly: an int does not fit a float.
/// On an object the first component that has the operation answers. A missing one is an error line and gives nothing.
std::any Call(AnyRef target, std::string_view operation, const std::vector<std::any>& arguments = {});

/// Calls the operation on every component of the object that has it; true if there was one.
bool CallAll(AnyRef object, std::string_view operation, const std::vector<std::any>& arguments = {});

/// A value as a parameter or variable of that type takes it: whole numbers become floats; texts become members of
/// enumerations, assets, or the object of that name nearest to `around`; objects become their components; no value
/// becomes none. What does not fit comes back unchanged.
std::any FittedTo(const ValueType&, std::any value, const Object* around = nullptr);

/// Constants as an author writes them for that call, fitted to what the operation takes.
std::vector<std::any> ConstantsFor(AnyRef target, std::string_view operation, std::vector<std::any> written,
                                   const Object& around);

Entity* EntityIn(const std::any&);  ///< The object or component that it refers to; none for any other value.

}  // namespace engine
