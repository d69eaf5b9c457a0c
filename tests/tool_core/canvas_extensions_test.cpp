/*
 * Checks the extension helpers for fading, aligning, measuring, scrolling, selecting, clip events,
 * curves and rectangles. Most tests put a few UI objects on a canvas, call a helper and compare
 * exact numbers, which works because the sizes and the 0.25 or 0.5 second steps are exact in
 * binary. Garden::Listener is shared by the selection and animator tests: it writes down each call
 * it gets, so that one string shows both which calls came and in what order.
 */
#include "engine/names/register.h"
#include "engine/ui/selection.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/animator_extensions.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/rects.h"
#include "tool_core/ui_extensions.h"

using namespace QvTool::QvExtension;
using engine::LinearLayout, engine::ScrollView, engine::TextAlign, engine::world;

// Takes one object or several with commas between them, and makes them children of the canvas.
static std::string OnCanvas(const std::string& objects) {
    return R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [)" + objects + "]}]";
}

TEST(CanvasExtensions, FadeAndForgetWhatIsGone) {
    Stage stage(OnCanvas(R"({"name": "Leaf", "parts": ["engine.Image", "engine.CanvasGroup"]})"));
    auto image = stage["Leaf"].Get<Image>();
    auto group = stage["Leaf"].Get<engine::CanvasGroup>();
    std::string log;
    // Fades over one second towards 0, so the group stands at 0.5 when the next fade takes over.
    // Half of the way from there to 1 is 0.75. The callback of the replaced fade is dropped: "old"
    // is missing from the log.
    FadeTo(group, 1, 0, [&] { log += "old "; });
    stage.Step(0.5f);
    FadeTo(group, 1, 1, [&] { log += "new "; });  // takes its place
    FadeTo(image, 1, 0, [&] { log += "image "; });
    stage.Step(0.5f);
    EXPECT_EQ(group->alpha, 0.75f);
    EXPECT_EQ(image->colour.a, 0.5f);
    stage.Step(0.5f);
    EXPECT_EQ(log, "new image ");
    FadeTo(image, 1, 1);
    // Destroyed with a fade still running, then asked to fade again; neither may throw or log an
    // error in the next frame.
    world.Destroy(image->object());
    FadeTo(image, 0, 1);
    stage.Step(0.5f);
}

TEST(CanvasExtensions, AlignAndCentre) {
    Stage stage(OnCanvas(R"({"name": "Box", "parts": ["engine.UIRect"], "children": [
        {"name": "A", "parts": [{"engine.UIRect": {"position": [10, 20], "size": [40, 20]}}]},
        {"name": "B", "parts": [{"engine.UIRect": {"size": [20, 10]}}]}]})"));
    auto a = stage["A"].Get<UIRect>(), b = stage["B"].Get<UIRect>();
    // B is put outside A with a gap of 2. For UpperLeft x is 10 - 20 - 10 - 2 = -22 and y is 20 +
    // 10 + 5 + 2 = 37, from half the sizes of both; the centre takes no gap.
    for (auto [direction, x, y] : {std::tuple(TextAlign::UpperLeft, -22, 37),
                                   {TextAlign::MiddleCenter, 10, 20},
                                   {TextAlign::LowerRight, 42, 3}}) {
        AlignToPos(b, a, direction, 2);
        EXPECT_EQ(b->AnchoredPosition(), Vec2(float(x), float(y)));
    }
    stage["A"].SetActive(false);
    // B was last left at {42, 3}, so the two together reach from -10 to 52 and from -2 to 30.
    // Their centre {21, 14} is taken off both positions.
    SetChildrenToCenterPos(stage["Box"], true);  // the first one counts all the same
    EXPECT_EQ(stage["A"].LocalPosition(), Vec3(-11, 6));
    EXPECT_EQ(stage["B"].LocalPosition(), Vec3(21, -11));
}

