/*
 * Gives entities their numbers and ends them. A number holds a slot in its low half and that
 * slot's generation in the high half; birth and end each raise the generation, so it is odd while
 * the entity lives, and old numbers no longer match.
 */
#include "engine/object/ref.h"

#include <boost/core/demangle.hpp>
#include <fmt/format.h>
#include <utility>

#include "engine/data/log.h"
#include "engine/names/type.h"

namespace engine {

MissingReference::MissingReference()
    : runtime_error(std::string(marker::missingReference) + ": the object is gone or was never set") {}

static std::string NameOf(const std::type_info& wanted) {
    auto* type = Type::Find(wanted);
    return type ? type->name : boost::core::demangle(wanted.name());
}
MissingReference::MissingReference(const std::type_info& wanted, bool wasGiven)
    : runtime_error(fmt::format("{}: {} {}", marker::missingReference, NameOf(wanted),
                                wasGiven ? "is gone" : "was never set")) {}

Entity::Entity() {
    if (unused.empty()) {
        unused.push_back(std::uint32_t(generations.size()));
        generations.push_back(0);
    }
    auto index = unused.back();
    unused.pop_back();
    // Slot 1 first gives generation 1, and after an end 3. Slot 0 starts at generation 1 and is
    // never handed out, so number 0 is never alive.
    identity = std::uint64_t(++generations[index]) << 32 | index;
}

void Entity::End() {
    if (!Alive(identity)) return;
    auto index = std::uint32_t(identity);
    // A slot near the end of its range is retired, as wrapping round would repeat old numbers.
    if (++generations[index] < 0xFFFFFFFE) unused.push_back(index);
}

}  // namespace engine
