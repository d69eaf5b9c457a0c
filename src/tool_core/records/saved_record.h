#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/flat_json.h"
#include "engine/maths/numbers.h"
#include "engine/time/date.h"
#include "engine/time/event.h"
#include "tool_core/by_name.h"
#include "tool_core/enum_tools.h"

namespace QvTool {

/// A piece of the player's progress: texts by name, stored as one JSON object in the save slot that is in use.
class LocalDataBase {
public:
    virtual ~LocalDataBase() = default;

    virtual std::string MainKey() const = 0;  ///< Where it is stored: the short name of its class.
    /// False for a text that is empty or damaged: an error line, and nothing changes.
    virtual bool LoadData(const std::string& jsonText) = 0;
    virtual void CreateDefaultData() = 0;
    virtual std::vector<std::string> GetKeys() const = 0;
    virtual std::string SaveData();  ///< Into the store; the text that was written.
    virtual void OnSaveData() {}     ///< Records write their parsed values back into their texts here.
    virtual void ClearData();        ///< Defaults, stored at once.
    virtual void ExternalLoad(const std::string& jsonText) { LoadData(jsonText); }
    /// The texts as last written back.
    virtual std::string GetSaveString() { return engine::WriteFlatJson(dictData); }
    virtual std::string GetDefaultValue(const std::string& key) const = 0;
    virtual std::string GetPath() const { return {}; }
    virtual void RefreshEvent() = 0;  ///< Tells the listeners of every value anew.

    void LoadData();  ///< From the store; defaults where it holds nothing sound.
    void DeleteData();
    engine::FlatJson& GetDict() { return dictData; }
    void SetData(std::string_view key, std::string value);  ///< Tells nobody.
    std::string GetData(std::string_view key) const;
    int GetInt(std::string_view key) const;  ///< 0, with an error line, for a text that is no number.
    float GetFloat(std::string_view key) const;
    std::string LastJsonText;

    static LocalDataBase* GetLocalData(std::string_view name) { return ByName<LocalDataBase>::Get(name); }

protected:
    friend struct LocalTools;
    virtual void Forget();      ///< As before its first use.
    engine::FlatJson dictData;  // in the order of the record's fields
    bool isInit = false;        // whether listeners hear of writes
};

/// Save slots and everything about all records together.
struct LocalTools {
    static constexpr std::string_view SlotKey = "QvLocalSlotKey", TimeKey = "QvLocalTimeKey",
                                      DescKey = "QvLocalDescKey";
    template<class V>
    using Slots = std::vector<std::pair<int, V>>;  // in the order in which they were first saved

    static int CurSlotIndex();
    static void SetSlot(int);  ///< All records load again; what was not saved is lost.
    /// One that no player has. Off, or after a new start: the player's own again. Tells whether it was in use.
    static bool UseRoomSlot(bool);
    static void StayInSlot(bool isRoom);  ///< The same for the whole run, whatever is played.
    static engine::Ticks CurSlotTime();   ///< When the slot was last saved; 0: never.
    static engine::Ticks NowTime();       ///< In whole seconds.

    // What the slot in use holds for a class of records, whether the game has made that record yet or not.
    static bool HasKey(const std::string& className);
    static std::string GetString(const std::string& className, const std::string& otherwise = "");
    static void SetLocalData(const std::string& className, const std::string& value);
    static void DeleteLocalData(const std::string& className);
    static std::string GetCurrentLocalKey(const std::string& className);
    static std::string GetKey(const std::string& className, int slot);
    static std::string GetSlotKey(int index);  ///< "_3"; nothing for slot 0.

    // When each slot was last saved. As text: "0:637000000000000000,3:637000000010000000".
    static void ReloadTime();
    static Slots<engine::Ticks> ParseSlotTime(std::string_view);
    static Slots<std::string> ParseSlot(std::string_view);
    static void SaveLastTime();
    static void SaveLastTime(engine::Ticks);
    static void SaveTime();
    static std::string GetAllLastTime();

    // All records that the game has made so far.
    static void AddLocalData(LocalDataBase&);  ///< From now on it is one of them.
    static const std::vector<LocalDataBase*>& GetAllData();
    static void LoadAllData();
    static void SaveAllData();
    static void ClearAllData();
    static void DeleteSlot(int slot);
    static void ForgetAll();  ///< As before their first use.

