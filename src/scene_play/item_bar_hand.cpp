/*
 * Turns keys, gamepad steps, clicks and drags into one item in hand. Choices by key, step or click
 * pass through SelectItem, which refuses those not allowed now and calls TakeInHand;
 * ForceSelectItem goes round these checks. When the hand lets go, Hand::onChange leads to
 * OnHandEmpty, which clears picture, marks and words in one place. A drag has a picture of its
 * own, curDragRes, made by MakeDragRes and removed by DestroyDragRes. lastPickUpPos and
 * viewAtPickUp note where the carrying began, and OnUpdate measures against them to hide the
 * words.
 */
#include "engine/render/camera.h"
#include "engine/render/screen_size.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/input_manager.h"
#include "input/press.h"
#include "progress/collection_data.h"
#include "scene_play/drag_and_drop.h"
#include "scene_play/held_item.h"
#include "scene_play/item_bar.h"
#include "scene_play/over_ui.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/time/launchers.h"

// How an item of the bar comes into the player's hand, and how it comes back.

using engine::LogInfo, engine::now, engine::Vec2;
using GameInput::CursorCtrl, GameInput::GamePlayInput, GameInput::Hand, QvTool::CursorManager;

void UIItemCtrl::ListenToActions() {
    CursorManager::eventOnChangePos.Add(*this, [this](Vec2 to) { MovePickup(to); });
    Hand::onChange.Add(*this, [this](auto thing) {
        if (dynamic_cast<UIItem*>(thing.Get())) OnHandEmpty();
    });
    GamePlayInput::Load();
    if (!GamePlayInput::Controls()) return;
    auto& map = GamePlayInput::ActItem();
    auto listen = [&](const std::string& name, std::function<void(const engine::InputAction&)> answer) {
        map[name].performed.Add(*this, std::move(answer));
    };
    listen("SelectItem", [this](auto& action) { StepSelection(action.Axis()); });
    listen("PickUpItem", [this](auto&) {
        if (!selectedItem()) StepSelection(1);  // the one that was in hand last
    });
    for (int place = 0; place < 6; place++)
        listen("SelectItem" + std::to_string(place + 1), [this, place](auto&) { SelectKey(place); });
    listen("TabItems", [this](auto&) { CurIsEnter() ? OnNextTab() : ToggleItemDesc(); });
    listen("ToggleItemDesc", [this](auto&) { ToggleItemDesc(); });
    listen("CannelItem", [this](auto&) { CancelItem(); });
    listen("TouchPointerUp", [this](auto&) { CheckDragRes(); });
}

// Also gives the item while the press lasts, when selectedItem returns null.
Ref<Component> HeldItem() { return UIItem::lastItem(); }

// ---- selected -------------------------------------------------------------------------------------------------------

Ref<UIItem> UIItemCtrl::selectedItem() { return Hand::IsPressed() ? nullptr : UIItem::lastItem(); }

void UIItemCtrl::SelectItem(int index) {
    if (DragTrigger::curPickUpItem() || curDragRes || !CurIsEnter() || index < 0 || index > LastIndex()) return;
    auto item = curShowUIItems[index];
    // Choosing the item in hand a second time puts it back, so the same key or tap serves for
    // both.
    if (item == selectedItem()) return CancelItem();
    // Asked before TakeInHand and Describe touch the words, so a player who was reading a
    // description gets the next one in full too.
    bool isDescribed = txtDesc && txtDesc->object().ActiveInScene();
    Log("Item Ctrl - 拿起物品，恢复光标");
    TakeInHand(*item);
    Describe(*item);
    isDescribed ? ShowNameAndDesc() : ShowName();
    if (IsGamepad()) ShowCross(true);
}

// Places count within the open tab: with six to a tab, place 2 on tab 1 is index 2 + 6 * 1 = 8,
// logged as 9. A place beyond the tab's size is refused, since it would reach into the next tab.
void UIItemCtrl::SelectKey(int place) {
    if (place >= CountInTab) return;
    int index = place + CountInTab * curTabIndex;
    Log("Item Ctrl - 键盘选择物品{}", index + 1);
    SelectItem(index);
}

void UIItemCtrl::SelectByPointer(UIItem& item) {
    int index = IndexOf(item);
    SelectItem(index);
    if (IsGamepad()) {
        gamepadMomeryIndex = std::max(index, 0);
        ShowCross(true);
    }
    Log("Item Ctrl - 点击选择物品{}", index + 1);
}

void UIItemCtrl::StepSelection(float dir) {
    if (dir == 0 || curShowUIItems.empty()) return;
    int index = gamepadMomeryIndex;
    if (auto item = selectedItem()) {
        int present = IndexOf(item);
        index = std::clamp(present + (dir > 0 ? 1 : -1), 0, LastIndex());
        // At an end the step leads nowhere: of five items, with index 4 in hand, 4 + 1 is clamped
        // to 4. Passing that on would make SelectItem put the item back.
        if (index == present) return;
    }
    gamepadMomeryIndex = std::clamp(index, 0, LastIndex());
    CheckScrollPos(gamepadMomeryIndex);
    SelectItem(gamepadMomeryIndex);
    if (auto image = curPickupItem()) lastPickUpPos = image->object().Position();
}

void UIItemCtrl::DoSeletctLeftOrRight(float dir) {
    int index = dir < 0 ? 0 : LastIndex();
    CheckScrollPos(index);
    SelectItem(index);
}

// Unlike SelectItem, it asks neither whether the bar is entered nor whether something is dragged,
// and it doesn't put back an item that is already in hand. An unknown id changes nothing.
void UIItemCtrl::ForceSelectItem(const std::string& id) {
    auto item = GetUIItem(id);
    if (!item) return;
    DestroyDragRes();
    TakeInHand(*item);
    HideDesc();
}

