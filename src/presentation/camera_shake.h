#pragma once
#include "engine/render/camera.h"
#include "tool_core/scene/singleton.h"

/// Shakes what the cameras show; the cameras themselves stay where they are.
namespace QvTool {

using engine::Vec2, engine::Vec3;

/// How it shakes: to and fro, weaker each time.
struct ShakeParams {
    std::string name = "shakeName";
    int numberOfShakes = 2;
    Vec3 shakeAmount{0.3f, 0.3f, 0.3f};  ///< Units, times the distance.
    Vec3 rotationAmount;                 ///< Degrees.
    float distance = 2;
    float speed = 80;    ///< One time to and fro is 2 pi.
    float decay = 0.2f;  ///< What each time takes off.
    float guiShakeModifier = 1;
    bool multiplyByTimeScale = true;

    bool IsNone() const { return name.empty(); }
    DESCRIBE(ShakeParams, (),
             (name, numberOfShakes, shakeAmount, rotationAmount, distance, speed, decay, guiShakeModifier,
              multiplyByTimeScale))
};

/// The one that shakes. A scene has it once; others ask for a shake by name, see CameraShakeCtrl.
class CameraShake : public Singleton<CameraShake> {
public:
    std::vector<Ref<engine::Camera>> cameras;  ///< None: the one on its object, or the scene camera.
    engine::Rect shakeRect;                    ///< x and y: how far the interface has to go along, in pixels.
    Event<> cameraShakeStarted;                ///< The first one.
    Event<> allCameraShakesCompleted;          ///< A camera's last one is over.

    /// Calls back at its end, once for each camera. Several at once are averaged.
    static void Shake(const ShakeParams&, std::function<void()> callback = {});
    static void Shake(int numberOfShakes, Vec3 shakeAmount, Vec3 rotationAmount, float distance, float speed,
                      float decay, float guiShakeModifier, bool multiplyByTimeScale,
                      std::function<void()> callback = {}) {
        Shake({"", numberOfShakes, shakeAmount, rotationAmount, distance, speed, decay, guiShakeModifier,
               multiplyByTimeScale},
              std::move(callback));
    }
    void DoShake(const ShakeParams&, std::function<void()> callback = {});

    // Ends all shakes without a callback: at once, or over a time.
    static void CancelShake();
    static void CancelShake(float time);
    void DoCancelShake();
    void DoCancelShake(float time);

    static bool isShaking();
    static bool isCancelling();
    bool IsShaking() const { return shaking; }
    bool IsCancelling() const { return cancelling; }

    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    /// How far one shake moves the camera at the moment.
    struct ShakeState {
        Vec3 shakePosition;
        engine::Quaternion shakeRotation;
        Vec2 guiShakePosition;
    };
    struct Shaken {
        Ref<engine::Camera> camera;
        std::vector<std::shared_ptr<ShakeState>> states;
        Vec3 offset;  // of all of them together
        engine::Quaternion rotation;
    };
    Routine DoShake_Internal(std::shared_ptr<Shaken>, Vec3 signs, ShakeParams, std::function<void()> callback);
    Routine DoResetState(float time);
    void Average(Shaken&);
    static void Show(const Shaken&);
    void ResetState(Shaken&);
    void GiveBack();  ///< Every camera, whatever shakes it.

    bool shaking = false, cancelling = false;
    std::vector<std::shared_ptr<Shaken>> shaken;
    DESCRIBE(CameraShake, (Singleton<CameraShake>),
             (cameras, cameraShakeStarted, allCameraShakesCompleted, (void())CancelShake, (void(float))CancelShake))
};

/// The shakes that a scene knows by name: {"QvTool.CameraShakeCtrl": {"shakes": [{"name": "Flash", "distance": 1}]}}
class CameraShakeCtrl : public Component {
public:
    using ShakeParams = QvTool::ShakeParams;
    std::vector<ShakeParams> shakes;

    static void Shake(const std::string& shakeName, std::function<void()> callback = {});
    static void Shake(const ShakeParams&, std::function<void()> callback = {});
    static ShakeParams GetShake(const std::string& name);  ///< The default one, if nobody knows it.
    static void AddShake(const ShakeParams&);
    static void RemoveShake(const ShakeParams&);

    void OnFirstFrame() override;
    void OnDestroy() override;
    DESCRIBE(CameraShakeCtrl, (Component), (shakes))
};

}  // namespace QvTool
