/*
 * Holds the tables that tie names in binding data to the controls inside the shared `devices`, and
 * the searches over them. A path is first looked up as a usage, which expands into further paths,
 * and otherwise split into a layout and a name that is compared with a list of all controls. That
 * list is built on first use and holds plain pointers, which works because the controls sit in
 * fixed arrays and members of one global object.
 */
#include "engine/input/devices.h"

#include <utility>

#include "engine/data/log.h"
#include "engine/input/backend.h"
#include "engine/reset.h"
#include "engine/time/clock.h"

namespace engine {

// Assigned in place, so pointers to controls in the list and in bindings stay valid across a
// reset.
static const bool UNNAMED = AtReset([] { devices = {}; });

// Without the test for frame 0, every control would read as pressed before the first frame, since
// pressedIn starts at 0 as well.
bool Control::Pressed() const { return pressedIn == now.frame && now.frame; }
bool Control::Released() const { return releasedIn == now.frame && now.frame; }

void Mouse::MoveTo(Vec2 windowPixels) {
    // Written past the reports: `changed` keeps its number, so bindings do not take this for a
    // movement.
    position.value = windowPixels;
    MoveSystemPointer(windowPixels);
}

bool Keyboard::AnyHeld() const { return std::ranges::any_of(keys, &Control::held); }
bool Keyboard::AnyPressed() const { return std::ranges::any_of(keys, &Control::Pressed); }

int Touchscreen::TouchCount() const { return std::ranges::count_if(touches, &Touch::IsDown); }

/// From usage number 4 on.
static constexpr std::string_view keyNames[] = {
    "a",          "b",           "c",          "d",           "e",
    "f",          "g",           "h",          "i",           "j",
    "k",          "l",           "m",          "n",           "o",
    "p",          "q",           "r",          "s",           "t",
    "u",          "v",           "w",          "x",           "y",
    "z",          "1",           "2",          "3",           "4",
    "5",          "6",           "7",          "8",           "9",
    "0",          "enter",       "escape",     "backspace",   "tab",
    "space",      "minus",       "equals",     "leftBracket", "rightBracket",
    "backslash",  "hash",        "semicolon",  "quote",       "backquote",
    "comma",      "period",      "slash",      "capsLock",    "f1",
    "f2",         "f3",          "f4",         "f5",          "f6",
    "f7",         "f8",          "f9",         "f10",         "f11",
    "f12",        "printScreen", "scrollLock", "pause",       "insert",
    "home",       "pageUp",      "delete",     "end",         "pageDown",
    "rightArrow", "leftArrow",   "downArrow",  "upArrow"};
static constexpr std::string_view modifierNames[] = {"leftCtrl",  "leftShift",  "leftAlt",  "leftMeta",
                                                     "rightCtrl", "rightShift", "rightAlt", "rightMeta"};
// A key's index is its place in the table plus these. "a" is 4, "1" is 26 places on at 30, and
// "upArrow" ends the row at 82; "rightCtrl" is 224 + 4 = 228.
static constexpr int firstKey = 4, firstModifier = 224;

// Must keep the order of Gamepad::Button, because the place in this table is used as the index of
// the button.
static constexpr std::string_view gamepadButtons[Gamepad::ButtonCount] = {
    "dpad/up",        "dpad/down",       "dpad/left",    "dpad/right",    "buttonSouth", "buttonEast",
    "buttonWest",     "buttonNorth",     "leftShoulder", "rightShoulder", "leftTrigger", "rightTrigger",
    "leftStickPress", "rightStickPress", "select",       "start"};

static bool SameName(std::string_view a, std::string_view b) {
    // The characters are taken as unsigned because tolower is undefined for negative values. Names
    // of different length are unequal.
    return std::ranges::equal(a, b,
                              [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

namespace {

struct NamedControl {
    const Device* device;
    std::string name;
    Control* control;
};

const std::vector<NamedControl>& AllControls() {
    static const auto all = [] {
        // Bound by reference and by position: the pointers below must lead into the global object,
        // and the names follow the order of the members of Devices.
        auto& [mouse, keyboard, screen, pad] = devices;
        std::vector<NamedControl> named{
            {&mouse, "leftButton", &mouse.buttons[0]},   {&mouse, "rightButton", &mouse.buttons[1]},
            {&mouse, "middleButton", &mouse.buttons[2]}, {&mouse, "position", &mouse.position},
            {&mouse, "scroll", &mouse.scroll},           {&screen, "press", &screen.touches[0].press}};
        for (int i = 0; auto name : keyNames)
            named.push_back({&keyboard, std::string(name), &keyboard.keys[firstKey + i++]});
        for (int i = 0; auto name : modifierNames)
            named.push_back({&keyboard, std::string(name), &keyboard.keys[firstModifier + i++]});
        for (int i = 0; auto name : gamepadButtons) named.push_back({&pad, std::string(name), &pad.buttons[i++]});
        // Each stick is listed whole and by its four directions, so both "leftStick" and
        // "leftStick/up" can be bound.
        for (auto [name, stick] : {std::pair("leftStick", &pad.leftStick), {"rightStick", &pad.rightStick}}) {
            named.push_back({&pad, name, stick});
            for (auto [part, control] : {std::pair("/up", &stick->up),
                                         {"/down", &stick->down},
                                         {"/left", &stick->left},
                                         {"/right", &stick->right}})
                named.push_back({&pad, std::string(name) + part, control});
        }
        auto touch = [&](std::string name, Touch& touch) {
            named.push_back({&screen, name + "/position", &touch.position});
            named.push_back({&screen, name + "/press", &touch.press});
            named.push_back({&screen, name + "/tap", &touch.tap});
        };
        touch("primaryTouch", screen.touches[0]);
        for (int i = 0; auto& one : screen.touches) touch("touch" + std::to_string(i++), one);
        return named;
    }();
    return all;
}

/// What a path may begin with.
struct Layout {
    std::string_view name;
    const Device* device = nullptr;
    std::optional<GamepadFamily> family = {};
};
// The family layouts share the one gamepad and differ in the family that their controls are tagged
// with. Those without a device are known names that give no controls.
const Layout layouts[] = {{"<Mouse>/", &devices.mouse},
                          {"<Keyboard>/", &devices.keyboard},
                          {"<Touchscreen>/", &devices.touchscreen},
                          {"<Gamepad>/", &devices.gamepad},
                          {"<XInputController>/", &devices.gamepad, GamepadFamily::XBox},
                          {"<DualShockGamepad>/", &devices.gamepad, GamepadFamily::PlayStation},
                          {"<SwitchProControllerHID>/", &devices.gamepad, GamepadFamily::Switch},
                          {"<Joystick>/"},
                          {"<Pen>/"},
                          {"<XRController>/"}};

/// Controls that mean the same on every device that has one. One family of gamepads confirms where the others go back.
const struct {
    std::string_view path;
    std::vector<std::string_view> controls;
} usages[] = {
    {"*/{Submit}", {"<Keyboard>/enter", "<Keyboard>/space", "<Gamepad>/{Submit}"}},
    {"*/{Cancel}", {"<Keyboard>/escape", "<Gamepad>/{Cancel}"}},
    {"*/{Back}", {"<Keyboard>/escape", "<Gamepad>/{Cancel}"}},
    {"<Gamepad>/{Submit}",
     {"<XInputController>/buttonSouth", "<DualShockGamepad>/buttonSouth", "<SwitchProControllerHID>/buttonEast"}},
    {"<Gamepad>/{Cancel}",
     {"<XInputController>/buttonEast", "<DualShockGamepad>/buttonEast", "<SwitchProControllerHID>/buttonSouth"}}};

/// "touch*/press" means that of every finger.
bool Matches(std::string_view pattern, std::string_view name) {
    auto star = pattern.find('*');
    if (star == pattern.npos) return SameName(pattern, name);
    auto end = pattern.substr(star + 1);
    // The star stands for at least one character: "touch3/press" has 12 against 5 + 6, while
    // "touch/press" has just 11 and fails. The test of the size comes first, as the last substr
    // would otherwise start before the name. Any further star is compared literally.
    return name.size() > star + end.size() && SameName(pattern.substr(0, star), name.substr(0, star)) &&
           SameName(end, name.substr(name.size() - end.size()));
}

}  // namespace

const Control& Keyboard::operator[](std::string_view name) const {
    // Compares addresses, so this works on the keyboard in `devices`; a copy of it finds no key
    // and throws.
    for (auto& [device, own, control] : AllControls())
        if (device == this && SameName(own, name)) return *control;
    throw std::out_of_range("no key is named " + std::string(name));
}

const Device* FindDevice(std::string_view name) {
    // The slash at the end of the layout's name is left off. The result is null both for an
    // unknown name and for a known layout without a device.
    for (auto& layout : layouts)
        if (SameName(layout.name.substr(0, layout.name.size() - 1), name)) return layout.device;
    return nullptr;
}

std::vector<FoundControl> FindControls(std::string_view path) {
    std::vector<FoundControl> found;
    for (auto& usage : usages)
        if (SameName(path, usage.path))
            for (auto one : usage.controls)
                for (auto& control : FindControls(one)) found.push_back(control);
    for (auto& layout : layouts) {
        if (!SameName(layout.name, path.substr(0, layout.name.size()))) continue;
        // Leaves before the error below, so that data may name devices that are never there
        // without filling the log.
        if (!layout.device) return {};
        // The family travels with the control instead of filtering here, because the gamepad may
        // change after the binding is made.
        for (auto& [device, name, control] : AllControls())
            if (device == layout.device && Matches(path.substr(layout.name.size()), name))
                found.push_back({control, device, layout.family});
    }
    if (found.empty()) LogError("no device has a control " + std::string(path));
    return found;
}

}  // namespace engine
