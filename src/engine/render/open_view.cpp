/*
 * Tracks which parts of a view are already covered, as 64 rows of 64 bits, while sheets are
 * handled from front to back. Under rounds a rectangle outwards to the fields it reaches, for
 * questions about what is seen; Hide rounds inwards, so that it marks only fields covered in full.
 * Uncover asks the paper through Look which fields hold something, and keeps the answer for each
 * `who` between calls. The order matters: a sheet can hide only what is asked about after it.
 */
#include "engine/render/open_view.h"

#include <bit>
#include <unordered_map>
#include <utility>

namespace engine {

// The fields leave out a margin of `edge` on each side: a view 66 wide with edge 1 has fields of
// 1.
OpenView::OpenView(const Rect& view, float e)
    : edge{e, e}, low(view.Low() + edge), field((view.Size() - edge * 2) / count) {}

std::optional<Rect> OpenView::Cut(const Rect& picture) const {
    constexpr int worthIt = 64;  // fields; a cut may cost a draw call
    auto all = Under(picture);
    if (all.Count() < worthIt) return {};
    // Starts inside out, so the first open row sets all four sides; if none is open, right stays
    // 0.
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

OpenView::Fields OpenView::Under(const Rect& picture) const {
    // From 2.3 to 4.1 gives fields 2 to 5, the end excluded. A picture outside the view gets no
    // fields, and Hides then says true.
    auto from = (picture.Low() - low) / field, to = (picture.High() - low) / field;
    return {Whole(from.x), Whole(from.y), Whole(std::ceil(to.x)), Whole(std::ceil(to.y))};
}

bool OpenView::Hides(const Fields& fields) const {
    for (int row = fields.foot; row < fields.top; row++)
        if (fields.Row() & ~hidden[row]) return false;
    return true;
}

/// Looks at all fields at once, and at each half if they aren't alike.
void OpenView::Look(const Fields& fields, Covered& covered) const {
    auto& sheet = covered.sheet;
    auto corner = low + field * Vec2{float(fields.left), float(fields.foot)} - edge,
         other = low + field * Vec2{float(fields.right), float(fields.top)} + edge;
    auto start = sheet.area.Low(), end = sheet.area.High();
    Vec2 a{std::max(corner.x, start.x), std::max(corner.y, start.y)},
        b{std::min(other.x, end.x), std::min(other.y, end.y)};
    auto part = sheet.paper->Between(sheet.On(a), sheet.On(b));
    // Whole paper isn't enough: the sheet must also fill the fields and their margin, or its end
    // lies within them.
    bool isCovered = part == Paper::Part::Whole && a == corner && b == other;
    if (part != Paper::Part::Empty && !isCovered && fields.Count() > 1) {
        auto one = fields, two = fields;
        if (fields.right - fields.left > fields.top - fields.foot)
            one.right = two.left = (fields.left + fields.right) / 2;
        else
            one.top = two.foot = (fields.foot + fields.top) / 2;
        Look(one, covered);
        Look(two, covered);
        return;
    }
    for (int row = fields.foot; row < fields.top; row++) {
        if (part != Paper::Part::Empty) covered.filled[row] |= fields.Row();
        if (isCovered) covered.whole[row] |= fields.Row();
    }
}

bool OpenView::Uncover(const Sheet& sheet, const void* who, bool isOpaque, std::vector<Rect>& areas) {
    auto all = Under(sheet.area);
    static std::unordered_map<const void*, Covered> known;
    // Forgetting costs only a new Look and one call that doesn't count as still. It must come
    // before the reference is taken.
    if (known.size() > 1000) known.clear();
    auto& covered = known[who];
    // The sheet holds the paper's change number, so writing to the paper makes this look again.
    if (covered.sheet != sheet || covered.low != low || covered.field != field) {
        covered = {sheet, low, field, {}, {}, false};
        Look(all, covered);
    }
    bool isStill = std::exchange(covered.isOld, true) && all.Count() > 0;
    int block = isStill ? 8 : count;  // fields, along both axes: whatever moves behind it reaches few areas
    static std::vector<Fields> seen;
    seen.clear();
    for (int row = all.foot; row < all.top; row++) {
        auto open = covered.filled[row] & ~hidden[row];
        for (int right = 0; right < count && open >> right;) {
            int left = right + std::countr_zero(open >> right);
            // With blocks of 8, open fields 3 to 12 give the runs 3 to 8 and 8 to 13, ends
            // excluded.
            right = std::min(left + std::countr_one(open >> left), (left / block + 1) * block);
            auto goesOn = [&](auto& run) {
                return run.top == row && row % block && run.left == left && run.right == right;
            };
            auto below = std::ranges::find_if(seen, goesOn);
            below == seen.end() ? seen.push_back({left, row, right, row + 1}) : void(below->top++);
        }
        // Only after `open` was read, so that the sheet doesn't hide itself.
        if (isOpaque) hidden[row] |= covered.whole[row];
    }
    int saved = all.Count();
    for (auto& run : seen) saved -= run.Count() + 1;  // each costs a little, too
    // A sheet of 100 fields, all seen in one run, saves 100 - 101 = -1 and is drawn whole. A still
    // one is cut regardless, as true promises small areas.
    if (saved <= 0 && !isStill) {
        areas.push_back(sheet.area);
        return false;
    }

    auto start = sheet.area.Low(), end = sheet.area.High();
    for (auto& run : seen) {
        auto a = low + field * Vec2{float(run.left), float(run.foot)},
             b = low + field * Vec2{float(run.right), float(run.top)};
        // Runs at the rim end where the sheet does, since the field lines there need not match its
        // edge.
        areas.push_back(Rect::Between({run.left == all.left ? start.x : a.x, run.foot == all.foot ? start.y : a.y},
                                      {run.right == all.right ? end.x : b.x, run.top == all.top ? end.y : b.y}));
    }
    return isStill;
}

/// At least one field: those along the edge reach to its very end. Neighbours that only share a line don't touch.
OpenView::Fields OpenView::Reach(const Rect& picture) const {
    auto line = field * 0.001f;
    auto inside = Under(Rect::Between(picture.Low() + line, picture.High() - line));
    // A picture past the right end would start at 64; it gets field 63 instead.
    int left = std::min(inside.left, count - 1), foot = std::min(inside.foot, count - 1);
    return {left, foot, std::max(inside.right, left + 1), std::max(inside.top, foot + 1)};
}

void OpenView::Touch(const Rect& picture) {
    auto fields = Reach(picture);
    for (int row = fields.foot; row < fields.top; row++) hidden[row] |= fields.Row();
}

bool OpenView::IsTouched(const Rect& picture) const {
    auto fields = Reach(picture);
    for (int row = fields.foot; row < fields.top; row++)
        if (fields.Row() & hidden[row]) return true;
    return false;
}

void OpenView::Hide(Rect sheet) {
    // Two sheets from 0 to 5 and 5 to 10 would each stop short of the seam by `edge`; joined, they
    // don't. A row grows this way only while its sheets come directly one after the other.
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
