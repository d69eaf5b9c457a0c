/*
 * Takes a slot through its life: Refresh fills it from its row and picks the way it appears or
 * goes, and the handlers turn pointer events into calls on the bar. A drag either scrolls the
 * strip (dragViewport) or carries a copy of the icon (curDragRes), and HandleDrag can change the
 * first into the second. The slot stays in the bar while its copy travels, and the hand takes it
 * with the first HandleDrag that finds a copy.
 */
#include "engine/names/register.h"
#include "engine/ui/hit_test.h"
#include "fsm_actions/state_machines.h"
#include "input/cursor.h"
#include "input/press.h"
#include "presentation/tap_effects.h"
#include "scene_play/drag_and_drop.h"
#include "scene_play/item_bar.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/time/game_clock.h"

// One slot of the item bar: how it comes and goes, and what the pointer does with it.

using engine::PointerEvent, engine::Vec2, GameInput::Hand;

REGISTER(UIItem)

// ---- how it looks ---------------------------------------------------------------------------------------------------

void UIItem::Refresh(ModelCollection* row, RefreshType type) {
    model = row;
    if (!model) {
        object().SetActive(false);
        return engine::LogInfo("Refresh Model is null");
    }
    if (txtName) txtName->text = model->ItemName();
    if (imgIcon) imgIcon->sprite = UIItemCtrl::GetSprite(model);
    // The first piece grows in, further ones shake the slot. While the size is still changing,
    // even by shrinking, a new piece makes the slot grow again, as a shake would not bring it to
    // full size.
    if (type == RefreshType::Add) model->HasCount() == 1 || isFadeInSize ? GrowIn() : Shake();
    // Returns before the count is looked at, since Hide would cut the shrinking short.
    if (type == RefreshType::Clear) return ShrinkOut();
    if (model->HasCount() < 1) return Hide();
    object().SetActive(true);
    if (txtCount) txtCount->text = model->ItemNumText();
}

// Pieces that come during a shake don't start it afresh. OnDisable clears the flag as well, or a
// shake cut short could leave it set for good.
void UIItem::Shake() {
    if (!fsmEffect || std::exchange(isShakeing, true)) return;
    PM_Extensions::SetState(fsmEffect, "Begin", [self = Ref(*this)] {
        if (self) self->isShakeing = false;
    });
}

void UIItem::SetSize(Vec2 size) {
    rectTransform()->SetSize(size);
    if (auto* layout = object().Parent()) engine::RebuildLayout(*layout);
}

// A hidden slot gets its full size back for the next time and goes behind its siblings: of eight
// children it takes index 7.
void UIItem::Hide() {
    object().SetActive(false);
    rectTransform()->SetSize(UIItemCtrl::ItemSize);
    object().SetSiblingIndex(int(object().Parent()->Children().size()) - 1);
}

void UIItem::GrowIn() {
    isFadeInSize = true;
    if (twnEffect) twnEffect->RePlayForward();
    StaticQvTimeCount::DoQvTimeCount(
        *this, 0.3f,
        [this](float time, float sum) {
            SetSize(UIItemCtrl::ItemSize * std::clamp(time / sum, 0.0f, 1.0f));
            if (time < sum) return;
            object().SetLocalScale({1, 1, 1});
            isFadeInSize = false;
        },
        true);
}

void UIItem::ShrinkOut() {
    isFadeInSize = true;
    if (twnEffect) twnEffect->PlayReverse();
    // Takes as long as the tween, if there is one, so that both end together.
    StaticQvTimeCount::DoQvTimeCount(
        *this, twnEffect ? twnEffect->tweenParams.duration : 0.3f,
        [this](float time, float sum) {
            SetSize(UIItemCtrl::ItemSize * (1 - std::clamp(time / sum, 0.0f, 1.0f)));
            if (time < sum) return;
            // The order matters: once the slot is hidden, the tween can return to its end state
            // unseen, and OnSlotGone finds the slot already behind the others.
            Hide();
            if (twnEffect) twnEffect->ResetToEnd();
            isFadeInSize = false;
            if (auto bar = UIItemCtrl::instance) bar->OnSlotGone();
        },
        true);
}

void UIItem::OnDisable() {
    isShakeing = false;
    if (!imgIcon) return;
    auto& icon = imgIcon->object();
    icon.SetLocalPosition({});
    icon.SetLocalAngles({});
    icon.SetLocalScale({1, 1, 1});
}

