#pragma once
#include <utility>

#include "engine/render/sprite.h"

namespace engine {

/// Cuts a picture with borders into nine parts: the corners keep their size, the rest stretches to fill the area.
/// Calls paint(part of the area, part of the picture) for each. Where the area is too small, the borders shrink.
template<class Paint>
void Sliced(const Sprite& sprite, const Rect& area, const Rect& uv, float pixelsPerUnit, Paint&& paint) {
    auto& b = sprite.border;
    auto cuts = [&](float low, float high, float length, float pixels) {
        float shrink = std::min(1.0f, length * pixelsPerUnit / std::max(low + high, 1.0f)) / pixelsPerUnit;
        return std::pair(std::array{0.0f, low * shrink, length - high * shrink, length},
                         std::array{0.0f, low / pixels, 1 - high / pixels, 1.0f});
    };
    auto [x, u] = cuts(b[0], b[2], area.width, sprite.size.x);
    auto [y, v] = cuts(b[1], b[3], area.height, sprite.size.y);
    for (int row = 0; row < 3; row++)
        for (int column = 0; column < 3; column++) {
            Rect part{area.x + x[column], area.y + y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (part.width <= 0 || part.height <= 0) continue;
            paint(part, Rect{uv.x + u[column] * uv.width, uv.y + (1 - v[row + 1]) * uv.height,
                             (u[column + 1] - u[column]) * uv.width, (v[row + 1] - v[row]) * uv.height});
        }
}

}  // namespace engine
