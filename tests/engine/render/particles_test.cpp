/*
 * Runs particle effects in frames of a quarter second and compares how many particles live after
 * each. Effect writes the JSON of one object, and Counts steps the stage and strings the counts of
 * Petals together. The last two tests paint the particles as well and compare the area they cover.
 */
#include "engine/render/particles.h"

#include "engine/ui/canvas.h"
#include "tests/stage.h"

using namespace engine;

// The fields stand behind life and rate, so one of the same name replaces the value given here.
// They must end with a comma, because speed follows.
static std::string Effect(std::string name, std::string fields, std::string rest = "") {
    return R"({"name": ")" + name + R"(", "parts": [{"engine.Particles": {"life": 1, "rate": 4, )" + fields +
           R"("speed": 1}}])" + rest + "}";
}

/// How many live after each frame of 0.25 s.
static std::string Counts(Stage& stage, int frames) {
    // One digit a frame, which is clear as long as fewer than ten live.
    std::string counts;
    for (int i = 0; i < frames; i++) {
        stage.Step();
        counts += std::to_string(stage.Get<Particles>("Petals").AliveCount());
    }
    return counts;
}

TEST(Particles, AreBornLiveAndDie) {
    // One is born a frame and lives for four, hence the level of 4. The burst of 3 is gone at 1 s
    // and comes again when the duration of 1.5 s starts over. The rate of 1e30 must stop at the
    // maximum instead of working through what is due.
    struct {
        std::string fields, counts;
    } cases[] = {
        {"", "12344444"},
        {R"("maximum": 2, )", "12222222"},
        {R"("maximum": 3, "rate": 1e30, )", "33333333"},
        {R"("emission": false, )", "00000000"},
        {R"("playsAtOnce": false, )", "00000000"},
        {R"("simulationSpeed": 0.5, )", "01122334"},
        {R"("rate": 0, "burst": 3, "duration": 1.5, )", "33300033"},
        {R"("loops": false, "duration": 0.5, )", "12221000"},
    };
    for (auto& one : cases) {
        Stage stage("[" + Effect("Petals", one.fields) + "]");
        EXPECT_EQ(Counts(stage, 8), one.counts) << one.fields;
    }
}

TEST(Particles, PlayStopAndPauseWithAllBelow) {
    Stage stage("[" + Effect("Petals", "", R"(, "children": [)" + Effect("Leaves", "") + "]") + "]");
    auto& petals = stage.Get<Particles>("Petals");
    auto& leaves = stage.Get<Particles>("Petals/Leaves");
    // Petals counts the particles of Leaves too, so two are added a frame.
    EXPECT_EQ(Counts(stage, 4), "2468");
    petals.Pause();
    EXPECT_EQ(Counts(stage, 2), "88");
    EXPECT_FALSE(leaves.IsPlaying());
    petals.Play();
    petals.Stop();
    // Stopping ends the births; the effect plays on until its last particle has died.
    EXPECT_TRUE(leaves.IsPlaying());
    EXPECT_FALSE(leaves.IsEmitting());
    EXPECT_EQ(Counts(stage, 4), "6420");
    EXPECT_FALSE(leaves.IsPlaying());
    petals.Play();
    EXPECT_TRUE(leaves.IsEmitting());
    EXPECT_EQ(Counts(stage, 2), "24");
    stage["Petals"].SetActive(false);  // begins anew
    stage["Petals"].SetActive(true);
    EXPECT_EQ(Counts(stage, 1), "2");
}

TEST(Particles, SimulatedByHandInEveryFrameGoOnOnlyOnce) {
    Stage stage("[" + Effect("Petals", R"("life": 9, )") + "]");
    auto& petals = stage.Get<Particles>("Petals");
    std::string counts;
    for (int frame = 0; frame < 3; frame++) {
        petals.Play();
        // Half a second brings two particles. The step that follows must not add its own quarter,
        // which would bring a third, and Play must not start a running effect over.
        petals.Simulate(0.5f);
        counts += Counts(stage, 1);
    }
    EXPECT_EQ(counts, "246");
}

TEST(Particles, FlyTheSameWayFromTheSameSeed) {
    auto fly = [](int seed) {
        Stage stage;
        // The generator is shared by the program, so each flight seeds it before its particles are
        // made.
        engine::random.Seed(std::uint64_t(seed));
        auto& petals = world.NewObject("Petals").Add<Particles>();
        petals.sprite = Sprite::FromPicture("petal", {1, 1, {255, 255, 255, 255}});
        petals.variety = 0.5f;
        stage.Step(0.25f, 8);
        DrawList list;
        return list.Record([&] { petals.Paint(list); }).area;
    };
    EXPECT_EQ(fly(1), fly(1));
    EXPECT_NE(fly(1), fly(2));
}

/// The same data covers the same part of every canvas, whatever shows it.
TEST(Particles, OnACanvasHaveItsUnits) {
    for (std::string kind : {"Overlay", "Camera"}) {
        Stage stage(R"([{"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera"]},
            {"name": "Canvas", "parts": [{"engine.Canvas": {"kind": ")" +
                    kind +
                    R"("}}], "children": [{"name": "Snow", "parts": [{"engine.Particles": {"rate": 0, "burst": 500,
                "speed": 0, "shape": {"area": "Box", "scale": [800, 400, 1]}}}]}]}])");
        auto& snow = stage.Get<Particles>("Snow");
        snow.sprite = Sprite::FromPicture("flake", {10, 10, std::vector<std::uint8_t>(400, 255)});
        stage.Step();
        DrawList list;
        EXPECT_EQ(list.Record([&] { snow.Paint(list); }).vertexEnd, 0u) << kind;  // the scene doesn't show them
        auto graphics = SortedGraphics();
        ASSERT_EQ(graphics.size(), 1u) << kind;
        auto area = list.Record([&] { graphics[0]->Paint(list, {}); }).area;
        auto size = stage.Get<UIRect>("Canvas").Corners()[2] - stage.Get<UIRect>("Canvas").Corners()[0];
        // Flakes of 10 units with their middles within 800 by 400 reach 5 further on each side,
        // hence 810 and 410. Both are divided by the height, because Canvas::height gives the
        // units of that side.
        EXPECT_NEAR(area.height / size.y, 410 / Canvas::height, 0.01f) << kind;
        EXPECT_NEAR(area.width / size.y, 810 / Canvas::height, 0.01f) << kind;
    }
}
