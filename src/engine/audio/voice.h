#pragma once

namespace engine {

struct Hearing;

/// What a kind of device does for one playing. It sounds from its making to its destruction.
class Voice {
public:
    virtual ~Voice() = default;
    virtual void Set(const Hearing&) = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
    virtual float Position() const = 0;
    virtual bool Step(float seconds) = 0;  ///< False once the clip has ended. Not called during a pause.
};

}  // namespace engine
