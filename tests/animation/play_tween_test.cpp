/*
 * Plays a set of two tweens of unequal length under one parent and checks when the set reports its
 * end, which way it runs and whether the parent stays active. Curtain builds the stage as text;
 * the tests start a play on Rail, step by quarters of a second and count the calls of onFinished.
 * No play may report its end twice, even if it is asked for again or loses a tween on the way.
 */
#include <fmt/format.h>

#include "animation/play_tween.h"

#include "animation/tweeners.h"
#include "tests/stage.h"

using namespace QvTool;

/// Two halves of a curtain: one takes half a second, the other a whole one.
static std::string Curtain(const std::string& type, const std::string& fields, const std::string& seconds = "1") {
    // The extra fields go in right after tweensParent, so they have to begin with a comma. Zero
    // seconds applies to both halves, another value to the right one alone.
    return R"([{"name": "Rail", "parts": [{"QvTool.)" + type + R"(": {"tweensParent": "Curtain")" + fields + R"(}}]},
        {"name": "Curtain", "active": false, "children": [
            {"name": "Left", "parts": [{"QvTool.TweenPosition": {"enabled": false, "to": [1, 0, 0],
                "tweenParams": {"duration": )" +
           (seconds == "0" ? "0" : "0.5") + R"(}}}]},
            {"name": "Right", "parts": [{"QvTool.TweenPosition": {"enabled": false, "to": [1, 0, 0],
                "tweenParams": {"duration": )" +
           seconds + R"(}}}]}]}])";
}

struct PlayCase {
    const char *fields, *seconds;
    void (QvPlayTween::*play)();
    const char* log;  // in every frame where the longer half is, a star for each end, "off" once the parent is
};

TEST(SetsOfTweens, EndOnceWithTheLastOne) {
    // The end is told in the frame after the longer tween arrives, hence 1 and then 1*off; with
    // tweens of no duration it comes inside the play call, before any step.
    const PlayCase cases[] = {
        {R"(, "disableWhenFinished": "DisableAfterForward")", "1", &QvPlayTween::PlayForward,
         "0 0.25 0.5 0.75 1 1*off 1off "},
        {R"(, "disableWhenFinished": "DisableAfterForward", "resetOnPlay": true)", "1", &QvPlayTween::PlayReverse,
         "1 0.75 0.5 0.25 0 0* 0 "},
        {R"(, "disableWhenFinished": "DisableAfterForward")", "0", &QvPlayTween::PlayForward, "1*off 1off 1off "},
        {"", "0", &QvPlayTween::PlayForward, "1* 1 1 "},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.log);
        Stage stage(Curtain("QvPlayTween", one.fields, one.seconds));
        auto& set = stage.Get<QvPlayTween>("Rail");
        std::string log;
        int ends = 0;
        set.onFinished.Add({}, [&] { ends++; });
        auto look = [&] {
            // Setting the count back to 0 puts each end into just the look that follows it.
            log += fmt::format("{:g}{}{} ", stage["Curtain/Right"].LocalPosition().x,
                               std::string(std::size_t(std::exchange(ends, 0)), '*'),
                               stage["Curtain"].Active() ? "" : "off");
        };
        (set.*one.play)();
        look();
        // A space closes each look, so the spaces give their number; the first look is already
        // taken, so seven looks need six steps.
        for (int frames = int(std::ranges::count(std::string_view(one.log), ' ')); --frames;) {
            stage.Step(0.25f);
            look();
        }
        EXPECT_EQ(log, one.log);
        EXPECT_FALSE(set.isPlaying());
    }
}

TEST(SetsOfTweens, TurnRoundAndTellOfEveryPlayOnce) {
    Stage stage(Curtain("QvPlayTween", ""));
    auto& set = stage.Get<QvPlayTween>("Rail");
    int ends = 0;
    set.onFinished.Add({}, [&] { ends++; });
    set.PlayForward();
    stage.Step(0.25f);
    // A second call in the same direction joins the running play, so both share one end.
    set.PlayForward();
    stage.Step(0.25f, 6);
    EXPECT_EQ(ends, 1);

    engine::world.Destroy(stage["Curtain/Left"]);
    set.PlayToggle();
    EXPECT_EQ(set.curDirection(), TweenDirection::Reverse);
    stage.Step(0.25f, 3);
    EXPECT_EQ(stage["Curtain/Right"].LocalPosition().x, 0.5f);
    stage.Step(0.25f, 3);
    EXPECT_EQ(ends, 2);

    // With both halves gone there is no tween to wait for, and the set ends within the call.
    engine::world.Destroy(stage["Curtain/Right"]);
    set.PlayForward();
    EXPECT_EQ(ends, 3);
}

TEST(SetsOfTweens, AppearThenShrinkAndVanish) {
    Stage stage(Curtain("QvPlayTween", R"(, "disableWhenFinished": "DisableAfterReverse",
        "onFinished": [{"on": "Rail", "call": "PlayReverse"}])"));
    int ends = 0;
    auto& set = stage.Get<QvPlayTween>("Rail");
    set.onFinished.Add({}, [&] { ends++; });
    set.PlayForward();
    stage.Step(0.25f, 6);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(stage["Curtain"].Active());
    // The reverse play began inside onFinished; its end hides the curtain but is not told, or
    // PlayReverse would be called once more.
    stage.Step(0.25f, 6);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(stage["Curtain"].Active());
}

TEST(SetsOfTweens, ComeOnOnlyAfterTheirDelay) {
    Stage stage(Curtain("QvPlayTween_Delay", R"(, "delay": 0.5, "playOnStart": true)"));
    stage.Step(0.25f, 2);
    EXPECT_FALSE(stage["Curtain"].Active());
    stage.Step(0.25f);
    EXPECT_TRUE(stage["Curtain"].Active());
    stage.Step(0.25f);
    EXPECT_GT(stage["Curtain/Right"].LocalPosition().x, 0);
}

TEST(SetsOfTweens, DoNotWaitForWhatIsDestroyed) {
    Stage stage(Curtain("QvPlayTween", ""));
    auto& set = stage.Get<QvPlayTween>("Rail");
    int ends = 0;
    set.onFinished.Add({}, [&] { ends++; });
    set.PlayForward();
    stage.Step(0.25f, 3);
    // Left was done after 0.5 s, so Right is the last tween still being waited for.
    engine::world.Destroy(stage["Curtain/Right"]);
    stage.Step();
    EXPECT_EQ(ends, 1);
}
