/*
 * Measures when and where the village helps a player who is stuck: an arrow at the edge of the
 * view for what lies elsewhere, a glint, the object Hinted place, for what lies in sight. Calling
 * builds the scene and offers small steps such as Put, Wish, Own and LookAt; the tests arrange
 * things with them, let seconds pass and stop just beyond or short of a limit such as 30, 45 or 90
 * seconds. What is done in between matters, since it can set the clock back. The last tests check
 * where bubbles hang beside buttons, arrow and window edge.
 */
#include "scene_play/calls.h"

#include "engine/render/particles.h"
#include "engine/render/sprite_renderer.h"
#include "scene_play/bubbles.h"
#include "scene_play/count_item.h"
#include "scene_play/game_elements.h"
#include "scene_play/hints.h"
#include "scene_play/item_bar.h"
#include "scene_play/item_manager.h"
#include "scene_play/scene_camera.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"

/// A village wider than the window, seen at 100 pixels a unit.
struct Calling {
    // The camera's size 5.4 is half the height, so the view is 10.8 units high and, at 1920 to
    // 1080, 19.2 wide: from -9.6 to 9.6. Something at 20 is therefore out of sight. Token, Step,
    // Jar and Rake begin inactive and call nobody until a test puts them there.
    Stage stage{R"([
        {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}]},
        {"name": "Token", "active": false, "parts": ["engine.BoxCollider", {"Flow_CollectItem": {"iteminfo": {"collectionId": "YaToken"}}}, {"GameFlow.Calls": {"isOpen": true}}]},
        {"name": "Step", "active": false, "parts": ["GameFlow.Calls"]},
        {"name": "Farmer"},
        {"name": "Gardener", "parts": ["engine.BoxCollider", {"Flow_OnDropItem": {"iteminfo": {"collectionId": "Rake"}}}], "children": [{"name": "Gardener's voice"}]},
        {"name": "Jar", "active": false, "children": [
            {"name": "Rake", "active": false, "parts": ["engine.BoxCollider", {"Flow_CollectItem": {"iteminfo": {"collectionId": "Rake"}}}]}]},
        {"name": "Story", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager", "GameFlow.HintManager"]},
        {"name": "Bubbles", "from": "templates/bubbles.template"},
        {"name": "Canvas", "parts": ["engine.Canvas", "QvTool.UIPopupWindowCtrl"], "children": [
            {"name": "Letter", "active": false, "parts": ["QvTool.UIPopupWindowPanel"]},
            {"name": "Display", "parts": ["engine.UIRect", "UIGameElement"], "children": [
                {"name": "Free view",
                 "parts": [{"engine.UIRect": {"size": [1720, 880]}},
                           {"GameFlow.FreeView": {"covers": ["Buttons", "Arrow"]}},
                           {"GameFlow.WayToCalls": {"arrow": "Arrow", "direction": "Direction", "guide": "popups/hint-camera.template"}}],
                 "children": [{"name": "Arrow", "active": false, "parts": [{"engine.UIRect": {"size": [100, 100]}}], "children": [{"name": "Direction"}]}]}]},
            {"name": "Buttons", "parts": [{"engine.UIRect": {"anchors": [0, 1], "pivot": [0, 1], "size": [180, 420]}}]},
            {"from": "popups/hints", "active": false},
            {"name": "Slot", "parts": ["engine.UIRect", "UIItem"]}]}])"};
    Object& arrow = stage["Arrow"];

    Calling() { UIGameElement::Show(); }

    void Put(const char* thing, float x) {
        stage[thing].SetPosition({x, 0});
        stage[thing].SetActive(true);
    }
    void Wish(const char* whose, const char* tip = "pazi") {
        BubbleManager::ShowBubble(stage[whose], tip);
        stage.Step(0.01f);  // it is where it belongs
    }
    /// The rake lies in a jar that opens with the last of so many touches. One is done.
    void Cover(int touches) {
        Put("Jar", 3);
        auto& cover = stage["Jar"].Add<CountItem>();
        cover.key = "S_SeedJar";
        cover.maxCount = touches;
        // One touch opens a cover of one, while a cover of two stays closed.
        cover.OnCountAdd();
    }
    void Own(const char* item) { GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo(item), false); }
    void LookAt(float x) {
        stage["Camera"].SetPosition({x, 0, -10});
        stage.Step(1, 3);
    }
    int Angle() { return int(std::lround(stage["Direction"].LocalAngles().z)); }
};

