// Scene state machines send things on their way: to a place, along an arc, round and round a pond.
#include "animation/bezier.h"
#include "animation/motion_path.h"
#include "animation/punches.h"
#include "engine/data/random.h"
#include "engine/object/world.h"
#include "fsm_actions/choices.h"
#include "fsm_actions/component_actions.h"
#include "fsm_actions/fades.h"

using engine::Array, engine::EventField, engine::Field, engine::PathAxis, engine::PathLoop, engine::PathTween,
    engine::PathTweenArgs, engine::StateAction, engine::Target, engine::Vec3;

static std::vector<Vec3> PointsIn(const Array& list) {
    std::vector<Vec3> points;
    for (auto& entry : list)
        if (auto* point = std::any_cast<Vec3>(&entry)) points.push_back(*point);
    return points;
}

namespace QvTool::Actions {

// ---- straight on, and in an arc
// -----------------------------------------------------------------------------------------

/// On a thing that an action moves: tells the action how far it has come.
class PathTweenRelay : public Component {
public:
    int number = 0;  ///< Other moves of the same thing have relays of their own.
    bool loops = false;
    std::function<void()> onStart, onPass;

    void PathTweenBegan(int which) {
        if (which == number) onStart();
    }
    void PathTweenPassed(int which) {
        if (which != number) return;
        auto tell = onPass;
        if (!loops) engine::world.Destroy(*this);
        tell();
    }
    DESCRIBE(PathTweenRelay, (Component), (PathTweenBegan, PathTweenPassed))
};
REGISTER(QvTool::Actions::PathTweenRelay)

/// Base of actions that move things by a path tween.
class PathTweenAction : public StateAction {
public:
    Field<float> time = 1, delay = 0;
    Field<float> speed;  ///< In a second. Where it is set, it decides about the time.
    Space space = Space::World;
    PathEase easeType = PathEase::linear;
    PathLoop loopType = PathLoop::none;
    EventField startEvent, finishEvent;  ///< A loop comes to an end with each pass.
    Field<bool> realTime = false;
    Field<bool> stopOnExit = true;  ///< Unset means yes, too.
    Field<bool> loopDontFinish = false;

    /// One frame after the first thing: by then all have arrived, and leaving the state stops none of them short.
    void Update() override {
        if (!std::exchange(hasPassed, false) || (loopType != PathLoop::none && loopDontFinish)) return;
        Finish();
        Send(finishEvent);
    }
    void Exit() override {
        hasPassed = false;
        auto things = std::exchange(moved, {});
        if (!stopOnExit.IsNone() && !stopOnExit) return;
        for (auto& one : things)
            if (one) PathTween::Stop(*one, "move");
        if (relay) engine::world.Destroy(*relay);
    }

protected:
    PathTweenArgs Args() const {
        PathTweenArgs args{.delay = delay,
                           .easetype = CurveOf(easeType),
                           .looptype = loopType,
                           .ignoretimescale = realTime,
                           .islocal = space == Space::Self};
        if (!speed.IsNone())
            args.speed = speed;
        else if (!time.IsNone())
            args.time = time;
        return args;
    }

    /// Of several things, the first one reports.
    void Move(Object& thing, PathTweenArgs args, void (*how)(Object&, PathTweenArgs) = PathTween::MoveTo) {
        if (moved.empty()) Listen(thing, args);
        moved.push_back(thing);
        how(thing, std::move(args));
    }

