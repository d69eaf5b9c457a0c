#pragma once
#include "engine/object/world.h"

namespace engine {

/// The nearest T at an object or above it. Remembered until the scene's tree or the switch of a T changes.
template<class T>
class Around {
public:
    T* Of(const Object& object) const {
        auto present = std::uint64_t(T::changes) << 32 | world.TreeVersion();
        if (std::exchange(known, present) != present) found = Look(&object);
        return found;
    }

private:
    static T* Look(const Object* object) {
        for (; object; object = object->Parent())
            if (auto here = object->Get<T>(); here && (here->IsOn() || T::countsWhenOff)) return here.Get();
        return nullptr;
    }
    mutable T* found = nullptr;
    mutable std::uint64_t known = 0;
};

/// A component that means something for everything below its object: a canvas, a mask, a sorting group.
template<class T>
class Surrounding : public Component {
public:
    static inline std::uint32_t changes = 1;
    static constexpr bool countsWhenOff = false;  ///< False: switched off, it is as if it weren't there.

    void OnEnable() override { changes++; }
    void OnDisable() override { changes++; }
    T* Outer() const { return object().Parent() ? outer.Of(*object().Parent()) : nullptr; }

private:
    Around<T> outer;
    DESCRIBE(Surrounding, (Component), ())
};

}  // namespace engine
