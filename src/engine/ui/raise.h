#pragma once
#include "engine/object/object.h"

namespace engine {

/// Draws something above everything else of its window; the higher step covers the lower one. 0: in its own place
/// again.
void Raise(Object&, int step);

}  // namespace engine
