#pragma once
#include <fmt/format.h>

#include "engine/data/log.h"
#include "puzzles/framework/grid.h"
#include "tool_core/lists.h"
#include "tool_core/tools.h"

/// Boards that are cut along the lines between their cells.
///     auto corners = Corner::CreateDictPoints(level, cells);
///     auto outline = Line::GetOutline(level, cells, corners);
///     for (auto& part : Line::SplitLines(outline, cuts, corners)) Serve(part.GetAllElements(level, corners, cells));
namespace Puzzle {

/// A corner that up to four cells share; (2, 3) is the upper left one of the cell (2, 3).
class PuzzleConnectPoint : public engine::Entity {
public:
    int row = 0, col = 0;

    int GetId() const { return GetId(row, col); }
    static int GetId(int row, int col) { return BaseElement::GetId(row, col); }
    void Init(int r, int c) { row = r, col = c; }
    std::string ToString() const { return fmt::format("({},{})", row, col); }
};

/// A kind derives its own corner from it: class Corner : public PuzzleConnectPointOf<Corner, Cell> {};
template<class TPoint, class TElement>
class PuzzleConnectPointOf : public PuzzleConnectPoint {
public:
    using Level = SObj_BaseGridOf<TElement>;
    using Cells = std::vector<Ref<TElement>>;
    using Points = std::map<int, TPoint>;  ///< By place. It owns them; they stay where they are as it grows.
    using List = std::vector<Ref<TPoint>>;

    Level* Config = nullptr;
    Ref<TElement> leftUpEle, rightDownEle;                  ///< The cells above to the left and below to the right,
    Ref<TElement> leftDownEle, rightUpEle;                  ///< but here above to the right and below to the left.
    Ref<TPoint> leftPoint, rightPoint, upPoint, downPoint;  ///< Where there are any.

    bool IsInsidePoint() const { return leftUpEle && rightUpEle && leftDownEle && rightDownEle; }
    bool IsEdgePoint() const { return !IsInsidePoint(); }
    int CalcDistance(const TPoint& other) const { return std::abs(row - other.row) + std::abs(col - other.col); }
    bool IsAdjacent(Ref<TPoint> other) const { return other && CalcDistance(*other) == 1; }

    static Points CreateDictPoints(Level&, const Cells&);  ///< All corners of the cells, joined to each other.
    static TPoint& InitPointWithElement(Points&, TElement&);
    static void InitPointWithPoint(Points&, TPoint&);
    static TPoint& GetPoint(Points&, int row, int col);  ///< Made where it is missing.

    /// The cells of the list on either side of the line between two neighbours: above and below, or left and right.
    static void OutElement(Level&, const Cells&, const TPoint& p1, const TPoint& p2, Ref<TElement>& e1,
                           Ref<TElement>& e2);
    static bool IsBetweenTwoElements(Level&, const Cells&, const TPoint& p1, const TPoint& p2);
    Ref<TPoint> GetNextEdgePoint(Level&, const Cells&, const List& visited) const;  ///< Further along the border.
};

/// A path from corner to corner. Where its ends are neighbours, it is a closed loop.
template<class TPoint, class TElement>
class PuzzleConnectLine {
public:
    using Point = PuzzleConnectPointOf<TPoint, TElement>;
    using Level = typename Point::Level;
    using Cells = typename Point::Cells;
    using Points = typename Point::Points;
    using List = typename Point::List;

    List points;

    PuzzleConnectLine() = default;
    PuzzleConnectLine(List list) : points(std::move(list)) {}

    Ref<TPoint> operator[](int index) const { return points.at(std::size_t(index)); }
    int Count() const { return int(points.size()); }
    bool IsLegal() const { return Count() > 0; }
    void AddRange(const List& more) { QvTools::AddRange(points, more); }
    Ref<TPoint> GetLast() const { return QvTool::QvExtension::GetLast(points); }
    int IndexOf(Ref<TPoint> point) const { return QvTool::QvExtension::IndexOf(points, point); }
    bool Contains(Ref<TPoint> point) const { return IndexOf(point) >= 0; }
    bool Contains(Ref<TPoint> p1, Ref<TPoint> p2) const;  ///< One after the other, in either direction.
    List GetRange(int startIndex, int count) const;
    Ref<TPoint> GetNextPoint(int index) const;     ///< From the last one on to the first, if the line is closed;
    Ref<TPoint> GetPrevousPoint(int index) const;  ///< and back.
    std::string ToString() const;

    // Of a closed loop.
    List FindInsidePoints(Points& all) const;                             ///< Not those on the loop itself.
    Cells GetAllElements(Level&, Points& all, const Cells& cells) const;  ///< All that it encloses.

