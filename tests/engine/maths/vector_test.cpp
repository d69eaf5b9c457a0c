/*
 * Turns known points with quaternions made from angles in degrees and compares where they land.
 * Angles read back are judged by the turn they make, since several triples can stand for one turn.
 */
#include "engine/maths/vector.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Rotation, TurnsAboutZThenXThenY) {
    struct Case {
        Vec3 angles, point, turned;
    };
    // With {90, 0, 90}, the turn about z takes (1, 0, 0) to (0, 1, 0), and the turn about x takes
    // that to (0, 0, 1). With x first it would end at (0, 1, 0).
    const Case cases[] = {
        {{0, 0, 90}, {1, 0, 0}, {0, 1, 0}},  {{90, 0, 0}, {0, 1, 0}, {0, 0, 1}},   {{0, 90, 0}, {0, 0, 1}, {1, 0, 0}},
        {{90, 0, 90}, {1, 0, 0}, {0, 0, 1}}, {{90, 90, 90}, {1, 0, 0}, {1, 0, 0}},
    };
    for (auto& one : cases) {
        auto turn = Quaternion::FromAngles(one.angles);
        EXPECT_LT(Distance(turn * one.point, one.turned), 1e-6f);
        EXPECT_LT(Distance(turn.Inverse() * one.turned, one.point), 1e-6f);
    }
}

TEST(Rotation, GivesItsAnglesBackInOneTurn) {
    for (float z : {0.0f, 30.0f, 90.0f, 180.0f, 270.0f}) EXPECT_EQ(Quaternion::FromAngles({0, 0, z}).Angles().z, z);
    // At 90 and -90 about x the other two angles merge into one. -1e-9 plus 360 rounds to 360 in a
    // float, which the range check refuses.
    for (Vec3 angles :
         {Vec3{10, 20, 30}, {-10, 200, -30}, {89.8f, 40, 70}, {90, 40, 70}, {-90, 40, 70}, {0, 0, -1e-9f}}) {
        auto turn = Quaternion::FromAngles(angles);
        auto read = turn.Angles();
        for (float angle : {read.x, read.y, read.z}) EXPECT_TRUE(angle >= 0 && angle < 360) << angle;
        for (Vec3 axis : {Vec3{1, 0, 0}, {0, 1, 0}})
            EXPECT_LT(Distance(Quaternion::FromAngles(read) * axis, turn * axis), 1e-4f) << angles.x;
    }
}

TEST(Rotation, LooksTowardsAnythingEvenStraightUp) {
    for (Vec3 forward : {Vec3{0, 0, 2}, {3, 0, 0}, {0, 1, 0}, {0, -1, 0}, {1, 2, -3}})
        for (Vec3 up : {Vec3{0, 1, 0}, {0, 0, -1}, {1, 1, 0}}) {
            auto look = Quaternion::LookTowards(forward, up);
            EXPECT_LT(Distance(look * Vec3{0, 0, 1}, Normalised(forward)), 1e-6f);
            EXPECT_LT(std::abs(Dot(look * Vec3{1, 0, 0}, up)), 1e-6f) << "leans to a side";
            EXPECT_GT(Dot(look * Vec3{0, 1, 0}, up), -1e-6f) << "upside down";
        }
}
