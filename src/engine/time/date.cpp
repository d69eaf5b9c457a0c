/*
 * Turns tick counts into calendar fields and back, and reads the local clock unless a test has
 * supplied its own. Milliseconds are the finest field, so a round trip through Date drops whatever
 * lies below them.
 */
#include "engine/time/date.h"

#include <fmt/format.h>

#include <chrono>
#include <ctime>

#include "engine/reset.h"

namespace engine {

using namespace std::chrono;
using Span = duration<Ticks, std::ratio<1, ticksPerSecond>>;

static constexpr sys_days firstDay = year{1} / 1 / 1;

static const bool UNNAMED = AtReset([] { localTimeForTests = nullptr; });

Ticks LocalTime() {
    if (localTimeForTests) return localTimeForTests();
    auto now = system_clock::now();
    auto moment = system_clock::to_time_t(now);
    std::tm local{};
    localtime_r(&moment, &local);
    // The clock counts UTC from 1970: subtracting the first day moves the start to year 1, and
    // tm_gmtoff adds the local offset, daylight saving included.
    return (floor<Span>(now) - firstDay + seconds(local.tm_gmtoff)).count();
}

Date Date::At(Ticks ticks) {
    auto days = floor<std::chrono::days>(Span(ticks));
    year_month_day calendar{firstDay + days};
    hh_mm_ss clock{Span(ticks) - days};
    return {int(calendar.year()),
            int(unsigned(calendar.month())),
            int(unsigned(calendar.day())),
            int(clock.hours().count()),
            int(clock.minutes().count()),
            int(clock.seconds().count()),
            int(floor<milliseconds>(clock.subseconds()).count())};
}

Ticks Date::ToTicks() const {
    // A day beyond its month runs on: 31 April becomes 1 May.
    auto days = sys_days{std::chrono::year{year} / month / day} - firstDay;
    return Span(days + hours(hour) + minutes(minute) + seconds(second) + milliseconds(millisecond)).count();
}

std::string Date::DayText() const { return fmt::format("{:02}-{:02}-{:02}", year % 100, month, day); }
// Hour 0 gives 11 + 1 = 12, and 21 gives 8 + 1 = 9.
std::string Date::TimeText() const { return fmt::format("{:02}:{:02}:{:02}", (hour + 11) % 12 + 1, minute, second); }

}  // namespace engine
