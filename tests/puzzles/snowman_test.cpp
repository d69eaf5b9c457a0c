/*
 * Checks a game in which three balls of snow are dropped on one place and have to come in the
 * order of the config. A drop sends the ball flying, and when it lands its picture for a right or
 * wrong turn takes over, if it has one. The game is judged after the third landing, so the tests
 * step the stage between dropping and looking. Listeners collect the results in told, which is
 * never emptied here and grows over several games.
 */
#include "puzzles/village/snowman.h"

#include "tests/stage.h"

/// Three balls of snow and a swept place.
struct SweptPlace : testing::Test {
    Stage stage{R"([
        {"name": "Season", "parts": ["QvTool.SoundManager"]},
        {"name": "Place", "at": [5, 0], "parts": ["engine.BoxCollider", {"DropTrigger": {"group": 3, "onDrop": [{"on": "Game", "call": "OnDrop"}]}}]},
        {"name": "Belly", "at": [5, 0], "active": false}, {"name": "Chest", "at": [5, 1], "active": false}, {"name": "Head", "at": [5, 2], "active": false},
        {"name": "Offended chest", "at": [7, 0], "active": false}, {"name": "Offended head", "at": [8, 0], "active": false},
        {"name": "Big", "parts": ["engine.BoxCollider", {"DragTrigger": {"mGroup": 3}}]},
        {"name": "Middle", "at": [1, 0], "parts": ["engine.BoxCollider", {"DragTrigger": {"mGroup": 3}}]},
        {"name": "Small", "at": [2, 0], "parts": ["engine.BoxCollider", {"DragTrigger": {"mGroup": 3}}]},
        {"name": "Game", "parts": [{"Puzzle.SnowmanCtrl": {"config": [
            {"sortDrager": "Big", "placePos": "Place", "rightObj": "Belly"},
            {"sortDrager": "Middle", "placePos": "Place", "rightObj": "Chest", "wrongObj": "Offended chest"},
            {"sortDrager": "Small", "placePos": "Place", "rightObj": "Head", "wrongObj": "Offended head"}]}}]}])"};
    Puzzle::SnowmanCtrl& game = stage.Get<Puzzle::SnowmanCtrl>("Game");
    std::string told;

    SweptPlace() {
        game.onFailed.Add({}, [this] { told += "failed "; });
        game.onFinished.Add({}, [this] { told += "won "; });
        stage.Step();
        game.BeginGame();
    }
    // The drop is made without a pointer: the ball is declared the one being carried, then the
    // place handles the drop and calls OnDrop on the game. The ball's flight needs a step of the
    // stage afterwards.
    void Drop(const char* ball) {
        DragTrigger::SetCurPickUpItem(stage.Get<DragTrigger>(ball));
        engine::PointerEvent event;
        stage.Get<DropTrigger>("Place").HandleDrop(event);
    }
    std::string Shown() {
        std::string shown;
        // The names come in this fixed order, pictures first and then balls, whatever the order of
        // the drops, and the expected strings have to follow it.
        for (auto name : {"Belly", "Chest", "Head", "Offended chest", "Offended head", "Big", "Middle", "Small"})
            if (stage[name].Active()) shown += std::string(name) + " ";
        return shown;
    }
};

TEST_F(SweptPlace, WantsTheBigOneFirst) {
    // The small ball belongs third, so it flies from x 2 to its offended picture at x 8, which
    // then replaces it.
    Drop("Small");
    stage.Step(0.03f);
    EXPECT_GT(stage["Small"].Position().x, 2);  // on its way
    stage.Step();
    EXPECT_EQ(stage["Small"].Position().x, 8);
    EXPECT_EQ(Shown(), "Offended head Big Middle ");
    Drop("Middle"), stage.Step();
    EXPECT_EQ(told, "");
    Drop("Big"), stage.Step();  // nobody has seen it offended: it lies where it fell
    EXPECT_EQ(told, "failed ");

    // A new game hides the pictures and shows the balls at once, but their places are checked
    // after a step.
    game.BeginGame();
    EXPECT_EQ(Shown(), "Big Middle Small ");
    stage.Step();
    EXPECT_EQ(stage["Small"].Position().x, 2);
    for (auto ball : {"Big", "Middle", "Small"}) Drop(ball), stage.Step();
    EXPECT_EQ(Shown(), "Belly Chest Head ");
    EXPECT_EQ(told, "failed won ");

    game.BeginGame();
    // Destroyed in the middle of a game, the controller has to switch off the dragging of the
    // balls, which live on without it.
    engine::world.Destroy(game);
    stage.Step();
    EXPECT_FALSE(stage.Get<DragTrigger>("Big").IsEnable()) << "or it could be built at the next visit before it begins";
}

TEST_F(SweptPlace, TheyStandOnEachOtherAsTheyCome) {
    // Heights of Big, Middle and Small, in the order of the config. Small lies at the bottom here,
    // so Middle stands at 0.7 and not at the 1 that the stage gave its picture. Middle is right
    // even so, since it comes second.
    float heights[] = {1.5f, 1, 0.7f};
    for (std::size_t i = 0; i < 3; i++) game.config[i].height = heights[i];
    for (auto ball : {"Small", "Middle", "Big"}) Drop(ball), stage.Step();
    EXPECT_EQ(stage["Offended head"].Position().y, 0);
    EXPECT_EQ(stage["Chest"].Position().y, 0.7f);
    EXPECT_EQ(stage["Big"].Position(), engine::Vec3(5, 0, 0)) << "it has no picture of its own to be offended";
}

TEST_F(SweptPlace, IsJudgedOnceTheLastBallLies) {
    // All three are in the air at once. Dropping the last one isn't enough for a verdict, it has
    // to land.
    for (auto ball : {"Big", "Middle", "Small"}) Drop(ball);
    EXPECT_EQ(told, "");
    stage.Step();
    EXPECT_EQ(told, "won ");

    // A new game doesn't take over what is still in the air.
    game.BeginGame();
    // Big is still flying when the game begins again. Its landing must not show Belly or count as
    // a first ball.
    Drop("Big");
    game.BeginGame();
    stage.Step();
    EXPECT_EQ(Shown(), "Big Middle Small ");
}
