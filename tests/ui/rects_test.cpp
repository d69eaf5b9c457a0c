// Rectangles that find their size and place by themselves.
#include "engine/render/screen_size.h"
#include "engine/ui/image.h"
#include "tests/stage.h"
#include "ui/grids.h"
#include "ui/rect_positions.h"
#include "ui/screen_fitting.h"
#include "ui/size_followers.h"

using engine::UIRect, engine::Vec2;

// Adds the centre of the rectangle's own local area to the object's position, so the result is in
// the parent's space and the place of the pivot drops out. The object's own scale is not applied.
// Two results can be compared when both objects share a parent.
static Vec2 Middle(const Stage& stage, const std::string& name) {
    auto& area = stage.Get<UIRect>(name);
    return area.object().LocalPosition().xy() + area.Local().Centre();
}

// Cells of 100 and a spacing of 10 make steps of 110, and a last line that is not full is centred
// against the full ones. Seven cells in three columns leave one for the third row, under the
// middle column: 110 across, 220 down. Five cells in columns of four leave one beside the middle
// of the first column, 1.5 steps or 165 from its end. Another start corner flips the signs, as y
// grows upwards.
TEST(CentredGrid, PutsTheRestOfItsCellsInTheMiddle) {
    struct {
        std::string settings;
        int cells;
        Vec2 lastFromFirst;
    } rows[] = {
        {R"("constraint": "FixedColumnCount", "constraintCount": 3)", 7, {110, -220}},
        {R"("constraint": "FixedColumnCount", "constraintCount": 3, "startCorner": "UpperRight")", 7, {-110, -220}},
        {R"("constraint": "FixedColumnCount", "constraintCount": 3, "startCorner": "LowerRight")", 7, {-110, 220}},
        {R"("constraint": "FixedColumnCount", "constraintCount": 3)", 6, {220, -110}},
        {R"("constraint": "FixedColumnCount", "constraintCount": 3)", 2, {110, 0}},
        {R"("constraint": "FixedRowCount", "constraintCount": 4, "startAxis": "Vertical")", 5, {110, -165}},
        {R"("constraint": "FixedRowCount", "constraintCount": 4, "startAxis": "Vertical", "startCorner": "LowerLeft")",
         5,
         {110, 165}},
        {"", 5, {165, -110}},  // four fit side by side
    };
    for (auto& row : rows) {
        std::string cells;
        for (int i = 0; i < row.cells; i++)
            cells += (i ? ", " : "") + (R"({"name": "C)" + std::to_string(i) + R"(", "parts": ["engine.UIRect"]})");
        // The comma belongs to the settings and is left out with them, or the scene would not be
        // valid JSON. Without settings the width decides: four cells take 4 * 100 + 3 * 10 = 430
        // of the 450, five would need 540.
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Grid",
            "parts": [{"engine.UIRect": {"size": [450, 450]}}, {"QvTool.GridCenterLayoutGroup": {"spacing": [10, 10])" +
                    (row.settings.empty() ? "" : ", " + row.settings) + R"(}}], "children": [)" + cells + "]}]}]");
        stage.Step();
        // The difference tests the arrangement alone: where the whole block lies in the grid
        // cancels out.
        auto last = Middle(stage, "C" + std::to_string(row.cells - 1)) - Middle(stage, "C0");
        EXPECT_EQ(last, row.lastFromFirst) << row.settings << ": " << last.x << ", " << last.y;
    }
}

TEST(CentredGrid, FollowsAChangeOfItsFirstCorner) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Grid", "parts": [{"engine.UIRect": {"size": [450, 450]}}, "QvTool.GridCenterLayoutGroup"], "children": [
            {"name": "First", "parts": ["engine.UIRect"]}, {"name": "Second", "parts": ["engine.UIRect"]}]}]}])");
    stage.Step();
    // No spacing is set, and the cell touches the upper left corner: half of 450 less half a cell,
    // 225 - 50 = 175.
    EXPECT_EQ(Middle(stage, "First"), Vec2(-175, 175));
    stage.Get<QvTool::GridCenterLayoutGroup>("Grid").startCorner = QvTool::GridCenterLayoutGroup::Corner::UpperRight;
    stage.Step();
    // The two cells change places, but the pair stays at the left edge: -175 + 100 = -75.
    EXPECT_EQ(Middle(stage, "First"), Vec2(-75, 175));
}

TEST(RectPositions, KeepTheSizeOfWhatMovesToTheMiddle) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Paper", "parts": [{"engine.UIRect": {"anchors": [0, 0, 1, 0.5], "size": [0, 0]}}]}]}])");
    auto& paper = stage.Get<UIRect>("Paper");
    // The paper is stretched over the lower half of the canvas and has its size from its anchors
    // alone. That size has to survive the move to the middle, at once and without a step.
    QvTool::RectTransformPositionExtensions::ExpandRectCenterFree(paper);
    EXPECT_EQ(paper.Size(), Vec2(1920, 540));
    EXPECT_EQ(Middle(stage, "Paper"), Vec2());
}

