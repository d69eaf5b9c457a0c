#pragma once
#include <memory>

#include "engine/input/actions.h"

namespace engine {

/// How the player reaches the controls. The game names the actions of keys and gamepad; each may be none.
struct Navigation {
    bool enabled = true;                ///< Off: neither these nor mouse and fingers touch anything.
    std::shared_ptr<InputAction> move;  ///< Walks on from control to control; while it is held, again and again.
    std::shared_ptr<InputAction> submit;
    std::shared_ptr<InputAction> cancel, back;  ///< Leave whatever the game says; but an open list closes first.
    bool leads = false;                         ///< Keys or gamepad were used last, not mouse or fingers.

    void AddShade(Ref<Object>);  ///< While it is on, what lies beneath it is out of reach.
    bool Reaches(const Object&) const;
    bool GoesBack(const Control&) const;  ///< Whether that key or button performs `cancel` or `back`.

private:
    std::vector<Ref<Object>> shades;
};
inline Navigation navigation;

/// In every frame, after the actions of the game.
void StepNavigation();

/// What the player confirms in this frame is something else than the selected control.
void WithholdSubmit();

}  // namespace engine
