#pragma once
#include <any>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/object/ref.h"

namespace engine {

/// Calls an operation by its name. Argument types must match exactly: an int does not fit a float.
/// On an object the first component that has the operation answers. A missing one is an error line and gives nothing.
std::any Call(AnyRef target, std::string_view operation, const std::vector<std::any>& arguments = {});

/// Calls the operation on every component of the object that has it; true if there was one.
bool CallAll(AnyRef object, std::string_view operation, const std::vector<std::any>& arguments = {});

/// Constants as a scene author writes them for that call: where the operation wants floats, whole numbers become some.
std::vector<std::any> ConstantsFor(AnyRef object, std::string_view operation, std::vector<std::any> written);

}  // namespace engine
