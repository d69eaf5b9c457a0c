/*
 * Runs work on background threads and passes its completion to Post afterwards. A mutex guards the
 * deque and both flags, and one condition variable serves both sides: it wakes the thread for new
 * tasks and wakes callers that wait for the queue to drain. With workInsideCall set, both
 * callbacks run before OnWorker returns.
 */
#include "engine/data/worker.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/data/log.h"
#include "engine/time/posted.h"

namespace engine {

namespace {
class Queue {
public:
    Queue() : thread([this] { Run(); }) {}
    ~Queue() {
        {
            std::lock_guard lock(mutex);
            ending = true;
        }
        changed.notify_all();
        thread.join();
    }
    void Add(std::function<void()> task) {
        {
            std::lock_guard lock(mutex);
            tasks.push_back(std::move(task));
        }
        // Waking just one waiter could reach a caller of Finish instead of the thread.
        changed.notify_all();
    }
    void Finish() {
        std::unique_lock lock(mutex);
        changed.wait(lock, [&] { return tasks.empty() && !busy; });
    }

private:
    void Run() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [&] { return ending || !tasks.empty(); });
            // Tested before the deque, so tasks still queued at destruction are dropped; one under
            // way finishes first.
            if (ending) return;
            auto task = std::move(tasks.front());
            tasks.pop_front();
            // Set under the same lock as the pop, or Finish could find the deque empty while this
            // task has yet to run.
            busy = true;
            lock.unlock();
            Guard(task);
            lock.lock();
            busy = false;
            changed.notify_all();
        }
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::function<void()>> tasks;
    bool busy = false, ending = false;
    std::thread thread;  // last: it starts when all else stands
};

Queue& QueueOf(Worker worker) {
    static Queue queues[2];
    return queues[int(worker)];
}
}  // namespace

void OnWorker(std::function<void()> work, std::function<void()> done, Worker worker) {
    if (workInsideCall) {
        Guard(work);
        return done();
    }
    QueueOf(worker).Add([work = std::move(work), done = std::move(done)]() mutable {
        Guard(work);
        Post(std::move(done));
    });
}

void FinishWork(Worker worker) {
    if (!workInsideCall) QueueOf(worker).Finish();
}

}  // namespace engine
