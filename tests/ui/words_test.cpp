// Words that write themselves, stand apart, shine and roll.
#include "engine/render/draw_list.h"
#include "tests/stage.h"
#include "ui/auto_scroll.h"
#include "ui/text_effects.h"
#include "ui/typewriter.h"

// A step is slightly longer than the time for one character, so that rounding can't leave it
// short. The chick takes several bytes but has to come in one piece. The end is reported with the
// sixth and last character, not a step later.
TEST(Typewriter, WritesCharacterByCharacter) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Line", "parts": [{"engine.Text": {"text": "old"}}, "QvTool.TextTypewriter"]}]}])");
    auto& line = stage.Get<QvTool::TextTypewriter>("Line");
    auto& shown = stage.Get<engine::Text>("Line").text;
    int done = 0;
    line.onShowDone.Add({}, [&] { done++; });
    line.BeginText("春分 🐣 2");
    EXPECT_EQ(shown, "");
    for (auto* expected : {"春", "春分", "春分 ", "春分 🐣", "春分 🐣 "}) {
        stage.Step(0.101f);
        EXPECT_EQ(shown, expected);
        EXPECT_EQ(done, 0);
    }
    stage.Step(0.101f);
    EXPECT_EQ(shown, line.curTxt);
    EXPECT_EQ(done, 1);

    line.SetSpeedFactor(2);
    // The factor 2 stays in force, so a character needs half of 0.1 seconds and 0.051 are enough
    // for the first.
    line.SetSpeedFactor(0);  // can't be
    line.BeginText("abc");
    stage.Step(0.051f);
    EXPECT_EQ(shown, "a");
    line.ShowAll();
    EXPECT_EQ(shown, "abc");
    line.BeginText("");
    EXPECT_EQ(shown, "");
    // ShowAll and the empty text have added one report between them.
    EXPECT_EQ(done, 2);
    // Without a delay the whole text and its report come within BeginText, before any frame
    // passes.
    line.disTime = 0;
    line.BeginText("at once");
    EXPECT_EQ(shown, "at once");
    EXPECT_EQ(done, 3);
}

/// The corners of the text as they are drawn; call it after the effects are on.
static std::vector<engine::Vertex> Drawn(const engine::Text& text) {
    std::vector<engine::Vertex> corners;
    // The listener fills a local variable, so it is removed before that goes out of scope;
    // otherwise the next paint would write to a dead one.
    int listener = text.onPaint.Add({}, [&](auto& all) { corners = all; });
    engine::DrawList list;
    text.Paint(list, {1, 1, 1, 1});
    text.onPaint.Remove(listener);
    return corners;
}

TEST(TextEffects, MoveLettersApart) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Title", "parts": [{"QvTool.UIQvText": {"text": "ab\ncdef"}}]}]}])");
    auto& title = stage.Get<QvTool::UIQvText>("Title");
    stage.Step();
    // The length of one canvas unit in the scene; the shifts are divided by it and so come out in
    // the units of spacing.
    float unit = title.object().DirectionToScene({1, 0, 0}).x, width = title.PreferredWidth();
    auto shifts = [&](engine::TextAlign align) {
        title.align = align;
        title.spacing = 0;
        auto before = Drawn(title);
        title.spacing = 10;
        auto after = Drawn(title);
        std::vector<int> moved;
        // A letter has six corners, two triangles. Corners 0 and 3 must move by the same amount,
        // or the letter would be stretched.
        for (std::size_t i = 0; i < after.size(); i += 6) {
            moved.push_back(int(std::lround((after[i].at.x - before[i].at.x) / unit)));
            EXPECT_NEAR(after[i + 3].at.x - before[i + 3].at.x, after[i].at.x - before[i].at.x, 0.01f);
        }
        // The line feed has its six corners as well and is the third of the seven characters.
        moved.erase(moved.begin() + 2);  // the line feed
        return moved;
    };
    // Spacing 10 widens "ab" by 10 and "cdef" by 30. On the left the first letter stays; in the
    // middle the lines begin 5 and 15 further left; on the right they begin 10 and 30 further left
    // and the last letter stays.
    EXPECT_EQ(shifts(engine::TextAlign::UpperLeft), (std::vector{0, 10, 0, 10, 20, 30}));
    EXPECT_EQ(shifts(engine::TextAlign::MiddleCenter), (std::vector{-5, 5, -15, -5, 5, 15}));
    EXPECT_EQ(shifts(engine::TextAlign::LowerRight), (std::vector{-10, 0, -30, -20, -10, 0}));
    // The longest line counts: four letters with three gaps of 10.
    EXPECT_EQ(title.PreferredWidth(), width + 30);
    title.text = "<b>ab</b>";
    // Tags are no letters, so just the gap between a and b is left.
    EXPECT_EQ(title.WidthWithSpacing(), 10);
}

