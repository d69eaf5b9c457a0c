#include "scene_play/pointer_objects.h"

#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "engine/ui/hit_test.h"
#include "engine/ui/pointers.h"
#include "engine/ui/ui_rect.h"
#include "input/cursor.h"
#include "input/hand.h"
#include "input/input_manager.h"
#include "input/press.h"
#include "presentation/tap_effects.h"
#include "progress/collection_data.h"
#include "scene_play/item_bar.h"
#include "scene_play/scene_camera.h"
#include "scene_play/stepping_back.h"
#include "tool_core/platform.h"

using engine::PointerEvent, engine::Vec2, engine::Vec3;

void RTS_InputCtrl::BaseClick(Vec3 place) { FX_TapEffectCtrl::ShowEffect(object(), place); }

bool RTS_InputCtrl::LeavesItToBridge() const {
    auto bridge = object().Get<InputBridge>();
    return bridge && bridge.id() != id();
}

/// What was taken up a moment ago has just been used here.
static bool IsOfferedWrong(Object& thing) {
    bool isOffered = UIItem::lastItem() && GameInput::CursorCtrl::CanCallPressUpEvent();
    return isOffered && !engine::IsOfferedTo(thing) && FX_TapEffectCtrl::CanRefuse(thing);
}

/// Once the press ends: whoever has only looked around with something in his hand has offered nothing.
static void RefuseAtEnd(const Ref<Object>& thing, const PointerEvent& press) {
    GameInput::Answer(press);
    auto listener = std::make_shared<int>();
    *listener = engine::pressEnded.Add({}, [=, pointer = press.pointer](const PointerEvent& event) {
        if (event.pointer != pointer) return;
        if (thing && !event.dragging) FX_TapEffectCtrl::Refuse(*thing, event.hit.position);
        engine::pressEnded.Remove(*listener);
    });
}

void RTS_InputCtrl::HandlePointerDown(PointerEvent& event) {
    if (LeavesItToBridge() || GameInput::IsAnswered(event)) return;
    if (IsOfferedWrong(object())) return RefuseAtEnd(object(), event);
    auto cursor = QvTool::PlatformBaseMono::IsMobiles() ? nullptr : QvTool::CursorManager::instance();
    if ((!cursor || cursor->IsShowing()) && InputManager::IsRepondPress(event)) BaseClick(event.hit.position);
}

void RTS_InputCtrl::HandleDrag(PointerEvent& event) {
    if (LeavesItToBridge() || !canDrag) return;
    // A cursor that only glides on a little while it presses drags nothing.
    if (Distance(event.position, event.pressPosition) >= 10) GameInput::Hand::Keep();
    auto camera = RTS_Camera::lastInstance;
    if (!camera || !camera->CanCtrlMoveCam()) return;
    Vec2 centre = engine::screenSize * 0.5f;
    camera->AddPos(camera->Cam->ToScene(centre, 1) - camera->Cam->ToScene(centre + event.delta, 1));
}

void InputBridge::HandlePointerClick(PointerEvent& event) {
    auto camera = RTS_Camera::lastInstance;
    bool hasZoomed = camera && camera->HasPinchedSince(event.since);  // the finger that rests taps nothing
    if (hasZoomed || event.dragging || !InputManager::IsRepondPress(event) || GameInput::IsAnswered(event)) return;
    OnClick();
}

bool InputBridge::IsSought() const {
    auto isSought = [](auto& one) { return one->IsOn() && one->comesFirst; };
    return !GameInput::Hand::Held() && std::ranges::any_of(object().GetAll<ClickTrigger>(), isSought);
}

bool InputBase::IsUI() const { return bool(object().Get<engine::UIRect>()); }

void InputBase::OnEnable() {
    if (!mCollider) mCollider = object().Get<engine::Collider>();
    if (!mCollider && !IsUI()) return;
    registeredAt = GetBridge();
    registration = registeredAt->onClick.Add(*this, [this] { OnPointerClick(); });
}

void InputBase::OnDisable() {
    // The collider may have gone meanwhile, and a dying object gets no new bridge.
    if (registeredAt) registeredAt->onClick.Remove(registration);
    registeredAt = nullptr;
}

void TapOpenPanel::OnFirstFrame() {
    if (disableOnMarkId.empty()) return;
    if (CollectionData::instance().IsMarkedItem(disableOnMarkId)) return SetEnabled(false);
    markListener =
        CollectionData::instance().eventOnMarkItem.Add(*this, [this](const std::string& id, int) { OnMark(id); });
}

void TapOpenPanel::OnMark(const std::string& id) {
    if (id != disableOnMarkId) return;
    SetEnabled(false);
    CollectionData::instance().eventOnMarkItem.Remove(markListener);
    if (closePanelOnMarkId) QvTool::UIPopupWindowCtrl::HideCurrent();
}

void TapOpenPanel::OnPointerClick() {
    auto panel = QvTool::UIPopupWindowCtrl::OpenDialogByPrefab(prbPanel, activeCloseButton, activeCloseBg);
    if (!panel || !navigateFadeMusic.PlayForward()) return;
    StepBack(fadeTime(), fadeOutPercent, fadeCameraZ);
    // What comes back hangs on the panel: this may be gone by then.
    auto listener = std::make_shared<int>();
    auto giveBack = [=, self = Ref(*this), music = navigateFadeMusic]() mutable {
        panel->LogoutCallHideEvent(*listener);
        music.PlayBackward();
        if (self) self->navigateFadeMusic = music;
        ComeBack(music.fadeTime);
    };
    *listener = panel->LoginCallHideEvent(panel, giveBack);
}

void ToggleSetActive::Apply() {
    if (goTarget) goTarget->SetActive(isToggle);
    isToggles.resize(goTargets.size());
    for (std::size_t i = 0; i < goTargets.size(); i++)
        if (goTargets[i]) goTargets[i]->SetActive(isToggles[i]);
}

void ToggleSetActive::OnPointerClick() {
    if (playTentAudio)
        QvTool::SoundManager::PlaySound(isToggle ? "tentClose" : "tentOpen", {.follow = object(), .volume = 1});
    isToggle = !isToggle;
    for (bool& on : isToggles) on = !on;
    Apply();
}

namespace GameFlow {

bool RTS_IsOverUI::CurrentIsOverUI() const { return std::ranges::count(curEnterList, id()) > 0; }

void RTS_IsOverUI::HandlePointerEnter(PointerEvent&) {
    if (!CurrentIsOverUI()) curEnterList.push_back(id());
}

}  // namespace GameFlow

REGISTER(RTS_InputCtrl)
REGISTER(InputBridge)
REGISTER(ClickTrigger)
REGISTER(TapDoEvent)
REGISTER(PressTrigger)
REGISTER(TapOpenPanel)
REGISTER(ToggleSetActive)
REGISTER(GameFlow::RTS_IsOverUI)
