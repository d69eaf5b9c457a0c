#include "engine/input/step.h"

#include <utility>

#include "engine/input/actions.h"
#include "engine/input/backend.h"
#include "engine/input/limits.h"
#include "engine/reset.h"
#include "engine/time/clock.h"

namespace engine {

static std::vector<std::function<void()>> reports;

static constexpr float tremble = 6;  // pixels
static constexpr double rest = 0.5;  // seconds
static struct {
    Vec2 way;  // since it last rested
    double last = -rest;
    std::uint64_t frame = 0;
} motion;
static const bool UNNAMED = AtReset([] {
    reports.clear();
    motion = {};
});

static void Set(Control& control, Vec2 value) {
    if (control.value == value) return;
    control.value = value;
    control.changed = lastReport;
    bool held = Length(value) >= (control.held ? releasePoint : pressPoint);
    if (held == control.held) return;
    control.held = held;
    (held ? control.pressedIn : control.releasedIn) = now.frame;
}

static void Write(Control& control, Vec2 value) {
    lastReport++;
    bool wasHeld = control.held;
    Set(control, value);
    if (control.held && !wasHeld) {
        bool taken = false;
        takesPress.Raise(control, taken);
        if (taken) ActionMap::Withhold(control);
    }
    if (control.changed == lastReport) ActionMap::TellChanges();
}

static void Write(Stick& stick, Vec2 value) {
    if (Length(value) < stickRest) value = {};
    lastReport++;
    Set(stick, value);
    Set(stick.up, {std::max(0.0f, value.y)});
    Set(stick.down, {std::max(0.0f, -value.y)});
    Set(stick.right, {std::max(0.0f, value.x)});
    Set(stick.left, {std::max(0.0f, -value.x)});
    if (stick.changed == lastReport) ActionMap::TellChanges();
}

void Report(Control& control, float value) {
    reports.push_back([&control, value] { Write(control, {value}); });
}
void Report(Stick& stick, Vec2 value) {
    reports.push_back([&stick, value] { Write(stick, value); });
}
void ReportMouse(Vec2 place) {
    reports.push_back([place] {
        auto& position = devices.mouse.position;
        if (now.real - motion.last >= rest) motion.way = {};
        if (position.value != Vec2{}) motion.way += place - position.value;  // else it hasn't been anywhere yet
        motion.last = now.real;
        motion.frame = now.frame;
        Write(position, place);
    });
}
bool MouseIsMoved() { return motion.frame == now.frame && Length(motion.way) > tremble; }
void ReportScroll(Vec2 notches) {
    reports.push_back([notches] { Write(devices.mouse.scroll, devices.mouse.scroll.value + notches); });
}

static void Begin(Touch& touch, std::int64_t finger, Vec2 place) {
    touch.finger = finger;
    touch.phase = TouchPhase::Began;
    touch.start = place;
    touch.since = now.real;
    touch.stayed = true;
    Write(touch.position, place);
    Write(touch.press, {1});
}

static void Continue(Touch& touch, TouchPhase phase, Vec2 place) {
    touch.phase = phase;
    touch.stayed &= Distance(place, touch.start) <= tapRadius;
    Write(touch.position, place);
    if (phase == TouchPhase::Moved) return;
    Write(touch.press, {});
    if (phase == TouchPhase::Cancelled || !touch.stayed || float(now.real - touch.since) > tapTime) return;
    Write(touch.tap, {1});
    Write(touch.tap, {});
}

void ReportTouch(std::int64_t finger, TouchPhase phase, Vec2 place) {
    reports.push_back([=] {
        auto& touches = devices.touchscreen.touches;
        bool begins = phase == TouchPhase::Began;
        auto touch = std::ranges::find_if(touches, [&](auto& one) {
            return begins ? one.phase == TouchPhase::None : one.press.held && one.finger == finger;
        });
        if (touch == touches.end()) return;  // more fingers than we follow
        begins ? Begin(*touch, finger, place) : Continue(*touch, phase, place);
    });
}

void ReportGamepad(std::optional<GamepadFamily> family) {
    reports.push_back([family] {
        auto& pad = devices.gamepad;
        for (auto& button : pad.buttons) Write(button, {});
        Write(pad.leftStick, {});
        Write(pad.rightStick, {});
        pad.present = family.has_value();
        pad.family = family.value_or(pad.family);
    });
}

/// What lasts for one frame only is over.
static void EndMoments() {
    Write(devices.mouse.scroll, {});
    for (auto& touch : devices.touchscreen.touches) {
        if (touch.phase == TouchPhase::None) continue;
        if (touch.press.held) {
            touch.phase = TouchPhase::Stationary;
        } else {
            touch.phase = TouchPhase::None;
            Write(touch.position, {});
        }
    }
}

void StepInput() {
    ActionMap::TakeUpNewOnes();
    ActionMap::EndSlowTaps();
    EndMoments();
    for (auto& report : std::exchange(reports, {})) {
        report();
        ActionMap::TakeUpNewOnes();
    }
    auto& pad = devices.gamepad;
    if (pad.present) Rumble(pad.lowMotor, pad.highMotor);
}

}  // namespace engine
