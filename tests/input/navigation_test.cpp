/*
 * Moves the selection with keys and pad through small canvases and checks where it lands, when a
 * held direction repeats, and when the default target steps in. Each test builds a stage, loads
 * the input manager, sends presses and steps the frames, since input takes effect in a step.
 * Selection and navigation are shared by the whole engine, so the tests set the starting selection
 * themselves or check that there is none. Where the selected object disappears, the next step has
 * to find a substitute.
 */
#include "engine/ui/navigation.h"
#include "engine/ui/fields.h"
#include "engine/ui/selection.h"
#include "input/gameplay_input.h"
#include "input/input_mode.h"
#include "tests/stage.h"

using engine::Button, engine::CanvasGroup, engine::DropDown, engine::InputField, engine::navigation, engine::now,
    engine::Selection, engine::Slider;

// From top to bottom: Slider, Name, Tea, and below it Teas, the list that Tea opens. The middle of
// the canvas is at (960, 540), so the slider at height 300 is hit by the mouse at 840.
static const std::string canvas = R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
    {"name": "Slider", "parts": ["engine.Image", {"engine.UIRect": {"position": [0, 300]}}, {"engine.Slider": {"step": 0.1}}]},
    {"name": "Name", "parts": ["engine.Image", {"engine.UIRect": {"position": [0, 150]}}, "engine.InputField"]},
    {"name": "Tea", "parts": ["engine.Image", {"engine.DropDown": {"list": "Teas", "options": ["green", "black"]}}], "children": [
        {"name": "Teas", "parts": [{"engine.UIRect": {"position": [0, -150]}}, {"engine.LinearLayout": {"vertical": true}}], "children": [
            {"name": "Pattern", "parts": ["engine.Image", "engine.Button"]}]}]}]}])";

TEST(Navigation, RepeatsWhileADirectionIsHeld) {
    Stage stage(canvas);
    GameInput::GameInputManager::Load();
    Selection::Select(stage["Slider"]);
    std::string moves;
    stage.Get<Slider>("Slider").onChange.Add({}, [&](float) { moves += std::to_string(now.frame) + " "; });
    stage.Pad().Press("dpad/right");
    // Frames last 0.0625 s. The press moves in frame 1; 0.5 s are 8 frames, so frame 9 is next.
    // Another 0.1 s are 1.6 frames, which makes 10.6 and then 12.2, rounded up to frames 11 and
    // 13.
    stage.Step(1 / 16.0f, 13);
    EXPECT_EQ(moves, "1 9 11 13 ");  // after 0.5 s, then every 0.1 s
    stage.Pad().Release("dpad/right");
    // With navigation off, neither the pad nor a press of the mouse may change the slider, so the
    // log stays as it was.
    navigation.enabled = false;
    stage.Step(1 / 16.0f, 2);
    stage.Pad().Press("dpad/right");
    stage.Mouse().Press({920, 840});  // on the slider
    stage.Step(1 / 16.0f, 2);
    EXPECT_EQ(moves, "1 9 11 13 ");
}

TEST(Navigation, ClosesAnOpenListBeforeAnythingElseGoesBack) {
    Stage stage(canvas);
    GameInput::GameInputManager::Load();
    int back = 0;
    auto& ui = GameInput::GameInputManager::DefaultInputAction()->UI();
    // Three actions count into one number, as a button may perform more than one of them. That is
    // why the check below asks for more than 0 and not for 1.
    for (auto* action : {"Back", "Cancel", "Skip"}) ui[action].performed.Add({}, [&](auto&) { back++; });
    auto keys = stage.Keyboard();
    auto pad = stage.Pad();
    for (auto& [device, button] : {std::pair(keys, "escape"), {pad, "buttonEast"}, {pad, "start"}}) {
        stage.Get<DropDown>("Tea").Open();
        device.Press(button);
        // The button is held for two frames, so the press that closed the list must not go back in
        // the second frame either.
        stage.Step(0.25f, 2);
        EXPECT_FALSE(stage["Teas"].Active()) << button;
        EXPECT_EQ(back, 0) << button;
        device.Release(button);
        stage.Step();
        // The release between the two makes this a new press, and with the list closed it has to
        // reach the actions.
        device.Press(button);
        stage.Step();
        EXPECT_GT(std::exchange(back, 0), 0) << button;
        device.Release(button);
        stage.Step();
    }
}

