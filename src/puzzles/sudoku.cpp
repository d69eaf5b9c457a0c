/*
 * Makes a puzzle of a solved board by sliding its lines, and lets the player slide them back. A
 * level keeps for each digit its home and the place where it lies; on load the panel gives each
 * place a view, and from then on digits pass from view to view. Arrows, drags, a held item and
 * navigation all end in one scroll controller, which takes a new line only while none moves. When
 * a line has arrived, CheckSingle judges all 27 units and goes on to the next level if they are in
 * order.
 */
#include "puzzles/sudoku.h"

#include "engine/names/register.h"
#include "input/cursor.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/game_clock.h"

using namespace QvTool::QvExtension;
using engine::PointerEvent, engine::Vec2;

namespace Puzzle {

/// From the scene, where it may be skipped after a while.
class TapOpenSudokuPanel : public TapOpenPanelSingleLevel<SudokuCtrl, SObj_SudokuLevel> {
public:
    QvTool::EnableVariable<float> skipTime{120};
    TapOpenSudokuPanel() { skipTime.enable = true; }
    void OnClickOpenPanel() override {
        TapOpenPanelSingleLevel::OnClickOpenPanel();
        curPanel->SetSkipTime(skipTime, false);
    }
    using Base = TapOpenPanelSingleLevel<SudokuCtrl, SObj_SudokuLevel>;
    DESCRIBE(TapOpenSudokuPanel, (Base), (skipTime))
};
using TapOpenSudokuPanel_Mini = TapOpenPanelLevels_Mini<SudokuCtrl, SObj_SudokuLevel, &PuzzleData::SudokuLevel>;

/// Explains the way in which the lines of this level slide.
class PuzzleHelpSudoku : public Component {
public:
    Ref<Object> modeHor, modeVer;
    void OnEnable() override {
        // One free row is enough to explain sliding sideways; the vertical picture shows only when
        // all nine rows are locked.
        bool canMoveHor = SudokuCtrl::instance()->curLevel->CanMoveHor();
        Show(modeHor, canMoveHor);
        Show(modeVer, !canMoveHor);
    }
    DESCRIBE(PuzzleHelpSudoku, (Component), (modeHor, modeVer))
};

REGISTER(Puzzle::SObj_SudokuLevel)
REGISTER(Puzzle::SObj_RandomSudokuLevel)
REGISTER(Puzzle::SudokuItem)
REGISTER(Puzzle::SudokuScrollCtrl)
REGISTER(Puzzle::SudokuArrow)
REGISTER(Puzzle::SudokuCtrl)
REGISTER(Puzzle::PuzzleHelpSudoku)
REGISTER(Puzzle::TapOpenSudokuPanel)
REGISTER_NAMED("Puzzle.TapOpenSudokuPanel_Mini", TapOpenSudokuPanel_Mini)

static constexpr LogSwitch SudokuCtrlLog{"SudokuCtrlLog"};

// ---- the rules ------------------------------------------------------------------------------------------------------

void SObj_SudokuLevel::OnLoad() {
    SObj_BaseGridOf::OnLoad();
    // The numbers in slid belong to rows if any row is free, otherwise to columns. With slid[2] =
    // 1 and a free row, row 3 begins one place to the right; 8 comes to the same as one to the
    // left.
    for (int num = 1; num <= 9; num++)
        if (int way = slid[std::size_t(num - 1)]) CanMoveHor() ? MoveMapH(num, way) : MoveMapV(num, way);
}

// Changes where the cells of a row lie, never their home. dir has to stay within -9 and 9, because
// the setter goes round only once: column 8 moved by 3 gives 11, which becomes 2.
void SObj_SudokuLevel::MoveMapH(int num, int dir) {
    Cells line;
    for (int i = 1; i <= 9; i++) line.push_back(GetSortingElement(num, i));
    for (auto& cell : line)
        if (cell) cell->SetSortColume(cell->sortColume() + dir);
    // The dictionary still has the places from before the move as its keys; without this, lookups
    // would return the old order.
    ResetSortingDict();
}

// A positive dir raises the row number, so it goes down. SudokuCtrl::MoveCol counts the other way.
void SObj_SudokuLevel::MoveMapV(int num, int dir) {
    Cells line;
    for (int i = 1; i <= 9; i++) line.push_back(GetSortingElement(i, num));
    for (auto& cell : line)
        if (cell) cell->SetSortRow(cell->sortRow() + dir);
    ResetSortingDict();
}

void SObj_SudokuLevel::ResetSortingDict() {
    // Has to follow every change of a sort place. If two cells claim one place, the first keeps it
    // and the second is only logged, so it can't be looked up.
    dictSortingElement.clear();
    for (auto& cell : elements)
        if (!dictSortingElement.emplace(cell.sortId(), cell).second)
            engine::LogError(fmt::format("重复的SortingId：{}\nRow {} Col {}\nSortint Row {} Col {}\nElement count{}",
                                         cell.sortId(), cell.row, cell.colume, cell.sortRow(), cell.sortColume(),
                                         elements.size()));
}

void SObj_SudokuLevel::ResetSorting() {
    for (auto& cell : elements) cell.ResetSort();
    ResetSortingDict();
}

// Finds a cell by where it lies now, not by its home. A place that nobody holds is logged and
// gives an empty cell, which the moves above skip.
auto SObj_SudokuLevel::GetSortingElement(int rowNum, int colNum) -> Cell {
    Links();  // a copy has yet to find its own cells
    auto found = dictSortingElement.find(GetId(rowNum, colNum));
    if (found != dictSortingElement.end()) return found->second;
    engine::LogError(fmt::format("not found   row {} col {}", rowNum, colNum));
    return {};
}

Shape SObj_SudokuLevel::GetPlaces(SudokuArrayType type, int num) {
    Shape places;
    for (int i = 0; i < 9; i++) {
        if (type == SudokuArrayType::Row) places.emplace_back(num, i + 1);
        if (type == SudokuArrayType::Column) places.emplace_back(i + 1, num);
        // Boxes count from left to right, then down. Box 6 starts after row 3 and column 6, so it
        // covers rows 4 to 6 and columns 7 to 9; its place for i = 5 is row 5, column 9.
        if (type == SudokuArrayType::Square)
            places.emplace_back((num - 1) / 3 * 3 + i / 3 + 1, (num - 1) % 3 * 3 + i % 3 + 1);
    }
    return places;
}

// Takes a copy, because it sorts: equal digits then lie side by side, as 3 1 3 becomes 1 3 3. Nine
// digits from 1 to 9 without a repeat are all nine of them.
bool SObj_SudokuLevel::IsRight(std::vector<int> list) {
    std::ranges::sort(list);
    return std::ranges::adjacent_find(list) == list.end();
}

// Asks only whether the digits fit, not whether they are at home. All nine rows slid by the same 3
// places move whole boxes sideways, and that counts as solved too.
bool SObj_SudokuLevel::IsSolved() {
    for (auto type : {SudokuArrayType::Row, SudokuArrayType::Column, SudokuArrayType::Square})
        for (int num = 1; num <= 9; num++) {
            std::vector<int> digits;
            for (auto& place : GetPlaces(type, num))
                digits.push_back(GetSortingElement(place.row, place.col)->number());
            if (!IsRight(digits)) return false;
        }
    return true;
}

void SObj_RandomSudokuLevel::OnCreateInscanceLevel(SObj_SudokuLevel& level) {
    // Leaves before anything is touched, so the level keeps the locks and slides it was loaded
    // with.
    if (dontRandom) return;
    mLockType = unlockType;
    if (useRandomLock) {
        mLockType = GetRandom(std::vector{RandomLockType::Hor, RandomLockType::Ver});
        SudokuCtrlLog("Sudoku - 当前锁为 {}", EnumTools::NameOf(mLockType));
    }
    std::vector<int> lines;
    for (int num = 1; num <= level.row; num++) {
        lines.push_back(num);
        // Opens every line of the chosen way and locks all lines of the other, so that a level
        // slides in one direction only. This wipes the locks the level brought along.
        level.SetLockState(true, num, !IsHorUnlock());
        level.SetLockState(false, num, IsHorUnlock());
    }
    for (int i = 0; i < lockCount && !lines.empty(); i++) {
        // Taking the number out of lines makes sure that no line is locked twice and that only
        // free ones are left to slide: with 9 rows and a lockCount of 3, six remain.
        int num = PopRandom(lines);
        level.SetLockState(IsHorUnlock(), num, true);
        SudokuCtrlLog("Sudoku - 随机锁Number：{}", num);
    }
    do {
        // Each attempt starts from the solved board, so distances don't add up over the attempts,
        // and slides from loading are dropped as well. If every line is locked, the board stays
        // solved and the loop has to end after one round.
        level.ResetSorting();
        for (int num : lines) {
            int distance = engine::random.Range(1, level.row);
            IsHorUnlock() ? level.MoveMapH(num, distance) : level.MoveMapV(num, distance);
            SudokuCtrlLog("Sudoku - {} 平移 {}", num, distance);
        }
    } while (!lines.empty() && level.IsSolved());  // lines may slide into another right order
}

// ---- a digit --------------------------------------------------------------------------------------------------------

void SudokuItem::SetUpDefaults() {
    ScrollChildItemOf::SetUpDefaults();
    selectable = object().Get<engine::Selectable>();
}

void SudokuItem::Init(Ref<SudokuElement> shown) {
    Refresh(shown);
    // The place of this view, which stays while digits come and go. It must be set before CanInput
    // below, which looks up the locks of this row and column.
    SourceRow = shown->sortRow(), SourceCol = shown->sortColume();
    if (selectable) selectable->SetEnabled(CanInput());
    Show(goParticleOnRight, false);
}

void SudokuItem::Refresh(Ref<SudokuElement> shown) {
    element = shown;
    // The outline is switched off below, so the flags must start at false too: only a change makes
    // RefreshRight look at the outline again. For a free digit with row and column in order, the
    // first change counts 1 and the second counts 2 and lights it.
    rLegal = cLegal = qLegal = false;
    bool isLocked = SudokuCtrl::IsLock(*element);
    // Stops the frames of the digit shown before; this has to precede PlayLock, or it would stop
    // the new ones.
    if (imgLock) imgLock->Stop();
    SetSprite(imgIcon, Panel().GetSprite(Panel().sprs, *element));
    if (isLocked) PlayLock();
    SetSprite(imgIconOutline, Panel().GetSprite(Panel().sprsOutline, *element));
    if (imgIconOutline) imgIconOutline->SetEnabled(false);
    SetSprite(imgSlot, isLocked ? Panel().sprLockSlot : Panel().sprSlot);
}

void SudokuItem::RefreshRight(Ref<Object> mark, bool& legal, bool state) {
    Show(mark, state);
    // The flag takes its new value before CheckOutline adds up all three. The mark itself is set
    // each time, since Refresh resets the flags but not the marks.
    if (std::exchange(legal, state) != state) CheckOutline();
}
void SudokuItem::CheckOutline() {
    if (imgIconOutline && !SudokuCtrl::IsLock(*element)) imgIconOutline->SetEnabled(rLegal + cLegal + qLegal >= 2);
}

// Goes by the place of the view, not by the digit it shows, so the answer stays the same when a
// line slides.
bool SudokuItem::CanMoveRow() const { return !Panel().curLevel->GetRowLockState(SourceRow); }
bool SudokuItem::CanMoveCol() const { return !Panel().curLevel->GetColLockState(SourceCol); }

void SudokuItem::PlayLock() {
    auto frames = Panel().lockSprites.GetSprites(element->number() - 1);
    if (!imgLock || !frames) return;
    imgLock->SetSprite(*frames, true);
    imgLock->Play(true);
}
void SudokuItem::PlayLockState() {
    // A locked digit has been playing since Refresh, and is left to go on undisturbed.
    if (!imgLock || SudokuCtrl::IsLock(*element)) return;
    PlayLock();
    if (imgIconOutline) imgIconOutline->SetEnabled(false);
}
void SudokuItem::PlayParticleAndFrame() {
    PlayParticle();
    Panel().Later(Seconds(0.5f), [this] { PlayLockState(); });
}

/// Only the copy that comes in at the end of a line does this. Nobody can select it.
void SudokuItem::OnRefresh(Ref<SudokuItem> source) {
    SourceRow = source->SourceRow, SourceCol = source->SourceCol;
    if (selectable) selectable->SetEnabled(false);
    Refresh(source->element);
}
void SudokuItem::CacheItem(Ref<SudokuItem> source) {
    ScrollChildItemOf::CacheItem(source);
    // Only notes the digit; RefreshToCache shows it later. If it were shown at once, a view that
    // takes its digit from this one afterwards would get the new digit instead of the old.
    waitElement = source->element;
}
void SudokuItem::RefreshToCache() {
    Refresh(waitElement);
    // The digit has changed hands, so the offset from sliding has to go as well, or it would
    // appear displaced from its new place.
    parent->object().SetLocalPosition({});
}

void SudokuItem::HandlePointerClick(PointerEvent& event) {
    bool isFinger = event.pointer > 0;  // which can't hold what it doesn't touch
    if (!isFinger) TouchedView::HandlePointerClick(event);
}

// ---- lines ----------------------------------------------------------------------------------------------------------

void SudokuScrollCtrl::Stop() {
    if (!isBeginMoveing) return;
    // The running time goes first, so that it can't push the line on after it has been put back.
    // No digits change hands here.
    StaticQvTimeCount::DoStopQvTimeCount(*this);
    MoveTo(0);
    isBeginMoveing = false;
}

void SudokuArrow::Refresh(bool state, int num) {
    Show(parent, state);
    number = num;
}
void SudokuArrow::OnPointerClick() {
    auto& panel = *SudokuCtrl::instance();
    if (!panel.canInput()) return;
    panel.PlaySoundOnMoveBegin();
    // Each arrow pushes its line by one place. For columns, up is the positive direction.
    if (dir == Dir::RowRight) panel.MoveRowWithArrow(1, number);
    if (dir == Dir::RowLeft) panel.MoveRowWithArrow(-1, number);
    if (dir == Dir::ColUp) panel.MoveColWithArrow(1, number);
    if (dir == Dir::ColDown) panel.MoveColWithArrow(-1, number);
}

std::string SudokuCtrl::SudokuArray::GetName() const { return EnumTools::NameOf(type) + std::to_string(num); }
bool SudokuCtrl::SudokuArray::IsLegal() const {
    std::vector<int> digits;
    for (auto& item : items) digits.push_back(item->element->number());
    return SObj_SudokuLevel::IsRight(digits);
}
bool SudokuCtrl::SudokuArray::WillBeLegal() const {
    std::vector<int> digits;
    // Reads the digit of the view that is about to arrive at each place, because the views
    // exchange their digits only after the glide.
    for (auto& item : items) digits.push_back(instance()->scrollCtrl->Coming(item)->element->number());
    return SObj_SudokuLevel::IsRight(digits);
}
// Besides judging the unit it passes the verdict to its nine views, also when it is false, so that
// marks of an order that was broken disappear.
bool SudokuCtrl::SudokuArray::CheckLegal() const {
    bool isLegal = IsLegal();
    for (auto& item : items) {
        if (type == SudokuArrayType::Row) item->RefreshRightRow(isLegal);
        if (type == SudokuArrayType::Column) item->RefreshRightCol(isLegal);
        if (type == SudokuArrayType::Square) item->RefreshRightSqu(isLegal);
    }
    return isLegal;
}

// The units hold views, not digits. Since views keep their places, one call serves all levels, and
// the units always judge whatever digits have arrived.
void SudokuCtrl::ResetSudoKuArray() {
    units.clear();
    for (auto type : {SudokuArrayType::Row, SudokuArrayType::Column, SudokuArrayType::Square})
        for (int num = 1; num <= 9; num++) {
            auto& unit = units.emplace_back(SudokuArray{type, num, {}});
            for (auto& place : SObj_SudokuLevel::GetPlaces(type, num))
                unit.items.push_back(allItems.At(place.row, place.col));
        }
}
auto SudokuCtrl::GetItems(SudokuArrayType type, int num) const -> const Items& {
    // Relies on the order in which ResetSudoKuArray fills the units: nine rows, nine columns, nine
    // boxes. Column 3 is at 1 * 9 + 3 - 1 = 11. A changed order of the enum or of that loop would
    // pick wrong lines.
    return units.at(std::size_t(int(type) * 9 + num - 1)).items;
}

void SudokuCtrl::MoveRow(int dir, int num) {
    // A second line must not be handed to the scroll controller while the first is on its way, so
    // such a request is dropped, not queued.
    if (curLevel->GetRowLockState(num) || IsMoveing()) return;
    scrollCtrl->SetItems(GetItems(SudokuArrayType::Row, num), true);
    scrollCtrl->MoveDir(dir, 0);
}
void SudokuCtrl::MoveCol(int dir, int num) {
    if (curLevel->GetColLockState(num) || IsMoveing()) return;
    scrollCtrl->SetItems(GetItems(SudokuArrayType::Column, num), false);
    scrollCtrl->MoveDir(dir, 0);
}
void SudokuCtrl::MoveRowWithArrow(int dir, int num) {
    MoveRow(dir, num);
    HideSelectors();
}
void SudokuCtrl::MoveColWithArrow(int dir, int num) {
    MoveCol(dir, num);
    HideSelectors();
}

void SudokuCtrl::CheckSingle() {
    std::string report;
    bool isRight = true;
    // Doesn't stop at the first unit that fails, because each check also brings the marks of its
    // views up to date.
    for (auto& unit : units) {
        bool isLegal = unit.CheckLegal();
        isRight &= isLegal;
        report += unit.GetName() + "\t" + (isLegal ? "True" : "False") + "\n";
    }
    SudokuCtrlLog("{}", report);
    if (!isRight) return;
    SudokuCtrlLog("Sudoku Finished!!");
    // The held item is released before the level changes, so that the hold isn't carried over to
    // the next board.
    CannelPickItem();
    ToNextLevel();
}

// ---- the panel ------------------------------------------------------------------------------------------------------

bool SudokuCtrl::IsLock(const SudokuElement& element) {
    auto& level = *instance()->curLevel;
    // Asks about the home of the digit, which sliding leaves alone, so the answer for a digit
    // holds as long as the locks do.
    return level.GetRowLockState(element.row) && level.GetColLockState(element.colume);
}

std::shared_ptr<engine::Sprite> SudokuCtrl::GetSprite(const Sprites& sprites, const SudokuElement& element) const {
    // Digit 1 takes the first picture. A number below 1 would turn into a huge index and fail the
    // same bounds check as one that is too large.
    auto index = std::size_t(element.number() - 1);
    if (index < sprites.size()) return sprites[index];
    engine::LogError(fmt::format("Sprite is null with index : {}", index));
    return nullptr;
}

void SudokuCtrl::OnCreate() {
    SudokuPanel::OnCreate();
    // Looks ahead while the last line still glides, so Solved comes before the digits have
    // arrived. The marks and the next level wait for onMoveDone.
    scrollCtrl->onGlide = [this] {
        if (std::ranges::all_of(units, &SudokuArray::WillBeLegal)) Solved();
    };
    scrollCtrl->onMoveDone = [this] { CheckSingle(); };
}
void SudokuCtrl::OnDisable() {
    SudokuPanel::OnDisable();
    HideSelectors();
}

void SudokuCtrl::OnLoadLevel() {
    // Letting go may end a drag and set the line moving, so it comes before Stop, which then puts
    // the line back. Both must be done before the views get new digits.
    CannelPickItem();
    scrollCtrl->Stop();
    dragItem = curSelectedItem = nullptr;
    HideSelectors();
    allItems.Lay(gridLayout, 9, 9, [&](SudokuItem& view, int row, int colume) {
        // Looks up by present place, so the board appears with its lines already slid. Rows and
        // columns count from 1, slots from 0: row 2, column 3 has slot 11.
        auto element = curLevel->GetSortingElement(row, colume);
        view.Init(element);
        auto slot = poolImageSlot.GetItem((row - 1) * 9 + colume - 1);
        SetSprite(slot, IsLock(*element) ? sprLockSlot : sprSlot);
        SetAlpha(slot, 1);
    });
    for (int num = 1; num <= 9; num++) {
        for (auto pool : {&leftPool, &rightPool}) pool->GetItem(num - 1)->Refresh(!curLevel->GetRowLockState(num), num);
        for (auto pool : {&upPool, &downPool}) pool->GetItem(num - 1)->Refresh(!curLevel->GetColLockState(num), num);
    }
    if (units.empty()) ResetSudoKuArray();
    if (fsm) fsm->SetState("Begin");
}
void SudokuCtrl::OnReady() {
    SudokuPanel::OnReady();
    // Shows the marks of units that are in order from the start. A board that is already solved
    // goes straight on.
    if (curLevel) CheckSingle();
}

// ---- the player's hand ----------------------------------------------------------------------------------------------

bool SudokuCtrl::OnBeginMoveScroll(Vec2 delta, Vec2 pos, SudokuItem& item) {
    if (!canInput() || IsMoveing()) return false;
    // The longer part of the movement decides, and a tie goes to the column: (30, -12) takes the
    // row, (10, 10) the column.
    bool isHor = std::abs(delta.x) > std::abs(delta.y);
    if (isHor ? !item.CanMoveRow() : !item.CanMoveCol()) return false;
    scrollCtrl->SetItems(
        isHor ? GetItems(SudokuArrayType::Row, item.SourceRow) : GetItems(SudokuArrayType::Column, item.SourceCol),
        isHor);
    scrollCtrl->OnBeginDrag(pos);
    return true;
}

void SudokuCtrl::OnPressItem(SudokuItem& item) {
    if (!canInput() || IsMoveing()) return;
    if (item.CanInput()) return PlayPointerDownSound();
    PlayDisableSound();
    ShowReason(item.object(), 1.15f);
}

void SudokuCtrl::OnDragStart(SudokuItem& item, const PointerEvent& event) {
    // Measured from where the press began, so the line also covers the way before the drag was
    // recognised. dragItem is set only if the line really started; otherwise OnDrag and OnDragEnd
    // ignore this item.
    if (OnBeginMoveScroll(event.position - event.pressPosition, event.pressPosition, item)) dragItem = item;
}
void SudokuCtrl::OnDrag(SudokuItem& item, Vec2 pos) {
    if (dragItem == Ref(item)) scrollCtrl->OnDrag(pos);
}
void SudokuCtrl::OnDragEnd(SudokuItem& item) {
    if (dragItem != Ref(item)) return;
    dragItem = nullptr;
    scrollCtrl->OnEndDrag({});
    CannelPickItem();
}

void SudokuCtrl::OnSubmitItem(SudokuItem& item) {
    if (!canInput() || dragItem) return;
    // While something is held, a submit on any item lets go, even on a locked one. With empty
    // hands only an item that can move is taken.
    if (curPickItem || item.CanInput()) SetPickItem(curPickItem ? nullptr : Ref(item));
}

void SudokuCtrl::SetPickItem(Ref<SudokuItem> item) {
    // Makes CannelPickItem harmless when nothing is held, so the many callers needn't ask first.
    if (item == curPickItem) return;
    curPickItem = item;
    for (auto& mark : goHeld) Show(mark, bool(item));
    if (!item) {
        DoPickDown();
        // A drag is ended only if the cursor had begun one. The flag is cleared before the call,
        // so it is already false while the line settles.
        if (std::exchange(isMovingWithPickItem, false)) scrollCtrl->OnEndDrag({});
        return;
    }
    // Keys have no cursor that could let go of it: they confirm once more.
    DoPressDown(needsSelection() ? std::function<void()>() : InRound([this] { CannelPickItem(); }));
    DisableNavigate();
    pickupStartPos = GameInput::CursorCtrl::GetCursorPos();
}

void SudokuCtrl::OnCursorPosChange(Vec2 position) {
    if (!curPickItem || IsGamepad()) return;
    if (isMovingWithPickItem)
        scrollCtrl->OnDrag(position);
    else
        isMovingWithPickItem = OnBeginMoveScroll(position - pickupStartPos, pickupStartPos, *curPickItem);
}

void SudokuCtrl::HideSelectors() {
    Show(tHorSelector, false);
    Show(tVerSelector, false);
}
void SudokuCtrl::OnSelect(SudokuItem& item) {
    if (doFinished()) return;
    curSelectedItem = item;
    auto place = item.object().Position();
    Show(tHorSelector, item.CanMoveRow());  // before it is placed: its first layout would take it back
    Show(tVerSelector, item.CanMoveCol());
    // The horizontal bar keeps its own x and takes the height of the cell; the vertical one does
    // the reverse.
    if (tHorSelector) tHorSelector->SetPosition({tHorSelector->Position().x, place.y, place.z});
    if (tVerSelector) tVerSelector->SetPosition({place.x, tVerSelector->Position().y, place.z});
    if (IsGamepad()) MoveCursor(place, 0.1f);
}

void SudokuCtrl::OnElementMove(Vec2 vec) {
    // Small tilts are ignored: (0.5, 0.5) has a length of about 0.71 and does nothing, while (0.9,
    // 0.3) pushes the row to the right.
    if (!canInput() || !curSelectedItem || Length(vec) <= 0.8f) return;
    if (std::abs(vec.x) > std::abs(vec.y))
        MoveRow(vec.x > 0 ? 1 : -1, curSelectedItem->SourceRow);
    else
        MoveCol(vec.y > 0 ? 1 : -1, curSelectedItem->SourceCol);
}
void SudokuCtrl::OnNavigate(Vec2 vec) {
    if (!curPickItem) return;
    OnElementMove(vec);
    auto look = [](const char* state) {
        if (auto cursor = QvTool::CursorManager::instance()) cursor->SetState(state);
    };
    look(QvTool::CursorManager::State_Default);
    Later(RealSeconds(0.1f), [=, this] {
        // The hold may have ended during the wait; without asking again, the cursor would look
        // pressed with nothing in hand.
        if (curPickItem) look(QvTool::CursorManager::State_Pressed);
    });
}
bool SudokuCtrl::OnBackPrevious() {
    // Has to be read before letting go, which clears it. The result tells whether this step back
    // was used up by releasing an item.
    bool holds = bool(curPickItem);
    CannelPickItem();
    return holds;
}

void SudokuCtrl::DoDefaultSelection() {
    if (!object().ActiveInScene()) return;
    if (curSelectedItem) return SetToSelection(curSelectedItem);
    auto open = allItems.GetActiveList();
    // Without an earlier selection only items that can move are offered, so the choice doesn't
    // start on a locked one.
    std::erase_if(open, [](auto& item) { return !item->CanInput(); });
    QvTools::DoRecentSelection(open, GameInput::CursorCtrl::GetCursorPos());
}

// ---- the end --------------------------------------------------------------------------------------------------------

void SudokuCtrl::LevelsFinish() {
    PM_Extensions::SetState(fsm, "Finish", InRound([this] { DoFinished(); }));
}

void SudokuCtrl::ShowParticles_UL_DR(float waitTime) {
    for (int i = 0; i < allItems.Count(); i++) {
        auto item = allItems.GetItem(i);
        auto show = [=, this] {
            item->PlayParticleAndFrame();
            // The slot fades along with its digit's effect, which is why OnLoadLevel sets the
            // alpha back to 1 for the next board.
            FadeTo(poolImageSlot.GetItemSafe(i), 0.5f, 0);
        };
        // Items on the same diagonal start together. With a waitTime of 0.05, the top left starts
        // at 0, row 2, column 3 at 0.15 and row 9, column 9 at 0.8 seconds.
        Later(Seconds(waitTime * float(item->SourceRow + item->SourceCol - 2)), show);
    }
}
void SudokuCtrl::ShowPar() {
    for (auto& item : allItems.curList) item->PlayParticle();
}
void SudokuCtrl::AllItemPlayLockState() {
    for (auto& item : allItems.curList) item->PlayLockState();
}

}  // namespace Puzzle
