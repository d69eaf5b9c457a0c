/*
 * Gathers changes in a season into few saves. One static flag links it all: events of the
 * collection, and other callers, set it; StoreNews waits for it, and SaveData clears it and
 * writes. SetAndSave notes the camera first, so that pausing, quitting and leaving store the last
 * view too.
 */
#include "scene_play/flow_manager.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "progress/collection_data.h"
#include "progress/journey.h"
#include "progress/save_coordinator.h"
#include "scene_play/flow_collect_item.h"
#include "scene_play/game_elements.h"
#include "scene_play/scene_camera.h"

static const bool UNNAMED = engine::AtReset([] { FlowManager::needSaveScene = false; });

void FlowManager::Init() {
    // Kept for SaveCameraInfo, which compares it with the present season before it writes the
    // camera's place.
    season = CurSeason();
    auto& progress = FlowData::instance();
    if (skipFirstEnter && progress.IsFirstEnter()) progress.SetTipIndex(FlowData::Preface_);
    auto& here = CollectionData::instance();
    for (auto* change : {&here.eventOnCollected, &here.eventOnUseItem, &here.eventOnMarkItem, &here.eventOnCount,
                         &here.eventOnMission})
        change->Add(*this, [](auto&&...) { SaveSceneData(); });
}

/// A crash or a dead battery costs no more than these seconds.
Routine FlowManager::StoreNews() {
    while (true) {
        co_await Until([] { return needSaveScene; });
        co_await RealSeconds(4);
        // Asked again because a pause may have saved during the wait. Whatever else changed in
        // those seconds goes into the same save.
        if (needSaveScene) SetAndSave();
    }
}

void FlowManager::SaveCameraInfo() {
    // On the way to another season, the old scene goes after the new one has become the present one.
    if (season == CurSeason()) {
        auto place = RTS_Camera::LastPos;
        FlowData::instance().SetCameraPos(place.x, place.y, place.z);
        FlowData::instance().SetCameraZoom(RTS_Camera::LastSize);
    }
    // Set even if nothing else changed, so that SaveData, called next by SetAndSave, doesn't
    // return early.
    needSaveScene = true;
}

void FlowManager::SaveData() {
    // Cleared before the save, not after: a change reported while SaveNow runs isn't wiped out
    // here.
    if (!std::exchange(needSaveScene, false)) return;
    DynamicManager::SaveNow();
}

void FlowManager::SetAndSave() {
    SaveCameraInfo();
    SaveData();
}

void FlowManager::BackToMenu() {
    UIGameElement::Hide();  // else the next season begins with all bars over its prologue
    // Sets the flag but doesn't write; that is left to OnDestroy or the loop.
    SaveCameraInfo();
    Journey::GoTo("MainMenu");
}

bool FlowManager::IsPrelogFlow() const { return !CollectionData::instance().IsFinishedMission(prelogId); }

void FlowManager::AddCollectionCoundDown(Ref<Flow_CollectItem> item) {
    if (std::ranges::find(countDownItems, item) == countDownItems.end()) return countDownItems.push_back(item);
    engine::LogInfo("已经添加过：" + item->object().name, item);
}

void FlowManager::RemoveCollectionCoundDown(Ref<Flow_CollectItem> item) {
    if (!std::erase(countDownItems, item)) engine::LogInfo("从未添加过：" + item->object().name, item);
}

REGISTER(FlowManager)
