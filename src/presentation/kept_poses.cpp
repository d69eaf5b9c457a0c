/*
 * Puts parts of an object's pose back when something else has changed them. The position, rotation
 * and transform keepers compare in each frame and write only on a difference, while QvKeepDir2D
 * and OnEnableSetPosition write whenever they are called.
 */
#include "presentation/kept_poses.h"

#include "engine/names/register.h"

namespace QvTool {

using engine::Vec3;

void QvKeepDir2D::Check() {
    auto* parent = object().Parent();
    Vec3 mine = object().LocalScale(), around = parent ? parent->Scale() : Vec3(1, 1, 1);
    // Gives the object's own size the sign of its parent's, so that the two multiply to a positive
    // one: 2 below a parent of -1 becomes -2, which shows as 2. A parent's size of 0 counts as
    // negative.
    auto facing = [](float size, float side) { return side > 0 ? std::abs(size) : -std::abs(size); };
    object().SetLocalScale({facing(mine.x, around.x), facing(mine.y, around.y), mine.z});
}

Vec3 QvKeepAxes::Kept(Vec3 current) const {
    // Axes that are not kept pass through unchanged, so they never cause a write by themselves.
    return {xKeep ? xValue : current.x, yKeep ? yValue : current.y, zKeep ? zValue : current.z};
}
void QvKeepAxes::SetValues(Vec3 values) {
    xValue = values.x;
    yValue = values.y;
    zValue = values.z;
}

void QvKeepPosition::OnUpdate() {
    auto current = isWorld ? object().Position() : object().LocalPosition(), wanted = Kept(current);
    if (Near(wanted, current)) return;
    isWorld ? object().SetPosition(wanted) : object().SetLocalPosition(wanted);
}

void QvKeepRotation::OnUpdate() {
    auto current = isWorld ? object().Angles() : object().LocalAngles(), wanted = Kept(current);
    if (wanted == current) return;
    isWorld ? object().SetAngles(wanted) : object().SetLocalAngles(wanted);
}

void QvKeepTransform::SetUpDefaults() {
    posKeep = object().Position();
    rotKeep = object().Rotation();
}
void QvKeepTransform::OnUpdate() {
    if (keepPosition && !Near(object().Position(), posKeep)) object().SetPosition(posKeep);
    if (keepRotation && !Near(object().Rotation(), rotKeep)) object().SetRotation(rotKeep);
}

void OnEnableSetPosition::RefreshPosition() { isWorldPos ? Trans().SetPosition(pos) : Trans().SetLocalPosition(pos); }
void OnEnableSetPosition::OnFirstFrame() {
    // Recorded before the refresh, which would otherwise move the object to the old pos first.
    if (recordPosOnStart) pos = isWorldPos ? Trans().Position() : Trans().LocalPosition();
    RefreshPosition();
}

REGISTER(QvTool::QvKeepDir2D)
REGISTER(QvTool::QvKeepPosition)
REGISTER(QvTool::QvKeepRotation)
REGISTER(QvTool::QvKeepTransform)
REGISTER(QvTool::OnEnableSetPosition)

}  // namespace QvTool
