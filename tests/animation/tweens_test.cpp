#include "animation/quick_tween.h"
#include "animation/tween_starters.h"
#include "tests/stage.h"

using namespace QvTool;
using namespace QvTool::QvTweenExtension;
using engine::world;

TEST(Tweens, MoveFromTheNextFrameOnAndCallBackOnce) {
    Stage stage(R"([{"name": "Leaf"}])");
    auto& leaf = stage["Leaf"];
    int arrivals = 0;
    Ref<TweenPosition> tweener;
    tweener = QvMoveTo(leaf, {10, 0, 0}, 0.35f, [&] {
        arrivals++;
        EXPECT_EQ(leaf.Position().x, 10);
        EXPECT_TRUE(tweener);
    });
    EXPECT_EQ(leaf.Position().x, 0);
    for (float x : {2.857f, 5.714f, 8.571f, 10.0f}) {
        EXPECT_TRUE(tweener);
        EXPECT_EQ(arrivals, 0);
        stage.Step(0.1f);
        EXPECT_NEAR(leaf.Position().x, x, 1e-3);
    }
    EXPECT_FALSE(tweener);
    stage.Step(0.1f);
    EXPECT_EQ(arrivals, 1);
}

TEST(Tweens, WaitForTheirDelayInTheSpaceTheyWereTold) {
    Stage stage(R"([{"name": "Tree", "children": [{"name": "Leaf"}]}])");
    auto& leaf = stage["Leaf"];
    stage["Tree"].SetPosition({5, 0, 0});
    QvMoveTo(leaf, {1, 0, 0}, 1, false, 0.5f, QvCurveType::Linear);
    stage.Step(0.25f, 2);
    EXPECT_EQ(leaf.LocalPosition().x, 0);
    stage.Step(0.25f, 2);
    EXPECT_EQ(leaf.LocalPosition().x, 0.5f);

    QvMoveTo(leaf, {1, 0, 0}, 0.5f, 0, true, QvCurveType::Linear);  // the same choice, in the other order
    stage.Step(0.25f, 4);
    EXPECT_EQ(leaf.Position().x, 1);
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

    quick.PlayReverse([&] { log += "closed"; });
    EXPECT_EQ(window.LocalScale().x, 1);
    stage.Step(0.25f);
    EXPECT_EQ(window.LocalScale().x, 0.5f);
    stage.Step(0.25f, 2);
    EXPECT_EQ(window.LocalScale().x, 0);
    EXPECT_EQ(log, "closed");
    EXPECT_FALSE(window.Active());
}
