#pragma once
#include <array>
#include <cstdint>
#include <optional>

#include "engine/render/paper.h"

namespace engine {

/// An upright picture: where it lies, which point of its page comes to its lower left, and how far a unit leads there.
struct Sheet {
    Rect area;
    Vec2 corner, unit;
    const Paper* paper;
    int changes;  // of the paper
    Vec2 On(Vec2 place) const { return corner + unit * (place - area.Low()); }
    bool operator==(const Sheet&) const = default;
};

/// What can still be seen of a view while one goes through its pictures from front to back: opaque paper hides what
/// lies behind it. Counted in 64 x 64 fields.
class OpenView {
public:
    /// `edge`: so far from its edge, a sheet may not yet hide all.
    OpenView(const Rect& view, float edge);

    /// The smallest area that holds all that can still be seen of a picture. None, if there is nothing worth cutting.
    std::optional<Rect> Cut(const Rect& picture) const;
    bool Hides(const Rect& picture) const { return Hides(Under(picture)); }  ///< Nothing of it can be seen.
    /// Adds the areas of a sheet that can still be seen and aren't empty, or all of it if that is less work. From then
    /// on it hides what is behind it, if it is opaque. True if `who` showed the same in the same place the last time:
    /// then the areas are small ones.
    bool Uncover(const Sheet&, const void* who, bool isOpaque, std::vector<Rect>& areas);
    void Hide(Rect sheet);  ///< Sheets that lie side by side hide what is behind their seam, too.

    void Touch(const Rect& picture);            ///< Hides all fields that it reaches into.
    bool IsTouched(const Rect& picture) const;  ///< It reaches into a hidden field.

private:
    static constexpr int count = 64;
    struct Fields {
        int left, foot, right, top;
        int Count() const { return (right - left) * (top - foot); }
        std::uint64_t Row() const { return left < right ? ~0ull >> (64 - (right - left)) << left : 0; }
    };
    using Rows = std::array<std::uint64_t, count>;  // one bit a field
    Fields Under(const Rect& picture) const;
    Fields Reach(const Rect& picture) const;
    bool Hides(const Fields&) const;
    struct Covered {
        Sheet sheet;
        Vec2 low, field;
        Rows filled, whole;
        bool isOld;  // looked at before
    };
    void Look(const Fields&, Covered&) const;
    static int Whole(float fields) { return int(std::clamp(fields, 0.0f, float(count))); }

    Vec2 edge, low, field;
    Rect neighbour;
    Rows hidden{};
};

}  // namespace engine
