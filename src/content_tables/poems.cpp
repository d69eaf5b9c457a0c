/*
 * Turns the rows of three tables, for solar terms, season prefaces and season poems, into texts in
 * the current language or in a fixed one. Rows are found by a season's name, for solar terms with
 * "_" and an index behind it, and the current season comes from FlowData. Tagged, Join and Replace
 * then add colours, writers and line breaks. For a season poem the Chinese getter draws an index,
 * which the caller hands on to the English getter to get the matching text.
 */
#include "content_tables/poems.h"

#include <sstream>

#include "engine/names/register.h"
#include "localisation/language.h"
#include "progress/flow_data.h"
#include "tool_core/characters.h"
#include "tool_core/lists.h"

using QvSystem::ColumnForLanguage, QvSystem::LocalText;

REGISTER(StaticPoetry)
REGISTER(StaticPoetryPreface)
REGISTER(StaticPoetrySeason)

static std::string Tagged(std::string_view text, std::string_view colour) {
    return QvTool::QvExtension::ToHtmlColor(std::string(text), std::string(colour));
}

/// The writer stands behind the poem, as far as one is known.
static std::string Join(std::string_view poem, std::string_view between, std::string_view writer,
                        std::string_view end = "") {
    // Without a writer both between and end are dropped too, so no separator or closing tag is
    // left over.
    return writer.empty() ? std::string(poem) : fmt::format("{}{}{}{}", poem, between, writer, end);
}

static std::string Replace(std::string text, std::string_view old, std::string_view with) {
    // The search goes on behind the inserted text. Both uses put back the text they look for, a
    // comma with a line break or a title within its colour tags, and would otherwise find it again
    // without end. An empty old matches everywhere, so it changes nothing.
    for (auto at = text.find(old); at != text.npos && !old.empty(); at = text.find(old, at + with.size()))
        text.replace(at, old.size(), with);
    return text;
}

// ---- solar terms ----------------------------------------------------------------------------------------------------

ModelPoetry* StaticPoetry::GetModel(Season season, int index) {
    return GetModel(fmt::format("{}_{}", EnumTools::NameOf(season), index));
}
ModelPoetry* StaticPoetry::GetModel(int index) { return GetModel(FlowData::CurSeason, index); }
ModelPoetry* StaticPoetry::GetModelBySceneName(Season season) {
    // The season is the caller's, but the index is the one FlowData holds at the moment.
    return GetModel(season, FlowData::instance().GetFlowIndex());
}
ModelPoetry* StaticPoetry::GetRandomModelBySceneName(std::string_view n) {
    return GetModel(fmt::format("{}_{}", n, engine::random.Range(0, 6)));
}
ModelPoetry* StaticPoetry::GetRandomModelBySceneName(Season season) {
    return GetRandomModelBySceneName(EnumTools::NameOf(season));
}

std::string_view ModelPoetry::TitleLocal() const { return LocalText(*this, "title"); }
std::string_view ModelPoetry::LocalSolar() const { return LocalText(*this, "solar"); }
std::string_view ModelPoetry::PoetryLocal1() const {
    // The traditional and Japanese columns have no 1 in their names, so the four are spelled out
    // here instead of being derived from one base name.
    return GetStr(ColumnForLanguage({"poetry1_en", "poetry1", "poetry_tra", "poetry_jp"}, "poetry1_en"));
}
std::string_view ModelPoetry::WriterLocall() const {
    return GetStr(ColumnForLanguage({"writer1_en", "writer1", "writer_tra", "writer_jp"}, "writer1_en"));
}
std::string ModelPoetry::WriterExLocal() const { return fmt::format("|{}", WriterLocall()); }

std::string ModelPoetry::GetRandomWriterAndPoetry(int& index) const {
    index = 0;
    return Join(PoetryLocal1(), "||", WriterLocall());
}
std::string ModelPoetry::GetWriterAndPoetry_En(int) const {
    // The break goes in behind each comma: "one,two" becomes "one," and "two" on two lines.
    return Join(Replace(std::string(Poetry1_en()), ",", ",\n"), "\n<b>- ", Writer1_en(), "</b>");
}

std::string ModelPoetry::Coloured(std::string_view text) const { return Tagged(text, Solarcolor()); }
std::string ModelPoetry::TitleHasColor() const { return Coloured(TitleLocal()); }

