#pragma once
#include "engine/data/assets.h"

namespace engine {

/// What layers of objects are called, and what they meet. Those that aren't named here meet everything.
///     {"engine.Layers": {"layers": [{"name": "Basket", "number": 28},
///                                   {"name": "Fruit", "number": 29, "meets": ["Basket"]}]}}
class Layers : public DataAsset {
public:
    struct Layer {
        std::string name;
        int number = 0;
        std::vector<std::string> meets;  ///< By default all.
        DESCRIBE(Layer, (), (name, number, meets))
    };
    std::vector<Layer> layers;
    DESCRIBE(Layers, (DataAsset), (layers))
};

int LayerNumber(std::string_view name);  ///< 0, with an error line, if no layer is called so.
unsigned LayersThatMeet(int layer);      ///< A bit for each.

}  // namespace engine
