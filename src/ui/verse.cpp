/*
 * Lays a text out as a grid of single characters. RefreshText turns the text into lines of cells,
 * wraps them, pads them all to one length and writes them one after the other into the text
 * objects in allText. That list starts with text01 and the texts beside it, and grows by clones of
 * text01 when a longer verse needs more. Cells that aren't needed are hidden and used again later.
 * At the end, the language component swaps font and size of all cells.
 */
#include "ui/verse.h"

#include <boost/algorithm/string/replace.hpp>

#include "engine/names/register.h"
#include "tool_core/extensions.h"
#include "ui/text_effects.h"

using engine::Text;
using namespace QvTool::QvExtension;

namespace {

// Line breaks and marks are all turned into this one, so an underscore in the text ends a line,
// too.
constexpr char lineEnd = '_';
using Line = std::vector<std::string>;  // what each cell shows

/// A character that takes a pair of 16-bit units fills two cells: it stands in the first.
Line Cells(std::string_view text) {
    Line cells;
    for (char byte : text) {
        bool goesOn = (byte & 0xC0) == 0x80;
        // A byte that goes on with a character joins the cell before it; at the very start there
        // is none yet, so it opens one.
        if (!goesOn || cells.empty()) cells.emplace_back();
        cells.back() += byte;
        // Four bytes in UTF-8 are a pair in UTF-16. The empty cell behind them is the second half:
        // a letter, such a character and a letter fill four cells.
        if (cells.back().size() == 4) cells.emplace_back();
    }
    return cells;
}

std::vector<Line> Split(std::string_view text) {
    std::vector<Line> lines;
    // `<=` makes an empty text one empty line, so the result has at least one line, and
    // RefreshText can take its longest and its last.
    for (std::size_t from = 0; from <= text.size();) {
        auto to = std::min(text.find(lineEnd, from), text.size());
        lines.push_back(Cells(text.substr(from, to - from)));
        from = to + 1;
    }
    return lines;
}

// Cuts by `limit`, which must be above 0, or the rest would never get shorter. The rest becomes
// the next line and is looked at in the next round: 23 cells with a limit of 10 become 10, 10 and
// 3.
void Wrap(std::vector<Line>& lines, std::size_t limit) {
    for (std::size_t i = 0; i < lines.size(); i++) {
        if (lines[i].size() <= limit) continue;
        Line rest(lines[i].begin() + std::ptrdiff_t(limit), lines[i].end());
        lines[i].resize(limit);
        lines.insert(lines.begin() + std::ptrdiff_t(i) + 1, std::move(rest));
    }
}

// The cells are joined first, as a mark like "||" spreads over two of them. An empty mark is in no
// line.
bool Holds(const Line& line, std::string_view mark) {
    std::string whole;
    for (auto& cell : line) whole += cell;
    return !mark.empty() && whole.find(mark) != whole.npos;
}

}  // namespace

// ---- verse ----------------------------------------------------------------------------------------------------------

void UIGridText::SetUpDefaults() {
    gridLayout = object().Get<engine::GridLayout>();
    text01 = object().GetBelow<Text>(engine::Search::All);
}

void UIGridText::OnCreate() {
    // text01 is among these cells, so clones made of it later have the same looks.
    for (auto& cell : Cells()) {
        if (!cell) continue;
        if (auto& letters = m_FontData; letters.size > 0) {
            cell->font = letters.font;
            cell->size = letters.size;
            cell->bold = letters.bold;
            cell->lineSpacing = letters.lineSpacing;
            cell->wraps = letters.wraps;
            cell->cuts = letters.cuts;
            cell->bestFitFrom = letters.bestFitFrom;
        }
        // From here on, a value equal to the default counts as not set and leaves the cell alone.
        if (alignment != engine::TextAlign::MiddleCenter) cell->align = alignment;
        if (color != engine::Colour()) cell->colour = color;
        if (material.Shared() != engine::MaterialSlot().Shared()) cell->material = material;
        if (!raycastTarget) cell->takesPointer = false;
    }
    RefreshText();
}

void UIGridText::SetText(const std::string& content) {
    // The same text again does nothing. After a change of limits or marks, call RefreshText
    // instead.
    if (content == mText) return;
    mText = content;
    RefreshText();
}

