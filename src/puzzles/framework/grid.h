#pragma once
#include <fmt/format.h>

#include <algorithm>
#include <deque>
#include <map>

#include "engine/data/assets.h"
#include "engine/object/component.h"
#include "puzzles/framework/grid_positions.h"
#include "tool_core/characters.h"

/// The board on which most puzzles are played. A kind says what a cell holds and what a mark in a level file means:
///     class SObj_PipeLevel : public SObj_BaseGridOf<Pipe> {
///         std::string_view Marks() const override { return "┐│"; }
///         void OnMark(Pipe& cell, const std::string& mark) override { cell.isBend = mark == "┐"; }
namespace Puzzle {

/// One cell of a level. Hold it by Ref: it changes places between views, and a copied level has cells of its own.
class BaseElement : public engine::Entity {
public:
    int row = 0, colume = 0;  ///< From 1; row 1 is at the top.

    BaseElement() = default;
    BaseElement(int r, int c) : row(r), colume(c) {}
    BaseElement(const BaseElement& other) : BaseElement(other.row, other.colume) {}  ///< Another cell that looks alike.
    BaseElement& operator=(const BaseElement& other) { return row = other.row, colume = other.colume, *this; }

    /// The number of its place, 307 for (3, 7). What id() gives is the number of the cell itself, wherever it lies.
    int GetId() const { return GetId(row, colume); }
    static int GetId(int row, int colume) { return row * 100 + colume; }
    static void OutRowCol(int id, int& row, int& col) { row = id / 100, col = id % 100; }
    int GetIndex(int sumColume) const { return GetIndex(row, colume, sumColume); }  ///< From 0, row by row.
    static int GetIndex(int row, int col, int sumCol) { return (row - 1) * sumCol + col - 1; }
    int rowIndex() const { return row - 1; }
    int columeIndex() const { return colume - 1; }

    bool IsAround(const BaseElement& other) const;  ///< Side by side, not corner to corner.
    bool IsOddNumberRow() const { return row % 2 == 1; }
    bool IsEven() const { return (row + colume) % 2 == 0; }  ///< Of one colour on a chessboard.

    // Named for boards whose rows stand side by side, from left to right.
    bool IsLeft() const { return row == 1; }
    bool IsRight(int maxRow) const { return row == maxRow; }
    bool IsTop() const { return colume == 1; }
    bool IsDown(int maxCol) const { return colume == maxCol; }
    bool IsLeftTop() const { return IsLeft() && IsTop(); }
    bool IsLeftDown(int maxCol) const { return IsLeft() && IsDown(maxCol); }
    bool IsRightTop(int maxRow) const { return IsRight(maxRow) && IsTop(); }
    bool IsRightDown(int maxRow, int maxCol) const { return IsRight(maxRow) && IsDown(maxCol); }
    bool IsEdge(int maxRow, int maxCol) const { return IsLeft() || IsTop() || IsRight(maxRow) || IsDown(maxCol); }

    std::string ToLog() const;
    std::string ToLog2() const;

    void Rotate(bool clockwise, int r, int c);
    virtual void OnFlip(bool /*rowFlip*/, bool /*colFlip*/) {}
    virtual void OnRotate(bool /*clockwise*/, int /*preRow*/, int /*preCol*/) {}
    DESCRIBE(BaseElement, (), (row, colume))
};

/// A level whose board has rows and columns, whatever its cells are.
class SObj_BaseGrid : public engine::DataAsset {
public:
    int row = 4, colume = 4;  ///< How many of each; fewer than 100.
    std::vector<std::string>
        map;  ///< The board as it looks, a text for each row. It sets the counts; a blank is a gap.

    static int GetId(int row, int col) { return BaseElement::GetId(row, col); }
    static bool IsOddNumberRow(int row) { return row % 2 == 1; }
    int Count() const { return row * colume; }
    int SumCount() const { return Count(); }
    virtual int EleCount() const { return Count(); }  ///< Cells, without the gaps.

