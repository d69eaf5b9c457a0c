/*
 * Collects what the devices report and plays it into their controls once a frame. Each Report
 * function queues two calls: one that asks whether the report would hide a press of this frame,
 * and one that carries it out. StepInput first ends what lasted for one frame, then counts the
 * reports in order until one has to wait. Write numbers each change through lastReport, lets
 * listeners take a press and tells the actions. The queue holds references to controls, so these
 * must outlive it.
 */
#include "engine/input/step.h"

#include <array>
#include <functional>
#include <iterator>
#include <utility>

#include "engine/input/actions.h"
#include "engine/input/backend.h"
#include "engine/input/limits.h"
#include "engine/reset.h"
#include "engine/time/clock.h"

namespace engine {

/// In a slow frame a whole tap or grab may come at once, but whoever asks once a frame sees each press, and where it
/// was: a report that would hide one waits for the next frame, and so does all that came after it. None waits long, or
/// whoever hammers a button would be answered later and later.
struct WaitingReport {
    // Asked when its turn comes and not when it is queued, since the reports before it change the
    // answer.
    std::function<bool()> hidesPress;
    std::function<void()> count;
    // 0 until a step has seen it. Patience is counted from there.
    std::uint64_t frame = 0;  // of its first step
    double time = 0;
};
static std::vector<WaitingReport> reports;
static void PassOn(std::function<bool()> hidesPress, std::function<void()> count) {
    reports.push_back({std::move(hidesPress), std::move(count)});
}

static constexpr float tremble = 6;  // pixels
static constexpr double rest = 0.5;  // seconds
// A report first seen in frame 100 can be held back up to frame 107 and counts in frame 108
// whatever it hides.
static constexpr int patience = 8;   // frames
static struct {
    Vec2 way;  // since it last rested
    double last = -rest;
    std::uint64_t frame = 0;
} motion;
static const bool UNNAMED = AtReset([] {
    reports.clear();
    motion = {};
});

static bool IsHeldAt(const Control& control, Vec2 value) {
    // Two thresholds, so that a value near one of them doesn't flicker: 0.4 keeps a held control
    // held, above 0.375, but doesn't press another, below 0.5.
    return Length(value) >= (control.held ? releasePoint : pressPoint);
}
static bool IsNew(const Control& control) { return control.Pressed() || control.Released(); }
static bool TurnsAgain(const Control& control, Vec2 value) {
    // For a key that goes down and up within one frame, the release finds the press new and would
    // undo it, so it waits.
    return IsNew(control) && IsHeldAt(control, value) != control.held;
}

static void Set(Control& control, Vec2 value) {
    if (control.value == value) return;
    control.value = value;
    // Marks the control with the number of the report, by which Write sees whether anything has
    // changed.
    control.changed = lastReport;
    bool held = IsHeldAt(control, value);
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
        // Raised when the control is already held, but before the actions are told, so that a
        // taken press is withheld in time.
        takesPress.Raise(control, taken);
        if (taken) ActionMap::Withhold(control);
    }
    if (control.changed == lastReport) ActionMap::TellChanges();
}

/// What a stick and its four directions are when it is pushed to there.
static std::array<std::pair<Control&, Vec2>, 5> Parts(Stick& stick, Vec2 to) {
    if (Length(to) < stickRest) to = {};
    // A push to (0.6, -0.3) gives right 0.6 and down 0.3, the others 0: right is pressed, down
    // isn't.
    auto part = [](float value) { return Vec2{std::max(0.0f, value)}; };
    return {{{stick, to},
             {stick.up, part(to.y)},
             {stick.down, part(-to.y)},
             {stick.right, part(to.x)},
             {stick.left, part(-to.x)}}};
}

static void Write(Stick& stick, Vec2 value) {
    // One number and one telling for all five, so the actions don't meet a stick whose directions
    // are still the old ones.
    lastReport++;
    for (auto& [control, part] : Parts(stick, value)) Set(control, part);
    if (stick.changed == lastReport) ActionMap::TellChanges();
}

