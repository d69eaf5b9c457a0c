/*
 * Collects callbacks that forget lasting state and runs them at the end of a reset, in order of
 * registration.
 */
#include "engine/reset.h"

#include <vector>

#include "engine/object/world.h"
#include "engine/time/due.h"

namespace engine {

static std::vector<std::function<void()>>& Resets() {
    // Local, since static initialisers elsewhere may register first.
    static std::vector<std::function<void()>> all;
    return all;
}

bool AtReset(std::function<void()> forget) {
    Resets().push_back(std::move(forget));
    return true;
}

void ResetAll() {
    world.Clear();
    world.closing = false;
    DropDue();
    now = {};
    for (auto& forget : Resets()) forget();
}

}  // namespace engine
