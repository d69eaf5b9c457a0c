/*
 * Runs a packing puzzle: a level's letters become bricks, which lie in holders until they are
 * carried onto the slots of a tin. Loading a level refreshes the slots and lays out the bricks.
 * Picking a brick up frees the slots under it; letting it go either packs it or sends it back to
 * its holder. Which slots are taken is kept twice, as a flag in the slot and as a list in the
 * brick, and `Cover` changes both together. Once all is at rest, a full tin leads on to the next
 * level or to the end.
 */
#include "puzzles/sort_tea.h"

#include "engine/names/register.h"
#include "progress/collection_data.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/launchers.h"

using namespace QvTool::QvExtension;
using engine::Vec2, engine::Vec3;

namespace Puzzle {

/// Tins that are packed stay so: whoever leaves in the middle goes on there. The season counts them under the mark of
/// the win; without one, they are forgotten with the scene.
class TapOpenSortTeaPanel : public TapOpenPanelLevels<SortTeaCtrl, SObj_SortTeaLevel> {
public:
    void OnClickOpenPanel() override {
        // Without a mark, `packed` still holds what `Keep` stored when the panel was last open in
        // this scene.
        if (!markIdOnFinish.empty()) packed = Collection().GetCount(markIdOnFinish);
        // The number passed to the callback is ignored; what is kept is the panel's own count of
        // solved tins.
        curPanel->BeginGame(GetLevels(), Finish(), packed, Told([this](int) { Keep(curPanel->SolvedCount()); }));
    }
    void OnFinished() override {
        // Back to 0 before the base class acts on the win, so that the finished run's tins are no
        // longer held as progress.
        Keep(0);
        Base::OnFinished();
    }

private:
    using Base = TapOpenPanelLevels<SortTeaCtrl, SObj_SortTeaLevel>;
    int packed = 0;
    void Keep(int count) {
        packed = count;
        if (!markIdOnFinish.empty()) Collection().SetCount(markIdOnFinish, count);
    }
    DESCRIBE(TapOpenSortTeaPanel, (Base), ())
};
using TapOpenSortTeaPanel_Mini = TapOpenPanelLevels_Mini<SortTeaCtrl, SObj_SortTeaLevel, &PuzzleData::SortTeaLevel>;

REGISTER(Puzzle::SObj_SortTeaLevel)
REGISTER_NAMED("Puzzle.SObj_RandomSortTeaLevel", SObj_RandomSortTeaLevel)
REGISTER(Puzzle::SortTeaItem)
REGISTER(Puzzle::SortTeaMergedItem)
REGISTER(Puzzle::SortTeaCtrl)
ALIAS(Puzzle::SortTeaCtrl, "gridGroup", gridLayout)
REGISTER(Puzzle::SortTeaBoxCover)
REGISTER(Puzzle::TapOpenSortTeaPanel)
REGISTER_NAMED("Puzzle.TapOpenSortTeaPanel_Mini", TapOpenSortTeaPanel_Mini)

static constexpr LogSwitch SortTeaLog{"SortTeaLog"};

// ---- the level ------------------------------------------------------------------------------------------------------

void SObj_SortTeaLevel::OnMark(Element& cell, const std::string& mark) {
    // A filled cell belongs to no brick, so it must return before its mark is taken for a letter.
    cell.isEmpty = mark == "#";
    if (cell.isEmpty) return;
    // The letter is the index of the brick: "c" gives 2, and if the list is still empty, bricks 0,
    // 1 and 2 are added with kinds 0, 1 and 2. Entries that the level brings along keep their own
    // kind and colour.
    auto brick = std::size_t(mark[0] - 'a');
    while (mergedElements.size() <= brick) mergedElements.push_back({{}, int(mergedElements.size()), {}});
    mergedElements[brick].idsElements.push_back(cell.GetId());
}

auto SObj_SortTeaLevel::GetElements(const MergedElements& brick) -> Cells {
    Cells cells;
    // Ids for which the grid has no cell are skipped, so there may be fewer cells than ids.
    for (int id : brick.idsElements)
        if (auto cell = GetElementSafe(id)) cells.push_back(cell);
    return cells;
}

void SObj_SortTeaLevel::OnFlipElementsDone(bool rowFlip, bool colFlip) {
    // Bricks know their cells by id, and an id stands for a row and a column. After the board is
    // mirrored each id is taken apart, mirrored likewise and put together again; otherwise the
    // bricks would keep the shapes of the board as it was before.
    for (auto& brick : mergedElements)
        for (int& id : brick.idsElements) {
            int r, c;
            BaseElement::OutRowCol(id, r, c);
            id = GetId(rowFlip ? GetFlipRow(r) : r, colFlip ? GetFlipColume(c) : c);
        }
}

// ---- a slot, or a cell of a brick -----------------------------------------------------------------------------------

static SortTeaCtrl& SortTea() { return *SortTeaCtrl::instance(); }

// A slot without a cell is a gap in the tin: it is hidden, and nothing else of it is set.
// `IsFinished` counts it as done, so it neither takes a brick nor holds up the end.
void SortTeaItem::OnRefresh() {
    Show(parent, bool(curElement));
    if (!curElement) return;
    auto& panel = SortTea();
    bool isFilled = curElement->isEmpty;
    imgSlot->sprite = isFilled ? panel.sprSlotEmpty : curElement->IsEven() ? panel.sprSlot : panel.sprSlot2;
    // Passing none also clears the picture that a reused slot may still show from an earlier
    // level.
    ShowIcon(isFilled && !panel.emptySprs.empty() ? GetRandom(panel.emptySprs) : nullptr);
    // Slots are reused, so the flag and the light of the last level have to go.
    SetPlace(false);
}

void SortTeaItem::RefreshToMerged(Ref<SortTeaElement> cell, const SObj_SortTeaLevel::MergedElements& brick) {
    curElement = cell;
    // The paper's colour is kept as well, because `ShowRefused` has to find its way back to it.
    imgSlot->colour = paper = brick.color;
    ShowIcon(SortTea().GetSprite(brick.indexSprite));
}

void SortTeaItem::ShowIcon(std::shared_ptr<engine::Sprite> sprite) {
    SetSprite(imgIcon, std::move(sprite));
    // Undoes the turn of tin or brick for the picture alone. That turn must be set before this
    // runs, or the picture would be turned along with it.
    imgIcon->object().SetAngles({});
}

void SortTeaItem::SetPlace(bool isPlaced) {
    IsPlace = isPlaced;
    // Whether a brick comes or goes, the green light ends here.
    SetLighting(false);
}
void SortTeaItem::SetLighting(bool isLit) { imgSlot->colour = isLit ? SortTea().colourLit : engine::Colour(); }

void SortTeaItem::ShowRefused() {
    constexpr float time = 0.9f;
    LaunchForUnscaleTime(*this, time, [cell = Ref(*this), red = SortTea().colourRefused](float elapsed) {
        // The brick's cells may be gone before the time is over.
        if (!cell) return;
        float calm = elapsed / time;
        // Squared, the red fades slowly at first: after 0.45 of 0.9 seconds `calm` is 0.5, and
        // only a quarter of the way back is done. It ends at the stored paper colour, not at the
        // one found at the start, so a second refusal during the first can't leave the cell
        // reddish.
        cell->imgSlot->colour = engine::Lerp(red, cell->paper, calm * calm);
        cell->imgIcon->colour = engine::Lerp(red, engine::Colour(), calm * calm);
    });
}

// ---- a brick --------------------------------------------------------------------------------------------------------

void SortTeaMergedItem::Refresh(SObj_SortTeaLevel& level, const SObj_SortTeaLevel::MergedElements& brick) {
    object().SetLocalAngle(float(level.rotate));
    // Only forgotten, not freed through `Cover`: the slots reset their own flags in `OnRefresh`.
    lastRayItems.clear();
    itemPool.HideAll();
    auto cells = level.GetElements(brick);
    for (auto& cell : cells) {
        auto view = itemPool.GetNextItem();
        auto size = GetRectTransform(*view)->Size();
        view->RefreshToMerged(cell, brick);
        // Places count from the brick's first cell. Rows count downwards but y points up, hence
        // the swapped difference: with cells of 100, one that is two columns further and one row
        // lower lies at (200, -100).
        view->object().SetLocalPosition(
            {size.x * float(cell->colume - cells[0]->colume), size.y * float(cells[0]->row - cell->row)});
    }
    // Centring the cells also yields the size of the whole shape. Afterwards the brick's position
    // is its middle, from which `Offset` measures.
    SetSize(*GetRectTransform(*this), SetChildrenToCenterPos(*itemPool.Parent(), true));
    SetSelected(false);
}

/// It may still grow, and what is under the pointer is lifted a little.
Vec3 SortTeaMergedItem::Offset(int cell) const {
    // Dividing takes out the brick's own scale: a cell 100 from the middle appears at 70 in a
    // holder with scale 0.7, and 70 / 0.7 is 100 again. This relies on a brick being scaled alike
    // in all directions.
    return object().DirectionToScene(itemPool.GetItemSafe(cell)->object().LocalPosition()) / object().LocalScale().x;
}

int SortTeaMergedItem::NearestCell(Vec2 place) const { return itemPool.IndexOf(itemPool.GetRecentItem(place)); }

void SortTeaMergedItem::Cover(std::vector<Ref<SortTeaItem>> slots) {
    // The old slots are freed before the new ones are taken, so that a slot in both lists ends up
    // taken.
    for (auto& slot : std::exchange(lastRayItems, std::move(slots))) slot->SetPlace(false);
    for (auto& slot : lastRayItems) slot->SetPlace(true);
}

void SortTeaMergedItem::SetSelected(bool isSelected) {
    for (auto& cell : itemPool.curList)
        if (cell->imgSelected) cell->imgSelected->SetEnabled(isSelected);
}

// ---- the tin and all bricks -----------------------------------------------------------------------------------------

SortTeaCtrl::SortTeaCtrl() {
    scaleTo = {1, 1, 1};
    cursorSpeed = 800;
    aloft.growTime = aloft.returnTime = 0.2f;
}

std::shared_ptr<engine::Sprite> SortTeaCtrl::GetSprite(int kind) const {
    // A kind beyond the list has no picture: with five sprites, the letter "f" is kind 5 and gets
    // none.
    return kind >= 0 && kind < GetCount(sprsItem) ? sprsItem[std::size_t(kind)] : nullptr;
}

void SortTeaCtrl::OnLoadLevel() {
    BeginCarrying();
    // The selection is dropped before the bricks are reused for the new level.
    SetSelectItem({});
    // The tin is turned before the base class fills it, because the slots set their pictures
    // upright as they are refreshed.
    gridLayout->object().SetLocalAngle(float(curLevel->rotate));
    SortTeaPanel::OnLoadLevel();
    LayPieces();
}

void SortTeaCtrl::LayPieces() {
    // Copies, since holders are popped from them as they are taken; the panel's own lists must
    // stay whole for the next level.
    auto first = mergeMustPoses, even = mergePoses, odd = mergePoses2;
    SortTeaLog("当前关卡的merge item 数量为 {}", curLevel->mergedElements.size());
    mergedItemPool.HideAll();
    for (int i = 0; i < GetCount(curLevel->mergedElements); i++) {
        // With one preferred holder and three bricks, brick 0 takes that one, brick 1 one of
        // `mergePoses2` and brick 2 one of `mergePoses`.
        auto& holders = !first.empty() ? first : i % 2 ? odd : even;
        if (holders.empty()) engine::LogInfo("List数组不够了");
        // When the chosen list has run out, any holder of the full `mergePoses` will do, even one
        // that has a brick already.
        auto holder = holders.empty() ? GetRandom(mergePoses) : PopRandom(holders);
        auto brick = mergedItemPool.GetItem(i);
        brick->object().name = fmt::format("Brick {}", i + 1);  // chance says where it lies, so plays need its name
        brick->object().SetParent(holder.Get(), false);
        brick->object().SetLocalPosition({});
        brick->object().SetLocalScale(Vec3(1, 1, 1) * scaleIdleItem);
        brick->Refresh(*curLevel, curLevel->mergedElements[std::size_t(i)]);
    }
}

Ref<SortTeaItem> SortTeaCtrl::SlotAt(Vec2 place) const {
    for (auto& slot : itemPool.curList)
        if (slot->object().ActiveInScene() && GetRectTransform(*slot)->Contains(place)) return slot;
    return {};
}

Ref<SortTeaItem> SortTeaCtrl::FreeSlotAt(Vec2 place) const {
    auto slot = SlotAt(place);
    return slot && !slot->IsFinished() ? slot : nullptr;
}

auto SortTeaCtrl::ContainsItems(const SortTeaMergedItem& brick, Vec3 at) const -> Views {
    Views slots;
    // Slots come in the order of the cells, and a cell without a free slot adds none. So the first
    // slot belongs to cell 0 for certain only if the whole brick fits.
    for (int cell = 0; cell < brick.Count(); cell++)
        if (auto slot = FreeSlotAt((at + brick.Offset(cell)).xy())) slots.push_back(slot);
    return slots;
}
bool SortTeaCtrl::Fits(const SortTeaMergedItem& brick, Vec3 at) const {
    return GetCount(ContainsItems(brick, at)) == brick.Count();
}

void SortTeaCtrl::OnLateUpdate() {
    SortTeaPanel::OnLateUpdate();
    auto brick = curPickUpItem();
    auto under = brick ? ContainsItems(*brick, brick->object().Position()) : Views();
    if (under == curLightingItem) return;
    // Lights go out before others go on, since a brick that moves by one slot is often still over
    // some of the same ones. With an empty hand the new list is empty, and all go out.
    for (auto& slot : std::exchange(curLightingItem, under)) slot->SetLighting(false);
    for (auto& slot : under) slot->SetLighting(true);
}

// ---- a brick in the hand --------------------------------------------------------------------------------------------

void SortTeaCtrl::OnPickUpItem(SortTeaMergedItem& brick, Vec2 pointer) {
    SortTeaLog("--Sort Tea 选择了 {} ", brick.object().name);
    // Must be asked before `Cover` empties the list. Freeing its slots lets the brick be put down
    // again across places where it lay itself.
    bool isPacked = !brick.lastRayItems.empty();
    brick.Cover({});
    touchedCell = brick.NearestCell(pointer);
    SortTeaPanel::OnPickUpItem(brick, pointer);
    // Home is the holder, also for a brick lifted out of the tin: if it is refused, it flies there
    // and not back to its old slots.
    aloft.SetHome(brick.object(), {}, Vec3(1, 1, 1) * scaleIdleItem);
    if (!needsSelection() || IsGamepad()) return;
    DisableNavigate();  // from now on the arrow keys move it over the tin
    // A packed brick starts from where it lay, one from a holder over the tin's middle.
    StepTo((isPacked ? brick.object() : gridLayout->object()).Position());
}

void SortTeaCtrl::CheckDrop() {
    if (auto brick = EmptyHand()) OnLetGo(*brick);
}
void SortTeaCtrl::OnLetGo(SortTeaMergedItem& brick) {
    auto at = brick.object().Position();
    if (Fits(brick, at)) return PlaceItem(brick, at);
    SortTeaLog("--Sort Tea 回置 {} ", brick.object().name);
    ShowWhyNot(brick, at);
    FlyBack(brick);
}

/// Beside the tin, a brick is only put down.
void SortTeaCtrl::ShowWhyNot(const SortTeaMergedItem& brick, Vec3 at) {
    Views without;
    bool isOverTin = false;
    for (int i = 0; i < brick.Count(); i++) {
        auto place = (at + brick.Offset(i)).xy();
        if (SlotAt(place)) isOverTin = true;
        // Of three cells, one over a free slot, one over a taken slot and one beside the tin, the
        // last two turn red.
        if (!FreeSlotAt(place)) without.push_back(brick.itemPool.GetItemSafe(i));
    }
    if (!isOverTin) return;
    PlayDisableSound();
    for (auto& cell : without) cell->ShowRefused();
}

void SortTeaCtrl::PlaceItem(SortTeaMergedItem& brick, Vec3 at) {
    SortTeaLog("--Sort Tea 放置 {} ", brick.object().name);
    auto slots = ContainsItems(brick, at);
    // The brick must fit here, or there may be no first slot. It snaps so that cell 0 lies exactly
    // on its slot: a slot at x = 300 and an offset of -50 put the brick's middle at 350.
    auto place = slots.front()->object().Position() - brick.Offset(0);
    brick.Cover(slots);
    // Asked only after `Cover`, which takes the last slots. The win is told before the flight; the
    // next level waits until all is at rest.
    if (IsPacked()) Solved();
    // The brick remains a child of its holder, so its new home is given in the holder's own
    // coordinates.
    aloft.SetHome(brick.object(), brick.object().Parent()->ToLocal(place), {1, 1, 1});
    aloft.Land(brick.object(), place, InRound([this] { Rest(); }));
}

/// By one slot, with its first cell always over the tin.
void SortTeaCtrl::StepTo(Vec3 wanted) {
    auto first = curPickUpItem()->Offset(0);
    // Only the first cell is tied to a slot; the others may stick out over the edge.
    steppedTo = itemPool.GetRecentItem(wanted + first)->object().Position() - first;
    IsGamepad() ? MoveCursor(steppedTo, PiecesAloft::flight) : aloft.Fly(curPickUpItem()->object(), steppedTo);
}
/// A gamepad's cross steps as the arrow keys do, from wherever the stick has led the brick.
void SortTeaCtrl::OnNavigate(Vec2 direction) {
    if (!curPickUpItem() || GameInput::GamePlayInput::GetMoveValue() != Vec2{}) return;
    bool isAcross = std::abs(direction.x) > std::abs(direction.y);
    float step = Length(gridLayout->object().DirectionToScene({gridLayout->cell.x, 0}));
    auto at = curPickUpItem()->object().Position();
    // While the last step is still under way, the next one counts from its goal. With steps of
    // 100, a goal at 300 and the brick at 240, a press to the right asks for 400; counted from the
    // brick it would be 340, and snapping would lose the press. Further away, the brick's real
    // place counts.
    StepTo((Distance(at, steppedTo) < step ? steppedTo : at) +
           (isAcross ? Vec3(std::copysign(step, direction.x), 0) : Vec3(0, std::copysign(step, direction.y))));
}

/// A finger leaves the brick where it was lifted, and then taps the slot to which it shall go. The cell that it has
/// touched comes there, or else another one that fits.
void SortTeaCtrl::HandlePointerClick(engine::PointerEvent& event) {
    bool isFinger = event.pointer > 0;
    auto brick = curPickUpItem();
    if (!isFinger || !brick || IsDragged() || !canInput()) return;
    auto slot = SlotAt(event.position);
    for (int i = 0; slot && i < brick->Count(); i++) {
        // Starts with the touched cell and wraps round: with cell 2 of four touched, the order is
        // 2, 3, 0, 1.
        auto at = slot->object().Position() - brick->Offset((touchedCell + i) % brick->Count());
        if (Fits(*brick, at)) return PlaceItem(*EmptyHand(), at);
    }
    // Reached when the tap was beside the tin, or when no cell of the brick can lie on that slot
    // so that the rest fits.
    CannelItem();
}

void SortTeaCtrl::SetSelectItem(Ref<SortTeaMergedItem> brick) {
    // The old mark goes first, so that selecting the same brick again leaves it marked.
    if (curSelectItem) curSelectItem->SetSelected(false);
    curSelectItem = brick;
    if (brick) brick->SetSelected(true);
}
void SortTeaCtrl::OnSelect(SortTeaMergedItem& brick) {
    SortTeaPanel::OnSelect(brick);
    SetSelectItem(needsSelection() ? Ref(brick) : nullptr);
}
void SortTeaCtrl::OnKeyboardMouse() {
    SortTeaPanel::OnKeyboardMouse();
    if (!needsSelection()) SetSelectItem({});
}

void SortTeaCtrl::OnAllAtRest() {
    if (needsSelection() && curSelectItem) {  // cursor and selection have gone with the empty hand
        QvTool::QvExtension::SetToSelection(curSelectItem);
        if (IsGamepad()) ShowCursor();
    }
    // Comes after the selection is restored, because a full tin clears it again.
    CheckFinish();
}

// ---- the end --------------------------------------------------------------------------------------------------------

bool SortTeaCtrl::IsPacked() const {
    // Gaps and cells that were filled from the start count as done; only active slots are asked.
    return std::ranges::all_of(
        itemPool.GetActiveList(), &SortTeaItem::IsFinished, [](auto& slot) -> auto& { return *slot; });
}

void SortTeaCtrl::CheckFinish() {
    if (!IsPacked()) return;
    SetSelectItem({});
    ToNextLevel();
}

void SortTeaCtrl::LevelPassWithFlow(Level next) {
    // The base class goes on only when the machine calls back, so `next` is captured by value.
    PM_Extensions::SetState(fsmDisplay, "LevelDone", InRound([this, next] { SortTeaPanel::LevelPassWithFlow(next); }));
}
void SortTeaCtrl::LevelsFinish() {
    PM_Extensions::SetState(fsmDisplay, "LevelClear", InRound([this] { DoFinished(); }));
}

// ---- the frame ------------------------------------------------------------------------------------------------------

void SortTeaBoxCover::OnCreate() {
    // A missing part still gets an entry, so that sizes and parts share their index.
    for (auto& part : verRts) heights.push_back(part ? GetHeight(*part) : 0);
    for (auto& part : horRts) widths.push_back(part ? GetWidth(*part) : 0);
}

void SortTeaBoxCover::OnLateUpdate() {
    if (!parent || !target || Near(target->Size(), preSize)) return;
    preSize = target->Size();
    // Half of the growth goes to each part: for a target of 800 x 900 without offset, it is (47,
    // 63) against the default 706 x 774. It is added to the sizes as drawn, not to the present
    // ones, so repeated changes don't add up.
    auto size = preSize + offset, growth = (size - defaultSize) * 0.5f;
    parent->SetSize(size);
    for (std::size_t i = 0; i < verRts.size(); i++)
        if (verRts[i]) SetHeight(*verRts[i], heights[i] + growth.y);
    for (std::size_t i = 0; i < horRts.size(); i++)
        if (horRts[i]) SetWidth(*horRts[i], widths[i] + growth.x);
}

}  // namespace Puzzle
