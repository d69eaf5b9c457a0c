/*
 * Plays the lute by keyboard, mouse and gamepad, and proves that its tunes can be played at all.
 * Press() sends short strokes, Notes() writes the visible notes as a string of judgements, and
 * Sounding() counts the keys that glow. A song goes back and forth between the panel playing a
 * tune and the player repeating it, so Listen() has to come before strokes that are meant to
 * count. On the free lute strokes merely sound.
 */
#include "puzzles/instr_playing.h"

#include "engine/ui/selection.h"
#include "localisation/language.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// Every note has a key, and that lies in the row which a gamepad reaches.
static const bool UNNAMED = ProveLevels<SObj_InstrPlayingStep>([](SObj_InstrPlayingStep& step) -> std::string {
    // The tunes of a step are checked against the lute of the song. Names of two letters, such as
    // Do, belong to the row a gamepad starts with; the other rows add an ending, as in Do_T and
    // Do_B.
    auto instrument = engine::Load<SObj_InstrPlaying>("puzzles/instr_playing/levels/song");
    for (auto& note : step.stepConfig.elements)
        if (!instrument->GetData(note.dataName).clip || note.dataName.size() != 2) return "no key for " + note.dataName;
    return step.Count() ? "" : "it has no notes";
});
static const bool UNNAMED = ProveLevels<SObj_InstrPlaying>([](SObj_InstrPlaying& lute) -> std::string {
    for (auto& key : lute.datas.datas)
        if (!key.clip || key.LocalName().empty() || (lute.useRamdomConfig && key.name.size() != 2)) return key.name;
    return "";
});

/// The room in which the lute is tried out.
struct LuteRoom : testing::Test {
    PuzzleRoom stage{"puzzles/InstrPlaying"};
    int won = 0;
    LuteRoom() {
        GameInput::GameInputManager::Load();
        stage.Step();
        stage.Get<PuzzleOpener>("Song").onFinished.Add({}, [&] { won++; });
    }

    void Open(const char* card) {
        stage.Click(stage[card]);
        stage.Step(0.25f, 4);
    }
    InstrPlayingCtrl& panel() { return *InstrPlayingCtrl::instance(); }
    void Listen() {
        for (int i = 0; i < 100 && !panel().canInput(); i++) stage.Step(0.125f);
        ASSERT_TRUE(panel().canInput());
    }
    void Begin() {
        Open("Song");
        stage.Click(*panel().goBtnStart);
        Listen();
    }
    // Each stroke takes a tenth of a second, half of it held down. That is shorter than the glow
    // of a key, so Sounding() still sees it afterwards.
    void Press(auto device, std::initializer_list<const char*> keys) {
        for (auto* key : keys) {
            device.Press(key);
            stage.Step(0.05f);
            device.Release(key);
            stage.Step(0.05f);
        }
    }
    /// The notes that show, as they were played.
    std::string Notes() {
        std::string notes;
        // A plus is a right note, a minus a wrong one and a point one that is still to be played.
        for (auto& note : panel().nodePool.GetActiveList())
            notes += note->correct->Active() ? "+" : note->wrong->Active() ? "-" : ".";
        return notes;
    }
    int Sounding() {
        int count = 0;
        for (auto& key : panel().itemPool.GetActiveList()) count += key->imgPressEff->colour.a > 0;
        return count;
    }
};

TEST_F(LuteRoom, TeachesASongTuneByTune) {
    Open("Song");
    Press(stage.Keyboard(), {"g"});  // before the start it only sounds, and is no help
    EXPECT_EQ(Notes(), "");
    EXPECT_EQ(Sounding(), 1);
    EXPECT_FALSE(PuzzleHelpPanel::IsShowing);
    stage.Click(*panel().goBtnStart);
    Listen();
    EXPECT_EQ(Notes(), "...");
    Press(stage.Keyboard(), {"g", "d"});
    EXPECT_EQ(Notes(), "++.");
    Press(stage.Keyboard(), {"g"});
    EXPECT_EQ(panel().curStep, 1);
    Listen();
    Press(stage.Keyboard(), {"h", "g"});
    Listen();
    // The second note of four is wrong. The tune is played again from its start, so the right d
    // that follows at once is dropped, and after Listen() all four have to be repeated.
    Press(stage.Keyboard(), {"d", "j"});
    EXPECT_EQ(Notes(), "+-..");
    Press(stage.Keyboard(), {"d"});
    EXPECT_EQ(Notes(), "+-..");  // nothing counts until the tune has been played again
    Listen();
    Press(stage.Keyboard(), {"d", "s", "d", "g"});
    Listen();
    Press(stage.Keyboard(), {"s", "d", "s", "a"});
    stage.Step(0.25f, 10);
    EXPECT_EQ(won, 1);
}

