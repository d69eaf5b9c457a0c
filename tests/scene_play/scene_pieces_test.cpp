// What only one or two scenes have.
#include "front_end/guide_hand.h"
#include "presentation/tap_effects.h"
#include "progress/collection_data.h"
#include "scene_play/hiding_places.h"
#include "scene_play/pointed_areas.h"
#include "scenery/trees.h"
#include "tests/stage.h"

using engine::Vec3;

TEST(HidingPlaces, StayTheSameForAGame) {
    Stage stage(R"([
        {"name": "Frog", "at": [9, 0], "parts": ["engine.BoxCollider",
            {"GameFlow.RandomFollowTransform_Mark": {"markId": "Place", "targets": ["A", "B", "C"]}}]},
        {"name": "A", "at": [1, 0]}, {"name": "B", "at": [2, 0]}, {"name": "C", "at": [3, 0]}])");
    auto& frog = stage.Get<GameFlow::RandomFollowTransform_Mark>("Frog");
    stage.Step();
    auto place = stage["Frog"].Position();
    // The mark's count is the index of the chosen target. The targets stand at 1, 2 and 3, so
    // index 0 is x 1.
    EXPECT_EQ(place.x, 1 + float(CollectionData::instance().GetMarkCount("Place")));
    std::set<float> seen;
    // Begin must read the stored choice instead of drawing again: the frog is moved away each time
    // and has to return to the same target.
    for (int i = 0; i < 20; i++) {
        stage["Frog"].SetPosition({9, 0});
        frog.Begin();
        EXPECT_EQ(stage["Frog"].Position(), place);
    }
    for (int i = 0; i < 40; i++) {  // new games
        // Without the mark, Begin draws anew. With even chances, 40 draws miss one of the three
        // places less than once in a million runs.
        CollectionData::instance().UnMarkItem("Place");
        frog.Begin();
        seen.insert(stage["Frog"].Position().x);
    }
    EXPECT_EQ(seen.size(), 3u);

    // The last index is 2, so 3 has no target. The frog stays where it is and the index is logged;
    // the log is emptied first so that only this message is compared.
    CollectionData::instance().DictMark->Set("Place", 3);
    place = stage["Frog"].Position();
    stage.TakeLog();
    frog.Begin();
    EXPECT_EQ(stage.TakeLog(), std::vector<std::string>{"有问题的Mark！请检测配置,index : 3"});
    EXPECT_EQ(stage["Frog"].Position(), place);
}

TEST(TapEffects, LeaveATappedThingTheSizeThatItGetsMeanwhile) {
    Stage stage(R"([{"name": "Effects", "parts": [{"FX_TapEffectCtrl": {"yielding": [8]}}]}, {"name": "Tea boxes", "layer": 8}])");
    FX_TapEffectCtrl::ShowEffect(stage["Tea boxes"], {});
    stage.Step(0.125f);
    EXPECT_NE(stage["Tea boxes"].LocalScale(), (engine::Vec3{1, 1, 1}));
    // Something else resizes the thing while the effect is still changing its scale. The effect
    // has to give way for this layer and must not put back the size that it found at the tap.
    stage["Tea boxes"].SetLocalScale({0.5f, 0.5f, 1});
    stage.Step(0.125f, 4);
    EXPECT_EQ(stage["Tea boxes"].LocalScale(), (engine::Vec3{0.5f, 0.5f, 1}));
}

