/*
 * Checks where layout groups and anchored rectangles put things. Places builds a box with children
 * from JSON, steps once and writes their places as text, so that a whole table of group settings
 * can be compared; the other tests change the window, a field, a text or a parent in a living
 * scene and measure again. screenSize is a global that outlives each stage, so the tests that
 * change it leave it at 1920 by 1080.
 */
#include <fmt/format.h>

#include "engine/ui/layout.h"

#include "engine/render/screen_size.h"
#include "engine/text/text.h"
#include "tests/stage.h"

using namespace engine;

/// Where the children of "Box" lie, from its upper left corner: "x,y WxH".
static std::string Places(const std::string& box, const std::vector<std::string>& children) {
    std::string all;
    for (auto& child : children) all += (all.empty() ? "" : ",") + (R"({"name": "c", )" + child + "}");
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Box", "parts": [)" + box +
                R"(], "children": [)" + all + "]}]}]");
    stage.Step();
    std::string places;
    auto area = stage.Get<UIRect>("Box").Local();
    for (auto& child : stage["Box"].Children()) {
        auto own = child->Get<UIRect>();
        auto low = child->LocalPosition().xy() + own->Local().Low() - area.Low();
        // low counts from the box's lower left corner with y upwards, so y is turned round here.
        // In a box 200 high, a child 50 high whose lower edge is at 130 gives 200 - 130 - 50 = 20.
        places +=
            fmt::format("{},{} {}x{}  ", low.x, area.height - low.y - own->Size().y, own->Size().x, own->Size().y);
    }
    return places;
}

// more goes inside the parts list, so it must bring its own leading comma; what belongs outside
// the parts, such as "active", is appended to the result instead.
static std::string Sized(int width, int height, std::string more = "") {
    return fmt::format(R"("parts": [{{"engine.UIRect": {{"size": [{}, {}]}}}}{}])", width, height, more);
}

TEST(Layout, PutsChildrenInOrder) {
    auto box = [](std::string group) { return R"({"engine.UIRect": {"size": [400, 200]}}, )" + group; };
    std::vector two{Sized(100, 50), Sized(60, 80)};
    // These are declared 100 by 50 but shrink to the 32 by 32 of their picture, so the group has
    // to work with the fitted size.
    std::vector fitted(
        2, Sized(100, 50, R"(, {"engine.Image": {"sprite": "ui/dot"}}, {"engine.FitToContent": {"width": true}})"));
    // The expected places follow from sums. Align 8 packs the row into the lower right corner: 400
    // - 160 = 240 across, 200 - 50 = 150 and 200 - 80 = 120 down. Flexible 1 and 3 share the 200
    // that two preferred widths of 100 leave of 400, which makes 150 and 250. Two widths of 32 in
    // a box of 40 shrink to 20 each. An inactive child takes no room in the row and stays centred:
    // (400 - 9) / 2 = 195.5.
    struct {
        std::string box;
        std::vector<std::string> children;
        const char* places;
    } cases[] = {
        {box(R"({"engine.LinearLayout": {"spacing": [10, 0], "padding": [5, 0, 20, 0]}})"), two,
         "5,20 100x50  115,20 60x80  "},
        {box(R"({"engine.LinearLayout": {"align": 8}})"), two, "240,150 100x50  340,120 60x80  "},
        {box(R"({"engine.LinearLayout": {"vertical": true, "align": 4}})"), two, "150,35 100x50  170,85 60x80  "},
        {box(R"({"engine.LinearLayout": {"controlsWidth": true, "expandsWidth": true, "controlsHeight": true, "expandsHeight": true}})"),
         two, "0,0 200x200  200,0 200x200  "},
        {box(R"({"engine.LinearLayout": {"controlsWidth": true}})"),
         {Sized(0, 50, R"(, {"engine.LayoutElement": {"preferred": [100, -1], "flexible": [1, -1]}})"),
          Sized(0, 50, R"(, {"engine.LayoutElement": {"preferred": [100, -1], "flexible": [3, -1]}})")},
         "0,0 150x50  150,0 250x50  "},
        {box(R"({"engine.LinearLayout": {}})"),
         {Sized(100, 50), Sized(9, 9) + R"(, "active": false)", Sized(60, 80)},
         "0,0 100x50  195.5,95.5 9x9  100,0 60x80  "},
        {box(R"({"engine.GridLayout": {"cell": [50, 40], "spacing": [10, 10], "columns": 2}})"),
         {Sized(1, 1), Sized(1, 1), Sized(1, 1)},
         "0,0 50x40  60,0 50x40  0,50 50x40  "},
        {box(R"({"engine.GridLayout": {"cell": [50, 40], "rows": 2, "fillsDown": true, "corner": 3}})"),
         {Sized(1, 1), Sized(1, 1), Sized(1, 1)},
         "50,40 50x40  50,0 50x40  0,40 50x40  "},
        {box(R"({"engine.LinearLayout": {"controlsWidth": true}})"),  // a picture switched off keeps its place
         {Sized(0, 50, R"(, {"engine.Image": {"sprite": "ui/dot", "enabled": false}})"), Sized(0, 50)},
         "0,0 32x50  32,0 0x50  "},
        {R"({"engine.UIRect": {"size": [1, 1]}}, {"engine.FitToContent": {"width": true}}, {"engine.LinearLayout": {"padding": [5, 5, 0, 0]}})",
         two, "5,0 100x50  105,0 60x80  "},
        {box(R"({"engine.LinearLayout": {"spacing": [10, 0]}})"), fitted, "0,0 32x32  42,0 32x32  "},
        {box(R"({"engine.LinearLayout": {"vertical": true, "spacing": [0, 10]}})"), fitted, "0,0 32x32  0,42 32x32  "},
        {R"({"engine.UIRect": {"size": [40, 40]}}, {"engine.LinearLayout": {"controlsWidth": true}})", fitted,
         "0,0 20x32  20,0 20x32  "},
    };
    for (auto& one : cases) EXPECT_EQ(Places(one.box, one.children), one.places) << one.box;
}

