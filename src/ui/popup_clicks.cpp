/*
 * Turns clicks and the Back key into calls on the shared window stack, which decides what really
 * opens or closes.
 */
#include "ui/popup_clicks.h"

#include "engine/names/register.h"
#include "ui/popup_windows.h"

namespace QvTool {

void TapOpenWindow::OnClick() {
    if (!windowRefer) return;
    // A window with a hide animation stays on the stack until that ends, so the new one may open
    // above it.
    if (closePervBeforeOpen) UIPopupWindowCtrl::HideCurrent();
    if (openType == OpenType::TargetWindow) {
        CurPanel = UIPopupWindowCtrl::OpenDialogByWindow(windowRefer, activeCloseButton, activeBgClick);
    } else {
        auto window = UIPopupWindowCtrl::OpenDialogByPrefab(windowRefer, activeCloseButton, activeBgClick);
        CurPanel = window ? Ref(window->object()) : nullptr;
    }
}

void TapHideWindow::OnClick() {
    // Current takes the close button's path, so a running fade or notice time can refuse it; All
    // asks neither.
    hideType == HideType::All ? UIPopupWindowCtrl::HideAll() : UIPopupWindowCtrl::OnClickHideCurrent();
}

}  // namespace QvTool

void GameInput::OnClickBackToClosePopPanel::OnPerformed(const engine::InputAction&) {
    using QvTool::UIPopupWindowCtrl;
    // HideCurrent skips the fade and notice checks that OnClickHideCurrent makes.
    UIPopupWindowCtrl::externalCtrlClose() ? UIPopupWindowCtrl::OnClickHideCurrent() : UIPopupWindowCtrl::HideCurrent();
}

REGISTER(QvTool::TapOpenWindow)
REGISTER(QvTool::TapHideWindow)
REGISTER(GameInput::OnClickBackToClosePopPanel)
