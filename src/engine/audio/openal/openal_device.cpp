/*
 * Plays clips through OpenAL, with one OpenAL source for each voice. MakeVoice asks the library
 * for a source and gives it to a KeptVoice if the clip is decoded, else to a StreamedVoice, whose
 * queue is refilled by Step. The voices work on the current context, so they have to be gone
 * before it is. RenewAudioDevice swaps this device for a silent one when the connection is lost,
 * and back later.
 */
#include "engine/audio/openal/openal_device.h"

#include <limits>
#include <utility>

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alext.h>

#include "engine/audio/voice.h"
#include "engine/data/log.h"

namespace engine {
namespace {

class OpenAlVoice : public Voice {
public:
    // Takes over the source. Set has to wait for the derived constructors, since SetLoops is still
    // pure here.
    OpenAlVoice(ALuint source_, std::shared_ptr<const Clip> clip_, const Hearing& hearing, int bufferCount)
        : source(source_), clip(std::move(clip_)), placed(hearing.placed), buffers(bufferCount) {
        alGenBuffers(bufferCount, buffers.data());
        // An unplaced sound sits at the listener's own position, so distance takes nothing from
        // it.
        alSourcei(source, AL_SOURCE_RELATIVE, !placed);
        alSourcei(source, AL_DIRECT_CHANNELS_SOFT, !placed);
    }
    ~OpenAlVoice() override {
        // The source goes first: a buffer still attached to one can't be deleted.
        alDeleteSources(1, &source);
        alDeleteBuffers(ALsizei(buffers.size()), buffers.data());
    }

    void Set(const Hearing& hearing) override {
        SetLoops(hearing.loops);
        alSourcef(source, AL_GAIN, std::max(0.0f, hearing.volume));
        if (!placed) return;
        auto [x, y, z] = hearing.position;
        alSource3f(source, AL_POSITION, x, y, -z);  // its z runs towards the listener
        // With distances 1 and 12, a listener 6.5 away hears (12 - 6.5) / (12 - 1) = half the
        // volume.
        alSourcef(source, AL_REFERENCE_DISTANCE, hearing.minDistance);
        alSourcef(source, AL_MAX_DISTANCE, hearing.maxDistance);
    }
    void Pause() override { alSourcePause(source); }
    void Resume() override {
        if (Get(AL_SOURCE_STATE) == AL_PAUSED) alSourcePlay(source);  // one that had just ended would start again
    }

protected:
    virtual void SetLoops(bool) = 0;

    /// Only sounds with one side can be placed, and only those with two keep their level in both loudspeakers.
    int Sides() const { return placed ? 1 : 2; }
    void Fill(ALuint buffer, const std::vector<std::int16_t>& samples) {
        std::vector<std::int16_t> heard;
        heard.reserve(samples.size() * 2);
        // With one channel, left and right are the same sample. Placed, 1000 and 3000 become 2000;
        // unplaced, a lone 1000 becomes 1000 on both sides.
        for (std::size_t i = 0; i < samples.size(); i += clip->channels) {
            auto left = samples[i], right = samples[i + clip->channels - 1];
            heard.push_back(placed ? std::int16_t((left + right) / 2) : left);
            if (!placed) heard.push_back(right);
        }
        alBufferData(buffer, placed ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, heard.data(), ALsizei(heard.size() * 2),
                     clip->rate);
    }
    ALint Get(ALenum what) const {
        ALint value = 0;
        alGetSourcei(source, what, &value);
        return value;
    }

    const ALuint source;
    const std::shared_ptr<const Clip> clip;
    const bool placed;
    std::vector<ALuint> buffers;
};

/// A short clip, handed over whole.
class KeptVoice : public OpenAlVoice {
public:
    KeptVoice(ALuint source_, std::shared_ptr<const Clip> clip_, const Hearing& hearing)
        : OpenAlVoice(source_, std::move(clip_), hearing, 1) {
        // Filled before it is attached, as a buffer in use can't be refilled, and set up before it
        // plays, so that the first sound has the right volume.
        Fill(buffers[0], clip->samples);
        alSourcei(source, AL_BUFFER, ALint(buffers[0]));
        KeptVoice::Set(hearing);
        alSourcePlay(source);
    }
    float Position() const override { return float(Get(AL_SAMPLE_OFFSET)) / float(clip->rate); }
    bool Step(float) override { return Get(AL_SOURCE_STATE) != AL_STOPPED; }

private:
    void SetLoops(bool loops) override { alSourcei(source, AL_LOOPING, loops); }
};

/// A long clip, read piece by piece. Pieces for nearly two seconds wait in a queue, so a slow frame is not heard;
/// a frame reads one at most, so no frame becomes slow by it.
class StreamedVoice : public OpenAlVoice {
public:
    StreamedVoice(ALuint source_, std::shared_ptr<const Clip> clip_, const Hearing& hearing)
        : OpenAlVoice(source_, std::move(clip_), hearing, 10), reader(*clip), idle(buffers) {
        // Set comes before the reading, which needs to know whether to loop. Two pieces, 16384
        // frames or 0.37 seconds at 44100 Hz, bridge the time until Step adds more.
        StreamedVoice::Set(hearing);
        ReadOn();
        ReadOn();
        alSourcePlay(source);
    }
    float Position() const override { return float(double(Heard() % clip->frames) / clip->rate); }

