/*
 * Plays through what players see and hear when a control is chosen: sounds, marks, rows that act
 * as one control, the cursor, and a frame that moves to a cell. Most steps send an event straight
 * to an object or to the current selection and then look at the result. The input mode decides
 * much of it and is shared by the whole program, as is the selection, so the order of mode
 * changes, selections and steps matters in each test.
 */
#include "ui/selection_feedback.h"

#include "audio/sound_manager.h"
#include "engine/ui/handlers.h"
#include "engine/ui/navigation.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tests/wav.h"
#include "ui/buttons.h"

using namespace engine;
using GameInput::GameInputManager;
using enum GameInput::InputMode;

// Puts the objects on a canvas and the sound manager beside it, so each scene can play sounds.
// Several objects are passed as one string with commas between them.
static std::string OnCanvas(std::string objects) {
    return R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]},
               {"name": "Canvas", "parts": ["engine.Canvas"], "children": [)" +
           objects + "]}]";
}

// The content is a member, so it is there before a test builds its stage and outlives it. The
// shared sounds connect the name "select" with the clip Click.
struct Feedback : testing::Test {
    Content content{{"sounds/Click.wav", Wav(4, std::vector<std::int16_t>(40))},
                    {"sounds/commonOK.wav", Wav(4, std::vector<std::int16_t>(40))},
                    {"SharedSounds.asset.json",
                     R"({"QvTool.SharedSounds": {"poolSounds": [{"name": "select", "sounds": ["Click"]}]}})"}};

    // Stops the clip after asking for it, or a sound still playing would count again in the next
    // check.
    static bool Heard(const std::string& clip = "Click") {
        bool heard = bool(QvTool::SoundManager::GetCurrentSoundPlay(clip));
        QvTool::SoundManager::StopSound(clip, true);
        return heard;
    }
    // Sends a move to whatever is selected, as a direction on a gamepad would. No frame passes,
    // unlike in the step of a stage.
    static void Step(Vec2 direction) {
        PointerEvent event;
        event.move = direction;
        Tell(Selection::Current(), &MoveHandler::HandleMove, event);
    }
};

TEST_F(Feedback, SoundsOnceForEveryStep) {
    auto row = [](std::string name, std::string at) {
        return R"({"name": ")" + name + R"(", "parts": ["engine.Image", {"engine.UIRect": {"position": )" + at +
               R"(}}, "engine.Button", "GameInput.OnSelectedPlaySound",
                  {"GameInput.OnSelectedActiveObj": {"goSelected": "Mark of )" +
               name + R"("}}], "children": [{"name": "Mark of )" + name + R"("}]})";
    };
    Stage stage(OnCanvas(row("Upper", "[0, 200]") + "," + row("Lower", "[0, 0]")));
    GameInputManager::SetInputMode(GamePad);
    EXPECT_FALSE(stage["Mark of Upper"].Active());
    // Choosing by code shows the mark but stays silent; the moves below are heard.
    Selection::Select(stage["Upper"]);  // the panel itself chooses
    EXPECT_TRUE(stage["Mark of Upper"].Active());
    EXPECT_FALSE(Heard());
    stage.Step(1 / 64.0f, 3);
    for (auto* name : {"Lower", "Upper", "Lower"}) {
        // The first letter gives the direction, down to Lower and up to Upper. The walk ends on
        // Lower, so Upper is unmarked when the pointer comes.
        Step({0, name[0] == 'L' ? -1.0f : 1.0f});
        EXPECT_TRUE(stage[std::string("Mark of ") + name].Active());
        EXPECT_TRUE(Heard()) << name;
    }
    // A pointer that enters gives a sound and a mark with keyboard and mouse alone. Leaving
    // afterwards takes the mark away, so each mode starts from the same state.
    for (auto [mode, hears] :
         {std::pair(KeyboardMouse, true), {GamePad, false}, {GameInput::InputMode::Touch, false}}) {
        GameInputManager::SetInputMode(mode);
        PointerEvent event;
        Tell(Ref(stage["Upper"]), &PointerEnterHandler::HandlePointerEnter, event);
        EXPECT_EQ(Heard(), hears) << int(mode);
        EXPECT_EQ(stage["Mark of Upper"].Active(), hears) << int(mode);
        Tell(Ref(stage["Upper"]), &PointerExitHandler::HandlePointerExit, event);
    }
}

