/*
 * Plays sounds through a machine that has one state for each wish, and compares the voices that
 * sound, with their volumes, against a text. Setting a state starts its action at once; stepping
 * the stage then moves delays and fades on. The machine's variables hand a voice from the state
 * that started it to the one that fades or stops it. Music is checked separately, through the
 * manager's current music.
 */
#include <fmt/ranges.h>

#include <set>

#include "audio/sound_manager.h"
#include "engine/machine/machine.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tests/wav.h"

using namespace engine;
using QvTool::SoundManager;

/// A band whose machine knows all it can be asked for. Its clips last a minute.
struct Band : testing::Test {
    // 240 samples at 4 a second make 60 seconds, far more than a test steps through, so no voice
    // falls silent just because its clip ran out.
    static std::string Minute() { return Wav(4, std::vector<std::int16_t>(240)); }
    // Members are built in the order they are declared: the files must be there before the stage
    // loads its scene, and the stage before the machine is fetched from it.
    Content content{{"sounds/Flute.wav", Minute()},
                    {"sounds/Drum.wav", Minute()},
                    {"sounds/Song.wav", Minute()},
                    {"sounds/Dance.wav", Minute()},
                    {"machines/band.machine.json", R"({"vars": {"other": {"voice": null}, "object": {"kept": null}}, "states": {"Idle": {},
        "kept drum": {"do": [{"QvTool.Actions.PlaySound": {"soundName": "Drum", "isLoop": true, "storeObj": "$kept"}}]},
        "kept drum away": {"do": [{"QvTool.Actions.StopSound": {"soundPlay": "$kept"}}]},
        "soft flute": {"do": [{"QvTool.Actions.PlaySound": {"soundName": "Flute", "isLoop": true, "volume": 0.5, "storeObj": "$voice"}}]},
        "flute": {"do": [{"QvTool.Actions.PlaySound": {"soundName": "Flute", "isLoop": true, "storeObj": "$voice"}}]},
        "silent flute": {"do": [{"QvTool.Actions.PlaySound": {"soundName": "Flute", "isLoop": true, "volume": 0, "storeObj": "$voice"}}]},
        "drum instead": {"do": [{"QvTool.Actions.PlaySound": {"soundName": "Drum", "isLoop": true, "storeObj": "$voice"}}]},
        "one drum": {"do": [{"QvTool.Actions.PlaySound": {"soundName": "Drum", "isSingleton": true}}]},
        "drum": {"do": [{"QvTool.Actions.PlaySingleSound": {"soundName": "Drum", "volumePercent": 0.25}}]},
        "late drum": {"do": [{"QvTool.Actions.PlaySound": {"soundName": "Drum", "delay": 0.5}}]},
        "one more drum": {"do": [{"PM_PlayAudio": {"audioName": "Drum", "isOnlyOne": false, "volume": 0.75}}]},
        "softer": {"do": [{"QvTool.Actions.FadeToSound": {"soundPlay": "$voice", "fadeTime": 2, "volume": 0.5}}], "then": "Idle"},
        "soft by name": {"do": [{"PM_SetAudioVolume": {"audioName": "Drum", "toValue": 0.5, "time": 0.5}}], "then": "Idle"},
        "away": {"do": [{"QvTool.Actions.StopSound": {"soundPlay": "$voice", "soundName": "Drum", "fadeOutTime": 1}}], "then": "Idle"},
        "all drums away": {"do": [{"QvTool.Actions.StopSound": {"soundName": "Drum", "allOfName": true}}], "then": "Idle"},
        "dance": {"do": [{"QvTool.Actions.SwitchMusic": {"musicName": "Dance", "fadeOutCurrent": 0, "fadeInTime": 0}}], "then": "Idle"},
        "lower": {"do": [{"QvTool.Actions.NavigateFadeVolume": {"fadeTime": 0.25}}], "then": "Idle"},
        "back": {"do": [{"QvTool.Actions.NavigateFadeVolume": {"isPositive": false, "fadeTime": 0.25}}], "then": "Idle"}}})"}};
    Stage stage{
        R"([{"name": "Sound", "parts": [{"QvTool.SoundManager": {"musics": ["Song", "Dance"], "playMusicOnAwake": true}}]},
                    {"name": "Band", "parts": [{"engine.Machine": {"file": "band"}}]}])"};
    Machine& machine{stage.Step().Get<Machine>("Band")};

    /// Each voice that sounds, with its volume in percent.
    static std::string Heard() {
        // Sorts the voices as text, which makes the result independent of the order in which the
        // world finds them, and keeps two equal voices as two. As text, "Drum 100" comes before
        // "Drum 25".
        std::multiset<std::string> voices;
        for (auto& voice : world.FindAll<QvTool::SoundPlay>())
            if (voice->audioSource()->IsPlaying())
                voices.insert(fmt::format("{} {:.0f}", voice->SoundName(), voice->AudioVolume() * 100));
        return fmt::format("{}", fmt::join(voices, ", "));
    }
};

