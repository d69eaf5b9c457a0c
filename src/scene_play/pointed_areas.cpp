/*
 * Watches the pointer over signs and enlarges small pages. A page plays its tween forward on a
 * press, starts waiting on release or click, and plays it in reverse at the next input.
 */
#include "scene_play/pointed_areas.h"

#include "engine/names/register.h"
#include "engine/time/clock.h"
#include "input/cursor.h"
#include "input/input.h"

namespace GameFlow {

using engine::now;

// ---- signs that give way --------------------------------------------------------------------------------------------

void UIFlowTipAutoHide::OnUpdate() {
    // Looks only every tenth frame, so a visit that falls between two looks goes unnoticed.
    if (now.frame % 10 != 0) return;
    auto area = std::ranges::find_if(rs, [](auto& one) { return one && one->object().ActiveInScene(); });
    if (area == rs.end()) return;
    bool isInside = (*area)->Contains(GameInput::CursorCtrl::GetCursorPos());
    // Stores the new state and compares it with the old one, so the events are raised only on a
    // change.
    if (std::exchange(mPointIsEnter, isInside) != isInside) isInside ? OnPointEnter() : OnPointExit();
}

// ---- pages that come nearer -----------------------------------------------------------------------------------------

static constexpr double shortestLook = 0.1;  // seconds

void W22_Picklepage::OnFirstFrame() {
    tween->onReverseFinished.Add(*this, [this] { HideDone(); });
}

void W22_Picklepage::HandlePointerDown(engine::PointerEvent&) {
    if (!needHide) tween->PlayForward();
}
void W22_Picklepage::HandlePointerUp(engine::PointerEvent&) {
    if (tween->tweenFactor() != 0) WaitForInput();
}
void W22_Picklepage::OnPointerClick() {
    if (!needHide) tween->PlayForward();
    WaitForInput();
}

void W22_Picklepage::WaitForInput() {
    needHide = true;
    timeParm = now.scaled;
}

void W22_Picklepage::OnLateUpdate() {
    // Waiting from 5.0, input counts only after 5.1; otherwise the tap that enlarged the page
    // could shrink it at once.
    if (needHide && now.scaled - timeParm > shortestLook && QvTool::Input::HasInput()) Hide();
}

void W22_Picklepage::Hide() {
    tween->PlayReverse();
    needHide = false;
}

REGISTER(GameFlow::UIFlowTipAutoHide)
REGISTER(GameFlow::W22_Picklepage)

}  // namespace GameFlow
