/*
 * Blends rotations and directions, pulls values towards a goal and makes smooth noise from
 * coordinates alone. The quaternion blends rely on Mix, which weights and renormalises, and both
 * Slerps hand the ends and parallel inputs to the straight Lerp. The one state is the velocity
 * that callers of SmoothDamp keep and pass back.
 */
#include "engine/maths/interpolate.h"

#include <cstdint>

namespace engine {

static Quaternion Mix(const Quaternion& a, float partA, const Quaternion& b, float partB) {
    Quaternion mixed{a.x * partA + b.x * partB, a.y * partA + b.y * partB, a.z * partA + b.z * partB,
                     a.w * partA + b.w * partB};
    float length = std::sqrt(Dot(mixed, mixed));
    return {mixed.x / length, mixed.y / length, mixed.z / length, mixed.w / length};
}

Quaternion LerpUnclamped(const Quaternion& a, const Quaternion& b, float t) {
    // A quaternion and its negative are one rotation: on a negative dot, b's part flips to take
    // the shorter way.
    return t == 1 ? b : Mix(a, 1 - t, b, Dot(a, b) < 0 ? -t : t);
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
    // Rounding may lift the dot of unit quaternions above 1, where acos gives NaN.
    float along = Dot(a, b), angle = std::acos(std::min(std::abs(along), 1.0f));
    if (t <= 0 || t >= 1 || angle < 0.01f) return Lerp(a, b, t);  // so near, the straight way is the same
    return Mix(a, std::sin(angle * (1 - t)), b, std::copysign(std::sin(angle * t), along));
}

Vec3 Slerp(Vec3 a, Vec3 b, float t) {
    auto from = Normalised(a), to = Normalised(b);
    float along = Dot(from, to);
    // The part of the goal at right angles to the start; zero if both lie on one line.
    auto across = Normalised(to - from * along);
    bool sameWay = across == Vec3{} && along > 0;
    if (t <= 0 || t >= 1 || sameWay || from == Vec3{} || to == Vec3{}) return Lerp(a, b, t);
    if (across == Vec3{})  // straight back: any side will do, in a flat scene one within it
        across = Normalised(Cross(from, std::abs(from.z) < 0.9f ? Vec3{0, 0, 1} : Vec3{1, 0, 0}));
    float angle = std::atan2(Dot(to, across), along) * t;
    return (from * std::cos(angle) + across * std::sin(angle)) * LerpUnclamped(Length(a), Length(b), t);
}

template<class V>
static V Damp(V current, V target, V& velocity, float time, float delta) {
    if (std::isinf(time)) return velocity = V{}, current;
    // Tested before the zero time, so that a frame of no length does not jump to the target.
    if (delta <= 0) return current;
    if (time <= 0) return velocity = V{}, target;
    float w = 2 / time, fall = std::exp(-w * delta);
    // From 1 to 0 at rest, with time 1 and delta 0.5: w is 2, fall 0.368, pull 2, so the result is
    // 0.736 and the velocity -0.736.
    V away = current - target, pull = velocity + away * w;
    velocity = (velocity - pull * (w * delta)) * fall;
    return target + (away + pull * delta) * fall;
}
float SmoothDamp(float current, float target, float& velocity, float time, float delta) {
    return Damp(current, target, velocity, time, delta);
}
Vec2 SmoothDamp(Vec2 current, Vec2 target, Vec2& velocity, float time, float delta) {
    return Damp(current, target, velocity, time, delta);
}
Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& velocity, float time, float delta) {
    return Damp(current, target, velocity, time, delta);
}

float GradientNoise(float x, float y) {
    auto slope = [](int column, int row, float dx, float dy) {
        auto hash = std::uint32_t(column) * 0x9E3779B1u ^ std::uint32_t(row) * 0x85EBCA77u;
        hash = (hash ^ hash >> 15) * 0x2C1B3C6Du;
        float angle = float(hash ^ hash >> 13) * (2 * pi / 4294967296.0f);
        return std::cos(angle) * dx + std::sin(angle) * dy;
    };
    int column = int(std::floor(x)), row = int(std::floor(y));
    float dx = x - float(column), dy = y - float(row);
    // Flat at both ends, so neighbouring cells join without a crease.
    auto soft = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    float low = LerpUnclamped(slope(column, row, dx, dy), slope(column + 1, row, dx - 1, dy), soft(dx));
    float high =
        LerpUnclamped(slope(column, row + 1, dx, dy - 1), slope(column + 1, row + 1, dx - 1, dy - 1), soft(dx));
    // Unit slopes reach at most about 0.7071 either way, which this factor brings to 0.5.
    return std::clamp(0.5f + LerpUnclamped(low, high, soft(dy)) * 0.7071f, 0.0f, 1.0f);
}

}  // namespace engine
