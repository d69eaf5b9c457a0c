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

/// A fingertip is broader than many a control. Where it touches nothing that answers, it means the control beside it.
/// Gives what was `met` there, or that control.
Ref<Object> MeantByFinger(Vec2 windowPixels, Ref<Object> met);

/// The same for a click in the scene, by a finger or by the cursor of keys and gamepad: on open land it goes to the
/// thing beside it. What is sought comes first, even before something else that it touches. Gives who takes it; may be
/// nobody.
Ref<Object> ClickedBeside(Vec2 windowPixels, Ref<Object> met);

bool IsOfferedTo(const Ref<Object>&);  ///< Whether it wants what the player carries.

Ref<Object> Offered(const std::vector<Hit>&);  ///< The first that does, whatever lies in front of it; else the front.

/// What is carried is as broad as a fingertip: let go in the scene, it also reaches whoever wants it beside that place.
Ref<Object> OfferedBeside(Vec2 windowPixels, Ref<Object> met);

}  // namespace engine
