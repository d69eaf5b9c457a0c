/*
 * Plays a season scene frame by frame and checks where its camera stands, how much it shows and
 * who may steer it. Village supplies the content files, loads the scene and can run it past its
 * opening; a test then sends mouse, keyboard or touch input, calls RTS_Camera directly, or sets a
 * state on a machine from Guide. Stepping the stage lets the effects play out before position,
 * size and control are compared. The last place and view are static, so they survive entering the
 * scene again.
 */
#include "scene_play/scene_camera.h"

#include "engine/application/application.h"
#include "engine/machine/machine.h"
#include "front_end/scene_loader.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/input_mode.h"
#include "progress/collection_data.h"
#include "scene_play/game_elements.h"
#include "scene_play/item_bar.h"
#include "scene_play/tap_open_panel.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/time/frame_rate.h"
#include "ui/popup_windows.h"

using engine::Vec2, engine::Vec3;

static constexpr float frame = 1.0f / 60;

/// The game's own file, in a content folder that is not the game's.
static std::pair<std::string, std::string> Own(const std::string& path) { return {path, *engine::ReadContent(path)}; }

/// A season that the player enters. Its map reaches 100 units in every direction.
struct Village : Stage {
    // A member is built after the base class: the Stage already stands, with an empty scene, when
    // these files are put in place, and the constructor's body loads the season only after both.
    Content content;

    // The fields are spliced into the JSON of RTS_Camera behind its two limits, with a comma only
    // if there are some. They must therefore be bare members such as "zoomPos": 0.5, without
    // braces.
    explicit Village(const std::string& fields = "", engine::Platform platform = engine::Platform::Desktop,
                     bool prologueIsOver = true)
        : Stage("[]", platform),
          content{Own("GlobalParams.asset.json"),
                  Own("input/GamePlayMap.asset.json"),
                  Own("season/camera.template.json"),
                  Own("season/focus.template.json"),
                  {"ResManager.asset.json", R"({"ResManager": {"prbCursorManager": "templates/cursor.template"}})"},
                  {"machines/lead.machine.json", R"({"start": "Rest", "states": {"Rest": {},
                      "Lead": {"do": [{"PM_MoveCam": {"toValue": [20, 10], "time": 1}}], "then": "Rest"},
                      "Zoom": {"do": [{"PM_ZoomCam": {"toValue": 99, "time": 0.5}}], "then": "Rest"},
                      "Both": {"do": [{"PM_ZoomCam": {"toValue": 12, "time": 0.25}}, {"PM_MoveCam": {"toValue": [20, 10]}}], "then": "Rest"},
                      "Back": {"do": [{"PM_ZoomCam": {"fromValue": 13, "toValue": 11, "reverse": true, "time": 0.25}}], "then": "Rest"},
                      "Stroll": {"do": [{"PM_MoveCam": {"toValue": [3, 0], "speed": 6}}], "then": "Rest"},
                      "Jump": {"do": [{"PM_SetCamPos": {"transformPosition": "Lantern"}}], "then": "Rest"},
                      "Go along": {"do": [{"PM_SetCamPos": {"transformPosition": "Lantern", "everyFrame": true}}]},
                      "Grow": {"do": [{"PM_SetCamViewValue": {"viewValue": 13}}], "then": "Rest"},
                      "Near": {"do": [{"PM_CheckCamDis": {"goTarget": "Lantern", "distance": 2, "insideEvent": "SEEN"}}], "on": {"SEEN": "Rest"}},
                      "Look": {"do": [{"PM_CheckCameraView": {"inviewEvent": "SEEN"}}], "on": {"SEEN": "Rest"}}}})"},
                  {"templates/cursor.template.json", R"({"parts": ["engine.Canvas", "QvTool.CursorManager"]})"},
                  {"scenes/Spring.scene.json", R"([
              {"from": "season/camera.template", "name": "Camera", "parts": [{"RTS_Camera": {
                  "limitUpperLeft": [-100, 100], "limitLowerRight": [100, -100])" +
                                                   (fields.empty() ? "" : ", " + fields) + R"(}}]},
              {"name": "Story", "parts": [{"FlowManager": {"prelogId": "S_Prelog"}}, "QvTool.SoundManager"]},
              {"name": "Lantern", "parts": ["engine.BoxCollider", {"TapOpenPanel": {
                  "prbPanel": "Letter", "disableOnMarkId": "Read", "closePanelOnMarkId": true, "fadeCameraZ": 15,
                  "navigateFadeMusic": {"fadeTime": 1}}}]},
              {"name": "Canvas", "parts": ["engine.Canvas", "QvTool.UIPopupWindowCtrl"], "children": [
                  {"name": "Letter", "active": false, "parts": ["QvTool.UIPopupWindowPanel"]}]}])"}} {
        // Has to happen before Enter, because a scene that is loaded with its prologue unfinished
        // skips the opening glide and is ready at once.
        if (prologueIsOver) CollectionData::instance().FinishMission("S_Prelog");
        GameInput::GamePlayInput::Load();
        Enter();
    }
    // Loading goes on over several steps. They last zero seconds, so no game time passes and the
    // opening is still at its very start when this returns.
    void Enter() {
        LoadingManager::instance()->SyncLoadScene(Season::Spring);
        while (LoadingManager::instance()->IsLoadingWithSync()) Step(0.0f);
    }
    /// Until the player has the camera in his hands.
    Village& Open() {
        // These are 2.5 seconds. The opening is through after 80 frames at the latest, so the rest
        // is margin for things to settle.
        Step(frame, 150);
        return *this;
    }
    /// A machine that leads the camera.
    engine::Machine& Guide() {
        auto& guide = engine::world.NewObject("Guide");
        // The object sleeps while the machine gets its file, so that the machine does not start
        // before it knows its states.
        guide.SetActive(false);
        auto& machine = guide.Add<engine::Machine>();
        machine.file = "lead";
        guide.SetActive(true);
        return machine;
    }
    RTS_Camera& Camera() const { return Get<RTS_Camera>("Camera"); }
    Vec3 Place() const { return (*this)["Camera"].Position(); }
    float Size() const { return Get<engine::Camera>("Camera").size; }
};

