/*
 * Changes the corners of a text's letters each time it is painted. A TextEffect hooks onPaint
 * while it is enabled and hands the corners to its subclass, which recolours them or adds a
 * shadow; UIQvText hooks its own onPaint to shift them. All of them count on six corners for each
 * letter, in text order.
 */
#include "ui/text_effects.h"

#include <regex>

#include "engine/data/log.h"
#include "engine/names/register.h"

namespace QvTool {

using engine::Vertex, engine::Vec2;

static constexpr std::size_t cornersPerLetter = 6;

void TextEffect::OnEnable() {
    changed = object().Get<engine::Text>();
    if (!changed) return;
    effect = changed->onPaint.Add(*this, [this](std::vector<Vertex>& corners) { Change(*changed, corners); });
}
// Without a text OnEnable has added nothing, so there is nothing to remove.
void TextEffect::OnDisable() {
    if (changed) changed->onPaint.Remove(effect);
    changed = {};
}

/// A colour in place of the text's own. It still fades with the groups around.
static auto Painted(const engine::Text& text, const engine::Colour& colour) {
    return engine::Bytes(colour.WithAlpha(colour.a * text.GroupAlpha()));
}

void TextGradient2::Change(const engine::Text& text, std::vector<Vertex>& corners) {
    // One row for each direction, in the order of the enum. Entries 0 and 5 match, as do 2 and 3,
    // because the two triangles of a letter share those corners.
    static constexpr bool atBottom[][cornersPerLetter] = {
        {0, 0, 1, 1, 1, 0}, {0, 1, 1, 1, 0, 0}, {0, 1, 0, 0, 1, 0}, {1, 0, 1, 1, 0, 1}};
    auto top = Painted(text, topColor), bottom = Painted(text, bottomColor);
    for (std::size_t i = 0; i < corners.size(); i++)
        corners[i].colour = atBottom[int(gradientDirection)][i % cornersPerLetter] ? bottom : top;
    if (!useEffect) return;
    // Copied before the insertion and put in front, so the letters are painted over it. Three
    // letters turn 18 corners into 36, the first 18 being shadow.
    auto shadow = corners;
    auto offset = text.object().DirectionToScene({effectDistance.x, effectDistance.y, 0}).xy();
    for (auto& corner : shadow) {
        corner.at += offset;
        corner.colour = Painted(text, effectColor);
    }
    corners.insert(corners.begin(), shadow.begin(), shadow.end());
}

void TextAlphaEffect::Change(const engine::Text& text, std::vector<Vertex>& corners) {
    if (!effectOnModify) {
        // Logged once for the component, not at every paint.
        if (!std::exchange(told, true)) engine::LogInfo("请手动开始效果", *this);
        return;
    }
    float group = text.GroupAlpha();
    for (std::size_t i = 0; i < corners.size(); i++) {
        bool solid = int(i / cornersPerLetter) < startIndex;
        // With startIndex 2, alpha 128 and a group at 0.5, letters 0 and 1 get 128 and the rest
        // 64.
        corners[i].colour[3] = std::uint8_t(std::lround(float(solid ? 255 : alpha & 255) * group));
    }
}

// ---- letter spacing -------------------------------------------------------------------------------------------------

static std::vector<std::string> LinesOf(const std::string& text) {
    std::vector<std::string> lines(1);
    for (char c : text) c == '\n' ? void(lines.emplace_back()) : lines.back().push_back(c);
    return lines;
}

void UIQvText::OnCreate() {
    onPaint.Add(*this, [this](std::vector<Vertex>& corners) { MoveApart(corners); });
}

// Shifts each letter by its place in the line, less the part that alignment puts to the left. Four
// centred letters move by -1.5, -0.5, 0.5 and 1.5 spacings.
void UIQvText::MoveApart(std::vector<Vertex>& corners) const {
    std::vector<float> steps;  // of every character, line feeds included
    for (auto& line : LinesOf(text)) {
        int length = LengthOf(line);
        float before = float(length - 1) * float(int(align) % 3) / 2;
        for (int i = 0; i <= length; i++) steps.push_back(float(i) - before);
    }
    auto step = object().DirectionToScene({spacing, 0, 0}).xy();
    for (std::size_t i = 0; i < corners.size(); i++) {
        // The last line has no line feed, so its extra step is left out of the count. "ab\ncd" has
        // 6 steps but 5 characters, and letter 5 is the first of a copy again.
        auto letter = i / cornersPerLetter % (steps.size() - 1);  // shadows are whole copies
        corners[i].at += step * steps[letter];
    }
}

// Marks such as <b> take no room: "<b>abc</b>" has three letters and two gaps. Starting at 1 makes
// an empty text add nothing.
float UIQvText::WidthWithSpacing() const {
    static const std::regex marks("<.*?>");
    int longest = 1;
    for (auto& line : LinesOf(text)) longest = std::max(longest, LengthOf(std::regex_replace(line, marks, "")));
    return spacing * float(longest - 1);
}
Vec2 UIQvText::PreferredSize() const { return Text::PreferredSize() + Vec2{WidthWithSpacing(), 0}; }
bool UIQvText::TakeChange() {
    // Done before the base is asked; within the || it could be skipped, and the same change would
    // be reported twice.
    bool moved = std::exchange(measuredSpacing, spacing) != spacing;
    return Text::TakeChange() || moved;
}

REGISTER(QvTool::TextGradient2)
REGISTER(QvTool::TextAlphaEffect)
REGISTER(QvTool::UIQvText)

}  // namespace QvTool
