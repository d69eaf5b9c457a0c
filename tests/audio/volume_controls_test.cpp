/*
 * Clicks and confirms real controls on a small canvas and compares the volumes in SoundManager
 * with what the controls show and what the store holds. Changes travel both ways: a control sets
 * the volume, and a volume set elsewhere comes back to the controls that listen to the manager.
 * The fixture builds the panel anew for each test, and the tests move time on only through its
 * steps.
 */
#include "audio/volume_controls.h"

#include "audio/sound_manager.h"
#include "engine/application/application.h"
#include "engine/data/store.h"
#include "engine/ui/selection.h"
#include "input/input_mode.h"
#include "tests/stage.h"

using namespace QvTool;
using S = SoundManager;
using engine::store;
using Type = VolumeControl::VolumeType;

/// A panel with a slider from x 100 to 300 and two switches, one above the other.
struct PlayersVolumes : testing::Test {
    // Positions are the centres of the rectangles: 200 wide around x 200 gives the slider its 100
    // to 300. The clicks in the tests aim at these numbers, so both must change together.
    Stage stage{R"([
        {"name": "Sound", "parts": ["QvTool.SoundManager"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Effects",
             "parts": [{"engine.UIRect": {"anchors": [0, 0], "position": [200, 50], "size": [200, 40]}}, "engine.Image", "engine.Slider",
                       {"QvTool.UISoundSlider": {"txtPercent": "Percent", "listenerOnSoundManager": true, "isRealVolume": true, "btnMute": "Mute"}}]},
            {"name": "Percent", "parts": ["engine.UIRect", {"engine.Text": {"takesPointer": false}}]},
            {"name": "Mute",
             "parts": [{"engine.UIRect": {"anchors": [0, 0], "position": [50, 150], "size": [40, 40]}}, "engine.Image", "engine.Button",
                       {"QvTool.UISoundSwitch": {"volumeType": "SoundVolume", "listenerOnSoundManager": true,
                          "eventSwitchOn": [{"on": "Loud", "call": "SetActive", "with": [true]}],
                          "eventSwitchOff": [{"on": "Loud", "call": "SetActive", "with": [false]}]}}]},
            {"name": "Loud"},
            {"name": "Music",
             "parts": [{"engine.UIRect": {"anchors": [0, 0], "position": [50, 250], "size": [40, 40]}}, "engine.Image",
                       {"QvTool.UISoundSwitchGameObj": {"defaultVolume": 0.625, "onClickPlay": "Button", "goOn": "Playing", "goOff": "Silent"}}]},
            {"name": "Playing"}, {"name": "Silent"}]}])"};

    // One frame runs first, so each test starts with the parts already at work.
    PlayersVolumes() { stage.Step(); }
    // Press and release get a frame each, so the interface sees the button go down before it comes
    // up.
    void Click(engine::Vec2 at, int button = 0) {
        stage.Mouse().Press(at, button);
        stage.Step();
        stage.Mouse().Release(button);
        stage.Step();
    }
    std::string Percent() { return stage.Get<engine::Text>("Percent").text; }
};

TEST_F(PlayersVolumes, AreMutedByConfirmingTheirSlider) {
    // The only test here that sends keys, so it loads the input manager and selects the slider
    // before the first press.
    GameInput::GameInputManager::Load();
    S::SetSoundVolume(0.75f);
    engine::Selection::Select(stage["Effects"]);
    // The first confirmation mutes and the second brings back the 0.75 set above, which needs the
    // key released in between.
    for (float volume : {0.0f, 0.75f}) {
        stage.Keyboard().Press("enter");
        stage.Step();
        stage.Keyboard().Release("enter");
        stage.Step();
        EXPECT_EQ(S::RealSoundVolume(), volume);
    }
}

TEST_F(PlayersVolumes, AreSetBySliders) {
    EXPECT_EQ(Percent(), "100%");
    // A volume of 0.3 means a click at 100 + 200 * 0.3 = 160. At 0.305 the text has to round 30.5
    // to 31, where cutting off would give 30.
    for (auto [volume, percent] : {std::pair(0.5f, "50%"), {0.3f, "30%"}, {0.305f, "31%"}, {0.0f, "0%"}}) {
        Click({100 + 200 * volume, 50});
        EXPECT_FLOAT_EQ(S::RealSoundVolume(), volume);
        EXPECT_EQ(Percent(), percent);
    }
    auto& slider = stage.Get<engine::Slider>("Effects");
    S::SetSoundVolume(0.75f);  // by somebody else
    EXPECT_EQ(slider.Value(), 0.75f);
    S::SetMasterVolume(0.25f);  // a ceiling for what is heard
    EXPECT_EQ(slider.Value(), 0.75f);
    // Under isRealVolume the slider kept its 0.75 although the master went down to 0.25. Without
    // it, the next change of the master moves the slider as well.
    stage.Get<UISoundSlider>("Effects").isRealVolume = false;
    S::SetMasterVolume(0.5f);  // now the slider follows it, and takes the effects along
    EXPECT_EQ(slider.Value(), 0.5f);
    EXPECT_EQ(S::RealSoundVolume(), 0.5f);
}

