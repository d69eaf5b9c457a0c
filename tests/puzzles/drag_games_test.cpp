/*
 * Plays three games of dragging: strips hung on hooks, clouds that merge in pairs, and petals
 * stirred into a dye. Some tests go through pointer and fingers, where lifting and dropping are
 * under test; others call the triggers directly, where only the outcome matters. Events raise a
 * local counter, which shows that a game ends once and not too early. The tests of a later visit
 * build a second Stage and set the marks by hand before its first Step.
 */
#include "puzzles/village/drag_games.h"

#include "progress/collection_data.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

// Skips the pointer: the thing is made the current pick-up first, since HandleDrop gets an empty
// event that doesn't name it. The half second afterwards lets the drop play out.
static void Drop(Stage& stage, const char* thing, const char* place) {
    DragTrigger::SetCurPickUpItem(stage.Get<DragTrigger>(thing));
    engine::PointerEvent event;
    stage.Get<DropTrigger>(place).HandleDrop(event);
    stage.Step(0.25f, 2);
}

/// The room with the eaves.
struct EavesRoom : testing::Test {
    PuzzleRoom stage{"puzzles/Bacon"};
    int won = 0;
    EavesRoom() {
        // The handler captures the fixture, so it counts wins across restarts within one test.
        stage.Get<RulePlaceInSceneCtrl>("Eaves of the room").eventOnFinish.Add({}, [this] { won++; });
        stage.Step(0.25f, 2);
    }
    // Compares places, not states, so a strip that is still on its way doesn't hang yet.
    bool Hangs(const char* strip, const char* hook) {
        return Distance(stage[strip].Position(), stage[hook].Position()) < 0.01f;
    }
};

TEST_F(EavesRoom, EachStripHasItsHook) {
    // Strips 1 and 2 are exchanged, 3 and 4 are right. All hooks are full, yet the game isn't won.
    stage.Drag("Strip 1", "Hook 2"), stage.Drag("Strip 2", "Hook 1"), stage.Drag("Strip 3", "Hook 3"),
        stage.Drag("Strip 4", "Hook 4");
    EXPECT_TRUE(Hangs("Strip 1", "Hook 2"));
    EXPECT_TRUE(stage["Strip 1/Wrong"].Active() && stage["Strip 3/Fits"].Active());
    EXPECT_EQ(won, 0);
    stage.Click("Hook 1");  // its strip goes home
    EXPECT_FALSE(stage["Strip 2/Wrong"].Active());
    EXPECT_FALSE(Hangs("Strip 2", "Hook 1"));
    // Strip 2 takes the hook and strip 1 has to leave it. Three strips hang right now, so there is
    // still no win.
    stage.Click("Strip 2"), stage.Click("Hook 2");  // full: they change
    EXPECT_TRUE(Hangs("Strip 2", "Hook 2"));
    EXPECT_FALSE(Hangs("Strip 1", "Hook 2"));
    EXPECT_EQ(won, 0);
    stage.Drag("Strip 1", "Hook 1");
    EXPECT_EQ(won, 1);
    // After the win a click on a hook no longer sends its strip home.
    stage.Click("Hook 1");
    EXPECT_TRUE(Hangs("Strip 1", "Hook 1"));

    stage.Get<RulePlaceInSceneCtrl>("Eaves of the room").BeginGame();
    stage.Step(0.25f, 2);
    EXPECT_FALSE(Hangs("Strip 1", "Hook 1"));
    auto& strip = stage.Get<DragTrigger>("Strip 1");
    EXPECT_TRUE(strip.IsEnable());
    engine::world.Destroy(stage.Get<RulePlaceInSceneCtrl>("Eaves of the room"));
    stage.Step();
    EXPECT_FALSE(strip.IsEnable()) << "or it could be moved at the next visit, before the story comes to it";
}

TEST_F(EavesRoom, AnotherFingerHangsNothing) {
    auto first = stage.Touch(0), second = stage.Touch(1);
    first.Press(stage.PlaceOf("Strip 1")), second.Press(stage.PlaceOf("Strip 4")), stage.Step(0.05f);
    first.Move(stage.PlaceOf("Hook 1")), stage.Step(0.05f);
    // The second finger lets go over hook 4 while the first still holds strip 1. Its release must
    // not drop the strip that the other finger carries.
    second.Move(stage.PlaceOf("Hook 4")), stage.Step(0.05f), second.Release(stage.PlaceOf("Hook 4")),
        stage.Step(0.05f, 6);
    EXPECT_FALSE(Hangs("Strip 1", "Hook 4"));
    first.Release(stage.PlaceOf("Hook 1")), stage.Step(0.05f, 6);
    EXPECT_TRUE(Hangs("Strip 1", "Hook 1"));
}

