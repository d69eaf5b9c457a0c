#pragma once
#include <any>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/data/log.h"
#include "engine/object/ref.h"
#include "engine/reset.h"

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

/// Who is told of an event, whatever it hands on: compiled once, not for every kind of event.
class Listeners {
public:
    std::vector<Binding> bindings;  ///< Wired in the scene; told before those added by code.

    Listeners() = default;
    Listeners(const Listeners&);  ///< A copy has the scene's wiring only.
    Listeners& operator=(const Listeners&);

    void Remove(int number);
    void Clear();  ///< Ends all listeners added by code.

protected:
    struct Listener {
        int number;
        AnyRef owner;
        std::shared_ptr<void> handler;
        bool Over() const { return !number || owner.Gone(); }
    };
    int Add(AnyRef owner, std::shared_ptr<void> handler);
    void RunBindings(const std::vector<std::any>& raised) const;
    void Sweep();

    std::deque<Listener> listeners;  // a deque: adding must not move the one that is running
    int raising = 0;

private:
    int last = 0;
};

/// Tells its listeners, in order: first the scene's bindings, then those added by code.
/// Listeners may add, remove, raise again and destroy whatever they like meanwhile.
/// An event that asks has a reference parameter: Event<int, bool&> mayDrop; the last listener wins.
template<class... A>
class Event : public Listeners {
    using Handler = std::function<void(A...)>;

public:
    /// Listens until the owner is gone, or until the number is removed. Without an owner: for the whole run.
    int Add(AnyRef owner, Handler handler) {
        return Listeners::Add(owner, std::make_shared<Handler>(std::move(handler)));
    }

    void Raise(A... values) {
        raising++;
        auto present = listeners.size();  // a wired call may add more
        if constexpr ((std::is_copy_constructible_v<std::decay_t<A>> && ...))
            if (!bindings.empty()) RunBindings({std::any(values)...});
        for (std::size_t i = 0; i < present; i++)
            if (auto& listener = listeners[i]; !listener.Over())
                Guard([&] { (*static_cast<Handler*>(listener.handler.get()))(values...); }, listener.owner);
        raising--;
        Sweep();
    }
};

/// An event that outlives scenes. Listeners of dead owners are dropped; a reset forgets them all.
template<class... A>
class StaticEvent : public Event<A...> {
public:
    StaticEvent() {
        AtReset([this] { this->Clear(); });
    }
};

}  // namespace engine
