#include "presentation/camera_shake.h"

#include "engine/data/random.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/reset.h"

namespace QvTool {

using engine::Camera, engine::now, engine::Quaternion, engine::Vec2, engine::Vec3;

static constexpr float swing = 2 * engine::pi;
static constexpr float minShakeValue = 0.001f, minRotationValue = 0.001f;  // weaker ones end

// ---- who shakes -----------------------------------------------------------------------------------------------------

void CameraShake::OnEnable() {
    if (cameras.empty())
        if (auto camera = object().Get<Camera>()) cameras = {camera};
    if (cameras.empty())
        if (auto camera = Camera::Main()) cameras = {camera};
    if (cameras.empty()) engine::LogError("Camera Shake: No cameras assigned in the inspector!", object());
}

void CameraShake::Shake(const ShakeParams& how, Callback callback) {
    if (auto shaker = instance()) shaker->DoShake(how, std::move(callback));
}
void CameraShake::CancelShake() {
    if (auto shaker = instance()) shaker->DoCancelShake();
}
void CameraShake::CancelShake(float time) {
    if (auto shaker = instance()) shaker->DoCancelShake(time);
}

void CameraShake::DoShake(const ShakeParams& how, Callback callback) {
    auto seed = engine::random.InBall();
    for (auto& camera : std::vector(cameras))
        if (camera) Start(DoShakeInternal(camera, seed, how, callback));
}

// ---- a shake --------------------------------------------------------------------------------------------------------

static float PixelsPerUnit(const Camera& camera) {
    auto& own = camera.object();
    return 1 / Length(own.DirectionToLocal(own.Rotation() * Vec3(0, 1 / camera.PixelsPerUnit(), 0.01f)));
}

/// The picture turns one way if its camera turns the other.
static void LookFrom(Camera& camera, Vec3 position, const Quaternion& pictureTurn) {
    Quaternion turn{pictureTurn.x, pictureTurn.y, -pictureTurn.z, pictureTurn.w};
    Vec3 offset{position.x, position.y, -position.z};
    camera.viewFrom = engine::Pose{turn * offset, turn}.In(camera.object().Place());
}

Routine CameraShake::DoShakeInternal(Ref<Camera> camera, Vec3 seed, ShakeParams how, Callback callback) {
    if (cancelling) co_await NextFrame();
    auto sign = [](float chance) { return chance > 0.5f ? 1.0f : -1.0f; };
    const Vec3 side{sign(seed.x), sign(seed.y), sign(seed.z)};
    if (!std::exchange(shaking, true)) cameraShakeStarted.Raise();

    const float scale = how.multiplyByTimeScale ? now.timeScale : 1;
    const float pixels = PixelsPerUnit(cameras.front() ? *cameras.front() : *camera) * how.guiShakeModifier;
    const auto state = states.insert(states.end(), ShakeState{{}, camera});
    float distance = how.distance, turn = 1;
    double start = now.scaled;
    int left = how.numberOfShakes;
    while (left > 0 && camera) {
        if (how.rotationAmount != Vec3() && turn <= minRotationValue) break;
        if (how.shakeAmount != Vec3() && how.distance != 0 && distance <= minShakeValue) break;

        float timer = float(now.scaled - start) * how.speed, s = std::sin(timer), c = std::cos(timer);
        state->position = side * Vec3(s, c, s) * how.shakeAmount * (distance * scale);
        state->rotation = Quaternion::FromAngles(side * Vec3(c, s, c) * how.rotationAmount * (turn * scale));
        state->pixels = -state->position.xy() * pixels;
        auto average = Average(camera);
        LookFrom(*camera, average.position, average.rotation);
        shakeRect = {average.pixels.x, average.pixels.y};

        if (timer > swing) {
            start = now.scaled;
            float rest = 1 - std::clamp(how.decay, 0.0f, 1.0f);
            distance *= rest;
            turn *= rest;
            left--;
        }
        co_await NextFrame();
    }

    states.erase(state);
    if (std::ranges::none_of(states, [&](auto& other) { return other.camera.id() == camera.id(); })) {
        shaking = false;
        if (camera) camera->viewFrom.reset();
        shakeRect = {};
        allCameraShakesCompleted.Raise();
    }
    if (callback) callback();
}

CameraShake::Offset CameraShake::Average(Ref<Camera> camera) const {
    Offset sum{{}, {0, 0, 0, 0}, {}};
    float count = 0;
    for (auto& state : states) {
        if (state.camera != camera) continue;
        count++;
        sum.position += state.position;
        sum.pixels += state.pixels;
        auto& [x, y, z, w] = state.rotation;
        float sign = Dot(sum.rotation, state.rotation) < 0 ? -1.0f : 1.0f;  // both signs are the same turn
        sum.rotation = {sum.rotation.x + sign * x, sum.rotation.y + sign * y, sum.rotation.z + sign * z,
                        sum.rotation.w + sign * w};
    }
    if (count == 0) return {};
    float length = std::sqrt(Dot(sum.rotation, sum.rotation));
    auto [x, y, z, w] = sum.rotation;
    return {sum.position / count, {x / length, y / length, z / length, w / length}, sum.pixels / count};
}

// ---- and comes to rest ----------------------------------------------------------------------------------------------

void CameraShake::ResetAll() {
    StopRoutines();
    states.clear();
    for (auto& camera : cameras)
        if (camera) camera->viewFrom.reset();
    shakeRect = {};
    shaking = cancelling = false;
}

void CameraShake::DoCancelShake() {
    if (shaking && !cancelling) ResetAll();
}

void CameraShake::DoCancelShake(float time) {
    if (!shaking || cancelling) return;
    StopRoutines();
    Start(DoResetState(time));
}

Routine CameraShake::DoResetState(float time) {
    std::vector<std::pair<Ref<Camera>, Offset>> from;
    for (auto& camera : cameras) from.emplace_back(camera, Average(camera));
    states.clear();
    cancelling = true;
    const Vec2 pixels{shakeRect.x, shakeRect.y};
    for (float passed = 0; passed < time; passed += now.delta) {
        float part = passed / time;
        for (auto& [camera, offset] : from)
            if (camera)
                LookFrom(*camera, Lerp(offset.position, Vec3(), part), Slerp(offset.rotation, Quaternion(), part));
        shakeRect = {pixels.x * (1 - part), pixels.y * (1 - part)};
        co_await NextFrame();
    }
    for (auto& [camera, offset] : from)
        if (camera) camera->viewFrom.reset();
    shakeRect = {};
    shaking = cancelling = false;
}

// ---- shakes by name -------------------------------------------------------------------------------------------------

static std::map<std::string, ShakeParams> dictShakes;
static const bool resets = engine::AtReset([] { dictShakes.clear(); });

ShakeParams CameraShakeCtrl::GetShake(const std::string& name) {
    auto found = dictShakes.find(name);
    if (found != dictShakes.end()) return found->second;
    engine::LogWarning("not found shake : " + name);
    return ShakeParams::Default();
}
void CameraShakeCtrl::AddShake(const ShakeParams& pars) {
    if (!dictShakes.emplace(pars.name, pars).second) engine::LogWarning("already this shake : " + pars.name);
}
void CameraShakeCtrl::RemoveShake(const ShakeParams& pars) { dictShakes.erase(pars.name); }

void CameraShakeCtrl::OnFirstFrame() {
    for (auto& shake : shakes) AddShake(shake);
}
void CameraShakeCtrl::OnDestroy() {
    for (auto& shake : shakes) RemoveShake(shake);
}

REGISTER_NAMED("QvTool._CameraShake", CameraShake)
REGISTER(QvTool::CameraShakeCtrl)

}  // namespace QvTool
