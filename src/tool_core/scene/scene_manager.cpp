/*
 * Loads content scenes beside the loaded ones or in place of them, and unloads them by name.
 * Waiting is left to routines started on the component: one polls an additive load frame by frame,
 * the other holds back a replacing load for some seconds. The manager moves its object into a
 * scene of its own as it is set up, and the unload call refuses that scene's name.
 */
#include "tool_core/scene/scene_manager.h"

#include "engine/data/log.h"
#include "engine/names/register.h"

using engine::LoadMode, engine::world;

namespace QvTool {

void QvSceneManager::Init() {
    world.MoveTo(world.NewScene(ownScene), object());
    // Before its own hooks run: what they make belongs to it.
    engine::sceneOpens.Add(*this, [](engine::Scene& scene, LoadMode mode) {
        if (mode == LoadMode::Additive) world.SetActiveScene(scene);
    });
}

std::shared_ptr<engine::SceneLoad> QvSceneManager::LoadSceneAdditiveAsync(const std::string& name,
                                                                          std::function<void()> done,
                                                                          std::function<void(float)> progress) {
    auto load = engine::LoadScene(name, LoadMode::Additive);
    // The load and both callbacks are copied into the routine, because it goes on after this call
    // has returned.
    Start([=]() -> Routine {
        while (load && !load->Done()) {
            if (progress) progress(load->Progress());
            co_await NextFrame();
        }
        // Progress is no longer reported once the load is done, so the last value it heard may lie
        // below the full one.
        if (done) done();
    });
    return load;
}

void QvSceneManager::UnloadSceneAsync(const std::string& name, std::function<void()> done) {
    if (name == ownScene) return engine::LogError("You can't unload QvSceneManager!!");
    engine::UnloadScene(name, std::move(done));
}

void LoadScene::DoLoad() {
    engine::LoadScene(useSceneIndex ? engine::SceneAt(sceneIndex) : sceneName, LoadMode::Single);
}
void LoadScene::OnFirstFrame() {
    if (!loadOnStart) return;
    Start([this]() -> Routine {
        co_await Seconds(startDelayTime);
        DoLoad();
    });
}

REGISTER(QvTool::QvSceneManager)
REGISTER(QvTool::LoadScene)

}  // namespace QvTool
