#include "engine/names/register.h"
#include "input/hand.h"
#include "input/key_actions.h"

namespace Puzzle {

/// Beside the button that leads out of a room: Escape and Start press it. What the player holds goes back first.
class WayHome : public GameInput::OnClickBackBase {
public:
    bool checkRepeat() const override { return false; }
    void OnPerformed(const engine::InputAction&) override {
        if (!GameInput::Hand::PutBack()) QvTool::QvExtension::OnPointerClickHandle(object());
    }
    DESCRIBE(WayHome, (GameInput::OnClickBackBase), ())
};
REGISTER(Puzzle::WayHome)

}  // namespace Puzzle
