/*
 * Changes lights over time. An AnimatedLight2D has no clock of its own: it turns the time it is
 * given into intensity, radius and colour. AnimatedLight2dCtrl and CFXR_Effect2D each count the
 * time and pass it to their lights; the effect also shakes cameras, dims its lights once its
 * particles are no longer emitted, and removes its object when it is over. Light2DSizeCtrl is
 * independent of them and fits a light's radii to the size of its object.
 */
#include "presentation/lights/animated_lights.h"

#include <limits>

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"

using engine::Camera, engine::Curve, engine::Fraction, engine::GradientNoise, engine::LerpUnclamped, engine::LightKind,
    engine::now, engine::Particles;

// ---- one light ------------------------------------------------------------------------------------------------------

void AnimatedLight2D::Init() {
    // The length is worked out once and kept; durations changed afterwards count only after
    // E_Init.
    if (std::exchange(isInit, true)) return;
    aliveTime = 0;
    if (animateIntensity)
        aliveTime = intensityDuration + (fadeIn ? fadeInDuration : 0) + (fadeOut ? fadeOutDuration : 0);
    if (animateRange) aliveTime = std::max(aliveTime, rangeDuration);
    // The longest part decides: an intensity of 2 seconds with fades of 0.5 and 1 makes 3.5, and a
    // range of 4 seconds raises that to 4.
    if (animateColor) aliveTime = std::max(aliveTime, colorDuration);
    // So large that IsFinish stays false for a loop at any ordinary time.
    if (loop) aliveTime = std::numeric_limits<float>::max();
}
void AnimatedLight2D::E_Init() {
    isInit = false;
    Init();
}
float AnimatedLight2D::AliveTime() {
    Init();
    return aliveTime;
}
bool AnimatedLight2D::IsFinish(float time) { return AliveTime() < time; }

bool AnimatedLight2D::Animate(float time) {
    if (light) {
        if (animateIntensity) AnimateIntensity(time);
        if (animateRange) AnimateRange(time);
        if (animateColor) AnimateColor(time);
    }
    return IsFinish(time);
}

/// How far along a curve; one that loops begins again and again.
static float Along(const Curve& curve, float time, float duration, bool loop) {
    // After 2.5 seconds of a 1 second curve this gives 0.5. A duration of 0 would make the
    // remainder NaN, so the curve then stays at its start.
    if (loop) time = duration > 0 ? std::fmod(time, duration) : 0;
    return curve.Evaluate(Fraction(time, duration));
}
// Runs on the game clock and not on the effect's own time, so equal speeds and rows flicker in
// step. The range uses another row, so that it does not follow the intensity.
static float Flicker(float speed, float row = 0) { return GradientNoise(float(now.scaled * speed), row); }

bool AnimatedLight2D::AnimateIntensity(float time) {
    if (fadeIn && time < fadeInDuration) {
        light->intensity = Fraction(time, fadeInDuration) * intensityStart;
        return true;
    }
    // From here on, time counts from the end of the fade in.
    if (fadeIn) time -= fadeInDuration;
    // With a fade in of 0.5, a duration of 2 and a fade out of 1, time 3 is 0.5 late and gives
    // half of intensityEnd. A loop never gets in here.
    if (float late = time - intensityDuration; !loop && late > 0) {
        // Past the end nothing is written, and the light keeps its last intensity.
        if (!fadeOut || late >= fadeOutDuration) return false;
        light->intensity = intensityEnd * (1 - Fraction(late, fadeOutDuration));
        return true;
    }
    float part = perlinIntensity ? Flicker(perlinIntensitySpeed) : Along(intensityCurve, time, intensityDuration, loop);
    // A part of 1 means intensityStart and 0 means intensityEnd, the reverse of the range below.
    light->intensity = LerpUnclamped(intensityEnd, intensityStart, part);
    return true;
}

bool AnimatedLight2D::AnimateRange(float time) {
    if (!loop && time > rangeDuration) return false;
    float part = perlinRange ? Flicker(perlinRangeSpeed, 10) : Along(rangeCurve, time, rangeDuration, loop);
    // Other kinds of light keep their radius, but still count as running.
    if (light->kind == LightKind::Point) light->outerRadius = LerpUnclamped(rangeStart, rangeEnd, part);
    return true;
}