// ---- touched --------------------------------------------------------------------------------------------------------

void UIItem::HandlePointerClick(PointerEvent& event) {
    auto bar = UIItemCtrl::instance;
    if (!model || !bar) return;
    if (!GameInput::IsTap(event)) {
        if (!bar->selectedItem()) bar->ToggleItemDesc();
        return;
    }
    bar->SelectByPointer(*this);
}

void UIItem::HandlePointerEnter(PointerEvent&) {
    auto bar = UIItemCtrl::instance;
    if (!model || !bar || bar->selectedItem() || bar->curDragRes) return;
    bar->Introduce(*this);
}
void UIItem::HandlePointerExit(PointerEvent&) {
    if (auto bar = UIItemCtrl::instance; bar && !curDragRes && !lastItem()) bar->HideDesc();
}
void UIItem::HandlePointerDown(PointerEvent&) {
    if (auto bar = UIItemCtrl::instance; model && bar && !UIItemCtrl::IsKeyboard()) bar->Introduce(*this);
}
void UIItem::HandlePointerUp(PointerEvent&) {
    auto bar = UIItemCtrl::instance;
    // Only the slot that carries a copy clears up; HandleEndDrag leaves that to this method.
    if (!std::exchange(curDragRes, nullptr) || !bar) return;
    bar->DestroyDragRes();
    bar->EnterItems();
}

// ---- dragged --------------------------------------------------------------------------------------------------------

void UIItem::HandleBeginDrag(PointerEvent& event) {
    auto bar = UIItemCtrl::instance;
    if (!model || !bar || DragTrigger::curPickUpItem()) return;
    dragViewport = bar->ScrollsBy(event.position - event.pressPosition);
    dragViewport ? bar->scrollRect()->HandleBeginDrag(event) : TakeAlong(event);
}

void UIItem::TakeAlong(PointerEvent& event) {
    auto bar = UIItemCtrl::instance;
    // What was in hand goes first. Putting it back can run OnHandEmpty, which destroys the current
    // copy and opens the bar, and so would undo the lines below.
    if (lastItem()) bar->CancelItem();
    bar->ExitItemsWithPickUpItem();
    bar->SetCurDescCount(true);
    curDragRes = bar->MakeDragRes(*this, event);
    if (auto cursor = GameInput::CursorCtrl::Manager()) cursor->SetState("PickUp");
}

/// Only now it is in hand: whoever is told that a drag begins may still refuse it.
void UIItem::HandleDrag(PointerEvent& event) {
    if (dragViewport) {
        auto bar = UIItemCtrl::instance;
        if (!bar) return;
        auto top = engine::Canvas::ToScreen(object(), QvTool::QvExtension::WorldTop(*rectTransform()));
        // With the slot's top at 160, a pointer at 150 goes on scrolling; at 160 or above the drag
        // turns into carrying.
        if (event.position.y < top.y) return bar->scrollRect()->HandleDrag(event);
        HandleEndDrag(event);  // it leads out of the strip, so it wasn't meant for that
        TakeAlong(event);
    }
    if (!curDragRes) return engine::LogInfo("-UI Item 当前拖动物品为空,设置lastItem 为空");
    // Taken once, at the first move with a copy; afterwards lastItem() is this slot already.
    if (lastItem() != Ref(*this)) Hand::Take(*this, {}, &event);
    curDragRes->SetPosition(engine::Canvas::ToScene(*curDragRes, event.position));
    // Where it may be let go, it is so large that a finger doesn't hide it.
    bool isWanted = engine::IsOfferedTo(event.hit.object);
    curDragRes->SetLocalScale(engine::Vec3(1, 1, 1) * (isWanted ? 1.7f : 1));
    curDragRes->Get<engine::Image>()->colour.a = isWanted ? 1 : 0.5f;
}

void UIItem::HandleEndDrag(PointerEvent& event) {
    auto bar = UIItemCtrl::instance;
    if (std::exchange(dragViewport, false)) {
        if (!bar) return;
        bar->scrollRect()->HandleEndDrag(event);
        return bar->RefreshScorll();
    }
    // An item still in hand has found no taker, so the thing under the pointer, if any, refuses it
    // before it is let go.
    if (lastItem() == Ref(*this)) {
        if (event.hit.object) FX_TapEffectCtrl::Refuse(*event.hit.object, event.hit.position);
        Hand::LetGo();
    }
    if (bar && !lastItem()) bar->HideDesc();
}
