/*
 * Tests which device the game believes the player is using, and what depends on that. The mode
 * changes when a device is newly used, not while something is merely held, and listeners hear of
 * the changes. Further tests cover the plain questions about keys, mouse and fingers, the pictures
 * for the gamepad in hand, and the labels printed on button signs. The devices keep their state
 * between steps, so a button pressed in one case is still down in the next unless it is released.
 */
#include "input/input_mode.h"

#include "engine/application/platform.h"
#include "engine/data/scenes.h"
#include "engine/text/text.h"
#include "input/gamepad_look.h"
#include "input/gameplay_input.h"
#include "input/input_manager.h"
#include "tests/stage.h"

using engine::GamepadFamily, engine::Platform;
using GameInput::GameInputManager, GameInput::InputMode;
using enum GameInput::InputMode;

TEST(InputMode, FollowsTheDeviceOfWhatHasStarted) {
    Stage stage;
    std::vector<GameInput::InputMode> notices;
    GameInputManager::Load();
    GameInputManager::OnInputModeChange.Add({}, [&](auto mode) { notices.push_back(mode); });
    // The order of the cases matters. They share one stage and release nothing, so each shows that
    // what the earlier ones still hold doesn't count as new input, and the last one relies on it.
    struct {
        std::function<void()> input;
        GameInput::InputMode before;
        std::vector<GameInput::InputMode> notices;
    } cases[] = {
        {[&] { stage.Pad().Press("buttonSouth"); }, KeyboardMouse, {GamePad}},
        {[&] { stage.Pad().Press("buttonNorth"); }, GamePad, {}},
        {[&] {
             // Too small a push to mean anything. The two buttons held from the cases above don't
             // bring the gamepad back either.
             stage.Pad().LeftStick({0.1f, 0});
         },
         KeyboardMouse,
         {}},
        {[&] { stage.Keyboard().Press("tab"); }, GamePad, {KeyboardMouse}},
        {[&] {
             // The first place the mouse reports is no movement, as there is nothing to compare it
             // with.
             stage.Mouse().Move({50, 50});
         },
         GamePad,
         {}},
        {[&] {
             stage.Mouse().Press({50, 50}, 0);
         },
         GamePad,
         {KeyboardMouse}},
        {[&] {
             // Any button of the two tried here will do, and the mouse takes over from touch as it
             // does from the gamepad.
             stage.Mouse().Press({50, 50}, 1);
         },
         InputMode::Touch,
         {KeyboardMouse}},
        {[] {
             // A new place without a hand on the mouse must not take the mode from the gamepad.
             engine::ReportMousePlace({400, 300});  // the window has changed beneath it
         },
         GamePad,
         {}},
        {[&] {
             stage.Touch().Press({50, 50});
         },
         KeyboardMouse,
         {}},
        {[&] {
             // Even with this set, a finger doesn't change the mode during an ordinary step; the
             // explicit check in the next case does end in touch.
             GameInputManager::CheckTouchWithOutMobiles = true;
             stage.Touch(1).Press({50, 50});
         },
         KeyboardMouse,
         {}},
        {[&] { GameInputManager::CustomCheck(); },
         InputMode::Touch,
         {GamePad, KeyboardMouse, InputMode::Touch}},  // all are held by now
    };
    for (auto& [input, before, expected] : cases) {
        GameInputManager::SetInputMode(before);
        // Setting the starting mode may itself give notice, which isn't part of what the case is
        // about.
        notices.clear();
        input();
        stage.Step();
        EXPECT_EQ(notices, expected) << &input - &cases[0].input;
    }
}

TEST(InputMode, BeginsWithTheGamepadThatIsPluggedIn) {
    for (bool movesMouse : {false, true}) {
        Stage stage;
        stage.Pad();
        GameInputManager::Load();
        // Loading alone doesn't choose the gamepad; that comes with the steps.
        EXPECT_TRUE(GameInputManager::IsKeyMouse());
        if (movesMouse) {
            // The first report gives the mouse a place. The second, 200 pixels away, is a movement
            // and outweighs the gamepad that is merely plugged in.
            stage.Mouse().Move({300, 300});
            stage.Step();
            stage.Mouse().Move({500, 300});
        }
        stage.Step();
        EXPECT_EQ(GameInputManager::IsGamePad(), !movesMouse);
    }
}

