#pragma once
#include "progress/statistics_data.h"
#include "scene_play/pointer_objects.h"
#include "tool_core/scene/singleton.h"

/// Adds up the time that the player spends in the game.
class StatisticsManager : public Singleton_Dynamic<StatisticsManager> {
public:
    static StatisticsData& Data() { return StatisticsData::instance(); }
    static void LogLaunchTime();  ///< How long the game has been open.

    bool IsDontDestroy() override { return true; }
    void OnQuit() override;
    DESCRIBE(StatisticsManager, (Singleton_Dynamic<StatisticsManager>), ())
};

namespace GameFlow {

/// Counts how often its animal or door is touched.
class ClickStatistics : public InputBase, public engine::PointerDownHandler {
public:
    enum class ClickType {
        Cow,
        Pig,
        FishGroup,
        Bird,
        FlyBug,
        Rabbit,
        HouseDoor,
        TentDoor,
        Hedgehog,
        Squirrel,
        Hen,
        Rooster,
        Duck,
        Goose,
        Frog
    };
    BOOST_DESCRIBE_NESTED_ENUM(ClickType, Cow, Pig, FishGroup, Bird, FlyBug, Rabbit, HouseDoor, TentDoor, Hedgehog,
                               Squirrel, Hen, Rooster, Duck, Goose, Frog)

    ClickType clickType = ClickType::Cow;
    void HandlePointerDown(engine::PointerEvent&) override;
    DESCRIBE(ClickStatistics, (InputBase), (clickType))
};

}  // namespace GameFlow
