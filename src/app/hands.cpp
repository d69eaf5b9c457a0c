/*
 * Acts out a person's hands on mouse, touchscreen, gamepad and keyboard, by reporting input to the
 * devices or, for a real mouse, through xdotool. Gestures are routines spread over frames: they
 * press, slide where needed, and let go through Finish. One that holds leaves its letting go in
 * the shared list held, until Release runs it. Sticks set directly and the wheel are reported at
 * once, with nothing to let go.
 */
#include "app/hands.h"

#include <fmt/format.h>

#include <cstdlib>
#include <map>
#include <stdexcept>

#include "engine/application/platform.h"
#include "engine/input/backend.h"
#include "engine/maths/numbers.h"
#include "engine/render/screen_size.h"

using namespace engine;

static std::vector<std::function<void()>> held;  // how to let go of each

void Hands::Release() {
    // The list is emptied before anything is let go, so a second call does nothing.
    for (auto& letGo : std::exchange(held, {})) letGo();
}

/// The end of a gesture: it lasts as long as wanted, and a frame at least.
static Routine Finish(Hands::Grip grip, std::function<void()> letGo) {
    if (grip.holds) {
        held.push_back(std::move(letGo));
        co_return;
    }
    co_await (grip.seconds > 0 ? RealSeconds(grip.seconds) : NextFrame());
    letGo();
}

Hands::Touching Hands::Usual() { return platform == Platform::Phone ? Finger : Mouse; }

namespace {

/// Nobody is faster than a frame: the display has passed it on before the next one.
void TellSystem(const std::string& deed) {
    // getactivewindow comes first, since the window it finds is the %1 of mousemove. The sleep of
    // 20 ms is longer than a frame at 60 Hz, which takes 16.7.
    if (std::system(("xdotool getactivewindow " + deed + " sleep 0.02").c_str()))
        throw std::runtime_error("xdotool can't " + deed);
}
void MoveMouse(Vec2 to) {
    if (!Hands::realMouse) return ReportMouse(to);
    auto place = UpsideDown(to + screenRim);
    TellSystem(fmt::format("mousemove --window %1 {:.0f} {:.0f}", place.x, place.y));
}
void PressMouse(bool presses) {
    if (Hands::realMouse)
        TellSystem(presses ? "mousedown 1" : "mouseup 1");
    else
        Report(devices.mouse.buttons[0], presses);
}

/// The mouse with its left button, or a finger, which is nowhere until it presses.
class Pointer {
public:
    // Counting from 1 leaves 0 to mean the mouse, and gives the two fingers of Pinch different
    // numbers.
    explicit Pointer(Hands::Touching touching) : finger(touching == Hands::Finger ? ++lastFinger : 0) {
        (finger ? static_cast<Device&>(devices.touchscreen) : devices.mouse).present = true;
    }
    void MoveTo(Vec2 to) {
        // A finger in the air only remembers its place; Press reports it there.
        place = to;
        if (!finger)
            MoveMouse(to);
        else if (down)
            ReportTouch(finger, TouchPhase::Moved, to);
    }
    void Press() { Set(true); }
    void Lift() { Set(false); }

private:
    void Set(bool presses) {
        down = presses;
        if (finger)
            ReportTouch(finger, down ? TouchPhase::Began : TouchPhase::Ended, place);
        else
            PressMouse(down);
    }
    static inline int lastFinger = 0;
    int finger;
    Vec2 place;
    bool down = false;
};

/// Ways of several pointers at once, in even steps.
struct Way {
    // Not a copy, so that the gesture's later Lift happens where the slide ended. The pointer must
    // outlive Slide.
    Pointer& pointer;
    Vec2 from, to;
};
Routine Slide(std::vector<Way> ways, float seconds) {
    double start = now.real, frames = 0;
    for (float part = 0; part < 1;) {
        co_await NextFrame();
        frames++;
        // Without seconds it takes three frames: 1/3, 2/3, 1. The cap makes the last step end on
        // the goal, however late the frame.
        part = std::min(1.0f, seconds > 0 ? float((now.real - start) / seconds) : float(frames / 3));
        for (auto& [pointer, from, to] : ways) pointer.MoveTo(from + (to - from) * part);
    }
}

}  // namespace

