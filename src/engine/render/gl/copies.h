#pragma once
#include <epoxy/gl.h>

#include <utility>

#include "engine/render/gpu.h"

namespace engine {

/// A picture has smaller copies, each half of the one before, for where it is seen from afar: of all whose pixels are
/// at least one of the target, the smallest, so nothing looks soft. Large triangles are given theirs. Left to the card,
/// the choice is made anew at every pixel, which only pays for small ones.
class Copies {
public:
    static constexpr int chosenByCard = -1;

    /// The picture itself, its half and its quarter: as far as they don't mix with those beside it.
    static int CountFor(int width, int height) { return std::min(width, height) < 4 ? 1 : 3; }

    Copies(int width, int height, int count) : size{float(width), float(height)}, smallest(count - 1) {}
    const Vec2 size;  ///< Of the whole picture.

    /// The picture is bound.
    void Use(int copy) {
        if (std::exchange(used, copy) == copy) return;
        bool isChosen = copy == chosenByCard;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isChosen ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, isChosen ? 0 : copy);
    }

    /// For a large triangle; `x` and `y` are where one unit along each axis leads, in pixels of the target.
    int For(const Vertex& a, const Vertex& b, const Vertex& c, Vec2 x, Vec2 y) const {
        auto one = b.at - a.at, two = c.at - a.at;
        one = x * one.x + y * one.y, two = x * two.x + y * two.y;
        auto oneOn = (b.uv - a.uv) * size, twoOn = (c.uv - a.uv) * size;
        auto right = oneOn * two.y - twoOn * one.y, up = twoOn * one.x - oneOn * two.x;
        float area = one.x * two.y - two.x * one.y;
        float step = std::max(Dot(right, right), Dot(up, up)) / (area * area);  // from pixel to pixel, squared
        int copy = 0;
        for (; copy < smallest && step >= 4; step /= 4) copy++;
        return copy;
    }

private:
    int smallest, used = 0;
};

}  // namespace engine
