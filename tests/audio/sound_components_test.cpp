/*
 * Checks the components that make sounds for buttons, animals, brooks and pictures, beside a sound
 * manager that does the playing. The sound files are silent and matter only by their length, and a
 * test asks the manager whether a name is sounding or reads the volume of its source. Most scenes
 * come from one helper, which puts the parts under test on a single object.
 */
#include "audio/sound_components.h"

#include "audio/sound_manager.h"
#include "engine/data/store.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tests/wav.h"

using namespace QvTool;
using engine::AudioSource;
using S = SoundManager;

struct Garden : testing::Test {
    // Frog lasts 1 s, Hen 3 s and Brook 9 s; the expected patterns and waits are built on these
    // lengths.
    Content content{{"sounds/Frog.wav", Silence(1)}, {"sounds/Hen.wav", Silence(3)}, {"sounds/Brook.wav", Silence(9)}};

    /// One object, which sounds, beside a sound manager.
    static std::string With(const std::string& parts) {
        return R"([{"name": "Sound", "parts": [{"QvTool.SoundManager": {"poolSounds": [{"name": "Pond", "sounds": ["Frog"]}]}}]},
                   {"name": "Thing", "at": [3, 0], "parts": [)" +
               parts + "]}]";
    }
    /// A letter for every quarter of a second: whether that sound was heard.
    static std::string Heard(Stage& stage, const std::string& name, int quarters) {
        // The comma runs the frame first and then asks, so a letter tells of the end of its
        // quarter.
        std::string heard;
        while (quarters--) heard += (stage.Step(0.25f), S::GetCurrentSoundPlay(name)) ? 'x' : '-';
        return heard;
    }
};

TEST_F(Garden, ButtonsSoundOnPressOrClickAndOnEverySubmit) {
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Button", "parts": [{"engine.UIRect": {"anchors": [0, 0], "position": [50, 50], "size": [40, 40]}}, "engine.Image",
                "engine.Button", {"QvTool.UIBtnPlaySound": {"parms": {"soundName": "Frog"}}}]}]}])");
    auto& button = stage.Get<UIBtnPlaySound>("Button");
    stage.Step();
    auto sounds = [&](const std::function<void()>& act) {
        // Cuts off what the act before may have left sounding, since a Frog lasts much longer than
        // the short frame below.
        S::StopSound("Frog", true);
        act();
        stage.Step(0.0625f);
        return bool(S::GetCurrentSoundPlay("Frog"));
    };
    for (auto [trigger, onPress] :
         {std::pair(UIBtnPlaySound::EventType::Press, true), {UIBtnPlaySound::EventType::Click, false}}) {
        button.triggerType = trigger;
        // The button spans 30 to 70 both ways, so this is its middle. With Press the sound comes
        // here and not on release; with Click it is the other way round.
        EXPECT_EQ(sounds([&] { stage.Mouse().Press({50, 50}); }), onPress);
        EXPECT_EQ(sounds([&] { stage.Mouse().Release(); }), !onPress);
        engine::PointerEvent event;
        EXPECT_TRUE(sounds([&] { button.HandleSubmit(event); }));
    }
}

TEST_F(Garden, AnimalsCallNowAndThen) {
    // A Frog is four letters long and a wait of 1 s four more. Where the wait comes first there
    // are only three dashes, because the call begins within the fourth frame and is heard at its
    // end.
    const struct {
        const char *what, *parts, *heard;
    } cases[] = {
        {"always: the wait begins when the call has ended",
         R"({"QvTool.RatePlaySound": {"parms": {"soundName": "Frog"}, "minTime": 1, "maxTime": 1, "playRate": 100}})",
         "xxxx----xxxx----"},
        {"never, after the first time",
         R"({"QvTool.RatePlaySound": {"parms": {"soundName": "Frog"}, "minTime": 0.25, "maxTime": 0.25, "playRate": 0}})",
         "xxxx------------"},
        {"first a wait",
         R"({"QvTool.RatePlaySound": {"parms": {"soundName": "Frog"}, "minTime": 1, "maxTime": 1, "playRate": 100,
             "playOnFirst": false, "rateOnEnable": true}})",
         "---xxxx----xxxx-"},
        {"the clip's length on top of the pause",
         R"({"AudioRamdomPlay": {"aName": "Frog", "minTime": 1, "maxTime": 1, "playRate": 100}})", "---xxxx----xxxx-"},
        {"one of a group",
         R"({"GameFlow.AudioRamdomPlay_PoolSound": {"aName": "Pond", "minTime": 1, "maxTime": 1, "playRate": 100}})",
         "---xxxx----xxxx-"},
    };
    for (auto& [what, parts, heard] : cases) {
        Stage stage(With(parts));
        EXPECT_EQ(Heard(stage, "Frog", 16), heard) << what;
        stage["Thing"].SetActive(false);
        // Ends a call that may still be sounding, so that the twelve quarters after it can only
        // show a new one.
        S::StopSound("Frog", true);
        EXPECT_EQ(Heard(stage, "Frog", 12), "------------") << what;
    }
}

