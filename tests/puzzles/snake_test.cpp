/*
 * Checks a game of rows of weeds, where one weed in a row is the right choice and the others are
 * fakes. Row writes the JSON for a row, and the fixture joins three of them under one controller.
 * Find plays a row through taps, after opening its input, and Marks reads the two counters that
 * the controller leaves in CollectionData. Those counters outlive a single game, so later
 * expectations build on earlier ones.
 */
#include "puzzles/village/snake.h"

#include "engine/application/application.h"
#include "engine/machine/field.h"
#include "progress/collection_data.h"
#include "tests/stage.h"
#include "tool_core/records/saved_record.h"

using namespace Puzzle;

// Doubled braces come out of fmt as single ones. The weeds are called "A 0" to "A 2" and stand at
// x 0 to 2, so a weed's index is also its place, which the last test relies on.
static std::string Row(const std::string& name) {
    std::string weeds;
    for (auto* place : {"0", "1", "2"})
        weeds += fmt::format(R"({}{{"name": "{} {}", "at": [{}, 0],
                                    "parts": ["engine.BoxCollider", "Puzzle.WeedsSnake"]}})",
                             weeds.empty() ? "" : ",", name, place, place);
    return fmt::format(R"({{"name": "{0}", "children": [{1}],
                            "parts": [{{"Puzzle.WeedsSnakeRow": {{"weeds": ["{0} 0", "{0} 1", "{0} 2"]}}}}]}})",
                       name, weeds);
}

struct Weeds : testing::Test {
    Stage stage{"[" + Row("A") + "," + Row("B") + "," + Row("C") +
                R"(, {"name": "Game", "parts": [{"Puzzle.WeedsSnakeCtrl": {"rows": ["A", "B", "C"]}}]}])"};
    WeedsSnakeCtrl& game = stage.Get<WeedsSnakeCtrl>("Game");
    Weeds() { stage.Step(); }

    /// As a machine asks for them.
    std::vector<Ref<Object>> Fakes(const char* row) {
        // The method is called by its name and answers with an std::any, which has to hold exactly
        // an engine::Array or the cast throws.
        auto fakes = engine::Call(stage[row], "GetFakeSnake");
        return engine::EachOf<Object>(std::any_cast<engine::Array>(fakes));
    }
    static void Tap(const Object& weed) { weed.Get<InputBridge>()->OnClick(); }
    /// Right at once, or after so many wrong choices.
    void Find(const char* name, int wrong = 0) {
        auto& row = stage.Get<WeedsSnakeRow>(name);
        for (; wrong > 0; wrong--) {
            // A wrong choice closes the row, so the tap on the right weed after it is ignored, and
            // input has to be opened again for the next try.
            row.EnableInput();
            Tap(*Fakes(name).at(0));
            Tap(*row.realGo);  // too late
        }
        row.EnableInput();
        Tap(*row.realGo);
    }
    static std::string Marks() {
        auto& data = CollectionData::instance();
        return fmt::format("{} {}", data.GetMarkCount("WeedsSnakeStep"), data.GetMarkCount("WeedsSnakeFinish"));
    }
};

TEST_F(Weeds, CountWrongChoicesOverAllGames) {
    // Input isn't open yet, so this tap must not win row A.
    Tap(*stage.Get<WeedsSnakeRow>("A").realGo);  // too early
    Find("A", 2), Find("B"), Find("C");
    // Eleven steps make 2.75 seconds, which is still within the delay before the end: nothing is
    // counted until the next step.
    stage.Step(0.25f, 11);
    EXPECT_EQ(Marks(), "0 0");
    stage.Step();
    EXPECT_EQ(Marks(), "2 1");

    game.finishDelay = 0;
    game.Begin();
    // The rows may be solved in another order. With no delay the marks are there without a step: 2
    // + 1 wrong choices and a second finish.
    Find("C"), Find("A"), Find("B", 1);
    EXPECT_EQ(Marks(), "3 2");
}

TEST_F(Weeds, KeepAWinWhoseEndNobodyWaitsFor) {
    int ends = 0;
    game.eventFinished.Add({}, [&] { ends++; });
    game.Begin();
    Find("A"), Find("B", 1), Find("C");
    stage.Step();
    // Pausing in the middle of the delay has to store the win already. The steps afterwards must
    // not count it again: the marks stay at 1 and the end is told once.
    engine::application->SetPaused(true), engine::application->SetPaused(false);
    auto stored = QvTool::LocalTools::GetString("CollectionData");
    EXPECT_NE(stored.find("WeedsSnakeStep:1,WeedsSnakeFinish:1"), std::string::npos);
    stage.Step(0.25f, 12);
    EXPECT_EQ(Marks(), "1 1");
    EXPECT_EQ(ends, 1);
}

TEST_F(Weeds, ChangePlacesInTwosAndGoBack) {
    auto& row = stage.Get<WeedsSnakeRow>("B");
    for (int i = 0; i < 20; i++) {
        row.CalcRandom();
        ASSERT_NE(row.switchGo1.id(), row.switchGo2.id());
    }
    row.switchGo1->SetPosition({9, 9, 0});
    // A disabled row leaves its weeds where they are, so the moved one stays at 9. Enabled again,
    // ExitGame puts them all back to 0, 1 and 2.
    row.SetEnabled(false);
    row.ExitGame();
    EXPECT_EQ(row.switchGo1->Position().x, 9);
    row.SetEnabled(true);
    row.ExitGame();
    for (std::size_t i = 0; i < 3; i++) EXPECT_EQ(row.weeds[i]->Position().x, float(i));
}
