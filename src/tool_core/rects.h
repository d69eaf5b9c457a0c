#pragma once
#include <string>
#include <vector>

#include "engine/maths/vector.h"

/// Cutting up rows of buttons and fields: plain rectangles whose y grows downwards. Each operation gives a new one.
namespace QvTool::QvExtension {

using engine::Rect, engine::Vec2;

// ---- strips ---------------------------------------------------------------------------------------------------------

constexpr Rect H_Size(Rect r, float width, float height) { return {r.x, r.y, width, height}; }
/// The index-th small button from the right end of a row.
constexpr Rect H_CR(Rect r, int index, float offectX = 0) {
    return {r.x + r.width - r.height * float(index) - 2 * float(index) - offectX, r.y, 16, 16};
}
constexpr Rect H_Right(Rect r, float width) { return {r.x + width, r.y, r.width - width, r.height}; }  ///< Without it.
constexpr Rect H_WidthLeft(Rect r, float width, Rect& right) {
    right = H_Right(r, width);
    return H_Size(r, width, r.height);
}
constexpr Rect H_WidthRight(Rect r, float width) { return H_Right(r, r.width - width); }
constexpr Rect H_WidthRight(Rect r, float width, Rect& left) {
    left = H_Size(r, r.width - width, r.height);
    return H_WidthRight(r, width);
}
constexpr Rect V_HeightTop(Rect r, float top, Rect& down) {
    down = {r.x, r.y + top, r.width, r.height - top};
    return H_Size(r, r.width, top);
}
constexpr void H_Division(Rect r, float percentLeft, Rect& left, Rect& right) {
    left = H_WidthLeft(r, r.width * percentLeft, right);
}
inline void H_Division(Rect r, int count, std::vector<Rect>& rects) {
    rects.clear();
    float width = r.width / float(count);
    for (int i = 0; i < count; i++) rects.push_back({r.x + width * float(i), r.y, width, r.height});
}

// ---- size and place -------------------------------------------------------------------------------------------------

constexpr Rect SetSize(Rect r, float width, float height) {  ///< The centre stays.
    auto centre = r.Centre();
    return {centre.x - width / 2, centre.y - height / 2, width, height};
}
constexpr Rect AddSize(Rect r, float width, float height) { return SetSize(r, r.width + width, r.height + height); }
constexpr Rect Outline(Rect r, int outline) {  ///< Outwards on every side, also of one that is turned over.
    float more = 2 * float(outline);
    return AddSize(r, r.width < 0 ? -more : more, r.height < 0 ? -more : more);
}
constexpr Rect Shadow(Rect r, int shadow) { return H_Size(r, r.width + float(shadow), r.height + float(shadow)); }
constexpr Rect Abs(Rect r) {
    if (r.width < 0) r.x += r.width, r.width = -r.width;
    if (r.height < 0) r.y += r.height, r.height = -r.height;
    return r;
}
constexpr Rect AddPosition(Rect r, float x, float y) { return {r.x + x, r.y + y, r.width, r.height}; }
constexpr Rect AddPosition(Rect r, Vec2 by) { return AddPosition(r, by.x, by.y); }
constexpr Rect SetPosition(Rect r, float x, float y) { return {x, y, r.width, r.height}; }
constexpr Rect SetPosition(Rect r, Vec2 to) { return SetPosition(r, to.x, to.y); }

// ---- looking --------------------------------------------------------------------------------------------------------

constexpr bool Contains(Rect r, Rect other) { return Abs(r).Contains(other.Low()) && Abs(r).Contains(other.High()); }
constexpr Vec2 GetLeftPos(Rect r) { return {r.x, r.Centre().y}; }
constexpr Vec2 GetRightPos(Rect r) { return {r.x + r.width, r.Centre().y}; }
constexpr Vec2 GetTopPos(Rect r) { return {r.Centre().x, r.y}; }
constexpr Vec2 GetBottomPos(Rect r) { return {r.Centre().x, r.y + r.height}; }
std::string GetInfo(Rect, const std::string& name);  ///< All of these numbers in one line, for the log.

}  // namespace QvTool::QvExtension
