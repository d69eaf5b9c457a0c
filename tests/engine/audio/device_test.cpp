/*
 * Checks how sounds start, pause, loop, end and get placed in space. Tests on a Stage use the
 * global audio and move its clock with Step. The Loudspeakers fixture instead renders OpenAL's
 * real mixer into memory, where Listen takes turns between rendering a sixtieth of a second and
 * stepping the device. One test opens a device that runs by the real clock and therefore has to
 * sleep. Nearly all sounds come from Tone, whose pitch and loudness are known, so expected levels
 * can be calculated.
 */
#include <AL/alext.h>

#include <chrono>
#include <thread>

#include "engine/audio/openal/openal_device.h"
#include "engine/audio/source.h"
#include "engine/audio/voice.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tests/wav.h"

using namespace engine;

// Makes a sine of 100 frames a wave, which is 441 Hz, with a peak of 8000 / 32768, about 0.24. A
// length of whole waves, such as 1 or 12 seconds, loops without a jump.
static std::shared_ptr<Clip> Tone(float length, int channels = 1) {
    auto clip = std::make_shared<Clip>();
    clip->length = length;
    clip->rate = 44100;
    clip->channels = channels;
    clip->frames = std::int64_t(length * 44100);
    for (int i = 0; i < clip->frames; i++)  // stereo: only the left side sounds
        for (int side = 0; side < channels; side++)
            clip->samples.push_back(side ? 0 : std::int16_t(8000 * std::sin(i * 2 * pi / 100)));
    return clip;
}

TEST(Playing, EndsWithItsClipAndNeverAnswersForAnother) {
    Stage stage;
    auto once = audio->Start(Tone(0.5f)), loop = audio->Start(Tone(0.5f), {.loops = true}),
         held = audio->Start(Tone(0.5f));
    audio->Pause(held);
    stage.Step();
    EXPECT_TRUE(audio->IsPlaying(once));
    EXPECT_EQ(audio->Position(once), 0.25f);
    // Now 0.75 s have passed: the half-second clip has ended, and the loop is a quarter into its
    // second round.
    stage.Step(0.25f, 2);
    EXPECT_FALSE(audio->IsAlive(once));
    EXPECT_EQ(audio->Position(loop), 0.25f);

    auto next = audio->Start(Tone(0.5f));
    EXPECT_EQ(next.source, once.source);
    // The new sound has taken over the old one's source, yet the old handle must not stop it.
    audio->Stop(once);
    EXPECT_TRUE(audio->IsPlaying(next));

    EXPECT_TRUE(audio->IsAlive(held) && !audio->IsPlaying(held));
    audio->Resume(held);
    stage.Step();
    // Nothing of the 0.75 s spent in pause counts; only the last quarter second does.
    EXPECT_EQ(audio->Position(held), 0.25f);

    audio->Set(loop, {.loops = false});
    stage.Step(0.25f, 2);
    EXPECT_FALSE(audio->IsAlive(loop));
    EXPECT_FALSE(audio->IsAlive(audio->Start(nullptr)));
}

TEST(Playing, KeepsItsClipNoLongerThanItLasts) {
    Stage stage;
    std::weak_ptr<Clip> ended, stopped;
    {
        // The test's own pointers end with this block, so afterwards only the audio could keep the
        // clips alive. One clip ends by itself, the other is stopped long before its end.
        auto one = Tone(0.25f), other = Tone(1);
        ended = one, stopped = other;
        audio->Start(one);
        audio->Stop(audio->Start(other));
    }
    stage.Step(0.25f, 2);
    EXPECT_TRUE(ended.expired() && stopped.expired());
}

/// As when a sound server stops: nothing sounds any more.
struct LostDevice : AudioDevice {
    struct LostVoice : Voice {
        void Set(const Hearing&) override {}
        void Pause() override {}
        void Resume() override {}
        float Position() const override { return 0; }
        bool Step(float) override { return false; }
    };
    void SetListener(Vec3) override {}
    bool IsLost() const override { return true; }
    std::unique_ptr<Voice> MakeVoice(std::shared_ptr<const Clip>, const Hearing&) override {
        return std::make_unique<LostVoice>();
    }
};

TEST(Playing, GoesOnWhenItsDeviceIsLost) {
    Stage stage;
    audio = std::make_unique<LostDevice>();
    auto loop = audio->Start(Tone(0.5f)), held = audio->Start(Tone(0.5f)), stopped = audio->Start(Tone(0.5f));
    // Changed after the start, so the renewed device must know the latest settings and not only
    // those given to Start.
    audio->Set(loop, {.loops = true});
    audio->Pause(held);
    audio->Stop(stopped);
    stage.Step();
    RenewAudioDevice();
    // Three quarter seconds bring a half-second loop to 0.25. The step before the renewal must not
    // count, or the position would be 0.
    stage.Step(0.25f, 3);
    EXPECT_EQ(audio->Position(loop), 0.25f);
    EXPECT_TRUE(audio->IsAlive(held) && !audio->IsPlaying(held));
    EXPECT_FALSE(audio->IsAlive(stopped));
}

