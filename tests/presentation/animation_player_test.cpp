/*
 * Checks that a player starts its default animation on an animator, be it on the same object or on
 * a child, and passes on what the clips call. Becoming active is what starts the default, so the
 * tests switch the object off and on and then read the animator's state.
 */
#include "presentation/animation_player.h"

#include "tests/content.h"
#include "tests/stage.h"

TEST(AnimationPlayer, PlaysItsDefaultAndHandsOnWhatTheClipCalls) {
    Content content{{"clips/rest.clip.json", R"({"length": 1})"},
                    {"clips/wave.clip.json", R"({"length": 1, "events": [{"time": 0.5, "call": "AnimEvent"}]})"}};
    Stage stage(R"([{"name": "Man", "parts": [{"engine.Animator": {"states": ["rest", "wave"]}}, {"QvTool.QvAnim": {
                        "defaultAnimName": "wave", "playOnEnable": true, "setSpeedOnStart": true, "animSpeed": 2,
                        "onAnimEvent": [{"on": "Lamp", "call": "SetActive", "with": [true]}]}}]},
                    {"name": "Lamp", "active": false}])");
    auto& man = stage.Get<QvTool::QvAnim>("Man");
    stage.Step(0.125f);
    EXPECT_FALSE(stage["Lamp"].Active());
    // At speed 2 the event at 0.5 s of the clip falls at 0.25 s of the stage's time, which is the
    // end of this second step.
    stage.Step(0.125f);
    EXPECT_TRUE(stage["Lamp"].Active());
    man.Play("wave");
    EXPECT_EQ(man.anim->NormalisedTime(), 0);
    stage["Man"].SetActive(false);
    // Asked for while the object is off, rest gives way to the default once it is on again.
    man.Play("rest");
    stage["Man"].SetActive(true);
    EXPECT_EQ(man.anim->StateName(), "wave");
}

TEST(AnimationPlayer, PlaysAsSoonAsItIsOnWhereverTheAnimatorStands) {
    Content content{{"clips/rest.clip.json", R"({"length": 1})"}, {"clips/wave.clip.json", R"({"length": 1})"}};
    // The player's text is left without its closing braces, so that the second scene can add the
    // "anim" field to it.
    const std::string animator = R"({"engine.Animator": {"states": ["rest", "wave"]}})",
                      player = R"({"QvTool.QvAnim": {"defaultAnimName": "wave", "playOnEnable": true)";
    for (auto& man : {R"("parts": [)" + player + "}}, " + animator + "]",
                      R"("parts": [)" + player + R"(, "anim": "Body"}}], "children": [{"name": "Body", "parts": [)" +
                          animator + "]}]"}) {
        Stage stage(R"([{"name": "Man", )" + man + "}]");
        for (int time : {1, 2}) {
            stage.Step();
            EXPECT_EQ(stage.Get<QvTool::QvAnim>("Man").anim->StateName(), "wave") << man << time;
            stage["Man"].SetActive(false);
            stage["Man"].SetActive(true);
        }
    }
}
