/*
 * Turns player input into a follow target and a wanted zoom, and lets the camera glide after both.
 * Each late update takes input if it is allowed, then limits target and zoom to the map, and only
 * then moves and resizes the camera. Scripted moves that set the target or the zoom pass through
 * the same limits, while the setters at the end write to the camera directly. Whatever moves or
 * resizes it also asks for a cursor refresh, which the update does once at its end.
 */
#include "scene_play/scene_camera.h"

#include "engine/application/application.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "engine/time/clock.h"
#include "engine/ui/pointers.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "input/hand.h"
#include "input/input.h"
#include "input/input_manager.h"
#include "input/input_mode.h"
#include "scene_play/held_item.h"
#include "scene_play/over_ui.h"
#include "tool_core/tables/global_params.h"
#include "ui/popup_windows.h"

// How the player moves and zooms the view. Its opening is in scene_camera_opening.cpp.

using engine::now, engine::Lerp, engine::InverseLerp, engine::Vec2, engine::Vec3;
using GameInput::GameInputManager, GameInput::GamePlayInput;

REGISTER(RTS_Camera)

void RTS_Camera::OnLateUpdate() {
    WatchFingers();
    if (!CanCtrlCam())
        SetArrowDir(ArrowDir::None);
    else if (inputIsReady)
        DoCameraUpdate();
    // Runs without player control too, so that a view led by a state machine also stays on the
    // map. It has to come before the glide, which takes its goal from the limited values.
    LimitPosAndZoom();
    DoPosAndZoom();
    if (std::exchange(needRefreshCursorPos, false)) QvTool::CursorManager::RefreshEvent();
    CheckFrameRate();
}

bool RTS_Camera::CanCtrlCam() const {
    // The two holds are independent: releasing one gives no control while the other still stands.
    return canInputWithInternal && !fsmInputCtrl && GamePlayInput::Controls() && GamePlayInput::ActCamera().Enabled();
}

// ---- input ----------------------------------------------------------------------------------------------------------

/// Not while one of them carries something: then the other one only rests.
static bool FingersPinch() {
    auto& fingers = engine::devices.touchscreen.touches;
    return fingers[0].IsDown() && fingers[1].IsDown() && !GameInput::Hand::IsPressed();
}

void RTS_Camera::DoCameraUpdate() {
    if (GameInputManager::IsTouch()) {
        if (playerTouchInput && FingersPinch()) return InputZoomWithTouch();
        // Ends the pinch, so the next one starts from its own finger distance and not from the old
        // one.
        isZooming = false;
        return;
    }
    auto& actions = GamePlayInput::ActCamera();
    bool isInside = engine::application->SafeArea().Contains(InputManager::mousePosition().xy());
    float wheel = isInside ? actions["ZoomScroll"].Value().y : 0, zoom = actions["Zoom"].Axis();
    Vec2 way = actions["Move"].Value();
    // These thresholds only decide about Hand::Keep; smaller values still move and zoom the view
    // below.
    bool isMeant = wheel != 0 || std::abs(zoom) > 0.5f || Length(way) > 0.5f;  // a worn stick never rests
    if (isMeant) GameInput::Hand::Keep();
    InputMove(way);
    if (useMousePosMove && !mouseCurve.Keys().empty()) InputMouseToMove();
    // Called without input as well, because it also runs down the delay of the last step.
    InputScrollAndKeyToZoom(zoom, wheel);
}

void RTS_Camera::InputMove(Vec2 direction) {
    bool moves = !Near(direction, {});
    MoveSpeedCalc(moves);
    if (moves) AddPos(direction * (curMoveSpeed * now.delta));
}

// With the defaults, going from the minimum to full speed takes (15 - 2) / 2.5 = 5.2 seconds, and
// falling back takes as long. A short pause therefore costs only a little speed.
void RTS_Camera::MoveSpeedCalc(bool isInput) {
    float change = moveAcceleration * now.delta;
    if (isInput)
        curMoveSpeed = std::min(moveMaxSpeed, curMoveSpeed + change);
    else if (curMoveSpeed > moveMinSpeed)
        curMoveSpeed -= change;
}