TEST(InputMode, GoesToTheMouseAsSoonAsAHandMovesIt) {
    Stage stage;
    GameInputManager::Load();
    stage.Mouse().Move({300, 300});
    stage.Step();
    GameInputManager::SetInputMode(GamePad);
    // The game's own move is taken as the new resting place, so it isn't mistaken for a hand,
    // however far it goes.
    InputManager::SetMousePosition({700, 300});  // the game does that
    stage.Step();
    // Two pixels across and one up are below what counts as a movement; the 18 pixels of the next
    // move are above it.
    stage.Mouse().Move({702, 301});  // somebody has touched the table
    stage.Step();
    EXPECT_TRUE(GameInputManager::IsGamePad());
    stage.Mouse().Move({720, 301});
    stage.Step();
    EXPECT_TRUE(GameInputManager::IsKeyMouse());
}

TEST(InputMode, FitsTheMachineUntilThen) {
    Stage stage;
    // Asks what would suit each machine without changing the current mode. The desktop comes last,
    // so the platform is left as that.
    for (auto [machine, mode] : {std::pair(Platform::Phone, InputMode::Touch),
                                 {Platform::Console, GamePad},
                                 {Platform::Desktop, KeyboardMouse}}) {
        engine::platform = machine;
        EXPECT_EQ(GameInputManager::GetModeWithPlatform(), mode);
    }
    EXPECT_TRUE(GameInputManager::IsKeyMouse());
}

TEST(InputManager, AnswersForTheDevices) {
    Stage stage;
    // Without a mouse the call has no effect, and the position reads as zero instead of the place
    // asked for.
    InputManager::SetMousePosition({3, 4});
    EXPECT_EQ(InputManager::mousePosition(), engine::Vec3());  // no mouse

    stage.Mouse().Press({50, 60}, 1);
    stage.Step();
    EXPECT_TRUE(InputManager::anyKey() && InputManager::GetMouseButtonDown(1) && !InputManager::GetMouseButton(3));
    stage.Step();
    // A mouse button counts for anyKey just in the frame in which it goes down, though the button
    // itself is still held. A key of the keyboard counts as long as it is held, as the lines about
    // "t" below show.
    EXPECT_TRUE(!InputManager::anyKey() && InputManager::GetMouseButton(1));
    InputManager::SetMousePosition({3, 4});
    EXPECT_EQ(InputManager::mousePosition(), engine::Vec3(3, 4));

    stage.Keyboard().Press("t");
    stage.Touch(5).Press({1, 1});
    stage.Step();
    EXPECT_TRUE(InputManager::anyKey() && InputManager::anyKeyDown());
    EXPECT_EQ(InputManager::touchCount(), 1);
    stage.Touch(5).Cancel({1, 1});
    stage.Step();
    EXPECT_TRUE(InputManager::anyKey() && !InputManager::anyKeyDown());
    // A cancelled finger is still counted in the step that reports its end and is gone one step
    // later, so code that reads touches can see how they ended.
    EXPECT_EQ(InputManager::touchCount(), 1);
    stage.Step();
    EXPECT_EQ(InputManager::touchCount(), 0);

    engine::PointerEvent right;
    right.button = 1;
    // The second button is refused while the mouse is in use, but under touch a press is accepted
    // whatever its button number.
    EXPECT_FALSE(InputManager::IsRepondPress(right));
    GameInputManager::SetInputMode(InputMode::Touch);
    EXPECT_TRUE(InputManager::IsRepondPress(right));
}

TEST(GamePadActiveObj, ShowsTheGamepadInHand) {
    Stage stage(
        R"([{"name": "Look", "parts": [{"QvSystem.GamePadActiveObj": {"goXbox": "A", "goPs": "B", "goSwitch": "C"}}]},
                    {"name": "A"}, {"name": "B"}, {"name": "C"}])");
    // Steps first, so that a gamepad added just before is noticed, then names the visible pictures
    // in a fixed order. A result of one letter thus also proves that the other two are hidden.
    auto shown = [&] {
        stage.Step();
        std::string names;
        for (auto* name : {"A", "B", "C"})
            if (stage[name].Active()) names += name;
        return names;
    };
    EXPECT_EQ(shown(), "");
    stage.Pad(GamepadFamily::PlayStation);
    EXPECT_EQ(shown(), "B") << "it was switched on late";
    auto look = [&](GamepadFamily family) {
        stage.Pad(family);
        // Off and on again makes the object look anew at the gamepad, which has changed since it
        // last chose a picture.
        stage["Look"].SetActive(false);
        stage["Look"].SetActive(true);
        return shown();
    };
    EXPECT_EQ(look(GamepadFamily::XBox), "A");
    EXPECT_EQ(look(GamepadFamily::PlayStation), "B");
    EXPECT_EQ(look(GamepadFamily::Switch), "C");
    // Without a picture for this family, the one for XBox takes its place.
    stage.Get<QvSystem::GamePadActiveObj>("Look").goSwitch = nullptr;
    EXPECT_EQ(look(GamepadFamily::Switch), "A");
}

