#include "tool_core/time/launchers.h"

#include <cmath>

#include "engine/time/launch.h"

namespace QvTool::QvExtension {

using engine::Clocks, engine::now;

static void After(engine::AnyRef t, Action method, std::function<bool()> over) {
    if (!t.Given() || !method) return;
    engine::Launch([](Action call, std::function<bool()> done) -> Routine {
        while (!done()) co_await NextFrame();
        call();
    }(std::move(method), std::move(over)));
}

void LaunchForEndOfFrame(engine::AnyRef t, Action method) { LaunchForWaitFrame(t, 1, std::move(method)); }

void LaunchForWaitFrame(engine::AnyRef t, int frameCount, Action method) {
    After(t, std::move(method),
          [end = std::int64_t(now.frame) + frameCount] { return std::int64_t(now.frame) >= end; });
}

void LaunchForWaitGameTime(engine::AnyRef t, float time, Action method) {
    After(t, std::move(method), [start = now.scaled, time] { return float(now.scaled - start) >= time; });
}

void LaunchForWaitSecond(engine::AnyRef t, float second, Action method) {
    double wait = std::trunc(second * 1000) / 1000.0;
    After(t, std::move(method), [end = now.real + wait] { return now.real >= end; });
}

void LaunchAfterWait(engine::AnyRef t, float second, bool isIgnoreTimeScale, Action method) {
    (isIgnoreTimeScale ? LaunchForWaitSecond : LaunchForWaitGameTime)(t, second, std::move(method));
}

static void During(engine::AnyRef t, float time, Progress method, double Clocks::* clock) {
    if (!t.Given() || !method) return;
    engine::Launch([](float total, Progress call, double Clocks::* on) -> Routine {
        double start = now.*on;
        for (float elapsed = 0; elapsed < total; elapsed = float(now.*on - start)) {
            call(elapsed);
            co_await NextFrame();
        }
        call(total);
    }(time, std::move(method), clock));
}

void LaunchForGameTime(engine::AnyRef t, float time, Progress method) {
    During(t, time, std::move(method), &Clocks::scaled);
}
void LaunchForUnscaleTime(engine::AnyRef t, float time, Progress method) {
    During(t, time, std::move(method), &Clocks::unscaled);
}
void LanuchForWait(engine::AnyRef t, float second, bool isIgnoreTimeScale, Progress method) {
    (isIgnoreTimeScale ? LaunchForGameTime : LaunchForUnscaleTime)(t, second, std::move(method));
}

}  // namespace QvTool::QvExtension
