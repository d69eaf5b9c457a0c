#pragma once
#include <functional>

#include "engine/object/component.h"
#include "engine/time/event.h"
#include "engine/ui/pointer_event.h"

namespace GameInput {

/// What the player holds: one thing at a time, whoever took it up and with whatever device. After a click it goes with
/// the cursor until a later press ends; or a press carries it, and ends with it. Then it goes home, as it does when
/// something else is taken up or the player changes to another device. He can look around with it: a press that has
/// dragged the ground lets nothing go, even where the view stays.
///     Hand::Take(*this, [this] { FlyHome(); });           the way back is kept with it
///     Hand::Take(*this, [this] { FlyHome(); }, &event);   the press that tells of itself in this event carries it
///     Hand::Empty();                                      it was used or accepted, and stays where it is
class Hand {
public:
    static void Take(Component& thing, std::function<void()> wayBack, engine::PointerEvent* press = nullptr);
    static void LetGo();    ///< It goes home.
    static bool PutBack();  ///< The same for a key that otherwise leads away. False: the hand was empty.
    static void Empty();
    /// Tells what isn't held any more; none: it was empty.
    static inline engine::StaticEvent<Ref<Component>> onChange;

    static Ref<Component> Held();
    template<class T>
    static Ref<T> Held() {
        return dynamic_cast<T*>(Held().Get());
    }
    static bool IsPressed();               ///< A press carries it.
    static bool IsBroughtBy(int pointer);  ///< While one finger carries something, no other one brings it anywhere.

    static void Keep();  ///< What is pressed right now lets nothing go: it moves the view, or opens what takes things.
};

}  // namespace GameInput
