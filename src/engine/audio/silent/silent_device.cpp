/*
 * Counts seconds in place of playing: each voice adds up the time that Step hands it and reports
 * the end once the clip's length is reached, unless it loops.
 */
#include "engine/audio/device.h"
#include "engine/audio/voice.h"

namespace engine {
namespace {

class SilentVoice : public Voice {
public:
    SilentVoice(float length_, bool loops_) : length(length_), loops(loops_) {}

    void Set(const Hearing& hearing) override { loops = hearing.loops; }
    // There is nothing to halt, as AudioDevice doesn't step a paused playing.
    void Pause() override {}
    void Resume() override {}
    float Position() const override { return position; }
    bool Step(float seconds) override {
        position += seconds;
        if (position < length) return true;
        // A loop keeps the overshoot: with length 2, position 2.2 goes on at 0.2.
        position = std::fmod(position, length);
        return loops;
    }

private:
    float position = 0, length;
    bool loops;
};

class SilentDevice : public AudioDevice {
    void SetListener(Vec3) override {}
    std::unique_ptr<Voice> MakeVoice(std::shared_ptr<const Clip> clip, const Hearing& hearing) override {
        return std::make_unique<SilentVoice>(clip->length, hearing.loops);
    }
};

}  // namespace

std::unique_ptr<AudioDevice> MakeSilentDevice() { return std::make_unique<SilentDevice>(); }

}  // namespace engine
