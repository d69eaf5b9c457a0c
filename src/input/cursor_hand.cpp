#include "engine/application/application.h"
#include "engine/input/devices.h"
#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "engine/reset.h"
#include "engine/time/clock.h"
#include "engine/ui/handlers.h"
#include "engine/ui/pointers.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/input.h"
#include "input/input_manager.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/time/launchers.h"

// What the player's hand does with the cursor: moves it, presses, drags, carries.
namespace GameInput {

using engine::now, engine::Selection, engine::Vec2;
using QvTool::CursorManager;

REGISTER(GameInput::CursorCtrl)

static std::string handState = CursorManager::State_Default;
static std::function<void()> eventOnPressUp;
static std::uint64_t lastPreseeUpFrame = 0;  // in which that was set
static std::optional<float> externalSpeed;
static const bool resets = engine::AtReset([] {
    handState = CursorManager::State_Default;
    eventOnPressUp = {};
    lastPreseeUpFrame = 0;
    externalSpeed.reset();
    CursorCtrl::useScreenLimit = CursorCtrl::disableIfGamepad = false;
});

// ---- what it holds --------------------------------------------------------------------------------------------------

static void Hold(const char* state, std::function<void()> onUpEvent) {
    handState = state;
    eventOnPressUp = std::move(onUpEvent);
    lastPreseeUpFrame = now.frame;
    CursorCtrl::ShowHand();
}
void CursorCtrl::PickUp(std::function<void()> onUpEvent) { Hold("PickUp", std::move(onUpEvent)); }
void CursorCtrl::PressDown(std::function<void()> onUpEvent) {
    Hold(CursorManager::State_Pressed, std::move(onUpEvent));
}
void CursorCtrl::DoDefault() { Hold(CursorManager::State_Default, {}); }

void CursorCtrl::ShowHand() {
    auto manager = Manager();
    if (!manager) return;
    if (handState == CursorManager::State_Default)
        manager->SetStateAndEnableListener(handState);
    else
        manager->SetStateAndIgnoreListener(handState);
}

bool CursorCtrl::CanCallPressUpEvent() { return eventOnPressUp && now.frame - lastPreseeUpFrame > 1; }

void CursorCtrl::DoPressUpEvent() {
    if (!CanCallPressUpEvent()) return;
    if (Islog()) engine::LogInfo(fmt::format("- Press Up 响应UP事件 Frame {}", now.frame - lastPreseeUpFrame));
    auto release = eventOnPressUp;  // it may take up something else
    release();
}

// ---- where it is ----------------------------------------------------------------------------------------------------

Vec2 CursorCtrl::GetCursorPos() {
    auto manager = Manager();
    return manager ? manager->GetCursorPos() : QvTool::Input::mousePosition();
}
void CursorCtrl::SetCursorPos(Vec2 to) {
    if (auto manager = Manager()) manager->SetCursorPos(to);
    InputManager::SetMousePosition(to);
}
void CursorCtrl::Show() { Manager()->ShowCurrent(); }
void CursorCtrl::HideCursor() {
    if (auto manager = Manager()) manager->HideCurrent();
}
void CursorCtrl::HideCursorWithGamePad() {
    if (GameInputManager::IsGamePad()) HideCursor();
}

void CursorCtrl::SetMoveSpeed(float speed) { externalSpeed = speed; }
void CursorCtrl::StopMoveSpeed() { externalSpeed.reset(); }

engine::Rect CursorCtrl::Limits() const {
    using namespace QvTool::QvExtension;
    auto area = useScreenLimit ? object().Get<engine::UIRect>() : nullptr;
    auto leftTop = area ? WorldTopLeft(*area) : trsLeftTop->Position();
    auto rightBottom = area ? WorldButtomRight(*area) : trsRightButtom->Position();
    return {leftTop.x, rightBottom.y, rightBottom.x - leftTop.x, leftTop.y - rightBottom.y};
}

void CursorCtrl::Move(Vec2 direction) {
    if (Near(direction, {})) return;
    float scale = speedHeight > 0 ? engine::screenSize.y / speedHeight : 1;
    auto to = GetCursorPos() + direction * (now.delta * externalSpeed.value_or(moveSpeed) * scale);
    auto limits = Limits();
    to.x = std::max(limits.Low().x, std::min(to.x, limits.High().x));
    to.y = std::max(limits.Low().y, std::min(to.y, limits.High().y));
    SetCursorPos(to);
    if (isPressed && pressDownObj) Drag(to);
}

// ---- what it presses ------------------------------------------------------------------------------------------------

engine::PointerEvent& CursorCtrl::lastData() const { return Manager()->simulationPointerData; }

/// The first movement only begins it.
void CursorCtrl::Drag(Vec2 to) {
    auto& event = lastData();
    if (!std::exchange(startDrag, true)) {
        rayStartDragObj = engine::Taker<engine::DragHandler>(pressDownObj);
        hearsEnd = engine::ReadyHandlersOn<engine::EndDragHandler>(rayStartDragObj);
        event.dragging = true;
        event.dragged = rayStartDragObj;
        engine::Tell(rayStartDragObj, &engine::BeginDragHandler::HandleBeginDrag, event);
        if (Islog() && rayStartDragObj) engine::LogInfo("Cursor Ctrl - drags " + rayStartDragObj->name);
        return;
    }
    event.delta = to - event.position;
    event.position = to;
    engine::Tell(rayStartDragObj, &engine::DragHandler::HandleDrag, event);
}

bool CursorCtrl::CanBeMoved() { return GamePlayInput::Controls() && GamePlayInput::ActCursor().Enabled(); }

/// Keys speak to the selected control, unless the cursor has moved since: then they press what lies under it. Where
/// they can't move the cursor, the control has the press in any case.
bool CursorCtrl::SelectionLeads() const {
    auto selected = Selection::Current();
    return selected && selected->ActiveInScene() && (selectionIsNew || !CanBeMoved());
}

void CursorCtrl::WatchSelection() {
    auto selected = Selection::Current();
    if (std::exchange(lastSelected, selected) != selected) selectionIsNew = !QvTool::Input::GetMouseButton(0);
    auto pos = GetCursorPos();
    if (std::exchange(lastPos, pos) != pos) selectionIsNew = false;
}

void CursorCtrl::OnPress(bool pressed) {
    auto manager = Manager();
    if (!manager->IsShowing() || !engine::navigation.enabled) return Forget();
    if (pressed && SelectionLeads()) return;
    isPressed = pressed;
    auto hit = manager->CheckRaycastObjects().object;
    pressed ? Press(hit) : Release(hit);
}

void CursorCtrl::Press(Ref<Object> hit) {
    engine::WithholdSubmit();
    pressDownObj = hit;
    ShowPress();
    if (auto selected = Selection::Current(); selected && (!hit || !hit->IsWithin(*selected))) Selection::Clear();
    rayStartPressObj = engine::Taker<engine::PointerDownHandler>(hit);
    hearsUp = engine::ReadyHandlersOn<engine::PointerUpHandler>(rayStartPressObj);
    engine::Tell(rayStartPressObj, &engine::PointerDownHandler::HandlePointerDown, lastData());
    lastSelected = Selection::Current();
    selectionIsNew = false;
}

void CursorCtrl::Release(Ref<Object> hit) {
    auto& event = lastData();
    if (startDrag) {
        event.dragging = true;
        event.dragged = rayStartDragObj;
        if (hit != pressDownObj)
            engine::Tell(engine::Taker<engine::DropHandler>(hit), &engine::DropHandler::HandleDrop, event);
        engine::Tell(rayStartDragObj, &engine::EndDragHandler::HandleEndDrag, event, hearsEnd);
    }
    ShowPress();
    engine::Tell(rayStartPressObj, &engine::PointerUpHandler::HandlePointerUp, event, hearsUp);
    if (pressDownObj && Manager()->CheckRaycastObjects().object == pressDownObj)
        engine::Tell(engine::Taker<engine::PointerClickHandler>(pressDownObj),
                     &engine::PointerClickHandler::HandlePointerClick, lastData());
    Forget();
    DoPressUpEvent();
}

void CursorCtrl::Forget() {
    isPressed = startDrag = false;
    pressDownObj = rayStartPressObj = rayStartDragObj = nullptr;
    hearsUp.clear();
    hearsEnd.clear();
}

void CursorCtrl::ShowPress() {
    auto manager = Manager();
    if (manager->IsListenerMouse()) isPressed ? manager->SetPressedState() : manager->SetDefaultState();
}

void CursorCtrl::ExternalDoPreeDown() {
    auto hit = Manager()->CheckRaycastObjects().object;
    if (!hit) return;
    engine::Tell(engine::Taker<engine::PointerDownHandler>(hit), &engine::PointerDownHandler::HandlePointerDown,
                 lastData());
    Manager()->SetPressedState();
    QvTool::QvExtension::LaunchForWaitFrame(*this, 3, [] {
        if (auto manager = Manager()) manager->SetDefaultState();
    });
}

// ---- whom it listens to ---------------------------------------------------------------------------------------------

bool CursorCtrl::Islog() { return GlobalParams::GetInt("CursorCtrlLog") != 0; }
bool CursorCtrl::IsPressing() { return HasInstance() && instance()->isPressed; }

void CursorCtrl::OnFirstFrame() {
    if (auto actions = ActCursor()) {
        auto& map = actions->Cursor();
        map["Press"].performed.Add(*this, [this](auto& action) { OnPress(action.Held()); });
        map["LeftMouse"].performed.Add(*this, [this](auto& action) { OnLeftMouse(action.Held()); });
    } else {
        engine::LogInfo("GameInputManager instance is null!");
    }
    GameInputManager::OnInputModeChange.Add(*this, [this](InputMode mode) { OnInputModeChange(mode); });
    engine::onScreenChange.Add(*this, [] {
        Manager()->ShowHardwareCursor();
        Manager()->HideHardwareCursor();
    });
    FollowMode(GameInputManager::curInputMode());
}

void CursorCtrl::OnUpdate() {
    WatchSelection();
    ComeOrGo();
    // Keys that step from control to control leave the cursor where it is.
    bool keysAreBusy = GameInputManager::IsKeyMouse() && SelectionLeads();
    if (!IsDisableMoveGamePad() && !keysAreBusy && Manager()->IsShowing()) Move(GamePlayInput::GetMoveValue());
    if (engine::devices.mouse.present) return;  // it goes along, and tells what lies beneath
    bool glides = Manager()->IsSimulation() && Manager()->IsShowing();
    engine::HoverAt(CursorManager::simulatedPointer, glides ? std::optional(GetCursorPos()) : std::nullopt);
}

/// The mouse tells everybody else itself. What it clicks may still use what the hand holds, so that is let go a frame
/// later.
void CursorCtrl::OnLeftMouse(bool pressed) {
    if (pressed || !Manager()->IsShowing() || !CanCallPressUpEvent()) return;
    QvTool::QvExtension::LaunchForWaitFrame(*this, 1, DoPressUpEvent);
}

void CursorCtrl::OnInputModeChange(InputMode mode) {
    FollowMode(mode);
    if (auto release = eventOnPressUp) release();
    DoDefault();
}

void CursorCtrl::FollowMode(InputMode mode) {
    bool isMouse = mode == InputMode::KeyboardMouse;
    if (mode != InputMode::Touch)
        Manager()->SetDisplayMode(isMouse ? QvTool::CursorDisplayMode::RealMouse
                                          : QvTool::CursorDisplayMode::Simulation);
    ComeOrGo();
    if (isMouse) Show();  // whoever hid it for the gamepad
}

/// Fingers need no cursor, nor does a gamepad that can't move it.
void CursorCtrl::ComeOrGo() {
    bool isNeeded = GameInputManager::IsKeyMouse() || (GameInputManager::IsGamePad() && CanBeMoved());
    if (std::exchange(wasNeeded, isNeeded) != isNeeded) isNeeded ? Show() : Hide();
}

}  // namespace GameInput
