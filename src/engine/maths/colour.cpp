/*
 * Converts colours from and to hexadecimal text and hue, saturation and value. Parsing refuses
 * malformed text with an empty optional, while writing clamps each part.
 */
#include "engine/maths/colour.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace engine {

std::optional<Colour> Colour::FromText(std::string_view text) {
    if (!text.starts_with('#')) return {};
    std::string digits;  // "#f80" is short for "#ff8800"
    // The size includes the '#', so up to four digits are doubled: "#f80c" becomes ff8800cc. Five
    // digits stay five and are refused below.
    for (char digit : text.substr(1)) digits.append(text.size() < 6 ? 2 : 1, digit);
    if (digits.size() != 6 && digits.size() != 8) return {};
    std::array<float, 4> parts{1, 1, 1, 1};
    for (std::size_t i = 0; 2 * i < digits.size(); i++) {
        auto* pair = digits.data() + 2 * i;
        unsigned char byte = 0;
        // Both characters must be read as digits; "1g" stops after the first and is refused.
        if (std::from_chars(pair, pair + 2, byte, 16).ptr != pair + 2) return {};
        parts[i] = float(byte) / 255;
    }
    return Colour{parts[0], parts[1], parts[2], parts[3]};
}

std::string Colour::Text() const {
    auto byte = [](float part) { return int(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    auto text = fmt::format("#{:02x}{:02x}{:02x}", byte(r), byte(g), byte(b));
    return byte(a) == 255 ? text : text + fmt::format("{:02x}", byte(a));
}

Colour Colour::FromHsv(float hue, float saturation, float value, float opacity) {
    // For hue 0 the offsets 5, 3 and 1 give clamped factors 0, 1 and 1: red keeps the full value,
    // green and blue lose the saturated share.
    auto part = [&](float offset) {
        float k = std::fmod(offset + hue * 6, 6.0f);
        return value - value * saturation * std::clamp(std::min(k, 4 - k), 0.0f, 1.0f);
    };
    return {part(5), part(3), part(1), opacity};
}

Colour::Hsv Colour::ToHsv() const {
    float high = std::max({r, g, b}), range = high - std::min({r, g, b});
    // Greys have no hue, and the divisions below need a range above zero.
    if (range == 0) return {0, 0, high};
    float sixth = high == r ? (g - b) / range : high == g ? 2 + (b - r) / range : 4 + (r - g) / range;
    // Hues between magenta and red come out negative: (1, 0, 0.5) gives -0.5, which becomes 5.5 /
    // 6.
    return {(sixth < 0 ? sixth + 6 : sixth) / 6, range / high, high};
}

}  // namespace engine
