/*
 * Puts the demo components on a small stage, works them with mouse and time, and reads back the
 * words that they show. The tests compare either the joined texts of the whole world or the texts
 * below one object. Steps between the inputs matter, because the controls are read again only
 * after frames have passed.
 */
#include "engine/text/text.h"
#include "tests/stage.h"

/// What a demo's controls say, from above.
static std::string Shown() {
    std::string all;
    for (auto& text : engine::world.FindAll<engine::Text>())
        if (!text->text.empty()) all += text->text + "; ";
    return all;
}

TEST(Demos, CountAndChangeTheTimeScale) {
    Stage stage(R"([{"name": "Demo", "parts": [{"QvTool.Demo_QvTime": {"sumTime": 2}}]}])");
    auto mouse = stage.Mouse();
    auto click = [&](engine::Vec2 at) {
        // Press and release need a frame each, so that the button sees first the one and then the
        // other.
        mouse.Press(at);
        stage.Step();
        mouse.Release();
        stage.Step();
    };
    stage.Step();
    EXPECT_EQ(Shown(), "Time Scale is 1; sumTime is  2; Add; ");
    click({160, 1020});
    EXPECT_EQ(Shown(), "Time Scale is 2.4; sumTime is  2; Add; ");
    click({160, 915});
    stage.Step(0.25f, 2);
    EXPECT_EQ(Shown(), "Time Scale is 2.4; sumTime is  2; cur Time is  0.25; ");
    // Eight quarters are two seconds, enough to reach the sumTime of 2, so the button is back.
    stage.Step(0.25f, 8);
    EXPECT_EQ(Shown(), "Time Scale is 2.4; sumTime is  2; Add; ");
    // The clock outlives the stage, so the next test would run at 2.4.
    engine::now.timeScale = 1;
}

TEST(Demos, StandWithinTheAreaOfTheirObject) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
                      {"name": "Bench", "parts": ["engine.UIRect", "QvTool.Demo_QvTime"]}]},
                    {"name": "Words", "parts": ["QvTool.Demo_EnumTools"]}])");
    auto saysBoots = [](const Object& within) {
        return std::ranges::any_of(within.GetAllBelow<engine::Text>(),
                                   [](auto& text) { return text->text == "boots"; });
    };
    stage.Step();
    EXPECT_NE(stage["Bench"].GetBelow<engine::Text>(), nullptr);
    EXPECT_TRUE(saysBoots(stage["Tool controls"]));
    // Only the controls that stood in the Bench may go with it; those of Words stay in the shared
    // place.
    engine::world.Destroy(stage["Bench"]);
    stage.Step(0.25f, 2);
    EXPECT_TRUE(saysBoots(stage["Tool controls"]));
}

TEST(Demos, ShowWhatEnumerationsCallThemselves) {
    Stage stage(R"([{"name": "Demo", "parts": ["QvTool.Demo_EnumTools"]}])");
    stage.Step();
    EXPECT_EQ(Shown(), "weapon; body; legs; hands; boots; clothes; ");
    // Switching the demo off must take its controls along.
    stage["Demo"].SetActive(false);
    stage.Step();
    EXPECT_EQ(Shown(), "");
}

TEST(Demos, LeadValuesBackAndForth) {
    Stage stage(R"([{"name": "Demo", "parts": ["QvTool.Demo_LerpTools"]}])");
    stage.Step();
    stage.Mouse().Press({80, 1055});
    stage.Step();
    stage.Mouse().Release();
    stage.Step(0.25f, 8);
    auto shown = Shown();
    EXPECT_NE(shown.find("Once value : 1.00  state Done"), std::string::npos) << shown;
    // After the same two seconds the single run has ended at 1, while the loop is on its way.
    EXPECT_NE(shown.find("ToggleLoop value : 0.50  state playing"), std::string::npos) << shown;
}