// A quarter of the 1920 wide canvas is 480, so a board of 960 needs a scale of 0.5.
TEST(ScreenFitting, ScalesATargetToItsShareOfTheCanvas) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Board", "parts": [{"engine.UIRect": {"size": [960, 300]}},
            {"QvTool.AdaptRatioScaler": {"rectTarget": "Board", "adaptType": "MatchWidth", "widthRatio": 0.25}}]}]}])");
    auto& scaler = stage.Get<QvTool::AdaptRatioScaler>("Board");
    auto scale = [&] { return stage["Board"].LocalScale().x; };
    stage.Step(0.25f, 2);
    EXPECT_EQ(scale(), 1);  // sizes are not settled yet
    // The comma operator runs the step before the scale is read. This third step is the first to
    // show the new scale.
    EXPECT_EQ((stage.Step(), scale()), 0.5f);

    using Scaler = QvTool::AdaptRatioScaler;
    // MatchMin takes the smaller scale: 0.5 for the width against 270 / 300 = 0.9 for the height.
    scaler.adaptType = Scaler::AdaptMode::MatchMin;
    scaler.heightRatio = 0.25f;  // 0.9 of its height
    scaler.Refresh();
    EXPECT_EQ(scale(), 0.5f);
    // A side counts only while its condition holds. 960 is not at most 900, so the width drops out
    // and the 0.9 of the height is left.
    scaler.widthCondition = Scaler::ConditionMode::LessThanOrEqual;
    scaler.widthConditionValue = 900;
    scaler.Refresh();
    EXPECT_FLOAT_EQ(scale(), 0.9f);
    // 300 is not at least 301, so now neither side counts and the scale goes back to 1.
    scaler.heightCondition = Scaler::ConditionMode::GreaterThanOrEqual;
    scaler.heightConditionValue = 301;
    scaler.Refresh();
    EXPECT_EQ(scale(), 1);
}

TEST(ScreenFitting, KeepsTheShapeOfAPicture) {
    // The picture is twice as wide as it is high. Keeping the frame's height gives 600 * 2 = 1200,
    // wider than the frame; keeping its width gives 800 / 2 = 400.
    for (auto [align, expected] : {std::pair{"FixedHeight", Vec2{1200, 600}}, {"FixedWidth", Vec2{800, 400}}}) {
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Frame", "parts": [{"engine.UIRect": {"size": [800, 600]}}], "children": [
                {"name": "Picture", "parts": [{"engine.UIRect": {"anchors": [0, 0, 1, 1], "size": [0, 0]}}, "engine.Image",
                    {"QvTool.FixedRatioCenter": {"alignType": ")" +
                    std::string(align) + R"("}}]}]}]}])");
        // The ratio comes from the sprite, so it is set before the step that fits the picture. Its
        // data holds four bytes for each pixel.
        stage.Get<engine::Image>("Picture").sprite =
            engine::Sprite::FromPicture("wide", {400, 200, std::vector<std::uint8_t>(400 * 200 * 4, 255)});
        stage.Step();
        EXPECT_EQ(stage.Get<UIRect>("Picture").Size(), expected) << align;
        EXPECT_EQ(Middle(stage, "Picture"), Vec2()) << align;
    }
}

// Line follows the width at 200 * 1.5 = 300 and keeps its height of 4. Card lists its follower
// part before its rectangle and Line after it, so both orders have to work.
TEST(SizeFollowers, TakeWhatTheyWantOfAnotherSize) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Words", "parts": [{"engine.UIRect": {"size": [200, 50]}}]},
        {"name": "Line", "parts": [{"engine.UIRect": {"size": [10, 4]}},
            {"QvTool.QvFollowRectTransform": {"follower": "Words", "followWidth": true, "factor": 1.5}}]},
        {"name": "Card", "parts": [{"QvTool.QvFollowRectTransformPro": {"follower": "Words",
            "followWidthFactor": {"enable": true, "value": 2}, "minSize": {"enable": true, "value": [0, 150]},
            "maxSize": {"enable": true, "value": [500, 140]}}}, {"engine.UIRect": {"size": [10, 10]}}]}]}])");
    stage.Step();
    EXPECT_EQ(stage.Get<UIRect>("Line").Size(), Vec2(300, 4));
    // The height of 10 is raised to the minimum of 150 and then cut to 140: where the limits
    // contradict each other, the maximum wins.
    EXPECT_EQ(stage.Get<UIRect>("Card").Size(), Vec2(400, 140));
    stage.Get<UIRect>("Words").SetSize({300, 50});
    stage.Step();
    EXPECT_EQ(stage.Get<UIRect>("Line").Size(), Vec2(450, 4));
    // 300 * 2 = 600 is cut to the maximum of 500.
    EXPECT_EQ(stage.Get<UIRect>("Card").Size(), Vec2(500, 140));
}

