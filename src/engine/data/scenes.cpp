#include "engine/data/scenes.h"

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

static std::string PathOf(std::string_view name) { return fmt::format("scenes/{}.scene.json", name); }

/// A load from the call that asked for it until its scene is live.
struct Loading : SceneLoad {
    std::string name;
    LoadMode mode;
    std::shared_ptr<const Json> root;
    std::unique_ptr<PicturesAhead> pictures;
    Ref<Scene> scene;
    bool isRead = false;

    Loading(std::string_view n, LoadMode m) : name(n), mode(m) {}

    /// On the worker. A damaged file leaves no root.
    void Read() {
        auto file = ReadJson(PathOf(name));
        std::set<std::string> sprites, templates;
        if (file) FindSprites(*file, sprites, templates);
        pictures = std::make_unique<PicturesAhead>(sprites);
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
        progress = 1;
        if (scene) sceneLoaded.Raise(*scene, mode);
        completed.Raise();
    }

private:
    /// Also in the templates that its objects start from.
    static void FindSprites(const Json& json, std::set<std::string>& found, std::set<std::string>& templates) {
        if (!json.is_structured()) return;
        for (auto& [key, value] : json.items()) {
            auto text = value.is_string() ? value.get<std::string>() : "";
            if (key == "sprite" && !text.empty()) found.insert(text);
            if (key == "from" && TemplateExists(text) && templates.insert(TemplatePath(text)).second)
                if (auto file = ReadJson(TemplatePath(text))) FindSprites(*file, found, templates);
            FindSprites(value, found, templates);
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

static const bool resets = AtReset([] { loading.clear(); });

bool SceneExists(std::string_view name) {
    return !name.empty() && std::filesystem::is_regular_file(contentFolder / PathOf(name));
}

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
    OnWorker([load] { load->Read(); }, [load] { load->isRead = true; });
    return load;
}

void ActivateLoadedScenes() {
    for (auto& load : std::vector(loading)) {
        if (!load->isRead) continue;
        if (load->root && !load->scene.Given()) load->Build();
        if (load->root && !load->allowActivation) continue;
        std::erase(loading, load);
        load->GoLive();
    }
}

void UnloadScene(std::string_view name, std::function<void()> done) {
    if (auto* scene = world.FindScene(name); scene && scene->live) world.DestroyScene(*scene);
    Launch([](std::function<void()> call) -> Routine {
        co_await NextFrame();
        if (call) call();
    }(std::move(done)));
}

}  // namespace engine
