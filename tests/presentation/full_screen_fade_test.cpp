/*
 * Checks a fade that covers the screen, calls back, uncovers it and calls back again. The cover's
 * alpha and the fill of the fan move together, and the cover is switched off whenever no fade
 * runs.
 */
#include "presentation/full_screen_fade.h"

#include "tests/stage.h"

using QvTool::UIFadeBG;

static std::string Fade(const std::string& fields = "") {
    // Further fields are put behind the last one, so they have to begin with a comma.
    return R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Fan", "parts": ["engine.Image"]},
        {"name": "Cover", "parts": [{"engine.Image": {"colour": "#102030"}},
            {"QvTool.UIFadeBG": {"imgFadeBg": "Cover", "imgFill": "Fan")" +
           fields + "}}]}]}]";
}

TEST(FullScreenFade, CoversAndFreesTheScreen) {
    Stage stage(Fade());
    auto& cover = stage.Get<engine::Image>("Cover");
    auto& fan = stage.Get<engine::Image>("Fan");
    std::string calls;
    stage.Step();
    EXPECT_FALSE(cover.Enabled());
    UIFadeBG::BeginCurrent([&] { calls += "covered "; }, [&] { calls += "free "; });
    stage.Step(0.5f);
    EXPECT_NEAR(cover.colour.a, 0.5f, 1e-4f);
    EXPECT_NEAR(fan.fill, 0.5f, 1e-4f);
    EXPECT_TRUE(fan.clockwise);
    // A second request during a fade is dropped: "second" is never heard, and the callbacks of the
    // first stay in place.
    UIFadeBG::BeginCurrent([&] { calls += "second "; }, {});  // one runs already
    stage.Step(0.5f);
    EXPECT_EQ(calls, "covered ");
    EXPECT_EQ(cover.colour.a, 1);
    // This step gets past the time it stays covered, so the next half second lies on the way out.
    stage.Step(0.125f);
    stage.Step(0.5f);
    EXPECT_FALSE(fan.clockwise);
    EXPECT_NEAR(cover.colour.a, 0.5f, 0.05f);
    stage.Step(0.625f);
    EXPECT_EQ(calls, "covered free ");
    EXPECT_FALSE(cover.Enabled());
    EXPECT_FALSE(stage.Get<UIFadeBG>("Cover").isFadding);
}

/// Without any time it is over within the call; an error of what it calls doesn't leave the screen covered.
TEST(FullScreenFade, AlwaysFreesTheScreen) {
    Stage stage(Fade(R"(, "inTime": 0, "stayTime": 0, "outTime": 0)"));
    bool isFree = false;
    UIFadeBG::BeginCurrent([] { throw std::runtime_error("lost"); }, [&] { isFree = true; });
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
    // The error was recorded instead of leaving BeginCurrent, and the second callback ran without
    // a single step.
    EXPECT_TRUE(isFree);
    EXPECT_FALSE(stage.Get<engine::Image>("Cover").Enabled());
}
