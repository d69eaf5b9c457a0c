#pragma once
#include "engine/physics/collider.h"

namespace engine {

/// When the engine looks for colliders that meet. A scene that wants to hear of them sets it, and puts the old value
/// back when it ends.
enum class ContactSteps { Fixed, EachFrame, ByScript };
BOOST_DESCRIBE_ENUM(ContactSteps, Fixed, EachFrame, ByScript)
inline ContactSteps contactSteps = ContactSteps::ByScript;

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
