#pragma once
#include "engine/data/scenes.h"
#include "tool_core/scene/singleton.h"

namespace QvTool {

/// Brings content scenes and takes them away again. It lives in a scene of its own, which stays for the whole run.
class QvSceneManager : public Singleton_Dynamic<QvSceneManager> {
public:
    static constexpr const char* ownScene = "QvSceneManager";

    /// Beside what is loaded; the new scene becomes the active one. `progress` hears at once and in every frame how far
    /// it is. None, with an error line, for a scene that can't be loaded: `done` then runs inside the call, and the
    /// missing operation is what tells of the failure.
    std::shared_ptr<engine::SceneLoad> LoadSceneAdditiveAsync(const std::string& name, std::function<void()> done = {},
                                                              std::function<void(float)> progress = {});
    /// Its own scene stays; `done` is not called then.
    void UnloadSceneAsync(const std::string& name, std::function<void()> done = {});

    void Init() override;
    DESCRIBE(QvSceneManager, (Singleton_Dynamic<QvSceneManager>), ())
};

/// Puts another scene in place of everything that is loaded.
class LoadScene : public Component {
public:
    bool useSceneIndex = false;  ///< By `sceneIndex` instead of by name.
    std::string sceneName = "Game";
    int sceneIndex = 1;
    bool loadOnStart = true;
    float startDelayTime = 2;

    void DoLoad();
    void OnFirstFrame() override;
    DESCRIBE(LoadScene, (Component), (useSceneIndex, sceneName, sceneIndex, loadOnStart, startDelayTime, DoLoad))
};

}  // namespace QvTool
