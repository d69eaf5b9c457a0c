#include "puzzles/framework/board.h"

#include "animation/tweener.h"

namespace Puzzle {

using engine::CanvasGroup, engine::UIRect, engine::Vec3;

/// On a canvas, as seen from its anchors: cells grow and shrink with the board, and a corner stays a corner.
static Vec3 PlaceOf(const Object& part) {
    auto place = part.LocalPosition();
    auto area = part.Get<UIRect>();
    return area ? Vec3(area->AnchoredPosition(), place.z) : place;
}
static void PutTo(Object& part, Vec3 place) {
    part.SetLocalPosition(place);
    if (auto area = part.Get<UIRect>()) area->SetAnchoredPosition(place.xy());
}

RestingView::RestingView(Object& view) {
    parts.push_back({view, PlaceOf(view), view.LocalAngles(), view.LocalScale(), 1});
    if (auto group = view.Get<CanvasGroup>()) parts.back().alpha = group->alpha;
    for (auto& child : view.Children()) std::ranges::copy(RestingView(*child).parts, std::back_inserter(parts));
}

/// The game's own tweens are those that go once they have arrived. Others belong to the look of the view: of these, one
/// that has led something somewhere and stays there begins anew.
static void EndTweens(Object& object) {
    for (auto& tween : object.GetAll<QvTool::QvTweenerBase>())
        if (tween && tween->destoryOnFinished)
            engine::world.Destroy(*tween);
        else if (tween && !tween->Enabled() && tween->tweenFactor() > 0)
            tween->ResetToStart();
}

bool RestingView::Restore() const {
    for (auto& [object, position, angles, scale, alpha] : parts) {
        if (!object) continue;
        EndTweens(*object);
        PutTo(*object, position);
        object->SetLocalAngles(angles);
        object->SetLocalScale(scale);
        if (auto group = object->Get<CanvasGroup>()) group->alpha = alpha;
    }
    return bool(parts.front().object);
}

void FitCells(engine::GridLayout& grid, int rows, int columes) {
    auto room = grid.object().Get<engine::UIRect>()->Size() + grid.spacing;
    float side = std::min(room.x / float(columes) - grid.spacing.x, room.y / float(rows) - grid.spacing.y);
    grid.cell = {side, side};
}

}  // namespace Puzzle