TEST(SceneCamera, OpensFromALittleFurtherAway) {
    Village stage;
    auto& tester = stage.Get<engine::SceneHitTester>("Camera");
    auto& sharp = stage.Get<engine::Camera>("Always sharp");
    // The opening begins 0.6 above the size where it comes to rest, which is 10 here.
    EXPECT_FLOAT_EQ(stage.Size(), 10.6f);
    EXPECT_EQ(RTS_Camera::LastSize, 10);  // who leaves now comes back to the same view
    EXPECT_EQ(sharp.mask.bits, 0u);

    // The opening has stages. After 40 frames the size is still on its way; by 50 it is exactly
    // 10, the game elements are shown and layer 16 is drawn sharply; only by 80 does the scene
    // take hits and loading count as finished.
    stage.Step(frame, 40);
    EXPECT_TRUE(stage.Size() < 10.55f && stage.Size() > 10.05f);
    EXPECT_FALSE(UIGameElement::GlobalStateIsShow);
    stage.Step(frame, 10);
    EXPECT_EQ(stage.Size(), 10);
    EXPECT_TRUE(UIGameElement::GlobalStateIsShow && sharp.mask.Contains(16));
    EXPECT_FALSE(tester.Enabled() || stage.Camera().LoadingIsFinished());  // it is still coming into focus
    stage.Step(frame, 30);
    EXPECT_TRUE(tester.Enabled() && stage.Camera().LoadingIsFinished());
}

// A lone "{" is no valid JSON, so the controls cannot be read. That has to be reported, while the
// camera stays enabled. Village is of no use here, since it brings the intact controls along.
TEST(SceneCamera, StandsStillOnAPhoneWhoseControlsAreDamaged) {
    Content content{Own("GlobalParams.asset.json"),
                    Own("season/camera.template.json"),
                    Own("season/focus.template.json"),
                    {"input/GamePlayMap.asset.json", "{"}};
    Stage stage(R"([{"from": "season/camera.template", "name": "Camera"}])", engine::Platform::Phone);
    GameInput::GamePlayInput::Load();
    stage.Step(frame, 150);
    EXPECT_FALSE(stage.TakeErrors().empty());
    EXPECT_TRUE(stage.Get<engine::Camera>("Camera").Enabled());
}

