#pragma once
#include "engine/object/object.h"

namespace engine {

/// The one control that keys and gamepad speak to.
struct Selection {
    static Ref<Object> Current();
    /// The new one is stored first, then the old one hears of it, then the new one. Selecting it again tells nobody.
    static void Select(Ref<Object>);
    static void Clear() { Select(nullptr); }
};

}  // namespace engine
