/*
 * Turns an object without end, or moves one for a set time, one step a frame. Begin puts timeParam
 * to 0, and OnUpdate adds up the frames until moveTime is reached, then idles. Both components
 * take their step from Delta, which alone decides between scaled and unscaled time.
 */
#include "presentation/steady_motion.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/time/game_clock.h"

namespace QvTool {

using engine::Quaternion, engine::Vec3;

static float Delta(bool ignoreTimeScale) { return ignoreTimeScale ? QvTime::deltaTime() : engine::now.delta; }

void QvRotate::Rotate() {
    // Through angles: products of many small turns would grow in length, and the picture with them.
    auto turn = Quaternion::FromAngles(rotateSpeed * Delta(ignoreTimeScale));
    // The side of the product picks the axes: on the right turn acts in the object's own frame, on
    // the left in that of the scene.
    if (isLocal)
        object().SetLocalAngles((object().LocalRotation() * turn).Angles());
    else
        object().SetAngles((turn * object().Rotation()).Angles());
}

void QvTranslate::Begin() {
    timeParam = 0;
    if (isDisplacement) return;
    formPos = object().Position();
    toPos = formPos + addPos;
}
void QvTranslate::BeginByDis(Vec3 speed, float time) {
    displacement = speed;
    moveTime = time;
    isDisplacement = true;
    Begin();
}
void QvTranslate::BeginByAdd(Vec3 distance, float time) {
    addPos = distance;
    moveTime = time;
    isDisplacement = false;
    Begin();
}

void QvTranslate::OnEnable() {
    if (moveOnEnable) Begin();
}

void QvTranslate::OnUpdate() {
    // Tested before the step, so a speed runs on to the end of its last frame: with moveTime 1 and
    // frames of 0.3 s it moves four times, for 1.2 s in all.
    if (timeParam >= moveTime) return;
    float delta = Delta(ignoreTimeScale);
    timeParam += delta;
    if (isDisplacement)
        object().SetPosition(object().Position() + object().Rotation() * displacement * delta);
    else
        object().SetPosition(Lerp(formPos, toPos, engine::Fraction(timeParam, moveTime)));
}

REGISTER(QvTool::QvRotate)
REGISTER(QvTool::QvTranslate)

}  // namespace QvTool
