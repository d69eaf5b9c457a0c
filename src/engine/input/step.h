#pragma once

namespace engine {

/// Once a frame: what the devices have reported reaches their controls, and through them the actions.
void StepInput();

/// Whether a hand has moved the mouse in this frame, and by more than a tremble. What the game moves doesn't count.
bool MouseIsMoved();

}  // namespace engine
