/*
 * Looks up colour and opacity separately in sorted keys, holding the end values outside them.
 */
#include "engine/maths/gradient.h"

#include "engine/maths/interpolate.h"

namespace engine {

template<class Key, class Value>
static Value At(const std::vector<Key>& keys, float at, Value Key::* value, Value otherwise) {
    if (keys.empty()) return otherwise;
    // Two keys at 0.5 make a hard step: 0.5 itself yields the first, anything just above starts
    // from the second.
    auto next = std::ranges::find_if(keys, [&](auto& key) { return key.at >= at; });
    if (next == keys.begin()) return keys.front().*value;
    if (next == keys.end()) return keys.back().*value;
    auto& from = *std::prev(next);
    return Lerp(from.*value, (*next).*value, InverseLerp(from.at, next->at, at));
}

Colour Gradient::Evaluate(float at) const {
    return At(colours, at, &ColourKey::colour, {}).WithAlpha(At(alphas, at, &AlphaKey::alpha, 1.0f));
}

}  // namespace engine
