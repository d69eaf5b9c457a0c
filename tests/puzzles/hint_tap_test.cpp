/*
 * Plays the game of repeating a row of drums, from the opening card to the win. Listen() steps the
 * stage until the panel takes input, and Repeat() then taps the row that the panel wants. Progress
 * is kept as marks in CollectionData, and they decide which round an opened panel begins with. The
 * tests also look at what happens at awkward moments: a tap during the show, a late release, a
 * skip and a letter that opens with the win.
 */
#include "puzzles/hint_tap.h"

#include "engine/data/assets.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// The room in which the drums are tried out.
struct DrumRoom : testing::Test {
    PuzzleRoom stage{"puzzles/HintTap"};
    int won = 0;
    DrumRoom() {
        stage.Step();
        stage.Get<PuzzleOpener>("All drums").onFinished.Add({}, [&] { won++; });
    }

    void Open() {
        stage.Click(stage["All drums"]);
        stage.Step(0.25f, 2);
    }
    HintTapCtrl& panel() { return *HintTapCtrl::instance(); }
    std::string_view State() { return panel().fsm->ActiveState(); }
    void Tap(int drum) { stage.Click(panel().items[std::size_t(drum)]->object()); }
    void Listen() {
        // Waits for at most 12.5 seconds, so that a panel which stays closed to input fails the
        // test and doesn't hang it. A failed ASSERT leaves only this helper, not the test that
        // called it.
        for (int i = 0; i < 100 && !panel().canInput(); i++) stage.Step(0.125f);
        ASSERT_TRUE(panel().canInput());
    }
    void Repeat() {
        Listen();
        // Goes through a copy of the row, because the last tap ends the round and the panel may
        // put a new row in its place.
        for (int drum : std::vector(panel().targetSort)) Tap(drum);
    }
    static int Marks() { return CollectionData::instance().GetMarkCount("PayRain_Drums"); }
};

TEST_F(DrumRoom, GoesOnWhereThePlayerLeftIt) {
    // Two rounds done give a row of five; a new game begins with three. The fourth mark completes
    // the game, so opening it once more wins without a tap.
    CollectionData::instance().MarkItem("PayRain_Drums", 2);
    Open();
    EXPECT_EQ(panel().targetSort.size(), 5u);
    Tap(0);  // during the show
    EXPECT_TRUE(panel().curClickSort.empty());
    Repeat();
    EXPECT_EQ(State(), "NextStep");
    EXPECT_EQ(Marks(), 3);
    Repeat();
    EXPECT_EQ(Marks(), 4);
    EXPECT_EQ(won, 0);
    stage.Step(0.125f, 20);
    EXPECT_EQ(won, 1);
    panel().OnInputClose();
    EXPECT_FALSE(panel().IsCloseing());
    stage.Step(0.125f, 40);
    EXPECT_FALSE(panel().object().Active());

    Open();
    stage.Step(0.125f, 20);
    EXPECT_EQ(won, 2);
}

TEST_F(DrumRoom, GoesFromUnderALetterThatTheWinHasOpened) {
    CollectionData::instance().MarkItem("PayRain_Drums", 4);
    Ref<QvTool::UIPopupWindowPanel> letter;
    stage.Get<PuzzleOpener>("All drums").onFinished.Add({}, [&] {
        letter = QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate("popups/moonrise.template"));
    });
    Open();
    stage.Step(0.125f, 60);
    EXPECT_TRUE(letter && letter->IsOn());
    EXPECT_FALSE(panel().IsOn());
}

TEST_F(DrumRoom, JudgesWithTheLastTapAndShowsTheSameRowAgain) {
    Open();
    int failed = 0;
    panel().LoadGame({}, [&] { failed++; });
    auto row = panel().targetSort;
    Listen();
    // The first two taps are in the wrong order, yet the panel still waits in StopSort. The
    // verdict comes with the third, when the row is full.
    Tap(row[1]), Tap(row[0]);
    EXPECT_EQ(State(), "StopSort");
    Tap(row[2]);
    EXPECT_EQ(State(), "Failed");
    EXPECT_EQ(failed, 1);
    Repeat();
    EXPECT_EQ(panel().curRlueIndex, 1);
    EXPECT_EQ(Marks(), 1);
}

TEST_F(DrumRoom, MakesDoWithFewDrums) {
    Open();
    panel().items.resize(2);
    panel().LoadGame({}, {});
    EXPECT_EQ(panel().targetSort.size(), 3u);  // one of them twice
    panel().ShowFailedAnimation1(0.1f);
    panel().ShowFailedAnimation2(0.1f);
    // Two steps of 0.05 last just as long as the animations, so the light has to be at its full
    // strength.
    stage.Step(0.05f, 2);
    EXPECT_EQ(panel().items[1]->imgHintShower->colour.a, 1);
    EXPECT_TRUE(stage.TakeErrors().empty());
}

TEST_F(DrumRoom, FallSilentWhenSkipped) {
    Open();
    stage.Step(0.25f, 4);
    panel().OnSkip();
    stage.Step(0.25f, 12);
    EXPECT_EQ(State(), "StopSort");
    EXPECT_EQ(won, 1);
}

TEST_F(DrumRoom, NoLightStaysOnADrumThatIsLetGoTooLate) {
    Open();
    Listen();
    auto& drum = *panel().items[0];
    // Holds the drum down until the panel stops waiting and shows the row again. The release comes
    // in a state without input, and still has to put out the light.
    stage.Mouse().Press(drum.object().Position().xy());
    stage.Step(0.125f, 2);
    EXPECT_EQ(drum.imgShower->colour.a, 1);
    for (int i = 0; i < 100 && panel().canInput(); i++) stage.Step(0.125f);  // the row is shown again
    stage.Mouse().Release();
    stage.Step(0.125f, 4);
    EXPECT_EQ(drum.imgShower->colour.a, 0);
}
