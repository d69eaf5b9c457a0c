#pragma once
#include <optional>

#include "engine/maths/vector.h"
#include "engine/ui/pointer_event.h"

namespace GameInput {

/// Where the player presses right now, whatever is in his hand: mouse, finger, or a gamepad's cursor. In window pixels.
std::optional<engine::Vec2> PressedAt();

/// A press may become many things, and is answered as one of them. Its event says as which, from down to click:
///
///     mark        the player                                   then
///     dragging    has moved it further than a tap trembles     nothing is tapped
///     carries     drags a thing                                it is brought where that ends, or goes home
///     looks       moves the view                               no thing of the scene is tapped, nor put down what he holds
///     keeps       may have moved it, or pressed a button,      what he holds stays in his hand
///                 or has to do with what he held before
///     gives       has used what he held                        who has got it isn't tapped as well
///     refused     holds something that isn't wanted there      nothing is tapped: it goes home, and is seen to be wrong
///
/// All others are taps.
bool IsTap(const engine::PointerEvent&);
/// Once it ends, the player holds nothing any more: else he has only looked around with it.
bool LetsGo(const engine::PointerEvent&);

/// Says in a way of its own that it doesn't want what it is offered. Everything else only shows a cross.
struct Refuser {
    virtual void Refuse() = 0;
};

engine::Vec2 PointedAt();  ///< Where he points, or did last with a finger.

}  // namespace GameInput
