#pragma once
#include "engine/object/component.h"
#include "tool_core/records/saved_fields.h"

namespace QvSystem {

BOOST_DEFINE_ENUM_CLASS(ED_AchievementData, ListActievement, SpHidden, SuHidden, AuHidden, WiHidden, SpSide, SuSide,
                        AuSide, WiSide)

/// What the player has achieved, and what of each season's hidden things and side stories he has found in any game.
class AchievementData : public QvTool::TypedRecord<AchievementData, ED_AchievementData> {
    using Key = ED_AchievementData;
    using List = Parsed<QvTool::SavedList>;

public:
    // Each adds to the season being played, once, and returns how many of them it has by now.
    int AddHiddenState(const std::string& itemId);
    int AddSideState(const std::string& missionId);

    void OnSaveData() override;
    using TypedRecord::RefreshEvent;
    void RefreshEvent() override;

    List ListActievement{*this, Key::ListActievement};  ///< By achievement: "MainQuestS|0|1|638179344000000000".
    List SpHidden{*this, Key::SpHidden}, SuHidden{*this, Key::SuHidden}, AuHidden{*this, Key::AuHidden},
        WiHidden{*this, Key::WiHidden};
    List SpSide{*this, Key::SpSide}, SuSide{*this, Key::SuSide}, AuSide{*this, Key::AuSide}, WiSide{*this, Key::WiSide};

private:
    int Add(std::array<List*, 4> seasons, const std::string& id);
};

}  // namespace QvSystem
extern template class QvTool::LocalData<QvSystem::AchievementData, QvSystem::ED_AchievementData>;
extern template class QvTool::TypedRecord<QvSystem::AchievementData, QvSystem::ED_AchievementData>;
