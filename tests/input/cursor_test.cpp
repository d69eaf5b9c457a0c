/*
 * Tests the cursor that stands in for the mouse: its movement by stick, its presses and drags,
 * what it carries, which device shows it and which panel's cursor is in use. Most tests use one
 * table with things in the interface and one in the scene. They feed device input, step a few
 * frames and compare the touch events logged meanwhile, which are emptied at each reading. The
 * cursor, its manager and the screen size are shared state, so a test sets them before it relies
 * on them.
 */
#include "input/cursor.h"

#include "engine/application/application.h"
#include "engine/data/scenes.h"
#include "engine/render/screen_size.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"
#include "input/gameplay_input.h"
#include "progress/journey.h"
#include "tests/content.h"
#include "tests/engine/toucher.h"
#include "tests/stage.h"

using engine::Selection, engine::Vec2;
using GameInput::CursorCtrl, GameInput::GameInputManager, GameInput::GamePlayInput, GameInput::GamePlayInputType,
    GameInput::InputMode;
using QvTool::CursorGroup, QvTool::CursorGroup_Dynamic, QvTool::CursorManager;

/// A board with a button and a place for things, and what lies in the scene, as in play: keys and stick move the
/// cursor.
struct Table : Stage {
    explicit Table(engine::Platform machine = engine::Platform::Desktop)
        : Stage(R"([
        {"name": "Camera", "tag": "MainCamera", "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"name": "Shelf", "parts": ["Dragger"], "children": [
            {"name": "Jar", "at": [-4, 0], "parts": [{"engine.BoxCollider": {"size": [1, 1]}}]}]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Seed", "parts": ["Dragger", {"engine.UIRect": {"position": [0, 0]}}], "children": [
                {"name": "Label", "parts": ["engine.Image", {"engine.UIRect": {"size": [60, 60]}}]}]},
            {"name": "Field", "parts": ["engine.Image", "Dragger", {"engine.UIRect": {"position": [300, 0]}}]},
            {"name": "Bell", "parts": ["engine.Image", "engine.Button", {"engine.UIRect": {"position": [0, 300]}}]}]}])",
                machine) {
        GameInputManager::Load();
        GamePlayInput::SwitchAction(GamePlayInputType::GamePlay);
        CursorManager::instance();
        // The mouse rests on the seed from the start, and the events of its arrival are thrown
        // away below, so a test's log begins empty.
        Mouse().Move(seed);
        Step(shortFrame, 2);
        Toucher::Take();
        Get<engine::Button>("Bell").onClick.Add({}, [this] { rings++; });
    }
    /// With nothing but a gamepad, over that place.
    Table& At(Vec2 place) {
        // The mouse goes before the mode is set, the cursor is placed last, and one frame lets it
        // notice what lies beneath. The events of getting there are dropped.
        engine::devices.mouse.present = false;
        GameInputManager::SetInputMode(InputMode::GamePad);
        CursorCtrl::SetCursorPos(place);
        Step(shortFrame);
        Toucher::Take();
        return *this;
    }
    std::string Press() {
        return Do([this] { Pad().Press("buttonSouth"); });
    }
    std::string Release() {
        return Do([this] { Pad().Release("buttonSouth"); });
    }
    std::string Push(Vec2 stick, int frames) {
        return Do([&] { Pad().LeftStick(stick); }, frames);
    }
    // Does the deed, lets the frames pass and returns the events since the last reading. The stick
    // stays where a push left it, so a test that wants it at rest must push it to zero.
    std::string Do(const std::function<void()>& deed, int frames = 1) {
        deed();
        Step(shortFrame, frames);
        return Toucher::Take();
    }
    // Places in pixels. The interface counts from the middle, so the field at x = 300 is at 960 +
    // 300 = 1260. The camera shows 10.8 units over 1080 pixels, 100 a unit, so the jar at x = -4
    // is at 960 - 400 = 560.
    static constexpr Vec2 seed{960, 540}, field{1260, 540}, bell{960, 840}, jar{560, 540}, nowhere{300, 100};
    int rings = 0;
};

