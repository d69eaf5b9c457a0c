/*
 * Holds the plain values of geometry and their arithmetic: points, rotations and rectangles, each
 * described field by field for use at run time. Rotations travel from angles to a quaternion and
 * back through FromAngles and Angles, which must agree on one order of axes; LookTowards builds on
 * the former. Both speak degrees outside and radians inside. Equality is exact throughout, while
 * Near allows for rounding.
 */
#pragma once
#include <algorithm>
#include <boost/describe/class.hpp>
#include <cmath>
#include <utility>

namespace engine {

inline constexpr float pi = 3.14159265358979f;
constexpr float Radians(float degrees) { return degrees * (pi / 180); }
constexpr float Degrees(float radians) { return radians * (180 / pi); }

/// The same direction in [0, 360).
inline float Turn(float degrees) {
    // fmod keeps the sign: -90 stays -90 here and becomes 270 on the next line.
    float rest = std::fmod(degrees, 360.0f);
    if (rest < 0) rest += 360;
    // A tiny negative such as -1e-6 rounds to exactly 360 when 360 is added, which would leave the
    // range.
    return rest < 360 ? rest : 0;
}

/// Vectors are near each other below this squared distance.
inline constexpr float nearSquared = 9.9999994e-11f;

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator+(Vec2 b) const { return {x + b.x, y + b.y}; }
    constexpr Vec2 operator-(Vec2 b) const { return {x - b.x, y - b.y}; }
    // Component by component, not a dot product: {2, 3} * {4, 5} is {8, 15}. Division works
    // likewise, so a zero component in b gives infinity or NaN there.
    constexpr Vec2 operator*(Vec2 b) const { return {x * b.x, y * b.y}; }
    constexpr Vec2 operator/(Vec2 b) const { return {x / b.x, y / b.y}; }
    constexpr Vec2 operator*(float s) const { return {x * s, y * s}; }
    constexpr Vec2 operator/(float s) const { return {x / s, y / s}; }
    Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    Vec2& operator*=(float s) { return *this = *this * s; }
    bool operator==(const Vec2&) const = default;
};
BOOST_DESCRIBE_STRUCT(Vec2, (), (x, y))

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x_, float y_, float z_ = 0) : x(x_), y(y_), z(z_) {}
    // Lets a Vec2 stand wherever a Vec3 is wanted, at z 0. The way back loses z and has to be
    // asked for with xy().
    constexpr Vec3(Vec2 v, float z_ = 0) : x(v.x), y(v.y), z(z_) {}
    constexpr Vec2 xy() const { return {x, y}; }

    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator+(Vec3 b) const { return {x + b.x, y + b.y, z + b.z}; }
    constexpr Vec3 operator-(Vec3 b) const { return {x - b.x, y - b.y, z - b.z}; }
    constexpr Vec3 operator*(Vec3 b) const { return {x * b.x, y * b.y, z * b.z}; }
    constexpr Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
    constexpr Vec3 operator/(float s) const { return {x / s, y / s, z / s}; }
    Vec3& operator+=(Vec3 b) { return *this = *this + b; }
    Vec3& operator-=(Vec3 b) { return *this = *this - b; }
    Vec3& operator*=(float s) { return *this = *this * s; }
    bool operator==(const Vec3&) const = default;
};
BOOST_DESCRIBE_STRUCT(Vec3, (), (x, y, z))

constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// x cross y gives z; swapping the arguments turns the result round.
constexpr Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline float Length(Vec2 v) { return std::sqrt(Dot(v, v)); }
inline float Length(Vec3 v) { return std::sqrt(Dot(v, v)); }
inline float Distance(Vec2 a, Vec2 b) { return Length(a - b); }
inline float Distance(Vec3 a, Vec3 b) { return Length(a - b); }
// Compares squares, which spares the root: points 0.000005 apart are near, points 0.00002 apart
// are not.
constexpr bool Near(Vec2 a, Vec2 b) { return Dot(a - b, a - b) < nearSquared; }
constexpr bool Near(Vec3 a, Vec3 b) { return Dot(a - b, a - b) < nearSquared; }

/// Length 1 in the same direction; a vector of length 1e-5 or less becomes zero.
template<class V>
V Normalised(V v) {
    float length = Length(v);
    // Dividing by a length near zero would blow up rounding errors. Callers can compare the result
    // with zero to learn that there was no direction, as Slerp does.
    return length > 1e-5f ? v / length : V{};
}

/// A turn in space.
struct Quaternion {
    // The defaults are the rotation that turns nothing.
    float x = 0, y = 0, z = 0, w = 1;

