/*
 * Steps a belt with two pieces of ice by hand, and checks that items and strips move together and
 * halt together.
 */
#include "puzzles/village/conveyor.h"

#include "engine/render/sprite_renderer.h"
#include "tests/stage.h"

TEST(Conveyor, WaitsForWhatLiesAtItsEnd) {
    Stage stage(R"([
        {"name": "Start"}, {"name": "End", "at": [2, 0]}, {"name": "Ice", "at": [-9, 0]}, {"name": "More ice", "at": [-9, 0]},
        {"name": "Upper strip", "parts": ["engine.SpriteRenderer"]}, {"name": "Lower strip", "parts": ["engine.SpriteRenderer"]},
        {"name": "Bystander", "parts": ["engine.SpriteRenderer"]},
        {"name": "Belt", "parts": [{"Puzzle.ConveyorView": {"moveSpeed": 4, "uvSpeed": 2,
            "imgTop": "Upper strip", "imgButtom": "Lower strip", "right": "End", "createPos": "Start"}}]}])");
    auto& belt = stage.Get<Puzzle::ConveyorView>("Belt");
    auto x = [&](const char* name) { return stage[name].Position().x; };
    auto scrolled = [&](const char* name) { return stage.Get<engine::SpriteRenderer>(name).material.Get().offset.x; };
    belt.AddItem(stage["Ice"], true);
    belt.AddItem(stage["Ice"], false);  // it is there already
    stage.Step();
    EXPECT_EQ(x("Ice"), 0);

    // Speed 4 moves an item by 1 in a step of 0.25. Before this call the belt stands still.
    belt.SetBegin(true);
    stage.Step();
    EXPECT_EQ(x("Ice"), 1);
    belt.AddItem(stage["More ice"], true);
    // Two of the four steps move: Ice goes from 1 to 3, past the end at 2, and the belt halts.
    // With the step before, the strips have scrolled 3 times 0.5, in opposite directions.
    stage.Step(0.25f, 4);
    EXPECT_EQ(x("Ice"), 3);
    EXPECT_EQ(x("More ice"), 2);
    EXPECT_EQ(scrolled("Lower strip"), 1.5f);
    EXPECT_EQ(scrolled("Upper strip"), -1.5f);
    EXPECT_EQ(scrolled("Bystander"), 0);

    // Without Ice nothing lies past the end, so the belt runs again, and Ice stays where it was
    // left.
    belt.RemoveItem(stage["Ice"]);
    stage.Step();
    EXPECT_EQ(x("Ice"), 3);
    EXPECT_EQ(x("More ice"), 3);
}
