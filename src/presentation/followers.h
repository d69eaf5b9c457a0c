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

/// Takes something over from another object, in every frame. That one is looked up anew each time; if there is none
/// when the scene begins, this switches itself off.
class QvFollowBase : public Component {
public:
    bool isQvObj = false;  ///< The object is found by its registered name.
    std::string qvObjName = "qvFindObj";
    Ref<Object> followTarget;

    Ref<Object> target();  ///< The last one of that name, also when nobody has the name any more.
    virtual void Follow() = 0;
    void OnFirstFrame() override;
    void OnUpdate() override { Follow(); }

private:
    Ref<Object> mTarget;
    DESCRIBE(QvFollowBase, (Component), (isQvObj, qvObjName, followTarget, Follow))
};

/// Faces the way the other one does, in a flat scene: mirrored or not.
class QvFollowDir2D : public QvFollowBase {
public:
    void Follow() override;
    DESCRIBE(QvFollowDir2D, (QvFollowBase), ())
};

/// Takes the other one along.
class QvFollowMe : public QvFollowBase {
public:
    void Follow() override;
    DESCRIBE(QvFollowMe, (QvFollowBase), ())
};

/// Moves along with it in some directions only, as a shadow on the ground does below a cloud.
///     {"QvTool.QvFollowPosXYZ": {"followTarget": "Cloud", "followY": false}}
class QvFollowPosXYZ : public QvFollowBase {
public:
    bool followX = true, followY = true, followZ = true;
    bool keepOffset = false;  ///< Stays as far away from it as it stands at first.
    engine::Vec3 offset;

    void Follow() override;
    void OnFirstFrame() override;
    DESCRIBE(QvFollowPosXYZ, (QvFollowBase), (followX, followY, followZ, keepOffset, offset))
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
