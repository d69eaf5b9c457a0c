/*
 * Keeps the player's statistics: the time played, added when the game ends, and touches on animals
 * and doors, counted as they happen. Both go to StatisticsData, where each ClickType has its own
 * counter.
 */
#include "scene_play/statistics_manager.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/time/clock.h"

void StatisticsManager::LogLaunchTime() { engine::LogInfo(fmt::format("{:.1f}", engine::now.real)); }

/// Who ends the game in a room has spent the time all the same. What others store after that is still the room's.
void StatisticsManager::OnQuit() {
    bool isRoom = QvTool::LocalTools::UseRoomSlot(false);
    // The cast drops the fraction: 90.9 on the clock adds 90. Adding and saving both come before
    // the slot is given back, so they reach the same one.
    Data().GamePlayTime = Data().GamePlayTime + int(engine::now.scaled);
    Data().SaveData();
    QvTool::LocalTools::UseRoomSlot(isRoom);
}

namespace GameFlow {

void ClickStatistics::HandlePointerDown(engine::PointerEvent&) {
    using Type = ClickType;
    using Data = StatisticsData;
    // Built once, at the first touch. A new ClickType needs an entry here, since at() throws for a
    // missing key.
    static const std::map<Type, void (*)()> counters{
        {Type::Cow, Data::AddTapCow},
        {Type::Pig, Data::AddTapPig},
        {Type::FishGroup, Data::AddTapFishGroup},
        {Type::Bird, Data::AddTapBird},
        {Type::FlyBug, Data::AddTapFlyBug},
        {Type::Rabbit, Data::AddTapRabbit},
        {Type::HouseDoor, Data::AddTapHouseDoor},
        {Type::TentDoor, Data::AddTentDoor},
        {Type::Hedgehog, Data::AddHedgehog},
        {Type::Squirrel, Data::AddSquirrel},
        {Type::Hen, Data::AddHen},
        {Type::Rooster, Data::AddRooster},
        {Type::Duck, Data::AddDuck},
        {Type::Goose, Data::AddGoose},
        {Type::Frog, Data::AddFrog}};
    counters.at(clickType)();
}

}  // namespace GameFlow

REGISTER(StatisticsManager)
REGISTER(GameFlow::ClickStatistics)