TEST(SceneCamera, OpensWhereThePlayerLeftIt) {
    Village stage;
    stage.Open().Camera().ForceSetPos({20, -5, -10});
    stage.Camera().SetViewValue(12);
    stage.Enter();
    // The opening starts 0.6 above the size that was left, 12 + 0.6, and not above the scene's own
    // 10. The place is taken over at once, without a glide.
    EXPECT_FLOAT_EQ(stage.Size(), 12.6f);
    EXPECT_EQ(stage.Place().xy(), Vec2(20, -5));
    stage.Open();
    EXPECT_FLOAT_EQ(stage.Size(), 12);
    EXPECT_EQ(RTS_Camera::LastPos.xy(), Vec2(20, -5));
}

TEST(SceneCamera, KeepsTheViewOfTheSceneDuringItsPrologue) {
    Village stage("", engine::Platform::Desktop, false);
    RTS_Camera::LastPos = {50, 50};  // of another season
    // Entering with the prologue unfinished must overwrite the remembered place with the scene's
    // own, or the camera would open at 50, 50. Neither the focus nor the hit tester waits for an
    // opening.
    stage.Enter();
    EXPECT_TRUE(stage.Camera().LoadingIsFinished() && stage.Get<engine::SceneHitTester>("Camera").Enabled());
    EXPECT_EQ(RTS_Camera::LastPos, Vec3(0, 0, -10));
    EXPECT_EQ(stage.Open().Size(), 10);
}

TEST(SceneCamera, GathersSpeedWhileAKeyIsHeld) {
    Village stage;
    stage.Open().Keyboard().Press("d");
    // Measures the speed in the last frame of the given time, as the way covered in that frame
    // divided by its length. The key stays as it is, so successive calls add up.
    auto speedAfter = [&](float seconds) {
        stage.Step(frame, int(seconds * 60) - 1);
        float before = stage.Place().x;
        stage.Step(frame);
        return (stage.Place().x - before) / frame;
    };
    // The speed starts at 2 and gains 2.5 a second, which makes 7 after two seconds. After six it
    // would be 17, but it is held at 15.
    EXPECT_NEAR(speedAfter(2), 2 + 2 * 2.5f, 0.3f);
    EXPECT_NEAR(speedAfter(4), 15, 0.05f);
    stage.Keyboard().Release("d");
    EXPECT_NEAR(speedAfter(1), 0, 0.01f);
}

TEST(SceneCamera, ANotchOfTheWheelGoesOnByItselfForAMoment) {
    // The first number is the length of the frame in which the notch arrives, the second the rate
    // of the frames in the second after it. The 0.1 stands for a frame that took far too long.
    for (auto [first, rate] : {std::pair(1 / 30.0f, 30), {1 / 60.0f, 60}, {1 / 144.0f, 144}, {0.1f, 60}}) {
        Village stage(R"("zoomPos": 0.5, "scrollWheelZoomingSensitivity": 1)");
        stage.Open();
        auto& camera = stage.Camera();
        // The height is 10 + 5 * zoomPos, so 12.5 matches the zoomPos of 0.5 in the fields and the
        // camera starts at rest.
        camera.SetViewValue(12.5f);
        stage.Mouse().Move({960, 540});
        stage.Mouse().Scroll(1);
        stage.Step(first);
        stage.Step(1.0f / float(rate), rate);
        // Only the length of the first frame may make a difference, and a small one: 1/30 of a
        // second ends near 0.450, 0.1 of a second near 0.443. The rate afterwards must not matter.
        EXPECT_NEAR(camera.zoomPos, 0.5f - 0.0467f - first * 0.1f, 0.003f) << first;
        EXPECT_NEAR(camera.CurHeight(), 10 + 5 * camera.zoomPos, 0.02f) << rate;
    }
}

