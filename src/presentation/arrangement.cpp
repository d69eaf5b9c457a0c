/*
 * Lays children out on a slanted grid by turning each one's rank into a column and a row.
 */
#include "presentation/arrangement.h"

#include "engine/names/register.h"

using engine::Vec2;

// With 5 per row, spacing (0.6, -0.4) and skew (0.1, 0), index 7 is column 2 of row 1 and stands
// at (1.3, -0.4).
Vec2 QvTool::QvArrangement::CalcArrangementPos(int index, Vec2 skew, Vec2 spacing, int countPerRow) {
    if (countPerRow == 0) return {};
    Vec2 at{float((index + countPerRow) % countPerRow), float(index / countPerRow)};
    return at * spacing + Vec2{at.y, at.x} * skew;
}

void ArrangementCtrl::SetPos(Ref<Object> child, int rank) {
    child->SetLocalPosition(QvTool::QvArrangement::CalcArrangementPos(rank - 1, offser, spacing, countPerRow));
}

void ArrangementCtrl::RefreshPos() {
    int rank = 0;
    // A child that is gone still counts, so the others stay put until RefreshCount.
    for (auto& child : activeChilden)
        if (++rank; child) SetPos(child, rank);
}

void ArrangementCtrl::RefreshCount() {
    activeChilden.clear();
    for (auto& child : object().Children())
        if (child->ActiveInScene()) activeChilden.emplace_back(*child);
    RefreshPos();
}

REGISTER(ArrangementCtrl)