bool AnimatedLight2D::AnimateColor(float time) {
    if (!loop && time > colorDuration) return false;
    light->colour =
        colorGradient.Evaluate(perlinColor ? Flicker(perlinColorSpeed) : Along(colorCurve, time, colorDuration, loop));
    return true;
}

void AnimatedLight2D::AnimateFadeOut(float time) {
    // Scales what is there, so it relies on Animate having written a fresh intensity in the same
    // frame. Without that the factors pile up: 0.9 twice makes 0.81.
    if (fadeOut && light) light->intensity *= 1 - Fraction(time, fadeOutDuration);
}

void AnimatedLight2D::ResetAnimate() {
    if (!light) return;
    // With a fade at either end the light rests dark, else at its final intensity.
    if (animateIntensity) light->intensity = fadeIn || fadeOut ? 0 : intensityEnd;
    if (animateRange && light->kind == LightKind::Point) light->outerRadius = rangeStart;
    if (animateColor) light->colour = colorGradient.Evaluate(1);
}

// ---- a player -------------------------------------------------------------------------------------------------------

/// By its place and not by chance: the next game looks the same.
void AnimatedLight2dCtrl::OnCreate() {
    auto at = object().Position();
    // The sine lies between -1 and 1, so a variety of 0.2 gives a factor from 0.8 to 1.2.
    float own = 1 + variety * std::sin(at.x * 12.9f + at.y * 78.2f);
    for (auto& one : lightAnims)
        for (auto* speed : {&one.perlinIntensitySpeed, &one.perlinRangeSpeed, &one.perlinColorSpeed}) *speed *= own;
}
void AnimatedLight2dCtrl::OnEnable() {
    // Goes on from the time reached before; Replay is what starts from 0.
    if (playOnEnable) doPlay = true;
}
void AnimatedLight2dCtrl::OnUpdate() {
    if (doPlay) Animate();
}
void AnimatedLight2dCtrl::Animate() { Animate(time += now.delta); }
void AnimatedLight2dCtrl::Animate(float at) {
    for (auto& one : lightAnims) one.Animate(at);
}
bool AnimatedLight2dCtrl::CheckFinish() {
    // Also true if there are no lights at all.
    return std::ranges::all_of(lightAnims, [&](auto& one) { return one.IsFinish(time); });
}
void AnimatedLight2dCtrl::ResetLights() {
    doPlay = false;
    time = 0;
    for (auto& one : lightAnims) one.ResetAnimate();
}
void AnimatedLight2dCtrl::Replay() {
    ResetLights();
    // Has to come after ResetLights, which switches playing off.
    doPlay = true;
}

// ---- effects of particles -------------------------------------------------------------------------------------------

void EffectShake::FetchCameras() {
    if (cameras.empty()) cameras = {Camera::Main()};
}
void EffectShake::Animate(float time) {
    if (time < delay) return;
    float left = 1 - Fraction(time - delay, duration);
    // Hands the cameras back as soon as the time is up. Later calls find the list empty and do
    // nothing.
    if (left <= 0) return Stop();
    for (auto& camera : cameras) {
        if (!camera) continue;
        bool isMine = std::ranges::find(shaken, camera) != shaken.end();
        if (camera->viewFrom && !isMine) continue;  // somebody else moves it
        if (!isMine) shaken.push_back(camera);
        // Spreads noise between 0 and 1 over -1 to 1, so that the camera swings both ways, and
        // less and less as left falls. The two rows keep sideways and upward movement apart.
        auto side = [&](float row) { return (GradientNoise(time * speed, row) * 2 - 1) * left; };
        // Starts from the camera's real place each time, so that the offsets do not add up.
        auto view = camera->object().Place();
        view.origin += strength * engine::Vec2{side(0.5f), side(7.5f)} * CFXR_Effect2D::GLOBAL_CAMERA_SHAKE_MULTIPLIER;
        camera->viewFrom = view;
    }
}
void EffectShake::Stop() {
    // Only cameras taken over by this shake are released; a view set by somebody else stays.
    for (auto& camera : std::exchange(shaken, {}))
        if (camera) camera->viewFrom.reset();
}

