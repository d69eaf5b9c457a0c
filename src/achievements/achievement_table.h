#pragma once
#include "localisation/language.h"
#include "tool_core/tables/static_table.h"

namespace QvSystem {

/// What in the game leads to an achievement.
enum class AchievementType {
    ExternalCheckCount = 0,  ///< Nothing by itself: a check in the scene or a puzzle.
    CollectItem = 1,
    CollectAllHidden,
    CollectAllHiddenWithSeason,
    UseItem = 15,
    UseMulItems = 18,
    FinishedSolarTerm = 31,
    FinishedMission = 41,
    FinishedAllSideMission,
    FinishedSeason = 51,
    FinishedOtherAchievements = 61,
    FinishedOtherAchievementsWithGroup,
    Count,
    Tap = 65,
    Mark,
    MarkMulItems = 68,
    InterActive
};
BOOST_DESCRIBE_ENUM(AchievementType, ExternalCheckCount, CollectItem, CollectAllHidden, CollectAllHiddenWithSeason,
                    UseItem, UseMulItems, FinishedSolarTerm, FinishedMission, FinishedAllSideMission, FinishedSeason,
                    FinishedOtherAchievements, FinishedOtherAchievementsWithGroup, Count, Tap, Mark, MarkMulItems,
                    InterActive)

/// Counts up to the target; or is reached by any value but 0.
enum class TaskProgressType { Increase = 1, Condition };

class StaticAchievement;

/// One of the things that the village notices.
class ModelAchievement : public ModelBase<StaticAchievement> {
public:
    using ModelBase::ModelBase;
    int Tp() const { return GetInt("tp"); }
    int Progress() const { return GetInt("progress"); }
    int Group() const { return GetInt("group"); }                         ///< The season's number; 0: the whole year.
    bool IsHidden() const { return GetInt("hidden") == 1; }               ///< A secret until it is reached.
    std::string_view ExtraParam() const { return GetStr("extraParam"); }  ///< What exactly the type waits for.

    // Each has one step. Which one is reached next belongs to the player, not to the table.
    int curStepIndex = 0;
    int SumStep() const { return 1; }
    bool IsLastStep() const { return curStepIndex == SumStep() - 1; }
    int GetValue(int step) const { return step == 0 ? GetInt("values") : 0; }  ///< The step's target.
    int GetValue() const { return GetValue(curStepIndex); }

    // In the current language.
    std::string_view Name() const;
    std::string GetDesc(int step) const;  ///< With the step's target in place of "<v>".
    std::string GetDesc() const { return GetDesc(curStepIndex); }
    TEXT_COLUMNS(NameCn, NameEn, NameTra, NameJp, DescCn, DescEn, DescTra, DescJp)
};

/// All of them.
class StaticAchievement : public ModelTable<StaticAchievement, ModelAchievement> {
public:
    static int GetIndex(std::string_view id) { return instance().GetIdxByTemplateID(id); }
    void ReadData() override { ReadCompiled("achievements"); }
    void Init() override;
    std::string_view GetValue(std::string_view id, std::string_view title) const override;
    DESCRIBE(StaticAchievement, (), ())
};

}  // namespace QvSystem
