/*
 * Draws or interpolates a number between two ends, and prints both ends through ToText.
 */
#include "tool_core/range_float.h"

#include <fmt/format.h>

#include "engine/data/random.h"
#include "engine/maths/interpolate.h"
#include "engine/maths/numbers.h"

namespace QvTool {

float RangeFloat::GetValue() const { return engine::random.Range(min, max); }
float RangeFloat::Lerp(float t) const { return engine::Lerp(min, max, t); }
float RangeFloat::LerpUnclamped(float t) const { return engine::LerpUnclamped(min, max, t); }
float RangeFloat::LerpReverse(float t) const { return engine::Lerp(max, min, t); }

std::string ToText(float number, const std::string& format) {
    // The first character is skipped unread: "f1" leaves "1", and "f" leaves nothing, which gives
    // 2. The clamp turns "f12" into 9 digits.
    auto digits = engine::ParseNumber<int>(std::string_view(format).substr(!format.empty())).value_or(2);
    return fmt::format("{:.{}f}", number, std::clamp(digits, 0, 9));
}
std::string RangeFloat::GetInfo(const std::string& format) const {
    return "(" + ToText(min, format) + "," + ToText(max, format) + ")";
}

}  // namespace QvTool
