#pragma once
#include <memory>

#include "engine/input/actions.h"

namespace engine {

/// What keys and gamepad say to the selected control. The game names the actions; each may be none.
struct Navigation {
    bool enabled = true;
    std::shared_ptr<InputAction> move;  ///< Walks on from control to control; while it is held, again and again.
    std::shared_ptr<InputAction> submit, cancel;
};
inline Navigation navigation;

/// In every frame, after the actions of the game.
void StepNavigation();

}  // namespace engine
