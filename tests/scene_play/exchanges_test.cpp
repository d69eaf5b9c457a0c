/*
 * Checks what changes hands when somebody pays with collected items, and what the scene then shows
 * of the stock. A Stage is built from JSON, items go in and out through ItemManager, and results
 * are read from CollectionData and from which objects are active. The same bargain is struck by a
 * thing in the world and by a canvas button; item views and a row of tokens follow the same stock.
 */
#include "scene_play/exchanges.h"

#include "scene_play/season_tokens.h"
#include "tests/stage.h"

using GameFlow::ItemManager;

/// Somebody who gives a radish for two bags of seeds, and a window that does the same.
struct Market : testing::Test {
    // Builds one entry for a parts list, keyed by the type. A comma follows the fields, so they
    // must not be empty. A refusal switches "No" on, a success "Done"; both start inactive in the
    // stage, which makes them a record of what ran.
    static std::string With(const std::string& type, const std::string& fields) {
        return "{\"" + type + R"(": {)" + fields + R"(, "script": {
            "conditionItems": [{"count": 2, "itemInfo": {"collectionId": "Seed"}}],
            "targetItems": [{"itemInfo": {"collectionId": "Mooli"}}],
            "onCantExchange": [{"on": "No", "call": "SetActive", "with": [true]}]},
            "eventOnExchanged": [{"on": "Done", "call": "SetActive", "with": [true]}]}})";
    }
    Stage stage{R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]},
        {"name": "No", "active": false}, {"name": "Done", "active": false},
        {"name": "Boy", "parts": ["engine.BoxCollider", )" +
                With("TapExchangeItem", R"("disableOnExchanged": true)") + R"(]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Deal", "parts": ["engine.Image", )" +
                With("UIBtnExchangeItem", R"("efGray": "Deal")") + "]}]}]"};

    Market() { stage.Step(); }
    void Give(const std::string& item, int count = 1) {
        ItemManager::instance()->AddCollectItem(ItemInfo(item), false, count);
    }
    int Owned(const std::string& item) { return CollectionData::instance().GetItemCount(item); }
};

TEST_F(Market, GivesOneThingForTwo) {
    auto& boy = stage.Get<TapExchangeItem>("Boy");
    Give("Seed");
    // One Seed is short of the price of 2, so this click takes nothing. Two more make 3, and the
    // next click leaves 3 - 2 = 1.
    boy.InternalClick();
    EXPECT_TRUE(stage["No"].Active() && Owned("Seed") == 1);
    Give("Seed", 2);
    boy.InternalClick();
    EXPECT_TRUE(Owned("Seed") == 1 && Owned("Mooli") == 1 && stage["Done"].Active());
    EXPECT_FALSE(boy.Enabled());
    // No step lies between Give and the click, so Seed and Mooli are collected in the same frame
    // and the later one must be remembered.
    EXPECT_EQ(ItemManager::LastFrameCollectItem->itemId(), "Mooli");  // the one sound of that frame
}

TEST_F(Market, LightsItsButtonForWhoCanPay) {
    auto& deal = stage.Get<UIBtnExchangeItem>("Deal");
    auto& picture = stage.Get<engine::Image>("Deal");
    EXPECT_TRUE(picture.greyed);
    Give("Seed", 5);
    EXPECT_FALSE(picture.greyed);
    // Two clicks without a step between them strike one bargain: 5 - 2 = 3 Seed are left, not 1.
    deal.DoClickEvent();
    deal.DoClickEvent();
    EXPECT_TRUE(Owned("Seed") == 3 && Owned("Mooli") == 1);
    stage["Deal"].SetActive(false);
    stage["Deal"].SetActive(true);
    EXPECT_FALSE(picture.greyed);
    // Two uses bring 3 Seed down to 1, below the price, and the button must turn grey without a
    // step.
    ItemManager::instance()->UseItem(ItemInfo("Seed"), false);
    ItemManager::instance()->UseItem(ItemInfo("Seed"), false);
    EXPECT_TRUE(picture.greyed);
}

