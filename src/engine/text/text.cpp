#include "engine/text/text_sizes.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "engine/time/clock.h"

namespace engine {

/// What the text looks like in its present place, and everything that it was made from.
struct Text::Page {
    std::tuple<std::string, std::shared_ptr<Font>, Rect, int, bool, float, TextAlign, bool, bool, int, float> madeFrom;
    Around<SameTextSizes> list;
    int fitted = 0;  // the size that its own words need
    int size = 0;    // in which its letters lie here, if they do
    struct Letter {
        Rect box;  // in the text's own units
        std::shared_ptr<Sprite> picture;
        std::optional<Colour> colour;
    };
    std::vector<Letter> letters;  // one for each 16-bit character as written
};

// ---- reading --------------------------------------------------------------------------------------------------------

namespace {

/// One 16-bit character as written. Marks and the second half of a pair show nothing.
struct Unit {
    char32_t character = 0;
    bool shown = true, bold = false;
    std::optional<Colour> colour = std::nullopt;
};

struct TextLine {
    std::size_t first, end;
    float width;
};

/// A whole text with letters of one size.
struct Lines {
    int pixels;                // of the window, for that size
    float perPixel, distance;  // in units; the distance is from line to line
    std::vector<TextLine> all;
    bool breaksWords = false;
    Vec2 Size() const { return {std::ranges::max(all, {}, &TextLine::width).width, distance * float(all.size())}; }
};

}  // namespace

/// The character at `at`, which moves on. A damaged sequence gives one "?" a byte.
static char32_t Next(std::string_view text, std::size_t& at) {
    auto lead = static_cast<unsigned char>(text[at++]);
    if (lead < 0x80) return lead;
    int more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC0 ? 1 : 0;
    if (!more || at + more > text.size()) return '?';
    char32_t character = lead & (0x3F >> more);
    for (int i = 0; i < more; i++) {
        auto next = static_cast<unsigned char>(text[at + i]);
        if ((next & 0xC0) != 0x80) return '?';
        character = character << 6 | (next & 0x3F);
    }
    at += more;
    return character;
}

/// A mark such as <b> or </color> at the start of the rest; its length, or 0.
static std::size_t ReadMark(std::string_view rest, std::vector<std::optional<Colour>>& colours, int& bold) {
    auto end = rest.find('>');
    if (rest[0] != '<' || end == rest.npos) return 0;
    auto mark = rest.substr(1, end - 1);
    if (mark == "b")
        bold++;
    else if (mark == "/b")
        bold = std::max(0, bold - 1);
    else if (mark == "/color" && colours.size() > 1)
        colours.pop_back();
    else if (mark.starts_with("color=") && Colour::FromText(mark.substr(6)))
        colours.push_back(Colour::FromText(mark.substr(6)));
    else
        return 0;
    return end + 1;
}

static std::vector<Unit> ReadUnits(std::string_view text, bool allBold) {
    std::vector<Unit> units;
    std::vector<std::optional<Colour>> colours{std::nullopt};
    int bold = 0;
    for (std::size_t at = 0; at < text.size();) {
        if (auto length = text[at] == '<' ? ReadMark(text.substr(at), colours, bold) : 0) {
            units.insert(units.end(), length, Unit{.shown = false});
            at += length;
            continue;
        }
        auto character = Next(text, at);
        units.push_back({character, true, allBold || bold > 0, colours.back()});
        if (character > 0xFFFF) units.push_back({.shown = false});
    }
    return units;
}

int Text::LengthOf(std::string_view words) {
    int length = 0;
    for (std::size_t at = 0; at < words.size(); length++)
        if (Next(words, at) > 0xFFFF) length++;
    return length;
}
std::string_view Text::Beginning(std::string_view words, int length) {
    std::size_t end = 0;
    for (auto at = end; at < words.size(); end = at) {
        length -= Next(words, at) > 0xFFFF ? 2 : 1;
        if (length < 0) break;
    }
    return words.substr(0, end);
}

// ---- layout ---------------------------------------------------------------------------------------------------------

static bool IsWide(char32_t c) { return c >= 0x2E80; }  // Chinese and Japanese: a line may end behind any character
static bool MayPart(char32_t before, char32_t next) {
    static constexpr std::u32string_view
        closing = U"，。、；：？！）」』》〉】”’…—ー・々っゃゅょぁぃぅぇぉッャュョァィゥェォ,.;:?!)",
        opening = U"（「『《〈【“‘(";
    return (before == ' ' || IsWide(next) || IsWide(before)) && closing.find(next) == closing.npos &&
           opening.find(before) == opening.npos;
}

/// Where nothing in a line may part, it breaks a word. In Chinese and Japanese, a single character at the end doesn't
/// stand alone: the one before it comes along.
static std::vector<TextLine> BreakLines(const std::vector<Unit>& units, float room, auto&& advance, bool& breaksWords) {
    struct Place {
        std::size_t at = 0;
        float width = 0, visible = 0;  // of its line so far; visible: without the blanks at the end
    };
    std::vector<TextLine> lines;
    std::size_t first = 0;
    Place here, lastBreak, breakBefore;
    Place spare;          // where the line above may end as well; its width is what would come along
    char32_t before = 0;  // the last character that shows, in the same paragraph
    auto endParagraph = [&](std::size_t end) {
        bool isAlone = IsWide(before) && lastBreak.width <= 0;
        if (isAlone && spare.width > 0 && spare.visible >= here.width + spare.width) {
            lines.back() = {lines.back().first, spare.at, spare.visible};
            first = spare.at;
            here.width += spare.width;
        }
        lines.push_back({first, end, here.width});
    };
    for (; here.at < units.size(); here.at++) {
        auto& unit = units[here.at];
        if (!unit.shown || unit.character == '\r') continue;
        if (unit.character == '\n') {
            endParagraph(here.at);
            first = here.at + 1;
            here = {here.at};
            lastBreak = breakBefore = spare = {};
            before = 0;
            continue;
        }
        if (before && MayPart(before, unit.character)) breakBefore = std::exchange(lastBreak, here);
        float step = advance(unit);
        if (here.width > 0 && here.width + step > room && unit.character != ' ') {
            breaksWords |= lastBreak.width <= 0;
            auto end = lastBreak.width > 0 ? lastBreak : here;
            lines.push_back({first, end.at, end.visible});
            first = end.at;
            here.width -= end.width;
            spare = breakBefore;
            if (spare.width > 0) spare.width = end.width - spare.width;
            lastBreak = breakBefore = {};
        }
        here.width += step;
        if (unit.character != ' ') here.visible = here.width;
        before = unit.character;
    }
    endParagraph(units.size());
    return lines;
}

/// Pixels of the window for each unit. Whatever is scaled beyond that of its canvas goes in steps, or a popup that
/// swings open would have each letter drawn anew in every frame, and all of them kept.
float Text::PixelsPerUnit() const {
    auto* around = canvas.Of(object());
    float pixels = std::abs(object().Scale().y), usual = screenSize.y / Canvas::height;
    if (auto camera = around ? around->SeenBy() : nullptr) pixels *= camera->PixelsPerUnit();
    float quarters = std::ceil(std::log2(pixels / usual) * 4 - 0.01f);
    return std::clamp(usual * std::exp2(quarters / 4), 0.25f, 8.0f);
}

static std::shared_ptr<Font> FontOf(const Text& text) { return text.font ? text.font : Font::Main(); }

static Lines LinesOf(const Text& text, const std::vector<Unit>& units, Font& font, int size, float room) {
    constexpr float largest = 1000;  // beyond it, letters are only stretched
    int pixels = int(std::lround(std::clamp(float(size) * text.PixelsPerUnit(), 1.0f, largest)));
    float perPixel = float(size) / float(pixels);
    auto advance = [&](const Unit& unit) { return font.Get(unit.character, pixels, unit.bold).advance * perPixel; };
    Lines lines{pixels, perPixel, font.LineHeight(pixels) * perPixel * text.lineSpacing, {}};
    lines.all = BreakLines(units, room, advance, lines.breaksWords);
    return lines;
}

static constexpr float endless = 1e9f, rounding = 0.01f;

static Lines InItsPlace(const Text& text, const std::vector<Unit>& units, Font& font, int size) {
    return LinesOf(text, units, font, size, text.wraps ? text.Area().Size().x + rounding : endless);
}

/// With whole words, and nothing beyond its rectangle.
static bool Fits(const Text& text, const std::vector<Unit>& units, Font& font, int size) {
    auto lines = InItsPlace(text, units, font, size);
    auto room = text.Area().Size();
    return !lines.breaksWords && lines.Size().x <= room.x + rounding && lines.Size().y <= room.y + rounding;
}

static int Fit(const Text& text) {
    auto font = FontOf(text);
    if (text.bestFitFrom <= 0 || !font) return text.size;
    auto units = ReadUnits(text.text, text.bold);
    if (Fits(text, units, *font, text.size)) return text.size;
    int size = text.bestFitFrom, tooLarge = text.size;
    while (size + 1 < tooLarge) {
        int middle = (size + tooLarge) / 2;
        (Fits(text, units, *font, middle) ? size : tooLarge) = middle;
    }
    return size;
}

/// Without letters, if anything about the text has changed.
Text::Page& Text::Present() const {
    auto used = FontOf(*this);
    auto area = Area().Local();
    float scale = PixelsPerUnit();
    auto present = std::tie(text, used, area, size, bold, lineSpacing, align, wraps, cuts, bestFitFrom, scale);
    if (!page || page->madeFrom != present) {
        page = std::make_shared<Page>();
        page->madeFrom = present;
        page->fitted = Fit(*this);
    }
    return *page;
}

int Text::FittedSize() const { return Present().fitted; }

int SameTextSizes::Of(const Text& text) const {
    auto& name = text.object().name;
    auto& [frame, smallest] = sizes[name];
    if (std::exchange(frame, now.frame) == now.frame && smallest > 0) return smallest;
    smallest = text.FittedSize();
    for (auto& one : object().GetAllBelow<Text>())
        if (one->object().name == name) smallest = std::min(smallest, one->FittedSize());
    return smallest;
}

int ShownSize(const Text& text) {
    auto list = text.object().GetAbove<SameTextSizes>();
    return list ? list->Of(text) : text.FittedSize();
}
bool IsWhole(const Text& text) {
    auto font = FontOf(text);
    if (!font) return true;
    auto units = ReadUnits(text.text, text.bold);
    int size = ShownSize(text);
    return text.bestFitFrom > 0 ? Fits(text, units, *font, size) : !InItsPlace(text, units, *font, size).breaksWords;
}

const Text::Page& Text::LaidOut() const {
    auto* list = Present().list.Of(object());
    int shown = list ? list->Of(*this) : page->fitted;
    auto used = FontOf(*this);
    if (std::exchange(page->size, shown) == shown || !used) return *page;

    auto area = Area().Local();
    auto units = ReadUnits(text, bold);
    page->letters.assign(units.size(), {});
    auto lines = InItsPlace(*this, units, *used, shown);
    float across = float(int(align) % 3) / 2, down = float(int(align) / 3) / 2;
    float top = area.High().y - (area.height - lines.Size().y) * down;
    for (auto& line : lines.all) {
        if (cuts && top - lines.distance < area.y - rounding) break;
        Vec2 pen{area.x + (area.width - line.width) * across, top - used->Ascent(lines.pixels) * lines.perPixel};
        for (auto i = line.first; i < line.end; i++) {
            if (!units[i].shown || units[i].character < ' ') continue;
            auto& glyph = used->Get(units[i].character, lines.pixels, units[i].bold);
            auto low = pen + glyph.corner * lines.perPixel;
            auto extent = glyph.picture ? glyph.picture->size * lines.perPixel : Vec2{};
            page->letters[i] = {Rect::Between(low, low + extent), glyph.picture, units[i].colour};
            pen.x += glyph.advance * lines.perPixel;
        }
        top -= lines.distance;
    }
    return *page;
}

Vec2 Text::PreferredSize() const {
    auto used = FontOf(*this);
    if (!used) return {};
    auto units = ReadUnits(text, bold);
    auto wanted = LinesOf(*this, units, *used, size, endless).Size();
    wanted.x = std::ceil(wanted.x);
    float room = Area().Size().x;
    if (wraps && room < wanted.x) wanted.y = LinesOf(*this, units, *used, size, room + rounding).Size().y;
    return wanted;
}

bool Text::TakeChange() {
    auto present = std::tie(text, font, size, bold, lineSpacing, wraps);
    if (measured == present) return false;
    measured = present;
    return true;
}

// ---- painting -------------------------------------------------------------------------------------------------------

void Text::Paint(DrawList& list, const Colour& painted) const {
    auto& letters = LaidOut().letters;
    auto& place = object().Place();
    auto* around = canvas.Of(object());
    bool upright = around && around->Root().kind == CanvasKind::Overlay && place.x.y == 0;  // whole pixels stay sharp
    float footShare = gradient.a * std::clamp(1 - gradientOffset, 0.0f, 1.0f);
    static std::vector<Vertex> corners;
    corners.clear();
    for (auto& [box, picture, colour] : letters) {
        auto own = colour ? colour->WithAlpha(colour->a * painted.a) : painted;
        auto high = Bytes(own), low = Bytes(LerpUnclamped(own, gradient, footShare).WithAlpha(own.a));
        auto uv = picture ? picture->Uv() : Rect{};
        auto start = place.Point(box.Low()).xy();
        auto snap = upright ? Vec2{std::round(start.x), std::round(start.y)} - start : Vec2{};
        auto corner = [&](float x, float y) {
            return Vertex{place.Point(box.Low() + box.Size() * Vec2{x, y}).xy() + snap,
                          {uv.x + uv.width * x, uv.y + uv.height * (1 - y)},
                          y > 0 ? high : low};
        };
        auto upperLeft = corner(0, 1), lowerRight = corner(1, 0);
        corners.insert(corners.end(), {upperLeft, corner(1, 1), lowerRight, lowerRight, corner(0, 0), upperLeft});
    }
    if (letters.empty()) return;
    onPaint.Raise(corners);
    Look look{Grey()};
    static constexpr std::uint32_t triangles[] = {0, 1, 2, 3, 4, 5};
    for (std::size_t i = 0; i < corners.size() / 6; i++)
        if (auto& picture = letters[i % letters.size()].picture)
            list.Add(picture->Page(), std::span(&corners[i * 6], 6), triangles, look);
}

REGISTER(engine::Text)
REGISTER(engine::SameTextSizes)

}  // namespace engine
