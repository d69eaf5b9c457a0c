#include "scene_play/statistics_manager.h"

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "engine/time/clock.h"

void StatisticsManager::LogLaunchTime() { engine::LogInfo(fmt::format("{:.1f}", engine::now.real)); }

void StatisticsManager::OnQuit() {
    Data().GamePlayTime = Data().GamePlayTime + int(engine::now.scaled);
    Data().SaveData();
}

namespace GameFlow {

void ClickStatistics::HandlePointerDown(engine::PointerEvent&) {
    static constexpr auto counters =
        std::to_array({StatisticsData::AddTapCow, StatisticsData::AddTapPig, StatisticsData::AddTapFishGroup,
                       StatisticsData::AddTapBird, StatisticsData::AddTapFlyBug, StatisticsData::AddTapRabbit,
                       StatisticsData::AddTapHouseDoor, StatisticsData::AddTentDoor, StatisticsData::AddHedgehog,
                       StatisticsData::AddSquirrel, StatisticsData::AddHen, StatisticsData::AddRooster,
                       StatisticsData::AddDuck, StatisticsData::AddGoose, StatisticsData::AddFrog});
    counters.at(std::size_t(clickType))();
}

}  // namespace GameFlow

REGISTER(StatisticsManager)
REGISTER(GameFlow::ClickStatistics)
