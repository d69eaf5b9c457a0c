/*
 * Finds the ways in which one set of grid places covers another when it may be turned and
 * mirrored. CompareEqual moves both shapes to row 1 and column 1 and measures them; CompareShape
 * tries the positions of the first, and CompareNormalize checks each of them place by place. The
 * order of the places is kept throughout, so the indices in a match still fit the caller's lists.
 */
#include "puzzles/framework/grid_positions.h"

#include <fmt/format.h>

#include "puzzles/framework/grid.h"
#include "tool_core/lists.h"

namespace Puzzle {

ElementPos::ElementPos(const BaseElement& cell) : row(cell.row), col(cell.colume) {}
std::string ElementPos::ToString() const { return fmt::format("({},{})", row, col); }

// ---- one shape ------------------------------------------------------------------------------------------------------

void ElementPos::CalcOffser(const Shape& list, int& offRow, int& offCol) {
    // Starting from a real place lets the minimum exceed 1: (3,4) and (4,2) give (3,2), so the
    // offsets are -2 and -1. An empty shape gets offsets of 0.
    auto smallest = list.empty() ? One : list.front();
    for (auto& [row, col] : list) smallest = {std::min(smallest.row, row), std::min(smallest.col, col)};
    offRow = 1 - smallest.row, offCol = 1 - smallest.col;
}

Shape ElementPos::ShiftToOrigin(Shape list, int minRow, int minCol) {
    for (auto& place : list) place = place.Move(1 - minRow, 1 - minCol);
    return list;
}

Shape ElementPos::Normalize(const Shape& list) {
    int offRow, offCol;
    CalcOffser(list, offRow, offCol);
    return ShiftToOrigin(list, 1 - offRow, 1 - offCol);
}

Shape ElementPos::Normalize(const Shape& list, int& width, int& height) {
    auto moved = Normalize(list);
    width = height = 0;
    for (auto& [row, col] : moved) width = std::max(width, row), height = std::max(height, col);
    return moved;
}

static Shape Turned(Shape list, ElementPos (*turn)(ElementPos)) {
    for (auto& place : list) place = turn(place);
    // Turning about (0,0) leaves places below 1: a quarter turn takes (1,1),(1,2) to
    // (1,-1),(2,-1), which end here as (1,1),(2,1).
    return ElementPos::Normalize(list);
}
Shape ElementPos::NormalizeRotate90(const Shape& list) {
    return Turned(list, [](ElementPos place) { return ElementPos(place.col, -place.row); });
}
Shape ElementPos::NormalizeRotate180(const Shape& list) {
    return Turned(list, [](ElementPos place) { return ElementPos(-place.row, -place.col); });
}
Shape ElementPos::NormalizeFlipX(const Shape& list) {
    return Turned(list, [](ElementPos place) { return ElementPos(place.row, -place.col); });
}
Shape ElementPos::NormalizeFlipY(const Shape& list) {
    return Turned(list, [](ElementPos place) { return ElementPos(-place.row, place.col); });
}

// ---- two shapes -----------------------------------------------------------------------------------------------------

std::optional<ElementPos::Match> ElementPos::CompareNormalize(const Shape& list1, const Shape& list2) {
    if (list1.size() != list2.size()) return {};
    Match match;
    for (auto& place : list1) {
        // A place that occurs twice finds a used index and is refused, so with equal counts a
        // match is one to one.
        int index = QvTool::QvExtension::IndexOf(list2, place);
        if (index < 0 || QvTool::QvExtension::Contains(match, index)) return {};
        match.push_back(index);
    }
    return match;
}

std::vector<ElementPos::Match> ElementPos::CompareShape(Shape list1, const Shape& list2, int rows1, int rows2,
                                                        int cols1, int cols2) {
    bool sameSize = rows1 == rows2 && cols1 == cols2, isSquare = rows1 == cols1;
    if (!sameSize) {
        // Boxes of 2x3 and 3x2 can agree after a quarter turn; 1x4 and 2x2 can't.
        if (rows1 != cols2 || cols1 != rows2) return {};
        list1 = NormalizeRotate90(list1);
    }
    std::vector<Match> all;
    auto compare = [&](Shape turned) {
        if (auto match = CompareNormalize(turned, list2)) all.push_back(*match);
        return turned;
    };
    auto compareTurns = [&](Shape turned) {
        turned = compare(turned);
        // A quarter turn would swap the unequal sides, so just the half turn is left.
        if (!isSquare) return compare(NormalizeRotate180(turned));
        for (int turns = 0; turns < 3; turns++) turned = compare(NormalizeRotate90(turned));
        return turned;
    };
    // The mirrored pass may start from any turn, as it goes through them again: eight tries for a
    // square box, otherwise four. Symmetric shapes can yield the same match twice.
    compareTurns(NormalizeFlipX(compareTurns(list1)));
    return all;
}

std::optional<std::vector<ElementPos::Match>> ElementPos::CompareEqual(const Shape& list1, const Shape& list2) {
    if (list1.size() != list2.size()) return {};
    int rows1, cols1, rows2, cols2;
    auto one = Normalize(list1, rows1, cols1), other = Normalize(list2, rows2, cols2);
    // No value means different counts; an empty list means that no position fits.
    return CompareShape(one, other, rows1, rows2, cols1, cols2);
}

}  // namespace Puzzle