    // Backups for tools: a file for each record and slot, beside the progress. Only records that this run or an earlier
    // backup has used are written; a slot comes back whole or not at all.
    /// Slots that are newer than their backup, none if its index is damaged; forced: all.
    static void SaveToLocalSpace(bool forceSave);
    /// Slots whose backup is newer than they are; forced: all. With `onlySlot` the others stay in any case. Whether any
    /// came back.
    static bool LoadFromLocalSpace(bool forceLoad, std::optional<int> onlySlot = {});
    static std::string SaveLocalPath();  ///< Their folder, with a slash at its end.
    static void SetSaveLocalPath(const std::string& path);
    static std::string MainLocalSpaceFileName();
    static constexpr const char* FileFormatName = ".sav";
    static inline bool IsLogLocalSpace1 = true;  ///< The log tells what is skipped...
    static inline bool IsLogLocalSpace2 = true;  ///< ...and what is done.

    // Texts that belong to no slot.
    static void PrefsSetString(std::string_view key, std::string value);
    static std::string PrefsGetString(std::string_view key, std::string otherwise = "");
    static void PrefsSave();

private:
    static void Use(int slot);
    static Slots<engine::Ticks>& Times();
    static void Put(Slots<engine::Ticks>&, int slot, engine::Ticks);
};

/// A record whose fields are the members of an enumeration: `class FlowData : public LocalData<FlowData, ED_FlowData>`.
/// There is one, made and loaded on first use.
template<class T, class E>
class LocalData : public LocalDataBase {
public:
    LocalData() { static_cast<void>(isKnown); }  // so that it is set as the program starts
    static T& instance() {
        static T record;
        if (!std::exchange(record.isBegun, true)) {
            record.LocalDataBase::LoadData();
            LocalTools::AddLocalData(record);
            record.isInit = true;
        }
        return record;
    }
    /// Every write, also of the same value; not the first load. When records load, all of them are whole before
    /// anybody hears of it: a listener may read and save whatever it likes.
    static inline engine::StaticEvent<E, std::string> eventOnValue;

    std::string MainKey() const override { return std::string(EnumTools::ShortName<T>()); }

    using LocalDataBase::GetData, LocalDataBase::GetFloat, LocalDataBase::GetInt, LocalDataBase::LoadData,
        LocalDataBase::SetData;
    virtual void SetData(E key, std::string value) {
        LocalDataBase::SetData(EnumTools::NameOf(key), value);
        if (isInit) eventOnValue.Raise(key, value);
    }
    std::string GetData(E key) const { return GetData(EnumTools::NameOf(key)); }
    int GetInt(E key) const { return GetInt(EnumTools::NameOf(key)); }
    float GetFloat(E key) const { return GetFloat(EnumTools::NameOf(key)); }
    virtual void AddInt(E key, int value) { SetData(key, std::to_string(GetInt(key) + value)); }
    virtual void AddFloat(E key, float value) { SetData(key, engine::NumberText(GetFloat(key) + value)); }

    bool LoadData(const std::string& jsonText) override {
        std::string why;
        auto members = engine::ReadFlatJson(jsonText, &why);
        if (!members) {
            engine::LogError(jsonText.empty() ? "LocalData Load Failed ， 传入的jsonText 为空"
                                              : MainKey() + ": damaged text: " + why);
            return false;
        }
        LastJsonText = jsonText;
        SetAll(*members);
        return true;
    }
    void CreateDefaultData() override { SetAll({}); }
    virtual std::string GetDefaultValue(E) const { return {}; }
    std::string GetDefaultValue(const std::string& key) const override {
        return GetDefaultValue(EnumTools::ConvertStringToEnum<E>(key));
    }
    std::vector<std::string> GetKeys() const override {
        std::vector<std::string> keys;
        for (E key : EnumTools::EnumConvertArray<E>()) keys.push_back(EnumTools::NameOf(key));
        return keys;
    }

    void RefreshEvent() override {
        for (E key : EnumTools::EnumConvertArray<E>()) eventOnValue.Raise(key, GetData(key));
    }
    void RefreshEvent(const std::function<void(E, std::string)>& method) {
        if (method)
            for (E key : EnumTools::EnumConvertArray<E>()) method(key, GetData(key));
    }

protected:
    void Forget() override {
        LocalDataBase::Forget();
        isBegun = false;
    }

private:
    static inline const bool isKnown =
        ByName<LocalDataBase>::Add(EnumTools::FullName<T>(), []() -> LocalDataBase& { return instance(); });
    void SetAll(const engine::FlatJson& members) {  // what is missing takes its default
        bool tells = std::exchange(isInit, false);
        for (E key : EnumTools::EnumConvertArray<E>()) {
            auto* stored = engine::Find(members, EnumTools::NameOf(key));
            SetData(key, stored ? *stored : GetDefaultValue(key));
        }
        isInit = tells;
        if (tells) RefreshEvent();
    }
    bool isBegun = false;  // its first load may ask for it again
};

}  // namespace QvTool
