/*
 * Checks how the volumes on a stage blend into one set of effects at a point, and how a profile is
 * read and copied. Shaped writes the JSON for the first two tests; a Stage then fills the shared
 * world, and BlendVolumes is asked about the origin. The last test works on a bare DepthOfField
 * and needs no stage.
 */
#include "engine/render/volume.h"
#include "tests/stage.h"

using namespace engine;

// The arguments are pasted in unchanged, so fields must end with a comma and rest must begin with
// one, unless they are empty.
static std::string Shaped(std::string fields, std::string vignette, std::string rest = "") {
    return R"({"name": "V", "parts": [{"engine.Volume": {)" + fields + R"("profile": {"vignette": {)" + vignette +
           "}}}}" + rest + "]}";
}

TEST(Volumes, BlendByPriorityAndWeight) {
    auto soft = Shaped("", R"("intensity": 0.4)"),
         strong = Shaped(R"("priority": 1, "weight": 0.5, )", R"("intensity": 0.8)"),
         last = Shaped(R"("priority": 2, "weight": 0.25, )", R"("intensity": 0.2)");
    // The box is 4 wide: at offset 0 it spans x from -2 to 2 and holds the origin, at offset 5 it
    // spans 3 to 7 and misses it.
    auto local = [](std::string offset) {
        return Shaped(R"("isGlobal": false, "priority": 3, )", R"("intensity": 1)",
                      R"(, {"engine.BoxCollider": {"offset": [)" + offset + R"(, 0], "size": [4, 4]}})");
    };
    // Volumes apply from the lowest priority up, whatever their order in the scene: 0.4, then
    // halfway to 0.8 gives 0.6, then a quarter of the way to 0.2 gives 0.5. A profile that sets
    // only smoothness leaves the intensity below it alone.
    struct {
        std::string scene;
        float intensity;
    } cases[] = {
        {"", 0},
        {soft + "," + strong, 0.6f},
        {strong + "," + soft, 0.6f},
        {last + "," + strong + "," + soft, 0.5f},
        {soft + "," + Shaped("", R"("intensity": 0.8)"), 0.8f},  // equal priority: the later one
        {soft + "," + Shaped(R"("priority": 1, )", R"("smoothness": 1)"), 0.4f},
        {soft + "," + Shaped(R"("priority": 1, )", R"("active": false, "intensity": 1)"), 0.4f},
        {soft + "," + Shaped(R"("enabled": false, "priority": 1, )", R"("intensity": 1)"), 0.4f},
        {soft + "," + local("0"), 1},
        {soft + "," + local("5"), 0.4f},
    };
    for (auto& one : cases) {
        Stage stage("[" + one.scene + "]");
        EXPECT_FLOAT_EQ(BlendVolumes({0, 0}).vignette.intensity, one.intensity) << one.scene;
    }
}

TEST(Volumes, HaveAProfileOfTheirOwnAndNameWhatTheyDontKnow) {
    Stage stage("[" + Shaped("", R"("intensity": 0.5, "shine": 1)") + "]");
    EXPECT_EQ(stage.TakeErrors(),
              std::vector<std::string>{"stage[0 V].parts[0].engine.Volume.profile.vignette.shine: unknown"});
    auto& copy = *world.Copy(stage["V"]).Get<Volume>();
    copy.profile.vignette.intensity.value = 1;
    EXPECT_EQ(stage.Get<Volume>("V").profile.vignette.intensity, 0.5f);
    EXPECT_FALSE(copy.profile.vignette.smoothness.overridden);
    EXPECT_FALSE(copy.profile.bloom.intensity.overridden);
}

TEST(Volumes, BlendCurvesBySample) {
    Stage stage(R"([{"name": "V", "parts": [
        {"engine.Volume": {"weight": 0.5, "profile": {"colourCurves": {"red": [[0, 1], [1, 1]]}}}}]}])");
    auto curves = BlendVolumes({0, 0}).colourCurves;
    // The default red curve gives 0.5 here and the volume's gives 1, so half the weight lands on
    // 0.75.
    EXPECT_NEAR(curves.red.value.Evaluate(0.5f), 0.75f, 1e-3f);
    EXPECT_EQ(curves.green.value, ColourCurves().green.value);
    EXPECT_EQ(curves.hueVsHue.value.Evaluate(0.3f), 0.5f);
}

TEST(Volumes, BlurEquallyAtEveryResolution) {
    // The radius grows with the height of the picture: a tenth of 1080 gives a tenth of 16.
    struct {
        float focalLength, height, radius;
    } cases[] = {{200, 1080, 16}, {200, 108, 1.6f}, {30, 1080, 0}, {1000, 2160, 64}};
    for (auto& one : cases) {
        DepthOfField focus;
        focus.focalLength.Override(one.focalLength);
        EXPECT_FLOAT_EQ(focus.Radius(one.height), one.radius);
    }
}
