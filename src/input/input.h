#pragma once
#include <span>

#include "engine/input/devices.h"

namespace QvTool {

/// What the player's hands are doing right now, whatever they hold. A missing device answers no, 0 or none.
struct Input {
    static engine::Mouse* GetMouse();
    static engine::Keyboard* GetKeyboard();
    static engine::Touchscreen* GetTouchscreen();
    static engine::Gamepad* GetGamepad();

    static bool HasAnyKey();      ///< A mouse button or key is held, or a gamepad button was let go.
    static bool HasAnyKeyDown();  ///< A key was pressed or a gamepad button let go in this frame, or a finger is down.
    static bool anyKey() { return HasAnyKey(); }
    static bool anyKeyDown() { return HasAnyKeyDown(); }
    static bool HasInput();  ///< Anything at all.

    static int touchCount();
    static bool hasTouchDown();  ///< The first finger's.
    static const engine::Touch* GetTouch(int index);

    static std::span<const engine::Control> GamePadButtons() { return engine::devices.gamepad.buttons; }
    static bool HasGamePadKeyDown();  ///< Gamepad buttons count when they are let go.
    static bool HasGamePadUpdated();  ///< Or a stick is away from its centre.

    static engine::Vec2 mousePosition();  ///< In window pixels. Without the focus it stays where it was last.
    static void SetMousePosition(engine::Vec2);
    static bool GetMouseButton(int button);  ///< 0 left, 1 right, 2 middle.
    static bool GetMouseButtonDown(int button);

    static bool GetKey(std::string_view key);  ///< By the names that engine::Keyboard knows.
    static bool GetKeyDown(std::string_view key);
    static bool GetKeyUp(std::string_view key);
};

}  // namespace QvTool
