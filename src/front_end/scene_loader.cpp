#include "front_end/scene_loader.h"

#include "engine/data/assets.h"
#include "engine/data/scenes.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "progress/flow_data.h"
#include "tool_core/tables/global_params.h"

using engine::world;

REGISTER(LoadingManager)

static const bool resets = engine::AtReset([] { Journey::CurSceneIsSeason = false; });
static const bool answers =
    (Journey::GoTo = [](const std::string& nameKey) { LoadingManager::instance()->SyncLoadScene(nameKey); });

static void Log(const char* line) {
    if (GlobalParams::GetInt("LoadingManagerLog") != 0) engine::LogInfo(line);
}

void LoadingManager::SyncLoadScene(Season season) { Travel(engine::EnumName(season), season); }
void LoadingManager::SyncLoadScene(const std::string& nameKey) { Travel(nameKey, {}); }

void LoadingManager::Travel(const std::string& nameKey, std::optional<Season> season) {
    if (isLoading) return Log("LoadingManager 当前正在加载中，不允许重复加载");
    auto name = GlobalParams::GetString(nameKey);
    // Read before the old scene goes: else the player would stand in the dark.
    if (!engine::SceneIsSound(name)) return engine::LogError("there is no scene for " + nameKey);
    Log("Loading - 开始场景异步加载");
    isLoading = true;
    CurSceneIsSeason = season.has_value();
    if (season) FlowData::CurSeason = *season;
    engine::UnloadScene(world.ActiveScene().name, [this, name] {
        onSyncLoadStart.Raise();
        engine::LoadScene(name, engine::LoadMode::Single)->completed.Add(*this, [this] {
            isLoading = false;
            engine::ReleaseUnusedAssets();  // what only the old scene showed and played
            onSceneLoadDone.Raise();
        });
    });
}
