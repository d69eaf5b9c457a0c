/*
 * Drives the stack of popup windows through its static calls, real clicks, a state machine and a
 * gamepad, and checks who is on top, what is visible and in which order listeners hear of it.
 * Windows share one background and one close button, which follow the window on top. Most cases
 * use the Popups fixture, whose listeners write openings and closings into one log that a test
 * reads and empties; the PopupStack cases build scenes of their own. A hide may take time, by
 * clip, fade or an outside call, so frames must pass before its window is really gone.
 */
#include "ui/popup_windows.h"

#include "animation/quick_tween.h"
#include "engine/data/assets.h"
#include "engine/machine/machine.h"
#include "engine/ui/image.h"
#include "engine/ui/pointers.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"
#include "input/mode_listeners.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "ui/popup_clicks.h"

using QvTool::UIPopupWindowCtrl, QvTool::UIPopupWindowPanel;
using Panel = UIPopupWindowCtrl::Panel;

/// A scene with the shared background and close button, and templates: A without settings, B with clips, C that waits
/// for others to end its hide, D that fades.
struct Popups : testing::Test {
    // Stands before stage because members are built in order: the scene's Bell already needs its
    // machine file, and the templates below need theirs.
    Content content{{"clips/Show.clip.json", R"({"length": 0.5, "curves": {"scale": [[0, 0], [0.5, 1]]}})"},
                    {"clips/Hide.clip.json", R"({"length": 0.5, "curves": {"scale": [[0, 1], [0.5, 0]]}})"},
                    {"clips/Win.clip.json", R"({"length": 1, "curves": {"angle": [[0, 0], [1, 90]]}})"},
                    {"machines/bell.machine.json", R"({"start": "Idle", "states": {"Idle": {},
            "Bare": {"do": [{"QvTool.SetPopupWindow": {"actCloseButton": false, "actBackground": false}}]},
            "Half": {"do": [{"QvTool.SetPopupWindow": {"actBackground": true}}]},
            "Gone": {"do": [{"QvTool.HidePopupWindow": {"hideType": "All"}}]}}})"},
                    {"A.template.json", R"({"name": "A", "parts": ["engine.Image"]})"},
                    {"B.template.json", R"({"name": "B", "parts": ["engine.Image",
            {"QvTool.UIPopupWindowPanel": {"displayType": "Animation", "showAnimName": "Show", "hideAnimName": "Hide",
                "actCloseButton": false, "enbCommonBgButton": true}},
            {"engine.Animator": {"states": ["Show", "Hide", "Win"]}}]})"},
                    {"C.template.json", R"({"name": "C", "parts": ["engine.Image",
            {"QvTool.UIPopupWindowPanel": {"displayType": "Other", "showBg": false}}]})"},
                    {"D.template.json", R"({"name": "D", "parts": ["engine.Image", "engine.CanvasGroup",
            {"QvTool.QvQuickTween": {"tween": {"tweenType": "CanvasGroupFade"}, "qvTweenParam": {"duration": 0.5}}},
            {"QvTool.UIPopupWindowPanel": {"displayType": "QvTween"}}]})"},
                    {"E.template.json", R"({"name": "E", "parts": ["engine.Image", "engine.Button",
            {"GameInput.GameInputDefaultSelect": {"goTarget": "E", "applyGamepad": true, "applyKeyboard": true}}]})"}};
    // Close sits 50 units in from the top right corner and Opener 50 in from the top left; the
    // clicks below count on these places. Back covers the whole canvas once it is active.
    Stage stage{
        R"([{"name": "Bell", "parts": [{"engine.Machine": {"file": "bell"}}]}, {"name": "Canvas", "parts": ["engine.Canvas",
        {"QvTool.UIPopupWindowCtrl": {"background": "Back", "btnClose": "Close"}}], "children": [
            {"name": "Back", "active": false, "parts": [{"engine.Image": {"colour": "#00000080"}},
                {"engine.UIRect": {"anchors": [0, 0, 1, 1], "size": [0, 0]}},
                {"engine.Button": {"onClick": [{"on": "Canvas", "call": "OnClickBackGround"}]}}]},
            {"name": "Close", "parts": ["engine.Image", {"engine.UIRect": {"anchors": [1, 1], "position": [-50, -50]}},
                {"engine.Button": {"onClick": [{"on": "Canvas", "call": "OnClickClose"}]}}]},
            {"name": "Opener", "parts": ["engine.Image", {"engine.UIRect": {"anchors": [0, 1], "position": [50, -50]}},
                {"QvTool.TapOpenWindow": {"windowRefer": "A.template", "activeCloseButton": false}}]},
            {"name": "Wired", "parts": ["engine.UIRect", {"engine.Button": {"onClick": [
                {"on": "Canvas", "call": "OpenDialogByPrefab", "with": ["A.template", false, true]},
                {"on": "Canvas", "call": "SetCloseButton", "with": [true]}]}}]},
            {"name": "Poem", "active": false, "parts": ["engine.Image", "QvTool.UIPopupWindowPanel"]}]}])"};
    // Handles to the templates, not to windows in the scene. Opening one puts an instance on the
    // canvas, which later openings use again.
    Ref<Object> a = engine::LoadTemplate("A.template"), b = engine::LoadTemplate("B.template"),
                c = engine::LoadTemplate("C.template"), d = engine::LoadTemplate("D.template");
    std::string log;

    // Writes "first" when the stack stops being empty, "last" when it becomes empty, and "X to Y"
    // for each change of the top window, with "none" for an empty stack.
    Popups() {
        auto& all = stage.Get<UIPopupWindowCtrl>("Canvas");
        all.onPopupWindowEnable.Add({}, [this] { log += "first, "; });
        all.onPopupWindowDisable.Add({}, [this] { log += "last, "; });
        UIPopupWindowCtrl::LoginWindowPanel(
            {}, [this](Panel from, Panel to) { log += Name(from) + " to " + Name(to) + ", "; });
        // The controller switches Close off in its first frame, even under an open window.
        // Spending that frame here keeps it from spoiling what a test opens.
        stage.Step();
    }
    static std::string Name(Panel window) { return window ? window->object().name : "none"; }
    std::string Top() { return Name(UIPopupWindowCtrl::CurrentWindow()); }
    // Empties the log as it reads it, so each check sees only what came after the one before.
    std::string Log() { return std::exchange(log, {}); }

    /// What shows on the canvas, from back to front.
    std::string Shown() {
        // The order of the children is the order of drawing. Opener and Wired are left out, as
        // they show all the time and would only lengthen the expected text.
        std::string all;
        for (auto& child : stage["Canvas"].Children())
            if (child->Active() && child->name != "Opener" && child->name != "Wired") all += child->name + " ";
        return all;
    }
    // Hands the click straight to StepPointer without stage.Step, so two calls in a row fall into
    // the same frame.
    void Click(engine::Vec2 at) {
        engine::PointerInput input{at, {}, {}};
        input.buttons[0] = {true, true};
        StepPointer(0, input);
    }
    // On a screen of 1920 by 1080 with y pointing up, 50 in from the top right corner is (1870,
    // 1030).
    void ClickClose() { Click({1870, 1030}); }
    // Far from the windows in the middle, so it meets the background when that is active.
    void ClickBeside() { Click({100, 100}); }
};

