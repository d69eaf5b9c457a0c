/*
 * Delays an event after its component is switched on, and adds up frame time until a subclass ends
 * its object.
 */
#include "ui/life_events.h"

#include "engine/names/register.h"
#include "engine/object/world.h"
#include "tool_core/time/game_clock.h"
#include "tool_core/time/launchers.h"

namespace QvTool {

void OnEnableEvent::OnEnable() {
    if (delay <= 0) return onEnable.Raise();
    // `whole` keeps the delay as it was at the start, so changing `delay` later doesn't move the
    // moment of the event.
    QvExtension::LaunchForGameTime(*this, delay, [self = Ref(*this), whole = delay](float passed) {
        if (!self) return;
        self->curDelay = passed;
        if (passed == whole && self->IsOn()) self->onEnable.Raise();
    });
}

void OnEnableEvent_RandomDelay::OnEnable() {
    QvExtension::LaunchForWaitGameTime(*this, delay.GetValue(), [self = Ref(*this)] {
        if (self) self->onEnable.Raise();
    });
}

void CountTime::OnUpdate() {
    timeParam += ignoreTimeScale ? QvTime::deltaTime() : engine::now.delta;
    // Called again in every later frame unless TimeIsUp switches the counter off.
    if (activeTime <= timeParam) TimeIsUp();
}
void DestroyCountTime::TimeIsUp() {
    // Off first, so that no further update calls TimeIsUp again.
    SetEnabled(false);
    engine::world.DestroyAfter(object(), 0);
}

REGISTER(QvTool::OnAwakeEvent)
REGISTER(QvTool::OnEnableEvent)
REGISTER(QvTool::OnEnableEvent_RandomDelay)
REGISTER(QvTool::OnDisableEvent)
REGISTER(QvTool::OnDestroyEvent)
REGISTER(QvTool::CallEventMono)
REGISTER(QvTool::DeactiveCountTime)
REGISTER(QvTool::DestroyCountTime)
REGISTER(QvTool::FollowActive)
ALIAS(FollowActive, "goFollower", follower)
ALIAS(FollowActive, "goTarget", target)
REGISTER(QvTool::BehaviourReference)

}  // namespace QvTool