TEST_F(Garden, AnimalsThatAreSwitchedOffKeepSilent) {
    Stage stage(
        With(R"({"QvTool.RatePlaySound": {"parms": {"soundName": "Hen"}, "minTime": 0, "maxTime": 0, "playRate": 100}},
                        {"AudioRamdomPlay": {"aName": "Brook", "minTime": 0.25, "maxTime": 0.25, "playRate": 100}})"));
    EXPECT_EQ(Heard(stage, "Hen", 2) + Heard(stage, "Brook", 2), "xxxx");
    stage.Get<RatePlaySound>("Thing").SetEnabled(false);  // its object stays
    stage.Get<AudioRamdomPlay>("Thing").SetEnabled(false);
    // Hen lasts 3 s and Brook 9 s, and both are silent within the next 2 s. So switching the
    // component off cuts the call short and does not merely hold back the next.
    EXPECT_EQ(Heard(stage, "Hen", 4) + Heard(stage, "Brook", 4), "--------");
}

TEST_F(Garden, WhatSoundsWhileItIsOnFadesIfItLoops) {
    for (bool loops : {true, false}) {
        Stage stage(
            With(R"({"QvTool.OnEnablePlaySound": {"parms": {"soundName": "Hen", "fadeOutTime": 1, "soundIsLoop": )" +
                 std::string(loops ? "true" : "false") + "}}}"));
        stage.Step();
        auto voice = S::GetCurrentSoundPlay("Hen");
        // The voice sounds from where the object stands, at 3.
        EXPECT_EQ(voice->object().Position().x, 3);
        stage["Thing"].SetActive(false);
        stage.Step(0.25f, 2);
        // Half a second into the fade the loop is quieter but still there. The single call is left
        // to run out at full volume.
        EXPECT_EQ(voice->AudioVolume(), loops ? 0.25f : 1);
        stage["Thing"].SetActive(true);
        // Switching on sounds again, even while the earlier voice may still be there.
        EXPECT_TRUE(S::GetCurrentSoundPlay("Hen"));
    }
}

TEST_F(Garden, WhatBeginsWhileAllIsMutedKeepsItsShare) {
    for (auto parts : {R"({"QvTool.OnEnablePlaySound": {"parms": {"soundName": "Hen", "volume": 0.25, "soundIsLoop": true}}})",
                       R"({"AudioRamdomPlay": {"aName": "Hen", "minTime": 0, "maxTime": 0, "volumePercent": 0.25, "playRate": 100}})"}) {
        Stage stage(With(parts));
        // Muted before the first frame, so the sound begins at 0. Its share of 0.25 has to be kept
        // apart from the volume heard, for it cannot be won back from 0.
        S::SetSoundVolume(0);
        stage.Step(0.25f, 2);
        S::SetSoundVolume(1);
        EXPECT_EQ(S::GetCurrentSoundPlay("Hen")->AudioVolume(), 0.25f);
    }
}

TEST_F(Garden, BrooksObeyTheVolume) {
    const struct {
        const char *what, *parts;
        float volume;  ///< Of the source, while the effects stand at 0.5.
    } cases[] = {
        {"started by itself", R"({"AudioLoop": {"playOnEnable": true, "firstDelayPlay": 0, "volumePercent": 0.5}},
                                 {"engine.AudioSource": {"clip": "Brook"}})",
         0.25f},
        {"started by its source",
         R"("AudioLoop", {"engine.AudioSource": {"clip": "Brook", "volume": 0.5, "playsWhenOn": true}})", 0.25f},
        {"by name",
         R"({"AudioNormal": {"aSource": "Thing"}}, {"engine.AudioSource": {"clip": "Brook", "volume": 0.5, "playsWhenOn": true}})",
         0.25f},
    };
    for (auto& [what, parts, volume] : cases) {
        SCOPED_TRACE(what);
        Stage stage(With(parts));
        auto& source = stage.Get<AudioSource>("Thing");
        S::SetSoundVolume(0.5f);
        // A volume of 0 must not stop the source: it goes on playing unheard, so that it is there
        // when the volume returns.
        auto check = [&](float wanted) {
            stage.Step();
            EXPECT_TRUE(source.IsPlaying());
            EXPECT_EQ(source.volume, wanted);
        };
        // In all three cases the share is 0.5 and the effects stand at 0.5, which gives 0.25. The
        // share comes from the component in the first and from the source in the others.
        check(volume);
        S::SetSoundVolume(0);
        check(0);
        stage["Thing"].SetActive(false);
        stage.Step();
        EXPECT_FALSE(source.IsPlaying());
        // Switched on again while muted. The 0 found now must not be taken for the share, or the
        // last check would stay silent.
        stage["Thing"].SetActive(true);
        check(0);
        S::SetSoundVolume(0.5f);
        check(volume);
    }
}

TEST_F(Garden, ABrookThatIsSwitchedOffDropsItsStart) {
    Stage stage(With(
        R"({"AudioLoop": {"playOnEnable": true, "firstDelayPlay": 1}}, {"engine.AudioSource": {"clip": "Brook"}})"));
    auto& source = stage.Get<AudioSource>("Thing");
    stage.Step(0.25f, 2);
    EXPECT_FALSE(source.IsPlaying());
    stage.Get<AudioLoop>("Thing").SetEnabled(false);
    // Two seconds, well past the delay of 1 s, so the start that was pending has been dropped with
    // the component.
    stage.Step(0.25f, 8);
    EXPECT_FALSE(source.IsPlaying());
    stage.Get<AudioLoop>("Thing").SetEnabled(true);
    // Switched on again, the brook plays after a single frame: the delay holds only for the first
    // time.
    stage.Step();
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_TRUE(source.loops);
}

TEST_F(Garden, PicturesOnACanvasSoundFromTheirSide) {
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Hen", "parts": [{"engine.UIRect": {"anchors": [0, 0.5]}},
                {"QvTool.RatePlaySound": {"parms": {"soundName": "Hen"}, "convertFollow": "Hen"}}]}]}])");
    stage.Step();
    auto voice = S::GetCurrentSoundPlay("Hen");
    // The picture is anchored to the left edge of the canvas, so its voice lies well to the left
    // of the middle, and a blend of 1 lets it be heard from there.
    EXPECT_LT(voice->object().Position().x, -100);
    EXPECT_EQ(voice->audioSource()->blend, 1);
}
