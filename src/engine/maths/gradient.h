#pragma once
#include <vector>

#include "engine/maths/colour.h"

namespace engine {

/// Colours along a way from 0 to 1, with opacities at places of their own.
struct Gradient {
    struct ColourKey {
        float at = 0;
        Colour colour;
        bool operator==(const ColourKey&) const = default;
    };
    struct AlphaKey {
        float at = 0, alpha = 1;
        bool operator==(const AlphaKey&) const = default;
    };
    std::vector<ColourKey> colours;  ///< Both in order.
    std::vector<AlphaKey> alphas;

    Colour Evaluate(float at) const;  ///< White and opaque where there is no key.
    bool operator==(const Gradient&) const = default;
};
BOOST_DESCRIBE_STRUCT(Gradient::ColourKey, (), (at, colour))
BOOST_DESCRIBE_STRUCT(Gradient::AlphaKey, (), (at, alpha))
BOOST_DESCRIBE_STRUCT(Gradient, (), (colours, alphas))

}  // namespace engine
