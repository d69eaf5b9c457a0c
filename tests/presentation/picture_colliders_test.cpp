/*
 * Checks colliders that are made to measure: polygons traced round the opaque pixels of a sprite,
 * and boxes fitted to a rectangle of the user interface. Small drawn pictures give exact paths; a
 * painted one is sampled point by point and may differ a little.
 */
#include "presentation/picture_colliders.h"

#include "engine/data/assets.h"
#include "engine/render/sprite_renderer.h"
#include "tests/stage.h"

using engine::Collider, engine::PolygonCollider, engine::Sprite, engine::SpriteRenderer, engine::Vec2;
using QvTool::AdjustPolygonCollider2D;
using Paths = std::vector<std::vector<Vec2>>;

/// A picture of one unit a pixel, with its origin at the lower left. Rows from the top; '#' is opaque.
static std::shared_ptr<Sprite> Drawn(std::initializer_list<std::string> rows) {
    // The width comes from the first row, so the rows must be equally long.
    engine::Picture picture{int(rows.begin()->size()), int(rows.size()), {}};
    for (auto& row : rows)
        for (char pixel : row) picture.rgba.insert(picture.rgba.end(), 4, pixel == '#' ? 255 : 0);
    auto sprite = Sprite::FromPicture("drawn", picture);
    sprite->pivot = {};
    sprite->pixelsPerUnit = 1;
    return sprite;
}
static Paths Traced(std::shared_ptr<Sprite> sprite, float alpha, float distance, int align) {
    Stage stage(R"([{"name": "Bamboo", "parts": ["engine.SpriteRenderer"]}])");
    stage.Get<SpriteRenderer>("Bamboo").sprite = sprite;
    auto collider = AdjustPolygonCollider2D::AddPolygon(stage["Bamboo"], alpha, distance, align);
    // The part that does the tracing must be gone once the collider is there.
    EXPECT_FALSE(stage["Bamboo"].Get<AdjustPolygonCollider2D>());
    // Returned as a copy, as the collider goes with the stage at the end of this function.
    return collider->paths;
}

TEST(PictureColliders, FollowTheOutline) {
    auto full = Drawn({"####", "####", "####", "####"});
    // At a distance of 1.5 four points are left of the outline; align decides whether they form a
    // skewed shape or a square along the axes.
    EXPECT_EQ(Traced(full, 0.5f, 1.5f, 0), (Paths{{{0, 0}, {4, 1}, {3, 4}, {0, 3}}}));
    EXPECT_EQ(Traced(full, 0.5f, 1.5f, 1), (Paths{{{0, 0}, {3, 0}, {3, 3}, {0, 3}}}));

    // A block of 12 by 12 with a hole of 4 by 4. At distance 0 there is a point for each unit of
    // edge: 4 * 12 = 48 outside and 4 * 4 = 16 round the hole, which becomes a path of its own.
    std::string whole(12, '#'), holed = "####    ####";
    auto ring =
        Traced(Drawn({whole, whole, whole, whole, holed, holed, holed, holed, whole, whole, whole, whole}), 0.5f, 0, 0);
    ASSERT_EQ(ring.size(), 2u);
    EXPECT_EQ(ring[0].size(), 48u);  // closed by the collider
    EXPECT_EQ(ring[1].size(), 16u);

    auto crown = Traced(engine::Load<Sprite>("spring/peach-crown-1"), 0.5f, 6.5f, 0);
    ASSERT_EQ(crown.size(), 1u);
    EXPECT_NEAR(crown[0].size(), 30, 6);
}

/// Nearly everywhere: a tap through a gap reaches what is behind.
TEST(PictureColliders, AreTouchedWhereThereIsSomething) {
    for (bool mirrored : {false, true}) {
        Stage stage(R"([{"name": "Bamboo", "at": [3, 2], "scale": 2, "parts": [
            {"engine.SpriteRenderer": {"sprite": "spring/bamboo-1"}}]}])");
        stage.Get<SpriteRenderer>("Bamboo").mirrored = mirrored;
        auto& picture = *stage.Get<SpriteRenderer>("Bamboo").sprite;
        auto collider = AdjustPolygonCollider2D::AddPolygon(stage["Bamboo"], 0.5f, 1.5f, 0);
        int all = 0, wrong = 0, gaps = 0;
        for (float x = 2; x < picture.size.x; x += 8)
            for (float y = 2; y < picture.size.y; y += 8, all++) {
                // From pixels to the sprite's own units, counted from its lower left corner.
                // Mirroring turns just the place round; AlphaAt still wants the pixel of the
                // unmirrored picture.
                auto place = picture.Bounds().Low() + Vec2{x, y} / picture.pixelsPerUnit;
                if (mirrored) place.x = -place.x;
                bool isThere = picture.AlphaAt({x, y}) >= 0.5f;
                wrong += collider->Contains(stage["Bamboo"].ToScene(place).xy()) != isThere;
                gaps += !isThere;
            }
        // Makes sure that enough gaps are sampled: a collider over the whole picture would then be
        // wrong at more than a quarter of the points, far above the twentieth allowed below.
        EXPECT_GT(gaps, all / 4);
        EXPECT_LT(wrong, all / 20);
    }
}

TEST(PictureColliders, FitBoxesToCanvases) {
    Stage stage(
        R"([{"name": "Button", "parts": [{"engine.UIRect": {"size": [1, 1]}}, {"engine.BoxCollider": {"edgeRadius": 0.6}},
        {"QvTool.UIAdjustBoxCollider2D": {"fixOnStart": true}}]}])");
    stage.Step();
    auto& box = stage.Get<engine::BoxCollider>("Button");
    // A radius of 0.6 does not fit into a side of 1, so it ends just under the half. That would
    // leave 1 - 2 * 0.49 = 0.02 for the box, yet a size of 0.1 is expected.
    EXPECT_FLOAT_EQ(box.edgeRadius, 0.49f);
    EXPECT_EQ(box.size, (Vec2{0.1f, 0.1f}));
}
