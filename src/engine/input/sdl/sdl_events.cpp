/*
 * Sorts SDL's events by device and hands them on as reports, with places turned from window units
 * counted from the top into picture pixels counted from the bottom. TakeInput is the way in;
 * mouse, touch and gamepad events pass through functions of their own, which drop what must not
 * count. Two pieces of state last between events: the gamepad in use with its axes, and the system
 * pointer's place with a flag for when the game leads its own pointer elsewhere. TakeMotion
 * compares each move with that place to tell a hand from a warp.
 */
#include "engine/input/sdl/sdl_events.h"

#include <SDL.h>

#include <array>

#include "engine/application/platform.h"
#include "engine/input/backend.h"
#include "engine/render/screen_size.h"

namespace engine {

// Changed only in Use, which reads the axes anew and reports the family along with it.
static SDL_GameController* pad = nullptr;                // the one in use, of all that are open
static std::array<float, SDL_CONTROLLER_AXIS_MAX> axes;  // of that, as last reported

/// The window counts from its top, in units of its own; they need not be whole pixels.
static Vec2 SizeInUnits(SDL_Window* window) {
    int width = 0, height = 0;
    if (window) SDL_GetWindowSize(window, &width, &height);
    // Without a window, or with a side of 0, its pixels stand in: the scale that the callers make
    // of this is then 1.
    return width && height ? Vec2(float(width), float(height)) : WindowPixels();
}
static Vec2 FromWindow(SDL_Window* window, SDL_Point place) {
    auto size = SizeInUnits(window);
    // Row 0 is the topmost, hence the - 1. With 800 x 600 units on 1600 x 1200 pixels and no rims,
    // (100, 0) is flipped to (100, 599) and scaled to (200, 1198).
    return Vec2(float(place.x), size.y - 1 - float(place.y)) * (WindowPixels() / size) - screenRim;
}
SDL_Point ToWindow(SDL_Window* window, Vec2 place) {
    auto size = SizeInUnits(window);
    place = (place + screenRim) * (size / WindowPixels());
    // FromWindow backwards: (200, 1198) is halved to (100, 599), and 600 - 1 - 599 gives row 0
    // again.
    return {int(std::round(place.x)), int(size.y - 1 - std::round(place.y))};
}
SDL_Rect ToWindow(SDL_Window* window, const Rect& area) {
    auto size = SizeInUnits(window), scale = size / WindowPixels();
    // These are edges and not pixels, so the flip below has no - 1: from 100 to 150 in a height of
    // 600 means top 450 and bottom 500. Sizes are differences of rounded edges, so areas that
    // share an edge neither overlap nor leave a gap.
    auto low = (area.Low() + screenRim) * scale, high = (area.High() + screenRim) * scale;
    int left = int(std::round(low.x)), right = int(std::round(high.x));
    int top = int(size.y - std::round(high.y)), bottom = int(size.y - std::round(low.y));
    return {left, top, right - left, bottom - top};
}

bool SeesDesktop() { return SDL_GetCurrentVideoDriver() != std::string_view("wayland"); }

/// Where the system's pointer stands in the window, as far as we know.
static SDL_Point systemPointer;
static bool isLeftThere = false;  // while the game leads its own elsewhere

void FindMouse(SDL_Window* window, Vec2 sizeBefore) {
    if (SeesDesktop()) {
        // Over another window the last known place stays.
        if (SDL_GetMouseFocus() != window) return;
        int left = 0, top = 0;
        // Both are counted on the desktop: a mouse at (500, 400) and a window at (300, 100) make
        // (200, 300).
        SDL_GetGlobalMouseState(&systemPointer.x, &systemPointer.y);
        SDL_GetWindowPosition(window, &left, &top);
        systemPointer = {systemPointer.x - left, systemPointer.y - top};
    } else {  // nothing is told before the mouse moves: till then it stays on what it points at
        if (isLeftThere || screenSize == sizeBefore) return;
        // The picture is taken to grow with its height around its middle. From 1600 x 900 to 1920
        // x 1080, a mouse at (1000, 450) is 200 right of the middle, then 240, so it ends at
        // (1200, 540).
        auto fromMiddle = (devices.mouse.position.value - sizeBefore * 0.5f) * (screenSize.y / sizeBefore.y);
        systemPointer = ToWindow(window, screenSize * 0.5f + fromMiddle);
    }
    // Not ReportMouse, as this must not pass for a move by hand.
    if (!isLeftThere) ReportMousePlace(FromWindow(window, systemPointer));
}

/// Wayland doesn't know such a move: the mouse would be locked in the window instead.
void MoveSystemPointer(Vec2 to) {
    auto* window = SDL_GetMouseFocus();
    isLeftThere = std::getenv("WAYLAND_DISPLAY");
    if (!window || isLeftThere) return;
    // Remembered before the warp, so that TakeMotion finds a distance of 0 if the move is reported
    // after all.
    systemPointer = ToWindow(window, to);
    SDL_WarpMouseInWindow(window, systemPointer.x, systemPointer.y);
    // Where it stood before doesn't count any more, whoever brought it there.
    SDL_PumpEvents();
    // Pumping comes first, since flushing drops only what is already in SDL's queue.
    SDL_FlushEvent(SDL_MOUSEMOTION);
}

void ReadKeyboard() {
    for (int i = 0; i < 26; i++) {
        // Goes by the position of the key: where a French layout prints A on the key that is Q in
        // the US, the entry for Q becomes 'A'.
        int printed = SDL_GetKeyFromScancode(SDL_Scancode(SDL_SCANCODE_A + i));
        bool isPlain = printed > ' ' && printed < 127;  // else an English letter stands for it
        devices.keyboard.letters[std::size_t(i)] = char(isPlain ? std::toupper(printed) : 'A' + i);
    }
}

void Rumble(float low, float high) {
    // Clamped first, as a float beyond the range of Uint16 has no defined conversion. 0.5 becomes
    // 32767.
    auto strength = [](float speed) { return Uint16(std::clamp(speed, 0.0f, 1.0f) * 0xFFFF); };
    // Lasts 250 milliseconds. StepInput renews it in each frame while a gamepad is present, so the
    // motors stop by themselves once the frames do.
    if (pad) SDL_GameControllerRumble(pad, strength(low), strength(high), 250);
}

static GamepadFamily FamilyOf(SDL_GameController* controller) {
    switch (SDL_GameControllerGetType(controller)) {
        case SDL_CONTROLLER_TYPE_PS3:
        case SDL_CONTROLLER_TYPE_PS4:
        case SDL_CONTROLLER_TYPE_PS5:
            return GamepadFamily::PlayStation;
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_PRO:
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_LEFT:
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_RIGHT:
        case SDL_CONTROLLER_TYPE_NINTENDO_SWITCH_JOYCON_PAIR:
            return GamepadFamily::Switch;
        default:
            return GamepadFamily::XBox;
    }
}

// The range of SDL is lopsided: -32768 / 32767 would be slightly below -1.
static float Deflection(int value) { return std::max(-1.0f, float(value) / SDL_JOYSTICK_AXIS_MAX); }

static void Use(SDL_GameController* controller) {
    // Going on with the same one would let go of all its buttons, as ReportGamepad does, at each
    // press.
    if (controller == pad) return;
    pad = controller;
    // An event tells of one axis only, and TakeAxis joins it with the stored other one, which must
    // not be that of the gamepad before. Without a gamepad SDL answers 0.
    for (int i = 0; i < SDL_CONTROLLER_AXIS_MAX; i++)
        axes[i] = Deflection(SDL_GameControllerGetAxis(pad, SDL_GameControllerAxis(i)));
    ReportGamepad(pad ? std::optional(FamilyOf(pad)) : std::nullopt);
}

static void Unplug(SDL_JoystickID id) {
    auto* gone = SDL_GameControllerFromInstanceID(id);
    // Before it is closed, or pad would point to a controller that is gone.
    if (gone == pad) Use(nullptr);
    SDL_GameControllerClose(gone);
    // Takes the first other one that is open, and stops there.
    for (int i = 0; !pad && i < SDL_NumJoysticks(); i++)
        if (auto* other = SDL_GameControllerFromInstanceID(SDL_JoystickGetDeviceInstanceID(i))) Use(other);
}

/// Both directions of a stick are one report.
static void TakeAxis(const SDL_ControllerAxisEvent& event) {
    if (event.axis >= axes.size()) return;
    auto& ours = devices.gamepad;
    // Stored before the switch, since a stick's report is made of both its axes.
    axes[event.axis] = Deflection(event.value);
    switch (event.axis) {
        case SDL_CONTROLLER_AXIS_LEFTX:
        case SDL_CONTROLLER_AXIS_LEFTY:
            // SDL counts a stick's y downwards, the engine upwards.
            return Report(ours.leftStick, {axes[SDL_CONTROLLER_AXIS_LEFTX], -axes[SDL_CONTROLLER_AXIS_LEFTY]});
        case SDL_CONTROLLER_AXIS_RIGHTX:
        case SDL_CONTROLLER_AXIS_RIGHTY:
            return Report(ours.rightStick, {axes[SDL_CONTROLLER_AXIS_RIGHTX], -axes[SDL_CONTROLLER_AXIS_RIGHTY]});
        case SDL_CONTROLLER_AXIS_TRIGGERLEFT:
            return Report(ours.buttons[Gamepad::LeftTrigger], axes[event.axis]);
        case SDL_CONTROLLER_AXIS_TRIGGERRIGHT:
            return Report(ours.buttons[Gamepad::RightTrigger], axes[event.axis]);
    }
}

static void TakeGamepad(const SDL_Event& event) {
    // In the order of SDL's buttons. ButtonCount stands at the guide button, which is passed over
    // below.
    static constexpr int ours[] = {Gamepad::South,        Gamepad::East,           Gamepad::West,
                                   Gamepad::North,        Gamepad::Select,         Gamepad::ButtonCount,
                                   Gamepad::Start,        Gamepad::LeftStickPress, Gamepad::RightStickPress,
                                   Gamepad::LeftShoulder, Gamepad::RightShoulder,  Gamepad::DpadUp,
                                   Gamepad::DpadDown,     Gamepad::DpadLeft,       Gamepad::DpadRight};
    // This is an instance id except in SDL_CONTROLLERDEVICEADDED, where it is an index of devices;
    // there the result is replaced. Events of unrelated kinds get here too and match no case.
    auto* from = SDL_GameControllerFromInstanceID(event.cdevice.which);
    switch (event.type) {
        case SDL_CONTROLLERDEVICEADDED:
            SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "0");  // south is south, whatever is printed on it
            from = SDL_GameControllerOpen(event.cdevice.which);
            // The first one is used at once. Later ones stay open and take over when one of their
            // buttons is pressed.
            return pad ? void() : Use(from);
        case SDL_CONTROLLERDEVICEREMOVED:
            return Unplug(event.cdevice.which);
        case SDL_CONTROLLERBUTTONDOWN:
            Use(from);
            [[fallthrough]];
        case SDL_CONTROLLERBUTTONUP:
            // A release on a gamepad that is not in use is dropped: its buttons were let go when
            // the other one took over.
            if (from == pad && event.cbutton.button < std::size(ours) &&
                ours[event.cbutton.button] < Gamepad::ButtonCount)
                Report(devices.gamepad.buttons[ours[event.cbutton.button]], event.cbutton.state);
            return;
        case SDL_CONTROLLERAXISMOTION:
            if (from == pad) TakeAxis(event.caxis);
            return;
    }
}

