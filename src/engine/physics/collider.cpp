/*
 * Keeps the list of colliders that are on and does the geometry on them: whether one holds a
 * point, whether two overlap and how far a ray gets. All of it starts from the outlines of Paths,
 * shifted by the offset and rounded outwards by Radius. Contains brings the point into the
 * object's own coordinates, while the others carry the outlines into the scene. A box works out
 * its outline anew at each call, so it follows its picture and scale.
 */
#include "engine/physics/collider.h"

#include "engine/names/register.h"
#include "engine/physics/ray.h"
#include "engine/render/sprite_renderer.h"
#include "engine/ui/canvas.h"

namespace engine {

static std::vector<Collider*> colliders;
const std::vector<Collider*>& Colliders() { return colliders; }
void Collider::OnEnable() { colliders.push_back(this); }
void Collider::OnDisable() { std::erase(colliders, this); }

// Counts the edges to the right of the point; an odd number means inside. In a square from 0 to 1,
// the point (0.5, 0.5) has only the edge at x = 1 to its right. Comparing both ends with `>`
// counts a shared corner once and skips level edges, which would divide by zero.
bool IsInside(Vec2 p, const std::vector<Vec2>& outline) {
    bool inside = false;
    for (std::size_t i = 0, j = outline.size() - 1; i < outline.size(); j = i++) {
        auto a = outline[i], b = outline[j];
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
    }
    return inside;
}

// Finds the nearest point on the edge, held between its ends. For (5, 4) and the edge from (0, 0)
// to (2, 0), `along` is 2.5, held to 1, and the distance is 5. An edge without length counts as
// the point `a`.
static float DistanceToEdge(Vec2 p, Vec2 a, Vec2 b) {
    auto edge = b - a;
    float along = Dot(edge, edge) > 0 ? std::clamp(Dot(p - a, edge) / Dot(edge, edge), 0.0f, 1.0f) : 0;
    return Distance(p, a + edge * along);
}

bool Collider::Contains(Vec2 scenePoint) const {
    auto local = object().Place().Under(scenePoint);
    if (!local) return false;
    auto p = *local - offset;
    bool inside = false;
    float radius = Radius();
    for (auto& path : Paths()) {
        // Each outline around the point flips the answer, so two make a hole. Nearness to an edge
        // counts at once, even from within a hole.
        inside ^= IsInside(p, path);
        for (std::size_t i = 0, j = path.size() - 1; radius > 0 && i < path.size(); j = i++)
            if (DistanceToEdge(p, path[i], path[j]) <= radius) return true;
    }
    return inside;
}

Rect Collider::Bounds() const {
    // Starts inside out, so without any corner `low` stays above `high` and the result is an empty
    // Rect.
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    auto scale = object().Scale();
    Vec2 round = Vec2{std::abs(scale.x), std::abs(scale.y)} * Radius();
    for (auto& path : Paths())
        for (auto corner : path) {
            auto p = object().ToScene(corner + offset).xy();
            low = {std::min(low.x, p.x), std::min(low.y, p.y)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y)};
        }
    return low.x > high.x ? Rect{} : Rect::Between(low - round, high + round);
}

/// Outlines as they lie in the scene.
static std::vector<std::vector<Vec2>> InScene(const Collider& collider) {
    auto paths = collider.Paths();
    for (auto& path : paths)
        for (auto& corner : path) corner = collider.object().ToScene(corner + collider.offset).xy();
    return paths;
}
static float RadiusInScene(const Collider& collider) {
    auto scale = collider.object().Scale();
    return collider.Radius() * std::min(std::abs(scale.x), std::abs(scale.y));
}
static float DistanceOfEdges(Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
    auto side = [](Vec2 from, Vec2 to, Vec2 p) { return Cross(to - from, p - from).z; };
    // The edges cross if each has its ends on opposite sides of the other. If not, the shortest
    // way between them starts at one of the four ends, so measuring those is enough.
    if (side(a, b, c) * side(a, b, d) < 0 && side(c, d, a) * side(c, d, b) < 0) return 0;
    return std::min(
        {DistanceToEdge(a, c, d), DistanceToEdge(b, c, d), DistanceToEdge(c, a, b), DistanceToEdge(d, a, b)});
}

