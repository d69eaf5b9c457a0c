#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <vector>

#include "engine/maths/colour.h"
#include "engine/maths/vector.h"

namespace engine {

using TextureId = unsigned;  // 0: plain white

enum class Blend : std::uint8_t { Normal, Add, Multiply };  // the last one leaves the opacity alone

/// What a shape can look like beyond its picture and tint. All neutral by default, and then it costs nothing.
struct Look {
    float grey = 0;               ///< 0 colour, 1 grey
    float fade = 1;               ///< 1 whole, 0 dissolved
    float lit = 1;                ///< 1 as the scene's lights make it, 0 as bright as it is drawn
    Colour emission{0, 0, 0, 0};  ///< Added light; may exceed 1.
    bool operator==(const Look&) const = default;
};

/// A picture that is thrown onto shapes and seen nowhere else, such as a shadow.
struct Thrown {
    TextureId picture = 0;
    Vec2 x, y, offset;  ///< Where one unit along each axis leads on the picture, and where the origin lies.
    Colour tint;
};

/// One corner as the graphics card reads it.
struct Vertex {
    Vec2 at, uv;
    std::array<std::uint8_t, 4> colour;
    bool operator==(const Vertex&) const = default;
};

/// Corners in the order lower left, upper left, upper right, lower right.
struct Quad {
    std::array<Vec2, 4> at;
    std::array<Vec2, 4> uv;
    std::array<std::uint8_t, 4> colour{255, 255, 255, 255};

    static std::array<Vec2, 4> Corners(const Rect& r) {
        return {Vec2{r.x, r.y}, {r.x, r.y + r.height}, {r.x + r.width, r.y + r.height}, {r.x + r.width, r.y}};
    }
    /// The same corners of a picture on its page, where y runs down.
    static std::array<Vec2, 4> Picture(const Rect& r) {
        return {Vec2{r.x, r.y + r.height}, {r.x, r.y}, {r.x + r.width, r.y}, {r.x + r.width, r.y + r.height}};
    }
};

std::array<std::uint8_t, 4> Bytes(const Colour&);  ///< Clamped to 0..1: a tint of 255 is plain white.

/// Triangles in the order in which they are painted. Neighbours that share picture, look, blending and clip go out in
/// one call.
class DrawList {
public:
    struct Batch {
        TextureId texture;
        Blend blend;
        Look look;
        std::optional<Rect> clip;
        std::uint32_t first, count;  // in `indices`
        const Thrown* thrown;        // shown in place of the shapes' own picture
        bool operator==(const Batch&) const = default;
    };

    void Add(TextureId, const Quad&, const Look& = {}, Blend = Blend::Normal);
    void Add(TextureId, std::span<const Vertex>, std::span<const std::uint32_t> triangles, const Look& = {},
             Blend = Blend::Normal);

    /// What one thing painted into this list; another list can take it over in another order.
    struct Part {
        std::uint32_t vertex, vertexEnd, batch, batchEnd;
        Rect area;
        std::optional<Rect> clip;  ///< If set, only this much of it is taken over.
    };
    Part Record(const std::function<void()>& paint);
    void Add(const DrawList& from, const Part&, const Thrown* onto = nullptr);

    void Clip(std::optional<Rect> rect) { clip = rect; }  ///< For all that follows; in the list's own units.
    void Clear();
    bool operator==(const DrawList&) const = default;

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<Batch> batches;

private:
    Batch& BatchFor(TextureId, const Look&, Blend);
    std::optional<Rect> clip;
    const Thrown* thrown = nullptr;
    std::size_t recorded = 0;  // batches before this one are complete
};

}  // namespace engine
