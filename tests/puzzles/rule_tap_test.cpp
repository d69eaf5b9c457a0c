/*
 * Checks a puzzle in which things must be tapped in a given order, first on a small stage built
 * from JSON, then in a whole scene. The fixture's listeners append to one string, told: a name
 * with + or -, and a sign for a tap out of turn, a loss or a win. Tap empties that string as it
 * returns it, so an expectation sees just the events since the last look.
 */
#include "puzzles/village/rule_tap.h"

#include "engine/render/camera.h"
#include "progress/collection_data.h"
#include "tests/stage.h"

using Puzzle::RuleTapCtrl, Puzzle::RuleTapItem;

/// A lantern, a drum and a gong, wanted in this order.
struct VillageGate : testing::Test {
    Stage stage{R"([
        {"name": "Gate", "parts": [{"Puzzle.RuleTapCtrl": {"sortItems": ["Lantern", null, "Drum", "Gong"], "failMarkId": "Laughed"}}]},
        {"name": "Lantern", "parts": ["engine.BoxCollider", "Puzzle.RuleTapItem"]},
        {"name": "Drum", "parts": ["engine.BoxCollider", "Puzzle.RuleTapItem"]},
        {"name": "Gong", "parts": ["engine.BoxCollider", "Puzzle.RuleTapItem"]}])"};
    RuleTapCtrl& gate = stage.Get<RuleTapCtrl>("Gate");
    std::string told;

    VillageGate() {
        for (std::string name : {"Lantern", "Drum", "Gong"}) {
            auto& item = stage.Get<RuleTapItem>(name);
            // The name is captured by copy, since the loop variable is gone before the event is
            // raised.
            item.onAdded.Add({}, [=, this] { told += "+" + name; });
            item.onRemoved.Add({}, [=, this] { told += "-" + name; });
            item.onOutOfTurn.Add({}, [this] { told += "?"; });
        }
        gate.onFailed.Add({}, [this] { told += " failed"; });
        gate.onFinished.Add({}, [this] { told += " won"; });
        stage.Step();
        gate.BeginGame();
        EXPECT_EQ(stage.TakeErrors().size(), 1u);  // there is a gap in its list
    }
    std::string Tap(std::initializer_list<const char*> names) {
        for (auto name : names) stage.Get<RuleTapItem>(name).InternalClick();
        return std::exchange(told, "");
    }
};

TEST_F(VillageGate, WantsThemInTheirOrder) {
    for (int failures : {1, 2}) {
        // The third thing ends the game, right or wrong. The second tap on Lantern changes nothing
        // while canRemoveItem is off, so it doesn't count as the third.
        EXPECT_EQ(Tap({"Drum", "Lantern", "Lantern", "Gong"}), "+Drum?+Lantern+Gong failed");
        EXPECT_EQ(Tap({"Lantern"}), "");
        EXPECT_EQ(CollectionData::instance().GetMarkCount("Laughed"), failures);
        // A restart gives the things back in the order in which they were tapped, but keeps the
        // number of failures: it is still 2 after the win.
        gate.RestartGame();
        EXPECT_EQ(std::exchange(told, ""), "-Drum-Lantern-Gong");
    }
    EXPECT_EQ(Tap({"Lantern", "Drum", "Gong"}), "+Lantern+Drum+Gong won");
    EXPECT_EQ(gate.failCount(), 2);
}

TEST_F(VillageGate, TakesBackAndWaits) {
    gate.canRemoveItem = true;
    EXPECT_EQ(Tap({"Gong", "Gong"}), "+Gong?-Gong");
    // Closed input swallows the tap altogether, so Lantern is still to come first afterwards.
    gate.SetInternalInput(false);
    EXPECT_EQ(Tap({"Lantern"}), "");
    gate.SetInternalInput(true);
    EXPECT_EQ(Tap({"Lantern", "Drum", "Gong"}), "+Lantern+Drum+Gong won");
}

TEST(GateWhereXiSulks, CanBeBegunAgain) {
    Stage stage("puzzles/RuleTap");
    stage.Step();
    for (int game : {1, 2}) {
        for (auto thing : {"Dark lantern", "Drum", "Gong of the gate", "Firecrackers"}) {
            auto middle = stage.Get<engine::Collider>(thing).Bounds().Centre();
            stage.Click(engine::Camera::Main()->ToPixels(engine::Vec3(middle)));
        }
        stage.Step(0.25f, 12);
        EXPECT_TRUE(stage["Lights of the gate"].Active()) << game;
        EXPECT_FALSE(stage.Get<engine::BoxCollider>("Xi").Enabled()) << game;
        // BeginGame has to undo what the win did: lights off, Xi's collider on, the figure back at
        // x 0. The second round shows that the scene can be won from there too.
        stage.Get<RuleTapCtrl>("Xi").BeginGame();
        stage.Step();
        EXPECT_FALSE(stage["Lights of the gate"].Active()) << game;
        EXPECT_TRUE(stage.Get<engine::BoxCollider>("Xi").Enabled()) << game;
        EXPECT_EQ(stage["Xi/Figure"].LocalPosition().x, 0) << game;
    }
}
