/*
 * Drives the two motors of the gamepad over a span of time. Each way to begin packs its speeds
 * into a function of the elapsed fraction and gives it to Run, whose step sends them through
 * SetFrequency and at the end calls the callback and stops the motors.
 */
#include "input/rumble.h"

#include "engine/input/devices.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"

namespace QvTool {

using engine::devices, engine::Fraction, engine::Lerp;

void MotorManager::Run(std::function<Speeds(float)> speedsAt, float time, bool isPulse, bool ignoreTime) {
    if (!devices.gamepad.present) return;
    // `isOn` belongs to this one shake and changes from step to step, hence `mutable`. A pulse
    // begins with a step that is on.
    auto step = [this, speedsAt, isPulse, isOn = true](float elapsed, float total) mutable {
        // The end is told by equality, so the last step has to bring exactly `total`. Stop follows
        // the callback: the motors are at zero even if that has set them.
        if (elapsed == total) {
            CallBack();
            return Stop();
        }
        auto [low, high] = isOn ? speedsAt(Fraction(elapsed, total)) : Speeds{};
        SetFrequency(low, high);
        if (isPulse) isOn = !isOn;
    };
    StaticQvTimeCount::DoQvTimeCount(*this, time, step, true, ignoreTime);
}

void MotorManager::BeginStaticMotor(float lowF, float highF, float time, bool isPulse, bool ignoreTime) {
    Run([=](float) { return Speeds{lowF, highF}; }, time, isPulse, ignoreTime);
}
void MotorManager::Begin(float sLowF, float toLowF, float sHighF, float toHighF, float time, bool isPulse,
                         bool ignoreTime) {
    // From 0.2 to 0.3, a motor gets 0.25 at half the time.
    auto speeds = [=](float part) { return Speeds{Lerp(sLowF, toLowF, part), Lerp(sHighF, toHighF, part)}; };
    Run(speeds, time, isPulse, ignoreTime);
}
void MotorManager::Begin(engine::Curve curveLowF, engine::Curve curveHighF, float time, bool isPulse, bool ignoreTime) {
    auto speeds = [=](float part) { return Speeds{curveLowF.Evaluate(part), curveHighF.Evaluate(part)}; };
    Run(speeds, time, isPulse, ignoreTime);
}

void MotorManager::SetFrequency(float low, float high) {
    // In another mode neither the motors nor the listeners get anything. In gamepad mode the event
    // is raised even if no gamepad is present.
    if (!CurIsGamepaad()) return;
    if (devices.gamepad.present) std::tie(devices.gamepad.lowMotor, devices.gamepad.highMotor) = std::tie(low, high);
    onFrequencyChange.Raise(low, high);
}

void MotorManager::Stop() { devices.gamepad.lowMotor = devices.gamepad.highMotor = 0; }

// There is one slot: a second call replaces target and action together.
void MotorManager::AddCallback(Ref<Object> target, std::function<void()> act) {
    cbObj = target;
    action = std::move(act);
    if (!CurIsGamepaad()) CallBack();
}
void MotorManager::CallBack() {
    auto present = action;  // it may set another one
    if (cbObj && present) present();
}

// Once the mode has changed, SetFrequency writes nothing more, so without this the motors would
// keep their last speeds until the shake ends.
void MotorManager::OnFirstFrame() {
    GameInput::GameInputManager::OnInputModeChange.Add(*this, [this](GameInput::InputMode mode) {
        if (mode != GameInput::InputMode::GamePad) Stop();
    });
}

void MotorPlayer::DoPlay() {
    MotorManager::instance()->Begin(startLowFrequency, toLowFrequency, startHighFrequency, toHighFrequency, time,
                                    isPulse, ignoreTime);
}

REGISTER(QvTool::MotorManager)
REGISTER(QvTool::MotorPlayer)

}  // namespace QvTool