    /// Turns about z first, then x, then y. A pure turn about z stays exact.
    static Quaternion FromAngles(Vec3 degrees) {
        // A quaternion holds the sine and cosine of half the angle: 90 degrees about z give z and
        // w of 0.7071 each.
        auto half = [](float angle) { return std::pair(std::sin(Radians(angle) / 2), std::cos(Radians(angle) / 2)); };
        auto [sz, cz] = half(degrees.z);
        Quaternion turn{0, 0, sz, cz};
        // Leaves x and y at true zeros, which Angles tests for to take its own short way.
        if (degrees.x == 0 && degrees.y == 0) return turn;
        auto [sx, cx] = half(degrees.x);
        auto [sy, cy] = half(degrees.y);
        // The rightmost factor acts first, so the order of the product is the order of the turns
        // read backwards.
        return Quaternion{0, sy, 0, cy} * Quaternion{sx, 0, 0, cx} * turn;
    }

    /// The z axis points forward, and y as far up as that allows.
    static Quaternion LookTowards(Vec3 forward, Vec3 up = {0, 1, 0}) {
        // The length over the ground. Looking straight up, it is 0 and the x angle becomes -90. A
        // zero forward counts as the z axis, as atan2(0, 0) is 0.
        float level = std::hypot(forward.x, forward.z);
        Vec3 aim{std::atan2(-forward.y, level), std::atan2(forward.x, forward.z)};
        auto look = FromAngles(aim * Degrees(1));
        // Up as the turned space sees it; the last turn, about z, rolls y towards it and leaves
        // the forward axis where it is.
        auto above = look.Inverse() * up;
        return look * FromAngles({0, 0, Degrees(std::atan2(-above.x, above.y))});
    }

    /// The angles that FromAngles takes, each in [0, 360).
    Vec3 Angles() const {
        auto turn = [](float radians) { return Turn(Degrees(radians)); };
        if (x == 0 && y == 0) return {0, 0, turn(2 * std::atan2(z, w))};
        // The sine of the x angle; level below is its cosine, taken as positive. So x comes back
        // within 90 degrees of 0, and the angles may differ from those put in: {120, 0, 0} returns
        // as about {60, 180, 180}, the same rotation.
        float up = 2 * (w * x - y * z);
        Vec2 side{1 - 2 * (x * x + z * z), 2 * (w * z + x * y)};
        float level = Length(side);
        if (level < 1e-3f) return {turn(std::copysign(pi / 2, up)), turn(2 * std::atan2(y, w)), 0};  // y and z are one
        return {turn(std::atan2(up, level)), turn(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
                turn(std::atan2(side.y, side.x))};
    }

    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }  ///< Of a unit quaternion, as all of ours are.

    constexpr Quaternion operator*(const Quaternion& b) const {
        return {w * b.x + x * b.w + y * b.z - z * b.y, w * b.y - x * b.z + y * b.w + z * b.x,
                w * b.z + x * b.y - y * b.x + z * b.w, w * b.w - x * b.x - y * b.y - z * b.z};
    }
    constexpr Vec3 operator*(Vec3 v) const {
        // The short form of turning v by the quaternion and its inverse. It holds for unit length;
        // any other would distort the result.
        Vec3 axis{x, y, z}, across = Cross(axis, v) * 2;
        return v + across * w + Cross(axis, across);
    }
    bool operator==(const Quaternion&) const = default;
};
BOOST_DESCRIBE_STRUCT(Quaternion, (), (x, y, z, w))

constexpr float Dot(const Quaternion& a, const Quaternion& b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
// The dot is the cosine of half the angle between them, so this allows about 0.16 degrees.
constexpr bool Near(const Quaternion& a, const Quaternion& b) { return Dot(a, b) > 0.999999f; }

/// An upright rectangle; x and y are its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    // Low must not exceed high: a negative width or height gives a rectangle that contains no
    // point.
    static constexpr Rect Between(Vec2 low, Vec2 high) { return {low.x, low.y, high.x - low.x, high.y - low.y}; }
    constexpr Vec2 Low() const { return {x, y}; }
    constexpr Vec2 High() const { return {x + width, y + height}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    // The left and lower edges belong to it, the right and upper do not, so a point on the border
    // of two adjoining rectangles is in just one.
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    // Rectangles that merely touch do not overlap: one from 0 to 1 and one from 1 to 2 are apart.
    constexpr bool Overlaps(const Rect& b) const {
        return x < b.x + b.width && b.x < x + width && y < b.y + b.height && b.y < y + height;
    }
    bool operator==(const Rect&) const = default;
};
BOOST_DESCRIBE_STRUCT(Rect, (), (x, y, width, height))

}  // namespace engine