TEST_F(Popups, LieOnOneStackWithTheirOwnSettings) {
    UIPopupWindowCtrl::OpenDialogByPrefab(a);
    EXPECT_EQ(Shown(), "Back A Close ");
    // Opening the window that is already on top is no second opening: the log below names A once.
    UIPopupWindowCtrl::OpenDialogByPrefab(a);
    EXPECT_EQ(Log(), "first, none to A, ");

    ClickBeside();
    UIPopupWindowCtrl::OpenDialogByPrefab(b);
    // Back has moved from beneath A to beneath B, and Close is off because B's settings say so.
    EXPECT_EQ(Shown(), "A Back B ");
    stage.Step();
    ClickBeside();  // the other half of a double click
    EXPECT_EQ(stage.TakeLog(), std::vector<std::string>{});
    stage.Step(0.5f);
    ClickBeside();
    ClickBeside();
    // The first click began the hide and the second came during it, which is answered with this
    // message instead of another hide.
    EXPECT_EQ(stage.TakeLog(), std::vector<std::string>{"--- Pop: 正在处理关闭"});
    EXPECT_EQ(Top(), "B");  // until its clip has ended
    // Two frames of 0.25 seconds, the 0.5 that the Hide clip lasts.
    stage.Step(0.25f, 2);
    // Neither "first" nor "last" appears, since A lay on the stack all along.
    EXPECT_EQ(Log(), "A to B, B to A, ");
    EXPECT_EQ(Shown(), "Back A Close ");

    // A has not asked for the background to act as a button, so this click changes nothing.
    ClickBeside();
    EXPECT_EQ(Top(), "A");
    ClickClose();
    EXPECT_EQ(Log(), "last, A to none, ");
    EXPECT_EQ(Shown(), "");

    // The two flags are the close button and the background button: this time A goes without Close
    // but can be closed from beside it.
    UIPopupWindowCtrl::OpenDialogByPrefab(a, false, true);
    EXPECT_EQ(Shown(), "Back A ");
    // A click right after opening would be ignored, so half a second has to pass first.
    stage.Step(0.25f, 2);
    ClickBeside();
    EXPECT_EQ(Shown(), "");
    // Closed windows stay on the canvas, inactive, and are used again: three rounds of opening A
    // left one A.
    EXPECT_EQ(stage["Canvas"].GetAllInChildren<UIPopupWindowPanel>().size(), 3);  // A, B and the poem
}