TEST(Cursor, MovesByTheStickWithinItsLimits) {
    Table stage;
    auto& hand = *CursorCtrl::instance();
    // A speedHeight above zero scales the speed with the window: 800 at 540 of 1080 gives 400
    // pixels a second. At zero the speed is taken as it is, and a carrying speed replaces
    // moveSpeed. In the last case the cursor stops at 960 + 916 = 1876, 44 pixels short of the
    // edge.
    struct {
        float moveSpeed, speedHeight, carrying, height;
        float way;  // of one second
    } cases[] = {{100, 0, 0, 1080, 100},
                 {100, 0, 500, 1080, 500},
                 {800, 1080, 0, 1080, 800},
                 {800, 1080, 0, 540, 400},
                 {9000, 0, 0, 1080, 916}};  // its whole picture stays in the window
    for (auto& [moveSpeed, speedHeight, carrying, height, way] : cases) {
        engine::screenSize = {1920, height};
        // The stick is still pushed from the case before. Unless it is let go first, the frame
        // inside At would already move the cursor off its starting point.
        stage.Push({}, 1);
        stage.At({960, 200});
        hand.moveSpeed = moveSpeed;
        hand.speedHeight = speedHeight;
        // The cursor is shared by all cases, so a carrying speed must be ended explicitly or it
        // would last into the next one.
        carrying ? CursorCtrl::SetMoveSpeed(carrying) : CursorCtrl::StopMoveSpeed();
        stage.Push({1, 0}, 64);
        EXPECT_NEAR(CursorCtrl::GetCursorPos().x - 960, way, 0.5f) << moveSpeed;
    }
    // The screen size is global and would otherwise stay at the last case's value for the tests
    // that follow.
    engine::screenSize = {1920, 1080};
}

TEST(Cursor, PressesDragsAndDropsForTheGamepad) {
    Table stage;
    // This is 6400 pixels a second, or 100 in each of 64 frames, so 300 pixels take three frames.
    CursorCtrl::instance()->moveSpeed = 300 * 64 / 3.0f;  // three frames from the seed to the field
    CursorCtrl::instance()->speedHeight = 0;
    stage.At(Table::seed);
    EXPECT_EQ(stage.Press(), "Seed down, ");
    EXPECT_EQ(stage.Release(), "Seed up, Seed click, ");

    EXPECT_EQ(stage.Press(), "Seed down, ");
    // The drag begins with the first movement, not with the press. The label reaches 30 pixels to
    // each side, so a step of 100 also leaves it.
    EXPECT_EQ(stage.Push({1, 0}, 1), "Seed begin, Seed exit, ");
    EXPECT_EQ(stage.Push({1, 0}, 2), "Seed drag, Seed drag, Field enter, ");
    stage.Push({}, 1);
    // The drop is told to the field before the seed hears of the end, and after a drag the release
    // is no click.
    EXPECT_EQ(stage.Release(), "Field drop, Seed end, Seed up, ");

    stage.At(Table::jar);
    EXPECT_EQ(stage.Press() + stage.Release(), "");  // what holds a thing of the scene isn't meant

    // Hidden meanwhile: nobody hears of it, and nothing is left of the drag.
    stage.At(Table::seed).Press();
    stage.Push({1, 0}, 1);
    stage.Push({}, 1);
    CursorCtrl::HideCursor();
    EXPECT_EQ(stage.Release(), "");
    CursorCtrl::instance()->Show();
    stage.At(Table::field);
    // A fresh press and a fresh drag show that the field gets its own events and the seed, left in
    // mid-drag, gets none.
    EXPECT_EQ(stage.Press(), "Field down, ");
    EXPECT_EQ(stage.Push({0, 1}, 1), "Field begin, Field exit, ");
}

TEST(Cursor, LetsGoAtTheNextReleaseButNotAtTheOneThatTook) {
    // The button is already down when the thing is picked up. A release straight afterwards still
    // belongs to the press that took it and must not count; with one frame between, it lets go.
    // Both devices follow the same rule.
    struct {
        const char* what;
        int framesBetween;
        bool isMouse;
        int expected;
    } cases[] = {{"next frame", 0, false, 0},
                 {"two frames later", 1, false, 1},
                 {"next frame, by mouse", 0, true, 0},
                 {"two frames later, by mouse", 1, true, 1}};
    for (auto& [what, framesBetween, isMouse, expected] : cases) {
        Table stage;
        int released = 0;
        isMouse ? stage.Mouse().Press(Table::nowhere) : stage.At(Table::nowhere).Pad().Press("buttonSouth");
        stage.Step(shortFrame, 2);
        CursorCtrl::PickUp([&] {
            // Counted rather than flagged, so that a second call within the three frames after the
            // release would show.
            released++;
            CursorCtrl::DoDefault();
        });
        EXPECT_EQ(CursorManager::instance()->LastState(), "PickUp");
        if (framesBetween) stage.Step(shortFrame, framesBetween);
        isMouse ? stage.Mouse().Release() : stage.Pad().Release("buttonSouth");
        stage.Step(shortFrame, 3);
        EXPECT_EQ(released, expected) << what;
    }
}

