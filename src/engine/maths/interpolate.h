#pragma once
#include "engine/maths/colour.h"
#include "engine/maths/vector.h"

namespace engine {

/// How far a thing of that length has come, from 0 to 1. One of no length is over at once.
constexpr float Fraction(float elapsed, float total) {
    return total > 0 ? std::clamp(elapsed / total, 0.0f, 1.0f) : 1;
}

/// Exact at 0 and at 1; beyond them it goes on.
constexpr float LerpUnclamped(float a, float b, float t) { return t == 1 ? b : a + (b - a) * t; }
constexpr Vec2 LerpUnclamped(Vec2 a, Vec2 b, float t) { return t == 1 ? b : a + (b - a) * t; }
constexpr Vec3 LerpUnclamped(Vec3 a, Vec3 b, float t) { return t == 1 ? b : a + (b - a) * t; }
constexpr Colour LerpUnclamped(const Colour& a, const Colour& b, float t) {
    return {LerpUnclamped(a.r, b.r, t), LerpUnclamped(a.g, b.g, t), LerpUnclamped(a.b, b.b, t),
            LerpUnclamped(a.a, b.a, t)};
}
Quaternion LerpUnclamped(const Quaternion&, const Quaternion&, float t);  ///< The shorter way round; normalised.

template<class T>
T Lerp(const T& a, const T& b, float t) {
    return LerpUnclamped(a, b, std::clamp(t, 0.0f, 1.0f));
}

constexpr float InverseLerp(float a, float b, float value) {
    return a == b ? 0 : std::clamp((value - a) / (b - a), 0.0f, 1.0f);
}

// Along the great arc at an even speed, from 0 to 1.
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);  ///< The shorter way round.
Vec3 Slerp(Vec3 a, Vec3 b, float t);                                  ///< The length changes evenly, too.

/// Follows a goal like a spring that does not swing, solved exactly: any frame rate gives the same way.
float SmoothDamp(float current, float target, float& velocity, float time, float delta);
Vec2 SmoothDamp(Vec2 current, Vec2 target, Vec2& velocity, float time, float delta);
Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& velocity, float time, float delta);

float GradientNoise(float x, float y);  ///< Smooth and without pattern, from 0 to 1.

}  // namespace engine
