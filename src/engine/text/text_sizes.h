#pragma once
#include "engine/text/text.h"

namespace engine {

/// On a list: texts below it that have the same name in each entry also have the same size, the smallest that one of
/// them needs.
///     {"name": "Cards", "parts": [{"engine.GridLayout": {"columns": 4}}, "engine.SameTextSizes"]}
class SameTextSizes : public Surrounding<SameTextSizes> {
public:
    int Of(const Text&) const;

private:
    struct Size {
        std::uint64_t frame = 0;  // in which it was last asked for
        int smallest = 0;
    };
    mutable std::map<std::string, Size> sizes;  // by name
    DESCRIBE(SameTextSizes, (Surrounding<SameTextSizes>), ())
};

int ShownSize(const Text&);  ///< After its best fit, in a list also of its neighbours.
bool IsWhole(const Text&);   ///< No word of it is broken, nor does a best fit lie beyond its rectangle.

}  // namespace engine
