#pragma once
#include <vector>

#include "engine/maths/colour.h"
#include "engine/names/describe.h"

namespace engine {

class Archive;

/// A value at a time, and how steeply the curve comes in and goes out there.
struct CurveKey {
    float time = 0, value = 0, inTangent = 0, outTangent = 0, inWeight = 0, outWeight = 0;
    int weightedMode = 0;
    bool operator==(const CurveKey&) const = default;
};
BOOST_DESCRIBE_STRUCT(CurveKey, (), (time, value, inTangent, outTangent, inWeight, outWeight, weightedMode))

/// A smooth line through its keys; before the first and after the last it keeps their values.
/// In data [[0, 0], [0.5, 1.2], [1, 1]]: times and values, each key with the slope between its neighbours, or whole
/// keys.
class Curve {
public:
    Curve() = default;
    explicit Curve(std::vector<CurveKey> list);
    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);

    float Evaluate(float time) const;
    const std::vector<CurveKey>& Keys() const { return keys; }
    int AddKey(const CurveKey&);          ///< Its place; -1 if there is a key at that time already.
    int AddKey(float time, float value);  ///< With the slope between its present neighbours.
    int MoveKey(int index, const CurveKey&);
    void RemoveKey(int index) { keys.erase(keys.begin() + index); }
    float Length() const { return keys.empty() ? 0 : keys.back().time; }

    void Walk(Archive&);
    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> keys;
};

/// Colours and opacities along a way from 0 to 1.
struct Gradient {
    struct ColourKey {
        float at = 0;
        Colour colour;
        bool operator==(const ColourKey&) const = default;
    };
    struct AlphaKey {
        float at = 0, alpha = 1;
        bool operator==(const AlphaKey&) const = default;
    };
    std::vector<ColourKey> colours;
    std::vector<AlphaKey> alphas;

    Colour Evaluate(float at) const;  ///< White where there is no key.
    bool operator==(const Gradient&) const = default;
};
BOOST_DESCRIBE_STRUCT(Gradient::ColourKey, (), (at, colour))
BOOST_DESCRIBE_STRUCT(Gradient::AlphaKey, (), (at, alpha))
BOOST_DESCRIBE_STRUCT(Gradient, (), (colours, alphas))

}  // namespace engine
