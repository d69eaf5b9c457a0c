/*
 * Checks parts that hold an object's place, angle or scale against its parent, and parts that put
 * an object back at a set place when it is switched on.
 */
#include "presentation/kept_poses.h"

#include "tests/stage.h"

using engine::Vec3;

TEST(KeptPoses, HoldOnWhateverTheirParentDoes) {
    Stage stage(R"([{"name": "Cart", "at": [1, 1], "children": [
        {"name": "Name", "parts": [{"QvTool.QvKeepDir2D": {"isUpdate": true}}]},
        {"name": "Shadow", "parts": [{"QvTool.QvKeepPosition": {"isWorld": true, "yKeep": true, "yValue": -3}}]},
        {"name": "Lamp", "angle": 30, "parts": [{"QvTool.QvKeepRotation": {"isWorld": true, "zKeep": true}}]},
        {"name": "Nail", "at": [2, 0], "parts": [{"QvTool.QvKeepTransform": {"keepPosition": true, "keepRotation": true}}]}]}])");
    stage["Cart"].SetPosition({5, 5});
    stage["Cart"].SetLocalAngle(20);
    stage["Cart"].SetLocalScale({-1, 1, 1});
    stage.Step();
    EXPECT_EQ(stage["Cart/Name"].Scale(), Vec3(1, 1, 1));
    // Just y is held, at yValue; x goes with the cart.
    EXPECT_NEAR(stage["Cart/Shadow"].Position().x, 5, 1e-4f);
    EXPECT_NEAR(stage["Cart/Shadow"].Position().y, -3, 1e-4f);
    EXPECT_NEAR(stage["Cart/Lamp"].Angles().z, 30, 0.01f);
    // The nail began at (1 + 2, 1 + 0) = (3, 1) in the scene and must still be there, although the
    // cart has left for (5, 5).
    EXPECT_LT(Distance(stage["Cart/Nail"].Position(), Vec3(3, 1)), 1e-4f);
    EXPECT_TRUE(Near(stage["Cart/Nail"].Rotation(), engine::Quaternion()));
}

TEST(KeptPoses, ComeBackWhenTheyAreSwitchedOn) {
    Stage stage(R"([{"name": "Ball", "at": [7, 0], "parts": [{"QvTool.OnEnableSetPosition": {"pos": [2, 0]}}]},
        {"name": "Dice", "parts": [{"QvTool.OnEnableSetPosition": {"pos": [3, 0], "recordPosOnStart": true}}]}])");
    EXPECT_EQ(stage["Ball"].Position(), Vec3(2, 0));
    // The place is recorded in the first frame, not when the scene is built, so this move before
    // the first step replaces the (3, 0) of the scene with (4, 0).
    stage["Dice"].SetPosition({4, 0});
    stage.Step();
    for (auto name : {"Ball", "Dice"}) {
        stage[name].SetPosition({9, 9});
        stage[name].SetActive(false);
        stage[name].SetActive(true);
    }
    EXPECT_EQ(stage["Ball"].Position(), Vec3(2, 0));
    EXPECT_EQ(stage["Dice"].Position(), Vec3(4, 0));
}