TEST(Navigation, WalksThroughAFormWithoutTheMouse) {
    Stage stage(canvas);
    GameInput::GameInputManager::Load();
    Selection::Select(stage["Slider"]);
    auto keys = stage.Keyboard();
    auto pad = stage.Pad();
    // Each row is a device, a button and the name selected afterwards. Enter in the field Name
    // goes on to Tea; on Tea it opens the list and the selection stays, until a push down enters
    // the items, which are named after their options. Confirming black closes the list and leaves
    // the value 1, its place in the options.
    std::tuple<TestButtons, const char*, const char*> steps[] = {
        {keys, "s", "Name"},         {keys, "enter", "Tea"},      {pad, "dpad/up", "Name"},
        {keys, "s", "Name"},  // now a letter
        {pad, "dpad/down", "Tea"},   {keys, "enter", "Tea"},      {keys, "downArrow", "green"},
        {pad, "buttonEast", "Tea"},  // the list is closed again
        {keys, "downArrow", "Tea"},  {pad, "buttonSouth", "Tea"}, {pad, "dpad/down", "green"},
        {pad, "dpad/down", "black"}, {keys, "enter", "Tea"}};
    for (auto& [device, button, selected] : steps) {
        // Held for one step only, so that no repeat moves the selection further.
        device.Press(button);
        stage.Step();
        device.Release(button);
        stage.Step();
        EXPECT_EQ(Selection::Current()->name, selected) << button;
    }
    EXPECT_EQ(stage.Get<DropDown>("Tea").Value(), 1);
}

TEST(Navigation, PressesNothingThatIsStillUnseen) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Menu", "parts": ["engine.CanvasGroup"], "children": [
            {"name": "New game", "parts": ["engine.Image", "engine.Button"]}]}]}])");
    GameInput::GameInputManager::Load();
    Selection::Select(stage["New game"]);
    int begun = 0;
    stage.Get<Button>("New game").onClick.Add({}, [&] { begun++; });
    // The count is never reset: it has to be 0 at alpha 0, and 1 after the press at 0.5, which
    // compares equal to true.
    for (float alpha : {0.0f, 0.5f}) {
        stage.Get<CanvasGroup>("Menu").alpha = alpha;
        stage.Pad().Press("buttonSouth");
        stage.Step();
        stage.Pad().Release("buttonSouth");
        stage.Step();
        EXPECT_EQ(begun, alpha > 0);
    }
}

TEST(Navigation, BeginsWhereTheDeviceNeedsIt) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas",
        {"GameInput.GameInputDefaultSelect": {"goTarget": "Play", "applyGamepad": true}}], "children": [
            {"name": "Play", "parts": ["engine.Image", "engine.Button"]},
            {"name": "Window", "active": false, "parts": ["engine.Image", "engine.Shade"]}]}])");
    GameInput::GameInputManager::Load();
    EXPECT_FALSE(Selection::Current());
    // The first use of the pad changes the device, and applyGamepad then selects Play.
    stage.Pad().Press("dpad/up");
    stage.Step();
    auto& button = stage.Get<Button>("Play");
    EXPECT_EQ(button.target->tint, button.hoverColour);
    // Switching the canvas off drops the selection. Switched on again, it has to come back within
    // the same call, with the button in its hover colour.
    stage["Canvas"].SetActive(false);
    EXPECT_FALSE(Selection::Current());
    stage["Canvas"].SetActive(true);  // the listener comes before the button
    EXPECT_EQ(button.target->tint, button.hoverColour);
    Selection::Clear();  // a window has closed
    // Letting go is no push, so the selection stays empty until the next press.
    stage.Pad().Release("dpad/up");
    stage.Step();
    EXPECT_FALSE(Selection::Current());
    stage.Pad().Press("dpad/up");
    stage.Step();
    EXPECT_EQ(Selection::Current(), Ref(stage["Play"]));

    stage["Window"].SetActive(true);
    Selection::Clear();
    // Going to the mouse first makes the pad below a change of device again. Even so Play is not
    // selected while Window is there.
    stage.Mouse().Press({9, 9});
    stage.Step();
    stage.Pad().Press("dpad/down");
    stage.Step();
    EXPECT_FALSE(Selection::Current());
}

