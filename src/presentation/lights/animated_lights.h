#pragma once
#include "engine/maths/curve.h"
#include "engine/maths/gradient.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/particles.h"

/// How one light changes: its strength, its outer radius, its colour, each in its own time.
///     {"light": "Flame", "loop": true, "animateIntensity": true, "perlinIntensity": true, "perlinIntensitySpeed": 2.3,
///      "intensityStart": 0.8, "intensityEnd": 0.4}        flickers between the two
///     {"light": "Spark", "animateIntensity": true}        full at first, gone after half a second
/// Those that flicker at the same speed do so in step: give each its own.
class AnimatedLight2D {
public:
    Ref<engine::Light> light;
    bool loop = false;

    bool animateIntensity = false;
    float intensityStart = 1, intensityEnd = 0, intensityDuration = 0.5f;
    engine::Curve intensityCurve = Falling();  ///< 1 is the start, 0 the end.
    bool perlinIntensity = false;              ///< Flickers instead of following the curve.
    float perlinIntensitySpeed = 1;
    bool fadeIn = false;  ///< Before the rest, which waits for it.
    float fadeInDuration = 0.5f;
    bool fadeOut = false;  ///< After the rest.
    float fadeOutDuration = 0.5f;

    bool animateRange =
        false;  ///< Of point lights. With the curve as it is, the light grows from its end to its start.
    float rangeStart = 8, rangeEnd = 0, rangeDuration = 0.5f;
    engine::Curve rangeCurve = Falling();  ///< 0 is the start, 1 the end.
    bool perlinRange = false;
    float perlinRangeSpeed = 1;

    bool animateColor = false;
    engine::Gradient colorGradient;
    float colorDuration = 0.5f;
    engine::Curve colorCurve = Falling();
    bool perlinColor = false;
    float perlinColorSpeed = 1;

    bool isInit = false;
    float aliveTime = 0;  ///< Seconds until all of it is over.

    float AliveTime();
    void Init();
    void E_Init();              ///< After its fields have changed.
    bool Animate(float time);   ///< Whether it is over by then.
    bool IsFinish(float time);  ///< The same, and shows nothing.
    bool AnimateIntensity(float time);
    bool AnimateRange(float time);
    bool AnimateColor(float time);
    void AnimateFadeOut(float time);  ///< Dims what the light shows in this frame.
    void ResetAnimate();              ///< As it is before it plays.

private:
    static engine::Curve Falling() { return engine::Curve({{0, 1}, {1, 0}}); }
    DESCRIBE(AnimatedLight2D, (),
             (light, loop, animateIntensity, intensityStart, intensityEnd, intensityDuration, intensityCurve,
              perlinIntensity, perlinIntensitySpeed, fadeIn, fadeInDuration, fadeOut, fadeOutDuration, animateRange,
              rangeStart, rangeEnd, rangeDuration, rangeCurve, perlinRange, perlinRangeSpeed, animateColor,
              colorGradient, colorDuration, colorCurve, perlinColor, perlinColorSpeed))
};

/// Plays lights from the moment it is switched on: lanterns, fires, a flash.
class AnimatedLight2dCtrl : public Component {
public:
    bool playOnEnable = true;
    float variety = 0;  ///< By which part each place in the scene flickers faster or slower than the next.
    std::vector<AnimatedLight2D> lightAnims;
    float time = 0;  ///< Seconds played.
    bool doPlay = false;

    void ResetLights();
    void Animate();
    void Animate(float time);
    bool CheckFinish();
    void Replay();

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override { ResetLights(); }
    DESCRIBE(AnimatedLight2dCtrl, (Component),
             (playOnEnable, variety, lightAnims, time, doPlay, ResetLights, (void())Animate, CheckFinish, Replay))
};

/// Shakes cameras while an effect plays, weaker and weaker.
struct EffectShake {
    bool enabled = false;
    std::vector<Ref<engine::Camera>> cameras;  ///< By default the one that shows the scene.
    float delay = 0, duration = 0.5f;
    engine::Vec2 strength{0.1f, 0.1f};  ///< How far to either side, in units.
    float speed = 25;                   ///< Swings in a second.

    void FetchCameras();
    void Animate(float time);
    void Stop();
    std::vector<Ref<engine::Camera>> shaken;  ///< Those whose view it has moved.
};
BOOST_DESCRIBE_STRUCT(EffectShake, (), (enabled, cameras, delay, duration, strength, speed))

/// Stands on an effect of particles: lights and shakes the picture with it, and clears it away once it is over.
class CFXR_Effect2D : public Component {
public:
    enum class ClearBehavior { None, Disable, Destroy };
    static constexpr int CHECK_EVERY_N_FRAME = 20;
    static constexpr float GLOBAL_CAMERA_SHAKE_MULTIPLIER = 1;
    static inline bool GlobalDisableCameraShake = false, GlobalDisableLights = false;
    static inline int GlobalStartFrameOffset = 0;  ///< Grows with each effect: they don't all look in the same frame.

    ClearBehavior clearBehavior = ClearBehavior::Destroy;
    EffectShake cameraShake;
    std::vector<AnimatedLight2D> animatedLights;
    Ref<engine::Particles> fadeOutReference;  ///< Once no more of these are born, the lights fade.
    float time = 0;
    Ref<engine::Particles> rootParticleSystem;  ///< By default its own.
    int startFrameOffset = 0;
    bool isFadingOut = false;
    float fadingOutStartTime = 0;

    void ResetState();
    void Animate(float time);
    void FadeOut(float time);

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override { ResetState(); }

private:
    bool IsOver();
    bool wasSeen = false;                     // some of its particles were alive
    Ref<engine::Particles> particleRenderer;  // if its material wants to know where it is
    DESCRIBE(CFXR_Effect2D, (Component),
             (clearBehavior, cameraShake, animatedLights, fadeOutReference, rootParticleSystem, ResetState))
};
BOOST_DESCRIBE_ENUM(CFXR_Effect2D::ClearBehavior, None, Disable, Destroy)

namespace QvTool {

/// A point light as large as its object: a lantern that is drawn half as big lights half as far.
class Light2DSizeCtrl : public Component {
public:
    Ref<engine::Light> light2d;  ///< By default the first of its object and below.
    bool refreshOnEnable = false;
    float inner = 0, outer = 0;  ///< Its radii at size 1.
    void RefreshScale();

    void SetUpDefaults() override { light2d = object().GetBelow<engine::Light>(engine::Search::All); }
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    DESCRIBE(Light2DSizeCtrl, (Component), (light2d, refreshOnEnable, RefreshScale))
};

}  // namespace QvTool
