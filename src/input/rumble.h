#pragma once
#include "engine/maths/curve.h"
#include "input/input_mode.h"
#include "tool_core/scene/singleton.h"

namespace QvTool {

/// Lets the player's gamepad shake, while it is what the player uses. Speeds go from 0 to 1: those of the heavy, slow
/// motor and of the light, quick one.
///     MotorManager::instance()->BeginStaticMotor(0.2f, 0.2f, 0.3f, false, true);
/// A new shake takes the place of the one before, whose end nobody hears of. Without a gamepad nothing happens, no end
/// either.
class MotorManager : public Singleton_Dynamic<MotorManager> {
public:
    static inline StaticEvent<float, float> onFrequencyChange;  ///< Both speeds, as they are sent.

    /// `isPulse`: in every other frame only. `ignoreTime`: on the game clock, else in scaled time.
    void BeginStaticMotor(float lowF, float highF, float time, bool isPulse, bool ignoreTime);
    void Begin(float sLowF, float toLowF, float sHighF, float toHighF, float time, bool isPulse, bool ignoreTime);
    void Begin(engine::Curve curveLowF, engine::Curve curveHighF, float time, bool isPulse, bool ignoreTime);

    void SetFrequency(float low, float high);
    void Stop();

    /// Called at the end of each shake, as long as the target lives; for players without a gamepad also right now.
    void AddCallback(Ref<Object> target, std::function<void()> act);
    void CallBack();

    static bool CurIsGamepaad() { return GameInput::GameInputManager::IsGamePad(); }

    void OnFirstFrame() override;
    void OnDestroy() override { Stop(); }

private:
    struct Speeds {
        float low, high;
    };
    void Run(std::function<Speeds(float fraction)>, float time, bool isPulse, bool ignoreTime);

    Ref<Object> cbObj;
    std::function<void()> action;
    DESCRIBE(MotorManager, (Singleton_Dynamic<MotorManager>), (Stop))
};

/// Lets it shake once: when it is switched on, or when somebody asks.
class MotorPlayer : public Component {
public:
    float startLowFrequency = 0.2f, toLowFrequency = 0.3f, startHighFrequency = 0.2f, toHighFrequency = 0.3f;
    bool isPulse = false;    ///< In every other frame only.
    float time = 1;          ///< In seconds,
    bool ignoreTime = true;  ///< on the game clock, else scaled.
    bool playOnEnable = false;

    void DoPlay();
    void OnEnable() override {
        if (playOnEnable) DoPlay();
    }
    DESCRIBE(MotorPlayer, (Component),
             (startLowFrequency, toLowFrequency, startHighFrequency, toHighFrequency, isPulse, time, ignoreTime,
              playOnEnable, DoPlay))
};

}  // namespace QvTool