TEST(SceneCamera, ZoomsTowardsTheMouseAndAwayFromTheMiddle) {
    Village stage;
    stage.Open();
    stage.Camera().SetViewValue(15);
    // The pointer is 900 pixels right of the middle. At size 15, 540 pixels are 15 units, so it
    // points 25 units to the right.
    stage.Mouse().Move({1860, 540});
    stage.Mouse().Scroll(1);
    stage.Step(frame, 60);
    // Zooming in carries the camera 8 percent of the way to the pointer, 2 units. Zooming out must
    // leave it there, although the pointer has not moved.
    EXPECT_NEAR(stage.Place().x, 25 * 0.08f, 0.01f);
    stage.Mouse().Scroll(-1);
    stage.Step(frame, 60);
    EXPECT_NEAR(stage.Place().x, 25 * 0.08f, 0.01f);
}

TEST(SceneCamera, FollowsThePointerToTheEdgesOfAFullScreen) {
    struct Large : engine::Application {
        bool FullScreen() const override { return true; }
    };
    // Moving by the pointer is tested in full screen, so the application is swapped for one that
    // reports it. The inner block ends the Village before the former application returns.
    auto before = std::exchange(engine::application, std::make_unique<Large>());
    {
        Village stage(R"("useMousePosMove": true, "mouseCurve": [[0, 10], [0.1, 1]])");
        stage.Open();
        // Window positions count upwards from the bottom, so a y of 20 leads down. A hundred
        // pixels from the edge is still near enough, and so is the outermost corner at 1920, 0; at
        // 1930 the pointer has left the window and nothing moves.
        const struct {
            Vec2 pointer, way;
            const char* cursor;
        } cases[] = {{{0, 540}, {-1, 0}, "Left"},     {{1900, 1070}, {1, 1}, "RightUp"},
                     {{960, 20}, {0, -1}, "Down"},    {{100, 1070}, {-1, 1}, "LeftUp"},
                     {{960, 540}, {0, 0}, "Default"}, {{1920, 0}, {1, -1}, "RightDown"},
                     {{1930, 540}, {0, 0}, "Default"}};
        for (auto& [pointer, way, cursor] : cases) {
            // Every case starts from the middle, so that the sign of the place tells the way of
            // this pointer alone.
            stage.Camera().ForceSetPos({0, 0, -10});
            stage.Mouse().Move(pointer);
            stage.Step(frame);
            auto sign = [](float value) { return float((value > 0) - (value < 0)); };
            EXPECT_EQ(Vec2(sign(stage.Place().x), sign(stage.Place().y)), way) << cursor;
            EXPECT_EQ(QvTool::CursorManager::instance()->LastState(), cursor);
        }
        stage.Camera().ForceSetPos({0, 0, -10});
        // With something in the hand, the pointer at the left edge must not move the view, though
        // the same place did so in the first case.
        GameInput::Hand::Take(stage["Letter"].Add<UIItem>(), {});
        stage.Mouse().Move({0, 540});
        stage.Step(frame);
        EXPECT_EQ(stage.Place().x, 0) << "he carries something there";
        GameInput::Hand::Empty();
        stage.Step(frame);
        // The hand is empty again by now and the pointer still rests at the edge, so the open
        // window alone accounts for the default cursor.
        QvTool::UIPopupWindowCtrl::OpenDialogByWindow(stage["Letter"]);
        stage.Step(frame);
        EXPECT_EQ(QvTool::CursorManager::instance()->LastState(), "Default");
    }
    engine::application = std::move(before);
}

TEST(SceneCamera, AsksForMoreFramesWhileTheViewMoves) {
    Village stage;
    auto& frames = stage["Canvas"].Add<QvTool::FrameManager>();
    frames.qualitySettings = {{"CameraMove", 60}};
    stage.Open();
    EXPECT_EQ(engine::application->targetFrameRate, 30);
    stage.Keyboard().Press("w");
    stage.Step(frame);
    EXPECT_EQ(engine::application->targetFrameRate, 60);
    stage.Keyboard().Release("w");
    // The higher rate outlasts the movement, so that the view can come to a stop smoothly: it
    // still holds 40 frames after the key is released and has ended after 45.
    stage.Step(frame, 40);
    EXPECT_EQ(engine::application->targetFrameRate, 60);
    stage.Step(frame, 5);
    EXPECT_EQ(engine::application->targetFrameRate, 30);
}

