/*
 * Keeps rectangles in step with another one by polling it. Each update compares the followed size
 * with the remembered preSize, and only a change leads to DoFollow, which works from preSize.
 */
#include "ui/size_followers.h"

#include "engine/names/register.h"

using engine::Vec2;

namespace QvTool {

// Stores the new size while comparing, so a change is reported once and preSize is current when
// DoFollow runs.
static bool TakeChange(const Ref<engine::UIRect>& follower, Vec2& before) {
    return follower && !Near(std::exchange(before, follower->Size()), follower->Size());
}

void QvFollowRectTransform::CheckFollow() {
    if (TakeChange(follower, preSize)) DoFollow();
}
// With factor 0.5 and only followWidth, a followed 200 by 80 gives width 100 and leaves the height
// alone.
void QvFollowRectTransform::DoFollow() {
    auto wanted = preSize * factor;
    if (layoutElement) {
        if (followWidth) layoutElement->preferred.x = wanted.x;
        if (followHeight) layoutElement->preferred.y = wanted.y;
    } else if (auto own = rectTransform()) {
        own->SetSize({followWidth ? wanted.x : own->Size().x, followHeight ? wanted.y : own->Size().y});
    }
}

void QvFollowRectTransformPro::CheckFollow() {
    if (TakeChange(follower, preSize)) DoFollow();
}
void QvFollowRectTransformPro::DoFollow() {
    auto own = rectTransform();
    if (!own) return;
    auto size = own->Size();
    if (followWidthFactor.enable) size.x = preSize.x * followWidthFactor.value;
    if (followHeightFactor.enable) size.y = preSize.y * followHeightFactor.value;
    // The lower limit comes first, so the upper one wins: 50 with limits 100 and 80 becomes 100,
    // then 80.
    if (minSize.enable) size = {std::max(size.x, minSize.value.x), std::max(size.y, minSize.value.y)};
    if (maxSize.enable) size = {std::min(size.x, maxSize.value.x), std::min(size.y, maxSize.value.y)};
    own->SetSize(size);
}

void QvKeepRectTransform::DoFollow() {
    if (follower) object().SetPosition(follower->object().Position());
    QvKeepRectTransformSize::DoFollow();
}

void RectTransformDimensionsEvent::OnCreate() {
    if (auto area = object().Get<engine::UIRect>())
        area->onSizeChange.Add(*this, [this] { onDimensionsChange.Raise(); });
}

REGISTER(QvTool::QvFollowRectTransform)
REGISTER(QvTool::QvFollowRectTransformPro)
REGISTER(QvTool::QvKeepRectTransform)
REGISTER(QvTool::RectTransformDimensionsEvent)

}  // namespace QvTool