    /// The place that is asked for: that of an object, if there is one, and so far away from it.
    Vec3 Goal(const Object& thing, const Field<Ref<Object>>& place, const Field<Vec3>& offset) const {
        auto target = place.Get();
        if (!target) return offset;
        auto* home = space == Space::Self ? thing.Parent() : nullptr;
        return offset.Get() + (home ? home->ToLocal(target->Position()) : target->Position());
    }

private:
    void Listen(Object& thing, PathTweenArgs& args) {
        static int lastNumber = 0;
        relay = thing.Add<PathTweenRelay>();
        relay->number = ++lastNumber;
        relay->loops = loopType != PathLoop::none;
        relay->onStart = WhileEntered([this] { Send(startEvent); });
        relay->onPass = WhileEntered([this] { hasPassed = true; });
        args.onstart = "PathTweenBegan";
        args.oncomplete = "PathTweenPassed";
        args.onstartparams = args.oncompleteparams = relay->number;
    }
    std::vector<Ref<Object>> moved;
    Ref<PathTweenRelay> relay;
    bool hasPassed = false;
    DESCRIBE(PathTweenAction, (StateAction),
             (time, delay, speed, space, easeType, loopType, startEvent, finishEvent, realTime, stopOnExit,
              loopDontFinish))
};

/// To a place, or along points around the machine's object:
///     {"QvTool.Actions.PathTweenMoveTo_Simple": {"gameObject": "Boat", "transformPosition": "Landing", "time": 3}}
class PathTweenMoveTo_Simple : public PathTweenAction {
public:
    Target gameObject;
    Field<Ref<Object>> transformPosition;
    Field<Vec3> vectorPosition;  ///< So far away from `transformPosition`, or the place itself.
    Field<Array> vectors;        ///< At least two points; they decide.

    void Enter() override {
        auto thing = gameObject.Get(*this);
        if (!thing) return;
        auto args = Args();
        auto points = PointsIn(vectors);
        for (auto& point : points) point += Owner().Position();
        if (points.size() < 2)
            args.position = Goal(*thing, transformPosition, vectorPosition);
        else
            args.path = points;
        Move(*thing, std::move(args));
    }
    DESCRIBE(PathTweenMoveTo_Simple, (PathTweenAction), (gameObject, transformPosition, vectorPosition, vectors))
};
REGISTER(QvTool::Actions::PathTweenMoveTo_Simple)

// ---- along a way
// ------------------------------------------------------------------------------------------------------

/// Brings its object to the start of a path and then along it, at an even speed.
class PathTweenMoveToMotionPathMono : public Component {
public:
    Ref<MotionPath> path;              ///< None: it has arrived at the start.
    Ref<Object> ground;                ///< Of a path with a place of its own.
    Ref<FollowRotMotionPath> heading;  ///< Turns something as the path leads.
    float speed = 0;
    bool realTime = false;
    std::function<void()> onArrival;

    void SetOff(Vec3 start) {
        PathTween::MoveTo(
            object(),
            {.position = start, .speed = speed, .ignoretimescale = realTime, .oncomplete = "PathTweenMoveOnComplete"});
    }
    void PathTweenMoveOnComplete() { path ? void(isBeginToUpdate = true) : Arrive(); }
    void OnUpdate() override {
        if (!isBeginToUpdate || !path) return;
        uv += speed / path->length() * (realTime ? engine::now.unscaledDelta : engine::now.delta);
        if (path->looping()) uv = std::fmod(uv < 0 ? uv + 1 : uv, 1.0f);
        object().SetPosition(path->PointOnNormalizedPath(uv));
        if (heading) heading->Follow(uv, speed > 0);
        if (uv > 1) Arrive();
    }
    void OnDestroy() override {
        if (path) engine::world.Destroy(*path);
        if (heading) engine::world.Destroy(*heading);
        if (ground) engine::world.Destroy(*ground);
    }

private:
    void Arrive() {
        auto tell = std::exchange(onArrival, {});
        engine::world.Destroy(*this);
        if (tell) tell();
    }
    float uv = 0;
    bool isBeginToUpdate = false;
    DESCRIBE(PathTweenMoveToMotionPathMono, (Component), (PathTweenMoveOnComplete))
};
REGISTER(QvTool::Actions::PathTweenMoveToMotionPathMono)

/// Sends a thing to the start of a path around the machine's object, and along it. A path whose last point lies on its
/// first is a round without an end.
///     {"QvTool.Actions.PathTweenMoveToMotionPath": {"gameObject": "Swallow", "rotTarget": "Swallow", "speed": 5,
///       "vectors": "$flight"}}
class PathTweenMoveToMotionPath : public StateAction {
public:
    Target gameObject;
    Field<float> speed;                    ///< In a second. Below 0 it goes round the other way.
    Field<int> samples = 10;               ///< Between two points: how even the speed is.
    Field<Array> vectors;                  ///< In the space of the machine's object.
    Field<Ref<Object>> transformPosition;  ///< Where there is no path, it goes only there.
    bool looping = false;                  ///< Whether the path is a round; it finds that out itself.
    Field<Ref<Object>> rotTarget;          ///< What turns as the path leads: its right side, or else its z axis.
    Field<bool> is2d = true;
    Field<float> angelWithRight = 0;  ///< Degrees to add, for a picture that does not look to the right.
    Field<bool> realTime = false, stopOnExit = true;
    EventField finishEvent;

