/*
 * Runs a game of turns on grass with shifted rows: the player blocks one patch at a time, and a
 * target walks towards the edge. OnLoadLevel lays the grass and shuts input, and OnReady puts the
 * target in its place and opens it. A click adds a mark and leads to TargetRound, which either
 * ends the level or moves the target one patch along the way from CalcBestWay, after which input
 * opens again. Marks are kept beside the level in curMarkElements and leave its elements
 * unchanged; the pots in poolBlock have the same order.
 */
#include "puzzles/encircle.h"

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "engine/ui/selectable.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;
using namespace QvTool::QvTweenExtension;
using engine::PointerEvent, QvTool::QvCurveType;

namespace Puzzle {

class TapOpenEncirclePanel : public TapOpenPanelLevels<EncircleCtrl, SObj_Encircle> {
public:
    Event<> onFailed;
    void OnClickOpenPanel() override {
        // The third callback passes an escape on as an event, apart from the finish of the series.
        curPanel->BeginGame(GetLevels(), Finish(), Told([this] { onFailed.Raise(); }));
    }
    using Base = TapOpenPanelLevels<EncircleCtrl, SObj_Encircle>;
    DESCRIBE(TapOpenEncirclePanel, (Base), (onFailed))
};
using TapOpenEncirclePanel_Mini = TapOpenPanelLevels_Mini<EncircleCtrl, SObj_Encircle, &PuzzleData::EncircleLevel>;

REGISTER(Puzzle::SObj_Encircle)
REGISTER_NAMED("Puzzle.SObj_RandomEncircle", SObj_RandomEncircle)
REGISTER(Puzzle::HexLayout)
REGISTER(Puzzle::EncircleItem)
REGISTER(Puzzle::EncircleBlock)
REGISTER(Puzzle::EncircleJar)
REGISTER(Puzzle::EncircleCtrl)
ALIAS(Puzzle::EncircleCtrl, "poolItem", itemPool)
REGISTER(Puzzle::TapOpenEncirclePanel)
REGISTER_NAMED("Puzzle.TapOpenEncirclePanel_Mini", TapOpenEncirclePanel_Mini)

// ---- the rules ------------------------------------------------------------------------------------------------------

void SObj_Encircle::OnMark(Element& cell, const std::string& mark) {
    // Other marks leave the patch as it is. The one with "@" stays an ordinary patch and only
    // gives the start.
    if (mark == "#") cell.state = Element::ElementState::Block;
    if (mark == "@") startRow = cell.row, startCol = cell.colume;
}

/// In the mirror, the rows that lie to the right are the others.
void SObj_Encircle::OnFlipElementsDone(bool rowFlip, bool colFlip) {
    if (rowFlip) startRow = GetFlipRow(startRow);
    if (colFlip) startCol = GetFlipColume(startCol);
    // Mirrored columns always swap the indent. Mirrored rows do so only if their number is even:
    // of 4 rows the last is indented unlike the first, of 5 rows alike. With both mirrors and an
    // even number the two swaps cancel out.
    if (colFlip != (rowFlip && row % 2 == 0)) indentFirstRow = !indentFirstRow;
}

bool SObj_Encircle::IsFree(const Element& cell, const Cells& marks) const {
    // Marks are compared by address, so cell has to be the level's own element and not a copy.
    // Whether the target stands there isn't asked.
    return cell.CanMove() && std::ranges::none_of(marks, [&](auto& mark) { return mark.Get() == &cell; });
}

auto SObj_Encircle::GetFreeAround(const Element& cell, const Cells& marks) -> Cells {
    auto around = GetAroundElements(cell);
    std::erase_if(around, [&](auto& one) { return !IsFree(*one, marks); });
    return around;
}

/// First from the edge inwards, to know how far each patch is; then from him along those that are ever nearer.
auto SObj_Encircle::CalcBestWay(const Element& start, const Cells& marks) -> const Cells& {
    std::map<int, int> steps;  // to the edge, by place
    // Serves as the queue of the search. It grows during the loop, which is why the loop goes by
    // index and takes each entry as a copy.
    Cells reached;
    for (auto& [place, cell] : Links())
        if (cell->IsEdge(row, colume) && IsFree(*cell, marks)) steps[place] = 0, reached.push_back(cell);
    // Patches are reached in order of distance, so the first number a patch gets is its smallest,
    // and the search may stop once the start has one.
    for (std::size_t i = 0; i < reached.size() && !steps.contains(start.GetId()); i++) {
        auto here = reached[i];
        for (auto& next : GetFreeAround(*here, marks))
            if (steps.emplace(next->GetId(), steps[here->GetId()] + 1).second) reached.push_back(next);
    }
    bestList.clear();
    // An empty list means that no free way leads to the edge.
    if (!steps.contains(start.GetId())) return bestList;
    bestList.push_back(GetElement(start.row, start.colume));
    // Each round goes to a neighbour whose number is one less, until 0 is the edge. A start with 2
    // gives three entries, a start on the edge just itself. Such a neighbour exists, as each
    // number above 0 was given from one.
    while (int left = steps[bestList.back()->GetId()]) {
        auto around = GetAroundElements(*bestList.back());
        bestList.push_back(*std::ranges::find_if(around, [&](auto& next) {
            // Looked up with find, because the [] operator would enter a 0 for unknown patches and
            // make them pass for the edge.
            auto found = steps.find(next->GetId());
            return found != steps.end() && found->second == left - 1;
        }));
    }
    return bestList;
}

// ---- the grass ------------------------------------------------------------------------------------------------------

void HexLayout::PlaceAcross() {
    GridLayout::PlaceAcross();
    // Rows shift by half to either side, so neighbouring rows lie twice that apart. A negative
    // indent means half a column: cells of 100 with a spacing of 20 give 30, and so rows that
    // differ by 60.
    float half = indent < 0 ? (cell.x + spacing.x) / 4 : float(indent) / 2;
    int place = 0;
    for (auto& child : Laid()) {
        // With 7 columns, children 0 to 6 are the first row and 7 to 13 the second. The max keeps
        // a column count of 0 from dividing by zero.
        bool isIndented = (place++ / std::max(columns, 1) % 2 == 0) == indentFirstRow;
        child->SetAnchoredPosition(child->AnchoredPosition() + engine::Vec2(isIndented ? half : -half, 0));
    }
}

void EncircleItem::OnRefresh() {
    Show(goDang, !curElement->CanMove());
    Show(goDi, curElement->CanMove());
}
void EncircleItem::HandleSelect(PointerEvent&) { EncircleCtrl::instance()->OnSelectItemWithGamePad(*this, false); }
void EncircleItem::HandlePointerClick(PointerEvent&) { EncircleCtrl::instance()->OnClickEncircleItem(*this); }

void EncircleBlock::Play(std::shared_ptr<engine::Sprite> look) {
    imgIcon->sprite = look;
    playTween->PlayForward();
}

void EncircleJar::SetStartState(bool open) {
    goOpen->SetActive(open);
    goClose->SetActive(!open);
}
void EncircleJar::SetToDone() { PM_Extensions::SetState(fsmOpen, "Begin"); }

// ---- levels ---------------------------------------------------------------------------------------------------------

void EncircleCtrl::SetUpDefaults() {
    EncirclePanel::SetUpDefaults();
    jars = object().GetAllBelow<EncircleJar>(engine::Search::All);
}

void EncircleCtrl::BeginGame(Levels series, Finished finished, Finished failed) {
    // Callback and jars are set before the base begins, as OnLoadLevel picks its jar from those
    // drawn.
    onFailed = std::move(failed);
    DrawJars(int(series.size()));
    EncirclePanel::BeginGame(std::move(series), std::move(finished));
}
void EncircleCtrl::BeginGame(Levels series, Finished finished, int solved, LevelDone done) {
    if (series.empty()) return engine::LogError("配置错误 并没有加载任务关卡", *this);
    // Empties what an earlier game may have left, or its callback would hear of an escape in this
    // one.
    onFailed = {};
    DrawJars(0);
    EncirclePanel::BeginGame(std::move(series), std::move(finished), solved, std::move(done));
}

void EncircleCtrl::DrawJars(int count) {
    curJars.clear();
    // Draws from a copy, so no jar comes twice and jars stays complete. For 8 levels and 5 jars it
    // stops at 5, and the last three levels have none.
    for (auto left = jars; int(curJars.size()) < count && !left.empty();) curJars.push_back(PopRandom(left));
    for (auto& jar : jars) {
        bool waits = Contains(curJars, jar);
        jar->SetStartState(waits);
        SetActive(jar, waits);  // others would look as if they held crickets already
    }
}

void EncircleCtrl::OnLoadLevel() {
    auto grass = gridLayout->object().Get<HexLayout>();
    // The layout has to know the indent before the base lays the grass.
    grass->indentFirstRow = curLevel->indentFirstRow;
    grass->indent = IndentedLeft;
    EncirclePanel::OnLoadLevel();
    // Needs the views that the base has just laid.
    JoinRows();
    poolBlock.HideAll();
    curMarkElements.clear();
    targetEle = curLevel->targetStartEle();
    auto index = std::size_t(CurLevelIndex());
    // An index below zero turns into a huge number in the cast, and so also ends up without a jar.
    curJar = index < curJars.size() ? curJars[index] : nullptr;
    isFailed = false;
    Busy();  // until he sits in the grass
    Show(goFailed, false);
}
void EncircleCtrl::OnReady() {
    EncirclePanel::OnReady();
    if (curLevel) ResetGame();
}

/// Two patches are equally near above and below. Keys take the one of the same column, and so lead back as well.
void EncircleCtrl::JoinRows() {
    auto control = [this](int row, int colume) {
        auto item = itemPool.At(row, colume);
        return item ? item->object().Get<engine::Selectable>() : nullptr;
    };
    for (int row = 1; row <= curLevel->row; row++)
        for (int colume = 1; colume <= curLevel->colume; colume++) {
            control(row, colume)->up = control(row - 1, colume);
            control(row, colume)->down = control(row + 1, colume);
        }
}

void EncircleCtrl::ResetGame() {
    if (!restingTarget) restingTarget.emplace(*target);
    // His first state is kept once and brought back for each level. The position is set
    // afterwards, so that it is the one of this level's start.
    restingTarget->Restore();
    target->SetPosition(GetItem(targetEle->row, targetEle->colume)->object().Position());
    if (curJar) curJar->SetStartState(true);  // it may be closed from the last time
    Ready();
    PM_Extensions::SetState(fsmCtrl, "BeginLevel");
}

void EncircleCtrl::OnRestart() {
    EncirclePanel::OnRestart();
    PlayOpenSound();
}

// ---- a turn ---------------------------------------------------------------------------------------------------------

void EncircleCtrl::OnClickEncircleItem(EncircleItem& item) {
    if (!CanInput()) return;
    if (!curLevel->IsFree(*item.curElement, curMarkElements) || item.curElement == targetEle) {
        // Mark and pot share their index. A patch blocked by the level itself has no mark, so no
        // pot is found and the patch is shown instead.
        auto pot = poolBlock.GetItemSafe(IndexOf(curMarkElements, item.curElement));
        ShowReason(item.curElement == targetEle ? *target : pot ? pot->object() : item.object());
        return PlayDisableSound();
    }
    PlayPointerDownSound();
    // Added before IsCaught() is asked, which has to count this patch too.
    curMarkElements.push_back(item.curElement);
    auto block = poolBlock.GetNextItem();
    block->object().SetPosition(item.object().Position());
    block->Play(GetRandom(sprsClicked));
    // Either way input is shut until the target has had his turn.
    IsCaught() ? Solved() : Busy();
    PM_Extensions::SetState(fsmCtrl, "PlaceDown", InRound([this] { TargetRound(); }));
}

bool EncircleCtrl::IsCaught() {
    if (curLevel->GetFreeAround(*targetEle, curMarkElements).empty()) return true;
    // If the level wants him completely surrounded, being cut off from the edge isn't enough, and
    // he goes on within his enclosure.
    return !curLevel->completelySurrounded && curLevel->CalcBestWay(*targetEle, curMarkElements).empty();
}

/// Once he is caught, it stays his turn until the next level.
void EncircleCtrl::TargetRound() {
    if (IsCaught()) return PM_Extensions::SetState(fsmCtrl, "LevelDone", InRound([this] { ToNextLevel(); }));
    auto& way = curLevel->CalcBestWay(*targetEle, curMarkElements);
    // Without a way he takes any free neighbour; there is one, or IsCaught() would have ended the
    // turn. Otherwise way[0] is where he stands and way[1] his next patch. Three entries bring him
    // next to the edge, two bring him onto it, and that is the escape. With one he is on the edge
    // already and escapes from there.
    way.empty() ? Move(GetRandom(curLevel->GetFreeAround(*targetEle, curMarkElements)), false)
                : Move(way.size() > 1 ? way[1] : way[0], way.size() <= 2);
}

void EncircleCtrl::Move(Ref<EncircleElement> to, bool escapes) {
    // The rules count him as moved at once, while the picture follows.
    targetEle = to;
    if (escapes) OnFailed();
    auto place = GetItem(to->row, to->colume)->object().Position(), way = place - target->Position();
    // Measured from straight up: up gives 0, right -90, left 90.
    float angle = -engine::Degrees(std::atan2(way.x, way.y));
    // First the turn, then the walk, and only after that is input open again.
    QvRotateTo(target, {0, 0, angle}, 0.08f, QvCurveType::Linear, 0, true, InRound([=, this] {
                   PM_Extensions::SetState(fsmCtrl, escapes ? "LevelFailed" : "TargetMove");
                   QvMoveTo(target, place, 0.3f, 0, QvCurveType::QuadEaseInOut, InRound([this] { Ready(); }));
               }));
}

void EncircleCtrl::OnFailed() {
    LogSwitch("EncircleCtrlLog")("跑了");
    // Empty in games that were begun without a callback for failure.
    if (onFailed) onFailed();
    isFailed = true;
    Show(goFailed, true);
}

}  // namespace Puzzle
