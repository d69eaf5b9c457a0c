#include "engine/application/quit.h"

#include "engine/application/application.h"
#include "engine/data/store.h"
#include "engine/data/worker.h"
#include "engine/object/world.h"

namespace engine {

void EndGame() {
    world.ForAll(&Component::OnQuit);
    onQuit.Raise();
    std::vector<Scene*> content;
    for (auto& scene : world.Scenes())
        if (scene->live && scene->isContent) content.push_back(scene.get());
    for (auto* scene : content) world.DestroyScene(*scene);
    world.closing = true;
    world.Clear();
    store.Flush();
    FinishWork();
}

}  // namespace engine
