#pragma once
#include "engine/physics/collider.h"

namespace engine {

/// When bodies move and colliders meet. A game or scene that wants it sets it, and puts the old value back when it
/// ends.
enum class PhysicsSteps { Fixed, EachFrame, ByScript };
BOOST_DESCRIBE_ENUM(PhysicsSteps, Fixed, EachFrame, ByScript)
inline PhysicsSteps physicsSteps = PhysicsSteps::ByScript;

/// Hears of all that the colliders on its object meet.
class ContactListener : public Component {
public:
    enum class Moment { Enter, Stay, Exit };
    virtual void OnContact(Moment, bool isTrigger, Ref<Object> other) = 0;  ///< Trigger: one of the two is one.

    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(ContactListener, (Component), ())
};

void FindContacts();  ///< One step. All reports come at its end: who hears them may do anything.

}  // namespace engine
