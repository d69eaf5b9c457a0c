#include "engine/names/register.h"
#include "engine/ui/canvas.h"
#include "engine/ui/navigation.h"
#include "input/input_mode.h"

namespace GameInput {

/// Beside a canvas group that tells keys: whoever points with the mouse doesn't see it, but what stands for it.
class ShownToKeys : public Component {
public:
    Ref<Object> toMouse;  ///< Isn't in the group. May be none.

    void OnLateUpdate() override {
        bool isMouse = !engine::navigation.leads && GameInputManager::IsKeyMouse();
        if (auto group = object().Get<engine::CanvasGroup>()) group->alpha = isMouse ? 0 : 1;
        if (toMouse) toMouse->SetActive(isMouse);
    }
    DESCRIBE(ShownToKeys, (Component), (toMouse))
};
REGISTER(GameInput::ShownToKeys)

}  // namespace GameInput