void UIItemCtrl::StayInHand(const std::string& id) {
    if (!GameInput::PressedAt() || !CollectionData::instance().HasItem(id)) return;  // a drag has ended
    ForceSelectItem(id);
    Hand::Keep();
}

// ---- in hand --------------------------------------------------------------------------------------------------------

static engine::Vec3 PlaceOfView() {
    auto camera = engine::Camera::Main();
    return camera ? camera->object().Position() : engine::Vec3();
}

void UIItemCtrl::TakeInHand(UIItem& item) {
    Hand::Take(item, [] { Log("Item Ctrl - 点击取消物品"); });
    Show(trsSelect, true);
    PlaceMarkers();
    SetCurDescCount(true);
    if (IsMobile()) {
        Show(goPickMobile, true);
        if (imgMoblieItemIcon) imgMoblieItemIcon->sprite = GetSprite(item.model);
        ExitItems();
    }
    if (!imgPickup) return;
    imgPickup->SetEnabled(true);
    imgPickup->sprite = GetSprite(item.model);
    // First to the cursor, then noted: IsCarriedAway measures from lastPickUpPos, and a start
    // noted at the picture's old place could hide the words at once.
    MovePickup(CursorCtrl::GetCursorPos());
    lastPickUpPos = imgPickup->object().Position();
    viewAtPickUp = PlaceOfView();
}

/// An item never leaves its slot before it is used: only the picture goes.
void UIItemCtrl::OnHandEmpty() {
    DestroyDragRes();
    Show(trsSelect, false);
    if (imgPickup) imgPickup->SetEnabled(false);
    Show(goPickMobile, false);
    HideDesc();
    HideItemKeyNumber();
    EnterItems();
}

void UIItemCtrl::MovePickup(Vec2 screenPoint) {
    if (auto image = curPickupItem())
        image->object().SetPosition(engine::Canvas::ToScene(image->object(), screenPoint));
}

/// Also what is dragged: the player has thought better of it, while the button is still held.
void UIItemCtrl::CancelItem() {
    if (selectedItem()) Log("Item Ctrl - 取消当前物品，恢复光标");
    if (UIItem::lastItem()) Hand::LetGo();
    CheckDragRes();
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
    // The copy lies under the pointer; if it took the pointer, event.hit would not show the place
    // beneath, which HandleDrag asks about.
    image.takesPointer = false;
    image.Area().SetSize(item.imgIcon->Area().Size());
    copy.SetPosition(engine::Canvas::ToScene(copy, event.position));
    lastPickUpPos = copy.Position();
    viewAtPickUp = PlaceOfView();
    dragPointer = event.pointer;
    return curDragRes = copy;
}

// curDragRes is emptied before the object goes, so a second call finds nothing and returns. The
// several ways a drag can end may each call it.
void UIItemCtrl::DestroyDragRes() {
    auto copy = std::exchange(curDragRes, nullptr);
    if (!copy) return;
    engine::world.Destroy(*copy);
    CursorCtrl::ShowHand();  // the mouse may have had no part in it
}

/// On a phone: the finger has gone, and perhaps nobody has heard of it.
void UIItemCtrl::CheckDragRes() {
    if (!IsMobile() || !curDragRes) return;
    // Two frames leave HandlePointerUp time to remove the copy in the usual way. The task holds
    // the copy it saw, so if that one is gone by then, nothing happens.
    QvTool::QvExtension::LaunchForWaitFrame(*this, 2, [self = Ref(*this), copy = curDragRes] {
        if (!self || !copy) return;
        engine::LogWarning("移动端，手指抬起2帧后，发现有物品，强制删除");
        self->DestroyDragRes();
        self->EnterItems();
    });
}

// ---- in every frame -------------------------------------------------------------------------------------------------

void UIItemCtrl::OnUpdate() {
    if (!IsMobile()) {
        // If no slot hears of the release, HandlePointerUp doesn't clear up; this does it in its
        // place.
        if (curDragRes && !engine::IsPressed(dragPointer)) {
            LogInfo("UI Item Ctrl - 当前无输入，但是有拖动物品，强制删除");
            DestroyDragRes();
            EnterItems();
            SetCurDescCount(false);
        }
    } else if (auto image = curPickupItem(); image && !CursorCtrl::IsDisableMoveGamePad() && CurIsEnter()) {
        bool hasMoved = Distance(image->object().Position(), lastPickUpPos) > 0.00001f;
        if (hasMoved && !GameFlow::RTS_IsOverUI::IsOverUI()) ExitItems();
    }
    if (IsCarriedAway()) HideDesc();
    if (!mDescShow) return;
    curShowTime += now.delta;
    if (curShowTime > GlobalParams::GetFloat("itemShowDescTime")) {
        ShowNameAndDesc();
        SetCurDescCount(false);
    }
}

/// Then its words go: they might hide the place where it is needed. With keys and gamepad, the view moves beneath it.
bool UIItemCtrl::IsCarriedAway() const {
    auto image = curPickupItem();
    auto carried = image ? Ref<Object>(image->object()) : curDragRes;
    auto camera = engine::Camera::Main();
    // An eighth of the screen's height: 135 for a height of 1080.
    float far = engine::screenSize.y / 8;
    // viewAtPickUp lies in the middle of the screen until the camera moves. After a move worth 200
    // pixels it is 200 away, more than 135, though the picture itself may not have left its place.
    bool looksElsewhere = camera && Distance(camera->ToPixels(viewAtPickUp), engine::screenSize * 0.5f) > far;
    return carried && (looksElsewhere || Distance(carried->Position(), lastPickUpPos) > far);
}
