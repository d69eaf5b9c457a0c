#include "puzzles/village/catch_item.h"

#include "tests/puzzles/room.h"

/// Nothing has loaded the keys yet: there is only a finger.
TEST(CatchItem, TheBasketWalksToAPress) {
    PuzzleRoom stage{"puzzles/CatchItem"};
    stage.Open("Short game");
    auto& basket = stage["Basket"];
    for (float way : {250.0f, -400.0f}) {
        auto goal = basket.Position().xy() + engine::Vec2{way, 0};
        stage.Touch().Press(goal);
        stage.Step(0.05f, 40);
        stage.Touch().Release(goal);
        EXPECT_NEAR(basket.Position().x, goal.x, 5);
    }
}

TEST(CatchItem, EndsAlsoWithoutAnyTime) {
    PuzzleRoom stage{"puzzles/CatchItem"};
    stage.Open("Short game");
    int score = -1;
    Puzzle::CatchItemCtrl::instance->BeginGame(0, [&](int caught) { score = caught; });
    stage.Step(0.05f, 200);  // what falls already is waited for
    EXPECT_GE(score, 0);
}
