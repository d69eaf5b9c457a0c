/*
 * Sends a name that is both a Season and an existing scene to LoadingManager, any other straight
 * to LoadScene.
 */
#include "app/open_scene.h"

#include "engine/data/scenes.h"
#include "front_end/scene_loader.h"

bool OpenScene(const std::string& name) {
    Season season;
    if (!boost::describe::enum_from_string(name.c_str(), season) || !engine::SceneExists(name))
        return bool(engine::LoadScene(name, engine::LoadMode::Single));
    LoadingManager::instance()->SyncLoadScene(season);
    return true;
}
