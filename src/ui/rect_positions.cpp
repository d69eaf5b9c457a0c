/*
 * Sets scale, anchors and offsets of a rectangle together, so that its earlier layout doesn't show
 * through. The work runs through Hold, which first resets the x and y scale and then sets the
 * anchors before the offsets, since offsets are measured from the anchors. The same rectangle is
 * returned, so calls can be chained.
 */
#include "ui/rect_positions.h"

#include "engine/object/object.h"

namespace QvTool::RectTransformPositionExtensions {

using engine::Anchors, engine::Vec2;

static UIRect& Unscale(UIRect& area) {
    auto& object = area.object();
    object.SetLocalScale({1, 1, object.LocalScale().z});
    return area;
}
static UIRect& Hold(UIRect& area, Anchors anchors) {
    Unscale(area).SetAnchors(anchors);
    return area;
}
static UIRect& Hold(UIRect& area, Anchors anchors, Vec2 min, Vec2 max) {
    Hold(area, anchors).SetOffsets(min, max);
    return area;
}

UIRect& ExpandRectFull(UIRect& area, float bottom, float left, float top, float right) {
    return Hold(area, {{0, 0}, {1, 1}}, {left, bottom}, {right, -top});
}
UIRect& ExpandRectTop(UIRect& area, float left, float top, float right, float height) {
    // Offsets count upwards from the parent's upper edge: top 10 and height 50 put the lower edge
    // at -60 and the upper at -10.
    return Hold(area, {{0, 1}, {1, 1}}, {left, -top - height}, {right, -top});
}
UIRect& ExpandRectBottom(UIRect& area, float left, float height, float right) {
    return ExpandRectTop(area, left, 0, right, height);
}
UIRect& ExpandRectCenterHorizontal(UIRect& area, float left, float right) {
    // The old y offsets are read as arguments, before Hold moves the anchors.
    return Hold(area, {{0, 0.5f}, {1, 0.5f}}, {left, area.OffsetMin().y}, {right, area.OffsetMax().y});
}
UIRect& ExpandRectCenterVertical(UIRect& area, float top, float bottom) {
    return Hold(area, {{0.5f, 0}, {0.5f, 1}}, {area.OffsetMin().x, bottom}, {area.OffsetMax().x, -top});
}
UIRect& ExpandRectCenterFree(UIRect& area, float x, float y, float width, float height) {
    // These offsets only serve to set the size; the overload called next keeps that size and puts
    // the position at 0, 0.
    return ExpandRectCenterFree(Hold(area, {}, {x, -height}, {width, y}));
}
UIRect& ExpandRectCenterFree(UIRect& area) {
    auto size = area.Size();  // before it loses what it had from its anchors
    SetPivot(Hold(area, {}), 0, 0).SetSize(size);
    return area;
}
UIRect& SetPivot(UIRect& area, float x, float y) {
    Unscale(area).SetAnchoredPosition({x, y});
    return area;
}

}  // namespace QvTool::RectTransformPositionExtensions
