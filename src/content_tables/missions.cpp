/*
 * Asks CollectionData how a mission stands, and measures a number of finished side missions
 * against the table.
 */
#include "content_tables/missions.h"

#include "engine/names/register.h"
#include "progress/collection_data.h"

REGISTER(StaticMission)

bool ModelMission::IsTrigger() const { return CollectionData::instance().IsTriggerMission(templateID); }
bool ModelMission::IsFinished() const { return CollectionData::instance().IsFinishedMission(templateID); }

// The caller brings the finished number; only the total comes from the rows. Where no side mission
// matches, the total is 0 and a curFinishCount of 0 is enough.
bool StaticMission::IsFinishedSideMissions(int season, int curFinishCount) {
    auto count = std::ranges::count_if(instance().models, [&](const ModelMission& mission) {
        return mission.IsSide() && (season == 0 || mission.From() == season);
    });
    engine::LogInfo(fmt::format("判断当前支线 完成情况 {} - {}", curFinishCount, count));
    return curFinishCount >= count;
}
