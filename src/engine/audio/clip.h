#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// A sound ready to be played: "Door" is content/sounds/Door.ogg (or .wav).
/// Clips of up to ten seconds are kept decoded; longer ones are read while they play.
class Clip {
public:
    std::string name;
    float length = 0;  ///< In seconds.

    int rate = 0, channels = 0;         ///< Samples a second; 1 or 2 sides.
    std::int64_t frames = 0;            ///< Samples on each side.
    std::vector<std::int16_t> samples;  ///< Sides in turn; none if it is read while it plays.
    std::filesystem::path file;
};

/// From a file of the content folder. None if it is missing or damaged; the error then says what is wrong with it.
std::shared_ptr<Clip> ReadClip(const std::string& path, std::string& error);

/// Reads a clip's file from its start. Every playing has a reader of its own.
class ClipReader {
public:
    explicit ClipReader(const Clip&);
    std::vector<std::int16_t> Read(std::int64_t frames);  ///< Fewer at the end of the file.
    void Rewind();

private:
    std::filesystem::path path;
    int channels;
    std::shared_ptr<void> file;
};

}  // namespace engine
