/*
 * Checks the memory levels as data, then plays the puzzle through its panel. The level check sums
 * the cards of the listed pictures and returns a message when they don't match the board, an empty
 * string when they do. The tests share MemoryRoom, which opens one level, clicks cards and steps
 * the stage on before anything is read.
 */
#include "puzzles/memory.h"

#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

static const bool UNNAMED = ProveLevels<SObj_MemoryLevel>([](SObj_MemoryLevel& level) -> std::string {
    int cards = 0;
    for (auto& picture : level.list) cards += picture.sumCount();
    return cards == level.SumCount() ? "" : "its cards don't fill the board";
});

/// The room in which pairs are sought.
struct MemoryRoom : testing::Test {
    PuzzleRoom stage{"puzzles/Memory"};
    // Keeps the last number that onSuccess passed, not how often it was called.
    int turned = 0;
    MemoryRoom() {
        stage.Step();
        stage.Open("Twelve cards");
        Panel().onSuccess.Add({}, [this](int pairs) { turned = pairs; });
    }
    static MemoryCtrl& Panel() { return *MemoryCtrl::instance(); }
    static std::vector<Ref<MemoryItem>> Cards(bool sought) {
        auto cards = Panel().poolItem.GetActiveList();
        std::erase_if(cards, [&](auto& card) { return Panel().IsTargetElement(*card) != sought; });
        return cards;
    }
    void Turn(Ref<MemoryItem> one, Ref<MemoryItem> other) {
        one->OnClick();
        stage.Step(0.05f, 3);
        other->OnClick();
        // Forty steps of 0.05 are two seconds, in which a pair is settled before the caller looks
        // at it.
        stage.Step(0.05f, 40);
    }
    static int Open(const std::vector<Ref<MemoryItem>>& cards) {
        return int(std::ranges::count_if(cards, [](auto& card) { return card->isShowImage; }));
    }
};

TEST_F(MemoryRoom, IsWonWithAllPairsOfOnePicture) {
    auto sought = Cards(true), others = Cards(false);
    ASSERT_EQ(sought.size(), 6u);
    auto twin = std::ranges::find_if(
        others, [&](auto& card) { return card != others[0] && card->element == others[0]->element; });
    Turn(others[0], *twin);
    EXPECT_EQ(Open(others), 0);
    sought[0]->OnClick();
    sought[0]->OnClick();
    stage.Step(0.05f, 10);
    sought[1]->OnClick();
    others[0]->OnClick();  // a third one waits
    stage.Step(0.05f, 40);
    EXPECT_EQ(Open(others), 0);
    Turn(sought[2], sought[3]);
    EXPECT_FALSE(Panel().doFinished());
    Turn(sought[4], sought[5]);
    EXPECT_TRUE(Panel().doFinished());
    // One pair of another picture and three sought pairs: 1 + 3 = 4.
    EXPECT_EQ(turned, 4);
}

TEST_F(MemoryRoom, DealsAllCards) {
    // Twelve pairs leave one of 25 places free, eight pairs are more than 4 x 3 places hold, and
    // the last case has no rows at all; every card must still be dealt.
    for (auto [pairs, rows, columes] : {std::array{12, 5, 5}, {8, 4, 3}, {6, 3, 4}, {6, 0, 4}}) {
        auto level = std::make_shared<SObj_MemoryLevel>();
        level->list = {{nullptr, pairs - 2}, {nullptr, 2}};
        level->row = rows, level->colume = columes;
        Panel().LoadConfig(level, {});
        stage.Step();
        EXPECT_EQ(Panel().poolItem.GetActiveList().size(), std::size_t(2 * pairs));
    }
}

TEST_F(MemoryRoom, ForgetsWhatWasOpenWhenItClosed) {
    auto others = Cards(false);
    others[0]->OnClick();
    stage.Step(0.05f, 3);
    others[1]->OnClick();
    stage.Step(0.05f, 6);
    // Only 0.3 seconds after the second click, so the panel closes over a pair that is still being
    // settled.
    Panel().HidePanel();
    stage.Step(0.25f, 4);
    stage.Open("Twelve cards");
    EXPECT_EQ(Open(Panel().poolItem.GetActiveList()), 0);
    auto sought = Cards(true);
    Turn(sought[0], sought[1]);
    EXPECT_EQ(Open(sought), 2);
}
