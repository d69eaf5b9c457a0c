/*
 * Draws one frame with a device that writes a log, to see which sprites a projector's picture
 * falls on and where.
 */
#include <fmt/format.h>

#include "engine/render/projector.h"

#include "engine/render/renderer.h"
#include "engine/render/sprite_renderer.h"
#include "tests/stage.h"

using namespace engine;

/// Remembers what is thrown, and onto how many shapes.
class Witnessing : public Gpu {
public:
    std::string log;
    // Six indices make one quad. For a thrown batch, the scene's point (3, 2) is taken through the
    // batch's mapping to a place in the picture.
    void Draw(const DrawList& list, const View&, const Lighting&) override {
        for (auto& batch : list.batches)
            if (!batch.thrown)
                log += fmt::format("{} ", batch.count / 6);
            else if (auto at = batch.thrown->x * 3 + batch.thrown->y * 2 + batch.thrown->offset; true)
                log += fmt::format("shadow on {} at {:.2f} {:.2f} ", batch.count / 6, at.x, at.y);
    }
};

TEST(Projectors, ThrowTheirPictureOntoSomeLayersOnly) {
    // The stage lives in the inner block, so it ends while this device is still in place; the
    // usual one comes back afterwards.
    auto before = std::exchange(gpu, std::make_unique<Witnessing>());
    {
        Stage stage(R"([{"name": "camera", "tag": "MainCamera", "parts": ["engine.Camera"]},
            {"name": "sky", "layer": 1, "parts": ["engine.SpriteRenderer"]},
            {"name": "meadow", "parts": [{"engine.SpriteRenderer": {"sortingOrder": 1}}]},
            {"name": "path", "parts": [{"engine.SpriteRenderer": {"sortingOrder": 2}}]},
            {"name": "house", "layer": 3, "parts": [{"engine.SpriteRenderer": {"sortingOrder": 3}}]},
            {"name": "shadow", "at": [3, 1], "parts": [{"engine.Projector": {"size": 2, "ignored": [1, 3]}}]}])");
        auto sheet = Sprite::FromPicture("sheet", {2, 2, std::vector<std::uint8_t>(16, 255)});
        for (auto name : {"sky", "meadow", "path", "house"}) stage.Get<SpriteRenderer>(name).sprite = sheet;
        stage.Get<Projector>("shadow").material.Own().textures["_ShadowTex"] = sheet;
        DrawFrame();
        // Sky and meadow share the first batch. The picture is 4 units high around (3, 1), so (3,
        // 2) lies one unit above its middle: 0.5 - 1 / 4 = 0.25. Sky and house are on ignored
        // layers and get no shadow.
        EXPECT_EQ(static_cast<Witnessing&>(*gpu).log, "2 shadow on 1 at 0.50 0.25 1 shadow on 1 at 0.50 0.25 1 ");
    }
    gpu = std::move(before);
}
