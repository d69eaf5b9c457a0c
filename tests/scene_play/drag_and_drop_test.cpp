/*
 * Plays through picking up, carrying and dropping things with mouse, finger and a change of input
 * mode. A DragTrigger can be dragged to a place or clicked and then carried by the cursor; a
 * DropTrigger of the same group accepts it, and otherwise it returns to where it came from.
 * DragTrigger::curPickUpItem() is the one shared hand, and many checks ask whether it is empty.
 * Most tests need the pot back at its start before they reach for it again, which is why they step
 * the stage between attempts.
 */
#include "scene_play/drag_and_drop.h"

#include "input/gameplay_input.h"
#include "input/input_mode.h"
#include "tests/stage.h"

/// A shelf with two pots and two places for them, seen at 100 pixels a unit.
struct PotShelf : testing::Test {
    Stage stage{R"([
        {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"name": "Season", "parts": ["QvTool.SoundManager", {"GameInput.GamePlaySwitch": {"inputType": "Puzzle_Cursor"}}]},
        {"name": "Ground", "parts": [{"engine.BoxCollider": {"size": [20, 11]}}, "RTS_InputCtrl"]},
        {"name": "Blue place", "at": [3, 0], "parts": ["engine.BoxCollider", {"DropTrigger": {"group": 7}}]},
        {"name": "Red place", "at": [5, 0], "parts": ["engine.BoxCollider", {"DropTrigger": {"group": 8}}]},
        {"name": "Pot", "parts": ["engine.SpriteRenderer", "engine.BoxCollider", {"DragTrigger": {"mGroup": 7}}]},
        {"name": "Jug", "at": [-3, 0], "parts": ["engine.BoxCollider", {"DragTrigger": {"mGroup": 7}}]}])"};
    DragTrigger& pot = stage.Get<DragTrigger>("Pot");
    // One drop that succeeds raises both, so a sum of 2 means one drop and 4 means two.
    int accepted = 0, received = 0;

    PotShelf() {
        pot.onDrop.Add({}, [this] { accepted++; });
        for (auto place : {"Blue place", "Red place"})
            stage.Get<DropTrigger>(place).onDrop.Add({}, [this](auto) { received++; });
        stage.Step(0);
        DragTrigger::Begin(7);
        // The red place is open for drops although nothing here belongs to group 8, so a refusal
        // there comes from the group and not from a closed place.
        DropTrigger::EnableDrop(8);
    }
    void Drag(engine::Vec2 from, engine::Vec2 to) {
        stage.Mouse().Press(from);
        stage.Step(0.01f);
        // The way is made in parts, with a step after each, so that the movement is seen as a drag
        // and not as a click.
        for (float part : {0.05f, 0.5f, 1.0f}) stage.Mouse().Move(from + (to - from) * part), stage.Step(0.01f);
        stage.Mouse().Release();
        // The release is handled without time passing, so a thing on its way back is still where
        // it was let go.
        stage.Step(0);
    }
    void Click(engine::Vec2 at) {
        stage.Mouse().Press(at);
        stage.Step(0.01f);
        stage.Mouse().Release();
        stage.Step(0.01f, 3);
    }
    bool Touchable() { return stage.Get<engine::Collider>("Pot").Enabled(); }
};

// Pixels for a centre at (960, 540) and 100 pixels a unit: the blue place at x = 3 is 960 + 3 *
// 100 = 1260. onNothing is 4 units from the middle, where there is only the ground.
constexpr engine::Vec2 onPot{960, 540}, onJug{660, 540}, onBlue{1260, 540}, onRed{1460, 540}, onNothing{960, 140};

TEST_F(PotShelf, TakesWhatBelongsThere) {
    Drag(onPot, onBlue);
    stage.Step();
    EXPECT_NEAR(pot.object().Position().x, 3, 0.2f);
    EXPECT_EQ(accepted + received, 2);
    EXPECT_FALSE(Touchable() || DragTrigger::curPickUpItem());
    EXPECT_EQ(stage.Get<engine::SpriteRenderer>("Pot").sortingLayer.Name(), "Default");

    DragTrigger::Begin(7);  // the game begins anew
    stage.Step();
    EXPECT_EQ(pot.object().Position().x, 0);
    Drag(onPot, onBlue);
    EXPECT_EQ(accepted + received, 4);
}

