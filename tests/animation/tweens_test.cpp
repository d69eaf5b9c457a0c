/*
 * Runs tweens in frames of chosen length and checks the values they write, the order of their
 * events and what becomes of them at the end. Some are made by the Qv functions, some come from
 * scene data and some are added by hand. The later tests drive QvQuickTween, which plays a motion
 * chosen by name there and back. Where nothing else is set, the expected numbers follow from a
 * linear curve and a duration of 1 s.
 */
#include <fmt/format.h>

#include "animation/quick_tween.h"
#include "animation/tween_starters.h"
#include "engine/render/draw_list.h"
#include "tests/stage.h"

using namespace QvTool;
using namespace QvTool::QvTweenExtension;

TEST(Tweens, MoveFromTheNextFrameOnAndCallBackOnce) {
    Stage stage(R"([{"name": "Leaf"}])");
    auto& leaf = stage["Leaf"];
    int arrivals = 0;
    // Declared before it is assigned, because the callback captures it by reference and looks at
    // it when the tween arrives.
    Ref<TweenPosition> tweener;
    tweener = QvMoveTo(leaf, {10, 0, 0}, 0.35f, [&] {
        arrivals++;
        EXPECT_EQ(leaf.Position().x, 10);
        EXPECT_TRUE(tweener);
    });
    EXPECT_EQ(leaf.Position().x, 0);
    // Each frame adds 10 * 0.1 / 0.35 = 2.857. The fourth would reach 11.43 and is held at 10.
    for (float x : {2.857f, 5.714f, 8.571f, 10.0f}) {
        EXPECT_TRUE(tweener);
        EXPECT_EQ(arrivals, 0);
        stage.Step(0.1f);
        EXPECT_NEAR(leaf.Position().x, x, 1e-3);
    }
    // The tween is gone as soon as the target is reached. The further frame below shows that the
    // callback does not come a second time.
    EXPECT_FALSE(tweener);
    stage.Step(0.1f);
    EXPECT_EQ(arrivals, 1);
}

TEST(Tweens, WaitForTheirDelayInTheSpaceTheyWereTold) {
    Stage stage(R"([{"name": "Tree", "children": [{"name": "Leaf"}]}])");
    auto& leaf = stage["Tree/Leaf"];
    stage["Tree"].SetPosition({5, 0, 0});
    EXPECT_EQ(leaf.Add<TweenPosition>().TransformPoint({1, 0, 0}).x, 6);
    engine::world.Destroy(*leaf.Get<TweenPosition>());
    // False means the parent's space: after 0.5 s of delay and 0.5 s of motion the leaf is half
    // way from local 0 to local 1. In the world it would be on its way from 5 to 1.
    QvMoveTo(leaf, {1, 0, 0}, 1, false, 0.5f, QvCurveType::Linear);
    stage.Step(0.25f, 2);
    EXPECT_EQ(leaf.LocalPosition().x, 0);
    stage.Step(0.25f, 2);
    EXPECT_EQ(leaf.LocalPosition().x, 0.5f);
    // Brings the time to 1.75 s, past the 0.5 + 1 s of the first tween, so that it no longer
    // writes when the next one starts.
    stage.Step(0.25f, 3);

    QvMoveTo(leaf, {1, 0, 0}, 0.5f, 0, true, QvCurveType::Linear);  // the same choice, in the other order
    stage.Step(0.25f, 2);
    EXPECT_EQ(leaf.Position().x, 1);
}

struct StyleCase {
    QvTweenStyle style;
    bool forward;
    float duration;
    const char* log;  // events with the factor and value that their listeners see; the value after each frame
};