TEST(SceneCamera, NeverShowsWhatLiesBeyondTheMap) {
    Village stage;
    stage.Open();
    auto& view = stage.Get<engine::Camera>("Camera");
    for (Vec2 far : {Vec2{500, 500}, {-500, -500}}) {
        // The goal lies far outside. The middle of the view stops short of the limit by half the
        // view: at size 10 that is y 90, so that the upper border lies at 100.
        stage.Camera().SetPos(far);
        stage.Step(frame, 120);
        auto seen = view.Visible();
        EXPECT_NEAR(far.x > 0 ? seen.High().x : -seen.x, 100, 0.01f);
        EXPECT_NEAR(far.y > 0 ? seen.High().y : -seen.y, 100, 0.01f);
    }
    // The camera is still in the lower left corner from the last round. A larger view would reach
    // past the border there, so the camera has to move inwards while it zooms out.
    stage.Camera().SetViewValue(15);  // in the corner, it has to give way
    stage.Step(frame, 120);
    EXPECT_NEAR(view.Visible().x, -100, 0.01f);
    // The depth goes with the view: -10 at size 10, -20 at size 15.
    EXPECT_EQ(stage.Place().z, -20);
}

// The map is 40 units wide, while a view of size 15 would show about 53. The camera has to settle
// for less and then stand still, instead of swinging between the two limits.
TEST(SceneCamera, ComesNearerWhereTheMapIsNarrowerThanTheView) {
    Village stage(R"("limitUpperLeft": [-20, 5], "limitLowerRight": [20, -5])");
    stage.Open().Camera().SetViewValue(15);
    stage.Camera().SetPos({3, 3});
    stage.Step(frame, 150);
    EXPECT_LE(stage.Get<engine::Camera>("Camera").Visible().width, 40);
    auto rest = stage.Place();
    stage.Step(frame);
    EXPECT_EQ(stage.Place(), rest);
}

TEST(SceneCamera, IsNotLedAwayFromTheMapsEdgeByAShake) {
    Village stage;
    stage.Open().Camera().ForceSetPos({-100, 0, -10});
    stage.Step(frame, 150);
    auto rest = stage.Place();
    auto& view = stage.Get<engine::Camera>("Camera");
    for (float side : {-0.6f, 0.6f}) {
        // A shake moves only the place that the view is drawn from, here by 0.6 to either side,
        // while the object stays. Keeping to the limits must go by the object; otherwise the shake
        // would push the camera off its place at the edge.
        view.viewFrom = view.object().Place();
        view.viewFrom->origin.x += side;
        stage.Step(frame, 30);
        EXPECT_NEAR(stage.Place().x, rest.x, 0.001f);
    }
}

TEST(SceneCamera, ComesToRest) {
    Village stage;
    auto& camera = stage.Open().Camera();
    QvTool::CursorManager::instance();
    camera.SetPos({3, 4});
    camera.zoomPos = 0.7f;
    // Five seconds are ample for the glide and the zoom. Afterwards not one change may be
    // announced, so an approach that creeps on forever would be noticed here.
    stage.Step(frame, 300);
    int moves = 0;
    QvTool::CursorManager::eventOnChangePos.Add({}, [&](auto) { moves++; });
    stage.Step(frame, 10);
    EXPECT_EQ(moves, 0);
}

TEST(SceneCamera, StateMachinesAndGamesTakeItFromThePlayer) {
    Village stage;
    auto& camera = stage.Open().Camera();
    stage.Keyboard().Press("d");
    camera.SetFsmInputCtrl(true);
    camera.SetPos({0, 10});
    stage.Step(frame);
    // One frame covers 15 percent of the way, 1.5 of 10 units. That x is still 0 shows that the
    // held key is ignored; it works again as soon as control is given back.
    EXPECT_EQ(stage.Place(), Vec3(0, 1.5f, -10));
    EXPECT_FALSE(camera.CanCtrlMoveCam());
    camera.SetFsmInputCtrl(false);
    stage.Step(frame);
    EXPECT_GT(stage.Place().x, 0);
}

