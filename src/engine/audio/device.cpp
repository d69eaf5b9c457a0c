/*
 * Keeps a pool of sources, each of which holds at most one voice, made by the derived device. A
 * source is busy as long as it has a voice, and a Play names it by index and number. Idle sources
 * are reused rather than removed, since an index must go on meaning the same one. Step ends a
 * playing when its voice reports the end.
 */
#include "engine/audio/device.h"

#include <utility>

#include "engine/audio/voice.h"
#include "engine/reset.h"

namespace engine {

static const bool UNNAMED = AtReset([] { audio->StopAll(); });

/// Serves one playing after the other; the number tells them apart.
struct AudioDevice::Source {
    std::shared_ptr<const Clip> clip;
    Hearing hearing;
    std::unique_ptr<Voice> voice;
    std::uint32_t number = 0;
    bool paused = false;

    void End() { voice = nullptr, clip = nullptr; }  // else it could not be released before the next playing
};

// Defined here, where Source and Voice are complete; the header just declares them.
AudioDevice::AudioDevice() = default;
AudioDevice::~AudioDevice() = default;

// If source 2 played number 5 and now plays 6, the handle {2, 5} finds nothing.
AudioDevice::Source* AudioDevice::Find(Play play) const {
    if (play.source < 0 || play.source >= int(sources.size())) return nullptr;
    auto* source = sources[play.source].get();
    return source->voice && source->number == play.number ? source : nullptr;
}

Play AudioDevice::Start(std::shared_ptr<const Clip> clip, const Hearing& hearing) {
    auto voice = clip ? MakeVoice(clip, hearing) : nullptr;
    if (!voice) return {};
    auto idle = std::ranges::find_if(sources, [](auto& source) { return !source->voice; });
    if (idle == sources.end()) idle = sources.insert(idle, std::make_unique<Source>());
    auto& source = **idle;
    // The number is read before the assignment, so it counts on from the last playing, while
    // paused falls back to false.
    source = {std::move(clip), hearing, std::move(voice), source.number + 1};
    return {int(idle - sources.begin()), source.number};
}

void AudioDevice::Set(Play play, const Hearing& hearing) {
    if (auto* source = Find(play)) source->voice->Set(source->hearing = hearing);
}

void AudioDevice::Pause(Play play) {
    auto* source = Find(play);
    if (!source || source->paused) return;
    source->paused = true;
    source->voice->Pause();
}

void AudioDevice::Resume(Play play) {
    auto* source = Find(play);
    if (!source || !source->paused) return;
    source->paused = false;
    source->voice->Resume();
}

void AudioDevice::Stop(Play play) {
    if (auto* source = Find(play)) source->End();
}

void AudioDevice::StopAll() {
    for (auto& source : sources) source->End();
}

bool AudioDevice::IsPlaying(Play play) const {
    auto* source = Find(play);
    return source && !source->paused;
}

float AudioDevice::Position(Play play) const {
    auto* source = Find(play);
    return source ? source->voice->Position() : 0;
}

void AudioDevice::TakeOver(AudioDevice& other) {
    // Indices and numbers come along, so a Play handed out by the other device stays valid here.
    sources = std::move(other.sources);
    for (auto& source : sources) {
        if (!source->voice) continue;
        source->voice = MakeVoice(source->clip, source->hearing);
        if (source->voice && source->paused) source->voice->Pause();
    }
}

void AudioDevice::Step(float seconds) {
    // A lost device may report its voices as ended; they are kept, so that TakeOver can make them
    // again.
    for (auto& source : sources)
        if (source->voice && !source->paused && !source->voice->Step(seconds) && !IsLost()) source->End();
}

}  // namespace engine
