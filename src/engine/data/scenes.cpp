#include "engine/data/scenes.h"

#include <sstream>

#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/data/reader.h"
#include "engine/data/worker.h"
#include "engine/render/sprite.h"
#include "engine/time/launch.h"

namespace engine {

void BuildObjects(const std::string& path, const Json& root, Scene& into);  // scene_file.cpp

static std::string PathOf(std::string_view name) { return fmt::format("scenes/{}.scene.json", name); }

struct SceneLoader {
    struct Loading {
        std::string name;
        LoadMode mode;
        std::shared_ptr<SceneLoad> load = std::make_shared<SceneLoad>();
        std::shared_ptr<const Json> root = nullptr;
        std::unique_ptr<PicturesAhead> pictures = nullptr;
        bool read = false;
        Scene* scene = nullptr;
    };
    static inline std::vector<std::shared_ptr<Loading>> loading;

    static void Read(Loading& one) {
        one.root = ReadJson(PathOf(one.name));
        std::set<std::string> sprites;
        if (one.root) FindSprites(*one.root, sprites);
        one.pictures = std::make_unique<PicturesAhead>(sprites);
    }
    static void FindSprites(const Json& json, std::set<std::string>& found) {
        if (!json.is_structured()) return;
        for (auto& [key, value] : json.items()) {
            if (key == "sprite" && value.is_string()) found.insert(value.get<std::string>());
            FindSprites(value, found);
        }
    }
    static void Build(Loading& one) {
        one.scene = &world.NewScene(one.name, false);
        one.scene->isContent = true;
        one.pictures->Use();
        BuildObjects(PathOf(one.name), *one.root, *one.scene);
        one.pictures.reset();
        one.load->progress = 0.9f;
    }
    static void GoLive(Loading& one) {
        if (!one.root) {
            one.load->failed = true;
            one.load->progress = 1;
            return one.load->completed.Raise();
        }
        if (one.mode == LoadMode::Single) DestroyOthers(*one.scene);
        world.SetLive(*one.scene);
        one.load->progress = 1;
        sceneLoaded.Raise(*one.scene, one.mode);
        one.load->completed.Raise();
    }
    static void DestroyOthers(const Scene& kept) {
        std::vector<Scene*> others;
        for (auto& scene : world.Scenes())
            if (scene->live && scene.get() != &kept && !scene->survives) others.push_back(scene.get());
        for (auto* scene : others) world.DestroyScene(*scene);
        world.SetActiveScene(const_cast<Scene&>(kept));
    }
};

static const bool resets = AtReset([] { SceneLoader::loading.clear(); });

bool SceneExists(std::string_view name) {
    return !name.empty() && std::filesystem::is_regular_file(contentFolder / PathOf(name));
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
    auto one = std::make_shared<SceneLoader::Loading>(SceneLoader::Loading{std::string(name), mode});
    SceneLoader::loading.push_back(one);
    OnWorker([one] { SceneLoader::Read(*one); }, [one] { one->read = true; });
    return one->load;
}

void ActivateLoadedScenes() {
    for (auto& one : std::vector(SceneLoader::loading)) {
        if (!one->read) continue;
        if (one->root && !one->scene) SceneLoader::Build(*one);
        if (one->root && !one->load->allowActivation) continue;
        std::erase(SceneLoader::loading, one);
        SceneLoader::GoLive(*one);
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
