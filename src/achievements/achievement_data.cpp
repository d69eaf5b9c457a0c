/*
 * Keeps, for each season, which hidden items and side missions were found, and carries the
 * achievements themselves to and from the saved record. New ids go through Add, which tells the
 * manager that there is something to save. On saving, the manager's infos are turned into text;
 * after a refresh, the manager reloads.
 */
#include "achievements/achievement_data.h"

#include "achievements/achievement_manager.h"
#include "progress/flow_data.h"

template class QvTool::LocalData<QvSystem::AchievementData, QvSystem::ED_AchievementData>;
template class QvTool::TypedRecord<QvSystem::AchievementData, QvSystem::ED_AchievementData>;

namespace QvSystem {

int AchievementData::AddHiddenState(const std::string& itemId) {
    return Add({&SpHidden, &SuHidden, &AuHidden, &WiHidden}, itemId);
}
int AchievementData::AddSideState(const std::string& missionId) {
    return Add({&SpSide, &SuSide, &AuSide, &WiSide}, missionId);
}

int AchievementData::Add(std::array<List*, 4> seasons, const std::string& id) {
    // Seasons count from 1, the array from 0: season 2 takes the second list. Season 0 wraps round
    // to a huge number, so the next line catches it, too.
    auto season = std::size_t(FlowData::CurSeason) - 1;
    if (season >= seasons.size()) return 0;
    auto& list = **seasons[season];
    // Only a new id makes the data dirty. The size is returned either way.
    if (list.AddOnce(id)) AchievementManager::instance()->SetDirty();
    return int(list.size());
}

void AchievementData::OnSaveData() {
    // Without infos the saved lines stay as they are, instead of being emptied. The list must be
    // rebuilt before the base class saves it.
    if (auto* infos = AchievementManager::GetInfos()) {
        ListActievement->clear();
        for (auto& info : *infos) ListActievement->push_back(info->ToSaveText());
    }
    TypedRecord::OnSaveData();
}

/// Other progress has come in: that of another slot, a preset or a copy kept safe.
void AchievementData::RefreshEvent() {
    TypedRecord::RefreshEvent();
    if (AchievementManager::HasInstance()) AchievementManager::instance()->Reload();
}

}  // namespace QvSystem
