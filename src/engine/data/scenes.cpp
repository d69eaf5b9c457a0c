/*
 * Brings scene files into the running world in stages. LoadScene only queues a load; on the
 * worker, its file is parsed and searched for names, so that pictures can be prepared ahead.
 * ActivateLoadedScenes has to be called repeatedly: it builds what has been read and, once
 * allowed, makes it live. UnloadScene notes the pictures in use, and the next load of that name
 * adds them to its own.
 */
#include "engine/data/scenes.h"

#include <fmt/format.h>

#include <sstream>

#include "engine/data/assets.h"
#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/data/reader.h"
#include "engine/data/worker.h"
#include "engine/render/sprite.h"
#include "engine/time/launch.h"

namespace engine {

// scene_file.cpp
void BuildObjects(const std::string& path, const Json& root, Scene& into);
std::string TemplatePath(const std::string& name);
// sprite.cpp
std::set<std::string> PicturesInUse();

static std::string PathOf(std::string_view name) { return fmt::format("scenes/{}.scene.json", name); }

/// The pictures that each scene had when it was left. They are ready when it comes again, whoever brought them.
static std::map<std::string, std::set<std::string>, std::less<>> hadPictures;

/// A load from the call that asked for it until its scene is live.
struct Loading : SceneLoad {
    std::string name;
    LoadMode mode;
    std::shared_ptr<const Json> root;
    std::set<std::string> had;
    std::unique_ptr<PicturesAhead> pictures;
    Ref<Scene> scene;
    bool isRead = false;

    // Copies the set on the caller's side, so the worker needs no access to the shared map. `name`
    // must stay declared before `had`, as members are initialised in that order.
    Loading(std::string_view n, LoadMode m) : name(n), mode(m), had(hadPictures[name]) {}

    /// On the worker. A damaged file leaves no root.
    void Read() {
        auto file = ReadJson(PathOf(name));
        std::set<std::string> names;
        if (file) FindNames(*file, names);
        names.merge(had);
        pictures = std::make_unique<PicturesAhead>(names);
        root = std::move(file);
    }
    void Build() {
        scene = world.NewScene(name, false);
        scene->isContent = true;
        pictures->Use();
        BuildObjects(PathOf(name), *root, *scene);
        pictures.reset();
        progress = 0.9f;
    }
    void GoLive() {
        failed = !scene;
        if (scene) {
            if (mode == LoadMode::Single) DestroyOthers(*scene);
            sceneOpens.Raise(*scene, mode);
            world.SetLive(*scene);
        }
        // Comes before the events, so that their handlers already find Done() true.
        progress = 1;
        if (scene) sceneLoaded.Raise(*scene, mode);
        completed.Raise();
    }

private:
    /// All that a file names and what stands in the files that it names: templates, assets, other parts of the scene.
    static void FindNames(const Json& json, std::set<std::string>& found) {
        for (auto& value : json) {
            if (value.is_structured()) FindNames(value, found);
            if (!value.is_string()) continue;
            auto& text = value.get_ref<const std::string&>();
            // Without a slash a text isn't followed, such as "villager". One found before is
            // skipped, which ends the recursion where files name each other. "spring/plants#Reeds"
            // and "spring/plants#Moss" both lead to spring/plants.template.json, which is read
            // once.
            if (text.find('/') == text.npos || !found.insert(text).second) continue;
            for (auto& path : {TemplatePath(text), text + ".asset.json", text + ".scene.json"})
                if (ContentExists(path) && found.insert(path).second)
                    if (auto file = ReadJson(path)) FindNames(*file, found);
        }
    }
    static void DestroyOthers(Scene& kept) {
        std::vector<Scene*> others;
        for (auto& scene : world.Scenes())
            if (scene->live && scene.get() != &kept && !scene->survives) others.push_back(scene.get());
        for (auto* scene : others) world.DestroyScene(*scene);
        world.SetActiveScene(kept);
    }
};
static std::vector<std::shared_ptr<Loading>> loading;

static const bool UNNAMED = AtReset([] { loading.clear(), hadPictures.clear(); });

bool SceneExists(std::string_view name) { return !name.empty() && ContentExists(PathOf(name)); }

bool SceneIsSound(std::string_view name) {
    auto root = SceneExists(name) ? ReadJson(PathOf(name)) : nullptr;
    return root && root->is_array();
}

std::string SceneAt(int index) {
    std::istringstream order(ReadContent("scenes/order.txt").value_or(""));
    std::string name;
    for (int line = 0; std::getline(order, name); line++)
        if (line == index) return name;
    return {};
}

std::shared_ptr<SceneLoad> LoadScene(std::string_view name, LoadMode mode) {
    if (!SceneExists(name)) return LogError(fmt::format("there is no scene \"{}\"", name)), nullptr;
    auto load = loading.emplace_back(std::make_shared<Loading>(name, mode));
    // The second function sets isRead, not Read itself: until then ActivateLoadedScenes keeps away
    // from the members that Read fills.
    OnWorker([load] { load->Read(); }, [load] { load->isRead = true; });
    return load;
}

void ActivateLoadedScenes() {
    // Walks a copy, because handlers that GoLive calls may load another scene and so change the
    // list; that one waits for the next call. The copy also keeps a load alive after its erasure.
    for (auto& load : std::vector(loading)) {
        if (!load->isRead) continue;
        if (load->root && !load->scene.Given()) load->Build();
        // A load without a root has nothing to wait for: it fails at once, even while
        // allowActivation is false.
        if (load->root && !load->allowActivation) continue;
        std::erase(loading, load);
        load->GoLive();
    }
}

void UnloadScene(std::string_view name, std::function<void()> done) {
    if (auto* scene = world.FindScene(name); scene && scene->live) {
        hadPictures.insert_or_assign(std::string(name), PicturesInUse());
        world.DestroyScene(*scene);
    }
    // The callback is a parameter, not a capture: the coroutine keeps its parameters across the
    // wait, while the lambda object with its captures is gone after this statement.
    Launch([](std::function<void()> call) -> Routine {
        co_await NextFrame();
        if (call) call();
    }(std::move(done)));
}

}  // namespace engine