TEST(Calls, HelpComesToWhoeverSearchesForLong) {
    const struct {
        const char* what;
        std::function<void(Calling&)> begin;
        int arrow, glint;  // after so many seconds; 0: never
        float place = 0;   // where it glints
    } cases[] = {
        {"an unseen wish", [](auto& v) { v.Put("Farmer", 20), v.Wish("Farmer"); }, 30, 0},
        {"a seen one", [](auto& v) { v.Put("Farmer", 20), v.Wish("Farmer"), v.LookAt(20), v.LookAt(0); }, 0, 0},
        {"an unseen token", [](auto& v) { v.Put("Token", 20); }, 30, 0},
        {"a seen one that alone is left", [](auto& v) { v.Put("Token", 20), v.LookAt(20), v.LookAt(0); }, 30, 0},
        {"one while somebody wishes here", [](auto& v) { v.Put("Token", 20), v.Wish("Farmer"); }, 90, 0},
        {"whoever wishes for what he has, here", [](auto& v) { v.Own("Rake"), v.Wish("Gardener's voice"); }, 0, 45},
        {"and elsewhere",
         [](auto& v) { v.Put("Gardener", 20), v.Own("Rake"), v.Wish("Gardener's voice"), v.LookAt(20), v.LookAt(0); },
         90, 0},
        {"what is wished for, here", [](auto& v) { v.Put("Jar", 3), v.Put("Rake", 4), v.Wish("Gardener's voice"); }, 0,
         90, 4},
        {"in a closed cover",
         [](auto& v) {
             // The rake is switched off inside a visible jar, so the jar's place, 3, has to glint
             // instead of its own.
             v.Put("Rake", 4), v.Put("Jar", 3), v.stage["Rake"].SetActive(false), v.Wish("Gardener's voice");
         },
         0, 90, 3},
        {"in an open one", [](auto& v) { v.Cover(1), v.Wish("Gardener's voice"); }, 0, 20, 3},
        {"in one that has only stirred", [](auto& v) { v.Cover(2), v.Wish("Gardener's voice"); }, 0, 90, 3},
        {"where it is touched, not at its foot",
         [](auto& v) {
             v.Put("Jar", 3), v.stage["Rake"].SetActive(false), v.Wish("Gardener's voice");
             // The collider lies 2 to the right of the jar: 3 + 2 = 5 is where it glints.
             v.stage["Jar"].template Add<engine::BoxCollider>().offset = {2, 0};
         },
         0, 90, 5},
        {"and elsewhere", [](auto& v) { v.Put("Jar", 20), v.Put("Rake", 20), v.Wish("Gardener's voice"); }, 150, 0},
        {"or not there yet", [](auto& v) { v.stage["Rake"].SetActive(true), v.Wish("Gardener's voice"); }, 0, 0},
        {"a step here", [](auto& v) { v.Put("Step", 3); }, 0, 90, 3},
        {"and elsewhere", [](auto& v) { v.Put("Step", 20); }, 150, 0},
        {"anything elsewhere, while somebody here wishes for what he has",
         [](auto& v) { v.Put("Step", 20), v.Put("Token", 20), v.Own("Rake"), v.Wish("Gardener's voice"); }, 0, 45},
        {"a side story here", [](auto& v) { v.Own("Rake"), v.Wish("Gardener's voice", "SS_Mooli"); }, 0, 45},
        {"and elsewhere",
         [](auto& v) {
             v.Put("Gardener", 20), v.Put("Jar", 20), v.Put("Rake", 20), v.Wish("Gardener's voice", "SS_Mooli");
         },
         0, 0},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        Calling village;
        one.begin(village);
        // LookAt has already spent three seconds or more in some cases. This sets the clock back,
        // so that the limits count from the loop's start.
        auto& clock = village.stage["Slot"].Add<GameFlow::Calls>();  // a step begins and ends
        engine::world.Destroy(clock);
        int arrow = 0, glint = 0;
        // 175 is beyond the latest limit, 150. second is still 29 when 30 seconds have passed,
        // which the tolerance of 1 allows for.
        for (int second = 0; second < 175; second++) {
            village.stage.Step(1);
            auto guide = engine::world.FindObject("Hinted place");
            if (!arrow && village.arrow.Active()) arrow = second;
            if (glint || !guide) continue;
            glint = second;
            EXPECT_NEAR(guide->Position().x, one.place, 1);
        }
        EXPECT_NEAR(arrow, one.arrow, 1);
        EXPECT_NEAR(glint, one.glint, 1);
    }
}