TEST_F(PlayersVolumes, AreStoredWhenThePlayerLooksAway) {
    S::SetMusicVolume(0.25f);
    engine::application->SetPaused(true);  // the system may end the program now
    engine::application->SetPaused(false);
    // Forgetting first makes sure that the value read comes from what was saved at the pause.
    store.Forget();
    EXPECT_EQ(store.GetFloat("Qv_MusicVolume"), 0.25f);
}

TEST_F(PlayersVolumes, ComeBackAfterMuting) {
    auto& mute = stage.Get<UISoundSwitch>("Mute");
    S::SetSoundVolume(0.75f);
    // This switch leaves button 1 alone, so the volume must not move.
    Click({50, 150}, 1);
    EXPECT_EQ(S::soundVolume(), 0.75f);
    Click({50, 150});
    EXPECT_EQ(S::soundVolume(), 0);
    EXPECT_EQ(Percent(), "0%");
    EXPECT_FALSE(stage["Loud"].Active());
    // Two keys with similar names: this one keeps the volume to come back to, 0.75, while the next
    // keeps the current one, 0. The default of 1 below makes a missing key fail instead of passing
    // for silence.
    EXPECT_EQ(store.GetFloat("Qv_Sound_Volume"), 0.75f);
    EXPECT_EQ(store.GetFloat("Qv_SoundVolume", 1), 0);  // already now: the game may be killed
    engine::PointerEvent event;
    mute.HandleSubmit(event);
    EXPECT_EQ(S::soundVolume(), 0.75f);
    EXPECT_TRUE(stage["Loud"].Active());
    // Nobody touches the switch here. It listens to the manager, so its off event fires all the
    // same.
    S::SetSoundVolume(0);
    EXPECT_FALSE(stage["Loud"].Active());

    // With no remembered volume, switching on has to fall back on a first value: 0.5 for music, 1
    // for the others.
    for (auto [type, first] : {std::pair(Type::MusicVolume, 0.5f), {Type::SoundVolume, 1}, {Type::MasterVolume, 1}}) {
        mute.volumeType = type;
        for (auto key : {"Qv_Sound_Volume", "Qv_Music_Volume", "Qv_Master_Volume"}) store.Delete(key);
        S::SetMusicVolume(0);
        S::SetSoundVolume(0);
        S::SetMasterVolume(type == Type::MasterVolume ? 0 : 1);
        mute.OnSwitch();
        // Two volumes are at 0, so the largest is the one that was switched on. The master counts
        // only in its own turn, as it stands at 1 in the others and would hide the result.
        EXPECT_EQ(std::max({S::musicVolume(), S::soundVolume(), type == Type::MasterVolume ? S::masterVolume() : 0}),
                  first);
    }
}

TEST_F(PlayersVolumes, GoBackToAFixedValue) {
    EXPECT_TRUE(stage["Playing"].Active());
    EXPECT_FALSE(stage["Silent"].Active());
    // Unlike the switch for effects, this one takes button 1 too.
    Click({50, 250}, 1);
    EXPECT_EQ(S::musicVolume(), 0);
    EXPECT_TRUE(stage["Silent"].Active());
    EXPECT_FALSE(S::GetCurrentSoundPlay("Button"));
    Click({50, 250});
    EXPECT_EQ(S::musicVolume(), 0.625f);
    EXPECT_EQ(store.GetInt("Qv_Music_Volume_Switch"), 1);
    EXPECT_FALSE(stage["Silent"].Active());
    EXPECT_TRUE(S::GetCurrentSoundPlay("Button"));
    // The switch last turned the music on, so the next click turns it off, though it is silent
    // already. Going by the volume would have given 0.625.
    S::SetMusicVolume(0);
    Click({50, 250});  // it goes by what it did last
    EXPECT_EQ(S::musicVolume(), 0);
}