TEST_F(Popups, TakeQuickClicksForWhatTheyBeganOn) {
    // Where Close and Opener lie. With a window open, Back covers Opener, so the same place counts
    // as beside the window.
    static constexpr engine::Vec2 onClose{1870, 1030}, onOpener{50, 1030};
    struct {
        std::vector<Ref<Object>> open;
        engine::Vec2 clicked;
        const char* left;
    } rows[] = {{{a, d}, onClose, "A"},   // D fades, while he still clicks
                {{a, b}, onOpener, "A"},  // beside B, which has no other button there
                {{b}, onOpener, "none"},  // beneath it lies what opens A
                {{}, onOpener, "A"}};     // which a click beside would close again
    for (auto& [open, place, left] : rows) {
        for (auto& window : open) UIPopupWindowCtrl::OpenDialogByPrefab(window);
        stage.Step(0.5f, 2);
        // Nine clicks 0.125 seconds apart span more than a second, longer than the 0.5 that B or D
        // needs to go. The later ones therefore arrive when something else lies under the pointer,
        // and must not act on it.
        for (int i = 0; i < 9; i++) {
            stage.Click(place);
            stage.Step(0.125f);
        }
        EXPECT_EQ(Top(), left);
        // Lets a running hide end, then clears windows and messages so that the next row starts
        // from an empty stack.
        stage.Step(0.5f);
        stage.TakeLog();
        UIPopupWindowCtrl::HideAll();
        stage.Step(0.5f, 2);
    }
}

TEST_F(Popups, HaveTheirSettingsBeforeAnybodyHearsOfThem) {
    // Joins the fixture's own listener, which was registered earlier and so writes first. It
    // records what is visible at the moment of the news.
    UIPopupWindowCtrl::LoginWindowPanel({}, [this](Panel, Panel) { log += Shown(); });
    UIPopupWindowCtrl::OpenDialogByPrefab(a);  // its background comes last
    EXPECT_EQ(Log(), "first, none to A, Close A ");
    UIPopupWindowCtrl::HideCurrent();
    Log();
    auto window = Panel(stage.Get<UIPopupWindowPanel>("A"));
    // Runs before the listeners of the stack are told, so its change to Close already counts when
    // they look: they see "A " and no Close.
    window->eventOnShow.Add({}, [&] { window->SetCloseState(false); });
    UIPopupWindowCtrl::OpenDialogByPrefab(a);
    EXPECT_EQ(Log(), "first, none to A, A ");
}

