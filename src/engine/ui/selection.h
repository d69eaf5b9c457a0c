#pragma once
#include <optional>

#include "engine/object/object.h"

namespace engine {

/// The one control that keys and gamepad speak to.
struct Selection {
    static Ref<Object> Current();
    /// The new one is stored first, then the old one hears of it, then the new one. Selecting it again tells nobody.
    /// `walked`: the direction in which the player came there, and the event's `move`; none if the game chose it.
    static void Select(Ref<Object>, Vec2 walked = {});
    static void Clear() { Select(nullptr); }

    /// A control that is switched off or ends while it is the selected one. Keys and gamepad go on from there.
    struct Loss {
        Ref<Object> control, around;  ///< `around`: its parent.
        Vec2 place;                   ///< In window pixels.
    };
    static void Lose(Loss);
    static std::optional<Loss> TakeLoss();  ///< None, if somebody has selected or cleared since.
};

}  // namespace engine
