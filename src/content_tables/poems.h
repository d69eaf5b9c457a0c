#pragma once
#include <vector>

#include "progress/season.h"
#include "tool_core/tables/static_table.h"

class StaticPoetry;
class StaticPoetryPreface;
class StaticPoetrySeason;

/// One of the twenty-four solar terms: its name, a poem, and a saying about it. "Coloured" texts carry colour tags.
class ModelPoetry : public ModelBase<StaticPoetry> {
public:
    using ModelBase::ModelBase;

    // In the current language.
    std::string_view TitleLocal() const;
    std::string_view PoetryLocal1() const;
    std::string_view WriterLocall() const;
    std::string WriterExLocal() const;  ///< Behind a bar: "|Du Fu".
    std::string_view LocalSolar() const;
    std::string TitleHasColor() const;
    std::vector<std::string> GetWenZi() const;               ///< The saying by characters, the name coloured.
    std::string GetRandomWriterAndPoetry(int& index) const;  ///< "poem||writer"; there is one, so the index is 0.

    // In one language.
    TEXT_COLUMNS(Title, Title_en, Title_tra, Title_jp, Solar, Solar_en, Solar_tra, Solar_jp, Pinyin, Solarcolor)
    TEXT_COLUMNS(Poetry1, Poetry1_en, Poetry_tra, Poetry_jp, Writer1, Writer1_en, Writer_tra, Writer_jp)
    std::string LocalSolarHasColor() const;        ///< The Chinese saying, its name coloured.
    std::vector<std::string> GetPinyin() const;    ///< One syllable for each character of the Chinese saying.
    std::string GetWriterAndPoetry_En(int) const;  ///< A line for each part of the poem, then the writer in bold.
    std::string GetSolarEn() const;                ///< The saying, its name coloured.
    std::string GetSolarJp() const;

private:
    std::string Coloured(std::string_view) const;
    std::string WithColouredTitle(std::string_view saying, std::string_view title) const;
};

/// The solar terms of the year: "Spring_0" to "Winter_5".
class StaticPoetry : public ModelTable<StaticPoetry, ModelPoetry> {
public:
    using ModelTable::GetModel;
    static ModelPoetry* GetModel(Season, int index);
    static ModelPoetry* GetModel(int index);          ///< Of the current season.
    static ModelPoetry* GetModelBySceneName(Season);  ///< Of the chapter that the current season has reached.
    static ModelPoetry* GetRandomModelBySceneName(std::string_view n);
    static ModelPoetry* GetRandomModelBySceneName(Season);

    void ReadData() override { ReadCompiled("solar_term_poems"); }
    DESCRIBE(StaticPoetry, (), ())
};

/// What opens a season: its name and the names of its solar terms, or words about it.
class ModelPoetryPreface : public ModelBase<StaticPoetryPreface> {
public:
    using ModelBase::ModelBase;
    std::string_view TitleLocal() const;
    std::string_view PoetryLocal() const;
    TEXT_COLUMNS(Title, Title_en, Title_tra, Title_jp, Poetry, Poetry_en, Poetry_tra, Poetry_jp)
    std::string_view Poetry_encn() const { return GetStr("poetry_encn"); }  ///< Chinese, line by line as in English.
};

/// By season: "Spring" to "Winter".
class StaticPoetryPreface : public ModelTable<StaticPoetryPreface, ModelPoetryPreface> {
public:
    static ModelPoetryPreface* GetCurSeasonModel();
    void ReadData() override { ReadCompiled("season_prefaces"); }
    DESCRIBE(StaticPoetryPreface, (), ())
};

/// Up to three poems about a season, about the whole year, or about other things.
class ModelPoetrySeason : public ModelBase<StaticPoetrySeason> {
public:
    using ModelBase::ModelBase;
    std::string TitleLocal() const;  ///< Coloured.
    std::string_view PoetryLocal1() const { return Local("poetry1"); }
    std::string_view PoetryLocal2() const { return Local("poetry2"); }
    std::string_view PoetryLocal3() const { return Local("poetry3"); }
    std::string_view WriterLocall() const { return Local("writer1"); }
    std::string_view WriterLocal2() const { return Local("writer2"); }
    std::string_view WriterLocal3() const { return Local("writer3"); }
    std::vector<std::string_view> GetPoetries() const;
    std::string_view GetRandomPoetry() const;
    std::string GetRandomWriterAndPoetry_Cn(int& index) const;  ///< "poem||writer", and which one it was.
    std::string GetRandomWriterAndPoetry_En(int index) const;   ///< The one of that index, the writer on a new line.

    TEXT_COLUMNS(Title, Title_en, Title_tra, Title_jp, TitleColor)
    TEXT_COLUMNS(Poetry1, Poetry1_en, Poetry1_tra, Poetry1_jp, Writer1, Writer1_en, Writer1_tra, Writer1_jp)
    TEXT_COLUMNS(Poetry2, Poetry2_en, Poetry2_tra, Poetry2_jp, Writer2, Writer2_en, Writer2_tra, Writer2_jp)
    TEXT_COLUMNS(Poetry3, Poetry3_en, Poetry3_tra, Poetry3_jp, Writer3, Writer3_en, Writer3_tra, Writer3_jp)

private:
    std::string_view Local(const char* name) const;
};

/// By season, and "all" and "other".
class StaticPoetrySeason : public ModelTable<StaticPoetrySeason, ModelPoetrySeason> {
public:
    static ModelPoetrySeason* GetModelBySceneName(std::string_view n) { return GetModel(n); }
    static ModelPoetrySeason* GetModelBySeason(Season);
    static ModelPoetrySeason* GetModel_All() { return GetModel("all"); }
    static ModelPoetrySeason* GetModel_Other() { return GetModel("other"); }
    void ReadData() override { ReadCompiled("season_poems"); }
    DESCRIBE(StaticPoetrySeason, (), ())
};