TEST_F(Popups, LeaveFromTheMiddleUnnoticed) {
    auto first = UIPopupWindowCtrl::OpenDialogByPrefab(a);
    UIPopupWindowCtrl::OpenDialogByPrefab(c);
    Log();
    // A lies beneath C, so the top window stays the same and nobody is told.
    UIPopupWindowCtrl::HideWindow(first->object());
    EXPECT_EQ(Log(), "");
    EXPECT_EQ(Shown(), "Back C Close ");
    // C wants no dark background, yet Back stays active at an alpha of 0.01 instead of being
    // switched off.
    EXPECT_EQ(stage.Get<engine::Image>("Back").colour.a, 0.01f);

    // With displayType Other the hide has no end of its own: C counts as closing until HideDone is
    // called.
    UIPopupWindowCtrl::HideCurrent();
    EXPECT_TRUE(UIPopupWindowCtrl::IsCloseingWindow(stage["C"]));
    stage.Get<UIPopupWindowPanel>("C").HideDone();
    EXPECT_EQ(Log(), "last, C to none, ");
}

TEST_F(Popups, TellWhoWaitsBeforeTheNextWindowIsOnTop) {
    auto window = UIPopupWindowCtrl::OpenDialogByPrefab(a);
    Log();
    // Reads the top at the moment of the call. A has already left the stack by then, but the
    // listeners for "A to none" have not been told yet.
    window->LoginCallHideEvent({}, [&] { log += "hide (" + Top() + " is on top), "; });
    UIPopupWindowCtrl::HideCurrent();
    EXPECT_EQ(Log(), "last, hide (none is on top), A to none, ");
}

TEST_F(Popups, EachEndTheirOwnHide) {
    auto window = UIPopupWindowCtrl::OpenDialogByPrefab(b);
    // A second B with the same clips and the same panel settings. The end of a clip on one must
    // not end the hide of the other.
    auto& other = engine::world.Copy(window->object(), &stage["Canvas"]);
    stage.Step();
    for (auto clip : {"Win", "Hide"}) {  // once with another clip, then again with its own
        // Holds for the next hide alone: the second round goes back to the Hide clip of B's
        // settings.
        if (clip == std::string("Win")) window->SetAnimHideNameOnce(clip);
        UIPopupWindowCtrl::HideCurrent();
        // Win lasts 1 second, four frames of 0.25; Hide lasts 0.5, two frames.
        stage.Step(0.25f, clip == std::string("Win") ? 4 : 2);
        EXPECT_EQ(Top(), "none") << clip;
        // Leaves B open for the next round, and after the last round for the hide once the copy is
        // gone.
        UIPopupWindowCtrl::OpenDialogByPrefab(b);
    }
    engine::world.Destroy(other);
    UIPopupWindowCtrl::HideCurrent();
    stage.Step(0.25f, 2);
    EXPECT_EQ(Top(), "none");
}

TEST_F(Popups, CanBeClosedAsOftenAsTheyAppear) {
    // One window that hides by clip and one that fades. Each goes round twice, because the second
    // opening uses the instance that the first one hid.
    for (auto& prb : {b, d}) {
        for (int time = 0; time < 2; time++) {
            UIPopupWindowCtrl::OpenDialogByPrefab(prb, true, true);
            stage.Step(0.5f, 2);
            ClickBeside();
            stage.Step(0.25f, 3);
            EXPECT_EQ(Top(), "none");
            // Hiding a window that is no longer on the stack must leave everything as it is.
            UIPopupWindowCtrl::HideWindow(stage[prb->name]);  // it has gone already
            EXPECT_EQ(Shown(), "");
        }
    }
    // The canvas goes off and on either right after the hide began or one frame of 0.25 seconds
    // into it, halfway through D's fade.
    for (int frames : {0, 1}) {
        UIPopupWindowCtrl::OpenDialogByPrefab(d, true, true);
        stage.Step(0.5f, 2);
        UIPopupWindowCtrl::HideCurrent();
        stage.Step(0.25f, frames);
        for (bool on : {false, true}) stage["Canvas"].SetActive(on);  // it comes anew
        stage.Step(0.5f, 2);
        EXPECT_EQ(stage.Get<engine::Image>("Close").colour.a, 1);
        // Back's colour ends in 80, which is 128 / 255 or about 0.502, hence the tolerance.
        EXPECT_NEAR(stage.Get<engine::Image>("Back").colour.a, 0.5f, 0.01f);
        ClickBeside();
        stage.Step(0.25f, 3);
        EXPECT_EQ(Top(), "none");
    }
}

