/*
 * Opens a question window when its trigger is clicked or submitted, and runs one of two callbacks
 * with the answer. OpenPanel creates the window and hands it the callbacks through Init; a button
 * press then goes through Answer, which runs the callback and afterwards hides the window. A
 * separate component lends a canvas a camera.
 */
#include "ui/questions.h"

#include "engine/names/register.h"
#include "tool_core/extensions.h"
#include "tool_core/scene/find_objects.h"
#include "ui/popup_windows.h"

using QvTool::UIPopupWindowCtrl;

namespace QvSystem {

void UICommonPopupPanel::Init(std::function<void()> ok, std::function<void()> cancel, const std::string& descKey,
                              bool hideCancel) {
    actOk = std::move(ok);
    actCannel = std::move(cancel);
    asksAnew = true;
    if (langDesc && !descKey.empty()) SetDesc(true, descKey);
    if (goCancel) QvTool::QvExtension::SetActive(goCancel, !hideCancel);
}

// The callback comes by value: if it calls Init on this panel, actOk and actCannel are replaced
// while it runs, and the copy keeps the running function alive.
void UICommonPopupPanel::Answer(std::function<void()> act, bool closes) {
    if (UIPopupWindowCtrl::IsCloseingWindow(object())) return;  // a second press while it fades
    Ref self = *this;
    // Cleared before the callback, because an Init inside it sets the flag again and so keeps the
    // window open.
    asksAnew = false;
    if (act) act();
    if (self && closes && !asksAnew) HideCurrent();  // the answer may have led to the next question
}
void UICommonPopupPanel::HideCurrent() { UIPopupWindowCtrl::HideWindow(object()); }

void UICommonPopupPanel::SetWords(Ref<LanguageBaseMono> inLanguage, Ref<engine::Text> plain, bool useLanguage,
                                  const std::string& text) {
    if (inLanguage) {
        inLanguage->SetEnabled(useLanguage);
        inLanguage->SetKey(useLanguage ? text : "");  // even switched off it follows the language
    }
    if (!useLanguage && plain) plain->text = text;
}

void TapOpenCommonPopupPanel::OpenPanel() {
    curPanel = UIPopupWindowCtrl::OpenDialogByPrefab(prefabPanel, activeCloseButton, activeBgClick);
    if (!curPanel) return;
    // The opener may be gone when the answer comes, so each callback holds a Ref and tests it
    // first.
    auto tell = [self = Ref(*this)](void (TapOpenCommonPopupPanel::*answer)()) {
        return [self, answer] {
            if (self) (*self.*answer)();
        };
    };
    curPanel->Init(tell(&TapOpenCommonPopupPanel::OnClickOK), tell(&TapOpenCommonPopupPanel::OnClickCannel), keyDesc,
                   hideCancel);
}

void SetDialogCanvasCamera::DoUpdate() {
    if (!canvas || canvas->camera) return;
    if (auto found = QvFindObj::GetObj("Camera_NoEffect")) canvas->camera = found->Get<engine::Camera>();
}

REGISTER(QvSystem::UICommonPopupPanel)
REGISTER(QvSystem::TapOpenCommonPopupPanel)
REGISTER(QvSystem::SetDialogCanvasCamera)

}  // namespace QvSystem
