/*
 * Gathers the lights of small scenes for a camera: global lights add up to one colour, lamps are
 * told apart from them, and the parts of the view that lamps reach are measured.
 */
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "tests/stage.h"

using namespace engine;

TEST(Lights, AddUpAndLeaveTheDayAlone) {
    const std::string dusk = R"({"engine.Light": {"kind": "Global", "colour": [0.5, 0.25, 0.25], "intensity": 0.5}})";
    // Colour times intensity gives 0.5 * 0.5 = 0.25 for the red of one dusk, and two of them add
    // up to 0.5. A lamp with an outer radius of 0 does not count.
    struct {
        std::string lights;
        Colour everywhere;
        bool hasLamps;
    } cases[] = {
        {"", {}, false},
        {dusk, {0.25f, 0.125f, 0.125f}, false},
        {dusk + "," + dusk, {0.5f, 0.25f, 0.25f}, false},
        {R"("engine.Light")", {}, true},
        {dusk + R"(,"engine.Light")", {0.25f, 0.125f, 0.125f}, true},
        {dusk + R"(,{"engine.Light": {"outerRadius": 0, "innerRadius": 2}})", {0.25f, 0.125f, 0.125f}, false},
        {R"({"engine.Light": {"kind": "Global"}})", {}, false},  // white day
    };
    for (auto& one : cases) {
        Stage stage(R"([{"name": "Camera", "parts": ["engine.Camera"]}, {"name": "Lamp", "parts": [)" + one.lights +
                    "]}]");
        auto light = DrawLights(stage.Get<Camera>("Camera"));
        EXPECT_EQ(light.everywhere, one.everywhere) << one.lights;
        EXPECT_EQ(light.lamps != 0, one.hasLamps) << one.lights;
    }
}

TEST(Lights, ReachNoFurtherThanTheirLamps) {
    Stage stage(R"([{"name": "Camera", "parts": ["engine.Camera"]},
        {"name": "Sun", "parts": [{"engine.Light": {"kind": "Global"}}]},
        {"name": "Left", "at": [-4, 0], "parts": ["engine.Light"]},
        {"name": "Right", "at": [0, 1], "parts": ["engine.Light"]},
        {"name": "Outside", "at": [99, 0], "parts": ["engine.Light"]}])");
    auto areas = LitAreas(stage.Get<Camera>("Camera"));
    // Left and Right cover 36 square units each and share 2 by 5, so 72 - 10 = 62 are lit. Areas
    // that overlapped would bring the sum to 72. Outside adds nothing.
    float all = 0;
    for (auto& area : areas) all += area.width * area.height;
    EXPECT_NEAR(all, 62 / (10 * 160 / 9.0f), 0.03f);  // two squares of six units that overlap
}
