/*
 * Runs a puzzle in which a sheet of cells is cut along grid corners into a set number of shares
 * that must match in shape and sweets. The level object holds the rules and the state: the open
 * cut in curSelectedPoint, finished cuts in curLines, and splitLines, the borders derived from
 * them. Corner and table views pass input to the controller, which asks the board and redraws with
 * ShowCuts. EndCut closes a cut and judges the shares: an equal division is served plate by plate
 * before the next level, while an unequal one can be taken back.
 */
#include "puzzles/split.h"

#include <numeric>

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "input/cursor.h"
#include "input/press.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/tools.h"
#include "tool_core/ui_extensions.h"

using namespace QvTool::QvExtension;
using engine::PointerEvent, GameInput::CursorCtrl;

namespace Puzzle {

using TapOpenAverageSplitPanel = TapOpenPanelLevels<AverageSplitCtrl, SObj_AverageSplitLevel>;
using TapOpenAverageSplitPanel_Mini =
    TapOpenPanelLevels_Mini<AverageSplitCtrl, SObj_AverageSplitLevel, &PuzzleData::SplitLevel>;

REGISTER(Puzzle::SObj_AverageSplitLevel)
REGISTER_NAMED("Puzzle.SObj_RandomAverageSplitLevel", SObj_RandomAverageSplitLevel)
REGISTER(Puzzle::AverageSplitItem)
REGISTER(Puzzle::AverageSplitPoint)
REGISTER(Puzzle::AverageSplitTable)
REGISTER(Puzzle::AverageSplitLine)
REGISTER(Puzzle::AverageSplitPlate)
REGISTER(Puzzle::AverageSplitCtrl)
REGISTER_NAMED("Puzzle.TapOpenAverageSplitPanel", TapOpenAverageSplitPanel)
REGISTER_NAMED("Puzzle.TapOpenAverageSplitPanel_Mini", TapOpenAverageSplitPanel_Mini)

static constexpr LogSwitch AverageSplitLog{"AverageSplitLog"};

// ---- the sugar ------------------------------------------------------------------------------------------------------

void SObj_AverageSplitLevel::OnMark(Element& cell, const std::string& mark) {
    // Numbered marks count from 1 and types from 0, so "3" becomes type 2.
    cell.eType = mark == "#" ? Element::EmptyType : mark == "." ? Element::DefaultType : ToInt(mark) - 1;
}

// The order matters: the corners are made from RealElement, and the outline needs both. Before the
// first cut that outline is the sole border.
void SObj_AverageSplitLevel::OnInitEnd() {
    RealElement.clear();
    for (auto& [id, cell] : dictLink)
        if (!cell->IsEmpty()) RealElement.push_back(cell);
    dictPoint = Point::CreateDictPoints(*this, RealElement);
    splitLines = {Line::GetOutline(*this, RealElement, dictPoint)};
}

// Gives each kind of sweet a random picture of its own. Cells of one kind stay alike and different
// kinds stay different, which IsSame() relies on: types 0, 0, 1 may become 3, 3, 0 but not 3, 3,
// 3. There must be at least as many pictures as kinds.
void SObj_AverageSplitLevel::RandomSugar(int pictures) {
    std::vector<int> left(std::size_t(pictures), 0);
    std::iota(left.begin(), left.end(), 0);
    std::map<int, int> drawn;
    for (auto& cell : elements) {
        if (cell.eType < 0) continue;
        if (!drawn.contains(cell.eType)) drawn[cell.eType] = PopRandom(left);
        cell.eType = drawn[cell.eType];
    }
}

auto SObj_AverageSplitLevel::GetPoint(int r, int c) -> Ref<Point> {
    Links();
    auto found = dictPoint.find(Point::GetId(r, c));
    // Null means that there is no corner at this place; the corner views then switch themselves
    // off.
    return found == dictPoint.end() ? nullptr : &found->second;
}

// ---- cuts -----------------------------------------------------------------------------------------------------------

bool SObj_AverageSplitLevel::IsOnLine(Ref<Point> point) const {
    // Borders include finished cuts as well as the outline, so a new cut may start or end on an
    // earlier one.
    return std::ranges::any_of(splitLines, [&](auto& border) { return border.Contains(point); });
}

bool SObj_AverageSplitLevel::CanAdd(Ref<Point> point) {
    // The first corner has to lie on a border; later ones need an open way from the last corner.
    return curSelectedPoint.empty() ? IsOnLine(point) : IsWay(curSelectedPoint.back(), point);
}

bool SObj_AverageSplitLevel::IsWay(Ref<Point> from, Ref<Point> to) {
    Ref<Element> one, other;
    Point::OutElement(*this, RealElement, *from, *to, one, other);
    // A step needs a cell found beside it and must not run along an existing border, or the same
    // edge would be cut twice.
    return (one || other) && std::ranges::none_of(splitLines, [&](auto& border) { return border.Contains(from, to); });
}

bool SObj_AverageSplitLevel::IsComplete() {
    auto& cut = curSelectedPoint;
    if (cut.size() < 2 || !IsOnLine(cut.front()) || !IsOnLine(cut.back())) return false;
    // Two border corners alone do not prove a cut, so a single step must also pass between two
    // cells. Longer cuts have had their steps checked by IsWay() already.
    return cut.size() > 2 || Point::IsBetweenTwoElements(*this, RealElement, *cut[0], *cut[1]);
}

bool SObj_AverageSplitLevel::SelectPoint(Ref<Point> point) {
    auto& cut = curSelectedPoint;
    // Going back to the corner before the last undoes one step. With a cut of A, B, C, choosing B
    // leaves A, B, while A or C is refused and changes nothing.
    if (int place = IndexOf(cut, point); place >= 0) {
        if (place != int(cut.size()) - 2) return false;
        cut.pop_back();
        return true;
    }
    // A complete cut has reached a border again and takes no further corners; it can still be
    // shortened by the step back above.
    if (IsComplete() || !CanAdd(point)) return false;
    cut.push_back(point);
    return true;
}

bool SObj_AverageSplitLevel::EndCut() {
    bool isComplete = IsComplete();
    if (isComplete) {
        curLines.push_back(curSelectedPoint);
        // The borders are worked out anew from the outline and the whole list of cuts. TakeBack()
        // does the same, so removing a cut needs no way to join shares again.
        splitLines = Line::SplitLines(Line::GetOutline(*this, RealElement, dictPoint), curLines);
    }
    // An incomplete cut is dropped here too, so anything that needs its corners has to run before
    // this call.
    curSelectedPoint.clear();
    return isComplete;
}

bool SObj_AverageSplitLevel::TakeBack() {
    // An open cut goes first and leaves the finished ones alone; a second call then removes the
    // latest finished cut.
    if (!curSelectedPoint.empty()) {
        curSelectedPoint.clear();
        return true;
    }
    if (curLines.empty()) return false;
    curLines.pop_back();
    splitLines = Line::SplitLines(Line::GetOutline(*this, RealElement, dictPoint), curLines);
    return true;
}

/// One share covers the other in some way, sweet on sweet.
bool SObj_AverageSplitLevel::IsSame(const Cells& one, const Cells& other) {
    // Each way maps the cells of one share to those of the other: way[i] is the place in other
    // that one[i] falls on. A single way with equal types throughout is enough.
    auto ways = CompareShape(one, other);
    return ways && std::ranges::any_of(*ways, [&](auto& way) {
               for (std::size_t i = 0; i < one.size(); i++)
                   if (one[i]->eType != other[std::size_t(way[i])]->eType) return false;
               return true;
           });
}

auto SObj_AverageSplitLevel::Check() -> Division {
    // These shares are kept after the check, for ShowSweets() and for serving.
    lastSplitEles.clear();
    for (auto& border : splitLines) lastSplitEles.push_back(border.GetAllElements(*this, dictPoint, RealElement));
    int count = int(lastSplitEles.size());
    // With a target of 3, two shares leave the puzzle open, while four are Unequal whatever their
    // shapes, because further cuts cannot lower the number.
    if (count < targetLength) return Division::Unfinished;
    bool isEqual = count == targetLength &&
                   std::ranges::all_of(lastSplitEles, [&](auto& share) { return IsSame(lastSplitEles[0], share); });
    return isEqual ? Division::Equal : Division::Unequal;
}

// ---- views ----------------------------------------------------------------------------------------------------------

static AverageSplitCtrl& AverageSplit() { return *AverageSplitCtrl::instance(); }

void AverageSplitItem::OnRefresh() {
    bool isSugar = curElement && !curElement->IsEmpty();
    goParent->SetActive(isSugar);
    Show(goMask, false);
    auto& pictures = AverageSplit().sprsSugar;
    SetSprite(imgIcon, isSugar && curElement->eType >= 0 ? pictures.at(std::size_t(curElement->eType)) : nullptr);
}

void AverageSplitItem::RefreshOutline(const SObj_AverageSplitLevel::Cells& part) {
    if (!curElement) return;
    // A side of the cell is an end when the neighbour there is not in the given part. The same
    // code therefore outlines the whole sheet or a single share.
    auto ends = [&](int row, int col) {
        return !Contains(part, AverageSplit().board->GetElement(*curElement, row, col));
    };
    bool up = ends(-1, 0), down = ends(1, 0), left = ends(0, -1), right = ends(0, 1);
    auto show = [&](Ref<Object>& piece, const Ref<Image>& pattern, bool isShown) {
        // Outline pieces are copied from the panel's patterns when first needed, then kept and
        // merely shown or hidden.
        if (!piece && pattern && isShown) piece = QvTools::AddGameObj(goParent, Ref<Object>(pattern->object()));
        Show(piece, isShown);
    };
    auto& panel = AverageSplit();
    show(rtUp, panel.outline_Up.item01, up);
    show(rtDown, panel.outline_Down.item01, down);
    show(rtLeft, panel.outline_Left.item01, left);
    show(rtRight, panel.outline_Right.item01, right);
    show(rtUL, panel.outline_UpLeft.item01, up && left);
    show(rtUR, panel.outline_UpRight.item01, up && right);
    show(rtDL, panel.outline_DownLeft.item01, down && left);
    show(rtDR, panel.outline_DownRight.item01, down && right);
}

void AverageSplitPoint::OnRefresh() {
    imgSelected->object().SetActive(bool(curPoint));
    object().Get<engine::Selectable>()->interactable = bool(curPoint);
    // Passing false also keeps SetSelected() from asking the board about a null corner.
    SetSelected(false);
}
void AverageSplitPoint::SetSelected(bool isSelected) {
    // Corners inside the sheet get no mark, even as part of the cut; the mark shows where it meets
    // a border.
    imgSelected->SetEnabled(isSelected && AverageSplit().board->IsOnLine(curPoint));
}

void AverageSplitPoint::HandlePointerClick(PointerEvent& event) {
    if (GameInput::IsTap(event) && AverageSplit().hand.Is(event)) HandleSubmit(event);
}
void AverageSplitPoint::HandleSubmit(PointerEvent&) {
    // With a cut open, a tap adds this corner and closes the cut at once. Longer cuts grow between
    // the two taps, as the pointer enters corners or the selection moves over them.
    AverageSplit().IsStarting() ? AverageSplit().SelectEndPoint(*this) : AverageSplit().SelectPoint(*this);
}
void AverageSplitPoint::HandleBeginDrag(PointerEvent& event) {
    if (AverageSplit().BeginStroke(event, curPoint)) AverageSplit().SelectPoint(*this);
}
void AverageSplitPoint::HandleDrop(PointerEvent& event) {
    if (AverageSplit().hand.Draws(event) && AverageSplit().IsStarting()) AverageSplit().SelectEndPoint(*this);
}
void AverageSplitPoint::HandleDrag(PointerEvent& event) { AverageSplit().DrawStroke(event); }
void AverageSplitPoint::HandleEndDrag(PointerEvent& event) { AverageSplit().EndStroke(event); }

/// Keys and gamepad cut by what they select: their cursor follows, and would cut corners.
void AverageSplitPoint::HandlePointerEnter(PointerEvent& event) {
    if (!engine::navigation.leads && AverageSplit().IsStarting() && AverageSplit().hand.Is(event))
        AverageSplit().GoOnTo(*this);
}
void AverageSplitPoint::HandleSelect(PointerEvent&) {
    AverageSplit().OnSelectItemWithGamePad(*this, false);
    if (engine::navigation.leads && AverageSplit().IsStarting()) AverageSplit().GoOnTo(*this);
}

// A stroke that starts off the corners has no first point; DrawStroke() finds one on its way.
void AverageSplitTable::HandleBeginDrag(PointerEvent& event) { AverageSplit().BeginStroke(event, nullptr); }
void AverageSplitTable::HandleDrag(PointerEvent& event) { AverageSplit().DrawStroke(event); }
void AverageSplitTable::HandleEndDrag(PointerEvent& event) { AverageSplit().EndStroke(event); }

void AverageSplitLine::Refresh(const AverageSplitPoint& from, const AverageSplitPoint& to, bool isSelected) {
    object().SetPosition((from.object().Position() + to.object().Position()) * 0.5f);
    // Corners in the same row are joined by a line at 0 degrees, others by one at 90, so the two
    // must be neighbours in a row or column.
    object().SetLocalAngle(from.curPoint->row == to.curPoint->row ? 0 : 90);
    imgSelected->SetEnabled(isSelected);
    imgDefault->SetEnabled(!isSelected);
}

// ---- plates ---------------------------------------------------------------------------------------------------------

void AverageSplitPlate::Show(Ref<Object> hint) {
    object().SetActive(true);
    tweenPosition->RePlayForward();
    QvTools::DestroyChildren(goItemParent);
    if (goHint) engine::world.Destroy(*goHint);
    // The hint goes beside goItemParent, not into it. DestroyChildren() therefore doesn't reach
    // it, which is why it is destroyed separately, and centring the share leaves it out.
    goHint = hint ? QvTools::AddGameObj(goItemParent->Parent(), hint) : nullptr;
    if (goHint) goHint->SetSiblingIndex(0);
}

void AverageSplitPlate::Serve(const SObj_AverageSplitLevel::Cells& part, int size) {
    // Needs its full name, since the plate's own Show() hides the function.
    QvTool::QvExtension::Show(goHint, false);
    for (auto& cell : part) {
        auto view = AverageSplit().GetItem(cell->row, cell->colume);
        auto served = QvTools::AddChild(goItemParent, view);
        // The place on the sheet is kept so that the cells still form the share; the whole group
        // is centred afterwards.
        served->object().SetLocalPosition(view->object().LocalPosition());
        served->Refresh(cell);
        // Has to follow Refresh(), which gives the copy the cell whose neighbours are looked up.
        served->RefreshOutline(part);
    }
    QvTools::SetChildrenToCenter(*goItemParent);
    // The longer side decides the size: a share 4 cells long starts at a scale of 0.3 and shrinks
    // to 0.2.
    float scale = 0.8f / float(size);
    goItemParent->SetLocalScale({scale + 0.1f, scale + 0.1f, 1});
    QvTool::QvTweenExtension::QvScaleTo(goItemParent, {scale, scale, 1}, 0.2f);
}

// ---- the player's knife ---------------------------------------------------------------------------------------------

void AverageSplitCtrl::SelectPoint(AverageSplitPoint& view) {
    if (!CanInput() || !view.curPoint) return;
    if (!board->SelectPoint(view.curPoint)) {
        // With a cut open, a refused corner is passed over in silence, since strokes offer the
        // same corner many times. A refused first corner gets a sound and a hint at where to
        // start.
        if (IsStarting()) return;
        PlayDisableSound();
        return ShowStarts();
    }
    AverageSplitLog("---添加点 {} ,当前数量 {}", view.curPoint->ToString(), board->curSelectedPoint.size());
    SetToSelection(Ref(view));  // also for a mouse: the selection comes back after the help, and would go on from there
    PlayPointerDownSound();
    DoPressDown({});
    ShowCuts();
}

/// One that begins elsewhere is a cut of its own, even if a click has left one open.
bool AverageSplitCtrl::BeginStroke(const PointerEvent& event, Ref<SObj_AverageSplitLevel::Point> from) {
    if (event.button != 0 || !hand.Is(event)) return false;
    hand.Draw(event);
    auto& cut = board->curSelectedPoint;
    // The stroke continues the open cut if it starts at its last corner or one step from it.
    // IsStarting() is tested first because back() needs a corner.
    bool goesOn = from && IsStarting() && (cut.back() == from || board->IsWay(cut.back(), from));
    if (IsStarting() && !board->IsComplete() && !goesOn) OnBackPrevious();
    return true;
}

/// A quick hand may be corners ahead.
void AverageSplitCtrl::DrawStroke(const PointerEvent& event) {
    if (engine::navigation.leads || !hand.Draws(event)) return;
    auto corners = pointPool.GetActiveList();
    // The movement since the last event is tested about every 10 units, oldest place first, so
    // that corners join the cut in the order they were passed. A delta of 25 gives 3 places: two
    // thirds back, one third back and the current one.
    int steps = 1 + int(Length(event.delta) / 10);
    for (int left = steps - 1; left >= 0; left--) {
        auto place = event.position - event.delta * (float(left) / float(steps));
        for (auto& view : corners)
            if (view->object().Get<engine::UIRect>()->Contains(place)) GoOnTo(*view);
    }
}

/// Along the edge nothing is cut yet: it begins where the player turns into the sugar.
void AverageSplitCtrl::GoOnTo(AverageSplitPoint& view) {
    if (!CanInput()) return;
    auto& cut = board->curSelectedPoint;
    bool isAtEdge = board->IsOnLine(view.curPoint);
    // Moving from one edge corner to another with no way between them shifts the start: the old
    // corner is dropped and SelectPoint() begins at the new one. If there is a way, the corner is
    // kept and the cut goes through.
    if (isAtEdge && cut.size() == 1 && cut[0] != view.curPoint && !board->IsWay(cut[0], view.curPoint)) cut.clear();
    // Inside the sheet a corner counts once a cut is open, since none can begin there.
    if (isAtEdge || IsStarting()) SelectPoint(view);
}

/// One that has cut through may end anywhere.
void AverageSplitCtrl::EndStroke(const PointerEvent& event) {
    if (!hand.Draws(event)) return;
    hand.Lift();
    // After a drop that closed the cut, curSelectedPoint is empty and IsComplete() is false, so it
    // isn't closed twice. An incomplete cut stays open, and the next stroke or tap can go on with
    // it.
    if (CanInput() && board->IsComplete()) EndCut();
}

void AverageSplitCtrl::SelectEndPoint(AverageSplitPoint& view) {
    if (!CanInput() || !view.curPoint) return;
    // The corner may already be the last of the cut, reached by hovering or selection.
    // SelectPoint() then changes nothing, and the cut is still closed.
    SelectPoint(view);
    EndCut();
}

void AverageSplitCtrl::EndCut() {
    DoPickDown();
    // Must come before board->EndCut(), which clears the corners that the hint starts from.
    ShowWays();
    using enum SObj_AverageSplitLevel::Division;
    auto division = board->EndCut() ? board->Check() : Unfinished;
    isFailed = division == Unequal;
    if (division == Equal) Solved();
    PlayPointerUpSound();
    ShowCuts();
    if (isFailed) {
        AverageSplitLog("游戏失败");
        // Runs after ShowCuts(), which makes the back button visible that is selected here on
        // failure.
        DoDefaultSelection();
        ShowSweets();
    }
    if (division == Equal) ServeNext(0);
}

/// A cut that is no whole one will be gone: the corners swell to which it could have gone on.
void AverageSplitCtrl::ShowWays() {
    if (!IsStarting() || board->IsComplete()) return;
    auto ways = WaysFrom(board->curSelectedPoint.back());
    // If the last corner has nowhere to go, the possible starting corners are shown instead.
    ways.empty() ? ShowStarts() : ShowReasons(ways);
}
void AverageSplitCtrl::ShowStarts() {
    auto corners = pointPool.GetActiveList();
    std::erase_if(corners, [this](auto& view) {
        // A border corner without an open way is no use as a start, so it is left out.
        return !view->curPoint || !board->IsOnLine(view->curPoint) || WaysFrom(view->curPoint).empty();
    });
    ShowReasons(corners);
}
auto AverageSplitCtrl::WaysFrom(Ref<SObj_AverageSplitLevel::Point> point) const -> Corners {
    auto ways = pointPool.GetActiveList();
    // Works on a list of its own, so that filtering doesn't touch the pool.
    std::erase_if(ways, [&](auto& view) {
        return !view->curPoint || Contains(board->curSelectedPoint, view->curPoint) ||
               !board->IsWay(point, view->curPoint);
    });
    return ways;
}
void AverageSplitCtrl::ShowReasons(const Corners& corners) {
    for (auto& view : corners) ShowReason(view->imgSelected->object(), 2);
}

/// Shares of one shape look right: it is the sweets that lie otherwise.
void AverageSplitCtrl::ShowSweets() {
    auto& shares = board->lastSplitEles;
    // Sweets swell when the number and shapes of the shares are right and the sweets alone differ.
    // With a wrong number or shape nothing swells, as the sweets are not what failed.
    bool isOneShape = GetCount(shares) == board->targetLength && std::ranges::all_of(shares, [&](auto& share) {
                          auto ways = SObj_AverageSplitLevel::CompareShape(shares[0], share);
                          return ways && !ways->empty();
                      });
    for (auto& cell : board->RealElement)
        if (isOneShape && cell->eType >= 0) ShowReason(GetItem(cell->row, cell->colume)->imgIcon->object(), 1.5f);
}

bool AverageSplitCtrl::OnBackPrevious() {
    // Read before TakeBack() removes the line. A failure comes from a finished cut, so curLines
    // has a last entry here.
    auto end = isFailed ? board->curLines.back().GetLast() : nullptr;
    // A gamepad's button for it is pressed again and again: once too often doesn't close the board.
    if (!canInput() || !board->TakeBack()) return IsGamepad();
    AverageSplitLog("--返回上一步");
    isFailed = false;
    // After a failure the selection was on the back button; it returns to the corner where the
    // removed cut ended.
    if (end) SetToSelection(pointPool.At(end->row, end->col));
    DoPickDown();
    PlayPointerUpSound();
    if (board->curLines.empty()) PlayOpenSound();
    ShowCuts();
    return true;
}

void AverageSplitCtrl::ShowCuts() {
    // The lines are drawn anew from the board instead of being updated one by one. A cut of 4
    // corners takes 3 lines from the pool.
    linePool.HideAll();
    auto show = [&](auto& cut, bool isSelected) {
        for (std::size_t i = 1; i < cut.size(); i++)
            linePool.GetNextItem()->Refresh(*pointPool.At(cut[i - 1]->row, cut[i - 1]->col),
                                            *pointPool.At(cut[i]->row, cut[i]->col), isSelected);
    };
    for (auto& line : board->curLines) show(line.points, false);
    show(board->curSelectedPoint, true);
    for (auto& view : pointPool.GetActiveList())
        view->SetSelected(view->curPoint && Contains(board->curSelectedPoint, view->curPoint));
    Show(goPreBack, !board->curLines.empty() && canInput());
    Show(goWrong, isFailed);
}

/// One share after another, half a second apart.
void AverageSplitCtrl::ServeNext(std::size_t plate) {
    // ShowPlates() keeps no more plates than targetLength, and an equal division has exactly that
    // many shares, so each plate finds its share.
    if (plate == curShowPlates.size()) return ToNextLevel();
    int columes, rows;
    // The shares have one shape, so the first gives the size for them all; the longer side stays
    // the same if another lies turned.
    SObj_AverageSplitLevel::CalcWidthAndHeight(board->lastSplitEles[0], columes, rows);
    soundOnPlate.Play();
    curShowPlates[plate]->Serve(board->lastSplitEles[plate], std::max(rows, columes));
    Later(RealSeconds(0.5f), [=, this] { ServeNext(plate + 1); });
}

// ---- levels ---------------------------------------------------------------------------------------------------------

void AverageSplitCtrl::OnLoadLevel() {
    isFailed = false;
    hand.Lift();
    DoPickDown();
    // The board is a copy, so that new pictures and cuts are not written into the level itself.
    board = std::make_shared<SObj_AverageSplitLevel>(*curLevel);
    // Comes before LayOut() and ShowPlates(), as both the icons and the hint depend on the
    // pictures drawn.
    board->RandomSugar(int(sprsSugar.size()));
    LayOut();
    if (txtLevelTitel) txtLevelTitel->Fill(std::to_string(board->targetLength));
    ShowPlates();
    ShowCuts();
}
void AverageSplitCtrl::OnReady() {
    AverageSplitPanel::OnReady();
    eventOnLoadLevel.Raise();
}

/// The corners lie in a grid of their own, which has the same middle and one more row and column. A small sheet is
/// shown as large as a large one.
void AverageSplitCtrl::LayOut() {
    auto& sheet = *gridLayout->object().Parent();
    auto room = sheet.Get<engine::UIRect>()->Size() / gridLayout->cell;
    // The room is measured in cells: with room for 8 by 8, a sheet of 10 columns and 5 rows is
    // scaled to 0.8, and one of 4 by 4 would get 2 but stops at 1.6.
    float scale = std::min({room.x / float(board->colume), room.y / float(board->row), 1.6f});
    sheet.SetLocalScale({scale, scale, 1});
    itemPool.Lay(gridLayout, board->row, board->colume, [&](AverageSplitItem& view, int row, int colume) {
        view.Refresh(board->GetElementSafe(row, colume));
        view.RefreshOutline(board->RealElement);
    });
    // Corners enclose the cells: 3 rows of 4 cells have 4 rows of 5 corners.
    pointPool.Lay(gridPoint, board->row + 1, board->colume + 1,
                  [&](AverageSplitPoint& view, int row, int colume) { view.Refresh(board->GetPoint(row, colume)); });
}

/// Two children sit face to face.
void AverageSplitCtrl::ShowPlates() {
    auto all = leftPlates;
    QvTools::AddRange(all, rightPlates);
    // For two shares one plate comes from each side; otherwise random plates are dropped until
    // targetLength are left.
    curShowPlates = board->targetLength == 2 ? std::vector{GetRandom(leftPlates), GetRandom(rightPlates)} : all;
    while (int(curShowPlates.size()) > board->targetLength) PopRandom(curShowPlates);
    for (auto& plate : all) Contains(curShowPlates, plate) ? plate->Show(GetHint()) : plate->Hide();
}

Ref<Object> AverageSplitCtrl::GetHint() const {
    unsigned sweets = 0;
    for (auto& cell : board->RealElement)
        if (cell->eType >= 0) sweets |= 1u << cell->eType;
    if (tableSugar && sweets != 0)
        for (auto& row : *tableSugar.Rows)
            if (row.sugarType.bits == sweets) return row.hint;
    return {};
}

void AverageSplitCtrl::DoDefaultSelection() {
    if (isFailed) return SetToSelection(goPreBack);  // no corner answers
    auto corners = pointPool.GetActiveList();
    // Keeps the corners on a border, since a cut can start from no others.
    std::erase_if(corners, [this](auto& view) { return !board->IsOnLine(view->curPoint); });
    QvTools::DoRecentSelection(corners, CursorCtrl::GetCursorPos());
}

void AverageSplitCtrl::ToNextLevel() {
    // The delay runs beside the base class's step and doesn't hold it up. The plates are read from
    // curShowPlates when the time is over, not when it starts.
    Later(Seconds(0.5f), [this] {
        for (auto& plate : curShowPlates) plate->OnFinish();
    });
    AverageSplitPanel::ToNextLevel();
}

void AverageSplitCtrl::LevelPassWithFlow(Level next) {
    // The base step is handed over as a callback with the display's change of state, and next is
    // captured by value so that it outlives this call.
    PM_Extensions::SetState(fsmDisplay, "NextLevel",
                            InRound([this, next] { AverageSplitPanel::LevelPassWithFlow(next); }));
}

}  // namespace Puzzle
