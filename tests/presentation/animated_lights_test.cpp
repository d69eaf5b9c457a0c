/*
 * Checks lights whose strength and size change over time, both at chosen moments and in running
 * scenes. The first test sets a time by hand through Animate and compares exact values; the others
 * step the stage and watch the light. The later ones tie the light to its surroundings: to the
 * particles whose end removes the effect, and to the scale of its object.
 */
#include <limits>

#include "presentation/lights/animated_lights.h"

#include "tests/stage.h"

using engine::Light, engine::now, engine::Particles;

TEST(AnimatedLights, ChangeInTheirOwnTime) {
    struct {
        std::string fields;
        float aliveTime, time, intensity, radius;
    } cases[] = {
        {R"("animateIntensity": true)", 0.5f, 0, 1, 3},
        {R"("animateIntensity": true)", 0.5f, 0.5f, 0, 3},
        {R"("animateIntensity": true, "fadeIn": true, "fadeOut": true, "intensityStart": 2)", 1.5f, 0.25f, 1, 3},
        {R"("animateIntensity": true, "fadeIn": true, "fadeOut": true, "intensityStart": 2)", 1.5f, 0.5f, 2, 3},
        {R"("animateIntensity": true, "fadeOut": true, "intensityEnd": 1)", 1, 0.75f, 0.5f, 3},
        {R"("animateIntensity": true, "animateRange": true, "rangeDuration": 2)", 2, 0, 1, 0},
        {R"("animateRange": true)", 0.5f, 0.5f, 7, 8},
        {R"("animateIntensity": true, "loop": true)", std::numeric_limits<float>::max(), 1, 1, 3},
        {R"("animateIntensity": true, "loop": true, "intensityDuration": 0)", std::numeric_limits<float>::max(), 1, 0,
         3},
    };
    for (auto& one : cases) {
        // playOnEnable is off, so only Animate sets the light.
        Stage stage(R"([{"name": "Lamp", "parts": [{"engine.Light": {"intensity": 7}},
            {"AnimatedLight2dCtrl": {"playOnEnable": false, "lightAnims": [{"light": "Lamp", )" +
                    one.fields + "}]}}]}]");
        auto& lamp = stage.Get<AnimatedLight2dCtrl>("Lamp");
        auto& light = stage.Get<Light>("Lamp");
        lamp.Animate(one.time);
        EXPECT_EQ(lamp.lightAnims[0].AliveTime(), one.aliveTime) << one.fields;
        EXPECT_NEAR(light.intensity, one.intensity, 1e-5f) << one.fields;
        EXPECT_NEAR(light.outerRadius, one.radius, 1e-5f) << one.fields;
    }
}

TEST(AnimatedLights, FlickerEachAtTheirOwnSpeed) {
    Stage stage(R"([
        {"name": "Slow", "parts": ["engine.Light", {"AnimatedLight2dCtrl": {"lightAnims": [{"light": "Slow", "loop": true,
            "animateIntensity": true, "perlinIntensity": true}]}}]},
        {"name": "Fast", "parts": ["engine.Light", {"AnimatedLight2dCtrl": {"lightAnims": [{"light": "Fast", "loop": true,
            "animateIntensity": true, "perlinIntensity": true, "perlinIntensitySpeed": 2.5}]}}]}])");
    auto &slow = stage.Get<Light>("Slow"), &fast = stage.Get<Light>("Fast");
    int changes = 0;
    for (int frame = 0; frame < 8; frame++) {
        float before = slow.intensity;
        stage.Step(0.3f);
        // Counts a frame only if the slow light has changed and also differs from the fast one;
        // all eight have to.
        changes += slow.intensity != before && slow.intensity != fast.intensity;
    }
    EXPECT_EQ(changes, 8);
    // Switching off puts the light out at once, without a step.
    stage["Slow"].SetActive(false);
    EXPECT_EQ(slow.intensity, 0);
}

TEST(AnimatedLights, EndWithTheirEffect) {
    Stage stage(R"([
        {"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera"]},
        {"name": "Spark", "parts": ["engine.Light",
            {"engine.Particles": {"rate": 8, "life": 1, "speed": 0, "duration": 0.5, "loops": false}},
            {"CFXR_Effect2D": {"fadeOutReference": "Spark", "cameraShake": {"enabled": true, "duration": 1},
                "animatedLights": [{"light": "Spark", "animateIntensity": true, "loop": true, "intensityEnd": 1, "fadeOut": true}]}}]}])");
    // A reference that turns false once the object is destroyed.
    Ref spark = stage["Spark"];
    auto light = spark->Get<Light>();
    auto& camera = stage.Get<engine::Camera>("Camera");
    stage.Step(0.25f);
    EXPECT_EQ(light->intensity, 1);
    EXPECT_TRUE(camera.viewFrom);
    // At 1.25 s the light is fading, but the object has to be there still.
    stage.Step(0.25f, 4);
    EXPECT_LT(light->intensity, 1);
    EXPECT_TRUE(spark);
    // The effect looks for its end only once in that many frames, so it may stay that long after
    // its last particle.
    stage.Step(0.25f, CFXR_Effect2D::CHECK_EVERY_N_FRAME + 4);
    EXPECT_FALSE(spark);
    EXPECT_FALSE(camera.viewFrom);
}

TEST(AnimatedLights, GrowWithTheirObject) {
    // The radii grow by the mean of width and height without their signs: (2 + 4) / 2 = 3, so 1
    // and 2 become 3 and 6.
    Stage stage(R"([{"name": "Lamp", "scale": [2, -4, 1],
        "parts": [{"engine.Light": {"innerRadius": 1, "outerRadius": 2}}, "QvTool.Light2DSizeCtrl"]}])");
    stage.Step();
    EXPECT_EQ(stage.Get<Light>("Lamp").innerRadius, 3);
    EXPECT_EQ(stage.Get<Light>("Lamp").outerRadius, 6);
}
