/*
 * Feeds SDL events into engine::TakeInput and checks what engine::devices holds once the stage has
 * stepped. Some tests build their events by hand; the gamepad test attaches virtual joysticks and
 * lets SDL queue the events itself. Positions go in as window units counted from the top and come
 * out as picture pixels counted from the bottom. The devices, the screen size and the rim are
 * globals, so a test that depends on a special size or rim sets it before it sends anything.
 */
#include "engine/input/sdl/sdl_events.h"

#include <SDL.h>

#include "engine/input/devices.h"
#include "engine/render/screen_size.h"
#include "tests/stage.h"

using engine::devices, engine::Gamepad, engine::Vec2;

struct SdlInput : testing::Test {
    SdlInput() {
        // Both hints have to be set before SDL_Init, which chooses the video driver. The dummy
        // driver needs no display.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        // SDL drops joystick events while no window has the focus, unless this hint allows them.
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
        SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER);
        window = SDL_CreateWindow("", 0, 0, 960, 540, 0);  // half as many units as pixels
    }
    ~SdlInput() override { SDL_Quit(); }
    void Step() {
        SDL_Event event;
        while (SDL_PollEvent(&event)) engine::TakeInput(event);
        stage.Step();
    }
    Stage stage;
    SDL_Window* window;
};

TEST_F(SdlInput, ComesFromKeysMouseAndFingers) {
    auto id = SDL_GetWindowID(window);
    SDL_Event events[5]{};
    events[0].key = {SDL_KEYDOWN, 0, id, SDL_PRESSED, 0, 0, 0, {SDL_SCANCODE_UP, SDLK_UP, 0, 0}};
    events[1].motion = {SDL_MOUSEMOTION, 0, id, 0, 0, 10, 539, 10, 0};
    // SDL numbers the right button 3 and the middle one 2; in the devices the right one has index
    // 1.
    events[2].button = {SDL_MOUSEBUTTONDOWN, 0, id, 0, SDL_BUTTON_RIGHT, SDL_PRESSED, 1, 0, 10, 539};
    events[3].wheel.type = SDL_MOUSEWHEEL;
    // The whole-number y stays 0, so the scroll can come from the precise value alone.
    events[3].wheel.preciseY = -1;
    events[4].tfinger = {SDL_FINGERDOWN, 0, 1, 9, 0.5f, 0.25f, 0, 0, 1, id};
    for (auto& event : events) engine::TakeInput(event);
    stage.Step();
    EXPECT_TRUE(devices.keyboard["upArrow"].Pressed());
    EXPECT_TRUE(devices.mouse.buttons[1].held);
    // Row 539 is the last of 540, hence 0 from below; 10 units are 20 pixels.
    EXPECT_EQ(devices.mouse.position.value, Vec2(20, 0));
    EXPECT_EQ(devices.mouse.scroll.value, Vec2(0, -1));
    // Fingers come as fractions of the window: 0.5 * 1920 = 960, and (1 - 0.25) * 1080 = 810.
    EXPECT_EQ(devices.touchscreen.touches[0].position.value, Vec2(960, 810));
}

/// The window is as high as 1080 pixels; 90 of them stay black below the picture, and above.
TEST_F(SdlInput, CountsFromThePictureAndNotOnTheRim) {
    engine::screenSize = {1920, 900};
    engine::screenRim = {0, 90};
    // The rim of 90 pixels is 45 units. Row 44 gives 2 * (539 - 44) - 90 = 900, just above the
    // picture; row 494 gives 2 * 45 - 90 = 0, its lowest place.
    for (auto [y, ours, counts] : {std::tuple{44, 900, false}, {45, 898, true}, {494, 0, true}, {495, -2, false}}) {
        SDL_Event event{};
        event.motion = {SDL_MOUSEMOTION, 0, SDL_GetWindowID(window), 0, 0, 10, y, 1, 1};
        engine::TakeInput(event);
        event.button = {SDL_MOUSEBUTTONDOWN, 0, SDL_GetWindowID(window), 0, SDL_BUTTON_LEFT, 1, 1, 0, 10, y};
        engine::TakeInput(event);
        SDL_Event finger{};
        // The half puts the finger in the middle of its unit. Without it, rows 45 and 495 would
        // lie exactly on the edges of the picture.
        finger.tfinger = {SDL_FINGERDOWN, 0, 1, 9, 0.5f, (float(y) + 0.5f) / 540, 0, 0, 1, SDL_GetWindowID(window)};
        engine::TakeInput(finger);
        stage.Step();
        EXPECT_EQ(devices.mouse.position.value, Vec2(20, ours));
        EXPECT_EQ(devices.mouse.buttons[0].held, counts) << y;
        EXPECT_EQ(devices.touchscreen.TouchCount(), counts) << y;
        // Mouse and finger are let go in every round, even after a press that did not count, so
        // that the next row starts with nothing held.
        event.button.type = SDL_MOUSEBUTTONUP, event.button.state = 0;
        engine::TakeInput(event);
        finger.tfinger.type = SDL_FINGERUP;
        engine::TakeInput(finger);
        stage.Step();
        EXPECT_FALSE(devices.mouse.buttons[0].held);
    }
    engine::screenRim = {};
}

