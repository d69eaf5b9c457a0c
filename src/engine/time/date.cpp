#include "engine/time/date.h"

#include <chrono>
#include <ctime>

#include "engine/reset.h"

namespace engine {

static const bool resets = AtReset([] { localTimeForTests = nullptr; });

Ticks LocalTime() {
    if (localTimeForTests) return localTimeForTests();
    auto now = std::chrono::system_clock::now();
    auto seconds = std::chrono::system_clock::to_time_t(now);
    std::tm local{};
    localtime_r(&seconds, &local);
    auto fraction =
        std::chrono::duration_cast<std::chrono::nanoseconds>(now.time_since_epoch()).count() % 1'000'000'000;
    return ticksAt1970 + (Ticks(seconds) + local.tm_gmtoff) * ticksPerSecond + fraction / 100;
}

using Days = std::chrono::sys_days;
static constexpr Days firstDay = std::chrono::year{1} / 1 / 1;

Date Date::At(Ticks ticks) {
    constexpr Ticks day = 86400 * ticksPerSecond;
    std::chrono::year_month_day calendar{firstDay + std::chrono::days(ticks / day)};
    auto rest = ticks % day;
    auto second = int(rest / ticksPerSecond);
    return {int(calendar.year()),
            int(unsigned(calendar.month())),
            int(unsigned(calendar.day())),
            second / 3600,
            second / 60 % 60,
            second % 60,
            int(rest % ticksPerSecond / 10'000)};
}

Date Date::Now() { return At(LocalTime()); }

Ticks Date::ToTicks() const {
    auto days = Days{std::chrono::year{year} / month / day} - firstDay;
    return (Ticks(days.count()) * 86400 + hour * 3600 + minute * 60 + second) * ticksPerSecond + millisecond * 10'000;
}

}  // namespace engine
