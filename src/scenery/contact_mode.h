#pragma once
#include "engine/physics/contacts.h"

/// Lets its scene hear of colliders that meet, as long as it is on.
class ContactMode : public Component {
public:
    engine::ContactSteps steps = engine::ContactSteps::Fixed;
    void OnEnable() override { before = std::exchange(engine::contactSteps, steps); }
    void OnDisable() override { engine::contactSteps = before; }

private:
    engine::ContactSteps before = engine::ContactSteps::ByScript;
    DESCRIBE(ContactMode, (Component), (steps))
};