void Report(Control& control, float value) {
    PassOn([&control, value] { return TurnsAgain(control, {value}); }, [&control, value] { Write(control, {value}); });
}
void Report(Stick& stick, Vec2 value) {
    auto turnsAgain = [&stick, value] {
        return std::ranges::any_of(Parts(stick, value), [](auto& part) { return TurnsAgain(part.first, part.second); });
    };
    PassOn(turnsAgain, [&stick, value] { Write(stick, value); });
}
void ReportMouse(Vec2 place) {
    static auto& position = devices.mouse.position;
    // Whoever asks about a press in this frame must still find the mouse where the button was
    // pressed or let go.
    auto leavesPress = [place] { return place != position.value && std::ranges::any_of(devices.mouse.buttons, IsNew); };
    PassOn(leavesPress, [place] {
        if (now.real - motion.last >= rest) motion.way = {};
        if (position.value != Vec2{}) motion.way += place - position.value;  // else it hasn't been anywhere yet
        motion.last = now.real;
        motion.frame = now.frame;
        Write(position, place);
    });
}
void ReportMousePlace(Vec2 place) {
    // Queued to keep its order among the reports, but set without Write: no motion is counted and
    // no action is told.
    PassOn([] { return false; }, [place] { devices.mouse.position.value = place; });
}
// The way is a sum with signs: 4 pixels right and 4 back make 0, however long it goes on.
bool MouseIsMoved() { return motion.frame == now.frame && Length(motion.way) > tremble; }
void ReportScroll(Vec2 notches) {
    // Adds up within a frame; EndMoments sets it back to 0 in the next step.
    PassOn([] { return false; }, [notches] { Write(devices.mouse.scroll, devices.mouse.scroll.value + notches); });
}

static void Begin(Touch& touch, std::int64_t finger, Vec2 place) {
    touch.finger = finger;
    touch.phase = TouchPhase::Began;
    touch.start = place;
    touch.since = reportedAt;
    touch.stayed = true;
    // The place comes before the press, so that whoever hears of the press finds it there.
    Write(touch.position, place);
    Write(touch.press, {1});
}

static void Continue(Touch& touch, TouchPhase phase, Vec2 place) {
    touch.phase = phase;
    // Once a finger has strayed, coming back doesn't make it a tap again.
    touch.stayed &= Distance(place, touch.start) <= tapRadius;
    Write(touch.position, place);
    if (phase == TouchPhase::Moved) return;
    Write(touch.press, {});
    if (phase == TouchPhase::Cancelled || !touch.stayed || float(reportedAt - touch.since) > tapTime) return;
    // Pressed and let go in one go: the tap counts as both in this frame and isn't held
    // afterwards.
    Write(touch.tap, {1});
    Write(touch.tap, {});
}

/// Several may come down at once, but none in the frame in which another has lifted.
void ReportTouch(std::int64_t finger, TouchPhase phase, Vec2 place) {
    static auto& touches = devices.touchscreen.touches;
    bool begins = phase == TouchPhase::Began;
    auto hidesPress = [=] {
        return std::ranges::any_of(touches, [=](auto& one) {
            // A new finger waits while any lift is fresh; a move or lift waits only for the fresh
            // press of its own finger.
            return begins ? one.press.Released() : one.press.Pressed() && one.finger == finger;
        });
    };
    PassOn(hidesPress, [=] {
        auto touch = std::ranges::find_if(touches, [=](auto& one) {
            // A lifted touch keeps its phase until the next EndMoments, so its slot isn't taken
            // again in the same frame.
            return begins ? one.phase == TouchPhase::None : one.press.held && one.finger == finger;
        });
        if (touch == touches.end()) return;  // more fingers than we follow
        begins ? Begin(*touch, finger, place) : Continue(*touch, phase, place);
    });
}

void ReportGamepad(std::optional<GamepadFamily> family) {
    static auto& pad = devices.gamepad;
    auto isPressed = [] {
        return pad.leftStick.Pressed() || pad.rightStick.Pressed() ||
               std::ranges::any_of(pad.buttons, &Control::Pressed);
    };
    PassOn(isPressed, [family] {
        // All is let go before the family changes, or what was held on the old gamepad would stay
        // held.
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
    reportedAt = now.real;
    ActionMap::TakeUpNewOnes();
    EndMoments();
    // Counting may bring new reports. They go to the fresh list, as growing this one would break
    // the walk over it.
    auto all = std::exchange(reports, {});
    for (auto& report : all)
        if (!report.frame) report.frame = now.frame, report.time = now.real;
    auto next = all.begin();
    for (; next != all.end(); ++next) {
        if (now.frame - next->frame < patience && next->hidesPress()) break;
        reportedAt = next->time;
        next->count();
        ActionMap::TakeUpNewOnes();
    }
    // Those held back go in front of what was reported meanwhile, which keeps the order.
    reports.insert(reports.begin(), std::move_iterator(next), std::move_iterator(all.end()));
    ActionMap::EndSlowTaps();
    auto& pad = devices.gamepad;
    if (pad.present) Rumble(pad.lowMotor, pad.highMotor);
}

}  // namespace engine