TEST(ItemViews, FollowWhatWasFoundAndUsed) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]},
        {"name": "Views", "parts": [
            {"GameFlow.Item_CollectedViewer": {"iteminfo": {"collectionId": "Shiitake"}, "useCount": 2, "goTarget": "Two", "offGoTarget": "Fewer"}},
            {"GameFlow.Item_CollectedViewer": {"iteminfo": {"useModelId": false, "mId": "Shiitake01", "collectionId": "Shiitake"}, "goTarget": "The first"}},
            {"Item_UsedView": {"iteminfo": {"collectionId": "Shiitake"}, "goTarget": "Eaten"}},
            {"GameFlow.Item_LaidView": {"iteminfo": {"collectionId": "Shiitake"}, "goTarget": "In the pot", "offGoTarget": "Pot is empty"}}]},
        {"name": "Two"}, {"name": "Fewer", "active": false}, {"name": "The first"}, {"name": "Eaten"}, {"name": "In the pot"}, {"name": "Pot is empty"}])");
    stage.Step();
    // Joins the names of the active objects in a fixed order, so one comparison covers both what
    // is on and what is off. The pot's two objects are checked apart.
    auto shown = [&] {
        std::string all;
        for (auto* name : {"Two", "Fewer", "The first", "Eaten"})
            if (stage[name].Active()) all += name + std::string(". ");
        return all;
    };
    ItemInfo mushroom("Shiitake");
    mushroom.useModelId = false;
    EXPECT_EQ(shown(), "Fewer. ");
    struct {
        // The first mushroom is one of two and has the wrong mark for "The first"; the second
        // satisfies both views. The use adds "Eaten" and takes nothing away.
        const char* mark;
        bool isUse;
        const char* shown;
    } steps[] = {{"Shiitake02", false, "Fewer. "},
                 {"Shiitake01", false, "Two. The first. "},
                 {"Soup", true, "Two. The first. Eaten. "}};
    for (auto& step : steps) {
        mushroom.mId = step.mark;
        step.isUse ? ItemManager::instance()->UseItem(mushroom, false)
                   : ItemManager::instance()->AddCollectItem(mushroom, false);
        EXPECT_EQ(shown(), step.shown) << step.mark;
        // Of the three steps just the use lays something in the pot, so isUse doubles as the
        // expected value.
        EXPECT_EQ(stage["In the pot"].Active(), step.isUse);
        EXPECT_EQ(stage["Pot is empty"].Active(), !step.isUse);
    }
    ItemManager::instance()->RecoverUsedItem(mushroom);
    EXPECT_TRUE(stage["Pot is empty"].Active() && !stage["In the pot"].Active());
}

TEST(SeasonTokens, ShowWhichWereFound) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Frame", "parts": ["engine.Image", "QvTool.QvFollowPos"]},
            {"name": "Row", "parts": ["engine.UIRect", "engine.LinearLayout", {"GameFlow.UITokensShower": {"tOnSelected": "Frame"}}],
             "children": [{"from": "item_room/token-place", "places": [[0, 0], [0, 0], [0, 0], [0, 0], [0, 0], [0, 0]]}]}]}])");
    auto& row = stage.Get<GameFlow::UITokensShower>("Row");
    EXPECT_EQ(row.GetCanClickCount(), 1);
    stage.Step();
    auto& places = stage["Row"].Children();
    int found = 0;
    for (auto* token : {"YaToken", "WaterToken", "FlashToken", "LeafToken", "FlowerToken", "FriendshipToken"}) {
        // The place is looked at before and after its token is added, so found may be raised only
        // in the second check. The count is then one more than found, up to 6: the first token
        // gives 2, the fifth and sixth both give 6.
        EXPECT_FALSE(places[std::size_t(found)]->Child("Token")->Active());
        ItemManager::instance()->AddCollectItem(ItemInfo(token), false);
        EXPECT_TRUE(places[std::size_t(found++)]->Child("Token")->Active());
        EXPECT_EQ(row.GetCanClickCount(), std::min(found + 1, 6));
    }
    row.SetSelected(3);
    EXPECT_EQ(stage["Frame"].Position(), places[3]->Position());
    // The places are 0 to 5, so 6 selects none and the frame must vanish.
    row.SetSelected(6);
    EXPECT_FALSE(stage["Frame"].Active());
}
