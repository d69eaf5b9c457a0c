#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace engine {

/// A moment of the device's local clock: 64-bit counts of 100 ns since 0001-01-01.
using Ticks = std::int64_t;
inline constexpr Ticks ticksPerSecond = 10'000'000;

Ticks LocalTime();                                ///< Now.
inline std::function<Ticks()> localTimeForTests;  ///< Set: this is now.

struct Date {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;

    static Date At(Ticks);
    static Date Now() { return At(LocalTime()); }
    Ticks ToTicks() const;

    std::string DayText() const;   ///< "26-02-04"
    std::string TimeText() const;  ///< "09:30:00", in the evening too; noon and midnight are 12.
};

}  // namespace engine