TEST(Calls, TheArrowLeadsThere) {
    Calling village;
    village.Put("Token", 20);
    village.stage.Step(1, 33);
    ASSERT_TRUE(village.arrow.Active());
    // The arrow is 100 wide, so its centre stays 50 from the edge: 1920 - 50 = 1870. The token
    // lies at height 0, which is the middle, 540.
    EXPECT_EQ(village.arrow.Position().xy(), engine::Vec2(1870, 540)) << "at the very edge";
    EXPECT_EQ(village.Angle(), 0);
    auto& player = village.stage["Camera"].Add<RTS_Camera>();
    player.SetEnabled(false);
    // The curve falls to 0 at 0.05 of the window, and 0.05 * 1920 = 96 is the strip that the arrow
    // has to leave free.
    player.mouseCurve = engine::Curve{{{0, 8}, {0.05f, 0}}};
    village.stage.Step(1);
    EXPECT_NEAR(village.arrow.Position().x, 1870 - 96, 1)
        << "but not in the strip where a resting mouse moves the view";
    engine::world.Destroy(player);

    village.stage["Token"].SetPosition({-20, 4});
    village.stage.Step(1);
    EXPECT_NEAR(village.arrow.Position().x, 50, 1);
    // Heights count upward. The buttons hang from the top and are 420 high, so the arrow's centre
    // may be at most at 1080 - 420 - 50 = 610.
    EXPECT_LE(village.arrow.Position().y, 1080 - 420 - 50) << "not on the buttons";

    village.stage.Get<GameFlow::WayToCalls>("Free view").Go();
    EXPECT_EQ(village.stage["Hinted place"].Position().x, -20);
    EXPECT_EQ(village.stage.Get<engine::Machine>("Hinted place").ActiveState(), "Begin");
    village.LookAt(-18);
    EXPECT_FALSE(village.arrow.Active()) << "it is in sight";
}

TEST(Calls, TheArrowCoversNothingThatItLeadsTo) {
    Calling village;
    village.Put("Token", 20);
    village.stage.Step(1, 33);
    ASSERT_TRUE(village.arrow.Active());
    // The token goes exactly beneath the arrow; the depth of 10 is the way from the camera at z
    // -10 to the scene at 0.
    village.stage["Token"].SetPosition(engine::Camera::Main()->ToScene(village.arrow.Position().xy(), 10));
    village.stage.Step(1);
    EXPECT_FALSE(village.arrow.Active());
}

