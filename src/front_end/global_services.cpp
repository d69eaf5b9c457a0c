#include <boost/describe/enum_from_string.hpp>

#include "engine/data/scenes.h"
#include "engine/reset.h"
#include "engine/time/launch.h"
#include "front_end/achievement_cards.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/input_mode.h"
#include "progress/puzzle_data.h"
#include "progress/save_coordinator.h"
#include "progress/season.h"
#include "scene_play/statistics_manager.h"
#include "tool_core/records/saved_record.h"
#include "tool_core/scene/scene_manager.h"
#include "tool_core/time/game_clock.h"
#include "ui/game_time_text.h"

static const bool UNNAMED = engine::AtReset([] {
    DynamicManager::IsLoadedGlobal = false;
    DynamicManager::loadSteps.clear();
});

/// In rooms, where things are tried out, a single tap may replace all progress. So they have their own.
static void KeepRoomsApart() {
    engine::sceneOpens.Add({}, [](engine::Scene& scene, engine::LoadMode mode) {
        Season season;
        bool isSeason = boost::describe::enum_from_string(scene.name.c_str(), season);
        bool isPlayers = isSeason || scene.name == "Boot" || scene.name == "MainMenu";
        // Only the loader brings the player's scenes beside others; a room that comes so belongs to where it is.
        if (isPlayers || mode == engine::LoadMode::Single) QvTool::LocalTools::UseRoomSlot(!isPlayers);
    });
}

static engine::Wait Frames(int count) {
    return engine::Until([end = engine::now.frame + std::uint64_t(count)] { return engine::now.frame >= end; });
}

static Routine Load(std::function<void()> done) {
    GameInput::GamePlayInput::Load();
    GameInput::GameInputManager::Load();
    co_await Frames(1);
    PuzzleData::instance().CheckReset();
    co_await Frames(1);
    QvTool::QvSceneManager::Load();
    co_await Frames(1);

    // Each is read out before it comes. One is only a name: the input is here by now.
    static const std::pair<const char*, void (*)()> services[] = {
        {"QvTime", [] { QvTime::Load(); }},
        {"Achievement Load", [] {
             QvSystem::AchievementManager::Load();
             QvSystem::AchievementManager::AutoSave = false;
             QvSystem::UIAchievementPopCtrl::Load();
         }},
        {"Game Input Manager", nullptr},
        {"Loading Manager", [] { StatisticsManager::Load(); }},
        {"Cursor Manager", [] {
             if (!QvTool::CursorManager::IsTouchPlatform()) QvTool::CursorManager::instance();
         }}};
    for (auto& [label, load] : services) {
        DynamicManager::DoEvent(label);
        co_await Frames(2);
        if (load) load();
        co_await Frames(1);
    }
    DynamicManager::DoEvent("Done!");
    co_await Frames(1);
    DynamicManager::IsLoadedGlobal = true;
    if (done) done();
}

void DynamicManager::LoadGlobal(std::function<void()> done) {
    if (IsLoadedGlobal) return;
    KeepRoomsApart();
    engine::Launch(Load(std::move(done)));
}

void DynamicManager::DoEvent(const std::string& label) {
    loadSteps.push_back(label + QvTool::TextGameTime::RealTimeSecond());
    eventOnLoad.Raise(loadSteps.back());
}
