#include "engine/application/quit.h"

#include "engine/application/application.h"
#include "engine/data/store.h"
#include "engine/data/worker.h"
#include "engine/object/world.h"

namespace engine {

/// Asked anew for each: the last hooks of one scene may unload another.
static Scene* LiveContent() {
    auto& scenes = world.Scenes();
    auto found = std::ranges::find_if(scenes, [](auto& scene) { return scene->live && scene->isContent; });
    return found == scenes.end() ? nullptr : found->get();
}

void EndGame() {
    world.ForAll(&Component::OnQuit);
    onQuit.Raise();
    while (auto* scene = LiveContent()) world.DestroyScene(*scene);
    world.closing = true;
    world.Clear();
    store.Flush();
    FinishWork();
}

}  // namespace engine