TEST(Cursor, FollowsTheDeviceAndLetsGoOfWhatItCarries) {
    Table stage;
    auto& manager = *CursorManager::instance();
    // Each mode differs from the one before it, so every round is a real change of device.
    for (auto mode : {InputMode::GamePad, InputMode::KeyboardMouse, InputMode::Touch, InputMode::GamePad}) {
        int released = 0;
        // The callback refers to a variable of this round. The change of mode below calls it, and
        // the count shows that it does so once.
        CursorCtrl::PickUp([&] { released++; });
        manager.SetState("Left");  // the view moves meanwhile
        CursorCtrl::ShowHand();
        EXPECT_EQ(manager.LastState(), "PickUp");
        // Hiding asked for with the gamepad must not outlast the change of device, even when the
        // new device is a gamepad: the cursor shows again below except for touch.
        CursorCtrl::HideCursorWithGamePad();
        GameInputManager::SetInputMode(mode);
        EXPECT_EQ(released, 1);
        EXPECT_EQ(manager.LastState(), "Default");
        EXPECT_EQ(manager.IsShowing(), mode != InputMode::Touch);
        EXPECT_FALSE(CursorCtrl::CanCallPressUpEvent());
    }
    // After a change of the screen the system's own pointer must still be hidden, or two would be
    // seen.
    engine::onScreenChange.Raise();
    EXPECT_FALSE(engine::application->PointerShows());
}

TEST(Cursor, OneConfirmPressPressesOneThingOnce) {
    Table stage;
    // Presses and releases in separate frames, then returns the number of rings and sets it back
    // to zero, so each call is judged alone.
    auto press = [&](const TestButtons& device, const char* button) {
        device.Press(button);
        stage.Step(shortFrame);
        device.Release(button);
        stage.Step(shortFrame);
        return std::exchange(stage.rings, 0);
    };
    auto pad = stage.Pad();
    auto keys = stage.Keyboard();
    stage.At(Table::bell);
    EXPECT_EQ(press(pad, "buttonSouth"), 1);  // the press selects it, the release clicks it
    stage.At(Table::seed);
    // The bell is selected but the cursor lies over the seed, and then the place under the cursor
    // gets the press.
    EXPECT_EQ(press(pad, "buttonSouth"), 0);  // it is only still selected
    EXPECT_EQ(Toucher::Take(), "Seed down, Seed up, Seed click, ");

    Selection::Select(stage["Bell"]);  // as a window does that opens
    stage.Step(shortFrame);
    // A selection made by the game comes before the cursor: the bell rings although the cursor is
    // still over the seed, and the seed hears nothing.
    EXPECT_EQ(press(pad, "buttonSouth"), 1);
    EXPECT_EQ(press(keys, "enter"), 1);
    EXPECT_EQ(Toucher::Take(), "Seed exit, ");  // with keys there is no cursor to be over it

    GamePlayInput::SwitchAction(GamePlayInputType::Menu);
    stage.Step(shortFrame);
    EXPECT_EQ(press(pad, "buttonSouth"), 1);
    EXPECT_FALSE(CursorManager::instance()->IsShowing());
    // The mouse now lies over the field, yet Enter must go to the selected bell alone; the empty
    // log below shows that the field wasn't pressed as well.
    stage.Mouse().Move(Table::field);
    stage.Step(shortFrame, 2);
    Toucher::Take();
    EXPECT_EQ(press(keys, "enter"), 1);
    EXPECT_EQ(Toucher::Take(), "");
}

// Two panels, each with a cursor of its own and switched off until a test enables its group.
static const char* panels = R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
    {"name": "Lower", "active": false, "parts": [{"QvTool.CursorGroup_Dynamic": {"cursorDefault": "Brush"}}],
     "children": [{"name": "Brush", "parts": ["QvTool.CursorItem"]}]},
    {"name": "Upper", "active": false, "parts": [{"QvTool.CursorGroup_Dynamic": {"cursorDefault": "Spoon"}}],
     "children": [{"name": "Spoon", "parts": ["QvTool.CursorItem"]}]}]}])";

