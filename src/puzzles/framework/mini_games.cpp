/*
 * Fills the menu's list of mini games and keeps it in step with play. FoundGames makes an entry
 * for each kind it finds a template for, and an entry shows itself locked or open by the player's
 * puzzle data. OnClickOpen hands the entry's button to the panel singleton, which remembers it,
 * stops taking input and fades out. When the opener on that button raises onCloseWindow, the entry
 * reads its count again and has the panel fade back in, and a gamepad gets the remembered button
 * selected.
 */
#include "puzzles/framework/mini_games.h"

#include "engine/data/files.h"
#include "engine/names/register.h"
#include "input/cursor.h"
#include "input/input_mode.h"
#include "localisation/words.h"
#include "tool_core/tools.h"
#include "tool_core/ui_extensions.h"

using GameInput::GameInputManager;
using namespace QvTool::QvExtension;

namespace Puzzle {

// ---- by their files -------------------------------------------------------------------------------------------------

void FoundGames::OnCreate() {
    std::vector<std::pair<int, Ref<Object>>> games;
    for (auto& kind : engine::ContentNames("puzzles", "/" + file + ".template.json")) {
        if (kind == "puzzles") continue;  // what all kinds start from
        auto game = QvTools::AddGameObj(object(), engine::LoadTemplate(kind + "/" + file + ".template"));
        auto item = game->Get<MenuMiniGameItem>();
        games.emplace_back(item ? int(item->puzzleType) : 0, game);
        if (item && !item->IsUnlock()) Show(whileLocked, true);
    }
    // Sorts by the number alone, so entries with equal numbers stay in the order they were found.
    // An object without a MenuMiniGameItem counts as 0.
    std::ranges::stable_sort(games, {}, &std::pair<int, Ref<Object>>::first);
    for (int place = 0; auto& [number, game] : games) game->SetSiblingIndex(place++);
}

// ---- one game -------------------------------------------------------------------------------------------------------

/// A game without other words has the title of its panel.
void MenuMiniGameItem::OnCreate() {
    using QvSystem::Words, engine::Search;
    auto panel = tapOpenPanel() ? tapOpenPanel()->PanelTemplate() : nullptr;
    auto title = panel ? panel->object().GetBelow<Words>(Search::All) : nullptr;
    auto words = object().GetBelow<Words>(Search::All);
    if (title && words && words->En.empty()) words->SayLike(*title);
    Refresh();
}
void MenuMiniGameItem::Refresh() {
    bool isOpen = IsUnlock();
    Show(goUnlockParent, isOpen);
    Show(goLockParent, !isOpen);
    if (isOpen) RefreshGameInfo();
    (isOpen ? onUnlock : onLock).Raise();
}
// Zero hides the info and 3 shows "3". A negative count shows the object but leaves its text as it
// is.
void MenuMiniGameItem::RefreshGameInfo(int count) {
    Show(goGameInfo, count != 0);
    if (count > 0) SetText(textGameInfo, std::to_string(count));
}

void MenuMiniGameItem::OnEnable() { Show(goNewUnlock, IsNewUnlock()); }
void MenuMiniGameItem::OnFirstFrame() {
    // The opener raises this event after its own OnClosePanel has stored the progress, so the
    // count read then is up to date.
    if (auto opener = tapOpenPanel()) opener->onCloseWindow.Add(*this, [this] { OnClosePanel(); });
}
void MenuMiniGameItem::OnClickOpen() { MenuMiniGamePanel::instance()->OnClickOpenGame(btnTapOpen->object()); }
void MenuMiniGameItem::OnClosePanel() {
    Show(goNewUnlock, false);
    RefreshGameInfo();
    MenuMiniGamePanel::instance()->OnClosedGame();
}

// ---- all of them ----------------------------------------------------------------------------------------------------

static constexpr float fadeTime = 0.1f;

void MenuMiniGamePanel::OnEnable() {
    if (!canvasGroup) return;
    canvasGroup->alpha = 1;
    canvasGroup->interactable = true;
}
void MenuMiniGamePanel::OnClickOpenGame(Ref<Object> button) {
    lastSelectButton = button;
    if (!canvasGroup) return;
    canvasGroup->interactable = false;
    FadeTo(canvasGroup, fadeTime, 0);
}
void MenuMiniGamePanel::OnClosedGame() {
    // Input comes back when the fade has ended, and before OnGamePad, which does nothing while
    // IsOpen is false.
    FadeTo(canvasGroup, fadeTime, 1, [self = Ref(*this)] {
        if (!self) return;
        if (self->canvasGroup) self->canvasGroup->interactable = true;
        if (GameInputManager::IsGamePad()) self->OnGamePad();
    });
}

void MenuMiniGamePanel::OnGamePad() {
    if (!IsOpen()) return;
    SetCursorState(false);
    // Once a game has been opened its button is selected at every call. Before that the exchange
    // lets just the first call select, so later ones leave the player's own selection alone.
    if (lastSelectButton || !std::exchange(isSelectedGamePad, true)) SelectFirst();
}
void MenuMiniGamePanel::SelectFirst() {
    auto first = lastSelectButton ? lastSelectButton : goDefaultGamePad;
    for (auto& game : object().GetAllBelow<MenuMiniGameItem>())
        if (!first && game->IsUnlock() && game->btnTapOpen) first = game->btnTapOpen->object();
    SetToSelection(first);
}
void MenuMiniGamePanel::OnKeyMouse() {
    if (IsOpen()) SetCursorState(true);
}
void MenuMiniGamePanel::SetCursorState(bool active) {
    auto cursor = QvTool::CursorManager::HasInstance() ? QvTool::CursorManager::instance() : nullptr;
    if (cursor) active ? cursor->ShowCurrent() : cursor->HideCurrent();
}

REGISTER(Puzzle::FoundGames)
REGISTER(Puzzle::MenuMiniGameItem)
REGISTER(Puzzle::MenuMiniGamePanel)

}  // namespace Puzzle
