#pragma once
#include <cstdint>
#include <functional>
#include <string>

namespace engine {

/// A moment of the device's local clock: 64-bit counts of 100 ns since 0001-01-01.
using Ticks = std::int64_t;
inline constexpr Ticks ticksPerSecond = 10'000'000, ticksAt1970 = 621'355'968'000'000'000;

struct Date {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;
    static Date At(Ticks);
    static Date Now();
    Ticks ToTicks() const;
};

Ticks LocalTime();                                ///< Now.
inline std::function<Ticks()> localTimeForTests;  ///< Set: this is now.

}  // namespace engine
