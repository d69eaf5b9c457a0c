#include "engine/object/ref.h"

#include <utility>

#include "engine/data/log.h"

namespace engine {

MissingReference::MissingReference()
    : runtime_error(std::string(marker::missingReference) + ": the object is gone or was never set") {}

Entity::Entity() {
    if (unused.empty()) {
        unused.push_back(std::uint32_t(generations.size()));
        generations.push_back(0);
    }
    auto index = unused.back();
    unused.pop_back();
    identity = std::uint64_t(++generations[index]) << 32 | index;
}

void Entity::End() {
    if (!Alive(identity)) return;
    auto index = std::uint32_t(identity);
    if (++generations[index] < 0xFFFFFFFE) unused.push_back(index);
}

}  // namespace engine
