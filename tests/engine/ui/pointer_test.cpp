/*
 * Feeds pointer positions and button states into the engine and compares what the handler parts
 * write down with an expected text. Boxes builds the common scene, and Lead plays a list of steps
 * on it, each against its own line of expectation. Other tests ask HitTest what lies under a
 * point, or count clicks heard through events. Pointer 0 plays the mouse; a positive number with
 * the last input flag set plays a finger.
 */
#include "engine/names/register.h"
#include "engine/ui/handlers.h"
#include "engine/ui/hit_test.h"
#include "engine/ui/pointers.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"
#include "scene_play/pointer_objects.h"
#include "tests/engine/toucher.h"
#include "tests/stage.h"

using engine::PointerEvent, engine::Vec2, engine::world;

REGISTER(Toucher)
REGISTER(Dragger)

/// Two boxes in the scene, 100 pixels apart; one in a panel on a canvas at the left edge of the window.
static std::string Boxes(std::string kind, std::string doing = "") {
    // Both boxes get the same parts, so a deed stands in A and B alike. At 100 pixels to a unit
    // each box is 50 pixels wide: A reaches from 935 to 985, so 12 pixels off its middle is still
    // on A.
    auto part = R"([{")" + kind + R"(": {"doing": ")" + doing + R"("}}, {"engine.BoxCollider": {"size": [0.5, 0.5]}}])";
    return R"([{"name": "Camera", "tag": "MainCamera", "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"name": "A", "parts": )" +
           part + R"(}, {"name": "B", "at": [1, 0], "parts": )" + part + R"(},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Panel", "parts": ["Toucher",
            {"engine.UIRect": {"anchors": [0, 0], "position": [100, 100]}}], "children": [
                {"name": "Leaf", "parts": ["engine.Image", {"engine.UIRect": {"size": [40, 40]}}]}]}]}])";
}

static const Vec2 onA{960, 540}, onB{1060, 540}, nowhere{960, 900}, onLeaf{100, 100};
using MouseButton = engine::PointerInput::Button;

struct Step {
    Vec2 at;
    MouseButton left{};
    const char* expected;
};

// The first flag says that the button went down in this step, the second that it came up. Between
// press and release, none therefore stands for a button still held; quick is a whole click in one
// step.
static constexpr MouseButton press{true, false}, release{false, true}, quick{true, true}, none{};

static void Lead(std::string scene, std::vector<Step> steps) {
    Stage stage(scene);
    for (auto& [at, left, expected] : steps) {
        // The log outlives a stage, so this also drops what an earlier test or the building of the
        // scene left there.
        Toucher::log.clear();
        engine::StepPointer(0, {at, {}, {left}});
        EXPECT_EQ(Toucher::log, expected);
    }
}

// The press decides who may click, the release whether it does: back on A it clicks, on B it only
// brings A up. Hooks of the button come before exit and enter of the same step.
TEST(Pointer, ClicksWhereItWasPressed) {
    Lead(Boxes("Toucher"),
         {{onA, none, "A enter, "},
          {onA, press, "A down, "},
          {onB, none, "A exit, B enter, "},  // without anything to drag, a click stands however far it went
          {onA, release, "A up, A click, B exit, A enter, "},
          {onA, quick, "A down, A up, A click, "},
          {onA, press, "A down, "},
          {onB, release, "A up, A exit, B enter, "},
          {onA, press, "A down, B exit, A enter, "},
          {onA + Vec2{5, 0}, release, "A up, A click, "}});
    EXPECT_EQ(Toucher::clickedAt, (onA + Vec2{5, 0}));
}

// The threshold lies between 5 and 12 pixels. Crossing it gives begin and the first drag in one
// step, and a resting pointer gives no further drag. On release, B's drop comes before A's end,
// and exit and enter come last.
TEST(Pointer, DragsPastTheThresholdAndDropsBeforeItEnds) {
    Lead(Boxes("Dragger"), {{onA, press, "A down, A enter, "},
                            {onA + Vec2{5, 0}, none, ""},
                            {onA + Vec2{12, 0}, none, "A begin, A drag, "},
                            {onA + Vec2{12, 0}, none, ""},
                            {onB, release, "A drag, A up, B drop, A end, A exit, B enter, "}});
    Lead(Boxes("Dragger"), {{onA, press, "A down, A enter, "},
                            {onB, none, "A begin, A drag, A exit, B enter, "},
                            {onA, release, "A drag, A up, A drop, A end, B exit, A enter, "}});  // on itself: no click
}