TEST(Calls, NoArrowDisturbsWhoeverIsBusy) {
    Calling village;
    village.Put("Gardener", 20);
    village.Wish("Gardener's voice");
    village.Own("Rake");
    village.stage.Step(1, 33);
    ASSERT_TRUE(village.arrow.Active());

    auto mouse = village.stage.Mouse();
    mouse.Press({400, 400});
    // Held somewhere else, the mouse keeps the arrow away through all of the 100 seconds. The
    // waiting isn't lost, for a second after the release it is back.
    village.stage.Step(1, 100);
    EXPECT_FALSE(village.arrow.Active());
    mouse.Release();
    village.stage.Step(1);
    EXPECT_TRUE(village.arrow.Active());
    mouse.Press(village.arrow.Position().xy());
    village.stage.Step(1);
    EXPECT_TRUE(village.arrow.Active()) << "it can be tapped";
    mouse.Release();

    auto& item = village.stage.Get<UIItem>("Slot");
    for (auto* id : {"Egg", "Rake"}) {
        item.model = StaticCollection::GetModel(id);
        // The model has to be set before the item is taken in hand. The Gardener wants the Rake,
        // so with the Egg the arrow goes.
        GameInput::Hand::Take(item, {});
        village.stage.Step(1);
        EXPECT_EQ(village.arrow.Active(), item.model->templateID == "Rake") << "it leads to whoever wants it";
        GameInput::Hand::Empty();
    }
}

TEST(Calls, TheClockBeginsAnewWithEachStepAndRestsWithoutTheDisplay) {
    Calling village;
    village.Put("Token", 20);
    village.stage.Step(1, 28);
    village.Own("Egg");
    // 28 + 28 seconds are more than 30, but the Egg came in between. The 60 seconds without the
    // display don't count either, so the last 4 complete 28 + 4 = 32.
    village.stage.Step(1, 28);
    EXPECT_FALSE(village.arrow.Active());
    UIGameElement::Hide();  // as a window does
    village.stage.Step(1, 60);
    EXPECT_FALSE(village.arrow.Active());
    UIGameElement::Show();
    village.stage.Step(1, 4);
    EXPECT_TRUE(village.arrow.Active());
}

TEST(Calls, TheClockBeginsAnewWithAHintAndHurriesForWhoeverWaitsForOthers) {
    Calling village;
    village.Own("Rake");
    village.Wish("Gardener's voice");
    GameFlow::HintManager::LoginHint("SP005");
    auto glints = [] { return bool(engine::world.FindObject("Hinted place")); };
    // 40 is short of the 45 after which the Gardener would glint. Reading the hint sets the clock
    // back, so the second 40 don't reach it either; Hurry then does it within a second.
    village.stage.Step(1, 40);
    village.stage["Hint panel"].SetActive(true);
    village.stage.Step(1);
    village.stage["Hint panel"].SetActive(false);
    village.stage.Step(1, 40);
    EXPECT_FALSE(glints()) << "he has just read what to do";
    village.stage.Get<GameFlow::WayToCalls>("Free view").Hurry();
    village.stage.Step(1);
    EXPECT_TRUE(glints());
}

/// Also by whoever has searched for long. Behind a window nothing is in sight.
TEST(Calls, WhatIsUncoveredHasTimeToBeSeen) {
    Calling village;
    village.Wish("Gardener's voice");
    village.stage.Step(1, 100);
    village.Cover(1);
    // An uncovered thing glints after 20 seconds in sight, even if the search has lasted 100. 10 +
    // 5 are too few, as the 30 behind the window don't count; 10 more make 25.
    village.stage.Step(1, 10);
    QvTool::UIPopupWindowCtrl::OpenDialogByWindow(village.stage["Letter"]);
    village.stage.Step(1, 30);
    QvTool::UIPopupWindowCtrl::HideCurrent();
    village.stage.Step(1, 5);
    EXPECT_FALSE(engine::world.FindObject("Hinted place"));
    village.stage.Step(1, 10);
    EXPECT_TRUE(engine::world.FindObject("Hinted place"));
}

TEST(Calls, PlacesGlintOneAfterAnother) {
    Calling village;
    village.Put("Step", 3);
    village.Put("Jar", -3);
    village.Put("Rake", -3);
    village.Wish("Gardener's voice");
    village.stage.Step(1, 93);
    // A set, because either place may be the first. 93 is just past the limit of 90, and 20
    // seconds later the other must have its turn.
    std::set<int> places;
    for (int i = 0; i < 2; i++) {
        places.insert(int(village.stage["Hinted place"].Position().x));
        village.stage.Step(1, 20);
    }
    EXPECT_EQ(places, (std::set{-3, 3}));
}

