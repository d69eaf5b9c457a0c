/*
 * Answers from the "Layers" asset, loaded once at first use, which number a layer name has and
 * which layers can meet. Without the asset there are no limits.
 */
#include "engine/physics/layers.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/names/register.h"

namespace engine {

static const std::vector<Layers::Layer>& All() {
    static const auto asset = Load<Layers>("Layers");
    static const std::vector<Layers::Layer> none;
    return asset ? asset->layers : none;
}

static const Layers::Layer* Find(std::string_view name) {
    auto found = std::ranges::find(All(), name, &Layers::Layer::name);
    if (found != All().end()) return &*found;
    LogError(fmt::format("no layer is called {}", name));
    return nullptr;
}

int LayerNumber(std::string_view name) {
    auto* layer = Find(name);
    // An unknown name is logged and counts as layer 0.
    return layer ? layer->number : 0;
}

// Both sides must agree. If layer 3 lists only layer 1, then layer 2 loses bit 3, even if its own
// list names layer 3. An empty list sets no limit.
unsigned LayersThatMeet(int layer) {
    unsigned all = ~0u;
    for (auto& one : All()) {
        if (one.meets.empty()) continue;
        unsigned wanted = 0;
        for (auto& name : one.meets) wanted |= 1u << LayerNumber(name);
        if (one.number == layer)
            all &= wanted;
        else if (!(wanted >> layer & 1))
            all &= ~(1u << one.number);
    }
    return all;
}

REGISTER(engine::Layers)

}  // namespace engine
