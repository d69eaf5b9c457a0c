/*
 * Checks when sounds may be heard, first by pressing and releasing the mouse on a stone, then by
 * muting everything in one scene and loading another.
 */
#include "scene_play/tap_sounds.h"
#include "audio/sound_manager.h"

#include "engine/data/scenes.h"
#include "tests/stage.h"

using QvTool::SoundManager;

TEST(TapPlaySound, AnswersAPressOrAClick) {
    for (auto trigger : {TapPlaySound::EventType::Press, TapPlaySound::EventType::Click}) {
        Stage stage(R"([
            {"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
            {"name": "Sound", "parts": ["QvTool.SoundManager"]},
            {"name": "Stone", "parts": ["engine.BoxCollider", "TapPlaySound"]}])");
        stage.Get<TapPlaySound>("Stone").triggerType = trigger;
        stage.Step(0.0625f);
        stage.Mouse().Press({960, 540});
        stage.Step(0.0625f);
        // After the press alone, only the stone set to Press may sound. The one set to Click has
        // to wait for the release.
        EXPECT_EQ(bool(SoundManager::GetCurrentSoundPlay("btnSound")), trigger == TapPlaySound::EventType::Press);
        stage.Mouse().Release();
        stage.Step(0.0625f);
        EXPECT_TRUE(SoundManager::GetCurrentSoundPlay("btnSound"));
    }
}

TEST(Village, IsSilentOnceAllIsMutedElsewhere) {
    Stage stage("SoundRoom");
    // The volume is set before Spring is loaded, so it has to reach sources that do not exist yet.
    SoundManager::SetMasterVolume(0);
    engine::LoadScene("Spring", engine::LoadMode::Single);
    stage.Step(0.25f, 8);  // a scene begins with its own sounds
    EXPECT_TRUE(SoundManager::instance()->currentMusic()->IsPlaying());
    for (auto& root : engine::world.ActiveScene().roots)
        for (auto& source : root->GetAllBelow<engine::AudioSource>(engine::Search::All)) {
            // A playing source must be at volume 0. A source at rest must not be one that starts
            // when switched on, or it could break the silence later. The music itself keeps
            // playing, unheard.
            bool obeys = source->IsPlaying() ? source->volume == 0 : !source->playsWhenOn;
            EXPECT_TRUE(obeys) << source->object().name;
        }
}