TEST(Rectangles, FollowTheirAnchorsAndTheWindow) {
    screenSize = {960, 540};
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Fill", "parts": [{"engine.UIRect": {"anchors": [0, 0, 1, 1], "size": [-40, -40]}}], "children": [
            {"name": "Corner", "parts": [{"engine.UIRect": {"anchors": [1, 1], "pivot": [1, 1], "position": [-10, -10], "size": [50, 50]}}]}]}]}])");
    auto& corner = stage.Get<UIRect>("Corner");
    EXPECT_EQ(corner.Corners()[2], Vec3(960 - 15, 540 - 15, 0));  // units of half a pixel each
    screenSize = {1920, 1080};
    Canvas::FitAll();
    EXPECT_EQ(corner.Corners()[2], Vec3(1920 - 30, 1080 - 30, 0));
    EXPECT_EQ(stage.Get<UIRect>("Fill").Size(), (Vec2{1880, 1040}));
    EXPECT_TRUE(corner.Contains({1900 - 11, 1060 - 11}));

    stage["Corner"].SetPosition({500, 500});  // moved by code: the rectangle follows
    EXPECT_EQ(corner.AnchoredPosition(), (Vec2{500 - 1900, 500 - 1060}));
    // The pivot is the upper right corner, so a new size grows to the left and down, and neither
    // the position nor OffsetMax changes.
    corner.SetSize({80, 20});
    EXPECT_EQ(stage["Corner"].Position(), Vec3(500, 500));
    EXPECT_EQ(corner.OffsetMax(), (Vec2{500 - 1900, 500 - 1060}));

    auto& fill = stage.Get<UIRect>("Fill");
    fill.SetPivot({0, 0});  // what hangs on it keeps its place in it
    EXPECT_EQ(fill.AnchoredPosition(), (Vec2{0, 0}));
    EXPECT_EQ(corner.AnchoredPosition(), (Vec2{500 - 1900, 500 - 1060}));
    // Local positions count from the parent's pivot, now its lower left corner. The anchor is
    // therefore at (1880, 1040), and 500 - 1900 = -1400 from there gives 480.
    EXPECT_EQ(corner.object().LocalPosition(), Vec3(1880 + 500 - 1900, 1040 + 500 - 1060, 0));
}

TEST(Rectangles, StayWhereTheyArePutInAnotherFamily) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Shelf", "parts": [{"engine.UIRect": {"size": [200, 200]}}], "children": [
            {"name": "Cup", "parts": [{"engine.UIRect": {"anchors": [1, 1], "position": [-20, -30]}}]}]},
        {"name": "Table", "parts": [{"engine.UIRect": {"size": [400, 100]}}]}]}])");
    auto& cup = stage["Cup"];
    auto before = cup.Position();
    cup.SetParent(&stage["Table"]);
    // On the Shelf the cup is at 100 - 20 = 80 and 100 - 30 = 70 from the canvas's middle. The
    // Table's upper right corner is at (200, 50), so the same place is now (-120, 20) from its
    // anchor.
    EXPECT_EQ(cup.Get<UIRect>()->AnchoredPosition(), (Vec2{80 - 200, 70 - 50}));
    stage.Get<UIRect>("Table").SetSize({500, 100});  // its right edge goes 50 units away
    EXPECT_EQ(cup.Position(), before + Vec3(50, 0));
}

TEST(Layout, FollowsTheWindow) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Row", "parts": [{"engine.UIRect": {"anchors": [0, 0, 1, 1], "size": [0, 0]}}, {"engine.LinearLayout": {"align": 5}}],
         "children": [{"name": "Last", "parts": [{"engine.UIRect": {"size": [100, 100]}}]}]}]}])");
    auto right = [&] { return stage.Step().Get<UIRect>("Last").Corners()[2].x; };
    EXPECT_EQ(right(), 1920);
    screenSize = {1440, 1080};
    EXPECT_EQ(right(), 1440);
    screenSize = {1920, 1080};
}

