/*
 * Tests the developer's tools by their visible effect: the desk with its log, pace and frame rate,
 * the window for crashes, a few commands, and the small marks and settings. The desk tests share a
 * fixture that builds the desk from its template and sends keys to it. Errors are raised on
 * purpose in several tests and then taken from the stage, which would otherwise count them as
 * failures. The pace of the clock is shared by all tests and is set back after each desk test.
 */
#include "developer/commands.h"
#include "developer/crash_watch.h"
#include "developer/frame_rate_meter.h"
#include "developer/overlay.h"
#include "engine/application/application.h"
#include "engine/names/register.h"
#include "engine/ui/selectable.h"
#include "front_end/status_display.h"
#include "scene_play/scene_camera.h"
#include "tests/stage.h"
#include "tool_core/enable_variable.h"
#include "tool_core/marks.h"
#include "tool_core/tools.h"

using engine::LogInfo, engine::LogWarning, engine::now;

/// Uses what is gone, in every frame.
class BrokenWheel : public Component {
public:
    // Stays empty throughout, so each OnUpdate fails when it reaches through it.
    Ref<Object> axle;
    void OnUpdate() override { axle->SetActive(false); }
    DESCRIBE(BrokenWheel, (Component), ())
};
// Lets the text of a stage name this component among its parts.
REGISTER(BrokenWheel)

struct Desk : testing::Test {
    Stage stage{R"([{"from": "developer/desk"}])"};
    // The first step lets the desk start, and it is also the first frame that CountsFrames counts.
    Desk() { stage.Step(); }
    const std::string& Words(const char* name) const { return stage.Get<engine::Text>(name).text; }
    void Press(const char* key, const char* with = nullptr) {
        // The modifier goes down before the key and up after it, so the desk sees both held in the
        // same frame.
        if (with) stage.Keyboard().Press(with);
        stage.Keyboard().Press(key);
        stage.Step();
        stage.Keyboard().Release(key);
        if (with) stage.Keyboard().Release(with);
        stage.Step();
    }
    ~Desk() override { now.timeScale = 1; }
};

TEST_F(Desk, KeepsTheFirstErrorInView) {
    EXPECT_EQ(Words("Desk entry"), "");
    LogInfo("a leaf falls");
    engine::Log(engine::LogLevel::Error, "a branch breaks", {}, "Old tree (at garden.cpp:12) here");
    // The numbers give the entry in view and how many there are. The place in brackets is cut out
    // of the trace, so "Old tree (at garden.cpp:12) here" becomes "Old tree here".
    EXPECT_EQ(Words("Desk entry"), "(1/1):\na branch breaks\nOld tree here");
    engine::LogError("another one");
    // A second error raises the count but leaves the first in view.
    EXPECT_EQ(Words("Desk entry"), "(1/2):\na branch breaks\nOld tree here");
    Press("q", "leftCtrl");
    EXPECT_EQ(Words("Desk log title"), "Normal Log:");
    EXPECT_EQ(Words("Desk entry"), "(1/1):\na leaf falls\n");
    LogInfo("and one more");
    // Unlike errors, normal entries move on to the newest.
    EXPECT_EQ(Words("Desk entry"), "(2/2):\nand one more\n");
    Press("w", "leftCtrl");
    // The key empties the normal log only; the errors are still there when their list is opened
    // below.
    EXPECT_EQ(Words("Desk entry"), "");
    stage.Click(stage["Desk errors"]);
    stage.Click(stage["Desk entry after"]);
    stage.Click(stage["Desk entry after"]);
    // From the first of two errors, the second click has nowhere to go and stays at the last.
    EXPECT_EQ(Words("Desk entry"), "(2/2):\nanother one\n");
    EXPECT_EQ(stage.TakeErrors().size(), 2);
}

TEST_F(Desk, ChangesThePaceAndHides) {
    now.timeScale = 2.5f;
    // The first press goes from 2.5 to 3, the second must stay there.
    for (int time = 0; time < 2; time++) {
        Press("equals", "leftCtrl");
        EXPECT_EQ(now.timeScale, 3);
    }
    Press("minus");
    EXPECT_EQ(now.timeScale, 3) << "a key alone does nothing";
    // More presses than are needed, to show that the pace stops at 0 and doesn't go below.
    for (int time = 0; time < 8; time++) Press("minus", "leftCtrl");
    EXPECT_EQ(now.timeScale, 0);
    Press("g", "leftCtrl");
    EXPECT_FALSE(stage["Desk top"].Active());
}

TEST_F(Desk, FoldsAwayWithoutKeys) {
    // The first click folds the strip and the lines of state away, the second brings them back;
    // the log stays closed both times.
    for (bool isThere : {false, true}) {
        stage.Click(stage["Desk frame rate"]);
        EXPECT_EQ(stage["Desk strip"].Active(), isThere);
        EXPECT_EQ(stage["Desk lines of state"].Active(), isThere);
        EXPECT_FALSE(stage["Desk log"].Active());
    }
}

