#pragma once
#include <cstdint>
#include <string>
#include <vector>

/// A sound file with one side.
inline std::string Wav(std::uint32_t rate, const std::vector<std::int16_t>& samples) {
    auto bytes = [](auto... numbers) {
        std::string text;
        (text.append(reinterpret_cast<const char*>(&numbers), sizeof numbers), ...);
        return text;
    };
    auto size = std::uint32_t(samples.size() * 2);
    return "RIFF" + bytes(size + 36) + "WAVEfmt " + bytes(16u, std::uint16_t(1), std::uint16_t(1)) +
           bytes(rate, rate * 2, std::uint16_t(2), std::uint16_t(16)) + "data" + bytes(size) +
           std::string(reinterpret_cast<const char*>(samples.data()), size);
}

/// Four samples a second are enough for a silent device.
inline std::string Silence(float seconds) { return Wav(4, std::vector<std::int16_t>(std::size_t(seconds * 4))); }
