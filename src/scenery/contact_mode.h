#pragma once
#include "engine/physics/contacts.h"

/// Lets bodies fall and colliders meet in its scene, as long as it is on.
class ContactMode : public Component {
public:
    engine::PhysicsSteps steps = engine::PhysicsSteps::Fixed;
    void OnEnable() override { before = std::exchange(engine::physicsSteps, steps); }
    void OnDisable() override { engine::physicsSteps = before; }

private:
    engine::PhysicsSteps before = engine::PhysicsSteps::ByScript;
    DESCRIBE(ContactMode, (Component), (steps))
};