    void Enter() override {
        auto thing = gameObject.Get(*this);
        if (!thing) return Finish();
        mono = thing->Add<PathTweenMoveToMotionPathMono>();
        mono->speed = speed;
        mono->realTime = realTime;
        mono->onArrival = WhileEntered([this] {
            Send(finishEvent);
            Finish();
        });
        auto target = transformPosition.Get();
        auto start = target ? target->Position() : Vec3();
        if (auto points = PointsIn(vectors); points.size() > 1) {
            mono->path = Path(points);
            start = mono->path->PointOnNormalizedPath(0);
            if (auto turned = rotTarget.Get()) mono->heading = Heading(*turned);
        }
        if (speed == 0 || (speed < 0 && !looping))
            engine::LogError("Fsm" + Owner().name + " 移动参数传入的speed 为0，永远不会结束，请桃检测", *mono);
        mono->SetOff(start);
    }
    void Update() override {
        if (!mono) Finish();
    }
    void Exit() override {
        if (!mono || !(stopOnExit.IsNone() || stopOnExit)) return;
        PathTween::Stop(mono->object(), "move");
        engine::world.Destroy(*mono);
    }

private:
    Ref<MotionPath> Path(std::vector<Vec3> points) {
        if (Owner().IsWithin(mono->object())) {  // the path must not go along with it
            for (auto& point : points) point = Owner().ToScene(point);
            mono->ground = engine::world.NewObject("Way");
        }
        auto& path = (mono->ground ? *mono->ground : Owner()).Add<MotionPath>();
        path.controlPoints = std::move(points);
        path.samples = samples;
        path.Rebuild();
        looping = path.looping();
        return path;
    }
    Ref<FollowRotMotionPath> Heading(Object& turned) const {
        auto& heading = turned.Add<FollowRotMotionPath>();
        heading.motionPath = mono->path;
        heading.is2d = is2d;
        heading.angelWithRight = angelWithRight;
        return heading;
    }
    Ref<PathTweenMoveToMotionPathMono> mono;
    DESCRIBE(PathTweenMoveToMotionPath, (StateAction),
             (gameObject, speed, samples, vectors, transformPosition, looping, rotTarget, is2d, angelWithRight,
              realTime, stopOnExit, finishEvent))
};
REGISTER(QvTool::Actions::PathTweenMoveToMotionPath)

// ---- several followers of one path
// ----------------------------------------------------------------------------------------

using Followers = FollowMotionPathCtrller;
static float Place(const Followers& followers) { return followers.CurUv(); }
static void SetPlace(Followers& followers, const float& uv) { followers.SetUv(uv); }

using MoveToFollowMotionPathCtrller = FadeOf<Followers, float, Place, SetPlace>;

/// So many rounds further, below 0 back.
class MoveAddFollowMotionPathCtrller : public MoveToFollowMotionPathCtrller {
public:
    bool moveNormalize = false;  ///< And on to the end of that round.

private:
    void OnScriptEnter() override {
        MoveToFollowMotionPathCtrller::OnScriptEnter();
        overrideToValue = fromValue + toValue;
        if (moveNormalize) overrideToValue += (toValue > 0 ? 1.0f : 0.0f) - Followers::NormalizeUv(overrideToValue);
    }
    float ToValue() override { return overrideToValue; }
    float overrideToValue = 0;
    DESCRIBE(MoveAddFollowMotionPathCtrller, (MoveToFollowMotionPathCtrller), (moveNormalize))
};

/// On and on, until the state is left.
class MoveLoopFollowMotionPathCtrller : public PM_SetComponent<Followers> {
public:
    Field<float> speed;  ///< Rounds a second.
    void Update() override {
        if (script) script->SetUv(script->CurUv() + speed * Delta(false));
    }

private:
    void OnScriptEnter() override {}
    bool FinishedOnEnter() const override { return speed == 0; }
    DESCRIBE(MoveLoopFollowMotionPathCtrller, (PM_SetComponent<Followers>), (speed))
};

REGISTER(QvTool::Actions::MoveToFollowMotionPathCtrller)
REGISTER(QvTool::Actions::MoveAddFollowMotionPathCtrller)
REGISTER(QvTool::Actions::MoveLoopFollowMotionPathCtrller)

}  // namespace QvTool::Actions