TEST(Clouds, TwoBecomeOneHalfWay) {
    // Three groups form a chain: A on A2 makes a B, B on B2 makes a C, and C on C2 brings the
    // storm. B and C begin inactive and far away, as templates only.
    Stage stage(R"([
        {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"name": "Season", "parts": ["QvTool.SoundManager", {"GameInput.GamePlaySwitch": {"inputType": "Puzzle_Cursor"}}]},
        {"name": "A", "at": [-4, 0], "parts": ["engine.BoxCollider", {"DropTrigger": {"group": 1, "onDrop": [{"on": "Sky", "call": "OnDropAndCreaterNext"}]}}, {"DragTrigger": {"mGroup": 1}}]},
        {"name": "A2", "at": [0, 2], "parts": ["engine.BoxCollider", {"DropTrigger": {"group": 1, "onDrop": [{"on": "Sky", "call": "OnDropAndCreaterNext"}]}}, {"DragTrigger": {"mGroup": 1}}]},
        {"name": "B", "active": false, "at": [9, 9], "parts": ["engine.BoxCollider", {"DragTrigger": {"mGroup": 2}}]},
        {"name": "B2", "at": [4, 1], "parts": ["engine.BoxCollider", {"DropTrigger": {"group": 2, "onDrop": [{"on": "Sky", "call": "OnDropAndCreaterNext"}]}}]},
        {"name": "C", "active": false, "at": [9, 9], "parts": ["engine.BoxCollider", {"DragTrigger": {"mGroup": 3}}]},
        {"name": "C2", "at": [5, -3], "parts": ["engine.BoxCollider", {"DropTrigger": {"group": 3, "onDrop": [{"on": "Sky", "call": "OnDropAndCreaterNext"}]}}]},
        {"name": "Storm", "active": false},
        {"name": "Sky", "parts": [{"Puzzle.CombineCtrl": {"stepTemplates": ["A", "B", "C"], "finishTarget": "Storm"}}]}])");
    int won = 0;
    auto& sky = stage.Get<CombineCtrl>("Sky");
    sky.onFinished.Add({}, [&] { won++; });
    stage.Step();
    sky.BeginGame();
    auto click = [&](engine::Vec2 at) {
        // The camera shows 5.4 units above and below its middle, which is 100 pixels for a unit on
        // a screen 1080 high. So (-4, 0) is clicked at (560, 540).
        stage.Click(at * 100 + engine::Vec2(960, 540));
        stage.Step(0.05f, 4);
    };
    // Gives the last match among the triggers that are on, or a null Ref if there is none, which
    // the ASSERT_TRUE lines catch.
    auto newest = [&](int group) {
        Ref<DragTrigger> found;
        for (auto& one : engine::world.FindAll<DragTrigger>())
            if (one->Group() == group && one->IsOn()) found = one;
        return found;
    };
    // Let go at x 0.4 over a cloud at x 0, the pair becomes a new cloud at x 0.2, half way
    // between.
    click({-4, 0}), click({0.4f, 2});
    EXPECT_FALSE(DragTrigger::curPickUpItem()) << "the same click must not lift the hidden one";
    ASSERT_TRUE(newest(2));
    EXPECT_LT(Distance(newest(2)->object().Position(), {0.2f, 2, 0}), 0.01f);
    click({0.2f, 2}), stage.Mouse().Move({1800, 1000}), stage.Step();
    DragTrigger::PutBack();  // to where it came into being
    stage.Step(0.25f, 2);
    EXPECT_LT(Distance(newest(2)->object().Position(), {0.2f, 2, 0}), 0.01f);
    click({0.2f, 2}), click({4, 1});
    ASSERT_TRUE(newest(3));
    // Let go at y -2.6 over a cloud at y -3, so the storm appears at y -2.8.
    click({4, 1}), click({5, -2.6f});
    EXPECT_TRUE(stage["Storm"].Active());
    EXPECT_LT(Distance(stage["Storm"].Position(), {5, -2.8f, 0}), 0.01f);
    EXPECT_EQ(won, 1);
}

