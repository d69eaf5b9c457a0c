#include "engine/render/sprite_renderer.h"

#include "engine/names/register.h"
#include "engine/render/sliced.h"

namespace engine {

/// The same value from both places that may hold it: the renderer's own wins.
static float Value(const SpriteRenderer& r, std::string_view name, float neutral) {
    return r.values.GetFloat(name, r.material.Get().GetFloat(name, neutral));
}

Rect SpriteRenderer::LocalBounds() const {
    if (!sprite) return {};
    auto bounds = sprite->Bounds();
    if (size == Vec2{}) return bounds;
    return {-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y};
}

Rect SpriteRenderer::Bounds() const {
    auto local = LocalBounds();
    auto& place = object().Place();
    auto corners = Quad::Corners(local);
    Vec2 low = place.Point(corners[0]).xy(), high = low;
    for (auto corner : corners) {
        auto p = place.Point(corner);
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return Rect::Between(low, high);
}

/// How far the top leans: a constant skew and the wind, which passes from left to right. The foot stands still.
static float Lean(const SpriteRenderer& r) {
    float skew = Value(r, "_HorizontalSkew", 0), sway = Value(r, "_Horizontal", 0);
    if (sway == 0) return skew;
    float speed = Value(r, "_UpdateSpeed", 1);
    return skew + sway * float(std::sin(now.scaled * speed * 2 + r.object().Position().x * 0.7f)) * 0.5f;
}

static Look LookOf(const SpriteRenderer& r) {
    Look look{Value(r, "_GrayScale", 0), Value(r, "_Fade", 1)};
    look.emission = r.values.GetColour("_EmissionColor", r.material.Get().GetColour("_EmissionColor", {0, 0, 0, 0}));
    return look;
}

void SpriteRenderer::Paint(DrawList& list) const {
    if (!sprite || colour.a <= 0) return;
    auto& shared = material.Get();
    bool plain = values.Empty() && shared.Empty();  // most are, and skip all look-ups by name
    auto& place = object().Place();
    auto area = LocalBounds();
    auto uv = sprite->Uv();
    if (mirrored) uv = {uv.x + uv.width, uv.y, -uv.width, uv.height};
    auto [offset, scale] = std::pair(shared.offset, shared.scale);  // y runs up here, down in the picture
    uv = {uv.x + offset.x * uv.width, uv.y + (1 - offset.y - scale.y) * uv.height, uv.width * scale.x,
          uv.height * scale.y};
    float lean = plain ? 0 : Lean(*this);
    auto look = plain ? Look{} : LookOf(*this);
    auto tint = Bytes(plain ? colour : colour * shared.GetColour("_Color"));

    auto paint = [&](const Rect& part, const Rect& picture) {
        Quad quad{{}, {}, tint};
        auto corners = Quad::Corners(part);
        for (int i = 0; i < 4; i++) {
            corners[i].x += lean * (corners[i].y - area.y);
            quad.at[i] = place.Point(corners[i]).xy();
        }
        quad.uv = {Vec2{picture.x, picture.y + picture.height},
                   {picture.x, picture.y},
                   {picture.x + picture.width, picture.y},
                   {picture.x + picture.width, picture.y + picture.height}};
        list.Add(sprite->Page(), quad, look);
    };
    if (sprite->border.size() == 4 && size != Vec2{})
        Sliced(*sprite, area, uv, sprite->pixelsPerUnit, paint);
    else
        paint(area, uv);
}

REGISTER(engine::SpriteRenderer)

}  // namespace engine
