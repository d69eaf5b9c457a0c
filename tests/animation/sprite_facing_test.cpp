/*
 * Moves an object along x and checks that its picture is mirrored according to the way it last
 * went.
 */
#include "animation/sprite_facing.h"

#include "tests/stage.h"

TEST(SpriteFacing, FollowsTheWayOfItsObject) {
    Stage stage(R"([{"name": "Duck", "parts": ["engine.SpriteRenderer",
        {"ToolKit2D.Sprite2dTransSpriteRen": {"frameUpdate": 2}}]}])");
    auto& duck = stage["Duck"];
    auto& picture = stage.Get<engine::SpriteRenderer>("Duck");
    auto& facing = stage.Get<ToolKit2D::Sprite2dTransSpriteRen>("Duck");
    std::string sides;
    // The second -1 shows that standing still keeps the side, and 3 to 2 that the direction
    // counts, not the sign of x.
    for (float x : {0.0f, -1.0f, -1.0f, 3.0f, 2.0f}) {
        duck.SetPosition({x, 0, 0});
        stage.Step(0.25f, 2);
        sides += picture.mirrored ? "left " : "right ";
    }
    EXPECT_EQ(sides, "right left left right left ");
    facing.DisableMono();
    EXPECT_FALSE(picture.mirrored);
    facing.isDefaultLeft = true;
    facing.DoRight();
    EXPECT_TRUE(picture.mirrored);
}
