/*
 * Drives sliders, toggles, buttons, drop-down lists, input fields and scroll views in small scenes
 * written as JSON, and checks what they tell their listeners, how they are tinted and where
 * navigation leads. Input goes in at three depths: handlers called directly, single pointer steps
 * through StepPointer, or the stage's mouse, touches and keyboard. Several tests write a field
 * first and check its effect only after stage.Step.
 */
#include <fmt/format.h>

#include "engine/ui/fields.h"

#include "engine/names/register.h"
#include "engine/render/gpu.h"
#include "engine/ui/image.h"
#include "engine/ui/navigation.h"
#include "engine/ui/pointers.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/selection.h"
#include "input/input_mode.h"
#include "tests/stage.h"

using namespace engine;

static std::string OnCanvas(std::string objects) {
    return R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [)" + objects + "]}]";
}
// Both flags are set at once, the ones that the scrolling tests send apart as press and release,
// so a single step holds the whole click.
static void Click(Vec2 at, int button = 0) {
    PointerInput input{at, {}, {}};
    input.buttons[button] = {true, true};
    StepPointer(0, input);
}
static PointerEvent Move(float x, float y) {
    PointerEvent event;
    event.move = {x, y};
    return event;
}

// The slider is 200 wide around x 200, so it runs from 100 to 300: a click at 220 gives 0.6 of 10,
// which is 6, and one at 221 gives 6.05, which rounds to 6 again and tells nothing. The toggle
// then goes on once; the second button, the value it already has, and input while it isn't
// interactable add nothing.
TEST(Controls, TellOnlyRealChanges) {
    Stage stage(OnCanvas(R"(
        {"name": "Slider", "parts": ["engine.Image", {"engine.UIRect": {"anchors": [0, 0], "position": [200, 50], "size": [200, 40]}},
            {"engine.Slider": {"most": 10, "wholeNumbers": true}}]},
        {"name": "Toggle", "parts": ["engine.Image", {"engine.UIRect": {"anchors": [0, 0], "position": [50, 50], "size": [40, 40]}}, "engine.Toggle"]})"));
    std::string log;
    auto& slider = stage.Get<Slider>("Slider");
    auto& toggle = stage.Get<Toggle>("Toggle");
    slider.onChange.Add({}, [&](float value) { log += fmt::format("{} ", value); });
    toggle.onChange.Add({}, [&](bool on) { log += on ? "on " : "off "; });
    Click({220, 50});
    Click({221, 50});
    Click({50, 50});
    Click({50, 50}, 1);
    toggle.Set(true);
    toggle.interactable = false;
    Click({50, 50});
    auto right = Move(1, 0);
    slider.HandleMove(right);
    slider.interactable = false;
    slider.HandleMove(right);
    toggle.HandleSubmit(right);
    EXPECT_EQ(log, "6 on 7 ");
    stage.Step();
    EXPECT_EQ(toggle.target->tint, toggle.disabledColour);
}

TEST(Controls, AreWalkedToByDirectionAndNeighboursWin) {
    auto button = [](std::string name, std::string at, std::string fields = "") {
        return R"({"name": ")" + name + R"(", "parts": ["engine.Image", {"engine.UIRect": {"position": )" + at +
               R"(}}, {"engine.Button": {)" + fields + "}}]}";
    };
    Stage stage(OnCanvas(button("A", "[0, 0]") + "," + button("B", "[300, 20]") + "," +
                         button("C", "[0, -300]", R"("right": "A")")));
    auto walk = [&](std::string from, float x, float y) {
        auto next = stage.Get<Button>(from).Neighbour({x, y});
        return next ? next->object().name : "none";
    };
    EXPECT_EQ(walk("A", 1, 0), "B");
    EXPECT_EQ(walk("A", 0, -1), "C");
    EXPECT_EQ(walk("C", 1, 0), "A");
    EXPECT_EQ(walk("A", -1, 0), "none");
    // A no longer leads up or down, so the search finds nothing below it though C lies there. C no
    // longer leads sideways either, yet still reaches A, because that neighbour is named in its
    // own field.
    stage.Get<Button>("A").leavesUpDown = stage.Get<Button>("C").leavesSideways = false;
    EXPECT_EQ(walk("A", 0, -1), "none");
    EXPECT_EQ(walk("A", 1, 0), "B");
    EXPECT_EQ(walk("C", 1, 0), "A");  // named
    stage.Get<Button>("B").isFound = false;
    EXPECT_EQ(walk("A", 1, 0), "none");
    // B is made findable again first, so that the last "none" can only come from its being
    // disabled.
    stage.Get<Button>("B").isFound = true;
    stage.Get<Button>("B").SetEnabled(false);
    EXPECT_EQ(walk("A", 1, 0), "none");
}

// The nearest row wins over the nearest centre. Going down from X at (800, 450), Language is about
// 390 units away and Tab 2 about 608, yet Tab 2 is next, since its row lies only 100 lower and
// Language 250. Quit is reached from Whole though it lies 1300 to the left, as nothing else is
// below.
TEST(Controls, LieInRowsForWhoeverWalksToThem) {
    std::string all;
    for (auto& [name, place] :
         std::vector<std::pair<std::string, std::string>>{{"X", R"("position": [800, 450])"},
                                                          {"Tab 1", R"("position": [-200, 350], "size": [380, 90])"},
                                                          {"Tab 2", R"("position": [200, 350], "size": [380, 90])"},
                                                          {"Volume", R"("position": [-400, 180], "size": [500, 60])"},
                                                          {"Music", R"("position": [-400, 60], "size": [500, 60])"},
                                                          {"Language", R"("position": [500, 200], "size": [300, 90])"},
                                                          {"Size", R"("position": [520, 80], "size": [260, 90])"},
                                                          {"Whole", R"("position": [600, -40], "size": [130, 80])"},
                                                          {"Quit", R"("position": [-700, -400])"}})
        all += (all.empty() ? "" : ",") +
               fmt::format(R"({{"name": "{}", "parts": [{{"engine.UIRect": {{{}}}}}, "engine.Button"]}})", name, place);
    Stage stage(OnCanvas(all));
    std::tuple<const char*, Vec2, const char*> ways[] = {
        {"X", {0, -1}, "Tab 2"},         {"Tab 2", {0, -1}, "Language"}, {"Language", {0, -1}, "Size"},
        {"Size", {0, -1}, "Whole"},      {"Whole", {0, 1}, "Size"},      {"Tab 1", {0, -1}, "Volume"},
        {"Volume", {1, 0}, "Language"},  {"Music", {1, 0}, "Size"},      {"Whole", {-1, 0}, "Size"},
        {"Whole", {0, -1}, "Quit"},      {"Quit", {0, 1}, "Whole"},      {"Language", {0, 1}, "Tab 2"},
        {"Language", {-1, 0}, "Volume"}, {"Tab 1", {0, 1}, "X"},         {"X", {1, 0}, "none"}};
    for (auto& [from, way, to] : ways) {
        auto next = stage.Get<Button>(from).Neighbour(way);
        EXPECT_EQ(next ? next->object().name : "none", to) << "from " << from;
    }
}

/// Ignores whether it is selected.
class Humble : public Button {
    void HandleSelect(PointerEvent&) override {}
    DESCRIBE(Humble, (Button), ())
};
REGISTER(Humble)

TEST(Controls, OfAListAreReachedFromOutsideOnlyWhileTheyAreInSight) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Outside", "parts": [{"engine.UIRect": {"position": [0, -400]}}, "engine.Button"]},
        {"name": "View", "parts": ["engine.UIRect", "engine.Mask"], "children": [
            {"name": "Seen", "parts": ["engine.UIRect", "engine.Button"]},
            {"name": "Hidden", "parts": [{"engine.UIRect": {"position": [0, -200]}}, "engine.Button"]}]}]}])");
    EXPECT_EQ(stage.Get<Selectable>("Outside").Neighbour({0, 1}), stage["Seen"].Get<Selectable>());
    EXPECT_EQ(stage.Get<Selectable>("Seen").Neighbour({0, -1}), stage["Hidden"].Get<Selectable>());
}

