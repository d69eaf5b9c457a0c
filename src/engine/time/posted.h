#pragma once
#include <functional>

namespace engine {

/// Calls back on the main thread in the frame after this one. May be called from any thread.
void Post(std::function<void()>);

}  // namespace engine
