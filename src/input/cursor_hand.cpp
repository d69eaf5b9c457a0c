#include "engine/application/application.h"
#include "engine/input/devices.h"
#include "engine/input/step.h"
#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "engine/reset.h"
#include "engine/time/clock.h"
#include "engine/ui/handlers.h"
#include "engine/ui/pointers.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/hand.h"
#include "input/input.h"
#include "input/input_manager.h"
#include "progress/journey.h"
#include "tool_core/rect_extensions.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/time/launchers.h"

// What gamepad and keys do with the cursor: move it and press.
namespace GameInput {

using engine::now, engine::Selection, engine::Vec2;
using QvTool::CursorManager;

REGISTER(GameInput::CursorCtrl)

static constexpr int pointer = CursorManager::simulatedPointer;
static std::optional<float> externalSpeed;
static double movedAt = 0;
static bool isTouched = false;  // a finger was used last
static const bool UNNAMED = engine::AtReset([] {
    externalSpeed.reset();
    movedAt = 0;
    isTouched = false;
    CursorCtrl::useScreenLimit = CursorCtrl::disableIfGamepad = false;
});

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
    engine::DragTo(pointer, to);
}

// ---- what it presses ------------------------------------------------------------------------------------------------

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
    if (std::exchange(lastPos, pos) == pos) return;
    selectionIsNew = false;
    movedAt = now.unscaled;
}

void CursorCtrl::OnPress(bool pressed) {
    if (!Manager()->IsShowing()) {  // it presses nothing
        bool carried = Hand::IsPressed() && Hand::IsBroughtBy(pointer);
        engine::ForgetPress(pointer);
        return carried ? Hand::LetGo() : void();
    }
    if (!engine::navigation.enabled || (pressed && SelectionLeads())) return;
    if (Manager()->IsListenerMouse()) pressed ? Manager()->SetPressedState() : Manager()->SetDefaultState();
    if (!pressed) {
        // After one that a control has had, only those are told who hold nothing.
        bool isOurs = IsPressing() || Hand::Held();
        return isOurs ? engine::ReleaseAt(pointer, GetCursorPos()) : DoPressUpEvent();
    }
    engine::WithholdSubmit();
    engine::PressAt(pointer, GetCursorPos());
    lastSelected = Selection::Current();
    selectionIsNew = false;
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

bool CursorCtrl::IsPressing() { return engine::IsPressed(pointer); }

void CursorCtrl::OnFirstFrame() {
    if (auto actions = ActCursor()) {
        auto& map = actions->Cursor();
        map["Press"].performed.Add(*this, [this](auto& action) { OnPress(action.Held()); });
    } else {
        engine::LogInfo("GameInputManager instance is null!");
    }
    GameInputManager::OnInputModeChange.Add(*this, [this](InputMode mode) { OnInputModeChange(mode); });
    engine::onScreenChange.Add(*this, [] {
        Manager()->ShowHardwareCursor();
        Manager()->HideHardwareCursor();
        auto pos = GetCursorPos(), size = engine::screenSize;
        if (engine::navigation.leads && (pos.x > size.x || pos.y > size.y)) SetCursorPos(size / 2);
    });
    // Else the next press would meet the button that led here.
    Journey::onSceneLoadDone.Add(*this, [] {
        if (engine::navigation.leads) SetCursorPos(engine::screenSize / 2);
    });
    FollowMode(GameInputManager::curInputMode());
}

/// Beside a mouse it still counts as showing, so that a finger's tap is answered as a click is.
static void DrawUnlessTouched(CursorManager& cursor) {
    if (engine::devices.touchscreen.TouchCount() > 0)
        isTouched = true;
    else if (engine::MouseIsMoved() || engine::navigation.leads)
        isTouched = false;
    if (auto canvas = cursor.CurCanvas()) canvas->SetEnabled(!isTouched);
}

void CursorCtrl::OnUpdate() {
    WatchSelection();
    ComeOrGo();
    DrawUnlessTouched(*Manager());
    // Keys that step from control to control leave the cursor where it is.
    bool keysAreBusy = GameInputManager::IsKeyMouse() && SelectionLeads();
    if (!IsDisableMoveGamePad() && !keysAreBusy && Manager()->IsShowing()) Move(GamePlayInput::GetMoveValue());
    if (engine::devices.mouse.present) return;  // it goes along, and tells what lies beneath
    bool glides = Manager()->IsSimulation() && Manager()->IsShowing();
    engine::HoverAt(pointer, glides ? std::optional(GetCursorPos()) : std::nullopt);
}

void CursorCtrl::OnInputModeChange(InputMode mode) {
    FollowMode(mode);
    Hand::LetGo();
}

void CursorCtrl::FollowMode(InputMode mode) {
    bool isMouse = mode == InputMode::KeyboardMouse;
    if (mode != InputMode::Touch)
        Manager()->SetDisplayMode(isMouse ? QvTool::CursorDisplayMode::RealMouse
                                          : QvTool::CursorDisplayMode::Simulation);
    ComeOrGo();
    if (isMouse && wasNeeded) Show();  // whoever hid it for the gamepad
}

/// Fingers need no cursor, nor do keys or a gamepad that can't move it. In some puzzles it goes along with them.
/// What it presses still has to hear of the release.
void CursorCtrl::ComeOrGo() {
    if (IsPressing()) return;
    bool isMouse = GameInputManager::IsKeyMouse();
    bool isPuzzle = GamePlayInput::curInputType() == GamePlayInputType::Puzzle;
    bool goesAlong = isPuzzle && (!Selection::Current() || now.unscaled < movedAt + 0.3);
    bool isNeeded =
        (isMouse && (!engine::navigation.leads || goesAlong)) || (!GameInputManager::IsTouch() && CanBeMoved());
    bool isNew = std::exchange(wasNeeded, isNeeded) != isNeeded;
    if (isNeeded && isNew) Show();
    if (!isNeeded && (isNew || isMouse || !isPuzzle)) Hide();  // whoever has shown it or moved it
}

}  // namespace GameInput