TEST(Pointer, StillReachesWhoWasSwitchedOffButNotWhoIsGone) {
    // The deed runs inside A's first drag; B carries it too but is never dragged. Switched off, A
    // hears no exit, yet up and end still come, so a drag once begun is also ended.
    Lead(Boxes("Dragger", "drag: off"), {{onA, press, "A down, A enter, "},
                                         {onB, none, "A begin, A drag, B enter, "},
                                         {onB, release, "A up, B drop, A end, "}});
    // A is gone and hears nothing more, but B must still get its drop.
    Lead(Boxes("Dragger", "drag: destroy"),
         {{onA, press, "A down, A enter, "}, {onB, none, "A begin, A drag, B enter, "}, {onB, release, "B drop, "}});
}

TEST(Pointer, SkipsHandlersThatSleptAllTheTime) {
    // Both parts would write the same words, so each hook standing here just once shows that the
    // disabled one was passed over.
    Lead(R"([{"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera", "engine.SceneHitTester"]},
             {"name": "A", "parts": ["engine.BoxCollider", {"Toucher": {"enabled": false}}, "Dragger"]}])",
         {{onA, quick, "A down, A up, A click, A enter, "}});
}

TEST(Pointer, OverAChildIsOverItsPanel) {
    // Only the leaf has an image to hit and only the panel a handler, so the hooks must climb from
    // child to parent.
    Lead(Boxes("Toucher"), {{onLeaf, press, "Panel down, Panel enter, "},
                            {onLeaf, release, "Panel up, Panel click, "},
                            {nowhere, none, "Panel exit, "}});
}

