#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/data/assets.h"
#include "engine/render/sprite.h"

namespace engine {

/// A list of font families, the best first: content/fonts/main.asset.json. The machine knows where it keeps them. What
/// one lacks comes from the next.
class Font : public DataAsset {
public:
    std::vector<std::string> families;

    struct Glyph {
        std::shared_ptr<Sprite> picture;  ///< White; none for blanks.
        Vec2 corner;                      ///< From the pen to its lower left corner, in pixels.
        float advance = 0;
    };
    const Glyph& Get(char32_t character, int pixels, bool bold);
    float Ascent(int pixels) const;
    float LineHeight(int pixels) const;
    bool HasLetters() const;  ///< The machine has one of them.

    /// Of texts that name none: "fonts/main". Where its list is missing or damaged, nothing shows.
    static std::shared_ptr<Font> Main();

    Font();
    ~Font() override;
    void OnLoad() override;

private:
    struct Faces;
    std::unique_ptr<Faces> faces;
    std::unordered_map<std::uint64_t, Glyph> glyphs;
    float windowHeight = 0;  // for which they were drawn
    DESCRIBE(Font, (DataAsset), (families))
};

}  // namespace engine
