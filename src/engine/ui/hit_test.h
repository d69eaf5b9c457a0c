#pragma once
#include <vector>

#include "engine/object/component.h"
#include "engine/object/layer_mask.h"
#include "engine/ui/pointer_event.h"

namespace engine {

/// On a camera: lets the pointer touch the colliders that it sees.
class SceneHitTester : public Component {
public:
    LayerMask mask = LayerMask::All();
    std::vector<Hit> HitTest(Vec2 windowPixels) const;  ///< Front first.
    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(SceneHitTester, (Component), (mask))
};

std::vector<Hit> HitTestCanvases(Vec2 windowPixels);
std::vector<Hit> HitTest(Vec2 windowPixels);  ///< UI and scene together, front first.

}  // namespace engine
