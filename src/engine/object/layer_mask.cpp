/*
 * Passes a mask through an archive as the list of its layers: bits 5 travel as 0, 2.
 */
#include "engine/object/layer_mask.h"

#include "engine/names/register.h"

namespace engine {

void LayerMask::Walk(Archive& archive) {
    std::vector<int> layers;
    for (int layer = 0; layer < 32; layer++)
        if (Contains(layer)) layers.push_back(layer);
    engine::Walk(archive, layers);
    bits = 0;
    // Numbers wrap at 32: 33 sets bit 1.
    for (int layer : layers) bits |= 1u << (layer & 31);
}

}  // namespace engine
