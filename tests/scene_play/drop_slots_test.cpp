/*
 * Checks places that take things the player owns: several of one kind, several in a fixed order,
 * one that can be taken back, and one that opens on a condition. The fixture puts an item into the
 * hand and clicks on a place, which then takes it or refuses it. ItemManager adds items and
 * CollectionData keeps the counts of what is owned and used, so the tests read the result there.
 * The last test does without clicks: items and marks alone set off a composition and an event.
 */
#include "scene_play/drop_sets.h"
#include "scene_play/item_bar.h"
#include "tests/stage.h"

using GameFlow::ItemManager;

/// A shrine with places for what the player owns, seen at 100 pixels a unit.
struct Shrine : testing::Test {
    Stage stage{R"([
        {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]},
        {"name": "Hand", "parts": ["UIItem"]},
        {"name": "Sprout", "active": false},
        {"name": "Earth", "parts": ["engine.BoxCollider", "WrongGift", "GameInput.ClickTriggerButUseItem",
            {"Flow_OnDropItem": {"iteminfo": {"collectionId": "Seed"}, "dropCount": 3, "activeTargetOnFinished": "Sprout"}}]},
        {"name": "Altar", "at": [3, 0], "parts": ["engine.BoxCollider",
            {"Flow_OnDropItems": {"itemInfos": [{"collectionId": "Torch"}, {"collectionId": "Bucket"}]}}]},
        {"name": "Pear", "active": false},
        {"name": "Bowl", "at": [-3, 0], "parts": ["engine.BoxCollider",
            {"GameFlow.Flow_OnDropItem_Plus": {"iteminfo": {"collectionId": "Egg"},
              "otherItems": [{"iteminfo": {"useModelId": false, "mId": "Pear in the bowl", "collectionId": "Pear"}, "activeTargetOnDroped": "Pear"}]}}]},
        {"name": "Gate", "at": [-5, 0], "parts": ["engine.BoxCollider",
            {"GameFlow.Flow_OnDropItem_Condition": {"iteminfo": {"collectionId": "Rake"},
              "conditionInfo": {"isUseItem": true, "itemId": "Seed", "useCount": 3}}}]}])"};

    Shrine() { stage.Step(); }
    void Give(const std::string& item) { ItemManager::instance()->AddCollectItem(ItemInfo(item), false); }
    int Owned(const std::string& item) { return CollectionData::instance().GetItemCount(item); }
    // The places lie 100 pixels a unit from the middle, so x = 3 clicks at 960 + 300 = 1260.
    void Click(float x) {
        stage.Mouse().Press({960 + x * 100, 540});
        stage.Step(0.01f);
        stage.Mouse().Release();
        stage.Step(0.01f);
    }
    // The item goes into the hand without a check that it is owned, so a test can offer what was
    // not given, like the rake below. The hand is emptied afterwards so that a later Click()
    // touches the place with nothing in it.
    void Use(const std::string& item, float x) {
        auto& hand = stage.Get<UIItem>("Hand");
        hand.model = StaticCollection::GetModel(item);
        GameInput::Hand::Take(hand, {});
        Click(x);
        GameInput::Hand::Empty();
    }
};

TEST_F(Shrine, WantsThreeSeeds) {
    // The gate waits until three seeds have been used, and until then its collider is off.
    EXPECT_FALSE(stage.Get<engine::Collider>("Gate").Enabled());
    int refused = 0, tapped = 0;
    stage.Get<GameInput::ClickTriggerButUseItem>("Earth").eventOnClick.Add({}, [&] { tapped++; });
    stage.Get<WrongGift>("Earth").eventOnOffer.Add({}, [&] { refused++; });
    for (int i = 0; i < 3; i++) Give("Seed");
    Use("Rake", 0);
    EXPECT_EQ(Owned("Seed"), 3);
    EXPECT_EQ(tapped, 0) << "whoever has just refused isn't touched as well";
    // Each seed is taken singly, and the sprout has to stay hidden until the third. That one
    // closes the earth and also fulfils the gate's condition of three used seeds.
    for (int left : {2, 1, 0}) {
        EXPECT_FALSE(stage["Sprout"].Active());
        Use("Seed", 0);
        EXPECT_EQ(Owned("Seed"), left);
    }
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(tapped, 0);  // who gives a seed doesn't tap the earth as well
    EXPECT_TRUE(stage["Sprout"].Active());
    EXPECT_FALSE(stage.Get<engine::Collider>("Earth").Enabled());
    EXPECT_TRUE(stage.Get<engine::Collider>("Gate").Enabled());
}