/// The real mixer, played into memory.
class Loudspeakers : public testing::Test {
protected:
    struct Heard {
        std::vector<float> left, right;
    };
    // 735 frames are a sixtieth of a second at 44100 a second. The device is stepped after each
    // such piece, as in a game's frame, so that it can read on and notice endings. Samples come in
    // pairs, left before right.
    Heard Listen(float seconds) {
        Heard heard;
        for (int frame = 0; frame < seconds * 60; frame++) {
            float samples[2 * 735];
            render(speakers, samples, 735);
            for (int i = 0; i < 735; i++) {
                heard.left.push_back(samples[2 * i]);
                heard.right.push_back(samples[2 * i + 1]);
            }
            device->Step(1 / 60.f);
        }
        return heard;
    }

    template<class F>
    static F Function(const char* name) {
        return reinterpret_cast<F>(alcGetProcAddress(nullptr, name));
    }
    LPALCRENDERSAMPLESSOFT render = Function<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    ALCdevice* speakers = Function<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
    // Stereo floats at 44100 fit the buffers in Listen and the rate of Tone. HRTF is off, so that
    // the two sides differ by plain panning. The 0 ends the list. Members are made in the order
    // they are declared, so this and the speakers must stand before the device.
    const ALCint format[9] = {ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FORMAT_CHANNELS_SOFT,
                              ALC_STEREO_SOFT,      ALC_FREQUENCY,  44100,
                              ALC_HRTF_SOFT,        ALC_FALSE,      0};
    std::unique_ptr<AudioDevice> device = MakeOpenAlDevice(speakers, format);
};

TEST_F(Loudspeakers, PlayFlatSoundsAsTheyAreAndPlacedOnesByDistance) {
    device->SetListener({100, 0, -10});
    auto loudest = [&](int channels, Hearing hearing) {
        auto play = device->Start(Tone(1, channels), hearing);
        // Skips the beginning of the sound, so that only its steady part is measured.
        Listen(0.1f);
        auto heard = Listen(0.1f);
        device->Stop(play);
        return std::pair(std::ranges::max(heard.left), std::ranges::max(heard.right));
    };
    auto placed = [](float x, float z) {
        return Hearing{.placed = true, .position = {x, 0, z}, .minDistance = 10, .maxDistance = 30};
    };

    auto [left, right] = loudest(2, {.volume = 0.5f});
    // Half of the peak is about 0.12 on the left. The right side of the clip is silent and must
    // stay so, since a flat sound is not mixed or panned.
    EXPECT_NEAR(left, 0.5f * 8000 / 32768, 0.003f);
    EXPECT_NEAR(right, 0, 0.003f);

    // A placed stereo clip is heard as one point. Straight ahead, both sides get the same,
    // although only the left one has a tone.
    auto [near, nearRight] = loudest(2, placed(100, 0));
    EXPECT_NEAR(near, nearRight, 0.003f);
    EXPECT_GT(near, 0.05f);
    // The listener stands at z -10. The sound is thus 20 away, halfway between 10 and 30, and half
    // as loud; the next one is 30 away and silent.
    EXPECT_NEAR(loudest(2, placed(100, 10)).first, near / 2, 0.003f);
    EXPECT_NEAR(loudest(2, placed(100, 20)).first, 0, 0.003f);
    // 8 to the side and 6 ahead make a distance of 10, so the loudness is full and only the
    // direction tells the sides apart.
    auto [far, close] = loudest(1, placed(108, -4));
    EXPECT_GT(close, far * 1.5f);
}

static std::string Wav(const Clip& clip) { return Wav(std::uint32_t(clip.rate), clip.samples); }

