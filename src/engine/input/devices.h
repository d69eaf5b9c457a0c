#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/vector.h"

namespace engine {

/// A key, button, trigger, stick or place of a device, as the last input step left it.
struct Control {
    Vec2 value;         ///< Buttons and triggers have theirs in x, from 0 to 1.
    bool held = false;  ///< From half way on; ends below three quarters of that.

    bool Pressed() const;   ///< In this frame, also when it has been released again.
    bool Released() const;  ///< In this frame.

    std::uint64_t changed = 0;                    ///< The report that last did it.
    std::uint64_t pressedIn = 0, releasedIn = 0;  ///< Frames.
};

/// Near its centre it is exactly there.
struct Stick : Control {
    Control up, down, left, right;
};

struct Device {
    bool present = false;  ///< A missing device reads as one that nobody touches.
};

struct Mouse : Device {
    std::array<Control, 3> buttons;  ///< Left, right, middle.
    Control position;                ///< In window pixels, y up.
    Control scroll;                  ///< Since the last frame, in notches; y is positive away from the player.

    /// Moves the system's pointer too. Reads in the same frame see the new place, and it does not count as mouse use.
    void MoveTo(Vec2 windowPixels);
};

struct Keyboard : Device {
    std::array<Control, 256> keys;  ///< By their USB usage number, which is the place on the board.
    std::string letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";  ///< What is printed where an English board has these.

    const Control& operator[](std::string_view name) const;  ///< "w", "1", "escape", "leftCtrl", "f1", "upArrow" ...
    bool AnyHeld() const;
    bool AnyPressed() const;
};

enum class TouchPhase { None, Began, Moved, Stationary, Cancelled, Ended };

struct Touch {
    TouchPhase phase = TouchPhase::None;
    Control position, press;
    Control tap;  ///< On and off again in the moment in which a finger lifts that was quick and stayed in its place.

    std::int64_t finger = 0;  ///< The system's number.
    Vec2 start;
    double since = 0;
    bool stayed = true;

    bool IsDown() const { return phase != TouchPhase::None && phase != TouchPhase::Ended; }
};

struct Touchscreen : Device {
    std::array<Touch, 10> touches;  ///< A finger keeps its place in the list. The first is the primary one.
    int TouchCount() const;
};

/// What is printed on its buttons, and where "OK" lies. Unknown pads count as the first kind.
enum class GamepadFamily { XBox, PlayStation, Switch };

struct Gamepad : Device {
    enum Button {
        DpadUp,
        DpadDown,
        DpadLeft,
        DpadRight,
        South,
        East,
        West,
        North,
        LeftShoulder,
        RightShoulder,
        LeftTrigger,
        RightTrigger,
        LeftStickPress,
        RightStickPress,
        Select,
        Start,
        ButtonCount
    };
    GamepadFamily family = GamepadFamily::XBox;
    std::array<Control, ButtonCount> buttons;
    Stick leftStick, rightStick;
    float lowMotor = 0, highMotor = 0;  ///< How fast its two motors turn, from 0 to 1, until somebody changes it.
};

/// One player, one device of each kind. With several gamepads it is the one whose button was pressed last.
struct Devices {
    Mouse mouse;
    Keyboard keyboard;
    Touchscreen touchscreen;
    Gamepad gamepad;
};
inline Devices devices;

/// Controls that a path in the data stands for; upper and lower case are the same.
///     "<Gamepad>/leftStick/up"           of every family; "<DualShockGamepad>/buttonEast" of one only
///     "<Touchscreen>/touch*/press"       of every finger
///     "*/{Cancel}"                       of any device that has a control with that use
///     "<Gamepad>/{Submit}"               the button that confirms, wherever the family has it
/// A device that we never have gives none; a control that its device has not is an error line.
struct FoundControl {
    Control* control = nullptr;
    const Device* device = nullptr;
    std::optional<GamepadFamily> family;  ///< Counts only while the gamepad is of this one.
};
std::vector<FoundControl> FindControls(std::string_view path);
const Device* FindDevice(std::string_view layout);  ///< That of "<Gamepad>"; none if we never have it.

}  // namespace engine
