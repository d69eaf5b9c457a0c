#pragma once
#include <memory>

#include "engine/names/describe.h"
#include "engine/object/ref.h"
#include "engine/time/event.h"
#include "engine/time/routine.h"

namespace engine {

class Object;
struct Type;

/// A part of an object, and the moments at which the engine calls it:
///   OnCreate      once, in the call that makes or first activates it; the scene or copy around it is complete by then
///   OnEnable      whenever it is switched on: its object and all ancestors active, itself enabled
///   OnFirstFrame  once, at the start of the first frame in which it is on: ids and thresholds are set before it
///   OnUpdate      in every frame; OnLateUpdate after everybody's OnUpdate, routines and animations
///   OnPhysics     in every step of 0.02 s
///   OnDisable     whenever it is switched off; OnDestroy at the end: it still counts as present in both
/// Hooks may switch, move, copy and destroy anything, themselves included.
class Component : public Entity {
public:
    using FamilyRoot = Component;

    virtual void OnCreate() {}
    virtual void OnEnable() {}
    virtual void OnFirstFrame() {}
    virtual void OnPhysics() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnPause() {}  ///< The application goes to the background.
    virtual void OnQuit() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void SetUpDefaults() {}  ///< By the scene loader, before it fills the fields; never for copies.

    Object& object() const { return *owner; }
    const Type& type() const { return *description; }
    bool Enabled() const { return enabled; }  ///< Its own switch, whatever the object does.
    void SetEnabled(bool);
    bool IsOn() const { return on; }  ///< Created, enabled, and active with all ancestors.
    bool ComesOn() const;             ///< Switched on, but hooks of others run before its own enable hook.

    /// A routine ends with this component, and when its object is switched off; disabling the component leaves it be.
    RoutineNumber Start(Routine);
    /// The captures of a lambda live as long as its routine.
    RoutineNumber Start(auto lambda) { return Start(Keep(std::move(lambda))); }
    void Stop(RoutineNumber);
    void StopRoutines();

private:
    friend class World;
    friend class Object;
    static Routine Keep(auto lambda) { co_await lambda(); }

    Object* owner = nullptr;
    const Type* description = nullptr;
    bool enabled = true, created = false, on = false, started = false, dying = false, hasRoutines = false;
    DESCRIBE(Component, (), (enabled))
};

}  // namespace engine

// The everyday words of every game folder.
using engine::AnyRef, engine::Component, engine::Event, engine::Object, engine::Ref, engine::Routine,
    engine::StaticEvent;
using engine::EndOfFrame, engine::NextFrame, engine::RealSeconds, engine::Seconds, engine::Until;
