#include "engine/maths/interpolate.h"

#include <cstdint>

namespace engine {

Quaternion LerpUnclamped(const Quaternion& a, Quaternion b, float t) {
    if (Dot(a, b) < 0) b = {-b.x, -b.y, -b.z, -b.w};
    if (t == 1) return b;
    Quaternion mixed{LerpUnclamped(a.x, b.x, t), LerpUnclamped(a.y, b.y, t), LerpUnclamped(a.z, b.z, t),
                     LerpUnclamped(a.w, b.w, t)};
    float length = std::sqrt(Dot(mixed, mixed));
    if (length < 1e-6f) return a;
    return {mixed.x / length, mixed.y / length, mixed.z / length, mixed.w / length};
}

Vec3 Slerp(Vec3 a, Vec3 b, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    if (t == 1) return b;
    auto from = Normalised(a), to = Normalised(b);
    float angle = std::acos(std::clamp(Dot(from, to), -1.0f, 1.0f));
    if (angle < 1e-4f || from == Vec3{} || to == Vec3{}) return LerpUnclamped(a, b, t);
    auto across = Normalised(to - from * Dot(from, to));
    if (across == Vec3{})
        across = Normalised(Cross(from, std::abs(from.z) < 0.9f ? Vec3{0, 0, 1} : Vec3{1, 0, 0}));  // straight back
    auto way = from * std::cos(angle * t) + across * std::sin(angle * t);
    return way * LerpUnclamped(Length(a), Length(b), t);
}

template<class V>
static V Damp(V current, V target, V& velocity, float time, float delta) {
    if (std::isinf(time)) return velocity = V{}, current;
    if (delta <= 0) return current;
    if (time <= 0) return velocity = V{}, target;
    float w = 2 / time, fall = std::exp(-w * delta);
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
    auto soft = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    float low = LerpUnclamped(slope(column, row, dx, dy), slope(column + 1, row, dx - 1, dy), soft(dx));
    float high =
        LerpUnclamped(slope(column, row + 1, dx, dy - 1), slope(column + 1, row + 1, dx - 1, dy - 1), soft(dx));
    return std::clamp(0.5f + LerpUnclamped(low, high, soft(dy)) * 0.7071f, 0.0f, 1.0f);
}

}  // namespace engine
