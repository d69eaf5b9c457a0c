/*
 * Finds the machine's fonts for a list of families and draws their characters into white pictures
 * on demand. OnLoad opens the faces through fontconfig and FreeType; it has to run before a
 * measure or glyph is asked for, since it creates what those read. Get tries the faces in order
 * and keeps each result, failures included, until the window's height changes.
 */
#include "engine/text/font.h"

#include <fontconfig/fontconfig.h>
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
    // This closes the faces opened from the library too, so they need no release of their own.
    ~Faces() { FT_Done_FreeType(library); }
};

Font::Font() = default;
Font::~Font() = default;

/// For a family that the machine doesn't have, it names the nearest one: none of ours.
static FT_Face FaceOf(const std::string& family, FT_Library library) {
    using Pattern = std::unique_ptr<FcPattern, decltype(&FcPatternDestroy)>;
    auto* name = reinterpret_cast<const FcChar8*>(family.c_str());
    Pattern wanted(FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, name, nullptr), FcPatternDestroy);
    FcDefaultSubstitute(wanted.get());  // upright and of usual weight
    FcResult result;
    Pattern found(FcFontMatch(nullptr, wanted.get(), &result), FcPatternDestroy);
    FcChar8 *file = nullptr, *its = nullptr;
    int index = 0;
    FT_Face face = nullptr;
    // A font may list several family names, so each is compared. Zero means equal, found or opened
    // in the calls below, hence the negations.
    for (int i = 0; found && FcPatternGetString(found.get(), FC_FAMILY, i, &its) == FcResultMatch; i++)
        if (!FcStrCmpIgnoreCase(its, name) && !FcPatternGetString(found.get(), FC_FILE, 0, &file) &&
            !FcPatternGetInteger(found.get(), FC_INDEX, 0, &index) &&
            !FT_New_Face(library, reinterpret_cast<const char*>(file), index, &face))
            return face;
    return nullptr;
}

void Font::OnLoad() {
    faces = std::make_unique<Faces>();
    for (auto& family : families)
        if (auto face = FaceOf(family, faces->library)) faces->all.push_back(face);
    if (!HasLetters()) LogError("font " + name + ": none of its families is on this machine");
}

bool Font::HasLetters() const { return !faces->all.empty(); }

static bool mainFailed = false;  // every text asks in every frame
static const bool UNNAMED = AtReset([] { mainFailed = false; });

// After one failure it stops loading until ResetAll clears the flag.
std::shared_ptr<Font> Font::Main() {
    auto font = mainFailed ? nullptr : Load<Font>("fonts/main");
    mainFailed = !font;
    return font;
}

// The first face alone sets the measure, so lines keep their height when a later face supplies a
// character. 800 of 1000 units give 16 at 20 pixels.
static float Scaled(const std::vector<FT_Face>& faces, int pixels, FT_Short FT_FaceRec::* measure) {
    return faces.empty() ? float(pixels) : float(faces[0]->*measure) * float(pixels) / float(faces[0]->units_per_EM);
}
float Font::Ascent(int pixels) const { return Scaled(faces->all, pixels, &FT_FaceRec::ascender); }
float Font::LineHeight(int pixels) const { return Scaled(faces->all, pixels, &FT_FaceRec::height); }

static std::shared_ptr<Sprite> PictureOf(const FT_Bitmap& bitmap) {
    if (!bitmap.width || !bitmap.rows) return nullptr;
    Picture picture{int(bitmap.width), int(bitmap.rows), {}};
    picture.rgba.reserve(std::size_t(bitmap.width) * bitmap.rows * 4);
    // Coverage goes into all four channels: white with its alpha multiplied in. Rows lie pitch
    // bytes apart, which can be more than the width.
    for (unsigned y = 0; y < bitmap.rows; y++)
        for (unsigned x = 0; x < bitmap.width; x++)
            picture.rgba.insert(picture.rgba.end(), 4, bitmap.buffer[y * bitmap.pitch + x]);
    return Sprite::FromPicture("glyph", std::move(picture), false);
}

/// Chinese quotation marks fill a square and keep to the words that they hold. Many a font has only the narrow ones of
/// Latin, which stick to the characters.
static void FillSquare(char32_t character, int pixels, Font::Glyph& glyph) {
    // At 20 pixels, an advance of 8 lacks 12: the opening mark moves right by 12, and either mark
    // then advances 20.
    float missing = float(pixels) - glyph.advance;
    if ((character != U'“' && character != U'”') || missing <= 0) return;
    if (character == U'“') glyph.corner.x += missing;
    glyph.advance += missing;
}

const Font::Glyph& Font::Get(char32_t character, int pixels, bool bold) {
    // Letters of another size of the window would hold on to the pages of pictures that were drawn anew with it.
    if (std::exchange(windowHeight, screenSize.y) != screenSize.y) glyphs.clear();
    // Bit 0 is bold, the size starts at bit 1 and the character at bit 32.
    auto key = std::uint64_t(character) << 32 | std::uint64_t(pixels) << 1 | bold;
    auto [place, isNew] = glyphs.try_emplace(key);
    auto& glyph = place->second;
    if (!isNew) return glyph;
    for (auto face : faces->all) {
        auto index = FT_Get_Char_Index(face, character);
        // The last face draws even what it lacks, as its missing-character sign.
        if (!index && face != faces->all.back()) continue;
        FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixels));
        if (FT_Load_Glyph(face, index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) break;
        // In 64ths of a pixel: size 48 gives 128, thus 2 pixels.
        if (bold) FT_Outline_Embolden(&face->glyph->outline, pixels * 64 / 24);
        FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL);
        auto* slot = face->glyph;
        glyph.picture = PictureOf(slot->bitmap);
        // The top row's height above the baseline, less the rows: 15 - 20 puts the lower edge 5
        // below it.
        glyph.corner = {float(slot->bitmap_left), float(slot->bitmap_top) - float(slot->bitmap.rows)};
        // A 16.16 fixed-point number of pixels, which emboldening the outline leaves alone, so
        // bold advances like regular.
        glyph.advance = float(slot->linearHoriAdvance) / 65536;
        FillSquare(character, pixels, glyph);
        break;
    }
    return glyph;
}

REGISTER(engine::Font)

}  // namespace engine