TEST(Cursor, ReturnsFromPanelToPanel) {
    Stage stage(panels);
    auto& manager = *CursorManager::instance();
    // What shows before any panel opens, and must come back once none is left.
    auto usual = manager.curShowCG();
    auto &lower = stage.Get<CursorGroup_Dynamic>("Lower"), &upper = stage.Get<CursorGroup_Dynamic>("Upper");
    // Checks both the group and that it is visible, since a group can be current while hidden.
    auto shows = [&](Ref<CursorGroup> group) {
        EXPECT_EQ(manager.curShowCG(), group);
        EXPECT_TRUE(manager.IsShowing());
    };
    lower.Enable();
    shows(lower);
    upper.Enable();
    shows(upper);
    manager.HideCurrent();
    EXPECT_FALSE(manager.IsShowing());
    manager.ShowCurrent();
    shows(upper);
    upper.Disable();
    shows(lower);
    // Hiding applied to the lower panel's cursor; closing the panel must bring back the usual one
    // visible, not hidden.
    manager.HideCurrent();
    lower.Disable();
    shows(usual);
    lower.Enable();
    upper.Enable();
    // A panel closed beneath another leaves the shown cursor alone, but must also be forgotten:
    // closing the upper one then leads to the usual cursor, not to the lower.
    lower.Disable();  // from under it
    shows(upper);
    upper.Disable();
    shows(usual);
    lower.Enable();
    upper.Enable();
    // Enabling a group again must not enter it twice. After four calls to Enable, two calls to
    // Disable are enough to get back to the usual cursor.
    lower.Enable();  // both come up anew for another device
    upper.Enable();
    upper.Disable();
    shows(lower);
    lower.Disable();
    shows(usual);
    lower.Enable();
    upper.Enable();
    // Destroyed without being disabled, the panels must still drop out, or the manager would be
    // left with a group that no longer exists.
    engine::world.Destroy(stage["Lower"]);
    engine::world.Destroy(stage["Upper"]);
    shows(usual);
}

TEST(Cursor, BeginsASceneInTheMiddle) {
    Table stage;
    // Away from the middle at first, at y = 840, so that the move to (960, 540) can be seen.
    stage.At(Table::bell);
    Journey::onSceneLoadDone.Raise();
    stage.Step(shortFrame);
    EXPECT_EQ(CursorCtrl::GetCursorPos(), engine::screenSize / 2) << "and not on what led there";
}

TEST(Cursor, OfAMenuIsForTheMouse) {
    Table stage;
    // Two frames pass between the input and the question, so that the change of device has taken
    // effect.
    auto isSeen = [&](auto step) {
        step();
        stage.Step(shortFrame, 2);
        return CursorManager::instance()->IsShowing();
    };
    GamePlayInput::SwitchAction(GamePlayInputType::Menu);
    EXPECT_FALSE(isSeen([&] { stage.Keyboard().Press("downArrow"); })) << "it would lie on the words";
    EXPECT_TRUE(isSeen([&] { stage.Mouse().Move({400, 400}); }));
    EXPECT_FALSE(isSeen([&] { stage.Keyboard().Press("upArrow"); }));
    // The last device used is still the keyboard, so it is the purpose alone that brings the
    // cursor back.
    EXPECT_TRUE(isSeen([&] { GamePlayInput::SwitchAction(GamePlayInputType::GamePlay); })) << "there, keys lead it";
}

TEST(Cursor, IsNotDrawnForAFinger) {
    Table stage;
    // Being shown and being drawn are two things here: under a finger the manager still counts as
    // showing, while the canvas with the picture is off.
    auto& manager = *CursorManager::instance();
    auto isDrawnAfter = [&](auto deed) {
        deed();
        stage.Step(shortFrame, 2);
        EXPECT_TRUE(manager.IsShowing()) << "taps are answered as clicks are";
        return manager.CurCanvas()->Enabled();
    };
    auto touch = [&] { stage.Touch().Press(Table::jar); };
    auto lift = [&] { stage.Touch().Release(Table::jar); };
    EXPECT_FALSE(isDrawnAfter(touch));
    // Lifting the finger isn't a change of device, so the picture stays away until mouse or keys
    // are used.
    EXPECT_FALSE(isDrawnAfter(lift));
    EXPECT_TRUE(isDrawnAfter([&] { stage.Mouse().Move({400, 400}); }));
    EXPECT_FALSE(isDrawnAfter(touch));
    EXPECT_FALSE(isDrawnAfter(lift));
    EXPECT_TRUE(isDrawnAfter([&] { stage.Keyboard().Press("upArrow"); })) << "keys lead it";
}

TEST(Cursor, StaysAwayWhereNobodyNeedsIt) {
    {
        // On a phone the manager exists but is disabled and has no group. The braces end this
        // stage before the next one is built.
        Table phone(engine::Platform::Phone);
        EXPECT_FALSE(CursorManager::IsEnable());
        EXPECT_FALSE(CursorManager::instance()->curShowCG());
        EXPECT_EQ(CursorManager::instance()->object().name, "Cursor(Disable)");
    }
    Content none{{"machines/none.txt", ""}};
    Stage stage(panels);
    EXPECT_FALSE(CursorManager::instance());
    // Without a manager these calls must do nothing, and the position is zero, so callers needn't
    // ask first.
    CursorCtrl::PickUp([] {});
    CursorCtrl::DoDefault();
    CursorCtrl::HideCursor();
    EXPECT_EQ(CursorCtrl::GetCursorPos(), Vec2());
}
