/*
 * Runs a puzzle in which one unbroken stroke has to pass each bed of a grid once. A level turns
 * its marks, or a random walk, into cells; OnLoadLevel lays these out as views and links the views
 * for keys. Events on a view go to the panel, where OnPressItem begins or ends the stroke,
 * OnEnterItem lengthens or shortens it, and EndStroke has it checked. The stroke lives in
 * curConnectList, with its lines in connectPool, and both have to change together: n places have n
 * - 1 lines. A stroke that is too short is cleared after a hint; a whole one stays listed, because
 * the finishing show still reads it.
 */
#include "puzzles/connect.h"

#include "achievements/achievement_checks.h"
#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "engine/ui/navigation.h"
#include "engine/ui/selectable.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;
using GameInput::CursorCtrl, engine::PointerEvent;

namespace Puzzle {

class TapOpenConnectPanel : public TapOpenPanelBase<ConnectCtrl> {
public:
    ConnectCtrl::Levels levelConfig;
    Ref<QvSystem::AchievementCheckCount> achChecker;  ///< Hears at the win how many strokes it took.
    void OnClickOpenPanel() override { curPanel->BeginGame(levelConfig, Finish()); }
    void OnFinished() override {
        TapOpenPanelBase::OnFinished();
        // curStep goes back to zero only in BeginGame, so this is the sum over the whole series of
        // levels.
        if (achChecker) achChecker->CheckCount(curPanel->curStep);
    }
    DESCRIBE(TapOpenConnectPanel, (TapOpenPanelBase<ConnectCtrl>), (levelConfig, achChecker))
};

REGISTER(Puzzle::SObj_Connect)
REGISTER(Puzzle::ConnectItem)
REGISTER(Puzzle::ConnectCtrl)
REGISTER(Puzzle::TapOpenConnectPanel)

static constexpr LogSwitch ConnectCtrlLog{"ConnectCtrlLog"};

// ---- the field ------------------------------------------------------------------------------------------------------

void SObj_Connect::OnMark(Element& cell, const std::string& mark) {
    // A digit makes land and is its look as well: "2" gives Done with look 2. Beds from a map have
    // look 0.
    bool isBed = mark == "o";
    cell.connectType = isBed ? ConnectType::NeedOper : ConnectType::Done;
    cell.showIndex = isBed ? 0 : ToInt(mark);
}

void SObj_Connect::OnInitEnd() {
    // Emptied first, so that a second run counts no bed twice. A win is judged by the size of this
    // list.
    needOperElements.clear();
    for (auto& cell : elements)
        if (cell.NeedOper()) needOperElements.push_back(cell);
}

std::shared_ptr<engine::Sprite> SObj_Connect::GetSprite(ConnectType type, int showIndex) const {
    // The first match wins if a look is listed twice. With none, SetSprite shows goDisable instead
    // of a picture.
    for (auto& look : modeElements)
        if (look.connectType == type && look.showIndex == showIndex) return look.sprite;
    return nullptr;
}

void SObj_Connect::DrawRandomMap() {
    elements.clear();
    dictLink.clear();
    // The field starts as nothing but land, and the walk then turns some of it into beds. The walk
    // has to wait until the vector is full, as growth may move the cells it would refer to.
    for (int r = 1; r <= row; r++)
        for (int c = 1; c <= colume; c++) elements.emplace_back(r, c, rangeTargetDoneShowIndex, ConnectType::Done);
    // The upper bound is left out: 3 and 7 give a length of 3 to 6.
    auto way = DrawWay(engine::random.Range(rangeTargetMin, rangeTargetMax));
    for (auto& cell : way) {
        cell->connectType = ConnectType::NeedOper;
        cell->showIndex = rangeTargetNeedOperShowIndex;
    }
    // Keeps the order of the walk, which is itself a valid stroke and proves that the field can be
    // solved.
    needOperElements = way;
}

/// Walks at random until it is long enough. Where no way of that length is found, the longest one has to do.
auto SObj_Connect::DrawWay(int length) -> Cells {
    // The start is drawn once and kept for all tries. Cells count from 1, hence the + 1 on the
    // excluded upper bound.
    auto start = GetElementSafe(engine::random.Range(1, row + 1), engine::random.Range(1, colume + 1));
    Cells longest;
    for (int tries = 0; tries < 1000 && int(longest.size()) < length; tries++) {
        // free holds the start only to let the loop begin; it is replaced at once by the real
        // neighbours.
        Cells way{start}, free{start};
        while (int(way.size()) < length && !free.empty()) {
            free = GetAroundElements(*way.back());
            // No cell is walked twice. If nothing is left, the walk is in a dead end and the next
            // try begins anew.
            std::erase_if(free, [&](auto& cell) { return Contains(way, cell); });
            if (!free.empty()) way.push_back(GetRandom(free));
        }
        // On a field of 2 by 2 a wanted length of 6 can't be had: the tries run out, and a way of
        // 4 is returned.
        if (way.size() > longest.size()) longest = way;
    }
    return longest;
}

// ---- a place --------------------------------------------------------------------------------------------------------

bool ConnectItem::canInput() const {
    auto panel = ConnectCtrl::instance();
    return panel && panel->canInput() && !disableMove();
}

void ConnectItem::SetSprite(std::shared_ptr<engine::Sprite> sprite) {
    // Either the picture with its base is seen or goDisable, never both.
    imgIcon->sprite = sprite;
    imgIcon->SetEnabled(bool(sprite));
    imgBase->SetEnabled(bool(sprite));
    goDisable->SetActive(!sprite);
}

void ConnectItem::RefreshToDefault() {
    SetSprite(ConnectCtrl::instance()->curLevel->GetSprite(curElement->connectType, curElement->showIndex));
    imgOutline->SetEnabled(false);
    goFinished->SetActive(false);
}
void ConnectItem::RefreshToFinish() {
    // Only the look changes. The element stays NeedOper, so RefreshToDefault can bring the unsown
    // bed back.
    SetSprite(ConnectCtrl::instance()->curLevel->GetSprite(ConnectType::Done, curElement->showIndex));
    goFinished->SetActive(true);
}

/// Land is no button.
void ConnectItem::OnRefresh() {
    RefreshToDefault();
    // Set in both directions, since a view that shows land in one level may show a bed in the
    // next.
    if (auto control = object().Get<engine::Selectable>()) control->SetEnabled(!disableMove());
}

/// Keys and gamepad draw by what they select: their cursor follows, and would cut corners.
void ConnectItem::HandlePointerEnter(PointerEvent& event) {
    if (!engine::navigation.leads && ConnectCtrl::instance()->hand.Is(event))
        ConnectCtrl::instance()->OnEnterItem(*this);
}
void ConnectItem::HandleSelect(PointerEvent&) {
    auto panel = ConnectCtrl::instance();
    panel->OnSelectItemWithGamePad(*this, false);
    if (panel->IsGamepad()) ConnectCtrlLog("Connect - Select item {}", object().name);
    // With keys or gamepad, moving the selection is what draws. As long as no stroke has begun,
    // OnEnterItem returns early and the selection just moves.
    if (engine::navigation.leads) panel->OnEnterItem(*this);
}
void ConnectItem::HandlePointerDown(PointerEvent&) {
    // Land only answers with a sound here. A stroke begins later, with the click, the submit or
    // the drag.
    if (ConnectCtrl::instance()->canInput() && disableMove()) PuzzlePanelBase::PlayDisableSound();
}
void ConnectItem::HandlePointerClick(PointerEvent& event) {
    auto panel = ConnectCtrl::instance();
    if (event.button == 0 && panel->hand.Is(event)) panel->OnPressItem(*this);
}
void ConnectItem::HandleSubmit(PointerEvent& event) {
    HandlePointerDown(event);
    ConnectCtrl::instance()->OnPressItem(*this);
}
/// By now the pointer may be in the next place, and has entered it before there was a stroke.
void ConnectItem::HandleBeginDrag(PointerEvent& event) {
    auto panel = ConnectCtrl::instance();
    if (!panel->hand.Is(event)) return;
    panel->hand.Draw(event);
    // If a click had begun a stroke, this press ends it, and the next line begins the new one. A
    // stroke that was whole keeps its list when it ends, so no new one is begun over it.
    panel->OnPressItem(*this);
    if (panel->curConnectList.empty()) panel->OnPressItem(*this);  // that has only ended one which a click had begun
    auto next = event.hit.object ? event.hit.object->Get<ConnectItem>() : nullptr;
    if (next && next.Get() != this) panel->OnEnterItem(*next);
}
void ConnectItem::HandleEndDrag(PointerEvent& event) {
    auto panel = ConnectCtrl::instance();
    if (!panel->hand.Is(event)) return;
    // Lifted before canInput() is asked, so that the hand is let go even if the panel has stopped
    // taking input during the drag.
    panel->hand.Lift();
    if (canInput()) panel->EndStroke();
}

// ---- the stroke -----------------------------------------------------------------------------------------------------

void ConnectCtrl::OnPressItem(ConnectItem& item) {
    if (!item.canInput()) return;
    // With a stroke under way, a press on any bed ends it, not just one on its last place.
    if (!curConnectList.empty()) return EndStroke();
    Append(item);
    Show(goDrags, false);
    // Armed here and used up by the first bed that is added, so a tap that goes nowhere leaves
    // curStep alone.
    needAddStep = true;
    if (traStartPoint) {
        traStartPoint->SetActive(true);  // first: a rectangle finds its anchors when it is new
        traStartPoint->SetPosition(item.object().Position());
    }
    DoPressDown(CursorCtrl::DoDefault);
    ConnectCtrlLog("Connect - start {}", curConnectList.size());
}

void ConnectCtrl::OnEnterItem(ConnectItem& item) {
    ConnectCtrlLog("OnPointerEnter {}", item.object().name);
    if (!canInput() || curConnectList.empty()) return;
    if (item.disableMove()) return PlayDisableSound();
    if (!item.curElement->IsAround(*curConnectList.back()->curElement)) return;
    ConnectCtrlLog("Connect - isAround");
    int place = IndexOf(curConnectList, item);
    // Only the last place but one leads back. With A, B, C drawn, B has index 1 = 3 - 2 and takes
    // C away, A has index 0 and is ignored, and a new neighbour has -1 and is added. The last
    // place itself is ignored too, so entering it again through the selection does no harm.
    if (place >= 0 && place != int(curConnectList.size()) - 2) return;
    place < 0 ? Append(item) : TakeBackStep();
    SetToSelection(Ref(item));  // also for a mouse: the selection comes back after the help, and would go on from there
    // Counts once for each stroke, however often it goes back and forth afterwards.
    if (place < 0 && std::exchange(needAddStep, false)) curStep++;
    bool isWhole = int(curConnectList.size()) == curLevel->needOperCount();
    if (isWhole && engine::navigation.leads) EndStroke();  // a hand that draws would be lifted now
}

void ConnectCtrl::Append(ConnectItem& item) {
    PlayPointerDownSound();
    item.RefreshToSelected();
    // The line is laid before the place is added, while back() is still the old end. The first
    // place gets none.
    if (!curConnectList.empty()) {
        auto from = item.object().Position(), to = curConnectList.back()->object().Position();
        auto& line = connectPool.GetNextItem()->object();
        line.SetPosition((from + to) * 0.5f);
        // Steps up and down both give 90 degrees. A step to the right gives 180 and one to the
        // left 0, as the angle is taken from the new place to the old one.
        line.SetLocalAngle(std::abs(engine::Degrees(std::atan2(to.y - from.y, to.x - from.x))));
    }
    curConnectList.push_back(item);
    ConnectCtrlLog("Connect - add {}", curConnectList.size());
}

void ConnectCtrl::TakeBackStep() {
    // Needs at least two places, which the index check in OnEnterItem ensures. The hidden line is
    // the one Append laid for this place.
    curConnectList.back()->RefreshToDefault();
    curConnectList.pop_back();
    connectPool.HideLastItem();
    ConnectCtrlLog("Connect - remove");
}

void ConnectCtrl::EndStroke() {
    if (curConnectList.empty()) return;
    needAddStep = false;
    PlayPointerUpSound();
    CheckLegal();
    CursorCtrl::DoDefault();
}

/// Only beds can be entered, and none twice: the number tells that all are sown.
void ConnectCtrl::CheckLegal() {
    if (int(curConnectList.size()) < curLevel->needOperCount()) {
        // Has to come before Clear(), as it reads from the stroke what was left out.
        ShowWhatIsMissing();
        return Clear();
    }
    Solved();
    // Found out now and handed over by value, so that the callback doesn't depend on what curLevel
    // is by then.
    bool isLast = IsLast(levels, curLevel);
    PM_Extensions::SetState(fsm, isLast ? "GameDone" : "StepDone", InRound([this, isLast] {
                                isLast ? ConnectCtrlLog("Connect -  Game Done")
                                       : ConnectCtrlLog("Connect - Cb Step Done - next level! {}", CurLevelIndex());
                                ToNextLevel();
                            }));
}

void ConnectCtrl::ShowWhatIsMissing() {
    auto beds = itemPool.GetActiveList();
    std::erase_if(beds, [&](auto& item) { return item->disableMove() || Contains(curConnectList, item); });
    auto last = curConnectList.back();
    auto next = std::ranges::find_if(beds, [&](auto& item) { return item->curElement->IsAround(*last->curElement); });
    // The dragging hand is for strokes of one or two places with an unsown neighbour at their end.
    // After three places or more, or at a dead end, the missed beds are pointed out instead.
    if (curConnectList.size() > 2 || !goDrags || next == beds.end()) {
        for (auto& item : beds) ShowReason(item->imgIcon->object());
        return;
    }
    SetActive(goDrags, false);  // it may be on its way for the tap before
    SetActive(goDrags, true);
    QvTool::QvTweenParams twice(2.4f);
    // Pairs of time and way: there by 0.4, a rest until 0.5, back at the start at 0.501, there
    // again by 0.9, and a rest until the end.
    twice.animationCurve = engine::Curve{{{0, 0}, {0.4f, 1}, {0.5f, 1}, {0.501f, 0}, {0.9f, 1}, {1, 1}}};
    QvTool::QvTweenExtension::QvMove(goDrags, last->object().Position(), (*next)->object().Position(), twice, true,
                                     InRound([this] { SetActive(goDrags, false); }));
}

void ConnectCtrl::Clear() {
    if (traStartPoint) traStartPoint->SetActive(false);
    // The list is emptied before the views are set back, so nothing that runs meanwhile sees a
    // stroke.
    for (auto& item : std::exchange(curConnectList, {})) item->RefreshToDefault();
    connectPool.HideAll();
    CursorCtrl::DoDefault();
    ConnectCtrlLog("Connect - clear");
}

bool ConnectCtrl::OnBackPrevious() {
    // False means that there was no stroke to drop. A dropped one stays counted in curStep.
    if (!canInput() || curConnectList.empty()) return false;
    Clear();
    PlayPointerUpSound();
    return true;
}

// ---- levels ---------------------------------------------------------------------------------------------------------

void ConnectCtrl::BeginGame(Levels series, Finished finished) {
    // Before the base begins, so that nothing done in the first level is lost from the count.
    curStep = 0;
    ConnectPanel::BeginGame(std::move(series), std::move(finished));
}

/// How much land lies before and behind so many rows: on both sides of three, on one side of others.
static std::pair<int, int> LandAround(int count) {
    // A count of 3 becomes 1 + 3 + 1 = 5, and 4 becomes 5 with the extra one on a side left to
    // chance. From 5 on nothing is added.
    if (count >= ConnectCtrl::minMapLimit) return {0, 0};
    if (count == 3) return {1, 1};
    bool isBefore = QvTools::OddsByFloat(50);
    return {isBefore, !isBefore};
}

void ConnectCtrl::OnLoadLevel() {
    auto& level = *curLevel;
    // Must precede the laying, because it replaces the cells that the views are about to show.
    if (level.isRandomMap) level.DrawRandomMap();
    filler = {0, 0, level.rangeTargetDoneShowIndex, ConnectType::Done};
    std::pair<int, int> rows, columes;
    if (expandMap) rows = LandAround(level.row), columes = LandAround(level.colume);
    // Emptied before the views get new cells, so that Clear() below only hides lines and the start
    // point left from the last win.
    curConnectList.clear();
    hand.Lift();
    itemPool.Lay(gridLayout, rows.first + level.row + rows.second, columes.first + level.colume + columes.second,
                 [&](ConnectItem& view, int row, int colume) {
                     // From the place in the laid grid to that in the level: with one row of land
                     // before, laid row 1 asks for row 0 and gets none, and laid row 2 asks for
                     // row 1.
                     OnItemInit(view, level.GetElementSafe(row - rows.first, colume - columes.first));
                 });
    JoinBeds();
    Show(goDrags, false);
    Clear();
    needAddStep = false;
    ConnectCtrlLog("Connect - need oper count is {}", level.needOperCount());
}

/// Keys go from bed to bed as the stroke does, never over land.
void ConnectCtrl::JoinBeds() {
    for (int row = 1; row <= itemPool.rows; row++)
        for (int colume = 1; colume <= itemPool.columes; colume++) {
            auto control = [&](int down, int right) {
                // Past the edge there is no view, and the link stays empty.
                auto item = itemPool.At(row + down, colume + right);
                return item ? item->object().Get<engine::Selectable>() : nullptr;
            };
            auto here = control(0, 0);
            if (!here) continue;
            here->up = control(-1, 0), here->down = control(1, 0);
            here->left = control(0, -1), here->right = control(0, 1);
            here->leavesSideways = here->leavesUpDown = false;
        }
}

void ConnectCtrl::OnItemInit(Ref<ConnectItem> item, Ref<ConnectElement> element) {
    // No element means surrounding land or a gap. All of these share the one filler, which is Done
    // and so can't be entered.
    item->Refresh(element ? element : Ref(filler));
}

void ConnectCtrl::LevelPassWithFlow(Level next) {
    // next is copied into the callback, since the parameter is gone when the state calls back.
    PM_Extensions::SetState(fsm, "NextLevel", InRound([this, next] { LoadLevel(next); }));
}

float ConnectCtrl::ShowDoneOneByOne(float distance) {
    // With 5 places and 0.2 between them, the last one turns at 0.8 and the result is 1.0, one
    // interval later.
    float time = float(curConnectList.size()) * distance;
    ConnectCtrlLog("Connect - Show one by one and sum Time is {}", time);
    if (!showLineOneByOne) connectPool.HideAll();
    if (traStartPoint) traStartPoint->SetActive(false);
    // The calls come later and look up the stroke by index, so curConnectList must stay as it is
    // until the last of them has run.
    for (std::size_t i = 0; i < curConnectList.size(); i++)
        Later(Seconds(float(i) * distance), [this, i] { ShowDone(i); });
    return time;
}

void ConnectCtrl::ShowDone(std::size_t place) {
    curConnectList[place]->RefreshToFinish();
    // Line i joins places i and i + 1, so the last place has none.
    if (auto line = connectPool.GetItemSafe(int(place))) SetActive(line, false);
    PlayPointerUpSound();
}

// ---- the player's device --------------------------------------------------------------------------------------------

void ConnectCtrl::DoDefaultSelection() {
    auto beds = itemPool.GetActiveList();
    // Land is dropped first, or the selection could come to rest where no stroke can begin.
    std::erase_if(beds, [](auto& item) { return item->disableMove(); });
    QvTools::DoRecentSelection(beds, CursorCtrl::GetCursorPos());
}

void ConnectCtrl::OnHelpPanelCallHide() {
    if (IsGamepad()) DoDefaultSelection();
}

}  // namespace Puzzle