/// Only by a hand: the system also reports what the game has moved. A mouse that was left behind may tremble there.
static void TakeMotion(const SDL_MouseMotionEvent& motion) {
    auto [x, y] = systemPointer;
    // Measured from the place last taken, which small moves leave as it is, so slow steps in one
    // direction add up. Of a mouse left at (100, 100), (103, 104) is 5 away and ignored.
    if (std::hypot(motion.x - x, motion.y - y) <= (isLeftThere ? 6 : 0)) return;
    isLeftThere = false;
    systemPointer = {motion.x, motion.y};
    ReportMouse(FromWindow(SDL_GetWindowFromID(motion.windowID), systemPointer));
}

/// Black rims take no press and no wheel. Where a press has begun in the picture, it may end there.
static bool IsOnRim(Vec2 place) {
    auto [x, y] = place;
    // Only a side that has rims counts: with a rim of (0, 60), y = -1 is on it, but x = -1 is not.
    return (screenRim.x > 0 && (x < 0 || x >= screenSize.x)) || (screenRim.y > 0 && (y < 0 || y >= screenSize.y));
}
bool MouseIsOnRim(SDL_Window* window) { return !isLeftThere && IsOnRim(FromWindow(window, systemPointer)); }

/// Buttons count where the mouse is. What their events tell of it may be older than the window's present size.
static void TakeMouse(const SDL_Event& event) {
    // Either way the same touch also comes as finger events and would count twice. Motion, button
    // and wheel events have windowID and which in the same place, so the motion member reads them
    // for all three.
    if (event.motion.which == SDL_TOUCH_MOUSEID || SDL_GetHintBoolean(SDL_HINT_MOUSE_TOUCH_EVENTS, SDL_FALSE)) return;
    devices.mouse.present = true;
    auto& button = event.button;
    if (event.type == SDL_MOUSEMOTION) return TakeMotion(event.motion);
    // A release passes even here, or a button pressed in the picture would stay held.
    if (event.type != SDL_MOUSEBUTTONUP && MouseIsOnRim(SDL_GetWindowFromID(event.motion.windowID))) return;
    if (event.type == SDL_MOUSEWHEEL) return ReportScroll({event.wheel.preciseX, event.wheel.preciseY});
    auto& [left, right, middle] = devices.mouse.buttons;
    if (button.button == SDL_BUTTON_LEFT) Report(left, button.state);
    if (button.button == SDL_BUTTON_RIGHT) Report(right, button.state);
    if (button.button == SDL_BUTTON_MIDDLE) Report(middle, button.state);
}

