/*
 * A board of pipes is reduced here to sets of open sides, and one walk along them tells how far
 * the water gets. SObj_PipeLevel::Trace does that walk on a plain list of links, and
 * PipeCtrl::Trace feeds it with what the cells hold at that moment. A move is traced in OnDrop, to
 * count the puzzle as solved at once, and again in CheckLegal when the board is at rest, to show
 * the water, set the sounds and go on. CheckLegal has to fill linked before SetAudio reads it.
 * Flips and rotations of a level use the same table of sides as the walk.
 */
#include "puzzles/pipe.h"

#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "tool_core/tables/log_switch.h"

using namespace QvTool::QvExtension;
using QvTool::SoundManager;

namespace Puzzle {

/// From the scene. One may skip it after a while.
class TapOpenPipePanel : public TapOpenPanelSingleLevel<PipeCtrl, SObj_PipeLevel> {
public:
    QvTool::EnableVariable<float> skipTime{120};
    TapOpenPipePanel() { skipTime.enable = true; }
    void OnClickOpenPanel() override {
        TapOpenPanelSingleLevel::OnClickOpenPanel();
        curPanel->SetSkipTime(skipTime, false);
    }
    using Base = TapOpenPanelSingleLevel<PipeCtrl, SObj_PipeLevel>;
    DESCRIBE(TapOpenPipePanel, (Base), (skipTime))
};
using TapOpenPipePanel_Mul = TapOpenPanelLevels_Mini<PipeCtrl, SObj_PipeLevel, &PuzzleData::PipeLevel>;

REGISTER(Puzzle::SObj_PipeLevel)
REGISTER_NAMED("Puzzle.SObj_RandomPipeLevel", SObj_RandomPipeLevel)
REGISTER(Puzzle::PipeItem)
REGISTER(Puzzle::PipeCtrl)
ALIAS(Puzzle::PipeCtrl, "grid", gridLayout)
ALIAS(Puzzle::PipeCtrl, "OnPointerUp", CannelItem)
REGISTER(Puzzle::TapOpenPipePanel)
REGISTER_NAMED("Puzzle.TapOpenPipePanel_Mul", TapOpenPipePanel_Mul)

static constexpr LogSwitch PipeLog{"pipeLog"};

// ---- sides ----------------------------------------------------------------------------------------------------------

static constexpr Dir operator|(Dir a, Dir b) { return Dir(int(a) | int(b)); }
// Taking the side of entry from a pipe leaves its exit: Top|Left is 5, without Left (4) it is 1,
// Top.
static constexpr Dir operator-(Dir sides, Dir without) { return Dir(int(sides) & ~int(without)); }
// None counts as not contained, so a cell without openings fails the test whatever side is asked
// for.
static constexpr bool Has(Dir sides, Dir one) { return one != Dir::None && (int(sides) & int(one)) == int(one); }

static constexpr struct Side {
    Dir dir, reverse, clockwise;
    int row, col;  // from a cell to its neighbour there
    float angle;   // of a marker that lies there
} sides[] = {{Dir::Top, Dir::Down, Dir::Right, -1, 0, 270},
             {Dir::Right, Dir::Left, Dir::Down, 0, 1, 180},
             {Dir::Down, Dir::Top, Dir::Left, 1, 0, 90},
             {Dir::Left, Dir::Right, Dir::Top, 0, -1, 0}};
// Needs exactly one side. None or a combination is not in the table, and the end of it would be
// dereferenced.
static const Side& SideAt(Dir dir) { return *std::ranges::find(sides, dir, &Side::dir); }
static ElementPos Beside(ElementPos cell, Dir dir) { return cell.Move(SideAt(dir).row, SideAt(dir).col); }

/// By PipeLink.
static constexpr Dir openings[] = {Dir::None,
                                   Dir::Top | Dir::Left,
                                   Dir::Top | Dir::Right,
                                   Dir::Down | Dir::Left,
                                   Dir::Down | Dir::Right,
                                   Dir::Top | Dir::Down,
                                   Dir::Left | Dir::Right,
                                   Dir::None,
                                   Dir::None};
static Dir OpeningsOf(PipeLink link) { return openings[std::size_t(link)]; }

/// What a cell holds once each of its sides has gone elsewhere.
template<class Goes>
static PipeLink Turned(PipeLink link, Goes goes) {
    if (OpeningsOf(link) == Dir::None) return link;
    Dir turned = Dir::None;
    for (auto& side : sides)
        if (Has(OpeningsOf(link), side.dir)) turned = turned | goes(side);
    // The position in openings is the PipeLink itself, so both must keep the same order. Flips and
    // turns map two different sides to two different sides, and the table holds all six pairs, so
    // a match is found. LeftTop turned clockwise: Left becomes Top, Top becomes Right, and
    // Top|Right stands at index 2, RightTop.
    return PipeLink(std::ranges::find(openings, turned) - std::begin(openings));
}

void PipeElement::OnFlip(bool rowFlip, bool colFlip) {
    // A row flip swaps Top and Down, the sides with a row step, and a column flip swaps Left and
    // Right. With rowFlip alone LeftTop becomes LeftDown.
    linkType = Turned(linkType,
                      [&](const Side& side) { return (side.row != 0 ? rowFlip : colFlip) ? side.reverse : side.dir; });
}
// Counterclockwise is the reverse of the clockwise side: for Top that is Right, reversed to Left.
void PipeElement::OnRotate(bool clockwise, int, int) {
    linkType =
        Turned(linkType, [&](const Side& side) { return clockwise ? side.clockwise : SideAt(side.clockwise).reverse; });
}

// ---- the level ------------------------------------------------------------------------------------------------------

void SObj_PipeLevel::OnMark(Element& cell, const std::string& mark) {
    static const std::map<std::string, PipeLink> marks = {
        {"┘", PipeLink::LeftTop},  {"└", PipeLink::RightTop},  {"┐", PipeLink::LeftDown}, {"┌", PipeLink::RightDown},
        {"│", PipeLink::TopDown},  {"─", PipeLink::LeftRight}, {"╝", PipeLink::LeftTop},  {"╚", PipeLink::RightTop},
        {"╗", PipeLink::LeftDown}, {"╔", PipeLink::RightDown}, {"║", PipeLink::TopDown},  {"═", PipeLink::LeftRight},
        {"#", PipeLink::Stone},    {"T", PipeLink::Tree},      {".", PipeLink::None}};
    // A mark that the map lacks throws, so Marks() and this map must list the same characters.
    cell.linkType = marks.at(mark);
    // Strings compare byte by byte. In UTF-8 the double lines used here lie between ═ (U+2550) and
    // ╝ (U+255D), while the single lines and the ASCII marks sort below them. A new mark inside
    // that range would become static too.
    cell.isStatic = mark >= "═" && mark <= "╝";  // all double lines
}

// Both points lie outside the grid and are no elements, so they have to be mirrored here to stay
// beside the same pipes.
void SObj_PipeLevel::OnFlipElementsDone(bool rowFlip, bool colFlip) {
    if (rowFlip) sRow = GetFlipRow(sRow), eRow = GetFlipRow(eRow);
    if (colFlip) sColume = GetFlipColume(sColume), eColume = GetFlipColume(eColume);
}
void SObj_PipeLevel::OnRatateDone(bool clockwise) {
    ClacRotateRowCol(clockwise, sRow, sColume, true);
    ClacRotateRowCol(clockwise, eRow, eColume, true);
}

// On a board of 3 by 3, (2, 0) gives Left and (2, 4) gives Right. A corner such as (0, 0) is in
// neither range and is reported as an error, like a point inside the board.
Dir SObj_PipeLevel::GetEdgePointDir(ElementPos point) const {
    bool isInRows = point.row >= 1 && point.row <= row, isInColumes = point.col >= 1 && point.col <= colume;
    if (isInColumes && point.row == 0) return Dir::Top;
    if (isInColumes && point.row == row + 1) return Dir::Down;
    if (isInRows && point.col == 0) return Dir::Left;
    if (isInRows && point.col == colume + 1) return Dir::Right;
    engine::LogError(fmt::format("Error Data! {} ,{}", point.row, point.col));
    return Dir::None;
}

ElementPos SObj_PipeLevel::GetEdgeCell(ElementPos point) const {
    auto dir = GetEdgePointDir(point);
    // None must be caught before SideAt, which can't look it up.
    return dir == Dir::None ? ElementPos() : Beside(point, SideAt(dir).reverse);
}

auto SObj_PipeLevel::Trace(const std::vector<PipeLink>& laid) const -> Run {
    Run run;
    auto enter = GetEdgePointDir(Start());
    if (enter == Dir::None) return run;
    auto cell = Beside(Start(), SideAt(enter).reverse);
    // Walks until the water leaves the board or is stopped. In the example of the header it enters
    // (2, 1) from the left and stops at the empty (2, 2), so one cell is wet. With the lower pipe
    // carried there it passes three cells and leaves to (2, 4), the end.
    while (cell.row >= 1 && cell.row <= row && cell.col >= 1 && cell.col <= colume) {
        int index = BaseElement::GetIndex(cell.row, cell.col, colume);
        auto open = OpeningsOf(laid[std::size_t(index)]);
        // A cell must open to the side from which the water comes. One that is already in the run
        // ends the walk, which bounds the loop. The cells so far are kept, as they are shown wet
        // even if the end isn't reached.
        if (!Has(open, enter) || Contains(run.cells, index)) return run;
        run.cells.push_back(index);
        cell = Beside(cell, open - enter);
        // What is the exit of one cell is the opposite side of the next: water that leaves through
        // Top enters the cell above from Down.
        enter = SideAt(open - enter).reverse;
    }
    // Reached after leaving the board, so a run that stops inside it keeps arrives false.
    run.arrives = cell == End();
    return run;
}

// ---- a cell ---------------------------------------------------------------------------------------------------------

static void Turn(const Ref<engine::Image>& image, int degrees) { image->object().SetLocalAngle(float(degrees)); }

void PipeItem::OnRefresh() {
    auto info = PipeCtrl::instance()->GetPipeInfo(link());
    SetSprite(imgPipe, PipeCtrl::instance()->GetSprite(curElement));
    Turn(imgPipe, info.rotationZ);
    Turn(imglinked, info.rotationZ);
    sprsLinked = info.sprsLinked;
    if (imgPipeAndDontMove) imgPipeAndDontMove->SetEnabled(curElement && curElement->IsPipeAndDontMove());
    // Comes after the new pictures are set. It also makes the next wet state start at picture 0,
    // so an index from a longer, earlier list can't be used.
    SetLinkState(false);
}

void PipeItem::SetLinkState(bool isLinked) {
    // Restarts when water newly comes, not on each check, so cells that stay wet keep their
    // animation going.
    if (isLinked && !curLinked) linkIndex = 0;
    curLinked = isLinked && !sprsLinked.empty();
    SetSprite(imglinked, curLinked ? sprsLinked[linkIndex] : nullptr);
}

void PipeItem::OnUpdate() {
    if (!curLinked || frameAnimLinked == 0) return;
    // Zero has returned above, which keeps the remainder defined. A negative value changes the
    // picture in each frame. The frame number is shared, so cells with the same setting change
    // together.
    if (frameAnimLinked > 0 && engine::now.frame % std::uint64_t(frameAnimLinked) != 0) return;
    linkIndex = (linkIndex + 1) % sprsLinked.size();
    imglinked->sprite = sprsLinked[linkIndex];
}

// ---- the panel ------------------------------------------------------------------------------------------------------

auto PipeCtrl::GetPipeInfo(PipeLink link) const -> PipeSource {
    // The first entry for a link wins. Without one the cell gets no sprite, no water pictures and
    // a rotation of 0.
    auto found = std::ranges::find(listSource, link, &PipeSource::linkType);
    return found == listSource.end() ? PipeSource() : *found;
}

std::shared_ptr<engine::Sprite> PipeCtrl::GetSprite(Ref<PipeElement> element) {
    if (!element || !element->IsStone()) return GetPipeInfo(element ? element->linkType : PipeLink::None).sprite;
    if (sprsDontMove.empty()) return nullptr;
    // The choice is stored in the element, so later refreshes show the same obstacle.
    if (element->picture < 0) element->picture = QvTools::RangeNoRepeat(0, int(sprsDontMove.size()), preIndex);
    return sprsDontMove[std::size_t(element->picture)];
}

void PipeCtrl::OnLoadLevel() {
    BeginCarrying();
    if (curSelectScript) curSelectScript->DoDisable();  // or new cells would be copies of one with a frame
    PipePanel::OnLoadLevel();
    // Needs the cells of the new level, as the markers take their size and position from them.
    DoRefreshPoint();
    ShowFlow(imgStartCtrl, false);
    ShowFlow(imgEndCtrl, false);
    Later(RealSeconds(0.2f), [this] { CheckLegal(); });
}
void PipeCtrl::DoRefreshPoint() {
    for (auto& [marker, point] : {std::pair(startPoint, curLevel->Start()), std::pair(endPoint, curLevel->End())}) {
        auto cell = curLevel->GetEdgeCell(point);
        auto view = itemPool.At(cell.row, cell.col);
        if (!view) continue;
        marker->SetSize(view->object().Get<engine::UIRect>()->Size());
        marker->object().SetPosition(view->object().Position());
        marker->object().SetLocalAngle(SideAt(curLevel->GetEdgePointDir(point)).angle);
    }
}

void PipeCtrl::ShowFlow(Ref<ImageFrameCtrl> pictures, bool flows) {
    if (pictures) flows ? pictures->PlayAnim() : pictures->HideAll();
}

SObj_PipeLevel::Run PipeCtrl::Trace() const {
    // Reads the cells rather than the level, so what has been carried counts. The order, row by
    // row, has to match the index that the level computes from row and column.
    std::vector<PipeLink> laid;
    for (int row = 1; row <= curLevel->row; row++)
        for (int colume = 1; colume <= curLevel->colume; colume++) laid.push_back(GetItem(row, colume)->link());
    return curLevel->Trace(laid);
}

void PipeCtrl::CheckLegal() {
    auto run = Trace();
    linked.clear();
    for (int index : run.cells) linked.push_back(itemPool.GetItemSafe(index));
    for (int i = 0; i < curLevel->row * curLevel->colume; i++)
        itemPool.GetItemSafe(i)->SetLinkState(Contains(run.cells, i));
    ShowFlow(imgStartCtrl, !linked.empty());
    ShowFlow(imgEndCtrl, run.arrives);
    SetAudio();
    PipeLog("Pipe - {} {}", linked.size(), run.arrives ? "节点通过" : "未通过");
    // Comes last, once the water and the sounds of this level are set. A board that is complete
    // when loaded goes on from here, too.
    if (run.arrives) ToNextLevel();
}

/// One more loop for every third cell. A new one sounds from where the water has come to.
void PipeCtrl::SetAudio() {
    // No wet cell wants no loop, 1 or 2 want one, 3 to 5 want two, 7 want three.
    auto wanted = linked.empty() ? 0 : linked.size() / 3 + 1;
    // Empty references would be counted as sounds and dereferenced below.
    std::erase(listSp, Ref<QvTool::SoundPlay>());
    for (; listSp.size() > wanted; listSp.pop_back()) listSp.back()->FadeOut(1);
    while (listSp.size() < wanted) {
        // With a level of 0.5 and two loops wanted the volume is 0.5 * (0.5 * 2 * 0.01 + 0.2) =
        // 0.105.
        float level = SoundManager::ExternalSoundVolume();
        auto loop = SoundManager::PlayLoopSound(
            "pipeSound@loop", {.volume = level * (level * float(wanted) * 0.01f + 0.2f), .fadeIn = 2});
        // If no sound can be had, the list doesn't grow and the loop would go on forever.
        if (!loop) return;
        loop->SetPosition(linked.back()->object().Get<engine::UIRect>());
        listSp.push_back(loop);
    }
}

void PipeCtrl::OnDisable() {
    PipePanel::OnDisable();
    for (auto& loop : std::exchange(listSp, {}))
        if (loop) loop->FadeOut(2);
}

// ---- what is carried ------------------------------------------------------------------------------------------------

void PipeCtrl::OnPickUpItem(PipeItem& item, engine::Vec2 pointer) {
    item.SetLinkState(false);  // no water comes along
    PipePanel::OnPickUpItem(item, pointer);
}

void PipeCtrl::OnDrop(PipeItem& onto) {
    PipeLog("Pipe - 开始替换 {}", onto.object().name);
    Swap(onto, &PipeItem::curElement, [] { PipeLog("Pipe - 替换完成，可以操作"); });
    // Reads the elements right after Swap, without waiting for its callback. The water and the
    // next level follow in CheckLegal.
    if (Trace().arrives) Solved();
}

void PipeCtrl::OnSelect(PipeItem& item) {
    PipePanel::OnSelect(item);
    // An empty cell is usable while something is carried and not otherwise. A static pipe or an
    // obstacle is usable in neither case.
    bool isUsable = curPickUpItem() ? item.CanDropItem() : item.canMove();
    auto frame = isUsable ? selectCanDrag : selectDontDrag;
    if (curSelectScript && curSelectScript != frame) curSelectScript->DoDisable();
    curSelectScript = frame;
    if (frame) frame->SetToTarget(Ref(item));
}

void PipeCtrl::OnKeyboardMouse() {
    PipePanel::OnKeyboardMouse();
    // The frame is hidden but remembered, and the next OnSelect shows one again.
    if (curSelectScript) curSelectScript->DoDisable();
}

}  // namespace Puzzle
