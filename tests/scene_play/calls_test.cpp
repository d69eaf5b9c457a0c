#include "scene_play/calls.h"

#include "engine/machine/machine.h"
#include "engine/render/sprite_renderer.h"
#include "scene_play/bubbles.h"
#include "scene_play/hints.h"
#include "tests/stage.h"

/// A village wider than the window, seen at 100 pixels a unit.
struct Calling : testing::Test {
    Stage stage{R"([
        {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}]},
        {"name": "Token", "active": false, "at": [20, 0], "parts": ["GameFlow.Calls"]},
        {"name": "Farmer", "at": [0, -15]},
        {"name": "Gardener", "parts": ["engine.BoxCollider", {"Flow_OnDropItem": {"iteminfo": {"collectionId": "Rake"}}}], "children": [{"name": "Gardener's voice"}]},
        {"name": "Rake", "active": false, "at": [3, 1], "parts": ["engine.BoxCollider", {"Flow_CollectItem": {"iteminfo": {"collectionId": "Rake"}}}]},
        {"name": "Story", "parts": ["GameFlow.ItemManager", "QvTool.SoundManager", "GameFlow.HintManager"]},
        {"name": "Bubbles", "from": "templates/bubbles.template"},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Free view",
             "parts": [{"engine.UIRect": {"anchors": [0, 0, 1, 1], "size": [-200, -200]}},
                       {"GameFlow.WayToCalls": {"view": "Free view", "covers": ["Buttons"], "arrow": "Arrow", "guide": "popups/hint-camera.template"}}],
             "children": [{"name": "Arrow", "active": false, "parts": ["engine.UIRect"]}]},
            {"name": "Buttons", "parts": [{"engine.UIRect": {"anchors": [0, 1], "pivot": [0, 1], "size": [180, 420]}}]}]}])"};
    Object& arrow = stage["Arrow"];
};

TEST_F(Calling, FromOutOfSightLeadsThere) {
    stage.Step(1, 12);
    EXPECT_FALSE(arrow.Active()) << "nothing calls";
    stage["Token"].SetActive(true);
    stage.Step(1, 7);
    EXPECT_FALSE(arrow.Active());
    stage.Step(1, 2);
    ASSERT_TRUE(arrow.Active());
    EXPECT_GT(arrow.Position().x, 1500);
    EXPECT_EQ(arrow.LocalAngles().z, 0);

    stage.Get<GameFlow::WayToCalls>("Free view").Go();
    EXPECT_EQ(stage["Hinted place"].Position().x, 20);
    EXPECT_EQ(stage.Get<engine::Machine>("Hinted place").ActiveState(), "Begin");
    stage["Camera"].SetPosition({18, 0, -10});
    stage.Step(1);
    EXPECT_FALSE(arrow.Active()) << "it is in sight";
}

TEST_F(Calling, WishesOfTheStoryDoSideStoriesDont) {
    BubbleManager::ShowBubble(stage["Farmer"], "SS_Mooli");
    stage.Step(1, 12);
    EXPECT_FALSE(arrow.Active());
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    stage.Step(1, 12);
    EXPECT_TRUE(arrow.Active());
    EXPECT_NEAR(arrow.LocalAngles().z, 270, 3);
}

TEST_F(Calling, NobodyIsLedPastWhatSomebodyWishesFor) {
    stage["Rake"].SetActive(true);
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    GameFlow::HintManager::LoginHint("SP002");
    stage.Step(1, 12);
    EXPECT_FALSE(arrow.Active());
    stage.Step(1, 10);
    EXPECT_FALSE(arrow.Active());
    EXPECT_EQ(stage["Hinted place"].Position().x, 3) << "it glints";

    stage["Token"].SetActive(true);
    stage.Step(1, 20);
    EXPECT_TRUE(arrow.Active()) << "to something else, for whoever leaves it alone";
    stage["Token"].SetActive(false);

    stage.Get<Flow_CollectItem>("Rake").Collect();
    stage.Step(1, 10);
    EXPECT_TRUE(arrow.Active()) << "to whoever wishes for it";
}

TEST_F(Calling, WhatIsMissingElsewhereAfterALongSearch) {
    stage["Farmer"].SetPosition({0, 0});
    stage["Rake"].SetPosition({-20, 0});
    stage["Rake"].SetActive(true);
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    GameFlow::HintManager::LoginHint("SP002");
    stage.Step(1, 12);
    EXPECT_FALSE(arrow.Active()) << "his wish is in sight";
    stage.Step(1, 10);
    ASSERT_TRUE(arrow.Active());
    EXPECT_NEAR(std::abs(arrow.LocalAngles().z), 180, 3);

    stage["Token"].SetPosition({4, 0});
    stage["Token"].SetActive(true);
    stage.Step(1, 2);
    EXPECT_FALSE(arrow.Active()) << "there is something to do where he looks";
}

