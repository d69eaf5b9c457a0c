#include "scene_play/missions.h"

#include "engine/names/register.h"
#include "scene_play/flow_manager.h"

static CollectionData& Data() { return CollectionData::instance(); }

bool GameFlow::FinishMission(const std::string& id) {
    if (Data().IsFinishedMission(id)) return false;
    Data().FinishMission(id);
    FlowManager::SaveSceneData();
    if (FlowManager::HasInstance()) FlowManager::instance()->SetAndSave();  // a power cut costs minutes, not an evening
    return true;
}
bool GameFlow::TriggerMission(const std::string& id) {
    if (Data().IsTriggerMission(id)) return false;
    Data().TriggerMission(id);
    FlowManager::SaveSceneData();
    return true;
}

void Flow_Mark::Mark() { IsFinished() ? engine::LogInfo("already marked") : GameFlow::ItemManager::MarkItem(markId); }

void Flow_FinishMission::OnFirstFrame() {
    if (Data().IsFinishedMission(missionId)) SetEnabled(false);
}
void Flow_FinishMission::FinishMission() {
    if (GameFlow::FinishMission(missionId)) SetEnabled(false);
}

void Flow_TriggerMission::OnFirstFrame() {
    if (Data().IsTriggerMission(missionId)) SetEnabled(false);
}
void Flow_TriggerMission::TriggerMission() {
    if (GameFlow::TriggerMission(missionId)) SetEnabled(false);
}

REGISTER(Flow_Mark)
REGISTER(Flow_FinishMission)
REGISTER(Flow_TriggerMission)
