/*
 * Builds lookup tables for a path through control points and moves or turns objects along it.
 * Rebuild fills the tables, one from the fraction of the length to u and three from u to the
 * direction, so it must run before anyone asks for a place. The followers pass a fraction of the
 * length and get back scene positions or directions.
 */
#include "animation/motion_path.h"

#include "engine/names/register.h"
#include "tool_core/extensions.h"

namespace QvTool {

// ---- the way --------------------------------------------------------------------------------------------------------

void MotionPath::Init() {
    // A path needs two points; with fewer it becomes a straight line of length 10 along z. Rebuild
    // alone does not do this.
    if (controlPoints.size() < 2) controlPoints = {{0, 0, -5}, {0, 0, 5}};
    Rebuild();
}
void MotionPath::Rebuild() { RebuildPath(uvLUT, xLUT, yLUT, zLUT, samples, controlPoints, isLooping); }

void MotionPath::RebuildPath(Curve& uvLUT, Curve& xLUT, Curve& yLUT, Curve& zLUT, int samples,
                             const std::vector<Vec3>& controlPoints, bool& looping) {
    uvLUT = engine::EvenPace(controlPoints, samples);
    // Emptied first, since the keys are added one by one.
    xLUT = yLUT = zLUT = {};
    auto add = [&](float u, Vec3 direction) {
        xLUT.AddKey(u, direction.x);
        yLUT.AddKey(u, direction.y);
        zLUT.AddKey(u, direction.z);
    };
    // Four points with 10 samples give 30 steps, and so direction keys at 1/30 to 29/30.
    int steps = (int(controlPoints.size()) - 1) * std::max(samples, 2);
    Vec3 previous = engine::PointOnPath(controlPoints, 0), direction;
    for (int i = 1; i <= steps; i++) {
        float u = float(i) / float(steps);
        auto point = engine::PointOnPath(controlPoints, u);
        direction = Normalised(point - previous);
        previous = point;
        if (i < steps) add(u, direction);
    }
    // A single point would be its own front and back, hence the test of the size.
    looping = controlPoints.size() > 1 && Near(controlPoints.front(), controlPoints.back());
    // Both ends get the direction of the last step, so that a follower does not jerk where the
    // round closes.
    if (looping) add(0, direction), add(1, direction);
    for (auto* curve : {&xLUT, &yLUT, &zLUT}) engine::Smooth(*curve);
}

Vec3 MotionPath::centerPoint() const {
    Vec3 sum;
    for (auto& point : controlPoints) sum += point;
    // The mean of the points in the path's own space, not in the scene. A round counts its shared
    // point twice.
    return controlPoints.empty() ? sum : sum / float(controlPoints.size());
}

Vec3 MotionPath::PointOnPath(float u) const { return object().ToScene(engine::PointOnPath(controlPoints, u)); }
Vec3 MotionPath::NormalOnPath(float u) const {
    return object().DirectionToScene({xLUT.Evaluate(u), yLUT.Evaluate(u), zLUT.Evaluate(u)});
}

// ---- those who follow it --------------------------------------------------------------------------------------------

void FollowMotionPath::Follow(float place) { object().SetPosition(motionPath->PointOnNormalizedPath(place)); }

void FollowMotionPath::OnFirstFrame() {
    uv = startPosition;
    if (!motionPath) SetEnabled(false);
}

void FollowMotionPath::OnPhysics() {
    if (!useFixedUpdate || !motionPath) return;
    // Speed becomes a fraction of the length: 2 on a path of 8 adds 0.25 a second. Without length
    // there is nothing to divide by.
    if (float length = motionPath->length(); length > 0) uv += speed / length * engine::now.delta;
    if (loop)
        uv = std::fmod(uv < 0 ? uv + 1 : uv, 1.0f);
    else if (uv > 1)
        SetEnabled(false);
    Follow(uv);
}

void FollowMotionPathCtrller::Follower::SetPath(const MotionPath& path, float disUv) {
    // A follower 0.2 behind a value of 0.1 gets -0.1, which is 0.9 on the path.
    if (target) target->SetPosition(path.PointOnNormalizedPath(NormalizeUv(disUv - startUv)));
}

void FollowMotionPathCtrller::SetUv(float uv) {
    // Setting preUv too keeps OnUpdate from moving them all a second time.
    preUv = curUv = uv;
    for (auto& one : follower) one.SetPath(*motionPath, uv);
}

float FollowMotionPathCtrller::NormalizeUv(float uv) {
    float rest = std::fmod(std::abs(uv), 1.0f);
    // Whole numbers differ by sign: 1 gives 0, but -1 gives 1.
    return uv < 0 ? 1 - rest : rest;
}

/// Each search begins with the place of the one before, so that on a crossing of the path they stay together.
void FollowMotionPathCtrller::CalcStartUv() {
    auto place = motionPath->PointOnNormalizedPath(0);
    float at = 0;
    for (auto& [target, startUv] : follower) {
        if (!target) continue;
        auto from = target->Position();
        for (int percent = 1; percent <= 100; percent++) {
            auto point = motionPath->PointOnNormalizedPath(float(percent) / 100);
            // Compares with the best place so far, and on a tie keeps the earlier one.
            if (Distance(from, point) >= Distance(from, place)) continue;
            place = point;
            at = float(percent) / 100;
        }
        target->SetPosition(place);
        // Counted for a curUv of 0: a nearest place at 0.75 gives 0.25, and 0 - 0.25 leads back to
        // 0.75.
        startUv = 1 - at;
    }
}

void FollowRotMotionPath::Follow(float uv, bool dirIsForward) {
    if (!motionPath) return;
    auto direction = motionPath->NormalOnNormalizedPath(uv);
    if (!is2d) return object().SetRotation(engine::Quaternion::LookTowards(dirIsForward ? direction : -direction));
    bool isMirrored = object().Scale().x < 0;
    // A mirrored picture already faces the other way, so going backwards and being mirrored cancel
    // out; just one of them needs the half turn.
    float turn = dirIsForward == isMirrored ? 180 : 0;
    object().SetAngles({0, 0, QvExtension::GetDirectionAngle(direction.xy()) + angelWithRight + turn});
}

REGISTER(QvTool::MotionPath)
REGISTER(QvTool::FollowMotionPath)
REGISTER(QvTool::FollowMotionPathCtrller)
REGISTER(QvTool::FollowRotMotionPath)

}  // namespace QvTool
