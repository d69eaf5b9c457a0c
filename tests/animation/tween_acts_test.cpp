/*
 * Plays chains of acts in frames of fixed length and compares, as text, which object shows, where
 * it stands or how far the current act has come. The text keeps the order of what happened, so one
 * comparison covers timing, order and the turn at either end.
 */
#include <fmt/format.h>

#include "animation/tween_acts.h"

#include "tests/stage.h"

using namespace QvTool;

TEST(Acts, BeginInTheFrameInWhichTheOneBeforeHasEnded) {
    Stage stage(R"([{"name": "Sun", "active": false}, {"name": "Cloud", "active": false},
        {"name": "Moon", "active": false}, {"name": "Sky", "parts": [{"QvTool.TweenActsActiveGameObject": {
            "enabled": false, "actParams": [[0.5, "Sun"], [0.5, "Cloud"], [0.5, "Moon"]]}}]}])");
    auto& sky = stage.Get<TweenActsActiveGameObject>("Sky");
    std::string log;
    sky.onForwardFinish.Add({}, [&] { log += "end "; });
    sky.onReverseFinish.Add({}, [&] { log += "start "; });
    auto watch = [&](QvTweenStyle style, int frames) {
        log.clear();
        sky.style = style;
        sky.SetEnabled(false);
        sky.SetEnabled(true);
        std::string last;
        for (int frame = 0; frame < frames; frame++) {
            // A name is logged only when it differs from the last one logged, so two objects shown
            // at once would fill the log with repeats.
            for (auto* name : {"Sun", "Cloud", "Moon"})
                if (stage[name].Active() && std::exchange(last, name) != name)
                    log += fmt::format("{}:{:.1f} ", name, float(frame) * 0.2f);
            stage.Step(0.2f);
        }
        return log;
    };
    EXPECT_EQ(watch(QvTweenStyle::Once, 10), "Sun:0.0 Cloud:0.6 Moon:1.2 end ");
    EXPECT_FALSE(sky.Started());
    EXPECT_EQ(watch(QvTweenStyle::Loop, 10), "Sun:0.0 Cloud:0.6 Moon:1.2 end Sun:1.8 ");
    EXPECT_EQ(watch(QvTweenStyle::PingPong, 19), "Sun:0.0 Cloud:0.6 Moon:1.2 end Cloud:2.4 Sun:3.0 start ");
}

static const char* cart = R"([{"name": "Cart", "at": [1, 0], "parts": [{"QvTool.TweenActsMovePosition": {
    "actParams": [[1, [2, 0, 0]], [1, [4, 0, 0]]]}}]}])";

TEST(Acts, LeadFromPlaceToPlaceAndBack) {
    Stage stage(cart);
    auto& acts = stage.Get<TweenActsMovePosition>("Cart");
    auto road = [&] {
        std::string places;
        for (int frame = 0; frame < 4; frame++) places += fmt::format("{:g} ", stage.Step(0.5f)["Cart"].Position().x);
        return places;
    };
    EXPECT_EQ(road(), "1.5 2 3 4 ");
    acts.RePlayReverse();
    EXPECT_EQ(stage["Cart"].Position().x, 4);
    // The way back takes the legs in reverse, each in its own second: 4 to 2, then 2 to 1.
    EXPECT_EQ(road(), "3 2 1.5 1 ");
    acts.RePlayForward();
    EXPECT_EQ(stage["Cart"].Position().x, 1);

    acts.onForwardFinish.Add({}, [&] { acts.PlayReverse(); });
    // This road leads to 4, where the listener turns the acts round; the next one is the way back.
    road();
    EXPECT_EQ(road(), "3 2 1.5 1 ");
}

TEST(Acts, TurnRoundWhereTheyAre) {
    Stage stage(cart);
    auto& acts = stage.Get<TweenActsMovePosition>("Cart");
    stage.Step(0.1f, 3);
    auto factors = [&](int frames) {
        std::string all = fmt::format("{:.1f}", acts.CurAct().Factor);
        while (frames--) {
            stage.Step(0.1f);
            all += fmt::format(" {:.1f}", acts.CurAct().Factor);
        }
        return all;
    };
    EXPECT_EQ(factors(0), "0.3");
    acts.PlayToggle();
    acts.PlayToggle();  // takes back the first
    EXPECT_EQ(factors(1), "0.3 0.4");
    acts.SetCurActIndex(0);
    stage.Step(0.1f, 3);
    acts.PlayReverse();
    EXPECT_EQ(factors(3), "0.7 0.6 0.7 0.8");
}

// With no actParams there is nothing to play, so the component is found switched off.
TEST(Acts, DoNotPlayWithoutAny) {
    Stage stage(R"([{"name": "Sky", "parts": ["QvTool.TweenActsSpriteRendererSetSprite"]}])");
    EXPECT_FALSE(stage.Get<TweenActsBase>("Sky").Enabled());
}
