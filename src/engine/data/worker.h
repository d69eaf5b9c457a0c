#pragma once
#include <functional>

namespace engine {

/// Each is one thread with a queue of its own.
enum class Worker {
    Reader,  ///< Reads and decodes files.
    Writer   ///< Writes progress, which never waits for a scene that is being read.
};

/// Runs `work` on a worker thread, then `done` on the main thread.
/// `work` touches no objects, no log context and no graphics.
void OnWorker(std::function<void()> work, std::function<void()> done, Worker = Worker::Reader);

/// Hand-stepped clocks want everything done inside the call.
inline bool workInsideCall = false;

/// Waits until the worker has nothing left to do.
void FinishWork(Worker = Worker::Reader);

}  // namespace engine
