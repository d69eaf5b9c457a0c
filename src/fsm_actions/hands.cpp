// What scene state machines do with the player's devices, and with what the whole game shares.
#include "engine/physics/contacts.h"
#include "fsm_actions/component_actions.h"
#include "input/cursor.h"
#include "input/input.h"
#include "input/input_manager.h"
#include "input/press.h"
#include "input/rumble.h"
#include "tool_core/time/frame_rate.h"
#include "ui/popup_windows.h"

using engine::AtOnce, engine::EventField, engine::Field, engine::StateAction;

namespace QvTool::Actions {

// ---- rumble: the state lasts as long, also for players without a gamepad
// ------------------------------------------------

class RumbleAction : public StateAction {
public:
    Field<float> time = 1;
    bool isPulse = false;    ///< In every other frame only.
    bool ignoreTime = true;  ///< The time scale doesn't count.
    bool waitMotorToFinish = true;
    void Enter() override {
        waited = 0;
        Begin(*MotorManager::instance());
        if (!waitMotorToFinish) Finish();
    }
    void Update() override {
        waited += Delta(ignoreTime);
        if (waited >= time) Finish();
    }

protected:
    virtual void Begin(MotorManager&) = 0;

private:
    float waited = 0;
    DESCRIBE(RumbleAction, (StateAction), (time, isPulse, ignoreTime, waitMotorToFinish))
};

class SetMotor : public RumbleAction {
public:
    float startLowFrequency = 0.2f, toLowFrequency = 0.3f, startHighFrequency = 0.2f, toHightFrequency = 0.3f;

private:
    void Begin(MotorManager& motor) override {
        motor.Begin(startLowFrequency, toLowFrequency, startHighFrequency, toHightFrequency, time, isPulse, ignoreTime);
    }
    DESCRIBE(SetMotor, (RumbleAction), (startLowFrequency, toLowFrequency, startHighFrequency, toHightFrequency))
};

class SetMotorCurve : public RumbleAction {
public:
    Field<engine::Curve> lowCurve = engine::Curve::Linear(0, 0.2f, 1, 0.5f);
    Field<engine::Curve> highCurve = engine::Curve::Linear(0, 0.2f, 1, 0.2f);

private:
    void Begin(MotorManager& motor) override {
        motor.Begin(lowCurve.Get(), highCurve.Get(), time, isPulse, ignoreTime);
    }
    DESCRIBE(SetMotorCurve, (RumbleAction), (lowCurve, highCurve))
};

class SetMotorStatic : public RumbleAction {
public:
    float lowFrequency = 0.2f, highFrequency = 0.2f;

private:
    void Begin(MotorManager& motor) override {
        motor.BeginStaticMotor(lowFrequency, highFrequency, time, isPulse, ignoreTime);
    }
    DESCRIBE(SetMotorStatic, (RumbleAction), (lowFrequency, highFrequency))
};

REGISTER(QvTool::Actions::SetMotor)
REGISTER(QvTool::Actions::SetMotorCurve)
REGISTER(QvTool::Actions::SetMotorStatic)

// ---- shared by the whole game
// -----------------------------------------------------------------------------------------

class SetCursorState : public AtOnce {
public:
    Field<bool> active;

private:
    void Do() override { CursorManager::SetActiveState(active); }
    DESCRIBE(SetCursorState, (AtOnce), (active))
};

/// When bodies move and colliders meet.
class SetPhysics2DMode : public AtOnce {
public:
    engine::PhysicsSteps mode = engine::PhysicsSteps::ByScript;

private:
    void Do() override { engine::physicsSteps = mode; }
    DESCRIBE(SetPhysics2DMode, (AtOnce), (mode))
};

/// What lies behind all windows, and their close button.
class PopupWindowFadeTo : public AtOnce {
public:
    Field<bool> fadeIn = true;
    Field<float> fadeTime = 0.2f;

private:
    void Do() override { UIPopupWindowCtrl::FadeBackGroundAndClose(fadeTime, fadeIn); }
    DESCRIBE(PopupWindowFadeTo, (AtOnce), (fadeIn, fadeTime))
};

class WaitPopupWindowClose : public StateAction {
public:
    void Update() override {
        if (!UIPopupWindowCtrl::HasWindow()) Finish();
    }
    DESCRIBE(WaitPopupWindowClose, (StateAction), ())
};

/// Enters a named frame rate, or leaves it.
class SetFrameMode : public AtOnce {
public:
    bool enableFrameMode = false;
    Field<std::string> modeName = std::string("ModeName");

private:
    void Do() override {
        if (auto name = modeName.Get(); !name.empty())
            enableFrameMode ? FrameManager::EnterSetting(name) : FrameManager::ExitSetting(name);
    }
    DESCRIBE(SetFrameMode, (AtOnce), (enableFrameMode, modeName))
};

REGISTER(QvTool::Actions::SetCursorState)
REGISTER(QvTool::Actions::SetPhysics2DMode)
REGISTER(QvTool::Actions::PopupWindowFadeTo)
REGISTER(QvTool::Actions::WaitPopupWindowClose)
REGISTER(QvTool::Actions::SetFrameMode)

}  // namespace QvTool::Actions

