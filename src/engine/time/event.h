#pragma once
#include <any>
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/data/log.h"
#include "engine/object/ref.h"

namespace engine {

class Archive;

/// A call wired in the scene: {"on": "Gate", "call": "Open", "with": [3]}.
struct Binding {
    AnyRef target;  ///< A component, or an object whose first component with that operation answers.
    std::string operation;
    std::vector<std::any> constants;  ///< None: the raised values are handed on.

    void Run(const std::vector<std::any>& raised) const;
    void Walk(Archive&);
};

/// Tells its listeners, in order: first the scene's bindings, then those added by code.
/// Listeners may add, remove, raise again and destroy whatever they like meanwhile.
/// An event that asks has a reference parameter: Event<int, bool&> mayDrop; the last listener wins.
template<class... A>
class Event {
public:
    std::vector<Binding> bindings;

    /// Listens until the owner is gone, or until the number is removed. Without an owner: for the whole run.
    int Add(AnyRef owner, std::function<void(A...)> handler) {
        listeners.push_back({++last, owner, std::move(handler)});
        return last;
    }
    void Remove(int number) {
        for (auto& listener : listeners)
            if (listener.number == number) listener.number = 0;
        Sweep();
    }
    void Clear() {  ///< Ends all listeners added by code.
        for (auto& listener : listeners) listener.number = 0;
        Sweep();
    }

    void Raise(A... values) {
        raising++;
        auto present = listeners.size();  // a wired call may add more
        if constexpr ((std::is_copy_constructible_v<std::decay_t<A>> && ...))
            if (!bindings.empty())
                for (auto& binding : std::vector(bindings))
                    Guard([&] { binding.Run({std::any(values)...}); }, binding.target);
        for (std::size_t i = 0; i < present; i++)
            if (auto& listener = listeners[i]; !listener.Over())
                Guard([&] { listener.handler(values...); }, listener.owner);
        raising--;
        Sweep();
    }

    Event() = default;
    Event(const Event& other) : bindings(other.bindings) {}  // a copy has the scene's wiring only
    Event& operator=(const Event& other) {
        bindings = other.bindings;
        return *this;
    }

private:
    struct Listener {
        int number;
        AnyRef owner;
        std::function<void(A...)> handler;
        bool Over() const { return !number || owner.Gone(); }
    };
    void Sweep() {
        if (!raising) std::erase_if(listeners, [](auto& listener) { return listener.Over(); });
    }

    std::deque<Listener> listeners;  // a deque: adding must not move the handler that is running
    int last = 0, raising = 0;
};

bool AtReset(std::function<void()>);  // reset.h

/// An event that outlives scenes. Listeners of dead owners are dropped; a reset forgets them all.
template<class... A>
class StaticEvent : public Event<A...> {
public:
    StaticEvent() {
        AtReset([this] { this->Clear(); });
    }
};

}  // namespace engine
