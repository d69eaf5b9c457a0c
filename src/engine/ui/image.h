#pragma once
#include "engine/render/sprite.h"
#include "engine/ui/canvas.h"

namespace engine {

/// A picture on a canvas. Sliced where its sprite has borders.
class Image : public Graphic {
public:
    std::shared_ptr<Sprite> sprite;  ///< None: a plain area.
    bool keepsShape = false;         ///< As large as fits without stretching.
    float fill = 1;                  ///< How much of it shows, as a pie from the top.
    bool clockwise = true;
    std::vector<Vec2> hitShape;  ///< In parts of the size: only inside this polygon it is touched. Empty: everywhere.
    mutable Event<std::vector<Vertex>&> onPaint;  ///< May change the corners once they are placed.

    void SetNativeSize();
    Vec2 PreferredSize() const override { return sprite ? sprite->size : Vec2{}; }
    bool TakeChange() override { return std::exchange(laidOut, sprite.get()) != sprite.get(); }
    bool IsHit(Vec2 screenPoint) const override;
    void Paint(DrawList&, const Colour& painted) const override;

private:
    const Sprite* laidOut = nullptr;
    DESCRIBE(Image, (Graphic), (sprite, keepsShape, fill, clockwise, hitShape, SetNativeSize))
};

/// Any texture on a canvas, such as what a camera has drawn.
class RawImage : public Graphic {
public:
    std::shared_ptr<Texture> texture;
    Rect uv{0, 0, 1, 1};
    void Paint(DrawList&, const Colour& painted) const override;
    DESCRIBE(RawImage, (Graphic), (uv))
};

}  // namespace engine