TEST_F(Popups, CloseAllThatTemplatesMade) {
    UIPopupWindowCtrl::OpenDialogByWindow(stage["Poem"]);
    UIPopupWindowCtrl::OpenDialogByPrefab(a);
    // Remembers the stack as it is now, Poem below A, for BackListPanel further down. D comes
    // later and is not part of it.
    UIPopupWindowCtrl::RecordCurrentPanels();
    UIPopupWindowCtrl::OpenDialogByPrefab(d);
    // A is already open, beneath D. Opening it again brings it to the top.
    UIPopupWindowCtrl::OpenDialogByPrefab(a);
    for (auto name : {"A", "D"})
        stage.Get<UIPopupWindowPanel>(name).LoginCallHideEvent({}, [this, name] { log += name; });
    Log();
    UIPopupWindowCtrl::HideAll();
    // Read as "A", "A to D, ", "D": each letter alone is a hide event. D's comes at once, while
    // its fade still runs, so "D to Poem" is not there yet.
    EXPECT_EQ(Log(), "AA to D, D");  // in the order of their first opening
    stage.Step(0.25f, 4);
    // Poem belongs to the scene and was not made from a template, so HideAll passes over it.
    EXPECT_EQ(Top(), "Poem");
    UIPopupWindowCtrl::HideCurrent();
    // The first call closed Poem; this one finds an empty stack and leaves a message instead of
    // failing.
    UIPopupWindowCtrl::HideCurrent();
    EXPECT_EQ(stage.TakeLog(), std::vector<std::string>{"---Error: 没有打开的窗口"});
    Log();
    UIPopupWindowCtrl::BackListPanel();
    EXPECT_EQ(Log(), "first, none to Poem, Poem to A, ");

    // Poem still lies beneath A on the stack. Once A closes, the destroyed window must be skipped,
    // which leads to none.
    engine::world.Destroy(stage["Poem"]);
    UIPopupWindowCtrl::HideCurrent();
    // The first A comes from the hide event registered above, which outlives closing and opening
    // again.
    EXPECT_EQ(Log(), "last, AA to none, ");
}

TEST_F(Popups, CanLendTheirCloseButton) {
    UIPopupWindowCtrl::OpenDialogByPrefab(a, true, true);
    // While the button is lent, a click on Close runs the callback and leaves the window open.
    UIPopupWindowCtrl::SetExternalCtrlClose(true, [&] { log = "asked"; });
    ClickClose();
    EXPECT_EQ(Log(), "asked");
    stage.Step(0.25f, 2);
    // Only Close was lent: the background still closes the window.
    ClickBeside();
    EXPECT_EQ(Top(), "none");
}

TEST_F(Popups, FadeWithAllThatSurroundsThem) {
    UIPopupWindowCtrl::OpenDialogByPrefab(d);
    auto& group = stage.Get<engine::CanvasGroup>("D");
    auto& back = stage.Get<engine::Image>("Back");
    EXPECT_EQ(group.alpha, 0);  // already in the frame that opens it
    EXPECT_EQ(back.colour.a, 0.01f);
    stage.Step();
    // D is still fading in, so the click is refused.
    ClickClose();
    EXPECT_FALSE(UIPopupWindowCtrl::IsCloseingWindow(stage["D"]));
    EXPECT_LT(back.colour.a, 0.3f);
    stage.Step(0.25f, 3);
    EXPECT_EQ(group.alpha, 1);
    // Back stops at the alpha of its own colour, about 0.5, while the window goes up to 1.
    EXPECT_NEAR(back.colour.a, 0.5f, 0.01f);

    ClickClose();
    stage.Step(0.25f, 2);
    EXPECT_LT(group.alpha, 1);
    EXPECT_LT(back.colour.a, 0.3f);
    stage.Step(0.25f, 2);
    EXPECT_EQ(Top(), "none");

    UIPopupWindowCtrl::OpenDialogByPrefab(d);
    stage.Step();
    UIPopupWindowCtrl::HideCurrent();  // while it still comes
    // The hide starts from the alpha reached so far, about half after one frame, and does not jump
    // to 1 first.
    EXPECT_NEAR(stage.Get<engine::CanvasGroup>("D").alpha, 0.5f, 0.01f);
    stage.Step(0.25f, 3);
    EXPECT_EQ(Top(), "none");

    // Set on the instance, which the next opening uses again. With no duration the hide ends
    // within the click, so A is on top without another frame.
    stage.Get<QvTool::QvQuickTween>("D").qvTweenParam.duration = 0;
    UIPopupWindowCtrl::OpenDialogByPrefab(a);
    UIPopupWindowCtrl::OpenDialogByPrefab(d);
    stage.Step();
    ClickClose();
    EXPECT_EQ(Top(), "A");
    EXPECT_EQ(stage.Get<engine::Image>("Close").colour.a, 1);
}

