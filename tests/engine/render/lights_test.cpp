#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "tests/stage.h"

using namespace engine;

TEST(Lights, AddUpAndLeaveTheDayAlone) {
    struct Watcher : Gpu {
        void Begin(TextureId, int, int, const Colour* clear) override { everywhere = *clear; }
        void Draw(const DrawList& list, const View&, TextureId) override { shapes = int(list.indices.size()); }
        Colour everywhere;
        int shapes = 0;
    };
    auto before = std::exchange(gpu, std::make_unique<Watcher>());
    auto& seen = static_cast<Watcher&>(*gpu);
    const std::string dusk = R"({"engine.Light": {"kind": "Global", "colour": [0.5, 0.25, 0.25], "intensity": 0.5}})";
    struct {
        std::string lights;
        bool any;
        Colour everywhere;
        bool shines;
    } cases[] = {
        {"", false, {}, false},
        {dusk, true, {0.25f, 0.125f, 0.125f, 1}, false},
        {dusk + "," + dusk, true, {0.5f, 0.25f, 0.25f, 1}, false},
        {R"("engine.Light")", true, {1, 1, 1, 1}, true},
        {dusk + R"(,{"engine.Light": {"outerRadius": 0, "innerRadius": 2}})", true, {0.25f, 0.125f, 0.125f, 1}, false},
        {R"({"engine.Light": {"kind": "Global"}})", false, {}, false},  // white day
    };
    for (auto& one : cases) {
        Stage stage(R"([{"name": "Camera", "parts": ["engine.Camera"]}, {"name": "Lamp", "parts": [)" + one.lights +
                    "]}]");
        EXPECT_EQ(DrawLights(stage.Get<Camera>("Camera")).buffer != 0, one.any) << one.lights;
        if (!one.any) continue;
        EXPECT_EQ(seen.everywhere, one.everywhere) << one.lights;
        EXPECT_EQ(seen.shapes > 0, one.shines) << one.lights;
    }
    gpu = std::move(before);
}
