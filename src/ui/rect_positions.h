#pragma once
#include "engine/ui/ui_rect.h"

/// Anchors, place and size of a rectangle in one call. Each also takes back its scale, and hands the rectangle on.
/// `right` counts outwards from the parent's edge, all other distances inwards.
namespace QvTool::RectTransformPositionExtensions {

using engine::UIRect;

UIRect& ExpandRectFull(UIRect&, float bottom = 0, float left = 0, float top = 0, float right = 0);
UIRect& ExpandRectTop(UIRect&, float left, float top, float right, float height);  ///< A strip below the upper edge.
UIRect& ExpandRectBottom(UIRect&, float left, float height, float right);          ///< It lies along the upper edge.
UIRect& ExpandRectCenterHorizontal(UIRect&, float left, float right);              ///< Its height stays.
UIRect& ExpandRectCenterVertical(UIRect&, float top, float bottom);                ///< Its width stays.
/// A size in the middle of the parent; x and y widen it to the left and upwards.
UIRect& ExpandRectCenterFree(UIRect&, float x, float y, float width, float height);
UIRect& ExpandRectCenterFree(UIRect&);  ///< As large as it was.
UIRect& SetPivot(UIRect&, float x, float y);  ///< Its place; the pivot itself stays.

}  // namespace QvTool::RectTransformPositionExtensions
