/*
 * Enters whole gestures between two frames, faster than the game can draw, and checks how they are
 * told to the touched objects in the frames that follow. The devices hold back what would be lost
 * in a single frame: a second press waits until the first and its release have been seen. Frame
 * gives what a frame brought as text, first the notes of the Draggers and then the newly selected
 * object. Reading the notes empties them, so a frame left unread would spill into the next.
 */
#include "engine/ui/selection.h"
#include "input/input_mode.h"
#include "tests/engine/toucher.h"
#include "tests/stage.h"

using engine::Selection, engine::Vec2;

/// Two things that can be dragged, and a row of buttons for keys.
static const std::string scene = R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
    {"name": "A", "parts": ["engine.Image", "Dragger", {"engine.UIRect": {"position": [-100, 0]}}]},
    {"name": "B", "parts": ["engine.Image", "Dragger", {"engine.UIRect": {"position": [100, 0]}}]},
    {"name": "First", "parts": ["engine.Image", "engine.Button", {"engine.UIRect": {"position": [-200, 300]}}]},
    {"name": "Second", "parts": ["engine.Image", "engine.Button", {"engine.UIRect": {"position": [0, 300]}}]},
    {"name": "Third", "parts": ["engine.Image", "engine.Button", {"engine.UIRect": {"position": [200, 300]}}]}]}])";
// In screen pixels, counted from the middle at (960, 540): A at -100 lies at x 860 and B at 100 at
// x 1060. The third point touches none of the five.
static constexpr Vec2 onA{860, 540}, onB{1060, 540}, nowhere{960, 200};

struct QuickGestures : testing::Test {
    Stage stage{scene};
    // Starts from a known state: First is selected, the mouse is over nothing, and the notes of
    // that first frame are thrown away.
    void SetUp() override {
        GameInput::GameInputManager::Load();
        Selection::Select(stage["First"]);
        stage.Mouse().Move(nowhere);
        stage.Step();
        Toucher::Take();
    }
    /// What has been touched and selected in the next frame.
    std::string Frame() {
        // The selection is taken before the step, so a name is added just when it has changed and
        // something is selected.
        auto before = Selection::Current();
        stage.Step(shortFrame);
        auto now = Selection::Current();
        return Toucher::Take() + (now && now != before ? now->name + ", " : "");
    }
};

TEST_F(QuickGestures, CountInTheirOrder) {
    // Each text is one frame. A key pushed twice needs three: press, release, and the second
    // press; the empty text is the release, which moves nothing. A stick thrown across needs no
    // rest between, as the new side is a push of its own.
    struct {
        const char* gesture;
        void (*hand)(Stage&);
        std::vector<const char*> frames;
    } cases[] = {
        {"pushes a key twice",
         [](Stage& stage) {
             for (int i = 0; i < 2; i++) stage.Keyboard().Press("rightArrow"), stage.Keyboard().Release("rightArrow");
         },
         {"Second, ", "", "Third, "}},
        {"pushes the direction pad twice",
         [](Stage& stage) {
             for (int i = 0; i < 2; i++) stage.Pad().Press("dpad/right"), stage.Pad().Release("dpad/right");
         },
         {"Second, ", "", "Third, "}},
        {"flicks a stick twice",
         [](Stage& stage) {
             for (int i = 0; i < 2; i++) stage.Pad().LeftStick({1, 0}), stage.Pad().LeftStick({0.1f, 0});
         },
         {"Second, ", "", "Third, "}},
        {"throws a stick from side to side",
         [](Stage& stage) { stage.Pad().LeftStick({1, 0}), stage.Pad().LeftStick({-1, 0}); },
         {"Second, ", "First, "}},
        {"pulls the plug on a push",
         [](Stage& stage) { stage.Pad().Press("dpad/right"), stage.Pad().Unplug(); },
         {"Second, "}},
        {"clicks twice",
         [](Stage& stage) {
             for (int i = 0; i < 2; i++) stage.Mouse().Press(onA), stage.Mouse().Release();
             stage.Mouse().Move(nowhere);
         },
         {"A down, A enter, ", "A up, A click, ", "A down, ", "A up, A click, ", "A exit, "}},
        {"pulls something along",
         [](Stage& stage) {
             // The moves between press and release melt into one drag, so the stop over nothing
             // leaves no trace, and B gets the drop in the same frame that ends the drag.
             stage.Mouse().Press(onA), stage.Mouse().Move(nowhere), stage.Mouse().Move(onB), stage.Mouse().Release();
         },
         {"A down, A enter, ", "A begin, A drag, A up, B drop, A end, A exit, B enter, "}},
        {"taps twice with a finger",
         [](Stage& stage) {
             for (int i = 0; i < 2; i++) stage.Touch().Press(onA), stage.Touch().Release(onA);
         },
         {"A down, A enter, ", "A up, A click, A exit, ", "A down, A enter, ", "A up, A click, A exit, "}},
        {"swipes",
         [](Stage& stage) {
             // As with the mouse, but a lifted finger is nowhere, so B is not entered after the
             // drop.
             stage.Touch().Press(onA), stage.Touch().Move(nowhere), stage.Touch().Move(onB), stage.Touch().Release(onB);
         },
         {"A down, A enter, ", "A begin, A drag, A up, B drop, A end, A exit, "}},
        {"taps with two fingers at once",
         [](Stage& stage) {
             // Fingers don't wait for one another: both presses fall in one frame and both
             // releases in the next.
             stage.Touch(1).Press(onA), stage.Touch(2).Press(onB);
             stage.Touch(1).Release(onA), stage.Touch(2).Release(onB);
         },
         {"A down, A enter, B down, B enter, ", "A up, A click, A exit, B up, B click, B exit, "}},
    };
    for (auto& [gesture, hand, frames] : cases) {
        SCOPED_TRACE(gesture);
        Selection::Select(stage["First"]);
        hand(stage);
        for (auto* told : frames) EXPECT_EQ(Frame(), told);
        // Nothing may trickle in after the gesture, such as a push that was counted twice.
        for (int i = 0; i < 3; i++) EXPECT_EQ(Frame(), "");
        // Mouse and stick go back to rest, and a frame lets that sink in, so the next gesture
        // begins afresh.
        stage.Mouse().Move(nowhere);
        stage.Pad().LeftStick({});
        Frame();
    }
}

TEST_F(QuickGestures, DontPileUp) {
    // Played out one change a frame, fifty clicks would take about a hundred frames. After nine
    // the button must be up, so the surplus is dropped, and without losing the last release.
    for (int i = 0; i < 50; i++) stage.Mouse().Press(onA), stage.Mouse().Release();
    for (int i = 0; i < 9; i++) Frame();
    EXPECT_FALSE(engine::devices.mouse.buttons[0].held);
    // With nothing left waiting, a new press is felt in the very next frame. The mouse was still
    // on A, hence the exit.
    stage.Mouse().Press(onB);
    EXPECT_EQ(Frame(), "B down, A exit, B enter, ");
}