TEST(CanvasExtensions, MeasureRowsThatKeepTheirChildrensSize) {
    Stage stage(OnCanvas(
        R"({"name": "Row", "parts": ["engine.UIRect", {"engine.LinearLayout": {"spacing": [5, 0], "padding": [1, 2, 0, 0]}}],
        "children": [{"parts": ["engine.UIRect"]}, {"active": false, "parts": ["engine.UIRect"]},
                     {"parts": ["engine.UIRect", {"engine.LayoutElement": {"ignoresLayout": true}}]}, {"parts": ["engine.UIRect"]}]})"));
    auto& row = stage.Get<LinearLayout>("Row");
    auto& area = stage.Get<UIRect>("Row");
    CalcHeight(row);
    CalcWidth(row, true);
    // Two children of 100 count, with one spacing of 5 between them and padding of 1 + 2: 208. The
    // inactive child and the one that ignores the layout add neither width nor spacing.
    EXPECT_EQ(area.Size(), Vec2(208, 100));
    row.controlsWidth = true;
    CalcWidth(row, false);
    EXPECT_EQ(GetWidth(area), 208);
}

TEST(CanvasExtensions, CentreATileAndLetTheLastMoveWin) {
    Stage stage(OnCanvas(
        R"({"name": "View", "parts": [{"engine.UIRect": {"size": [100, 100]}}, {"engine.ScrollView": {"content": "Tiles", "vertical": false}}],
        "children": [{"name": "Tiles", "parts": [{"engine.UIRect": {"size": [1000, 100]}}], "children": [
            {"name": "A", "parts": [{"engine.UIRect": {"position": [-200, 30]}}]}, {"name": "B", "parts": [{"engine.UIRect": {"position": [200, 0]}}]}]}]})"));
    auto view = stage["View"].Get<ScrollView>();
    std::string log;
    MoveToCenter(view, stage["A"], 1, true, [&] { log += "A"; });
    stage.Step(0.25f);
    MoveToCenter(view, stage["B"], 1, true, [&] { log += "B"; });
    stage.Step(0.25f, 5);
    // The callback runs at the start and on each change: A at 0 and 0.25, then B at 0, 0.25, 0.5,
    // 0.75 and 1. B's move replaces A's, and its fifth frame has nothing left to tell.
    EXPECT_EQ(log, "AABBBBB");
    EXPECT_EQ(stage["Tiles"].LocalPosition(), Vec3(-200, 0));
    SetToCenter(view, stage["A"]);
    // To centre A at x -200 the content goes to 200. The view does not scroll vertically, so A's
    // height of 30 is ignored.
    EXPECT_EQ(stage["Tiles"].LocalPosition(), Vec3(200, 0));
    MoveToCenter(view, stage["B"], 1);
    // Shrinking the view halfway must not change where the tiles end up.
    stage["View"].SetLocalScale({0.5f, 0.5f, 1});  // its window closes meanwhile
    stage.Step(0.25f, 4);
    EXPECT_EQ(stage["Tiles"].LocalPosition(), Vec3(-200, 0));
}

namespace Garden {
// Writes + when selected, - when deselected and the button's number when clicked.
struct Listener : Component, engine::SelectHandler, engine::DeselectHandler, engine::PointerClickHandler {
    std::string log;
    void HandleSelect(engine::PointerEvent&) override { log += "+"; }
    void HandleDeselect(engine::PointerEvent&) override { log += "-"; }
    void HandlePointerClick(engine::PointerEvent& event) override { log += std::to_string(event.button); }
    void Over() { log += "over "; }
    void Done() { log += "done "; }
    // Over and Done are listed here because the animator test has them called by name.
    DESCRIBE(Listener, (Component), (Over, Done))
};
REGISTER(Garden::Listener)
}  // namespace Garden

TEST(CanvasExtensions, SelectAnewAndForwardClicks) {
    Stage stage(R"([{"name": "A", "parts": ["Garden.Listener"]}])");
    auto& a = stage.Get<Garden::Listener>("A");
    SetToSelection(stage["A"].Get<Garden::Listener>());
    // Selecting what is already selected deselects it first, which gives the "-+" after the first
    // "+". The clicks then add 0 for the default button and 1 for the right one.
    SetToSelection(Ref(stage["A"]));
    engine::PointerEvent right;
    right.button = 1;
    OnPointerClickHandle(stage["A"]);
    OnPointerClickHandle(stage["A"], right);
    EXPECT_EQ(a.log, "+-+01");
    SetToSelection(Ref<Object>());  // changes nothing
    EXPECT_EQ(engine::Selection::Current(), &stage["A"]);
}

