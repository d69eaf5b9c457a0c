#pragma once
#include "engine/input/actions.h"
#include "engine/ui/pointer_event.h"

/// The few questions that the game asks the devices directly. A missing device answers no, 0 or none.
class InputManager {
public:
    static engine::Mouse* GetMouse();
    static engine::Keyboard* GetKeyboard();
    static engine::Touchscreen* GetTouchScreen();
    static int touchCount();

    static bool HasAnyKey();      ///< A mouse button pressed in this frame, or a key held.
    static bool HasAnyKeyDown();  ///< A key pressed in this frame.
    static bool anyKey() { return HasAnyKey(); }
    static bool anyKeyDown() { return HasAnyKeyDown(); }

    static engine::Vec3 mousePosition();            ///< In window pixels, y up.
    static void SetMousePosition(engine::Vec3 to);  ///< Moves the system's pointer as well.
    static bool HasMouseDown();                     ///< Any button, in this frame.
    static bool HasMouse();                         ///< Any button is held.
    static bool GetMouseButton(int index);          ///< 0 left, 1 right, 2 middle.
    static bool GetMouseButtonDown(int index);

    // Between the events of an action, one that is under way counts as started.
    static bool IsPerformed(const engine::InputAction&);
    static bool IsStarted(const engine::InputAction&);

    /// Whether this counts as a press: with the mouse only the left button does, the right one cancels.
    static bool IsRepondPress(const engine::PointerEvent&);
};