TEST(Navigation, NeverEndsInNothing) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas", {"GameInput.GameInputDefaultSelect": {"goTarget": "Board"}}], "children": [
        {"name": "Undo", "parts": ["engine.Image", {"engine.UIRect": {"position": [600, 0]}}, "engine.Button"]},
        {"name": "Shelf", "parts": ["engine.UIRect"], "children": [
            {"name": "Brick", "parts": ["engine.Image", {"engine.UIRect": {"position": [300, 0]}}, "engine.Button"]}]},
        {"name": "Board", "parts": ["engine.Image", {"engine.UIRect": {"position": [-600, 0]}}, "engine.Button"]}]}])");
    GameInput::GameInputManager::Load();
    auto keys = stage.Keyboard();
    // Gives what is selected after one press and release. The key f leads nowhere and only lets
    // the frames pass, so what it shows is the substitute for a selection that was lost.
    auto after = [&](const char* key) {
        keys.Press(key);
        stage.Step();
        keys.Release(key);
        stage.Step();
        return Selection::Current() ? Selection::Current()->name : "nothing";
    };
    // A click on an empty place, so the test begins with nothing selected.
    stage.Mouse().Press({9, 9});
    stage.Mouse().Release();
    stage.Step();
    EXPECT_EQ(after("d"), "Board");  // the first push only shows where he is
    // Brick at 300 is nearer to Board on its right than Undo at 600.
    EXPECT_EQ(after("d"), "Brick");

    // Undo is 300 away from Brick and Board 900, so Undo takes over.
    stage["Brick"].SetActive(false);
    EXPECT_EQ(after("f"), "Undo");  // it stood next to it
    stage["Brick"].SetActive(true);
    EXPECT_EQ(after("a"), "Brick");
    stage.Get<Button>("Brick").SetEnabled(false);  // it is still seen
    EXPECT_EQ(after("f"), "Undo");
    stage.Get<Button>("Brick").SetEnabled(true);
    EXPECT_EQ(after("a"), "Brick");
    // Here the parent goes. Undo would still be nearer, but now the default target is taken.
    stage["Shelf"].SetActive(false);
    EXPECT_EQ(after("f"), "Board");  // where everything around has gone, too
    // An empty selection that was asked for is left alone by f, but enter brings up the default
    // target, as the first push did.
    Selection::Clear();
    EXPECT_EQ(after("f"), "nothing");
    EXPECT_EQ(after("enter"), "Board");

    keys.Press("d");
    stage.Step();
    Selection::Select(stage["Board"]);  // a card has come while the key is still held
    // Two seconds would be long enough for many repeats. A key held since before the new selection
    // must not move it.
    stage.Step(0.25f, 8);
    EXPECT_EQ(Selection::Current()->name, "Board");
    keys.Release("d");

    GameInput::GamePlayInput::SwitchAction(GameInput::GamePlayInputType::GamePlay);  // here they lead a cursor
    // Undo is still there to take over, but in this mode no substitute is sought.
    stage["Board"].SetActive(false);
    EXPECT_EQ(after("f"), "nothing");
}
