#include "tool_core/rect_extensions.h"

#include "engine/data/log.h"
#include "engine/maths/interpolate.h"
#include "tool_core/time/game_clock.h"

using engine::LinearLayout, engine::ScrollView;

namespace QvTool::QvExtension {

// ---- edges ----------------------------------------------------------------------------------------------------------

Vec3 WorldTop(const UIRect& area) {
    auto corner = WorldTopLeft(area);
    return {area.object().Position().x, corner.y, corner.z};
}
Vec3 WorldButtom(const UIRect& area) {
    auto corner = WorldButtomRight(area);
    return {area.object().Position().x, corner.y, corner.z};
}
Vec3 WorldLeft(const UIRect& area) {
    auto corner = WorldTopLeft(area);
    return {corner.x, area.object().Position().y, corner.z};
}
Vec3 WorldRight(const UIRect& area) {
    auto corner = WorldButtomRight(area);
    return {corner.x, area.object().Position().y, corner.z};
}
Rect GetWorldRect(const UIRect& area) { return Rect::Between(WorldButtomLeft(area).xy(), WorldTopRight(area).xy()); }

// ---- places ---------------------------------------------------------------------------------------------------------

void AlignToPos(Ref<UIRect> area, Ref<UIRect> target, engine::TextAlign direction, float space) {
    if (!area || !target) return engine::LogError("Rect is null!");
    int place = int(direction);
    if (place < 0 || place > 8) return engine::LogError("Error Param");
    auto away = (area->SizeDelta() + target->SizeDelta()) / 2 + Vec2{space, space};
    area->SetAnchoredPosition(target->AnchoredPosition() + away * Vec2{float(place % 3 - 1), float(1 - place / 3)});
}

static Vec3 LocalCorner(const Object& object, bool top) {
    auto area = object.Get<UIRect>();
    auto inside = area ? area->Local() : Rect{};
    return object.LocalPosition() + Vec3(top ? inside.x : inside.High().x, top ? inside.High().y : inside.y);
}
Vec3 GetRtLocalTopLeft(const Object& object) { return LocalCorner(object, true); }
Vec3 GetRtLocalButtomRight(const Object& object) { return LocalCorner(object, false); }

Vec2 SetChildrenToCenterPos(Object& parent, bool onlyActiveObj) {
    auto& children = parent.Children();
    if (children.empty()) return {};
    auto& first = *children.front();
    auto topLeft = GetRtLocalTopLeft(first), lowRight = GetRtLocalButtomRight(first);
    for (auto& child : children) {
        if (onlyActiveObj && !child->Active()) continue;
        auto high = GetRtLocalTopLeft(*child), low = GetRtLocalButtomRight(*child);
        topLeft = {std::min(topLeft.x, high.x), std::max(topLeft.y, high.y)};
        lowRight = {std::max(lowRight.x, low.x), std::min(lowRight.y, low.y)};
    }
    auto middle = (topLeft + lowRight).xy() / 2;
    Vec3 away{middle.x, middle.y, first.LocalPosition().z};
    for (auto& child : children) child->SetLocalPosition(child->LocalPosition() - away);
    return {lowRight.x - topLeft.x, topLeft.y - lowRight.y};
}

// ---- layouts --------------------------------------------------------------------------------------------------------

static void CalcAlong(LinearLayout& group, bool vertical, bool checkIgnoreLayout) {
    if (group.vertical != vertical || (vertical ? group.controlsHeight : group.controlsWidth)) return;
    auto along = [&](Vec2 v) { return vertical ? v.y : v.x; };
    float sum = 0, spacing = along(group.spacing);
    int count = 0;
    for (auto& child : group.object().Children()) {
        auto area = child->Get<UIRect>();
        auto element = child->Get<engine::LayoutElement>();
        if (!child->Active() || !area || (checkIgnoreLayout && element && element->ignoresLayout)) continue;
        sum += along(area->Size());
        count++;
    }
    auto* padding = &group.padding[vertical ? 2 : 0];
    if (spacing != 0) sum += spacing * float(count - 1) + float(padding[0] + padding[1]);
    auto area = GetRectTransform(group);
    vertical ? SetHeight(*area, sum) : SetWidth(*area, sum);
}
void CalcWidth(LinearLayout& group, bool checkIgnoreLayout) { CalcAlong(group, false, checkIgnoreLayout); }
void CalcHeight(LinearLayout& group, bool checkIgnoreLayout) { CalcAlong(group, true, checkIgnoreLayout); }

// ---- scroll views ---------------------------------------------------------------------------------------------------

/// Where the content has to be, in its own frame, for the target to lie in the middle; an axis that doesn't scroll
/// stays.
static Vec3 CentredContent(const ScrollView& scroll, const Object& target) {
    auto away = scroll.object().Position() - target.Position();
    if (!scroll.horizontal) away.x = 0;
    if (!scroll.vertical) away.y = 0;
    auto& content = scroll.content->object();
    return content.LocalPosition() + content.Parent()->DirectionToLocal(away);
}

void SetToCenter(Ref<ScrollView> scroll, Ref<Object> target) {
    if (scroll && target) scroll->content->object().SetLocalPosition(CentredContent(*scroll, *target));
}

void MoveToCenter(Ref<ScrollView> scroll, Ref<Object> target, float time, bool ignoreTime,
                  std::function<void()> update) {
    if (time <= 0) return SetToCenter(scroll, target);
    if (!scroll || !target) return;
    auto step = [content = Ref<Object>(scroll->content->object()), from = scroll->content->object().LocalPosition(),
                 to = CentredContent(*scroll, *target), update](float elapsed, float total) {
        content->SetLocalPosition(engine::Lerp(from, to, engine::Fraction(elapsed, total)));
        if (update) update();
    };
    StaticQvTimeCount::DoQvTimeCount(scroll, time, step, true, ignoreTime);
}

void CenterToDefaultItem(ScrollView& scroll) {
    if (scroll.content && !scroll.content->object().Children().empty())
        SetToCenter(scroll, *scroll.content->object().Children().front());
}

}  // namespace QvTool::QvExtension
