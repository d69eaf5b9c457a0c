/*
 * Runs the shutdown in order, flushing the store only after quit hooks, listeners and world
 * teardown.
 */
#include "engine/application/quit.h"

#include "engine/application/application.h"
#include "engine/data/store.h"
#include "engine/data/worker.h"
#include "engine/object/world.h"

namespace engine {

void EndGame() {
    world.ForAll(&Component::OnQuit);
    onQuit.Raise();
    world.Clear();
    store.Flush();
    FinishWork();
}

}  // namespace engine
