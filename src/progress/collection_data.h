#pragma once
#include "engine/object/object.h"
#include "tool_core/records/saved_fields.h"

BOOST_DEFINE_ENUM_CLASS(ED_CollectionData, DictOwnedItems, DictUsedItems, DictMark, DictCount, DictMission,
                        DictDiscardItems, DictPuzzleRandom, DictHint, HintViewIds, CameraPosX, CameraPosY, CameraZoom,
                        TipIndex, TipState)

BOOST_DEFINE_ENUM_CLASS(MissionState, Triggered, Finished, Failed)

/// What the player has done in the season that is being played: items, marks on things, counters, missions, hints.
/// An event tells the id and its new number, after the change.
class CollectionData : public QvTool::TypedRecord<CollectionData, ED_CollectionData> {
    using Key = ED_CollectionData;
    using Numbers = Parsed<QvTool::SavedMap<int>>;

public:
    // Items. An owned one stays listed when none is left.
    bool HasItem(std::string_view id) { return GetItemCount(id) > 0; }
    bool HasItemEvenItsEmpty(std::string_view id) { return DictOwnedItems->Has(id); }
    int GetItemCount(std::string_view id) { return DictOwnedItems->Get(id); }
    int GetUseItemCount(std::string_view id) { return DictUsedItems->Get(id); }
    int GetDiscardItemCount(std::string_view id) { return DictDiscardItems->Get(id); }
    int GetTotleNumberOfItemCollected(std::string_view id) {  ///< Owned, used and discarded ones.
        return GetItemCount(id) + GetUseItemCount(id) + GetDiscardItemCount(id);
    }
    void AddItem(const std::string& id);
    void UseItem(const std::string& id);
    void ForceUseItem(const std::string& id);  ///< Also without owning one.
    void UseStaticItem(const std::string& id) { ForceUseItem(id); }
    void ClearItem(const std::string& id, bool countsAsDiscarded = true);  ///< All owned ones go.
    void AddDiscardItem(const std::string& id, int count);
    void RecoveUsedItem(const std::string& itemId, const std::string& markId);  ///< Undoes one use.
    StaticEvent<std::string, int> eventOnCollected;  ///< With the total that was ever collected.
    StaticEvent<std::string, int> eventOnUseItem;

    // Marks. Nothing counts as marked: where no mark is asked for, nothing is missing.
    void MarkItem(const std::string& markId, int addCount);
    void MarkGameObject(Ref<Object>);
    void UnMarkItem(const std::string& markId);
    bool IsMarkedItem(std::string_view markId) { return markId.empty() || DictMark->Has(markId); }
    int GetMarkCount(std::string_view markId) { return DictMark->Get(markId); }
    int GetMarkCount(Ref<Object> object) { return GetMarkCount(GetMarkId(object)); }
    int GetMarkIdIndex(std::string_view markId) { return DictMark->IndexOf(markId); }
    std::string GetMarkId(Ref<Object>) const;
    StaticEvent<std::string, int> eventOnMarkItem;

    // Counters.
    void SetCount(const std::string& key, int count);
    int GetCount(std::string_view key) { return DictCount->Get(key); }
    StaticEvent<std::string, int> eventOnCount;

    // Missions.
    void SetMissionState(const std::string& id, MissionState);
    void TriggerMission(const std::string& id);  ///< Never takes a later state back.
    void FinishMission(const std::string& id) { SetMissionState(id, MissionState::Finished); }
    void FailMission(const std::string& id) { SetMissionState(id, MissionState::Failed); }
    bool IsTriggerMission(std::string_view id) { return DictMission->Has(id); }  ///< Whatever became of it.
    bool IsFinishedMission(std::string_view id) { return GetMissionState(id) == MissionState::Finished; }
    bool IsFailedMission(std::string_view id) { return GetMissionState(id) == MissionState::Failed; }
    std::optional<MissionState> GetMissionState(std::string_view id);
    bool IsFinishedPrelog();  ///< The current season's opening.
    StaticEvent<std::string, int> eventOnMission;

    // Hints.
    int GetHintCount(std::string_view hintId) { return DictHint->Get(hintId); }  ///< How many lines are revealed.
    void SetHint(const std::string& hintId, int count) { DictHint->Set(hintId, count); }
    bool AddViewHint(const std::string& hintId) { return HintViewIds->AddOnce(hintId); }  ///< False: seen before.
    int HintViewCount() { return int(HintViewIds->size()); }

    /// The numbers below `count` in random order: the same one for a layout until the record is cleared.
    std::vector<int> GetPuzzleIndexs(const std::string& id, int count);

    std::string GetDefaultValue(Key) const override;

    Numbers DictOwnedItems{*this, Key::DictOwnedItems}, DictUsedItems{*this, Key::DictUsedItems},
        DictMark{*this, Key::DictMark}, DictCount{*this, Key::DictCount}, DictMission{*this, Key::DictMission},
        DictDiscardItems{*this, Key::DictDiscardItems}, DictHint{*this, Key::DictHint};
    Parsed<QvTool::SavedMap<std::string>> DictPuzzleRandom{*this, Key::DictPuzzleRandom};
    Parsed<QvTool::SavedList> HintViewIds{*this, Key::HintViewIds};

    // A copy of what FlowData holds of the season, for snapshots and presets.
    Field<float> CameraPosX{*this, Key::CameraPosX}, CameraPosY{*this, Key::CameraPosY},
        CameraZoom{*this, Key::CameraZoom};                                     ///< -1: none.
    Field<int> TipIndex{*this, Key::TipIndex}, TipState{*this, Key::TipState};  ///< -2 and -1: none.
};
extern template class QvTool::LocalData<CollectionData, ED_CollectionData>;
extern template class QvTool::TypedRecord<CollectionData, ED_CollectionData>;

inline CollectionData& Collection() { return CollectionData::instance(); }
