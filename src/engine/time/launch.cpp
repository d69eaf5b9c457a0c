/*
 * Holds work for later and runs it frame by frame: calls posted from any thread, named operations
 * due at a scaled time, and routines without an owner. TakePosted moves posted calls aside under
 * the lock; RunDue then runs them without it, followed by the due operations and the routines that
 * wait for the frame. Guard stands around each piece, so an error in one doesn't stop the rest.
 */
#include "engine/time/launch.h"

#include <algorithm>
#include <list>
#include <mutex>

#include "engine/names/call.h"
#include "engine/time/due.h"
#include "engine/time/posted.h"

namespace engine {

static std::mutex postedMutex;
static std::vector<std::function<void()>> posted;  // the one thing here that other threads may touch
static std::vector<std::function<void()>> taken;

struct DelayedCall {
    Ref<Component> target;
    std::string operation;
    double time = 0;
};
static std::vector<DelayedCall> delayed;  // by time
static std::list<Routine> launched;       // a list: launching another must not move the one that is running

void Post(std::function<void()> call) {
    std::lock_guard lock(postedMutex);
    posted.push_back(std::move(call));
}

void TakePosted() {
    std::lock_guard lock(postedMutex);
    // Overwrites what was taken before, so RunDue must come between two takes.
    taken = std::exchange(posted, {});
}

void CallLater(Component& target, std::string operation, float scaledSeconds) {
    double time = now.scaled + scaledSeconds;
    // Equal times keep the order of asking: a new 2 goes behind the others in 1, 2, 2.
    auto place = std::ranges::upper_bound(delayed, time, {}, &DelayedCall::time);
    delayed.insert(place, {target, std::move(operation), time});
}

void CancelCalls(const Component& target, std::string_view operation) {
    // Emptied, not erased: RunDue has counted the due entries beforehand, and an operation may
    // cancel others.
    for (auto& call : delayed)
        if (call.target.id() == target.id() && call.operation == operation) call.target = {};
}

static bool Step(Routine& routine, Moment moment) {
    bool ended = true;  // also after an error
    auto before = Routine::current;
    Guard([&] { ended = routine.Step(moment); });
    Routine::current = before;
    return ended;
}

void Launch(Routine routine) {
    auto& started = launched.emplace_back(std::move(routine));
    // Found by its address, since its first part may have launched others behind it.
    if (Step(started, Routine::current)) launched.remove_if([&](auto& one) { return &one == &started; });
}

void RunDue() {
    for (auto& call : std::exchange(taken, {})) Guard(call);

    auto due = std::ranges::upper_bound(delayed, now.scaled, {}, &DelayedCall::time) - delayed.begin();
    for (; due > 0; due--) {  // what these calls delay comes behind them, and waits for the next frame
        auto call = std::move(delayed.front());
        delayed.erase(delayed.begin());
        if (call.target) Guard([&] { Call(call.target, call.operation); }, call.target);
    }

    RunLaunched(Moment::Frame);
}

void RunLaunched(Moment moment) {
    auto present = launched.size();
    for (auto routine = launched.begin(); present > 0; present--)
        routine = Step(*routine, moment) ? launched.erase(routine) : std::next(routine);
}

void DropDue() {
    TakePosted();
    taken.clear();
    delayed.clear();
    launched.clear();
}

}  // namespace engine