// Two boxes of 800 make a row of 1600. It fits into 1920 unchanged; at 1440 a scale of 0.88 makes
// it 1408 wide and leaves 32 free.
TEST(RowInSight, IsDrawnSmallerWhereItIsTooWide) {
    for (auto [width, fits] : {std::pair(1920, 1.0f), {1440, 0.88f}}) {
        engine::screenSize = {float(width), 1080};
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Row", "parts": [
            "engine.UIRect", "engine.LinearLayout", "QvTool.RowInSight"], "children": [
            {"name": "A", "parts": [{"engine.UIRect": {"size": [800, 100]}}]},
            {"name": "B", "parts": [{"engine.UIRect": {"size": [800, 100]}}]}]}]}])");
        stage.Step(0.25f, 3);
        EXPECT_NEAR(stage["Row"].LocalScale().x, fits, 0.001f) << width;
    }
}

// The free room is kept on both sides, and the tighter direction decides. Across 2340 there is
// room for (2340 - 340) / 1000 = 2, but upwards for (1080 - 80) / 800 = 1.25. Moved down by 40,
// the nearer edge counts: (540 - 40 - 40) / 400 = 1.15. At 1440 the width decides with 1100 /
// 1000, and 1280 would give 0.94 but stays at 1.
TEST(GrowsOnPhone, FillsTheRoomAndKeepsWhatAnimationsDo) {
    using enum engine::Platform;
    struct {
        engine::Platform platform;
        Vec2 screen, place;
        float grows;
    } rows[] = {{Desktop, {2340, 1080}, {0, 0}, 1},
                {Phone, {2340, 1080}, {0, 0}, 1.25f},
                {Phone, {1170, 540}, {0, 0}, 1.25f},
                {Phone, {2340, 1080}, {0, -40}, 1.15f},
                {Phone, {1440, 1080}, {0, 0}, 1.1f},
                {Phone, {1280, 1080}, {0, 0}, 1}};  // never smaller than it is drawn elsewhere
    for (auto& [platform, screen, place, grows] : rows) {
        engine::screenSize = screen;
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Sheet", "parts": [
            {"engine.UIRect": {"size": [1000, 800]}}, {"QvTool.GrowsOnPhone": {"free": [170, 40]}}]}]}])",
                    platform);
        auto& sheet = stage["Sheet"];
        stage.Get<UIRect>("Sheet").SetAnchoredPosition(place);
        stage.Step(0.25f, 3);
        EXPECT_NEAR(sheet.LocalScale().x, grows, 0.001f) << screen.x << ", " << place.y;
        // Stands for an animation that writes the scale. The growth has to multiply the written
        // value once, not again in each step: 0.5 * 1.25 = 0.625.
        sheet.SetLocalScale({0.5f, 0.5f, 1});
        stage.Step(0.25f, 3);
        EXPECT_NEAR(sheet.LocalScale().x, 0.5f * grows, 0.001f) << screen.x << ", " << place.y;
    }
}

// The first two sheets leave 260 and 220 at each side and are left alone. With 20 left, the top
// may reach 380 above the middle. A sheet of 820 at -20 reaches 390 and goes down by 10. One of
// 1000 has 910 between 380 and a margin of 10 at the bottom, so it is scaled to 0.91 and its
// middle goes down by 75.
TEST(GrowsOnPhone, LetsAWindowGiveWayToTheButtonThatClosesIt) {
    struct {
        float width;
        Vec2 sheet, place;
        float scale, lower;
    } rows[] = {{1920, {1400, 960}, {0, 0}, 1, 0},
                {1440, {1000, 960}, {0, 0}, 1, 0},
                {1440, {1400, 740}, {0, 0}, 1, 0},
                {1440, {1400, 820}, {0, -20}, 1, 10},
                {1440, {1400, 1000}, {0, 0}, 0.91f, 75}};
    for (auto& [width, sheet, place, scale, lower] : rows) {
        engine::screenSize = {width, 1080};
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Sheet", "parts": ["engine.UIRect", "QvTool.UIPopupWindowPanel", "QvTool.GrowsOnPhone"]}]}])");
        auto& area = stage.Get<UIRect>("Sheet");
        area.SetSize(sheet);
        area.SetAnchoredPosition(place);
        stage.Step(0.25f, 3);
        EXPECT_NEAR(stage["Sheet"].LocalScale().x, scale, 0.001f) << width << ", " << sheet.y;
        EXPECT_NEAR(place.y - area.AnchoredPosition().y, lower, 0.01f) << width << ", " << sheet.y;
    }
    // The screen size is global, and other tests count on 1920 by 1080.
    engine::screenSize = {1920, 1080};
}