void RTS_Camera::InputMouseToMove() {
    if (!GameInputManager::IsKeyMouse() || !engine::application->FullScreen() || QvTool::Input::anyKey()) return;
    if (QvTool::UIPopupWindowCtrl::HasWindow()) return SetArrowDir(ArrowDir::None);
    if (HeldItem() || (mousePosCheckOverUI && GameFlow::RTS_IsOverUI::IsOverUI())) return;

    // Rows go from bottom to top and columns from left to right. Sides run from -1 to 1, so x = 1
    // and y = -1 pick directions[0][2], RightDown.
    static constexpr ArrowDir directions[3][3] = {{ArrowDir::LeftDown, ArrowDir::Down, ArrowDir::RightDown},
                                                  {ArrowDir::Left, ArrowDir::None, ArrowDir::Right},
                                                  {ArrowDir::LeftUp, ArrowDir::Up, ArrowDir::RightUp}};
    Vec2 at = QvTool::Input::mousePosition() / engine::screenSize;
    float band = mouseCurve.Length();
    bool isInside = std::clamp(at.x, 0.0f, 1.0f) == at.x && std::clamp(at.y, 0.0f, 1.0f) == at.y;
    // With a band of 0.05, a pointer at x = 0.03 gives -1 and one at 0.98 gives 1; the curve is
    // then read at 0.03 and 0.02, the distance to the nearer edge. Outside the window both sides
    // are 0, so nothing moves.
    auto side = [&](float part) { return !isInside ? 0 : part <= band ? -1 : part >= 1 - band ? 1 : 0; };
    int x = side(at.x), y = side(at.y);
    auto speed = [&](int towards, float part) { return towards * mouseCurve.Evaluate(std::min(part, 1 - part)); };
    AddPos(Vec2{speed(x, at.x), speed(y, at.y)} * now.delta);
    SetArrowDir(directions[y + 1][x + 1]);
}

void RTS_Camera::SetArrowDir(ArrowDir direction) {
    if (std::exchange(mArrowDir, direction) == direction) return;
    if (direction == ArrowDir::None) return GameInput::CursorCtrl::ShowHand();
    // The enumerator's name serves as the name of the cursor state, so renaming one changes which
    // state is asked for.
    if (auto cursor = QvTool::CursorManager::instance()) cursor->SetState(engine::EnumName(direction));
}

/// How much nearer to the pointer a notch of the wheel brings the view, or two fingers in a sixtieth of a second.
static constexpr float partOfTheWay = 0.08f;

/// A step goes on by itself for a while, and steps become faster as long as they follow one another.
void RTS_Camera::InputScrollAndKeyToZoom(float keys, float wheel) {
    if (wheel != 0) {
        curZoomDelay = zoomDelayWithMouseScroll;
        // A positive wheel lowers zoomPos, which means nearer. If keys come in the same frame,
        // they overwrite this step.
        lastAddZoom = (wheel > 0 ? -curZoomSpeed : curZoomSpeed) * scrollWheelZoomingSensitivity;
    }
    if (keys != 0) {
        curZoomDelay = zoomDelayWithKeyBoard;
        lastAddZoom = curZoomSpeed * keys * keyboardZoomingSensitivity;
    }
    // Without input the last step repeats at its old rate until the delay is over, and only then
    // does the speed start again from the minimum. A second notch 0.4 seconds after the first thus
    // begins at about 0.1 + 0.2 * 0.4 = 0.18.
    if (wheel == 0 && keys == 0) {
        if (curZoomDelay <= 0) {
            curZoomSpeed = zoomMinSpeed;
            return;
        }
        curZoomDelay -= now.delta;
    }
    if (curZoomSpeed < zoomMaxSpeed) curZoomSpeed += zoomAcceleration * now.delta;
    AddZoom(lastAddZoom * now.delta);
    if (wheel > 0) MoveCamPosWithZoomAndKeepCursor(InputManager::mousePosition().xy(), partOfTheWay);
}

