/*
 * Counts a delay frame by frame, tells the action once when it is over, and shapes progress with a
 * curve.
 */
#include "fsm_actions/timed_actions.h"

namespace QvTool::Actions {

bool FadeToBase::UpdateTime() {
    // With a delay of 0.05 and frames of 0.02, three frames wait and the fourth begins.
    if (curDelay < delay) {
        curDelay += Delta(realTime);
        return false;
    }
    if (!std::exchange(delayIsDone, true)) OnDelayDone();
    curTime += Delta(realTime);
    return true;
}

float FadeToBase::Sample(float factor) const {
    factor = std::clamp(factor, 0.0f, 1.0f);
    auto* curve = QvCurvesObj::GetAnimationCurve(curveType);
    return curve ? curve->Evaluate(factor) : factor;
}

void DelayBase::Update() {
    if (curDelay < delay) {
        curDelay += Delta(realTime);
        return;
    }
    if (!std::exchange(delayIsDone, true)) OnDelayDone();
    OnUpdateAction();
}

}  // namespace QvTool::Actions
