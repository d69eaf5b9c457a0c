#pragma once
#include <array>
#include <vector>

#include "localisation/language.h"
#include "progress/season.h"
#include "tool_core/tables/static_table.h"

class StaticHint;

/// A hint of one to three lines. Each comes into view after a delay of its own, counted from the line before it while
/// the hint is asked to count. A line that begins with "id:" names things to show as icons.
class ModelHint : public ModelBase<StaticHint> {
public:
    using ModelBase::ModelBase;
    using Lines = std::vector<std::string_view>;

    TEXT_COLUMNS(DevDesc, StrHints, StrHints_tra, StrHintsEn, StrHints_jp, StrDelays)
    int SeasonNum() const { return GetInt("seasonNum"); }
    Season GetSeason() const { return Season(SeasonNum()); }
    const Lines& Hints() const;                        ///< All lines, in the current language.
    const Lines& Hints(QvSystem::LanguageType) const;  ///< Chinese for a language that the game doesn't know.
    const std::vector<float>& Delays() const;

    int CurCount() const;  ///< How many lines are revealed: part of the player's progress.
    void SetHintCount(int count);
    bool IsShowing() const { return CurCount() > 0; }
    bool HasNextHint(int count) const { return count < int(Hints().size()); }
    Lines GetHints() const { return GetHints(CurCount()); }
    Lines GetHints(int count) const;

    bool UpdateTimeCount();      ///< Once in every frame; true when it revealed the next line.
    float GetCountTime() const;  ///< Seconds until the next line; 0 after the last one.
    float GetDelay(int index) const;

    // For testers.
    void GMNextHint();  ///< The next frame reveals the next line.
    Lines GMGetHints() const { return Hints(); }
    std::string E_ToString() const;

private:
    friend StaticHint;
    mutable std::array<Lines, 4> lines;  // by language, split on first use
    mutable std::vector<float> delays;
    float timeParm = 0;  // seconds since the last line; it stands still while nobody asks, also from scene to scene
};

/// The hints of all seasons.
class StaticHint : public ModelTable<StaticHint, ModelHint> {
public:
    void ReadData() override { ReadCompiled("hints"); }
    void Init() override;
    DESCRIBE(StaticHint, (), ())
};
