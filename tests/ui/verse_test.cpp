/*
 * Checks how a text is laid out in a grid with one character to a cell, in columns read from top
 * to bottom. The tests set a text on a small scene with a single cell to copy, then read back the
 * cells, their letters or their painted corners. The language matters too, as it can bring its own
 * size.
 */
#include "ui/verse.h"

#include "content_tables/poems.h"
#include "tests/stage.h"

using QvSystem::LanguageType, QvSystem::StaticLanguage;

static const std::string scene = R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
  {"name": "Verse", "parts": [
    {"QvSystem.LanguageGridText": {"tableInfos": [["En", null, 20], ["Cn", null, 0]]}},
    {"engine.GridLayout": {"cell": [40, 40], "fillsDown": true, "corner": 1}}, "UIGridText"], "children": [
    {"name": "Cell", "parts": [{"engine.Text": {"size": 31}}]}]}]}])";

/// Its lines, an empty cell as "-" and a blank as " ".
static std::vector<std::string> Lines(const Object& verse) {
    std::vector<std::string> lines;
    auto& columns = verse.Get<engine::GridLayout>()->columns;
    std::vector<std::string> cells;
    for (auto& child : verse.Children())
        if (child->Active()) cells.push_back(child->Get<engine::Text>()->text);
    // The active cells divided by the columns give the length of a line: 16 cells in 2 columns
    // begin a new line at 0 and 8. There must be at least one cell for each column.
    for (std::size_t i = 0; i < cells.size(); i++) {
        if (i % (cells.size() / std::size_t(columns)) == 0) lines.emplace_back();
        lines.back() += cells[i].empty() ? "-" : cells[i];
    }
    return lines;
}

TEST(Verse, StandsInLinesOfOneLength) {
    struct Case {
        std::string text;
        std::vector<std::string> lines;
        bool hidesMarks = false;
        int gap = 0;
    };
    int index = 0;
    Stage stage(scene);
    StaticLanguage::SetLanguage(LanguageType::Cn);
    auto& verse = stage.Get<UIGridText>("Verse");
    // Each line is as long as the longest plus two empty cells: the 23 letters break into 10, 10
    // and 3 and are filled up to 12. An underscore breaks a line like a line feed, and a character
    // beyond the 16-bit range takes two cells. All cases share one verse, so cells left from a
    // longer text must be switched off.
    for (auto& [text, lines, hidesMarks, gap] : {
             Case{"一二三四五，一二三四五。", {"一二三四五，--", "一二三四五。--"}},
             Case{"一二三四五，一二三。", {"一二三四五 --", "一二三 ----"}, true},
             Case{"abcdefghijklmnopqrstuvw", {"abcdefghij--", "klmnopqrst--", "uvw---------"}},
             Case{"一\n\n二_三", {"一--", "---", "二--", "三--"}},
             Case{"𠀀一", {"𠀀-一--"}},
             Case{StaticPoetry::GetModel("Spring_0")->GetRandomWriterAndPoetry(index),
                  {"律回岁晚冰霜少，--", "春到人间草木知。--", "          ", "    ||宋·张栻"},
                  false,
                  1},
         }) {
        // Both are set before SetText, which lays out the cells.
        verse.setLineMarkToEmpty = hidesMarks;
        verse.columnSpaceMark = gap;
        verse.SetText(text);
        EXPECT_EQ(Lines(stage["Verse"]), lines) << text;
    }
    // The cell to copy stays even without text, but is switched off.
    verse.SetText("");
    EXPECT_FALSE(verse.GetText(0)->object().Active());
}

TEST(Verse, HasSmallKanaAtTheUpperRightOfAColumn) {
    Stage stage(scene);
    auto& verse = stage.Get<UIGridText>("Verse");
    verse.SetText("つっ");
    stage.Step();
    auto middle = [&](int index) {
        auto cell = verse.GetText(index);
        engine::Vec2 middle;
        // The corners are seen only while the cell paints. The listener writes to a local
        // variable, so it has to be removed before the function returns.
        int listener = cell->onPaint.Add({}, [&](auto& corners) { middle = (corners[0].at + corners[3].at) / 2; });
        engine::DrawList list;
        cell->Paint(list, {});
        cell->onPaint.Remove(listener);
        // Taken from the cell's own position, so that two cells in different places can be
        // compared.
        return middle - cell->object().Position().xy();
    };
    EXPECT_GT(middle(1).x, middle(0).x + 1);
    EXPECT_GT(middle(1).y, middle(0).y - 1.5f);
}

TEST(Verse, TakesTheFontOfTheLanguage) {
    Stage stage(scene);
    auto& verse = stage.Get<UIGridText>("Verse");
    verse.SetText("一二");
    EXPECT_EQ(verse.GetText(1)->size, 20);
    StaticLanguage::SetLanguage(LanguageType::Cn);
    // The row for Cn has size 0, which leaves the 31 of the cell itself; the row for En had set
    // 20.
    EXPECT_EQ(verse.GetText(1)->size, 31);
    EXPECT_EQ(verse.font(), nullptr);
}

TEST(Verse, GivesAllCellsItsLetters) {
    Stage stage(R"([{"name": "Verse", "parts": ["engine.Canvas", {"engine.GridLayout": {"cell": [40, 40]}},
        {"UIGridText": {"text": "一二", "m_FontData": {"size": 24, "bold": true}}}], "children": [
            {"name": "Cell", "parts": [{"engine.Text": {"size": 31}}]}]}])");
    // Cell 0 is in the scene and cell 1 is copied from it; both must give up their 31 for the
    // verse's 24.
    for (int cell : {0, 1}) {
        auto letters = stage.Get<UIGridText>("Verse").GetText(cell);
        EXPECT_EQ(letters->size, 24);
        EXPECT_TRUE(letters->bold);
    }
}

TEST(Verse, IsNoCellOfItsOwn) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Verse", "parts": ["engine.GridLayout", "engine.Text", {"UIGridText": {"text": "一二"}}]}]}])");
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"verse can't be a cell of its own"});
    // Still just the verse: no cells were put beside it.
    EXPECT_EQ(stage["Canvas"].Children().size(), 1u);
}
