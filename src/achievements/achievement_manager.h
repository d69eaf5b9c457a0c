#pragma once
#include "achievements/achievement_data.h"
#include "achievements/achievement_info.h"
#include "tool_core/scene/singleton.h"
#include "tool_core/tables/log_switch.h"

namespace QvSystem {

/// Keeps the player's achievements for the whole run. Whatever is reached is stored at once.
class AchievementManager : public Singleton_Dynamic<AchievementManager> {
public:
    using Infos = std::vector<std::unique_ptr<AchievementInfo>>;
    static inline StaticEvent<AchievementInfo&> onAchievementFinish;
    static inline bool AutoSave = true;  ///< Changes are stored in the next frame. In the game DynamicManager does it.

    bool needSave = false;
    void SetDirty() { needSave = true; }
    void SaveData();
    void ResetData();  ///< The player begins them all anew; on which day each was reached stays known.
    void Reload();     ///< Takes over what the record holds by now; without an entry one begins anew. Nobody is told.

    void AddNewAchievement(std::unique_ptr<AchievementInfo>);
    AchievementInfo* GetAchievement(std::string_view id) const;  ///< None where there is none.
    void AddProgress(std::string_view id);
    bool IsFinishedAch(std::string_view id) const;
    bool IsFinishedGroup(int group, const AchievementInfo* except) const;
    int CountGroup(int group, const AchievementInfo& except) const;

    static const Infos* GetInfos() { return HasInstance() ? &instance()->curAchievementInfos : nullptr; }
    static constexpr LogSwitch Log{"AchievementLog"};

    void Init() override;
    bool IsDontDestroy() override { return true; }
    void OnUpdate() override;

private:
    void LoadData();
    void OnAchievementFinished(AchievementInfo&);
    Infos curAchievementInfos;  // those that progress held first, in its order
    DESCRIBE(AchievementManager, (Singleton_Dynamic<AchievementManager>), ())
};

}  // namespace QvSystem
