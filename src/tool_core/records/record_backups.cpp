// The files beside the progress, as LocalTools declares them.
#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/data/store.h"
#include "engine/reset.h"
#include "tool_core/records/binary_files.h"
#include "tool_core/records/saved_record.h"
#include "tool_core/tools.h"

using engine::LogInfo, engine::store, engine::Ticks;
using Index = QvTool::LocalDataMainLocalSpaceInfo;

namespace QvTool {

static std::string mLocalPah;
static const bool UNNAMED = engine::AtReset([] { mLocalPah.clear(); });

// An empty path stands for the default folder, so setting an empty one goes back to it.
std::string LocalTools::SaveLocalPath() {
    return mLocalPah.empty() ? (engine::dataFolder / "LocalData/").string() : mLocalPah;
}
// File names are appended to the path as they are, so it must bring its own slash at the end.
void LocalTools::SetSaveLocalPath(const std::string& path) { mLocalPah = path; }
std::string LocalTools::MainLocalSpaceFileName() { return SaveLocalPath() + "LocalSpaceInfo" + FileFormatName; }

static std::string FileOf(const std::string& className, int slot) {
    return LocalTools::SaveLocalPath() + LocalTools::GetKey(className, slot) + LocalTools::FileFormatName;
}
static std::string TimeText(Ticks ticks) {
    auto date = engine::Date::At(ticks);
    return fmt::format("{:02}{:02}-{}", date.month, date.day, date.TimeText());
}
static void Progress(const std::string& line) {
    if (LocalTools::IsLogLocalSpace2) LogInfo(line);
}
static void Skipped(const std::string& line) {
    if (LocalTools::IsLogLocalSpace1) LogInfo(line);
}

// A slot without an entry counts as time 0, older than any real time: a slot that has no backup
// yet gets saved, and a backup of a slot that the game doesn't know gets loaded.
static Ticks TimeOf(const LocalTools::Slots<Ticks>& slots, int slot) {
    auto found = std::ranges::find(slots, slot, &std::pair<int, Ticks>::first);
    return found == slots.end() ? 0 : found->second;
}

/// Names become paths and keys: no other may come in from a file.
static bool IsName(const std::string& name) {
    return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

/// None if it is damaged.
static std::optional<Index> ReadIndex() {
    // A missing file gives an empty index, not none, so the first backup goes ahead without force,
    // while an index that can't be read stops it.
    try {
        auto index = QvTools::BinaryReadOf<Index>(LocalTools::MainLocalSpaceFileName());
        // A bad name is dropped alone; the other names and the times stay in use.
        std::erase_if(index.classNames, [](auto& name) {
            if (!IsName(name)) engine::LogWarning("the backups know a record that can't be one: " + name);
            return !IsName(name);
        });
        return index;
    } catch (const std::exception& error) {
        engine::LogError(error.what());
        return {};
    }
}

// ---- out ------------------------------------------------------------------------------------------------------------

void LocalTools::SaveToLocalSpace(bool forceSave) {
    if (GetAllData().empty()) return LogInfo("游戏中没有存档可以保存");
    QvTools::CreateDir(SaveLocalPath());
    auto known = ReadIndex();
    if (!known && !forceSave) return;  // any backup may be the newer one
    // When forced over a damaged index, this starts from an empty one, which then knows just the
    // records of this run.
    auto index = known.value_or(Index());
    for (auto* record : GetAllData())
        if (!std::ranges::count(index.classNames, record->MainKey())) index.classNames.push_back(record->MainKey());
    for (auto& [slot, time] : Times()) {
        auto fileTime = TimeOf(index.dictTick, slot);
        // Equal times count as backed up: a slot saved at 500 with a backup of 500 is skipped, one
        // saved at 600 is written.
        if (!forceSave && fileTime >= time) {
            Skipped(fmt::format("LocalData - No Save - Slot {} 检测到 本地存档 {} 不比当前游戏存档 {}  老 ", slot,
                                TimeText(fileTime), TimeText(time)));
            continue;
        }
        for (auto& name : index.classNames) {  // also what only earlier runs have used: a slot is of one moment
            // The text comes from the store, not from the record, so changes that were not saved
            // yet are not in the backup. An empty text is written too, so that it replaces what an
            // earlier backup left in that file.
            QvTools::BinarySaveTo(store.GetText(GetKey(name, slot)), FileOf(name, slot));
            if (forceSave) Progress(fmt::format("LocalData 强制保存 slot {} game time: {}", slot, TimeText(time)));
        }
        if (!forceSave)
            Progress(fmt::format("LocalData 保存 slot {}  game time: {} 覆盖本地存档 {} ", slot, TimeText(time),
                                 TimeText(fileTime)));
        Put(index.dictTick, slot, time);
    }
    // The index is written last. If a record's file can't be written, the exception leaves the old
    // index with the old times, so the slot still counts as newer than its backup and is tried
    // again next time.
    QvTools::BinarySaveTo(index, MainLocalSpaceFileName());
    if (!forceSave) Progress("LocalData - 保存完毕，存最终信息 " + MainLocalSpaceFileName());
}

// ---- back -----------------------------------------------------------------------------------------------------------

/// Puts a slot's texts into the store, all of them or none.
static bool Restore(const Index& index, int slot) {
    // Texts are collected here first and reach the store after the last file has been checked: if
    // the third file is damaged, the first two are not stored either.
    std::vector<std::pair<std::string, std::string>> texts;
    for (auto& name : index.classNames) {
        auto file = FileOf(name, slot);
        // A missing file is not damage: the store keeps what it has under that key, and the other
        // records still come back.
        if (!QvTools::HasFile(file)) {
            Progress("LocalData - Load To Cur 不存在的文件但是也执行了加载程序 " + file);
            continue;
        }
        try {
            texts.push_back({LocalTools::GetKey(name, slot), QvTools::BinaryReadOf<std::string>(file)});
            // An empty text passes without the JSON check, since SaveToLocalSpace may write one.
            if (auto& text = texts.back().second; !text.empty() && !engine::ReadFlatJson(text))
                throw std::runtime_error("there is no record in " + file);
        } catch (const std::exception& error) {
            engine::LogError(fmt::format("slot {} stays as it is: {}", slot, error.what()));
            return false;
        }
        Progress("LocalData - Load To Cur 成功的加载了文件 " + file);
    }
    // This goes straight to the slot's own key. SetLocalData would use the slot in use and stamp
    // it with the present time.
    for (auto& [key, text] : texts) store.SetText(key, text);
    return true;
}

bool LocalTools::LoadFromLocalSpace(bool forceLoad, std::optional<int> onlySlot) {
    if (!QvTools::HasFile(MainLocalSpaceFileName()))
        return Skipped("Local Data - Load To Cur当前游戏没有本地存档"), false;
    bool isRestored = false;
    // A damaged index becomes an empty one, so the loop finds no slot and the answer is false.
    auto index = ReadIndex().value_or(Index());
    for (auto& [slot, fileTime] : index.dictTick) {
        if (onlySlot && slot != *onlySlot) continue;
        auto gameTime = TimeOf(Times(), slot);
        if (!forceLoad && gameTime >= fileTime) {
            Skipped(fmt::format("Local Data - Load To Cur 无需加载，因为当前游戏存档更新  {} 本地存档时间为 {}",
                                TimeText(gameTime), TimeText(fileTime)));
            continue;
        }
        if (!Restore(index, slot)) continue;
        isRestored = true;
        // The slot takes the time of its backup, not the present one. Both sides are then equal,
        // and an unforced run in either direction skips the slot.
        Put(Times(), slot, fileTime);
        Progress(fmt::format("Local Data - Load To Cur 加载本地存档， 游戏存档时间为 {} 本地存档时间为 {}",
                             TimeText(gameTime), TimeText(fileTime)));
    }
    if (!isRestored) return false;
    // Times and texts are flushed together before the records load again from the store. That
    // drops what the records had not saved, even if another slot than the one in use came back.
    SaveTime();
    store.Flush();
    LoadAllData();
    return true;
}

}  // namespace QvTool
