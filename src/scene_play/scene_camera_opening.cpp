/*
 * Restores the view saved for the season and eases the camera into it before the player may steer.
 * Init leads to LoadCameraInfo, which either keeps a prologue's view or switches the camera off,
 * waits, and lets WaitLoadingFinished run the zoom through ShowOpening to FinishOpening. startZoom
 * carries the goal through these steps, while the static LastPos and LastSize outlive a single
 * camera. Depth fades, frame rate and pointer mode run apart from that path, and OnDestroy gives
 * the last two back.
 */
#include "engine/application/application.h"
#include "engine/maths/interpolate.h"
#include "engine/object/world.h"
#include "engine/render/screen_size.h"
#include "engine/reset.h"
#include "input/gameplay_input.h"
#include "input/input_mode.h"
#include "presentation/popup_blur.h"
#include "scene_play/flow_manager.h"
#include "scene_play/game_elements.h"
#include "scene_play/scene_camera.h"
#include "tool_core/tables/global_params.h"
#include "tool_core/time/frame_rate.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/launchers.h"
#include "tool_core/tools.h"

// How a season opens, and what the camera does besides following the player: its depth, the frame rate, the pointer.

using engine::now, engine::Fraction, engine::Vec3;
using namespace QvTool::QvExtension;

// Both values are static, so without this they would carry the view from before a reset into the
// time after it.
static const bool UNNAMED = engine::AtReset([] {
    RTS_Camera::LastPos = {};
    RTS_Camera::LastSize = 0;
});

void RTS_Camera::Init() {
    lastInstance = *this;
    Cam = object().Get<engine::Camera>();
    allCameras = object().GetAllBelow<engine::Camera>(engine::Search::All);
    // The target has to exist before LoadCameraInfo runs, since LoadView reads its position.
    m_TmpTarget = engine::world.NewObject("RTS_ToTrans");
    m_TmpTarget->SetPosition(object().Position());
    curZoomSpeed = zoomMinSpeed;
    curMoveSpeed = moveMinSpeed;
    LoadCameraInfo();
}

void RTS_Camera::LoadCameraInfo() {
    auto story = FlowManager::instance();
    // A prologue leaves here, so its camera is not switched off and plays no opening zoom.
    if (story && story->IsPrelogFlow()) return KeepView();
    raycaster = object().Get<engine::SceneHitTester>();
    // The hit tester stays off through the opening. FinishOpening switches it on again after
    // delayEnableRaycaster.
    if (raycaster) raycaster->SetEnabled(false);
    if (auto& children = object().Children(); !children.empty()) pipelineCamera = children[0]->Get<engine::Camera>();
    GameFlow::PopupSetCameraEffect::SetNoEffectCameraEnable(pipelineCamera, false);
    UIGameElement::Hide();
    LoadView();
    SetEnabled(false);

    if (tweenTemplate) {
        curTween = QvTools::AddChild(Ref<Object>(object()), tweenTemplate);
        curTween->onForwardFinished.Add(*this, [this] { tweenLoadIsFinish = true; });
    }
    // Without a tween there is no end to wait for, so this half of the loading counts as finished
    // at once.
    tweenLoadIsFinish = !curTween;
    zoomLoadIsFinish = false;
    LaunchAfterWait(*this, delayFadeSize, true, [self = Ref(*this)] {
        if (self) self->WaitLoadingFinished();
    });
}

/// A prologue tells its story with the view that the scene has. A narrow window shows as much from side to side.
void RTS_Camera::KeepView() {
    Log("Prelog Flow to set Pos");
    SetCameraPos(object().Position());
    float usual = 16.0f / 9, aspect = engine::screenSize.x / engine::screenSize.y;
    // The height grows by as much as the window is narrower than 16:9. At 4:3 the factor is 1.78 /
    // 1.33, about 1.33, so a height of 6 becomes 8. A wider window keeps factor 1, and MaxHeight
    // is the limit.
    SetViewValue(std::min(CurHeight() * std::max(usual / aspect, 1.0f), MaxHeight()));
    tweenLoadIsFinish = true;
}

/// Takes the camera to where the player left it in this season.
void RTS_Camera::LoadView() {
    auto& progress = FlowData::instance();
    auto saved = progress.GetCameraPos();
    if (!Near(saved, {})) SetPos(saved);
    LastPos = {m_TmpTarget->Position().xy(), -10};
    Log.Of(object(), "LoadCamera Pos Start!({}, {}, {})", saved.x, saved.y, saved.z);
    startZoom = progress.GetCameraZoom();
    // A zoom of 0 counts as none saved, and the height that the camera has becomes the goal.
    if (startZoom == 0) startZoom = CurHeight();
    object().SetPosition(saved);
    ShowOpening(0);
}

