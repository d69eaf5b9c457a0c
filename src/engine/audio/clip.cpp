/*
 * Decodes sound files through libsndfile into 16-bit samples. ReadClip checks a file's header,
 * fills in the clip and, if it is short enough, decodes the whole of it with a passing ClipReader.
 * A longer clip comes back with empty samples, by which a device can tell that it needs a
 * ClipReader of its own. The registration at the end makes clips reachable through LoadAsset.
 */
#include "engine/audio/clip.h"

#include <fmt/format.h>
#include <sndfile.h>

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/log.h"

namespace engine {

static constexpr float longestKept = 10;

static std::shared_ptr<void> Open(const std::filesystem::path& path, SF_INFO& info) {
    // libsndfile wants the format field zeroed before it opens a file for reading, and the callers
    // pass an uninitialised info.
    info = {};
    // The deleter of a shared_ptr runs for a null pointer too, as after a failed open.
    return {sf_open(path.c_str(), SFM_READ, &info), [](void* file) {
                if (file) sf_close(static_cast<SNDFILE*>(file));
            }};
}

std::shared_ptr<Clip> ReadClip(const std::string& path, std::string& error) {
    auto fail = [&](std::string_view reason) {
        error = fmt::format("sound {}: {}", path, reason);
        return nullptr;
    };
    auto clip = std::make_shared<Clip>();
    clip->file = contentFolder / path;
    if (!std::filesystem::is_regular_file(clip->file)) return fail("there is no such file");
    SF_INFO info;
    if (!Open(clip->file, info)) return fail(sf_strerror(nullptr));
    if (info.frames <= 0 || info.samplerate <= 0) return fail("it is empty");
    if (info.channels > 2) return fail("it has more than two channels");

    clip->name = clip->file.stem();
    clip->rate = info.samplerate;
    clip->channels = info.channels;
    clip->frames = info.frames;
    clip->length = float(double(info.frames) / info.samplerate);
    if (clip->length > longestKept) return clip;
    clip->samples = ClipReader(*clip).Read(clip->frames);
    // An empty result would pass for a long clip and be streamed, so it has to fail here.
    if (clip->samples.empty()) return fail("nothing in it can be decoded");
    return clip;
}

ClipReader::ClipReader(const Clip& clip) : path(clip.file), channels(clip.channels) { Rewind(); }

void ClipReader::Rewind() {
    SF_INFO info;
    file = Open(path, info);
    // Read sizes its buffer by channels, but the library writes as many sides as the file has;
    // more of them would overrun it.
    if (info.channels != channels) file = nullptr;  // replaced since
}

// Counts frames, not samples: 8192 frames of a stereo clip give up to 16384 values.
std::vector<std::int16_t> ClipReader::Read(std::int64_t frames) {
    if (!file) return {};
    std::vector<float> exact(std::size_t(frames * channels));
    auto count = sf_readf_float(static_cast<SNDFILE*>(file.get()), exact.data(), frames);
    exact.resize(std::size_t(std::max<sf_count_t>(count, 0) * channels));
    std::vector<std::int16_t> samples(exact.size());
    // Packed sounds may overshoot; they are cut here, or their peaks would turn over into clicks.
    std::ranges::transform(exact, samples.begin(),
                           [](float s) { return std::int16_t(std::lrint(std::clamp(s, -1.0f, 1.0f) * 32767)); });
    return samples;
}

static const bool UNNAMED = AddAssetKind(typeid(Clip), {"sounds/", {".ogg", ".wav"}, [](const std::string& path) {
                                                            std::string error;
                                                            auto clip = ReadClip(path, error);
                                                            if (!clip) LogError(error);
                                                            return clip;
                                                        }});

}  // namespace engine
