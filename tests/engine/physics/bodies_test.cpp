/*
 * Lets a block fall in a canvas onto a floor, under fixed physics steps, and checks where it is
 * after a number of frames. Quarry builds that scene for a window height and hands out the block's
 * body and place; the tests change layers, scale or flags between steps. The last two tests need
 * no falling: they measure the convex pieces of outlines and cast rays at colliders.
 */
#include "engine/physics/bodies.h"

#include "engine/physics/contacts.h"
#include "engine/physics/convex.h"
#include "engine/physics/layers.h"
#include "engine/physics/ray.h"
#include "engine/render/screen_size.h"
#include "engine/ui/canvas.h"
#include "tests/stage.h"

using namespace engine;

// The floor's upper edge is at -400 + 20 = -380 and the block is 60 high, so it rests with its
// middle at -350. Air lies in its way but names no layer.
constexpr auto quarry = R"([{"name": "Window", "parts": ["engine.Canvas"], "children": [
    {"name": "Block", "layer": 29, "parts": [{"engine.UIRect": {"position": [30, 300], "size": [100, 60]}},
        "engine.BoxCollider", {"engine.Body": {"gravity": 100}}]},
    {"name": "Floor", "layer": 28, "parts": [{"engine.UIRect": {"position": [0, -400], "size": [1000, 40]}},
        {"engine.PolygonCollider": {"paths": [[
            [-500, 20], [-500, -20], [500, -20], [500, 20], [400, 20], [400, 0], [300, 0], [300, 20]]]}}]},
    {"name": "Air", "parts": [{"engine.UIRect": {"position": [0, -100], "size": [1000, 40]}}, "engine.BoxCollider"]}
    ]}])";

struct Quarry : Stage {
    explicit Quarry(float height = 1080) : Stage(quarry) {
        screenSize = {height * 16 / 9, height};
        physicsSteps = PhysicsSteps::Fixed;
        Step(0.001f);
    }
    Body& Block() { return Get<Body>("Block"); }
    Vec2 Place() { return (*this)["Block"].LocalPosition().xy(); }
};

TEST(Bodies, FallTheSameWayInEveryWindowAndComeToRest) {
    std::optional<Vec2> rest;
    for (float height : {720.0f, 1080.0f, 2160.0f}) {
        Quarry stage(height);
        float start = stage.Place().y;
        stage.Step(1 / 60.0f, 60);
        // Half of 100 times 9.81 is 490.5, the way fallen in one second; 12 leaves room for the
        // steps. The block rests 650 below its start, so it is still in the air.
        EXPECT_NEAR(start - stage.Place().y, 490, 12) << height;
        stage.Step(1 / 60.0f, 120);
        EXPECT_LT(Length(stage.Block().velocity), 0.01f);
        EXPECT_NEAR(stage.Place().y, -350, 2.5f);
        if (!rest) rest = stage.Place();
        EXPECT_LT(Distance(*rest, stage.Place()), 0.5f) << height;
    }
}

TEST(Bodies, MeetOnlyTheLayersThatTheyShould) {
    Quarry stage;
    EXPECT_EQ(LayerNumber("Fruit"), 29);
    stage.Step(1 / 60.0f, 180);
    EXPECT_LT(stage.Place().y, -300) << "it passes the air, which is none of its layers";
    // By now the block lies on the floor, which stops holding it once it has left its layer.
    stage["Floor"].layer = 0;
    stage.Step(1 / 60.0f, 60);
    EXPECT_LT(stage.Place().y, -500);
}

TEST(Bodies, GoWhereCodePutsThemAndStandStillWhenTold) {
    Quarry stage;
    stage.Step(1 / 60.0f, 30);
    stage["Block"].SetLocalPosition({200, 100});
    stage.Block().velocity = {};
    stage.Block().isStatic = true;
    stage.Step(1 / 60.0f, 30);
    EXPECT_EQ(stage.Place(), Vec2(200, 100));
    stage.Block().isStatic = false;
    // 50 units in half a second: a push of 5000 gives this block about 100 a second sideways. It
    // falls meanwhile, so x alone is compared.
    stage.Block().Push({5000, 0});
    stage.Step(1 / 60.0f, 30);
    EXPECT_NEAR(stage.Place().x, 250, 3);
    stage.Block().simulated = false;
    auto before = stage.Place();
    stage.Step(1 / 60.0f, 30);
    EXPECT_EQ(stage.Place(), before);
}

