/*
 * Plays two made-up looping clips on one animated hen and reads her state frame by frame, to pin
 * down when the random and waiting routines change the clip, call back and stop.
 */
#include "animation/animator_routines.h"

#include "tests/content.h"
#include "tests/stage.h"

using namespace Zuv::Extensions::AnimatorExtension;

struct AnimatorRoutines : testing::Test {
    Content content{{"clips/peck.clip.json", R"({"length": 0.5, "loop": true})"},
                    {"clips/Idle.clip.json", R"({"length": 1, "loop": true})"}};
    Stage stage{R"([{"name": "Hen", "parts": [{"engine.Animator": {"states": ["Idle", "peck"]}}]}])"};
    Animator& hen = stage.Get<Animator>("Hen");

    std::string States(int quarters) {
        std::string states;
        for (int i = 0; i < quarters; i++) states += stage.Step(0.25f).Get<Animator>("Hen").StateName()[0];
        return states;
    }
};

TEST_F(AnimatorRoutines, VaryAfterEveryClipOrNever) {
    // Idle lasts 1 s, so with 0 as the last argument the fourth step of 0.25 s is the first to
    // show peck.
    RandomPlayOnAnimation(hen, hen, {"peck"}, 0);
    EXPECT_EQ(States(8), "IIIppppp");
    hen.StopRoutines();
    hen.Play("Idle");
    RandomPlayOnTime(hen, hen, {"peck"}, {1, 1}, 99);
    EXPECT_EQ(States(20), std::string(20, 'I'));
}

TEST_F(AnimatorRoutines, EndWithTheirHost) {
    int calls = 0;
    auto count = [&] { calls++; };
    hen.Play("peck");
    RandomStartIdling(hen, {hen}, 0, count);
    EXPECT_EQ(hen.StateName(), "Idle");
    EXPECT_EQ(calls, 1);
    hen.Start(PlayAndWaitCurrentAnimationTime(hen, "peck", count));
    stage.Step(0.25f, 2);
    EXPECT_EQ(calls, 2);
    // The hen goes inactive while this routine waits, so the full second that follows brings no
    // third call.
    hen.Start(CheckAndGetCurrentAnimationTime(hen, count));
    stage["Hen"].SetActive(false);
    stage.Step(0.25f, 4);
    EXPECT_EQ(calls, 2);
}
