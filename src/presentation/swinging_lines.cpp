/*
 * Bends lines and chains of objects so that they trail and swing. Each point is smoothed towards a
 * place next to the one before it, which has already moved in this frame, so motion passes from
 * the root outwards. Tentacle hangs on one object, TentacleFixedPoints between two, and
 * SwingingTail moves real objects, for which Tail2D_Setting can make the bones and draw the line.
 * The points are laid out first and keep their position and velocity from frame to frame.
 */
#include "presentation/swinging_lines.h"

#include <fmt/format.h>

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"

using engine::now, engine::Quaternion, engine::SmoothDamp, engine::Vec3;

static Quaternion TurnBy(float degrees) { return Quaternion::FromAngles({0, 0, degrees}); }
// Depends on the scaled clock alone, so everything with the same speed swings in phase. A speed of
// 1.3 takes about 4.8 s for a full swing to and fro.
static float Swing(float speed, float degrees) { return degrees * float(std::sin(now.scaled * speed)); }

namespace QvTool {

// ---- hanging on one thing -------------------------------------------------------------------------------------------

/// Begins at rest: from anywhere else it would whip across the scene.
void Tentacle::OnFirstFrame() {
    lineRenderer = object().Get<engine::Line>();
    // At least one point, because UpdateSegmentPoses writes to the first without asking.
    length = std::max(length, 1);
    segmentPoses.clear();
    for (int i = 0; i < length; i++) segmentPoses.push_back(object().Position() + GeneratePosition * float(i));
    segmentV.assign(std::size_t(length), {});
    InitAngle();
}

void Tentacle::InitAngle() {
    auto way = GeneratePosition.xy();
    // A direction with no length in the plane would divide by zero, so its angle counts as 0.
    // OnUpdate adds this angle and wiggleRot takes it off again, which leaves the swing alone as
    // the turn.
    wiggleStartAngle = Dot(way, way) < 1e-15f ? 0 : engine::Degrees(std::acos(way.x / Length(way)));
}

void Tentacle::OnUpdate() {
    // Must be set before UpdateSegmentPoses, which gets its direction from curAngel through
    // wiggleRot.
    curAngel = wiggleStartAngle + (isWiggle ? Swing(wiggleSpeed, wiggleMagnitude) : 0);
    UpdateSegmentPoses(isStatic);
    if (lineRenderer) lineRenderer->points = segmentPoses;
}

void Tentacle::UpdateSegmentPoses(bool allAlike) {
    auto root = segmentPoses[0] = object().Position();
    dir = wiggleRot() * GeneratePosition;
    // With keepEnd the loop stops short of the last point, which is then placed without lag or
    // swing. With a single point that one is also the root, and the loop doesn't run.
    auto last = segmentPoses.size() - 1, end = keepEnd ? last : last + 1;
    for (std::size_t i = 1; i < end; i++) {
        // With smoothSpeed 0.08 and trailSpeed 60, point 6 lags by 0.08 + 6 / 60 = 0.18 s.
        float lag = smoothSpeed + (allAlike ? 0 : float(i) / trailSpeed);
        segmentPoses[i] = SmoothDamp(segmentPoses[i], segmentPoses[i - 1] + dir, segmentV[i], lag, now.delta);
    }
    if (keepEnd) segmentPoses[last] = root + GeneratePosition * float(last);
}

// Fills segmentPoses only; the line shows them after the next OnUpdate, which smooths on from
// here.
void Tentacle::UpdateStatic() {
    for (std::size_t i = 0; i < segmentPoses.size(); i++)
        segmentPoses[i] = object().ToScene(GeneratePosition * float(i));
}

// ---- along a chain of objects ---------------------------------------------------------------------------------------

void SwingingTail::OnFirstFrame() {
    // An empty list must not reach SetBones: it would clear a chain that code has already handed
    // over.
    if (!bones.empty()) SetBones(bones);
}

void SwingingTail::SetBones(const std::vector<Ref<Object>>& chain) {
    segments.clear();
    auto before = object().Position();
    for (auto& bone : chain) {
        // A missing bone is left out without moving before along, so the next offset spans the
        // gap.
        if (!bone) continue;
        auto at = bone->Position();
        segments.push_back({bone, object().DirectionToLocal(at - before), at, {}});
        before = at;
    }
    // Detached only after all have been measured, so every offset comes from the chain as it
    // stood.
    if (!detachBones) return;
    for (auto& one : segments) one.bone->SetParent(nullptr);
}

const std::vector<SwingingTail::Segment>& SwingingTail::Segments() {
    // Whoever asks first in a frame makes the chain swing; later callers get the same result.
    // Asked before the object has moved, it would fix the old place for the whole frame.
    if (std::exchange(swungIn, now.frame) != now.frame) Swing();
    return segments;
}

/// The wave runs outwards, and grows on its way.
void SwingingTail::Swing() {
    auto before = object().Position();
    for (std::size_t i = 0; i < segments.size(); i++) {
        auto& one = segments[i];
        // Part is 0 for the first bone, which therefore neither swings nor lags. With 7 bones and
        // a range of 14 the last has 6/7: it swings by 12 degrees and runs about 3.4 radians
        // behind.
        float part = float(i) / float(segments.size());
        float angle = float(std::sin(now.scaled * wavingSpeed - part * 4)) * wavingRange * part;
        auto target = before + Quaternion::FromAngles(wavingAxis * angle) * object().DirectionToScene(one.offset);
        one.position = SmoothDamp(one.position, target, one.velocity, i == 0 ? 0 : smoothTime, now.delta);
        if (axis2D == 3) one.position.z = target.z;
        // Set from the root outwards: where one bone is the parent of the next, setting it later
        // would drag the next off its place.
        if (one.bone) one.bone->SetPosition(one.position);
        before = one.position;
    }
}

// Detached bones no longer hang below this object, so they have to be destroyed by hand.
void SwingingTail::OnDestroy() {
    if (!detachBones) return;
    for (auto& one : segments)
        if (one.bone) engine::world.Destroy(*one.bone);
}

void Tail2D_Setting::SetUpDefaults() {
    Line = object().GetOrAdd<engine::Line>();
    TailWithSettings = object().GetOrAdd<SwingingTail>();
    TailWithSettings->wavingAxis = {0, 0, 1};
    TailWithSettings->axis2D = 3;
}

void Tail2D_Setting::OnFirstFrame() {
    if (!TailWithSettings) TailWithSettings = object().GetOrAdd<SwingingTail>();
    if (SegmentsCount <= 0) return;
    std::vector<Ref<Object>> bones;
    auto* above = &object();
    for (int i = 0; i < SegmentsCount; i++) {
        above = &engine::world.NewObject(fmt::format("Tail-LineRednerer-Segment[{}]", i), above);
        // The first bone sits on the object itself. With a step of [-0.1, -0.2] the seventh lies
        // at [-0.6, -1.2] in the object's own directions.
        above->SetPosition(object().Position() + object().DirectionToScene(GeneratePosition * float(i)));
        bones.push_back(*above);
    }
    // Has to come before SetBones, which reads it to decide whether to detach.
    TailWithSettings->detachBones = DetachForOptimization;
    TailWithSettings->SetBones(bones);
    TailWithSettings->SetEnabled(true);
}

void Tail2D_Setting::OnLateUpdate() {
    if (!Line || !TailWithSettings) return;
    Line->points.clear();
    for (auto& one : TailWithSettings->Segments()) Line->points.push_back(one.position);
}

}  // namespace QvTool