TEST_F(PotShelf, TakesATappedThingThatBelongsNowhereElse) {
    pot.onlyPlace = stage.Get<DropTrigger>("Blue place");
    // With onlyPlace set, the click sends the pot to the blue place by itself, while the jug is
    // dragged about in the meantime.
    Click(onPot);
    Drag(onJug, onNothing);
    stage.Step(0.3f);
    EXPECT_EQ(accepted + received, 2) << "whatever the hand holds meanwhile";
    EXPECT_NEAR(pot.object().Position().x, 3, 0.1f);
    EXPECT_FALSE(Touchable()) << "it would take the next thing's tap";
}

TEST_F(PotShelf, SendsBackWhatDoesNot) {
    for (auto to : {onRed, onNothing}) {
        Drag(onPot, to);
        auto away = Length(pot.object().Position());
        stage.Step(0.05f);
        stage.Step(0.05f);
        // From the red place it starts about 5 units away, so after 0.1 seconds 5 * 0.375 = 1.875
        // are left. The next step has to bring it exactly home, since the second round reaches for
        // it there.
        EXPECT_NEAR(Length(pot.object().Position()), away * 0.375f, 0.01f);  // it leaves gently
        stage.Step(0.125f);
        EXPECT_EQ(Length(pot.object().Position()), 0);
        EXPECT_TRUE(Touchable() && !DragTrigger::curPickUpItem());
    }
    EXPECT_EQ(accepted + received, 0);
}

TEST_F(PotShelf, FollowsTheCursorAfterAClick) {
    Click(onPot);
    stage.Mouse().Move(onBlue);
    stage.Step(0.01f);
    EXPECT_NEAR(pot.object().Position().x, 3, 0.01f);
    Click(onJug);  // puts the pot back, and doesn't take the jug
    EXPECT_FALSE(DragTrigger::curPickUpItem());
    stage.Step();

    Click(onPot);
    // Pressing the other mouse button also puts the pot back.
    stage.Mouse().Press(onPot, 1);
    stage.Step();
    EXPECT_FALSE(DragTrigger::curPickUpItem());
    stage.Mouse().Release(1);
    stage.Step();

    Click(onPot);
    Click(onBlue);
    EXPECT_EQ(accepted + received, 2);
}

TEST_F(PotShelf, TakesADragAfterAClick) {
    Click(onPot);
    // The drag takes the jug although the pot is in the hand, and the pot goes home instead of
    // being dropped.
    Drag(onJug, onBlue);
    EXPECT_FALSE(pot.IsDroped());
    EXPECT_TRUE(stage.Get<DragTrigger>("Jug").IsDroped());
    stage.Step();
    EXPECT_EQ(pot.object().Position().x, 0);

    Click(onPot);
    Drag(onPot, onNothing);  // it lies under the pointer, so this drags the ground
    EXPECT_EQ(DragTrigger::curPickUpItem(), Ref(pot));
    // The pot is still carried, so letting go over the blue place drops it there, even though the
    // jug already lies in it.
    Drag(onNothing, onBlue);
    EXPECT_TRUE(pot.IsDroped());
}

TEST_F(PotShelf, LeavesNothingInTheHand) {
    Click(onPot);
    // Changing the input mode has to empty the hand.
    GameInput::GameInputManager::SetInputMode(GameInput::InputMode::GamePad);
    EXPECT_FALSE(DragTrigger::curPickUpItem());
    GameInput::GameInputManager::SetInputMode(GameInput::InputMode::KeyboardMouse);
    stage.Step();

    // A finger carries it, and the scene takes it away.
    for (bool away : {false, true}) {
        auto finger = stage.Touch();
        finger.Press(onPot);
        for (float y : {300.0f, 200.0f, 100.0f}) stage.Step(0.01f), finger.Move({960, y});
        stage.Step(0.01f);
        EXPECT_TRUE(DragTrigger::curPickUpItem());
        // The pot is taken away while the finger is still down, and the release that follows must
        // not find it in the hand.
        away ? pot.object().SetActive(false) : DragTrigger::DisableDrag(7);
        finger.Release({960, 100});
        stage.Step();
        EXPECT_FALSE(DragTrigger::curPickUpItem()) << away;
        pot.object().SetActive(true);
        DragTrigger::Begin(7);
        stage.Step();
    }

    Click(onPot);
    ASSERT_TRUE(DragTrigger::curPickUpItem());
    // The member pot refers to a part of this object, so it must not be used from here on.
    engine::world.Destroy(stage["Pot"]);
    stage.Step();
    EXPECT_FALSE(DragTrigger::curPickUpItem());
    Click(onNothing);  // nobody is told any more
    Click(onJug);
    EXPECT_TRUE(DragTrigger::curPickUpItem());
}