TEST(SceneCamera, StepsBackWhileAPanelIsOpen) {
    Village stage;
    auto& camera = stage.Open().Camera();
    camera.ReFadeZPos(1);  // nothing to take back
    camera.FadeZPos(1, 15);
    stage.Step(0.25f, 2);
    // Half of the second has passed, so the depth is halfway from -10 to 15.
    EXPECT_NEAR(stage.Place().z, 2.5f, 0.01f);
    stage.Step(0.25f, 2);
    // A new view must not disturb the depth during the fade. It decides where the camera returns
    // to, though: -20, which belongs to size 15, and not the -10 it came from.
    camera.SetViewValue(15);
    stage.Step(0.25f);
    EXPECT_EQ(stage.Place().z, 15);
    camera.ReFadeZPos(1);
    stage.Step(0.25f, 4);
    EXPECT_EQ(stage.Place().z, -20);
}

TEST(SceneCamera, FollowsTheHandThatDragsTheScene) {
    Village stage;
    stage.Open().Mouse().Press({960, 540});
    stage.Step(frame);
    // At size 10, 54 pixels are one unit. The scene follows the hand to the right, so the camera
    // goes one unit to the left.
    stage.Mouse().Move({1014, 540});
    stage.Step(frame);
    stage.Mouse().Release();
    stage.Step(frame, 120);
    EXPECT_NEAR(stage.Place().x, -1, 0.001f);
    EXPECT_FALSE(QvTool::UIPopupWindowCtrl::HasWindow());  // a drag is no click
}

TEST(SceneCamera, StepsBackForAPanelUntilTheStoryClosesIt) {
    Village stage;
    stage.Open().Mouse().Press({960, 540});
    stage.Step(frame);
    stage.Mouse().Release();
    stage.Step(0.25f, 5);
    EXPECT_TRUE(QvTool::UIPopupWindowCtrl::HasWindow());
    EXPECT_EQ(stage.Place().z, 15);
    // The same mark closes the panel and disables its opener, since the Lantern names it in
    // disableOnMarkId and sets closePanelOnMarkId.
    CollectionData::instance().MarkItem("Read", 1);
    stage.Step(0.25f, 6);
    EXPECT_FALSE(QvTool::UIPopupWindowCtrl::HasWindow());
    EXPECT_EQ(stage.Place().z, -10);
    EXPECT_FALSE(stage.Get<TapOpenPanel>("Lantern").Enabled());
}

TEST(SceneCamera, ComesBackFromAPanelWhoseOpenerIsGone) {
    Village stage;
    stage.Open().Get<TapOpenPanel>("Lantern").InternalClick();
    stage.Step(0.25f, 5);
    EXPECT_EQ(stage.Place().z, 15);
    // Closing must bring back the depth and the music even if the object that asked for the fade
    // no longer exists.
    engine::world.Destroy(stage["Lantern"]);
    QvTool::UIPopupWindowCtrl::HideCurrent();
    stage.Step(0.25f, 6);
    EXPECT_EQ(stage.Place().z, -10);
    EXPECT_EQ(QvTool::SoundManager::externalMusicPercent, 1);
}

