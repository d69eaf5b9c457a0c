/*
 * Turns outlines into convex pieces. A single convex outline of up to eight corners passes through
 * whole; all else is sliced level at the height of each corner, which leaves pieces with four
 * corners.
 */
#include "engine/physics/convex.h"

namespace engine {

// Convex if all turns go the same way. A corner on a straight line counts for neither side, and a
// path without any turn is not convex.
static bool IsConvex(const Outline& path) {
    bool left = false, right = false;
    for (std::size_t i = 0, count = path.size(); i < count; i++) {
        auto a = path[i], b = path[(i + 1) % count], c = path[(i + 2) % count];
        float turn = Cross(b - a, c - b).z;
        (turn > 0 ? left : right) |= turn != 0;
    }
    return left != right;
}

static float Area(const Outline& path) {
    float area = 0;
    for (std::size_t i = 0, j = path.size() - 1; i < path.size(); j = i++) area += Cross(path[j], path[i]).z / 2;
    return std::abs(area);
}

/// Seen from its edge: hardly any area for its length.
static bool IsThin(const Outline& path, float thin) {
    float length = 0;
    for (auto a : path)
        for (auto b : path) length = std::max(length, Distance(a, b));
    return Area(path) <= length * thin;
}

std::vector<Outline> ConvexPieces(const std::vector<Outline>& paths, float thin) {
    if (paths.size() == 1 && paths[0].size() <= 8 && IsConvex(paths[0]))
        return IsThin(paths[0], thin) ? std::vector<Outline>{} : paths;

    // Cut level at each corner. Between two cuts, inside and outside take turns.
    std::vector<float> cuts;
    for (auto& path : paths)
        for (auto corner : path) cuts.push_back(corner.y);
    std::ranges::sort(cuts);

    std::vector<Outline> pieces;
    for (std::size_t cut = 1; cut < cuts.size(); cut++) {
        float low = cuts[cut - 1], high = cuts[cut];
        if (high - low <= thin) continue;
        std::vector<Vec2> edges;  // where each crosses the lower and the upper cut
        for (auto& path : paths)
            for (std::size_t i = 0, j = path.size() - 1; i < path.size(); j = i++) {
                auto [a, b] = std::minmax(path[i], path[j], [](Vec2 p, Vec2 q) { return p.y < q.y; });
                // Only edges that span the whole slice count. This drops level ones too, so `at`
                // does not divide by zero.
                if (a.y > low || b.y < high) continue;
                auto at = [&, a = a, b = b](float y) { return a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y); };
                edges.push_back({at(low), at(high)});
            }
        // Orders the edges by the middle of their crossing, as the sum is twice that.
        std::ranges::sort(edges, {}, [](Vec2 edge) { return edge.x + edge.y; });
        // Takes them in pairs: a ring crossed at 0, 1, 2 and 3 gives pieces from 0 to 1 and from 2
        // to 3, with the hole between.
        for (std::size_t i = 1; i < edges.size(); i += 2) {
            auto left = edges[i - 1], right = edges[i];
            // The sums hold twice the mean width, hence twice `thin`.
            if (right.x + right.y - left.x - left.y > 2 * thin)
                pieces.push_back({{left.x, low}, {right.x, low}, {right.y, high}, {left.y, high}});
        }
    }
    return pieces;
}

}  // namespace engine
