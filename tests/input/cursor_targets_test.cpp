/*
 * Tests how a gamepad's cursor jumps between selectable places. A push of the stick chooses a
 * target by direction and distance, the cursor glides there over some frames, and the target then
 * holds it until it goes away or the scene ends. The fixture starts on "Start" in the middle, and
 * each test pushes the stick and asks which place is current.
 */
#include <fmt/format.h>

#include "input/cursor_targets.h"

#include "engine/data/scenes.h"
#include "input/gameplay_input.h"
#include "tests/stage.h"

using engine::Vec2;
using GameInput::CursorCtrl, GameInput::CursorSelectable, GameInput::GameInputManager, GameInput::GamePlayInput,
    GameInput::InputMode;

/// A gamepad, and places to jump to. The cursor starts over "Start", in the middle.
struct Places : Stage {
    // The targets are JSON objects joined by commas, spliced in behind "Start".
    explicit Places(const std::string& targets)
        : Stage(
              R"([{"name": "Camera", "tag": "MainCamera", "at": [0, 0, -10], "parts": [{"engine.Camera": {"size": 15}}]},
                    {"name": "Start", "parts": ["GameInput.CursorSelectable"]}, )" +
              targets + "]") {
        GameInputManager::Load();
        GamePlayInput::SwitchAction(GameInput::GamePlayInputType::GamePlay);
        QvTool::CursorManager::instance();
        engine::devices.mouse.present = false;
        GameInputManager::SetInputMode(InputMode::GamePad);
        CursorCtrl::SetCursorPos({960, 540});
        Step(shortFrame, 2);
        Get<CursorSelectable>("Start").EnableCurrent();
        Step(shortFrame, 12);
    }
    // The stick is held for two frames and then let go. The default of 12 more frames is enough
    // for the glide to end, while fewer leave the cursor on its way.
    std::string Push(Vec2 stick, int frames = 12) {
        Pad().LeftStick(stick);
        Step(shortFrame, 2);
        Pad().LeftStick({});
        Step(shortFrame, frames);
        return Present();
    }
    static std::string Present() { return CursorSelectable::CurSelectable()->object().name; }
    // Doubled braces are how fmt writes a single one, as the JSON needs them.
    static std::string Target(const std::string& name, Vec2 at) {
        return fmt::format(R"({{"name": "{}", "at": [{}, {}], "parts": ["GameInput.CursorSelectable"]}})", name, at.x,
                           at.y);
    }
};

TEST(CursorTargets, AreReachedByAPushInTheirDirection) {
    // Places a target 4 units from the middle at that angle, to try both sides of a cone that ends
    // between 29 and 31 degrees from the push.
    auto beside = [](float degrees) {
        return Vec2{std::cos(engine::Radians(degrees)), std::sin(engine::Radians(degrees))} * 4;
    };
    struct {
        const char* what;
        Vec2 target, further;
        Vec2 stick;
        const char* expected;
    } cases[] = {{"the nearer one", {5, 0}, {8, 0}, {1, 0}, "Target"},
                 {"at the end of its reach", {10, 0}, {-9, 0}, {1, 0}, "Target"},
                 {"beyond it", {10.01f, 0}, {-9, 0}, {1, 0}, "Start"},
                 {"just inside the cone", beside(29), {-9, 0}, {1, 0}, "Target"},
                 {"just outside", beside(31), {-9, 0}, {1, 0}, "Start"},
                 {"too weak a push", {5, 0}, {-9, 0}, {0.3f, 0}, "Start"},
                 {"strong enough", {5, 0}, {-9, 0}, {0.4f, 0}, "Target"}};
    for (auto& [what, target, further, stick, expected] : cases) {
        Places stage(Places::Target("Target", target) + ", " + Places::Target("Further", further));
        EXPECT_EQ(stage.Push(stick), expected) << what;
        // The camera shows 2 * 15 units over 1080 pixels, which makes 36 pixels a unit: a target
        // at x = 5 is expected at 960 + 180 = 1140.
        Vec2 at{960 + stage[expected].Position().x * 36, 540 + stage[expected].Position().y * 36};
        EXPECT_NEAR(Distance(CursorCtrl::GetCursorPos(), at), 0, 0.1f) << what;
    }
}

TEST(CursorTargets, HoldTheCursorUntilTheSceneEnds) {
    Places stage(Places::Target("Near", {3, 0}) + ", " + Places::Target("Far", {6, 0}));
    EXPECT_EQ(stage.Push({1, 0}, 1), "Near");
    EXPECT_EQ(stage.Push({1, 0}), "Near");  // it was still on its way
    EXPECT_EQ(stage.Push({1, 0}), "Far");
    // A target that goes away hands the cursor back to the one before it, here at once and without
    // a step.
    stage["Far"].SetActive(false);
    EXPECT_EQ(Places::Present(), "Near");
    engine::world.Destroy(stage["Near"]);  // in the middle of the glide
    stage.Step(shortFrame, 12);
    EXPECT_EQ(Places::Present(), "Start");
    EXPECT_TRUE(CursorCtrl::IsDisableMoveGamePad());

    for (auto mode : {engine::LoadMode::Single, engine::LoadMode::Additive}) {  // as the game's loader does
        // Each round takes hold again, since the load before has let go.
        CursorSelectable::Enable(0);
        auto load = engine::LoadScene("Second", mode);
        while (!load->Done()) stage.Step(shortFrame);
        EXPECT_FALSE(CursorSelectable::CurIsEnable());
        EXPECT_FALSE(CursorCtrl::IsDisableMoveGamePad());
    }
}
