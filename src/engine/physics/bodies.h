#pragma once
#include <optional>

#include "engine/physics/collider.h"

namespace engine {

/// Falls, pushes and comes to rest, in the shape of the colliders on its object. Colliders without a body stand firm.
/// All lengths are units of the canvas that it lies on, else of the scene: it falls the same way in every window.
class Body : public Component {
public:
    bool simulated = true;  ///< Off: nothing moves it, and it meets nothing.
    bool isStatic = false;  ///< Stands firm.
    float gravity = 1;      ///< Times 9.81 units a second, more each second.
    Vec2 velocity;          ///< Units a second.
    float spin = 0;         ///< Degrees a second, counter-clockwise.

    Vec2 pushes;  ///< Those of the next step.

    void Push(Vec2 force) { pushes += force; }  ///< Through one step. Every body weighs 1.
    bool Moves() const { return IsOn() && simulated && !isStatic; }

    void OnEnable() override;
    void OnDisable() override;

    DESCRIBE(Body, (Component), (simulated, isStatic, gravity, velocity, spin))
};

void MoveBodies(float seconds);  ///< One step.

/// Between their last two steps: at 0 where they were, at 1 where they are.
void ShowBodies(float part);

/// Whether two colliders meet, at least one of which belongs to a body that moves. None: no such body is concerned.
std::optional<bool> BodiesMeet(const Collider&, const Collider&);

}  // namespace engine