void UIGridText::RefreshText() {
    std::size_t written = 0;
    if (!mText.empty()) {
        std::string marked = mText;
        std::ranges::replace(marked, '\n', lineEnd);
        for (auto& mark : newlineMark)
            if (!mark.empty()) boost::replace_all(marked, mark, (setLineMarkToEmpty ? " " : mark) + lineEnd);
        // A verse that ends with a mark has a line end behind it, which would add an empty last
        // line.
        if (marked.ends_with(lineEnd)) marked.pop_back();

        auto lines = Split(marked);
        if (limitLineCharCount > 0) Wrap(lines, std::size_t(limitLineCharCount));
        auto length = std::ranges::max(lines, {}, &Line::size).size() + std::size_t(std::max(extraCharCount, 0));
        // The signature is moved to the end by blanks in front: with lines of 8, 8 and 6 cells and
        // 2 extra ones, the length is 10 and the last line gets 4 blanks. This comes before the
        // empty lines are inserted, since that may move what `last` refers to.
        if (auto& last = lines.back(); Holds(last, signMark)) {
            last.insert(last.begin(), length - last.size(), " ");
            lines.insert(lines.end() - 1, std::size_t(std::max(columnSpaceMark, 0)), Line(length, " "));
        }
        for (auto& line : lines) {
            // Lines of equal length keep the grid in step: with a length of 10, the second line
            // starts at cell 10. The padding cells are empty but stay active, so they hold their
            // places.
            line.resize(length);
            for (auto& cell : line) SetText(int(written++), cell);
        }
        if (gridLayout) (gridLayout->fillsDown ? gridLayout->columns : gridLayout->rows) = int(lines.size());
    }
    // Hides what a longer verse has left over, and all cells if the text is empty.
    for (auto i = written; i < Cells().size(); i++)
        if (allText[i]) SetActive(allText[i], false);
}

// ---- its cells ------------------------------------------------------------------------------------------------------

namespace QvTool {

/// In a column, small kana stand at the upper right of their cells.
class SmallKana : public TextEffect {
    void Change(const Text& cell, std::vector<engine::Vertex>& corners) override {
        static constexpr std::string_view small = "ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ";
        // Looks for the cell's whole text, so a cell with anything else in it stays where it is.
        if (cell.text.empty() || small.find(cell.text) == small.npos) return;
        auto size = float(cell.FittedSize());
        // At a size of 100 this is 13 to the right and 12 up, in the cell's own directions, turned
        // into those of the scene.
        auto offset = cell.object().DirectionToScene({0.13f * size, 0.12f * size}).xy();
        for (auto& corner : corners) corner.at += offset;
    }
    DESCRIBE(SmallKana, (TextEffect), ())
};
REGISTER(QvTool::SmallKana)

}  // namespace QvTool

void UIGridText::SetText(int index, const std::string& content) {
    auto cell = GetText(index);
    if (!cell) return;
    SetActive(cell, true);
    cell->text = content;
}

Ref<Text> UIGridText::GetText(int index) {
    auto at = std::size_t(index);
    if (index < 0) return {};
    // A cell in the list may be gone by now. Then the list is built anew, and the loop below fills
    // up what it lacks.
    if (at < Cells().size() && !allText[at]) {
        engine::LogError(fmt::format("element is null Check code {}", index), *this);
        ResetText();
    }
    // The index may lie several cells past the end: with 10 cells, index 12 makes three.
    while (text01 && at >= allText.size()) {
        auto copy = Clone(text01->object());
        allText.push_back(copy->Get<Text>());
    }
    return at < allText.size() ? allText[at] : nullptr;
}

std::vector<Ref<Text>>& UIGridText::Cells() {
    // Found at the first use, so others may set a font or a text before OnCreate has run.
    if (allText.empty()) ResetText();
    return allText;
}

void UIGridText::ResetText() {
    allText.clear();
    // Cloning a cell that contains this verse would clone the verse with it.
    if (text01 && object().IsWithin(text01->object())) {
        engine::LogError("verse can't be a cell of its own", *this);
        text01 = nullptr;
    }
    if (!text01) return;
    // Added before any cell is cloned, so the copies bring the effect along.
    if (auto& cell = text01->object(); gridLayout && gridLayout->fillsDown && !cell.Get<QvTool::SmallKana>())
        cell.Add<QvTool::SmallKana>();
    // text01 is cell 0 wherever it stands among its siblings; the others follow in their order.
    allText.push_back(text01);
    for (auto& child : GetChildren(*text01->object().Parent()))
        if (Ref<Text> cell = child->Get<Text>(); cell && cell != text01) allText.push_back(cell);
}

void UIGridText::SetFont(std::shared_ptr<engine::Font> font) {
    for (auto& cell : Cells())
        if (cell) cell->font = font;
}
void UIGridText::SetFontSize(int size) {
    for (auto& cell : Cells())
        if (cell) cell->size = size;
}

ALIAS(UIGridText, "text", mText)
REGISTER(UIGridText)

// ---- its font -------------------------------------------------------------------------------------------------------

namespace QvSystem {

void LanguageGridText::OnCreate() {
    // Taken before Refresh can change the verse, as Refresh falls back on it. A size of 0 means
    // not given, and then the font comes from the verse as well.
    if (text && defaultInfo.fontSize == 0) {
        defaultInfo.fontSize = text->fontSize();
        defaultInfo.overriteFont = text->font();
    }
    LanguageBaseMono::OnCreate();
}

void LanguageGridText::Refresh() {
    auto info = tableInfos.TryGetLanguageFontInfo();
    if (!info || !text) return;
    // Font and size fall back separately: a language may bring only one of them.
    text->SetFont(info->overriteFont ? info->overriteFont : defaultInfo.overriteFont);
    text->SetFontSize(info->fontSize > 0 ? info->fontSize : defaultInfo.fontSize);
}

REGISTER(QvSystem::LanguageGridText)

}  // namespace QvSystem
