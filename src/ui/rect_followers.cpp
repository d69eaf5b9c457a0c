/*
 * Moves a rectangle by offsets, or gives it the size of another one. Following happens on
 * enabling, on a changed limit and, with useUpdate, in each frame; DoFollow remembers the last
 * size it saw and stops early while that stays.
 */
#include "ui/rect_followers.h"

#include "engine/names/register.h"

namespace QvTool {

using engine::Vec2;

Ref<engine::UIRect> QvRectTransformMono::rectTransform() const {
    if (!mTrans) mTrans = object().Get<engine::UIRect>();
    return mTrans;
}
void QvRectTransformMono::AddAnchoredPosition(Vec2 offset) {
    rectTransform()->SetAnchoredPosition(rectTransform()->AnchoredPosition() + offset);
}

void QvKeepRectTransformSize::OnCreate() {
    if (!rectTransform() || !follower) SetEnabled(false);
}
void QvKeepRectTransformSize::OnUpdate() {
    if (useUpdate) DoFollow();
}
void QvKeepRectTransformSize::SetMinSize(Vec2 size) {
    minSize = size;
    // Forgets the size last seen, else DoFollow would find it unchanged and not apply the new
    // limit.
    preSize = {};
    DoFollow();
}
void QvKeepRectTransformSize::SetMaxSize(Vec2 size) {
    maxSize = size;
    preSize = {};
    DoFollow();
}

void QvKeepRectTransformSize::DoFollow() {
    if (!follower || !rectTransform()) return;
    auto size = follower->Size();
    if (Near(size, preSize)) return;
    preSize = size;
    // The lower limit is tested first and wins if the two cross. With limits 0 and 900, 1000
    // becomes 900.
    auto limit = [](float value, float least, float most) { return value < least ? least : std::min(value, most); };
    if (isLimitSize) size = {limit(size.x, minSize.x, maxSize.x), limit(size.y, minSize.y, maxSize.y)};
    rectTransform()->SetSize(size);
}

REGISTER(QvTool::QvRectTransformMono)
REGISTER(QvTool::QvKeepRectTransformSize)

}  // namespace QvTool
