/*
 * Checks wrappers that each own one effect of a volume they may share with others on the same
 * object. A wrapper takes the volume it finds or adds one, resets only its own effect, and writes
 * its settings from then on. The tests read the result through BlendVolumes, as a viewer would see
 * it, and go on to switching off, destroying and fading.
 */
#include "presentation/volume_wrappers.h"

#include "tests/stage.h"

using engine::Volume, engine::world;

TEST(VolumeWrappers, TakeTheVolumeThatIsThereOrMakeOne) {
    struct {
        std::string before;
        float bloom;  // of the volume that was there: only the wrapper's own effect begins anew
    } cases[] = {{"", 1},
                 {R"("engine.Volume",)", 1},
                 {R"({"engine.Volume": {"priority": 9, "profile": {"bloom": {"threshold": 2},
                     "vignette": {"intensity": 1, "smoothness": 1}}}},)",
                  2}};
    for (auto& one : cases) {
        Stage stage(R"([{"name": "Look", "parts": [)" + one.before + R"({"DynamicVignette": {"priority": 3}}]}])");
        auto volumes = stage["Look"].GetAll<Volume>();
        ASSERT_EQ(volumes.size(), 1);
        EXPECT_EQ(volumes[0]->priority, 3);
        auto seen = engine::BlendVolumes({});
        EXPECT_EQ(seen.vignette.intensity, 0) << one.before;
        EXPECT_EQ(seen.vignette.smoothness, 0.2f);
        EXPECT_EQ(seen.bloom.threshold, one.bloom);
    }
}

TEST(VolumeWrappers, ShareAVolumeAndLeaveItToTheOthers) {
    Stage stage(
        R"([{"name": "Look", "parts": ["DynamicVignette", {"DynamicDepthOfField": {"focalLength": 80, "weight": 0.5}}]}])");
    auto& vignette = stage.Get<DynamicVignette>("Look");
    auto& depth = stage.Get<DynamicDepthOfField>("Look");
    vignette.SetIntensity(0.8f);
    // The weight of 0.5 was set through the other wrapper but holds for the whole volume: 0.8
    // becomes 0.4.
    EXPECT_FLOAT_EQ(engine::BlendVolumes({}).vignette.intensity, 0.4f);
    // The wrapper writes its own focal length again with each step, so the 7 is lost and 80 at
    // half weight shows as 40.
    depth.Setting().focalLength.value = 7;
    stage.Step();
    EXPECT_EQ(engine::BlendVolumes({}).depthOfField.focalLength, 40);

    vignette.SetActive(false);
    EXPECT_GT(engine::BlendVolumes({}).vignette.intensity, 0);  // from the end of the frame
    stage.Step();
    EXPECT_EQ(engine::BlendVolumes({}).vignette.intensity, 0);
    vignette.SetVolumeActive(true);
    EXPECT_GT(engine::BlendVolumes({}).vignette.intensity, 0);

    // Only the vignette goes. The volume has to stay, since the depth of field still needs it.
    world.Destroy(vignette);
    stage.Step();
    EXPECT_EQ(engine::BlendVolumes({}).vignette.intensity, 0);
    EXPECT_EQ(engine::BlendVolumes({}).depthOfField.focalLength, 40);
}

TEST(VolumeWrappers, MixerFadesOnTheGameClock) {
    Stage stage(R"([{"name": "Look", "parts": ["DynamicChannelMixer"]}])");
    auto& mixer = stage.Get<DynamicChannelMixer>("Look");
    auto red = [&] { return engine::BlendVolumes({}).channelMixer.rr.value; };
    float atEnd = 0;
    auto goal = DynamicChannelMixer::origin;
    goal[0] = 60;
    mixer.FadeTo(2, goal, [&] { atEnd = red(); });
    engine::now.timeScale = 0;
    stage.Step(0.25f, 4);
    // Red starts at 100. After one of two seconds it is halfway to 60, although the time scale is
    // 0.
    EXPECT_EQ(red(), 80);

    // A fade of no length sets its values at once, but the running one goes on and still ends at
    // 60.
    mixer.FadeTo(0, DynamicChannelMixer::origin);  // does not end the fade that runs
    EXPECT_EQ(red(), 100);
    stage.Step(0.25f, 4);
    // The callback runs once the goal is set, so it already reads 60.
    EXPECT_EQ(atEnd, 60);
    EXPECT_FALSE(mixer.isFading());

    mixer.FadeToOrigin(1);
    stage.Step(0.25f, 2);
    EXPECT_EQ(red(), 80);
    // A timed fade replaces the one before and starts from what is shown: from 80, half the way to
    // 60 is 70.
    mixer.FadeTo(1, goal);  // from there, instead of the other
    stage.Step(0.25f, 2);
    EXPECT_EQ(red(), 70);

    world.Destroy(stage.Get<Volume>("Look"));  // the fade ends in its time, with nothing to show
    stage.Step(0.25f, 2);
    EXPECT_FALSE(mixer.isFading());
}
