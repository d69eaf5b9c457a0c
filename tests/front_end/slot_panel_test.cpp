/*
 * Clicks slots that load a stored preset and follows the result into the texts and the store, then
 * clicks a slot without a preset and checks that the player's progress survives.
 */
#include "engine/data/store.h"
#include "engine/text/text.h"
#include "engine/ui/ui_rect.h"
#include "progress/collection_data.h"
#include "tests/stage.h"
#include "tool_core/records/saved_record.h"

using engine::store;

TEST(SlotPanel, LoadsAPresetByAClick) {
    Stage stage("ToolRoom");
    stage.Step();
    // The press and the release each get a step of their own, so that the button is seen going
    // down and then up.
    auto click = [&](int button) {
        stage.Mouse().Press(stage["Slot"].Position().xy(), button);
        stage.Step();
        stage.Mouse().Release(button);
        stage.Step();
    };
    auto words = [&](const char* name) { return stage.Get<engine::Text>(name).text; };
    EXPECT_TRUE(words("A full basket").starts_with("5\nA full basket\n"));
    // Button 1 must load nothing: the garden still shows its empty record. Button 0 then loads the
    // slot.
    click(1);
    EXPECT_EQ(words("Garden"), "Nobody: 0 eggs");
    click(0);
    EXPECT_EQ(words("Load line"), "Slot 5 load Success!");
    EXPECT_EQ(words("Garden"), "Lily: 50 eggs");
    store.Forget();  // what the next start of the program would find
    EXPECT_EQ(store.GetText("DemoData"), R"({"Score":"50", "Name":"Lily"})");
}

/// A view that was never filled has nothing to put in place of the player's progress.
TEST(SlotPanel, KeepsAllProgressWhenAnEmptySlotIsClicked) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Nothing", "parts": ["engine.Image", "QvTool.LocalDataSlot"]}]}])");
    auto& progress = CollectionData::instance();
    // Marked and saved first, so that the click has something to lose.
    progress.MarkItem("Bell", 1);
    progress.SaveData();
    stage.Step();
    stage.Click(stage["Nothing"]);
    EXPECT_TRUE(progress.IsMarkedItem("Bell"));
}