/// However often the display is drawn.
TEST(SceneCamera, TwoFingersZoomAndDoNothingElse) {
    for (int rate : {30, 60, 144, 240}) {
        Village stage("", engine::Platform::Phone);
        auto& camera = stage.Open().Camera();
        GameInput::GameInputManager::SetInputMode(GameInput::InputMode::Touch);
        const Vec2 lantern{960, 540};
        auto thumb = stage.Touch(0), finger = stage.Touch(1);
        // The finger takes half a second for its way at each rate. Counting from 1 to rate / 2
        // makes the last step end exactly on the goal.
        auto glide = [&](float from, float to) {
            for (int i = 1; i <= rate / 2; i++) {
                finger.Move({engine::Lerp(from, to, float(i) / float(rate / 2)), 540});
                stage.Step(1.0f / float(rate));
            }
        };
        thumb.Press(lantern);
        finger.Press({1300, 540});
        stage.Step(frame);
        // The fingers come 100 pixels closer, from 340 to 240 apart, which zooms out by half the
        // range. Later they part by 100 pixels and take it back to 0.
        glide(1300, 1200);
        EXPECT_NEAR(camera.zoomPos, 0.5f, 0.001f) << rate;
        EXPECT_FALSE(camera.CanCtrlMoveCam());

        thumb.Release(lantern);
        stage.Step(frame);
        glide(1200, 1000);  // alone it zooms nothing
        EXPECT_NEAR(camera.zoomPos, 0.5f, 0.001f) << rate;
        EXPECT_TRUE(camera.CanCtrlMoveCam());
        finger.Release({1000, 540});
        stage.Step(0.25f, 2);
        // The thumb went down and up on the Lantern without moving, but as part of a gesture with
        // two fingers, so it must not count as a click.
        EXPECT_FALSE(QvTool::UIPopupWindowCtrl::HasWindow()) << "the thumb has tapped";

        camera.ForceSetPos({0, 0, -10});
        thumb.Press({1500, 540});
        finger.Press({1600, 540});
        stage.Step(frame);
        glide(1600, 1700);
        EXPECT_NEAR(camera.zoomPos, 0, 0.001f) << rate;
        thumb.Release({1500, 540});
        finger.Release({1700, 540});
        stage.Step(frame, 60);
        // The fingers were right of the middle, so zooming in leads to the right. The broad
        // tolerance leaves room for differences between the rates.
        EXPECT_NEAR(stage.Place().x, 26, 5) << rate;

        // A single finger has to work as a tap again once both have been lifted.
        camera.ForceSetPos({0, 0, -10});
        thumb.Press(lantern);
        stage.Step(frame);
        thumb.Release(lantern);
        stage.Step(frame, 2);
        EXPECT_TRUE(QvTool::UIPopupWindowCtrl::HasWindow());
    }
}

TEST(SceneCamera, GlidesWhereAMachineLeadsIt) {
    Village stage;
    auto& machine = stage.Guide();
    auto& guide = machine.object();
    machine.SetState("Lead");  // it waits for the opening
    stage.Step(frame, 20);
    EXPECT_LT(stage.Place().x, 1);
    // The order was given during the opening and is carried out only after it, so the whole glide
    // still lies ahead here.
    stage.Open().Step(frame, 60);
    EXPECT_NEAR(stage.Place().x, 20, 0.1f);
    EXPECT_NEAR(stage.Place().y, 10, 0.1f);
    EXPECT_TRUE(machine.ActiveState() == "Rest" && stage.Camera().CanCtrlCam());

    machine.SetState("Lead");
    stage.Step(frame, 2);
    EXPECT_FALSE(stage.Camera().CanCtrlCam());
    // Leaving the state has to return control at once, without another frame, or the player would
    // stay locked out.
    machine.SetState("Rest");
    EXPECT_TRUE(stage.Camera().CanCtrlCam());  // left early, it lets go

    // The state looks for the machine's own object. The camera stands at x 20 and sees about 18
    // units to each side, so 90 is out of view and 22 is in it.
    guide.SetPosition({90, 10});
    machine.SetState("Look");
    stage.Step(frame, 2);
    EXPECT_EQ(machine.ActiveState(), "Look");
    guide.SetPosition({22, 10});
    stage.Step(frame, 2);
    EXPECT_EQ(machine.ActiveState(), "Rest");
}

