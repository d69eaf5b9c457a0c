/*
 * Fills a grid of text cells from JSON or from tab-separated text and answers for them by row id
 * and column name. AddKeys empties the grid and sets the columns, then AddRow appends one row at a
 * time to a single flat vector. Cells, ids and index keys are views, either into compiled-in text
 * or into strings that the table keeps and doesn't clear. The number getters parse the text that
 * the cell look-up gives them.
 */
#include "tool_core/tables/static_table.h"

#include <fmt/ranges.h>

#include "engine/data/assets.h"
#include "engine/data/compiled_texts.h"
#include "engine/data/escapes.h"
#include "engine/data/flat_json.h"
#include "engine/data/log.h"
#include "engine/maths/numbers.h"

namespace QvTool {

static int IndexIn(const std::unordered_map<std::string_view, int>& index, std::string_view name) {
    auto found = index.find(name);
    return found == index.end() ? -1 : found->second;
}
int StaticJsonBase::GetIdxByTemplateID(std::string_view id) const { return IndexIn(indexById, id); }
int StaticJsonBase::GetIdxByKey(std::string_view name) const { return IndexIn(indexByKey, name); }

std::string_view StaticJsonBase::GetValue(std::string_view id, std::string_view title) const {
    int row = GetIdxByTemplateID(id), column = GetIdxByKey(title);
    if (row >= 0 && column >= 0) return Cell(row, column);
    // The row is judged first, so when both names are unknown the warning speaks of the id alone.
    auto [what, name] = row < 0 ? std::pair("id", id) : std::pair("key", title);
    engine::LogWarning(fmt::format("{}-------get error,has't {}: {}", type().ShortName(), what, name));
    return {};
}

template<class Number>
static Number Parse(const engine::Type& type, std::string_view text) {
    // Covers an empty cell and also the empty answer for an unknown id or column, which has
    // already been logged.
    if (text.empty()) return -1;
    if (auto value = engine::ParseNumber<Number>(text)) return *value;
    engine::LogWarning(fmt::format("{}-------no number: {}", type.ShortName(), text));
    return -1;
}
int StaticJsonBase::GetInt(std::string_view id, std::string_view title) const {
    return Parse<int>(type(), GetValue(id, title));
}
float StaticJsonBase::GetFloat(std::string_view id, std::string_view title) const {
    return Parse<float>(type(), GetValue(id, title));
}

// ---- filling --------------------------------------------------------------------------------------------------------

void StaticJsonBase::AddKeys(std::vector<std::string_view> names) {
    columns = std::move(names);
    cells.clear();
    ids.clear();
    indexById.clear();
    indexByKey.clear();
    // A repeated name keeps its first place, but the count goes on, so later columns stay right:
    // a, a, b puts a at 0 and b at 2.
    for (int place = 0; auto name : columns) indexByKey.try_emplace(name, place++);
}

void StaticJsonBase::AddRow(std::string_view id, std::vector<std::string_view> row) {
    if (row.size() > columns.size())
        engine::LogWarning(fmt::format("{}-------{} has more cells than columns", type().ShortName(), id));
    // Short rows are filled up with empty cells and long ones cut. The number of cells must stay a
    // multiple of the column count, because Rows and Cell calculate with it.
    row.resize(columns.size());
    // Rows() is read before the cells go in, so it is the index of this very row. A row with an
    // empty or repeated id still takes its place in the grid, but adds nothing to the ids or the
    // index.
    if (!id.empty() && indexById.try_emplace(id, Rows()).second) ids.push_back(id);
    cells.insert(cells.end(), row.begin(), row.end());
}

static std::string TextPath(const engine::Type& type) { return "Json/" + type.name; }

void StaticJsonBase::ReadData() {
    if (auto source = engine::Load<engine::TextAsset>(TextPath(type())))
        ReadData(source->text);
    else
        engine::LogError(TextPath(type()) + "   is null");
}

/// Cells are placed by position: the first row names the columns.
void StaticJsonBase::ReadData(const std::string& json) {
    std::string why;
    auto rows = engine::ReadFlatJson(json, &why);
    auto first = rows && !rows->empty() ? engine::ReadFlatJson(rows->front().second, &why) : std::nullopt;
    if (!first) return engine::LogError(" obj or sub is null" + (why.empty() ? "" : " (" + why + ")"));
    // In this format the id is a column as well, the first one, and each row below begins with its
    // id to match.
    std::vector<std::string_view> names{"templateID"};
    // The parsed JSON ends with this call, so names and cells are copied into the table's own
    // store before views of them are taken.
    for (auto& [name, cell] : *first) names.push_back(Keep(name));
    AddKeys(names);
    for (auto& [id, text] : *rows) {
        std::vector<std::string_view> row;
        // Such a row becomes blank cells without an id: it uses up a row number but can't be
        // found.
        if (id == "-1") {
            AddRow({}, row);
            continue;
        }
        row.push_back(Keep(id));
        // If the row's text can't be read, only the id cell is there and AddRow fills up the rest.
        if (auto members = engine::ReadFlatJson(text))
            for (auto& [name, cell] : *members) row.push_back(Keep(cell));
        AddRow(row[0], row);
    }
}

void StaticJsonBase::ReadCompiled(std::string_view name) {
    // An entry with an empty name ends the list. Comparing the part before the first slash matches
    // a single file as well as a folder's files: hints fits both hints and hints/a.
    for (auto* file = engine::compiledFiles; !file->name.empty(); file++)
        if (file->name.substr(0, file->name.find('/')) == name) AddFile(file->text);
}

std::vector<std::string_view> StaticJsonBase::Split(std::string_view line) {
    std::vector<std::string_view> row;
    // The comparison includes the line's end, so a closing tab gives one more empty cell and an
    // empty line gives a single one. The result thus has at least one cell, which AddFile relies
    // on when it takes the front.
    for (std::size_t start = 0, end = 0; start <= line.size(); start = end + 1) {
        end = std::min(line.find('\t', start), line.size());
        auto cell = line.substr(start, end - start);
        // A cell without a backslash stays a view of the line; unescaped text is a new string and
        // has to be kept.
        row.push_back(cell.find('\\') == cell.npos ? cell : Keep(engine::Unescaped(cell)));
    }
    return row;
}

/// The first line names the columns, in an order of its own; the first cell of the others is their id.
void StaticJsonBase::AddFile(std::string_view text) {
    std::vector<int> places;  // of its cells in the table
    for (bool isHead = true; !text.empty(); isHead = false) {
        auto line = text.substr(0, text.find('\n'));
        // Takes the line break along; the minimum is for a last line that has none.
        text.remove_prefix(std::min(text.size(), line.size() + 1));
        auto cells = Split(line);
        auto id = cells.front();
        cells.erase(cells.begin());
        // Only the first file sets the columns. The head of a further file is matched to them by
        // name, so with columns name, text a head of text, name gives the places 1, 0.
        if (isHead && columns.empty()) AddKeys(cells);
        std::vector<std::string_view> row(columns.size());
        for (std::size_t i = 0; i < cells.size(); i++) {
            // Places grows in step with the head's cells. An unknown column gets -1, and its cells
            // are dropped from the rows that follow.
            if (isHead && places.emplace_back(GetIdxByKey(cells[i])) < 0)
                engine::LogError(fmt::format("{}-------no such column: {}", type().ShortName(), cells[i]));
            // Cells beyond the head are put after the last column, so that AddRow sees a row that
            // is too long, warns and cuts them.
            if (i >= places.size())
                row.push_back(cells[i]);
            else if (places[i] >= 0)
                row[std::size_t(places[i])] = cells[i];
        }
        if (!isHead) AddRow(id, std::move(row));
    }
}

// ---- dumps ----------------------------------------------------------------------------------------------------------

std::string StaticJsonBase::Print() const {
    std::string text;
    for (auto name : columns) text += fmt::format("{} ", name);
    for (int row = 0; row < Rows(); row++) {
        text += fmt::format("\n{} :", row);
        for (int column = 0; column < Columns(); column++) text += fmt::format("{} ", Cell(row, column));
    }
    engine::LogInfo(text);
    return text;
}
std::string StaticJsonBase::PrintExcelLog() const {
    auto text = fmt::format("{}", fmt::join(columns, "\t"));
    for (int row = 0; row < Rows(); row++) {
        // A row's cells lie side by side: with 3 columns, row 2 begins at cell 6.
        auto first = cells.begin() + row * Columns();
        text += fmt::format("\n{}", fmt::join(first, first + Columns(), "\t"));
    }
    engine::LogInfo(text);
    return text;
}

std::string StaticJsonBase::PrintText() const {
    // Loads the asset again and shows its text as written, not the cells of the grid.
    auto source = engine::Load<engine::TextAsset>(TextPath(type()));
    if (source)
        engine::LogInfo(source->text);
    else
        engine::LogError(TextPath(type()) + "   is null");
    return source ? source->text : "";
}

}  // namespace QvTool
