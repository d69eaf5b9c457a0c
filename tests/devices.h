/*
 * Lets tests act as a player by reporting buttons, sticks, mouse and touches straight to the input
 * backend. The helpers keep no record of what is held, so a test that presses something has to
 * release it as well.
 */
#pragma once
#include <string>

#include "engine/input/backend.h"

/// A player's hands on devices that aren't there. What they do counts in the next frame.
struct TestButtons {
    std::string device;
    void Press(std::string_view name, float depth = 1) const {
        // A name may find several controls, and each of them gets the same depth; 0 lets them go.
        for (auto& found : engine::FindControls(device + std::string(name))) Report(*found.control, depth);
    }
    void Release(std::string_view name) const { Press(name, 0); }
};

struct TestPad : TestButtons {
    void LeftStick(engine::Vec2 to) const { Report(engine::devices.gamepad.leftStick, to); }
    void RightStick(engine::Vec2 to) const { Report(engine::devices.gamepad.rightStick, to); }
    void Unplug() const { engine::ReportGamepad({}); }
};

struct TestMouse {
    void Move(engine::Vec2 to) const { engine::ReportMouse(to); }
    void Press(engine::Vec2 at, int button = 0) const {
        // The pointer moves first, so the button goes down at this place and not where the mouse
        // was before.
        Move(at);
        Report(engine::devices.mouse.buttons[button], 1);
    }
    void Release(int button = 0) const { Report(engine::devices.mouse.buttons[button], 0); }
    void Scroll(float notches) const { engine::ReportScroll({0, notches}); }
};

struct TestTouch {
    int finger;
    void Press(engine::Vec2 at) const { ReportTouch(finger, engine::TouchPhase::Began, at); }
    void Move(engine::Vec2 to) const { ReportTouch(finger, engine::TouchPhase::Moved, to); }
    void Release(engine::Vec2 at) const { ReportTouch(finger, engine::TouchPhase::Ended, at); }
    void Cancel(engine::Vec2 at) const { ReportTouch(finger, engine::TouchPhase::Cancelled, at); }
};
