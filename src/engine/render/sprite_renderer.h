#pragma once
#include "engine/render/drawable.h"
#include "engine/render/sprite.h"

namespace engine {

/// A picture in the scene: {"engine.SpriteRenderer": {"sprite": "spring/house", "sortingOrder": 3}}
class SpriteRenderer : public Drawable {
public:
    std::shared_ptr<Sprite> sprite;
    Colour colour;
    bool mirrored = false;  ///< Left to right, about the pivot.
    Vec2 size;              ///< In units, for a picture with borders: they keep their width. Zero: as authored.

    void Paint(DrawList&) const override;
    Rect Hides() const override;
    Rect LocalBounds() const;

private:
    Rect Unmirrored() const;
    float Lean() const;
    Sprite& Picture() const;
    DESCRIBE(SpriteRenderer, (Drawable), (sprite, colour, mirrored, size))
};

}  // namespace engine
