/*
 * Fits things to the space they have, by scale or by size. AdaptRatioScaler compares its target
 * with the canvas and scales scaleParent; it does so some frames after it is enabled, so that
 * layouts can settle first. FixedRatioCenter instead changes the rectangle of a picture, using the
 * proportions of its sprite.
 */
#include "ui/screen_fitting.h"

#include "engine/names/register.h"
#include "engine/ui/image.h"
#include "tool_core/time/launchers.h"
#include "ui/rect_positions.h"

using engine::UIRect;

namespace QvTool {

// ---- a share of the canvas ------------------------------------------------------------------------------------------

Ref<UIRect> AdaptRatioScaler::RectCanvas() {
    // Climbs to the topmost parent, so that the search for a canvas covers the whole family; the
    // result is kept in mCanvas.
    auto* top = &object();
    while (top->Parent()) top = top->Parent();
    if (!mCanvas) mCanvas = top->GetBelow<engine::Canvas>();
    return mCanvas ? mCanvas->object().Get<UIRect>() : nullptr;
}

bool AdaptRatioScaler::CheckContidion(ConditionMode mode, float value, float limit) {
    if (mode == ConditionMode::LessThanOrEqual) return value <= limit;
    if (mode == ConditionMode::GreaterThanOrEqual) return value >= limit;
    return true;
}

void AdaptRatioScaler::Refresh() {
    auto canvas = RectCanvas();
    if (!scaleParent || !rectTarget || !canvas) return;
    auto size = rectTarget->Size(), share = canvas->Size() * engine::Vec2{widthRatio, heightRatio};
    // A side without extent, or one that fails its condition, gets the factor 1, which also avoids
    // a division by zero. With a canvas 1000 high, heightRatio 0.8 and a target 400 high, the
    // height factor is 800 / 400 = 2.
    bool byWidth = size.x > 0 && CheckContidion(widthCondition, size.x, widthConditionValue);
    bool byHeight = size.y > 0 && CheckContidion(heightCondition, size.y, heightConditionValue);
    float width = byWidth ? share.x / size.x : 1, height = byHeight ? share.y / size.y : 1;
    // When both sides count, MatchMin takes the smaller factor, so that neither side exceeds its
    // share.
    float scale = adaptType == AdaptMode::MatchWidth    ? width
                  : adaptType == AdaptMode::MatchHeight ? height
                  : byWidth && byHeight                 ? std::min(width, height)
                                                        : width * height;  // at most one of them isn't 1
    scaleParent->SetLocalScale({scale, scale, scale});
}

void AdaptRatioScaler::RefreshOnEnable() {
    QvExtension::LaunchForWaitFrame(*this, delayFrameRefresh, [self = Ref(*this)] {
        if (self) self->Refresh();
    });
}
void AdaptRatioScaler::OnEnable() {
    // Before the first frame this does nothing: OnFirstFrame checks the references and starts the
    // first refresh itself.
    if (isStarted && refreshOnEnable) RefreshOnEnable();
}
void AdaptRatioScaler::OnFirstFrame() {
    if (!scaleParent || !rectTarget) return SetEnabled(false);
    isStarted = true;
    if (refreshOnEnable) RefreshOnEnable();
}

// Right after this the width factor in Refresh is 1, as the target's share is by definition what
// it takes up now.
void AdaptRatioScaler::SetWidthRatio() {
    if (auto canvas = RectCanvas(); canvas && canvas->Size().x > 0)
        widthRatio = rectTarget->Size().x / canvas->Size().x;
}
void AdaptRatioScaler::SetHeightRatio() {
    if (auto canvas = RectCanvas(); canvas && canvas->Size().y > 0)
        heightRatio = rectTarget->Size().y / canvas->Size().y;
}
void AdaptRatioScaler::SetWidthLimitValue() { widthConditionValue = rectTarget->Size().x; }
void AdaptRatioScaler::SetHeightLimitValue() { heightConditionValue = rectTarget->Size().y; }

// ---- a picture's own shape ------------------------------------------------------------------------------------------

void FixedRatioCenter::Refresh() {
    using namespace RectTransformPositionExtensions;
    auto picture = object().Get<engine::Image>();
    if (!picture || !picture->sprite || picture->sprite->size.x <= 0 || picture->sprite->size.y <= 0) return;
    auto shape = picture->sprite->size;
    auto& area = picture->Area();
    float width = area.Size().x;  // before it loses what it had from its anchors
    // Stretched between the parent's lower and upper edges without margins, the area reports the
    // parent's height.
    float height = ExpandRectCenterVertical(area, 0, 0).Size().y;
    // A 400×200 sprite at height 300 becomes 300 / 200 * 400 = 600 wide; with FixedWidth and width
    // 300 it becomes 150 high.
    alignType == AlignType::FixedHeight ? width = height / shape.y* shape.x : height = width / shape.x * shape.y;
    ExpandRectCenterFree(area, 0, 0, width, height);
}

REGISTER(QvTool::AdaptRatioScaler)
REGISTER(QvTool::FixedRatioCenter)

}  // namespace QvTool
