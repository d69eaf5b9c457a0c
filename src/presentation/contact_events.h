#pragma once
#include "engine/object/layer_mask.h"
#include "engine/physics/contacts.h"

namespace QvTool {

/// Does something when a thing of a certain tag or layer comes, as long as it is there, or when it goes. The scene's
/// contact steps must be on.
class OnColliderEventBase : public engine::ContactListener {
public:
    enum class ConditionType { Tag, Layer };
    BOOST_DESCRIBE_NESTED_ENUM(ConditionType, Tag, Layer)
    enum class TriggerType { Enter, Stay, Exit };
    BOOST_DESCRIBE_NESTED_ENUM(TriggerType, Enter, Stay, Exit)

    ConditionType condition = ConditionType::Tag;
    TriggerType triggerType = TriggerType::Enter;
    std::string targetTag;
    engine::LayerMask targetLayer;
    Event<> onEvent;
    Ref<Object> lastHit;

    void Check(Ref<Object> go);
    virtual void OnCollitionWithTag();
    virtual void OnCollisionWithLayer();
    void OnContact(Moment, bool isTrigger, Ref<Object> other) override;

protected:
    virtual bool WantsTriggers() const = 0;
    DESCRIBE(OnColliderEventBase, (engine::ContactListener),
             (condition, triggerType, targetTag, targetLayer, onEvent, lastHit))
};

/// Of solid things.
class OnCollision2DEvent : public OnColliderEventBase {
    bool WantsTriggers() const override { return false; }
    DESCRIBE(OnCollision2DEvent, (OnColliderEventBase), ())
};

/// Of things that pass through each other: one of the two colliders is a trigger.
class OnTrigger2DEvent : public OnColliderEventBase {
    bool WantsTriggers() const override { return true; }
    DESCRIBE(OnTrigger2DEvent, (OnColliderEventBase), ())
};

// For bodies with depth. Here all of them are flat, so that these hear the same.
class OnCollisionEvent : public OnCollision2DEvent {
    DESCRIBE(OnCollisionEvent, (OnCollision2DEvent), ())
};
class OnTriggerEvent : public OnTrigger2DEvent {
    DESCRIBE(OnTriggerEvent, (OnTrigger2DEvent), ())
};

}  // namespace QvTool