void RTS_Camera::InputZoom(float keys) { InputScrollAndKeyToZoom(keys, 0); }

/// What the player zooms in on comes towards the middle.
void RTS_Camera::MoveCamPosWithZoomAndKeepCursor(Vec2 pointer, float part) {
    // At the nearest zoom there is nothing left to approach, and further notches would only push
    // the view sideways.
    if (zoomPos <= 0) return;
    auto way = (Cam->ToScene(pointer) - m_TmpTarget->Position()).xy();
    // Measured with the fixed part for wheel and fingers alike: a pointer within 0.01 / 0.08 =
    // 0.125 units of the target moves nothing.
    if (Length(way) * partOfTheWay > 0.01f) AddPos(way * part);
}

/// Two fingers of which one moves look around and tap nothing, even while the view is held.
void RTS_Camera::WatchFingers() {
    auto& fingers = engine::devices.touchscreen.touches;
    if (!FingersPinch()) return fingersWere.reset();
    auto apart = fingers[1].position.value - fingers[0].position.value;
    // The starting gap is kept for the whole pinch, so slow movement adds up. Fingers that move in
    // parallel leave the gap as it was.
    if (!fingersWere) fingersWere = apart;
    if (Distance(apart, *fingersWere) > engine::DragThreshold(1))
        engine::PressesBecome(&engine::PointerEvent::looks);
}

void RTS_Camera::InputZoomWithTouch() {
    auto& actions = GamePlayInput::ActCamera();
    Vec2 first = actions["PrimaryFingerPosition"].Value(), second = actions["SecondaryFingerPosition"].Value();
    float distance = Distance(first, second);
    // Positive when the fingers close, which zooms out. Spreading from 300 to 360 pixels gives
    // -60, and with the default sensitivity a step of -60 / 60 * 0.01 = -0.01.
    float pinch = std::exchange(oldDistance, distance) - distance;
    // The first frame of a pinch only records the distance, as there is no earlier one to compare
    // with.
    if (!std::exchange(isZooming, true) || pinch == 0) return;
    AddZoom(pinch / 60 * touchZoomingSensitivity);
    if (pinch < 0)
        MoveCamPosWithZoomAndKeepCursor((first + second) * 0.5f, 1 - std::pow(1 - partOfTheWay, now.delta * 60));
}

void RTS_Camera::AddZoom(float step) { zoomPos += std::clamp(step, -zoomPosInputMaxAddLimit, zoomPosInputMaxAddLimit); }

static void LogChange(const char* what, bool isOn) {
    RTS_Camera::Log("Cam - Set {} :{}", what, isOn ? "True" : "False");
}

void RTS_Camera::SetCamInput(bool allowed) {
    if (std::exchange(canInputWithInternal, allowed) != allowed) LogChange("canInputWithInternal", allowed);
}

void RTS_Camera::SetFsmInputCtrl(bool held) {
    if (std::exchange(fsmInputCtrl, held) != held) LogChange("FSM Input Ctrl", held);
}

// ---- the follow target and the camera behind it ---------------------------------------------------------------------

void RTS_Camera::SetPos(Vec3 to) { m_TmpTarget->SetPosition({to.x, to.y, object().Position().z}); }
void RTS_Camera::AddPos(Vec3 way) { m_TmpTarget->SetPosition(m_TmpTarget->Position() + way.xy()); }
void RTS_Camera::ForceSetPos(Vec3 to) {
    m_TmpTarget->SetPosition(to);
    SetCameraPos(to);
}

static Vec2 PlaceOf(const Ref<Object>& marker) { return marker ? marker->Position().xy() : Vec2(); }

// Tests the view as it is now, not where the target leads. Points on the border are outside, and
// without markers both corners are the origin, so nothing is in view.
bool RTS_Camera::IsInview(Vec3 point) const {
    auto upperLeft = PlaceOf(trsUpperLeft), lowerRight = PlaceOf(trsLowerRight);
    return point.x > upperLeft.x && point.x < lowerRight.x && point.y > lowerRight.y && point.y < upperLeft.y;
}

