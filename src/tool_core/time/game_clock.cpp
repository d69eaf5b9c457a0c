#include "tool_core/time/game_clock.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/reset.h"

REGISTER(QvTime)

static const bool UNNAMED = engine::AtReset([] {
    QvTime::time = 0;
    QvTime::SetTimeScale(1);
});

int QvTime::AddUpdateEvent(std::function<void()> callback) {
    Load();
    return eventOnUpdate.Add({}, std::move(callback));
}

void QvTime::RemoveUpdateEvent(int number) { eventOnUpdate.Remove(number); }

void QvTime::OnUpdate() {
    time += deltaTime();
    eventOnUpdate.Raise();
}

struct QvTimeCount::Timer {
    struct Stretch {
        float sum;
        DelTimeCount method;
    };
    std::uint64_t run = 0;  // of the present or the next run; a handle with another number is stale
    int subscription = 0;   // to the clock; 0: not running
    Ref<Component> owner;
    float elapsed = 0, sum = 1;
    bool ignoreTime = true, debugLog = false;
    std::shared_ptr<DelTimeCount> method;  // shared with the call that runs: it may set another one
    std::deque<Stretch> queue;

    float Delta() const { return ignoreTime ? QvTime::deltaTime() : engine::now.delta; }
    void Tell() {
        if (auto present = method; *present) engine::Guard([&] { (*present)(elapsed, sum); }, owner);
    }
};

using Timer = QvTimeCount::Timer;
static std::deque<Timer> pool;            // for ever: old handles still look at them
static std::deque<Timer*> listGc;         // free, the longest first
static std::vector<Timer*> curTimeCount;  // running, in the order of their start
static const bool UNNAMED = engine::AtReset([] { StaticQvTimeCount::DoStopQvTimeCount(nullptr); });

static Timer& GetTimeCount() {
    if (listGc.empty()) return pool.emplace_back();
    auto* timer = listGc.front();
    listGc.pop_front();
    return *timer;
}

/// A stretch of no length is over with its first call: it could never change again.
void StaticQvTimeCount::Restart(Timer& timer, float sum, DelTimeCount method) {
    auto run = timer.run;
    timer.elapsed = 0;
    timer.sum = sum;
    timer.method = std::make_shared<DelTimeCount>(std::move(method));
    timer.Tell();
    if (run == timer.run && timer.sum == 0) CheckNext(timer);
}

void StaticQvTimeCount::CheckNext(Timer& timer) {
    if (timer.queue.empty()) return End(timer);
    auto next = std::move(timer.queue.front());
    timer.queue.pop_front();
    Restart(timer, next.sum, std::move(next.method));
}

QvTimeCount StaticQvTimeCount::DoQvTimeCount(Ref<Component> owner, float sumTime, DelTimeCount method,
                                             bool overriteScript, bool isIgnoreTime) {
    auto running = overriteScript ? std::ranges::find(curTimeCount, owner, &Timer::owner) : curTimeCount.end();
    bool takesOver = running != curTimeCount.end();
    auto& timer = takesOver ? **running : GetTimeCount();
    timer.owner = owner;
    QvTimeCount handle;
    handle.timer = &timer;
    handle.run = timer.run;
    Restart(timer, sumTime, std::move(method));
    if (handle.run != timer.run) return handle;  // it is over already
    timer.ignoreTime = isIgnoreTime;
    if (takesOver) return handle;
    curTimeCount.push_back(&timer);
    timer.subscription = QvTime::AddUpdateEvent([&timer] { Update(timer); });
    return handle;
}

void StaticQvTimeCount::Update(Timer& timer) {
    if (!timer.owner) return End(timer);
    auto run = timer.run;
    float elapsed = std::min(timer.elapsed + timer.Delta(), timer.sum);
    if (elapsed == timer.elapsed) return;
    timer.elapsed = elapsed;
    timer.Tell();
    if (run == timer.run && timer.elapsed == timer.sum) CheckNext(timer);  // the callback may have changed it
}

void StaticQvTimeCount::End(Timer& timer) {
    if (timer.debugLog)
        engine::LogInfo(fmt::format("Finished Time Count sumTime is {} curTime is {}", timer.sum, timer.elapsed),
                        timer.owner);
    QvTime::RemoveUpdateEvent(std::exchange(timer.subscription, 0));
    std::erase(curTimeCount, &timer);
    listGc.push_back(&timer);
    timer.run++;
    timer.method = nullptr;
    timer.owner = nullptr;
    timer.queue.clear();
    timer.debugLog = false;
}

void StaticQvTimeCount::DoStopQvTimeCount(Ref<Component> owner) {
    for (auto* timer : std::vector(curTimeCount))
        if (timer->owner == owner) End(*timer);
}

Timer* QvTimeCount::Running() const { return timer && timer->run == run ? timer : nullptr; }
bool QvTimeCount::isInit() const { return Running(); }
Ref<Component> QvTimeCount::target() const { return Running() ? timer->owner : nullptr; }
float QvTimeCount::deltaTime() const { return Running() ? timer->Delta() : 0; }
void QvTimeCount::Init(float sum, DelTimeCount method) { Init(target(), sum, std::move(method)); }
void QvTimeCount::Init(Ref<Component> owner, float sum, DelTimeCount method) {
    if (!Running()) return;
    timer->owner = owner;
    StaticQvTimeCount::Restart(*timer, sum, std::move(method));
}
void QvTimeCount::AddToQueue(float sum, DelTimeCount method) {
    if (Running()) timer->queue.push_back({sum, std::move(method)});
}
void QvTimeCount::SetIgnoreTime(bool ignore) {
    if (Running()) timer->ignoreTime = ignore;
}
void QvTimeCount::SetDebugLog(bool on) {
    if (Running()) timer->debugLog = on;
}
void QvTimeCount::DestroyThis() {
    if (Running()) StaticQvTimeCount::End(*timer);
}
