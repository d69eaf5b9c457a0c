#pragma once
#include <initializer_list>

namespace engine {

/// A choice among the 32 layers. A type of its own, so that no number slips in by accident.
struct LayerMask {
    unsigned bits = 0;

    static constexpr LayerMask Of(std::initializer_list<int> layers) {
        LayerMask mask;
        for (int layer : layers) mask.bits |= 1u << (layer & 31);
        return mask;
    }
    static constexpr LayerMask All() { return {~0u}; }
    constexpr bool Contains(int layer) const { return bits >> (layer & 31) & 1; }
    bool operator==(const LayerMask&) const = default;
    void Walk(class Archive&);  ///< In data: a list of layer numbers.
};

}  // namespace engine
