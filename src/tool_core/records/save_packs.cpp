#include "tool_core/records/save_packs.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "tool_core/extensions.h"
#include "tool_core/records/saved_record.h"

using engine::FlatJson, engine::LogInfo;

namespace QvTool {

void LocalDataClassInfo::OverrideToDefault() const { LocalTools::SetLocalData(className, jsonText); }

std::string LocalDataSlotInfo::DateString() const { return GetDateTime().DayText() + "\n" + GetDateTime().TimeText(); }
std::string LocalDataSlotInfo::SlotKey() const { return LocalTools::GetSlotKey(slot); }
std::string LocalDataSlotInfo::GetInfoText() const { return fmt::format("{}\n{}\n{}", slot, desc, DateString()); }
bool LocalDataSlotInfo::IsSound() const {
    return std::ranges::all_of(localClassInfo,
                               [](auto& info) { return engine::ReadFlatJson(info.jsonText).has_value(); });
}
void LocalDataSlotInfo::OverrideToDefault() const {
    for (auto& info : localClassInfo) info.OverrideToDefault();
}

bool ApplyPreset(const LocalDataSlotInfo& preset) {
    if (!preset.IsSound()) {
        engine::LogError(fmt::format("the preset of slot {} is damaged: nothing was changed", preset.slot));
        return false;
    }
    LocalTools::ClearAllData();
    preset.OverrideToDefault();
    LocalTools::LoadAllData();
    return true;
}

void LocalDataLoader::OnFirstFrame() {
    if (loadOnStart) LoadAllData();
}

const std::vector<LocalDataSlotInfo>& LocalDataLoader::SlotInfo() {
    DoLoad();
    return infos;
}
void LocalDataLoader::LoadAllData() {
    LogInfo("LoadAllData");
    DoLoad();
}
std::string LocalDataLoader::Unzip() const {
    LogInfo("Start Unzip");
    auto text = gzipAssets ? gzipAssets->text : "";
    while (!text.empty() && std::isspace(static_cast<unsigned char>(text.back()))) text.pop_back();
    return QvExtension::Unzip(text);
}

static FlatJson Parse(const std::string& text) {
    std::string why;
    if (auto members = engine::ReadFlatJson(text, &why)) return *members;
    throw std::invalid_argument("a damaged pack of presets: " + why);
}
static std::string Member(const FlatJson& members, std::string_view name) {
    auto* value = engine::Find(members, name);
    return value ? *value : "";
}

void LocalDataLoader::DoLoad() {
    if (!infos.empty()) return;
    auto text = Unzip();
    LogInfo("Parse Main");
    auto pack = Parse(text);
    LogInfo("Parse Desc");
    auto descriptions = Parse(Member(pack, LocalTools::DescKey));
    LogInfo("Parse Slot And Time");
    for (auto& [slot, ticks] : LocalTools::ParseSlotTime(Member(pack, LocalTools::TimeKey))) {
        if (slot == 0) continue;
        LocalDataSlotInfo info{Member(descriptions, std::to_string(infos.size() + 1)), slot, ticks, {}};
        auto ending = info.SlotKey();
        for (auto& [name, json] : pack)
            if (name.ends_with(ending))
                info.localClassInfo.push_back({name.substr(0, name.size() - ending.size()), json});
        infos.push_back(std::move(info));
    }
    LogInfo("descs " + engine::WriteFlatJson(descriptions) + "time Done! ");
}

REGISTER(QvTool::LocalDataLoader)

}  // namespace QvTool
