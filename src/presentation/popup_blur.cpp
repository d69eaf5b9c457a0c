/*
 * Switches the scene between a sharp view and a blurred, coarse one, with SetEffect as the entry
 * for popups. It acts in two steps: the first at once, the second in a routine whose number is
 * kept so that the next call can cancel it. The static methods reach the component through the
 * instance that OnCreate sets. The render scale belongs to the engine, not to the component, so
 * OnDestroy puts it back to 1.
 */
#include "presentation/popup_blur.h"

#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "tool_core/scene/find_objects.h"

namespace GameFlow {

using engine::Camera, engine::LayerMask;

void PopupSetCameraEffect::OnCreate() { instance = *this; }

void PopupSetCameraEffect::OnFirstFrame() {
    if (auto found = QvFindObj::GetObj(cameraEffect)) pipelineCamera = found->Get<Camera>();
}

void PopupSetCameraEffect::OnDestroy() { SetPipelineRenderScale(1); }

void PopupSetCameraEffect::SetEffect(bool isEnablePopup) {
    // Noted even while the component is disabled or the blur is off, because EnableDepthEffect
    // asks for it later.
    isOpen = isEnablePopup;
    if (!Enabled()) return;
    PlayDepthEffect(isEnablePopup);
    // Without this, a popup opened within the delay after a close would see the camera come back
    // while it is open.
    Stop(later);
    if (isEnablePopup) {
        SetNoEffectCamera(false);
        later = Start([this]() -> Routine {
            co_await RealSeconds(0.1f);
            SetPipelineRenderScale(pipelineRenderScale);
        });
    } else {
        SetPipelineRenderScale(1);
        later = Start([this]() -> Routine {
            co_await RealSeconds(enableCameraDelay);
            EnableNoEffectCamera();
        });
    }
}

void PopupSetCameraEffect::PlayDepthEffect(bool playForward) {
    if (!tweenDepthOfField || !blurs) return;
    if (!playForward) return tweenDepthOfField->RePlayReverse();
    // DisableDepthEffect switches the volume off, so it has to be active again before the tween
    // plays.
    if (auto depth = tweenDepthOfField->cachedScript()) depth->SetVolumeActive(true);
    tweenDepthOfField->RePlayForward();
}

void PopupSetCameraEffect::SetPipelineRenderScale(float scale) {
    // Going back to 1 is possible in any case; another scale is dropped while the blur is off or
    // has no tween.
    if (scale == 1 || (tweenDepthOfField && blurs)) engine::renderScale = scale;  // sharp things are never coarse
}

// ---- the camera without effects -------------------------------------------------------------------------------------

void PopupSetCameraEffect::SetNoEffectCamera(bool enable) {
    if (!Enabled() || !pipelineCamera) return;
    if (mProtectedMode)
        SetCullMask(enable);
    else
        pipelineCamera->SetEnabled(enable);
}

void PopupSetCameraEffect::SetCullMask(bool enable) {
    if (Enabled()) SetNoEffectCameraEnable(pipelineCamera, enable);
}

void PopupSetCameraEffect::ToggleNoEffectCamera() {
    if (!pipelineCamera) return;
    // Asks for the opposite of the present state. In protected mode an empty mask counts as off.
    SetNoEffectCamera(mProtectedMode ? pipelineCamera->mask == LayerMask() : !pipelineCamera->Enabled());
}

void PopupSetCameraEffect::SetProtectedMode(bool on) {
    if (on == mProtectedMode) return;
    // Runs while the mode is still unprotected, so it switches the camera itself on. After that
    // SetNoEffectCamera changes only the mask.
    if (on) SetNoEffectCamera(true);
    mProtectedMode = on;
}

// ---- for everybody --------------------------------------------------------------------------------------------------

void PopupSetCameraEffect::DisableDepthEffect() {
    if (!instance || !instance->tweenDepthOfField) return;
    instance->blurs = false;
    auto tween = instance->tweenDepthOfField;
    tween->ResetToStart();
    if (auto depth = tween->cachedScript()) depth->SetVolumeActive(false);
}

void PopupSetCameraEffect::EnableDepthEffect() {
    if (!instance) return;
    instance->blurs = true;
    if (instance->isOpen) instance->PlayDepthEffect(true);
}

void PopupSetCameraEffect::DisableAllAction() {
    if (instance) instance->SetEnabled(false);
}

void PopupSetCameraEffect::ResetPipelineRenderScale() { engine::renderScale = 1; }

void PopupSetCameraEffect::SetNoEffectCameraEnable(Ref<Camera> cam, bool enable) {
    if (cam) cam->mask = enable ? LayerMask::Of({16}) : LayerMask();
}

REGISTER(GameFlow::PopupSetCameraEffect)

}  // namespace GameFlow
