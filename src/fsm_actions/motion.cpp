// Scene state machines move things by themselves: ahead, somewhere near, in an arc around a point.
#include "engine/data/random.h"
#include "fsm_actions/component_actions.h"
#include "fsm_actions/timed_actions.h"

using engine::EventField, engine::Field, engine::Target, engine::Vec3;

namespace QvTool::Actions {

/// A point within a distance of 1.
static Vec3 Anywhere(bool isFlat) { return isFlat ? Vec3(engine::random.InDisc()) : engine::random.InBall(); }

/// Which of two things or places is further along an axis.
class ComparePosition : public engine::AtOnce {
public:
    enum class CompareType { X, Y, Z };
    BOOST_DESCRIBE_NESTED_ENUM(CompareType, X, Y, Z)
    Field<Ref<Object>> obj1;
    Field<Vec3> vector1;  ///< Where there is no object.
    Field<Ref<Object>> obj2;
    Field<Vec3> vector2;
    CompareType compareType = CompareType::X;
    EventField equal, lessThan, greaterThan;

private:
    void Do() override {
        float a = Value(obj1, vector1), b = Value(obj2, vector2);
        Send(a == b ? equal : a < b ? lessThan : greaterThan);
    }
    float Value(const Field<Ref<Object>>& object, const Field<Vec3>& place) const {
        auto thing = object.Get();
        auto at = thing ? thing->Position() : place.Get();
        return compareType == CompareType::X ? at.x : compareType == CompareType::Y ? at.y : at.z;
    }
    DESCRIBE(ComparePosition, (AtOnce), (obj1, vector1, obj2, vector2, compareType, equal, lessThan, greaterThan))
};

/// Drives a thing along one of its own axes, until twice its `moveTime` after the entry.
class MoveForward : public StateAction {
public:
    enum class Dir { Up, Right, Forward };
    BOOST_DESCRIBE_NESTED_ENUM(Dir, Up, Right, Forward)
    Target gameObject;
    Field<float> moveDelay = 0, moveTime = 2;
    Field<float> moveSpeed = 10;  ///< Units a second.
    Dir forwardDir = Dir::Up;
    bool dirReverse = false;
    Field<bool> realTime = false;
    void Enter() override {
        elapsed = 0;
        goTarget = gameObject.Get(*this);
        if (!goTarget || moveTime <= 0) Finish();
    }
    void Update() override {
        elapsed += Delta(realTime);
        if (elapsed < moveDelay) return;
        if (!goTarget || elapsed >= 2 * moveTime) return Finish();
        auto way = forwardDir == Dir::Up ? Vec3(0, 1) : forwardDir == Dir::Right ? Vec3(1, 0) : Vec3(0, 0, 1);
        auto ahead = goTarget->Rotation() * (dirReverse ? -way : way);
        goTarget->SetPosition(goTarget->Position() + ahead * (moveSpeed * Delta(realTime)));
    }

private:
    Ref<Object> goTarget;
    float elapsed = 0;
    DESCRIBE(MoveForward, (StateAction), (gameObject, moveDelay, moveTime, moveSpeed, forwardDir, dirReverse, realTime))
};

/// Puts a thing somewhere near a place, or near another thing.
class SetPosition_RandomOffset : public engine::AtOnce {
public:
    Target gameObject;
    bool use2D = true;
    Field<float> radius = 10;
    Field<Ref<Object>> transformPosition;
    bool isLocalPos = true;  ///< `vector` counts from the parent.
    Field<Vec3> vector;

private:
    void Do() override {
        auto thing = gameObject.Get(*this);
        if (!thing) return;
        auto near = transformPosition.Get();
        near || !isLocalPos ? thing->SetPosition(near ? near->Position() : vector.Get())
                            : thing->SetLocalPosition(vector);
        thing->SetPosition(thing->Position() + Anywhere(use2D) * radius);
    }
    DESCRIBE(SetPosition_RandomOffset, (AtOnce), (gameObject, use2D, radius, transformPosition, isLocalPos, vector))
};

REGISTER(QvTool::Actions::ComparePosition)
REGISTER(QvTool::Actions::MoveForward)
REGISTER(QvTool::Actions::SetPosition_RandomOffset)

// ---- arcs
// -------------------------------------------------------------------------------------------------------------

/// Base of those that swing a thing around a point. The value that is eased is the part of the arc.
class ArcAction : public FadeToFloat<Object> {
public:
    Field<Vec3> toVec3;  ///< The goal, where there is no object.
    ArcAction() { toValue = 1.0f; }

protected:
    void SetOff(Ref<Object> thing, const Ref<Object>& goal) {
        script = thing;
        if (!thing) return;
        FromWorld = thing->Position();
        ToWorld = goal ? goal->Position() : toVec3.Get();
    }
    void SetValue(const float& part) override {
        auto fraction = std::clamp(part, 0.0f, 1.0f);
        script->SetPosition(OffserReal + engine::Slerp(FromWorld - OffserReal, ToWorld - OffserReal, fraction));
    }
    Vec3 FromWorld, ToWorld, OffserReal;
    DESCRIBE(ArcAction, (FadeToFloat<Object>), (toVec3))
};

class SlerpPosition : public ArcAction {
public:
    Target target;
    Field<Ref<Object>> toPos;
    bool useLocal = true;
    Vec3 localOffser;  ///< The middle, as the machine's object sees it,
    Vec3 worldOffser;  ///< or else in the scene.

private:
    void OnScriptEnter() override {
        SetOff(target.Get(*this), toPos);
        OffserReal = useLocal ? Owner().ToScene(localOffser) : worldOffser;
    }
    DESCRIBE(SlerpPosition, (ArcAction), (target, toPos, useLocal, localOffser, worldOffser))
};

/// Around another point each time.
class SlerpPosition_RandomOffset : public ArcAction {
public:
    enum class CenterType { MoveParent, Center, ToTarget, WorldPos };
    BOOST_DESCRIBE_NESTED_ENUM(CenterType, MoveParent, Center, ToTarget, WorldPos)
    Target moveParent;
    Field<Ref<Object>> toTarget;
    CenterType centerType = CenterType::Center;  ///< Near the thing, its goal, or half way between them.
    Field<Vec3> worldCenterPosOffset;
    float radius = 1;
    bool use2D = true;

private:
    void OnScriptEnter() override {
        SetOff(moveParent.Get(*this), toTarget);
        OffserReal = Middle() + worldCenterPosOffset.Get() + Anywhere(use2D) * radius;
    }
    Vec3 Middle() const {
        auto goal = toTarget.Get();
        if (centerType == CenterType::MoveParent && script) return FromWorld;
        if (centerType == CenterType::ToTarget && goal) return ToWorld;
        if (centerType == CenterType::Center && script && goal) return (FromWorld + ToWorld) / 2;
        return {};
    }
    DESCRIBE(SlerpPosition_RandomOffset, (ArcAction),
             (moveParent, toTarget, centerType, worldCenterPosOffset, radius, use2D))
};

REGISTER(QvTool::Actions::SlerpPosition)
REGISTER(QvTool::Actions::SlerpPosition_RandomOffset)

}  // namespace QvTool::Actions