TEST(Tweens, TellOfTheirEnds) {
    using enum QvTweenStyle;
    // With 0.4 s a frame of 0.25 s adds 0.625, so the second frame comes to 1.25. Once holds this
    // at 1, Loop goes on from 0.25 and PingPong turns back to 0.75. The end events still see the
    // value of the frame before, 0.625, while finished comes after the last value is written. Once
    // with no duration ends inside Play, so its events stand before the first value.
    const StyleCase cases[] = {
        {Once, true, 0.4f, "0 0.625 forward(1.25,0.625) finished(1,1) 1 1 "},
        {Once, false, 0.4f, "1 0.375 reverse(-0.25,0.375) finished(0,0) 0 0 "},
        {Once, true, 0, "forward(1,0) finished(1,1) 1 1 1 1 "},
        {Once, false, 0, "forward(2,1) finished(1,1) 1 1 1 1 "},
        {Loop, true, 0.4f, "0 0.625 forward(0.25,0.625) 0.25 0.875 "},
        {Loop, false, 0.4f, "1 0.375 0 0 "},
        {Loop, true, 0, "1 forward(0,1) 0 1 forward(0,1) 0 "},
        {PingPong, true, 0.4f, "0 0.625 forward(1.25,0.625) 0.75 0.125 "},
        {PingPong, false, 0.4f, "1 0.375 reverse(-0.25,0.375) 0.25 0.875 "},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.log);
        Stage stage(R"([{"name": "Leaf"}])");
        auto& leaf = stage["Leaf"];
        auto& tweener = leaf.Add<TweenPosition>();
        tweener.to.x = 1;
        tweener.tweenParams = QvTweenParams(one.duration, one.style);
        // A tween that is to play backwards has to stand at its end first, or it would have no way
        // to go.
        one.forward ? tweener.ResetToStart() : tweener.ResetToEnd();
        std::string log;
        auto hear = [&](Event<>& event, const char* name) {
            // The name is copied because it is a parameter of hear and is gone when the event
            // comes; the tweener and the leaf outlive the listener's use.
            event.Add({}, [&, name] {
                log += fmt::format("{}({:g},{:g}) ", name, tweener.tweenFactor(), leaf.Position().x);
            });
        };
        hear(tweener.onForwardFinished, "forward");
        hear(tweener.onReverseFinished, "reverse");
        hear(tweener.onFinished, "finished");
        tweener.Play(one.forward);
        for (int frame = 0; frame < 4; frame++) {
            log += fmt::format("{:g} ", leaf.Position().x);
            // Four values need only three frames between them; another step could add events that
            // the expected logs do not hold.
            if (frame < 3) stage.Step(0.25f);
        }
        EXPECT_EQ(log, one.log);
    }
}

// The listener from the scene data plays the same tween again while its end is being told. In each
// style the end must still be told once, and the tween must not fall into a circle of ends within
// one frame.
TEST(Tweens, TellOnceOfAnEndAtWhichSomebodyPlaysThemOn) {
    for (auto style : {QvTweenStyle::Once, QvTweenStyle::Loop, QvTweenStyle::PingPong}) {
        Stage stage(R"([{"name": "Leaf", "parts": [{"QvTool.TweenPosition": {
            "to": [1, 0], "onForwardFinished": [{"on": "Leaf", "call": "PlayForward"}]}}]}])");
        auto& tweener = stage.Get<TweenPosition>("Leaf");
        tweener.tweenParams = QvTweenParams(0.4f, style);
        int told = 0;
        tweener.onForwardFinished.Add({}, [&] { told++; });
        // The second frame reaches 0.5 s and so passes the end at 0.4 s.
        stage.Step(0.25f, 2);
        EXPECT_EQ(told, 1);
    }
}

TEST(Tweens, TurnEachAngleForItselfUnlessToldTheShorterWay) {
    Stage stage(R"([{"name": "Hand", "parts": [{"QvTool.TweenRotation": {"from": [0, 0, 350], "to": [0, 0, 10]}}]}])");
    stage.Step(0.25f, 2);
    // Half way between the plain numbers 350 and 10 is 180, the long way round. With
    // quaternionLerp the way is 20 degrees through 0, and three quarters of it lead to 365, which
    // is 5.
    EXPECT_EQ(stage["Hand"].LocalAngles().z, 180);
    stage.Get<TweenRotation>("Hand").quaternionLerp = true;
    stage.Step(0.25f);
    EXPECT_NEAR(stage["Hand"].LocalAngles().z, 5, 1e-3);
}

TEST(Tweens, AllWriteWhatTheyLead) {
    Stage stage(R"([{"name": "Leaf"}])");
    QvScaleTo(stage["Leaf"], {3, 3, 3}, 1);
    QvScaleTo(stage["Leaf"], {5, 5, 5}, 0.25f);  // writes after the other, as long as it lasts
    std::string scales;
    for (int frame = 0; frame < 4; frame++) scales += fmt::format("{} ", stage.Step(0.25f)["Leaf"].LocalScale().x);
    // The short tween still writes its 5 in the second frame. From the third on the long one
    // shows, at 1 + 2 * 0.75 = 2.5, so it has kept its own time all along.
    EXPECT_EQ(scales, "5 5 2.5 3 ");
}

TEST(Tweens, SetTheViewOfACameraAtOnceOrOverATime) {
    Stage stage(R"([{"name": "Eye", "parts": ["engine.Camera"]}])");
    auto& eye = stage.Get<engine::Camera>("Eye");
    auto tweener = TweenFOV::Begin(stage["Eye"], 0, 40);
    EXPECT_EQ(eye.fieldOfView, 40);
    EXPECT_FALSE(tweener->Enabled());
    // A second Begin on the same object takes up the tween that is already there instead of adding
    // another, which would write beside it.
    EXPECT_EQ(TweenFOV::Begin(stage["Eye"], 0.5f, 60), tweener);
    stage.Step(0.25f);
    EXPECT_EQ(eye.fieldOfView, 50);
}

