#pragma once
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <typeinfo>
#include <vector>

namespace engine {

/// The number of an object or component. Never used twice in a run, so it may serve as a key for ever. 0: never set.
using Id = std::uint64_t;

/// Somebody used a reference whose object is gone or was never set.
struct MissingReference : std::runtime_error {
    MissingReference();
    MissingReference(const std::type_info& wanted, bool wasGiven);
};

/// Whatever a Ref can point to: objects and components.
class Entity {
public:
    Entity();
    virtual ~Entity() { End(); }
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;

    Id id() const { return identity; }
    static bool Alive(Id id) { return generations[std::uint32_t(id)] == id >> 32; }

protected:
    void End();  ///< From now on every Ref to this reads as none; the storage may live on.

private:
    Id identity;
    static inline std::vector<std::uint32_t> generations{1}, unused;
};

/// Points to an object or component without keeping it alive. Destroyed reads as none in every test; using none throws.
/// "Was one given?" and "is it alive?" are two questions: Given() stays true for one that has been destroyed.
template<class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* t) : Ref(t, t ? t->id() : 0) {}
    Ref(T& t) : Ref(&t) {}
    Ref(T* part, Id whole) : target(part), identity(whole) {}  ///< For an interface of an entity.
    template<class U>
        requires std::convertible_to<U*, T*>
    Ref(const Ref<U>& other) : target(other.target), identity(other.identity) {}

    bool Given() const { return identity != 0; }
    bool Alive() const { return Entity::Alive(identity); }
    bool Gone() const { return Given() && !Alive(); }
    explicit operator bool() const { return Alive(); }

    T* operator->() const { return Alive() ? target : throw MissingReference(typeid(T), Given()); }
    T& operator*() const { return *operator->(); }
    T* Get() const { return Alive() ? target : nullptr; }  ///< For one call only; never to be kept.
    Id id() const { return identity; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Alive() ? a.identity == b.identity : !b.Alive(); }

private:
    template<class>
    friend class Ref;
    T* target = nullptr;
    Id identity = 0;
};

using AnyRef = Ref<Entity>;

}  // namespace engine