void CFXR_Effect2D::OnCreate() {
    if (cameraShake.enabled) cameraShake.FetchCameras();
    // A number of its own for each effect spreads the checks in OnUpdate over different frames.
    startFrameOffset = GlobalStartFrameOffset++;
    auto own = object().Get<Particles>();
    // Stays empty unless the material has this keyword, and OnUpdate then passes no position on.
    if (own && own->material.Get().keywords.contains("_CFXR_LIGHTING_WPOS_OFFSET")) particleRenderer = own;
}
void CFXR_Effect2D::OnEnable() {
    for (auto& one : animatedLights)
        if (one.light) one.light->SetEnabled(!GlobalDisableLights);
}

void CFXR_Effect2D::ResetState() {
    time = fadingOutStartTime = 0;
    isFadingOut = wasSeen = false;
    for (auto& one : animatedLights) one.ResetAnimate();
    if (cameraShake.enabled) cameraShake.Stop();
}

void CFXR_Effect2D::Animate(float at) {
    if (!GlobalDisableLights)
        for (auto& one : animatedLights) one.Animate(at);
    if (cameraShake.enabled && !GlobalDisableCameraShake) cameraShake.Animate(at);
}

void CFXR_Effect2D::FadeOut(float at) {
    // Only the first call notes the time, from which the later ones measure.
    if (!std::exchange(isFadingOut, true)) fadingOutStartTime = at;
    for (auto& one : animatedLights) one.AnimateFadeOut(at - fadingOutStartTime);
}

/// None alive any more. One that has just begun is not over.
bool CFXR_Effect2D::IsOver() {
    if (!rootParticleSystem) return false;
    bool isSeen = rootParticleSystem->AliveCount() > 0;
    // Once particles have been seen, their absence means the end. Before that, it is over only if
    // no system here or below is emitting.
    wasSeen |= isSeen;
    if (wasSeen) return !isSeen;
    return std::ranges::none_of(rootParticleSystem->object().GetAllBelow<Particles>(),
                                [](auto& one) { return one->IsEmitting(); });
}

void CFXR_Effect2D::OnUpdate() {
    // Has to come before FadeOut, which dims the intensities written here.
    Animate(time += now.delta);
    auto& born = fadeOutReference;
    // Fading begins when the system still plays but emits no more; isFadingOut carries it on after
    // the playing has ended too.
    if (born && !born->IsEmitting() && (born->IsPlaying() || isFadingOut)) FadeOut(time);
    if (particleRenderer) particleRenderer->values.vectors["_GameObjectWorldPosition"] = object().Position();

    if (clearBehavior == ClearBehavior::None || (now.drawn + startFrameOffset) % CHECK_EVERY_N_FRAME != 0) return;
    if (!rootParticleSystem) rootParticleSystem = object().Get<Particles>();
    if (!IsOver()) return;
    if (clearBehavior == ClearBehavior::Destroy)
        engine::world.Destroy(object());
    else
        object().SetActive(false);
}

// ---- as large as its object -----------------------------------------------------------------------------------------

namespace QvTool {

void Light2DSizeCtrl::OnCreate() {
    // The radii as authored, from which each refresh starts, so that repeated ones do not multiply
    // up.
    if (light2d) inner = light2d->innerRadius, outer = light2d->outerRadius;
}
void Light2DSizeCtrl::OnEnable() {
    if (refreshOnEnable) RefreshScale();
}
void Light2DSizeCtrl::OnFirstFrame() {
    if (!refreshOnEnable) RefreshScale();
}
void Light2DSizeCtrl::RefreshScale() {
    if (!light2d) return;
    auto scale = object().Scale();
    // The mean of width and height, without signs, so that mirroring does no harm: (-2, 1) gives
    // 1.5.
    float size = (std::abs(scale.x) + std::abs(scale.y)) / 2;
    light2d->innerRadius = inner * size;
    light2d->outerRadius = outer * size;
}

}  // namespace QvTool

REGISTER(AnimatedLight2dCtrl)
REGISTER(CFXR_Effect2D)
REGISTER(QvTool::Light2DSizeCtrl)