    static PuzzleConnectLine GetOutline(Level&, const Cells&, Points&);  ///< The border around all cells.
    /// The parts into which the cuts divide what the outline encloses, each as a loop. A cut begins and ends on the
    /// outline or on an earlier cut; one that does not, or that leaves its part, counts for nothing.
    static std::vector<PuzzleConnectLine> SplitLines(const PuzzleConnectLine& outline,
                                                     const std::vector<PuzzleConnectLine>& cuts);
    static void SplitLines(const PuzzleConnectLine& parent, PuzzleConnectLine cut, PuzzleConnectLine& l1,
                           PuzzleConnectLine& l2);
    static bool PNPoly(float row, float col, const List& polygon);  ///< Whether the place lies inside.

private:
    bool EnclosesCell(int row, int col) const { return PNPoly(float(row) + 0.5f, float(col) + 0.5f, points); }
    bool IsPartedBy(const PuzzleConnectLine& cut) const;
};

// ---- corners --------------------------------------------------------------------------------------------------------

template<class TPoint, class TElement>
TPoint& PuzzleConnectPointOf<TPoint, TElement>::GetPoint(Points& all, int row, int col) {
    auto [found, isNew] = all.try_emplace(GetId(row, col));
    if (isNew) found->second.Init(row, col);
    return found->second;
}

template<class TPoint, class TElement>
TPoint& PuzzleConnectPointOf<TPoint, TElement>::InitPointWithElement(Points& all, TElement& cell) {
    GetPoint(all, cell.row, cell.colume).rightDownEle = cell;
    GetPoint(all, cell.row + 1, cell.colume).leftDownEle = cell;
    GetPoint(all, cell.row, cell.colume + 1).rightUpEle = cell;
    auto& last = GetPoint(all, cell.row + 1, cell.colume + 1);
    last.leftUpEle = cell;
    return last;
}

template<class TPoint, class TElement>
void PuzzleConnectPointOf<TPoint, TElement>::InitPointWithPoint(Points& all, TPoint& point) {
    auto at = [&](int row, int col) -> Ref<TPoint> {
        auto found = all.find(GetId(row, col));
        return found == all.end() ? nullptr : &found->second;
    };
    point.leftPoint = at(point.row, point.col - 1), point.rightPoint = at(point.row, point.col + 1);
    point.upPoint = at(point.row - 1, point.col), point.downPoint = at(point.row + 1, point.col);
}

template<class TPoint, class TElement>
auto PuzzleConnectPointOf<TPoint, TElement>::CreateDictPoints(Level& level, const Cells& cells) -> Points {
    Points all;
    for (auto& cell : cells) InitPointWithElement(all, *cell);
    for (auto& [id, point] : all) point.Config = &level, InitPointWithPoint(all, point);
    return all;
}

template<class TPoint, class TElement>
void PuzzleConnectPointOf<TPoint, TElement>::OutElement(Level& level, const Cells& cells, const TPoint& p1,
                                                        const TPoint& p2, Ref<TElement>& e1, Ref<TElement>& e2) {
    e1 = e2 = nullptr;
    if (p1.CalcDistance(p2) != 1) return;
    auto in = [&](int row, int col) -> Ref<TElement> {
        auto cell = level.GetElementSafe(row, col);
        return QvTool::QvExtension::Contains(cells, cell) ? cell : nullptr;
    };
    int r = std::min(p1.row, p2.row), c = std::min(p1.col, p2.col);
    e1 = p1.row == p2.row ? in(r - 1, c) : in(r, c - 1);
    e2 = in(r, c);
}

template<class TPoint, class TElement>
bool PuzzleConnectPointOf<TPoint, TElement>::IsBetweenTwoElements(Level& level, const Cells& cells, const TPoint& p1,
                                                                  const TPoint& p2) {
    Ref<TElement> e1, e2;
    OutElement(level, cells, p1, p2, e1, e2);
    return e1 && e2;
}

template<class TPoint, class TElement>
Ref<TPoint> PuzzleConnectPointOf<TPoint, TElement>::GetNextEdgePoint(Level& level, const Cells& cells,
                                                                     const List& visited) const {
    for (auto& next : {rightPoint, downPoint, leftPoint, upPoint}) {
        if (!next || next->IsInsidePoint() || QvTool::QvExtension::Contains(visited, next)) continue;
        Ref<TElement> e1, e2;
        OutElement(level, cells, *visited.back(), *next, e1, e2);
        if (bool(e1) != bool(e2)) return next;
        if (next == downPoint) engine::LogInfo("down 两边元素不正确");
    }
    return {};
}

// ---- lines ----------------------------------------------------------------------------------------------------------

template<class TPoint, class TElement>
bool PuzzleConnectLine<TPoint, TElement>::Contains(Ref<TPoint> p1, Ref<TPoint> p2) const {
    int index = IndexOf(p1);
    return index >= 0 && p2 && (GetNextPoint(index) == p2 || GetPrevousPoint(index) == p2);
}

template<class TPoint, class TElement>
auto PuzzleConnectLine<TPoint, TElement>::GetRange(int startIndex, int count) const -> List {
    return {points.begin() + startIndex, points.begin() + startIndex + count};
}

template<class TPoint, class TElement>
Ref<TPoint> PuzzleConnectLine<TPoint, TElement>::GetNextPoint(int index) const {
    if (index + 1 < Count()) return points[std::size_t(index + 1)];
    return IsLegal() && points.front()->IsAdjacent(points.back()) ? points.front() : nullptr;
}

template<class TPoint, class TElement>
Ref<TPoint> PuzzleConnectLine<TPoint, TElement>::GetPrevousPoint(int index) const {
    if (index > 0) return points[std::size_t(index - 1)];
    return IsLegal() && points.front()->IsAdjacent(points.back()) ? points.back() : nullptr;
}

template<class TPoint, class TElement>
std::string PuzzleConnectLine<TPoint, TElement>::ToString() const {
    std::string text;
    for (auto& point : points) text += (text.empty() ? "" : ",") + point->ToString();
    return "[" + text + "]";
}

// ---- loops ----------------------------------------------------------------------------------------------------------

/// A line from the place towards row 0 crosses the border of what it lies in an odd number of times.
template<class TPoint, class TElement>
bool PuzzleConnectLine<TPoint, TElement>::PNPoly(float row, float col, const List& polygon) {
    bool inside = false;
    for (std::size_t i = 0; i < polygon.size(); i++) {
        auto &a = *polygon[i], &b = *polygon[i == 0 ? polygon.size() - 1 : i - 1];
        float rowA = float(a.row), colA = float(a.col), rowB = float(b.row), colB = float(b.col);
        if ((colA > col) != (colB > col) && row < (col - colA) * (rowB - rowA) / (colB - colA) + rowA) inside = !inside;
    }
    return inside;
}

template<class TPoint, class TElement>
auto PuzzleConnectLine<TPoint, TElement>::FindInsidePoints(Points& all) const -> List {
    List inside;
    for (auto& [id, point] : all)
        if (!Contains(point) && PNPoly(float(point.row), float(point.col), points)) inside.push_back(point);
    return inside;
}

template<class TPoint, class TElement>
auto PuzzleConnectLine<TPoint, TElement>::GetAllElements(Level& level, Points& all, const Cells& cells) const -> Cells {
    Cells enclosed;
    auto corners = FindInsidePoints(all);
    QvTools::AddRange(corners, points);
    for (auto& corner : corners) {
        auto cell = level.GetElementSafe(corner->row, corner->col);
        if (cell && EnclosesCell(cell->row, cell->colume) && QvTool::QvExtension::Contains(cells, cell))
            enclosed.push_back(cell);
    }
    return enclosed;
}

template<class TPoint, class TElement>
auto PuzzleConnectLine<TPoint, TElement>::GetOutline(Level& level, const Cells& cells, Points& all)
    -> PuzzleConnectLine {
    auto first = std::ranges::find_if(all, [](auto& entry) { return entry.second.IsEdgePoint(); });
    if (first == all.end()) return {};
    PuzzleConnectLine outline;
    for (Ref<TPoint> next = first->second; next; next = next->GetNextEdgePoint(level, cells, outline.points))
        outline.points.push_back(next);
    return outline;
}

// ---- cuts -----------------------------------------------------------------------------------------------------------

template<class TPoint, class TElement>
void PuzzleConnectLine<TPoint, TElement>::SplitLines(const PuzzleConnectLine& parent, PuzzleConnectLine cut,
                                                     PuzzleConnectLine& l1, PuzzleConnectLine& l2) {
    int a = parent.IndexOf(cut.points.front()), b = parent.IndexOf(cut.points.back());
    if (b < a) std::swap(a, b), std::ranges::reverse(cut.points);
    l1 = parent.GetRange(0, a);
    l1.AddRange(cut.points);
    l1.AddRange(parent.GetRange(b + 1, parent.Count() - b - 1));
    std::ranges::reverse(cut.points);
    l2 = cut;
    l2.AddRange(parent.GetRange(a + 1, b - a - 1));
}

/// Every step of the cut has a part of this region beside it. The cell below or to the right of a step bears the
/// smaller row and column of its two corners.
template<class TPoint, class TElement>
bool PuzzleConnectLine<TPoint, TElement>::IsPartedBy(const PuzzleConnectLine& cut) const {
    if (cut.Count() < 2 || !Contains(cut.points.front()) || !Contains(cut.points.back())) return false;
    for (int i = 1; i < cut.Count(); i++)
        if (!EnclosesCell(std::min(cut[i - 1]->row, cut[i]->row), std::min(cut[i - 1]->col, cut[i]->col))) return false;
    return true;
}

template<class TPoint, class TElement>
auto PuzzleConnectLine<TPoint, TElement>::SplitLines(const PuzzleConnectLine& outline,
                                                     const std::vector<PuzzleConnectLine>& cuts)
    -> std::vector<PuzzleConnectLine> {
    std::vector regions{outline};
    for (auto& cut : cuts) {
        auto parent = std::ranges::find_if(regions, [&](auto& region) { return region.IsPartedBy(cut); });
        if (parent == regions.end()) continue;
        PuzzleConnectLine l1, l2;
        SplitLines(*parent, cut, l1, l2);
        regions.erase(parent);
        regions.push_back(l1), regions.push_back(l2);
    }
    return regions;
}

}  // namespace Puzzle
