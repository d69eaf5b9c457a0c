/*
 * Lays children out in a grid, and fits the cells of an engine grid to a rectangle. Widths must be
 * settled before heights, since the number of rows can follow from how many cells fit the present
 * width. PlaceAcross only sizes the children; PlaceDown gives them their positions in both
 * directions.
 */
#include "ui/grids.h"

#include <limits>

#include "engine/names/register.h"

namespace QvTool {

static float Along(engine::Vec2 v, int axis) { return axis ? v.y : v.x; }
// Rounds up: 7 children with 3 in each make 3 lines. The sum is in 64 bits because `inEach` can be
// the largest int.
static int Lines(int children, int inEach) { return int((std::int64_t(children) + inEach - 1) / inEach); }

int GridCenterLayoutGroup::Fitting(int axis) const {
    float step = Along(cellSize + spacing, axis);
    if (step <= 0) return std::numeric_limits<int>::max();
    // A row of n cells has n - 1 gaps, so one gap is added to the room: without padding, 320
    // units, cells of 100 and gaps of 10 give 330 / 110 = 3. The 0.001 keeps a cell that rounding
    // would lose.
    return std::max(1, int((Along(Area().Size(), axis) - Padding(axis) + Along(spacing, axis) + 0.001f) / step));
}

std::array<int, 2> GridCenterLayoutGroup::Cells(int children) const {
    int count = std::max(1, constraintCount);
    if (constraint == Constraint::FixedColumnCount) return {count, Lines(children, count)};
    if (constraint == Constraint::FixedRowCount) return {Lines(children, count), count};
    return {Fitting(0), Fitting(1)};
}

float GridCenterLayoutGroup::Length(int axis, int cells) const {
    return Along(cellSize + spacing, axis) * float(cells) - Along(spacing, axis);
}

void GridCenterLayoutGroup::WantWidths() {
    int children = int(Laid().size());
    bool flexible = constraint == Constraint::Flexible;
    // A flexible grid prefers a near square, 4 columns for 10 children, but can shrink to one
    // column.
    int preferred = flexible ? int(std::ceil(std::sqrt(float(children)))) : Cells(children)[0];
    Want(0, {Padding(0) + Length(0, flexible ? 1 : preferred), Padding(0) + Length(0, preferred)});
}
void GridCenterLayoutGroup::WantHeights() {
    int children = int(Laid().size());
    float height =
        Padding(1) + Length(1, constraint == Constraint::Flexible ? Lines(children, Fitting(0)) : Cells(children)[1]);
    Want(1, {height, height});
}

void GridCenterLayoutGroup::PlaceAcross() {
    for (auto& child : Laid()) {
        if (child->GetAnchors() != engine::Anchors{{0, 1}, {0, 1}}) child->SetAnchors({{0, 1}, {0, 1}});
        if (child->Size() != cellSize) child->SetSize(cellSize);
    }
}

/// Where a child stands depends on both directions, and only now is the height known.
void GridCenterLayoutGroup::PlaceDown() {
    auto laid = Laid();
    // The clamps below need an upper bound of at least 1.
    if (laid.empty()) return;
    int children = int(laid.size()), along = int(startAxis), across = 1 - along;
    auto cells = Cells(children);
    int inEach = cells[along];
    std::array<int, 2> used;
    used[along] = std::clamp(inEach, 1, children);
    used[across] = std::clamp(cells[across], 1, Lines(children, inEach));
    int last = children / used[along], missing = (used[along] - children % used[along]) % used[along];
    for (int axis : {0, 1}) {
        float step = Along(cellSize + spacing, axis), start = StartOffset(axis, Length(axis, used[axis]));
        bool reversed = axis ? IsLowerCorner() : IsRightCorner();
        float shift = axis == along ? step * float(missing) * (reversed ? -0.5f : 0.5f) : 0;
        for (int i = 0; i < children; i++) {
            int place = axis == along ? i % inEach : i / inEach;
            // Counts from the far end, which is why the shift is negative there.
            if (reversed) place = used[axis] - 1 - place;
            Place(*laid[i], axis, start + step * float(place) + (i / inEach == last ? shift : 0));
        }
    }
}

void UIGridFit::OnFirstFrame() {
    if (!grd) grd = object().Get<engine::GridLayout>();
    if (!rt) rt = object().Get<engine::UIRect>();
    CheckFit();
}
void UIGridFit::CheckFit() {
    if (!grd || !rt) return;
    // A direction that isn't fitted keeps the cell's present size.
    size = {fitWidth ? rt->Size().x : grd->cell.x, fitHeight ? rt->Size().y : grd->cell.y};
    grd->cell = size;
}

REGISTER(QvTool::GridCenterLayoutGroup)
ALIAS(QvTool::GridCenterLayoutGroup, "m_StartCorner", startCorner)
ALIAS(QvTool::GridCenterLayoutGroup, "m_StartAxis", startAxis)
ALIAS(QvTool::GridCenterLayoutGroup, "m_CellSize", cellSize)
ALIAS(QvTool::GridCenterLayoutGroup, "m_Spacing", spacing)
ALIAS(QvTool::GridCenterLayoutGroup, "m_Constraint", constraint)
ALIAS(QvTool::GridCenterLayoutGroup, "m_ConstraintCount", constraintCount)
REGISTER(QvTool::UIGridFit)

}  // namespace QvTool
