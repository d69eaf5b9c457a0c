#pragma once
#include <memory>

#include "engine/input/actions.h"
#include "engine/object/component.h"

namespace engine {

/// Knows on which control keys and gamepad begin. On a window or a page; of several, the one in front is asked first.
struct SelectionStart {
    virtual void SelectFirst() = 0;
};

/// While it is on, keys and gamepad reach only what lies in front of its object: a window and not the scene behind it,
/// a result and not the board beneath.
class Shade : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(Shade, (Component), ())
};

/// How the player reaches the controls. The game names the actions of keys and gamepad; each may be none.
///
/// Whoever plays with them always has a control that they speak to. If it goes, the nearest one takes its place, or
/// where its surroundings have gone, too, what is in front begins anew. The first push after mouse or finger only shows
/// where he is. What the game clears stays clear until the next push.
struct Navigation {
    bool enabled = true;                ///< Off: neither these nor mouse and fingers touch anything.
    std::shared_ptr<InputAction> move;  ///< Walks on from control to control; while it is held, again and again.
    std::shared_ptr<InputAction> submit;
    std::shared_ptr<InputAction> cancel, back;  ///< Leave whatever the game says; but an open list closes first.
    std::shared_ptr<ActionMap> cursor;          ///< While it is enabled, they lead a cursor and need no control.
    bool leads = false;                         ///< Keys or gamepad were used last, not mouse or fingers.

    bool Reaches(const Object&) const;    ///< No shade lies over it.
    bool GoesBack(const Control&) const;  ///< Whether that key or button performs `cancel` or `back`.
    bool HasSelection() const;            ///< Of something within reach.
    bool NeedsSelection() const;
    void SelectFirst();  ///< Begins anew on what is in front.
};
inline Navigation navigation;

/// In every frame, after the actions of the game.
void StepNavigation();

/// What the player confirms in this frame is something else than the selected control.
void WithholdSubmit();

/// He uses the mouse or a finger.
void LeadByPointer();

}  // namespace engine
