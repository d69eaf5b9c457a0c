/*
 * Turns a picture file into RGBA pixels with colours multiplied by alpha, along with its authored
 * size and a part that is opaque. ReadPicture loads the content, decodes it (an SVG is first
 * measured, then drawn at the wanted scale), converts it to one pixel format, multiplies and
 * searches. A failure on the way gives an empty result. ReadSvgSize finds the size alone, without
 * drawing.
 */
#include <SDL_image.h>

#include <bit>
#include <charconv>

#include "engine/data/files.h"
#include "engine/render/sprite.h"
#include "engine/render/sprite_file.h"

namespace engine {

/// Width and height of the <svg> element, from its viewBox or from its own attributes; 0 if it has none.
static Vec2 SvgSize(std::string_view text) {
    auto start = text.find("<svg");
    if (start == text.npos) return {};
    auto head = text.substr(start);
    head = head.substr(0, head.find('>'));
    // Takes up to `skip + count` numbers and drops one character wherever none starts, so blanks,
    // commas and units are passed over: "0 0 64 32" gives 0, 0, 64 and 32.
    auto numbers = [&](std::string_view attribute, int skip, int count) {
        std::vector<float> found;
        auto at = head.find(attribute);
        if (at == head.npos) return found;
        auto value = head.substr(at + attribute.size());
        value = value.substr(0, value.find('"'));
        while (!value.empty() && int(found.size()) < skip + count) {
            float number = 0;
            auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number);
            if (error == std::errc()) found.push_back(number);
            value.remove_prefix(error == std::errc() ? end - value.data() : 1);
        }
        return found;
    };
    if (auto box = numbers("viewBox=\"", 2, 2); box.size() == 4) return {box[2], box[3]};
    // The leading blank keeps "stroke-width" from being taken for "width".
    auto width = numbers(" width=\"", 0, 1), height = numbers(" height=\"", 0, 1);
    return width.empty() || height.empty() ? Vec2{} : Vec2{width[0], height[0]};
}

static Picture Premultiplied(SDL_Surface& surface) {
    Picture picture{surface.w, surface.h, std::vector<std::uint8_t>(std::size_t(surface.w) * surface.h * 4)};
    for (int y = 0; y < surface.h; y++) {
        // Rows of a surface may be padded, so they are found by the pitch; those of the result are
        // packed.
        auto* from = static_cast<const std::uint8_t*>(surface.pixels) + std::ptrdiff_t(y) * surface.pitch;
        auto* to = &picture.rgba[std::size_t(y) * surface.w * 4];
        for (int x = 0; x < surface.w; x++, from += 4, to += 4) {
            int alpha = from[3];
            // Adding 127 rounds to the nearest: 200 at alpha 130 gives 102, not 101.
            for (int i = 0; i < 3; i++) to[i] = std::uint8_t((from[i] * alpha + 127) / 255);
            to[3] = std::uint8_t(alpha);
        }
    }
    return picture;
}

/// Searched on a grid of 32 x 32. The pixels next to it are opaque, too: smooth scaling mixes them in.
static Rect OpaquePart(const Picture& picture) {
    constexpr int count = 32;
    auto isOpaque = [&](int column, int row) {
        // At width 100, field 0 ends at 3.125: pixel 3 lies partly in it and pixel 4 is its
        // neighbour, hence the 2.
        int left = std::max(0, column * picture.width / count - 1), top = std::max(0, row * picture.height / count - 1),
            right = std::min(picture.width, (column + 1) * picture.width / count + 2),
            foot = std::min(picture.height, (row + 1) * picture.height / count + 2);
        for (int y = top; y < foot; y++)
            for (int x = left; x < right; x++)
                if (picture.rgba[(std::size_t(y) * picture.width + x) * 4 + 3] != 255) return false;
        return true;
    };
    Rect largest;
    std::array<std::uint32_t, count> rows{};  // one bit a field
    for (int foot = 0; foot < count; foot++) {
        for (int column = 0; column < count; column++) rows[foot] |= std::uint32_t(isOpaque(column, foot)) << column;
        auto filled = ~0u;
        // `filled` keeps the columns that are opaque in all rows from `top` to `foot`. Each run of
        // set bits is a candidate; the step also skips the clear bit after it.
        for (int top = foot; top >= 0 && (filled &= rows[top]); top--)
            for (int left = 0, width = 0; left < count; left += width + 1) {
                width = std::countr_one(filled >> left);
                // Rows count downwards, the result upwards: foot 23 and top 8 give y 8 and height
                // 16, later 0.25 and 0.5.
                if (float height = float(foot + 1 - top); float(width) * height > largest.width * largest.height)
                    largest = {float(left), float(count - 1 - foot), float(width), height};
            }
    }
    return {largest.x / count, largest.y / count, largest.width / count, largest.height / count};
}

Vec2 ReadSvgSize(const std::string& path) {
    auto text = path.ends_with(".svg") ? ReadContent(path) : std::nullopt;
    return text ? SvgSize(*text) : Vec2{};
}

/// Every graphics card takes pictures of 4096 x 4096. Few are larger, in very large windows: they are drawn coarser.
static constexpr float largest = 4095;  // rounded up later

std::optional<Picture> ReadPicture(const std::string& path, float scale) {
    auto text = ReadContent(path);
    if (!text || text->empty()) return {};
    bool isSvg = path.ends_with(".svg");
    auto authored = isSvg ? SvgSize(*text) : Vec2{};
    // An SVG of 1000 x 500 at scale 8 is held to 4.095, about 4095 x 2048 pixels. The 1 avoids a
    // division by zero.
    auto size = authored * std::min(scale, largest / std::max({authored.x, authored.y, 1.0f}));
    if (isSvg && (size.x <= 0 || size.y <= 0)) return {};
    // SDL reads `text` in place, so it has to outlive the decoding.
    auto* data = SDL_RWFromConstMem(text->data(), int(text->size()));
    auto* surface =
        isSvg ? IMG_LoadSizedSVG_RW(data, int(std::ceil(size.x)), int(std::ceil(size.y))) : IMG_Load_RW(data, 0);
    SDL_RWclose(data);
    if (!surface) return {};
    // Premultiplied relies on this format: four bytes a pixel, alpha last.
    auto* plain = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(surface);
    if (!plain) return {};
    auto picture = Premultiplied(*plain);
    SDL_FreeSurface(plain);
    picture.authored = isSvg ? authored : Vec2{float(picture.width), float(picture.height)};
    picture.opaque = OpaquePart(picture);
    return picture;
}

}  // namespace engine
