/*
 * Turns a picture in the scene into quads for a draw list, and works out which area it is sure to
 * hide. Both begin with the unmirrored rectangle around the pivot, in the object's own units;
 * mirroring and the object's place come afterwards. Lean and borders matter to painting alone:
 * Hides answers with an empty area where they could play a part.
 */
#include "engine/render/sprite_renderer.h"

#include "engine/names/register.h"
#include "engine/render/sliced.h"

namespace engine {

Rect SpriteRenderer::Unmirrored() const {
    if (!sprite) return {};
    if (size == Vec2{}) return sprite->Bounds();
    return {-sprite->pivot.x * size.x, -sprite->pivot.y * size.y, size.x, size.y};
}

// Mirroring turns the area about the pivot at x = 0: one from -1 to 3 becomes one from -3 to 1.
Rect SpriteRenderer::LocalBounds() const {
    auto area = Unmirrored();
    return mirrored ? Rect{-area.x - area.width, area.y, area.width, area.height} : area;
}

/// How far the top leans: a constant skew and the wind, which passes from left to right, also over a tree whose object
/// is mirrored. The foot stands still.
float SpriteRenderer::Lean() const {
    float skew = Value("_HorizontalSkew", 0), sway = Value("_Horizontal", 0);
    if (sway == 0) return skew;
    float speed = Value("_UpdateSpeed", 1);
    auto& place = object().Place();
    // A mirrored object's x axis points left, so the sway is turned round to keep its direction in
    // the world.
    if (place.x.x < 0) sway = -sway;
    return skew + sway * float(std::sin(now.scaled * speed * 2 + place.origin.x * 0.7f)) * 0.5f;
}

/// Its sprite, unless its values or the material put another picture into the same shape.
Sprite& SpriteRenderer::Picture() const {
    // The renderer's own values go before the material's; an entry without a texture is passed
    // over.
    for (const ShaderValues* from : {&values, static_cast<const ShaderValues*>(&material.Get())})
        if (auto found = from->textures.find("_MainTex"); found != from->textures.end() && found->second)
            return *found->second;
    return *sprite;
}

void SpriteRenderer::Paint(DrawList& list) const {
    if (!sprite || colour.a <= 0) return;
    auto& shared = material.Get();
    bool plain = values.Empty() && shared.Empty();  // most are, and skip all look-ups by name
    auto& place = object().Place();
    auto area = Unmirrored();
    auto& picture = plain ? *sprite : Picture();
    auto uv = shared.PartOf(&picture);
    float lean = plain ? 0 : Lean(), side = mirrored ? -1 : 1;
    auto look = plain ? Look{} : GetLook();
    auto tint = Bytes(plain ? colour : colour * values.GetColour("_Color", shared.GetColour("_Color")));

    // Runs up to nine times for a sliced picture. Lean counts from the foot of the whole area, not
    // of the part, so that the parts stay joined: at a lean of 0.2, corners 3 units up move by
    // 0.6.
    auto paint = [&](const Rect& part, const Rect& cut) {
        Quad quad{{}, Quad::Picture(cut), tint};
        auto corners = Quad::Corners(part);
        for (int i = 0; i < 4; i++) {
            corners[i].x = corners[i].x * side + lean * (corners[i].y - area.y);
            quad.at[i] = place.Point(corners[i]).xy();
        }
        list.Add(picture.Page(), quad, look);
    };
    if (sprite->border.size() == 4 && size != Vec2{})
        Sliced(*sprite, area, uv, sprite->pixelsPerUnit, paint);
    else
        paint(area, uv);
}

/// As the picture was cut, in whatever tint.
static bool IsPaper(const Material& material) {
    if (material.IsPlain()) return true;
    bool tintsOnly = material.floats.empty() && material.vectors.empty() && material.textures.empty() &&
                     material.offset == Vec2{} && material.scale == Vec2{1, 1};
    return tintsOnly && material.GetColour("_Color").a >= 1;
}

Rect SpriteRenderer::Hides() const {
    auto& place = object().Place();
    bool isUpright = place.x.y == 0 && place.y.x == 0;
    if (!sprite || !isUpright || colour.a < 1 || size != Vec2{} || !values.Empty() || !IsPaper(material.Get()))
        return {};
    auto area = LocalBounds(), part = sprite->Opaque();
    // An opaque part from 0.1 to 0.7 of the width lies from 0.3 to 0.9 once mirrored.
    if (mirrored) part.x = 1 - part.x - part.width;
    auto a = place.Point(area.Low() + area.Size() * part.Low()).xy(),
         b = place.Point(area.Low() + area.Size() * part.High()).xy();
    // A negative scale swaps the corners, so they are sorted again.
    return Rect::Between({std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)});
}

REGISTER(engine::SpriteRenderer)

}  // namespace engine
