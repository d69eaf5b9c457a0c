/*
 * Turns a row of points into a flat ribbon of triangles with soft edges. Paint measures the whole
 * length first, since the colour at a point depends on its share of that length, and Across gives
 * the direction in which the corners are set apart.
 */
#include "engine/render/line.h"

#include "engine/names/register.h"
#include "engine/render/sprite.h"

namespace engine {

/// Across the line at that point, longer in a bend, so that the line keeps its width.
static Vec2 Across(const std::vector<Vec3>& points, std::size_t i) {
    auto way = [&](std::size_t from, std::size_t to) { return Normalised((points[to] - points[from]).xy()); };
    auto before = i > 0 ? way(i - 1, i) : way(i, i + 1);
    auto after = i + 1 < points.size() ? way(i, i + 1) : before;
    auto middle = Normalised(before + after);
    // At a right angle the dot product is 0.707, so the stretch is 1.41. Turns sharper than 120
    // degrees stop at 2, lest the corner shoot out.
    float stretch = std::min(1 / std::max(Dot(middle, after), 0.1f), 2.0f);
    return Vec2{-middle.y, middle.x} * stretch;
}

/// Four corners at each point: the middle is full, the edges fade.
void Line::Paint(DrawList& list) const {
    if (points.size() < 2) return;
    float length = 0, passed = 0;
    for (std::size_t i = 1; i < points.size(); i++) length += Distance(points[i - 1].xy(), points[i].xy());
    auto tint = material.Get().GetColour("_Color");
    std::vector<Vertex> corners;
    std::vector<std::uint32_t> triangles;
    for (std::size_t i = 0; i < points.size(); i++) {
        if (i > 0) passed += Distance(points[i - 1].xy(), points[i].xy());
        auto colour = tint * colours.Evaluate(length > 0 ? passed / length : 0);
        auto across = Across(points, i) * (width / 2);
        // Alpha falls from full at 0.8 of the half width to none at 1.2, so it is half at the
        // nominal edge.
        for (auto [side, alpha] : {std::pair(-1.2f, 0), {-0.8f, 1}, {0.8f, 1}, {1.2f, 0}}) {
            auto at = points[i].xy() + across * side;
            corners.push_back({at, {}, Bytes(colour.WithAlpha(colour.a * float(alpha)))});
        }
        if (i + 1 == points.size()) break;
        for (auto strip = std::uint32_t(i * 4), end = strip + 3; strip < end; strip++)
            triangles.insert(triangles.end(), {strip, strip + 1, strip + 5, strip, strip + 5, strip + 4});
    }
    list.Add(0, corners, triangles);
}

REGISTER(engine::Line)

}  // namespace engine