/// Thirty frames until the first half second is over, the first one included.
TEST_F(Desk, CountsFrames) {
    // 29 frames of 1/64 second are about 0.45 seconds, so no figure is shown yet. The long step
    // then ends the half second, and 30 frames in it make 60 a second.
    stage.Step(1.0f / 64, 29);
    EXPECT_EQ(Words("Desk frame rate"), "");
    stage.Step(0.25f);
    EXPECT_EQ(Words("Desk frame rate"), "60 FPS");
}

TEST(CrashWatch, StandsStillWhileAHookFails) {
    Stage stage(R"([{"name": "Cart", "parts": ["BrokenWheel"]}])");
    // Asked for before the first step, so the watch is there when the hook fails.
    auto watch = QvTool::ProgramCrashManager::instance();
    stage.Step(0.25f, 3);
    // One error for each of the three frames: the component goes on being called after it failed.
    EXPECT_EQ(stage.TakeErrors().size(), 3);
    auto& words = stage.Get<engine::Text>("Crash words").text;
    EXPECT_TRUE(words.starts_with("NullReferenceException") && words.ends_with("\nCart (BrokenWheel)")) << words;
    EXPECT_TRUE(watch->needQuit);
    stage.Click(stage["Crash OK"]);
    EXPECT_TRUE(engine::application->Quits());
    stage.TakeErrors();
}

TEST(CrashWatch, LeavesOtherErrorsAlone) {
    Stage stage;
    auto watch = QvTool::ProgramCrashManager::instance();
    stage.Step();
    // The name in a logged text must not be enough to open the window; nor is the exception of
    // another kind that follows.
    engine::LogError("NullReferenceException, but only told");
    engine::Guard([] { throw std::runtime_error("a small matter"); });
    EXPECT_FALSE(stage["Crash window"].Active());
    // From here on other exceptions open the window too, but then OK only closes it.
    watch->onlyCallQuitErrors = false;
    engine::Guard([] { throw std::runtime_error("a small matter"); });
    EXPECT_TRUE(stage["Crash window"].Active());
    watch->OnClickOK();
    EXPECT_FALSE(stage["Crash window"].Active());
    stage.TakeErrors();
}

TEST(Commands, DoNothingInTheMenu) {
    Stage stage("MainMenu");
    stage.Step(0.25f, 2);
    bool shows = UIGameElement::GlobalStateIsShow;
    GameFlow::GMButtonEvents::ToggleElementAndCursor();
    // Compared with the state before, as the test doesn't depend on whether elements are shown.
    EXPECT_EQ(UIGameElement::GlobalStateIsShow, shows);
}

TEST(CameraPanel, StopsAtNoSensitivity) {
    Stage stage("Theatre");
    stage.Step();
    auto& camera = stage.Get<RTS_Camera>("Camera");
    camera.touchZoomingSensitivity = 0.0015f;
    QvTools::AddGameObj({}, engine::LoadTemplate("developer/desk.template"));
    stage.Step();
    // Three presses from 0.0015 must end at exactly 0, not below it.
    for (int time = 0; time < 3; time++) stage.Get<engine::Button>("Desk sensitivity less").Press();
    EXPECT_EQ(camera.touchZoomingSensitivity, 0);
}

TEST(Marks, HoldWhatTheyAreMadeFrom) {
    Stage stage;
    EXPECT_EQ(QvTool::ColorAttribute("ff0000").Color, (engine::Colour{1, 0, 0, 1}));
    // The sign in front is optional, and whole numbers as parts give the same colour.
    EXPECT_EQ(QvTool::ColorAttribute("#ff0000").Color, QvTool::ColorAttribute(1, 0, 0).Color);
    QvTool::MethodButton two("Open", "open it", "Close", "close it", 180);
    // The arguments come in pairs of method and shown name, and the last one is the width, so two
    // pairs make two buttons.
    EXPECT_EQ(two.methods, (std::vector<std::string>{"Open", "Close"}));
    EXPECT_EQ(two.showNames, (std::vector<std::string>{"open it", "close it"}));
    EXPECT_EQ(two.buttonWidth, 180);
    EXPECT_EQ(QvTool::BoxAttribute(8).m_Bottom, 8);
}

TEST(Marks, ASettingCountsOnceItIsSwitchedOn) {
    QvTool::EnableVariable<float> pace = 1;
    // While switched off, even a different value is refused. Once on, 2 is accepted, but 1 is not,
    // because the setting holds it already.
    EXPECT_FALSE(pace.CanSetToValue(2));
    pace.enable = true;
    EXPECT_TRUE(pace.CanSetToValue(2));
    EXPECT_FALSE(pace.CanSetToValue(1));
}
