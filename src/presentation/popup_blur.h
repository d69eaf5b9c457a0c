#pragma once
#include "engine/render/camera.h"
#include "presentation/volume_wrappers.h"

namespace GameFlow {

/// While popup windows are open, the scene behind them is blurred and drawn at a lower resolution, and the camera whose
/// things are never blurred is off. Wire SetEffect to the first window that opens and to the last one that closes.
class PopupSetCameraEffect : public Component {
public:
    std::string cameraEffect;  ///< The find name of that camera.
    Ref<QvTool::TweenDepthOfField> tweenDepthOfField;
    float enableCameraDelay = 2;  ///< Real seconds from the close until that camera is back.
    float pipelineRenderScale = 0.1f;

    void SetEffect(bool isEnablePopup);
    void PlayDepthEffect(bool playForward);
    void SetPipelineRenderScale(float scale);

    // The camera without effects. In protected mode it stays on and sees nothing instead.
    void SetNoEffectCamera(bool enable);
    void EnableNoEffectCamera() { SetNoEffectCamera(true); }
    void ToggleNoEffectCamera();
    void SetCullMask(bool enable);
    void EnableCM() { SetNoEffectCameraEnable(pipelineCamera, true); }
    void DisableCM() { SetNoEffectCameraEnable(pipelineCamera, false); }
    bool ProtectedMode() const { return mProtectedMode; }
    void SetProtectedMode(bool);

    // For those who don't know where the component is. Without one they do nothing.
    static inline Ref<PopupSetCameraEffect> instance;
    static void DisableDepthEffect();  ///< Until it is enabled again, popups neither blur nor coarsen the scene.
    static void EnableDepthEffect();  ///< At once, if one is open.
    static void DisableAllAction();  ///< For the rest of the scene.
    static void ResetPipelineRenderScale();
    static void ResetRenderScale() { ResetPipelineRenderScale(); }
    static void SetNoEffectCameraEnable(Ref<engine::Camera> cam, bool enable);

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override;

private:
    Ref<engine::Camera> pipelineCamera;
    bool mProtectedMode = false, blurs = true, isOpen = false;
    engine::RoutineNumber later = 0;  // the step that still waits; the next call ends it
    DESCRIBE(PopupSetCameraEffect, (Component),
             (cameraEffect, tweenDepthOfField, enableCameraDelay, pipelineRenderScale, mProtectedMode, SetEffect,
              PlayDepthEffect, SetPipelineRenderScale, EnableNoEffectCamera, ToggleNoEffectCamera, SetNoEffectCamera,
              SetCullMask, EnableCM, DisableCM))
};

}  // namespace GameFlow
