/*
 * Checks how a scene adapts to its platform, how named settings steer the frame rate, and how
 * touch, gamepad and mouse are reported. The input tests queue an event and then step, because the
 * readings change with the frame. Entered settings last across the calls of a test, so the order
 * of its cases is part of the check.
 */
#include "tool_core/platform.h"

#include "engine/application/application.h"
#include "engine/application/platform.h"
#include "input/input.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/time/frame_rate.h"

using engine::application, engine::Platform, engine::Vec2;
using QvTool::FrameManager, QvTool::Input, QvTool::PlatformBaseMono, QvTool::PlatformType;

TEST(Platforms, ChooseWhatASceneShows) {
    Content content{{"a.template.json", R"({"name": "A"})"}, {"b.template.json", R"({"name": "B"})"}};
    for (auto [platform, type, shown] : {std::tuple(Platform::Desktop, PlatformType::PC, "Screen"),
                                         {Platform::Phone, PlatformType::Mobiles, "Hand"},
                                         {Platform::Console, PlatformType::Console, "Screen"}}) {
        Stage stage(R"([{"name": "Screen"}, {"name": "Hand"}, {"name": "Trio", "parts": [
            {"QvTool.PlatformActiveObj": {"goPC": "Screen", "goConsole": "Screen", "goMobiles": "Hand"}}]},
            {"name": "Row", "children": [{"name": "1"}, {"name": "2"}, {"name": "3"}], "parts": [{"QvTool.PlatformCreatePrefabs": {
                "siblingStartIndex": 2, "prbsPC": ["a.template", null, "b.template"]}}]}])",
                    platform);
        // The platform type was settled when the stage started, so a later change must not show.
        engine::platform = Platform::Console;  // too late
        EXPECT_EQ(PlatformBaseMono::CurPlatformType(), type);
        for (auto* name : {"Screen", "Hand"}) EXPECT_EQ(stage[name].Active(), std::string(name) == shown);
        std::string row;
        for (auto& child : stage["Row"].Children()) row += child->name;
        // Index 2 puts the copies behind 1 and 2; the null between A and B is skipped without
        // leaving a gap. The other platforms have no list here and add nothing.
        EXPECT_EQ(row, type == PlatformType::PC ? "12AB3" : "123");
        // The part removes itself once its work is done, even where it created nothing.
        EXPECT_TRUE(stage["Row"].Components().empty());
    }
}

TEST(FrameRates, FollowThePhaseEnteredLast) {
    Stage stage(R"([{"name": "Frames", "parts": [{"QvTool.FrameManager": {"qualitySettings": [
        ["A", 41, 1], ["B", 42, 1], ["C", 43, 1], ["D", 200, 2], ["E", 45, 1]]}}, "QvTool.FrameSetter"]}])");
    stage.Step();
    EXPECT_EQ(application->targetFrameRate, 30);
    struct Case {
        const char* steps;  // capitals enter, small letters leave
        int rate;
    };
    // What is still entered carries over into the next case: after "ABb" A remains, and "a" leaves
    // nothing, which gives 30. Entering A twice counts once, as "AAa" shows. In the last case D is
    // the newest left after E goes.
    for (auto [steps, rate] : {Case{"ABb", 41}, {"a", 30}, {"ABa", 42}, {"b", 30}, {"AAa", 30}, {"ABCabDEe", 200}}) {
        for (auto* step = steps; *step; step++) {
            std::string name(1, char(std::toupper(*step)));
            std::isupper(*step) ? FrameManager::EnterSetting(name) : FrameManager::ExitSetting(name);
        }
        EXPECT_EQ(application->targetFrameRate, rate) << steps;
    }
    EXPECT_EQ(application->drawInterval, 2);
    // The direct setters clamp, 200 to 120 and -3 to 0, though the setting D was taken with its
    // 200 unchanged.
    FrameManager::SetTargetFrameRate(200);
    FrameManager::SetRenderFrameInterval(-3);
    EXPECT_EQ(application->targetFrameRate, 120);
    EXPECT_EQ(application->drawInterval, 0);

    stage.Get<QvTool::FrameSetter>("Frames").DisableFrameManager();
    FrameManager::EnterSetting("A");
    EXPECT_EQ(application->targetFrameRate, 60);
    stage.Get<QvTool::FrameSetter>("Frames").EnableFrameManager();
    FrameManager::EnterSetting("Z");
    EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{"Don't found setting name of Z"}));
}

TEST(Hands, CountTouchesAndGamepadButtonsLetGo) {
    Stage stage;
    EXPECT_FALSE(Input::HasInput() || Input::GetTouch(0) || Input::GetGamepad());
    auto finger = stage.Touch();
    finger.Press({5, 5});
    for (int frame = 0; frame < 2; frame++) {
        stage.Step();
        // A finger held down reports anyKeyDown in both frames, and anyKey in neither.
        EXPECT_TRUE(Input::touchCount() == 1 && Input::anyKeyDown() && !Input::anyKey());
    }
    finger.Cancel({5, 5});
    stage.Step();
    // A cancelled touch still counts in the frame that ends it.
    EXPECT_EQ(Input::touchCount(), 1);
    stage.Step();

    auto pad = stage.Pad();
    pad.Press("buttonSouth");
    stage.Step();
    EXPECT_FALSE(Input::anyKey());
    pad.Release("buttonSouth");
    stage.Step();
    // For the pad, anyKey is true in the frame of the release, not while the button is held.
    EXPECT_TRUE(Input::anyKey());
    stage.Step();
    EXPECT_FALSE(Input::HasInput());
}

TEST(Hands, KeepTheMouseWhereItWasWithoutTheFocus) {
    Stage stage;
    stage.Mouse().Move({30, 40});
    stage.Step();
    EXPECT_EQ(Input::mousePosition(), Vec2(30, 40));
    application->SetFocus(false);
    stage.Mouse().Move({0, 0});
    stage.Step();
    EXPECT_EQ(Input::mousePosition(), Vec2(30, 40));
    application->SetFocus(true);
    // The move made without focus shows as soon as the focus is back, with no step between.
    EXPECT_EQ(Input::mousePosition(), Vec2());
}
