#pragma once
#include "progress/season.h"
#include "tool_core/tables/static_table.h"

class StaticMission;

/// A wish of somebody in a season scene.
class ModelMission : public ModelBase<StaticMission> {
public:
    using ModelBase::ModelBase;
    int From() const { return GetInt("from"); }  ///< The season's number.
    Season GetSeason() const { return Season(From()); }
    int Kind() const { return GetInt("kind"); }
    bool IsSide() const { return Kind() == 1; }
    bool IsTrigger() const;  ///< Whatever became of it.
    bool IsFinished() const;
    TEXT_COLUMNS(DevDes, Desc, Desc_Finish)  // for developers
};

/// The missions of all seasons.
class StaticMission : public ModelTable<StaticMission, ModelMission> {
public:
    /// Whether so many finished side missions are all of a season; 0: of the year.
    static bool IsFinishedSideMissions(int season, int curFinishCount);

    void ReadData() override { ReadCompiled("missions"); }
    DESCRIBE(StaticMission, (), ())
};
