/*
 * Makes works of the player's own, leaf pictures and ice towers, and checks that none is kept or
 * lost except by his answer. Both tests take the crafts table through the same path: open the
 * card, choose the empty sheet on the shelf, lay one thing on the table, leave, and answer the
 * question. The size of the saved list tells what the answer did. One test uses keys and gamepad
 * alone, the other the mouse until the last answer.
 */
#include "puzzles/works.h"

#include "engine/data/assets.h"
#include "engine/ui/selection.h"
#include "input/input_manager.h"
#include "puzzles/framework/openers.h"
#include "puzzles/place_ice.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

static QvTool::SavedList& LeafPictures() { return *PuzzleData::instance().LeafCrafts; }
static QvTool::SavedList& IceTowers() { return *PuzzleData::instance().PlaceIceData; }

static const struct {
    const char *scene, *card, *thing;
    // A function, not the list itself, since the table is filled before any room exists and
    // PuzzleData is to be asked only during a test.
    QvTool::SavedList& (*texts)();
} crafts[] = {{"puzzles/LeafCrafts", "Own pictures", "puzzles/leaf_crafts/leaves.template#Maple", LeafPictures},
              {"puzzles/PlaceIce", "Own towers", "puzzles/place_ice/blocks.template#Berry", IceTowers}};

// Lays a thing without a drag. Only a thing with a PlaceIceItem is made static; one without it
// stays as it was loaded.
static void LayOne(const Works& works, const char* thing) {
    auto laid = QvTools::AddGameObj(works.things, engine::LoadTemplate(thing));
    laid->name = laid->Get<engine::Image>()->sprite->name;
    if (auto block = laid->Get<PlaceIceItem>()) block->DoStatic();
}

/// By keys and gamepad alone, until the shelf is empty again.
TEST(Works, AreLostOnlyOnPurpose) {
    for (auto& [scene, card, thing, texts] : crafts)
        for (bool byPad : {false, true}) {
            SCOPED_TRACE(fmt::format("{} {}", card, byPad ? "by gamepad" : "by keys"));
            PuzzleRoom room(scene);
            GameInput::GameInputManager::Load();
            // Counts in frames of 0.02 s and drops the rest: 1.5 s are 75 frames.
            auto wait = [&](float seconds) { room.Step(0.02f, int(seconds / 0.02f)); };
            auto push = [&](const char* key, const char* button) {
                auto buttons = byPad ? room.Pad() : room.Keyboard();
                buttons.Press(byPad ? button : key);
                wait(0.1f);
                buttons.Release(byPad ? button : key);
                wait(1);
            };
            auto confirm = [&] { push("enter", "buttonSouth"); };
            auto left = [&] { push("leftArrow", "dpad/left"); };
            auto right = [&] { push("rightArrow", "dpad/right"); };
            push("f", "leftShoulder");
            room.Get<PuzzleOpener>(card).OnPointerClick();
            wait(1.5f);
            auto& works = *engine::world.FindAll<Works>().front();
            auto layOneAndLeave = [&] {  // on the empty sheet
                while (works.shelf->curShowItem() != works.shelf->GetItems().back()) right();
                confirm();
                // An assertion that fails here leaves only the lambda, and the test goes on.
                ASSERT_TRUE(works.IsAt(Works::Place::Table));
                LayOne(works, thing);
                wait(0.1f);
                push("escape", "start");
                ASSERT_TRUE(works.IsAsking());
            };
            for (std::size_t kept : {1, 2}) {
                layOneAndLeave();
                confirm();
                EXPECT_TRUE(works.IsAt(Works::Place::Shelf));
                EXPECT_EQ(texts().size(), kept);
            }
            layOneAndLeave();
            // Escape answers the question by staying; the next one asks again, and there the
            // answer to the left throws the work away.
            push("escape", "start");
            EXPECT_TRUE(works.IsAt(Works::Place::Table)) << "he stays";
            push("escape", "start");
            left();
            confirm();
            EXPECT_EQ(texts().size(), 2u) << "he didn't want to keep it";

            while (works.shelf->curShowItem() != works.shelf->GetItems()[1]) left();
            // others is how many works remain after the deletion, so others + 1 must still be
            // there after two confirms in a row. Only moving right before the second confirm
            // deletes: 2 to 1, then 1 to 0.
            for (std::size_t others : {1, 0}) {
                engine::Selection::Select(room["Delete"]);
                confirm();
                confirm();
                EXPECT_EQ(texts().size(), others + 1) << "whoever confirms twice loses nothing";
                engine::Selection::Select(room["Delete"]);
                confirm();
                right();
                confirm();
                EXPECT_EQ(texts().size(), others);
                for (int i = 0; i < 2; i++) left();
                EXPECT_EQ(works.shelf->curShowItem(), works.shelf->GetItems()[0]) << "keys lead on to the others";
            }
        }
}

TEST(Works, AreKeptByWhoeverClicksTheCrossAndConfirms) {
    for (auto& [scene, card, thing, texts] : crafts) {
        SCOPED_TRACE(card);
        PuzzleRoom room(scene);
        GameInput::GameInputManager::Load();
        room.Click(room[card]);
        room.Step(0.05f, 30);
        auto& works = *engine::world.FindAll<Works>().front();
        room.Click(*works.emptySheet);
        room.Step(0.05f, 30);
        ASSERT_TRUE(works.IsAt(Works::Place::Table));
        LayOne(works, thing);
        room.Step(0.05f, 20);
        room.Click(room["Close"]);
        room.Step(0.05f, 20);
        ASSERT_TRUE(works.IsAsking());
        // Enter has to reach the question, not the cross that was just clicked.
        room.Keyboard().Press("enter");
        room.Step(0.05f, 20);
        EXPECT_TRUE(works.IsAt(Works::Place::Shelf));
        EXPECT_EQ(texts().size(), 1u);
        EXPECT_NE(engine::Selection::Current(), Ref(room["Close"])) << "the next one would close the window";
    }
}
