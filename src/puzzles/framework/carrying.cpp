/*
 * Moves pieces that are lifted off the board and puts them back. Lift notes where a piece belongs
 * and how large it is; flights and changes of size then run as tweens, one of each at most for a
 * piece. BringHome undoes all of it and forgets the pieces.
 */
#include "puzzles/framework/carrying.h"

#include "animation/tween_starters.h"
#include "engine/ui/raise.h"

namespace Puzzle {

using engine::Graphic, engine::Raise, engine::Vec3;

static constexpr float hoverHeight = 0.2f;  // in parts of what lies below
static constexpr float shadowDistance = 4;  // of what is aloft: times that of what lies

static void EndTween(const Ref<Component>& tween) {
    if (tween) engine::world.Destroy(*tween);
}
static void MoveShadows(Object& piece, float times) {
    for (auto& picture : piece.GetAllBelow<Graphic>(engine::Search::All)) picture->shadowOffset *= times;
}

// The piece must have been lifted and not yet brought home, since the result is used without
// asking whether there is one.
auto PiecesAloft::Find(const Object& piece) -> Piece& {
    return *std::ranges::find_if(pieces, [&](auto& one) { return one.object.Get() == &piece; });
}

void PiecesAloft::Lift(Object& piece, Vec3 scale) {
    Raise(piece, pieces.empty() ? 2 : 1);
    pieces.push_back({piece, piece.LocalPosition(), piece.LocalScale(), {}, {}});
    MoveShadows(piece, shadowDistance);
    Grow(piece, scale);
}

void PiecesAloft::Grow(Object& piece, Vec3 to) {
    auto& grow = Find(piece).grow;
    EndTween(grow);
    grow = QvTool::QvTweenExtension::QvScaleTo(piece, to, growTime);
}

void PiecesAloft::Fly(Object& piece, Vec3 to, Arrived arrived, const Way& way) {
    auto& move = Find(piece).move;
    EndTween(move);
    move = QvTool::QvTweenExtension::QvMoveTo(piece, to, way, true, std::move(arrived));
}

void PiecesAloft::Hover(Object& piece, Object& over) {
    auto area = over.Get<engine::UIRect>();
    // Over itself, a piece already in the air would climb further each time, so its home is the
    // base. An area 100 high lifts it by 20.
    auto place = &piece == &over ? HomeOf(piece) : over.Position();
    Fly(piece, place + over.DirectionToScene({0, area ? area->Size().y * hoverHeight : 0, 0}));
}

void PiecesAloft::Land(Object& piece, Vec3 at, Arrived arrived, const Way& way) {
    Grow(piece, Find(piece).scale);
    Fly(piece, at, std::move(arrived), way);
}

// Kept in the parent's space, so it stays right when the parent moves.
Vec3 PiecesAloft::HomeOf(const Object& piece) { return piece.Parent()->ToScene(Find(piece).position); }

void PiecesAloft::SetHome(Object& piece, Vec3 localPosition, Vec3 localScale) {
    Find(piece).position = localPosition;
    Find(piece).scale = localScale;
}

void PiecesAloft::BringHome() {
    // The list is emptied first, so a second call finds nothing to undo. Tweens end before the
    // place is set, or they would move the piece again.
    for (auto& [object, position, scale, move, grow] : std::exchange(pieces, {})) {
        if (!object) continue;
        EndTween(move);
        EndTween(grow);
        MoveShadows(*object, 1 / shadowDistance);
        Raise(*object, 0);
        object->SetLocalPosition(position);
        object->SetLocalScale(scale);
    }
}

}  // namespace Puzzle