    // Mirrored within this board, or after a quarter turn; before the turn its counts are the old ones.
    int GetFlipRow(int r) const { return row - r + 1; }
    int GetFlipColume(int c) const { return colume - c + 1; }
    void ClacRotateRowCol(bool clockwise, int& r, int& c, bool afterRotateGrid) const;

    // They turn the cells with the board and fill its gaps.
    virtual void FlipMap(bool /*flipRow*/, bool /*flipCol*/) {}
    virtual void RotateClockwise() {}
    virtual void RotateAntiClockwise() {}
    virtual void RotateReverse() {}
    DESCRIBE(SObj_BaseGrid, (engine::DataAsset), (row, colume, map))
};

/// A level of square cells of one type. A copy has cells of its own.
template<class T>
class SObj_BaseGridOf : public SObj_BaseGrid {
public:
    using Cell = Ref<T>;
    using Cells = std::vector<Cell>;

    std::deque<T> elements;  ///< In any order, possibly with gaps; of two in one place the first counts.

    SObj_BaseGridOf() = default;
    SObj_BaseGridOf(const SObj_BaseGridOf& other) : SObj_BaseGrid(other), elements(other.elements) {}

    int EleCount() const override { return int(elements.size()); }

    Cell GetElementSafe(int row, int col);  ///< None for a gap and outside the board.
    Cell GetElementSafe(int id) { return GetElement(id); }
    Cell GetElement(int id);
    Cell GetElement(int row, int col) { return SetElement(row, col); }  ///< Makes it, where there is a gap.
    Cell SetElement(int row, int col);
    Cell GetIdWithIndex(int index) { return GetElement(index / colume + 1, index % colume + 1); }
    Cells GetElements(const Shape& positions);  ///< Those that exist.

    Cell GetElement(const T& element, int rowAdd, int colAdd) {
        return GetElementSafe(element.row + rowAdd, element.colume + colAdd);
    }
    Cell GetUpElement(const T& element) { return GetElement(element, -1, 0); }
    Cell GetDownElement(const T& element) { return GetElement(element, 1, 0); }
    Cell GetRightElement(const T& element) { return GetElement(element, 0, 1); }
    Cell GetLeftElement(const T& element) { return GetElement(element, 0, -1); }
    virtual Cells GetAroundElements(const T& element);  ///< Above, below, right, left.

    Cells GetRowElements(int row);
    Cells GetColumeElements(int col);
    Cells GetTopElements() { return GetRowElements(1); }
    Cells GetDownElements() { return GetRowElements(row); }
    Cells GetLeftElements() { return GetColumeElements(1); }
    Cells GetRightElements() { return GetColumeElements(colume); }
    Cells GetEdgeElements();
    static void GetOffser(const T& e1, const T& e2, int& row, int& col) {
        row = e1.row - e2.row, col = e1.colume - e2.colume;
    }

    // The cells on which a shape comes to lie at the top left of the board; see ElementPos.
    Cells Normalize(const Cells& list);  ///< With none for a gap.
    Cells NormalizeRotate90(const Cells& list) { return GetElements(ElementPos::NormalizeRotate90(list)); }
    Cells NormalizeRotate180(const Cells& list) { return GetElements(ElementPos::NormalizeRotate180(list)); }
    Cells NormalizeFlipX(const Cells& list) { return GetElements(ElementPos::NormalizeFlipX(list)); }
    Cells NormalizeFlipY(const Cells& list) { return GetElements(ElementPos::NormalizeFlipY(list)); }
    static auto CompareShape(const Cells& l1, const Cells& l2) { return ElementPos::CompareEqual(l1, l2); }
    static void CalcWidthAndHeight(const Cells& list, int& width, int& height) {
        ElementPos::Normalize(list, height, width);
    }

    void FlipMap(bool flipRow, bool flipCol) override;
    void RotateClockwise() override { Rotate(true); }
    void RotateAntiClockwise() override { Rotate(false); }
    void RotateReverse() override { FlipMap(true, true); }