// ---- between two things ---------------------------------------------------------------------------------------------

void TentacleFixedPoints::OnFirstFrame() { Start(LayOut()); }

Routine TentacleFixedPoints::LayOut() {
    lineRenderer = object().Get<engine::Line>();
    // Two at least, so that the first and last points are different ones.
    length = std::max(length, 2);
    segmentPoses.assign(std::size_t(length), {});
    segmentV = segmentPoses;
    co_await Seconds(delay);
    segmentPoses.front() = targetDir->Position();
    for (std::size_t i = 1; i + 1 < segmentPoses.size(); i++) segmentPoses[i] = segmentPoses[i - 1] + Step();
    segmentPoses.back() = targetEnd->Position();
    // Set last: OnUpdate keeps off the points until the delay is over and they are laid out.
    isInit = true;
}

// Reads both ends anew on each call, so the spacing follows at once when they move apart.
Vec3 TentacleFixedPoints::Step() const {
    return wiggleDir->LocalRotation() * ((targetEnd->Position() - targetDir->Position()) / float(length));
}

void TentacleFixedPoints::OnUpdate() {
    if (!isInit) return;
    // Turned first, because Step reads this rotation for every inner point below.
    wiggleDir->SetLocalRotation(TurnBy(Swing(wiggleSpeed, wiggleMagnitude)));
    segmentPoses.front() = targetDir->Position();
    for (std::size_t i = 1; i + 1 < segmentPoses.size(); i++)
        segmentPoses[i] = SmoothDamp(segmentPoses[i], segmentPoses[i - 1] + Step(), segmentV[i],
                                     smoothSpeed + float(i) / trailSpeed, now.delta);
    segmentPoses.back() = targetEnd->Position();
    if (lineRenderer) lineRenderer->points = segmentPoses;
}

REGISTER(QvTool::Tentacle)
REGISTER(QvTool::SwingingTail)
REGISTER(QvTool::Tail2D_Setting)
REGISTER(TentacleFixedPoints)
