/*
 * Ties two kinds of spring scenery to the game's marks and counts. FireWood reacts to marks as
 * they are set, while Sapling hands keys built from its own number to the flow and the tap
 * counter, then switches both on. Its marks and counts move the flow on.
 */
#include "scenery/spring_growth.h"

#include "engine/names/register.h"

namespace Spring {

void FireWood::OnFirstFrame() {
    CollectionData::instance().eventOnMarkItem.Add(*this,
                                                   [this](const std::string& name, int count) { OnMark(name, count); });
}
void FireWood::OnMark(const std::string& name, int) {
    auto isMarked = [](auto& id) { return CollectionData::instance().IsMarkedItem(id); };
    // Marks outside the list are dropped first, so an unrelated mark can't use the item once the
    // list is complete.
    if (!std::ranges::count(listIds, name) || !std::ranges::all_of(listIds, isMarked)) return;
    GameFlow::ItemManager::instance()->UseItem(iteminfo, true);
}

void Sapling::OnFirstFrame() {
    if (!fsm) fsm = object().Get<engine::Machine>();
    greenPowerTrigger->eventOnClick.Add(*this, [this] { OnClickGreenPower(); });

    auto& steps = flow_Behaviour->behaviours;
    // With number 3, the key is "Sapling3", the mark "SaplingFinish_3", and 3 taps are needed. All
    // this is set before the flow is enabled, so that it never starts on other keys.
    flow_Behaviour->GetPrecondition().countNum = saplingClickNum;
    steps.at(0).conditionInfo.countKey = steps.at(1).conditionInfo.countKey = clickKey();
    steps.at(2).conditionInfo.markId = markId();
    flow_Behaviour->SetEnabled(true);

    saplingClickTarget->SetKey(clickKey());
    saplingClickTarget->GetPrecondition().countNum = saplingClickNum;
    saplingClickTarget->SetEnabled(true);
}

void Sapling::AddLeafPowerCount() {
    GameFlow::ItemManager::MarkItem(markId());
    CountItem::AddCount(addCountOnGPFly, *this);
}

REGISTER(Spring::FireWood)
REGISTER(Spring::Sapling)

}  // namespace Spring
