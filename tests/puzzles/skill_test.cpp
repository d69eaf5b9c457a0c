/*
 * Plays games of skill in simulated time: fishing, standing an egg, archery and catching fruit.
 * Chance and reaction are mostly taken out by writing the decisive state directly, such as the
 * float's position, the egg's angle or the targets' angles, before the check is triggered. Egg and
 * fruit controllers are reached through their instance, so the scene has to be stepped and the
 * game opened first.
 */
#include "puzzles/stand_egg.h"
#include "puzzles/village/archery.h"
#include "puzzles/village/catch_item.h"
#include "puzzles/village/fishing.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

TEST(Fishing, CatchesInTheZoneAndSendsTheFloatPastIt) {
    Stage stage(R"([{"name": "Float"}, {"name": "Left", "at": [-20, 0]}, {"name": "Right", "at": [20, 0]},
        {"name": "Water", "parts": [{"Puzzle.FishingCtrl": {"tMover": "Float", "left": "Left", "right": "Right"}}]}])");
    auto& game = stage.Get<FishingCtrl>("Water");
    // Both ends belong to the zone: exactly -20 and 20 are caught, a tenth further out is not.
    for (auto [x, isCaught] : {std::pair(-20.1f, false), {-20, true}, {0, true}, {20, true}, {20.1f, false}}) {
        stage["Float"].SetPosition({x, 0});
        EXPECT_EQ(game.Check(), isCaught) << x;
        // The move leads away from the side where the float is, so its sign is turned for x > 0.
        // The zone is 40 wide, so a move of at least 60 leaves it on the far side: from -20 to 40
        // or beyond, from 20 to -40 or beyond.
        float way = x > 0 ? -game.GetRandomMoveX() : game.GetRandomMoveX();
        EXPECT_TRUE(way >= 60 && way <= 120) << way;
    }
}

struct EggGame : testing::Test {
    PuzzleRoom stage{"puzzles/StandEgg"};
    StandEggCtrl& panel() { return *StandEggCtrl::instance(); }
    void SetUp() override {
        stage.Step(0.25f, 4);
        stage.Open("Egg");
    }
    void Press(float angle) {
        // A click counts just while isPlaying is set, so the next try is awaited, for 40 steps of
        // 0.125 or 5 seconds at most.
        for (int i = 0; i < 40 && !panel().isPlaying; i++) stage.Step(0.125f);
        panel().egg->SetLocalAngle(angle);
        panel().OnClick();
    }
};

TEST_F(EggGame, TellsHowManyMissesThereWere) {
    panel().range = 1;
    int misses = -1;
    panel().onSuccessed.Add({}, [&](int count) { misses = count; });
    // With a range of 1 the angle has to be measured both ways round: 358 is 2 degrees off and
    // misses, while 359.5 below is half a degree off and stands.
    for (float angle : {1.5f, 358.0f, 90.0f}) Press(angle);
    panel().OnClick();  // nobody waits for this one
    EXPECT_EQ(misses, -1);
    Press(359.5f);
    EXPECT_EQ(misses, 3);
    stage.Keyboard().Press("escape");  // it can't be left now
    for (int i = 0; i < 80 && !stage.Get<TapOpenStandEgg>("Egg").isFinished; i++) stage.Step(0.125f);
    EXPECT_TRUE(stage.Get<TapOpenStandEgg>("Egg").isFinished);
}

/// He presses as soon as he has seen the rays: the quick one at once, the slowest at the fourth try.
TEST(Egg, StandsForEveryHand) {
    // Seconds of reaction and the misses expected before the win. A hand of 0.7 is too late at the
    // first try but in time at the second, so a miss has to make the next try easier.
    for (auto [hand, expected] : {std::pair(0.35f, 0), {0.7f, 1}, {0.9f, 2}, {1.1f, 3}}) {
        // A new room for each hand, so that the misses of the last one don't help the next.
        PuzzleRoom stage{"puzzles/StandEgg"};
        stage.Step(0.25f, 4);
        stage.Open("Egg");
        auto& panel = *StandEggCtrl::instance();
        int misses = -1;
        panel.onSuccessed.Add({}, [&](int count) { misses = count; });
        for (float waited = 0, seen = 0; misses < 0 && waited < 60; waited += 0.02f) {
            stage.Step(0.02f);
            // Once the rays have been seen the time runs on even if they go out: the hand is
            // already on its way. It starts again from 0 after the press.
            seen = seen > 0 || (panel.isPlaying && stage["Glow"].Active()) ? seen + 0.02f : 0;
            if (seen < hand) continue;
            stage.Get<PressTrigger>("Press anywhere").eventOnPressed.Raise();
            seen = 0;
        }
        EXPECT_EQ(misses, expected) << hand;
    }
}

