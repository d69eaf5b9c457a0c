#pragma once
#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

/// Red, green, blue and opacity from 0 to 1. Scene data writes "#f6b49c" or [0.96, 0.7, 0.61, 0.5].
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    static std::optional<Colour> FromText(std::string_view);  ///< "#rrggbb" or "#rrggbbaa"
    std::string Text() const;                                 ///< "#rrggbb", with opacity below 1 "#rrggbbaa"

    static Colour FromHsv(float hue, float saturation, float value, float opacity = 1);  ///< All from 0 to 1.
    struct Hsv {
        float hue, saturation, value;
    };
    Hsv ToHsv() const;

    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Colour operator*(const Colour& c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
    bool operator==(const Colour&) const = default;
};
BOOST_DESCRIBE_STRUCT(Colour, (), (r, g, b, a))

}  // namespace engine
