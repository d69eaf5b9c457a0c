#pragma once
#include "engine/maths/colour.h"
#include "engine/object/component.h"
#include "engine/render/gpu.h"

namespace engine {

class Camera;

BOOST_DEFINE_ENUM_CLASS(LightKind, Point, Global)

/// Lights the scene around its object, or all of it. Without a global light it is bright day:
///     {"engine.Light": {"kind": "Global", "colour": "#4a5a9a"}}      a night
///     {"engine.Light": {"colour": "#ffb060", "intensity": 2}}        a lantern in it
class Light : public Component {
public:
    LightKind kind = LightKind::Point;
    Colour colour;
    float intensity = 1;
    float innerRadius = 0, outerRadius = 3;  ///< In units: full up to the inner one, none beyond the outer.

    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(Light, (Component), (kind, colour, intensity, innerRadius, outerRadius))
};

/// Only this can be brighter than white; mere paper never is.
inline bool Shines(const DrawList::Batch& batch) {
    return batch.blend != Blend::Normal || batch.look.emission != Look{}.emission;
}

Lighting DrawLights(const Camera&);  ///< All lights as that camera sees them. Changes the target.

/// What lamps reach of the camera's picture, which goes from -1 to 1, in areas that don't overlap.
std::vector<Rect> LitAreas(const Camera&);

}  // namespace engine