TEST(Archery, ShootsAtThoseThatAreLeft) {
    Stage stage("puzzles/Archery");
    stage.Step(0.25f, 4);
    auto& game = stage.Get<ArcheryCtrl>("Archery");
    auto& start = stage.Get<ArcheryStart>("Archery");
    int finished = 0;
    start.eventOnFinish.Add({}, [&] { finished++; });
    start.Begin();
    // Begun twice in a row, it must still be one game, with three targets and a single finish.
    start.Begin();
    stage.Step(0.125f, 8);
    for (int left = 3; left > 0; left--) {
        EXPECT_EQ(game.listTarget.size(), left);
        for (auto& target : game.listTarget) {  // only the first sight is right
            target->angleSpeed = 0;
            target->curAngle = target == game.listTarget[0] ? 0 : 60;
        }
        // No frame runs between setting the angles and shooting, so the sight is updated by hand.
        // That checkCount equals the targets left shows that those already hit are no longer
        // looked at.
        game.UpdateCrossHair();
        game.Shoot();
        EXPECT_EQ(game.checkCount, left);
        stage.Step(0.125f, 24);
    }
    EXPECT_EQ(finished, 1);
    start.Begin();
    EXPECT_EQ(game.listTarget.size(), 3);
}

TEST(FallingFruit, CanBeCaughtUntilTheLastOneHasFallen) {
    Stage stage("puzzles/CatchItem");
    GameInput::GameInputManager::Load();
    stage.Step(0.25f, 4).Click(stage["Short game"]);
    stage.Step(0.02f, 30);
    auto& game = *CatchItemCtrl::instance;
    EXPECT_TRUE(game.isPlaying);
    // A tenth of a second is left and the ten steps below last 0.2, so the time runs out while the
    // fruit is in the air. The clock shows 0, but the game goes on until it has come down.
    game.curTimeCount = 0.1f;
    game.AddItem(stage["Left branch"]);
    game.lastX = game.Place(stage["Left branch"]).x;
    stage.Step(0.02f, 10);
    EXPECT_TRUE(game.isPlaying);
    EXPECT_EQ(stage["Seconds"].Get<engine::Text>()->text, "0");
    stage.Step(0.02f, 200);
    EXPECT_FALSE(game.isPlaying);
    EXPECT_EQ(game.score, 2);  // with the one that the game begins with
    EXPECT_EQ(engine::physicsSteps, engine::PhysicsSteps::ByScript);
}

TEST(FallingFruit, FallsUprightAgainAfterItHasHitTheRim) {
    Stage stage("puzzles/CatchItem");
    GameInput::GameInputManager::Load();
    stage.Step(0.25f, 4).Click(stage["Long game"]);
    stage.Step(0.02f, 30);
    auto& game = *CatchItemCtrl::instance;
    auto& branch = stage["Left of the crown"];
    // The basket is sent 90 to the side of the fruit's path, so that the fruit meets the rim
    // instead of the middle.
    game.lastX = game.Place(branch).x + 90;
    stage.Step(0.02f, 30);
    game.AddItem(branch);
    Ref fruit = game.curList.back();
    while (fruit->rigid->simulated) stage.Step(0.02f);
    EXPECT_EQ(game.score, 2);
    // The same fruit is used once more, so Begin has to clear the turn that the rim gave it.
    fruit->Begin(branch.Position(), game.LimitPosY());
    stage.Step(0.02f, 10);
    EXPECT_EQ(fruit->object().LocalAngles().z, 0);
}

TEST(FallingFruit, IsMetByWhoeverPushesTheBasket) {
    Stage stage("puzzles/CatchItem");
    GameInput::GameInputManager::Load();
    stage.Step(0.25f, 4).Click(stage["Short game"]);
    stage.Step(0.02f, 30);
    auto& basket = stage["Basket"];
    float start = basket.LocalPosition().x;
    stage.Pad().LeftStick({-1, 0});
    stage.Step(0.02f, 10);
    float there = basket.LocalPosition().x;
    EXPECT_LT(there, start - 50);
    stage.Pad().LeftStick({0, 0});
    stage.Step(0.02f, 10);
    EXPECT_NEAR(basket.LocalPosition().x, there, 20) << "it stops where the push ends";
}