bool Collider::Overlaps(const Collider& other) const {
    // Goes from cheap to dear: boxes first, then one shape lying within the other, then all pairs
    // of edges.
    if (!Bounds().Overlaps(other.Bounds())) return false;
    auto ours = InScene(*this), theirs = InScene(other);
    float near = RadiusInScene(*this) + RadiusInScene(other);
    auto holdsOneOf = [](const Collider& collider, auto& paths) {
        return std::ranges::any_of(paths, [&](auto& path) { return !path.empty() && collider.Contains(path[0]); });
    };
    // Catches a shape wholly inside the other, whose edges may be far apart. One corner of each
    // outline will do, since an outline that is partly outside crosses an edge and is found below.
    if (holdsOneOf(*this, theirs) || holdsOneOf(other, ours)) return true;
    for (auto& a : ours)
        for (auto& b : theirs)
            for (std::size_t i = 0, j = a.size() - 1; i < a.size(); j = i++)
                for (std::size_t k = 0, l = b.size() - 1; k < b.size(); l = k++)
                    if (DistanceOfEdges(a[i], a[j], b[k], b[l]) <= near) return true;
    return false;
}

/// How far a ray gets until it meets the collider; it never does: more than the length.
static float WayTo(const Collider& collider, Vec2 from, Vec2 direction, float length) {
    // The steps shrink as the ray nears an edge, so it stops at this gap instead of waiting for
    // zero.
    constexpr float touching = 1e-3f;
    if (collider.Contains(from)) return 0;
    auto paths = InScene(collider);
    float radius = RadiusInScene(collider), way = 0;
    while (way <= length) {  // as far as nothing can be in the way
        // More than the length, so a collider without outlines ends the loop at once as a miss.
        float gap = length + 1;
        for (auto& path : paths)
            for (std::size_t i = 0, j = path.size() - 1; i < path.size(); j = i++)
                gap = std::min(gap, DistanceToEdge(from + direction * way, path[i], path[j]) - radius);
        if (gap <= touching) break;
        way += gap;
    }
    return way;
}

std::optional<RayHit> CastRay(Vec2 from, Vec2 direction, float length, LayerMask layers) {
    std::optional<RayHit> hit;
    // At length 1, so that `way` is a distance in the scene.
    direction = Normalised(direction);
    for (auto* collider : colliders) {
        if (!layers.Contains(collider->object().layer) || collider->object().GetAbove<Canvas>()) continue;
        float way = WayTo(*collider, from, direction, length);
        // Keeps the nearest; of two equally far, the one found first stays.
        if (way > length || (hit && Distance(from, hit->point) <= way)) continue;
        hit = {*collider, from + direction * way};
    }
    return hit;
}

Rect BoxCollider::Covered() const {
    if (size != Vec2{}) return {-size.x / 2, -size.y / 2, size.x, size.y};
    if (auto area = object().Get<UIRect>()) return area->Local();
    // Looked up until there is one and then kept, though the method is const. Its sprite is asked
    // for each time.
    if (!picture) picture = object().Get<SpriteRenderer>();
    return picture && picture->sprite ? picture->LocalBounds() : Rect{-0.5f, -0.5f, 1, 1};
}

Rect BoxCollider::Area() const {
    auto area = Covered();
    if (least <= 0) return area;
    // Turns the least length into the object's own units: with `least` 40, scale 2 and a side of
    // 10, 40 / 2 - 10 = 10 is missing, and 5 goes on each end. The lower limit of 0.01 keeps a
    // vanishing scale from making the box endless.
    auto missing = [&](float side, float scale) { return std::max(0.0f, least / std::max(scale, 0.01f) - side); };
    auto scale = object().Scale();
    float wider = missing(area.width, std::abs(scale.x)), higher = missing(area.height, std::abs(scale.y));
    return {area.x - wider / 2, area.y - higher / 2, area.width + wider, area.height + higher};
}

std::vector<std::vector<Vec2>> BoxCollider::Paths() const {
    auto [x, y, width, height] = Area();
    return {{{x, y}, {x, y + height}, {x + width, y + height}, {x + width, y}}};
}

REGISTER(engine::BoxCollider)
REGISTER(engine::PolygonCollider)

}  // namespace engine