/// At 175%, a display of 2560 x 1440 pixels has 1463 x 823 units.
TEST_F(SdlInput, ReachesBothEdgesOfTheScreen) {
    SDL_SetWindowSize(window, 1463, 823);
    engine::screenSize = {2560, 1440};
    SDL_Event event{};
    // Row 822 is the last one. Multiplied by 1.75 it gives 1438.5, short of 1440, and yet it has
    // to reach 0.
    event.motion = {SDL_MOUSEMOTION, 0, SDL_GetWindowID(window), 0, 0, 800, 822, 1, 1};
    engine::TakeInput(event);
    event.tfinger = {SDL_FINGERDOWN, 0, 1, 9, 0.5f, 0, 0, 0, 1, SDL_GetWindowID(window)};
    engine::TakeInput(event);
    stage.Step();
    EXPECT_EQ(devices.mouse.position.value.y, 0);
    EXPECT_EQ(devices.touchscreen.TouchCount(), 1);
}

/// Wayland lets nobody move the system's pointer: it lies where the hand left it.
TEST_F(SdlInput, LeavesOutAMouseThatTremblesBesideAGamepad) {
    setenv("WAYLAND_DISPLAY", "none", 1);
    auto move = [&](int x) {
        SDL_Event event{};
        event.motion = {SDL_MOUSEMOTION, 0, SDL_GetWindowID(window), 0, 0, x, 269, 1, 0};
        engine::TakeInput(event);
        stage.Step();
        return devices.mouse.position.value;
    };
    EXPECT_EQ(move(100), Vec2(200, 540));
    devices.mouse.MoveTo({900, 700});
    // These places are at most 4 units from 100, where the hand left the mouse, so the position
    // set by MoveTo stays.
    for (int x : {101, 104, 99}) EXPECT_EQ(move(x), Vec2(900, 700));
    EXPECT_EQ(move(107), Vec2(214, 540));
    // Once the mouse has taken over, a single unit is enough to move it.
    EXPECT_EQ(move(108), Vec2(216, 540));
    unsetenv("WAYLAND_DISPLAY");
}

TEST_F(SdlInput, ComesFromTheGamepadWhoseButtonWasPressedLast) {
    // Static, because the lambda below has to become a plain function pointer and so cannot
    // capture anything.
    static int rumble;
    SDL_VirtualJoystickDesc pad{};
    pad.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
    pad.type = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
    pad.naxes = SDL_CONTROLLER_AXIS_MAX;
    pad.nbuttons = SDL_CONTROLLER_BUTTON_MAX;
    pad.Rumble = [](void*, Uint16 low, Uint16) { return rumble = low, 0; };
    int places[] = {SDL_JoystickAttachVirtualEx(&pad), SDL_JoystickAttachVirtualEx(&pad)};
    Step();
    ASSERT_TRUE(devices.gamepad.present);
    auto* first = SDL_JoystickOpen(places[0]);
    auto* second = SDL_JoystickOpen(places[1]);

    SDL_JoystickSetVirtualButton(first, SDL_CONTROLLER_BUTTON_A, 1);
    // The axis of SDL points down, so its minimum is a stick pushed up, which reads as +1.
    SDL_JoystickSetVirtualAxis(first, SDL_CONTROLLER_AXIS_LEFTY, SDL_JOYSTICK_AXIS_MIN);
    devices.gamepad.lowMotor = 1;
    Step();
    EXPECT_TRUE(devices.gamepad.buttons[Gamepad::South].held);
    EXPECT_EQ(devices.gamepad.leftStick.value, Vec2(0, 1));
    EXPECT_EQ(rumble, 0xFFFF);

    SDL_JoystickSetVirtualAxis(first, SDL_CONTROLLER_AXIS_RIGHTX, SDL_JOYSTICK_AXIS_MAX);
    // This makes SDL queue the peak. Without it the two settings would merge into 0 and no event
    // would tell of the push.
    SDL_JoystickUpdate();
    SDL_JoystickSetVirtualAxis(first, SDL_CONTROLLER_AXIS_RIGHTX, 0);  // it is back before anybody has looked
    Step();
    EXPECT_EQ(devices.gamepad.rightStick.value, Vec2(1, 0));

    SDL_JoystickSetVirtualButton(second, SDL_CONTROLLER_BUTTON_DPAD_LEFT, 1);
    Step();
    EXPECT_TRUE(devices.gamepad.buttons[Gamepad::DpadLeft].held);
    // South is still down on the first pad, but the second one now speaks for the gamepad.
    EXPECT_FALSE(devices.gamepad.buttons[Gamepad::South].held);
    // The higher place goes first, since detaching place 0 would move the other pad down to it.
    for (int place : {1, 0}) SDL_JoystickDetachVirtual(place);
    Step();
    EXPECT_FALSE(devices.gamepad.present);
}
