#pragma once
#include "engine/physics/contacts.h"

/// Lets bodies fall and colliders meet in its scene, as long as one of them is on.
class ContactMode : public Component {
public:
    engine::PhysicsSteps steps = engine::PhysicsSteps::Fixed;
    void OnEnable() override {
        if (countOn++ == 0) before = engine::physicsSteps;
        engine::physicsSteps = steps;
    }
    void OnDisable() override {
        if (--countOn == 0) engine::physicsSteps = before;
    }

private:
    static inline int countOn = 0;
    static inline engine::PhysicsSteps before{};
    DESCRIBE(ContactMode, (Component), (steps))
};