TEST_F(Calling, WhatCanBeDoneElsewhereThoughAWishIsInSight) {
    stage["Farmer"].SetPosition({0, 0});
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    stage["Token"].SetActive(true);
    stage.Step(1, 12);
    EXPECT_FALSE(arrow.Active());
    stage.Step(1, 10);
    ASSERT_TRUE(arrow.Active());
    EXPECT_NEAR(arrow.LocalAngles().z, 0, 3);
}

TEST_F(Calling, WhoeverWishesForWhatThePlayerHas) {
    stage["Token"].SetActive(true);
    BubbleManager::ShowBubble(stage["Gardener's voice"], "pazi");
    GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo("Rake"), false);
    stage.Step(1, 23);
    EXPECT_FALSE(arrow.Active()) << "nothing leads away from him";
    EXPECT_NEAR(stage["Hinted place"].Position().x, 0, 2) << "his wish glints";
}

TEST_F(Calling, WhatASideStoryAsksForGlintsBesideTheArrow) {
    stage["Rake"].SetActive(true);
    stage["Token"].SetActive(true);
    BubbleManager::ShowBubble(stage["Gardener's voice"], "SS_Mooli");
    stage.Step(1, 20);
    EXPECT_TRUE(arrow.Active());
    EXPECT_EQ(stage["Hinted place"].Position().x, 3);
}

TEST_F(Calling, NoArrowPointsToWhatIsInSight) {
    stage["Token"].SetPosition({-7.6f, 3});  // close to the buttons
    stage["Token"].SetActive(true);
    stage.Step(1, 12);
    EXPECT_FALSE(arrow.Active());
}

TEST_F(Calling, NoWishHangsBehindTheButtons) {
    stage["Farmer"].SetPosition({-9, 3});  // 60 pixels from the window's left edge, beside the buttons
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    stage.Step(0.05f, 40);
    auto leftEdge = [&] {
        auto& paper = *BubbleManager::Wishes().front()->Parent();
        float edge = paper.ToScene({paper.Get<engine::SpriteRenderer>()->LocalBounds().Low(), 0}).x;
        return (edge + 9.6f) * 100;
    };
    EXPECT_NEAR(leftEdge(), 180, 8);
    stage["Farmer"].SetPosition({-9, -3});
    stage.Step(0.05f, 40);
    EXPECT_LT(leftEdge(), 60) << "nothing is in its way there";
}

TEST_F(Calling, NoWishHangsBehindTheArrow) {
    stage["Farmer"].SetPosition({7.7f, -1});
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    stage["Token"].SetActive(true);
    stage.Step(1, 20);
    stage.Step(0.05f, 40);
    ASSERT_TRUE(arrow.Active());
    auto& paper = *BubbleManager::Wishes().front()->Parent();
    auto bounds = paper.Get<engine::SpriteRenderer>()->LocalBounds();
    auto at = paper.ToLocal((arrow.Position() - engine::Vec3{960, 540, 0}) * 0.01f).xy();
    EXPECT_FALSE(bounds.Contains(at));
}

TEST_F(Calling, NoWishIsCutOffByTheWindow) {
    stage["Farmer"].SetPosition({0, 5});  // 40 pixels below the upper edge
    BubbleManager::ShowBubble(stage["Farmer"], "pazi");
    stage.Step(0.05f, 40);
    auto& paper = *BubbleManager::Wishes().front()->Parent();
    auto bounds = paper.Get<engine::SpriteRenderer>()->LocalBounds();
    EXPECT_LT(paper.ToScene({bounds.High(), 0}).y, 5.4f);
    EXPECT_GT(paper.ToScene({bounds.Low(), 0}).x, -0.1f) << "beside him";
}

TEST_F(Calling, WhatIsOpenGlintsAfterALongSearch) {
    stage["Token"].SetPosition({4, 0});
    stage["Token"].SetActive(true);
    stage.Step(1, 23);
    EXPECT_EQ(stage["Hinted place"].Position().x, 4);
}

TEST_F(Calling, FromBehindTheButtonsMovesTheViewOnce) {
    auto& token = stage["Token"];
    token.SetPosition({-9, 3});
    token.SetActive(true);
    stage.Step(0.5f, 12);
    EXPECT_EQ(stage.Get<engine::Machine>("Hinted place").ActiveState(), "Begin");
    auto goal = stage["View of it"].Position();
    EXPECT_LT(goal.x, -0.5f);
    EXPECT_GT(goal.x, -4) << "no further than it must";

    stage["View of it"].SetPosition({});
    stage["Camera"].SetPosition({1, 0, -10});  // he wants to look elsewhere
    stage.Step(0.5f, 12);
    EXPECT_EQ(stage["View of it"].Position().x, 0);
}