void RTS_Camera::WaitLoadingFinished() {
    if (curTween) curTween->RePlayForward();
    StaticQvTimeCount::DoQvTimeCount(*this, sizeFadeTime, [this](float elapsed, float total) {
        ShowOpening(sizeFadeCurve.Evaluate(Fraction(elapsed, total)));
        // The step where elapsed equals total is the last one, and only it hands the camera to the
        // player.
        if (elapsed == total) FinishOpening();
    });
}

void RTS_Camera::ShowOpening(float part) {
    // With startZoom 6 and startAddOrthographicSize 2, part 0 gives 8, part 0.5 gives 7 and part 1
    // gives 6.
    SetOrthographicSize(startZoom + startAddOrthographicSize * (1 - part));
    LastSize = startZoom;  // who leaves now comes back to the same view
    object().SetPosition({object().Position().xy(), CurZPos()});
}

void RTS_Camera::FinishOpening() {
    SetZoom(CurHeight());
    SetEnabled(true);
    zoomLoadIsFinish = true;
    Log("LoadCamera Zoom: {}", startZoom);
    GameFlow::PopupSetCameraEffect::SetNoEffectCameraEnable(pipelineCamera, true);
    LaunchAfterWait(*this, delayEnableRaycaster, true, [tester = raycaster] {
        if (tester) tester->SetEnabled(true);
    });
    UIGameElement::Show();
}

/// Switched on again, it neither slides nor zooms back to where it was.
void RTS_Camera::OnEnable() {
    // isLoaded is set in the first frame. Before that, or before Init has made the target,
    // switching on changes nothing.
    if (!isLoaded || !m_TmpTarget) return;
    m_TmpTarget->SetPosition(object().Position());
    SetZoom(CurHeight());
}

void RTS_Camera::OnFirstFrame() {
    isLoaded = true;
    LaunchForWaitGameTime(*this, GlobalParams::GetFloat("flowStartDelay"), [self = Ref(*this)] {
        if (self) self->inputIsReady = true;
    });
    if (GameInput::GameInputManager::IsMobiles()) {
        // A second finger begins and ends the zoom on mobiles. Elsewhere the pointer is confined
        // instead, and again after each change of the screen, since the mode depends on full
        // screen.
        auto& secondFinger = GameInput::GamePlayInput::ActCamera()["SecondaryTouchContact"];
        secondFinger.performed.Add(*this, [this](auto&) { InputZoomStart(); });
        secondFinger.canceled.Add(*this, [this](auto&) { InputZoomCancel(); });
    } else {
        ConfinePointer();
        engine::onScreenChange.Add(*this, [this] { ConfinePointer(); });
    }
}

void RTS_Camera::ConfinePointer() {
    bool isFull = engine::application->FullScreen();
    engine::application->LockPointer(isFull ? engine::PointerLock::Confined : engine::PointerLock::Free);
    Log("Screen 设置为{} 光标状态为 {}", isFull ? "全屏" : "窗口", isFull ? "Confined" : "Free");
}

void RTS_Camera::OnDestroy() {
    if (!GameInput::GameInputManager::IsMobiles()) {
        SetArrowDir(ArrowDir::None);
        engine::application->LockPointer(engine::PointerLock::Free);
    }
    // CheckFrameRate may have entered this setting, and after this camera nothing here would leave
    // it.
    QvTool::FrameManager::ExitSetting("CameraMove");
}

/// While the view moves, the game draws as often as it can.
void RTS_Camera::CheckFrameRate() {
    auto target = m_TmpTarget->Position();
    // Compares with what the previous call stored, so it must come before the two lines that
    // overwrite it.
    bool rests = preCamSize == CurHeight() && Near(preCamPos, target);
    preCamSize = CurHeight();
    preCamPos = target;
    // Any movement starts the count again. With checkFrameDis 1 and steps of 0.4, the rest grows
    // to 0.4, 0.8 and 1.2, and the third step leaves the setting.
    restTime = rests ? restTime + now.delta : 0;
    if (!rests) return QvTool::FrameManager::EnterSetting("CameraMove");
    if (restTime > checkFrameDis) QvTool::FrameManager::ExitSetting("CameraMove");
}

void RTS_Camera::FadeZPos(float fadeTime, float zValue) {
    // Starts from the present depth, so the view does not jump. From -10 to -20, half the time
    // gives -15.
    float from = internalZPos = CurZPos();
    curInternalCtrlZ = true;
    StaticQvTimeCount::DoQvTimeCount(*this, fadeTime, [=, this](float elapsed, float total) {
        internalZPos = engine::Lerp(from, zValue, Fraction(elapsed, total));
    });
}

void RTS_Camera::ReFadeZPos(float fadeTime) {
    if (!curInternalCtrlZ) return;
    // CurZPos is asked anew at each step, so the fade ends at the depth that holds by then. The
    // flag stays up until the last step.
    StaticQvTimeCount::DoQvTimeCount(*this, fadeTime, [this, from = internalZPos](float elapsed, float total) {
        internalZPos = engine::Lerp(from, CurZPos(), Fraction(elapsed, total));
        if (elapsed == total) curInternalCtrlZ = false;
    });
}
