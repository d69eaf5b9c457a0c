/*
 * Parses colours and shifts them in hue and saturation. The changes go through one helper that
 * converts to HSV, lets a small function alter a part, and converts back.
 */
#include "tool_core/colour_tools.h"

#include "engine/data/log.h"
#include "engine/data/random.h"

namespace ColorTools {

Colour GetColor(std::string text) {
    // "ff0000" and "#ff0000" are thus read alike, and the error line shows the text with its "#".
    if (!text.starts_with('#')) text = "#" + text;
    if (auto colour = Colour::FromText(text)) return *colour;
    engine::LogError("Don't parse to Color with : " + text);
    return {0, 0, 0, 0};
}
Colour GetColor(const std::string& text, float alpha) { return GetColor(text).WithAlpha(alpha); }

static Colour Change(Colour colour, auto&& change) {
    // Only hue, saturation and value are carried back, so the alpha of the given colour is lost.
    auto hsv = colour.ToHsv();
    change(hsv);
    return Colour::FromHsv(hsv.hue, hsv.saturation, hsv.value);
}

Colour SetSaturationInt(Colour colour, int value) {
    return Change(colour, [&](auto& hsv) { hsv.saturation = float(value) / 100; });
}
// The scale differs from that of SetSaturationInt: half saturation is 127.5 here but 50 there.
float GetSaturation(Colour colour) { return colour.ToHsv().saturation * 255; }
Colour AddSaturation(Colour colour, float add) {
    return Change(colour, [&](auto& hsv) { hsv.saturation = std::clamp(hsv.saturation + add, 0.0f, 1.0f); });
}
Colour AddSaturationInt(Colour colour, int add) { return AddSaturation(colour, float(add) / 100); }
Colour AddHue(Colour colour, float add) {
    // Hue stops at the ends instead of going round the circle: 0.9 plus 0.3 gives 1, not 0.2.
    return Change(colour, [&](auto& hsv) { hsv.hue = std::clamp(hsv.hue + add, 0.0f, 1.0f); });
}
Colour RandomHue(Colour colour, float min, float max) {
    return Change(colour, [&](auto& hsv) { hsv.hue = engine::random.Range(min, max); });
}

}  // namespace ColorTools
