#include "engine/time/launch.h"

#include <list>
#include <mutex>

#include "engine/names/call.h"
#include "engine/time/due.h"
#include "engine/time/posted.h"

namespace engine {

static std::mutex postedMutex;  // the one thing here that other threads may touch
static std::vector<std::function<void()>> posted;

struct DelayedCall {
    Ref<Component> target;
    std::string operation;
    double time = 0;
};
static std::vector<DelayedCall> delayed;
static std::list<Routine> launched;  // a list: launching another must not move the one that is running

void Post(std::function<void()> call) {
    std::lock_guard lock(postedMutex);
    posted.push_back(std::move(call));
}

void CallLater(Component& target, std::string operation, float scaledSeconds) {
    delayed.push_back({target, std::move(operation), now.scaled + scaledSeconds});
}

void CancelCalls(const Component& target, std::string_view operation) {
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
    if (Step(started, Routine::current)) launched.remove_if([&](auto& one) { return &one == &started; });
}

void RunDue() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(postedMutex);
        calls.swap(posted);
    }
    for (auto& call : calls) Guard(call);

    for (std::size_t i = 0, present = delayed.size(); i < present; i++) {
        if (delayed[i].time > now.scaled) continue;
        auto call = std::exchange(delayed[i], {});
        if (call.target) Guard([&] { Call(call.target, call.operation); }, call.target);
    }
    std::erase_if(delayed, [](auto& call) { return !call.target; });

    RunLaunched(Moment::Frame);
}

void RunLaunched(Moment moment) {
    auto present = launched.size();
    for (auto routine = launched.begin(); present > 0; present--)
        routine = Step(*routine, moment) ? launched.erase(routine) : std::next(routine);
}

void DropDue() {
    posted.clear();
    delayed.clear();
    launched.clear();
}

}  // namespace engine