    void OnLoad() override;

protected:
    std::map<int, Cell> dictLink;  ///< By place. Empty: it is built at the next look, for a copy too.

    virtual std::string_view Marks() const { return {}; }             ///< All that may stand in the map.
    virtual void OnMark(T& /*cell*/, const std::string& /*mark*/) {}  ///< What one of them means.
    virtual void OnInit();                                            ///< Fills dictLink.
    void FillGaps();             ///< For OnInit, where what no file speaks of is a cell like others.
    virtual void OnInitEnd() {}  ///< Here a level finds the cells that it keeps by reference.
    virtual void OnElementFlip(T& element, bool rowFlip, bool colFlip) { element.OnFlip(rowFlip, colFlip); }
    virtual void OnFlipElementsDone(bool /*rowFlip*/, bool /*colFlip*/) {}
    virtual void OnRatateDone(bool /*clockwise*/) {}
    std::map<int, Cell>& Links();  ///< Builds it if need be. Whoever reads what OnInitEnd has found calls it first.

private:
    void Rotate(bool clockwise);
    template<class Move>
    void MoveAll(Move);
    DESCRIBE(SObj_BaseGridOf, (SObj_BaseGrid), (elements))
};

/// A level that reads pictures or rules from the panel on which it is played.
template<class T, class TPanel>
class SObj_PanelGridOf : public SObj_BaseGridOf<T> {
public:
    Ref<TPanel> prbPanel;  ///< The template.
    DESCRIBE(SObj_PanelGridOf, (SObj_BaseGridOf<T>), (prbPanel))
};

class BaseElement_Hex : public BaseElement {
public:
    using BaseElement::BaseElement;
    DESCRIBE(BaseElement_Hex, (BaseElement), ())
};

/// A level of six-sided cells. Every second row is moved to the right by half a cell.
template<class T>
class SObj_BaseGrid_Hex : public SObj_BaseGridOf<T> {
public:
    bool indentFirstRow = false;

