#pragma once
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/maths/vector.h"
#include "engine/names/describe.h"
#include "engine/render/gpu.h"

namespace engine {

/// Decoded pixels, rows from the top, colour already multiplied by opacity.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;
    Vec2 authored{};  ///< Its size before an SVG file was scaled.
    Rect opaque{};    ///< The largest area without a gap, in parts of the size, y up. Only files are searched for it.
};

/// A picture ready to be drawn: "spring/house" is content/pictures/spring/house.svg (or .png).
/// SVG files are drawn at the size that the window needs, and anew when it grows. 100 of their pixels are one unit.
/// content/pictures/sprites.json tells pivots, borders and the like, by name or pattern:
///     {"spring/grass_*": {"pivot": [0.5, 0]}, "ui/panel": {"border": [40, 40, 40, 40]}, "water": {"repeats": true}}
class Sprite {
public:
    std::string name;
    Vec2 size;                  ///< In pixels, as authored.
    Vec2 pivot{0.5f, 0.5f};     ///< From the lower left corner, in parts of the size.
    std::vector<float> border;  ///< Left, bottom, right, top: what a sliced picture does not stretch.
    float pixelsPerUnit = 100;
    bool repeats = false;  ///< A whole texture of its own, for offsets that run on for ever.

    TextureId Page() { return rests ? Wake().Page() : page ? page->id : 0; }
    const Rect& Uv() { return rests ? Wake().uv : uv; }  ///< Its place on the page; y runs down.
    bool Rests() const { return rests; }                 ///< See RestPictures.
    Rect Bounds() const;                                 ///< Around the pivot, in units.
    const Rect& Opaque() const { return opaque; }        ///< Where it hides all behind it, in parts of its size.
    void Repeat();                                       ///< From now on, as if its file's notes said so.
    float AlphaAt(Vec2 pixel) const;  ///< From the lower left corner. What a camera has drawn counts as opaque.

    /// From pixels made at run time. Only if they are kept can AlphaAt tell about them.
    static std::shared_ptr<Sprite> FromPicture(std::string name, Picture, bool keepsPixels = true);
    static std::shared_ptr<Sprite> FromTexture(std::string name, std::shared_ptr<Texture>);  ///< Drawn by a camera.

private:
    friend class Atlas;
    Sprite& Wake();
    std::string path;  // of the file that it was drawn from
    std::shared_ptr<Texture> page;
    Rect uv{0, 0, 1, 1}, opaque;
    bool rests = false;
    mutable std::shared_ptr<const Picture> whole;  // for AlphaAt; of a file from the first call on
    DESCRIBE(Sprite, (), (pivot, border, pixelsPerUnit, repeats))
};

/// Pixels of the window for each pixel of an SVG file. Setting it draws all loaded pictures anew where that matters.
void SetPictureDensity(float);

/// Pictures that nobody but loaded templates holds give back their room on the graphics card. They take it again with
/// the next scene that names them, or else when somebody draws them.
void RestPictures();

/// A file of the content folder, SVG at a scale; none if it is missing or damaged.
std::optional<Picture> ReadPicture(const std::string& path, float scale = 1);

/// The pictures of a scene that is on its way, drawn on all processors before it is built. While this is the one in
/// use, sprites take their pictures from here, also those that have rested.
class PicturesAhead {
public:
    explicit PicturesAhead(const std::set<std::string>& sprites);  ///< Takes its time; not for the main thread.
    ~PicturesAhead();
    void Use();
    static std::optional<Picture> Take(const std::string& path, float scale);

private:
    static inline PicturesAhead* inUse = nullptr;
    float scale;
    std::map<std::string, std::optional<Picture>> pictures;  // by path
};

}  // namespace engine
