/*
 * Builds small scenes from JSON and checks the parts that lean, sway, outline, scroll and slice
 * pictures. Each test has its own Stage, sets a part or lets frames pass, then compares corners,
 * texture offsets or received clicks with numbers that follow from the scene's settings.
 */
#include "ui/lively_pictures.h"

#include "engine/render/draw_list.h"
#include "engine/ui/selectable.h"
#include "tests/stage.h"

using engine::Vec2;

TEST(LivelyPictures, LeanAsTheirEdgesSlide) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Leaf", "parts": [
        {"engine.UIRect": {"size": [100, 100]}}, "QvTool.SkewedImage"]}]}])");
    auto& leaf = stage.Get<QvTool::SkewedImage>("Leaf");
    using Image = QvTool::SkewedImage;
    struct {
        float Image::*edge;
        // Corners run bottom left, top left, top right, bottom right: top moves 1 and 2 sideways,
        // left moves 0 and 1 vertically. A value of 10 on buttom or left shifts by -10.
        std::array<Vec2, 4> moved;
    } cases[] = {{&Image::top, {Vec2{}, {10, 0}, {10, 0}, {}}},
                 {&Image::buttom, {Vec2{-10, 0}, {}, {}, {-10, 0}}},
                 {&Image::left, {Vec2{0, -10}, {0, -10}, {}, {}}},
                 {&Image::right, {Vec2{}, {}, {0, 10}, {0, 10}}}};
    auto rest = leaf.Corners();
    for (auto& one : cases) {
        leaf.*one.edge = 10;
        for (std::size_t i = 0; i < rest.size(); i++) EXPECT_EQ(leaf.Corners()[i] - rest[i], one.moved[i]);
        // Back to rest, so that the next row measures its own edge alone.
        leaf.*one.edge = 0;
    }
    // Listeners get the corners by reference before they reach the list, so what they write is
    // what is drawn.
    leaf.onPaint.Add({}, [](std::vector<engine::Vertex>& corners) { corners[2].at = {7, 7}; });
    engine::DrawList list;
    leaf.Paint(list, {});
    ASSERT_EQ(list.vertices.size(), 4u);
    EXPECT_EQ(list.vertices[2].at, Vec2(7, 7));
}

/// A sway of one second each way, after which a gust of the same length is certain.
TEST(LivelyPictures, SwayInTurnsWithGusts) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Leaf", "parts": [
        "QvTool.SkewedImage", "QvTool.SkewTweener", {"QvTool.SkewTweenAnim": {"percnetToNext": 100, "switchTime": 0.25,
            "sourceAnim": {"rangeFrom": [0, 0], "rangeTo": [10, 10], "rangeDuration": [1, 1]},
            "percentAnim": {"rangeFrom": [0, 0], "rangeTo": [20, 20], "rangeDuration": [1, 1]}}}]}]}])");
    auto& leaf = stage.Get<QvTool::SkewedImage>("Leaf");
    std::vector<int> farthest;
    for (int sway = 0; sway < 4; sway++) {
        float most = 0;
        // Keeps the peak of eight frames: 10 comes from rangeTo of sourceAnim, 20 from that of
        // percentAnim.
        for (int i = 0; i < 8; i++) stage.Step(), most = std::max(most, leaf.top);
        farthest.push_back(int(std::round(most)));
    }
    EXPECT_EQ(farthest, (std::vector{10, 20, 10, 20}));
}

TEST(LivelyPictures, LetThroughWhatMissesTheirOutline) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Below", "parts": [{"engine.UIRect": {"size": [200, 200]}}, "engine.Image", "engine.Button"]},
        {"name": "Leaf", "parts": [{"engine.UIRect": {"size": [200, 200]}}, "QvTool.UIPolygonImage", "engine.Button",
            {"engine.PolygonCollider": {"paths": [[[-100, -100], [-100, 100], [100, -100]]]}}]}]}])");
    std::string log;
    for (auto* name : {"Below", "Leaf"})
        stage.Get<engine::Button>(name).onClick.Add({}, [&log, name] { log += std::string(name) + ", "; });
    // Takes a place in Leaf's own coordinates. The outline covers x + y below 0: (-50, -50) gives
    // -100 and hits Leaf, (50, 50) gives 100 and falls through to Below.
    auto click = [&](Vec2 place) {
        auto& leaf = stage["Leaf"];
        stage.Mouse().Press(engine::Canvas::ToScreen(leaf, leaf.ToScene({place.x, place.y, 0})));
        stage.Step();
        stage.Mouse().Release();
        stage.Step();
    };
    stage.Step();
    click({-50, -50});
    click({50, 50});
    EXPECT_EQ(log, "Leaf, Below, ");
}

TEST(LivelyPictures, ScrollAndShowTheCellsOfASheet) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Brook", "parts": ["engine.Image", {"UIImageOffset": {"imgs": ["Brook"], "changeSpeed": [0.5, 0]}}]},
        {"name": "Sheet", "parts": ["engine.Image", {"UIImageSlice": {"sumRow": 4, "sumCol": 2, "curRow": 2}}]}]}])");
    // Four frames of 0.25 seconds at a speed of 0.5 per second make an offset of 0.5.
    stage.Step(0.25f, 4);
    EXPECT_EQ(stage.Get<engine::Image>("Brook").material.Get().offset, Vec2(0.5f, 0));
    stage.Get<UIImageSlice>("Sheet").Refersh();
    auto& shown = stage.Get<engine::Image>("Sheet").material.Get();
    // sumRow 4 divides the width and sumCol 2 the height; curRow counts from 1, so x starts at (2
    // - 1) / 4 = 0.25.
    EXPECT_EQ(shown.offset, Vec2(0.25f, 0.5f));
    EXPECT_EQ(shown.scale, Vec2(0.25f, 0.5f));
}
