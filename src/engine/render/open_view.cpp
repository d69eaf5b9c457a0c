#include "engine/render/open_view.h"

#include <bit>

namespace engine {

OpenView::OpenView(const Rect& view, float e)
    : edge{e, e}, low(view.Low() + edge), field((view.Size() - edge * 2) / count) {}

std::optional<Rect> OpenView::Cut(const Rect& picture) const {
    constexpr int worthIt = 64;  // fields; a cut may cost a draw call
    auto from = (picture.Low() - low) / field, to = (picture.High() - low) / field;
    Fields all{Whole(from.x), Whole(from.y), Whole(std::ceil(to.x)), Whole(std::ceil(to.y))};
    if (all.Count() < worthIt) return {};
    Fields open{count, count, 0, 0};
    for (int row = all.foot; row < all.top; row++) {
        auto seen = all.Row() & ~hidden[row];
        if (!seen) continue;
        open = {std::min(open.left, std::countr_zero(seen)), std::min(open.foot, row),
                std::max(open.right, count - std::countl_zero(seen)), row + 1};
    }
    if (open.right == 0) return Rect{};
    if (all.Count() - open.Count() < worthIt) return {};
    return Rect::Between(low + field * Vec2{float(open.left), float(open.foot)} - edge,
                         low + field * Vec2{float(open.right), float(open.top)} + edge);
}

void OpenView::Hide(Rect sheet) {
    bool sideBySide = sheet.y == neighbour.y && sheet.height == neighbour.height && sheet.x <= neighbour.High().x &&
                      neighbour.x <= sheet.High().x;
    if (sideBySide)
        sheet = Rect::Between({std::min(sheet.x, neighbour.x), sheet.y},
                              {std::max(sheet.High().x, neighbour.High().x), sheet.High().y});
    neighbour = sheet;
    auto from = (sheet.Low() + edge - low) / field, to = (sheet.High() - edge - low) / field;
    Fields inside{Whole(std::ceil(from.x)), Whole(std::ceil(from.y)), Whole(to.x), Whole(to.y)};
    for (int row = inside.foot; row < inside.top; row++) hidden[row] |= inside.Row();
}

}  // namespace engine
