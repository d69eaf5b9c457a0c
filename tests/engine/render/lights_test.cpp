#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "tests/stage.h"

using namespace engine;

TEST(Lights, AddUpAndLeaveTheDayAlone) {
    const std::string dusk = R"({"engine.Light": {"kind": "Global", "colour": [0.5, 0.25, 0.25], "intensity": 0.5}})";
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
