#pragma once
#include "animation/curves.h"
#include "engine/animation/path_tween.h"

namespace QvTool {

/// The shared easing curves in the order in which path tweens count them; with `linear` the speed is even.
BOOST_DEFINE_ENUM_CLASS(PathEase, Popup, QuadEaseOut, QuadEaseIn, QuadEaseInOut, QuadEaseOutIn, ExpoEaseOut, ExpoEaseIn,
                        ExpoEaseInOut, ExpoEaseOutIn, CubicEaseOut, CubicEaseIn, CubicEaseInOut, CubicEaseOutIn,
                        QuartEaseOut, QuartEaseIn, QuartEaseInOut, QuartEaseOutIn, QuintEaseOut, QuintEaseIn,
                        QuintEaseInOut, QuintEaseOutIn, linear, CircEaseOut, CircEaseIn, CircEaseInOut, CircEaseOutIn,
                        SineEaseOut, SineEaseIn, SineEaseInOut, SineEaseOutIn, ElasticEaseOut, ElasticEaseIn,
                        ElasticEaseInOut, ElasticEaseOutIn, BounceEaseOut, BounceEaseIn, BounceEaseInOut,
                        BounceEaseOutIn)
static_assert(int(PathEase::linear) == 21);
std::optional<engine::Curve> CurveOf(PathEase);

/// Plays a path tween on its own object, with settings from the scene. It hears of every path tween of that object,
/// whoever began it.
class PathTweenPlayer : public Component {
public:
    bool playOnStart = true;
    PathEase easyType = PathEase::linear;
    float time = 1, delay = 0;
    engine::PathLoop loopType = engine::PathLoop::none;
    Event<> onStarted, onCompleted;

    virtual void Play() = 0;
    virtual void Stop() { engine::PathTween::Stop(object(), TweenTypeName()); }
    virtual std::string TweenTypeName() const {
        return {};
    }  ///< What Stop ends; empty: every path tween of the object.
    virtual engine::PathTweenArgs GetHashtable() const;
    void OnStarted() { onStarted.Raise(); }
    void OnCompleted() { onCompleted.Raise(); }
    void OnFirstFrame() override {
        if (playOnStart) Play();
    }
    DESCRIBE(PathTweenPlayer, (Component),
             (playOnStart, easyType, time, delay, loopType, onStarted, onCompleted, Play, Stop, OnStarted, OnCompleted))
};

template<class T>
class PathTween_Base : public PathTweenPlayer {
public:
    T value{};
    DESCRIBE(PathTween_Base, (PathTweenPlayer), (value))
};

struct PathTweenPunchPos {
    engine::Vec3 amount;
    bool isLookTarget = false;  ///< It turns to something meanwhile.
    Ref<Object> looktarget;     ///< None: to a point.
    engine::Vec3 lookPostion;
    float looktime = 0;  ///< Seconds until it has turned there.
    DESCRIBE(PathTweenPunchPos, (), (amount, isLookTarget, looktarget, lookPostion, looktime))
};

/// A thing that is hit, and swings back to where it was: a bell, a bush, a door that is locked.
///     {"QvTool.PathTween_PunchRot": {"playOnStart": false, "value": [0, 0, 20]}}
class PathTween_PunchPos : public PathTween_Base<PathTweenPunchPos> {
public:
    void Play() override;
    std::string TweenTypeName() const override { return "punch"; }
    DESCRIBE(PathTween_PunchPos, (PathTween_Base<PathTweenPunchPos>), ())
};
class PathTween_PunchRot : public PathTween_Base<engine::Vec3> {
public:
    void Play() override;
    DESCRIBE(PathTween_PunchRot, (PathTween_Base<engine::Vec3>), ())
};
class PathTween_PunchScale : public PathTween_Base<engine::Vec3> {
public:
    void Play() override;
    std::string TweenTypeName() const override { return "punch"; }
    DESCRIBE(PathTween_PunchScale, (PathTween_Base<engine::Vec3>), ())
};

}  // namespace QvTool

/// Starts nothing itself: it tells of the path tweens that others begin on its object, and stops them.
class QvPathTweenBehaviour : public QvTool::PathTweenPlayer {
public:
    enum class PathTweenType { value, color, audio, move, scale, rotate, shake, punch, look, stab };
    BOOST_DESCRIBE_NESTED_ENUM(PathTweenType, value, color, audio, move, scale, rotate, shake, punch, look, stab)
    PathTweenType pathTweenType = PathTweenType::move;  ///< This and the method only note what the others do.
    std::string method;

    void Play() override {}
    DESCRIBE(QvPathTweenBehaviour, (PathTweenPlayer), (pathTweenType, method))
};
