/*
 * Gives out a row's hints one by one as time passes. Texts and delays are split from their table
 * cells on first use and kept, while the number of hints already given lives in CollectionData.
 * UpdateTimeCount adds the frame's time, so it should run once a frame for a hint that is
 * counting.
 */
#include "content_tables/hints.h"

#include "engine/maths/numbers.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/time/clock.h"
#include "progress/collection_data.h"

using QvSystem::LanguageType, QvSystem::StaticLanguage;

REGISTER(StaticHint)

void StaticHint::Init() {
    ModelTable::Init();
    engine::AtReset([this] {
        // Only the running time starts anew here; the cached texts and delays stay.
        for (auto& hint : models) hint.timeParm = 0;
    });
}

static ModelHint::Lines Split(std::string_view cell) {
    ModelHint::Lines lines;
    // "a@b" gives "a" and "b", and an empty cell gives one empty line. The result therefore always
    // has an entry, and an empty cache means not yet split.
    for (std::size_t start = 0; start <= cell.size(); start += lines.back().size() + 1)
        lines.push_back(cell.substr(start, cell.find('@', start) - start));
    return lines;
}

const ModelHint::Lines& ModelHint::Hints() const { return Hints(StaticLanguage::curLanguage()); }
const ModelHint::Lines& ModelHint::Hints(LanguageType language) const {
    static constexpr std::string_view columns[] = {"strHintsEn", "strHints", "strHints_tra", "strHints_jp"};
    // A language without a column falls back to Cn.
    auto place = std::size_t(language) < std::size(columns) ? std::size_t(language) : std::size_t(LanguageType::Cn);
    if (lines[place].empty()) lines[place] = Split(GetStr(columns[place]));
    return lines[place];
}

const std::vector<float>& ModelHint::Delays() const {
    // A piece that is no number counts as 0, so its hint comes at the next update.
    if (delays.empty())
        for (auto piece : Split(StrDelays())) delays.push_back(engine::ParseNumber<float>(piece).value_or(0));
    return delays;
}
// Hints beyond the listed delays wait 100.
float ModelHint::GetDelay(int index) const { return index < int(Delays().size()) ? Delays()[std::size_t(index)] : 100; }

int ModelHint::CurCount() const { return std::max(0, CollectionData::instance().GetHintCount(templateID)); }
void ModelHint::SetHintCount(int count) { CollectionData::instance().SetHint(std::string(templateID), count); }

ModelHint::Lines ModelHint::GetHints(int count) const {
    auto& all = Hints();
    return {all.begin(), all.begin() + std::clamp(count, 0, int(all.size()))};
}

/// One line at most, and the time beyond its delay is dropped.
bool ModelHint::UpdateTimeCount() {
    int count = CurCount();
    if (!HasNextHint(count)) return false;
    timeParm += engine::now.delta;
    if (timeParm < GetDelay(count)) return false;
    timeParm = 0;
    SetHintCount(count + 1);
    return true;
}

float ModelHint::GetCountTime() const { return HasNextHint(CurCount()) ? GetDelay(CurCount()) - timeParm : 0; }

void ModelHint::GMNextHint() {
    // Fills up the time only; the next UpdateTimeCount gives the hint.
    if (HasNextHint(CurCount())) timeParm = GetDelay(CurCount());
}

std::string ModelHint::E_ToString() const {
    std::string text;
    for (int i = 0; HasNextHint(i); i++)
        text += fmt::format("{}{} - {} - {}", i ? " | " : "", i + 1, GetDelay(i), Hints()[std::size_t(i)]);
    return text;
}
