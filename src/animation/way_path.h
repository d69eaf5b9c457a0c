#pragma once
#include "engine/maths/colour.h"
#include "engine/maths/curve.h"
#include "engine/object/object.h"

namespace QvTool {

using engine::Curve, engine::Quaternion, engine::Vec3;

template<class Set>
class WayBezierOf;

/// A point of a drawn way, on a child of the way's object.
template<class Set>
class WayPointOf : public Component {
public:
    enum class animationEase { flat, easein, easeout, easeinout };
    BOOST_DESCRIBE_NESTED_ENUM(animationEase, flat, easein, easeout, easeinout)
    enum class DELAY_MODES { none, timed, indefinite };
    BOOST_DESCRIBE_NESTED_ENUM(DELAY_MODES, none, timed, indefinite)

    Vec3 controlPoint;  ///< Where the way leaves to, and mirrored where it comes from; in the way's own space.
    Ref<WayBezierOf<Set>> bezier;
    animationEase _ease{};    ///< How a traveller takes the part of the way that begins here.
    float mFov = 0;           ///< Of a camera that travels here. 0: the main camera's.
    DELAY_MODES delayMode{};  ///< Whether a traveller stops here: for a time, or until somebody calls its Play.
    float delayTime = 0;
    float _tilt = 0;  ///< How far a traveller that follows the way leans here, in degrees.
    Vec3 storedPosition;
    float directionLineLength = 1;    ///< For authors only.
    bool useLongestRotation = false;  ///< For authors only.

    Vec3 worldControlPoint() const;
    Vec3 reverseWorldControlPoint() const;
    void SetWorldControlPoint(Vec3);
    void SetReverseWorldControlPoint(Vec3);
    float FOV();
    void SetFOV(float degrees) { mFov = degrees; }
    const Curve& curve() const { return _curve; }
    animationEase ease() const { return _ease; }
    void SetEase(animationEase);
    float tilt() const { return _tilt; }
    void SetTilt(float degrees);  ///< Kept between -180 and 180.

    void SetAnimationCurve();
    void CheckPosition();

    void SetUpDefaults() override { bezier = object().template GetAbove<WayBezierOf<Set>>(); }
    void OnEnable() override { SetAnimationCurve(); }
    void OnUpdate() override { CheckPosition(); }
    void OnDestroy() override;

private:
    Curve _curve;
    DESCRIBE(WayPointOf, (Component),
             (controlPoint, bezier, _ease, _curve, mFov, delayMode, delayTime, _tilt, storedPosition,
              directionLineLength, useLongestRotation))
};

/// Places and turns between given ones.
struct WayMaths {
    static Vec3 CalculateBezierPoint(float t, Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3);
    static float CalculateHermite(float val) { return val * val * (3 - 2 * val); }

    /// From p to q, with a before p and b after q.
    static Quaternion CalculateCubicRotation(Quaternion p, Quaternion a, Quaternion b, Quaternion q, float t);
    static Quaternion SquadTangent(Quaternion before, Quaternion center, Quaternion after);
    static Quaternion lnDif(Quaternion a, Quaternion b) { return log(a.Inverse() * b); }
    static Quaternion exp(Quaternion);
    static Quaternion log(Quaternion);
    static Quaternion Slerp(Quaternion p, Quaternion q, float t);  ///< Not the shorter way, but from p to just that q.
    static Quaternion Nlerp(Quaternion p, Quaternion q, float t);
    static Quaternion Normalize(Quaternion);
    static Quaternion GetQuatConjugate(Quaternion q) { return q.Inverse(); }
};

/// A way that a scene author draws by points, for a cart, a boat or a camera. WayController lets others travel it.
///     {"name": "Road", "parts": ["QvTool.WayBezier", "QvTool.WayController"], "children": [
///      {"name": "Yard", "parts": ["QvTool.WayPoint"]},
///      {"name": "Gate", "at": [4, 0], "parts": [{"QvTool.WayPoint": {"delayMode": "timed", "delayTime": 2}}]},
///      {"name": "Mill", "at": [8, 1], "parts": ["QvTool.WayPoint"]}]}
/// A place on it is a number from 0, the first point, to 1, the end; each part between two points counts the same.
template<class Set>
class WayBezierOf : public Component, public WayMaths {
public:
    using WayPoint = WayPointOf<Set>;
    /// How a traveller turns: as the points are turned; its z axis towards a target, along the way, or back along it.
    enum class viewmodes { usercontrolled, target, followpath, reverseFollowpath };
    BOOST_DESCRIBE_NESTED_ENUM(viewmodes, usercontrolled, target, followpath, reverseFollowpath)

    viewmodes mode{};
    Ref<Object> target;
    bool loop = false;                          ///< One more part leads from the last point to the first.
    std::vector<Ref<WayPoint>> _controlPoints;  ///< Unless told, all of its children, in their order.
    int storedArcLengthArraySize = 750;         ///< How finely the length is measured.
    engine::Colour lineColour;                  ///< For authors only.

    int numberOfControlPoints() const { return int(_controlPoints.size()); }
    int numberOfCurves() const { return loop ? numberOfControlPoints() : std::max(numberOfControlPoints() - 1, 0); }
    const std::vector<Ref<WayPoint>>& controlPoints() const { return _controlPoints; }
    float storedTotalArcLength() { return Lengths().empty() ? 0 : Lengths().back(); }

    Vec3 GetPathPosition(float t) const;
    Quaternion GetPathRotation(float t) const;
    float GetPathFOV(float t) const;
    float GetPathTilt(float t) const;
    int GetPointNumber(float t) const;
    float GetNormalisedT(float t);  ///< The place at which that part of the length lies behind a traveller.
    float GetPathPercentageAtPoint(Ref<WayPoint> point) const;
    Ref<WayPoint> GetPoint(int index) const;
    const std::vector<Ref<WayPoint>>& GetPoints() const { return _controlPoints; }
    void DeletePoint(Ref<WayPoint> point, bool destroy);

    void RecalculateStoredValues();             ///< Measures the length anew.
    void MarkChanged() { isMeasured = false; }  ///< It is measured anew when somebody asks next.

    void SetUpDefaults() override { _controlPoints = object().template GetAllInChildren<WayPoint>(); }
    void OnEnable() override { MarkChanged(); }

private:
    struct Part;
    Part At(float t) const;
    const std::vector<float>& Lengths();
    float Between(float t, float (*value)(WayPoint&)) const;

    std::vector<float> lengths;  // entry k belongs to the place k / size
    bool isMeasured = false;
    // For authors only, as their tools have measured it.
    float _storedTotalArcLength = 0;
    std::vector<float> _storedArcLengths, _storedArcLengthsFull;
    DESCRIBE(WayBezierOf, (Component),
             (mode, target, lineColour, loop, _controlPoints, _storedTotalArcLength, _storedArcLengths,
              _storedArcLengthsFull, storedArcLengthArraySize, RecalculateStoredValues))
};

using WayPoint = WayPointOf<struct QvSet>;
using WayBezier = WayBezierOf<struct QvSet>;

}  // namespace QvTool

/// The same again, for ways of their own: a way and its points, controllers and travellers all come from one set.
namespace ZqTool {
using WayPoint = QvTool::WayPointOf<struct ZqSet>;
using WayBezier = QvTool::WayBezierOf<struct ZqSet>;
}  // namespace ZqTool