TEST(Tweens, MayBePlayedAgainWhenTheyFinish) {
    Stage stage(R"([{"name": "Hand", "parts": [{"QvTool.TweenRotationTo": {"to": [0, 0, 10], "quaternionLerp": true,
        "tweenParams": {"duration": 0.4, "delay": 0.25}}}]}])");
    auto& hand = stage["Hand"];
    // The data gives only the target, so the start is the angle the object has when the tween
    // begins.
    hand.SetLocalAngle(350);
    auto& tweener = stage.Get<TweenRotationTo>("Hand");
    tweener.onFinished.Add({}, [&] { tweener.RePlayReverse(); });
    std::string angles;
    for (int frame = 0; frame < 5; frame++) {
        stage.Step(0.25f);
        angles += fmt::format("{:.1f} ", hand.LocalAngles().z);
    }
    // The first frame is the delay. The next turns 0.625 of the 20 degrees, from 350 to 2.5, and
    // the third arrives at 10. The way back starts without a new delay, at 357.5 after one frame.
    // The last frame ends that way too, and the listener at once sets the hand to 10 again.
    EXPECT_EQ(angles, "350.0 2.5 10.0 357.5 10.0 ");
}

TEST(Tweens, LeadWhatIsStillHidden) {
    Stage stage(R"([{"name": "Window", "parts": ["engine.Canvas"], "children": [{"name": "Card", "active": false,
        "parts": ["engine.UIRect", "engine.CanvasGroup", {"QvTool.TweenCanvasGroup": {"enabled": false, "from": 0, "to": 1}}]}]}])");
    auto& card = stage["Window/Card"];
    // Asked to play while both the tween and its object are off. The request has to last until the
    // card is shown, and the three frames after that make 0.75.
    card.Get<TweenCanvasGroup>()->RePlayForward();
    card.SetActive(true);
    stage.Step(0.25f, 3);
    EXPECT_EQ(card.Get<engine::CanvasGroup>()->alpha, 0.75f);
}

TEST(Tweens, GoOnFromWhereTheirObjectIs) {
    Stage stage(R"([{"name": "Lamp", "parts": [{"QvTool.TweenScaleTo": {"enabled": false, "to": [3, 3, 3]}},
        {"QvTool.TweenPositionAdd": {"addValue": [2, 0, 0]}}]}])");
    auto& lamp = stage["Lamp"];
    stage.Get<TweenScaleTo>("Lamp").PlayForward();
    EXPECT_EQ(lamp.LocalScale().x, 1);
    stage.Step(0.25f, 2);
    EXPECT_EQ(lamp.LocalScale().x, 2);
    lamp.SetLocalPosition({5, 0, 0});
    // Takes the new place as the start but keeps the time already run: the half second left leads
    // to 5 + 2 = 7. A fresh start would have come only to 6.
    stage.Get<TweenPositionAdd>("Lamp").ResetValue();
    stage.Step(0.25f, 2);
    EXPECT_EQ(lamp.LocalPosition().x, 7);
}

TEST(Tweens, FadeOnlyWhatACanvasShows) {
    Stage stage(R"([{"name": "Leaf"}])");
    EXPECT_FALSE(QvCanvasGroupFadeTo(stage["Leaf"], 0, QvTweenParams(1)));
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"CanvasGroupFade Need RectTransfrom!!"});
}

TEST(Tweens, LetTheCharactersOfATextAppearInGroups) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Poem", "parts": [
        {"engine.Text": {"text": "春雨"}}, {"QvTool.TweenTextEffectAlpha": {"to": 1, "tableEffect": [
            {"startIndex": 0, "lenght": 1, "durationRange": {"min": 0, "max": 0.5}},
            {"startIndex": 1, "lenght": 1, "durationRange": {"min": 0.5, "max": 1}}]}}]}]}])");
    auto& text = stage.Get<engine::Text>("Poem");
    auto opacities = [&] {
        // Six corners make one character, so corner 5 belongs to the first and corner 6 to the
        // second. Corner 12 lies beyond both groups and keeps its opacity of 200.
        std::vector<engine::Vertex> corners(18);
        for (auto& corner : corners) corner.colour[3] = 200;
        text.onPaint.Raise(corners);
        return fmt::format("{} {} {}", corners[5].colour[3], corners[6].colour[3], corners[12].colour[3]);
    };
    stage.Step(0.25f);
    // At 0.25 the first group is half way through its range of 0 to 0.5, and the second has not
    // begun. At 0.75 the second is half way through 0.5 to 1.
    EXPECT_EQ(opacities(), "100 0 200");
    stage.Step(0.25f, 2);
    EXPECT_EQ(opacities(), "200 100 200");
}