TEST(TextEffects, ColourLettersAndFadeWithTheirWindow) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas", {"engine.CanvasGroup": {"alpha": 0.5}}], "children": [
        {"name": "Title", "parts": [{"engine.Text": {"text": "abc"}}, {"QvTool.TextGradient2": {
            "gradientDirection": "Vertical", "topColor": "#ff0000", "bottomColor": "#0000ff", "useEffect": true}}]},
        {"name": "Rest", "parts": [{"engine.Text": {"text": "abc"}},
            {"QvTool.TextAlphaEffect": {"startIndex": 2, "alpha": 0}}]}]}])");
    stage.Step();
    using Bytes = std::array<std::uint8_t, 4>;
    auto title = Drawn(stage.Get<engine::Text>("Title"));
    // Three letters of six corners, twice: 0 to 17 are a dark copy and 18 to 35 the letters
    // themselves.
    ASSERT_EQ(title.size(), 36u);
    // The group's 0.5 makes 128 out of 255, and the copy has half of that.
    EXPECT_EQ(title[17].colour, (Bytes{0, 0, 0, 64}));
    // The colours run from left to right, although the direction is called Vertical: both left
    // corners have topColor, the upper right one bottomColor.
    for (int letter : {18, 24, 30}) {
        EXPECT_EQ(title[letter].colour, (Bytes{255, 0, 0, 128}));      // upper left
        EXPECT_EQ(title[letter + 1].colour, (Bytes{0, 0, 255, 128}));  // upper right
        EXPECT_EQ(title[letter + 4].colour, (Bytes{255, 0, 0, 128}));  // lower left
    }
    // The copy lies to the right of the letters and below them.
    EXPECT_GT(title[0].at.x, title[18].at.x);
    EXPECT_LT(title[0].at.y, title[18].at.y);
    auto rest = Drawn(stage.Get<engine::Text>("Rest"));
    // Corner 11 is the last of letter 1 and corner 12 the first of letter 2, where startIndex
    // begins.
    EXPECT_EQ(rest[11].colour[3], 128);
    EXPECT_EQ(rest[12].colour[3], 0);
}

TEST(AutoScroll, EndsOnceTheLastBlockHasPassed) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "View", "parts": [{"QvTool.QvCanvasAutoScrollView": {
            "speed": 970, "lastContent": "Block", "layoutGroup": "Column", "autoSwitch": true}}], "children": [
            {"name": "Column", "parts": [{"engine.UIRect": {"anchors": [0.5, 1], "pivot": [0.5, 1]}},
                {"engine.LinearLayout": {"vertical": true, "spacing": [0, 20]}}, "engine.FitToContent"], "children": [
                {"name": "Block", "parts": [{"engine.UIRect": {"size": [100, 1340]}}, "engine.Image"]}]}]}]}])");
    auto& view = stage.Get<QvTool::QvCanvasAutoScrollView>("View");
    auto& column = stage.Get<engine::UIRect>("Column");
    int ends = 0;
    view.onAutoShowFinish.Add({}, [&] { ends++; });
    stage.Step(0.25f, 7);
    // Together with the block these make the column 1080 + 1340 + 580 = 3000 high. The spacing of
    // 20 adds nothing, as there is a single child.
    EXPECT_EQ(view.layoutGroup->padding, (std::array{0, 0, 1080, 580}));
    EXPECT_EQ(column.Size().y, 3000);
    EXPECT_EQ(ends, 0);
    // At 970 a second the way of 1940 takes two seconds, or eight frames: seven are too few and
    // ten are enough. The column must stop there, report once and switch the view off.
    stage.Step(0.25f, 3);
    EXPECT_EQ(ends, 1);
    EXPECT_NEAR(column.AnchoredPosition().y, 1940, 0.1f);
    EXPECT_FALSE(view.IsOn());
}
