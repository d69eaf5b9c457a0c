#pragma once
#include <functional>

namespace engine {

/// Runs `work` on the one worker thread, which reads and decodes files, then `done` on the main thread.
/// `work` touches no objects, no log context and no graphics.
void OnWorker(std::function<void()> work, std::function<void()> done);

/// Hand-stepped clocks want everything done inside the call.
inline bool workInsideCall = false;

/// Waits until the worker has nothing left to do; for the end of the program.
void FinishWork();

}  // namespace engine