TEST(QuickTween, HidesAWindowThatStillOpens) {
    Stage stage(R"([{"name": "Window", "parts": [{"QvTool.QvQuickTween": {
        "tween": {"tweenType": "Scale", "deactiveOnFinish": true}, "qvTweenParam": {"duration": 0.5}}}]}])");
    auto& window = stage["Window"];
    auto& quick = stage.Get<QvQuickTween>("Window");
    std::string log;
    quick.Play([&] { log += "opened "; });
    stage.Step(0.25f);
    EXPECT_EQ(window.LocalScale().x, 0.5f);

    // Closing starts from the full size, not from the 0.5 reached so far, and the callback of the
    // broken opening is dropped: the log holds "closed" alone.
    quick.PlayReverse([&] { log += "closed"; });
    EXPECT_EQ(window.LocalScale().x, 1);
    stage.Step(0.25f);
    EXPECT_EQ(window.LocalScale().x, 0.5f);
    stage.Step(0.25f, 2);
    EXPECT_EQ(window.LocalScale().x, 0);
    EXPECT_EQ(log, "closed");
    EXPECT_FALSE(window.Active());
}

struct MotionCase {
    const char *type, *params, *end, *start;  // x, angle, scale, opacity
};

TEST(QuickTween, PlaysEveryKindOfMotionThereAndBack) {
    const MotionCase cases[] = {
        {"MoveTo", R"("toPos": [3, 0, 0])", "3 10 2 1", "1 10 2 1"},
        {"RotateTo", R"("toRot": [0, 0, 40])", "1 40 2 1", "1 10 2 1"},
        {"ScaleTo", R"("toScale": [3, 3, 3])", "1 10 3 1", "1 10 2 1"},
        {"TransformTo", R"("toTransform": "Goal")", "5 50 5 1", "1 10 2 1"},
        {"Move", R"("fromPos": [2, 0, 0], "toPos": [3, 0, 0])", "3 10 2 1", "2 10 2 1"},
        {"Rotate", R"("fromRot": [0, 0, 350], "toRot": [0, 0, 20], "isSlerp": true)", "1 20 2 1", "1 350 2 1"},
        {"Scale", "", "1 10 1 1", "1 10 0 1"},
        {"Transform", R"("fromTransform": "Start", "toTransform": "Goal")", "5 50 5 1", "0 0 1 1"},
        {"CanvasGroupFadeTo", R"("toAlpha": 0)", "1 10 2 0", "1 10 2 1"},
        {"CanvasGroupFade", R"("fromAlpha": 0.5)", "1 10 2 1", "1 10 2 0.5"},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.type);
        // The doubled braces are those of the scene data; the single pairs are filled with the
        // kind of motion and its parameters.
        Stage stage(
            fmt::format(R"([{{"name": "Start"}}, {{"name": "Goal"}}, {{"name": "Card", "parts": ["engine.UIRect",
            {{"QvTool.QvQuickTween": {{"tween": {{"tweenType": "{}", "playParams": {{{}}}}}}}}}]}}])",
                        one.type, one.params));
        auto place = [&](std::string_view name, float x, float angle, float scale) {
            stage[name].SetPosition({x, 0, 0});
            stage[name].SetLocalAngle(angle);
            stage[name].SetLocalScale({scale, scale, scale});
        };
        place("Card", 1, 10, 2);
        // Start is left where it was made, at 0 with angle 0 and scale 1, which is what Transform
        // returns to.
        place("Goal", 5, 50, 5);
        auto& card = stage["Card"];
        auto look = [&] {
            auto group = card.Get<engine::CanvasGroup>();
            // The card has no CanvasGroup of its own, so one is there only after a fade; without
            // it the card counts as fully opaque.
            return fmt::format("{:.4g} {:.4g} {:.4g} {:.4g}", card.Position().x, card.LocalAngles().z,
                               card.LocalScale().x, group ? group->alpha : 1);
        };
        auto& quick = stage.Get<QvQuickTween>("Card");
        quick.Play();
        stage.Step(0.25f, 5);
        EXPECT_EQ(look(), one.end);
        place("Card", 1, 10, 2);
        if (auto group = card.Get<engine::CanvasGroup>()) group->alpha = 1;
        quick.PlayReverse();
        // Playing back puts the card at the end of its motion at once, although it was just moved
        // away. The kinds that have only a target then lead to where the card stood at first.
        EXPECT_EQ(look(), one.end);
        stage.Step(0.25f, 5);
        EXPECT_EQ(look(), one.start);
    }
}
