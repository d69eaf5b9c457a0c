#pragma once
#include "engine/render/line.h"

namespace QvTool {

/// A vine, a tendril, a ribbon: a line that hangs on its object and trails behind whatever moves it. Its points are
/// some way apart, and each follows the one before it.
///     {"engine.Line": {"width": 0.06}},
///     {"QvTool.Tentacle": {"length": 8, "GeneratePosition": [0.02, -0.15], "smoothSpeed": 0.08, "trailSpeed": 60,
///                          "isWiggle": true, "wiggleSpeed": 1.3, "wiggleMagnitude": 9}}
class Tentacle : public Component {
public:
    Ref<engine::Line> lineRenderer;  ///< Always its own.
    int length = 0;                  ///< Points.
    float smoothSpeed = 0;           ///< Seconds by which each of them lags.
    std::vector<engine::Vec3> segmentPoses, segmentV;
    bool keepEnd = false;                        ///< Its last point stays where it is at rest.
    engine::Vec3 GeneratePosition{0.2f, 0.2f};   ///< From one point to the next, at rest.
    bool isStatic = false;                       ///< All points lag alike.
    float trailSpeed = 0;                        ///< Otherwise those further out lag more: the less, the higher it is.
    bool isWiggle = false;                       ///< Swings by itself.
    float wiggleSpeed = 0, wiggleMagnitude = 0;  ///< Radians in a second; degrees to either side.
    float wiggleStartAngle = 0, curAngel = 0;
    engine::Vec3 dir;

    float TargetDist() const { return Length(GeneratePosition); }
    engine::Quaternion wiggleRot() const { return engine::Quaternion::FromAngles({0, 0, curAngel - wiggleStartAngle}); }
    void InitAngle();
    void UpdateSegmentPoses(bool isStatic);
    void UpdateStatic();  ///< At rest, turned and scaled with its object.

    void OnFirstFrame() override;
    void OnUpdate() override;
    DESCRIBE(Tentacle, (Component),
             (length, smoothSpeed, keepEnd, GeneratePosition, isStatic, trailSpeed, isWiggle, wiggleSpeed,
              wiggleMagnitude, InitAngle, UpdateStatic))
};

/// Lags and swings along a chain of objects, from its own object outwards: the tail of a kite, of a cat. What hangs on
/// one of them swings along.
///     {"QvTool.SwingingTail": {"bones": ["Upper leaf", "Lower leaf", "Gourd"], "wavingRange": 6}}
class SwingingTail : public Component {
public:
    std::vector<Ref<Object>> bones;  ///< Those that the scene has. Others come from code.
    engine::Vec3 wavingAxis{0, 0, 1};
    int axis2D = 0;  ///< 3: its points stay at their own depth.
    bool detachBones = false;
    float wavingSpeed = 3, wavingRange = 14;  ///< Radians in a second; degrees to either side.
    float smoothTime = 0.05f;                 ///< Seconds by which each bone lags behind the one before it.

    struct Segment {
        Ref<Object> bone;
        engine::Vec3 offset;  ///< From the one before it at rest, as its object sees it.
        engine::Vec3 position, velocity;
    };
    const std::vector<Segment>& Segments();          ///< As they lie in this frame; for late hooks.
    void SetBones(const std::vector<Ref<Object>>&);  ///< As they lie now is how they rest.

    void OnFirstFrame() override;
    void OnLateUpdate() override { Segments(); }
    void OnDestroy() override;

private:
    void Swing();
    std::vector<Segment> segments;
    std::uint64_t swungIn = 0;  // a frame
    DESCRIBE(SwingingTail, (Component), (bones, wavingAxis, axis2D, detachBones, wavingSpeed, wavingRange, smoothTime))
};

/// Draws such a tail as a line, and makes its bones; with a count of 0 it takes those that the tail has.
///     {"engine.Line": {"width": 0.05}},
///     {"QvTool.Tail2D_Setting": {"GeneratePosition": [-0.1, -0.2], "SegmentsCount": 7}}
class Tail2D_Setting : public Component {
public:
    Ref<engine::Line> Line;
    Ref<SwingingTail> TailWithSettings;
    engine::Vec2 GeneratePosition{0.2f, 0.2f};  ///< From one bone to the next, as its object sees it.
    int SegmentsCount = 5;
    bool DetachForOptimization = false;  ///< The bones stand at the top of the scene: nobody moves them twice.

    void SetUpDefaults() override;
    void OnFirstFrame() override;
    void OnLateUpdate() override;
    DESCRIBE(Tail2D_Setting, (Component),
             (Line, TailWithSettings, GeneratePosition, SegmentsCount, DetachForOptimization))
};

}  // namespace QvTool

/// A line that hangs between two things and swings: a rope, a kite's string.
///     {"TentacleFixedPoints": {"length": 12, "targetDir": "Hand", "targetEnd": "Kite", "wiggleDir": "Sway",
///                              "smoothSpeed": 0.05, "trailSpeed": 90, "wiggleSpeed": 1.1, "wiggleMagnitude": 6}}
class TentacleFixedPoints : public Component {
public:
    float delay = 0.1f;  ///< Seconds until it is there: both ends have found their places by then.
    int length = 0;
    Ref<engine::Line> lineRenderer;  ///< Always its own.
    std::vector<engine::Vec3> segmentPoses;
    float smoothSpeed = 0;
    std::vector<engine::Vec3> segmentV;
    Ref<Object> targetDir, targetEnd;  ///< Where it begins and where it ends.
    float trailSpeed = 0, wiggleSpeed = 0, wiggleMagnitude = 0;
    Ref<Object> wiggleDir;  ///< An object of its own, which it turns.
    bool isInit = false;

    void OnFirstFrame() override;
    void OnUpdate() override;

private:
    Routine LayOut();
    engine::Vec3 Step() const;
    DESCRIBE(TentacleFixedPoints, (Component),
             (delay, length, smoothSpeed, targetDir, targetEnd, trailSpeed, wiggleSpeed, wiggleMagnitude, wiggleDir))
};