/// Which of these does the pointer meet: a sheet of paper in a frame on a canvas, or a box in the scene behind it?
TEST(Pointer, PassesThroughWhatDoesNotTakeIt) {
    // Pieces of scene text. Those named object and frameObject are put behind a list of parts, so
    // they must begin with a comma or be empty.
    struct Parts {
        std::string image, place = "0, 0", object = "", frame = R"("engine.UIRect")", frameObject = "";
    };
    // Leaves the outermost list open, so that paper can add a canvas; the loop below closes it.
    auto box = [](std::string collider, std::string object = "") {
        return R"([{"name": "Camera", "tag": "MainCamera", "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
            {"name": "Box", "parts": [{"engine.BoxCollider": {)" +
               collider + "}}]" + object + "}";
    };
    auto paper = [&](Parts parts) {
        auto& [image, place, object, frame, frameObject] = parts;
        return box("") +
               R"(, {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Frame", "parts": [)" + frame +
               "]" + frameObject + R"(, "children": [{"name": "Paper", "parts": [{"engine.Image": {)" + image +
               R"(}}, {"engine.UIRect": {"position": [)" + place + "]}}]" + object + "}]}]}";
    };
    // The mask sits 60 to the right. A paper at -40 has its middle at 20 and lies under the
    // pointer, but the mask doesn't reach there. With the frame scaled by -1.5, a paper at 40
    // comes to 60 - 1.5 * 40 = 0, and the wider mask covers the pointer too.
    const std::string mask = R"({"engine.UIRect": {"position": [60, 0]}}, "engine.Mask")";
    // An empty name means that nothing is met. A scale of 0 across the picture leaves nothing to
    // hit, while 0 in depth does no harm. A box turned by 60 degrees looks half as wide, so at 0.4
    // it no longer reaches the pointer.
    struct {
        std::string scene;
        const char* met;
    } cases[] = {
        {paper({R"("colour": [1, 1, 1, 0.01])"}), "Paper"},
        {paper({R"("takesPointer": false)"}), "Box"},
        {paper({R"("hitShape": [[0, 0], [0.4, 0], [0, 0.4]])"}), "Box"},
        {paper({"", "70, 0"}), "Box"},
        {paper({"", "-40, 0", "", mask}), "Box"},
        {paper({"", "40, 0", "", mask, R"(, "scale": [-1.5, 1, 1])"}), "Paper"},
        {paper({"", "0, 0", "", R"("engine.UIRect", {"engine.CanvasGroup": {"takesPointer": false}})"}), "Box"},
        {paper({"", "0, 0", R"(, "scale": [-1, 1, 0])"}), "Paper"},
        {paper({"", "0, 0", R"(, "scale": [0, 1, 1])"}), "Box"},
        {paper({"", "20, 0", R"(, "angles": [0, 180, 0])"}), "Paper"},
        {paper({"", "30, 0", R"(, "angles": [0, 60, 0])"}), "Box"},  // seen half as wide
        {paper({"", "9, 0", R"(, "angles": [0, 90, 0])"}), "Box"},
        {box(R"("isTrigger": true)"), "Box"},
        {box(R"("enabled": false)"), ""},
        {box("", R"(, "scale": [1, 0, 1])"), ""},
        {box(R"("offset": [0.4, 0])", R"(, "angles": [0, 180, 0])"), "Box"},
        {box(R"("offset": [0.6, 0])"), ""},
        {box("", R"(, "at": [0.4, 0], "angles": [0, 60, 0])"), ""},
    };
    for (auto& one : cases) {
        Stage stage(one.scene + "]");
        auto hits = engine::HitTest({960, 540});
        EXPECT_EQ(hits.empty() ? "" : hits.front().object->name, one.met) << one.scene;
    }
}

/// Whoever lets go of a gift there gives it to nobody.
TEST(Pointer, MeetsNothingBesideThePicture) {
    // The image's middle lies on the lower edge of the window, so half of it goes on below; a
    // point there is outside the picture and meets nothing.
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Half in sight", "parts": ["engine.Image", {"engine.UIRect": {"position": [0, -540]}}]}]}])");
    EXPECT_FALSE(engine::HitTest({960, 0}).empty());
    EXPECT_TRUE(engine::HitTest({960, -1}).empty());
}

TEST(Pointer, OfAFingerLeavesWhenItLifts) {
    Stage stage(Boxes("Toucher"));
    Toucher::log.clear();
    // A mouse stays over A after its click, but a lifted finger is nowhere, so exit follows at
    // once.
    engine::StepPointer(1, {onA, {}, {press}, true});
    engine::StepPointer(1, {onA, {}, {release}, true});
    EXPECT_EQ(Toucher::log, "A down, A enter, A up, A click, A exit, ");
}

TEST(Pointer, OfAFingerMeansTheControlBesideIt) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Sheet behind", "parts": ["engine.Image", "engine.Button", {"engine.UIRect": {"size": [1920, 1080]}}]},
        {"name": "Paper", "parts": ["engine.Image", {"engine.UIRect": {"size": [900, 600]}}], "children": [
            {"name": "Answer", "parts": ["engine.Image", "engine.Button", {"engine.UIRect": {"size": [200, 40]}}]},
            {"name": "Switched off", "parts": ["engine.Image", {"engine.Button": {"interactable": false}},
                {"engine.UIRect": {"position": [0, 200], "size": [200, 40]}}]}]}]}])");
    int presses = 0;
    // One counter serves all three buttons, so a press that lands on the wrong one is noticed too.
    for (auto* name : {"Answer", "Switched off", "Sheet behind"})
        stage.Get<engine::Button>(name).onClick.Add({}, [&] { presses++; });
    // Answer reaches from y = 520 to 560, so 590 is 30 pixels off and 630 is 70 off. The button
    // switched off begins at 720, only 10 above the tap at 710. At x = 1400 the finger is on the
    // paper, 10 pixels inside its edge, with the sheet right beside it.
    struct {
        int pointer;
        Vec2 at;
        int expected;
        const char* why;
    } taps[] = {{1, {960, 540}, 1, "on it"},
                {1, {960, 590}, 1, "three millimetres above it"},
                {1, {960, 630}, 0, "too far away"},
                {1, {960, 710}, 0, "this one doesn't answer"},
                {1, {1400, 540}, 0, "the sheet behind a window is no small control"},
                {0, {960, 590}, 0, "a mouse is exact"}};
    for (auto& [pointer, at, expected, why] : taps) {
        presses = 0;
        engine::StepPointer(pointer, {at, {}, {quick}, pointer > 0});
        EXPECT_EQ(presses, expected) << why;
    }
}