TEST_F(Popups, LeaveTheirSurroundingsToTheOneOnTop) {
    UIPopupWindowCtrl::OpenDialogByPrefab(a);
    auto fading = UIPopupWindowCtrl::OpenDialogByPrefab(d);
    for (int frame = 0; frame < 8; frame++) {  // over another window: they neither go nor come
        EXPECT_NEAR(stage.Step().Get<engine::Image>("Back").colour.a, 0.5f, 0.01f) << frame;
        // The first frames cover D's way in and the later ones its way out; with A beneath, Back
        // must hold its alpha through both.
        if (frame == 3) UIPopupWindowCtrl::HideCurrent();
    }
    UIPopupWindowCtrl::HideCurrent();

    UIPopupWindowCtrl::OpenDialogByPrefab(d);
    stage.Step(0.25f, 3);
    UIPopupWindowCtrl::OpenDialogByWindow(stage["Poem"]);
    // Takes D, which a template made, and leaves Poem on top. D's fade now runs beneath Poem and
    // must not touch Back or Close.
    UIPopupWindowCtrl::HideAll();
    stage.Step();
    EXPECT_TRUE(UIPopupWindowCtrl::IsCloseingWindow(stage["D"]));
    EXPECT_NEAR(stage.Get<engine::Image>("Back").colour.a, 0.5f, 0.01f);
    EXPECT_EQ(stage.Get<engine::Image>("Close").colour.a, 1);
    // Close works for Poem although D beneath it is still on its way out.
    ClickClose();
    EXPECT_FALSE(stage["Poem"].Active());

    stage.Step(0.25f, 3);
    // This is the same D as before, since instances are kept, so the setting holds for its next
    // opening.
    fading->SetBgState(false);
    UIPopupWindowCtrl::OpenDialogByPrefab(d);
    stage.Step(0.25f, 4);
    // After a full second the fade has ended: Close came up with D, while Back stayed at its faint
    // alpha.
    EXPECT_EQ(stage.Get<engine::Image>("Back").colour.a, 0.01f);
    EXPECT_EQ(stage.Get<engine::Image>("Close").colour.a, 1);
}

TEST_F(Popups, TakeNoClickWhileTheirBackgroundFades) {
    UIPopupWindowCtrl::OpenDialogByPrefab(a);
    UIPopupWindowCtrl::OpenDialogByPrefab(c);
    UIPopupWindowCtrl::FadeBackGroundAndClose(0.5f, false);
    // Close is on its way out, so a click on it must not begin C's hide.
    ClickClose();
    EXPECT_FALSE(UIPopupWindowCtrl::IsCloseingWindow(stage["C"]));
    stage.Step();
    UIPopupWindowCtrl::HideCurrent();
    // C ends after one frame of a fade of 0.5 seconds. A takes over with Back and Close at full
    // strength, and the rest of the fade must not dim them.
    stage.Get<UIPopupWindowPanel>("C").HideDone();
    stage.Step(0.25f, 2);
    EXPECT_EQ(stage.Get<engine::Image>("Close").colour.a, 1);  // the fade ended with its window
    EXPECT_NEAR(stage.Get<engine::Image>("Back").colour.a, 0.5f, 0.01f);

    // A duration of 0 is done at once, so the click that follows counts without a frame between.
    UIPopupWindowCtrl::FadeBackGroundAndClose(0, true);
    ClickClose();
    EXPECT_EQ(Top(), "none");

    UIPopupWindowCtrl::OpenDialogByPrefab(d);
    stage.Step();
    UIPopupWindowCtrl::OpenDialogByPrefab(c);  // over one that still fades in
    stage.Step();
    // D's fade would lift Back, but C is on top now and wants none.
    EXPECT_EQ(stage.Get<engine::Image>("Back").colour.a, 0.01f);
}

