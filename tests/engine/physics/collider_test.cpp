/*
 * Asks colliders built from JSON whether they cover a point and how large their bounds are, with
 * rounded edges, holes, mirroring and sizes taken from a picture.
 */
#include "engine/physics/collider.h"

#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

TEST(Colliders, ContainWhatTheirShapeCovers) {
    const std::string round = R"({"engine.BoxCollider": {"size": [2, 2], "edgeRadius": 0.5}})",
                      frame = R"({"engine.PolygonCollider": {"offset": [5, 0], "paths": [
                          [[-2, -2], [2, -2], [2, 2], [-2, 2]], [[-1, -1], [1, -1], [1, 1], [-1, 1]]]}})",
                      crown = R"({"engine.PolygonCollider": {"paths": [[[0, 0], [4, 0], [4, 4], [2, 1], [0, 4]]]}})";
    // The rounded box reaches 1.5 along an axis but less at its corners: (1.3, -1.3) is 0.42 from
    // (1, -1) and inside, (1.4, 1.4) is 0.57 from (1, 1), beyond the radius of 0.5.
    struct {
        std::string shape;
        Vec2 point;
        bool isInside;
    } cases[] = {
        {round, {0, 0}, true},    {round, {1.4f, 0}, true}, {round, {1.3f, -1.3f}, true}, {round, {1.4f, 1.4f}, false},
        {frame, {6.5f, 0}, true}, {frame, {5, 0}, false},   {frame, {1.5f, 0}, false},    {crown, {0.5f, 2.5f}, true},
        {crown, {2, 2}, false},   {crown, {2, 0.5f}, true},
    };
    for (auto& one : cases) {
        Stage stage(R"([{"name": "Thing", "parts": [)" + one.shape + "]}]");
        EXPECT_EQ(stage.Get<Collider>("Thing").Contains(one.point), one.isInside)
            << one.shape << one.point.x << ", " << one.point.y;
    }
    // The offset is mirrored and scaled with the shape: x from 3 to 7 becomes 10 - 14 = -4 to 10 -
    // 6 = 4.
    Stage stage(R"([{"name": "Thing", "at": [10, 0], "scale": [-2, 1, 1], "parts": [)" + frame + "]}]");
    EXPECT_EQ(stage.Get<Collider>("Thing").Bounds(), (Rect{-4, -2, 8, 4}));
}

TEST(Colliders, AreLargeEnoughForAFinger) {
    // Scaled, the box is 0.5 by 2. The least size of 1 is not scaled itself and widens x alone.
    Stage stage(R"([{"name": "Seed", "scale": 0.5, "parts": [{"engine.BoxCollider": {"size": [1, 4], "least": 1}}]}])");
    EXPECT_EQ(stage.Get<Collider>("Seed").Bounds(), (Rect{-0.5f, -1, 1, 2}));
}

TEST(Colliders, CoverTheirPictureWhereNoSizeIsGiven) {
    Content content{
        {"pictures/door.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="200" height="400"/>)"},
        {"thing.template.json", R"({"name": "Thing", "parts": ["engine.SpriteRenderer", "engine.BoxCollider"]})"},
        {"scenes/Yard.scene.json", R"([
            {"from": "thing", "name": "Door", "parts": [{"engine.SpriteRenderer": {"sprite": "door"}}]},
            {"name": "Gate", "parts": [{"engine.SpriteRenderer": {"sprite": "door"}}]}])"}};
    Stage stage("Yard");
    // Here the collider comes after the picture; Door's template has a collider but no picture
    // until the scene gives one. 200 by 400 pixels make 2 by 4 units.
    stage["Gate"].Add<BoxCollider>();
    for (auto* name : {"Door", "Gate"}) EXPECT_EQ(stage.Get<Collider>(name).Bounds(), (Rect{-1, -2, 2, 4})) << name;
    EXPECT_EQ(world.Copy(stage["Door"]).Get<Collider>()->Bounds(), (Rect{-1, -2, 2, 4}));
}
