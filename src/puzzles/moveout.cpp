/*
 * Plays a sliding-block puzzle on a private copy of the level. The rules at the top decide where a
 * block fits, and the block views and the panel both change its place through the level's MoveTo.
 * A dragged block takes cells on the board while the hand pulls it, and its picture follows frame
 * by frame. Laying down, cancelling and single steps end in a short timed slide instead. Only the
 * end of such a slide can lead to the next level, so drawing the target across the exit isn't
 * enough. Block views point into the board's block list and must be refreshed whenever the board
 * is replaced.
 */
#include "puzzles/moveout.h"

#include <limits>

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "input/cursor.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/game_clock.h"

using namespace QvTool::QvExtension;
using engine::Vec2;

namespace Puzzle {

using TapOpenMoveOutPanel = TapOpenPanelSingleLevel<MoveOutCtrl, SObj_MoveOutLevel>;
using TapOpenMoveOutPanel_Mini = TapOpenPanelLevels_Mini<MoveOutCtrl, SObj_MoveOutLevel, &PuzzleData::MoveOutLevel>;

REGISTER(Puzzle::SObj_MoveOutLevel)
REGISTER_NAMED("Puzzle.SObj_RandomMoveOutLevel", SObj_RandomMoveOutLevel)
REGISTER(Puzzle::MoveOutGridElement)
REGISTER(Puzzle::MoveOutItem)
REGISTER(Puzzle::MoveOutCtrl)
REGISTER_NAMED("Puzzle.TapOpenMoveOutPanel", TapOpenMoveOutPanel)
REGISTER_NAMED("Puzzle.TapOpenMoveOutPanel_Mini", TapOpenMoveOutPanel_Mini)

static constexpr LogSwitch MoveOutLog{"MoveOutLog"};

// ---- the rules ------------------------------------------------------------------------------------------------------

void SObj_MoveOutLevel::OnMark(Element& cell, const std::string& mark) {
    using enum Element::EType;
    cell.eType = mark == "#" ? Hide : mark == "*" ? Target : Normal;
}

void SObj_MoveOutLevel::OnInitEnd() {
    // Searching by name finds the first entry, so an entry that isn't its own search result is a
    // repetition. Three shapes of one name give two messages.
    for (auto shape = configs.begin(); shape != configs.end(); ++shape)
        if (std::ranges::find(configs, shape->name, &Config::name) != shape)
            engine::LogError("SObj_MoveOutLevel - 重复的元素：" + shape->name);
}

auto SObj_MoveOutLevel::Config::Bounds() const -> std::pair<ItemPos, ItemPos> {
    // Both corners start at the centre cell (0, 0), so it is counted though extraPoses leaves it
    // out. With the single extra cell (1, 0) the corners are (0, 0) and (1, 0): width 2, height 1.
    ItemPos low, high;
    for (auto& [x, y] : extraPoses) {
        low = {std::min(low.x, x), std::min(low.y, y)};
        high = {std::max(high.x, x), std::max(high.y, y)};
    }
    return {low, high};
}

auto SObj_MoveOutLevel::GetConfig(const ItemInfo& block) const -> const Config& {
    auto found = std::ranges::find(configs, block.itemName, &Config::name);
    // The reference points into configs, so a missing shape can't be answered with an empty one;
    // it throws.
    if (found == configs.end()) throw std::runtime_error(name + " has no shape " + block.itemName);
    return *found;
}

Shape SObj_MoveOutLevel::GetCells(const ItemInfo& block, int row, int col) const {
    Shape cells{{row, col}};
    // y counts upwards but rows count down, hence the minus: from row 2, column 1 an extra cell
    // (0, 1) lies in row 1, column 1.
    for (auto& [x, y] : GetConfig(block).extraPoses) cells.emplace_back(row - y, col + x);
    return cells;
}

bool SObj_MoveOutLevel::CanMoveTo(const ItemInfo& block, int row, int col) {
    // A locked direction is measured from where the block lies now, so staying in its own row or
    // column is still allowed.
    if ((!block.canMoveHor && col != block.col) || (!block.canMoveVer && row != block.row)) return false;
    auto wanted = GetCells(block, row, col);
    for (auto& place : wanted)
        if (auto cell = GetElementSafe(place.row, place.col); !cell || cell->isHide()) return false;
    // The block itself is told apart by its address, so it must be the entry in itemInfos and not
    // a copy. Otherwise a block two cells wide would be stopped by its own old cells when it moves
    // by one.
    return std::ranges::none_of(itemInfos, [&](auto& other) {
        auto taken = GetCells(other, other.row, other.col);
        return &other != &block && std::ranges::find_first_of(wanted, taken) != wanted.end();
    });
}

void SObj_MoveOutLevel::MoveTo(ItemInfo& block, int row, int col) {
    if (!CanMoveTo(block, row, col)) return;
    block.row = row, block.col = col;
    MoveOutLog("移动到-{},{}", row, col);
}

bool SObj_MoveOutLevel::IsFinished(const ItemInfo& block) {
    // Just the centre cell has to lie on the exit; the other cells of the shape don't count.
    return block.isTarget && GetElement(block.row, block.col)->IsTarget();
}

// ---- cells ----------------------------------------------------------------------------------------------------------

void MoveOutGridElement::Refresh(Ref<MoveOutElement> cell) {
    element = cell;
    if (imgBg) imgBg->SetEnabled(cell && !cell->isHide());
    if (imgTarget) imgTarget->SetEnabled(cell && cell->IsTarget());
}

// ---- a block --------------------------------------------------------------------------------------------------------

/// The pivot is the lower left corner of its centre cell, whatever lies to the left of that or below it.
void MoveOutItem::Cover(const SObj_MoveOutLevel::ItemInfo& info, Vec2 centre) {
    auto& shape = Panel().board->GetConfig(info);
    Vec2 cells(float(shape.Width()), float(shape.Height()));
    auto area = object().Get<engine::UIRect>();
    // An extra cell at (-1, 0) gives MinX -1 and width 2, so the pivot is at x = 0.5: the left
    // edge of the centre cell, half way along the picture.
    area->SetPivot(Vec2(float(-shape.MinX()), float(-shape.MinY())) / cells);
    area->SetSize(Panel().CellSize() * cells);
    SetLocalPos(centre);
}

void MoveOutItem::Refresh(SObj_MoveOutLevel::ItemInfo& info) {
    auto& level = *Panel().board;
    // Must come before Cover, since CurGridElement reads the row and column from here.
    itemInfo = &info;
    StopMove();
    SetSelectToCurrent(false);
    moveList.clear();
    imgIcon->sprite = info.isTarget && level.targetSprite ? level.targetSprite : level.GetConfig(info).sprite;
    SetSprite(imgItem, info.sprite);
    Show(imgLeftRight, info.canMoveHor);
    Show(imgUpDown, info.canMoveVer);
    Cover(info, CurGridElement()->LocalPos());
}

void MoveOutItem::RefreshExit(const SObj_MoveOutLevel::ItemInfo& target) {
    auto& level = *Panel().board;
    SetSprite(imgIcon, level.exitSlotSprite);
    SetSprite(imgItem, level.exitItemSprite);
    // The marker takes its place from the first exit cell and only its size from the target's
    // shape. On a board without an exit it stays where it was.
    auto exit = std::ranges::find_if(level.elements, &MoveOutElement::IsTarget);
    if (exit != level.elements.end()) Cover(target, Panel().elementPool.At(exit->row, exit->colume)->LocalPos());
}

void MoveOutItem::SetSelectToCurrent(bool isSelected) {
    if (imgOnSelect) imgOnSelect->SetEnabled(isSelected);
}

// The object's position is the corner of the centre cell, so half a cell is added here to get its
// middle and taken off again in SetLocalPos.
Vec2 MoveOutItem::LocalPos() const { return object().LocalPosition().xy() + Panel().CellSize() * 0.5f; }
void MoveOutItem::SetLocalPos(Vec2 to) { object().SetLocalPosition(to - Panel().CellSize() * 0.5f); }

auto MoveOutItem::CurGridElement() const -> Cell { return Panel().elementPool.At(itemInfo->row, itemInfo->col); }

// ---- where it can get -----------------------------------------------------------------------------------------------

void MoveOutItem::CalcMoveTarget(bool isHor, bool isVer) {
    moveList.clear();
    // Both limits start at the block's own cell, so a direction that isn't asked for leaves no
    // play at all.
    minLimit = maxLimit = CurGridElement()->LocalPos();
    if (isHor) maxLimit.x = Reach(1, 0).x, minLimit.x = Reach(-1, 0).x;
    if (isVer) maxLimit.y = Reach(0, 1).y, minLimit.y = Reach(0, -1).y;
}

/// Cell by cell in one direction, up to the first where there is no room.
Vec2 MoveOutItem::Reach(int x, int y) {
    auto reached = CurGridElement();
    int row = itemInfo->row - y, col = itemInfo->col + x;
    // The edge of the board ends this as well, because CanMoveTo refuses places without a cell. A
    // single-cell block in column 1 with another in column 4 gets to columns 2 and 3, and the
    // middle of column 3 is returned.
    for (; Panel().board->CanMoveTo(*itemInfo, row, col); row -= y, col += x)
        moveList.push_back(reached = Panel().elementPool.At(row, col));
    return reached->LocalPos();
}

Vec2 MoveOutItem::Clamp(Vec2 place) const {
    return {std::clamp(place.x, minLimit.x, maxLimit.x), std::clamp(place.y, minLimit.y, maxLimit.y)};
}

auto MoveOutItem::GetRecentItem() const -> Cell {
    auto nearest = CurGridElement();
    // The own cell isn't in moveList, so the search starts with it, and it wins a tie.
    for (auto& cell : moveList)
        if (Distance(cell->LocalPos(), pulledTo) < Distance(nearest->LocalPos(), pulledTo)) nearest = cell;
    return nearest;
}

// ---- in the hand ----------------------------------------------------------------------------------------------------

static constexpr float moveTime = 0.1f;     // seconds to a cell
static constexpr float reachOfCell = 0.3f;  // in parts of its size: from there a block can turn a corner

void MoveOutItem::Lift() {
    StopMove();
    // Puts the pull back on the own cell, so that entries left in moveList from an earlier hold
    // can't be the nearest.
    pulledTo = CurGridElement()->LocalPos();
    object().SetSiblingIndex(std::numeric_limits<int>::max());  // its shadow falls on the others
    ShowHeight(1.06f, {9, -16});
}
void MoveOutItem::LetGo() { ShowHeight(1, {3, -5}); }

void MoveOutItem::ShowHeight(float scale, Vec2 shadow) {
    imgIcon->shadowOffset = shadow;
    QvTool::QvTweenExtension::QvScaleTo(imgIcon->object(), {scale, scale, 1}, moveTime);
}

/// Near a cell it takes that cell, and goes on from there to where the pointer pulls. A quick hand may be cells ahead.
void MoveOutItem::FollowPos(Vec2 wanted) {
    // Repeats until the nearest cell stays the same. With cells 100 wide and free ground, a pull
    // of 220 to the right first moves pulledTo there; the next pass finds the second cell 20 away,
    // within 30, and takes it. At 260 the nearest cell is 40 away, so none is taken yet.
    for (Cell last; last != GetRecentItem();) {
        last = GetRecentItem();
        if (Distance(pulledTo, last->LocalPos()) < reachOfCell * Panel().CellSize().x) {
            Panel().board->MoveTo(*itemInfo, last->element->row, last->element->colume);
            // Both directions are opened first to see which way the hand pulls further, then only
            // that one is kept. So the block never slides diagonally or cuts across a corner.
            CalcMoveTarget(true, true);
            auto pull = Clamp(wanted) - last->LocalPos();
            bool isHor = std::abs(pull.x) > std::abs(pull.y);
            CalcMoveTarget(isHor, !isHor);
        }
        pulledTo = Clamp(wanted);
    }
}

void MoveOutItem::Glide() {
    // A timed slide sets the position itself, so this keeps out of its way. At 60 frames a second
    // the picture covers half of the remaining distance in each frame.
    if (!IsMoveing) SetLocalPos(engine::Lerp(LocalPos(), pulledTo, engine::now.unscaledDelta * 30));
}

void MoveOutItem::PickDown() { MoveTo(*GetRecentItem()); }
// The own cell is the one the board has now, which FollowPos may have changed since the block was
// picked up.
void MoveOutItem::CannelItem() { MoveTo(*CurGridElement()); }

void MoveOutItem::TryMove(Vec2 direction) {
    // Weak pushes are dropped, and so are those that come during a slide: one step has to end
    // before the next begins.
    if (Length(direction) < 0.8f || IsMoveing) return;
    bool isHor = std::abs(direction.x) > std::abs(direction.y);
    int row = itemInfo->row - (isHor ? 0 : direction.y > 0 ? 1 : -1);
    int col = itemInfo->col + (!isHor ? 0 : direction.x > 0 ? 1 : -1);
    if (Panel().board->CanMoveTo(*itemInfo, row, col))
        MoveTo(*Panel().elementPool.At(row, col));
    else
        PuzzlePanelBase::PlayDisableSound();
}

/// The cell is taken at once: whatever moves meanwhile finds it so.
void MoveOutItem::MoveTo(const MoveOutGridElement& cell) {
    StopMove();
    IsMoveing = true;
    pulledTo = cell.LocalPos();
    Panel().board->MoveTo(*itemInfo, cell.element->row, cell.element->colume);
    if (Panel().board->IsFinished(*itemInfo)) Panel().Solved();
    Panel().PlayPointerUpSound();
    // Starts from where the picture is seen, which may lag behind the cell. The flag is cleared
    // before OnMoveItemDone, so the block already counts as still there.
    auto move = [this, from = LocalPos(), to = pulledTo](float now, float sum) {
        SetLocalPos(engine::Lerp(from, to, engine::Fraction(now, sum)));
        Panel().OnMoveItem(*this);
        if (now < sum) return;
        IsMoveing = false;
        Panel().OnMoveItemDone(*this);
    };
    StaticQvTimeCount::DoQvTimeCount(*this, moveTime, Panel().InRound(move));
}

void MoveOutItem::StopMove() {
    IsMoveing = false;
    StaticQvTimeCount::DoStopQvTimeCount(*this);
}

// ---- the panel ------------------------------------------------------------------------------------------------------

void MoveOutCtrl::OnLoadLevel() {
    EmptyHand();  // a push that was under way had closed it
    curSelectItem = nullptr;
    // The copy takes all moves and leaves curLevel untouched. Cells are laid out before the
    // blocks, because a block's Refresh asks its cell for a position.
    board = std::make_shared<SObj_MoveOutLevel>(*curLevel);
    elementPool.Lay(gridLayout, board->row, board->colume, [&](MoveOutGridElement& view, int row, int colume) {
        view.Refresh(board->GetElementSafe(row, colume));
    });
    itemPool.HideAll();
    for (auto& block : board->itemInfos) {
        itemPool.GetNextItem()->Refresh(block);
        if (block.isTarget && exitItem) exitItem->RefreshExit(block);
    }
}

void MoveOutCtrl::OnLateUpdate() {
    MoveOutPanel::OnLateUpdate();
    if (auto held = curPickupItem()) held->Glide();
}

Vec2 MoveOutCtrl::ToBoard(Vec2 pointer) const {
    return gridLayout->object().ToLocal(gridLayout->object().Get<engine::UIRect>()->PointAt(pointer)).xy();
}

void MoveOutCtrl::EmptyHand() {
    // LetGo only lowers the picture; no slide starts and no cell is chosen.
    if (auto held = curPickupItem()) held->LetGo();
    DoPickDown();
}

void MoveOutCtrl::OnDisable() {
    if (curPickupItem()) EmptyHand();
    MoveOutPanel::OnDisable();
}

void MoveOutCtrl::PickupItem(MoveOutItem& item, Vec2 pointer, engine::PointerEvent* press) {
    if (!canInput()) return;
    MoveOutLog("Move Out - curPickupItem => {}", item.object().name);
    // Handed to the hand as what to do on laying down: the block slides to its nearest cell before
    // the hand is emptied.
    auto layDown = InRound([held = Ref(item)] {
        held->PickDown();
        held->LetGo();
        DoPickDown();
    });
    GameInput::Hand::Take(item, layDown, press);
    // Keeps the block from jumping to the pointer. Gripped at (130, 40) with its middle at (100,
    // 50), the offset is (30, -10); a pointer at (180, 40) then wants the middle at (150, 50).
    startDragDisPos = ToBoard(pointer) - item.LocalPos();
    item.Lift();
    if (!press) DisableNavigate();
}
void MoveOutCtrl::PickdownItem() {
    if (curPickupItem()) GameInput::Hand::LetGo();
}
void MoveOutCtrl::CannelPickupItem() {
    // The slide back is started first and goes on by itself after the hand is empty.
    if (auto held = curPickupItem()) held->CannelItem();
    EmptyHand();
}

void MoveOutCtrl::OnClickItem(MoveOutItem& item, Vec2 pointer) {
    if (Holds(item)) return PickdownItem();
    CannelPickupItem();
    PickupItem(item, pointer);
}

void MoveOutCtrl::OnSubmitItem(MoveOutItem& item) {
    PlayPointerDownSound();
    OnClickItem(item, item.CenterWorldPos().xy());
}

void MoveOutCtrl::OnDragStart(MoveOutItem& item, engine::PointerEvent& event) {
    // A block already taken up by a click stays in the hand and is taken again with the press; any
    // other goes back first. Starting at pressPosition makes the way dragged so far count.
    if (!Holds(item)) CannelPickupItem();
    PickupItem(item, event.pressPosition, &event);
}
void MoveOutCtrl::Drag(Vec2 pointer) {
    auto held = curPickupItem();
    // With a gamepad the cursor is led by the block, in OnMoveItem, so it mustn't pull the block
    // in turn.
    if (held && !IsGamepad()) held->FollowPos(ToBoard(pointer) - startDragDisPos);
}

void MoveOutCtrl::OnSelect(MoveOutItem& item) {
    if (curSelectItem) curSelectItem->SetSelectToCurrent(false);
    curSelectItem = item;
    item.SetSelectToCurrent(true);
    if (IsGamepad()) MoveCursor(item.CenterWorldPos(), moveTime);
}

void MoveOutCtrl::OnNavigate(Vec2 direction) {
    if (auto held = curPickupItem()) held->TryMove(direction);
}
void MoveOutCtrl::OnElementMove(Vec2 direction) {
    auto held = curPickupItem();
    // Unlike OnNavigate, this also moves a block that is merely selected.
    if (auto item = held ? held : curSelectItem) item->TryMove(direction);
}
bool MoveOutCtrl::OnBackPrevious() {
    // Asked before cancelling, which empties the hand.
    bool holds = bool(curPickupItem());
    CannelPickupItem();
    return holds;
}

void MoveOutCtrl::OnMoveItem(MoveOutItem& item) {
    if (!IsGamepad()) return;
    if (!curPickupItem()) DoPickUp({});
    MoveCursor(item.CenterWorldPos(), 0);
}
void MoveOutCtrl::OnMoveItemDone(MoveOutItem& item) {
    // Ends what OnMoveItem began for a block that slid without being held.
    if (IsGamepad() && !curPickupItem()) GameInput::CursorCtrl::DoDefault();
    if (!board->IsFinished(*item.itemInfo)) return;
    MoveOutLog("Move Out - 完成游戏");
    ToNextLevel();
}

}  // namespace Puzzle