TEST(Pointer, OfAFingerTakesTheThingBesideItFromOpenLand) {
    // The ox reaches 20 pixels to each side, so a finger at 50 is 30 off its edge and at 90 it is
    // 70 off. The land lies under all these points.
    Stage stage(
        R"([{"name": "Camera", "tag": "MainCamera", "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"name": "Land", "at": [0, 0, 1], "parts": [{"engine.BoxCollider": {"size": [18, 10]}}, "RTS_InputCtrl"]},
        {"name": "Ox", "parts": [{"engine.BoxCollider": {"size": [0.4, 0.4]}}, "ClickTrigger"]}])");
    int clicks = 0;
    stage.Get<ClickTrigger>("Ox").eventOnClick.Add({}, [&] { clicks++; });
    stage.Step();
    auto tap = [&](int pointer, float beside) {
        engine::StepPointer(pointer, {{960 + beside, 540}, {}, {quick}, pointer > 0});
        return std::exchange(clicks, 0);
    };
    EXPECT_EQ(tap(1, 0), 1);
    EXPECT_EQ(tap(1, 50), 1);
    EXPECT_EQ(tap(1, 90), 0);
    EXPECT_EQ(tap(0, 50), 0) << "a mouse is exact";
}

TEST(Pointer, OfAFingerTakesWhatIsSoughtBeforeWhatOnlyAnswers) {
    // The seal reaches 20 pixels too, but here the tiger behind it also answers clicks. At 38 the
    // seal is 18 off and is still preferred; at 50 it is 30 off, which was near enough for the ox,
    // and the tiger gets the click.
    Stage stage(
        R"([{"name": "Camera", "tag": "MainCamera", "parts": [{"engine.Camera": {"size": 5.4}}, "engine.SceneHitTester"]},
        {"name": "Tiger", "at": [0, 0, 1], "parts": [{"engine.BoxCollider": {"size": [4, 4]}}, "ClickTrigger"]},
        {"name": "Seal", "parts": [{"engine.BoxCollider": {"size": [0.4, 0.4]}}, {"ClickTrigger": {"comesFirst": true}}]}])");
    std::string taken;
    for (auto* name : {"Tiger", "Seal"})
        stage.Get<ClickTrigger>(name).eventOnClick.Add({}, [&, name] { taken = name; });
    stage.Step();
    auto tap = [&](int pointer, float beside) {
        engine::StepPointer(pointer, {{960 + beside, 540}, {}, {quick}, pointer > 0});
        return std::exchange(taken, "");
    };
    EXPECT_EQ(tap(1, 0), "Seal");
    EXPECT_EQ(tap(1, 38), "Seal");
    EXPECT_EQ(tap(1, 50), "Tiger");
    EXPECT_EQ(tap(0, 38), "Tiger") << "a mouse is exact";
}

TEST(Pointer, CancelledNeitherClicksNorDrops) {
    Stage stage(Boxes("Dragger"));
    engine::StepPointer(0, {onA, {}, {press}});
    engine::StepPointer(0, {onB, {}, {none}});
    // The drag from A to B has begun by now. Cancelling brings A up and ends the drag without a
    // drop, and the release that follows finds no press to finish.
    Toucher::log.clear();
    engine::CancelPointers();
    engine::StepPointer(0, {onB, {}, {release}});
    EXPECT_EQ(Toucher::log, "A up, A end, ");
}

TEST(Pointer, FollowsMouseAndFingers) {
    Stage stage(Boxes("Dragger"));
    auto log = [&] {
        stage.Step();
        return std::exchange(Toucher::log, {});
    };
    log();
    stage.Mouse().Press(onA);
    EXPECT_EQ(log(), "A down, A enter, ");
    stage.Mouse().Release();
    EXPECT_EQ(log(), "A up, A click, ");
    stage.Touch(7).Press(onB);
    EXPECT_EQ(log(), "B down, B enter, ");
    // The mouse still rests on A, yet A enter is written again: each pointer enters and leaves for
    // itself.
    stage.Touch(7).Move(onA);
    EXPECT_EQ(log(), "B begin, B drag, B exit, A enter, ");
    stage.Touch(7).Cancel(onA);
    EXPECT_EQ(log(), "B up, B end, A exit, ");
}

TEST(Selection, TellsTheOldOneFirstAndEndsWithAPressElsewhere) {
    Stage stage(Boxes("Toucher"));
    engine::Selection::Select(stage["Leaf"]);
    engine::StepPointer(0, {onLeaf, {}, {quick}});
    EXPECT_TRUE(engine::Selection::Current());
    engine::StepPointer(0, {onA, {}, {quick}});
    EXPECT_FALSE(engine::Selection::Current());
}
