#include "engine/time/event.h"

#include <algorithm>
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

/// Things that ring each other would never end. Once that shows, wired calls are left out until the event is back with
/// which the loop began.
void Listeners::RunBindings(const std::vector<std::any>& raised) const {
    static std::vector<const Listeners*> running;  // each was raised by the one before
    static const Listeners* endless = nullptr;
    if (endless) return;
    if (running.size() == 100) {
        auto first = std::ranges::find_if(running, [](auto* one) { return std::ranges::count(running, one) > 1; });
        endless = first == running.end() ? running.front() : *first;
        return;
    }
    for (auto& binding : std::vector(bindings)) {
        running.push_back(this);
        Guard([&] { binding.Run(raised); }, binding.target);
        running.pop_back();
        if (endless != this || std::ranges::count(running, this)) continue;
        endless = nullptr;
        LogError("wired calls lead back to themselves: " + binding.operation, binding.target);
    }
}

void Listeners::Sweep() {
    if (!raising) std::erase_if(listeners, [](auto& listener) { return listener.Over(); });
}

}  // namespace engine