static void TakeTouch(const SDL_TouchFingerEvent& touch) {
    devices.touchscreen.present = true;
    auto phase = touch.type == SDL_FINGERDOWN ? TouchPhase::Began
                 : touch.type == SDL_FINGERUP ? TouchPhase::Ended
                                              : TouchPhase::Moved;
    // SDL gives fractions from the top left: on 1600 x 1200 pixels without rims, (0.25, 0.25) is
    // (400, 900).
    auto place = Vec2{touch.x, 1 - touch.y} * WindowPixels() - screenRim;
    // Later events of this finger then find no touch that it holds, and ReportTouch drops them.
    if (phase == TouchPhase::Began && IsOnRim(place)) return;
    ReportTouch(touch.fingerId, phase, place);
}

void TakeInput(const SDL_Event& event) {
    if (platform == Platform::Desktop) devices.mouse.present = devices.keyboard.present = true;
    switch (event.type) {
        case SDL_KEYMAPCHANGED:
            return ReadKeyboard();
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            devices.keyboard.present = true;
            // A held key repeats its event with the same state, which Set passes over as no
            // change.
            if (event.key.keysym.scancode < devices.keyboard.keys.size())
                Report(devices.keyboard.keys[event.key.keysym.scancode], event.key.state);
            return;
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
        case SDL_MOUSEWHEEL:
            return TakeMouse(event);
        case SDL_FINGERDOWN:
        case SDL_FINGERUP:
        case SDL_FINGERMOTION:
            return TakeTouch(event.tfinger);
        default:
            return TakeGamepad(event);
    }
}

}  // namespace engine