TEST_F(Popups, ShowTheirSurroundingsAgainAfterAFilm) {
    UIPopupWindowCtrl::OpenDialogByPrefab(a);
    for (bool fadeIn : {false, true}) {
        UIPopupWindowCtrl::FadeBackGroundAndClose(0.5f, fadeIn);
        // 0.75 seconds, enough for the fade of 0.5 to end.
        stage.Step(0.25f, 3);
        // fadeIn compares as 0 or 1, just the alpha expected of Close.
        EXPECT_EQ(stage.Get<engine::Image>("Close").colour.a, fadeIn);
        EXPECT_NEAR(stage.Get<engine::Image>("Back").colour.a, fadeIn ? 0.5f : 0.01f, 0.01f);
    }
}

TEST_F(Popups, AnswerTapsAndMachines) {
    Click({50, 1030});
    EXPECT_EQ(Shown(), "Back A ");
    EXPECT_EQ(stage.Get<QvTool::TapOpenWindow>("Opener").CurPanel, Ref(stage["A"]));
    // Switches Close on, so that the state Bare has something to take away.
    UIPopupWindowCtrl::SetCloseButton(true);
    auto& bell = stage.Get<engine::Machine>("Bell");
    auto& back = stage.Get<engine::Image>("Back");
    bell.SetState("Bare");
    // Back remains active though its darkness is off; only Close has gone.
    EXPECT_EQ(Shown(), "Back A ");
    EXPECT_EQ(back.colour.a, 0.01f);
    // Names the background alone, so Close stays as Bare left it.
    bell.SetState("Half");
    EXPECT_GT(back.colour.a, 0.4f);
    bell.SetState("Gone");
    EXPECT_EQ(Shown(), "");
    // The button makes its calls in the listed order: the first opens A without Close, the second
    // adds Close to the window that is now open.
    stage.Get<engine::Button>("Wired").Press();
    EXPECT_EQ(Shown(), "Back A Close ");
}

TEST_F(Popups, GiveBackWhatTheGamepadHadSelected) {
    using engine::Selection, GameInput::GameInputManager;
    for (auto mode : {GameInput::InputMode::GamePad, GameInput::InputMode::KeyboardMouse}) {
        GameInputManager::SetInputMode(mode);
        Selection::Select(stage["Wired"]);
        UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate("E.template"));
        EXPECT_EQ(Selection::Current()->name, "E");  // it chose for itself
        UIPopupWindowCtrl::OpenDialogByPrefab(a);
        // E leaves from beneath A. What was selected before E must outlive it, so that closing A
        // leads back to Wired.
        UIPopupWindowCtrl::HideWindow(stage["E"]);
        UIPopupWindowCtrl::HideCurrent();
        // With keyboard and mouse nothing is selected again, so no button lies ready for the next
        // confirming key.
        EXPECT_EQ(Selection::Current(), mode == GameInput::InputMode::GamePad ? Ref(stage["Wired"]) : nullptr);
    }
}