// The inner controls are not found by navigation, and the rows do not let go of sideways moves. So
// left and right work the control inside, while up and down lead to the next row.
TEST_F(Feedback, MakesOneControlOfARow) {
    Stage stage(OnCanvas(R"(
        {"name": "Music", "parts": ["engine.Image", {"engine.UIRect": {"position": [0, 200]}},
            {"engine.Selectable": {"leavesSideways": false}}, {"GameInput.OnSelectedGroup": {"sldMover": "Level"}}], "children": [
            {"name": "Level", "parts": [{"engine.UIRect": {"position": [100, 0]}}, "engine.Image",
                {"engine.Slider": {"value": 0.9, "isFound": false, "leavesUpDown": false}}]}]},
        {"name": "Language", "parts": ["engine.Image", {"engine.Selectable": {"leavesSideways": false}},
            {"GameInput.OnSelectedGroup": {"rightClick": "Next", "btnClick": "Choose"}}], "children": [
            {"name": "Next", "parts": [{"engine.UIRect": {"position": [200, 0]}}, {"engine.Button": {"isFound": false}}]},
            {"name": "Choose", "parts": [{"engine.Button": {"isFound": false}}]}]},
        {"name": "Last", "parts": ["engine.Image", {"engine.UIRect": {"position": [0, -200]}}, "engine.Button"]})"));
    GameInputManager::SetInputMode(GamePad);
    stage.Step();
    auto& level = stage.Get<Slider>("Level");
    PointerEvent press;
    // Pressing the slider inside has to select the row around it.
    Tell(Ref(stage["Level"]), &PointerDownHandler::HandlePointerDown, press);
    EXPECT_EQ(Selection::Current()->name, "Music");
    // Sets the start value anew without telling listeners, whatever the press did to it.
    level.SetQuietly(0.9f);
    // From 0.9 one step reaches the end at 1 and is heard; the next changes nothing and stays
    // silent.
    Step({1, 0});
    EXPECT_EQ(level.Value(), 1);
    EXPECT_TRUE(Heard("commonOK"));
    Step({1, 0});
    EXPECT_FALSE(Heard("commonOK"));  // it is at its end
    Step({0, -1});
    EXPECT_EQ(Selection::Current()->name, "Language");
    std::string log;
    stage.Get<Button>("Next").onClick.Add({}, [&] { log += "next "; });
    stage.Get<Button>("Choose").onClick.Add({}, [&] { log += "choose "; });
    Step({1, 0});
    // No button is given for the left side, so this adds nothing to the log. The submit then goes
    // to Choose.
    Step({-1, 0});
    PointerEvent event;
    Tell(Selection::Current(), &SubmitHandler::HandleSubmit, event);
    EXPECT_EQ(log, "next choose ");
    Step({0, -1});
    EXPECT_EQ(Selection::Current()->name, "Last");
}

TEST(Panels, HideTheCursorFromTheGamepadOnly) {
    Stage stage(
        OnCanvas(R"({"name": "Panel", "active": false, "parts": ["engine.UIRect", "GameInput.HideCursorState"]})"));
    GameInputManager::Load();
    auto cursor = QvTool::CursorManager::instance();
    stage.Mouse().Move({9, 9});
    // A step runs before the answer, so that the cursor can react to the last change. It has to be
    // both enabled and showing.
    auto shows = [&] { return (stage.Step(), cursor->Enabled() && cursor->IsShowing()); };
    GameInputManager::SetInputMode(GamePad);
    stage["Panel"].SetActive(true);
    EXPECT_FALSE(shows());
    GameInputManager::SetInputMode(KeyboardMouse);  // the panel is still open
    EXPECT_TRUE(shows());
    GameInputManager::SetInputMode(GamePad);
    EXPECT_FALSE(shows());
    // The gamepad is still in charge, so closing the panel is what enables the cursor again.
    stage["Panel"].SetActive(false);
    EXPECT_TRUE(cursor->Enabled());
}

TEST(Frames, GoToTheChosenCellAndRestWhereTheyWere) {
    Stage stage(OnCanvas(R"({"name": "Frame", "active": false, "parts": ["engine.Image", "GameInput.UISelectedItem"]},
                            {"name": "Cell", "scale": 2, "parts": ["engine.Image", "engine.Button"]})"));
    auto& frame = stage.Get<GameInput::UISelectedItem>("Frame");
    // The gamepad is not in charge yet, so the cell is not selected. The same call below does
    // select it.
    frame.SetSelectTarget(Ref(stage["Cell"]));
    EXPECT_FALSE(Selection::Current());
    GameInputManager::SetInputMode(GamePad);
    frame.SetSelectTarget(Ref(stage["Cell"]));
    EXPECT_EQ(Selection::Current(), Ref(stage["Cell"]));
    EXPECT_EQ(frame.object().Parent()->name, "Cell");
    // The frame is now a child of a cell with scale 2 and keeps a scale of 1 within it, so it
    // grows with the cell.
    EXPECT_EQ(frame.object().LocalScale(), Vec3(1, 1, 1));
    EXPECT_TRUE(frame.object().Active());
    // Brings the frame back to its first parent, so it does not stay behind in the cell.
    frame.DoDisable();
    EXPECT_EQ(frame.object().Parent()->name, "Canvas");
    EXPECT_FALSE(frame.object().Active());
}

// Pro lies in the middle at 960, 540 and Plain 500 to the right of it, at 1460, 540. With the
// mouse the control under the pointer is marked, with the gamepad the selected one.
TEST(CanvasButtonPro, StandsOutByTheDeviceInCharge) {
    Stage stage(OnCanvas(R"({"name": "Pro", "parts": ["engine.Image", "QvTool.CanvasButtonPro"]},
                            {"name": "Plain", "parts": ["engine.Image", {"engine.UIRect": {"position": [500, 0]}}, "engine.Button"]})"));
    GameInputManager::Load();
    // Joins the names, so two marks at once would show as "ProPlain".
    auto marked = [&] {
        std::string names;
        for (auto* name : {"Pro", "Plain"})
            if (stage.Get<Image>(name).marked) names += name;
        return names;
    };
    stage.Mouse().Move({1460, 300});
    stage.Step();
    stage.Mouse().Move({1460, 900});
    // The mouse was moved last and lies on neither button, so being selected does not mark Pro.
    Selection::Select(stage["Pro"]);
    EXPECT_EQ((stage.Step(), marked()), "");
    stage.Mouse().Move({1460, 540});
    EXPECT_EQ((stage.Step(), marked()), "Plain");
    stage.Mouse().Move({960, 540});
    EXPECT_EQ((stage.Step(), marked()), "Pro");
    // The pointer does not move meanwhile, yet Pro has to find out again that it lies under it.
    for (bool on : {false, true}) stage["Pro"].SetActive(on);  // as views do between two levels
    EXPECT_EQ((stage.Step(), marked()), "Pro");
    Selection::Clear();
    // A press on the pad puts the gamepad in charge. The pointer still lies on Pro, but with
    // nothing selected no mark is left.
    stage.Pad().Press("buttonNorth");
    EXPECT_EQ((stage.Step(), marked()), "");
    Selection::Select(stage["Pro"]);
    EXPECT_EQ((stage.Step(), marked()), "Pro");
    Selection::Select(stage["Plain"]);
    EXPECT_EQ((stage.Step(), marked()), "Plain");
}