TEST(Clouds, AreStillOneAtTheNextVisit) {
    auto sky = R"([{"name": "Season", "parts": ["QvTool.SoundManager"]}, {"from": "puzzles/clouds/storm"}])";
    // One letter for each cloud, in the order west, east, storm: "oo." is before the merger, "..o"
    // after it.
    auto seen = [](Stage& stage) {
        std::string seen;
        for (auto cloud : {"West cloud", "East cloud", "Storm cloud"}) seen += stage[cloud].Active() ? "o" : ".";
        return seen;
    };
    {
        Stage stage(sky);
        stage.Step();
        stage.Get<CombineCtrl>("Storm to be").BeginGame();
        EXPECT_EQ(seen(stage), "oo.");
        Drop(stage, "East cloud", "West cloud");
        EXPECT_EQ(seen(stage), "..o");
        EXPECT_TRUE(CollectionData::instance().IsMarkedItem("S_StormCloud"));
    }
    Stage stage(sky);
    // The mark is set before the first Step. BeginGame isn't called here, so the mark alone must
    // show the merged cloud.
    CollectionData::instance().MarkItem("S_StormCloud", 1);
    stage.Step();
    EXPECT_EQ(seen(stage), "..o");
}

TEST(Dye, WantsEveryHeapOnce) {
    PuzzleRoom stage{"puzzles/Dye"};
    auto& dye = stage.Get<CombineCtrl_AllInOne>("Dye of the room");
    int won = 0;
    dye.onFinished.Add({}, [&] { won++; });
    stage.Step(0.25f, 2);
    Drop(stage, "Pink petals", "Bowl");
    // The same heap comes a second time. With the blue one that makes three drops but only two
    // heaps, so nothing is won.
    dye.OnDrop(stage.Get<DragTrigger>("Pink petals"));
    Drop(stage, "Blue petals", "Bowl");
    EXPECT_EQ(won, 0);
    EXPECT_FALSE(stage["Pink petals"].Active());
    // Starting over forgets the heaps in the bowl, so pink is needed again.
    dye.BeginGame();
    stage.Step(0.25f, 2);
    for (auto heap : {"Pink petals", "Blue petals", "Yellow petals"}) Drop(stage, heap, "Bowl");
    EXPECT_EQ(won, 1);
}

TEST(Dye, ShowsTheWayUntilSomethingIsTaken) {
    Stage stage{"puzzles/Dye"};
    auto& hand = stage["Picture of the hand"];
    stage.Step(0.25f, 4);
    EXPECT_FALSE(hand.Active());
    // Four seconds have passed in all when the hand shows; after one it was still hidden.
    stage.Step(0.25f, 12);
    EXPECT_TRUE(hand.Active());
    DragTrigger::SetCurPickUpItem(stage.Get<DragTrigger>("Blue petals"));
    stage.Step();
    DragTrigger::PutBack();
    // Again four seconds, as long as it took the hand to appear at first. Once something was
    // lifted, it stays away, even though the heap was put back.
    stage.Step(0.25f, 16);
    EXPECT_FALSE(hand.Active());
}

TEST(Dye, CanBeTakenOnce) {
    auto meadow =
        R"([{"name": "Season", "parts": ["GameFlow.ItemManager", "QvTool.SoundManager"]}, {"from": "puzzles/dye/story"}])";
    {
        Stage stage(meadow);
        stage.Step();
        stage.Get<CombineCtrl_AllInOne>("Dye to be").BeginGame();
        for (auto heap : {"Pink petals", "Blue petals", "Yellow petals"}) Drop(stage, heap, "Bowl");
        stage.Get<InputBase>("Stirred").InternalClick();
        EXPECT_TRUE(CollectionData::instance().HasItem("S_NaturalDye"));
    }
    // Two later visits: stirred but left standing, and stirred and taken. The item gained in the
    // block above must not carry over into the first of them, or there would be nothing left to
    // take.
    for (bool isTaken : {false, true}) {
        Stage stage(meadow);
        CollectionData::instance().MarkItem("S_DyeStirred", 1);
        if (isTaken) CollectionData::instance().AddItem("S_NaturalDye");
        stage.Step(0.25f, 2);
        EXPECT_FALSE(stage["Pink petals"].Active());
        EXPECT_EQ(stage["Stirred"].Active(), !isTaken);
    }
}