/// The loop's end meets its start, so any gap or jump would be a corner in the curve.
TEST_F(Loudspeakers, ReadLongClipsOnWithoutASeam) {
    Content content{{"sounds/Tone.wav", Wav(*Tone(12))}};
    std::string error;
    auto play = device->Start(ReadClip("sounds/Tone.wav", error), {.loops = true});
    Listen(0.1f);
    // Together with the 0.1 s before, this makes 13 s, so the 12 s clip has passed its seam once
    // and stands at 1.
    auto heard = Listen(12.9f).left;
    float sharpest = 0;
    // The second difference measures how sharply the curve bends. The sine itself reaches about
    // 0.24 * (2 pi / 100)^2, or 0.001, so a corner at the seam would stand out above 0.002.
    for (std::size_t i = 2; i < heard.size(); i++)
        sharpest = std::max(sharpest, std::abs(heard[i] - 2 * heard[i - 1] + heard[i - 2]));
    EXPECT_LT(sharpest, 0.002f);
    EXPECT_NEAR(std::ranges::max(heard), 8000 / 32768.f, 0.003f);
    EXPECT_NEAR(device->Position(play), 1, 0.05f);

    std::vector<float> slowFrame(2 * 44100 * 3);  // longer than what was read ahead
    render(speakers, slowFrame.data(), 44100 * 3);
    // Gives the device steps in which to fill up again after running dry; the tone must then be
    // back.
    Listen(0.1f);
    EXPECT_GT(std::ranges::max(Listen(0.1f).left), 0.2f);

    device->Set(play, {.loops = false});
    // Stops a tenth of a second before the clip's end, so that the next 0.2 s lead across it.
    Listen(12 - device->Position(play) - 0.1f);
    EXPECT_TRUE(device->IsPlaying(play));
    Listen(0.2f);
    EXPECT_FALSE(device->IsAlive(play));
}

TEST_F(Loudspeakers, DoNotStartAClipAgainThatEndedJustBeforeAPause) {
    auto play = device->Start(Tone(0.1f));
    std::vector<float> frame(2 * 44100);
    // A whole second is rendered without a step, so the clip of 0.1 s has run out before the
    // device could notice. Resume must not take it for a paused sound and play it again.
    render(speakers, frame.data(), 44100);
    device->Pause(play);
    device->Resume(play);
    device->Step(1);
    EXPECT_FALSE(device->IsAlive(play));
}

TEST(OpenDevice, StandsStillWhileItIsPaused) {
    auto device = OpenAudioDevice();
    auto play = device->Start(Tone(1), {.loops = true});
    device->SetPaused(true);
    auto place = device->Position(play);
    std::this_thread::sleep_for(std::chrono::milliseconds(60));
    EXPECT_EQ(device->Position(play), place);
    device->SetPaused(false);
    // Waits up to two seconds for the position to move, since a real device may need some time to
    // go on.
    for (int i = 0; i < 100 && device->Position(play) == place; i++)
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_NE(device->Position(play), place);
}

TEST(AudioSources, SoundWhileTheirObjectIsOn) {
    Content content{{"sounds/Tone.wav", Wav(*Tone(1))}};
    Stage stage(R"([{"name": "Brook", "parts": [{"engine.AudioSource": {"clip": "Tone", "playsWhenOn": true}}]}])");
    auto& source = stage.Get<AudioSource>("Brook");
    stage.Step(0.75f);
    EXPECT_TRUE(source.IsPlaying());
    // A quarter second of the clip is left here, which is just what the single step after Play
    // uses up.
    source.Pause();
    stage.Step(0.75f);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    stage.Step();
    EXPECT_FALSE(source.IsPlaying());  // it had gone on where it was

    stage["Brook"].SetActive(false);
    source.Play();
    // Play has no effect while the object is off. Switching it on starts the sound through
    // playsWhenOn.
    EXPECT_FALSE(source.IsPlaying());
    stage["Brook"].SetActive(true);
    EXPECT_TRUE(source.IsPlaying());
}

TEST_F(Loudspeakers, FollowTheObjectOfAPlacedSource) {
    Stage stage(R"([{"name": "Ears", "parts": ["engine.AudioListener"]},
                    {"name": "Bee", "parts": [{"engine.AudioSource": {"loops": true, "blend": 1}}]}])");
    // The stage steps the global audio, while Listen renders and steps the fixture's device. The
    // mixer therefore changes places before and after each listening, and the last swap gives the
    // stage its own device back.
    std::swap(audio, device);
    auto& bee = stage.Get<AudioSource>("Bee");
    bee.clip = Tone(1);
    bee.Play();
    for (float side : {-1.0f, 1.0f}) {
        stage["Bee"].SetPosition({100 + 3 * side, 0, 3});
        stage["Ears"].SetPosition({100, 0, 0});
        stage.Step(1 / 60.f, 2);
        std::swap(audio, device);
        Listen(0.1f);
        auto heard = Listen(0.1f);
        std::swap(audio, device);
        // Multiplying by the side turns the sign round for the left, so one check serves both
        // directions.
        EXPECT_GT((std::ranges::max(heard.right) - std::ranges::max(heard.left)) * side, 0.05f);
    }
    std::swap(audio, device);
}
