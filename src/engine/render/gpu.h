#pragma once
#include <cstdint>
#include <memory>

#include "engine/render/draw_list.h"

namespace engine {

/// Where the points of a list lie in the target, which reaches from -1 to 1 on both axes.
struct View {
    Vec2 x{1, 0}, y{0, 1}, offset;  // where one unit along each axis leads, and where the origin lies
    Vec2 Apply(Vec2 p) const { return x * p.x + y * p.y + offset; }
    bool operator==(const View&) const = default;
};

/// What falls on a list. Lamps brighten the finished picture, once, and not each of its many layers: it is multiplied
/// by their buffer afterwards.
struct Lighting {
    Colour everywhere{1, 1, 1, 1};
    TextureId lamps = 0;  ///< How much brighter they make each place; 0 without any.
    bool operator==(const Lighting&) const = default;
};

struct PostProcessing;  // post_processing.h

/// The graphics card, as far as the game needs it. Without one, the silent kind takes everything and shows nothing.
class Gpu {
public:
    virtual ~Gpu() = default;

    /// A picture is written, once and in parts, and has smaller copies for where it is seen from afar; the others are
    /// drawn into.
    enum class Pixels { Picture, Colour, HalfFloat };
    virtual TextureId MakeTexture(int /*width*/, int /*height*/, Pixels, bool /*repeats*/) { return ++made; }
    /// Rows from the top; colour already multiplied by opacity. Parts begin and end at multiples of `step`.
    static constexpr int step = 4;
    virtual void Write(TextureId, int /*x*/, int /*y*/, int /*width*/, int /*height*/, const std::uint8_t* /*rgba*/) {}
    virtual void Free(TextureId) {}

    /// All that follows is drawn into this texture; 0: into the window.
    virtual void Begin(TextureId /*target*/, int /*width*/, int /*height*/, const Colour* /*clear*/) {}
    /// The present target becomes the same as another texture of its size.
    virtual void Copy(TextureId /*from*/) {}
    /// Draws a list, lit from everywhere and ready for the lamps: they won't change what shines by itself.
    virtual void Draw(const DrawList& list, const View&, const Lighting& = {}) { calls += int(list.batches.size()); }
    /// From one texture into the present target, brightened by the lamps and then through all effects that are on. The
    /// camera's move since the last frame is in parts of the picture.
    virtual void Process(TextureId /*from*/, int /*width*/, int /*height*/, TextureId /*lamps*/, const PostProcessing&,
                         Vec2 /*cameraMove*/) {}
    /// The present target's pixels, rows from the top.
    virtual std::vector<std::uint8_t> Read(int width, int height) {
        return std::vector<std::uint8_t>(std::size_t(width) * height * 4);
    }

    int calls = 0;  ///< Draw calls since the counter was last set to 0.

protected:
    TextureId made = 0;
};

inline std::unique_ptr<Gpu> gpu = std::make_unique<Gpu>();

std::unique_ptr<Gpu> MakeGlGpu();  ///< Needs a current OpenGL ES 3 context.

/// A texture that is freed with its last user.
class Texture {
public:
    const int width, height;
    const TextureId id;
    Texture(int w, int h, Gpu::Pixels pixels = Gpu::Pixels::Picture, bool repeats = false)
        : width(w), height(h), id(gpu->MakeTexture(w, h, pixels, repeats)) {}
    ~Texture() { gpu->Free(id); }
    Texture(const Texture&) = delete;
};

}  // namespace engine