TEST(TapEffects, LeaveATreeItsWidthWhileItWaves) {
    Stage stage(R"([{"name": "Effects", "parts": [{"FX_TapEffectCtrl": {"yielding": [6]}}]}, {"from": "spring/plants#Peach tree"}])");
    auto& crown = stage["Peach tree/Crown"];
    // Each tap starts the effect and the tree's own waving together, and both work on the crown's
    // scale. If either took a half-changed scale for the true one, the error would grow with each
    // tap.
    for (int tap = 0; tap < 4; tap++) {
        FX_TapEffectCtrl::ShowEffect(crown, {});
        crown.Get<AniTreePump>()->OnPointerClick();
        stage.Step(0.05f, 12);
    }
    stage.Step(0.05f, 40);
    EXPECT_LT(Distance(crown.LocalScale(), {1, 1, 1}), 0.001f);
}

TEST(TapEffects, AreFreeAgainAfterAWhile) {
    Stage stage(R"([{"name": "Rings", "parts": ["GameFlow.FX_TapEffectItem"]}])");
    auto& rings = stage["Rings"];
    stage.Step(0.25f);
    rings.SetActive(false);  // taken back early
    // Activating again starts the time anew. The quarter of a second from before must not count,
    // or the rings could vanish too soon.
    rings.SetActive(true);
    stage.Step(0.25f);
    EXPECT_TRUE(rings.Active());
    stage.Step(0.25f, 2);
    EXPECT_FALSE(rings.Active());
}

/// Windows are 1920 x 1080, and a unit is 100 pixels.
static const std::string wall = R"([
    {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
    {"name": "Page", "parts": ["engine.BoxCollider", {"QvTool.TweenScale": {"enabled": false, "from": [1, 1, 1], "to": [3, 3, 1],
        "tweenParams": {"duration": 0.25}}}, "GameFlow.W22_Picklepage"]},
    {"name": "Seen", "active": false},
    {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Sign", "parts": [{"engine.UIRect": {"position": [-600, 0], "size": [200, 100]}},
            {"GameFlow.UIFlowTipAutoHide": {"rs": ["Sign"], "onEnter": [{"on": "Seen", "call": "SetActive", "with": [true]}],
              "onExit": [{"on": "Seen", "call": "SetActive", "with": [false]}]}}]},
        {"name": "Guide", "parts": [{"GameFlow.GuideUICtrl": {"tweener": "Sheet", "hand": "Hand", "cutOut": "Shade"}}], "children": [
            {"name": "Sheet", "active": false, "parts": ["engine.UIRect", {"QvTool.TweenCanvasGroup": {"enabled": false}}, "engine.CanvasGroup"],
             "children": [{"name": "Shade", "parts": ["engine.UIRect"]}, {"name": "Hand", "parts": ["engine.UIRect"]}]}]}]}])";

TEST(Pages, ComeNearerUntilThePlayerGoesOn) {
    Stage stage(wall);
    auto size = [&] { return stage["Page"].LocalScale().x; };
    // Half a second, twice the length of the page's tween, so that the size has arrived at either
    // end.
    auto wait = [&] { stage.Step(0.05f, 10); };
    auto tap = [&](int frames) {
        stage.Mouse().Press({960, 540});
        stage.Step(0.05f, frames);
        stage.Mouse().Release();
        wait();
    };
    tap(1);
    EXPECT_EQ(size(), 3);
    // Holding the button for a whole second still counts as one tap, so the enlarged page goes
    // back.
    tap(20);
    EXPECT_EQ(size(), 1);
    tap(1);
    EXPECT_EQ(size(), 3);
    // Moving the pointer away is not enough to send the page back, but a key is.
    stage.Mouse().Move({100, 100});
    wait();
    EXPECT_EQ(size(), 3);
    stage.Keyboard().Press("space");
    wait();
    EXPECT_EQ(size(), 1);
}

TEST(Signs, GiveWayToThePointer) {
    Stage stage(wall);
    // The sign is 600 pixels left of the middle of the canvas, at x 360. Its enter and exit events
    // switch Seen on and off, which makes them visible to the test.
    stage.Mouse().Move({360, 540});
    stage.Step(0.02f, 10);
    EXPECT_TRUE(stage["Seen"].Active());
    stage.Mouse().Move({960, 540});
    stage.Step(0.02f, 10);
    EXPECT_FALSE(stage["Seen"].Active());
}

TEST(GuideHand, PointsAtThingsOfTheScene) {
    Stage stage(wall);
    stage["Page"].SetPosition({3, 2});
    auto& guide = stage.Get<GameFlow::GuideUICtrl>("Guide");
    // Without a target there is nothing to point at: one error is logged, and the guide can still
    // be shown properly afterwards.
    guide.Show(nullptr, true);
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"传入的对象不能为空！"});
    guide.Show(stage["Page"], true);
    stage.Step(0.5f, 2);
    // The page's place in the scene becomes a place in the window: 960 + 3 * 100 and 540 + 2 *
    // 100.
    EXPECT_EQ(stage["Hand"].Position().xy(), engine::Vec2(1260, 740));
    EXPECT_TRUE(stage["Sheet"].Active());
    stage.Step(0.5f, 2);
    // The cut-out reaches its full size only after the hand is in place, so it gets another
    // second.
    EXPECT_EQ(stage["Shade"].LocalScale(), Vec3(1, 1, 1));
}
