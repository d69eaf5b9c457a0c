#include "engine/text/text.h"

#include "engine/names/register.h"
#include "engine/render/screen_size.h"

namespace engine {

/// One 16-bit character as written. Marks and the second half of a pair show nothing.
struct Text::Unit {
    char32_t character = 0;
    bool shown = true, bold = false;
    std::optional<Colour> colour = std::nullopt;
};

struct Text::Page {
    // What it was made from.
    std::string text;
    std::shared_ptr<Font> font;
    Vec2 area;
    std::array<float, 8> style;

    struct Placed {
        Rect box;  // in the text's own units
        std::shared_ptr<Sprite> picture;
        std::optional<Colour> colour;
    };
    std::vector<Placed> units;
    Vec2 size;
};

// ---- reading --------------------------------------------------------------------------------------------------------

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

std::vector<Text::Unit> Text::ReadUnits(std::string_view text) {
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
        units.push_back({character, true, bold > 0, colours.back()});
        if (character > 0xFFFF) units.push_back({.shown = false});
    }
    return units;
}

int Text::Length() const {
    int length = 0;
    for (std::size_t at = 0; at < text.size(); length++)
        if (Next(text, at) > 0xFFFF) length++;
    return length;
}

// ---- layout ---------------------------------------------------------------------------------------------------------

namespace {

bool IsWide(char32_t c) { return c >= 0x2E80; }  // Chinese and Japanese: a line may end behind any character
bool MayPart(char32_t before, char32_t next) {
    static constexpr std::u32string_view closing = U"，。、；：？！）」』》〉】”’…—ー・,.;:?!)",
                                         opening = U"（「『《〈【“‘(";
    return (before == ' ' || IsWide(next) || IsWide(before)) && closing.find(next) == closing.npos &&
           opening.find(before) == opening.npos;
}

struct Line {
    std::size_t first, end;
    float width;
};

}  // namespace

