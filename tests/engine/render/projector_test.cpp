#include "engine/render/projector.h"

#include "engine/render/drawable.h"
#include "tests/stage.h"

using namespace engine;

TEST(Projectors, LieOnTheFrontmostThingThatReceivesThem) {
    Stage stage(R"([
        {"name": "meadow", "parts": ["engine.SpriteRenderer"]},
        {"name": "path", "parts": [{"engine.SpriteRenderer": {"sortingOrder": 1}}]},
        {"name": "house", "layer": 3, "parts": [{"engine.SpriteRenderer": {"sortingOrder": 2}}]},
        {"name": "shadow", "parts": [{"engine.Projector": {"ignored": [3]}}]},
        {"name": "nowhere", "parts": [{"engine.Projector": {"ignored": [0, 3]}}]}])");
    DrawList pictures;
    auto found = Projections(PaintSorted(LayerMask::All(), {}, {0, 0, 1}, pictures));
    ASSERT_EQ(found.size(), 1u);
    EXPECT_EQ(found.begin()->first->object().name, "path");
    EXPECT_EQ(found.begin()->second->object().name, "shadow");
}
