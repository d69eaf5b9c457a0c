/*
 * Remembers for each texture which blocks of pixels are empty, whole or mixed, judged by alpha
 * when pixels are written. Write sends the pixels to the GPU and updates two grids, of 8 and 32
 * pixel blocks; Between asks the coarse one and turns to the fine one only for small areas. Papers
 * are found by texture id from construction to destruction.
 */
#include "engine/render/paper.h"

#include <unordered_map>

namespace engine {

static std::unordered_map<TextureId, const Paper*> papers;

Paper::Paper(const Texture& t) : texture(t), fine(3, t.width, t.height), coarse(5, t.width, t.height) {
    papers[texture.id] = this;
}
Paper::~Paper() { papers.erase(texture.id); }

const Paper* Paper::Of(TextureId id) {
    auto found = papers.find(id);
    return found == papers.end() ? nullptr : found->second;
}

// Rounds up: 100 pixels in blocks of 8 make 13 columns. New parts are Empty, the zero value.
Paper::Grid::Grid(int b, int width, int height)
    : bits(b), columns(((width - 1) >> b) + 1), rows(((height - 1) >> b) + 1), parts(std::size_t(columns) * rows) {}

/// In pixels. All that it touches is looked at, and the pixels around it, which smooth scaling mixes in.
Paper::Part Paper::Grid::Between(Vec2 low, Vec2 high) const {
    int left = std::max(int(low.x - 1), 0) >> bits, right = std::min(int(high.x + 1) >> bits, columns - 1);
    int top = std::max(int(low.y - 1), 0) >> bits, foot = std::min(int(high.y + 1) >> bits, rows - 1);
    auto first = parts[std::size_t(top) * columns + left];
    for (int row = top; row <= foot; row++)
        for (int column = left; column <= right; column++)
            if (parts[std::size_t(row) * columns + column] != first) return Part::Cut;
    return first;
}

void Paper::Write(int x, int y, int width, int height, const std::uint8_t* rgba) {
    gpu->Write(texture.id, x, y, width, height, rgba);
    static int all = 0;
    // Counted over all papers, so a new paper written at the address of an old one doesn't show an
    // old number.
    changes = ++all;
    auto look = [&](int left, int top, int right, int foot) {
        // A block written only in part becomes Cut, as `rgba` says nothing about its other pixels.
        if (left < x || top < y || right > x + width || foot > y + height) return Part::Cut;  // others lie there, too
        bool isEmpty = true, isWhole = true;
        for (int row = top; row < foot; row++)
            for (int column = left; column < right; column++) {
                auto alpha = rgba[(std::size_t(row - y) * width + column - x) * 4 + 3];
                isEmpty &= alpha == 0;
                isWhole &= alpha == 255;
            }
        return isEmpty ? Part::Empty : isWhole ? Part::Whole : Part::Cut;
    };
    for (auto* grid : {&fine, &coarse}) {
        int bits = grid->bits, size = 1 << bits;
        for (int row = y >> bits; row << bits < y + height; row++)
            for (int column = x >> bits; column << bits < x + width; column++) {
                int left = column << bits, top = row << bits;
                grid->parts[std::size_t(row) * grid->columns + column] =
                    look(left, top, std::min(left + size, texture.width), std::min(top + size, texture.height));
            }
    }
}

Paper::Part Paper::Between(Vec2 uv, Vec2 otherUv) const {
    Vec2 size{float(texture.width), float(texture.height)}, a = uv * size, b = otherUv * size;
    // The corners may come in either order on both axes.
    Vec2 low{std::min(a.x, b.x), std::min(a.y, b.y)}, high{std::max(a.x, b.x), std::max(a.y, b.y)};
    if (low.x < -1 || low.y < -1 || high.x > size.x + 1 || high.y > size.y + 1) return Part::Cut;  // it repeats
    auto part = coarse.Between(low, high);
    // Below 2304 square pixels. A larger area keeps the coarse answer, and Cut claims neither that
    // it is empty nor that it hides anything.
    bool isSmall = (high.x - low.x) * (high.y - low.y) < 48 * 48;
    return part == Part::Cut && isSmall ? fine.Between(low, high) : part;
}

}  // namespace engine