TEST(CanvasExtensions, SelectTheNearestThatLives) {
    Stage stage(
        R"([{"name": "A"}, {"name": "B", "at": [5, 0]}, {"name": "C", "at": [2, 0]}, {"name": "D", "at": [0, 2]}])");
    std::vector<Ref<Object>> list{stage["A"], stage["B"], stage["C"], stage["D"]};
    engine::world.Destroy(stage["A"]);
    // A is nearest but destroyed, so its entry is skipped. C and D are both 2 away from the origin
    // and the earlier in the list wins; an empty list gives nothing.
    EXPECT_EQ(QvTools::DoRecentSelection(list, {}), list[2]);
    EXPECT_EQ(engine::Selection::Current(), list[2]);
    EXPECT_FALSE(QvTools::DoRecentSelection<Object>({}, {}));
}

TEST(AnimatorExtensions, CallOnceAtTheEndOfAClip) {
    Content content{{"clips/wave.clip.json", R"({"length": 0.5})"}};
    const std::string parts =
        R"(, "parts": ["Garden.Listener", {"engine.Animator": {"states": [{"name": "Wave", "clip": "wave"}]}}]})";
    Stage stage(R"([{"name": "A")" + parts + R"(, {"name": "B")" + parts + "]");
    auto animator = stage["A"].Get<Animator>();
    EXPECT_TRUE(AddFinishEvent(animator, "wave", "Over"));
    // Takes the place of Over for the same clip, so only "done " is logged at the end.
    EXPECT_TRUE(AddFinishEvent(animator, "wave", "Done"));
    EXPECT_TRUE(IsPlaying(*animator, "Wave") && IsPlaying(*animator, StateHash("Wave"), 0));
    stage.Step(0.25f, 4);
    EXPECT_FALSE(IsPlaying(*animator));
    RemoveFinishEvent(animator, "wave");
    // Played again after the event is removed: the log must still hold a single "done ".
    animator->Play("Wave", 0, 0);
    stage.Step(0.25f, 4);
    EXPECT_EQ(stage.Get<Garden::Listener>("A").log, "done ");
    EXPECT_EQ(stage.Get<Garden::Listener>("B").log, "");  // the same clip, but another animator's
    // The clip is called "wave" and "Wave" is only the state, so the lookup fails and logs an
    // error. The test has to take that error, or the Stage would report it.
    EXPECT_FALSE(AddFinishEvent(animator, "Wave", "Over"));
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

TEST(CurveExtensions, FillTheWidestGaps) {
    auto curve = engine::Curve::Linear(0, 0, 4, 4);
    // The widest gap is halved each time: 0 to 4 gets a key at 2, then the first of the two equal
    // gaps gets one at 1.
    InsertKeyFrame(curve, 2);
    std::vector<float> times;
    for (auto& key : curve.Keys()) times.push_back(key.time);
    EXPECT_EQ(times, (std::vector<float>{0, 1, 2, 4}));
    // Asking beyond the last key gives the last key.
    EXPECT_EQ(GetKeyframe(curve, 9).value, 4);
}

TEST(Rects, AreCutIntoRows) {
    Rect left, right, row{10, 20, 100, 16};
    // A square as high as the row, ending 2 before its right edge at 110.
    EXPECT_EQ(H_CR(row, 1), Rect(92, 20, 16, 16));
    H_Division(row, 0.25f, left, right);
    EXPECT_EQ(left, Rect(10, 20, 25, 16));
    EXPECT_EQ(right, Rect(35, 20, 75, 16));
    EXPECT_EQ(H_WidthRight(row, 30, left), Rect(80, 20, 30, 16));
    EXPECT_EQ(left, Rect(10, 20, 70, 16));
    // With a negative width the rectangle spans -4 to 0; the outline still grows outwards, from -5
    // to 1.
    EXPECT_EQ(Outline({0, 0, -4, 4}, 1), Rect(1, -1, -6, 6));
    // The outer one spans 0 to 10 although it is written from its far corner.
    EXPECT_TRUE(Contains({10, 10, -10, -10}, {1, 1, 5, 5}));
}
