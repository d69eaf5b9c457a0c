#pragma once
#include <array>
#include <cstdint>
#include <optional>

#include "engine/maths/vector.h"

namespace engine {

/// What can still be seen of a view while one goes through its pictures from front to back: opaque paper hides what
/// lies behind it. Counted in 64 x 64 fields.
class OpenView {
public:
    /// `edge`: so far from its edge, a sheet may not yet hide all.
    OpenView(const Rect& view, float edge);

    /// The smallest area that holds all that can still be seen of a picture. None, if there is nothing worth cutting.
    std::optional<Rect> Cut(const Rect& picture) const;
    void Hide(Rect sheet);  ///< Sheets that lie side by side hide what is behind their seam, too.

private:
    static constexpr int count = 64;
    struct Fields {
        int left, foot, right, top;
        int Count() const { return (right - left) * (top - foot); }
        std::uint64_t Row() const { return left < right ? ~0ull >> (64 - (right - left)) << left : 0; }
    };
    static int Whole(float fields) { return int(std::clamp(fields, 0.0f, float(count))); }

    Vec2 edge, low, field;
    Rect neighbour;
    std::array<std::uint64_t, count> hidden{};  // by row; one bit a field
};

}  // namespace engine
