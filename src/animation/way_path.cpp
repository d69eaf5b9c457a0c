/*
 * Works out where a way made of points runs, how it turns and how long it is. A place from 0 to 1
 * goes through At, which finds the two points around it, and the maths at the end blends their
 * positions and turns. Lengths are measured when first asked for and kept until MarkChanged, which
 * a moved or deleted point brings about. GetNormalisedT uses them to turn a part of the length
 * into a place.
 */
#include "animation/way_path.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/render/camera.h"

namespace QvTool {

// ---- points ---------------------------------------------------------------------------------------------------------

template<class Set>
Vec3 WayPointOf<Set>::worldControlPoint() const {
    return object().Position() + (bezier ? bezier->object().Rotation() * controlPoint : controlPoint);
}
template<class Set>
Vec3 WayPointOf<Set>::reverseWorldControlPoint() const {
    // Mirrored through the point, so that the way passes it without a kink: a point at 4 with its
    // control at 5 gives 3.
    return object().Position() * 2 - worldControlPoint();
}
template<class Set>
void WayPointOf<Set>::SetWorldControlPoint(Vec3 place) {
    auto away = place - object().Position();
    controlPoint = bezier ? bezier->object().Rotation().Inverse() * away : away;
}
template<class Set>
void WayPointOf<Set>::SetReverseWorldControlPoint(Vec3 place) {
    SetWorldControlPoint(object().Position() * 2 - place);
}

template<class Set>
float WayPointOf<Set>::FOV() {
    // 0 stands for unset: the main camera's value is copied at the first question and stays,
    // whatever that camera does later.
    if (auto camera = engine::Camera::Main(); camera && mFov == 0) mFov = camera->fieldOfView;
    return mFov;
}
template<class Set>
void WayPointOf<Set>::SetTilt(float degrees) {
    if (degrees < -180) degrees += 360;
    _tilt = degrees > 180 ? degrees - 360 : degrees;
}

template<class Set>
void WayPointOf<Set>::SetEase(animationEase changed) {
    _ease = changed;
    SetAnimationCurve();
}
template<class Set>
void WayPointOf<Set>::SetAnimationCurve() {
    bool both = _ease == animationEase::easeinout;
    float first = both || _ease == animationEase::easein ? 0 : 1;
    float last = both || _ease == animationEase::easeout ? 0 : 1;
    _curve = Curve({{0, 0, first, first}, {1, 1, last, last}});
}

template<class Set>
void WayPointOf<Set>::CheckPosition() {
    // The local position is compared, so moving the whole way measures nothing anew, only a point
    // that moves within it.
    if (Near(object().LocalPosition(), storedPosition)) return;
    storedPosition = object().LocalPosition();
    if (bezier) bezier->MarkChanged();
}
template<class Set>
void WayPointOf<Set>::OnDestroy() {
    if (bezier) bezier->DeletePoint(*this, false);
}

// ---- places on the way ----------------------------------------------------------------------------------------------

template<class Set>
struct WayBezierOf<Set>::Part {
    int number;
    WayPoint &from, &to;
    float t;  // from 0 to 1 between the two
};

// With 4 points and no loop, 0.5 gives 1.5 of 3 parts: number 1, halfway to the next. At 1 the
// number is 3 and both ends are the last point. The way must have a point, as GetPoint's answer is
// followed unasked.
template<class Set>
auto WayBezierOf<Set>::At(float t) const -> Part {
    float way = t * float(numberOfCurves());
    int number = int(std::floor(way));
    return {number, *GetPoint(number), *GetPoint(number + 1), std::clamp(way - float(number), 0.0f, 1.0f)};
}

// A loop wraps by one round. Without one, numbers beyond an end give the end point again, which
// then serves GetPathRotation as the neighbour. Null only when there are no points.
template<class Set>
auto WayBezierOf<Set>::GetPoint(int index) const -> Ref<WayPoint> {
    int count = numberOfControlPoints();
    if (loop && index >= count) index -= count;
    if (loop && index < 0) index += count;
    return count ? _controlPoints[std::size_t(std::clamp(index, 0, count - 1))] : nullptr;
}

template<class Set>
Vec3 WayBezierOf<Set>::GetPathPosition(float t) const {
    auto part = At(t);
    return CalculateBezierPoint(part.t, part.from.object().Position(), part.from.worldControlPoint(),
                                part.to.reverseWorldControlPoint(), part.to.object().Position());
}
template<class Set>
Quaternion WayBezierOf<Set>::GetPathRotation(float t) const {
    auto part = At(t);
    auto turn = [&](int next) { return GetPoint(part.number + next)->object().Rotation(); };
    return Normalize(CalculateCubicRotation(turn(0), turn(-1), turn(2), turn(1), part.t));
}

template<class Set>
float WayBezierOf<Set>::Between(float t, float (*value)(WayPoint&)) const {
    auto part = At(t);
    return engine::Lerp(value(part.from), value(part.to), CalculateHermite(part.t));
}
template<class Set>
float WayBezierOf<Set>::GetPathFOV(float t) const {
    return Between(t, [](WayPoint& point) { return point.FOV(); });
}
template<class Set>
float WayBezierOf<Set>::GetPathTilt(float t) const {
    return Between(t, [](WayPoint& point) { return point.tilt(); });
}

// The last point passed. A loop of 4 points has 4 parts, so the place 1 gives 4, which is held at
// 3.
template<class Set>
int WayBezierOf<Set>::GetPointNumber(float t) const {
    return std::clamp(int(std::floor(t * float(numberOfCurves()))), 0, std::max(numberOfControlPoints() - 1, 0));
}
template<class Set>
float WayBezierOf<Set>::GetPathPercentageAtPoint(Ref<WayPoint> point) const {
    auto found = std::ranges::find(_controlPoints, point);
    return float(found == _controlPoints.end() ? -1 : found - _controlPoints.begin()) / float(numberOfCurves());
}

template<class Set>
void WayBezierOf<Set>::DeletePoint(Ref<WayPoint> point, bool destroy) {
    std::erase(_controlPoints, point);
    MarkChanged();
    // Comes after the erasing: the point's own OnDestroy leads back here and then finds nothing to
    // erase.
    if (destroy && point) engine::world.Destroy(point->object());
}

// ---- its length -----------------------------------------------------------------------------------------------------

/// The first stretch is left out, so that the end is never quite reached: WayAnimator tells of the last point itself.
template<class Set>
void WayBezierOf<Set>::RecalculateStoredValues() {
    isMeasured = true;
    if (numberOfControlPoints() < 2) return;
    int size = std::max(storedArcLengthArraySize, 1);
    // With a size of 4, the places 1/4, 2/4, 3/4 and 1 give four entries, the first of them 0.
    lengths = {0};
    auto previous = GetPathPosition(1 / float(size));
    for (int i = 2; i <= size; i++) {
        auto place = GetPathPosition(float(i) / float(size));
        lengths.push_back(lengths.back() + Distance(previous, place));
        previous = place;
    }
}
template<class Set>
const std::vector<float>& WayBezierOf<Set>::Lengths() {
    if (!isMeasured) RecalculateStoredValues();
    return lengths;
}

template<class Set>
float WayBezierOf<Set>::GetNormalisedT(float t) {
    auto& all = Lengths();
    if (all.empty()) return t;
    float wanted = all.back() * std::min(t, 1.0f);
    auto after = std::ranges::lower_bound(all, wanted);
    if (after == all.begin()) return 0;
    auto before = after - 1;
    // lower_bound puts wanted above before and not above after, so the divisor is never 0. For
    // lengths 0, 2, 4, 8 and a t of 0.75, wanted is 6: halfway past entry 2, thus 2.5 / 4 = 0.625.
    return (float(before - all.begin()) + (wanted - *before) / (*after - *before)) / float(all.size());
}

// The template bodies are in this file, so each set has to be instantiated here or its users won't
// link.
template class WayPointOf<struct QvSet>;
template class WayBezierOf<struct QvSet>;
template class WayPointOf<ZqTool::ZqSet>;
template class WayBezierOf<ZqTool::ZqSet>;
REGISTER(QvTool::WayPoint)
REGISTER(QvTool::WayBezier)
REGISTER(ZqTool::WayPoint)
REGISTER(ZqTool::WayBezier)

// ---- maths ----------------------------------------------------------------------------------------------------------

static Quaternion Sum(const Quaternion& a, float partA, const Quaternion& b, float partB) {
    return {a.x * partA + b.x * partB, a.y * partA + b.y * partB, a.z * partA + b.z * partB, a.w * partA + b.w * partB};
}

Vec3 WayMaths::CalculateBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3) {
    float s = 1 - t;
    return p0 * (s * s * s) + p1 * (3 * s * s * t) + p2 * (3 * s * t * t) + p3 * (t * t * t);
}

