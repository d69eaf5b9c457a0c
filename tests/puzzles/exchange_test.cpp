#include "puzzles/exchange.h"

#include "progress/collection_data.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

TEST(ExchangeWindow, AsksForTheSameUntilTheProgramEnds) {
    PuzzleRoom stage("puzzles/Exchange");
    stage.Step(0.25f, 2);
    auto& data = CollectionData::instance();
    auto open = [&] {
        stage.Get<PuzzleOpener>("Old crow").OnPointerClick();
        stage.Step(0.25f, 4);
        std::string asked;
        for (auto& item : UIExchangePanel::instance()->selectionTarget->script.conditionItems)
            asked += fmt::format("{} {}, ", item.itemInfo.collectionId, item.count);
        return asked;
    };
    auto asked = open();
    auto& button = *UIExchangePanel::instance()->selectionTarget;
    auto& wanted = button.script.conditionItems;
    ASSERT_EQ(wanted.size(), 3u);
    EXPECT_EQ(wanted[2].count, wanted[0].count - 1);
    EXPECT_TRUE(button.efGray->greyed);
    button.DoClickEvent();
    EXPECT_EQ(data.GetItemCount("F_Shizi"), 0);

    UIExchangePanel::instance()->HidePanel();
    stage.Step(0.25f, 4);
    for (auto& item : wanted)
        for (int i = 0; i < item.count; i++) data.AddItem(item.itemInfo.collectionId);
    EXPECT_EQ(open(), asked);
    EXPECT_FALSE(UIExchangePanel::instance()->selectionTarget->efGray->greyed);
    UIExchangePanel::instance()->selectionTarget->DoClickEvent();
    EXPECT_EQ(data.GetItemCount("F_Shizi"), 1);
    EXPECT_EQ(data.GetItemCount("F_Apple"), 0);
    stage.Step(0.25f, 8);
    open();  // the crow may have another one
    stage.Step(0.25f, 4);
    EXPECT_TRUE(UIExchangePanel::instance()->object().ActiveInScene());
}
