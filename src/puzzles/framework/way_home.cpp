#include "engine/names/register.h"
#include "input/hand.h"
#include "input/key_actions.h"
#include "ui/popup_windows.h"

namespace Puzzle {

/// Beside the button that leads out of a room: Escape and Start press it. What the player holds goes back first, and a
/// window that has just opened, and doesn't hear its own keys yet, closes.
class WayHome : public GameInput::OnClickBackBase {
public:
    bool checkRepeat() const override { return false; }
    void OnPerformed(const engine::InputAction&) override {
        using QvTool::UIPopupWindowCtrl;
        if (GameInput::Hand::PutBack()) return;
        UIPopupWindowCtrl::HasWindow() ? UIPopupWindowCtrl::OnClickHideCurrent()
                                       : QvTool::QvExtension::OnPointerClickHandle(object());
    }
    DESCRIBE(WayHome, (GameInput::OnClickBackBase), ())
};
REGISTER(Puzzle::WayHome)

}  // namespace Puzzle
