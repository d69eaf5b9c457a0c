/*
 * Watches the trees of the spring scene wave by themselves and answer taps. The first test counts
 * frames over a long run, since the waits differ from tree to tree; the second sends real mouse
 * presses through the camera and its hit tester.
 */
#include <map>

#include "scenery/trees.h"

#include "tests/stage.h"

using engine::Animator;

/// A tree never grows tired of it, and no two wave in step.
TEST(Trees, WaveAgainAndAgain) {
    Stage stage(
        R"([{"from": "spring/plants#Peach tree"}, {"from": "spring/plants#Small peach tree"}, {"from": "spring/plants#Willow"}])");
    const char* trees[] = {"Peach tree", "Small peach tree", "Willow"};
    // 200 seconds pass uncounted, so a common start does not weigh on the result.
    stage.Step(0.25f, 800);
    std::map<std::string, int> waving;
    int together = 0;
    for (int i = 0; i < 800; i++) {
        stage.Step(0.25f);
        int now = 0;
        for (auto* tree : trees)
            if (stage.Get<Animator>(tree).StateName() == "Wave") waving[tree]++, now++;
        // Counts the frames in which all three wave at once; they must be fewer than half of the
        // 800.
        together += now == 3;
    }
    for (auto* tree : trees) EXPECT_GT(waving[tree], 20) << tree;
    EXPECT_LT(together, 400);
}

TEST(Trees, AnswerATapWithinTheirCrowns) {
    Stage stage(R"([
        {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"from": "spring/plants#Peach tree", "at": [0, -3]}, {"from": "spring/plants#Willow", "at": [5, -4]}])");
    struct Tap {
        engine::Vec2 at;
        std::string answers;
    };
    for (auto& [at, answers] :
         {Tap{{0, 0.5f}, "Peach tree"}, Tap{{0, -2.5f}, "Peach tree"}, Tap{{-1.5f, 1.3f}, ""}, Tap{{5, 0}, "Willow"}}) {
        // Three seconds let the TapWave of the previous tap end, or it would be taken for an
        // answer to this one.
        stage.Step(0.25f, 12);
        // The camera shows 5.4 units above its centre on 540 pixels, so a unit is 100 pixels: {0,
        // 0.5} is pressed at {960, 590}.
        stage.Mouse().Press({960 + at.x * 100, 540 + at.y * 100});
        stage.Step(0.0625f);
        stage.Mouse().Release();
        stage.Step(0.0625f);
        for (std::string tree : {"Peach tree", "Willow"})
            EXPECT_EQ(stage.Get<Animator>(tree).StateName() == "TapWave", tree == answers) << at.x << ", " << at.y;
    }
}
