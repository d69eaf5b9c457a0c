/*
 * Turns pointer events into taps, refusals and camera movement. Tappable components register with
 * their object's InputBridge while they are enabled, and the bridge raises onClick for them. The
 * press, drag and click handlers share notes in the PointerEvent: a refusal decided on the press
 * is shown on release, and a drag that counts as looking around suppresses the click.
 */
#include "scene_play/pointer_objects.h"

#include "audio/sound_manager.h"
#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "engine/time/clock.h"
#include "engine/ui/handlers.h"
#include "engine/ui/hit_test.h"
#include "engine/ui/pointers.h"
#include "engine/ui/ui_rect.h"
#include "input/cursor.h"
#include "input/hand.h"
#include "input/input_manager.h"
#include "input/press.h"
#include "presentation/tap_effects.h"
#include "scene_play/held_item.h"
#include "scene_play/scene_camera.h"
#include "tool_core/platform.h"

using engine::PointerEvent, engine::Vec2, engine::Vec3;

void RTS_InputCtrl::BaseClick(Vec3 place) { FX_TapEffectCtrl::ShowEffect(object(), place); }

bool RTS_InputCtrl::LeavesItToBridge() const {
    // The bridge is an RTS_InputCtrl itself and finds itself here; without comparing ids it would
    // never handle anything.
    auto bridge = object().Get<InputBridge>();
    return bridge && bridge.id() != id();
}

/// What was taken up a moment ago has just been used here.
static bool IsOfferedWrong(Object& thing) {
    bool isOffered = HeldItem() && GameInput::CursorCtrl::CanCallPressUpEvent();
    return isOffered && !engine::IsOfferedTo(thing) && FX_TapEffectCtrl::CanRefuse(thing);
}

void RTS_InputCtrl::HandlePointerDown(PointerEvent& event) {
    if (LeavesItToBridge() || !GameInput::IsTap(event)) return;
    event.refused = GameInput::Hand::IsBroughtBy(event.pointer) && IsOfferedWrong(object());
    if (event.refused) return;
    // On mobiles the pointer stays null, so the effect shows on each accepted tap; elsewhere a
    // hidden cursor suppresses it.
    auto cursor = QvTool::PlatformBaseMono::IsMobiles() ? nullptr : QvTool::CursorManager::instance();
    if (!cursor || cursor->IsShowing()) BaseClick(event.hit.position);
}

/// Only now: he might have pulled the view, or thought better of it.
void RTS_InputCtrl::HandlePointerUp(PointerEvent& event) {
    if (LeavesItToBridge() || !event.refused || !event.hit.object || !GameInput::LetsGo(event)) return;
    // A Refuser on the object replaces the general effect, and only the first one answers.
    auto refusers = engine::ReadyHandlersOn<GameInput::Refuser>(object());
    refusers.empty() ? FX_TapEffectCtrl::Refuse(object(), event.hit.position) : refusers.front()->Refuse();
}

void RTS_InputCtrl::HandleDrag(PointerEvent& event) {
    if (LeavesItToBridge() || !canDrag) return;
    // A cursor that only glides on a little while it presses drags nothing, and in full glide it still clicks.
    if (Distance(event.position, event.pressPosition) >= 10) {
        GameInput::Hand::Keep();
        // With since at 2.0, a drag of 12 at 2.2 leaves looks alone, while at 2.4 it sets it. Once
        // set it stays, even if the pointer returns to where it was pressed.
        event.looks |= engine::now.real > event.since + 0.3;
    }
    auto camera = RTS_Camera::lastInstance;
    if (!camera || !camera->CanCtrlMoveCam()) return;
    Vec2 centre = engine::screenSize * 0.5f;
    // Both points are taken at the same depth, so their difference is the drag in scene units. It
    // is start minus end: the camera moves against the pointer and the scene follows it.
    camera->AddPos(camera->Cam->ToScene(centre, 1) - camera->Cam->ToScene(centre + event.delta, 1));
}

void InputBridge::HandlePointerClick(PointerEvent& event) {
    if (GameInput::IsTap(event) && !event.looks) OnClick();
}

bool InputBridge::IsSought() const {
    auto isSought = [](auto& one) { return one->IsOn() && one->comesFirst; };
    return !GameInput::Hand::Held() && std::ranges::any_of(object().GetAll<ClickTrigger>(), isSought);
}

bool InputBase::IsUI() const { return bool(object().Get<engine::UIRect>()); }

void InputBase::OnEnable() {
    if (!mCollider) mCollider = object().Get<engine::Collider>();
    if (!mCollider && !IsUI()) return;
    // Remembered so that OnDisable removes the registration from this very bridge without calling
    // GetBridge, which could add a new one.
    registeredAt = GetBridge();
    registration = registeredAt->onClick.Add(*this, [this] { OnPointerClick(); });
}

void InputBase::OnDisable() {
    // The collider may have gone meanwhile, and a dying object gets no new bridge.
    if (registeredAt) registeredAt->onClick.Remove(registration);
    registeredAt = nullptr;
}

void ToggleSetActive::Apply() {
    if (goTarget) goTarget->SetActive(isToggle);
    // Three targets with the single flag true become true, false, false; surplus flags are
    // dropped. This also keeps the index below in range.
    isToggles.resize(goTargets.size());
    for (std::size_t i = 0; i < goTargets.size(); i++)
        if (goTargets[i]) goTargets[i]->SetActive(isToggles[i]);
}

void ToggleSetActive::OnPointerClick() {
    // Chosen before the flip: a true isToggle means the target is showing and is about to be
    // hidden.
    if (playTentAudio)
        QvTool::SoundManager::PlaySound(isToggle ? "tentClose" : "tentOpen", {.follow = object(), .volume = 1});
    isToggle = !isToggle;
    for (bool& on : isToggles) on = !on;
    Apply();
}

REGISTER(RTS_InputCtrl)
REGISTER(InputBridge)
REGISTER(ClickTrigger)
REGISTER(TapDoEvent)
REGISTER(PressTrigger)
REGISTER(ToggleSetActive)
