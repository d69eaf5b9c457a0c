/*
 * Makes repeatable random numbers from two 64-bit words of state. Seed fills them, Next advances
 * them, and the ranges and shapes draw from Next, so the order and number of calls decide what
 * follows.
 */
#include "engine/data/random.h"

#include "engine/reset.h"

namespace engine {

static const bool UNNAMED = AtReset([] { random.Seed(1); });

/// Spreads any number, however small, over the whole state.
void Random::Seed(std::uint64_t seed) {
    for (auto& part : state) {
        // The seed moves on for each word, so the two words differ.
        auto mixed = seed += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        part = mixed ^ mixed >> 31;
    }
}

std::uint64_t Random::Next() {
    // A copy: both new words are made from the old ones.
    auto [a, b] = state;
    auto result = a + b;
    b ^= a;
    state = {(a << 24 | a >> 40) ^ b ^ b << 16, b << 37 | b >> 27};
    return result;
}

int Random::Range(int min, int max) {
    if (min == max) return min;
    auto [low, high] = std::minmax(min, max);
    // In 64 bits, as the distance may not fit an int. For 3 to 7 it is 4; a draw at three quarters
    // gives 3, so 6. Equal ends return above without drawing.
    auto width = std::uint64_t(std::int64_t(high) - low);
    return int(low + std::int64_t((Next() >> 32) * width >> 32));
}

float Random::Range(float a, float b) {
    // 24 bits fit a float exactly, and dividing by the largest of them lets the far end be
    // reached.
    float part = float(Next() >> 40) / float((1 << 24) - 1);
    return std::clamp(a + (b - a) * part, std::min(a, b), std::max(a, b));  // rounding may lead past the end
}

Vec2 Random::InDisc() {
    while (true)
        if (Vec2 p{Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)}; Dot(p, p) <= 1) return p;
}
Vec3 Random::InBall() {
    while (true)
        if (Vec3 p{Range(-1.0f, 1.0f), Range(-1.0f, 1.0f), Range(-1.0f, 1.0f)}; Dot(p, p) <= 1) return p;
}

}  // namespace engine
