/*
 * Puts a pointing hand, and where there is one a picture with a hole, over a target, and plays one
 * tween forward to bring them and in reverse to take them away. While the guide is up, the scene
 * camera takes no input. Show, Hide and OnDisable share one flag for this, so their order does not
 * matter.
 */
#include "front_end/guide_hand.h"

#include "animation/tween_starters.h"
#include "engine/names/register.h"
#include "engine/render/camera.h"
#include "engine/ui/canvas.h"
#include "front_end/status_display.h"
#include "input/hand.h"
#include "scene_play/scene_camera.h"

namespace GameFlow {

void GuideUICtrl::Show(Ref<Object> target, bool isWorld) {
    if (!target) return engine::LogError("传入的对象不能为空！");
    tweener->object().SetActive(true);
    auto place = target->Position();
    // A scene position goes through the main camera's pixels into the hand's canvas; a canvas
    // target is used as it is.
    if (isWorld) place = engine::Canvas::ToScene(*hand, engine::Camera::Main()->ToPixels(place));
    hand->SetPosition(place);
    if (cutOut) {
        cutOut->SetPosition(place);
        QvTool::QvTweenExtension::QvScale(cutOut, sacleFrom(), {1, 1, 1}, QvTool::QvTweenParams(scaleTime));
    }
    tweener->PlayForward();
    HoldView(true);
}

/// A touch that only puts it away takes nothing out of the player's hand.
void GuideUICtrl::Hide() {
    GameInput::Hand::Keep();
    tweener->PlayReverse();
    HoldView(false);
}

void GuideUICtrl::HoldView(bool on) {
    // The flag changes even without a camera, and a repeated call with the same value stops here.
    if (std::exchange(holdsView, on) != on && RTS_Camera::HasInstance()) RTS_Camera::instance()->SetCamInput(!on);
}

void GuideUICtrl::OpenPauseGuide() {
    if (auto display = UIMainPanel::instance()) display->OnClickPauseGuide();
}

REGISTER(GameFlow::GuideUICtrl)

}  // namespace GameFlow
