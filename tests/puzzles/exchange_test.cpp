/*
 * Plays one trade with the crow twice, first without the goods and then with them, and reads the
 * outcome from the shared CollectionData. The helper open() clicks the crow, waits a second and
 * writes down what is asked, so that two visits can be compared as text. The steps build on each
 * other: the refused click comes before the goods are added, and the letter is opened while the
 * trade is still closing.
 */
#include "puzzles/exchange.h"

#include "engine/data/assets.h"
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
    // Gives exactly the counts asked for, so that a trade which takes its price leaves none over,
    // as the check for F_Apple expects.
    for (auto& item : wanted)
        for (int i = 0; i < item.count; i++) data.AddItem(item.itemInfo.collectionId);
    EXPECT_EQ(open(), asked);
    EXPECT_FALSE(UIExchangePanel::instance()->selectionTarget->efGray->greyed);
    UIExchangePanel::instance()->selectionTarget->DoClickEvent();
    EXPECT_EQ(data.GetItemCount("F_Shizi"), 1);
    EXPECT_EQ(data.GetItemCount("F_Apple"), 0);
    auto letter = QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate("popups/moonrise.template"));
    stage.Step(0.25f, 12);
    EXPECT_TRUE(letter->IsOn()) << "the trade closes its own window";
    EXPECT_FALSE(UIExchangePanel::instance()->IsOn());
    QvTool::UIPopupWindowCtrl::HideCurrent();
    stage.Step(0.25f, 4);
    open();  // the crow may have another one
    stage.Step(0.25f, 4);
    EXPECT_TRUE(UIExchangePanel::instance()->object().ActiveInScene());
}
