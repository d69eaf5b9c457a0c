#pragma once
#include "engine/maths/curve.h"
#include "engine/render/camera.h"
#include "engine/ui/hit_test.h"
#include "presentation/volume_wrappers.h"
#include "tool_core/scene/singleton.h"
#include "tool_core/tables/log_switch.h"

/// Lets the player look around a painted scene that is larger than the window. Keys, the right stick, the window's
/// edges and drags move the view; the wheel, keys, triggers and two fingers zoom it. All of them only move a follow
/// target and a wanted zoom: the camera glides after these and never shows what lies beyond the map.
/// A season opens where the player left it, a little further away, and comes nearer.
class RTS_Camera : public Singleton<RTS_Camera> {
public:
    using Vec2 = engine::Vec2;
    using Vec3 = engine::Vec3;
    enum class ArrowDir { None, Left, Right, Up, Down, LeftUp, RightUp, LeftDown, RightDown };
    BOOST_DESCRIBE_NESTED_ENUM(ArrowDir, None, Left, Right, Up, Down, LeftUp, RightUp, LeftDown, RightDown)

    static inline Ref<RTS_Camera> lastInstance;
    static inline Vec3 LastPos;        ///< After the last move; saved as the season's view.
    static inline float LastSize = 0;  ///< After the last zoom.

    // The map, and the markers that lie in two corners of the view.
    bool limitMap = true;
    Vec2 limitUpperLeft, limitLowerRight;
    Ref<Object> trsUpperLeft, trsLowerRight;

    // Sizes are half the height that is shown, in units.
    float minHeight = 10, maxHeight = 15;
    float touchMaxHeight = 13.5f;          ///< Phones don't go further away than this.
    float heightDampening = 5;             ///< How much of the way to the wanted size it makes in a second.
    float zPosMin = -20, zPosMax = -10;    ///< Its z when it is farthest and when it is nearest.
    float zoomPos = 0;                     ///< The wanted zoom: 0 nearest, 1 farthest.
    float zoomPosInputMaxAddLimit = 0.1f;  ///< No step changes it by more.
    float zoomMinSpeed = 0.1f, zoomMaxSpeed = 1, zoomAcceleration = 0.2f;
    float scrollWheelZoomingSensitivity = 1, keyboardZoomingSensitivity = 1, touchZoomingSensitivity = 0.01f;
    float zoomDelayWithMouseScroll = 0.46f, zoomDelayWithKeyBoard = 0.46f;  ///< How long a step goes on by itself.

    float moveMinSpeed = 2, moveMaxSpeed = 15, moveAcceleration = 2.5f;
    float followLerpTimeWithMouse = 0.15f, followLerpTimeWithTouch = 0.3f;  ///< Part of the way that it makes a frame.

    // In full screen, the view moves while the pointer is near the window's edge.
    bool useMousePosMove = false;
    engine::Curve mouseCurve;  ///< Speed by distance from the edge; both ends count in windows, not pixels.
    bool mousePosCheckOverUI = false;

    // The opening of the scene.
    Ref<QvTool::TweenDepthOfField> tweenTemplate;  ///< Brings the picture into focus.
    float startAddOrthographicSize = 0.6f;
    float delayFadeSize = 0.5f, sizeFadeTime = 0.3f, delayEnableRaycaster = 0.5f;
    engine::Curve sizeFadeCurve{{{0, 0}, {1, 1}}};  ///< Of the way from the one size to the other.

    bool tweenLoadIsFinish = false;  ///< It has come into focus.

    float checkFrameDis = 0.7f;  ///< How long after its last move the frame rate stays high.

    void SetPos(Vec3);  ///< Glides there; the depth stays.
    void AddPos(Vec3);
    void ForceSetPos(Vec3);                             ///< Is there at once.
    void SetCameraPos(Vec3);                            ///< The same, while the follow target stays.
    void SetViewValue(float size);                      ///< Has that size at once.
    void SetOrthographicSize(float);                    ///< The same, while the wanted zoom stays.
    void SetZoom(float size);                           ///< Comes to that size by itself.
    void InputZoom(float keys);                         ///< A step as by keys, from -1 nearer to 1 farther.
    void InputZoomStart() { playerTouchInput = true; }  ///< A second finger is down.
    void InputZoomCancel() { playerTouchInput = isZooming = false; }
    void SetCamInput(bool allowed);   ///< A game in the scene takes the player's hands off the camera.
    void SetFsmInputCtrl(bool held);  ///< A state machine moves the camera meanwhile.

