#include "progress/save_coordinator.h"

#include "engine/reset.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "progress/puzzle_data.h"
#include "progress/season_data.h"
#include "progress/statistics_data.h"

static const bool UNNAMED = engine::AtReset([] { DynamicManager::NeedSave = false; });

void DynamicManager::SaveData() {
    bool isStored = false;
    eventSaving.Raise(isStored);
    if (std::exchange(NeedSave, false)) {
        CollectionData::instance().SaveData();
        FlowData::instance().SaveData();
        PuzzleData::instance().SaveData();
        StatisticsData::instance().SaveData();
        isStored = true;
    }
    if (isStored) SetSaveDirty();
}

void DynamicManager::SaveNow() {
    NeedSave = true;
    SaveData();
}

void DynamicManager::NewPlayerData() {
    CollectionData::instance().ClearData();
    if (StatisticsData::instance().ClearAllSeasons != 0) {
        FlowData::instance().ResetTipIndex(Season::Spring);
        FlowData::instance().SetLastSence(Season::Spring);  // or the season played until now would be kept empty
    } else {
        FlowData::instance().ClearData();
        SeasonData::instance().ClearData();  // or an old summer would wait at the end of the new spring
    }
    SaveNow();
}
