#include "engine/time/event.h"

#include <bit>

#include "engine/names/type.h"

namespace engine {

Listeners::Listeners(const Listeners& other) : bindings(other.bindings) {}

Listeners& Listeners::operator=(const Listeners& other) {
    bindings = other.bindings;
    return *this;
}

/// Now and then it looks who has gone: some events are raised once in a year, and each scene adds its listeners.
int Listeners::Add(AnyRef owner, std::shared_ptr<void> handler) {
    if (std::has_single_bit(listeners.size())) Sweep();
    listeners.push_back({++last, owner, std::move(handler)});
    return last;
}

void Listeners::Remove(int number) {
    for (auto& listener : listeners)
        if (listener.number == number) listener.number = 0;
    Sweep();
}

void Listeners::Clear() {
    for (auto& listener : listeners) listener.number = 0;
    Sweep();
}

void Listeners::RunBindings(const std::vector<std::any>& raised) const {
    for (auto& binding : std::vector(bindings)) Guard([&] { binding.Run(raised); }, binding.target);
}

void Listeners::Sweep() {
    if (!raising) std::erase_if(listeners, [](auto& listener) { return listener.Over(); });
}

}  // namespace engine
