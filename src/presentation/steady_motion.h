#pragma once
#include <limits>

#include "engine/object/object.h"

/// Things that move by themselves, at a steady pace.
namespace QvTool {

/// Turns all the time: a mill wheel, a spinning top.
///     {"QvTool.QvRotate": {"rotateSpeed": [0, 0, 90]}}
class QvRotate : public Component {
public:
    bool isLocal = true;       ///< About its own axes, else about those of the scene.
    engine::Vec3 rotateSpeed;  ///< Degrees a second.
    bool isAuto = true;        ///< False: only one frame's turn with each call.
    bool ignoreTimeScale = false;

    void Rotate();
    void OnUpdate() override {
        if (isAuto) Rotate();
    }
    DESCRIBE(QvRotate, (Component), (isLocal, rotateSpeed, isAuto, ignoreTimeScale, Rotate))
};

/// Moves for a while: at a speed, to the end of the last frame; or by a distance, to exactly that point.
///     {"QvTool.QvTranslate": {"moveOnEnable": true, "isDisplacement": false, "addPos": [3, 0], "moveTime": 2}}
class QvTranslate : public Component {
public:
    bool moveOnEnable = false;  ///< Else it waits until somebody calls Begin.
    bool isDisplacement = true;
    engine::Vec3 displacement;  ///< The speed, in units a second along its own axes.
    engine::Vec3 addPos;        ///< The distance.
    float moveTime = 1;
    bool ignoreTimeScale = false;

    void Begin();
    void BeginByDis(engine::Vec3 speed, float time);
    void BeginByAdd(engine::Vec3 distance, float time);

    void OnEnable() override;
    void OnUpdate() override;

private:
    float timeParam = std::numeric_limits<float>::infinity();  // how long it has been moving
    engine::Vec3 formPos, toPos;
    DESCRIBE(QvTranslate, (Component),
             (moveOnEnable, isDisplacement, displacement, addPos, moveTime, ignoreTimeScale, timeParam, formPos, toPos,
              Begin, BeginByDis, BeginByAdd))
};

}  // namespace QvTool
