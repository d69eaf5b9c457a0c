#pragma once
#include "engine/maths/smooth_path.h"
#include "engine/object/object.h"

namespace QvTool {

using engine::Curve, engine::Vec3;

/// A smooth way through a scene, for a bird, a boat, a chain of lanterns. Those who follow it keep an even speed.
///     {"QvTool.MotionPath": {"controlPoints": [[-4, 0], [0, 2], [4, 0], [-4, 0]]}}
/// A place on it is a fraction of its length, from 0 to 1.
class MotionPath : public Component {
public:
    int samples = 10;                 ///< Between two points, 2 to 100: how even the speed is.
    std::vector<Vec3> controlPoints;  ///< In its object's own space. The last one on the first: a round.

    void Rebuild();  ///< After the points have changed.
    float length() const { return engine::PathLength(controlPoints); }
    Vec3 centerPoint() const;
    bool looping() const { return isLooping; }

    // In the scene. `u` counts the points instead of the length: half of it is the middle point.
    float NormalizedUV(float uv) const { return uvLUT.Evaluate(uv); }
    Vec3 PointOnPath(float u) const;
    Vec3 PointOnNormalizedPath(float uv) const { return PointOnPath(NormalizedUV(uv)); }
    Vec3 NormalOnPath(float u) const;  ///< The direction in which one travels there.
    Vec3 NormalOnNormalizedPath(float uv) const { return NormalOnPath(NormalizedUV(uv)); }

    void Init();
    void OnFirstFrame() override { Init(); }

    /// For those who keep tables of their own: from the fraction of the length to `u`, from there to the direction.
    static void RebuildPath(Curve& uvLUT, Curve& xLUT, Curve& yLUT, Curve& zLUT, int samples,
                            const std::vector<Vec3>& controlPoints, bool& looping);

private:
    bool isLooping = false;
    Curve uvLUT, xLUT, yLUT, zLUT;
    DESCRIBE(MotionPath, (Component), (samples, controlPoints, Rebuild))
};

/// Moves its object along a path at an even speed, in the physics steps.
class FollowMotionPath : public Component {
public:
    Ref<MotionPath> motionPath;
    float startPosition = 0;
    float speed = 0;             ///< In units of the path's own space a second.
    bool loop = false;           ///< False: it rests at the end.
    float uv = 0;                ///< Where it is.
    bool useFixedUpdate = true;  ///< False: it stands still, and moves by Follow only.

    void Follow(float place);
    void Follow() { Follow(startPosition); }
    void OnFirstFrame() override;
    void OnPhysics() override;
    DESCRIBE(FollowMotionPath, (Component),
             (motionPath, startPosition, speed, loop, uv, useFixedUpdate, (void(float))Follow, (void())Follow))
};

/// Keeps several objects on one path, at fixed distances, and moves them together whenever `curUv` changes: by a clip,
/// by a machine, or by SetUv.
class FollowMotionPathCtrller : public Component {
public:
    struct Follower {
        Ref<Object> target;
        float startUv = 0;  ///< How far it is behind `curUv`.

        Vec3 Position() const { return target->Position(); }
        void SetPath(const MotionPath&, float disUv);
        DESCRIBE(Follower, (), (target, startUv))
    };
    Ref<MotionPath> motionPath;
    std::vector<Follower> follower;
    float preUv = 0, curUv = 0;

    float CurUv() const { return curUv; }
    float RealUv() const { return NormalizeUv(curUv); }
    void SetUv(float uv);
    void CalcStartUv();  ///< Brings each follower to the nearest place on the path, which it keeps from then on.
    static float NormalizeUv(float uv);  ///< Without whole rounds: -0.25 is 0.75.

    void OnFirstFrame() override { preUv = curUv; }
    void OnUpdate() override {
        if (curUv != preUv) SetUv(curUv);
    }
    DESCRIBE(FollowMotionPathCtrller, (Component), (motionPath, follower, curUv, SetUv, CalcStartUv))
};

/// Turns its object to where a path leads.
class FollowRotMotionPath : public Component {
public:
    Ref<MotionPath> motionPath;
    bool is2d = true;          ///< Its right side leads the way. False: its z axis.
    float angelWithRight = 0;  ///< Degrees to add, for a picture that does not look to the right.

    void Follow(float uv, bool dirIsForward);
    DESCRIBE(FollowRotMotionPath, (Component), (motionPath, is2d, angelWithRight, Follow))
};

}  // namespace QvTool
