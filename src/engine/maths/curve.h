#pragma once
#include <boost/describe/class.hpp>
#include <vector>

namespace engine {

class Archive;

/// A value at a time, and how steeply the curve comes in and goes out there. The weights are only kept.
struct CurveKey {
    float time = 0, value = 0, inTangent = 0, outTangent = 0, inWeight = 0, outWeight = 0;
    int weightedMode = 0;
    bool operator==(const CurveKey&) const = default;
};
BOOST_DESCRIBE_STRUCT(CurveKey, (), (time, value, inTangent, outTangent, inWeight, outWeight, weightedMode))

/// A smooth line through its keys; before the first and after the last it keeps their values.
/// In data [[0, 0], [0.5, 1.2], [1, 1, 0, 0]]: time, value, and the tangents where they are not simply the slope
/// between the neighbours.
class Curve {
public:
    Curve() = default;
    explicit Curve(std::vector<CurveKey> list);
    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);

    float Evaluate(float time) const;
    const std::vector<CurveKey>& Keys() const { return keys; }
    float Length() const { return keys.empty() ? 0 : keys.back().time; }

    int AddKey(const CurveKey&);               ///< Its place; -1 if there is a key at that time already.
    int AddKey(float time, float value);       ///< With the slope between its present neighbours.
    int MoveKey(int place, CurveKey changed);  ///< Its new place. It keeps its time if another key has the new one.
    void RemoveKey(int place) { keys.erase(keys.begin() + place); }

    void Walk(Archive&);
    bool operator==(const Curve&) const = default;

private:
    float SlopeAround(int place) const;
    std::vector<CurveKey> keys;
};

}  // namespace engine
