/*
 * Plays small scenes in a Stage and checks the components that replay, delay, mirror and start
 * animations. Each test builds its scene from text, steps the clock by hand and reads the result
 * from the Animator or from the object's scale and rotation. A Stage also fails its test for an
 * error left in the log, which is why the last test needs no expectation.
 */
#include "scenery/lively_animations.h"

#include "tests/stage.h"

using engine::Animator;

TEST(LivelyAnimations, ReplayFasterAndSlower) {
    Stage stage(
        R"([{"name": "Mill", "parts": ["engine.Animator", {"AnimationRandomSpeedReplay": {"crtSpeed": 2.2}}]}])");
    auto& mill = stage.Get<AnimationRandomSpeedReplay>("Mill");
    // From 2.2 each replay takes off 0.4: 1.8, 1.4, 1.0.
    for (float speed : {1.8f, 1.4f, 1.0f}) {
        mill.RandomSpeedReplay();
        EXPECT_NEAR(stage.Get<Animator>("Mill").speed, speed, 1e-5f);
    }
    int fast = 0;
    for (int i = 0; i < 400; i++) {
        mill.RandomSpeedReplay();
        EXPECT_GE(mill.crtSpeed, 0.79f);
        EXPECT_LE(mill.crtSpeed, 2.4f);
        fast += mill.crtSpeed > 1.2f;
    }
    // The speeds are random, so the fast ones among 400 get wide bounds instead of an exact
    // number.
    EXPECT_GT(fast, 100);
    EXPECT_LT(fast, 250);
}

TEST(LivelyAnimations, ComeByThemselves) {
    Stage stage(R"([{"name": "Hen", "parts": [
        {"engine.Animator": {"states": ["season/rest", {"name": "Peck", "clip": "season/rest", "next": [{"to": "season/rest"}]}]}},
        {"AniRandomWaitPlay": {"stateName": "Peck", "minTime": 1, "maxTime": 2}}]}])");
    auto& hen = stage.Get<AniRandomWaitPlay>("Hen");
    int pecks = 0;
    auto watch = [&] {
        auto before = stage.Get<Animator>("Hen").StateName();
        stage.Step(0.25f);
        // Only the step that enters Peck counts, so a peck lasting several frames is one.
        pecks += before != "Peck" && stage.Get<Animator>("Hen").StateName() == "Peck";
    };
    // 20 seconds; 7 pecks leave almost 3 seconds for each wait and its clip.
    for (int i = 0; i < 80; i++) watch();
    EXPECT_GE(pecks, 7);
    hen.SetEnabled(false);
    // Two seconds let a peck already under way end before the count starts afresh.
    stage.Step(0.25f, 8);
    pecks = 0;
    for (int i = 0; i < 20; i++) watch();
    EXPECT_EQ(pecks, 0);

    hen.stateName = "Sing";
    stage.TakeLog();
    hen.Play();
    // TakeLog leaves the errors in place, so this line must be below error level or the Stage
    // fails the test.
    EXPECT_EQ(stage.TakeLog().size(), 1u);
    EXPECT_EQ(stage.Get<Animator>("Hen").StateName(), "season/rest");
}

TEST(LivelyAnimations, TurnAFigureOnlyWhenItChanges) {
    Stage stage(R"([{"name": "Duck", "scale": [2, 2, 1], "parts": [{"AniScaleXFlip": {"target": "Duck"}}]}])");
    auto& duck = stage["Duck"];
    stage.Get<AniScaleXFlip>("Duck").isFlip = true;
    stage.Step();
    EXPECT_EQ(duck.LocalScale().x, -2);
    // The flag is still set but has not changed, so a scale written by hand stays at 3.
    duck.SetLocalScale({3, 3, 1});
    stage.Step();
    EXPECT_EQ(duck.LocalScale().x, 3);
}

TEST(LivelyAnimations, AreMadeByThePictureThatWasClicked) {
    Stage stage(R"([
        {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"name": "Lid", "parts": [{"ClickToPlayAnimation": {"clips": ["parts/shake", "parts/raise"], "child": "Lid/Mouse"}}],
         "children": [{"name": "Mouse"}]}])");
    auto click = [&] {
        stage.Mouse().Press({960, 540});
        stage.Step(0.0625f);
        stage.Mouse().Release();
        stage.Step(0.0625f, 4);
    };
    auto moves = [&](const char* name) { return std::abs(stage[name].LocalRotation().z) > 0.001f; };
    stage.Step(0.25f, 4);
    EXPECT_FALSE(moves("Lid") || moves("Lid/Mouse"));
    click();
    EXPECT_TRUE(moves("Lid") && moves("Lid/Mouse"));
    // Four seconds for the first clip to run out, or the Mouse could still be turned by it.
    stage.Step(0.25f, 16);
    click();
    EXPECT_TRUE(moves("Lid"));
    EXPECT_FALSE(moves("Lid/Mouse"));
}

TEST(LivelyAnimations, RestWhereTheirClipIsMissing) {
    Stage stage(R"([{"name": "Lid", "parts": [{"ClickToPlayAnimation": {"clips": [null]}}]}])");
    stage.Step(0.25f);
    engine::PointerEvent click;
    stage.Get<ClickToPlayAnimation>("Lid").HandlePointerClick(click);
}
