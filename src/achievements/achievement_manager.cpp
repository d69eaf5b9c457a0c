/*
 * Owns the achievements of the run and ties them to the record that stores them. Init takes the
 * saved entries first, in their order, then adds a fresh achievement for table rows that have
 * none. A change sets needSave, and the write follows from OnUpdate while AutoSave is on, or from
 * the saving event of DynamicManager. When one is finished, the others hear of it through
 * onAchievementFinish before OnAchievementFinished asks for a save.
 */
#include "achievements/achievement_manager.h"

#include "engine/names/register.h"
#include "engine/reset.h"
#include "progress/save_coordinator.h"
#include "tool_core/tables/global_params.h"

using engine::LogInfo;

namespace QvSystem {

REGISTER(QvSystem::AchievementManager)

static const bool UNNAMED = engine::AtReset([] { AchievementManager::AutoSave = true; });

void AchievementManager::Init() {
    LoadData();
    DynamicManager::eventSaving.Add(*this, [this](bool& isStored) {
        // Leaves isStored untouched when there is nothing to write, so that an answer already
        // given by another subscriber stands.
        if (!needSave) return;
        SaveData();
        isStored = true;
    });
}

void AchievementManager::LoadData() {
    for (auto& text : *AchievementData::instance().ListActievement)
        if (auto saved = AchievementInfo::ParseJson(text)) AddNewAchievement(std::make_unique<AchievementInfo>(*saved));
    for (auto id : StaticAchievement::instance().allID())
        if (!GetAchievement(id))
            AddNewAchievement(
                std::make_unique<AchievementInfo>(AchievementInfo::Saved{StaticAchievement::GetModel(id)}));
    for (auto& info : curAchievementInfos) info->InitOverrideTargetValue();  // some count the others
    if (!Log) return;
    std::string text = "Achievement init finished!\n";
    for (auto& info : curAchievementInfos) text += info->GetInfo() + "\n";
    LogInfo(text);
}

void AchievementManager::AddNewAchievement(std::unique_ptr<AchievementInfo> info) {
    // The first achievement with an id stays. A later one is destroyed on return, before it has
    // subscribed to anything.
    if (GetAchievement(info->Id())) return engine::LogError(fmt::format("Achievement mul id :{}", info->Id()));
    info->LoginEvent();
    info->onValueChange.Add(*this, [this](AchievementInfo&) { SetDirty(); });
    info->onFinish.Add(*this, [this](AchievementInfo& finished) { OnAchievementFinished(finished); });
    curAchievementInfos.push_back(std::move(info));
    SetDirty();
}

void AchievementManager::OnAchievementFinished(AchievementInfo& info) {
    // needSave is set by now, because SetValue raises onValueChange before onFinish.
    onAchievementFinish.Raise(info);
    Log("发送Ach完成事件");
    if (!AutoSave) DynamicManager::SaveData();
}

void AchievementManager::OnUpdate() {
    if (AutoSave && needSave) SaveData();
}
void AchievementManager::SaveData() {
    Log("Achievement -  Data Saved!");
    // Cleared before the write, so that a change made during it marks the manager again and is not
    // lost.
    needSave = false;
    AchievementData::instance().SaveData();
}

void AchievementManager::Reload() {
    std::map<const ModelAchievement*, AchievementInfo::Saved> all;  // without one, it begins anew
    for (auto& text : *AchievementData::instance().ListActievement)
        if (auto saved = AchievementInfo::ParseJson(text)) all[saved->model] = *saved;
    // For a row without an entry the map creates a Saved with zeros and a null model. ReLoad does
    // not read that pointer, so the achievement simply starts at 0, its reach time included.
    for (auto& info : curAchievementInfos) info->ReLoad(all[&info->model]);
}

void AchievementManager::ResetData() {
    std::vector<engine::Ticks> days;
    for (auto& info : curAchievementInfos) days.push_back(info->reachTime);
    AchievementData::instance().ClearData();
    // The days go back by position, so ClearData has to leave the order and length of the list
    // alone. They are in place again before the record is written.
    for (std::size_t i = 0; i < days.size(); i++) curAchievementInfos[i]->reachTime = days[i];
    AchievementData::instance().SaveData();
}

// ---- questions ------------------------------------------------------------------------------------------------------

AchievementInfo* AchievementManager::GetAchievement(std::string_view id) const {
    auto found = std::ranges::find(curAchievementInfos, id, [](auto& info) { return info->Id(); });
    return found == curAchievementInfos.end() ? nullptr : found->get();
}
void AchievementManager::AddProgress(std::string_view id) {
    if (auto* info = GetAchievement(id)) info->AddProgress();
}
bool AchievementManager::IsFinishedAch(std::string_view id) const {
    if (auto* info = GetAchievement(id)) return info->IsFinished();
    // An unknown id counts as unfinished, so an achievement that lists one keeps waiting.
    engine::LogWarning(fmt::format("Ach - 未知Id，请检测配置表 {}", id));
    return false;
}
bool AchievementManager::IsFinishedGroup(int group, const AchievementInfo* except) const {
    // A group without members other than `except` counts as finished.
    return std::ranges::all_of(curAchievementInfos, [&](auto& info) {
        return info.get() == except || info->model.Group() != group || info->IsFinished();
    });
}
int AchievementManager::CountGroup(int group, const AchievementInfo& except) const {
    return int(std::ranges::count_if(
        curAchievementInfos, [&](auto& info) { return info.get() != &except && info->model.Group() == group; }));
}

}  // namespace QvSystem