TEST_F(Shrine, WantsThingsInTheirOrder) {
    auto& altar = stage.Get<Flow_OnDropItems>("Altar");
    std::string told;
    altar.eventOnDropFailed.Add({}, [&] { told += "failed "; });
    altar.eventOnDropDone.Add({}, [&] { told += "done "; });
    Give("Torch"), Give("Bucket");

    // The altar wants the torch first, but it takes the bucket all the same and doesn't judge yet.
    Use("Bucket", 3);
    EXPECT_EQ(Owned("Bucket"), 0);
    // An unfinished offering is given back here without a word: told has no "failed" for it.
    altar.OnFirstFrame();  // the scene opens anew
    EXPECT_EQ(Owned("Bucket"), 1);

    // The order is judged once both have been given. Bucket before torch fails, and both come
    // back, which makes 1 + 1 = 2.
    Use("Bucket", 3), Use("Torch", 3);
    EXPECT_EQ(Owned("Bucket") + Owned("Torch"), 2);
    Use("Torch", 3), Use("Bucket", 3);
    EXPECT_EQ(Owned("Bucket") + Owned("Torch"), 0);
    EXPECT_EQ(told, "failed done ");
    EXPECT_FALSE(altar.Enabled());
}

TEST_F(Shrine, GivesBackWhatLiesInTheBowl) {
    Give("Pear"), Give("Egg");
    Use("Pear", -3);
    // The pear is one of otherItems, and dropping it shows the object named as its
    // activeTargetOnDroped.
    EXPECT_TRUE(stage["Pear"].Active());
    EXPECT_EQ(Owned("Pear"), 0);
    Use("Egg", -3);  // it is full
    EXPECT_EQ(Owned("Egg"), 1);
    // A click with an empty hand takes the pear out again, hides it and makes room for the egg.
    Click(-3);
    EXPECT_FALSE(stage["Pear"].Active());
    EXPECT_EQ(Owned("Pear"), 1);

    Use("Egg", -3);
    EXPECT_EQ(Owned("Egg"), 0);
    Click(-3);
    // Even the egg, which the bowl is meant for, can be taken back until SetToFinish() is called.
    EXPECT_EQ(Owned("Egg"), 1);
    stage.Get<GameFlow::Flow_OnDropItem_Plus>("Bowl").SetToFinish();
    Click(-3);
    EXPECT_FALSE(stage.Get<engine::Collider>("Bowl").Enabled());
}

TEST(Composer, MakesOneThingOfSeveral) {
    Stage stage(R"([
        {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]},
        {"name": "Fire", "parts": [{"Flow_AutoComposeItem": {"composeItem": {"collectionId": "FireTorch"},
            "conditionItems": [{"itemId": "Seed", "count": 2}, {"itemId": "Torch"}]}}]},
        {"name": "Lamp", "active": false},
        {"name": "Both", "parts": [{"MultipleOnDropItem": {"usedIDs": ["Left", "Right"], "doneID": "Both",
            "eventOnCompleted": [{"on": "Lamp", "call": "SetActive", "with": [true]}]}}]}])");
    stage.Step();
    auto& data = CollectionData::instance();
    for (auto item : {"Seed", "Torch", "Seed"}) {
        // Asked before each gift, so one seed, or a seed and a torch, must not be enough. The
        // second seed completes the set.
        EXPECT_EQ(data.GetItemCount("FireTorch"), 0);
        ItemManager::instance()->AddCollectItem(ItemInfo(item), false);
    }
    EXPECT_EQ(data.GetItemCount("FireTorch"), 1);
    // Composing uses up what it needs: 2 seeds and 1 torch, as a condition without a count asks
    // for one.
    EXPECT_EQ(data.GetUseItemCount("Seed") + data.GetUseItemCount("Torch"), 3);

    ItemManager::MarkItem("Left");
    EXPECT_FALSE(stage["Lamp"].Active());
    ItemManager::MarkItem("Right");
    // The second mark completes usedIDs, which runs the event and sets doneID as a mark of its
    // own.
    EXPECT_TRUE(stage["Lamp"].Active() && data.IsMarkedItem("Both"));
}
