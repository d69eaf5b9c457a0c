#include "engine/text/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/render/screen_size.h"

namespace engine {

struct Font::Faces {
    FT_Library library = nullptr;
    std::vector<FT_Face> all;
    Faces() { FT_Init_FreeType(&library); }
    ~Faces() { FT_Done_FreeType(library); }
};

Font::Font() = default;
Font::~Font() = default;

void Font::OnLoad() {
    faces = std::make_unique<Faces>();
    for (auto& file : files)
        if (FT_Face face; !FT_New_Face(faces->library, file.c_str(), 0, &face)) faces->all.push_back(face);
    if (faces->all.empty()) LogError("font " + name + ": none of its files is on this machine");
}

static bool mainFailed = false;  // every text asks in every frame
static const bool resets = AtReset([] { mainFailed = false; });

std::shared_ptr<Font> Font::Main() {
    auto font = mainFailed ? nullptr : Load<Font>("fonts/main");
    mainFailed = !font;
    return font;
}

static float Scaled(const std::vector<FT_Face>& faces, int pixels, FT_Short FT_FaceRec::* measure) {
    return faces.empty() ? float(pixels) : float(faces[0]->*measure) * float(pixels) / float(faces[0]->units_per_EM);
}
float Font::Ascent(int pixels) const { return Scaled(faces->all, pixels, &FT_FaceRec::ascender); }
float Font::LineHeight(int pixels) const { return Scaled(faces->all, pixels, &FT_FaceRec::height); }

static std::shared_ptr<Sprite> PictureOf(const FT_Bitmap& bitmap) {
    if (!bitmap.width || !bitmap.rows) return nullptr;
    Picture picture{int(bitmap.width), int(bitmap.rows), {}};
    picture.rgba.reserve(std::size_t(bitmap.width) * bitmap.rows * 4);
    for (unsigned y = 0; y < bitmap.rows; y++)
        for (unsigned x = 0; x < bitmap.width; x++)
            picture.rgba.insert(picture.rgba.end(), 4, bitmap.buffer[y * bitmap.pitch + x]);
    return Sprite::FromPicture("glyph", std::move(picture), false);
}

const Font::Glyph& Font::Get(char32_t character, int pixels, bool bold) {
    // Letters of another size of the window would hold on to the pages of pictures that were drawn anew with it.
    if (std::exchange(windowHeight, screenSize.y) != screenSize.y) glyphs.clear();
    auto key = std::uint64_t(character) << 32 | std::uint64_t(pixels) << 1 | bold;
    auto [place, isNew] = glyphs.try_emplace(key);
    auto& glyph = place->second;
    if (!isNew) return glyph;
    for (auto face : faces->all) {
        auto index = FT_Get_Char_Index(face, character);
        if (!index && face != faces->all.back()) continue;
        FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixels));
        if (FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) break;
        if (bold) FT_Outline_Embolden(&face->glyph->outline, pixels * 64 / 24);
        FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL);
        auto* slot = face->glyph;
        glyph.picture = PictureOf(slot->bitmap);
        glyph.corner = {float(slot->bitmap_left), float(slot->bitmap_top) - float(slot->bitmap.rows)};
        glyph.advance = float(slot->linearHoriAdvance) / 65536;
        break;
    }
    return glyph;
}

REGISTER(engine::Font)

}  // namespace engine