    bool Step(float) override {
        // Asked before anything new is queued. A stopped source has played its whole queue: either
        // a long frame let it run dry, and the piece just read starts it again, or no piece came,
        // all buffers are idle and the voice ends.
        bool ranDry = Get(AL_SOURCE_STATE) == AL_STOPPED;
        TakeBack();
        ReadOn();
        if (Heard() >= end) return false;
        if (!ranDry) return true;
        alSourcePlay(source);
        return idle.size() < buffers.size();
    }

private:
    static constexpr std::int64_t piece = 8192;

    // Frames since the start, over all rounds. The offset counts from the front of the queue, so
    // what has left the queue is added.
    std::int64_t Heard() const { return takenBack + Get(AL_SAMPLE_OFFSET); }

    /// The queue may hold the start of the next round already; it is cut off there.
    void SetLoops(bool wanted) override {
        // Worked out just at the change, as a repeated Set in a later round would move the end on.
        // With 600000 frames in the clip and 1300000 heard, it is (2 + 1) * 600000 = 1800000.
        if (loops && !wanted) end = (Heard() / clip->frames + 1) * clip->frames;
        if (wanted) end = std::numeric_limits<std::int64_t>::max();
        loops = wanted;
    }

    void TakeBack() {
        for (auto count = Get(AL_BUFFERS_PROCESSED); count > 0; count--) {
            ALuint buffer = 0;
            ALint bytes = 0;
            alSourceUnqueueBuffers(source, 1, &buffer);
            alGetBufferi(buffer, AL_SIZE, &bytes);
            // A full unplaced piece has 32768 bytes, and 32768 / 2 / 2 = 8192 frames; the last one
            // may be shorter.
            takenBack += bytes / 2 / Sides();
            idle.push_back(buffer);
        }
    }

    void ReadOn() {
        if (idle.empty()) return;
        auto samples = reader.Read(piece);
        // If 3000 frames were left, 5192 from the clip's start fill up the same buffer, so the
        // loop has no gap.
        if (auto missing = piece - std::int64_t(samples.size()) / clip->channels; loops && missing > 0) {
            reader.Rewind();
            std::ranges::copy(reader.Read(missing), std::back_inserter(samples));
        }
        // The buffer stays idle, which is how Step learns that the file is over.
        if (samples.empty()) return;
        Fill(idle.back(), samples);
        alSourceQueueBuffers(source, 1, &idle.back());
        idle.pop_back();
    }

    ClipReader reader;
    std::vector<ALuint> idle;
    bool loops = false;
    std::int64_t takenBack = 0, end = std::numeric_limits<std::int64_t>::max();
};

class OpenAlDevice : public AudioDevice {
public:
    OpenAlDevice(ALCdevice* device_, ALCcontext* context_) : device(device_), context(context_) {
        alcMakeContextCurrent(context);
        alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
    }
    ~OpenAlDevice() override {
        // The base class would destroy the voices after this body, when their context is gone.
        StopAll();
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
        alcCloseDevice(device);
    }
    void SetPaused(bool pauses) override { (pauses ? alcDevicePauseSOFT : alcDeviceResumeSOFT)(device); }
    bool IsLost() const override {
        ALCint isThere = 1;
        alcGetIntegerv(device, ALC_CONNECTED, 1, &isThere);
        return !isThere;
    }
    void SetListener(Vec3 p) override { alListener3f(AL_POSITION, p.x, p.y, -p.z); }

private:
    std::unique_ptr<Voice> MakeVoice(std::shared_ptr<const Clip> clip, const Hearing& hearing) override {
        ALuint source = 0;
        // Clears an older error, so that the check below speaks of alGenSources alone.
        alGetError();
        alGenSources(1, &source);
        if (alGetError() != AL_NO_ERROR) return nullptr;
        if (clip->samples.empty()) return std::make_unique<StreamedVoice>(source, std::move(clip), hearing);
        return std::make_unique<KeptVoice>(source, std::move(clip), hearing);
    }

    ALCdevice* device;
    ALCcontext* context;
};

}  // namespace

std::unique_ptr<AudioDevice> MakeOpenAlDevice(ALCdevice* device, const ALCint* attributes) {
    if (!device) return nullptr;
    if (auto* context = alcCreateContext(device, attributes)) return std::make_unique<OpenAlDevice>(device, context);
    alcCloseDevice(device);
    return nullptr;
}

static std::unique_ptr<AudioDevice> OpenLoudspeakers() {
    const ALCint attributes[] = {ALC_HRTF_SOFT, ALC_FALSE,  // music stays as it was mixed, on headphones too
                                 ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    auto device = MakeOpenAlDevice(alcOpenDevice(nullptr), attributes);
    if (device) alListenerf(AL_GAIN, 1.7f);  // clips leave room for many at once, more than a scene ever needs
    return device;
}

std::unique_ptr<AudioDevice> OpenAudioDevice() {
    if (auto device = OpenLoudspeakers()) return device;
    LogInfo("no sound device: the game is silent");
    return MakeSilentDevice();
}

/// Meanwhile a silent one keeps the time: what waits for the end of a sound goes on.
void RenewAudioDevice() {
    static bool isAway = false;
    if (!isAway && !audio->IsLost()) return;
    auto next = isAway ? OpenLoudspeakers() : MakeSilentDevice();
    if (!next) return;
    isAway = !isAway;
    // Comes before the old device goes: its voices are destroyed here, while their context still
    // exists.
    next->TakeOver(*audio);
    audio = std::move(next);
}

}  // namespace engine
