/*
 * Checks that a figure is mirrored towards the side its object moves to, whichever way it is
 * drawn. The sign of its horizontal scale tells the side. In the first test it looks by itself, in
 * the second only when asked.
 */
#include "presentation/figure_facing.h"

#include "tests/stage.h"

TEST(FigureFacing, FollowsTheWayOfItsObject) {
    for (bool isDrawnLeft : {false, true}) {
        Stage stage(R"([{"name": "Ground", "parts": ["GameFlow.OrderLayerManager"]},
            {"name": "Hen", "scale": 0.5, "parts": ["engine.SortingGroup", "GameFlow.OrderLayerTarget",
                {"QvTool.Sprite2dTransF_Event": {"frameUpdate": 2}}]}])");
        auto& hen = stage["Hen"];
        auto& facing = stage.Get<Sprite2dTransF>("Hen");
        facing.isDefaultLeft = isDrawnLeft;
        std::string turns, sides;
        stage.Get<QvTool::Sprite2dTransF_Event>("Hen").onLeft.Add(hen, [&] { turns += "left "; });
        stage.Step();
        // From the first place to the second it only goes up, which leaves it facing left.
        for (engine::Vec3 place : {engine::Vec3{-1, 0}, {-1, 1}, {3, 1}, {2, 2}}) {
            hen.SetPosition(place);
            // It looks at every second frame, so two steps are sure to include one.
            stage.Step(0.25f, 2);
            sides += (hen.LocalScale().x < 0) != isDrawnLeft ? "left " : "right ";
        }
        EXPECT_EQ(sides, "left left right left ");
        // A figure drawn to the left faces that way from the start, so its first move is no turn
        // and only the last one is told.
        EXPECT_EQ(turns, isDrawnLeft ? "left " : "left left ");
        EXPECT_EQ(hen.Get<engine::SortingGroup>()->sortingOrder, -2000);
    }
}

TEST(FigureFacing, LooksOnlyWhenAskedWithoutATime) {
    Stage stage(R"([{"name": "Hen", "parts": [{"Sprite2dTransF": {"frameUpdate": 0, "target": "Figure"}}],
        "children": [{"name": "Figure"}, {"name": "Other"}]}])");
    auto& facing = stage.Get<Sprite2dTransF>("Hen");
    auto side = [&](const char* name) { return stage[name].LocalScale().x; };
    stage.Step();
    EXPECT_FALSE(facing.Enabled());
    facing.EnableMono(0);
    stage["Hen"].SetPosition({-1, 0});
    stage.Step();
    EXPECT_EQ(side("Figure"), 1);
    facing.UpdateCurrent();
    EXPECT_EQ(side("Figure"), -1);
    facing.SetTarget(stage["Other"]);
    // Changing the target sets the former one straight again, so no object stays mirrored behind.
    EXPECT_EQ(side("Figure"), 1);
    facing.DoLeft();
    EXPECT_EQ(side("Other"), -1);
}
