#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/object/world.h"
#include "engine/time/event.h"

namespace engine {

enum class LoadMode { Single, Additive };

/// A scene on its way. Its file is read beside the running game; it goes live at the start of a frame.
class SceneLoad {
public:
    bool allowActivation = true;  ///< While false, progress stops at 0.9 and the scene waits, complete but not live.
    Event<> completed;

    float Progress() const { return progress; }
    bool Done() const { return progress == 1; }
    /// Done, but nothing was loaded: its file was damaged, or somebody destroyed the scene while it waited.
    bool Failed() const { return failed; }

protected:
    float progress = 0;
    bool failed = false;
};

/// Reads content/scenes/NAME.scene.json. None, with an error line, if there is no such scene.
/// A single load destroys every other scene first; only objects kept for ever survive it.
std::shared_ptr<SceneLoad> LoadScene(std::string_view name, LoadMode);

/// Calls back after one frame, even if no such scene is loaded.
void UnloadScene(std::string_view name, std::function<void()> done = {});

bool SceneExists(std::string_view name);
bool SceneIsSound(std::string_view name);  ///< Reads its file; an error line tells where that is damaged.
std::string SceneAt(int index);            ///< Its name by the lines of content/scenes/order.txt; the first is 0.

/// Raised when a scene is about to go live: those that it replaces are gone, its own hooks have not run.
inline StaticEvent<Scene&, LoadMode> sceneOpens;

/// Raised when a scene has gone live: its create and enable hooks have run, its first frame has not.
inline StaticEvent<Scene&, LoadMode> sceneLoaded;

/// Makes loaded scenes live.
void ActivateLoadedScenes();

/// Builds the objects of a scene text, all references resolved, without running any hook if the scene isn't live yet.
/// The name stands in complaints.
bool ReadObjects(const std::string& name, std::string_view text, Scene& into);

}  // namespace engine
