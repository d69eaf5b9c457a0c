#pragma once
#include <cstdint>

namespace engine {

/// All clocks, read once at the start of a frame; they stand still while it runs.
/// Inside a physics step, the scaled clock and `delta` are those of the step.
struct Clocks {
    std::uint64_t frame = 0;  ///< The number of this frame.
    std::uint64_t drawn = 0;  ///< How many frames were drawn.
    float delta = 0;          ///< Seconds since the last frame, times the time scale.
    float unscaledDelta = 0;
    double scaled = 0;  ///< Seconds since the start, each counted at the scale of its moment.
    double unscaled = 0;
    double real = 0;
    double stepped = 0;   ///< Scaled seconds that physics steps have covered.
    float timeScale = 1;  ///< 0 or more.

    static constexpr float physicsStep = 0.02f;
};

inline Clocks now;

}  // namespace engine
