/*
 * Moves the column up in every frame while autoSwitch is set, until its position reaches maxPosY
 * plus its height; then it raises the finish event and disables itself.
 */
#include "ui/auto_scroll.h"

#include "engine/names/register.h"
#include "engine/object/world.h"

namespace QvTool {

void QvCanvasAutoScrollView::OnFirstFrame() {
    if (lastContent) FitResolution();
}

void QvCanvasAutoScrollView::FitResolution() {
    auto canvas = object().GetAbove<engine::Canvas>();
    if (!canvas || !layoutGroup) return;
    float height = canvas->object().GetOrAdd<engine::UIRect>()->Size().y;
    // With a canvas 1000 high, lastAddon 40 and spacing 10, the paddings are 1000 and 540 and
    // maxPosY is -970. A column 3000 high then ends at 2030.
    layoutGroup->padding[2] = int(height);
    layoutGroup->padding[3] = int(height * 0.5f + lastAddon);
    maxPosY = lastAddon - height - layoutGroup->spacing.y;
    engine::RebuildLayout(layoutGroup->object());  // or a roll that starts at once would take its old height
}

void QvCanvasAutoScrollView::OnUpdate() {
    if (!autoSwitch || !layoutGroup) return;
    auto& content = *layoutGroup->object().GetOrAdd<engine::UIRect>();
    auto position = content.AnchoredPosition() + engine::Vec2{0, speed * engine::now.delta};
    content.SetAnchoredPosition(position);
    if (position.y < maxPosY + content.Size().y) return;
    autoSwitch = false;
    onAutoShowFinish.Raise();
    SetEnabled(false);
}

REGISTER(QvTool::QvCanvasAutoScrollView)

}  // namespace QvTool