TEST(Bodies, HaveNoShapeWhileTheyAreTooFlatForOne) {
    // The block is 100 by 60, so 0.002 leaves it 0.2 wide and 0.001 leaves it 0.06 high. Back at
    // full size it must get a shape again and land as usual.
    for (Vec3 scale : {Vec3{0.002f, 1, 1}, Vec3{1, 0.001f, 1}, Vec3{0.0005f, 0.2f, 1}, Vec3{0, 1, 1}}) {
        Quarry stage;
        stage["Block"].SetLocalScale(scale);
        stage.Step(1 / 60.0f, 10);
        stage["Block"].SetLocalScale({1, 1, 1});
        stage.Step(1 / 60.0f, 180);
        EXPECT_NEAR(stage.Place().y, -350, 2.5f) << scale.x << " x " << scale.y;
    }
    Quarry opening;
    opening.Get<Canvas>("Window").kind = CanvasKind::World;
    opening["Window"].SetLocalScale({0, 0, 1});
    opening.Step(1 / 60.0f, 10);
    EXPECT_NEAR(opening.Place().y, 300, 1) << "it waits for its window";
    opening["Window"].SetLocalScale({1, 1, 1});
    opening.Step(1 / 60.0f, 180);
    EXPECT_NEAR(opening.Place().y, -350, 2.5f);
}

TEST(Bodies, AreMadeOfConvexPieces) {
    struct {
        std::vector<Outline> paths;
        float area;
    } cases[] = {
        {{{{0, 0}, {2, 0}, {2, 1}}}, 1},
        {{{{0, 0}, {3, 0}, {3, 3}, {2, 3}, {2, 1}, {1, 1}, {1, 3}, {0, 3}}}, 7},  // a cup
        {{{{0, 0}, {4, 0}, {4, 4}, {0, 4}}, {{1, 1}, {1, 3}, {3, 3}, {3, 1}}, {{5, 0}, {6, 0}, {5, 2}}}, 13},
        {{{{0, 0}, {2, 0}, {0, 0}}}, 0},
    };
    for (auto& one : cases) {
        float area = 0;
        // Adds up signed areas from the cross products of neighbouring corners, j being the one
        // before i; a piece wound clockwise would count as negative. The third case has a hole and
        // a separate triangle: 16 - 4 + 1 = 13.
        for (auto& piece : ConvexPieces(one.paths, 0.001f))
            for (std::size_t i = 0, j = piece.size() - 1; i < piece.size(); j = i++)
                area += Cross(piece[j], piece[i]).z / 2;
        EXPECT_NEAR(area, one.area, 1e-4f);
    }
}

TEST(Rays, MeetTheFirstColliderOfTheirLayers) {
    Stage stage(R"([{"name": "Sun", "layer": 20, "at": [5, 0], "parts": [{"engine.BoxCollider": {"size": [2, 2]}}]},
        {"name": "Cloud", "at": [3, 0], "parts": [{"engine.BoxCollider": {"size": [1, 1], "edgeRadius": 0.5}}]},
        {"name": "Moon", "layer": 20, "at": [8, 0], "parts": [{"engine.BoxCollider": {"size": [1, 1]}}]}])");
    // Cloud begins at 3 - 0.5 - 0.5 = 2, its edge radius being added to half its width. The length
    // of the direction does not count: {2, 0} over 3.9 must stop short of Sun's edge at 4. A ray
    // that starts inside a collider hits it at the start.
    struct {
        Vec2 from, direction;
        float length;
        LayerMask layers;
        const char* hit;
        Vec2 at;
    } cases[] = {
        {{0, 0}, {1, 0}, 10, LayerMask::All(), "Cloud", {2, 0}},
        {{0, 0}, {1, 0}, 10, LayerMask::Of({20}), "Sun", {4, 0}},
        {{0, 0}, {2, 0}, 3.9f, LayerMask::Of({20}), nullptr, {}},
        {{5, 0.5f}, {0, 1}, 1, LayerMask::Of({20}), "Sun", {5, 0.5f}},
        {{10, 0}, {-1, 0}, 10, LayerMask::Of({20}), "Moon", {8.5f, 0}},
        {{0, 2}, {1, 0}, 10, LayerMask::All(), nullptr, {}},
    };
    for (auto& one : cases) {
        auto hit = CastRay(one.from, one.direction, one.length, one.layers);
        EXPECT_EQ(hit ? hit->collider->object().name : "", one.hit ? one.hit : "");
        if (hit) EXPECT_LT(Distance(hit->point, one.at), 0.01f);
    }
    stage.Get<Collider>("Sun").SetEnabled(false);
    EXPECT_EQ(CastRay({0, 0}, {1, 0}, 10, LayerMask::Of({20}))->collider->object().name, "Moon");
}
