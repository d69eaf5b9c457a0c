/*
 * Keeps the player's progress in save slots: records hold their texts in memory, and the store
 * holds them under the class name plus the slot's ending. LocalDataBase moves one record in and
 * out through LocalTools, which picks the key for the slot in use and stamps the slot's time. The
 * list of records, the slot and the times are shared static state; slot and times are read from
 * the store on first use. Changing the slot loads the listed records again, so what should last
 * must be saved before.
 */
#include "tool_core/records/saved_record.h"

#include "engine/data/store.h"
#include "engine/maths/numbers.h"
#include "engine/reset.h"

using engine::store, engine::Ticks;

namespace QvTool {

// ---- records --------------------------------------------------------------------------------------------------------

void LocalDataBase::SetData(std::string_view key, std::string value) {
    if (auto* present = engine::Find(dictData, key))
        *present = std::move(value);
    else
        dictData.emplace_back(key, std::move(value));
}

std::string LocalDataBase::GetData(std::string_view key) const {
    auto* value = engine::Find(dictData, key);
    return value ? *value : "";
}

template<class Number>
static Number ParseOrLog(const std::string& text) {
    auto value = engine::ParseNumber<Number>(text);
    // An empty text is a value that was not set: it reads 0 without an error line.
    if (!value && !text.empty()) engine::LogError("Parse error ! " + text);
    return value.value_or(0);
}
int LocalDataBase::GetInt(std::string_view key) const { return ParseOrLog<int>(GetData(key)); }
float LocalDataBase::GetFloat(std::string_view key) const { return ParseOrLog<float>(GetData(key)); }

void LocalDataBase::LoadData() {
    auto text = LocalTools::GetString(MainKey());
    if (!text.empty() && LoadData(text)) return;
    // The copy gets a key of its own, such as "FlowData_3.damaged", because the next save of the
    // defaults overwrites the record's text.
    if (!text.empty()) store.SetText(LocalTools::GetCurrentLocalKey(MainKey()) + ".damaged", text);  // may be mended
    CreateDefaultData();
}

// This writes dictData as it stands. Parsed values must be written back before, as the override in
// TypedRecord does.
std::string LocalDataBase::SaveData() {
    LastJsonText = engine::WriteFlatJson(dictData);
    LocalTools::SetLocalData(MainKey(), LastJsonText);
    return LastJsonText;
}

void LocalDataBase::ClearData() {
    CreateDefaultData();
    // The qualified call goes past overrides of SaveData, so OnSaveData doesn't run and the
    // defaults are stored as they were just set.
    LocalDataBase::SaveData();
}

void LocalDataBase::DeleteData() { LocalTools::DeleteLocalData(MainKey()); }

void LocalDataBase::Forget() {
    dictData.clear();
    isInit = false;
}

// ---- slots ----------------------------------------------------------------------------------------------------------

static std::vector<LocalDataBase*> listDatas;
static std::optional<int> slotIndex;  // none: not yet read
static constexpr int roomSlot = 1000;
static bool stays = false;  // in that slot
static std::optional<LocalTools::Slots<Ticks>> lastTimes;
static const bool UNNAMED = engine::AtReset([] {
    LocalTools::ForgetAll();
    slotIndex.reset();
    stays = false;
    lastTimes.reset();
});

void LocalTools::AddLocalData(LocalDataBase& record) { listDatas.push_back(&record); }
const std::vector<LocalDataBase*>& LocalTools::GetAllData() { return listDatas; }
void LocalTools::ForgetAll() {
    // The list is emptied before the first Forget. A record that is asked for again later loads
    // and adds itself anew, without a second entry.
    for (auto* record : std::exchange(listDatas, {})) record->Forget();
}

int LocalTools::CurSlotIndex() {
    if (!slotIndex) slotIndex = store.GetInt(SlotKey);
    return *slotIndex;
}
void LocalTools::SetSlot(int index) {
    if (index == CurSlotIndex()) return;
    store.SetInt(SlotKey, index);
    Use(index);
}
bool LocalTools::UseRoomSlot(bool isRoom) {
    bool was = CurSlotIndex() == roomSlot;
    // The room slot is not written under SlotKey, so the store still knows the player's own slot
    // to return to. While stays is set, the call just answers.
    if (!stays) Use(isRoom ? roomSlot : store.GetInt(SlotKey));
    return was;
}
void LocalTools::StayInSlot(bool isRoom) {
    // UseRoomSlot changes nothing while stays is set, so it is lifted for this one switch.
    stays = false;
    UseRoomSlot(isRoom);
    stays = true;
}
void LocalTools::Use(int slot) {
    if (slot == CurSlotIndex()) return;
    // The index must change before the records load, since their keys are made from it.
    slotIndex = slot;
    LoadAllData();
}

std::string LocalTools::GetSlotKey(int index) { return index == 0 ? "" : "_" + std::to_string(index); }
std::string LocalTools::GetKey(const std::string& className, int slot) { return className + GetSlotKey(slot); }
std::string LocalTools::GetCurrentLocalKey(const std::string& className) { return GetKey(className, CurSlotIndex()); }

bool LocalTools::HasKey(const std::string& className) { return store.Has(GetCurrentLocalKey(className)); }
std::string LocalTools::GetString(const std::string& className, const std::string& otherwise) {
    return store.GetText(GetCurrentLocalKey(className), otherwise);
}
void LocalTools::SetLocalData(const std::string& className, const std::string& value) {
    store.SetText(GetCurrentLocalKey(className), value);
    SaveLastTime();
}
void LocalTools::DeleteLocalData(const std::string& className) {
    store.Delete(GetCurrentLocalKey(className));
    // The slot keeps the time it had; deleting a record does not stamp it as saved now.
    SaveTime();
}

// ---- the times of the slots -----------------------------------------------------------------------------------------

LocalTools::Slots<Ticks>& LocalTools::Times() {
    if (!lastTimes) LocalTools::ReloadTime();
    return *lastTimes;
}
void LocalTools::ReloadTime() { lastTimes = ParseSlotTime(store.GetText(TimeKey)); }

template<class V>
static void PutInto(LocalTools::Slots<V>& slots, int slot, V value) {
    auto found = std::ranges::find(slots, slot, [](auto& entry) { return entry.first; });
    if (found == slots.end())
        slots.push_back({slot, value});
    else
        found->second = value;
}
void LocalTools::Put(Slots<Ticks>& slots, int slot, Ticks ticks) { PutInto(slots, slot, ticks); }

LocalTools::Slots<std::string> LocalTools::ParseSlot(std::string_view text) {
    Slots<std::string> slots;
    while (!text.empty()) {
        // "3:500:9,x:1,4:abc" yields slot 3 with "500": a second colon cuts off the rest, and
        // entries whose slot or time is no number are left out. If a slot comes twice, the later
        // time counts.
        auto entry = text.substr(0, text.find(','));
        text.remove_prefix(std::min(text.size(), entry.size() + 1));
        auto colon = entry.find(':');
        auto slot = engine::ParseNumber<int>(entry.substr(0, colon));
        auto rest = colon == entry.npos ? "" : entry.substr(colon + 1);
        rest = rest.substr(0, rest.find(':'));
        if (slot && engine::ParseNumber<Ticks>(rest)) PutInto(slots, *slot, std::string(rest));
    }
    return slots;
}
LocalTools::Slots<Ticks> LocalTools::ParseSlotTime(std::string_view text) {
    Slots<Ticks> slots;
    // ParseSlot has kept just the entries whose time is a number, so there is a value to
    // dereference.
    for (auto& [slot, ticks] : ParseSlot(text)) slots.push_back({slot, *engine::ParseNumber<Ticks>(ticks)});
    return slots;
}

std::string LocalTools::GetAllLastTime() {
    std::string text;
    for (auto& [slot, ticks] : Times()) text += fmt::format("{}{}:{}", text.empty() ? "" : ",", slot, ticks);
    return text;
}

// The whole-number division drops the part of a second: if a second had 10 ticks, 57 would become
// 50. Saves within the same second thus share one time, and SaveLastTime writes it once.
Ticks LocalTools::NowTime() { return engine::LocalTime() / engine::ticksPerSecond * engine::ticksPerSecond; }
Ticks LocalTools::CurSlotTime() {
    for (auto& [slot, ticks] : Times())
        if (slot == CurSlotIndex()) return ticks;
    return 0;
}
void LocalTools::SaveLastTime() {
    if (auto now = NowTime(); now != CurSlotTime()) SaveLastTime(now);
}
void LocalTools::SaveLastTime(Ticks ticks) {
    Put(Times(), CurSlotIndex(), ticks);
    SaveTime();
}
void LocalTools::SaveTime() { store.SetText(TimeKey, GetAllLastTime()); }

// ---- all records together -------------------------------------------------------------------------------------------

void LocalTools::LoadAllData() {
    // This is a copy, because loading one record may call instance() of another, which then adds
    // itself to listDatas and could invalidate the loop's iterators. Such a newcomer has already
    // loaded itself.
    auto records = listDatas;
    for (auto* record : records) {
        // While this is off, SetAll raises no events. The second loop raises them, once each
        // record of the copy is loaded.
        record->isInit = false;
        record->LoadData();
        record->isInit = true;
    }
    for (auto* record : records) record->RefreshEvent();
}
void LocalTools::SaveAllData() {
    for (auto* record : std::vector(listDatas)) record->SaveData();
    // The base SaveData has stamped the slot already; this call also covers an empty list.
    SaveLastTime();
    store.Flush();
}
void LocalTools::ClearAllData() {
    for (auto* record : std::vector(listDatas)) record->ClearData();
}
void LocalTools::DeleteSlot(int slot) {
    int before = CurSlotIndex();
    // The index is borrowed so that DeleteLocalData forms the keys of the doomed slot. Calling Use
    // instead would load the records from it. Their values in memory stay, even if the slot is the
    // one in use.
    slotIndex = slot;
    for (auto* record : listDatas) DeleteLocalData(record->MainKey());
    // Each DeleteLocalData has written the times with this entry still in them, so SaveTime must
    // run once more after it is gone.
    std::erase_if(Times(), [&](auto& entry) { return entry.first == slot; });
    slotIndex = before;
    SaveTime();
    store.Flush();
}

// The key is used without a slot ending. It must differ from the class names of records, which are
// their whole keys in slot 0.
void LocalTools::PrefsSetString(std::string_view key, std::string value) { store.SetText(key, std::move(value)); }
std::string LocalTools::PrefsGetString(std::string_view key, std::string otherwise) {
    return store.GetText(key, std::move(otherwise));
}
void LocalTools::PrefsSave() { store.Flush(); }

}  // namespace QvTool
