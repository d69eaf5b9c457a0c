#pragma once
#include "engine/names/type.h"

namespace engine {

/// Several members at once of an enumeration whose values are bits. In data a list of their names, as with layers:
/// ["Daytime", "Cloudy"].
template<class E>
struct MaskOf {
    unsigned bits = 0;

    static MaskOf Of(std::initializer_list<E> members) {
        MaskOf mask;
        for (E member : members) mask.bits |= unsigned(member);
        return mask;
    }
    bool Contains(E member) const { return (unsigned(member) & ~bits) == 0; }
    void Walk(Archive& archive) {
        std::vector<E> members;
        for (unsigned bit = 1; bit; bit <<= 1)
            if (bits & bit) members.push_back(E(bit));
        engine::Walk(archive, members);
        bits = 0;
        for (E member : members) bits |= unsigned(member);
    }
};

}  // namespace engine
