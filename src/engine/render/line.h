#pragma once
#include "engine/maths/gradient.h"
#include "engine/render/drawable.h"

namespace engine {

/// A soft line through points of the scene: a vine, a string, a way.
///     {"engine.Line": {"points": [[0, 0], [1, 2], [3, 2]], "width": 0.1, "colours": {"alphas": [[0, 1], [1, 0]]}}}
class Line : public Drawable {
public:
    std::vector<Vec3> points;  ///< In the scene, wherever the object is.
    float width = 0.1f;
    Gradient colours;  ///< From its first point to its last; the material's "_Color" multiplies them.

    void Paint(DrawList&) const override;
    DESCRIBE(Line, (Drawable), (points, width, colours))
};

}  // namespace engine
