/*
 * Works out a rectangle's size and place from its parent's rectangle, the anchors, the pivot and a
 * size that is added to the space between the anchors. A change of anchors, pivot or size takes
 * three steps: BeforeChange returns the old size, the field is written, and Changed places this
 * rectangle and those below it. Once placed, the object's own position counts, and `anchorPoint`
 * remembers where the anchors were, so that the distance to them outlasts their moves.
 */
#include "engine/ui/ui_rect.h"

#include "engine/names/register.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

namespace engine {

void Anchors::Walk(Archive& archive) {
    std::vector<float> numbers{low.x, low.y, high.x, high.y};
    engine::Walk(archive, numbers);
    // Two numbers serve for both points: [0.5, 1] becomes 0.5, 1, 0.5, 1. With any count but two
    // or four, the anchors stay as they were.
    if (numbers.size() == 2) numbers.insert(numbers.end(), {numbers[0], numbers[1]});
    if (numbers.size() != 4) return archive.Error("anchors are two or four numbers");
    low = {numbers[0], numbers[1]};
    high = {numbers[2], numbers[3]};
}

const UIRect* UIRect::ParentRect() const {
    auto* above = object().Parent();
    return above ? above->Get<UIRect>().Get() : nullptr;
}

// In a parent of 800 x 600, anchors from 0 to 1 and a size of -40 give 760 x 560. If both anchors
// are equal, the parent's size drops out.
Vec2 UIRect::SizeIn(Vec2 parent) const { return parent * (anchors.high - anchors.low) + size; }

Vec2 UIRect::Size() const {
    auto* parent = ParentRect();
    return SizeIn(parent ? parent->Size() : Vec2{});
}

Rect UIRect::Local() const {
    auto all = Size();
    return {-pivot.x * all.x, -pivot.y * all.y, all.x, all.y};
}

/// Where the anchors put the pivot, in the parent's space.
Vec2 UIRect::AnchorPoint() const {
    auto* parent = ParentRect();
    if (!parent) return {};
    auto area = parent->Local();
    // Anchors at 0.2 and 0.6 with a pivot of 0.5 give 0.4 of the parent's width, counted from its
    // lower left corner.
    return area.Low() + area.Size() * (anchors.low + (anchors.high - anchors.low) * pivot);
}

/// Whose anchors hold it; itself at the top of a scene.
Object& UIRect::Home() const { return object().Parent() ? *object().Parent() : object(); }

/// It has come from another parent since it was placed, and stays where it has been put.
bool UIRect::IsAdopted() const { return home.Given() && home != Ref(Home()); }

Vec2 UIRect::AnchoredPosition() const {
    if (!placed) return position;
    // An adopted one is measured from its new parent's anchors, any other from the remembered
    // point, so that a move of the anchors isn't taken for its own.
    return object().LocalPosition().xy() - (IsAdopted() ? AnchorPoint() : anchorPoint);
}

/// Keeps its distance from the anchors, wherever they have gone.
void UIRect::Refresh() {
    // Must come first: it reads `anchorPoint` and `home` as of the last placing, and both are
    // overwritten below.
    auto distance = AnchoredPosition();
    placed = true;
    anchorPoint = AnchorPoint();
    home = Home();
    auto here = object().LocalPosition();
    auto wanted = anchorPoint + distance;
    if (wanted != here.xy()) object().SetLocalPosition({wanted, here.z});
}

/// Its size. Whoever has been adopted below learns where its anchors are, to follow them from there.
Vec2 UIRect::BeforeChange() {
    for (auto& child : object().Children())
        if (auto below = child->Get<UIRect>()) {
            if (below->IsAdopted()) below->Refresh();
            if (below->Stretches()) below->BeforeChange();
        }
    return Size();
}

void UIRect::Changed(Vec2 sizeBefore) {
    Refresh();
    // A stretching child is handed the size it had in the old parent and passes the change on; the
    // others keep their size and only follow their anchors.
    for (auto& child : object().ChildList())
        if (auto below = child ? child->Get<UIRect>() : nullptr)
            below->Stretches() ? below->Changed(below->SizeIn(sizeBefore)) : below->Refresh();
    // A new pivot alone ends here: all are placed, but no layout is marked and nobody is told.
    if (sizeBefore == Size()) return;
    if (object().Get<LayoutGroup>() || object().Get<FitToContent>()) MarkLayout(object());
    onSizeChange.Raise();
}

void UIRect::SetAnchoredPosition(Vec2 wanted) {
    Refresh();
    object().SetLocalPosition({anchorPoint + wanted, object().LocalPosition().z});
}

void UIRect::SetAnchors(const Anchors& wanted) {
    auto before = BeforeChange();
    anchors = wanted;
    Changed(before);
}

void UIRect::SetPivot(Vec2 wanted) {
    auto before = BeforeChange();
    pivot = wanted;
    Changed(before);
}

void UIRect::SetSizeDelta(Vec2 wanted) {
    auto before = BeforeChange();
    size = wanted;
    Changed(before);
}

// Adds only the difference: with a delta of -40 and a size of 760, a wanted 700 gives a delta of
// -100.
void UIRect::SetSize(Vec2 wanted) { SetSizeDelta(size + wanted - Size()); }

Vec2 UIRect::OffsetMin() const { return AnchoredPosition() - size * pivot; }
Vec2 UIRect::OffsetMax() const { return OffsetMin() + size; }

void UIRect::SetOffsets(Vec2 min, Vec2 max) {
    // Size first, as the position is then set from the same two corners, undoing the sum in
    // OffsetMin.
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + (max - min) * pivot);
}

std::array<Vec3, 4> UIRect::Corners() const {
    auto area = Local();
    auto& place = object().Place();
    return {place.Point({area.x, area.y}), place.Point({area.x, area.y + area.height}),
            place.Point({area.x + area.width, area.y + area.height}), place.Point({area.x + area.width, area.y})};
}

Vec3 UIRect::PointAt(Vec2 screenPoint) const { return Canvas::ToScene(object(), screenPoint); }
bool UIRect::Contains(Vec2 screenPoint) const {
    auto inside = object().Place().Under(PointAt(screenPoint).xy());
    auto area = Local();
    return inside && inside->x >= area.x && inside->y >= area.y && inside->x <= area.x + area.width &&
           inside->y <= area.y + area.height;
}

REGISTER(engine::UIRect)

}  // namespace engine
