/*
 * Slides a slot's child along the row and brings it in at the other end once it passes a limit,
 * telling the caller where it lies.
 */
#include "ui/looping_rows.h"

#include "engine/names/register.h"

using engine::Vec3;

namespace QvTool {

REGISTER(QvTool::ScrollChildCtrlBase)
REGISTER(QvTool::ScrollChildItemBase)
REGISTER(QvTool::ScrollChildItem)
REGISTER(QvTool::ScrollChildCtrl)

void ScrollChildItemBase::SetUpDefaults() {
    auto& children = object().Children();
    parent = children.empty() ? nullptr : children.front()->Get<engine::UIRect>();
}

Vec3 ScrollChildItemBase::LocalPos() const {
    return object().LocalPosition() + object().LocalRotation() * (ParentLocalPos() * object().LocalScale());
}

float ScrollChildItemBase::SetPosTo(float value) {
    auto list = ScrollCtrl();
    return !list ? 0 : list->isHorizontal ? SetToX(value) : SetToY(value);
}

// Slots at 0, 100 and 200 make a round of 300 and an upper limit of 300. From the slot at 200, 150
// away would be 350, so the child goes to -150 and lies at 50. One round at most is taken off or
// added.
float ScrollChildItemBase::SetTo(Vec3 away) {
    auto& list = *ScrollCtrl();
    auto once = list.isHorizontal ? Vec3(list.SumLength(), 0) : Vec3(0, list.SumLength());
    auto& child = parent->object();
    child.SetLocalPosition(away);
    float place = list.Along(LocalPos());
    if (place > list.LimitMax())
        child.SetLocalPosition(away - once);
    else if (place < list.LimitMin())
        child.SetLocalPosition(away + once);
    return list.Along(LocalPos());
}

}  // namespace QvTool
