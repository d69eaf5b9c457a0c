/*
 * The skip control runs on time that ignores the game's time scale: a press or release switches
 * flags and clears counters, and the update adds up how long the prompt has been idle and the
 * button held, until it raises the skip. The pause button moves between two parents, at once or
 * after a delay. The back hint shows one of two objects, by a flag that its instances share.
 */
#include "input/common_controls.h"

#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/time/clock.h"
#include "tool_core/extensions.h"
#include "tool_core/time/launchers.h"

namespace GameInput {

using engine::now;

void UICommonBackCtrl::OnEnable() {
    instance = *this;
    RefreshState();
}
void UICommonBackCtrl::_SetCloseType(bool isStart) {
    QvTool::QvExtension::SetActive(goStartClose, isStart);
    QvTool::QvExtension::SetActive(goB_X_Close, !isStart);
}

// ---- hold to skip ---------------------------------------------------------------------------------------------------

void UICommonSkipCtrl::OnManualActive() {
    if (!enableManualActive) return;
    if (!std::exchange(curManualActiveState, true)) eventOnManualActive.Raise();
    activeTimeParam = 0;
}
void UICommonSkipCtrl::OnManualDeactive() {
    if (!enableManualActive) return;
    curManualActiveState = isPressed = false;
    eventOnManualDeactive.Raise();
    activeTimeParam = 0;
}

void UICommonSkipCtrl::OnPressDown() {
    if (IsHidden()) return OnManualActive();
    if (isCalled) return;
    skipTimeParam = activeTimeParam = 0;  // else the prompt might go just now, and the hold with it
    isPressed = true;
}
void UICommonSkipCtrl::OnPressUp() {
    if (IsHidden() || isCalled) return;
    skipTimeParam = 0;
    isPressed = false;
    eventOnProgress.Raise(0);
}

void UICommonSkipCtrl::OnClickSkip() {
    if (isCalled) return;
    eventOnSkip.Raise();
    isCalled = true;
}

/// Whoever held it can't let go of it any more.
void UICommonSkipCtrl::OnDisable() {
    if (!std::exchange(isPressed, false)) return;
    skipTimeParam = 0;
    eventOnProgress.Raise(0);
}

void UICommonSkipCtrl::OnUpdate() {
    if (isCalled || IsHidden()) return;
    if (enableManualActive && (activeTimeParam += now.unscaledDelta) >= stayTime) OnManualDeactive();
    if (!isPressed) return;
    activeTimeParam = 0;
    // Capped, so that the last progress is that of a full hold: with pressTime 5, 4.99 s and a
    // frame of 0.02 s give 5, not 5.01.
    skipTimeParam = std::min(skipTimeParam + now.unscaledDelta, pressTime);
    eventOnProgress.Raise(engine::Fraction(skipTimeParam, pressTime));
    if (skipTimeParam < pressTime) return;
    // Before the event: if a listener switches this off, OnDisable finds nothing held and doesn't
    // set the progress back to 0.
    isPressed = false;
    OnClickSkip();
}

// ---- pause ----------------------------------------------------------------------------------------------------------

void UIGamePauseButton::Init() {
    mRectTrans = object().Get<engine::UIRect>();
    originParent = object().Parent();
    originLocalPos = mRectTrans->AnchoredPosition();
}

void UIGamePauseButton::SetForceClick(bool force) {
    auto home = force ? forceClickFollowTarget : originParent;
    // Without a parent to go to, mForceClick stays as it was, so a later call can still make the
    // move.
    if (!home || std::exchange(mForceClick, force) == force) return;
    object().SetParent(home.Get());
    if (force)
        object().SetLocalPosition({});
    else
        mRectTrans->SetAnchoredPosition(originLocalPos.xy());
}

void UIGamePauseButton::SetState(bool forceClick, float time) {
    if (!HasInstance()) return;
    // The callback reads this when it runs. After SetState(true, 3) and at once SetState(false,
    // 1), both callbacks find false, and the button stays at home.
    instance()->wanted = forceClick;
    auto set = [] {
        if (HasInstance()) instance()->SetForceClick(instance()->wanted);
    };
    if (time <= 0) return set();
    QvTool::QvExtension::LaunchForWaitGameTime(instance(), time, set);
}

REGISTER(GameInput::UICommonBackCtrl)
REGISTER(GameInput::UICommonSkipCtrl)
REGISTER(GameInput::UIGamePauseButton)

}  // namespace GameInput
