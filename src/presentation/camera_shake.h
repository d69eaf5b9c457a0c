#pragma once
#include <list>

#include "engine/render/camera.h"
#include "tool_core/scene/singleton.h"

namespace QvTool {

/// How the picture shakes: it swings so many times, each time a part weaker.
struct ShakeParams {
    std::string name;
    int numberOfShakes = 0;
    engine::Vec3 shakeAmount;     ///< How far it moves, in units, at a distance of 1,
    engine::Vec3 rotationAmount;  ///< and how far it turns, in degrees.
    float distance = 0;           ///< The strength of its moves to begin with.
    float speed = 0;              ///< 6.28 is one swing a second.
    float decay = 0;              ///< The part of its strength that each swing takes away.
    float guiShakeModifier = 0;   ///< The strength of CameraShake::shakeRect.
    bool multiplyByTimeScale = false;

    static ShakeParams Default() { return {"shakeName", 2, {0.3f, 0.3f, 0.3f}, {}, 2, 80, 0.2f, 1, true}; }
    bool IsNone() const { return name.empty(); }
    DESCRIBE(ShakeParams, (),
             (name, numberOfShakes, shakeAmount, rotationAmount, distance, speed, decay, guiShakeModifier,
              multiplyByTimeScale))
};

/// Shakes the picture, as thunder or a heavy step does. The cameras' objects stay where they are, so nobody who reads
/// or moves them notices. What shakes one camera at the same time is averaged.
class CameraShake : public Singleton<CameraShake> {
public:
    using Callback = std::function<void()>;

    std::vector<Ref<engine::Camera>> cameras;  ///< By default those on and below its object, else the scene's own.
    engine::Rect shakeRect;                    ///< x and y: how many pixels things on a canvas shake along with it.
    Event<> cameraShakeStarted, allCameraShakesCompleted;

    /// Calls back once for each camera.
    static void Shake(const ShakeParams& how, Callback callback = {});
    static void CancelShake();  ///< Nobody is called back.
    static void CancelShake(float time);
    static bool isShaking() { return HasInstance() && instance()->IsShaking(); }
    static bool isCancelling() { return HasInstance() && instance()->IsCancelling(); }

    void DoShake(const ShakeParams& how, Callback callback);
    void DoCancelShake();
    void DoCancelShake(float time);  ///< Comes to rest within so many seconds.
    bool IsShaking() const { return shaking; }
    bool IsCancelling() const { return cancelling; }

    void SetUpDefaults() override { cameras = object().GetAllBelow<engine::Camera>(); }
    void OnEnable() override;
    void OnDisable() override { ResetAll(); }

private:
    /// Where the picture stands, seen from its camera.
    struct Offset {
        engine::Vec3 position;
        engine::Quaternion rotation;
        engine::Vec2 pixels;
    };
    struct ShakeState : Offset {
        Ref<engine::Camera> camera;
    };
    Routine DoShakeInternal(Ref<engine::Camera>, engine::Vec3 seed, ShakeParams, Callback);
    Routine DoResetState(float time);
    Offset Average(Ref<engine::Camera>) const;
    void ResetAll();

    std::list<ShakeState> states;  // one for each camera of each shake
    bool shaking = false, cancelling = false;
    DESCRIBE(CameraShake, (Singleton<CameraShake>),
             (cameras, shakeRect, cameraShakeStarted, allCameraShakesCompleted, (void())CancelShake,
              (void(float))CancelShake))
};

/// Names shakes, so that anybody can ask for them:
///     {"QvTool.CameraShakeCtrl": {"shakes": [{"name": "Thunder", "numberOfShakes": 5, "shakeAmount": [0.1, 0.2],
///         "distance": 1, "speed": 60, "decay": 0.3}]}}
///     {"on": "Camera", "call": "Shake", "with": ["Thunder"]}
class CameraShakeCtrl : public Component {
public:
    using ShakeParams = QvTool::ShakeParams;
    using Callback = CameraShake::Callback;
    std::vector<ShakeParams> shakes;

    static void Shake(const std::string& shakeName) { Shake(shakeName, {}); }
    static void Shake(const std::string& shakeName, Callback callback) { Shake(GetShake(shakeName), callback); }
    static void Shake(const ShakeParams& pars, Callback callback) { CameraShake::Shake(pars, callback); }
    static ShakeParams GetShake(const std::string& name);  ///< The default one, with a warning, if there is none.
    static void AddShake(const ShakeParams&);              ///< The first of a name stays.
    static void RemoveShake(const ShakeParams&);

    void OnFirstFrame() override;
    void OnDestroy() override;
    DESCRIBE(CameraShakeCtrl, (Component), (shakes, (void(const std::string&))Shake))
};

}  // namespace QvTool
