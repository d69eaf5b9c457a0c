/*
 * Runs the motors of the gamepad in steps of 0.25 s and compares them with two records: the log of
 * reported strengths and ends, and the strength last set on the device. The fixture brings in a
 * pad, switches to the gamepad mode and joins both listeners before a test begins. Starting a
 * motor reports at once, so a log holds one entry from before its first step.
 */
#include <fmt/format.h>

#include "input/rumble.h"

#include "tests/stage.h"

using QvTool::MotorManager;
using enum GameInput::InputMode;

struct Rumble : testing::Test {
    Stage stage;
    // Members are made in the order they are declared, so the stage stands before the instance is
    // asked for.
    Ref<MotorManager> motors = MotorManager::instance();
    std::string log;

    Rumble() {
        stage.Pad();
        stage.Step();
        GameInput::GameInputManager::SetInputMode(GamePad);
        MotorManager::onFrequencyChange.Add({},
                                            [this](float low, float high) { log += fmt::format("{}/{} ", low, high); });
        motors->AddCallback(motors->object(), [this] { log += "end "; });
        stage.Step();
    }
    std::string Log(int frames) {
        stage.Step(0.25f, frames);
        return std::exchange(log, {});
    }
    static float Low() { return engine::devices.gamepad.lowMotor; }
};

TEST_F(Rumble, RunsItsCourse) {
    // Reported at the start and after 0.25 s; the step to 0.5 s ends it, and the other two steps
    // are silent.
    motors->BeginStaticMotor(0.25f, 0.5f, 0.5f, false, true);
    EXPECT_EQ(Low(), 0.25f);
    EXPECT_EQ(Log(4), "0.25/0.5 0.25/0.5 end ");
    EXPECT_EQ(Low(), 0);
    // Over one second low rises from 0 to 1 and high falls from 1 to 0. The first flag makes every
    // second report 0/0, so 0.5/0.5 is seen at half time.
    motors->Begin(0, 1, 1, 0, 1, true, true);
    EXPECT_EQ(Log(5), "0/1 0/0 0.5/0.5 0/0 end ");
    // One step is half of the 0.5 s, so the falling line gives 0.5; an empty curve gives 0.
    motors->Begin(engine::Curve::Linear(0, 1, 1, 0), engine::Curve(), 0.5f, false, true);
    EXPECT_EQ(Log(1), "1/0 0.5/0 ");
    // Without a duration it reports no strength, only its end. The motor it replaces tells no end
    // of its own.
    motors->BeginStaticMotor(1, 1, 0, false, true);  // takes its place
    EXPECT_EQ(Log(4), "end ");
}

TEST_F(Rumble, IsOnlyForThoseWhoHoldAGamepad) {
    motors->BeginStaticMotor(1, 1, 0.5f, false, true);
    // The motor stops at once, but its time runs on in silence up to the end.
    GameInput::GameInputManager::SetInputMode(GameInput::InputMode::Touch);
    EXPECT_EQ(Low(), 0);
    EXPECT_EQ(Log(4), "1/1 end ");
    // Without a pad a start is ignored altogether, so not even an end is told.
    stage.Pad().Unplug();
    stage.Step();
    motors->BeginStaticMotor(1, 1, 0.5f, false, true);
    EXPECT_EQ(Log(4), "");
}

TEST_F(Rumble, ComesWithWhatIsSwitchedOn) {
    auto& hive = engine::world.NewObject("Hive");
    // Added to an object that is off, the player can be given its values before it is first
    // switched on.
    hive.SetActive(false);
    auto& player = hive.Add<QvTool::MotorPlayer>();
    player.time = 0.5f;
    hive.SetActive(true);
    EXPECT_EQ(Log(4), "");
    hive.SetActive(false);
    player.playOnEnable = true;
    hive.SetActive(true);
    EXPECT_EQ(Log(4), "0.2/0.2 0.25/0.25 end ");
}
