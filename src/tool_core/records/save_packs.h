#pragma once
#include <string>
#include <vector>

#include "engine/data/assets.h"
#include "engine/object/component.h"
#include "engine/time/date.h"

namespace QvTool {

/// One record of a preset.
struct LocalDataClassInfo {
    std::string className, jsonText;
    void OverrideToDefault() const;  ///< Stores it in the slot that is in use.
};

/// One preset of a pack: the progress of a player who stands at that point.
struct LocalDataSlotInfo {
    std::string desc;
    int slot = 0;
    engine::Ticks ticks = 0;
    std::vector<LocalDataClassInfo> localClassInfo;

    engine::Date GetDateTime() const { return engine::Date::At(ticks); }
    std::string DateString() const;
    bool IsDefaultSlot() const { return slot == 0; }
    std::string SlotKey() const;
    std::string GetInfoText() const;
    bool IsSound() const;  ///< Whether all its texts can be read.
    void OverrideToDefault() const;
};

/// Holds a pack of presets: a text asset in zip text.
class LocalDataLoader : public Component {
public:
    bool loadOnStart = false;
    std::shared_ptr<engine::TextAsset> gzipAssets;

    const std::vector<LocalDataSlotInfo>& SlotInfo();  ///< Read on first use.
    void LoadAllData();
    std::string Unzip() const;
    void DoLoad();
    void OnFirstFrame() override;

protected:
    std::vector<LocalDataSlotInfo> infos;
    DESCRIBE(LocalDataLoader, (Component), (loadOnStart, gzipAssets, LoadAllData))
};

/// Puts a preset in place of all progress in the slot that is in use. False, and no change, if one of its texts is
/// damaged.
bool ApplyPreset(const LocalDataSlotInfo&);

/// The text of a pack, with one preset more: the present progress of the slot in use. One that is described alike is
/// replaced. A new pack begins as an empty text.
std::string AddPreset(const std::string& pack, const std::string& desc);

}  // namespace QvTool
