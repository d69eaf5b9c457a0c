#pragma once
#include <string>

#include "engine/names/describe.h"

namespace QvTool {

std::string ToText(float, const std::string& format);  ///< "0.5" for "f1", one digit behind the point; two by default.

/// Two ends between which a number is drawn, or a part of a longer way. The first end may be the larger one.
struct RangeFloat {
    float min = 0, max = 0;

    static constexpr RangeFloat Default() { return {0, 1}; }
    float Length() const { return max - min; }
    float GetValue() const;  ///< Anywhere between the ends, both included.
    float Lerp(float t) const;
    float LerpUnclamped(float t) const;  ///< Goes on beyond the ends.
    float LerpReverse(float t) const;    ///< From `max` to `min`.
    bool IsInRange(float value) const { return min < value && value < max; }
    std::string GetInfo(const std::string& format) const;  ///< "(0.5,1.0)" for "f1".

    DESCRIBE(RangeFloat, (), (min, max))
};

}  // namespace QvTool
