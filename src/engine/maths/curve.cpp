/*
 * Evaluates and edits a curve of keys joined by cubic pieces. Everything relies on the keys being
 * sorted by time: the constructor sorts them, and AddKey inserts at the fitting place.
 */
#include "engine/maths/curve.h"

#include <limits>

#include "engine/names/register.h"

namespace engine {

Curve::Curve(std::vector<CurveKey> list) : keys(std::move(list)) {
    // Stable, so keys at the same time keep their given order.
    std::ranges::stable_sort(keys, {}, &CurveKey::time);
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
    Curve line({{fromTime, fromValue}, {toTime, toValue}});
    for (auto& key : line.keys) key.inTangent = key.outTangent = line.SlopeAround(0);
    return line;
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    if (!(time > keys.front().time)) return keys.front().value;  // also where the time is no number
    if (time >= keys.back().time) return keys.back().value;
    // The checks above leave a time inside the curve, so there is a later key and one before it,
    // and their distance in time is above zero.
    auto& to = *std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    auto& from = *(&to - 1);
    if (std::isinf(from.outTangent) || std::isinf(to.inTangent)) return from.value;  // a step
    float length = to.time - from.time, t = (time - from.time) / length, t2 = t * t, t3 = t2 * t;
    // Tangents are slopes per unit of time, hence the factor length. Between (0, 0) and (2, 4)
    // with flat tangents, time 1 gives 2.
    return (2 * t3 - 3 * t2 + 1) * from.value + (3 * t2 - 2 * t3) * to.value +
           length * ((t3 - 2 * t2 + t) * from.outTangent + (t3 - t2) * to.inTangent);
}

// At either end the key itself stands in for the missing neighbour. For (0, 0), (1, 2), (2, 2) the
// middle slope is 2 / 2 = 1. Keys at the same time give 0 instead of a division by zero. There
// must be at least one key.
float Curve::SlopeAround(int place) const {
    auto& before = keys[std::size_t(std::max(place - 1, 0))];
    auto& after = keys[std::min(std::size_t(place) + 1, keys.size() - 1)];
    return after.time > before.time ? (after.value - before.value) / (after.time - before.time) : 0;
}

int Curve::AddKey(const CurveKey& key) {
    auto place = std::ranges::lower_bound(keys, key.time, {}, &CurveKey::time);
    if (place != keys.end() && place->time == key.time) return -1;
    return int(keys.insert(place, key) - keys.begin());
}

int Curve::AddKey(float time, float value) {
    int place = AddKey(CurveKey{time, value});
    // The slope is taken after inserting, when the neighbours are known; their own tangents stay
    // as they were.
    if (place >= 0) keys[std::size_t(place)].inTangent = keys[std::size_t(place)].outTangent = SlopeAround(place);
    return place;
}

int Curve::MoveKey(int place, CurveKey changed) {
    float oldTime = keys[std::size_t(place)].time;
    // Removed first, so that its own time does not count as taken by another key.
    RemoveKey(place);
    if (std::ranges::count(keys, changed.time, &CurveKey::time)) changed.time = oldTime;
    return AddKey(changed);
}

void Curve::Walk(Archive& archive) {
    constexpr float untold = std::numeric_limits<float>::quiet_NaN();
    // NaN marks what the archive has not given, so that a missing tangent differs from a flat one
    // of 0.
    std::vector<CurveKey> told(archive.List(keys.size()), {untold, 0, untold, untold});
    for (std::size_t i = 0; i < told.size(); i++) {
        if (!archive.Enter(i)) continue;
        engine::Walk(archive, told[i]);
        archive.Leave();
    }
    auto isUntold = [](auto& key) { return std::isnan(key.time); };
    if (told.size() == keys.size() && std::ranges::all_of(told, isUntold)) return;  // only looked at
    std::erase_if(told, isUntold);
    *this = Curve(std::move(told));
    // Only now are the keys sorted and complete, so neighbours can be trusted to be the right
    // ones: [0, 0], [0.5, 1.2], [1, 1, 0, 0] gives the first key 2.4 and the second 1, and the
    // last keeps its zeros.
    for (int i = 0; i < int(keys.size()); i++)
        for (float CurveKey::* tangent : {&CurveKey::inTangent, &CurveKey::outTangent})
            if (auto& slope = keys[std::size_t(i)].*tangent; std::isnan(slope)) slope = SlopeAround(i);
}

}  // namespace engine
