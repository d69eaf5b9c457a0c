/*
 * Checks that a listener on onPaint is handed all the corners an image draws, and that its changes
 * show in the draw list, whichever way the picture is cut up.
 */
#include "engine/ui/image.h"

#include "tests/stage.h"

using namespace engine;

TEST(Images, ShowAllOfTheirPartsToWhoeverChangesThem) {
    Stage stage(
        R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Frame", "parts": ["engine.Image"]}]}])");
    auto& frame = stage.Get<Image>("Frame");
    frame.sprite = Sprite::FromPicture("frame", {4, 4, std::vector<std::uint8_t>(64, 255)});
    std::size_t seen = 0;
    frame.onPaint.Add({}, [&](auto& corners) {
        seen = corners.size();
        for (auto& corner : corners) corner.at = {};
    });
    // A border on all sides cuts the picture into nine quads of 4 corners, 36 in all; half a fill
    // needs 5, and an empty one draws nothing.
    struct {
        std::vector<float> border;
        float fill;
        std::size_t corners;
    } cases[] = {{{}, 1, 4}, {{1, 1, 1, 1}, 1, 9 * 4}, {{}, 0.5f, 5}, {{}, 0, 0}};
    for (auto& one : cases) {
        frame.sprite->border = one.border;
        frame.fill = one.fill;
        seen = 0;
        DrawList list;
        frame.Paint(list, {});
        EXPECT_EQ(seen, one.corners) << one.fill;
        EXPECT_EQ(list.vertices.size(), one.corners);
        for (auto& corner : list.vertices) EXPECT_EQ(corner.at, Vec2{});
    }
}
