#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/input_manager.h"
#include "scene_play/drag_and_drop.h"
#include "scene_play/item_bar.h"
#include "scene_play/pointer_objects.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/time/launchers.h"

// How an item of the bar comes into the player's hand, and how it comes back.

using engine::LogInfo, engine::now, engine::Vec2, engine::Vec3;
using GameInput::CursorCtrl, GameInput::GamePlayInput, QvTool::CursorManager;

void UIItemCtrl::ListenToActions() {
    GamePlayInput::Load();
    if (!GamePlayInput::Controls()) return;
    auto& map = GamePlayInput::ActItem();
    auto listen = [&](const std::string& name, std::function<void(const engine::InputAction&)> answer) {
        map[name].performed.Add(*this, std::move(answer));
    };
    listen("SelectItem", [this](auto& action) { StepSelection(action.Axis()); });
    for (int place = 0; place < 6; place++)
        listen("SelectItem" + std::to_string(place + 1), [this, place](auto&) { SelectKey(place); });
    listen("TabItems", [this](auto&) { CurIsEnter() ? OnNextTab() : ToggleItemDesc(); });
    listen("ToggleItemDesc", [this](auto&) { ToggleItemDesc(); });
    listen("CannelItem", [this](auto&) {
        CancelItem();
        CancelDrag();
    });
    listen("TouchPointerUp", [this](auto&) { OnTouchUp(); });
}

// ---- selected -------------------------------------------------------------------------------------------------------

void UIItemCtrl::SelectItem(int index) {
    if (DragTrigger::curPickUpItem() || curDragRes || !CurIsEnter() || index < 0 || index > LastIndex()) return;
    if (index == curSelectIndex) return CancelItem();
    curSelectIndex = index;
    SetSelectedItem(curShowUIItems[index]);
    PickUpSelected();
}

void UIItemCtrl::SelectKey(int place) {
    if (place >= CountInTab) return;
    int index = place + CountInTab * curTabIndex;
    if (IsLog()) LogInfo(fmt::format("Item Ctrl - 键盘选择物品{}", index + 1));
    SelectItem(index);
}

void UIItemCtrl::SelectByPointer(UIItem& item) {
    int index = IndexOf(item);
    SelectItem(index);
    if (IsGamepad()) {
        gamepadMomeryIndex = std::max(index, 0);
        ShowCross(true);
    }
    if (IsLog()) LogInfo(fmt::format("Item Ctrl - 点击选择物品{}", index + 1));
}

void UIItemCtrl::StepSelection(float dir) {
    if (dir == 0 || curShowUIItems.empty()) return;
    int index = gamepadMomeryIndex;
    if (mSelectedItem) {
        int present = IndexOf(mSelectedItem);
        index = std::clamp(present + (dir > 0 ? 1 : -1), 0, LastIndex());
        if (index == present) return;
    }
    gamepadMomeryIndex = std::clamp(index, 0, LastIndex());
    CheckScrollPos(gamepadMomeryIndex);
    SelectItem(gamepadMomeryIndex);
    if (mCurPickup) lastPickUpPos = mCurPickup->object().Position();
}

void UIItemCtrl::DoSeletctLeftOrRight(float dir) {
    int index = dir < 0 ? 0 : LastIndex();
    CheckScrollPos(index);
    SelectItem(index);
}

void UIItemCtrl::SetSelectedItem(Ref<UIItem> item) {
    if (item == mSelectedItem) return;
    mSelectedItem = item;
    Show(trsSelect, bool(item));
    if (!item) {
        UIItem::lastItem = nullptr;
        HideDesc();
        curSelectIndex = -1;
        return HideItemKeyNumber();
    }
    PlaceMarkers();
    Describe(*item);
    txtDesc && txtDesc->object().ActiveInScene() ? ShowNameAndDesc() : ShowName();
    if (IsGamepad()) ShowCross(true);
}

void UIItemCtrl::ForceSelectItem(const std::string& id) {
    auto item = GetUIItem(id);
    if (!item) return;
    DragTrigger::PutBack();  // one thing at a time
    DestroyDragRes();
    curSelectIndex = IndexOf(item);
    SetSelectedItem(item);
    TakeInHand(*item);
    HideDesc();
}

// ---- in hand --------------------------------------------------------------------------------------------------------

void UIItemCtrl::PickUpSelected() {
    if (!mSelectedItem || !CurIsEnter() || !IsSelectedItem()) return;
    if (IsLog()) LogInfo("Item Ctrl - 拿起物品，恢复光标");
    TakeInHand(*mSelectedItem);
    if (!IsMobile()) return;
    Show(goPickMobile, true);
    if (imgMoblieItemIcon) imgMoblieItemIcon->sprite = GetSprite(mSelectedItem->model);
    ExitItems();
}

