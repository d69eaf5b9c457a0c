/*
 * Checks that Date turns into ticks and back without loss, how it is written out, and that the
 * present time can be replaced for tests.
 */
#include "engine/time/date.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Date, CountsTicksOfTheLocalClock) {
    struct Case {
        Date date;
        Ticks ticks;
        const char* text;
    };
    // Ticks count from the first day of year 1, ten million to a second, so 250 milliseconds add
    // 2500000. The text has a 12-hour clock: midnight and noon both read 12:00:00.
    const Case cases[] = {
        {{1, 1, 1}, 0, "01-01-01 12:00:00"},
        {{1970, 1, 1, 12}, 621356400000000000, "70-01-01 12:00:00"},
        {{2024, 2, 29, 23, 59, 58, 250}, 638448479982500000, "24-02-29 11:59:58"},
        {{2026, 2, 4, 4, 2, 8}, 639057745280000000, "26-02-04 04:02:08"},
    };
    for (auto& [date, ticks, text] : cases) {
        EXPECT_EQ(date.ToTicks(), ticks);
        EXPECT_EQ(Date::At(ticks).ToTicks(), ticks);
        EXPECT_EQ(Date::At(ticks).DayText() + " " + Date::At(ticks).TimeText(), text);
    }
}

TEST(Date, IsNowUnlessATestSaysOtherwise) {
    std::time_t moment = std::time(nullptr);
    auto& local = *std::localtime(&moment);
    Date shown{local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec};
    // The C clock drops fractions and is read first, so LocalTime is normally up to a second
    // ahead.
    EXPECT_NEAR(double(LocalTime() - shown.ToTicks()) / ticksPerSecond, 0.5, 1.5);
    localTimeForTests = [] { return Date{2026, 2, 4, 4, 2, 8}.ToTicks(); };
    EXPECT_EQ(Date::Now().DayText(), "26-02-04");
    // The replacement is global and would otherwise reach later tests.
    localTimeForTests = nullptr;
}