TEST(Calls, APlaceGlintsNoLongerOnceSomethingIsDone) {
    Calling village;
    village.Put("Step", 3);
    village.stage.Step(1, 92);
    auto& glint = village.stage.Get<engine::Particles>("Glints there");
    ASSERT_TRUE(glint.IsEmitting());
    village.Own("Egg");
    village.stage.Step(0.01f);
    EXPECT_FALSE(glint.IsEmitting());
}

TEST(Calls, NoWishHangsBehindTheButtons) {
    Calling village;
    auto& stage = village.stage;
    stage["Farmer"].SetPosition({-7.5f, 3});  // 30 pixels beside the buttons
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    stage.Step(0.05f, 40);
    // The paper's left edge in pixels: 9.6 moves the zero from the middle of the window to its
    // left side, and a unit is 100 pixels. So -7.8 gives 180, the buttons' right edge.
    auto leftEdge = [&] {
        auto& paper = *BubbleManager::Wishes().front()->Parent();
        float edge = paper.ToScene({paper.Get<engine::SpriteRenderer>()->LocalBounds().Low(), 0}).x;
        return (edge + 9.6f) * 100;
    };
    EXPECT_NEAR(leftEdge(), 180, 8);
    stage["Farmer"].SetPosition({-7.5f, -3});
    stage.Step(0.05f, 40);
    EXPECT_LT(leftEdge(), 150) << "nothing is in its way there";
    stage["Farmer"].SetPosition({-9, 3});
    stage.Step(0.05f, 40);
    EXPECT_NEAR(leftEdge(), 180, 8) << "he stands behind them himself";
    // The paper is pushed aside, but the tail's end must stay within a tenth of a unit, 10 pixels,
    // of the Farmer.
    auto tip = BubbleManager::Wishes().front()->Parent()->Child("Tail")->ToScene({0, -1, 0});
    EXPECT_LT(Length(tip - stage["Farmer"].Position()), 0.1f) << "it still points at him";
}

TEST(Calls, NoWishHangsBehindTheArrow) {
    Calling village;
    auto& stage = village.stage;
    stage["Farmer"].SetPosition({7.7f, -1});
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    village.Put("Token", 20);
    // While the Farmer wishes in sight, the token's arrow comes only after 90 seconds. The 2
    // seconds in short frames then let the bubble move out of its way.
    stage.Step(1, 93);
    stage.Step(0.05f, 40);
    ASSERT_TRUE(village.arrow.Active());
    auto& paper = *BubbleManager::Wishes().front()->Parent();
    auto bounds = paper.Get<engine::SpriteRenderer>()->LocalBounds();
    // The arrow lives in pixels from a corner, the paper in units from the middle: (1870, 540)
    // becomes (9.1, 0), and then a point of the paper's own space.
    auto at = paper.ToLocal((village.arrow.Position() - engine::Vec3{960, 540, 0}) * 0.01f).xy();
    EXPECT_FALSE(bounds.Contains(at));
}

TEST(Calls, NoWishIsCutOffByTheWindow) {
    Calling village;
    auto& stage = village.stage;
    stage["Farmer"].SetPosition({0, 5});  // 40 pixels below the upper edge
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    stage.Step(0.05f, 40);
    auto& paper = *BubbleManager::Wishes().front()->Parent();
    auto bounds = paper.Get<engine::SpriteRenderer>()->LocalBounds();
    // 5.4 is the upper edge of the view. With the Farmer at 5 the paper has no room above him and
    // has to hang to his right, no further left than -0.1.
    EXPECT_LT(paper.ToScene({bounds.High(), 0}).y, 5.4f);
    EXPECT_GT(paper.ToScene({bounds.Low(), 0}).x, -0.1f) << "beside him";
}