/// The hand knows how to let go of the last one. So it is told anew each time, also when the item only changes.
void UIItemCtrl::TakeInHand(UIItem& item) {
    CursorCtrl::PickUp([self = Ref(*this)] {
        if (self) self->PutDown();
    });
    pickedUpIn = now.frame;
    SetCurPickup(imgPickup);
    if (imgPickup) imgPickup->sprite = GetSprite(item.model);
    UIItem::lastItem = item;
}

void UIItemCtrl::SetCurPickup(Ref<engine::Image> image) {
    if (image == mCurPickup) return;
    mCurPickup = image;
    if (imgPickup) imgPickup->SetEnabled(bool(image));
    SetCurDescCount(bool(image));
    if (image) {
        pickupListener = CursorManager::eventOnChangePos.Add(*this, [this](Vec2 to) { MovePickup(to); });
        MovePickup(CursorCtrl::GetCursorPos());
        lastPickUpPos = image->object().Position();
        return;
    }
    CursorCtrl::DoDefault();
    CursorManager::eventOnChangePos.Remove(pickupListener);
    Show(goPickMobile, false);
    curSelectIndex = -1;
}

void UIItemCtrl::MovePickup(Vec2 screenPoint) {
    if (mCurPickup) mCurPickup->object().SetPosition(engine::Canvas::ToScene(mCurPickup->object(), screenPoint));
}

void UIItemCtrl::PutDown() {
    if (IsLog()) LogInfo("Item Ctrl - 点击取消物品");
    SetSelectedItem(nullptr);
    SetCurPickup(nullptr);
    EnterItems();
}

void UIItemCtrl::CancelItem() {
    if (mCurPickup) {
        if (IsLog()) LogInfo("Item Ctrl - 取消当前物品，恢复光标");
        SetCurPickup(nullptr);
        EnterItems();
    }
    SetSelectedItem(nullptr);
    UIItem::lastItem = nullptr;
    if (!IsMobile() || !curDragRes) return;
    QvTool::QvExtension::LaunchForWaitFrame(*this, 2, [self = Ref(*this), copy = curDragRes] {
        if (!self || !copy) return;
        engine::LogWarning("移动端，手指抬起2帧后，发现有物品，强制删除");
        self->DestroyDragRes();
        self->EnterItems();
    });
}

/// What the finger has tapped may still use the item, or be another one.
void UIItemCtrl::OnTouchUp() {
    if (!mCurPickup) return CancelItem();
    QvTool::QvExtension::LaunchForWaitFrame(*this, 1, [self = Ref(*this), since = pickedUpIn] {
        if (self && self->mCurPickup && self->pickedUpIn == since) self->CancelItem();
    });
}

// ---- dragged --------------------------------------------------------------------------------------------------------

Ref<Object> UIItemCtrl::MakeDragRes(const UIItem& item, const engine::PointerEvent& event) {
    DestroyDragRes();
    auto& copy = engine::world.NewObject(item.object().name + ", carried", &object());
    copy.layer = object().layer;
    auto& image = copy.Add<engine::Image>();
    image.sprite = item.imgIcon->sprite;
    image.keepsShape = item.imgIcon->keepsShape;
    image.colour = item.imgIcon->colour;
    image.colour.a = 0.5f;
    image.takesPointer = false;
    image.Area().SetSize(item.imgIcon->Area().Size());
    copy.SetPosition(engine::Canvas::ToScene(copy, event.position));
    dragPointer = event.pointer;
    return curDragRes = copy;
}

void UIItemCtrl::DestroyDragRes() {
    auto copy = std::exchange(curDragRes, nullptr);
    if (!copy) return;
    engine::world.Destroy(*copy);
    CursorCtrl::ShowHand();  // the mouse may have had no part in it
}

/// The player has thought better of it, while the button is still held.
void UIItemCtrl::CancelDrag() {
    if (!curDragRes) return;
    DestroyDragRes();
    HideDesc();
    EnterItems();
}

bool UIItemCtrl::DraggerIsHeld() const {
    if (dragPointer == CursorManager::simulatedPointer) return CursorCtrl::IsPressing();
    if (dragPointer == 0) return InputManager::HasMouse();
    return engine::devices.touchscreen.touches.at(dragPointer - 1).IsDown();
}

// ---- in every frame -------------------------------------------------------------------------------------------------

void UIItemCtrl::OnUpdate() {
    if (!IsMobile()) {
        if (curDragRes && !DraggerIsHeld()) {
            LogInfo("UI Item Ctrl - 当前无输入，但是有拖动物品，强制删除");
            DestroyDragRes();
            EnterItems();
            SetCurDescCount(false);
        }
    } else if (!CursorCtrl::IsDisableMoveGamePad() && mCurPickup && CurIsEnter()) {
        bool hasMoved = Distance(mCurPickup->object().Position(), lastPickUpPos) > 0.00001f;
        if (hasMoved && !GameFlow::RTS_IsOverUI::IsOverUI()) ExitItems();
    }
    if (!mDescShow) return;
    curShowTime += now.delta;
    if (curShowTime > GlobalParams::GetFloat("itemShowDescTime")) {
        ShowNameAndDesc();
        SetCurDescCount(false);
    }
}