Quaternion WayMaths::CalculateCubicRotation(Quaternion p, Quaternion a, Quaternion b, Quaternion q, float t) {
    // The last weight is 0 at both ends, where only the turn from p to q counts, and 0.5 in the
    // middle, where the tangents count most.
    return Slerp(Slerp(p, q, t), Slerp(SquadTangent(a, p, q), SquadTangent(p, q, b), t), 2 * t * (1 - t));
}
Quaternion WayMaths::SquadTangent(Quaternion before, Quaternion center, Quaternion after) {
    // Even steps on both sides cancel out and leave center itself. The parts before and after a
    // point get the same tangent there, so the turn goes on smoothly.
    return center * exp(Sum(lnDif(center, before), -0.25f, lnDif(center, after), -0.25f));
}

Quaternion WayMaths::exp(Quaternion q) {
    // For so small an angle sin(angle) / angle is as good as 1, and 0 / 0 is avoided.
    float angle = Length(Vec3(q.x, q.y, q.z)), part = angle < 1e-6f ? 1 : std::sin(angle) / angle;
    return {q.x * part, q.y * part, q.z * part, std::cos(angle)};
}
Quaternion WayMaths::log(Quaternion q) {
    float length = Length(Vec3(q.x, q.y, q.z));
    float part = length < 1e-6f ? 1 : std::acos(std::clamp(q.w, -1.0f, 1.0f)) / length;
    return {q.x * part, q.y * part, q.z * part, 0};
}

Quaternion WayMaths::Slerp(Quaternion p, Quaternion q, float t) {
    float along = Dot(p, q), quarter = engine::pi / 2;
    if (1 + along <= 1e-5f)  // nearly opposite: over one that stands across
        return Sum(p, std::sin((1 - t) * quarter), {-p.y, p.x, -p.w, p.z}, std::sin(t * quarter));
    // Nearly the same turn: sin(angle) would come close to 0 as a divisor below.
    if (1 - along <= 1e-5f) return Nlerp(p, q, t);
    float angle = std::acos(along);
    return Sum(p, std::sin((1 - t) * angle) / std::sin(angle), q, std::sin(t * angle) / std::sin(angle));
}
Quaternion WayMaths::Nlerp(Quaternion p, Quaternion q, float t) { return Sum(p, 1 - t, q, t); }
Quaternion WayMaths::Normalize(Quaternion q) {
    float length = std::sqrt(Dot(q, q));
    return length == 0 ? Quaternion() : Sum(q, 1 / length, q, 0);
}

}  // namespace QvTool
