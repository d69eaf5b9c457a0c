#pragma once
#include "animation/tweeners.h"
#include "engine/ui/ui_rect.h"
#include "scene_play/pointer_objects.h"

/// What makes room for the player, and what comes nearer.
namespace GameFlow {

/// Notices the pointer over a sign that lies above the scene, so that the sign can give way.
class UIFlowTipAutoHide : public Component {
public:
    std::vector<Ref<engine::UIRect>> rs;  ///< The first of them that is on counts.
    Event<> onEnter, onExit;

    bool CurIsEnter() const { return mPointIsEnter; }
    void OnPointEnter() { onEnter.Raise(); }
    void OnPointExit() { onExit.Raise(); }
    void OnUpdate() override;

private:
    bool mPointIsEnter = false;
    DESCRIBE(UIFlowTipAutoHide, (Component), (rs, onEnter, onExit, OnPointEnter, OnPointExit))
};

/// A page that is too small to read: a press or tap brings it nearer, and whatever the player does next puts it back.
class W22_Picklepage : public InputBase, public engine::PointerDownHandler, public engine::PointerUpHandler {
public:
    Ref<QvTool::TweenScale> tween;

    void Hide();
    void HideDone() { needHide = false; }

    void SetUpDefaults() override { tween = object().Get<QvTool::TweenScale>(); }
    void HandlePointerDown(engine::PointerEvent&) override;
    void HandlePointerUp(engine::PointerEvent&) override;
    void OnPointerClick() override;
    void OnFirstFrame() override;
    void OnLateUpdate() override;

private:
    void WaitForInput();
    bool needHide = false;
    double timeParm = 0;  // of the last tap
    DESCRIBE(W22_Picklepage, (InputBase), (tween, Hide, HideDone))
};

}  // namespace GameFlow
