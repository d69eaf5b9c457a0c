#pragma once
#include "animation/way_path.h"
#include "engine/render/camera.h"

namespace QvTool {

template<class Set>
class WayAnimatorOf;

/// Leads travellers along the way on its object.
template<class Set>
class WayControllerOf : public Component {
public:
    using WayAnimator = WayAnimatorOf<Set>;
    Ref<WayBezierOf<Set>> _bezier;  ///< None: that of its own object.
    float pathTime = 10;            ///< Seconds from one end to the other.
    std::vector<Ref<WayAnimator>> anims;

    Ref<WayBezierOf<Set>> bezier();
    float pathSpeed() { return bezier()->storedTotalArcLength() / pathTime; }
    void SetPathSpeed(float speed) { pathTime = bezier()->storedTotalArcLength() / std::max(speed, 1e-6f); }
    float RecalculatePercentage(float percentage);  ///< The place on the way, for an even speed and the points' eases.
    void Login(Ref<WayAnimator>);
    void Logout(Ref<WayAnimator>);

    void OnUpdate() override;
    DESCRIBE(WayControllerOf, (Component), (_bezier, pathTime))
};

/// Travels ways, one after the other.
///     {"QvTool.WayAnimator": {"wayList": ["Road"], "AnimFinished": [{"on": "Farmer", "call": "Unload"}]}}
template<class Set>
class WayAnimatorOf : public Component {
public:
    using WayController = WayControllerOf<Set>;
    using AnimationEvent = Event<>;
    using AnimationPointReachedWithNumberEvent = Event<int>;
    enum class modes { once, loop, reverse, reverseLoop, pingPong };
    BOOST_DESCRIBE_NESTED_ENUM(modes, once, loop, reverse, reverseLoop, pingPong)

    bool playOnStart = true;  ///< On each way that it enters.
    modes mode{};
    bool normalised = true;   ///< At an even speed. False: the same time for each part between two points.
    Ref<engine::Camera> cam;  ///< Its own; it takes the field of view from the way.
    std::vector<Ref<WayController>> wayList;
    int curIndex = 0;             ///< The next of them.
    float pingPongDirection = 1;  ///< Or -1.
    bool playing = false;
    int atPointNumber = 0;
    float _percentage = 0, usePercentage = 0;  ///< Of the time, and of the way.

    AnimationEvent AnimStarted, AnimPaused, AnimStopped, AnimFinished, AnimLooped, AnimPingPong, AnimPointReached;
    AnimationPointReachedWithNumberEvent AnimPointReachedWithNumber;

    void SetParms(std::vector<Ref<WayController>> ways, modes);
    void SetParms(Ref<WayController> way, modes m) { SetParms(std::vector{way}, m); }
    void Play();
    void Pause();
    void Stop();  ///< It stands where it is, but begins anew.
    void Reverse();
    void Seek(float place);
    void SetToCurrent() { UpdateAnimation(); }

    Ref<WayController> curWay() const { return mCWay; }
    void SetCurWay(Ref<WayController>);
    Ref<WayBezierOf<Set>> bezier() const { return mCWay ? mCWay->bezier() : nullptr; }
    bool isReversed() const;

    void Init(int reversedIndex);
    void UpdateEvent(float pathTime);
    void OnFirstFrame() override;

private:
    void UpdateAnimationTime(float pathTime);
    void UpdateAnimation();
    void UpdatePointReached();
    void Reach(int pointNumber, AnimationEvent& then);
    void Turn(WayBezierOf<Set>&);
    void LookAlong(Vec3 direction);
    Quaternion Guarded(Quaternion);
    void Halt();

    AnimationEvent& EndOfWay();
    void LoginoutRecursion();
    void LogoutRecursion();

    Ref<WayController> mCWay;
    std::uint64_t steppedIn = 0;      // the frame
    AnimationEvent* heard = nullptr;  // takes it to the next way
    int listener = 0;
    Quaternion lastRotation;
    int overRotate = 0;  // for how many frames the way has wanted a sudden turn
    DESCRIBE(WayAnimatorOf, (Component),
             (playOnStart, mode, normalised, wayList, curIndex, pingPongDirection, AnimStarted, AnimPaused, AnimStopped,
              AnimFinished, AnimLooped, AnimPingPong, AnimPointReached, AnimPointReachedWithNumber, Play, Pause, Stop,
              Reverse, Seek, SetToCurrent))
};

using WayController = WayControllerOf<struct QvSet>;
using WayAnimator = WayAnimatorOf<struct QvSet>;

}  // namespace QvTool

namespace ZqTool {
using WayController = QvTool::WayControllerOf<struct ZqSet>;
using WayAnimator = QvTool::WayAnimatorOf<struct ZqSet>;
}  // namespace ZqTool
