/*
 * Checks what happens behind popup windows: a camera for sharp things is switched off, the scene
 * is blurred, and once the blur is complete the scene is rendered small. Closing undoes this, and
 * a later request or the end of the scene must win over what is still on its way.
 */
#include "presentation/popup_blur.h"

#include "engine/render/screen_size.h"
#include "tests/stage.h"

using GameFlow::PopupSetCameraEffect;

/// One frame is a quarter of a second.
struct PopupBlur : testing::Test {
    Stage stage{
        R"([{"name": "Sharp", "parts": [{"engine.Camera": {"mask": [16]}}, {"QvFindObj": {"findName": "SharpCamera"}}]},
        {"name": "Blur", "parts": [{"DynamicDepthOfField": {"focalLength": 0, "volumeActive": false}},
            {"QvTool.TweenDepthOfField": {"enabled": false, "from": 0, "to": 200, "tweenParams": {"duration": 0.5}}}]},
        {"name": "Look", "parts": [{"GameFlow.PopupSetCameraEffect": {"cameraEffect": "SharpCamera", "tweenDepthOfField": "Blur"}}]}])"};
    // Both references must stay below the stage, since members are initialised in this order.
    PopupSetCameraEffect& look = stage.Get<PopupSetCameraEffect>("Look");
    engine::Camera& sharp = stage.Get<engine::Camera>("Sharp");
    PopupBlur() { stage.Step(); }
    float Blur() { return engine::BlendVolumes({}).depthOfField.focalLength; }
};

TEST_F(PopupBlur, ComesWithTheFirstWindowAndGoesWithTheLast) {
    look.SetEffect(true);
    EXPECT_FALSE(sharp.Enabled());
    EXPECT_EQ(engine::renderScale, 1);
    stage.Step(0.25f, 4);
    EXPECT_EQ(Blur(), 200);
    EXPECT_EQ(engine::renderScale, 0.1f);

    look.SetEffect(false);
    // Full size is back at once, the sharp camera last: the blur is gone by frame 7, and the
    // camera returns with frame 8, after two seconds.
    EXPECT_EQ(engine::renderScale, 1);
    stage.Step(0.25f, 7);
    EXPECT_EQ(Blur(), 0);
    EXPECT_FALSE(sharp.Enabled());
    stage.Step();
    EXPECT_TRUE(sharp.Enabled());
}

TEST(PopupWindows, LeaveNothingSharpBehindThem) {
    Stage stage(R"([
        {"name": "Sharp", "parts": ["engine.Camera", {"QvFindObj": {"findName": "Camera_NoEffect"}}]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/popup-windows"}]}])");
    stage.Step();
    // Works with the window template itself, whose settings have to name the camera as the scene
    // does.
    stage.Get<PopupSetCameraEffect>("Canvas/Windows").SetEffect(true);
    EXPECT_FALSE(stage.Get<engine::Camera>("Sharp").Enabled());
}

TEST_F(PopupBlur, FollowsTheLastWord) {
    look.SetEffect(true);
    // Too short for a blur of half a second, so the small size is still to come when the request
    // is withdrawn.
    stage.Step(1 / 16.0f);
    look.SetEffect(false);
    stage.Step();
    EXPECT_EQ(engine::renderScale, 1);
    look.SetEffect(true);
    // 2.5 seconds, longer than the two after which the earlier closing would bring the camera
    // back.
    stage.Step(0.25f, 10);
    EXPECT_FALSE(sharp.Enabled());

    look.SetEffect(false);
    look.SetEffect(true);
    engine::world.Destroy(stage["Look"]);
    // The scale is global and outlives the scene, so it has to be reset with the part, although
    // the last request was to show the effect.
    stage.Step();
    EXPECT_EQ(engine::renderScale, 1);  // for the next scene
}

TEST_F(PopupBlur, CanBeSwitchedOff) {
    PopupSetCameraEffect::DisableDepthEffect();
    look.SetEffect(true);
    stage.Step(0.25f, 4);
    EXPECT_EQ(Blur(), 0);
    EXPECT_EQ(engine::renderScale, 1);
    // Just the depth effect is off; the sharp camera still goes.
    EXPECT_FALSE(sharp.Enabled());
    PopupSetCameraEffect::EnableDepthEffect();
    // The request from before still holds, so the blur comes without another SetEffect.
    stage.Step(0.25f, 4);
    EXPECT_EQ(Blur(), 200);

    look.SetProtectedMode(true);
    EXPECT_TRUE(sharp.Enabled());
    look.ToggleNoEffectCamera();
    EXPECT_EQ(sharp.mask, engine::LayerMask());
    look.ToggleNoEffectCamera();
    EXPECT_EQ(sharp.mask, engine::LayerMask::Of({16}));

    PopupSetCameraEffect::DisableAllAction();
    look.SetEffect(false);
    // One frame is enough: a blur of half a second would have begun to fall.
    stage.Step();
    EXPECT_EQ(Blur(), 200);
}
