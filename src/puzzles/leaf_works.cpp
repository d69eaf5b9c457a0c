/*
 * Lets a player build a picture from leaves offered in two palettes. LeafCraftsFreeCtrl fills both
 * palettes from its tables at the first frame, and a press, click or drag on an entry puts a copy
 * of its template on the sheet. From then on LeafCraftsCtrl carries, marks and lays down that
 * copy, so the code here mostly asks it for its state before acting. Which keys work and which
 * button hints show follow from the place the player is in, the device and whether a leaf is being
 * carried.
 */
#include "puzzles/leaf_works.h"

#include "engine/names/register.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/mode_listeners.h"
#include "tool_core/time/launchers.h"
#include "tool_core/ui_extensions.h"
#include "ui/popup_windows.h"

namespace Puzzle {

using engine::Image, engine::PointerEvent, engine::ScrollView, QvTool::UIPopupWindowCtrl;

// ---- a leaf in a palette --------------------------------------------------------------------------------------------

void LeafCraftsItemInputListener_Scroll::Init(Ref<ScrollView> palette, Ref<Object> leaf) {
    scrollRect = palette;
    prbItem = leaf;
    icon->sprite = leaf->Get<Image>()->sprite;
}

// The copy starts at the entry's own position, so it seems to be lifted out of the palette. It
// takes the name of the sprite, which is also what TemplateOf compares when it looks for a
// template.
LeafCraftsItem& LeafCraftsItemInputListener_Scroll::AddItem() const {
    auto copy = QvTools::AddGameObj(LeafCraftsFreeCtrl::instance->things, prbItem);
    copy->name = icon->sprite->name;
    copy->SetPosition(object().Position());
    auto leaf = copy->Get<LeafCraftsItem>();
    leaf->Rest();
    leaf->isNew = true;
    LeafLog("添加了一个对象到 Canvas {}", copy->name);
    return *leaf;
}

/// Keys that have chosen it bring the cursor along; a gamepad's stick has led that elsewhere.
void LeafCraftsItemInputListener_Scroll::PickUp() {
    auto& ctrl = *LeafCraftsCtrl::instance();
    // Tested before AddItem, or a refused pick-up would leave a copy on the sheet that nobody
    // carries.
    if (!ctrl.CanInput() || ctrl.curPickupItem()) return;
    if (ctrl.KeysPress()) GameInput::CursorCtrl::SetCursorPos(object().Position().xy());
    ctrl.OnPickupWithGamePad(AddItem());
}

/// A press may mean the arrow of a leaf that lies beside the palette.
void LeafCraftsItemInputListener_Scroll::HandleSelect(PointerEvent&) {
    if (GameInput::GameInputManager::NeedsSelection()) LeafCraftsCtrl::instance()->SetSelectItem(nullptr);
}

void LeafCraftsItemInputListener_Scroll::HandlePointerClick(PointerEvent& event) {
    auto& ctrl = *LeafCraftsCtrl::instance();
    // Only a click made by keys takes a leaf. Any other click first tries the arrow at that point
    // and, if there is none, clears the mark; taking a leaf then needs a drag.
    if (ctrl.KeysPress()) return PickUp();
    if (!ctrl.ClickArrow(event.position)) ctrl.SetSelectItem(nullptr);
}

void LeafCraftsItemInputListener_Scroll::HandleBeginDrag(PointerEvent& event) {
    auto way = event.position - event.pressPosition;
    float across = std::abs(way.x), along = std::abs(way.y);
    // The larger part of the way decides. A way of (30, -10) is sideways, so it scrolls only a
    // palette that is horizontal; in one that is just vertical it takes a leaf. An exact diagonal
    // such as (20, 20) takes a leaf, too. The answer is kept for HandleDrag and HandleEndDrag, so
    // one drag never changes its meaning halfway.
    isDragingScroll = across > along ? scrollRect->horizontal : across < along && scrollRect->vertical;
    if (isDragingScroll) return scrollRect->HandleBeginDrag(event);
    auto& ctrl = *LeafCraftsCtrl::instance();
    if (!ctrl.CanInput() || ctrl.curPickupItem()) return;
    auto& copy = AddItem();
    // The press is reported at the middle of the copy and not at the pointer, and it comes before
    // the drag that builds on it.
    ctrl.OnPressDownItem(copy, copy.object().Position().xy());
    ctrl.BeginDragItem(copy, event);
}

void LeafCraftsItemInputListener_Scroll::HandleDrag(PointerEvent& event) {
    isDragingScroll ? scrollRect->HandleDrag(event) : LeafCraftsCtrl::instance()->DragItem(event.position);
}

void LeafCraftsItemInputListener_Scroll::HandleEndDrag(PointerEvent& event) {
    isDragingScroll ? scrollRect->HandleEndDrag(event) : LeafCraftsCtrl::instance()->EndDragItem();
}

// ---- the table ------------------------------------------------------------------------------------------------------

void LeafCraftsFreeCtrl::OnFirstFrame() {
    Fill(configs, scrollLeft);
    Fill(configs2, scrollRight);
    // ChooseKeys does nothing while another window is the current one, so it has to be asked again
    // when the windows change.
    UIPopupWindowCtrl::LoginWindowPanel(*this, [this](auto, auto) { ChooseKeys(); });
    Works::OnFirstFrame();
}

// Each row of the table becomes a child of the palette's content. Init comes before SetActive, so
// an entry has its sprite and template by the time it is switched on.
void LeafCraftsFreeCtrl::Fill(const TableConfig& leaves, Ref<ScrollView> palette) {
    for (int i = 0; i < leaves.Count(); i++) {
        auto added = QvTools::AddChild(Ref<Object>(palette->content->object()), offered);
        added->Init(palette, leaves[i].prbItem);
        added->object().SetActive(true);
    }
}

// The first match wins, and configs is searched before configs2, so sprite names should differ
// across both tables. An unknown name gives an empty Ref, which the caller has to expect.
Ref<Object> LeafCraftsFreeCtrl::TemplateOf(const std::string& name) const {
    for (auto* leaves : {&configs, &configs2})
        for (int i = 0; i < leaves->Count(); i++)
            if (auto leaf = (*leaves)[i].prbItem; leaf->Get<Image>()->sprite->name == name) return leaf;
    return {};
}

// ---- with a gamepad -------------------------------------------------------------------------------------------------

void LeafCraftsFreeCtrl::DoRecentScrollItem() {
    // The conditions are tested after the wait and not before it, as a leaf may have been picked
    // up, a question opened or a selection made in those three frames. The Ref is tested first,
    // because the table itself may be gone by then.
    QvTool::QvExtension::LaunchForWaitFrame(*this, 3, [this, self = Ref(*this)] {
        if (!self || !PuzzlePanelBase::IsGamepad() || !IsAt(Place::Table) || IsAsking() ||
            LeafCraftsCtrl::curPickupItem() || engine::Selection::Current())
            return;
        LeafLog("选择最近的物品");
        auto cursor = GameInput::CursorCtrl::GetCursorPos();
        auto& palette = cursor.x > object().Position().x ? scrollRight : scrollLeft;
        QvTools::DoRecentSelection(palette->content->object().GetAllBelow<LeafCraftsItemInputListener_Scroll>(),
                                   cursor);
    });
}

void LeafCraftsFreeCtrl::OnUpdate() {
    Works::OnUpdate();
    if (!IsAt(Place::Table)) return;
    RefreshButton();
    auto& move = engine::navigation.move;
    if (move && move->PerformedNow()) DoRecentScrollItem();
}

// A gamepad with a marked leaf and empty hands, for example, shows select, pick up and cancel;
// once it carries the leaf, only place and cancel stay. Without a gamepad, goKeyLays needs a leaf
// that is carried but not dragged.
void LeafCraftsFreeCtrl::RefreshButton() {
    bool isPad = PuzzlePanelBase::IsGamepad(), carries = bool(LeafCraftsCtrl::curPickupItem());
    bool isMarked = bool(LeafCraftsCtrl::instance()->lastSelectItem);
    using QvTool::QvExtension::Show;
    Show(goBtnSelect, isPad && !carries);
    Show(goBtnPlace, isPad && carries);
    Show(goBtnPickUp, isPad && !carries && (isMarked || engine::Selection::Current()));
    Show(goBtnCancel, isPad && (carries || isMarked));
    Show(goDragLays, !isPad && !carries);
    Show(goKeyLays, !isPad && carries && !LeafCraftsCtrl::isDraging());
    Show(goDragTurns, !isPad && !carries && isMarked);
}

/// Keys and gamepad lead a cursor over the table, and nowhere else. A question that lies above it has keys of its own,
/// and so has a picture with prints, for which the window opens the next time.
void LeafCraftsFreeCtrl::ChooseKeys() {
    auto& ctrl = *LeafCraftsCtrl::instance();
    if (!ctrl.IsFree() || !UIPopupWindowCtrl::IsCurrentWindow(ctrl.object())) return;
    using enum GameInput::GamePlayInputType;
    GameInput::GamePlayInput::SwitchAction(IsAt(Place::Table) ? Puzzle_Cursor : GameInput::GamePlayInputType::Puzzle);
}

// The default selection comes before DoRecentScrollItem, which leaves an existing selection alone
// and gives up by itself anywhere but at the table.
void LeafCraftsFreeCtrl::OnPlace() {
    using GameInput::InputModeSupport;
    ChooseKeys();
    LeafLog("切换模式{}", IsAt(Place::Shelf) ? "Selection" : IsAt(Place::Table) ? "EditMap" : "Share");
    IsAt(Place::Table) ? InputModeSupport::EnableNavigateButton() : InputModeSupport::EnableNavigateAll();
    LeafCraftsCtrl::instance()->DoDefaultSelection();
    DoRecentScrollItem();
}

// Goes further than Settle, which lets go of the carried leaf but keeps the mark.
void LeafCraftsFreeCtrl::LetGo() {
    auto& ctrl = *LeafCraftsCtrl::instance();
    ctrl.LetGo();
    ctrl.SetSelectItem(nullptr);
    ctrl.DoDefaultSelection();  // or a question would give it back to a palette, and the next press take a leaf there
}

// Two quoted names, OnClickNew and OnClickEditConfig, lead to the same OnClickEdit.
REGISTER(Puzzle::LeafCraftsItemInputListener_Scroll)
REGISTER(Puzzle::LeafCraftsFreeConfig)
REGISTER(Puzzle::UIBtnLeafCraftsFreeAdd)
REGISTER(Puzzle::LeafCraftsFreeCtrl)
ALIAS(Puzzle::LeafCraftsFreeCtrl, "goSelection", goShelf)
ALIAS(Puzzle::LeafCraftsFreeCtrl, "goEditMode", goTable)
ALIAS(Puzzle::LeafCraftsFreeCtrl, "goShareView", goShow)
ALIAS(Puzzle::LeafCraftsFreeCtrl, "parentCanvas", things)
ALIAS(Puzzle::LeafCraftsFreeCtrl, "qvScrollCtrl", shelf)
ALIAS(Puzzle::LeafCraftsFreeCtrl, "tBtnAdd", emptySheet)
ALIAS(Puzzle::LeafCraftsFreeCtrl, "goEditButtons", cardButtons)
ALIAS(Puzzle::LeafCraftsFreeCtrl, "OnClickNew", OnClickEdit)
ALIAS(Puzzle::LeafCraftsFreeCtrl, "OnClickEditConfig", OnClickEdit)

}  // namespace Puzzle
