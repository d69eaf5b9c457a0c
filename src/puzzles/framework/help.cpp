/*
 * Opens the help window of a puzzle and fills it with the content that the puzzle has set. Init
 * comes first: it stores the content, without which TryClickHelp opens nothing and Show does
 * nothing. The window then builds its own object from that template.
 */
#include "puzzles/framework/help.h"

#include "engine/names/register.h"
#include "tool_core/extensions.h"
#include "tool_core/platform.h"
#include "ui/popup_windows.h"

namespace Puzzle {

using QvTool::UIPopupWindowCtrl, QvTool::PlatformBaseMono, QvTool::QvExtension::SetActiveSafe;

void PuzzleHelpPanel::Show(Ref<Object> contentTemplate) {
    // Asking again for the same template keeps the object already built; without one it is built
    // anew.
    if (contentTemplate == lastContentTemplate && curContent) return;
    lastContentTemplate = contentTemplate;
    if (curContent) engine::world.Destroy(*curContent);
    curContent = QvTool::QvExtension::AddSceneObject(contentParent, contentTemplate);
}

Ref<PuzzleHelpPanel> OnClickPuzzleHelp::GetPanelTemplate() const {
    return overrideTemplatePC && !PlatformBaseMono::IsMobiles() ? overrideTemplatePC : panelTemplate;
}

void OnClickPuzzleHelp::TellMissing() const {
    engine::LogError("Puzzle Error - 设置了引导按钮，但是没有设置对应的引导内容", object());
}

void OnClickPuzzleHelp::Init(Ref<Object> content) {
    contentTemplate = content;
    if (!content) TellMissing();
    SetActiveSafe(object(), bool(content));
}

bool OnClickPuzzleHelp::TryClickHelp() {
    if (!contentTemplate) return TellMissing(), false;
    if (!IsOn()) return false;
    CurPanel = UIPopupWindowCtrl::OpenDialogByPrefab(GetPanelTemplate(), activeCloseButton, activeBgClick);
    if (CurPanel) CurPanel->Show(contentTemplate);
    return bool(CurPanel);
}

void OnClickPuzzleHelp::CheckAndClose() {
    // HideCurrent isn't told which window to close, so the help must be the current one before it
    // is called.
    if (CurPanel && UIPopupWindowCtrl::IsCurrentWindow(CurPanel->object())) UIPopupWindowCtrl::HideCurrent();
}

void OnClickPuzzleHelp::Show() {
    // Without content goParent stays as it is; Hide has no such condition.
    if (contentTemplate && goParent) SetActiveSafe(*goParent, true);
}
void OnClickPuzzleHelp::Hide() {
    if (goParent) SetActiveSafe(*goParent, false);
}

REGISTER(Puzzle::PuzzleHelpPanel)
REGISTER(Puzzle::OnClickPuzzleHelp)

}  // namespace Puzzle