Routine Hands::Tap(Touching touching, Vec2 place, Grip grip) {
    Pointer pointer(touching);
    pointer.MoveTo(place);
    co_await NextFrame();
    pointer.Press();
    // The pointer is copied, as a held one may be let go long after this routine has ended.
    co_await Finish(grip, [pointer]() mutable { pointer.Lift(); });
}

Routine Hands::Drag(Touching touching, std::vector<Vec2> way, Grip grip) {
    Pointer pointer(touching);
    // The way needs at least one place; with just one, nothing slides and nothing is divided by 0.
    pointer.MoveTo(way.front());
    co_await NextFrame();
    pointer.Press();
    // Each stretch gets the same time whatever its length: 3 places in 2 seconds take 1 second
    // each.
    for (std::size_t i = 1; i < way.size(); i++)
        co_await Slide({{pointer, way[i - 1], way[i]}}, grip.seconds / float(way.size() - 1));
    // The slides have used up the seconds.
    co_await Finish({0, grip.holds}, [pointer]() mutable { pointer.Lift(); });
}

Routine Hands::Pinch(Vec2 centre, float factor, Grip grip) {
    Pointer left(Finger), right(Finger);
    // Each finger's distance from the centre: 50 to 100 for a factor of 2, 200 to 100 for 0.5.
    Vec2 before{factor > 1 ? 50.0f : 200.0f, 0}, after = before * factor;
    left.MoveTo(centre - before);
    right.MoveTo(centre + before);
    left.Press();
    right.Press();
    co_await Slide({{left, centre - before, centre - after}, {right, centre + before, centre + after}}, grip.seconds);
    co_await Finish({0, grip.holds}, [left, right]() mutable { left.Lift(), right.Lift(); });
}

void Hands::Point(Vec2 place) { Pointer(Mouse).MoveTo(place); }
void Hands::Wheel(float notches) {
    devices.mouse.present = true;
    ReportScroll({0, notches});
}

void Hands::Plug(const std::string& family) {
    static const std::map<std::string, GamepadFamily> families{
        {"XBox", GamepadFamily::XBox}, {"PlayStation", GamepadFamily::PlayStation}, {"Switch", GamepadFamily::Switch}};
    if (!families.contains(family)) throw std::runtime_error("there is no gamepad called " + family);
    ReportGamepad(families.at(family));
}

static void Push(Stick& stick, Vec2 to) {
    if (!devices.gamepad.present) Hands::Plug("XBox");
    Report(stick, to);
}
void Hands::LeftStick(Vec2 to) { Push(devices.gamepad.leftStick, to); }
void Hands::RightStick(Vec2 to) { Push(devices.gamepad.rightStick, to); }

Routine Hands::Press(std::string device, std::vector<std::string> controls, Grip grip) {
    if (device == "<Gamepad>/" && !devices.gamepad.present) {
        Plug("XBox");
        co_await NextFrame();
    }
    if (device == "<Keyboard>/") devices.keyboard.present = true;
    std::vector<std::function<void()>> letGo;
    for (auto word = controls.begin(); word != controls.end(); ++word) {
        bool isLeft = *word == "leftStick";
        if (isLeft || *word == "rightStick") {
            auto& stick = isLeft ? devices.gamepad.leftStick : devices.gamepad.rightStick;
            auto part = [&] { return ++word == controls.end() ? std::nullopt : ParseNumber<float>(*word); };
            // Each part steps on by one word, so leftStick 1 0 uses up three. After a failed x, y
            // isn't tried, as that could step past the end.
            auto x = part(), y = x ? part() : x;
            if (!y) throw std::runtime_error("a stick needs two numbers, from -1 to 1: leftStick 1 0");
            Report(stick, {*x, *y});
            letGo.push_back([&stick] { Report(stick, Vec2{}); });
            continue;
        }
        auto found = FindControls(device + *word);
        // A stick's single directions are refused; it is pushed by its name and two numbers
        // instead.
        if (found.empty() || word->find("Stick/") != word->npos) throw std::runtime_error("nobody can press " + *word);
        Report(*found.front().control, 1);
        letGo.push_back([control = found.front().control] { Report(*control, 0); });
    }
    co_await Finish(grip, [letGo] {
        for (auto& one : letGo) one();
    });
}
