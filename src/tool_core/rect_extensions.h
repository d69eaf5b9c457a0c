#pragma once
#include "engine/text/text.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "tool_core/extensions.h"

/// Small operations on the rectangles of canvases: their sizes, corners and places, layouts, scroll views.
namespace QvTool::QvExtension {

using engine::Rect, engine::UIRect;

// ---- size -----------------------------------------------------------------------------------------------------------

inline Ref<UIRect> GetRectTransform(const Component& part) { return part.object().Get<UIRect>(); }
inline Vec2 GetSize(const UIRect& area) { return area.Size(); }
inline float GetWidth(const UIRect& area) { return area.Size().x; }
inline float GetHeight(const UIRect& area) { return area.Size().y; }
inline void SetSize(UIRect& area, Vec2 size) { area.SetSize(size); }  ///< The anchors stay.
inline void SetWidth(UIRect& area, float width) { area.SetSize({width, area.Size().y}); }
inline void SetHeight(UIRect& area, float height) { area.SetSize({area.Size().x, height}); }
inline void SetSize(Ref<UIRect> area, Ref<UIRect> target) {
    if (area && target) area->SetSize(target->Size());
}

// ---- corners and edges in the scene ---------------------------------------------------------------------------------

inline Vec3 WorldButtomLeft(const UIRect& area) { return area.Corners()[0]; }
inline Vec3 WorldTopLeft(const UIRect& area) { return area.Corners()[1]; }
inline Vec3 WorldTopRight(const UIRect& area) { return area.Corners()[2]; }
inline Vec3 WorldButtomRight(const UIRect& area) { return area.Corners()[3]; }
Vec3 WorldTop(const UIRect&);
Vec3 WorldButtom(const UIRect&);
Vec3 WorldLeft(const UIRect&);
Vec3 WorldRight(const UIRect&);
Rect GetWorldRect(const UIRect&);
inline bool Contains(const UIRect& area, Vec2 screenPoint) { return area.Contains(screenPoint); }

// ---- places ---------------------------------------------------------------------------------------------------------

/// Beside another rectangle of the same parent, with a gap; MiddleCenter puts it over it.
void AlignToPos(Ref<UIRect>, Ref<UIRect> target, engine::TextAlign direction, float space = 0);
/// The middle of all children comes to the parent's origin. Child 0 always counts. Tells how large they are together.
Vec2 SetChildrenToCenterPos(Object& parent, bool onlyActiveObj = false);
Vec3 GetRtLocalTopLeft(const Object&);
Vec3 GetRtLocalButtomRight(const Object&);

// ---- layouts --------------------------------------------------------------------------------------------------------

inline void RefershLayoutGroup(engine::LayoutGroup& group) { engine::RebuildLayout(group.object()); }
/// As wide (or high) as its children are. Nothing where the layout itself gives them their size.
void CalcWidth(engine::LinearLayout&, bool checkIgnoreLayout = false);
void CalcHeight(engine::LinearLayout&, bool checkIgnoreLayout = false);

// ---- scroll views ---------------------------------------------------------------------------------------------------

void SetToCenter(Ref<engine::ScrollView>, Ref<Object> target);
/// Over a time; a second move takes the place of the first. `update` is called after every step.
void MoveToCenter(Ref<engine::ScrollView>, Ref<Object> target, float time, bool ignoreTime = true,
                  std::function<void()> update = {});
void CenterToDefaultItem(engine::ScrollView&);  ///< The first one.

}  // namespace QvTool::QvExtension
