#pragma once
#include <array>
#include <optional>

#include "engine/maths/vector.h"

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

/// For a cursor that the game itself moves: what lies there is entered and left, as under a mouse. No place: it has gone.
void HoverAt(int pointer, std::optional<Vec2> position);

/// Ends every press with up and end-drag, without click or drop: the window has lost the focus, or the game pauses.
void CancelPointers();

}  // namespace engine
