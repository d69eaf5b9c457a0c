/*
 * Settles which language the game speaks and looks up texts in it. The first question takes the
 * stored choice, or else derives a language from the parameters and the device, and keeps it in
 * `current`. SetLanguage replaces and stores it before it raises the event, so listeners already
 * read the new one.
 */
#include "localisation/language.h"

#include "engine/application/application.h"
#include "engine/data/store.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "tool_core/enum_tools.h"
#include "tool_core/tables/global_params.h"

namespace QvSystem {

static std::optional<LanguageType> current;  // none: not yet asked for
// The value itself isn't read: initialising it registers the reset, after which curLanguage has to
// settle the language again.
static const bool UNNAMED = engine::AtReset([] { current.reset(); });

static LanguageType LanguageOfMachine() {
    // At 0 the device isn't asked at all. A stored choice still wins, as curLanguage looks for
    // that first.
    if (GlobalParams::GetInt("LanguageEnable") == 0) return LanguageType::Cn;
    switch (engine::application->DeviceLanguage()) {
        case engine::Language::Chinese:
        case engine::Language::ChineseSimplified:
            return LanguageType::Cn;
        case engine::Language::ChineseTraditional:
            return LanguageType::TraCn;
        case engine::Language::Japanese:
            return LanguageType::Jp;
        default:
            return LanguageType::En;
    }
}

/// The machine's language is never stored: as long as the player has chosen none, every start asks anew.
LanguageType StaticLanguage::curLanguage() {
    // The stored number is cast without a check, so the result may be no known language; Place
    // turns such a one into -1.
    if (!current)
        current = engine::store.Has(SaveKey) ? LanguageType(engine::store.GetInt(SaveKey)) : LanguageOfMachine();
    return *current;
}

void StaticLanguage::SetLanguage(LanguageType language) {
    current = language;
    engine::store.SetInt(SaveKey, int(language));
    eventOnChange.Raise();
}

const std::vector<LanguageType>& StaticLanguage::AllLanguage() {
    static const auto all = EnumTools::EnumConvertArray<LanguageType>();
    return all;
}

/// Its place among all languages; -1 for a stored number that stands for none.
static int Place(LanguageType language) {
    return int(language) >= 0 && int(language) < StaticLanguage::LangCount() ? int(language) : -1;
}
// With four languages Jp, at 3, goes to (3 + 1) % 4 = 0, which is En. An unknown one, at -1, gets
// to En as well.
void StaticLanguage::SetToNext() { SetLanguage(LanguageType((Place(curLanguage()) + 1) % LangCount())); }
void StaticLanguage::SetToPrevious() {
    int place = Place(curLanguage());
    // En, at 0, and an unknown one, at -1, both go to the last, Jp.
    SetLanguage(LanguageType(place > 0 ? place - 1 : LangCount() - 1));
}

std::string_view StaticLanguage::GetDesc(std::string_view id, LanguageType language) {
    // The enumerator's name serves as the column's name, so renaming one means renaming the
    // column, too.
    if (auto* text = GetModel(id)) return text->GetStr(EnumTools::NameOf(language));
    engine::LogInfo(id.empty() ? "id can't null! Check it!!" : fmt::format("Model is null the id is {}", id));
    return {};
}

std::string_view ColumnForLanguage(const std::array<std::string_view, 4>& columns, std::string_view otherwise) {
    int place = Place(StaticLanguage::curLanguage());
    return place < 0 ? otherwise : columns[std::size_t(place)];
}

REGISTER(QvSystem::StaticLanguage)

}  // namespace QvSystem
