/*
 * Checks interpolation, damping and noise by their properties: exact ends, the shorter arc, the
 * same result at any frame rate, a bounded range.
 */
#include "engine/maths/interpolate.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Interpolation, IsExactAtItsEnds) {
    // The sizes differ so much that here + (there - here) could lose digits in floats and miss the
    // end.
    Vec3 here{0.1f, 0.7f, 3}, there{-17.3f, 1e7f, 0.3f};
    EXPECT_EQ(LerpUnclamped(here, there, 1), there);
    EXPECT_EQ(Slerp(here, there, 1.5f), there);
    EXPECT_EQ(Slerp(here, there, -1), here);
    auto a = Quaternion::FromAngles({0, 0, 10}), b = Quaternion::FromAngles({0, 20, 350});
    EXPECT_EQ(Slerp(a, b, 1), b);
    EXPECT_EQ(LerpUnclamped(a, b, 1), b);
    EXPECT_EQ(LerpUnclamped(1.0f, 3.0f, 2), 5);
    // Nothing out of nothing counts as complete instead of giving NaN.
    EXPECT_EQ(Fraction(0, 0), 1);
}

TEST(Interpolation, TurnsAlongTheShorterArcAtAnEvenSpeed) {
    struct Case {
        Vec3 from, to;
        float t;
        Vec3 between;
    };
    // Length and direction are mixed separately: lengths 1 and 3 give 2, and at 45 degrees that is
    // 1.414 each way. A zero vector has no direction, so it is mixed straight.
    const Case cases[] = {
        {{1, 0, 0}, {0, 3, 0}, 0.5f, {1.41421356f, 1.41421356f, 0}},
        {{2, 0, 0}, {4, 0, 0}, 0.5f, {3, 0, 0}},
        {{1, 0, 0}, {-1, 0, 0}, 0.5f, {0, -1, 0}},  // straight back stays in the plane of the picture
        {{0, 0, 0}, {4, 2, 0}, 0.5f, {2, 1, 0}},
    };
    for (auto& one : cases) EXPECT_LT(Distance(Slerp(one.from, one.to, one.t), one.between), 1e-6f) << one.to.x;
    auto from = Quaternion::FromAngles({0, 0, 350}), to = Quaternion::FromAngles({0, 0, 110});
    // From 350 to 110 is 120 forward; a quarter of it leads to 380, which is 20.
    EXPECT_NEAR(Slerp(from, to, 0.25f).Angles().z, 20, 1e-4);
    EXPECT_NEAR(LerpUnclamped(from, to, 0.5f).Angles().z, 50, 1e-4);
}

TEST(SmoothDamp, GoesTheSameWayAtAnyFrameRate) {
    float coarseSpeed = 3, fineSpeed = 3;
    float coarse = SmoothDamp(10, 0, coarseSpeed, 0.5f, 1), fine = 10;
    // The speed is passed by reference and carries over, so 64 small steps must end like a single
    // big one.
    for (int i = 0; i < 64; i++) fine = SmoothDamp(fine, 0, fineSpeed, 0.5f, 1 / 64.0f);
    EXPECT_NEAR(fine, coarse, 1e-5);
    EXPECT_NEAR(fineSpeed, coarseSpeed, 1e-5);
    Vec3 speed{1, 2, 3};
    EXPECT_EQ(SmoothDamp({4, 5, 6}, {}, speed, INFINITY, 1), (Vec3{4, 5, 6})) << "an endless time stands still";
}

TEST(GradientNoise, IsSmoothAndUsesItsRange) {
    // Both start at the opposite end, so that the first sample replaces them.
    float low = 1, high = 0, step = 0;
    for (float x = -20; x < 20; x += 0.05f)
        for (float y = -20; y < 20; y += 0.37f) {
            float here = GradientNoise(x, y);
            low = std::min(low, here);
            high = std::max(high, here);
            // A change below 0.03 over 0.01 means a slope below 3, which a jump between cells
            // would break.
            step = std::max(step, std::abs(here - GradientNoise(x + 0.01f, y)));
        }
    EXPECT_GE(low, 0);
    EXPECT_LE(high, 1);
    EXPECT_GT(high - low, 0.8f);
    EXPECT_LT(step, 0.03f);
}
