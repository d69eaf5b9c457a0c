#pragma once
#include <array>
#include <optional>

#include "engine/time/event.h"
#include "engine/ui/pointer_event.h"

namespace engine {

/// What a pointer did since the last frame.
struct PointerInput {
    struct Button {
        bool pressed = false, released = false;  ///< Since the last frame; both, if it was quick.
    };
    Vec2 position, scroll;
    std::array<Button, 3> buttons;
    bool isFinger = false;  ///< It enters when it touches and leaves everything when it lifts.
};

/// Lets the mouse and every finger point. In every frame, after the actions of the game.
void StepPointers();

/// Turns movements and presses into events for what lies under them; 0 is the mouse.
void StepPointer(int pointer, const PointerInput&);

// For a cursor that the game itself moves, and which has one button. Its drag begins with the first movement. At its
// release comes first the drop, then the end of the drag, then the release itself; and if it is still over what it has
// pressed, a click, unless it has carried something.
void HoverAt(int pointer, std::optional<Vec2> position);  ///< No place: it has gone.
void PressAt(int pointer, Vec2 position);
void DragTo(int pointer, Vec2 position);
void ReleaseAt(int pointer, Vec2 position);
void ForgetPress(int pointer);  ///< Nobody hears of its end.

/// How far it may go before it drags, in pixels. A finger rolls while it taps, on a fine display by many of them.
float DragThreshold(int pointer);

bool IsPressed(int pointer);
PointerEvent& EventOf(int pointer);  ///< What its handlers get, or got last.

/// Whether the player holds something, also between two presses.
inline bool isCarrying = false;
Hit Front(Vec2 position);  ///< What a pointer there means: if it carries something, whoever wants that.

/// Of the press of which somebody is being told right now: whoever has no event at hand asks here. None at other times.
PointerEvent* ToldPress();
/// Marks all that are held now, and that one:
///     PressesBecome(&PointerEvent::looks);
void PressesBecome(bool PointerEvent::* what);

/// Somebody lets a button go, and all handlers know it. A cancelled press ends here as well.
inline StaticEvent<const PointerEvent&> pressEnded;

/// Ends every press with up and end-drag, without click or drop: the window has lost the focus, or the game pauses.
void CancelPointers();

}  // namespace engine
