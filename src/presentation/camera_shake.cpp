/*
 * Shakes cameras by changing the pose they draw from, while their objects stay where they are. A
 * request starts one routine per camera, which writes its own ShakeState in every frame; Average
 * blends all states of that camera and Show turns the blend into viewFrom. Requests come with
 * parameters or with a name, looked up in a shared map that controllers fill on their first frame.
 * A cancel stops the routines and gives the view back, at once or by a fade.
 */
#include "presentation/camera_shake.h"

#include "engine/data/random.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"

using engine::now, engine::Quaternion;

namespace QvTool {

REGISTER_NAMED("QvTool._CameraShake", CameraShake)
REGISTER(QvTool::CameraShake)
REGISTER(QvTool::CameraShakeCtrl)

// ---- shakes by name -------------------------------------------------------------------------------------------------

static std::map<std::string, ShakeParams> dictShakes;
// The constant is there for its initialiser, which hooks the emptying of the shared map to the
// engine's reset.
static const bool UNNAMED = engine::AtReset([] { dictShakes.clear(); });

void CameraShakeCtrl::Shake(const std::string& shakeName, std::function<void()> callback) {
    Shake(GetShake(shakeName), std::move(callback));
}
void CameraShakeCtrl::Shake(const ShakeParams& pars, std::function<void()> callback) {
    CameraShake::Shake(pars, std::move(callback));
}

// An unknown name gives default parameters, and Shake goes on with those.
ShakeParams CameraShakeCtrl::GetShake(const std::string& name) {
    auto found = dictShakes.find(name);
    if (found != dictShakes.end()) return found->second;
    engine::LogWarning("not found shake : " + name);
    return {};
}
void CameraShakeCtrl::AddShake(const ShakeParams& pars) {
    // An entry isn't overwritten: the first shake of a name stays and a later one only warns.
    if (!dictShakes.emplace(pars.name, pars).second) engine::LogWarning("already this shake : " + pars.name);
}
void CameraShakeCtrl::RemoveShake(const ShakeParams& pars) { dictShakes.erase(pars.name); }

void CameraShakeCtrl::OnFirstFrame() {
    for (auto& pars : shakes) AddShake(pars);
}
void CameraShakeCtrl::OnDestroy() {
    for (auto& pars : shakes) RemoveShake(pars);
}

// ---- one shake of one camera ----------------------------------------------------------------------------------------

void CameraShake::Shake(const ShakeParams& pars, std::function<void()> callback) {
    // Without an instance the request is dropped and the callback isn't called.
    if (auto shaker = instance()) shaker->DoShake(pars, std::move(callback));
}

void CameraShake::DoShake(const ShakeParams& pars, std::function<void()> callback) {
    // The signs are drawn once, so all cameras of this request swing the same way.
    auto seed = engine::random.InBall();
    auto sign = [](float side) { return side > 0.5f ? 1.0f : -1.0f; };
    // A copy is walked, so the list may change meanwhile.
    for (auto& camera : std::vector(cameras)) {
        auto own = std::ranges::find(shaken, camera, [](auto& one) { return one->camera; });
        if (own == shaken.end()) own = shaken.insert(own, std::make_shared<Shaken>(Shaken{camera, {}, {}, {}}));
        // Each camera's routine gets the callback: with two cameras that both finish, it is called
        // twice.
        Start(DoShake_Internal(*own, {sign(seed.x), sign(seed.y), sign(seed.z)}, pars, callback));
    }
}

/// Of the interface for a unit of the scene.
static float GetPixelWidth(const engine::Camera& camera) {
    constexpr float ahead = -0.01f;
    auto& object = camera.object();
    auto there = camera.ToPixels(object.Position() + object.DirectionToScene({0, 0, ahead}));
    there.y += there.y > 0 ? -1 : 1;
    return 1 / Distance(object.ToLocal(object.Position()), object.ToLocal(camera.ToScene(there, ahead)));
}

Routine CameraShake::DoShake_Internal(std::shared_ptr<Shaken> own, Vec3 signs, ShakeParams pars,
                                      std::function<void()> callback) {
    constexpr float least = 0.001f;
    if (cancelling) co_await NextFrame();
    // Only the change from still to shaking raises the event; an overlapping shake doesn't.
    if (!std::exchange(shaking, true)) cameraShakeStarted.Raise();
    auto state = std::make_shared<ShakeState>();
    own->states.push_back(state);
    // Read once, so a later change of the time scale alters the pace, through now.scaled, but not
    // the strength.
    float scale = pars.multiplyByTimeScale ? now.timeScale : 1;
    float pixels = cameras.front() ? GetPixelWidth(*cameras.front()) * pars.guiShakeModifier : 0;
    float distance = pars.distance, turn = 1;
    auto start = now.scaled;
    for (int left = pars.numberOfShakes; left > 0 && own->camera;) {
        // A faded shake ends before its count: with decay 0.5 and some rotation, turn is about
        // 0.00098 after 10 rounds, under the limit, even if numberOfShakes is 20.
        if (pars.rotationAmount != Vec3() && turn <= least) break;
        // A distance of 0 from the start is let through, or a shake that only turns could end at
        // once.
        if (pars.shakeAmount != Vec3() && pars.distance != 0 && distance <= least) break;
        // One round lasts 2 pi / speed scaled seconds, about 0.09 at speed 70.
        float phase = float(now.scaled - start) * pars.speed, s = std::sin(phase), c = std::cos(phase);
        state->shakePosition = signs * Vec3{s, c, s} * pars.shakeAmount * (distance * scale);
        state->shakeRotation = Quaternion::FromAngles(signs * Vec3{c, s, c} * pars.rotationAmount * (turn * scale));
        state->guiShakePosition = state->shakePosition.xy() * -pixels;
        // Average must come first, as Show reads the offset and rotation it stores.
        Average(*own);
        Show(*own);
        if (phase > 2 * engine::pi) {
            start = now.scaled;
            float rest = 1 - std::clamp(pars.decay, 0.0f, 1.0f);
            distance *= rest;
            turn *= rest;
            left--;
        }
        co_await NextFrame();
    }
    std::erase(own->states, state);
    // Other shakes of this camera may still run; only the last one gives its view back.
    if (own->states.empty()) {
        shaking = false;
        ResetState(*own);
        allCameraShakesCompleted.Raise();
    }
    // StopRoutines ends a shake before this line, so a cancelled one doesn't call back.
    if (callback) callback();
}

// ---- all shakes of a camera together --------------------------------------------------------------------------------

void CameraShake::Average(Shaken& one) {
    // Needs at least one state, for this division and for front() below; the calling routine still
    // has its own in the list.
    float part = 1 / float(one.states.size());
    Vec3 offset;
    Vec2 gui;
    // Starts from all zeros, not from the identity, which would pull the average towards no turn.
    Quaternion sum{0, 0, 0, 0};
    for (auto& state : one.states) {
        offset += state->shakePosition * part;
        gui += state->guiShakePosition * part;
        auto [x, y, z, w] = state->shakeRotation;
        // For the first state the dot is 0, so it is added negated, and the next is lined up with
        // that.
        float side = Dot(sum, state->shakeRotation) > 0 ? 1.0f : -1.0f;  // both signs are the same turn
        sum = {sum.x + side * x, sum.y + side * y, sum.z + side * z, sum.w + side * w};
    }
    float length = std::sqrt(Dot(sum, sum));
    one.offset = offset;
    // Turns that cancel out leave a sum too short to normalise; the first state then stands for
    // all.
    one.rotation = length > 0.0001f ? Quaternion{sum.x / length, sum.y / length, sum.z / length, sum.w / length}
                                    : one.states.front()->shakeRotation;
    shakeRect.x = gui.x;
    shakeRect.y = gui.y;
}

/// The picture turns and moves behind the camera's own view, where z comes towards the eye.
void CameraShake::Show(const Shaken& one) {
    if (!one.camera) return;
    auto [x, y, z, w] = one.rotation;
    // This is a pose for the camera, so the picture's turn is inverted as well as mirrored in z.
    // Together that leaves x and y as they are and negates z.
    Quaternion back{x, y, -z, w};
    auto& place = one.camera->object().Place();
    auto axis = [&](Vec3 v) { return place.Direction(back * v); };
    one.camera->viewFrom = engine::Affine{axis({1, 0, 0}), axis({0, 1, 0}), axis({0, 0, 1}),
                                          place.Point(back * Vec3{one.offset.x, one.offset.y, -one.offset.z})};
}

void CameraShake::ResetState(Shaken& one) {
    one.states.clear();
    if (one.camera) one.camera->viewFrom.reset();
    shakeRect = {};
}

// ---- its end before its time ----------------------------------------------------------------------------------------

void CameraShake::CancelShake() {
    if (auto shaker = instance()) shaker->DoCancelShake();
}
void CameraShake::CancelShake(float time) {
    if (auto shaker = instance()) shaker->DoCancelShake(time);
}
bool CameraShake::isShaking() {
    auto shaker = instance();
    return shaker && shaker->shaking;
}
bool CameraShake::isCancelling() {
    auto shaker = instance();
    return shaker && shaker->cancelling;
}

void CameraShake::DoCancelShake() {
    if (shaking && !cancelling) GiveBack();
}
void CameraShake::GiveBack() {
    // The stopped routines can't clear these flags themselves.
    shaking = cancelling = false;
    StopRoutines();
    for (auto& one : shaken) ResetState(*one);
}

void CameraShake::DoCancelShake(float time) {
    if (!shaking || cancelling) return;
    // Must come before Start, or it would stop the fade as well.
    StopRoutines();
    Start(DoResetState(time));
}

Routine CameraShake::DoResetState(float time) {
    cancelling = true;
    std::vector<Shaken> before;
    for (auto& one : shaken) {
        // The fade scales this copy, as scaling the live values would shrink them over and over.
        // The emptied states later show who has begun to shake meanwhile.
        before.push_back(*one);
        one->states.clear();
    }
    auto gui = shakeRect;
    for (float t = 0; t < time; t += now.delta) {
        float rest = 1 - engine::Fraction(t, time);
        shakeRect.x = gui.x * rest;
        shakeRect.y = gui.y * rest;
        // The indices still match, as DoShake adds new cameras at the end.
        for (std::size_t i = 0; i < before.size(); i++) {
            shaken[i]->offset = before[i].offset * rest;
            shaken[i]->rotation = engine::Slerp(Quaternion(), before[i].rotation, rest);
            Show(*shaken[i]);
        }
        co_await NextFrame();
    }
    shaking = cancelling = false;
    for (auto& one : shaken)
        if (one->states.empty())
            ResetState(*one);
        else
            shaking = true;  // by somebody who came meanwhile
}

// ---- the cameras ----------------------------------------------------------------------------------------------------

void CameraShake::OnEnable() {
    // Holds a Ref because the component may be gone by the time this is called.
    engine::world.AfterHooks([self = Ref<CameraShake>(*this)] {  // the cameras may come on after it
        if (!self || !self->cameras.empty()) return;
        auto camera = self->object().Get<engine::Camera>();
        if (!camera) camera = engine::Camera::Main();
        if (camera) return self->cameras.push_back(camera);
        engine::LogError("Camera Shake: No cameras assigned in the inspector!", self);
    });
}

/// The cameras may have moved since.
void CameraShake::OnLateUpdate() {
    // During a fade the states are empty, though the shrinking offset still has to be shown.
    for (auto& one : shaken)
        if (!one->states.empty() || cancelling) Show(*one);
}

void CameraShake::OnDisable() { GiveBack(); }

}  // namespace QvTool
