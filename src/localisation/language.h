#pragma once
#include <array>

#include "engine/object/component.h"
#include "tool_core/tables/static_table.h"

namespace QvSystem {

/// The languages of the game: English, simplified Chinese, traditional Chinese, Japanese.
BOOST_DEFINE_ENUM_CLASS(LanguageType, En, Cn, TraCn, Jp)

class StaticLanguage;

/// One text of the user interface in every language.
struct ModelLanguage : ModelBase<StaticLanguage> {
    using ModelBase::ModelBase;
    std::string_view En() const { return GetStr("En"); }
    std::string_view Cn() const { return GetStr("Cn"); }
    std::string_view TraCn() const { return GetStr("TraCn"); }
    std::string_view Jp() const { return GetStr("Jp"); }
};

/// The texts of the user interface by key, and the language that the game speaks: the player's choice, or else that of
/// the machine.
class StaticLanguage : public ModelTable<StaticLanguage, ModelLanguage> {
public:
    static constexpr std::string_view SaveKey = "Language";

    static LanguageType curLanguage();
    static void SetLanguage(LanguageType);  ///< Stored; everybody is told, even if it was the language before.
    static void SetToNext();                ///< After the last comes the first.
    static void SetToPrevious();
    static inline StaticEvent<> eventOnChange;

    static const std::vector<LanguageType>& AllLanguage();
    static int LangCount() { return int(AllLanguage().size()); }
    static bool IsEn() { return curLanguage() == LanguageType::En; }
    static bool IsCn() { return curLanguage() == LanguageType::Cn; }
    static bool IsCnTra() { return curLanguage() == LanguageType::TraCn; }
    static bool IsJp() { return curLanguage() == LanguageType::Jp; }

    /// Empty, with a line in the log, for a key without a text. "<s>" in a text stands for seconds that the caller
    /// fills in.
    static std::string_view GetDesc(std::string_view id, LanguageType = curLanguage());
    static std::string_view GetTxt(std::string_view id) { return GetDesc(id); }
    std::string_view GetText(std::string_view key) const { return GetDesc(key); }

    void ReadData() override { ReadCompiled("language"); }
    DESCRIBE(StaticLanguage, (), ())
};

/// Content tables have a column for each language: this picks that of the current one. The columns stand in the order
/// of LanguageType; an unknown language gets `otherwise`.
std::string_view ColumnForLanguage(const std::array<std::string_view, 4>& columns, std::string_view otherwise);

/// What a row of a content table says in the current language, or else in English: "name" stands for the columns
/// "name_en", "name", "name_tra" and "name_jp".
template<class Row>
std::string_view LocalText(const Row& row, const std::string& name) {
    std::string english = name + "_en";
    return row.GetStr(ColumnForLanguage({english, name, name + "_tra", name + "_jp"}, english));
}

}  // namespace QvSystem