std::vector<std::string> ModelPoetry::GetWenZi() const {
    auto all = QvTool::Characters(LocalSolar());
    // The first two characters count as the name, each with colour tags of its own because callers
    // get them as separate entries. A shorter text is coloured as far as it goes.
    for (std::size_t i = 0; i < std::min<std::size_t>(2, all.size()); i++) all[i] = Coloured(all[i]);
    return all;
}
std::string ModelPoetry::LocalSolarHasColor() const {
    // Cuts the saying after as many bytes as the title has, which relies on the saying beginning
    // with its title. substr stops at the end, so a saying shorter than the title is coloured
    // whole.
    auto saying = Solar(), name = saying.substr(0, Title().size());
    return Coloured(name) + std::string(saying.substr(name.size()));
}

/// The comma of the saying stands between two syllables without a blank; under it lies an empty entry.
std::vector<std::string> ModelPoetry::GetPinyin() const {
    constexpr std::string_view comma = "，";
    std::vector<std::string> all;
    std::istringstream cell{std::string(Pinyin())};
    for (std::string piece; std::getline(cell, piece, ' ');) {
        // The first two pieces are the name. The cell "a b c，d" gives a and b coloured, then c, an
        // empty entry and d.
        if (all.size() < 2) piece = Coloured(piece);
        auto at = piece.find(comma);
        // Without a comma at is npos, and substr takes the whole piece.
        all.push_back(piece.substr(0, at));
        if (at == piece.npos) continue;
        all.emplace_back();
        all.push_back(piece.substr(at + comma.size()));
    }
    return all;
}

// Unlike LocalSolarHasColor, this finds the title anywhere in the saying and colours each place,
// if it is spelled exactly alike. An empty title leaves the saying as it is.
std::string ModelPoetry::WithColouredTitle(std::string_view saying, std::string_view title) const {
    return Replace(std::string(saying), title, Coloured(title));
}
std::string ModelPoetry::GetSolarEn() const { return WithColouredTitle(Solar_en(), Title_en()); }
std::string ModelPoetry::GetSolarJp() const { return WithColouredTitle(Solar_jp(), Title_jp()); }

// ---- prefaces -------------------------------------------------------------------------------------------------------

ModelPoetryPreface* StaticPoetryPreface::GetCurSeasonModel() { return GetModel(FlowData::CurSeasonName()); }

std::string_view ModelPoetryPreface::TitleLocal() const { return LocalText(*this, "title"); }
std::string_view ModelPoetryPreface::PoetryLocal() const { return LocalText(*this, "poetry"); }

// ---- seasons --------------------------------------------------------------------------------------------------------

ModelPoetrySeason* StaticPoetrySeason::GetModelBySeason(Season season) { return GetModel(EnumTools::NameOf(season)); }

std::string_view ModelPoetrySeason::Local(const char* name) const { return LocalText(*this, name); }
std::string ModelPoetrySeason::TitleLocal() const {
    auto column = ColumnForLanguage({"title_en", "title", "title_tra", "title_jp"}, "");
    return Tagged(column.empty() ? "" : GetStr(column), TitleColor());
}

std::vector<std::string_view> ModelPoetrySeason::GetPoetries() const {
    // The first poem goes in even when it is empty, so GetRandom has at least one entry to draw
    // from.
    std::vector<std::string_view> all{PoetryLocal1()};
    for (auto more : {PoetryLocal2(), PoetryLocal3()})
        if (!more.empty()) all.push_back(more);
    return all;
}
std::string_view ModelPoetrySeason::GetRandomPoetry() const { return QvTool::QvExtension::GetRandom(GetPoetries()); }

static std::vector<std::string> WithWriters(const ModelPoetrySeason& row, std::string_view language,
                                            std::string_view between) {
    std::vector<std::string> all;
    for (int i = 1; i <= 3; i++) {
        auto text =
            Join(row[fmt::format("poetry{}{}", i, language)], between, row[fmt::format("writer{}{}", i, language)]);
        // Text 1 stays even when empty, so the list has at least one entry. Others are left out
        // when poem and writer are both empty, and later ones move up: with 1 and 3 filled, poem 3
        // has index 1.
        if (i == 1 || !text.empty()) all.push_back(text);
    }
    return all;
}
std::string ModelPoetrySeason::GetRandomWriterAndPoetry_Cn(int& index) const {
    auto all = WithWriters(*this, "", "||");
    // Relies on Range leaving out its upper bound, as size() itself would lie past the end.
    index = engine::random.Range(0, int(all.size()));
    return all[std::size_t(index)];
}
std::string ModelPoetrySeason::GetRandomWriterAndPoetry_En(int index) const {
    // The index counts the filled English texts, so it means the same poem only where both
    // languages fill the same columns. Beyond the list, at throws std::out_of_range.
    return WithWriters(*this, "_en", "\n- ").at(std::size_t(index));
}