TEST(PadButtons, NameTheButtonThatDoesIt) {
    using Printed = std::map<std::string, const char*>;
    // For each family, the text on a button and the control behind it. The same letter can mean
    // different places: "A" is the south button for XBox and the east one for Switch.
    const std::pair<GamepadFamily, Printed> pads[] = {{GamepadFamily::XBox,
                                                       {{"A", "buttonSouth"},
                                                        {"B", "buttonEast"},
                                                        {"X", "buttonWest"},
                                                        {"Y", "buttonNorth"},
                                                        {"LB", "leftShoulder"},
                                                        {"RB", "rightShoulder"},
                                                        {"LT", "leftTrigger"},
                                                        {"RT", "rightTrigger"}}},
                                                      {GamepadFamily::PlayStation,
                                                       {{"×", "buttonSouth"},
                                                        {"○", "buttonEast"},
                                                        {"□", "buttonWest"},
                                                        {"△", "buttonNorth"},
                                                        {"L1", "leftShoulder"},
                                                        {"R1", "rightShoulder"},
                                                        {"L2", "leftTrigger"},
                                                        {"R2", "rightTrigger"}}},
                                                      {GamepadFamily::Switch,
                                                       {{"B", "buttonSouth"},
                                                        {"A", "buttonEast"},
                                                        {"Y", "buttonWest"},
                                                        {"X", "buttonNorth"},
                                                        {"L", "leftShoulder"},
                                                        {"R", "rightShoulder"},
                                                        {"ZL", "leftTrigger"},
                                                        {"ZR", "rightTrigger"},
                                                        {"+", "start"},
                                                        {"−", "select"}}}};
    for (auto& [family, printed] : pads) {
        Stage stage;
        auto pad = stage.Pad(family);
        GameInputManager::Load();
        GameInput::GamePlayInput::Load();
        // Turns on the maps together, because the signs belong to actions of different purposes
        // that no single purpose would enable at once.
        GameInput::GamePlayInput::Controls()->Enable();
        auto& ui = GameInputManager::DefaultInputAction()->UI();
        auto &puzzle = GameInput::GamePlayInput::ActPuzzle(), &season = GameInput::GamePlayInput::ActGamePlayButton();
        // From the name of a sign in the templates to the action it promises. Names that aren't
        // listed here are passed over below.
        const std::map<std::string, engine::InputAction*> does{{"Confirm", &ui["OK"]},
                                                               {"Back", &ui["Cancel"]},
                                                               {"South", &puzzle["SouthBtnPress"]},
                                                               {"East", &puzzle["EastBtnPress"]},
                                                               {"West", &puzzle["WestBtnPress"]},
                                                               {"North", &puzzle["NorthBtnPress"]},
                                                               {"LB", &season["Achievement"]},
                                                               {"RB", &season["Illustration"]},
                                                               {"LT", &puzzle["PreLevel"]},
                                                               {"RT", &puzzle["NextLevel"]},
                                                               {"Start", &season["PauseGame"]},
                                                               {"Select", &season["PauseGuide"]}};
        std::size_t named = 0;
        for (auto* file : {"templates/pad-buttons", "templates/shoulder-buttons"})
            for (auto& sign : engine::world.Copy(*engine::LoadTemplate(file)).Children()) {
                // The sign gets a frame to put on the text for this gamepad before it is read.
                stage.Step();
                auto words = sign->GetBelow<engine::Text>();
                if (!words || !does.contains(sign->name)) continue;  // a picture, or a stick
                // Stops the test here, since the lookup on the next line would throw for a label
                // that this gamepad doesn't have.
                ASSERT_TRUE(printed.contains(words->text)) << sign->name << " says " << words->text;
                auto* button = printed.at(words->text);
                // The proof goes from the text to the button to the action: what the sign says is
                // pressed, and the action the sign stands for must then be held.
                pad.Press(button);
                stage.Step();
                EXPECT_TRUE(does.at(sign->name)->Held()) << sign->name << " says " << words->text;
                // Let go before the next sign, so that its action can't be held by the button of
                // this one.
                pad.Release(button);
                named++;
            }
        // Confirm and South share a label, as do Back and East. XBox thus has 8 labels on 10
        // signs, and Switch, where Start and Select have text too, 10 labels on 12. The count also
        // catches signs that were skipped by mistake.
        EXPECT_EQ(named, printed.size() + 2);  // two letters stand for a use and for a place
    }
}
