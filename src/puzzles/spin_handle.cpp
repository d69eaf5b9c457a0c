/*
 * Lets the player turn a set of rings by pointer, stick or arrow keys until each stands at its
 * target angle. Drag and stick directions are snapped by SetAngel, arrow keys go through StepOn,
 * and both end in TurnTo, which applies the angle and lets the controller check the rings.
 * LoadGame has to give the rings their Ctrl before they can be turned, and IsFinished stops the
 * turning again.
 */
#include "puzzles/spin_handle.h"

#include "engine/names/register.h"
#include "engine/ui/canvas.h"
#include "input/gameplay_input.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/ui_extensions.h"

using engine::InputAction, engine::LogInfo, engine::now, engine::Vec2;
using GameInput::GamePlayInput;

namespace Puzzle {

REGISTER(Puzzle::SpinHandleItem)
REGISTER(Puzzle::SpinHandleRound)
REGISTER(Puzzle::SpinHandleCtrl)

// ---- a ring ---------------------------------------------------------------------------------------------------------

void SpinHandleItem::SetUpDefaults() { round = object().GetAbove<SpinHandleRound>(); }
void SpinHandleItem::HandleDrag(engine::PointerEvent& event) { round->OnDrag(event.position); }
void SpinHandleItem::HandleMove(engine::PointerEvent&) {
    if (round->Ctrl) round->Ctrl->OnArrowKeys();
}

/// From -180 to 180 degrees.
static float AngleOf(Vec2 direction) { return std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float>; }

void SpinHandleRound::OnDrag(Vec2 screenPosition) {
    if (!Ctrl || Ctrl->IsFinished) return;
    SetAngel(AngleOf((engine::Canvas::ToScene(object(), screenPosition) - object().Position()).xy()));
}

/// Above 0 to the nearest step, below it to the next one towards 0.
static float Snapped(float angle, float step) {
    // Both ends of the range meet at 180, so beyond 175 either sign gives 180. With a step of 10,
    // 47 becomes 50, while -47 becomes -40 and is returned as 320, in the same 0 to 360 range as
    // Target().
    if (std::abs(angle) > 175) return 180;
    float steps = std::trunc(angle / step);
    if (angle - steps * step > step / 2) steps++;
    return steps < 0 ? steps * step + 360 : steps * step;
}

void SpinHandleRound::SetAngel(float angle) { TurnTo(Snapped(angle, Ctrl->angelStep)); }

void SpinHandleRound::StepOn(int steps) {
    // Rounding first brings a ring that stands between two steps onto one. With a step of 10, 350
    // plus one step wraps to 0, and 0 minus one step wraps to 350.
    float step = Ctrl->angelStep, to = (std::round(curAngel() / step) + float(steps)) * step;
    TurnTo(to < 0 ? to + 360 : to >= 360 ? to - 360 : to);
}

void SpinHandleRound::TurnTo(float to) {
    // A drag gives the same snapped angle many times over; leaving here keeps sounds and Check()
    // to real changes.
    if (std::abs(curAngel() - to) <= 0.1f) return;
    LogSwitch("RulePlaceSpinLog")("动 - {}->{}", curAngel(), to);
    object().SetLocalAngle(to);
    QvTool::QvExtension::Show(goTurnable, false);
    // The comparison is exact, so targetAngel has to be an angle that the steps can land on.
    if (IsReached()) {
        Ctrl->Check();
        Ctrl->PlayAudio(true);
    } else if (now.unscaled > preTime + audioTimeDis) {
        Ctrl->PlayAudio(false);
        preTime = now.unscaled;
    }
}

void SpinHandleRound::SetToFinished() {
    // Sets the angle without TurnTo(), so there is no sound and no Check().
    object().SetLocalAngle(Target());
    QvTool::QvExtension::Show(goTurnable, false);
}

// ---- all of them ----------------------------------------------------------------------------------------------------

void SpinHandleCtrl::SetToFinishState() {
    IsFinished = true;
    for (auto& ring : items) ring->SetToFinished();
    ShowChosen();
}

/// Rings cannot fail. Those that are all right already were won before: they begin anew.
void SpinHandleCtrl::LoadGame(Told onDone, Told) {
    if (AllReached())
        for (auto& ring : items) ring->ResetToBegin();
    IsFinished = false;
    onFinished = std::move(onDone);
    for (auto& ring : items) {
        ring->Ctrl = *this;
        QvTool::QvExtension::Show(ring->goTurnable, true);
    }
    Select(0);
}

void SpinHandleCtrl::FinishStep() {
    IsFinished = true;
    ShowChosen();
    LogSwitch("RulePlaceSpinLog")("Finished");
    // Calls a copy, so that onFinished can be replaced while the callback is still running.
    if (auto tell = onFinished) tell();
}

void SpinHandleCtrl::Check() {
    if (AllReached()) FinishStep();
}

// ---- keys and gamepad -----------------------------------------------------------------------------------------------

void SpinHandleCtrl::OnFirstFrame() {
    GamePlayInput::ActPuzzle()["SelectDir_Axis"].performed.Add(*this, [this](const InputAction& action) {
        if (!IsFinished) Select(mIndex + (action.Axis() > 0 ? 1 : -1));
    });
}

void SpinHandleCtrl::Select(int index) {
    int count = int(items.size());
    // Wraps at both ends: with 3 rings, -1 gives 2 and 3 gives 0. At least one ring is needed,
    // since count is the divisor.
    mIndex = (index + count) % count;
    auto& ring = items[std::size_t(mIndex)];
    QvTool::QvExtension::SetToSelection(ring->handle);
    if (selectItem) selectItem->SetToTarget(ring);
    ShowChosen();
}

void SpinHandleCtrl::ShowChosen() {
    for (auto& ring : items)
        QvTool::QvExtension::Show(ring->goChosen, !IsFinished && ring == items[std::size_t(mIndex)]);
}

static bool IsByKeys(const InputAction& turn) { return turn.ActiveDevice() == &engine::devices.keyboard; }

void SpinHandleCtrl::OnUpdate() {
    auto& ring = *items.at(std::size_t(mIndex));
    auto& turn = GamePlayInput::ActPuzzle()["RotateStick"];
    // Arrow keys come through the same action but turn by steps in OnArrowKeys(), so they are kept
    // out here. SetAngel() reads Ctrl, hence the test for it.
    if (!IsFinished && ring.Ctrl && !IsByKeys(turn) && Length(turn.Value()) > 0.9f)
        ring.SetAngel(AngleOf(turn.Value()));
}

/// Other keys that push a control to the side lead to another ring.
void SpinHandleCtrl::OnArrowKeys() {
    auto& turn = GamePlayInput::ActPuzzle()["RotateStick"];
    float push = IsByKeys(turn) ? turn.Value().x : 0;
    if (!IsFinished && push != 0) items.at(std::size_t(mIndex))->StepOn(push < 0 ? 1 : -1);
}

}  // namespace Puzzle
