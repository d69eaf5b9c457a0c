#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/object/ref.h"

namespace Puzzle {

class BaseElement;
class Shape;

/// A place in a grid, and what can be asked of shapes: whether two are the same, however they lie.
struct ElementPos {
    int row = 0, col = 0;  ///< From 1; row 1 is at the top.

    static const ElementPos Zero, One;
    ElementPos() = default;
    ElementPos(int r, int c) : row(r), col(c) {}
    ElementPos(const BaseElement&);

    int Id() const { return row * 100 + col; }
    ElementPos Move(int dRow, int dCol) const { return {row + dRow, col + dCol}; }
    ElementPos MoveRow(int dRow) const { return Move(dRow, 0); }
    ElementPos MoveCol(int dCol) const { return Move(0, dCol); }
    std::string ToString() const;
    bool operator==(const ElementPos&) const = default;

    // The same shape, moved up and left until its first row and its first column are 1. The order of its places stays.
    static Shape Normalize(const Shape&);
    static Shape Normalize(const Shape&, int& width, int& height);  ///< And its last row and its last column.
    static Shape NormalizeRotate90(const Shape&);                   ///< Clockwise.
    static Shape NormalizeRotate180(const Shape&);
    static Shape NormalizeFlipX(const Shape&);  ///< Left becomes right.
    static Shape NormalizeFlipY(const Shape&);  ///< Top becomes bottom.
    static void CalcOffser(const Shape&, int& offRow, int& offCol);
    static Shape ShiftToOrigin(Shape, int minRow, int minCol);

    /// For each place of the one shape, in its order, the index of the place in the other that it lies on.
    using Match = std::vector<int>;
    /// Every way in which the first shape, turned and mirrored, covers the second: a square of four has eight. None for
    /// shapes of different size.
    static std::optional<std::vector<Match>> CompareEqual(const Shape&, const Shape&);
    /// The same for two shapes that are normalised already, with their last rows and columns.
    static std::vector<Match> CompareShape(Shape, const Shape&, int rows1, int rows2, int cols1, int cols2);
    static std::optional<Match> CompareNormalize(const Shape&, const Shape&);  ///< Just as they lie.
};

/// Places in any order. A list of cells serves as one.
class Shape : public std::vector<ElementPos> {
public:
    using vector::vector;
    template<class Cell>
    Shape(const std::vector<engine::Ref<Cell>>& cells) {
        for (auto& cell : cells) emplace_back(*cell);
    }
};

inline const ElementPos ElementPos::Zero{0, 0}, ElementPos::One{1, 1};

}  // namespace Puzzle
