#pragma once
#include <vector>

#include "engine/data/log.h"
#include "engine/object/object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer_event.h"

namespace engine {

/// All handlers of a kind on one object, in component order, disabled ones included.
template<class H>
std::vector<Ref<H>> HandlersOn(Ref<Object> object) {
    return object ? object->GetAll<H>() : std::vector<Ref<H>>();
}

template<class H>
bool IsOn(const Ref<H>& handler) {
    auto* part = dynamic_cast<Component*>(handler.Get());
    return part && part->IsOn();
}

/// Those of them that are on.
template<class H>
std::vector<Ref<H>> ReadyHandlersOn(Ref<Object> object) {
    auto handlers = HandlersOn<H>(object);
    std::erase_if(handlers, [](auto& handler) { return !IsOn(handler); });
    return handlers;
}

/// The object that takes an event of a kind which meets this one: on a canvas the first upwards that handles it.
template<class H>
Ref<Object> Taker(Ref<Object> met) {
    if (!met) return {};
    bool isUi = Around<Canvas>().Of(*met);
    for (auto* object = met.Get(); object; object = isUi ? object->Parent() : nullptr)
        if (!ReadyHandlersOn<H>(*object).empty()) return *object;
    return {};
}

/// Calls them, and those that have been `promised` the event even if they are off by now:
///     Tell(leaf, &DropHandler::HandleDrop, event);
/// The list is fixed first: a handler disabled meanwhile is still called, a dead one is not.
template<class H>
void Tell(Ref<Object> object, void (H::*handle)(PointerEvent&), PointerEvent& event,
          const std::vector<Ref<H>>& promised = {}) {
    auto handlers = HandlersOn<H>(object);
    std::erase_if(handlers, [&](auto& one) { return !IsOn(one) && !std::ranges::count(promised, one); });
    for (auto& handler : handlers)
        if (handler) Guard([&] { (*handler.*handle)(event); }, object);
}

}  // namespace engine