TEST(Controls, HearOfASelectionFromBeforeTheyWereOn) {
    Stage stage(OnCanvas(R"({"name": "Plain", "active": false, "parts": ["engine.Image", "engine.Button"]},
                            {"name": "Humble", "active": false, "parts": ["engine.Image", "Humble"]})"));
    navigation.leads = true;
    for (auto [name, colour] : {std::pair("Plain", Button().hoverColour), {"Humble", Button().normalColour}}) {
        // Selected while still inactive, so the button has to learn of it on being switched on.
        // Humble drops HandleSelect and keeps its normal colour, which shows that the tint comes
        // through that handler.
        Selection::Select(stage[name]);
        stage[name].SetActive(true);
        EXPECT_EQ(stage.Get<Button>(name).target->tint, colour) << name;
    }
}

TEST(Controls, OnlyTheOneThatThePlayerHasNowIsColoured) {
    Stage stage(OnCanvas(R"(
        {"name": "A", "parts": ["engine.Image", {"engine.UIRect": {"anchors": [0, 0], "position": [100, 100]}}, "engine.Button"]},
        {"name": "B", "parts": ["engine.Image", {"engine.UIRect": {"anchors": [0, 0], "position": [400, 100]}}, "engine.Button"]})"));
    auto coloured = [&] {
        std::string names;
        for (auto* name : {"A", "B"})
            if (stage.Get<Image>(name).tint == Button().hoverColour) names += name;
        return names;
    };
    stage.Mouse().Move({400, 100});
    // The click leaves A selected while the mouse ends up on B, so both have a claim to the hover
    // colour. B has it while the mouse leads, A once navigation does; "AB" would mean that both
    // were tinted.
    stage.Click({100, 100});
    stage.Mouse().Move({400, 100});
    stage.Step();
    EXPECT_EQ(coloured(), "B");
    navigation.leads = true;
    stage.Step();
    EXPECT_EQ(coloured(), "A");
}

/// How much of the scene is seen through all pictures that lie on each other.
class Layers : public Gpu {
public:
    float seenThrough = 1;
    // Each quad takes four vertices in a row, and the alpha of its first corner stands for the
    // whole quad. Stacked quads multiply what they let through: three at half alpha leave about
    // 0.5 * 0.5 * 0.5 = 0.125.
    void Draw(const DrawList& list, const View&, const Lighting&) override {
        for (std::size_t corner = 0; corner < list.vertices.size(); corner += 4)
            seenThrough *= 1 - float(list.vertices[corner].colour[3]) / 255;
    }
};

TEST(Controls, AreMarkedNoMoreStronglyThanTheirWindowIsSeen) {
    // The inner block ends the stage before the earlier gpu is put back, so the scene meets only
    // Layers.
    auto before = std::exchange(gpu, std::make_unique<Layers>());
    {
        Stage stage(OnCanvas(R"({"name": "Window", "parts": ["engine.UIRect", "engine.CanvasGroup"], "children": [
            {"name": "Button", "parts": ["engine.Image"]}]})"));
        stage.Get<Graphic>("Button").marked = true;
        for (float alpha : {1.0f, 0.5f, 0.2f}) {
            stage.Get<CanvasGroup>("Window").alpha = alpha;
            // Assigning a fresh Layers sets seenThrough back to 1 in the same object, which gpu
            // goes on owning.
            auto& layers = static_cast<Layers&>(*gpu) = {};
            DrawCanvases();
            // For 0.2 this is 0.8 cubed, 0.512; marks that ignored the window's alpha would leave
            // close to 0. The tolerance takes up the rounding of alpha to a byte.
            float three = std::pow(1 - alpha, 3.0f);  // two edges and the control
            EXPECT_NEAR(layers.seenThrough, three, 0.05f) << alpha;
        }
    }
    gpu = std::move(before);
}

TEST(Controls, StepsOfASliderLeadBackToTheSameValue) {
    Stage stage(OnCanvas(R"({"name": "Slider", "parts": ["engine.Image", {"engine.Slider": {"value": 0.5}}]})"));
    auto& slider = stage.Get<Slider>("Slider");
    auto left = Move(-1, 0), right = Move(1, 0);
    // Five steps lead from 0.5 to 0, so one step is a tenth of the range. The exact comparisons
    // leave no room for rounding errors that pile up from step to step.
    for (int i = 0; i < 5; i++) slider.HandleMove(left);
    EXPECT_EQ(slider.Value(), 0);
    for (int i = 0; i < 5; i++) slider.HandleMove(right);
    EXPECT_EQ(slider.Value(), 0.5f);
    slider.Set(0.55f);
    // From 0.55 a step left goes to 0.5 and not to 0.45, so steps land on multiples of a tenth.
    slider.HandleMove(left);
    EXPECT_EQ(slider.Value(), 0.5f);
}

TEST(Controls, ASliderKeepsBothItsDirectionsAtItsEnds) {
    Stage stage(OnCanvas(R"(
        {"name": "Volume", "parts": ["engine.Image", {"engine.Slider": {"value": 0.8}}]},
        {"name": "Language", "parts": ["engine.Image", "engine.Button", {"engine.UIRect": {"position": [300, 0]}}]})"));
    GameInput::GameInputManager::Load();
    Selection::Select(stage["Volume"]);
    auto keys = stage.Keyboard();
    keys.Press("rightArrow");
    // Only two tenths are missing to 1, so the held key reaches the end long before the twelve
    // steps are over. Its further repeats must not walk on to Language, which lies to the right.
    stage.Step(0.25f, 12);
    EXPECT_EQ(stage.Get<Slider>("Volume").Value(), 1);
    EXPECT_EQ(Selection::Current()->name, "Volume") << "the key is still held";
    keys.Release("rightArrow");
    stage.Step();
    keys.Press("rightArrow");
    stage.Step();
    EXPECT_EQ(Selection::Current()->name, "Volume");
}

TEST(Controls, AnOpenListIsALayerAboveItsWindow) {
    Stage stage(OnCanvas(R"(
        {"name": "Page that scrolls", "parts": [{"engine.UIRect": {"anchors": [0, 0, 1, 1], "position": [0, 90], "size": [0, 0]}}, "engine.Mask"], "children": [
        {"name": "Size", "parts": ["engine.Image", {"engine.DropDown": {"list": "Sizes", "options": ["small", "wide", "whole"]}},
            {"engine.UIRect": {"anchors": [0.5, 0], "position": [0, 300], "size": [200, 60]}}], "children": [
                {"name": "Sizes", "parts": ["engine.Image", "engine.FitToContent", {"engine.LinearLayout": {"vertical": true}},
                    {"engine.UIRect": {"anchors": [0, 0, 1, 0], "pivot": [0.5, 1], "size": [0, 400]}}], "children": [
                        {"name": "Pattern", "parts": ["engine.Image", "engine.Button", {"engine.UIRect": {"size": [200, 80]}}]}]}]}]},
        {"name": "Erase", "parts": ["engine.Image", "engine.Button", {"engine.UIRect": {"size": [900, 1080]}}]})"));
    auto& size = stage.Get<DropDown>("Size");
    int erased = 0;
    stage.Get<Button>("Erase").onClick.Add({}, [&] { erased++; });
    // The page is shifted up by 90, so at foot 200 the lower edge of Size is at 90 + 200 - 30 =
    // 260, enough for three options of 80 below it. At foot 10 it is at 70, and the list has to
    // open upwards.
    for (float foot : {200.0f, 10.0f, 200.0f}) {  // with room below, above, and below again
        stage.Get<UIRect>("Size").SetAnchoredPosition({0, foot});
        // Back to 0, so that the 2 below has to come from this round's click.
        size.Set(0);
        size.Open();
        stage.Step(0.5f);
        EXPECT_EQ(stage["whole"].Position().y > stage["Size"].Position().y, foot < 100);
        stage.Click(stage["whole"]);
        EXPECT_EQ(size.Value(), 2) << foot;
        EXPECT_FALSE(stage["Sizes"].Active());
        EXPECT_EQ(erased, 0);
    }
    size.Open();
    stage.Step(0.5f);
    // The first click closes the list. The four that follow come without the half second of the
    // step below and must not fall through to Erase, which lies under this point; after that step
    // a click counts again.
    for (int i = 0; i < 5; i++) stage.Click({600, 900});
    EXPECT_FALSE(stage["Sizes"].Active());
    EXPECT_EQ(erased, 0) << "who clicks beside it only closes it, however fast he is";
    stage.Step(0.5f);
    stage.Click({600, 900});
    EXPECT_EQ(erased, 1);
}

TEST(Controls, OfferNewOptionsAtOnce) {
    Stage stage(OnCanvas(R"(
        {"name": "Size", "parts": ["engine.Image", {"engine.DropDown": {"caption": "Words", "options": ["small", "large"], "value": -1}}]},
        {"name": "Words", "parts": [{"engine.Text": {"text": "?"}}]})"));
    auto& size = stage.Get<DropDown>("Size");
    auto shown = [&] { return stage.Step().Get<Text>("Words").text; };
    std::string told;
    size.onChange.Add({}, [&](int value) { told += std::to_string(value) + " "; });
    EXPECT_EQ(shown(), "");
    size.Set(0);
    size.options = {"wide", "high", "whole"};
    EXPECT_EQ(shown(), "wide");
    size.Set(2);
    // 3 is past the last of three options and tells nothing. Once only one option is left, the
    // value falls back to -1 with an empty caption, again untold, and SetQuietly changes the
    // caption without telling anyone.
    size.Set(3);
    size.options = {"wide"};
    EXPECT_EQ(shown(), "");
    EXPECT_EQ(size.Value(), -1);
    size.SetQuietly(0);
    EXPECT_EQ(shown(), "wide");
    EXPECT_EQ(told, "0 2 ");
}

TEST(Controls, FieldsTakeWhatFits) {
    Stage stage(OnCanvas(
        R"({"name": "Field", "parts": ["engine.Image", {"engine.InputField": {"typing": "Decimal", "longest": 5}}]})"));
    auto& field = stage.Get<InputField>("Field");
    std::string ended;
    field.onEndEdit.Add({}, [&](std::string text) { ended = text; });
    Selection::Select(stage["Field"]);
    // The letter and the second point don't count, which leaves "-1.255": six characters against a
    // longest of 5, so nothing of it is taken. The text typed next leaves "-1.25", which just
    // fits, and the backspace makes it "-1.2".
    InputField::Listening()->Type("-1a.2.55");
    EXPECT_EQ(field.Value(), "");  // too long as a whole
    field.Type("-1a.2.5");
    field.Type("\b");
    Selection::Clear();
    EXPECT_EQ(ended, "-1.2");
    field.Set("1234567");  // what the game writes may be longer, and can still be taken back
    field.Type("\b");
    EXPECT_EQ(field.Value(), "123456");
}

TEST(Controls, ShowWhatTheSceneWroteInThem) {
    Stage stage(OnCanvas(R"(
        {"name": "Field", "parts": ["engine.Image", {"engine.InputField": {"line": "Line", "value": "Xia"}}]},
        {"name": "Line", "parts": [{"engine.Text": {"text": "Your name"}}]})"));
    // No step and no Set come before this check: the field has written its value over the text of
    // Line by the time the stage is built.
    EXPECT_EQ(stage.Get<Text>("Line").text, "Xia");
}

TEST(Scrolling, FollowsTheFingerStretchesAndComesBack) {
    Stage stage(OnCanvas(R"({"name": "View", "parts": ["engine.Image", {"engine.UIRect": {"size": [200, 200]}},
        {"engine.ScrollView": {"content": "List", "horizontal": false}}], "children": [
            {"name": "List", "parts": [{"engine.UIRect": {"anchors": [0, 1, 1, 1], "pivot": [0.5, 1], "size": [0, 600]}}]}]})"));
    auto& view = stage.Get<ScrollView>("View");
    EXPECT_EQ(view.Position().y, 1);
    PointerInput::Button press{true, false}, release{false, true};
    StepPointer(0, {{960, 500}, {}, {press}});
    StepPointer(0, {{960, 520}, {}, {}});  // past the threshold: from here on it follows
    // The list is 600 high in a view of 200, so 400 can be scrolled. Only the 100 from 520 to 620
    // count, not the 20 that passed the threshold: 1 - 100 / 400 = 0.75.
    StepPointer(0, {{960, 620}, {}, {}});
    EXPECT_EQ(view.Position().y, 0.75f);
    StepPointer(0, {{960, 300}, {}, {}});
    EXPECT_GT(view.Position().y, 1);
    StepPointer(0, {{960, 300}, {}, {release}});
    int moves = 0;
    view.onMove.Add({}, [&](Vec2) { moves++; });
    // More than three moves show that the stretched list glides back to 1 rather than jumping.
    stage.Step(1 / 32.0f, 60);
    EXPECT_EQ(view.Position().y, 1);
    EXPECT_GT(moves, 3);
    view.SetPosition({0, 0.5f});
    EXPECT_EQ(view.Position().y, 0.5f);
    view.SetEnabled(false);
    StepPointer(0, {{960, 500}, {0, -1}, {}});
    EXPECT_EQ(view.Position().y, 0.5f);
}

TEST(Scrolling, FollowsTheLastOfTwoFingers) {
    Stage stage(OnCanvas(R"({"name": "View", "parts": ["engine.Image", {"engine.UIRect": {"size": [200, 400]}},
        {"engine.ScrollView": {"content": "List", "horizontal": false, "inertia": false}}], "children": [
            {"name": "List", "parts": [{"engine.UIRect": {"size": [200, 4000]}}]}]})"));
    auto first = stage.Touch(1), second = stage.Touch(2);
    first.Press({960, 400});
    second.Press({960, 700});
    stage.Step(0.01f);
    first.Move({960, 450});
    stage.Step(0.01f);
    second.Move({960, 640});
    stage.Step(0.01f);
    auto scrolls = [&, last = stage["List"].LocalPosition().y]() mutable {
        stage.Step(0.01f);
        return -(std::exchange(last, stage["List"].LocalPosition().y) - last);
    };
    // Both fingers have moved by now, but the one pressed last leads: the first going from 450 to
    // 451 shifts nothing, while the second going from 640 to 620 shifts the list by -20. Lifting
    // the first doesn't disturb the second, whose next 10 units count in full.
    first.Move({960, 451});
    EXPECT_EQ(scrolls(), 0);
    second.Move({960, 620});
    EXPECT_EQ(scrolls(), -20);
    first.Release({960, 451});
    second.Move({960, 610});
    EXPECT_EQ(scrolls(), -10);
}

TEST(Scrolling, WithoutInertiaStandsStillWhenLetGo) {
    for (bool inertia : {true, false}) {
        Stage stage(OnCanvas(R"({"name": "View", "parts": ["engine.Image", {"engine.UIRect": {"size": [200, 200]}},
            {"engine.ScrollView": {"content": "List", "horizontal": false}}], "children": [
                {"name": "List", "parts": [{"engine.UIRect": {"size": [200, 900]}}]}]})"));
        auto& view = stage.Get<ScrollView>("View");
        view.inertia = inertia;
        StepPointer(0, {{960, 500}, {}, {PointerInput::Button{true, false}}});
        // Time has to pass between the moves for a speed to arise: 40 units in 1/32 of a second
        // are a quick pull upwards. Only with inertia does that speed outlast letting go.
        for (float y : {520, 560, 600}) {
            StepPointer(0, {{960, y}, {}, {}});
            stage.Step(1 / 32.0f);
        }
        StepPointer(0, {{960, 600}, {}, {PointerInput::Button{false, true}}});
        EXPECT_EQ(view.velocity.y > 0, inertia);
    }
}

TEST(Scrolling, TurnsTheOnlyWheelSideways) {
    Stage stage(OnCanvas(R"({"name": "Shelf", "parts": ["engine.Image", {"engine.UIRect": {"size": [200, 200]}},
        {"engine.ScrollView": {"content": "Row", "vertical": false, "wheelStep": 100}}], "children": [
            {"name": "Row", "parts": [{"engine.UIRect": {"anchors": [0, 0.5], "pivot": [0, 0.5], "size": [600, 100]}}]}]})"));
    // The wheel turns vertically, but the view scrolls sideways only, so the turn goes there: one
    // wheelStep of 100 in a range of 600 - 200 = 400 gives 0.25.
    StepPointer(0, {{960, 540}, {0, -1}, {}});
    EXPECT_EQ(stage.Get<ScrollView>("Shelf").Position().x, 0.25f);
}
