/*
 * Lets the player carry a plant to an empty cell where it touches enough of its like, and has the
 * group grow into one plant of the next step. The level's class holds the rules and a working copy
 * of the board; the controller plays the moves on it. A drop lands, merges, and then goes on by
 * itself: the new plant flies to its target, merges again where it stands, or ends the move. The
 * board changes when a flight ends, not when it begins, so a move that was broken off can be taken
 * up again.
 */
#include "puzzles/merge_plant.h"

#include "engine/names/register.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;

namespace Puzzle {

/// From the scene. One may skip it after a while.
class TapOpenMergePlantPanel : public TapOpenPanelLevels<MergePlantCtrl, SObj_MergePlant> {
public:
    Ref<QvSystem::AchievementCheckCount> achCheckCount;  ///< Hears at the win how many plants were moved.
    QvTool::EnableVariable<float> skipTime{120};
    // The initializer above gives just the value; the switch has to be set apart.
    TapOpenMergePlantPanel() { skipTime.enable = true; }
    void OnClickOpenPanel() override {
        TapOpenPanelLevels::OnClickOpenPanel();
        curPanel->SetSkipTime(skipTime, false);
    }
    void OnFinished() override {
        // Read before the base class goes on with the finish. CurStep counts accepted drops, not
        // the merges that follow by themselves.
        if (achCheckCount) achCheckCount->CheckCount(curPanel->CurStep);
        TapOpenPanelLevels::OnFinished();
    }
    using Base = TapOpenPanelLevels<MergePlantCtrl, SObj_MergePlant>;
    DESCRIBE(TapOpenMergePlantPanel, (Base), (achCheckCount, skipTime))
};

REGISTER(Puzzle::SObj_MergePlant)
REGISTER_NAMED("Puzzle.SObj_RandomMergePlant", SObj_RandomMergePlant)
REGISTER(Puzzle::MergePlantItem)
REGISTER(Puzzle::MergePlantTarget)
REGISTER(Puzzle::MergePlantCtrl)
REGISTER(Puzzle::TapOpenMergePlantPanel)

static constexpr LogSwitch MergePlantLog{"MergePlantLog"};

// ---- the rules ------------------------------------------------------------------------------------------------------

void SObj_MergePlant::OnMark(Element& cell, const std::string& mark) {
    // The digit is the step, not the kind: "2" puts a plant of kind 0 at step 2, "." leaves the
    // cell as it is.
    if (mark != ".") cell.Set(0, mark[0] - '0');
}

// A kind with a single step can't grow, so it stays where it is. Unknown kinds count as such,
// since GetElementStep gives 1 for them.
bool SObj_MergePlant::CanMove(const Element& plant) const {
    int steps = prbPanel->GetElementStep(plant.eleType);
    return !plant.IsEmpty() && steps > 1 && plant.mergeStep < steps;
}

// Spreads from the source through neighbours like the dragged plant, and through their neighbours
// in turn. The source itself is taken in untested, as it may be an empty place. The dragged plant
// is left out, for it will be gone from its old cell.
auto SObj_MergePlant::FindItemsWith(Element& source, const Element& dragItem) -> Cells {
    Cells found{source};
    // The list grows while it is read, hence an index: push_back may move the elements and spoil
    // an iterator.
    for (std::size_t i = 0; i < found.size(); i++)
        for (auto& next : GetAroundElements(*found[i]))
            if (next.Get() != &dragItem && next->IsSimilar(dragItem) && !Contains(found, next)) found.push_back(next);
    return found;
}

// Three are needed, the target cell included: a place beside one plant that touches a second like
// it gives 3. Whether the target is empty is for the caller to ask; GoOn hands over one plant as
// both item and target to see if it grows where it stands. The group is overwritten even when the
// answer is no.
bool SObj_MergePlant::CanDrop(const Element& item, Element& target, Cells& group) {
    if (item.IsEmpty()) return false;
    group = FindItemsWith(target, item);
    MergePlantLog("Merge - around count is {}", group.size());
    return group.size() > 2;
}

// The two must be different cells, or the second step would wipe out the plant just set.
void SObj_MergePlant::Move(Element& from, Element& to) {
    to.Set(from.eleType, from.mergeStep);
    from.Set(-1, 0);
}

void SObj_MergePlant::Merge(const Cells& group, Element& centre) {
    // Read first, because the centre belongs to the group and is emptied with it.
    int type = centre.eleType, step = centre.mergeStep + 1;
    for (auto& cell : group) cell->Set(-1, 0);
    // However large the group, one plant remains. Past the last step none does: with 3 steps,
    // merging plants of step 2 would give 3, and the cells stay empty.
    if (step < prbPanel->GetElementStep(type)) centre.Set(type, step);
}

// Tries each movable plant on each empty place and returns the first that would merge; null means
// that no move is left.
auto SObj_MergePlant::FindOneThatGrows() -> Ref<Element> {
    Cells group;
    for (auto& plant : elements)
        for (auto& place : elements)
            if (CanMove(plant) && place.IsEmpty() && CanDrop(plant, place, group)) return plant;
    return nullptr;
}

// Plays the move and all merges that follow on a copy, in the same way as GoOn does on the real
// board. Cells are looked up by row and column, since both arguments belong to the real one. It
// comes to an end because a merge takes away three plants or more and sets one at most.
bool SObj_MergePlant::GrowsToTarget(const Element& from, const Element& to) const {
    auto trial = *this;
    auto& plant = *trial.GetElement(to.row, to.colume);
    trial.Move(*trial.GetElement(from.row, from.colume), plant);
    for (Cells group; trial.CanDrop(plant, plant, group);) {
        trial.Merge(group, plant);
        if (trial.IsTarget(plant)) return true;
    }
    return false;
}

// ---- a cell ---------------------------------------------------------------------------------------------------------

void MergePlantItem::OnRefresh() {
    auto step = Panel().GetStep(*curElement);
    SetSprite(imgIcon, step ? step->spriteDefault : nullptr);
    SetSprite(imgbg, Panel().GetSpriteBg(curElement->eleType, false));
    if (!tweener) return;
    if (Panel().IsSkew(curElement->eleType))
        tweener->Play(engine::random.Range(0, 2) == 0);
    else
        tweener->SetEnabled(false);
}

// Lasts until the next OnRefresh, which puts the plain sprites back.
void MergePlantItem::RefershToLight() {
    if (auto step = Panel().GetStep(*curElement)) SetSprite(imgIcon, step->spriteLight);
    SetSprite(imgbg, Panel().GetSpriteBg(curElement->eleType, true));
}

// ---- what is wanted -------------------------------------------------------------------------------------------------

void MergePlantTarget::Refresh(const SObj_MergePlant& level, bool isFilled) {
    Show(goFinish, isFilled);
    Show(goUnfinish, !isFilled);
    SetSprite(imgFinish, level.sprTargetFinish);
    SetSprite(imgUnfinish, level.sprTargetUnfinish);
}
// For a target reached just now; Refresh shows those filled earlier without starting the machine.
void MergePlantTarget::Fill() {
    Show(goFinish, true);
    Show(goUnfinish, false);
    PM_Extensions::SetState(fsm, "Begin");
}

// ---- kinds of plants ------------------------------------------------------------------------------------------------

auto MergePlantCtrl::GetInfo(int type) const -> const ElementInfo* {
    // An empty cell has kind -1 and gets null here, which the callers turn into no sprite, one
    // step or the common background.
    return type >= 0 && type < GetCount(elementInfos) ? &elementInfos[std::size_t(type)] : nullptr;
}
auto MergePlantCtrl::GetStep(const MergePlantElement& plant) const -> const SprInfo* {
    auto info = GetInfo(plant.eleType);
    return info && plant.mergeStep < GetCount(info->spriteInfos) ? &info->spriteInfos[std::size_t(plant.mergeStep)]
                                                                 : nullptr;
}
int MergePlantCtrl::GetElementStep(int type) const {
    auto info = GetInfo(type);
    return info ? GetCount(info->spriteInfos) : 1;
}
auto MergePlantCtrl::GetSpriteBg(int type, bool isLit) const -> Sprite {
    auto info = GetInfo(type);
    if (info && info->overrideBg) return isLit ? info->sprBgLit : info->sprBg;
    return isLit ? sprPlantBgLit : sprPlantBg;
}
bool MergePlantCtrl::IsSkew(int type) const {
    auto info = GetInfo(type);
    return info && !info->dontSkew;
}

// ---- a move ---------------------------------------------------------------------------------------------------------

void MergePlantCtrl::OnLoadLevel() {
    BeginCarrying();
    // The level that was left unfinished goes on with its board and counts; another one, or one
    // that was won, starts from a new copy, so the level asset itself isn't played on.
    if (std::exchange(left, nullptr) != curLevel) {
        board = std::make_shared<SObj_MergePlant>(*curLevel);
        board->prbPanel = *this;
        growing = nullptr;
        curCollectCount = CurStep = 0;
    }
    itemPool.Lay(gridLayout, board->row, board->colume,
                 [&](MergePlantItem& view, int row, int colume) { view.Refresh(board->GetElement(row, colume)); });
    targetPool.HideAll();
    for (int i = 0; i < board->targetCount; i++) targetPool.GetItem(i)->Refresh(*board, i < curCollectCount);
    poolTmp.HideAll();
    WaitForMoves();
}

/// He may have left while plants grew together, or one flew to its place.
void MergePlantCtrl::OnReady() {
    MergePlantPanel::OnReady();
    // It still names the centre of the last merge, even if that move had ended; then GoOn finds
    // nothing to do and just ends the move.
    if (!growing) return;
    Busy();
    GoOn(*growing);
}
void MergePlantCtrl::OnWindwowDoClose() {
    MergePlantPanel::OnWindwowDoClose();
    left = doFinished() ? nullptr : curLevel;
}

void MergePlantCtrl::WaitForMoves() {
    auto plant = board->FindOneThatGrows();
    Show(goStill, !plant && !doFinished());
    if (!plant) return;
    // The hint comes again after each such pause. A drop raises CurStep, so a timer from before it
    // gives up, and EndMove starts a new one.
    Later(Seconds(stillTime), [=, this, step = CurStep] {
        if (step != CurStep) return;
        ShowThoseLike(*plant);
        WaitForMoves();
    });
}
void MergePlantCtrl::EndMove() {
    Rest();
    WaitForMoves();
}

void MergePlantCtrl::ShowWhereItGrows(const MergePlantElement& plant) {
    Cells group;
    for (auto& view : itemPool.GetActiveList()) {
        auto& place = *view->curElement;
        // CanDrop says no to an empty plant, so handing one over puts out all the lights.
        bool grows = place.IsEmpty() && board->CanDrop(plant, place, group);
        SetSprite(view->imgbg, GetSpriteBg(place.eleType, grows));
    }
}
void MergePlantCtrl::ShowThoseLike(const MergePlantElement& plant) {
    for (auto& view : itemPool.GetActiveList())
        if (view->curElement->IsSimilar(plant)) ShowReason(view->imgIcon->object());
}

void MergePlantCtrl::OnPickUpItem(MergePlantItem& item, engine::Vec2 pointer) {
    MergePlantPanel::OnPickUpItem(item, pointer);
    ShowWhereItGrows(*item.curElement);
}
void MergePlantCtrl::OnAllAtRest() { ShowWhereItGrows({}); }

void MergePlantCtrl::OnDrop(MergePlantItem& onto) {
    Cells group;
    if (!onto.curElement->IsEmpty() || !board->CanDrop(*curPickUpItem()->curElement, *onto.curElement, group)) {
        PlayDisableSound();
        ShowThoseLike(*curPickUpItem()->curElement);
        return CannelItem();
    }
    CurStep++;
    auto from = EmptyHand();
    ShowWhereItGrows({});
    bool isLast = curCollectCount + 1 == board->targetCount;
    // Asked before the board changes, as the trial starts from the plant's old cell. KeepOpen is
    // called here for a winning drop, though the win itself comes several flights later.
    if (isLast && board->GrowsToTarget(*from->curElement, *onto.curElement)) KeepOpen();
    auto arrive = [=, this, to = Ref(onto)] {
        aloft.BringHome();
        board->Move(*from->curElement, *to->curElement);
        from->OnRefresh();
        to->OnRefresh();
        Merge(group, *to);
    };
    aloft.Land(*from->piece, onto.piece->Position(), InRound(arrive), PiecesAloft::Way(0.2f));
}

/// Beside the bed it only flies back; onto its own cell it can't be set.
void MergePlantCtrl::OnLetGo(MergePlantItem& from) {
    if (GetRectTransform(from)->Contains(from.piece->Position().xy())) PlayDisableSound();
    FlyBack(from);
}

void MergePlantCtrl::Merge(const Cells& group, MergePlantItem& centre) {
    MergePlantLog("Merge {}", group.size());
    // Remembered for OnReady, in case the panel closes before the chain ends.
    growing = centre;
    for (auto& cell : group) {
        auto& view = ViewOf(*cell);
        view.RefershToLight();
        if (&view == &centre) continue;
        aloft.Lift(*view.piece, view.piece->LocalScale());
        aloft.Fly(*view.piece, centre.piece->Position(), {}, mergeMove);
    }
    // All pieces fly equally long, so one timer serves the whole group. Until it fires the board
    // still holds the unmerged plants.
    Later(Seconds(mergeMove.LenghtOnce()), [=, this, to = Ref(centre)] { OnMerged(group, *to); });
}

void MergePlantCtrl::OnMerged(const Cells& group, MergePlantItem& centre) {
    aloft.BringHome();
    board->Merge(group, *centre.curElement);
    for (auto& cell : group) ViewOf(*cell).OnRefresh();
    // A group of 3 gives 0 and the usual sound; 5 give 2 and so the second of the extra sounds.
    // Larger groups than there are sounds for keep the last one.
    int more = std::min(GetCount(group) - 3, GetCount(soundsMergeMore));
    (more > 0 ? soundsMergeMore[std::size_t(more - 1)] : soundMergePlant).Play();
    GoOn(centre);
}

// The target is asked first: a plant that is wanted flies off even if it could merge with its
// neighbours.
void MergePlantCtrl::GoOn(MergePlantItem& centre) {
    Cells next;
    if (board->IsTarget(*centre.curElement))
        FlyToTarget(centre);
    else if (board->CanDrop(*centre.curElement, *centre.curElement, next))
        Merge(next, centre);
    else
        EndMove();
}

// ---- what has grown -------------------------------------------------------------------------------------------------

void MergePlantCtrl::FlyToTarget(MergePlantItem& from) {
    SetSprite(from.imgIcon, nullptr);
    // The flight begins with the lit picture of the step before, and changes to the grown plant
    // once "Begin" is over. A merged plant has step 1 at least, so there is one before it.
    auto before = *from.curElement;
    before.mergeStep--;
    auto flying = poolTmp.GetItem(0);
    SetSprite(flying, GetStep(before)->spriteLight);
    flying->object().SetPosition(from.piece->Position());
    flying->Area().SetSize(GetRectTransform(*from.imgIcon)->Size());
    auto fly = [=, this, from = Ref(from)] {
        SetSprite(flying, GetStep(*from->curElement)->spriteDefault);
        soundMergePlantCorrect.Play();
        auto place = targetPool.GetItemSafe(curCollectCount)->object().Position();
        QvTool::QvTweenExtension::QvSlerpMoveTo2D(flying->object(), place, mergeFly,
                                                  InRound([=, this] { OnArrived(*from); }));
    };
    PM_Extensions::SetState(flying->object().Get<engine::Machine>(), "Begin", InRound(fly));
}

void MergePlantCtrl::OnArrived(MergePlantItem& from) {
    // The plant leaves the board here and not at take-off; after a break in mid-flight, GoOn finds
    // it still in its cell and sends it again.
    from.curElement->Set(-1, 0);
    from.OnRefresh();
    poolTmp.HideAll();
    // The old count is the index of the first unfilled target: with 2 collected, the third one is
    // filled.
    targetPool.GetItemSafe(curCollectCount++)->Fill();
    soundEnterTarget.Play();
    if (curCollectCount >= board->targetCount) DoFinished();
    // Has to follow DoFinished: WaitForMoves asks doFinished() before it shows that no move is
    // left.
    EndMove();
}

}  // namespace Puzzle
