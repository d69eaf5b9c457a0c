#pragma once
#include <string>
#include <vector>

#include "engine/object/object.h"

/// Things that keep to other things, or take the place of one of them.
namespace QvTool {

/// Stays where another object is, in every frame.
///     {"QvTool.QvFollowPos": {"follower": "Boat", "keepOffset": true}}
class QvFollowPos : public Component {
public:
    bool isQvObj = false;      ///< The object is found by its registered name, in the first frame.
    Ref<Object> follower;      ///< The one that is followed.
    bool fitRotation = false;  ///< Turns as it does, too.
    std::string qvObjName = "qvFindObj";
    bool setChild = false;        ///< Becomes its child instead.
    bool keepOffset = false;      ///< Stays as far away from it as it stands at first.
    bool useFixedUpdate = false;  ///< Follows after everybody's frame hooks.
    engine::Vec3 offset;

    Ref<Object> target() const { return follower; }
    void SetTarget(Ref<Object>);  ///< And is there at once.
    void SetOffser(engine::Vec3 value) { offset = value; }
    void FadeToOffset(engine::Vec3 to, float time);
    void FindTarget();
    void Follow();

    void OnEnable() override;
    void OnFirstFrame() override { FindTarget(); }
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    bool isMarkFind = false;  // the target was looked up, and the offset measured
    DESCRIBE(QvFollowPos, (Component),
             (isQvObj, follower, fitRotation, qvObjName, setChild, keepOffset, useFixedUpdate, offset, SetTarget,
              SetOffser, FadeToOffset, Follow))
};

/// Stands in one of several places, by chance.
///     {"QvTool.RandomFollowTransform": {"targets": ["Under the bench", "Behind the jar"]}}
class RandomFollowTransform : public Component {
public:
    Ref<Object> follower;  ///< What is placed; by default its own object.
    std::vector<Ref<Object>> targets;
    bool randomOnStart = true;          ///< In its first frame,
    bool randomOnEnalbe = false;        ///< or whenever it is switched on.
    bool setPos = true, setRot = true;  ///< What it takes over from its place.
    bool setLocalScale = false;

    void Set(Ref<Object> place);
    Ref<Object> AddToArray();  ///< Adds a place where it stands now.
    virtual void Begin();      ///< Chooses anew.
    virtual void SetTo(int index);

    void SetUpDefaults() override { follower = object(); }
    void OnEnable() override;
    void OnFirstFrame() override;
    DESCRIBE(RandomFollowTransform, (Component),
             (follower, targets, randomOnStart, randomOnEnalbe, setPos, setRot, setLocalScale, Begin, Set, SetTo))
};

}  // namespace QvTool
