/*
 * Moves a hat from its parent to the top of the scene and back, and checks that it keeps its place
 * although the parents mirror, stretch and turn it.
 */
#include <fmt/format.h>

#include "tests/stage.h"

using engine::Vec3;

/// A hat, taken off by somebody who may face the other way, and put on again.
TEST(Poses, AreKeptIntoAndOutOfAMirror) {
    for (auto* way : {R"("scale": [1, 1, 1])", R"("scale": [-1, 1, 1])", R"("scale": [2, -2, 2], "angle": 40)",
                      R"("scale": [-1, -1, 1], "angle": 40)", R"("scale": [1, 1, -1], "angles": [10, 20, 30])"}) {
        SCOPED_TRACE(way);
        Stage stage(fmt::format(R"([{{"name": "Reflection", "scale": [1, -1, 1], "angle": 20, "children": [
            {{"name": "Villager", "at": [3, 4], {}, "children": [
                {{"name": "Hat", "at": [1, 2], "angles": [5, 10, 30]}}]}}]}}])",
                                way));
        auto& hat = stage["Hat"];
        // The origin and one point along each axis fix the whole transform, mirroring included.
        const Vec3 points[] = {{}, {1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
        std::vector<Vec3> before;
        for (auto& point : points) before.push_back(hat.ToScene(point));
        for (auto* place : {static_cast<Object*>(nullptr), &stage["Villager"]}) {
            hat.SetParent(place);
            for (int i = 0; i < 4; i++) EXPECT_LT(Distance(hat.ToScene(points[i]), before[i]), 1e-5f) << i;
        }
        // The angle holds in the scene, even below the mirrored Reflection. A negative scale along
        // x points the direction the other way on the same slope.
        hat.SetAngles({0, 0, 30});
        auto slope = engine::Quaternion::FromAngles({0, 0, 30}) * Vec3{hat.Scale().x, 0, 0};
        EXPECT_LT(Distance(hat.DirectionToScene({1, 0, 0}), slope), 1e-5f);
    }
}
