/*
 * Tries out two kinds of shaking. Demo_CameraShake starts a camera shake by its name and reports
 * the end in a text. Demo_Motor hands slider values or curves to MotorManager and shows the
 * frequencies that come back through onFrequencyChange. Each has a single text for its messages,
 * so a later one replaces the one before.
 */
#include "engine/names/register.h"
#include "engine/text/text.h"
#include "engine/ui/selectable.h"
#include "input/rumble.h"
#include "presentation/camera_shake.h"
#include "tool_core/ui_extensions.h"

namespace QvTool {

/// Shakes what the camera shows, by one of the shakes that the scene knows.
class Demo_CameraShake : public Component {
public:
    std::string shakeName;
    Ref<engine::Text> textInfo;

    void OnFirstFrame() override { QvExtension::SetText(textInfo, ""); }
    void BtnShake() {
        QvExtension::SetText(textInfo, "Shaking/t" + shakeName);
        // The shake may outlast this component, so the callback holds a reference and checks it
        // first.
        CameraShakeCtrl::Shake(shakeName, [self = Ref(*this)] {
            if (self) self->ShakeFinished();
        });
    }
    void ShakeFinished() { QvExtension::SetText(textInfo, "Shake finished!!!"); }
    void QvDebug() { engine::LogInfo(" ---------QvDebug----------", object()); }
    void QvEditor() { engine::LogInfo(" ---------QvEditor----------", object()); }
    DESCRIBE(Demo_CameraShake, (Component), (shakeName, textInfo, BtnShake, ShakeFinished, QvDebug, QvEditor))
};

REGISTER(QvTool::Demo_CameraShake)

}  // namespace QvTool

namespace QvDemo {

using engine::Slider, engine::Toggle, QvTool::MotorManager;

/// Lets a gamepad shake as its sliders say.
class Demo_Motor : public Component {
public:
    Ref<Slider> sldStartLow, sldToLow, sldStartHigh, sldToHigh, sldTime;
    Ref<Toggle> togglePulse, toggleIgnoreTime;
    Ref<engine::Text> textLog;
    // Only PlayCurve uses this time, the two curves and isPulse; Play and PlayStatic read the
    // sliders and toggles instead.
    float time = 1;
    engine::Curve lowCurve{{{0, 0.2f}, {1, 0.5f}}}, highCurve{{{0, 0.2f}, {1, 0.5f}}};
    bool isPulse = false;

    void OnCreate() override {
        // The event is static, so listening needs no MotorManager instance yet. It is done on
        // creation so that the first frequencies after Play already reach the text.
        MotorManager::onFrequencyChange.Add(*this, [this](float low, float high) { OnFrequencyChange(low, high); });
    }
    void Play() {
        // The order is low from and to, then high from and to, then the time. All five are plain
        // floats, so the compiler wouldn't notice two of them swapped.
        MotorManager::instance()->Begin(sldStartLow->Value(), sldToLow->Value(), sldStartHigh->Value(),
                                        sldToHigh->Value(), sldTime->Value(), togglePulse->Checked(),
                                        toggleIgnoreTime->Checked());
        textLog->text = "Play!";
    }
    void PlayStatic() {
        // The strengths stay the same throughout, so the two start sliders are enough. The last
        // argument is fixed to true here, where Play asks toggleIgnoreTime.
        MotorManager::instance()->BeginStaticMotor(sldStartLow->Value(), sldStartHigh->Value(), sldTime->Value(),
                                                   togglePulse->Checked(), true);
    }
    void PlayCurve() { MotorManager::instance()->Begin(lowCurve, highCurve, time, isPulse, true); }
    void Stop() { textLog->text = "Stop!"; }
    void OnFrequencyChange(float low, float high) {
        // Rounded to two places: 0.256 and 0.5 read "Low 0.26 - High 0.50".
        textLog->text = fmt::format("Low {:.2f} - High {:.2f}", low, high);
    }
    DESCRIBE(Demo_Motor, (Component),
             (sldStartLow, sldToLow, sldStartHigh, sldToHigh, sldTime, togglePulse, toggleIgnoreTime, textLog, time,
              lowCurve, highCurve, isPulse, Play, PlayStatic, PlayCurve, Stop))
};

REGISTER(QvDemo::Demo_Motor)

}  // namespace QvDemo