    bool IsIndentedRow(int row) const { return (row % 2 == 1) == indentFirstRow; }
    bool IsIndentedRow(const T& element) const { return IsIndentedRow(element.row); }
    typename SObj_BaseGridOf<T>::Cells GetAroundElements(const T& element) override;  ///< Six of them.
    DESCRIBE(SObj_BaseGrid_Hex, (SObj_BaseGridOf<T>), (indentFirstRow))
};

// ---- the whole board ------------------------------------------------------------------------------------------------

template<class T>
void SObj_BaseGridOf<T>::OnLoad() {
    if (map.empty()) return;
    row = int(map.size()), colume = 0;
    for (int r = 1; r <= row; r++) {
        auto marks = QvTool::Characters(map[std::size_t(r - 1)]);
        colume = std::max(colume, int(marks.size()));
        for (int c = 1; c <= int(marks.size()); c++)
            if (auto& mark = marks[std::size_t(c - 1)]; mark != " ") {
                if (Marks().find(mark) == std::string_view::npos)
                    throw std::invalid_argument(
                        fmt::format("map[{}] has {} in column {}, but there is only {}", r - 1, mark, c, Marks()));
                OnMark(*SetElement(r, c), mark);
            }
    }
    dictLink.clear();
}

template<class T>
void SObj_BaseGridOf<T>::OnInit() {
    for (auto& cell : elements)
        if (cell.row >= 1 && cell.row <= row && cell.colume >= 1 && cell.colume <= colume)
            dictLink.emplace(cell.GetId(), cell);
}

template<class T>
void SObj_BaseGridOf<T>::FillGaps() {
    for (int r = 1; r <= row; r++)
        for (int c = 1; c <= colume; c++) {
            auto& cell = dictLink[GetId(r, c)];
            if (cell) continue;
            cell = elements.emplace_back();
            cell->row = r, cell->colume = c;
        }
}

template<class T>
auto SObj_BaseGridOf<T>::Links() -> std::map<int, Cell>& {
    if (dictLink.empty()) OnInit(), OnInitEnd();
    return dictLink;
}

/// All cells are found by their old places before the first of them moves.
template<class T>
template<class Move>
void SObj_BaseGridOf<T>::MoveAll(Move move) {
    for (int r = 1; r <= row; r++)
        for (int c = 1; c <= colume; c++) move(*GetElement(r, c), r, c);
    dictLink.clear();
}

template<class T>
void SObj_BaseGridOf<T>::FlipMap(bool flipRow, bool flipCol) {
    if (!flipRow && !flipCol) return;
    MoveAll([&](T& cell, int r, int c) {
        if (flipRow) cell.row = GetFlipRow(r);
        if (flipCol) cell.colume = GetFlipColume(c);
        OnElementFlip(cell, flipRow, flipCol);
    });
    OnFlipElementsDone(flipRow, flipCol);
}

template<class T>
void SObj_BaseGridOf<T>::Rotate(bool clockwise) {
    MoveAll([&](T& cell, int r, int c) {
        ClacRotateRowCol(clockwise, r, c, false);
        cell.Rotate(clockwise, r, c);
    });
    std::swap(row, colume);
    OnRatateDone(clockwise);
}

// ---- its cells ------------------------------------------------------------------------------------------------------

template<class T>
auto SObj_BaseGridOf<T>::GetElement(int id) -> Cell {
    auto found = Links().find(id);
    return found == dictLink.end() ? nullptr : found->second;
}

template<class T>
auto SObj_BaseGridOf<T>::GetElementSafe(int r, int c) -> Cell {
    return r < 1 || r > row || c < 1 || c > colume ? nullptr : GetElement(GetId(r, c));
}

template<class T>
auto SObj_BaseGridOf<T>::SetElement(int r, int c) -> Cell {
    auto& cell = Links()[GetId(r, c)];
    if (!cell) {
        cell = elements.emplace_back();
        cell->row = r, cell->colume = c;
    }
    return cell;
}

template<class T>
auto SObj_BaseGridOf<T>::GetElements(const Shape& positions) -> Cells {
    Cells found;
    for (auto& [r, c] : positions)
        if (auto cell = GetElementSafe(r, c)) found.push_back(cell);
    return found;
}

template<class T>
auto SObj_BaseGridOf<T>::GetAroundElements(const T& element) -> Cells {
    ElementPos here = element;
    return GetElements({here.MoveRow(-1), here.MoveRow(1), here.MoveCol(1), here.MoveCol(-1)});
}

template<class T>
auto SObj_BaseGrid_Hex<T>::GetAroundElements(const T& element) -> SObj_BaseGridOf<T>::Cells {
    ElementPos beside = ElementPos(element).MoveCol(IsIndentedRow(element) ? 1 : -1);
    auto around = SObj_BaseGridOf<T>::GetAroundElements(element);
    for (auto& cell : this->GetElements({beside.MoveRow(-1), beside.MoveRow(1)})) around.push_back(cell);
    return around;
}

template<class T>
auto SObj_BaseGridOf<T>::GetRowElements(int r) -> Cells {
    Cells found;
    for (int c = 1; c <= colume; c++)
        if (auto cell = GetElementSafe(r, c)) found.push_back(cell);
    return found;
}

template<class T>
auto SObj_BaseGridOf<T>::GetColumeElements(int c) -> Cells {
    Cells found;
    for (int r = 1; r <= row; r++)
        if (auto cell = GetElementSafe(r, c)) found.push_back(cell);
    return found;
}

template<class T>
auto SObj_BaseGridOf<T>::GetEdgeElements() -> Cells {
    Cells found;
    for (auto& cell : elements)
        if (cell.IsEdge(row, colume)) found.push_back(cell);
    return found;
}

template<class T>
auto SObj_BaseGridOf<T>::Normalize(const Cells& list) -> Cells {
    Cells found;
    for (auto& [r, c] : ElementPos::Normalize(list)) found.push_back(GetElementSafe(r, c));
    return found;
}

}  // namespace Puzzle
