#pragma once
#include "audio/sound_requests.h"
#include "engine/ui/pointer_event.h"
#include "puzzles/framework/puzzle_step.h"
#include "tool_core/tables/global_params.h"
#include "ui/selection_feedback.h"

/// Rings that are turned until each points to its place. They stand in another panel, as its second step.
namespace Puzzle {

class SpinHandleCtrl;
class SpinHandleRound;

/// What the player takes hold of: the ring turns so that its right side points to the pointer. A control on the same
/// object shows keys and gamepad which ring is theirs; let it lead nowhere, for the same stick and arrows turn the
/// ring:
///     {"engine.Selectable": {"leavesSideways": false, "leavesUpDown": false}}
class SpinHandleItem : public Component, public engine::DragHandler, public engine::MoveHandler {
public:
    Ref<SpinHandleRound> round;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleMove(engine::PointerEvent&) override;
    void SetUpDefaults() override;
    DESCRIBE(SpinHandleItem, (Component), (round))
};

class SpinHandleRound : public Component {
public:
    int targetAngel = 0;
    Ref<SpinHandleItem> handle;
    Ref<Object> goTurnable;     ///< Shows that it can be turned, until the player has done so.
    Ref<Object> goChosen;       ///< Shows that keys and gamepad turn this one now, and how they get to another.
    float audioTimeDis = 0.1f;  ///< Real seconds between two sounds of turning, at least.
    Ref<SpinHandleCtrl> Ctrl;

    float curAngel() const { return object().LocalAngles().z; }
    bool IsReached() const { return curAngel() == Target(); }
    void SetAngel(float angle);  ///< From -180 to 180; it snaps to the next step.
    void StepOn(int steps);      ///< To the left, against the clock.
    void OnDrag(engine::Vec2 screenPosition);
    void SetToFinished();
    void ResetToBegin() { object().SetLocalAngle(startAngel); }
    void SetUpDefaults() override { handle = object().GetBelow<SpinHandleItem>(engine::Search::All); }
    void OnCreate() override { startAngel = curAngel(); }

private:
    void TurnTo(float step);
    float Target() const { return float(targetAngel < 0 ? targetAngel + 360 : targetAngel); }
    float startAngel = 0;
    double preTime = 0;  // of the last sound of turning
    DESCRIBE(SpinHandleRound, (Component), (targetAngel, handle, goTurnable, goChosen, audioTimeDis))
};

class SpinHandleCtrl : public Component, public IPuzzleStep {
public:
    std::vector<Ref<SpinHandleRound>> items;  ///< By default all below.
    float angelStep = 10;
    QvTool::ParamsSoundPlay normalSound, correctSound;
    Ref<GameInput::UISelectedItem> selectItem;  ///< A frame around the ring that a gamepad turns.
    bool IsFinished = false;
    Told onFinished;

    void SetToFinishState() override;
    void LoadGame(Told onDone, Told onFailed) override;
    void FinishStep() override;
    void Check();
    void OnArrowKeys();  ///< Left and right turn the chosen ring on, again and again while they are held.
    void PlayAudio(bool isCorrect) { (isCorrect ? correctSound : normalSound).Play(); }
    int curSelectIndex() const { return mIndex; }

    void SetUpDefaults() override { items = object().GetAllBelow<SpinHandleRound>(engine::Search::All); }
    void OnFirstFrame() override;
    void OnUpdate() override;

private:
    bool AllReached() const {
        return std::ranges::all_of(items, [](auto& ring) { return ring->IsReached(); });
    }
    void Select(int index);
    void ShowChosen();
    int mIndex = 0;  // of the ring that keys and gamepad turn
    DESCRIBE(SpinHandleCtrl, (Component), (items, angelStep, normalSound, correctSound, selectItem, PlayAudio))
};

}  // namespace Puzzle