/// The markers' canvas goes along when the view shakes; the camera itself stays.
Vec2 RTS_Camera::UnshakenPlaceOf(const Ref<Object>& marker) const {
    auto canvas = marker ? marker->GetAbove<engine::Canvas>() : nullptr;
    if (!canvas || !Cam || !Cam->viewFrom) return PlaceOf(marker);
    return PlaceOf(marker) - canvas->Root().object().Position().xy() + object().Position().xy();
}

/// The view, as it will be around the target, stays on the map. One that is larger than the map covers all of it.
void RTS_Camera::LimitPosAndZoom() {
    if (!limitMap) return;
    Vec2 to = m_TmpTarget->Position().xy(), ahead = to - object().Position().xy();
    // How far it would have to go until its corner lies on that of the map.
    Vec2 upperLeft = limitUpperLeft - UnshakenPlaceOf(trsUpperLeft) - ahead;
    Vec2 lowerRight = limitLowerRight - UnshakenPlaceOf(trsLowerRight) - ahead;
    // The view is wider than the map, so the wanted zoom comes nearer, by its whole range in a
    // second.
    if (upperLeft.x > lowerRight.x) {
        engine::LogInfo("摄像机宽度达到最大");
        zoomPos -= now.delta;
    }
    // Zero while the view lies inside, else the shorter way back. If the map ends at x = -30 and
    // 30 and the view would span -35 to -15, the gaps are 5 and 45 and the target moves by 5. The
    // gaps in y come in reverse order, hence min and max: std::clamp needs its lower bound first.
    auto step = [](float one, float other) { return std::clamp(0.0f, std::min(one, other), std::max(one, other)); };
    to += {step(upperLeft.x, lowerRight.x), step(upperLeft.y, lowerRight.y)};
    zoomPos = std::clamp(zoomPos, 0.0f, 1.0f);
    m_TmpTarget->SetPosition(to);
}

void RTS_Camera::DoPosAndZoom() {
    // At 60 frames a second and a dampening of 5, each frame makes 1/12 of the remaining way.
    float size = Lerp(minHeight, MaxHeight(), zoomPos), next = Lerp(CurHeight(), size, now.delta * heightDampening);
    if (next != CurHeight()) SetOrthographicSize(next);  // the last steps are too small to count

    // Read after the size has changed, because the depth follows the size that is shown.
    Vec3 from = object().Position(), to{m_TmpTarget->Position().xy(), GetZPos()};
    m_TmpTarget->SetPosition(to);
    // Once at rest, LastPos stays and no cursor refresh is asked for.
    if (Distance(from, to) < 0.0001f) return;
    float part = GameInputManager::IsMobiles() ? followLerpTimeWithTouch : followLerpTimeWithMouse;
    SetCameraPos({Lerp(from.xy(), to.xy(), part), to.z});
}

float RTS_Camera::MaxHeight() const {
    return GameInputManager::IsMobiles() ? std::min(maxHeight, touchMaxHeight) : maxHeight;
}

// The result depends on the platform's limit: with the defaults, size 12.5 is zoom 0.5, but about
// 0.71 on mobiles.
void RTS_Camera::SetZoom(float size) { zoomPos = InverseLerp(minHeight, MaxHeight(), size); }

float RTS_Camera::CurZPos() const { return Lerp(zPosMax, zPosMin, InverseLerp(minHeight, MaxHeight(), CurHeight())); }

void RTS_Camera::SetViewValue(float size) {
    SetOrthographicSize(size);
    // Without this the next update would glide back to the old wanted zoom.
    SetZoom(size);
}

void RTS_Camera::SetOrthographicSize(float size) {
    for (auto& camera : allCameras)
        if (camera) camera->size = size;
    LastSize = size;
    needRefreshCursorPos = true;
}

void RTS_Camera::SetCameraPos(Vec3 to) {
    object().SetPosition(to);
    LastPos = to;
    needRefreshCursorPos = true;
}
