#pragma once
#include "engine/object/ref.h"
#include "engine/time/event.h"

namespace engine {

class Object;

/// Quick clicks on one place all mean what they began on: whoever closes a window by three of them presses nothing that
/// lies beneath it. To be called when something else lies in front: another window, or other buttons. The rest of such
/// a series presses nothing then, and no click follows from a press that is still held.
void EndQuickClicks();

/// Somebody presses this, or nothing. Whoever takes that keeps it from all that lies there.
inline StaticEvent<const Ref<Object>&, bool&> pressBegins;

}  // namespace engine
