#include "engine/physics/collider.h"

#include "engine/names/register.h"
#include "engine/render/sprite_renderer.h"

namespace engine {

static std::vector<Collider*> colliders;
const std::vector<Collider*>& Colliders() { return colliders; }
void Collider::OnEnable() { colliders.push_back(this); }
void Collider::OnDisable() { std::erase(colliders, this); }

bool IsInside(Vec2 p, const std::vector<Vec2>& outline) {
    bool inside = false;
    for (std::size_t i = 0, j = outline.size() - 1; i < outline.size(); j = i++) {
        auto a = outline[i], b = outline[j];
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
    }
    return inside;
}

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
        inside ^= IsInside(p, path);
        for (std::size_t i = 0, j = path.size() - 1; radius > 0 && i < path.size(); j = i++)
            if (DistanceToEdge(p, path[i], path[j]) <= radius) return true;
    }
    return inside;
}

Rect Collider::Bounds() const {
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

Rect BoxCollider::Area() const {
    if (size != Vec2{}) return {-size.x / 2, -size.y / 2, size.x, size.y};
    if (!picture) picture = object().Get<SpriteRenderer>();
    return picture && picture->sprite ? picture->LocalBounds() : Rect{-0.5f, -0.5f, 1, 1};
}

std::vector<std::vector<Vec2>> BoxCollider::Paths() const {
    auto [x, y, width, height] = Area();
    return {{{x, y}, {x, y + height}, {x + width, y + height}, {x + width, y}}};
}

REGISTER(engine::BoxCollider)
REGISTER(engine::PolygonCollider)

}  // namespace engine
