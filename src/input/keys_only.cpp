#include "engine/names/register.h"
#include "engine/ui/canvas.h"
#include "engine/ui/navigation.h"
#include "input/input_mode.h"

namespace GameInput {

/// Beside a canvas group that tells keys: whoever points with the mouse doesn't see it.
class ShownToKeys : public Component {
public:
    void OnLateUpdate() override {
        if (auto group = object().Get<engine::CanvasGroup>())
            group->alpha = engine::navigation.leads || !GameInputManager::IsKeyMouse() ? 1 : 0;
    }
    DESCRIBE(ShownToKeys, (Component), ())
};
REGISTER(GameInput::ShownToKeys)

}  // namespace GameInput
