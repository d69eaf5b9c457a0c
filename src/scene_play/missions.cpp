/*
 * Records missions and taps so that each step counts once. The components pass on to the two
 * GameFlow functions, which return false for what is already recorded, and switch themselves off
 * when it was news.
 */
#include "scene_play/missions.h"

#include "engine/names/register.h"
#include "scene_play/flow_manager.h"

bool GameFlow::FinishMission(const std::string& id) {
    // Leaving here spares a repeated call both saves; the record has to change before them, or
    // they would miss it.
    if (Collection().IsFinishedMission(id)) return false;
    Collection().FinishMission(id);
    FlowManager::SaveSceneData();
    if (FlowManager::HasInstance()) FlowManager::instance()->SetAndSave();  // a power cut costs minutes, not an evening
    return true;
}
bool GameFlow::TriggerMission(const std::string& id) {
    if (Collection().IsTriggerMission(id)) return false;
    Collection().TriggerMission(id);
    FlowManager::SaveSceneData();
    return true;
}

// With markCount 3, taps are recorded at counts 0, 1 and 2; from 3 on they only write to the log.
void Flow_Mark::Mark() { IsFinished() ? engine::LogInfo("already marked") : GameFlow::ItemManager::MarkItem(markId); }

void Flow_FinishMission::OnFirstFrame() {
    if (Collection().IsFinishedMission(missionId)) SetEnabled(false);
}
void Flow_FinishMission::FinishMission() {
    if (GameFlow::FinishMission(missionId)) SetEnabled(false);
}

void Flow_TriggerMission::OnFirstFrame() {
    if (Collection().IsTriggerMission(missionId)) SetEnabled(false);
}
void Flow_TriggerMission::TriggerMission() {
    if (GameFlow::TriggerMission(missionId)) SetEnabled(false);
}

REGISTER(Flow_Mark)
REGISTER(Flow_FinishMission)
REGISTER(Flow_TriggerMission)
