#include "engine/maths/curve.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"

namespace engine {

Curve::Curve(std::vector<CurveKey> list) : keys(std::move(list)) {
    std::ranges::stable_sort(keys, {}, &CurveKey::time);
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
    float slope = toTime > fromTime ? (toValue - fromValue) / (toTime - fromTime) : 0;
    return Curve({{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}});
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    auto& to = *std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    auto& from = *(&to - 1);
    float length = to.time - from.time, t = (time - from.time) / length;
    if (std::isinf(from.outTangent) || std::isinf(to.inTangent)) return from.value;  // a step
    float t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.outTangent +
           (3 * t2 - 2 * t3) * to.value + (t3 - t2) * length * to.inTangent;
}

int Curve::AddKey(const CurveKey& key) {
    auto place = std::ranges::lower_bound(keys, key.time, {}, &CurveKey::time);
    if (place != keys.end() && place->time == key.time) return -1;
    return int(keys.insert(place, key) - keys.begin());
}

int Curve::AddKey(float time, float value) {
    int place = AddKey(CurveKey{time, value});
    if (place < 0) return place;
    auto& before = keys[std::size_t(std::max(place - 1, 0))];
    auto& after = keys[std::min(std::size_t(place) + 1, keys.size() - 1)];
    float length = after.time - before.time;
    auto& key = keys[std::size_t(place)];
    key.inTangent = key.outTangent = length > 0 ? (after.value - before.value) / length : 0;
    return place;
}

int Curve::MoveKey(int index, const CurveKey& key) {
    RemoveKey(index);
    return AddKey(key);
}

void Curve::Walk(Archive& archive) {
    auto list = keys;
    engine::Walk(archive, list);
    if (list == keys) return;
    bool plain = std::ranges::all_of(list, [](auto& key) { return key == CurveKey{key.time, key.value}; });
    *this = Curve(std::move(list));
    if (!plain) return;
    for (std::size_t i = 0; i < keys.size(); i++) {
        auto &before = keys[i ? i - 1 : 0], &after = keys[std::min(i + 1, keys.size() - 1)];
        float length = after.time - before.time;
        keys[i].inTangent = keys[i].outTangent = length > 0 ? (after.value - before.value) / length : 0;
    }
}

template<class Key, class Mix>
static void Between(const std::vector<Key>& keys, float at, const Mix& mix) {
    if (keys.empty()) return;
    auto next = std::ranges::find_if(keys, [&](auto& key) { return key.at >= at; });
    auto& to = next == keys.end() ? keys.back() : *next;
    auto& from = next == keys.begin() || next == keys.end() ? to : *std::prev(next);
    mix(from, to, InverseLerp(from.at, to.at, at));
}

Colour Gradient::Evaluate(float at) const {
    Colour colour;
    Between(colours, at, [&](auto& from, auto& to, float t) { colour = LerpUnclamped(from.colour, to.colour, t); });
    Between(alphas, at, [&](auto& from, auto& to, float t) { colour.a = LerpUnclamped(from.alpha, to.alpha, t); });
    return colour;
}

}  // namespace engine
