/*
 * Checks effects around particles and moving pictures: bursts that end by themselves, emitter
 * shapes that keep to a rectangle or a canvas, and textures that scroll.
 */
#include "presentation/particle_effects.h"

#include "engine/render/sprite_renderer.h"
#include "tests/stage.h"

using engine::now, engine::Particles, engine::Vec2, engine::Vec3;

TEST(ParticleEffects, EmitForAWhileAndSwitchOff) {
    for (bool ignoresTimeScale : {false, true}) {
        Stage stage(
            R"([{"name": "Sparks", "parts": [{"engine.Particles": {"rate": 8, "life": 9}}, {"QvTool.Ef_Particle": {
            "ignoreTimeScale": )" +
            std::string(ignoresTimeScale ? "true" : "false") + "}}]}]");
        auto& sparks = stage["Sparks"];
        // With scaled time standing still, the effect has to emit and to end on time that is not
        // scaled.
        if (ignoresTimeScale) now.timeScale = 0;
        EXPECT_FALSE(sparks.Active());
        // Twice, as a second start must begin afresh: two particles again, not two more.
        for (int time = 0; time < 2; time++) {
            sparks.SetActive(true);
            stage.Step();
            // A quarter of a second at a rate of 8 gives 2. The number then stays, since emission
            // has ended and a life of 9 seconds outlasts the test; the object goes off in the
            // fourth frame.
            EXPECT_EQ(sparks.Get<Particles>()->AliveCount(), 2) << ignoresTimeScale;
            stage.Step(0.25f, 2);
            EXPECT_TRUE(sparks.Active());
            EXPECT_EQ(sparks.Get<Particles>()->AliveCount(), 2);
            stage.Step();
            EXPECT_FALSE(sparks.Active());
        }
    }
}

TEST(ParticleEffects, AreBornAllOverACanvas) {
    Stage stage(R"([{"name": "Panel", "parts": [{"engine.UIRect": {"size": [200, 100]}}]},
        {"name": "Snow", "parts": [{"engine.Particles": {"shape": {"scale": [100, 100, 1]}}},
            {"QvTool.KeepParticleShapeWithRectTransform": {"target": "Panel", "resizeOnEnable": true}}]},
        {"name": "Window", "parts": ["engine.Canvas"], "children": [{"name": "Rain", "parts": ["engine.Particles",
            {"QvTool.KeepParticleShapeWithCanvas": {"factorScale": [1, 0.5]}}]}]}])");
    auto& keeper = stage.Get<QvTool::KeepParticleShapeWithRectTransform>("Snow");
    // The factors are the ratio of shape to panel: 100 / 200 = 0.5 and 100 / 100 = 1. With the
    // panel at 400, the shape follows to 400 * 0.5 = 200.
    keeper.CalcCurrent();
    EXPECT_EQ(keeper.factorScale, (Vec2{0.5f, 1}));
    stage.Get<engine::UIRect>("Panel").SetSize({400, 100});
    stage.Step(0.25f, 4);
    EXPECT_EQ(stage.Get<Particles>("Snow").shape.scale, (Vec3{200, 100}));
    // factorScale asks for the full width and half the height of the canvas.
    auto rain = stage.Get<Particles>("Rain").shape.scale;
    auto window = stage.Get<engine::UIRect>("Window").Corners()[2];
    EXPECT_NEAR(rain.x, window.x, 0.01f);
    EXPECT_NEAR(rain.y, window.y / 2, 0.01f);
}

TEST(ParticleEffects, LetPicturesFlow) {
    Stage stage(R"([{"name": "Stream", "parts": ["engine.SpriteRenderer",
        {"QvTool.QvChangeOffset": {"rends": ["Stream"], "changeSpeed": [0.1, 0]}}]}])");
    auto& stream = stage.Get<engine::SpriteRenderer>("Stream");
    auto coin = [] { return engine::Sprite::FromPicture("coin", {2, 2, std::vector<std::uint8_t>(16, 255)}); };
    stream.sprite = coin();
    auto neighbour = coin();
    // Shows that small pictures share a page; without that the last check would prove nothing.
    EXPECT_EQ(stream.sprite->Page(), neighbour->Page());
    // Ten seconds at 0.1 a second move the offset by one whole picture.
    stage.Step(0.25f, 40);
    EXPECT_NEAR(stream.material.Get().offset.x, 1, 1e-5f);
    engine::DrawList list;
    stream.Paint(list);
    EXPECT_NE(list.batches[0].texture, neighbour->Page());  // which would wander into sight
}
