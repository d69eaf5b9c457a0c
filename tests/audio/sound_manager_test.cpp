/*
 * Tests the sound manager as a whole: voices that start, fade, loop and end, volumes the player
 * sets, and panels that lower music and effects for a while. One scene with music already playing
 * serves each test. Voices are held by references that become empty when the sound ends, even if
 * the object behind them is used again. What is heard is a sound's own share times the current
 * level, and most numbers here check that neither is lost when the other changes.
 */
#include "audio/sound_manager.h"

#include "audio/sound_requests.h"
#include "engine/data/store.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tests/wav.h"

using namespace QvTool;
using engine::AudioSource, engine::store, engine::world;
using S = SoundManager;

struct Sounds : testing::Test {
    // Stands before the stage, because the scene looks for these files as it is built.
    Content content{{"sounds/Door.wav", Silence(3)},
                    {"sounds/Frog.wav", Silence(1)},
                    {"sounds/Bird.wav", Silence(1)},
                    {"sounds/Song.wav", Silence(90)},
                    {"sounds/Click.wav", Silence(1)},
                    {"SharedSounds.asset.json",
                     R"({"QvTool.SharedSounds": {"poolSounds": [{"name": "select", "sounds": ["Click", "Door"]}]}})"},
                    {"sounds/Dance.wav", Silence(90)}};
    Stage stage{R"([
        {"name": "Sound", "parts": [{"QvTool.SoundManager": {
            "sounds": ["Door", "Frog", "Bird"], "musics": ["Song", "Dance"], "playMusicOnAwake": true,
            "poolSounds": [{"name": "Pond", "sounds": ["Frog", "Bird"]}, {"name": "Frogs", "sounds": ["Frog", "Frog"]},
                           {"name": "Nobody"}],
            "tableTemplate": [{"groupName": "Far", "template": "Far voice"}]}}]},
        {"name": "Voices", "children": [{"name": "Far voice", "parts": ["engine.AudioSource", "QvTool.SoundPlay"]}]},
        {"name": "Brook", "parts": [{"engine.AudioSource": {"clip": "Door", "loops": true}}]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Lid", "parts": [{"engine.UIRect": {"position": [480, 360]}}]}]}])"};
    // Can be bound here because playMusicOnAwake has the song playing once the scene stands;
    // without it there might be no music to refer to.
    AudioSource& music = *S::instance()->currentMusic();
    AudioSource& brook = stage.Get<AudioSource>("Brook");

    /// The volume after each of so many frames.
    std::vector<float> Levels(const AudioSource& source, int frames, float seconds = 0.5f) {
        std::vector<float> levels;
        while (frames--) levels.push_back((stage.Step(seconds), source.volume));
        return levels;
    }
};

struct Course {
    const char* what;
    std::function<S::Voice()> play;
    std::string heard;  ///< The volume after each quarter of a second, in percent.
    // Runs once, after the fourth quarter. A course that leaves it out gets one that does nothing.
    std::function<void(SoundPlay&)> afterOneSecond = [](SoundPlay&) {};
};

TEST_F(Sounds, RunTheirCourseAndEndOnce) {
    // Door lasts 3 s, so its voice gives 11 numbers and is gone in the twelfth quarter. A muted
    // Door gives as many: it runs on unheard to its end. The Frog repeated for 2.5 s is gone in
    // the tenth. In the last course the voice stays at 0 although the level of the effects is
    // still changing.
    const Course courses[] = {
        {"once, with fades", [] { return S::PlaySound("Door", {.volume = 1, .fadeIn = 0.5f, .fadeOut = 1}); },
         "100 100 100 100 100 100 100 75 50 25 0"},
        {"repeated for a time",
         [] { return S::PlaySound("Frog", {.volume = 0.5f, .playTime = 2.5f, .fadeOut = 0.5f}); },
         "50 50 50 50 50 50 50 25 0"},
        {"a loop, faded out", [] { return S::PlayLoopSound("Frog"); }, "100 100 100 100 50 25 0",
         [](auto& voice) {
             voice.FadeOut(1);
             S::FadeVolumeWith2DLoop(0.5f, 2);  // a panel opens
         }},
        {"rounds with pauses, stopped",
         [] { return S::PlayLoopSound("Frog", {.fadeIn = 1, .pauseMin = 0.5f, .pauseMax = 0.5f}); }, "50 75 100 100",
         [](auto& voice) { voice.Stop(); }},
        {"muted before its fade", [] { return S::PlaySound("Door", {.fadeOut = 1}); }, "100 100 100 100 0 0 0 0 0 0 0",
         [](auto&) { S::SetSoundVolume(0); }},
        {"faded out before its end, while the level changes",
         [] {
             // The course before has muted the effects on the same stage, so they are turned up
             // again first.
             S::SetSoundVolume(1);
             return S::PlaySound("Door");
         },
         "100 100 100 100 0 0 0 0 0 0 0",
         [](auto& voice) {
             voice.FadeOut(0.25f);
             S::FadeSoundVolume(1, 0.5f);
         }},
    };
    stage.Step(0.25f);
    for (auto& one : courses) {
        SCOPED_TRACE(one.what);
        auto voice = one.play();
        int ended = 0;
        voice->eventFinish.push_back([&] { ended++; });
        std::string heard;
        // About 12 s, longer than any of the courses, so that an end told twice would be counted.
        for (int quarter = 1; quarter < 50; quarter++) {
            stage.Step(0.25f);
            // The reference is empty once the sound has ended, which is what ends the row of
            // numbers.
            if (voice) heard += fmt::format("{}{}", heard.empty() ? "" : " ", voice->AudioVolume() * 100);
            if (voice && quarter == 4) one.afterOneSecond(*voice);
        }
        EXPECT_EQ(heard, one.heard);
        EXPECT_EQ(ended, 1);
    }
}

TEST_F(Sounds, OfARandomLoopNeverPlayTwiceInARow) {
    auto pond = S::PlayLoopRangeSound("Pond"), frogs = S::PlayLoopRangeSound("Frogs");
    std::string heard;
    for (int second = 0; second < 6; second++) {
        heard += pond->SoundName()[0];
        stage.Step(1);
    }
    // With two sounds in the group, never the same twice means strict turns; only the first is
    // left to chance.
    EXPECT_TRUE(heard == "FBFBFB" || heard == "BFBFBF") << heard;
    // This group holds the same sound twice. With no other to choose it still plays, while a group
    // without sounds gives an empty voice.
    EXPECT_EQ(frogs->SoundName(), "Frog");
    EXPECT_FALSE(S::PlayLoopRangeSound("Nobody"));
    EXPECT_FALSE(S::PlaySound("Nobody"));
}

TEST_F(Sounds, GiveTheirVoiceToTheNextOne) {
    // Declared out here because the listener below fills it after the first sound has ended.
    S::Voice second;
    auto first = S::PlaySound("Frog", {}, "Far");
    // The plain pointer is kept for comparison, since the reference becomes empty when its sound
    // ends.
    auto* voice = first.Get();
    EXPECT_EQ(&voice->object(), &stage["Far voice"]);
    first->eventFinish.push_back([&] { second = S::PlayLoopSound("Bird", {}, "Far"); });
    stage.Step(0.5f, 3);
    EXPECT_FALSE(first);
    // The sound begun from within the end of the first gets the same voice. The old reference is
    // empty all the same, so it cannot be used to stop the new sound.
    EXPECT_EQ(second.Get(), voice);
    stage.Step(0.5f, 3);
    EXPECT_EQ(second->SoundName(), "Bird");
    // The end of the first sound must not stop or put away the voice that has just been given to
    // the second.
    EXPECT_TRUE(voice->audioSource()->IsPlaying());
    second->Stop();
    EXPECT_FALSE(voice->object().Active());

    std::vector<S::Voice> others{S::PlaySound("Door"), S::PlaySound("Frog"), S::PlaySound("Door"),
                                 S::PlaySound("Door", {}, "Unknown")};
    S::StopSound("Door", true);
    std::erase_if(others, [](auto& other) { return !other; });
    // Every Door is stopped by the one call and the Frog is left. The test ends here on failure,
    // because the next line reads the first element.
    ASSERT_EQ(others.size(), 1u);
    EXPECT_EQ(others[0]->SoundName(), "Frog");
}

TEST_F(Sounds, OfAPanelComeFromTheirSideOfIt) {
    auto creak = S::PlaySound("Door");
    creak->audioSource()->maxDistance = std::hypot(960.0f, 540.0f);  // from the middle to a corner of the window
    creak->SetPosition(stage["Lid"].Get<engine::UIRect>());
    // The lid is 600 from the middle, well inside the largest distance of about 1101 set above.
    EXPECT_LT(Distance(creak->object().Position(), engine::Vec3{480, 360, 0}), 0.1f);
    EXPECT_EQ(creak->audioSource()->blend, 1);  // heard from there
}

TEST_F(Sounds, FollowThePlayersVolumesWhichAreKept) {
    EXPECT_EQ(std::tuple(S::masterVolume(), S::soundVolume(), S::musicVolume()), std::tuple(1, 1, 0.5f));
    std::string told;
    for (auto [name, event] : {std::pair('a', &S::eventOnMasterVolume), std::pair('e', &S::eventOnSoundVolume),
                               std::pair('m', &S::eventOnMusicVolume)})
        event->Add({}, [&told, name](float value) { told += fmt::format("{}{} ", name, value); });
    auto half = S::PlayLoopSound("Frog", {.volume = 0.5f});
    S::SetSoundVolume(0.75f);
    S::SetSoundVolume(0.75f);
    S::SetMasterVolume(0.25f);
    // Setting the same volume again tells nothing. A new master volume tells of itself and then of
    // music and effects, with the values that the player chose for them.
    EXPECT_EQ(told, "e0.75 a0.25 m0.5 e0.75 ");
    // The master is a limit and not a factor: of 0.75 and 0.25 the smaller counts. The loop with
    // its share of 0.5 is then heard at 0.125, and the music falls from 0.5 to 0.25.
    EXPECT_EQ(S::soundVolume(), 0.25f);
    EXPECT_EQ(half->AudioVolume(), 0.125f);
    EXPECT_EQ(music.volume, 0.25f);
    world.Destroy(stage["Sound"]);
    EXPECT_EQ(store.GetFloat("Qv_MasterVolume"), 0.25f);
    // The player's own choice is stored, not the 0.25 to which the master limits it, so it comes
    // back when the master is raised.
    EXPECT_EQ(store.GetFloat("Qv_SoundVolume"), 0.75f);
    EXPECT_EQ(store.GetFloat("Qv_MusicVolume"), 0.5f);
}

TEST_F(Sounds, AreLoweredByPanelsStepByStep) {
    NavigateFadeMusicAction outer{.fadeTime = 1}, inner{.fadeTime = 0.5f, .percent = 0.25f, .pauseOnFadeDone = true};
    EXPECT_TRUE(outer.PlayForward());
    // Already played forward, so it refuses and does not lower the music a second time.
    EXPECT_FALSE(outer.PlayForward());
    EXPECT_EQ(Levels(music, 3), (std::vector{0.375f, 0.25f, 0.25f}));
    inner.PlayForward();
    stage.Step(0.5f);
    // A quarter of the player's 0.5, not of the 0.25 to which the outer panel has brought it:
    // shares of nested panels do not multiply.
    EXPECT_EQ(music.volume, 0.125f);
    EXPECT_FALSE(music.IsPlaying());
    inner.PlayBackward();
    // The music goes on as soon as the panel closes, and then rises to the level of the outer one.
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_EQ(Levels(music, 1), (std::vector{0.25f}));

    NavigateFadeMusicAction innermost{.fadeTime = 0.5f, .percent = 0.1f};
    inner.PlayForward();
    // The inner fade is overtaken before it is done, yet the music still pauses as the inner panel
    // asked.
    innermost.PlayForward();  // before the music pauses
    stage.Step(0.5f);
    EXPECT_FALSE(music.IsPlaying());
    innermost.PlayBackward();
    inner.PlayBackward();
    stage.Step(0.5f);
    EXPECT_TRUE(music.IsPlaying());

    inner.fadeTime = 2;
    inner.PlayForward();  // closed before it is done
    stage.Step(0.5f);
    // Closed after 0.5 s of its 2. The pause that was to follow the fade must not come later, when
    // no panel is open any more.
    inner.PlayBackward();
    outer.PlayBackward();
    EXPECT_EQ(Levels(music, 8).back(), 0.5f);
    EXPECT_TRUE(music.IsPlaying());

    outer.PlayForward();
    stage.Step(0.5f);
    S::SetMusicVolume(1);  // the fade ends at a share of this
    // Half of the new volume of 1, though the fade began while the volume was 0.5.
    EXPECT_EQ(Levels(music, 2).back(), 0.5f);
}

TEST_F(Sounds, OfTheSceneKeepTheirShareThroughFades) {
    S::PlaySound(brook, 0.5f);
    auto frog = S::PlayLoopSound("Frog", {.volume = 0.5f});
    // Here the time comes first and the share second; FadeVolumeWith2DLoop below takes them the
    // other way round.
    S::NavigateFadeSound(1, 0.25f);
    auto late = S::PlayLoopSound("Door");
    // A sound that begins during the fade starts at the level where the fade will end, not at the
    // level it has reached.
    EXPECT_EQ(late->AudioVolume(), 0.25f);
    // The share of 0.5 times 0.25 is 0.125, and half way from 0.5 to there is 0.3125.
    EXPECT_EQ(Levels(brook, 3), (std::vector{0.3125f, 0.125f, 0.125f}));
    EXPECT_EQ(frog->AudioVolume(), 0.125f);
    S::BackFadeSoundVolume();
    EXPECT_EQ(Levels(brook, 3), (std::vector{0.3125f, 0.5f, 0.5f}));

    S::FadeVolumeWith2DLoop(0.5f, 0.5f);
    stage.Step(0.5f, 2);
    // The same call once more: the loop stays at half of its share, 0.25, and does not sink to
    // 0.125.
    S::FadeVolumeWith2DLoop(0.5f, 0.5f);
    stage.Step(0.5f, 2);
    EXPECT_EQ(frog->AudioVolume(), 0.25f);
    S::FadeToSettingWith2DLoop(0.5f);
    stage.Step(0.5f, 2);
    EXPECT_EQ(frog->AudioVolume(), 0.5f);
    EXPECT_EQ(late->AudioVolume(), 1);
}

TEST_F(Sounds, KeepTheirShareThroughSilence) {
    S::PlaySound(brook, 0.5f);
    auto frog = S::PlayLoopSound("Frog", {.volume = 0.5f});
    struct {
        const char* what;
        std::function<void()> silence, back;
    } cases[] = {
        {"a fade", [] { S::FadeSoundVolume(0, 0); }, [] { S::FadeSoundVolume(0, 1); }},
        {"the effects", [] { S::SetSoundVolume(0); }, [] { S::SetSoundVolume(1); }},
        {"the master", [] { S::SetMasterVolume(0); }, [] { S::SetMasterVolume(1); }},
    };
    for (auto& [what, silence, back] : cases) {
        silence();
        // Volumes are not negative, so a sum of 0 means that both are silent.
        EXPECT_EQ(brook.volume + frog->AudioVolume(), 0) << what;
        back();
        EXPECT_EQ(std::pair(brook.volume, frog->AudioVolume()), std::pair(0.5f, 0.5f)) << what;
    }
    S::FadeVolumeWith2DLoop(0.5f, 0);
    S::SetSoundVolume(0.5f);  // while a panel keeps them low
    // Three halves multiply here: the share of the sound, the panel and the effects. Without the
    // panel 0.25 is left.
    EXPECT_EQ(frog->AudioVolume(), 0.125f);
    S::FadeToSettingWith2DLoop(0);
    EXPECT_EQ(frog->AudioVolume(), 0.25f);
}

TEST_F(Sounds, OfTemplatesNeedNoLineInTheScene) {
    // Click is not among the manager's own sounds and is found by its file name. The group
    // "select" comes from the shared sounds.
    EXPECT_TRUE(S::PlaySound("Click"));
    EXPECT_TRUE(S::PlaySoundCommon("select"));
    EXPECT_FALSE(S::PlaySound("Nothing"));
}

TEST_F(Sounds, ThatPauseTheMusicLetItGoOn) {
    ParamsSoundPlay found;
    found.soundType = SoundType::PlayAndPauseMusic;
    found.soundName = "Frog";
    auto loop = S::PlayLoopSound("Bird");
    int ended = 0;
    found.Play([&] { ended++; });
    // Starting this kind of sound ends the loops that are running and holds the music until the
    // sound is over.
    EXPECT_FALSE(loop);
    EXPECT_TRUE(found.IsPlaying());
    EXPECT_FALSE(music.IsPlaying());
    stage.Step(0.5f, 3);
    EXPECT_FALSE(found.IsPlaying());
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_EQ(ended, 1);
    found.soundName = "Nobody";
    found.Play();
    // No voice comes of this name, so no end would ever let the music go on; it must not be left
    // paused.
    EXPECT_TRUE(music.IsPlaying());
}

TEST_F(Sounds, OfTheSceneFadeFromWhereTheyAre) {
    ParamsSoundPlay water;
    water.soundType = SoundType::OwnSource;
    water.source = brook;
    water.fadeInTime = 2;
    water.Play();
    // A fade of 2 s gains 0.25 in each half second and is only half done after these two.
    EXPECT_EQ(Levels(brook, 2), (std::vector{0.25f, 0.5f}));
    water.FadeOut(1);
    // Falls from the 0.5 reached so far, not from full volume. The zeros after it show that the
    // unfinished rise does not go on.
    EXPECT_EQ(Levels(brook, 4), (std::vector{0.25f, 0.0f, 0.0f, 0.0f}));
}
