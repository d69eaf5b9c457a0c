/*
 * Takes items through collecting, using and clearing on a stage without a bar, and checks the
 * event, the counts and the static traces of the last frames, which go out as the stage steps.
 */
#include "scene_play/item_manager.h"

#include "scene_play/flow_manager.h"
#include "tests/stage.h"

using GameFlow::ItemManager;

TEST(Items, AreHeardOfOnce) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]}])");
    auto items = ItemManager::instance();
    EXPECT_EQ(ItemManager::GetTokenRefCollection(0).name, "YaToken");  // the season's: the scene has none
    int collected = 0;
    ItemManager::eventOnCollect.Add({}, [&](auto*, const std::string& mark) { collected += mark == "Seed01"; });
    ItemInfo seed("Seed");
    // This seed goes by a mark of its own, so the listener can tell it from the rake.
    seed.useModelId = false, seed.mId = "Seed01";
    items->AddCollectItem(ItemInfo("Rake"), false);
    EXPECT_TRUE(FlowManager::needSaveScene);  // a gift has no mark, and would be lost
    // Two seeds at once are one event and one mark, but a count of 2.
    items->AddCollectItem(seed, true, 2);
    EXPECT_EQ(collected, 1);
    EXPECT_EQ(CollectionData::instance().GetItemCount("Seed"), 2);
    EXPECT_TRUE(seed.IsReachedCollect(1) && !seed.IsReachedCollect(2));

    items->UseItem("Seed", true);
    EXPECT_TRUE(ItemManager::LastFrameCollectItem && !ItemManager::LastFrameUseItemId.empty());
    stage.Step();
    EXPECT_TRUE(!ItemManager::LastFrameCollectItem && ItemManager::LastFrameUseItemId.empty());  // one sound for both
    stage.Step(0.25f, 8);
    EXPECT_TRUE(ItemManager::HasDropWithLastFrame());
    stage.Step();
    EXPECT_FALSE(ItemManager::HasDropWithLastFrame());

    // The seeds add up: 2 collected, 1 used and 1 given here leave 2 to be discarded. The pancake
    // isn't recorded as discarded.
    for (auto endless : {"Mpancake", "Seed"})
        items->AddCollectItem(ItemInfo(endless), false), items->ClearItem(endless);
    EXPECT_EQ(CollectionData::instance().GetDiscardItemCount("Mpancake"), 0);
    EXPECT_EQ(CollectionData::instance().GetDiscardItemCount("Seed"), 2);
}
