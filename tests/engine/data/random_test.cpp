/*
 * Checks that random numbers keep to their ranges, spread evenly and can be repeated. The seeds
 * are fixed, so a run draws the same numbers each time and the statistical checks do not waver.
 */
#include "engine/data/random.h"

#include <gtest/gtest.h>

#include <limits>
#include <set>
#include <vector>

using engine::Random;

TEST(Random, StaysWithinItsEndsAndReachesThem) {
    constexpr int least = std::numeric_limits<int>::min(), most = std::numeric_limits<int>::max();
    Random chance(7);
    std::set<int> drawn;
    bool below = false, above = false;
    float lowest = 1, highest = 0, sum = 0;
    for (int i = 0; i < 4000; i++) {
        drawn.insert(chance.Range(-2, 3));
        (chance.Range(least, most) < 0 ? below : above) = true;
        // The ends are given in reverse, and the result must still lie between them.
        float part = chance.Range(0.3f, -0.1f);
        lowest = std::min(lowest, part);
        highest = std::max(highest, part);
        auto point = chance.InDisc();
        // Over an even disc the squared distance averages 1/2; with evenly drawn radii it would be
        // 1/3.
        sum += Dot(point, point);
        EXPECT_LE(Length(chance.InBall()), 1);
    }
    // The upper end, 3, is never drawn for whole numbers.
    EXPECT_EQ(drawn, (std::set{-2, -1, 0, 1, 2}));
    EXPECT_EQ(chance.Range(5, 5), 5);
    EXPECT_TRUE(below && above);
    EXPECT_TRUE(lowest >= -0.1f && lowest < -0.099f && highest <= 0.3f && highest > 0.299f);
    EXPECT_NEAR(sum / 4000, 0.5f, 0.02f) << "even over the disc, not heaped in its middle";
}

TEST(Random, RepeatsItselfFromASeedOrASavedState) {
    auto draw = [](Random& chance) {
        std::vector<int> list;
        for (int i = 0; i < 8; i++) list.push_back(chance.Range(0, 1000));
        return list;
    };
    Random chance(7), twin(7), other(8);
    auto first = draw(chance);
    EXPECT_EQ(draw(twin), first);
    EXPECT_NE(draw(other), first);
    auto saved = chance.Save();
    auto second = draw(chance);
    EXPECT_NE(second, first);
    other.Restore(saved);
    EXPECT_EQ(draw(other), second);
}
