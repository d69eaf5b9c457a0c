#pragma once
#include <string>

#include "engine/object/component.h"

namespace engine {

/// Starts a routine that belongs to nobody: nothing can stop it. It is asked before the every-frame hooks.
void Launch(Routine);

/// Calls an operation of the component by name after scaled seconds. Survives deactivation; ends with the component.
void CallLater(Component&, std::string operation, float scaledSeconds);
void CancelCalls(const Component&, std::string_view operation);

}  // namespace engine
