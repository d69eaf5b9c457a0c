/*
 * Shows a poem in the layout of the current language, and lets a token in the scene be collected
 * by a click inside that panel. PoetryMono creates the shared panel when it is first needed, fills
 * it with ShowPoetry, then hands over picture and action with SetSprite. The click runs the action
 * once, which collects the token and hides the panel; HideDone then brings the other elements
 * back.
 */
#include "front_end/poem_panel.h"

#include <boost/algorithm/string/replace.hpp>

#include "content_tables/poems.h"
#include "engine/names/register.h"
#include "front_end/solar_term_title.h"
#include "fsm_actions/state_machines.h"
#include "input/cursor.h"
#include "tool_core/extensions.h"
#include "ui/popup_windows.h"

using QvSystem::StaticLanguage;
using QvTool::QvExtension::SetActive, QvTool::QvExtension::SetActiveSafe;

// ---- the poem -------------------------------------------------------------------------------------------------------

static void Write(const auto& place, std::string_view words) {
    if (place) place->SetText(std::string(words));
}

/// Beside a translation there is only room for a line at a time.
static std::string InShortLines(std::string_view poem) {
    // Breaks the line after every comma and full stop, so a verse of two halves takes two lines.
    return boost::replace_all_copy(boost::replace_all_copy(std::string(poem), "，", ",\n"), "。", "。\n");
}

// An unknown id is logged and changes nothing: the panel isn't opened and the other elements stay.
// Otherwise only the fields of one language are written; fields that aren't wired are passed over
// by Write.
void UIPoetryCtrl::ShowPoetry(const std::string& poetryId) {
    auto* row = StaticPoetry::GetModel(poetryId);
    if (!row) return engine::LogError("there is no poem " + poetryId, *this);
    SetActiveSafe(object(), true);
    // Set before the machine starts and cleared by ShowDone, so that clicks on the token are
    // ignored while the poem unfolds.
    isShowing = true;
    if (StaticLanguage::IsEn()) {
        Write(txtEnTitle, row->Title_en());
        Write(txtEnPoetry, row->Poetry1_en());
        Write(txtEnWriter, row->Writer1_en());
        Write(txtEnCnTitle, row->Title());
        Write(txtEnCnPoetry, InShortLines(row->Poetry1()));
        Write(txtEnCnWriter, row->Writer1());
    } else if (StaticLanguage::IsJp()) {
        Write(txtJpCnTitle, row->Title_tra());
        Write(jpCngridText, row->Poetry_tra());
        Write(txtJpCnWriter, row->Writer_tra());
        Write(jpGridText, row->Poetry_jp());
    } else {
        Write(txtTitle, row->TitleLocal());
        Write(gridText, row->PoetryLocal1());
        Write(txtWriter, row->WriterExLocal());
    }
    PM_Extensions::SetState(fsm, "Show", [this] { ShowDone(); });
    QvTool::UIPopupWindowCtrl::HideAll();
    UIGameElement::Hide();
}

void UIPoetryCtrl::Hide() {
    PM_Extensions::SetState(fsm, "Hide", [this] { HideDone(); });
}
void UIPoetryCtrl::HideDone() {
    UIGameElement::Show();
    Close();
}
void UIPoetryCtrl::Close() { SetActiveSafe(object(), false); }

REGISTER(UIPoetryCtrl)

// ---- with a token ---------------------------------------------------------------------------------------------------

namespace QvTool {

void UIPoetryCtrl_Token::ShowPoetry(const std::string& poetryId) {
    UIPoetryCtrl::ShowPoetry(poetryId);
    if (poetryId == "Winter_5") dontShowElementWithHideDone = true;
}

// The exchange reads the flag and clears it in one go, so only one closing leaves the elements
// hidden; the next one shows them again.
void UIPoetryCtrl_Token::HideDone() {
    if (!std::exchange(dontShowElementWithHideDone, false)) UIGameElement::Show();
    Close();
}

void UIPoetryCtrl_Token::SetSprite(std::shared_ptr<engine::Sprite> sprite, std::function<void()> action) {
    if (imgIcon) imgIcon->sprite = std::move(sprite);
    actClick = std::move(action);
    if (goToken) SetActive(goToken, true);
}

// The action is taken out before it is called, so a second click finds none and the token can't be
// collected twice. The first click also brings the cursor back, and from then on isClicked keeps
// OnGamePad from hiding it until the panel is enabled anew.
void UIPoetryCtrl_Token::OnClick() {
    if (isShowing) return;
    if (!std::exchange(isClicked, true)) OnKeyMouse();
    if (!actClick) return;
    std::exchange(actClick, nullptr)();
    if (goToken) SetActive(goToken, false);
}

void UIPoetryCtrl_Token::OnGamePad() {
    if (!isClicked) GameInput::CursorCtrl::HideCursorWithGamePad();
}
void UIPoetryCtrl_Token::OnKeyMouse() {
    if (QvTool::CursorManager::HasInstance()) QvTool::CursorManager::instance()->ShowCurrent();
}

REGISTER(QvTool::UIPoetryCtrl_Token)

}  // namespace QvTool

void PoetryMono::ShowPoetry() {
    if (poetryId.empty()) return;
    // curPanel is static, so the first token to be tapped makes the panel and the others reuse it,
    // each with its own picture and action.
    if (!curPanel && prbPanel)
        curPanel = QvTool::QvExtension::AddSceneObject({}, prbPanel->object())->Get<QvTool::UIPoetryCtrl_Token>();
    if (!curPanel) return;
    curPanel->ShowPoetry(poetryId);
    curPanel->SetSprite(spriteRenderer ? spriteRenderer->sprite : nullptr, [token = flowCollect] {
        if (token) token->InternalClick();
        if (curPanel) curPanel->Hide();  // there is no other way out, whatever came of the tap
    });
}

void PoetryMono::HidePoetry() {
    if (curPanel) curPanel->Hide();
}

void PoetryMono::HideTitle() {
    UIFlowTipCtrl::Hide();
    UIGameElement::Hide();
}

REGISTER(PoetryMono)
