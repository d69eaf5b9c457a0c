#include "progress/season_data.h"

#include "engine/data/log.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "progress/save_coordinator.h"
#include "tool_core/extensions.h"

template class QvTool::LocalData<SeasonData, ED_SeasonData>;
template class QvTool::TypedRecord<SeasonData, ED_SeasonData>;

static std::optional<ED_SeasonData> KeyOf(Season season) {
    if (season < Season::Spring || season > Season::Winter) return {};
    return ED_SeasonData(int(season) - int(Season::Spring));
}

bool SeasonData::HasData(Season season) {
    auto key = KeyOf(season);
    return key && !GetData(*key).empty();
}

void SeasonData::Keep(Season season, const std::string& progress) {
    if (auto key = KeyOf(season)) SetData(*key, QvTool::QvExtension::Zip(progress));
    SaveData();
    DynamicManager::SetSaveDirty();
}

void SeasonData::SaveCurSeason() {
    auto& story = FlowData::instance();
    auto season = story.GetLastSence();
    // Whoever was put there without a journey has left no name, only its chapter.
    bool isPlayed = story.HasGameData() || story.HasFlowIndex(season);
    Keep(isPlayed ? season : Season(), CollectionData::instance().SaveData());
}

void SeasonData::SaveWinterData() {
    engine::LogInfo("保存冬天数据");
    auto& progress = CollectionData::instance();
    progress.OnSaveData();  // the latest steps count, too; the record itself is stored with the others
    Keep(Season::Winter, progress.GetSaveString());
}

void SeasonData::LoadToCur(Season season) {
    auto key = KeyOf(season);
    auto kept = key ? GetData(*key) : "";
    auto& progress = CollectionData::instance();
    auto& story = FlowData::instance();
    progress.ClearData();
    bool isLoaded = false;
    try {
        isLoaded = !kept.empty() && progress.LoadData(QvTool::QvExtension::Unzip(kept));
    } catch (const std::exception& damage) {
        engine::LogError(fmt::format("what was kept of {} is lost: {}", EnumTools::NameOf(season), damage.what()));
    }
    if (isLoaded)
        engine::LogInfo(fmt::format("加载了{}数据", EnumTools::NameOf(season)));
    else
        story.BeginAnew(season);
    if (kept.empty()) return;
    progress.SaveData();
    // Stored together: whoever is interrupted on the way must not find this progress under the old season's name.
    story.SetLastSence(season);
    story.SaveData();
    DynamicManager::SetSaveDirty();
}
