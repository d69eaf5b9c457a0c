/*
 * Checks actions that set a sprite's colour or a light's intensity, once or in every frame, and
 * that may put the old value back on exit. Each case enters the state, overwrites the colour with
 * black, takes a step and leaves, comparing the colour after every stage.
 */
#include "engine/machine/machine.h"
#include "engine/render/light.h"
#include "engine/render/sprite_renderer.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

TEST(SetValues, OnceOrInEveryFrameForGoodOrForTheState) {
    // Must match the colour in the scene below, since the cases expect it back.
    const Colour before{1, 0.5f, 0.25f, 1};
    struct {
        std::string action, fields;
        Colour set, meanwhile, left;  // at entry; a frame after somebody else wrote black; when the state is left
        float glow;                   // of the light, in the state
    } cases[] = {
        {"SpriteSetColor", R"("alpha": 0.5)", {1, 0.5f, 0.25f, 0.5f}, {0, 0, 0, 1}, {0, 0, 0, 1}, 1},
        {"SpriteSetColor",
         R"("color": "#ffffff", "green": 0, "resetOnExit": true)",
         {1, 0, 1, 1},
         {0, 0, 0, 1},
         before,
         1},
        {"SpriteSetColor",
         R"("red": 0.5, "everyFrame": true)",
         {0.5f, 0.5f, 0.25f, 1},
         {0.5f, 0, 0, 1},
         {0.5f, 0, 0, 1},
         1},
        {"TwoDLightSetIntensity", R"("intensity": 3, "resetOnExit": true)", before, {0, 0, 0, 1}, {0, 0, 0, 1}, 3},
        {"TwoDLightSetIntensity", R"("gameObject": "Hill", "intensity": 3)", before, {0, 0, 0, 1}, {0, 0, 0, 1}, 1},
    };
    // Single channels go over a whole colour: white with green 0 gives 1, 0, 1. Hill has no light,
    // so aiming at it must leave the lamp's at 1.
    for (auto& one : cases) {
        SCOPED_TRACE(one.action + one.fields);
        Content content{{"machines/lamp.machine.json", R"({"states": {"Idle": {}, "Set": {"do": [{")" + one.action +
                                                           R"(": {)" + one.fields + "}}]}}}"}};
        Stage stage(
            R"([{"name": "Lamp", "parts": [{"engine.SpriteRenderer": {"colour": [1, 0.5, 0.25, 1]}}, "engine.Light",
            {"engine.Machine": {"file": "lamp"}}]}, {"name": "Hill"}])");
        auto& machine = stage.Step().Get<Machine>("Lamp");
        auto& colour = stage.Get<SpriteRenderer>("Lamp").colour;
        machine.SetState("Set");
        EXPECT_EQ(colour, one.set);
        EXPECT_EQ(stage.Get<Light>("Lamp").intensity, one.glow);
        // Plays the other writer. An action that runs in every frame sets only its own channel
        // again: red returns to 0.5, green and blue stay 0.
        colour = {0, 0, 0, 1};
        stage.Step();
        EXPECT_EQ(colour, one.meanwhile);
        machine.SetState("Idle");
        EXPECT_EQ(colour, one.left);
        EXPECT_EQ(stage.Get<Light>("Lamp").intensity, 1);
    }
}