TEST_F(Band, PlaysAsItsMachineSays) {
    // Each row goes on from the voices the rows before it left, so their order matters. A fade
    // from 100 to 50 over 2 s stands at 75 after 1 s and stays there once Idle ends the action.
    // From 75 to 50 over 0.5 s, a quarter second gives 62.5, printed as 62. A late drum is dropped
    // if its state is left before the 0.5 s are over.
    struct {
        std::string wish;
        int quarters;  ///< Of a second, until somebody listens.
        std::string heard;
    } evening[] = {{"soft flute", 0, "Flute 50"},
                   {"flute", 0, "Flute 100"},  // the same voice
                   {"drum instead", 0, "Drum 100"},
                   {"one drum", 0, "Drum 100"},
                   {"softer", 4, "Drum 75"},
                   {"Idle", 4, "Drum 75"},  // whoever led it has left
                   {"soft by name", 1, "Drum 62"},
                   {"soft by name", 3, "Drum 50"},
                   {"lower", 2, "Drum 25"},
                   {"back", 2, "Drum 50"},
                   {"away", 1, "Drum 25"},
                   {"Idle", 3, ""},  // this fade is the manager's
                   {"late drum", 1, ""},
                   {"Idle", 4, ""},
                   {"late drum", 2, "Drum 100"},
                   {"drum", 0, "Drum 100, Drum 25"},
                   {"one more drum", 0, "Drum 100, Drum 25, Drum 75"},
                   {"all drums away", 0, ""},
                   {"kept drum", 0, "Drum 100"},
                   {"kept drum", 0, "Drum 100"},
                   {"kept drum away", 0, ""},
                   {"silent flute", 0, "Flute 0"}};
    for (auto& [wish, quarters, heard] : evening) {
        machine.SetState(wish);
        // With 0 quarters no time passes, so the row shows what entering the state did by itself.
        stage.Step(0.25f, quarters);
        EXPECT_EQ(Heard(), heard) << wish;
    }
    // The last wish began a flute at volume 0; it must still be a voice that the variable can
    // hold.
    EXPECT_TRUE(*machine.Find<AnyRef>("voice"));
}

TEST_F(Band, ComesBackAsSoftAsItBeganWhileMuted) {
    // The volume for all sounds is 0 when the flute starts. Its own 0.5 must be kept apart from
    // that, or it would come back silent or at full volume.
    SoundManager::SetSoundVolume(0);
    machine.SetState("soft flute");
    SoundManager::SetSoundVolume(1);
    EXPECT_EQ(Heard(), "Flute 50");
}

TEST_F(Band, SwitchesMusicOneFrameLaterAndStopsWhileTimeStands) {
    auto music = [] { return SoundManager::instance()->currentMusic()->clip->name; };
    machine.SetState("dance");
    // Even with both fade times at 0 the old music is still current right after the call; the
    // change needs one frame.
    EXPECT_EQ(music(), "Song");
    stage.Step();
    EXPECT_EQ(music(), "Dance");

    machine.SetState("flute");
    machine.SetState("away");
    // The one-second fade must run on unscaled time: after 0.75 s the state is still waiting for
    // it, after 1.25 s it is over and the flute is silent.
    now.timeScale = 0;
    stage.Step(0.25f, 3);
    EXPECT_EQ(machine.ActiveState(), "away");
    stage.Step(0.25f, 2);
    EXPECT_EQ(machine.ActiveState(), "Idle");
    EXPECT_EQ(Heard(), "");
}
