// What scene state machines do with popup windows.
#include "engine/machine/field.h"
#include "ui/popup_clicks.h"
#include "ui/popup_windows.h"

namespace QvTool {

/// Closes the window on top, or all, whatever the close button does at the moment.
class HidePopupWindow : public engine::StateAction {
public:
    HideType hideType = HideType::Current;
    void Enter() override {
        hideType == HideType::All ? UIPopupWindowCtrl::HideAll() : UIPopupWindowCtrl::HideCurrent();
        Finish();
    }
    DESCRIBE(HidePopupWindow, (StateAction), (hideType))
};

/// Shows or hides the close button and the background; what is unset stays as it is.
class SetPopupWindow : public engine::StateAction {
public:
    engine::Field<bool> actCloseButton, actBackground;
    void Enter() override {
        if (!actCloseButton.IsNone()) UIPopupWindowCtrl::SetCloseButton(actCloseButton);
        if (!actBackground.IsNone()) UIPopupWindowCtrl::SetBackGroundAlpha(actBackground);
        Finish();
    }
    DESCRIBE(SetPopupWindow, (StateAction), (actCloseButton, actBackground))
};

/// The window on top came unasked: no click closes it before it can have been seen. So long this lasts.
class NoticePopupWindow : public engine::StateAction {
public:
    void Enter() override { UIPopupWindowCtrl::ComesUnasked(); }
    void Update() override {
        if (UIPopupWindowCtrl::CanBeMeant()) Finish();
    }
    DESCRIBE(NoticePopupWindow, (StateAction), ())
};

/// Waits until no window is open any more.
class WaitForPopupWindows : public engine::StateAction {
public:
    void Update() override {
        if (!UIPopupWindowCtrl::HasWindow()) Finish();
    }
    DESCRIBE(WaitForPopupWindows, (StateAction), ())
};

REGISTER(QvTool::HidePopupWindow)
REGISTER(QvTool::SetPopupWindow)
REGISTER(QvTool::NoticePopupWindow)
REGISTER(QvTool::WaitForPopupWindows)

}  // namespace QvTool
