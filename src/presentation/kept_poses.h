#pragma once
#include "engine/object/object.h"

/// Things that hold on to a part of their pose, whatever moves them.
namespace QvTool {

/// Is never mirrored, though its parent may be: the writing on a sign, a name above somebody's head.
class QvKeepDir2D : public Component {
public:
    bool isUpdate = false;  ///< In every frame, not only when it is switched on.
    void Check();
    void OnEnable() override { Check(); }
    void OnUpdate() override {
        if (isUpdate) Check();
    }
    DESCRIBE(QvKeepDir2D, (Component), (isUpdate, Check))
};

/// Numbers that stay. By default those at which the object stands.
class QvKeepAxes : public Component {
public:
    bool isWorld = false;  ///< Where it is in the scene, else below its parent.
    bool xKeep = false, yKeep = false, zKeep = false;
    float xValue = 0, yValue = 0, zValue = 0;

protected:
    engine::Vec3 Kept(engine::Vec3 current) const;
    void SetValues(engine::Vec3);
    DESCRIBE(QvKeepAxes, (Component), (isWorld, xKeep, xValue, yKeep, yValue, zKeep, zValue))
};

/// Keeps a part of its position.
///     {"QvTool.QvKeepPosition": {"isWorld": true, "yKeep": true, "yValue": -8.4}}
class QvKeepPosition : public QvKeepAxes {
public:
    void SetUpDefaults() override { SetValues(object().LocalPosition()); }
    void OnUpdate() override;
    DESCRIBE(QvKeepPosition, (QvKeepAxes), ())
};

/// Keeps some of its angles, in degrees.
class QvKeepRotation : public QvKeepAxes {
public:
    void SetUpDefaults() override { SetValues(object().LocalAngles()); }
    void OnUpdate() override;
    DESCRIBE(QvKeepRotation, (QvKeepAxes), ())
};

/// Stays where it is in the scene, while what it belongs to moves on. By default as it stands.
class QvKeepTransform : public Component {
public:
    bool keepPosition = false, keepRotation = false;
    engine::Vec3 posKeep;
    engine::Quaternion rotKeep;

    void SetUpDefaults() override;
    void OnUpdate() override;
    DESCRIBE(QvKeepTransform, (Component), (keepPosition, posKeep, keepRotation, rotKeep))
};

/// Goes back to its place whenever it is switched on.
class OnEnableSetPosition : public Component {
public:
    Ref<Object> target;  ///< By default its own object.
    bool isWorldPos = false;
    bool recordPosOnStart = false;  ///< The place is where it stands in its first frame.
    engine::Vec3 pos;

    Object& Trans() const { return target ? *target : object(); }
    void RefreshPosition();
    void OnEnable() override { RefreshPosition(); }
    void OnFirstFrame() override;
    DESCRIBE(OnEnableSetPosition, (Component), (target, isWorldPos, recordPosOnStart, pos, RefreshPosition))
};

}  // namespace QvTool
