#pragma once
#include "engine/ui/ui_rect.h"
#include "tool_core/scene/singleton.h"

// Three small controls that many screens share.
namespace GameInput {

/// The hint which button of a gamepad closes the panel.
class UICommonBackCtrl : public Component {
public:
    Ref<Object> goStartClose, goB_X_Close;  ///< Both are needed.
    static inline Ref<UICommonBackCtrl> instance;
    static inline bool isStartClose = true;

    void OnEnable() override;
    void RefreshState() { _SetCloseType(isStartClose); }
    void _SetCloseType(bool isStart);
    DESCRIBE(UICommonBackCtrl, (Component), (goStartClose, goB_X_Close, RefreshState))
};

/// Holding a button skips a film. The first press only shows what to do, unless that is always to be seen. It counts
/// while the game stands still, too, and skips once each time it is switched on. Wire a key or a button to it:
///     {"GameInput.OnClickSkip": {"onPressDown": [{"on": "Skip", "call": "OnPressDown"}],
///                                "onPressUp": [{"on": "Skip", "call": "OnPressUp"}]}}
class UICommonSkipCtrl : public Component {
public:
    float pressTime = 5;                                 ///< Seconds.
    bool enableManualActive = true;                      ///< The first press only shows the prompt...
    float stayTime = 4;                                  ///< ...which goes after so long without a press.
    Event<> eventOnManualActive, eventOnManualDeactive;  ///< The prompt comes; it goes.
    Event<float> eventOnProgress;                        ///< From 0 to 1.
    Event<> eventOnSkip;

    void OnPressDown();
    void OnPressUp();
    void OnManualActive();
    void OnManualDeactive();
    void OnClickSkip();  ///< At once.

    void OnEnable() override { isCalled = false; }
    void OnDisable() override;
    void OnUpdate() override;

private:
    bool IsHidden() const { return enableManualActive && !curManualActiveState; }
    float activeTimeParam = 0, skipTimeParam = 0;
    bool curManualActiveState = false, isPressed = false, isCalled = false;
    DESCRIBE(UICommonSkipCtrl, (Component),
             (pressTime, enableManualActive, stayTime, eventOnManualActive, eventOnManualDeactive, eventOnProgress,
              eventOnSkip, curManualActiveState, isCalled, OnPressDown, OnPressUp, OnManualActive, OnManualDeactive,
              OnClickSkip))
};

/// The button that pauses a season. While a game in the scene hides the status display that it belongs to, it follows
/// something else.
class UIGamePauseButton : public Singleton<UIGamePauseButton> {
public:
    Ref<Object> forceClickFollowTarget;

    static void SetState(bool forceClick, float time);  ///< After so many seconds of the game.
    bool isForceClick() const { return mForceClick; }
    void SetForceClick(bool);
    void Init() override;

private:
    Ref<Object> originParent;
    engine::Vec3 originLocalPos;
    Ref<engine::UIRect> mRectTrans;
    bool mForceClick = false;
    bool wanted = false;  // by the last SetState, which an earlier one that still waits doesn't undo
    DESCRIBE(UIGamePauseButton, (Singleton<UIGamePauseButton>), (forceClickFollowTarget, SetState))
};

}  // namespace GameInput