// ---- keys and mouse
// ---------------------------------------------------------------------------------------------------

/// Hears every key that is pressed; neither touches nor buttons count.
class AnyKey : public StateAction {
public:
    Ref<engine::Machine> eventTarget;  ///< Who is told; none: the own machine.
    EventField sendEvent;
    void Update() override {
        if (!InputManager::anyKeyDown()) return;
        OnKey();
        Send(eventTarget.Given() ? EventField{sendEvent.event, eventTarget} : sendEvent);
    }

protected:
    virtual void OnKey() {}
    DESCRIBE(AnyKey, (StateAction), (eventTarget, sendEvent))
};

/// Hears the first one.
class WaitAnyKey : public AnyKey {
    void OnKey() override { Finish(); }
    DESCRIBE(WaitAnyKey, (AnyKey), ())
};

/// Hears the next press anywhere, by mouse, finger or gamepad, and takes it from nobody.
class WaitPress : public StateAction {
public:
    EventField sendEvent;
    void Enter() override { wasPressed = true; }
    void Update() override {
        bool isPressed = GameInput::PressedAt().has_value();
        if (isPressed && !wasPressed) Send(sendEvent);
        wasPressed = isPressed;
    }

private:
    bool wasPressed = true;
    DESCRIBE(WaitPress, (StateAction), (sendEvent))
};

/// Until the player has touched nothing for so long, with whatever device.
class WaitNoInput : public StateAction {
public:
    Field<float> time = 20;
    void Enter() override { rest = 0; }
    void Update() override {
        rest = QvTool::Input::HasInput() ? 0 : rest + Delta(true);
        if (rest >= time) Finish();
    }

private:
    float rest = 0;
    DESCRIBE(WaitNoInput, (StateAction), (time))
};

class GetMouseButtonDown : public StateAction {
public:
    enum class MouseButton { None = -1, Left, Right, Middle };
    BOOST_DESCRIBE_NESTED_ENUM(MouseButton, None, Left, Right, Middle)
    MouseButton button = MouseButton::Left;
    EventField sendEvent;
    Field<bool> storeResult;
    bool inUpdateOnly = true;  ///< The frame of the entry doesn't count.
    void Enter() override {
        if (!inUpdateOnly) Update();
    }
    void Update() override {
        bool isDown = button != MouseButton::None && InputManager::GetMouseButtonDown(int(button));
        storeResult.Set(isDown);
        if (isDown) Send(sendEvent);
    }
    DESCRIBE(GetMouseButtonDown, (StateAction), (button, sendEvent, storeResult, inUpdateOnly))
};

REGISTER(AnyKey)
REGISTER(WaitAnyKey)
REGISTER(WaitPress)
REGISTER(WaitNoInput)
REGISTER(GetMouseButtonDown)
