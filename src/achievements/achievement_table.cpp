/*
 * Gives the achievement rows their names and descriptions by language and resets the step that
 * each row carries for the player.
 */
#include "achievements/achievement_table.h"

#include "engine/names/register.h"
#include "engine/reset.h"

namespace QvSystem {

REGISTER(QvSystem::StaticAchievement)

void StaticAchievement::Init() {
    ModelTable::Init();
    // The step is play state inside a table row, so a reset has to set it back; otherwise the next
    // start would go on from the old step.
    engine::AtReset([this] {
        for (auto& achievement : models) achievement.curStepIndex = 0;
    });
}

/// The names stand among the texts of the user interface, in the order of the rows.
std::string_view StaticAchievement::GetValue(std::string_view id, std::string_view title) const {
    static constexpr std::pair<std::string_view, LanguageType> names[] = {{"nameEn", LanguageType::En},
                                                                          {"nameCn", LanguageType::Cn},
                                                                          {"nameTra", LanguageType::TraCn},
                                                                          {"nameJp", LanguageType::Jp}};
    auto name = std::ranges::find(names, title, &std::pair<std::string_view, LanguageType>::first);
    if (name == std::end(names)) return ModelTable::GetValue(id, title);
    // The text keys count from 1 and the rows from 0: the first row reads "AchieveName1". Moving a
    // row therefore changes which name it gets.
    return StaticLanguage::GetDesc(fmt::format("AchieveName{}", GetIdxByTemplateID(id) + 1), name->second);
}

std::string_view ModelAchievement::Name() const {
    return GetStr(ColumnForLanguage({"nameEn", "nameCn", "nameTra", "nameJp"}, "nameEn"));
}

std::string ModelAchievement::GetDesc(int step) const {
    constexpr std::string_view target = "<v>";
    std::string text(GetStr(ColumnForLanguage({"descEn", "descCn", "descTra", "descJp"}, "descEn")));
    // The search goes on from where the number was put in, which cannot contain "<v>", so the loop
    // ends. With a target of 5, "<v> of <v>" becomes "5 of 5".
    for (auto at = text.find(target); at != text.npos; at = text.find(target, at))
        text.replace(at, target.size(), std::to_string(GetValue(step)));
    return text;
}

}  // namespace QvSystem
