#include "scene_play/calls.h"

#include "engine/machine/machine.h"
#include "scene_play/bubbles.h"
#include "scene_play/hints.h"
#include "tests/stage.h"

/// A village wider than the window, seen at 100 pixels a unit.
struct Calling : testing::Test {
    Stage stage{R"([
        {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}]},
        {"name": "Token", "active": false, "at": [20, 0], "parts": ["GameFlow.Calls"]},
        {"name": "Farmer", "at": [0, -15]},
        {"name": "Rake", "active": false, "at": [3, 1], "parts": ["engine.BoxCollider", {"Flow_CollectItem": {"iteminfo": {"collectionId": "Rake"}}}]},
        {"name": "Story", "parts": ["GameFlow.ItemManager", "QvTool.SoundManager", "GameFlow.HintManager"]},
        {"name": "Bubbles", "from": "templates/bubbles.template"},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Free view",
             "parts": [{"engine.UIRect": {"anchors": [0, 0, 1, 1], "size": [-200, -200]}},
                       {"GameFlow.WayToCalls": {"view": "Free view", "arrow": "Arrow", "guide": "popups/hint-camera.template"}}],
             "children": [{"name": "Arrow", "active": false, "parts": ["engine.UIRect"]}]}]}])"};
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
    stage.Step(1, 6);
    EXPECT_FALSE(arrow.Active());
    EXPECT_EQ(stage["Hinted place"].Position().x, 3) << "it glints";

    stage.Get<Flow_CollectItem>("Rake").Collect();
    stage.Step(1, 10);
    EXPECT_TRUE(arrow.Active()) << "to whoever wishes for it";
}