using QvTool::Actions::PathTweenAction;

/// In an arc that is never quite the same: a leaf, a thing that jumps out of a pond.
class PathTweenMoveBezierTo : public PathTweenAction {
public:
    Target gameObject;
    Field<std::string> id;  ///< For those who want to stop it by a name.
    Field<Ref<Object>> transformPosition;
    Field<Vec3> vectorPosition;
    Field<int> pointCount = 5;
    Field<int> directionIndex =
        0;  ///< 0: it leaves towards the side from which it came. 1: up. Others: a straight line.
    Field<bool> orientToPath = true;
    Field<Ref<Object>> lookAtObject;  ///< What it turns to meanwhile,
    Field<Vec3> lookAtVector;         ///< so far away from it, or that place.
    Field<float> lookTime;
    PathAxis axis = PathAxis::none;

    void Enter() override {
        auto thing = gameObject.Get(*this);
        if (!thing) return;
        auto args = Args();
        auto target = transformPosition.Get();
        auto from = thing->Position(), to = target ? target->Position() : vectorPosition.Get();
        args.path = Zuv::Extensions::BezierUtils::GetBeizerList(from, Bend(from, to), to, pointCount);
        args.name = id.Get();
        args.axis = axis;
        if (!orientToPath.IsNone()) args.orienttopath = orientToPath;
        auto seen = lookAtObject.Get();
        if (seen || !lookAtVector.IsNone()) {
            args.looktarget = lookAtVector.Get() + (seen ? seen->Position() : Vec3());
            args.looktime = lookTime;
        }
        Move(*thing, std::move(args));
    }

private:
    Vec3 Bend(Vec3 from, Vec3 to) const {
        using engine::random;
        auto eitherWay = [](float far) { return random.Range(0, 100) >= 50 ? -far : far; };
        Vec3 bend{from.xy(), 0};
        if (directionIndex == 0) {
            bend.x += from.x >= to.x ? random.Range(0.3f, 1.5f) : random.Range(-1.5f, -0.3f);
            bend.y += eitherWay(random.Range(0.5f, 1.5f));
        } else if (directionIndex == 1) {
            bend.x += eitherWay(random.Range(0.3f, 1.0f));
            bend.y += random.Range(0.5f, 1.0f);
        }
        return bend;
    }
    DESCRIBE(PathTweenMoveBezierTo, (PathTweenAction),
             (gameObject, id, transformPosition, vectorPosition, pointCount, directionIndex, orientToPath, lookAtObject,
              lookAtVector, lookTime, axis))
};
REGISTER(PathTweenMoveBezierTo)

namespace GameActions {

/// All things of a list that are there, by the same distance.
class PathTweenArrayMoveBy : public PathTweenAction {
public:
    Field<Array> moveTargets;
    Field<Vec3> vector;

    void Enter() override {
        auto args = Args();
        args.amount = vector;
        for (auto& thing : engine::EachOf<Object>(moveTargets))
            if (thing && thing->ActiveInScene()) Move(*thing, args, PathTween::MoveBy);
    }
    DESCRIBE(PathTweenArrayMoveBy, (PathTweenAction), (moveTargets, vector))
};
REGISTER(GameActions::PathTweenArrayMoveBy)

}  // namespace GameActions