TEST(Layout, FollowsItsSettings) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Row", "parts": [{"engine.UIRect": {"size": [400, 100]}}, {"engine.LinearLayout": {"controlsWidth": true}}], "children": [
            {"name": "First", "parts": ["engine.UIRect", {"engine.LayoutElement": {"preferred": [100, -1]}}]},
            {"name": "Last", "parts": ["engine.UIRect", {"engine.LayoutElement": {"preferred": [100, -1]}}]}]},
        {"name": "Grid", "parts": [{"engine.GridLayout": {"columns": 1}}, "engine.FitToContent"], "children": [
            {"name": "Cell", "parts": ["engine.UIRect"]}]}]}])");
    auto& row = stage.Get<LinearLayout>("Row");
    auto& first = stage.Get<LayoutElement>("First");
    auto last = [&] {
        auto& area = stage.Step().Get<UIRect>("Last");
        return stage["Last"].LocalPosition().x - area.Size().x / 2 + 200;  // from the left
    };
    EXPECT_EQ(last(), 100);
    // Fields are written directly, and the next step has to notice them. The spacing gives 100 +
    // 10 = 110, the padding 130, and align 2 moves Last to the right edge at 400 - 100 = 300. Back
    // on the left, a first width of 50 gives 20 + 50 + 10 = 80. An ignored First takes its spacing
    // with it, which leaves the padding of 20.
    row.spacing.x = 10;
    EXPECT_EQ(last(), 110);
    row.padding[0] = 20;
    EXPECT_EQ(last(), 130);
    row.align = 2;
    EXPECT_EQ(last(), 300);
    row.align = 0;
    first.preferred.x = 50;
    EXPECT_EQ(last(), 80);
    first.ignoresLayout = true;
    EXPECT_EQ(last(), 20);
    stage.Get<GridLayout>("Grid").cell = {30, 40};
    EXPECT_EQ(stage.Step().Get<UIRect>("Cell").Size(), (Vec2{30, 40}));
    EXPECT_EQ(stage.Get<UIRect>("Grid").Size().y, 40);
}

TEST(Layout, FollowsHowATextIsWritten) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Label", "parts": [
        {"engine.Text": {"text": "oak\noak", "size": 60}}, {"engine.FitToContent": {"width": true}}]}]}])");
    auto& words = stage.Get<Text>("Label");
    auto size = [&] { return stage.Step().Get<UIRect>("Label").Size(); };
    auto before = size();
    words.lineSpacing = 2;
    // The height of both lines doubles as a whole, so the factor applies to each line and not just
    // to the gap between them.
    EXPECT_FLOAT_EQ(size().y, before.y * 2);
    words.size = 30;
    EXPECT_LT(size().x, before.x);
}

TEST(Layout, GivesTextTheLinesItNeeds) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Bubble", "parts": [
        {"engine.UIRect": {"size": [330, 10]}}, {"engine.Text": {"text": "一二三四五六七八九十", "size": 100}},
        "engine.FitToContent"]}]}])");
    auto& bubble = stage.Get<UIRect>("Bubble");
    stage.Step();
    // Three signs of 100 fit into 330, so ten need four lines; 1010 takes them all in one.
    float four = bubble.Size().y;
    bubble.SetSize({1010, 10});
    MarkLayout(stage["Bubble"]);
    stage.Step();
    EXPECT_FLOAT_EQ(four, 4 * bubble.Size().y);
}

TEST(Layout, GoesOnWhereWhoHearsOfANewSizeAddsMore) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Column", "parts": [{"engine.LinearLayout": {"vertical": true}}], "children": [
            {"name": "Words", "parts": ["engine.Text", "engine.FitToContent"]},
            {"parts": ["engine.UIRect"]}, {"parts": ["engine.UIRect"]}, {"parts": ["engine.UIRect"]}]}]}])");
    stage.Step();
    // Added only after the first step, so that the first sizing isn't heard. The listener gives
    // Column 20 more children from within the step that resizes Words; 4 + 20 = 24 also shows that
    // it ran just once.
    stage.Get<UIRect>("Words").onSizeChange.Add({}, [&] {
        for (int i = 0; i < 20; i++) world.NewObject("New", &stage["Column"]).Add<UIRect>();
    });
    stage.Get<Text>("Words").text = "Two\nlines";
    stage.Step();
    EXPECT_EQ(stage["Column"].Children().size(), 24u);
}

TEST(Layout, NeedsNoRoomForAnEmptyGrid) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Shelf", "parts": [
        {"engine.GridLayout": {"columns": 3, "spacing": [10, 10]}}, "engine.UIRect", "engine.FitToContent"]}]}])");
    // With no rows there are no gaps either; taking one gap off a count of zero rows would give
    // -10.
    EXPECT_EQ(stage.Step().Get<UIRect>("Shelf").Size().y, 0);
}
