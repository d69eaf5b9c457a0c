#pragma once
#include <array>
#include <cstdint>

#include "engine/maths/vector.h"

namespace engine {

/// Chance that is the same everywhere: one seed gives one game on every machine.
class Random {
public:
    using State = std::array<std::uint64_t, 2>;

    explicit Random(std::uint64_t seed = 1) { Seed(seed); }
    void Seed(std::uint64_t);
    const State& Save() const { return state; }
    void Restore(const State& saved) { state = saved; }

    int Range(int min, int max);    ///< From min up to, but not, max; min where both are equal.
    float Range(float a, float b);  ///< Between the two, both included, whichever is larger.
    Vec2 InDisc();                  ///< Anywhere within a distance of 1.
    Vec3 InBall();

private:
    std::uint64_t Next();
    State state{};
};

inline Random random;  ///< The one that the whole game shares.

}  // namespace engine
