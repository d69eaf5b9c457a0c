/*
 * Keeps the season's progress as saved maps from ids to numbers and tells listeners about changes.
 * Most changes go through Add or Set first and raise their event afterwards, so a listener that
 * asks the record back finds the new number. An item moves between the owned, used and discarded
 * counts, whose sum is the total ever collected. Random puzzle orders are stored as text and read
 * back from it.
 */
#include "progress/collection_data.h"

#include <fmt/ranges.h>

#include <sstream>

#include "engine/data/random.h"
#include "engine/maths/numbers.h"
#include "progress/flow_data.h"
#include "progress/unique_id.h"

// The header declares these instantiations extern, so their code has to be made here.
template class QvTool::LocalData<CollectionData, ED_CollectionData>;
template class QvTool::TypedRecord<CollectionData, ED_CollectionData>;

// Returns the new count for the callers to pass on. There is no lower limit: a negative step may
// take a count below zero.
static int Add(QvTool::SavedMap<int>& counts, const std::string& id, int more) {
    int count = counts.Get(id) + more;
    counts.Set(id, count);
    return count;
}

// ---- items ----------------------------------------------------------------------------------------------------------

void CollectionData::AddItem(const std::string& id) {
    if (id.empty()) return engine::LogError("id is null");
    Add(*DictOwnedItems, id, 1);
    // The total is read after the count has gone up: with 1 now owned, 2 used and 1 discarded,
    // listeners get 4.
    eventOnCollected.Raise(id, GetTotleNumberOfItemCollected(id));
}

// Moves one from owned to used, which leaves the total as it was. The event comes from
// ForceUseItem, with the used count.
void CollectionData::UseItem(const std::string& id) {
    if (!HasItem(id)) return engine::LogError("Don't have item :" + id);
    Add(*DictOwnedItems, id, -1);
    ForceUseItem(id);
}

void CollectionData::ForceUseItem(const std::string& id) { eventOnUseItem.Raise(id, Add(*DictUsedItems, id, 1)); }

void CollectionData::ClearItem(const std::string& id, bool countsAsDiscarded) {
    if (!HasItem(id)) return;
    // Must read the owned count before it is set to 0. With 3 owned and 2 used the total stays 5;
    // without discarding it drops to 2.
    if (countsAsDiscarded) AddDiscardItem(id, GetItemCount(id));
    DictOwnedItems->Set(id, 0);
}

void CollectionData::AddDiscardItem(const std::string& id, int count) { Add(*DictDiscardItems, id, count); }

void CollectionData::RecoveUsedItem(const std::string& itemId, const std::string& markId) {
    // The mark goes even if the item turns out never to have been used.
    if (!markId.empty()) UnMarkItem(markId);
    if (!DictUsedItems->Has(itemId)) return;
    // An entry that reaches 0 is removed, so the check above stops a second undo from handing out
    // another item.
    if (Add(*DictUsedItems, itemId, -1) == 0) DictUsedItems->Remove(itemId);
    AddItem(itemId);
}

// ---- marks and counters ---------------------------------------------------------------------------------------------

void CollectionData::MarkItem(const std::string& markId, int addCount) {
    // IsMarkedItem asks for the entry and not for its number, so a negative addCount doesn't
    // unmark; UnMarkItem does.
    if (markId.empty()) return engine::LogError("mark id is null");
    eventOnMarkItem.Raise(markId, Add(*DictMark, markId, addCount));
}
void CollectionData::MarkGameObject(Ref<Object> object) {
    if (object) MarkItem(GetMarkId(object), 1);
}
void CollectionData::UnMarkItem(const std::string& markId) {
    if (markId.empty()) return engine::LogError("mark id is null");
    if (!DictMark->Has(markId)) return engine::LogError("UnMark item id but id is dont found :" + markId);
    // Drops the whole entry, whatever its count; listeners therefore get 0.
    DictMark->Remove(markId);
    eventOnMarkItem.Raise(markId, 0);
}
std::string CollectionData::GetMarkId(Ref<Object> object) const { return UniqueId::GetUniqueID(object); }

void CollectionData::SetCount(const std::string& key, int count) {
    if (key.empty()) return engine::LogError("key id is null");
    DictCount->Set(key, count);
    eventOnCount.Raise(key, count);
}

// ---- missions -------------------------------------------------------------------------------------------------------

void CollectionData::SetMissionState(const std::string& id, MissionState state) {
    DictMission->Set(id, int(state));
    eventOnMission.Raise(id, int(state));
}
void CollectionData::TriggerMission(const std::string& id) {
    if (!IsTriggerMission(id)) SetMissionState(id, MissionState::Triggered);
}
// Triggered is stored as 0, so only Has can tell it from a mission that was never begun. The empty
// result equals no state, which makes IsFinishedMission and IsFailedMission false.
std::optional<MissionState> CollectionData::GetMissionState(std::string_view id) {
    if (!DictMission->Has(id)) return {};
    return MissionState(DictMission->Get(id));
}
bool CollectionData::IsFinishedPrelog() {
    switch (FlowData::CurSeason) {
        case Season::Spring:
            return IsFinishedMission("S_Prelog");
        case Season::Summer:
            return IsFinishedMission("M_Prelog");
        case Season::Fall:
            return IsFinishedMission("F_Prelog");
        case Season::Winter:
            return IsFinishedMission("W_Prelog");
    }
    return false;
}

// ---- random layouts, defaults ---------------------------------------------------------------------------------------

std::vector<int> CollectionData::GetPuzzleIndexs(const std::string& id, int count) {
    std::vector<int> order;
    // A stored order wins, and count is then ignored.
    if (DictPuzzleRandom->Has(id)) {
        std::istringstream stored(DictPuzzleRandom->Get(id));
        for (std::string piece; std::getline(stored, piece, '_');)
            order.push_back(engine::ParseNumber<int>(piece).value_or(0));
        return order;
    }
    // Puts each number at a random place among those before it. With count 3 and draws of 0, 0 and
    // 1 the order grows from 0 to 1, 0 and then 1, 2, 0, stored as "1_2_0".
    for (int i = 0; i < count; i++) order.insert(order.begin() + engine::random.Range(0, i + 1), i);
    DictPuzzleRandom->Set(id, fmt::format("{}", fmt::join(order, "_")));
    return order;
}

std::string CollectionData::GetDefaultValue(Key key) const {
    // FlowData takes these values to mean that the season has no copy of its own, so they must
    // match its tests. TipIndex needs -2 because -1 is already the preface.
    switch (key) {
        case Key::CameraPosX:
        case Key::CameraPosY:
            return "0";
        case Key::CameraZoom:
        case Key::TipState:
            return "-1";
        case Key::TipIndex:
            return "-2";
        default:
            return "";
    }
}
