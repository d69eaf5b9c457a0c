/*
 * Runs a row of timed acts in either direction, one at a time. Play and Reset set the direction
 * and enter an act, OnUpdate feeds it the clock and lets the kind apply its Factor, and
 * SetCurActIndex moves on until the index leaves the row and becomes -1. Then Finish raises the
 * event of that direction and, unless the style is Once, starts over or turns back.
 */
#include "animation/tween_acts.h"

#include "engine/data/log.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "tool_core/extensions.h"

namespace QvTool {

using engine::now;

// ---- one act --------------------------------------------------------------------------------------------------------

void TweenActParamBase::OnStart(double curTime, TweenDirection dir) {
    StartTime = curTime;
    Direction = dir;
    Factor = 0;
    needReverse = false;
}

void TweenActParamBase::OnUpdate(double curTime) {
    // Moves the start so that the elapsed time matches the turned Factor. With start 10, duration
    // 4 and a turn at 11, start becomes 22 - 10 - 4 = 8, and (11 - 8) / 4 = 0.75 replaces 0.25.
    if (std::exchange(needReverse, false)) StartTime = 2 * curTime - StartTime - duration;
    Factor = duration > 0 ? float((curTime - StartTime) / duration) : 1;
}

void TweenActParamBase::SetDir(TweenDirection dir) {
    if (dir == Direction) return;
    Direction = dir;
    Factor = 1 - Factor;
    needReverse = !needReverse;  // a second turn in one frame takes back the first
}

// ---- all acts -------------------------------------------------------------------------------------------------------

double TweenActsBase::CurTime() const { return isIgnoreTime ? now.real : now.scaled; }

float TweenActsBase::Sum(int acts) {
    float sum = 0;
    for (int i = 0; i < acts; i++) sum += Act(i).duration;
    return sum;
}

void TweenActsBase::SetCurActIndex(int index) {
    current = index >= 0 && index < Count() ? index : -1;
    if (current < 0) return;
    Act(current).OnStart(CurTime(), direction);
    OnTweenActEnter();
}

void TweenActsBase::EnterFirst() { SetCurActIndex(IsForward() ? 0 : Count() - 1); }

void TweenActsBase::Play(bool forward) {
    auto wanted = forward ? TweenDirection::Forward : TweenDirection::Reverse;
    bool turns = std::exchange(direction, wanted) != wanted;
    if (turns && mStarted && current >= 0) {
        Act(current).SetDir(wanted);
        OnTweenActEnter();
    }
    // An act entered by a reset, or left by OnDisable, stays current; the first of this direction
    // begins only if there is none.
    if (std::exchange(mStarted, true) || current >= 0) return;
    if (Count() > 0) return EnterFirst();
    engine::LogInfo("Tween Act is Empty!!", object());
    mStarted = false;
    SetEnabled(false);
}

void TweenActsBase::RePlayForward() {
    ResetToStart();
    Play(true);
}

void TweenActsBase::RePlayReverse() {
    ResetToEnd();
    Play(false);
}

void TweenActsBase::Reset(TweenDirection dir) {
    mStarted = false;
    if (Count() == 0) return;
    direction = dir;
    EnterFirst();
    OnTweenActUpdate();
}

void TweenActsBase::OnUpdate() {
    if (mStarted && current >= 0) {
        Act(current).OnUpdate(CurTime());
        OnTweenActUpdate();
        if (Act(current).IsFinished()) SetCurActIndex(current + (IsForward() ? 1 : -1));
    }
    if (mStarted && current < 0) Finish();
}

void TweenActsBase::Finish() {
    if (style == QvTweenStyle::Once) mStarted = false;  // before the listeners: they may play it again
    Ref self(this);
    (IsForward() ? onForwardFinish : onReverseFinish).Raise();
    // A listener may have destroyed this component, stopped it or entered an act; then nothing is
    // left to continue.
    if (!self || !mStarted || current >= 0) return;
    if (style == QvTweenStyle::PingPong) {
        // Play only flips the direction here, because mStarted is set and no act is current. Three
        // acts thus run 0, 1, 2, 2, 1, 0.
        Play(!IsForward());
        EnterFirst();
    } else {
        IsForward() ? RePlayForward() : RePlayReverse();
    }
}

// ---- kinds ----------------------------------------------------------------------------------------------------------

void TweenActsActiveGameObject::OnTweenActEnter() { QvExtension::ShowInstead(mShowGo, CurAct().target); }

void TweenActsMovePosition::OnTweenActEnter() {
    int index = CurActIndex();
    auto before = index > 0 ? actParams[std::size_t(index) - 1].target : startPos;
    // A turn swaps both ends while Factor becomes 1 - Factor, so the object stays where it is: a
    // quarter of the way from A to B is three quarters from B to A.
    fromPos = IsForward() ? before : CurAct().target;
    toPos = IsForward() ? CurAct().target : before;
}

void TweenActsMovePosition::OnTweenActUpdate() {
    if (moveParent) moveParent->SetPosition(engine::Lerp(fromPos, toPos, CurAct().Factor));
}

REGISTER(QvTool::TweenActsActiveGameObject)
REGISTER(QvTool::TweenActsMovePosition)
REGISTER(QvTool::TweenActsSpriteRendererSetSprite)

}  // namespace QvTool
