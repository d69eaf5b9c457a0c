#pragma once
#include <string>
#include <vector>

#include "engine/maths/vector.h"
#include "engine/time/routine.h"

/// A player's hands on the devices, for scripts. Each gesture is a routine that takes at least a frame for each of its
/// movements. Places are window pixels, y up, as everywhere in the input.
struct Hands {
    /// How long a gesture lasts, and whether it then stays as it is until Release.
    struct Grip {
        float seconds = 0;
        bool holds = false;
    };
    enum Touching { Mouse, Finger };
    static Touching Usual();  ///< On this machine.

    /// The mouse is the system's own, moved by xdotool: what the game hears of it has passed the window system.
    static inline bool realMouse = false;

    static engine::Routine Tap(Touching, engine::Vec2 place, Grip);
    static engine::Routine Drag(Touching, std::vector<engine::Vec2> way, Grip);  ///< From place to place.
    /// Two fingers around a place, until they are so many times as far apart.
    static engine::Routine Pinch(engine::Vec2 centre, float factor, Grip);
    static void Point(engine::Vec2 place);
    static void Wheel(float notches);

    /// Controls of "<Keyboard>/", "<Mouse>/" or "<Gamepad>/", all at once. Two numbers follow the name of a stick.
    static engine::Routine Press(std::string device, std::vector<std::string> controls, Grip);
    static void Plug(const std::string& family);  ///< Another gamepad: "XBox", "PlayStation", "Switch".
    static void LeftStick(engine::Vec2);          ///< Of the gamepad; it stays so.
    static void RightStick(engine::Vec2);
    static void Release();  ///< Everything that is held.
};