template<class Units, class Advance>
static std::vector<Line> BreakLines(const Units& units, float room, const Advance& advance) {
    struct Place {
        std::size_t at = 0;
        float width = 0, visible = 0;  // of its line so far; visible: without the blanks at the end
    };
    std::vector<Line> lines;
    std::size_t first = 0;
    Place here, lastBreak;
    char32_t before = 0;  // the last character that shows, in the same paragraph
    for (; here.at < units.size(); here.at++) {
        auto& unit = units[here.at];
        if (!unit.shown || unit.character == '\r') continue;
        if (unit.character == '\n') {
            lines.push_back({first, here.at, here.width});
            first = here.at + 1;
            here = {here.at};
            lastBreak = {};
            before = 0;
            continue;
        }
        if (before && MayPart(before, unit.character)) lastBreak = here;
        float step = advance(unit);
        if (here.width > 0 && here.width + step > room && unit.character != ' ') {
            auto end = lastBreak.width > 0 ? lastBreak : here;
            lines.push_back({first, end.at, end.visible});
            first = end.at;
            here.width -= end.width;
            lastBreak = {};
        }
        here.width += step;
        if (unit.character != ' ') here.visible = here.width;
        before = unit.character;
    }
    lines.push_back({first, units.size(), here.width});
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

const Text::Page& Text::LaidOut() const {
    auto used = font ? font : Load<Font>("fonts/main");
    auto area = Area().Local();
    std::array<float, 8> style{float(size),  float(bold), lineSpacing,        float(align),
                               float(wraps), float(cuts), float(bestFitFrom), PixelsPerUnit()};
    if (page && page->text == text && page->area == area.Size() && page->style == style && page->font == used)
        return *page;

    page = std::make_shared<Page>(Page{text, used, area.Size(), style, {}, {}});
    auto units = ReadUnits(text);
    page->units.resize(units.size());
    if (!used) return *page;

    float scale = PixelsPerUnit(), perUnit = 0, lineHeight = 0;
    int pixels = 0;
    std::vector<Line> lines;
    auto glyph = [&](const Unit& unit) -> const Font::Glyph& {
        return used->Get(unit.character, pixels, unit.bold || bold);
    };
    auto lay = [&](int wanted) {
        pixels = std::max(1, int(std::lround(float(wanted) * scale)));
        perUnit = float(wanted) / float(pixels);
        lineHeight = used->LineHeight(pixels) * perUnit * lineSpacing;
        lines = BreakLines(units, wraps ? area.width + 0.01f : 1e9f,
                           [&](const Unit& unit) { return glyph(unit).advance * perUnit; });
        page->size = {std::ranges::max(lines, {}, &Line::width).width, lineHeight * float(lines.size())};
        return page->size.x <= area.width + 0.01f && page->size.y <= area.height + 0.01f;
    };
    if (!lay(size) && bestFitFrom > 0) {
        int fits = bestFitFrom, tooLarge = size;
        while (fits + 1 < tooLarge) (lay((fits + tooLarge) / 2) ? fits : tooLarge) = (fits + tooLarge) / 2;
        lay(fits);
    }

    auto across = float(int(align) % 3) / 2, down = float(int(align) / 3) / 2;
    float top = area.y + area.height - (area.height - page->size.y) * down;
    for (auto& line : lines) {
        if (cuts && top - lineHeight < area.y - 0.01f) break;
        float pen = area.x + (area.width - line.width) * across, foot = top - used->Ascent(pixels) * perUnit;
        for (auto i = line.first; i < line.end; i++) {
            if (!units[i].shown || units[i].character < ' ') continue;
            auto& shape = glyph(units[i]);
            auto& placed = page->units[i];
            placed.colour = units[i].colour;
            placed.picture = shape.picture;
            placed.box = {pen, foot, 0, 0};
            if (shape.picture) {
                auto corner = shape.corner * perUnit;
                placed.box = {pen + corner.x, foot + corner.y, shape.picture->size.x * perUnit,
                              shape.picture->size.y * perUnit};
            }
            pen += shape.advance * perUnit;
        }
        top -= lineHeight;
    }
    return *page;
}

Vec2 Text::PreferredSize() const {
    auto used = font ? font : Load<Font>("fonts/main");
    if (!used) return {};
    int pixels = std::max(1, int(std::lround(float(size) * PixelsPerUnit())));
    float perUnit = float(size) / float(pixels);
    auto units = ReadUnits(text);
    auto lines = [&](float room) {
        return BreakLines(units, room, [&](const Unit& unit) {
            return used->Get(unit.character, pixels, unit.bold || bold).advance * perUnit;
        });
    };
    auto own = lines(1e9f);
    float widest = std::ceil(std::ranges::max(own, {}, &Line::width).width), room = Area().Size().x;
    auto count = wraps && room < widest ? lines(room + 0.01f).size() : own.size();
    return {widest, used->LineHeight(pixels) * perUnit * lineSpacing * float(count)};
}

bool Text::TakeChange() {
    auto present = std::tie(text, font, size, bold, lineSpacing, wraps);
    if (measured == present) return false;
    measured = present;
    return true;
}

// ---- painting -------------------------------------------------------------------------------------------------------

void Text::Paint(DrawList& list, const Colour& painted) const {
    auto& laid = LaidOut();
    auto& place = object().Place();
    auto* around = canvas.Of(object());
    bool upright = around && around->Root().kind == CanvasKind::Overlay && place.x.y == 0;  // whole pixels stay sharp
    auto grey = std::uint8_t(Grey() * 255);
    static std::vector<Vertex> corners;
    corners.clear();
    for (auto& unit : laid.units) {
        auto own =
            unit.colour ? Colour{unit.colour->r, unit.colour->g, unit.colour->b, unit.colour->a * painted.a} : painted;
        auto high = Bytes(own), low = high;
        if (gradient.a > 0) {
            auto mix = [&](float part, float other) {
                return part + (other - part) * gradient.a * std::clamp(1 - gradientOffset, 0.0f, 1.0f);
            };
            low = Bytes({mix(own.r, gradient.r), mix(own.g, gradient.g), mix(own.b, gradient.b), own.a});
        }
        auto uv = unit.picture ? unit.picture->Uv() : Rect{};
        auto start = place.Point(unit.box.Low()).xy();
        auto snap = upright ? Vec2{std::round(start.x), std::round(start.y)} - start : Vec2{};
        auto corner = [&](float x, float y) {
            return Vertex{place.Point({unit.box.x + unit.box.width * x, unit.box.y + unit.box.height * y}).xy() + snap,
                          {uv.x + uv.width * x, uv.y + uv.height * (1 - y)},
                          y > 0 ? high : low,
                          {grey},
                          {}};
        };
        auto upperLeft = corner(0, 1), lowerRight = corner(1, 0);
        corners.insert(corners.end(), {upperLeft, corner(1, 1), lowerRight, lowerRight, corner(0, 0), upperLeft});
    }
    if (onPaint) onPaint(corners);
    static constexpr std::uint32_t triangles[] = {0, 1, 2, 3, 4, 5};
    for (std::size_t i = 0; i < corners.size() / 6; i++)
        if (auto& picture = laid.units[i % laid.units.size()].picture)
            list.Add(picture->Page(), std::span(&corners[i * 6], 6), triangles);
}

REGISTER(engine::Text)

}  // namespace engine
