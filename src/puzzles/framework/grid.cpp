/*
 * Holds the parts of the grid that need no cell type: the neighbour test, log texts and
 * quarter-turn arithmetic.
 */
#include "puzzles/framework/grid.h"

#include <fmt/format.h>

#include "engine/names/register.h"

REGISTER(Puzzle::SObj_BaseGrid)

namespace Puzzle {

bool BaseElement::IsAround(const BaseElement& other) const {
    return std::abs(row - other.row) + std::abs(colume - other.colume) == 1;
}
std::string BaseElement::ToLog() const { return fmt::format("{}行{}排", row, colume); }
std::string BaseElement::ToLog2() const { return fmt::format("({},{})", row, colume); }

void BaseElement::Rotate(bool clockwise, int r, int c) {
    int preRow = std::exchange(row, r), preCol = std::exchange(colume, c);
    OnRotate(clockwise, preRow, preCol);
}

// On 2 rows of 3, (1, 3) goes to (3, 2) clockwise and to (1, 1) the other way. With
// afterRotateGrid the counts are already swapped, so they are read crosswise.
void SObj_BaseGrid::ClacRotateRowCol(bool clockwise, int& r, int& c, bool afterRotateGrid) const {
    int rows = afterRotateGrid ? colume : row, columes = afterRotateGrid ? row : colume;
    if (clockwise)
        r = std::exchange(c, rows - r + 1);
    else
        c = std::exchange(r, columes - c + 1);
}

}  // namespace Puzzle
