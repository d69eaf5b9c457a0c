/*
 * Turns selection, hover and input mode into feedback on the screen and in sound. Selection events
 * enter through OnSelectedBase, which checks IsEnable, while hover is let through in key-and-mouse
 * mode; both end in the OnSelect and OnDeselect of the subclasses. Rows and handlers also pass
 * clicks on to other controls, whose helper components lead the selection back to them. The
 * selection itself is global, and the step sound shares one static memory of who sounded last.
 */
#include "ui/selection_feedback.h"

#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "engine/time/clock.h"
#include "engine/ui/selection.h"
#include "input/cursor.h"
#include "tool_core/time/launchers.h"

namespace GameInput {

using engine::PointerEvent, engine::Selection;
using namespace QvTool::QvExtension;

/// Rooms without a sound manager have templates with controls, too.
static void Sound(const QvTool::SoundReference& sound) {
    if (QvTool::SoundManager::HasInstance()) sound.Play();
}

// Compares objects, not components, so several components on one object agree on the answer.
bool OnSelectedBase::IsSelected() const { return Selection::Current() == Ref<Object>(object()); }
// Clears the global selection only if it is this object, so that another one's selection survives.
void OnSelectedBase::DoDeselect() {
    if (IsSelected()) SetSelectionToNull();
}

// Begins in the unselected look, unless the object was selected before this component was created.
void OnSelectedBase::OnCreate() {
    if (!IsSelected()) OnDeselect();
}
// Calls OnDeselect directly, since HandleDeselect would drop it once IsEnable is false.
void OnSelectedBase::OnDisable() {
    if (!GameInputManager::IsTouch()) OnDeselect();
}
void OnSelectedBase::HandleSelect(PointerEvent&) {
    if (IsEnable()) OnSelect();
}
void OnSelectedBase::HandleDeselect(PointerEvent&) {
    if (IsEnable()) OnDeselect();
}
void OnSelectedBase::HandlePointerEnter(PointerEvent&) {
    if (GameInputManager::IsKeyMouse()) _OnMouseEnter();
}
void OnSelectedBase::HandlePointerExit(PointerEvent&) {
    if (GameInputManager::IsKeyMouse()) _OnMouseExit();
}

void OnSelectedActiveObj::Show(bool show) {
    if (goSelected) SetActive(goSelected, show);
}
void OnSelectedActiveObj::AddSelectable() { object().GetOrAdd<engine::Selectable>()->tints = false; }
// Adds the helper to the part and points it back at this object. Call it once for a part, as each
// call adds another helper.
void OnSelectedActiveObj::AddSelectTargetCom(Ref<engine::Selectable> part) {
    if (part) part->object().Add<OnSelectedToTarget>().target = object();
}

// ---- a row of options -----------------------------------------------------------------------------------------------

void OnSelectedGroup::OnCreate() {
    // Buttons and slider are optional; AddSelectTargetCom skips the null ones.
    for (Ref<engine::Selectable> part : {Ref<engine::Selectable>(btnClick), Ref<engine::Selectable>(leftClick),
                                         Ref<engine::Selectable>(rightClick), Ref<engine::Selectable>(sldMover)})
        AddSelectTargetCom(part);
}
void OnSelectedGroup::HandlePointerClick(PointerEvent& event) {
    if (btnClick) OnPointerClickHandle(btnClick->object(), event);
}
void OnSelectedGroup::HandleSubmit(PointerEvent& event) {
    if (btnClick) OnSubmitHandle(btnClick->object(), event);
}
// A slider takes precedence: with one, the arrows are never pressed, even when it can't move
// further.
void OnSelectedGroup::HandleMove(PointerEvent& event) {
    if (sldMover) {
        float before = sldMover->Value();
        sldMover->HandleMove(event);
        // Silent when the value stays, as at the end of the slider's range.
        if (sldMover->Value() != before) Sound(soundOnInput);
        return;
    }
    // A purely vertical step has x = 0, finds no arrow and ends here without a sound.
    auto arrow = event.move.x > 0 ? rightClick : event.move.x < 0 ? leftClick : nullptr;
    if (!arrow) return;
    Sound(soundOnInput);
    PointerEvent click;
    click.position = object().Position().xy();
    OnPointerClickHandle(arrow->object(), click);
}

void OnSelectedHandler::OnCreate() {
    if (clickHandler) AddSelectTargetCom(clickHandler->Get<engine::Selectable>());
}
void OnSelectedHandler::OnClick() { OnPointerClickHandle(clickHandler); }

// ---- the sound of a step --------------------------------------------------------------------------------------------

void OnSelectedPlaySound::OnEnable() {
    if (GameInputManager::IsTouch()) return;
    // Waits so that a selection made while the panel opens stays silent. By then the component may
    // be gone or switched off again, so both are checked.
    LaunchForWaitFrame(*this, 2, [self = Ref(*this)] {
        if (self && self->IsOn()) self->selectEnable = true;
    });
}
void OnSelectedPlaySound::OnDisable() {
    OnSelectedBase::OnDisable();
    selectEnable = false;
}
// A second call for the same component is silent: hovering sounds and stores it, and a click that
// then selects it adds no second sound.
void OnSelectedPlaySound::OnSelect() {
    if (lastSelected == Ref(*this)) return;
    Sound(soundRef);
    lastSelected = *this;
}
// While the object is still the selection the memory stays, so disabling the component doesn't
// make the same selection sound again. Leaving with the mouse forgets regardless.
void OnSelectedPlaySound::OnDeselect() {
    if (!IsSelected()) Forget();
}
// Clears only its own entry. If another component has sounded since, its entry must stay.
void OnSelectedPlaySound::Forget() {
    if (lastSelected == Ref(*this)) lastSelected = nullptr;
}

// ---- for one device only --------------------------------------------------------------------------------------------

static void Show(Ref<engine::Image> image, bool show) {
    if (image) image->SetEnabled(show);
}
void UIOnSelected_GamePad::OnSelect() { Show(image, true); }
void UIOnSelected_GamePad::OnDeselect() { Show(image, false); }
void UIOnSelected_GamePad::SetUpDefaults() { image = object().GetBelow<engine::Image>(engine::Search::All); }
void UIOnSelected_Mouse::OnEnter() { Show(imgSelect, true); }
void UIOnSelected_Mouse::OnExit() { Show(imgSelect, false); }
void UIOnSelected_Mouse::SetUpDefaults() { imgSelect = object().GetBelow<engine::Image>(engine::Search::All); }

// ---- a frame that goes from cell to cell ----------------------------------------------------------------------------

void UISelectedItem::Init() {
    if (!defaultParent) defaultParent = object().Parent();
}
void UISelectedItem::SetSelectTarget(Ref<Object> target) {
    if (!IsEnableSelected()) return;
    SetToSelection(target);
    SetToTarget(target);
}
// Without a gamepad or a target the frame stays where it is, but its resting place is noted.
void UISelectedItem::SetToTarget(Ref<Object> target) {
    Init();
    if (!IsEnableSelected() || !target) return;
    object().SetParent(target.Get(), false);
    // Local values count from the parent, so they are reset after the move.
    ResetLocal(object());
    SetActiveSafe(object(), true);
}
// Goes home before hiding, so that a hidden frame doesn't stay below a cell.
void UISelectedItem::DoDisable() {
    if (defaultParent) object().SetParent(defaultParent.Get(), false);
    SetActiveSafe(object(), false);
}

// ---- the cursor -----------------------------------------------------------------------------------------------------

void HideCursorState::OnCreate() { engine::LogInfo("HideCursor State " + object().name, object()); }
// Acts only when the wanted state differs: with hides false, a change to GamePad hides the cursor,
// while one to mouse returns early. Touch leaves everything as it is.
void HideCursorState::OnInputModeChange(InputMode mode) {
    if (mode == InputMode::Touch || hides == (mode == InputMode::GamePad)) return;
    hides = !hides;
    QvTool::CursorManager::SetActiveState(!hides);
}
// Shows the cursor again whatever hides was, so a closed panel doesn't leave it hidden.
void HideCursorState::OnDisable() {
    GameInputListener::OnDisable();
    hides = false;
    if (!GameInputManager::IsTouch()) QvTool::CursorManager::SetActiveState(true);
}

// Raises an event only on a change. The new state is stored first, so a listener that asks
// CurIsEnter gets it.
void OnCursorEnterExitUI::SetCurIsEnter(bool enter) {
    if (std::exchange(mPointIsEnter, enter) != enter) (enter ? onEnter : onExit).Raise();
}
// A visit that falls between two looks goes unnoticed. While the target is inactive the last state
// stays.
void OnCursorEnterExitUI::OnUpdate() {
    if (engine::now.frame % 10 || !rtTarget || !rtTarget->object().Active()) return;
    SetCurIsEnter(rtTarget->Contains(CursorCtrl::GetCursorPos()));
}

REGISTER(GameInput::OnSelectedActiveObj)
REGISTER(GameInput::OnSelectedEnableBehaviour)
REGISTER(GameInput::OnSelectedPlayTween)
REGISTER(GameInput::OnSelectedGroup)
REGISTER(GameInput::OnSelectedHandler)
REGISTER(GameInput::OnSelectedPlaySound)
REGISTER(GameInput::OnSelectedToTarget)
REGISTER(GameInput::UIOnSelected_GamePad)
REGISTER(GameInput::UIOnSelected_Mouse)
REGISTER(GameInput::UISelectedItem)
REGISTER(GameInput::HideCursorState)
REGISTER(GameInput::OnCursorEnterExitUI)

}  // namespace GameInput
