/*
 * Checks sound distances that depend on the shape of the window, and a sound that repeats until it
 * switches its object off. The fixture puts a distance table, a machine and a silent sound into
 * the content before a test builds its stage. The window size and the input devices are global, so
 * the tests set them before the parts read them.
 */
#include "scene_play/distance_sounds.h"

#include "audio/sound_manager.h"
#include "engine/render/screen_size.h"
#include "input/rumble.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tests/wav.h"

using namespace GameFlow;

struct Distances : testing::Test {
    Content content{
        {"Far.asset.json",
         R"({"GameFlow.SObj_SoundDistanceSetting": {"dataInfo": [[1.33, 8], [1.78, 10], [2.17, 12]], "globalMultiplier": 2}})"},
        {"machines/Far.machine.json", R"({"start": "A", "vars": {"float": {"reach": 0}}, "states": {"A": {}}})"},
        {"sounds/Stone.wav", Wav(4, std::vector<std::int16_t>(4))}};
};

TEST_F(Distances, FitTheWindow) {
    auto before = engine::screenSize;
    // The table pairs an aspect ratio with a distance, and globalMultiplier doubles it. 1920 /
    // 1080 is about 1.778, which takes the row of 1.78: 10 * 2 = 20. 2400 / 1080 is about 2.22,
    // past the last row, and still gets 12 * 2 = 24.
    for (auto [size, distance] : {std::pair(engine::Vec2{2400, 1080}, 24), {{1920, 1080}, 20}, {{1024, 768}, 16}}) {
        Stage stage(R"([{"name": "Land", "active": false, "children": [
            {"name": "Voice", "parts": ["engine.AudioSource", {"GameFlow.SoundTemplateSet": {"audioSource": "Voice", "setting": "Far"}}]},
            {"name": "Machine", "parts": [{"engine.Machine": {"file": "Far"}},
                {"GameFlow.SetFloatWithSObjSetting": {"setting": "Far", "fsmTarget": "Machine", "floatVariableName": "reach"}}]}]}])");
        engine::screenSize = size;
        // Land starts inactive so that its parts wake after the window size is set.
        stage["Land"].SetActive(true);
        stage.Step();
        EXPECT_EQ(stage.Get<engine::AudioSource>("Voice").maxDistance, distance);
        EXPECT_EQ(*stage.Get<engine::Machine>("Machine").Find<float>("reach"), distance);
    }
    // The size outlives the stage, and later tests would otherwise run with the last one tried
    // here.
    engine::screenSize = before;
}

TEST_F(Distances, SoundsComeAgainAndAgain) {
    const struct {
        const char *what, *fields;
        int sounds;
        float seconds;  ///< Until it is off.
    } cases[] = {
        {"at fixed times", R"("count": 2, "distance": 1.5)", 2, 3},
        {"with an effect that loops in a second", R"("count": 2, "target": "Dust", "delayFade": 9)", 3, 2},
    };
    for (auto& [what, fields, sounds, seconds] : cases) {
        Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]},
            {"name": "Dust", "parts": [{"engine.Particles": {"duration": 1}}]},
            {"name": "Centre", "active": false, "parts": [{"GameFlow.W62_ToCenterSound": {"sound": {"soundName": "Stone"}, )" +
                    std::string(fields) + "}}]}]");
        stage.Pad();
        stage.Step();
        GameInput::GameInputManager::SetInputMode(GameInput::InputMode::GamePad);
        stage.Get<W62_ToCenterSound>("Centre").ToPlay();
        EXPECT_EQ(engine::devices.gamepad.lowMotor, 0.2f);
        // Voices are told apart by id, so one that is met in several steps counts once.
        std::set<engine::Id> heard;
        float time = 0;
        // The limit of 9 seconds ends the loop if the object is never switched off.
        for (; stage["Centre"].Active() && time < 9; time += 0.25f) {
            if (auto voice = QvTool::SoundManager::GetCurrentSoundPlay("Stone")) heard.insert(voice.id());
            stage.Step(0.25f);
        }
        // A voice that began in the last step would be missed by the loop, which looks before it
        // steps.
        if (auto voice = QvTool::SoundManager::GetCurrentSoundPlay("Stone")) heard.insert(voice.id());
        EXPECT_EQ(heard.size(), sounds) << what;
        EXPECT_NEAR(time, seconds, 0.3f) << what;
    }
}

TEST_F(Distances, SoundsEndWithTheirComponent) {
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]},
        {"name": "Centre", "parts": [{"GameFlow.W62_ToCenterSound": {"sound": {"soundName": "Stone"}, "distance": 0.5}}]}])");
    stage.Step();
    auto& centre = stage.Get<W62_ToCenterSound>("Centre");
    centre.ToPlay();
    centre.SetEnabled(false);
    stage.Step(0.25f, 9);
    // The end of the sequence would have switched the object off, so its being active shows that
    // the sequence stopped with the component.
    EXPECT_TRUE(stage["Centre"].Active()) << "it went on to its last one";
}
