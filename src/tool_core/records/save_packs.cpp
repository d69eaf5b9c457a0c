/*
 * Reads and writes packs of presets: a zipped flat JSON object with the record texts of several
 * slots, one member of descriptions and one of slot times. DoLoad unpacks an asset into infos,
 * giving each slot the members that bear its ending, and ApplyPreset puts one such preset in place
 * of the progress in the slot in use. AddPreset goes the other way and returns a pack's text with
 * the present progress added or replaced. Both directions rely on one order: the n-th slot of the
 * time text, not counting slot 0, belongs to description n.
 */
#include "tool_core/records/save_packs.h"

#include "engine/data/log.h"
#include "engine/data/store.h"
#include "engine/maths/numbers.h"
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
    // The check must come first, because ClearAllData stores its defaults at once and the old
    // progress could not be brought back.
    if (!preset.IsSound()) {
        engine::LogError(fmt::format("the preset of slot {} is damaged: nothing was changed", preset.slot));
        return false;
    }
    LocalTools::ClearAllData();
    // This writes to the store alone, so it follows the clearing, which would overwrite it, and
    // comes before LoadAllData, which brings the new texts into the records.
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
    // Without an asset the text is empty. White space at the end, such as a last line break, is no
    // part of the zip text and is taken off.
    auto text = gzipAssets ? gzipAssets->text : "";
    while (!text.empty() && std::isspace(static_cast<unsigned char>(text.back()))) text.pop_back();
    return QvExtension::Unzip(text);
}

static FlatJson Parse(const std::string& text) {
    std::string why;
    if (auto members = engine::ReadFlatJson(text, &why)) return *members;
    throw std::invalid_argument("a damaged pack of presets: " + why);
}
// A missing member reads as an empty text: without times a pack has no presets, and without
// descriptions Parse throws.
static std::string Member(const FlatJson& members, std::string_view name) {
    auto* value = engine::Find(members, name);
    return value ? *value : "";
}

void LocalDataLoader::DoLoad() {
    // Once there are presets, the pack is not read again, even if the asset changes. A pack that
    // gave none, or that threw, is read anew on the next call.
    if (!infos.empty()) return;
    auto text = Unzip();
    LogInfo("Parse Main");
    auto pack = Parse(text);
    LogInfo("Parse Desc");
    auto descriptions = Parse(Member(pack, LocalTools::DescKey));
    LogInfo("Parse Slot And Time");
    for (auto& [slot, ticks] : LocalTools::ParseSlotTime(Member(pack, LocalTools::TimeKey))) {
        // The ending of slot 0 is empty and would fit each member of the pack.
        if (slot == 0) continue;
        // The description goes by place, not by slot number: with the times "0:5,3:7,8:9", slot 3
        // takes description "1" and slot 8 takes "2".
        LocalDataSlotInfo info{Member(descriptions, std::to_string(infos.size() + 1)), slot, ticks, {}};
        // The underscore in the ending keeps slots apart: "FlowData_13" does not end in "_3".
        auto ending = info.SlotKey();
        for (auto& [name, json] : pack)
            if (name.ends_with(ending))
                info.localClassInfo.push_back({name.substr(0, name.size() - ending.size()), json});
        infos.push_back(std::move(info));
    }
    LogInfo("descs " + engine::WriteFlatJson(descriptions) + "time Done! ");
}

/// All records that the store holds for the slot in use, also those that the game has not asked for in this run.
static FlatJson PresentRecords() {
    // Saving first brings values that exist only in the records into the store, which is what gets
    // read below.
    LocalTools::SaveAllData();
    auto ending = LocalTools::GetSlotKey(LocalTools::CurSlotIndex());
    FlatJson records;
    for (auto& [key, value] : engine::store.Everything()) {
        auto* text = std::get_if<std::string>(&value);
        // The store also holds texts that are no records, such as the slot times and the
        // ".damaged" copies; they fail as JSON and stay out.
        if (!text || !key.ends_with(ending) || !engine::ReadFlatJson(*text)) continue;
        auto name = key.substr(0, key.size() - ending.size());
        // In slot 0 the ending is empty and each key fits, so "FlowData_3" gets this far; its last
        // part, 3, is a number and shows that it belongs to another slot. "FlowData" has no
        // underscore, is tested whole and stays.
        bool isOfAnotherSlot = engine::ParseNumber<int>(name.substr(name.rfind('_') + 1)).has_value();
        if (!isOfAnotherSlot) records.push_back({name, *text});
    }
    return records;
}

std::string AddPreset(const std::string& text, const std::string& desc) {
    FlatJson pack, descriptions;
    LocalTools::Slots<engine::Ticks> times;
    if (!text.empty()) {
        pack = Parse(QvExtension::Unzip(text));
        descriptions = Parse(Member(pack, LocalTools::DescKey));
        times = LocalTools::ParseSlotTime(Member(pack, LocalTools::TimeKey));
        // Without the entry of slot 0, the places in times and descriptions match.
        std::erase_if(times, [](auto& entry) { return entry.first == 0; });
    }
    auto place =
        std::size_t(std::ranges::find(descriptions, desc, &FlatJson::value_type::second) - descriptions.begin());
    if (place == descriptions.size()) {  // they are numbered in the order of the slots
        descriptions.push_back({std::to_string(place + 1), desc});
        // Pairs compare by slot first, so after slots 1 and 4 the new one is 5. Its time of 0 is
        // replaced just below.
        times.push_back({times.empty() ? 1 : std::ranges::max(times).first + 1, 0});
    }
    // If a pack has fewer times than descriptions, at() throws here before anything is written.
    times.at(place).second = LocalTools::NowTime();

    auto ending = LocalTools::GetSlotKey(times[place].first);
    // The slot's old members go first, so a record that is no longer present doesn't survive from
    // the replaced preset. Descriptions and times are added anew at the end.
    std::erase_if(pack, [&](auto& member) {
        return member.first.ends_with(ending) || member.first == LocalTools::DescKey ||
               member.first == LocalTools::TimeKey;
    });
    for (auto& [name, json] : PresentRecords()) pack.push_back({name + ending, json});
    auto timeText = fmt::format("0:{}", LocalTools::NowTime());
    for (auto& [slot, ticks] : times) timeText += fmt::format(",{}:{}", slot, ticks);
    pack.push_back({std::string(LocalTools::DescKey), engine::WriteFlatJson(descriptions)});
    pack.push_back({std::string(LocalTools::TimeKey), timeText});
    return QvExtension::Zip(engine::WriteFlatJson(pack));
}

REGISTER(QvTool::LocalDataLoader)

}  // namespace QvTool
