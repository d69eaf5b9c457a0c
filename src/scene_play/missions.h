#pragma once
#include "scene_play/item_manager.h"

/// A thing that remembers how often it was tapped, up to its count.
class Flow_Mark : public InputBase {
public:
    std::string markId;
    int markCount = 1;
    int CurMarkCount() const { return CollectionData::instance().GetMarkCount(markId); }
    bool IsFinished() const { return CurMarkCount() >= markCount; }
    void Mark();
    void InternalMark() { Mark(); }
    void OnPointerClick() override { Mark(); }
    DESCRIBE(Flow_Mark, (InputBase), (markId, markCount, InternalMark))
};

/// For events and clips of the scene: a wish is fulfilled.
class Flow_FinishMission : public Component {
public:
    std::string missionId;
    void FinishMission();
    void OnFirstFrame() override;
    DESCRIBE(Flow_FinishMission, (Component), (missionId, FinishMission))
};

/// The same: somebody has told what they wish for.
class Flow_TriggerMission : public Component {
public:
    std::string missionId;
    void TriggerMission();
    void OnFirstFrame() override;
    DESCRIBE(Flow_TriggerMission, (Component), (missionId, TriggerMission))
};

namespace GameFlow {

/// A mark as a field of other things.
struct MarkSturct {
    std::string id;
    bool IsMark() const { return CollectionData::instance().IsMarkedItem(id); }
    int MarkCount() const { return CollectionData::instance().GetMarkCount(id); }
    void Mark() const {
        if (!id.empty()) ItemManager::MarkItem(id);
    }
};
BOOST_DESCRIBE_STRUCT(MarkSturct, (), (id))

/// Where all of the scene changes a mission: true if it was news.
bool FinishMission(const std::string& id);
bool TriggerMission(const std::string& id);

}  // namespace GameFlow