/// Each of these does something else on other panels.
TEST_F(LuteRoom, ItsKeysOnlySound) {
    Open("Free play");
    auto selected = engine::Selection::Current();
    for (auto* key : {"g", "r", "v", "n", "b", "w", "s"}) {
        Press(stage.Keyboard(), {key});
        EXPECT_EQ(Sounding(), 1) << key;
        // Lets the glow fade, or the next key would be counted together with this one.
        stage.Step(0.25f, 3);
    }
    for (auto* button : {"buttonEast", "buttonNorth", "buttonSouth", "rightTrigger"}) {
        Press(stage.Pad(), {button});
        EXPECT_EQ(Sounding(), 1) << button;
        stage.Step(0.25f, 3);
    }
    EXPECT_TRUE(panel().inputState());
    EXPECT_EQ(engine::Selection::Current(), selected);
}

TEST_F(LuteRoom, AFreeLuteFollowsTheLanguage) {
    Open("Free play");
    // Holds a reference to the text of the label, so the second check sees what the change of
    // language has written into it.
    auto& name = panel().itemPool.GetActiveList().front()->txtName->text;
    EXPECT_EQ(name, "Do");
    QvSystem::StaticLanguage::SetLanguage(QvSystem::LanguageType::Jp);
    EXPECT_EQ(name, "ド");
}

TEST_F(LuteRoom, AGamepadChoosesTheRow) {
    Open("Free play");
    auto played = [&] {
        // The same button sounds each time, so the name that comes back tells which row is chosen.
        Press(stage.Pad(), {"buttonWest"});
        std::string names;
        for (auto& key : panel().itemPool.GetActiveList())
            if (key->imgPressEff->colour.a > 0) names += key->data.name;
        stage.Step(0.25f, 3);
        return names;
    };
    EXPECT_EQ(played(), "Do");
    auto selected = engine::Selection::Current();
    // Going up wraps around: from the middle row to the top, then to the bottom and back to the
    // middle.
    for (auto* name : {"Do_T", "Do_B", "Do"}) {
        Press(stage.Pad(), {"dpad/up"});
        EXPECT_EQ(played(), name);
    }
    // Holds the stick down for half a second. If each step counted as a push, the row would have
    // moved on past Do_B.
    stage.Pad().LeftStick({0, -1});
    stage.Step(0.05f, 10);
    EXPECT_EQ(played(), "Do_B");  // one row for each push
    stage.Pad().LeftStick({0, 0});
    EXPECT_EQ(engine::Selection::Current(), selected);
}

TEST_F(LuteRoom, NorthIsANoteInThePlayersTurn) {
    Open("Song");
    // Before the start this button begins the song. In the player's turn the same button plays a
    // note, here a wrong one.
    Press(stage.Pad(), {"buttonNorth"});
    EXPECT_TRUE(panel().isPlaying);
    Listen();
    Press(stage.Pad(), {"buttonNorth"});
    EXPECT_EQ(Notes(), "-..");
}

/// An arrow presses the ear, whichever one shows, and another one the question mark.
TEST_F(LuteRoom, ArrowsPressWhatShowsThem) {
    Begin();
    for (auto* notes : {"", "+"}) {
        // The first round presses the arrow before any note and the second after a right one. Both
        // times the notes have to be blank again afterwards.
        if (*notes) Press(stage.Keyboard(), {"g"});
        Press(stage.Keyboard(), {"upArrow"});
        EXPECT_FALSE(panel().canInput()) << "it plays again";
        Listen();
        EXPECT_EQ(Notes(), "...");
    }
    Press(stage.Keyboard(), {"g", "leftArrow"});
    stage.Step(0.25f, 4);
    EXPECT_TRUE(PuzzleHelpPanel::IsShowing);
    Press(stage.Keyboard(), {"upArrow"});
    EXPECT_EQ(Notes(), "+..") << "nobody listens behind the help";
}

/// To listen again ends the tune that is being played, and so does leaving.
TEST_F(LuteRoom, PlaysOneTuneAtATime) {
    Open("Song");
    stage.Click(*panel().goBtnStart);
    stage.Step(0.25f, 6);
    EXPECT_EQ(Notes().size(), 1u);
    // Begins the tune anew after a second and a half. If the first one went on as well, more than
    // one note would show half a second later.
    panel().OnClickListen();
    EXPECT_EQ(Notes().size(), 1u);
    stage.Step(0.125f, 4);
    EXPECT_EQ(Notes().size(), 1u);
    panel().HidePanel();
    stage.Step(0.125f, 20);
    // Two and a half seconds after leaving, no further note has been spawned.
    EXPECT_EQ(panel().nodePool.CurSpawnCount(), 1);
}

TEST_F(LuteRoom, KeepsATuneOfChance) {
    auto lute = engine::Load<SObj_InstrPlaying>("puzzles/instr_playing/levels/any");
    auto tune = [&] {
        std::string notes;
        for (auto& note : lute->GetStep(0)->stepConfig.elements) notes += note.dataName;
        return notes;
    };
    auto first = tune();
    // Six letters are three notes of two letters each.
    EXPECT_EQ(first.size(), 6u);
    EXPECT_EQ(tune(), first);
    // The level's own list is read after the draw and still begins with So.
    EXPECT_EQ(lute->levelConfig[0]->GetElementName(0), "So");
}