    /// Moves the camera back in depth, until ReFadeZPos returns it to where its zoom wants it.
    void FadeZPos(float fadeTime, float zValue);
    void ReFadeZPos(float fadeTime);

    bool CanCtrlCam() const;  ///< Whether the player's input counts.
    bool CanCtrlMoveCam() const { return CanCtrlCam() && !isZooming; }
    bool LoadingIsFinished() const { return tweenLoadIsFinish && zoomLoadIsFinish; }
    bool IsInview(Vec3) const;
    static constexpr LogSwitch Log{"camSetLog"};
    float MaxHeight() const;
    float CurHeight() const { return Cam->size; }
    float GetZoomFactor() const { return CurHeight(); }
    float CurZPos() const;
    float GetZPos() const { return curInternalCtrlZ ? internalZPos : CurZPos(); }
    Ref<engine::Camera> Cam;

    void Init() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    void LoadCameraInfo();
    void KeepView();
    void LoadView();
    void WaitLoadingFinished();
    void ShowOpening(float part);
    void FinishOpening();
    void ConfinePointer();
    void CheckFrameRate();

    void DoCameraUpdate();
    void InputMove(Vec2 direction);
    void MoveSpeedCalc(bool isInput);
    void InputMouseToMove();
    void SetArrowDir(ArrowDir);
    void InputScrollAndKeyToZoom(float keys, float wheel);
    void MoveCamPosWithZoomAndKeepCursor(engine::Vec2 pointer, float part);
    void WatchFingers();
    void InputZoomWithTouch();
    void AddZoom(float step);

    Vec2 UnshakenPlaceOf(const Ref<Object>& marker) const;
    void LimitPosAndZoom();
    void DoPosAndZoom();

    Ref<Object> m_TmpTarget;
    std::vector<Ref<engine::Camera>> allCameras;
    Ref<engine::SceneHitTester> raycaster;
    Ref<engine::Camera> pipelineCamera;  // on the first child: what it shows stays sharp behind popups
    Ref<QvTool::TweenDepthOfField> curTween;
    float startZoom = 0;
    bool zoomLoadIsFinish = true;
    bool isLoaded = false, inputIsReady = false;

    bool canInputWithInternal = true, fsmInputCtrl = false;
    ArrowDir mArrowDir = ArrowDir::None;
    bool playerTouchInput = false, isZooming = false;
    float oldDistance = 0;                    // between two fingers, in pixels
    std::optional<engine::Vec2> fingersWere;  // apart, when the second one came down
    float curMoveSpeed = 0, curZoomSpeed = 0;
    float curZoomDelay = 0, lastAddZoom = 0;  // of the last step by wheel or keys, which goes on for that long

    bool curInternalCtrlZ = false;  // a panel holds the depth
    float internalZPos = -10;
    bool needRefreshCursorPos = false;
    Vec3 preCamPos;
    float preCamSize = 0, restTime = 0;

    DESCRIBE(RTS_Camera, (Singleton<RTS_Camera>),
             (limitMap, limitUpperLeft, limitLowerRight, trsUpperLeft, trsLowerRight, minHeight, maxHeight,
              touchMaxHeight, heightDampening, zPosMin, zPosMax, zoomPos, zoomPosInputMaxAddLimit, zoomMinSpeed,
              zoomMaxSpeed, zoomAcceleration, scrollWheelZoomingSensitivity, keyboardZoomingSensitivity,
              touchZoomingSensitivity, zoomDelayWithMouseScroll, zoomDelayWithKeyBoard, moveMinSpeed, moveMaxSpeed,
              moveAcceleration, followLerpTimeWithMouse, followLerpTimeWithTouch, useMousePosMove, mouseCurve,
              mousePosCheckOverUI, tweenTemplate, startAddOrthographicSize, delayFadeSize, sizeFadeTime,
              delayEnableRaycaster, sizeFadeCurve, checkFrameDis, SetViewValue, InputZoom, InputZoomStart,
              InputZoomCancel, SetCamInput, SetFsmInputCtrl, FadeZPos, ReFadeZPos))
};
