/*
 * Filters contacts and raises an event for those that match: OnContact goes by kind and moment,
 * then Check by tag or layer.
 */
#include "presentation/contact_events.h"

#include "engine/names/register.h"

namespace QvTool {

void OnColliderEventBase::OnContact(Moment moment, bool isTrigger, Ref<Object> other) {
    // Compared by number, so Moment and TriggerType must keep the same order.
    if (isTrigger == WantsTriggers() && int(moment) == int(triggerType)) Check(other);
}
void OnColliderEventBase::Check(Ref<Object> go) {
    // Set before the test, which reads it; a contact that fails is noted too.
    lastHit = go;
    condition == ConditionType::Layer ? OnCollisionWithLayer() : OnCollitionWithTag();
}
void OnColliderEventBase::OnCollitionWithTag() {
    if (lastHit && lastHit->tag == targetTag) onEvent.Raise();
}
void OnColliderEventBase::OnCollisionWithLayer() {
    if (lastHit && targetLayer.Contains(lastHit->layer)) onEvent.Raise();
}

REGISTER(QvTool::OnCollision2DEvent)
REGISTER(QvTool::OnTrigger2DEvent)
REGISTER(QvTool::OnCollisionEvent)
REGISTER(QvTool::OnTriggerEvent)

}  // namespace QvTool