TEST(PopupStack, HoldsTheGamepadUntilItsWindowCloses) {
    // Writes one button as JSON; more goes into its engine.Button settings, such as a neighbour by
    // name.
    auto button = [](std::string name, std::string at, std::string more = "") {
        return R"({"name": ")" + name + R"(", "parts": ["engine.Image", {"engine.UIRect": {"position": )" + at +
               R"(}}, {"engine.Button": {)" + more + "}}]}";
    };
    Stage stage(
        R"([{"name": "Canvas", "parts": ["engine.Canvas", {"QvTool.UIPopupWindowCtrl": {"background": "Shade"}}],
        "children": [)" +
        button("Menu", "[0, 0]") + "," + button("Help", "[400, 0]") + R"(,
            {"name": "Shade", "active": false, "parts": ["engine.Image"]},
            {"name": "Question", "active": false, "parts": ["QvTool.UIPopupWindowPanel"], "children": [)" +
        button("Yes", "[-200, 0]") + "," + button("No", "[200, 0]", R"("up": "Help")") + R"(,
                {"name": "List", "parts": ["engine.UIRect", "engine.Mask"], "children": [)" +
        button("Last", "[0, -500]") + "]}]}]}]");
    GameInput::GameInputManager::Load();
    auto pad = stage.Pad();
    // Presses and releases in separate frames, so that each call counts as a new press, and
    // returns the name of what is selected then.
    auto step = [&](const char* way) {
        pad.Press(way);
        stage.Step();
        pad.Release(way);
        stage.Step();
        return engine::Selection::Current()->name;
    };
    engine::Selection::Select(stage["Menu"]);
    EXPECT_EQ(step("dpad/right"), "Help");
    EXPECT_EQ(step("dpad/left"), "Menu");
    UIPopupWindowCtrl::OpenDialogByWindow(stage["Question"]);
    EXPECT_EQ(step("dpad/right"), "Yes");  // where it begins
    EXPECT_EQ(step("dpad/right"), "No");
    // Help lies further right at x = 400 but outside the window, so the selection stays on No.
    EXPECT_EQ(step("dpad/right"), "No");
    EXPECT_EQ(step("dpad/left"), "Yes");
    EXPECT_EQ(step("dpad/down"), "Last");  // scrolled out of sight
    EXPECT_EQ(step("dpad/right"), "No");
    EXPECT_EQ(step("dpad/up"), "Help");  // its neighbour by name
    // Puts the selection back inside the window, so that closing it has to restore Menu.
    engine::Selection::Select(stage["No"]);
    UIPopupWindowCtrl::HideCurrent();
    EXPECT_EQ(engine::Selection::Current()->name, "Menu");
}

TEST(PopupStack, SwitchesItsCloseButtonOffInItsFirstFrame) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas", {"QvTool.UIPopupWindowCtrl": {"btnClose": "Close"}}],
        "children": [{"name": "Close", "parts": ["engine.UIRect"]}, {"name": "Poem", "active": false, "parts": ["QvTool.UIPopupWindowPanel"]}]}])");
    // Opened before the controller has had its first frame, the one in which it switches Close
    // off.
    UIPopupWindowCtrl::OpenDialogByWindow(stage["Poem"]);
    EXPECT_TRUE(stage["Close"].Active());
    stage.Step();
    EXPECT_FALSE(stage["Close"].Active());
    EXPECT_TRUE(UIPopupWindowCtrl::HasWindow());
}

TEST(PopupStack, ClosesOneWindowForWhoeverClicksItsCrossAndConfirms) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas", {"QvTool.UIPopupWindowCtrl": {"btnClose": "Close"}}],
        "children": [
            {"name": "Close", "parts": ["engine.Image", {"engine.Button": {"onClick": [{"on": "Canvas", "call": "OnClickClose"}]}}]},
            {"name": "Settings", "active": false, "parts": ["QvTool.UIPopupWindowPanel"]},
            {"name": "Guide", "active": false, "parts": ["QvTool.UIPopupWindowPanel"]}]}])");
    GameInput::GameInputManager::Load();
    // A second after each opening keeps the click below from counting as part of the opening.
    for (auto window : {"Settings", "Guide"}) UIPopupWindowCtrl::OpenDialogByWindow(stage[window]), stage.Step(0.5f, 2);
    stage.Click(stage["Close"]);
    EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(stage["Settings"]));
    stage.Step(0.5f, 2);
    // Were Close still selected after the mouse click, enter would press it again and close
    // Settings as well.
    stage.Keyboard().Press("enter");
    stage.Step();
    EXPECT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(stage["Settings"]));
}