TEST(SceneCamera, OpensBeforeItIsPlaced) {
    const struct {
        const char* order;
        Vec2 place;
        float size;
    } cases[] = {{"Jump", {15, 3}, 10}, {"Grow", {}, 13}};
    for (auto& [order, place, size] : cases) {
        Village stage;
        auto& machine = stage.Guide();
        stage["Lantern"].SetPosition({15, 3});
        // The order comes while the scene is still opening. The machine has to stay in its state
        // and the camera in its place until then; neither may the order be lost.
        machine.SetState(order);
        stage.Step(frame, 20);
        EXPECT_EQ(machine.ActiveState(), order);
        EXPECT_EQ(stage.Place().xy(), Vec2());
        stage.Open();
        EXPECT_EQ(machine.ActiveState(), "Rest");
        EXPECT_NEAR(Distance(stage.Place().xy(), place), 0, 0.1f) << order;
        EXPECT_NEAR(stage.Size(), size, 0.01f) << order;
    }
}

TEST(SceneCamera, GoesAlongWithAThingAndLetsGo) {
    Village stage;
    auto& machine = stage.Open().Guide();
    auto& lantern = stage["Lantern"];
    lantern.SetPosition({10, 0});
    machine.SetState("Go along");
    stage.Step(frame, 30);
    // Going along keeps the distance from the start: the Lantern is 10 units to the right, so the
    // camera stays at 0 and later stands at 5, 3 when the Lantern is at 15, 3.
    EXPECT_EQ(stage.Place().xy(), Vec2());  // as far away as before
    lantern.SetPosition({15, 3});
    stage.Step(frame, 90);
    EXPECT_NEAR(Distance(stage.Place().xy(), {5, 3}), 0, 0.1f);

    machine.SetState("Near");
    stage.Step(frame, 2);
    // The Lantern is 10 units away, and the state waits for 2.
    EXPECT_EQ(machine.ActiveState(), "Near");
    machine.SetState("Jump");
    // Jump is left at once, but the goal that it set remains. The camera still glides to the
    // Lantern and so comes within the distance that Near waits for.
    machine.SetState("Near");
    stage.Step(frame, 90);
    EXPECT_EQ(machine.ActiveState(), "Rest");
    EXPECT_NEAR(Distance(stage.Place().xy(), {15, 3}), 0, 0.1f);

    machine.SetState("Zoom");
    stage.Step(frame, 2);
    EXPECT_FALSE(stage.Camera().CanCtrlCam());
    machine.SetState("Rest");
    EXPECT_TRUE(stage.Camera().CanCtrlCam());
    machine.SetState("Zoom");
    stage.Step(frame, 60);
    // The state asks for 99, far more than the range allows, so the zoom stops at its end.
    EXPECT_EQ(stage.Camera().zoomPos, 1);
    EXPECT_TRUE(stage.Camera().CanCtrlCam());
}

TEST(SceneCamera, IsThePlayersAgainOnlyWhenAllHasArrived) {
    Village stage;
    auto& machine = stage.Open().Guide();
    machine.SetState("Both");
    // The zoom takes 15 frames and the move longer. Each of them holds the camera, so the end of
    // the first must not free it for the player.
    stage.Step(frame, 30);  // the zoom is over
    EXPECT_FALSE(stage.Camera().CanCtrlCam());
    stage.Step(frame, 35);
    EXPECT_TRUE(stage.Camera().CanCtrlCam());
    machine.SetState("Both");
    stage.Step(frame, 2);
    // Leaving early has to let go of both holds, not just one.
    machine.SetState("Rest");
    EXPECT_TRUE(stage.Camera().CanCtrlCam());
}

TEST(SceneCamera, ZoomsBackToTheSizeThatItIsTold) {
    Village stage;
    stage.Open().Guide().SetState("Back");
    stage.Step(frame, 200);
    // In reverse the zoom runs from toValue to fromValue, so it ends at 13 and not at 11.
    EXPECT_NEAR(stage.Size(), 13, 0.01f);
}

TEST(SceneCamera, KeepsTheSpeedThatItIsTold) {
    Village stage;
    auto& machine = stage.Open().Guide();
    machine.SetState("Stroll");
    // Three units at a speed of 6 take half a second, 30 frames. At 28 the machine must still be
    // waiting, at 33 it must be done.
    stage.Step(frame, 28);
    EXPECT_EQ(machine.ActiveState(), "Stroll");
    stage.Step(frame, 5);
    EXPECT_EQ(machine.ActiveState(), "Rest");
}
